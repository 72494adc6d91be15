namespace Tumbletray.Game;

/// <summary>
/// The rules of the tray, without any display. A new object goes behind the last one of its kind. Three alike form a set, which is about
/// to burst. Objects of a set no longer take up room, so a seventh object that completes a set doesn't fill the tray.
/// </summary>
public sealed class Tray<T>(Func<T, T, bool> areAlike) where T : notnull
{
    public const int SlotCount = 7, SetSize = 3;

    readonly List<T> items = [];
    readonly List<T[]> sets = [];

    /// <summary>The objects from left to right.</summary>
    public IReadOnlyList<T> Items => items;

    /// <summary>Sets that haven't burst yet, the oldest first.</summary>
    public IReadOnlyList<T[]> Sets => sets;

    /// <summary>The number of objects without a set.</summary>
    public int SingleCount => items.Count - SetSize * sets.Count;

    public bool IsFull => SingleCount >= SlotCount;

    /// <summary>Adds an object and returns its place in the row.</summary>
    public int Add(T item)
    {
        int lastAlike = items.FindLastIndex(existing => areAlike(existing, item));
        int index = lastAlike < 0 ? items.Count : lastAlike + 1;
        items.Insert(index, item);
        if (index >= SetSize - 1 && FitsInSet(items[index - 1]) && FitsInSet(items[index - 2]))
            sets.Add([item, items[index - 1], items[index - 2]]);
        return index;

        bool FitsInSet(T existing) => areAlike(existing, item) && !IsInSet(existing);
    }

    public bool IsInSet(T item) => sets.Exists(set => Array.IndexOf(set, item) >= 0);

    public void RemoveSet(T[] set)
    {
        sets.Remove(set);
        foreach (var item in set) items.Remove(item);
    }

    /// <summary>Takes back the objects farthest to the right and returns them, the rightmost first. Complete sets stay.</summary>
    public IReadOnlyList<T> TakeBack(int count)
    {
        var rightmost = items.Where(item => !IsInSet(item)).Reverse().Take(count).ToArray();
        foreach (var item in rightmost) items.Remove(item);
        return rightmost;
    }

    public void Clear()
    {
        items.Clear();
        sets.Clear();
    }
}
