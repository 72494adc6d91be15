namespace Tumbletray.Game;

/// <summary>Reads the schedule, ScheduleConfig.json, and finds what is available to this player now.</summary>
public sealed class KXOPSMgr : BaseController<KXOPSMgr> // alias ScheduleTable
{
    readonly Dictionary<string, ScheduleConfigDB> entries = [];
    readonly Dictionary<string, ScheduleConfigDB[]> byNode = [];

    /// <summary>The latest item of each entry. During an occurrence, each request returns the same object.</summary>
    readonly Dictionary<string, ScheduleItem> items = [];

    internal IReadOnlyCollection<ScheduleConfigDB> Entries => entries.Values;

    public void LoadSchedule() => LoadTable<List<ScheduleConfigDB>>("ScheduleConfig.json", SetEntries);

    /// <summary>Replaces the schedule. Tests and picture scenes call this with entries of their own.</summary>
    internal void SetEntries(List<ScheduleConfigDB> table)
    {
        entries.Clear();
        byNode.Clear();
        items.Clear();
        foreach (var entry in table) entries[entry.Id] = entry;
        foreach (var node in table.Where(static entry => entry.Node != "").GroupBy(static entry => entry.Node)) byNode[node.Key] = [.. node];
    }

    internal ScheduleConfigDB? FindEntry(string id) => entries.GetValueOrDefault(id);

    /// <summary>
    /// Returns what a node offers now, or null. If it has several entries, the first one that fits is chosen. Once this has returned its
    /// item, that entry stays chosen until its end, even if the player's level fits another one by then.
    /// </summary>
    public ScheduleItem? FindItem(string nodeName) => ChosenEntry(nodeName) is { } entry ? ItemOf(entry) : null;

    /// <summary>Returns the entry that is chosen for a node at the moment. Only <see cref="FindItem"/> makes the choice final.</summary>
    internal ScheduleConfigDB? ChosenEntry(string nodeName)
    {
        if (!byNode.TryGetValue(nodeName, out var choices)) return null;
        // A single entry needs no choice, so it is returned even while it isn't available.
        if (choices.Length == 1) return choices[0];
        // An entry that FindItem has already returned has a record. It stays chosen.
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
        // Without a record, the player can't have used anything yet, and ItemOf would create one.
        return ScheduleModel.Instance.HasRecord(entry, start) && ItemOf(entry) is null;
    }

    /// <summary>Whether the schedule has entries for a node, available or not.</summary>
    public bool HasEntries(string nodeName) => byNode.ContainsKey(nodeName);

    /// <summary>Returns what should pop up in the hall now, in order.</summary>
    internal List<ScheduleItem> DuePopUps() =>
    [
        .. entries.Values.Where(static entry => entry.Pop > 0).OrderBy(static entry => entry.Pop)
            .Select(OfferOf).OfType<ScheduleItem>().Where(static item => item.Record.Shows < item.Entry.PopTimes),
    ];

    /// <summary>Returns the item of an entry. Returns null if it isn't available, or if another entry is chosen for its node.</summary>
    ScheduleItem? OfferOf(ScheduleConfigDB entry)
    {
        var item = entry.Node == "" ? ItemOf(entry) : FindItem(entry.Node);
        return item?.Entry == entry ? item : null;
    }

    /// <summary>Returns the item of an entry, or null if it isn't available, whatever entry is chosen for its node.</summary>
    ScheduleItem? ItemOf(ScheduleConfigDB entry)
    {
        if (!IsAvailable(entry, out var window)) return null;
        if (!items.TryGetValue(entry.Id, out var item) || item.GetStartTime() != window.Start)
        {
            item = new(entry, window.Start, window.End);
            items[entry.Id] = item;
        }
        return item.IsOffered ? item : null;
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

    [Obsolete("Use FindItem")] public ScheduleItem? GetOPSItem(string nodeName) => FindItem(nodeName);
    [Obsolete("Use HasEntries")] public bool GetOPSLegitimate(string nodeName) => HasEntries(nodeName);
}
