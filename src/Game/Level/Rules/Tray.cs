namespace Tumbletray.Game;

/// <summary>
/// The rules of the tray, without any display. A new object goes behind the last one of its kind. Three alike form a set, which is about
/// to burst. Objects of a set no longer take up room, so a seventh object that completes a set doesn't fill the tray.
/// </summary>
public sealed class Tray<T>(Func<T, T, bool> areAlike) where T : notnull
{
    public const int SlotCount = 7, SetSize = 3;

    readonly List<T> objects = [];
    readonly List<T[]> sets = [];

    /// <summary>The objects from left to right.</summary>
    public IReadOnlyList<T> Objects => objects;

    /// <summary>Sets that haven't burst yet, the oldest first.</summary>
    public IReadOnlyList<T[]> Sets => sets;

    /// <summary>The number of objects without a set.</summary>
    public int SingleCount => objects.Count - SetSize * sets.Count;

    public bool IsFull => SingleCount >= SlotCount;

    /// <summary>Adds an object and returns its place in the row.</summary>
    public int Add(T added)
    {
        int lastAlikeIndex = objects.FindLastIndex(existing => areAlike(existing, added));
        int index = lastAlikeIndex < 0 ? objects.Count : lastAlikeIndex + 1;
        objects.Insert(index, added);
        if (index >= SetSize - 1 && FitsInSet(objects[index - 1]) && FitsInSet(objects[index - 2]))
            sets.Add([added, objects[index - 1], objects[index - 2]]);
        return index;

        bool FitsInSet(T existing) => areAlike(existing, added) && !IsInSet(existing);
    }

    public bool IsInSet(T existing) => sets.Exists(set => Array.IndexOf(set, existing) >= 0);

    public void RemoveSet(T[] set)
    {
        sets.Remove(set);
        foreach (var cleared in set) objects.Remove(cleared);
    }

    /// <summary>Takes back the objects farthest to the right and returns them, the rightmost first. Complete sets stay.</summary>
    public IReadOnlyList<T> TakeBack(int count)
    {
        var rightmost = objects.Where(existing => !IsInSet(existing)).Reverse().Take(count).ToArray();
        foreach (var taken in rightmost) objects.Remove(taken);
        return rightmost;
    }
}
