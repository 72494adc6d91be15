using System.Globalization;

namespace Tumbletray.Game;

public enum PackKind { Free, Video, Paid }

/// <summary>A pack of rewards that is free, or paid for with a video or money.</summary>
/// <param name="Number">The number in the pack's name.</param>
/// <param name="IsPerRound">Whether the limit on uses is for the whole round instead of each day.</param>
/// <param name="IsSpecial">Whether the pack has a name of its own, without a number.</param>
public sealed record EventPack(KXOPSItem Item, PackKind Kind, int Number, bool IsPerRound, bool IsSpecial)
{
    public IReadOnlyList<PropsClass> Rewards { get; } = Item.Rewards;

    /// <summary>How often the pack can be taken; 0 means without limit.</summary>
    public int Uses => Item.GetTimes();

    /// <summary>
    /// How often the pack has been taken. Saved with the schedule's entry as text, because the schedule's own counter doesn't restart each
    /// day.
    /// </summary>
    public int Used
    {
        get => int.TryParse(Item.GetExtraParamsByID(null), CultureInfo.InvariantCulture, out int used) ? used : 0;
        internal set => Item.SaveExtraParamsByID(value.ToString(CultureInfo.InvariantCulture));
    }

    public bool IsUsedUp => Uses > 0 && Used >= Uses;
}

/// <summary>The packs that the schedule offers alongside an event.</summary>
/// <param name="reasonOf">Returns the reason under which a pack's rewards are granted.</param>
public sealed class EventPacks(IContest contest, KXCOPSNode node, Func<PackKind, ResChangeType> reasonOf)
{
    (KXOPSItem Whole, EventPack[] Packs) known;

    /// <summary>The name of the pack page in analytics.</summary>
    public required KXCString Store { get; init; }

    /// <summary>
    /// Whether a daily pack for money has the fixed number 3, after the free pack and the one for a video. Otherwise it is counted together
    /// with the packs of the whole round.
    /// </summary>
    public bool DaysHaveNumbers { get; init; }

    /// <summary>Called when the player takes a pack, after the payment or the video and before its rewards are granted.</summary>
    public Action<EventPack> Taken { get; init; } = static _ => { };

    public long SecondsLeft => VanteoSdkManager.Instance.GetSeverEndTime(node);

    public IReadOnlyList<EventPack> Packs
    {
        get
        {
            if (VanteoSdkManager.Instance.GetPosItem(node) is not { } whole) return [];
            if (known.Whole != whole) known = (whole, [.. Read(whole)]);
            return known.Packs;
        }
    }

    public bool HasFree => !contest.IsOver && Packs.Any(static pack => pack.Kind != PackKind.Paid && !pack.IsUsedUp);

    IEnumerable<EventPack> Read(KXOPSItem whole)
    {
        int number = 0;
        foreach (var item in whole.GetKXOPSItemList())
        {
            var infos = item.GetInfos();
            if (Kind(infos.GetValueOrDefault("giftPack_ID")) is not { } kind || item.Rewards.Count == 0) continue;
            bool isPerRound = infos.GetValueOrDefault("limitType") == "period", isSpecial = infos.GetValueOrDefault("giftType") == "pod";
            yield return new(item, kind, kind switch
            {
                PackKind.Free => 1,
                PackKind.Video => 2,
                _ when DaysHaveNumbers && !isPerRound => 3,
                _ => isSpecial ? 0 : ++number,
            }, isPerRound, isSpecial);
        }

        static PackKind? Kind(string? word) => word switch
        {
            "free" => PackKind.Free,
            "video" => PackKind.Video,
            "iap" => PackKind.Paid,
            _ => null,
        };
    }

    /// <summary>Makes the daily packs available again on a new day.</summary>
    public void RefillDay()
    {
        if (!contest.IsOpen || GameTime.IsToday(contest.Record.BeforeInitGift) || Packs.Count == 0) return;
        foreach (var pack in Packs.Where(static pack => !pack.IsPerRound && pack.Used > 0))
        {
            pack.Used = 0;
            pack.Item.Refill();
        }
        contest.Record.BeforeInitGift = GameTime.Seconds;
        contest.SaveData();
    }

    /// <param name="taken">Called with the rewards, which are already granted. Not called if the player cancels.</param>
    public void Take(EventPack pack, Action<IReadOnlyList<RewardFlight>> taken)
    {
        if (pack.IsUsedUp || contest.IsOver) return;
        switch (pack.Kind)
        {
            case PackKind.Free: Grant(); break;
            case PackKind.Video: ADManager.Instance.CallShowAd(pack.Item, Grant); break;
            default: Checkout.Buy(pack.Item, Grant); break;
        }

        void Grant()
        {
            pack.Used++;
            Taken(pack);
            taken(RewardFlight.Grant(pack.Rewards, reasonOf(pack.Kind)));
        }
    }
}
