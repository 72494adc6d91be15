using System.Globalization;

namespace Tumbletray.Game;

public enum PackKind { Free, Video, Paid }

/// <summary>A pack of rewards that is free, or paid for with a video or money.</summary>
/// <param name="Number">The number that the player sees after the pack's name, such as 2 in "Fishing Gift II".</param>
/// <param name="IsPerRound">Whether the limit on uses is for the whole round instead of each day.</param>
/// <param name="HasOwnName">Whether the pack has a name of its own, without a number.</param>
public sealed record EventPack(ScheduleOccurrence Offer, PackKind Kind, int Number, bool IsPerRound, bool HasOwnName)
{
    public IReadOnlyList<ItemAmount> Rewards { get; } = Offer.Rewards;

    /// <summary>How often the pack can be taken; 0 means without limit.</summary>
    public int MaxUses => Offer.MaxUses;

    /// <summary>
    /// How often the pack has been taken. Saved with the schedule's entry as text, because the schedule's own counter leaves out free
    /// packs.
    /// </summary>
    public int UseCount
    {
        get => int.TryParse(Offer.GetExtraParamsByID(defaultValue: null), CultureInfo.InvariantCulture, out int used) ? used : 0;
        internal set => Offer.SaveExtraParamsByID(value.ToString(CultureInfo.InvariantCulture));
    }

    public bool IsUsedUp => MaxUses > 0 && UseCount >= MaxUses;
}

/// <summary>The packs that the schedule offers alongside an event.</summary>
/// <param name="reasonOf">Returns the reason under which a pack's rewards are granted.</param>
public sealed class EventPacks(IContest contest, ScheduleNode node, Func<PackKind, ChangeReason> reasonOf)
{
    /// <summary>The packs that were last read, and the occurrence that they belong to.</summary>
    (ScheduleOccurrence Occurrence, EventPack[] Packs) cached;

    /// <summary>The name of the pack page in analytics.</summary>
    public required StatisticsSubject AnalyticsName { get; init; }

    /// <summary>The number in the name of the daily pack for money. If it is null, all packs for money are numbered from 1.</summary>
    public int? PaidDailyPackNumber { get; init; }

    /// <summary>Called when the player takes a pack, after the payment or the video and before its rewards are granted.</summary>
    public Action<EventPack> OnTaken { get; init; } = static _ => { };

    public long SecondsLeft => Schedule.Instance.GetSecondsLeft(node);

    public IReadOnlyList<EventPack> Packs
    {
        get
        {
            if (Schedule.Instance.GetOccurrence(node) is not { } occurrence) return [];
            if (cached.Occurrence != occurrence) cached = (occurrence, [.. ReadPacks(occurrence)]);
            return cached.Packs;
        }
    }

    /// <summary>Whether there is a pack that the player can take without paying money.</summary>
    public bool HasFreeOrVideoPack => !contest.IsOver && Packs.Any(static pack => pack.Kind != PackKind.Paid && !pack.IsUsedUp);

    IEnumerable<EventPack> ReadPacks(ScheduleOccurrence occurrence)
    {
        int lastPaidNumber = 0;
        foreach (var offer in occurrence.Parts)
        {
            var settings = offer.GetInfos();
            if (ParseKind(settings.GetValueOrDefault("giftPack_ID")) is not { } kind || offer.Rewards.Count == 0) continue;
            bool isPerRound = settings.GetValueOrDefault("limitType") == "period";
            // A "pod" is a fishing rod, and its pack is named after it.
            bool hasOwnName = settings.GetValueOrDefault("giftType") == "pod";
            int number = kind switch
            {
                PackKind.Free => 1,
                PackKind.Video => 2,
                _ when PaidDailyPackNumber is { } dailyNumber && !isPerRound => dailyNumber,
                _ => hasOwnName ? 0 : ++lastPaidNumber,
            };
            yield return new(offer, kind, number, isPerRound, hasOwnName);
        }

        static PackKind? ParseKind(string? word) => word switch
        {
            "free" => PackKind.Free,
            "video" => PackKind.Video,
            "iap" => PackKind.Paid,
            _ => null,
        };
    }

    /// <summary>Makes the daily packs available again on a new day.</summary>
    public void RefillDailyPacks()
    {
        if (!contest.IsOpen || GameTime.IsToday(contest.Record.BeforeInitGift) || Packs.Count == 0) return;
        foreach (var pack in Packs.Where(static pack => !pack.IsPerRound && pack.UseCount > 0))
        {
            pack.UseCount = 0;
            // The schedule counts as well, and would otherwise stop offering the pack.
            pack.Offer.ResetUses();
        }
        contest.Record.BeforeInitGift = GameTime.Seconds;
        contest.SaveData();
    }

    /// <summary>Grants a pack's rewards, after its video or payment.</summary>
    /// <param name="onGranted">Called with the rewards, which are already granted. Not called if the player cancels.</param>
    public void Take(EventPack pack, Action<IReadOnlyList<RewardFlight>> onGranted)
    {
        if (pack.IsUsedUp || contest.IsOver) return;
        switch (pack.Kind)
        {
            case PackKind.Free: Grant(); break;
            case PackKind.Video: ADManager.Instance.CallShowAd(pack.Offer, Grant); break;
            default: Checkout.Buy(pack.Offer, Grant); break;
        }

        void Grant()
        {
            pack.UseCount++;
            OnTaken(pack);
            onGranted(RewardFlight.Grant(pack.Rewards, reasonOf(pack.Kind)));
        }
    }
}
