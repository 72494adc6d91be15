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

    /// <summary>What a node offers now; null is nothing.</summary>
    public KXOPSItem? GetOPSItem(string nodeName, string? opsNodeParams = null)
    {
        foreach (var entry in byNode.GetValueOrDefault(nodeName) ?? [])
            if (ItemOf(entry) is { } item) return item;
        return null;
    }

    /// <summary>The schedule knows the node, whether anything is there now or not.</summary>
    public bool GetOPSLegitimate(string nodeName) => byNode.ContainsKey(nodeName);

    /// <summary>What is to pop up in the hall now, in order.</summary>
    internal List<KXOPSItem> PopMainList() =>
    [
        .. entries.Values.Where(static entry => entry.Pop > 0).OrderBy(static entry => entry.Pop).Select(ItemOf).OfType<KXOPSItem>()
            .Where(static item => item.Record.Shows < item.m_KXOPSItemModel.PopTimes),
    ];

    KXOPSItem? ItemOf(ScheduleConfigDB entry)
    {
        long now = GameTime.Seconds;
        if (UserModel.Instance.CurLevel < entry.Level) return null;
        var (start, end) = entry.WindowAt(now);
        if (now < start || now >= end) return null;
        if (!items.TryGetValue(entry.Id, out var item) || item.GetStartTime() != start) items[entry.Id] = item = new(entry, start, end);
        return item.IsOffered ? item : null;
    }
}
