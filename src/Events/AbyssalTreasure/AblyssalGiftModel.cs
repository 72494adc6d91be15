namespace Tumbletray.Game;

/// <summary>What the player has bought of the diver's packs.</summary>
public class AblyssalGiftData
{
    public bool IsUnLock { get; set; }
    /// <summary>How often, by the pack's place.</summary>
    public Dictionary<string, int> dicBuys { get; set; } = [];
}

/// <summary>Three packs for money beside those of the harbour. The last one is always to be had.</summary>
public sealed class AblyssalGiftModel : BaseModel<AblyssalGiftModel, AblyssalGiftData>
{
    const int Always = 2;

    public static long SecondsLeft => VanteoSdkManager.Instance.GetSeverEndTime(KXCOPSNode.ps_4chestsMain);

    /// <summary>Not while an earlier round is still to be settled: that takes all tickets away.</summary>
    public static bool IsShowGiftIcon() => AbyssalActivityModel.Instance.IsOpen && SecondsLeft > 0 && Packs.Count > 0;

    public static IReadOnlyList<KXOPSItem> Packs =>
        VanteoSdkManager.Instance.GetPosItem(KXCOPSNode.ps_4chestsMain) is { } node
            ? [.. node.GetKXOPSItemList().Where(static pack => pack.Rewards.Count > 0).Take(Always + 1)]
            : [];

    public int LeftOf(int place) => Math.Max(Packs[place].GetTimes() - Data.dicBuys.GetValueOrDefault($"{place}"), 0);

    public bool IsCanBuy(int place) => IsShowGiftIcon() && (place == Always || LeftOf(place) > 0);

    /// <summary>A new round of the event.</summary>
    public void RefreshData()
    {
        (Data.dicBuys, Data.IsUnLock) = ([], true);
        SaveData();
    }

    /// <param name="bought">What was in it, granted already.</param>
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
