namespace Tumbletray.Game;

/// <summary>
/// Events that a tester has started or ended by hand, whatever the schedule and the player's level say. This is saved, so that such an
/// event can end while the game is closed.
/// </summary>
public sealed class TestedEvents : Singleton<TestedEvents>, ITesterCommands
{
    const string Key = "TestedEvents";

    Dictionary<string, TimeWindow> windows = [];

    /// <param name="Until">From this time on, the schedule applies again.</param>
    sealed record TimeWindow(long Start, long End, long Until);

    public string TesterGroup => "Events";

    public IEnumerable<TesterCommand> TesterCommands =>
    [
        new("Show the schedule", UIScheduleView.OnShow) { Picture = "clock" },
        .. ScheduleTable.Instance.Entries
            .Where(StartsAndEnds)
            .SelectMany(entry => (TesterCommand[])[new($"{entry.Id}: begin", () => StartEvent(entry)), new($"{entry.Id}: end", () => EndEvent(entry))]),
    ];

    private protected override void OnFirstUse()
    {
        if (Host.Current.IsTester) windows = SavedText.Load<Dictionary<string, TimeWindow>>(Key) ?? [];
    }

    internal bool TryGetWindow(string id, out (long Start, long End) window)
    {
        bool isTested = windows.TryGetValue(id, out var saved) && GameTime.Seconds < saved.Until;
        window = isTested ? (saved!.Start, saved.End) : default;
        return isTested;
    }

    /// <summary>Whether an entry is an event of its own that starts and ends. Entries without a node are parts of others.</summary>
    static bool StartsAndEnds(ScheduleConfigDB entry) => entry is { Node: not "", From: not null } && LengthOf(entry) > 0;

    /// <summary>Returns the length of an event in seconds.</summary>
    static long LengthOf(ScheduleConfigDB entry)
    {
        var (start, end) = entry.WindowAt(GameTime.Seconds);
        return end - start;
    }

    /// <summary>Starts an event for its usual length. Another event that runs in its place ends.</summary>
    void StartEvent(ScheduleConfigDB entry)
    {
        foreach (var other in ScheduleTable.Instance.Entries)
            if (other.Node == entry.Node && other != entry && ScheduleTable.IsAvailable(other, out _)) windows[other.Id] = EndedWindow(other);
        long now = GameTime.Seconds, end = now + LengthOf(entry);
        SaveWindow(entry, new(Start: now, End: end, Until: end));
    }

    void EndEvent(ScheduleConfigDB entry) => SaveWindow(entry, EndedWindow(entry));

    /// <summary>Returns the window of an event that ends now and doesn't return before its scheduled end.</summary>
    TimeWindow EndedWindow(ScheduleConfigDB entry)
    {
        long now = GameTime.Seconds;
        var scheduled = ScheduleModel.Instance.WindowOf(entry);
        var (start, end) = TryGetWindow(entry.Id, out var window) ? window : scheduled;
        return new(Start: Math.Min(start, now), End: Math.Min(end, now), Until: Math.Max(end, scheduled.End));
    }

    /// <summary>Saves the window of an event and of the entries that accompany it, such as "fishingGifts" with the packs of "fishing".</summary>
    void SaveWindow(ScheduleConfigDB entry, TimeWindow window)
    {
        Schedule.Instance.RefreshSchedule();
        foreach (var part in ScheduleTable.Instance.Entries.Where(other => other == entry || Accompanies(other)))
        {
            windows[part.Id] = window;
            if (Enum.TryParse(part.Node, out ScheduleNode node)) Schedule.Instance.Forget(node);
        }
        Host.Current.Store.SetString(Key, SavedText.Serialize(windows));
        UITesterPanel.ShowChangesInHall();

        bool Accompanies(ScheduleConfigDB other) =>
            other.Id.StartsWith(entry.Id, StringComparison.Ordinal) && other.From == entry.From && other.Node != entry.Node;
    }
}
