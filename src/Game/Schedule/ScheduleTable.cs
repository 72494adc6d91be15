namespace Tumbletray.Game;

/// <summary>Reads the schedule, ScheduleConfig.json, and finds what is available to this player now.</summary>
public sealed class KXOPSMgr : BaseController<KXOPSMgr> // alias ScheduleTable
{
    readonly Dictionary<string, ScheduleConfigDB> entries = [];
    readonly Dictionary<string, ScheduleConfigDB[]> byNode = [];

    /// <summary>The latest occurrence of each entry. While it lasts, each request returns the same object.</summary>
    readonly Dictionary<string, ScheduleOccurrence> occurrences = [];

    internal IReadOnlyCollection<ScheduleConfigDB> Entries => entries.Values;

    public void LoadSchedule() => LoadTable<List<ScheduleConfigDB>>("ScheduleConfig.json", SetEntries);

    /// <summary>Replaces the schedule. Tests and picture scenes call this with entries of their own.</summary>
    internal void SetEntries(List<ScheduleConfigDB> table)
    {
        entries.Clear();
        byNode.Clear();
        occurrences.Clear();
        foreach (var entry in table) entries[entry.Id] = entry;
        foreach (var node in table.Where(static entry => entry.Node != "").GroupBy(static entry => entry.Node)) byNode[node.Key] = [.. node];
    }

    internal ScheduleConfigDB? FindEntry(string id) => entries.GetValueOrDefault(id);

    /// <summary>
    /// Returns what a node offers now, or null. If it has several entries, the first one that fits is chosen. Once this has returned its
    /// occurrence, that entry stays chosen until its end, even if the player's level fits another one by then.
    /// </summary>
    public ScheduleOccurrence? FindOccurrence(string nodeName) => ChosenEntry(nodeName) is { } entry ? OccurrenceOf(entry) : null;

    /// <summary>Returns the entry that is now chosen for a node. Only <see cref="FindOccurrence"/> makes the choice final.</summary>
    internal ScheduleConfigDB? ChosenEntry(string nodeName)
    {
        if (!byNode.TryGetValue(nodeName, out var choices)) return null;
        // A single entry needs no choice, so it is returned even while it isn't available.
        if (choices.Length == 1) return choices[0];
        // An entry that FindOccurrence has already returned has a record. It stays chosen.
        return Array.Find(choices, static choice => IsAvailable(choice, out var window) && ScheduleModel.Instance.HasRecord(choice, window.Start))
            ?? Array.Find(choices, static choice => IsAvailable(choice, out _));
    }

    /// <summary>
    /// Whether nothing is left for the player in the occurrence that began at <paramref name="start"/>, or the player has bought the entry
    /// for good.
    /// </summary>
    internal bool IsUsedUp(ScheduleConfigDB entry, long start)
    {
        if (ScheduleModel.Instance.HasPermanentFlag(entry.Keeps)) return true;
        // Without a record, the player can't have used anything yet, and OccurrenceOf would create one.
        return ScheduleModel.Instance.HasRecord(entry, start) && OccurrenceOf(entry) is null;
    }

    /// <summary>Whether the schedule has entries for a node, available or not.</summary>
    public bool HasEntries(string nodeName) => byNode.ContainsKey(nodeName);

    /// <summary>Returns what should pop up in the hall now, in order.</summary>
    internal List<ScheduleOccurrence> DuePopUps() =>
    [
        .. entries.Values.Where(static entry => entry.Pop > 0).OrderBy(static entry => entry.Pop)
            .Select(OfferOf).OfType<ScheduleOccurrence>().Where(static occurrence => occurrence.IsFirstShow()),
    ];

    /// <summary>Returns the present occurrence of an entry. Null if there is none, or if another entry is chosen for its node.</summary>
    ScheduleOccurrence? OfferOf(ScheduleConfigDB entry)
    {
        var occurrence = entry.Node == "" ? OccurrenceOf(entry) : FindOccurrence(entry.Node);
        return occurrence?.Entry == entry ? occurrence : null;
    }

    /// <summary>Returns the present occurrence of an entry, or null if there is none, whatever entry is chosen for its node.</summary>
    ScheduleOccurrence? OccurrenceOf(ScheduleConfigDB entry)
    {
        if (!IsAvailable(entry, out var window)) return null;
        if (!occurrences.TryGetValue(entry.Id, out var occurrence) || occurrence.GetStartTime() != window.Start)
        {
            occurrence = new(entry, window.Start, window.End);
            occurrences[entry.Id] = occurrence;
        }
        return occurrence.IsOffered ? occurrence : null;
    }

    /// <summary>Returns whether an entry runs at present and the player's level is high enough for it.</summary>
    /// <param name="window">The start and end of the entry's latest occurrence, in seconds since 1970.</param>
    internal static bool IsAvailable(ScheduleConfigDB entry, out (long Start, long End) window)
    {
        long now = GameTime.Seconds;
        bool isSetByTester = TestedEvents.Instance.TryGetWindow(entry.Id, out window);
        if (!isSetByTester) window = ScheduleModel.Instance.WindowOf(entry);
        return now >= window.Start && now < window.End && (isSetByTester || UserModel.Instance.CurLevel >= entry.Level);
    }

    [Obsolete("Use FindOccurrence")] public ScheduleOccurrence? GetOPSItem(string nodeName) => FindOccurrence(nodeName);
    [Obsolete("Use HasEntries")] public bool GetOPSLegitimate(string nodeName) => HasEntries(nodeName);
}
