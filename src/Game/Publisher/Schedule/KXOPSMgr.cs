namespace Tumbletray.Game;

/// <summary>Reads the schedule, ScheduleConfig.json: what is there at the moment for this player.</summary>
public sealed class KXOPSMgr : BaseController<KXOPSMgr>
{
    readonly Dictionary<string, ScheduleConfigDB> entries = [];
    readonly Dictionary<string, ScheduleConfigDB[]> byNode = [];

    /// <summary>Handed out last, by entry. Asked again in the same window, it is the same object.</summary>
    readonly Dictionary<string, KXOPSItem> items = [];

    internal IReadOnlyCollection<ScheduleConfigDB> Entries => entries.Values;

    public void LoadSchedule() => LoadTable<List<ScheduleConfigDB>>("ScheduleConfig.json", Use);

    /// <summary>For tests: another schedule takes the place of the shipped one.</summary>
    internal void Use(List<ScheduleConfigDB> table)
    {
        entries.Clear();
        byNode.Clear();
        items.Clear();
        foreach (var entry in table) entries[entry.Id] = entry;
        foreach (var node in table.Where(static entry => entry.Node != "").GroupBy(static entry => entry.Node)) byNode[node.Key] = [.. node];
    }

    internal ScheduleConfigDB? Entry(string id) => entries.GetValueOrDefault(id);

    /// <summary>
    /// What a node offers now; null is nothing. Of several entries the first one that fits, and then that one for as long as it is
    /// there, even if the player's level fits another one by now.
    /// </summary>
    public KXOPSItem? GetOPSItem(string nodeName) => ChoiceOf(nodeName) is { } entry ? ItemOf(entry) : null;

    /// <summary>The entry that has a node's place; the player doesn't meet it by this.</summary>
    internal ScheduleConfigDB? ChoiceOf(string nodeName)
    {
        if (!byNode.TryGetValue(nodeName, out var choices)) return null;
        if (choices.Length == 1) return choices[0];
        return Array.Find(choices, static choice => IsThere(choice, out var window) && PublisherModel.Instance.Knows(choice, window.Start))
            ?? Array.Find(choices, static choice => IsThere(choice, out _));
    }

    /// <summary>The player has had all that there is of it in the time that began at <paramref name="start"/>.</summary>
    internal bool IsUsedUp(ScheduleConfigDB entry, long start) =>
        PublisherModel.Instance.Owns(entry.Keeps) || PublisherModel.Instance.Knows(entry, start) && ItemOf(entry) is null;

    /// <summary>The schedule knows the node, whether anything is there now or not.</summary>
    public bool GetOPSLegitimate(string nodeName) => byNode.ContainsKey(nodeName);

    /// <summary>What is to pop up in the hall now, in order.</summary>
    internal List<KXOPSItem> PopMainList() =>
    [
        .. entries.Values.Where(static entry => entry.Pop > 0).OrderBy(static entry => entry.Pop)
            .Select(OfferOf).OfType<KXOPSItem>().Where(static item => item.Record.Shows < item.m_KXOPSItemModel.PopTimes),
    ];

    /// <summary>Null also when another entry has the node's place.</summary>
    KXOPSItem? OfferOf(ScheduleConfigDB entry)
    {
        var item = entry.Node == "" ? ItemOf(entry) : GetOPSItem(entry.Node);
        return item?.m_KXOPSItemModel == entry ? item : null;
    }

    KXOPSItem? ItemOf(ScheduleConfigDB entry)
    {
        if (!IsThere(entry, out var window)) return null;
        if (!items.TryGetValue(entry.Id, out var item) || item.GetStartTime() != window.Start)
            items[entry.Id] = item = new(entry, window.Start, window.End);
        return item.IsOffered ? item : null;
    }

    internal static bool IsThere(ScheduleConfigDB entry, out (long Start, long End) window)
    {
        long now = GameTime.Seconds;
        bool isTested = TestedEvents.Instance.WindowOf(entry.Id, out window);
        if (!isTested) window = PublisherModel.Instance.RoundOf(entry) ?? entry.WindowAt(now);
        return now >= window.Start && now < window.End && (isTested || UserModel.Instance.CurLevel >= entry.Level);
    }
}
