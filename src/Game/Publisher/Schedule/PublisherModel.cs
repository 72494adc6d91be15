namespace Tumbletray.Game;

/// <summary>What the player has done with an entry of the schedule while it was there. The next time it begins afresh.</summary>
public class OpsRecord
{
    /// <summary>When this time began, in seconds since 1970, by the clock that the entry goes by.</summary>
    public long Start { get; set; }
    public int Shows { get; set; }
    public int Uses { get; set; }
    public string? ExtraParams { get; set; }
    public string? ExtraParamsByID { get; set; }
    /// <summary>When the countdown of an offer began; 0 it hasn't.</summary>
    public long Countdown { get; set; }
    public bool IsClosed { get; set; }
}

public class PublisherData
{
    public Dictionary<string, OpsRecord> Entries { get; set; } = [];
    /// <summary>What was bought for good.</summary>
    public HashSet<string> Kept { get; set; } = [];
    public Dictionary<string, PushNote> Pushes { get; set; } = [];
    /// <summary>False in older records: they kept the moment at which an entry began, whatever clock it goes by.</summary>
    public bool IsByClock { get; set; }
}

/// <summary>What the publisher remembers of this player.</summary>
public sealed class PublisherModel : BaseModel<PublisherModel, PublisherData>, IHallPopUps
{
    /// <summary>Nobody is asked for praise who has just lost.</summary>
    IEnumerable<HallPopUp> IHallPopUps.HallPopUps =>
    [
        new("rateGameLike", UIGameRateView.OnShow) { IsDue = HasWon, IsOffer = true },
        new("rateGame5star", UIGameRatingView.OnShow) { IsDue = HasWon, IsOffer = true },
    ];

    static bool HasWon() => NewDailyModel.Instance.Data.curWinStreak > 0;

    protected override PublisherData NewRecord() => new() { IsByClock = true };

    public override void InitData()
    {
        base.InitData();
        if (Data.IsByClock) return;
        foreach (var (id, record) in Data.Entries)
            if (KXOPSMgr.Instance.Entry(id) is { } entry) record.Start = entry.ClockAt(record.Start);
        Data.IsByClock = true;
        SaveData();
    }

    /// <summary>The player has it for good.</summary>
    internal void Keep(string kept)
    {
        if (kept != "" && Data.Kept.Add(kept)) SaveData();
    }

    /// <summary>The player has bought it for good. Who has no advertisements any more can't buy that again, wherever it came from.</summary>
    internal bool Owns(string kept) => kept != ""
        && (Data.Kept.Contains(kept) || kept == ScheduleConfigDB.NoAds && UserModel.Instance.BuyFreeAdStatus);

    /// <summary>The player has met an entry in the time that began at <paramref name="start"/>.</summary>
    internal bool Knows(ScheduleConfigDB entry, long start) =>
        Data.Entries.TryGetValue(entry.Id, out var record) && record.Start == entry.ClockAt(start);

    /// <summary>
    /// The time of the round that the player takes part in. It runs to its end, even if a newer schedule has moved the event. Nor does it begin
    /// once more then, for the little that is left after a short move.
    /// </summary>
    internal (long Start, long End)? RoundOf(ScheduleConfigDB entry)
    {
        if (entry.Local || !Data.Entries.TryGetValue(entry.Id, out var record) || record.ExtraParams != VanteoSdkManager.Met) return null;
        long now = GameTime.Seconds;
        var (start, end) = entry.WindowAt(now);
        var (length, later) = (end - start, start - record.Start);
        end = record.Start + length;
        return now >= record.Start && (now < end || later > 0 && later < length / 2) ? (record.Start, end) : null;
    }

    /// <summary>The record of an entry for the time that began at <paramref name="start"/>.</summary>
    internal OpsRecord Of(ScheduleConfigDB entry, long start)
    {
        if (Knows(entry, start)) return Data.Entries[entry.Id];
        SaveData();
        return Data.Entries[entry.Id] = new() { Start = entry.ClockAt(start) };
    }
}
