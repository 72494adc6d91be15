namespace Tumbletray.Game;

/// <summary>The saved purchases of the packs for divers.</summary>
public class AblyssalGiftData
{
    /// <summary>Whether the player has had a round. Nothing reads this, but it is part of the saved format.</summary>
    public bool IsUnLock { get; set; }
    /// <summary>How often each pack was bought, by its index.</summary>
    public Dictionary<string, int> dicBuys { get; set; } = [];
}

/// <summary>
/// Three packs that are bought with money, in addition to those of the <see cref="EventHub"/>. The last one can be bought any number of
/// times.
/// </summary>
public sealed class AblyssalGiftModel : BaseModel<AblyssalGiftModel, AblyssalGiftData>
{
    const int PackCount = 3;

    /// <summary>The index of the pack that can be bought any number of times.</summary>
    const int UnlimitedPack = PackCount - 1;

    /// <summary>The packs' own entry in the schedule, beside that of the event.</summary>
    internal const ScheduleNode Node = ScheduleNode.ps_4chestsMain;

    public static long SecondsLeft => Schedule.Instance.GetSecondsLeft(Node);

    /// <summary>
    /// Whether the packs are for sale. They aren't while the player's last round still has to be settled, because the settlement removes all
    /// tickets.
    /// </summary>
    public static bool IsShowGiftIcon() => AbyssalActivityModel.Instance.IsOpen && SecondsLeft > 0 && Packs.Count > 0;

    public static IReadOnlyList<ScheduleOccurrence> Packs =>
        Schedule.Instance.GetOccurrence(Node) is { } occurrence
            ? [.. occurrence.Parts.Where(static pack => pack.Rewards.Count > 0).Take(PackCount)]
            : [];

    /// <summary>
    /// Returns how often a pack can still be bought within the schedule's limit. <see cref="UnlimitedPack"/> ignores that limit.
    /// </summary>
    public int RemainingOf(int index) => Math.Max(Packs[index].MaxUses - Data.dicBuys.GetValueOrDefault($"{index}"), 0);

    public bool IsCanBuy(int index) => IsShowGiftIcon() && (index == UnlimitedPack || RemainingOf(index) > 0);

    /// <summary>Resets the purchases for a new round.</summary>
    public void RefreshData()
    {
        Data.dicBuys = [];
        Data.IsUnLock = true;
        SaveData();
    }

    /// <summary>Lets the player pay for a pack and grants its content.</summary>
    /// <param name="onBought">Called with the content of the pack, which the player already has.</param>
    public void Buy(int index, Action<IReadOnlyList<RewardFlight>> onBought)
    {
        if (!IsCanBuy(index)) return;
        var pack = Packs[index];
        Checkout.Buy(pack, () =>
        {
            Data.dicBuys[$"{index}"] = Data.dicBuys.GetValueOrDefault($"{index}") + 1;
            SaveData();
            // The schedule would otherwise stop offering the pack.
            if (index == UnlimitedPack) pack.ResetUses();
            onBought(RewardFlight.Grant(pack.Rewards, ChangeReason.AbyAssalTreasure_Gift));
        });
    }
}
