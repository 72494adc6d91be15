using System.Globalization;

namespace Tumbletray.Game;

public enum PackKind { Free, Video, Paid }

/// <summary>Something to take, for nothing, for a film or for money.</summary>
/// <param name="Number">In its name.</param>
/// <param name="IsPerRound">Its uses are for the whole round, not for each day.</param>
/// <param name="IsSpecial">It has a name of its own.</param>
public sealed record EventPack(KXOPSItem Item, PackKind Kind, int Number, bool IsPerRound, bool IsSpecial)
{
    public IReadOnlyList<PropsClass> Rewards { get; } = Item.Rewards;

    /// <summary>0 is as often as one likes.</summary>
    public int Uses => Item.GetTimes();

    /// <summary>Kept as a text with the offer, for what the schedule counts itself knows no days.</summary>
    public int Used
    {
        get => int.TryParse(Item.GetExtraParamsByID(null), CultureInfo.InvariantCulture, out int used) ? used : 0;
        internal set => Item.SaveExtraParamsByID(value.ToString(CultureInfo.InvariantCulture));
    }

    public bool IsUsedUp => Uses > 0 && Used >= Uses;
}

/// <summary>The packs that the schedule has beside an event.</summary>
/// <param name="reasonOf">How the player came by what is in them.</param>
public sealed class EventPacks(IContest contest, KXCOPSNode node, Func<PackKind, ResChangeType> reasonOf)
{
    (KXOPSItem Whole, EventPack[] Packs) known;

    /// <summary>What the page of these packs is called in reports.</summary>
    public required KXCString Store { get; init; }

    /// <summary>Numbers for packs that belong to a day, where those of the round have numbers of their own.</summary>
    public bool DaysHaveNumbers { get; init; }

    /// <summary>A pack is the player's, but not yet opened: what else has to be told of it.</summary>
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

    /// <summary>On another day there is more to take.</summary>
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

    /// <param name="taken">What was in it, granted already. It doesn't come when the player thinks better of it.</param>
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
