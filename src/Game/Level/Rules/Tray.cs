namespace Tumbletray.Game;

/// <summary>
/// The rules of the tray, without a picture. A new thing goes behind the last of its kind, and three alike make a group that is
/// about to burst. What belongs to a group doesn't count any more, so a seventh thing that completes one still fits, and so
/// does the next one after it.
/// </summary>
public sealed class Tray<T>(Func<T, T, bool> areAlike) where T : notnull
{
    public const int Slots = 7, GroupSize = 3;

    readonly List<T> things = [];
    readonly List<T[]> groups = [];

    /// <summary>From left to right.</summary>
    public IReadOnlyList<T> Things => things;

    /// <summary>Groups that haven't burst yet, the oldest first.</summary>
    public IReadOnlyList<T[]> Groups => groups;

    /// <summary>Things without a group.</summary>
    public int Singles => things.Count - GroupSize * groups.Count;

    public bool IsFull => Singles >= Slots;

    /// <summary>Puts a thing in and answers its place.</summary>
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

    /// <summary>A group leaves the tray.</summary>
    public void Burst(T[] group)
    {
        groups.Remove(group);
        foreach (var thing in group) things.Remove(thing);
    }

    /// <summary>Takes the last things out again, the last one first. What is about to burst stays.</summary>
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
