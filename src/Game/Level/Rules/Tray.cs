namespace Tumbletray.Game;

/// <summary>
/// The rules of the tray, without any display. A new object goes behind the last one of its kind, and three alike form a group that is
/// about to burst. Objects of a group no longer take up room. So a seventh object that completes a group still fits, and so does the next
/// one after it.
/// </summary>
public sealed class Tray<T>(Func<T, T, bool> areAlike) where T : notnull
{
    public const int Slots = 7, GroupSize = 3;

    readonly List<T> things = [];
    readonly List<T[]> groups = [];

    /// <summary>The objects from left to right.</summary>
    public IReadOnlyList<T> Things => things;

    /// <summary>Groups that haven't burst yet, the oldest first.</summary>
    public IReadOnlyList<T[]> Groups => groups;

    /// <summary>The number of objects without a group.</summary>
    public int Singles => things.Count - GroupSize * groups.Count;

    public bool IsFull => Singles >= Slots;

    /// <summary>Adds an object and returns its place in the row.</summary>
    public int Put(T thing)
    {
        int place = things.FindLastIndex(other => areAlike(other, thing)) + 1;
        if (place == 0) place = things.Count;
        things.Insert(place, thing);
        if (place >= GroupSize - 1 && IsFree(things[place - 1]) && IsFree(things[place - 2]))
            groups.Add([thing, things[place - 1], things[place - 2]]);
        return place;

        bool IsFree(T other) => areAlike(other, thing) && !IsGrouped(other);
    }

    public bool IsGrouped(T thing) => groups.Exists(group => Array.IndexOf(group, thing) >= 0);

    /// <summary>Removes a group from the tray.</summary>
    public void Burst(T[] group)
    {
        groups.Remove(group);
        foreach (var thing in group) things.Remove(thing);
    }

    /// <summary>Takes the last objects out again and returns them, the last one first. Groups that are about to burst stay.</summary>
    public IReadOnlyList<T> TakeBack(int count)
    {
        var last = things.Where(thing => !IsGrouped(thing)).Reverse().Take(count).ToArray();
        foreach (var thing in last) things.Remove(thing);
        return last;
    }

    public void Clear()
    {
        things.Clear();
        groups.Clear();
    }
}
