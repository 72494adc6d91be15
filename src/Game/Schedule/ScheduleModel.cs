namespace Tumbletray.Game;

/// <summary>What the player has done with a schedule entry during one occurrence. The next occurrence starts with a new record.</summary>
public class EntryRecord
{
    /// <summary>
    /// When the occurrence began, in seconds since 1970. The time is local for <see cref="ScheduleConfigDB.Local"/> entries and otherwise
    /// UTC.
    /// </summary>
    public long Start { get; set; }
    /// <summary>How often the player has seen the entry.</summary>
    public int Shows { get; set; }
    /// <summary>How often the player has used the entry, for example bought its pack.</summary>
    public int Uses { get; set; }
    /// <summary>A text of the entry's feature, such as the player's progress; null before the feature saves one.</summary>
    public string? ExtraParams { get; set; }
    /// <summary>A second text of the feature.</summary>
    public string? ExtraParamsByID { get; set; }
    /// <summary>When the countdown of an offer started, in seconds since 1970, or 0 if it hasn't.</summary>
    public long Countdown { get; set; }
    /// <summary>Whether the feature has closed the entry before its end.</summary>
    public bool IsClosed { get; set; }
}

/// <summary>The saved state of the schedule for this player.</summary>
public class ScheduleData
{
    public Dictionary<string, EntryRecord> Entries { get; set; } = [];
    /// <summary>
    /// The flags that are never reset: the player's permanent purchases, by their words in <see cref="ScheduleConfigDB.Keeps"/>, and a few
    /// others, such as <see cref="ScheduleConfigDB.PlayMoney"/>.
    /// </summary>
    public HashSet<string> Kept { get; set; } = [];
    /// <summary>The planned notifications, by their names.</summary>
    public Dictionary<string, PushNote> Pushes { get; set; } = [];
    /// <summary>
    /// Whether <see cref="EntryRecord.Start"/> is local for local entries. Older records have all start times in UTC, and are converted when
    /// they are read.
    /// </summary>
    public bool IsByClock { get; set; }
}

/// <summary>What the player has done with the entries of the schedule, and which notifications are planned.</summary>
public sealed class ScheduleModel : BaseModel<ScheduleModel, ScheduleData>
{
    /// <summary>The key in saved games, which is older than the name of this class.</summary>
    public override string GetLocalDataKey() => "PublisherModel";

    protected override ScheduleData NewRecord() => new() { IsByClock = true };

    public override void InitData()
    {
        base.InitData();
        if (Data.IsByClock) return;
        foreach (var (id, record) in Data.Entries)
            if (ScheduleTable.Instance.FindEntry(id) is { } entry) record.Start = entry.ToEntryTime(record.Start);
        Data.IsByClock = true;
        SaveData();
    }

    /// <summary>Sets a flag that is never reset, such as a permanent purchase. Does nothing if the flag is empty.</summary>
    internal void SetPermanentFlag(string flag)
    {
        if (flag != "" && Data.Kept.Add(flag)) SaveData();
    }

    /// <summary>
    /// Whether a permanent flag is set. <see cref="ScheduleConfigDB.NoAds"/> also counts as set if the removal of advertisements came with a
    /// pack or another reward.
    /// </summary>
    internal bool HasPermanentFlag(string flag) => flag != ""
        && (Data.Kept.Contains(flag) || flag == ScheduleConfigDB.NoAds && UserModel.Instance.HasRemovedAds);

    /// <summary>
    /// Whether there is a record of an entry for the occurrence that began at <paramref name="start"/>. It is created when the game first
    /// asks for the entry's occurrence.
    /// </summary>
    internal bool HasRecord(ScheduleConfigDB entry, long start) =>
        Data.Entries.TryGetValue(entry.Id, out var record) && record.Start == entry.ToEntryTime(start);

    /// <summary>
    /// Returns the start and end of an entry for this player: those of the round that was introduced to the player, otherwise those in the
    /// schedule.
    /// </summary>
    internal (long Start, long End) WindowOf(ScheduleConfigDB entry) => IntroducedWindow(entry) ?? entry.WindowAt(GameTime.Seconds);

    /// <summary>
    /// Returns the start and end of the event's round if it was introduced to the player, otherwise null. The round keeps its times even if a
    /// newer schedule has moved the event. Local entries always follow the schedule.
    /// </summary>
    (long Start, long End)? IntroducedWindow(ScheduleConfigDB entry)
    {
        if (entry.Local || !Data.Entries.TryGetValue(entry.Id, out var record) || record.ExtraParams != Schedule.IntroducedMark) return null;
        long now = GameTime.Seconds;
        var (newStart, newEnd) = entry.WindowAt(now);
        long length = newEnd - newStart;
        long end = record.Start + length;
        long delay = newStart - record.Start;
        // If the new start is less than half a round later, a newer schedule has postponed this very round. The old times then count even after
        // their end, so that the player doesn't get the round a second time at the new date.
        bool isPostponed = delay > 0 && delay < length / 2;
        return now >= record.Start && (now < end || isPostponed) ? (record.Start, end) : null;
    }

    /// <summary>
    /// Returns the record of an entry for the occurrence that began at <paramref name="start"/>, and creates it if necessary.
    /// </summary>
    internal EntryRecord GetOrAddRecord(ScheduleConfigDB entry, long start)
    {
        if (HasRecord(entry, start)) return Data.Entries[entry.Id];
        var record = new EntryRecord { Start = entry.ToEntryTime(start) };
        Data.Entries[entry.Id] = record;
        SaveData();
        return record;
    }
}
