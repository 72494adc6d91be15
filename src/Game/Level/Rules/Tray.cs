namespace Tumbletray.Game;

/// <summary>
/// The rules of the tray, without any display. A new object goes behind the last one of its kind. Three alike, a set, form a group that
/// is about to burst. Objects of a group no longer take up room, so a seventh object that completes a group doesn't fill the tray.
/// </summary>
public sealed class Tray<T>(Func<T, T, bool> areAlike) where T : notnull
{
    public const int SlotCount = 7, GroupSize = 3;

    readonly List<T> items = [];
    readonly List<T[]> groups = [];

    /// <summary>The objects from left to right.</summary>
    public IReadOnlyList<T> Items => items;

    /// <summary>Groups that haven't burst yet, the oldest first.</summary>
    public IReadOnlyList<T[]> Groups => groups;

    /// <summary>The number of objects without a group.</summary>
    public int SingleCount => items.Count - GroupSize * groups.Count;

    public bool IsFull => SingleCount >= SlotCount;

    /// <summary>Adds an object and returns its place in the row.</summary>
    public int Add(T item)
    {
        int lastAlike = items.FindLastIndex(existing => areAlike(existing, item));
        int index = lastAlike < 0 ? items.Count : lastAlike + 1;
        items.Insert(index, item);
        if (index >= GroupSize - 1 && CanGroup(items[index - 1]) && CanGroup(items[index - 2]))
            groups.Add([item, items[index - 1], items[index - 2]]);
        return index;

        bool CanGroup(T existing) => areAlike(existing, item) && !IsGrouped(existing);
    }

    public bool IsGrouped(T item) => groups.Exists(group => Array.IndexOf(group, item) >= 0);

    public void RemoveGroup(T[] group)
    {
        groups.Remove(group);
        foreach (var item in group) items.Remove(item);
    }

    /// <summary>Takes back the objects farthest to the right and returns them, the rightmost first. Groups that are about to burst stay.</summary>
    public IReadOnlyList<T> TakeBack(int count)
    {
        var rightmost = items.Where(item => !IsGrouped(item)).Reverse().Take(count).ToArray();
        foreach (var item in rightmost) items.Remove(item);
        return rightmost;
    }

    public void Clear()
    {
        items.Clear();
        groups.Clear();
    }
}
