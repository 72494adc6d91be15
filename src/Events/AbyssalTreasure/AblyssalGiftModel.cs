namespace Tumbletray.Game;

/// <summary>The saved purchases of the packs for divers.</summary>
public class AblyssalGiftData
{
    public bool IsUnLock { get; set; }
    /// <summary>How often each pack was bought, by its index.</summary>
    public Dictionary<string, int> dicBuys { get; set; } = [];
}

/// <summary>
/// Three packs that are bought with money, in addition to those of the event's harbour. The last one can be bought any number of times.
/// </summary>
public sealed class AblyssalGiftModel : BaseModel<AblyssalGiftModel, AblyssalGiftData>
{
    const int Always = 2;

    public static long SecondsLeft => VanteoSdkManager.Instance.GetSeverEndTime(KXCOPSNode.ps_4chestsMain);

    /// <summary>
    /// Whether the packs are for sale. Not while an earlier round is still to be settled, because that takes away all tickets.
    /// </summary>
    public static bool IsShowGiftIcon() => AbyssalActivityModel.Instance.IsOpen && SecondsLeft > 0 && Packs.Count > 0;

    public static IReadOnlyList<KXOPSItem> Packs =>
        VanteoSdkManager.Instance.GetPosItem(KXCOPSNode.ps_4chestsMain) is { } node
            ? [.. node.GetKXOPSItemList().Where(static pack => pack.Rewards.Count > 0).Take(Always + 1)]
            : [];

    public int LeftOf(int place) => Math.Max(Packs[place].GetTimes() - Data.dicBuys.GetValueOrDefault($"{place}"), 0);

    public bool IsCanBuy(int place) => IsShowGiftIcon() && (place == Always || LeftOf(place) > 0);

    /// <summary>Resets the purchases for a new round.</summary>
    public void RefreshData()
    {
        (Data.dicBuys, Data.IsUnLock) = ([], true);
        SaveData();
    }

    /// <param name="bought">Called with the content of the pack, which the player already has.</param>
    public void Buy(int place, Action<IReadOnlyList<RewardFlight>> bought)
    {
        if (!IsCanBuy(place)) return;
        var pack = Packs[place];
        Checkout.Buy(pack, () =>
        {
            Data.dicBuys[$"{place}"] = Data.dicBuys.GetValueOrDefault($"{place}") + 1;
            SaveData();
            if (place == Always) pack.Refill();
            bought(RewardFlight.Grant(pack.Rewards, ResChangeType.AbyAssalTreasure_Gift));
        });
    }
}
