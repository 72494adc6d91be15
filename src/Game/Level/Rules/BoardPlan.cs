using ProtoBufData;

namespace Tumbletray.Game;

/// <summary>
/// The contents of one attempt at a level: the objects on its board, the targets, and the boxes that hold more of both. It is made once and
/// never changes, even if the lists it was made from do.
/// </summary>
public sealed class BoardPlan
{
    readonly string[] targets, fillers;

    /// <param name="fillers">Objects that aren't targets.</param>
    public BoardPlan(IEnumerable<ObjectSets> targets, IEnumerable<ObjectSets> fillers, IEnumerable<BoxPlan> boxes)
    {
        this.targets = [.. ExpandSets(targets)];
        this.fillers = [.. ExpandSets(fillers)];
        Boxes = [.. boxes];
        TargetCounts = this.targets.Concat(Boxes.SelectMany(static box => box.Targets)).CountBy(static name => name).ToDictionary();
    }

    /// <summary>The targets, with the number to collect. Those inside boxes count from the start.</summary>
    public IReadOnlyDictionary<string, int> TargetCounts { get; }

    public IReadOnlyList<BoxPlan> Boxes { get; }

    /// <summary>
    /// The number of objects on the board at the start, without boxes and their keys. The level's time limit is meant for these.
    /// </summary>
    public int ObjectCountWithoutKeys => targets.Length + fillers.Length;

    /// <summary>Returns the objects to put on the board, the lowest first.</summary>
    /// <param name="topFraction">The fraction of targets and keys that lies above everything else.</param>
    /// <param name="topCount">The number of those objects. They are the last ones.</param>
    public string[] ObjectsBottomUp(Random random, float topFraction, out int topCount)
    {
        string[] wanted = [.. targets, .. Boxes.SelectMany(static box => Enumerable.Repeat(box.Key, box.KeyCount))];
        random.Shuffle(wanted);
        topCount = (int)(wanted.Length * topFraction);
        int buriedCount = wanted.Length - topCount;
        string[] below = [.. fillers, .. wanted[..buriedCount]];
        random.Shuffle(below);
        return [.. below, .. wanted[buriedCount..]];
    }

    /// <summary>Returns a name for each object in some sets. A set is three objects.</summary>
    internal static IEnumerable<string> ExpandSets(IEnumerable<ObjectSets> kinds) =>
        kinds.SelectMany(static kind => Enumerable.Repeat(kind.ObjectName, Tray<string>.SetSize * kind.SetCount));

    // Random contents

    /// <summary>
    /// Fills empty lists with the contents of an attempt. Where a level or a box asks for one of several look-alikes, this chooses one.
    /// </summary>
    /// <param name="findBox">Returns a box by its id; null if it doesn't exist.</param>
    /// <param name="chooseName">Returns a random name from a group of look-alikes.</param>
    /// <param name="fillerFactor">A factor on the number of objects that aren't targets. It makes the board easier or harder.</param>
    public static void ChooseContents(
        LevelCnf layout, LevelsData contents, Func<string, LevelBoxConfig?> findBox, Func<string, string> chooseName, float fillerFactor = 1)
    {
        foreach (var target in layout.Targets) Add(contents.Targets, ChooseSets(target.Name, target.SetCount));
        foreach (var kind in layout.Fillers.SelectMany(filler => ChooseEachSet(filler.Name, filler.SetCount))) Add(contents.Fillers, kind);
        foreach (var (name, kind) in contents.Fillers)
        {
            kind.SetCount = (int)MathF.Round(kind.SetCount * fillerFactor);
            // Remove kinds of which nothing is left. A dictionary allows that while it is enumerated.
            if (kind.SetCount == 0) contents.Fillers.Remove(name);
        }

        foreach (string id in layout.BoxIds)
        {
            if (findBox(id) is not { } box) continue;
            contents.BoxedTargets[id] = [.. box.Targets.Select(target => ChooseSets(target.Name, target.SetCount))];
            contents.BoxedFillers[id] = [.. box.Fillers.SelectMany(filler => ChooseEachSet(filler.Name, filler.SetCount))];
            contents.BoxKeys[id] = new() { ObjectName = box.KeyName.ToLowerInvariant(), SetCount = box.KeySetCount };
        }

        // All sets contain the same object, even if it is chosen from a group of look-alikes.
        ObjectSets ChooseSets(string name, int setCount)
        {
            string chosen = IsGroup(name) ? chooseName(name.Replace("!", "")) : name;
            return new() { ObjectName = chosen.ToLowerInvariant(), SetCount = setCount };
        }

        // Each set of a group of look-alikes is chosen separately.
        IEnumerable<ObjectSets> ChooseEachSet(string name, int setCount) =>
            IsGroup(name) ? Enumerable.Range(0, setCount).Select(_ => ChooseSets(name, setCount: 1)) : [ChooseSets(name, setCount)];

        // The tables mark a group of look-alikes with an exclamation mark in its name.
        static bool IsGroup(string name) => name.Contains('!');

        static void Add(Dictionary<string, ObjectSets> setsByName, ObjectSets kind)
        {
            if (!setsByName.TryAdd(kind.ObjectName, kind)) setsByName[kind.ObjectName].SetCount += kind.SetCount;
        }
    }
}

/// <summary>A box on the board. A number of keys opens it, and its contents tumble out.</summary>
public sealed class BoxPlan
{
    /// <summary>The approximate maximum number of objects that a box spills, if its contents depend on the time left.</summary>
    const int MaxObjects = 90;

    readonly ObjectSets[] fillers;
    readonly bool fitsTimeLeft;

    /// <param name="config">Null for a box that has been removed from the game since the attempt was planned.</param>
    public BoxPlan(string id, LevelBoxConfig? config, LevelsData contents)
    {
        var keys = contents.BoxKeys[id];
        Model = config?.Model.ToLowerInvariant() ?? "";
        fitsTimeLeft = config is { FitsTimeLeft: true };
        Key = keys.ObjectName;
        KeyCount = Tray<string>.SetSize * keys.SetCount;
        Targets = [.. BoardPlan.ExpandSets(contents.BoxedTargets[id])];
        fillers = [.. contents.BoxedFillers[id]];
    }

    /// <summary>The name of the box's model; "" if the box doesn't exist any more.</summary>
    public string Model { get; }

    public string Key { get; }

    public int KeyCount { get; }

    /// <summary>All kinds of objects that can fall out of the box.</summary>
    public IEnumerable<string> PossibleObjects => Targets.Concat(fillers.Select(static kind => kind.ObjectName));

    public IReadOnlyList<string> Targets { get; }

    /// <summary>
    /// Returns what falls out of the box. Some boxes spill only as much as can still be cleared in the time left, at the pace that the
    /// level asks for. Targets always come.
    /// </summary>
    /// <param name="boardObjectCount">The number of objects on the board, without the boxes.</param>
    /// <param name="targets">The targets that are still in the box. Boosters can take some out before it opens.</param>
    public string[] ObjectsToSpill(BoardPlan plan, int levelSeconds, float secondsLeft, int boardObjectCount, IReadOnlyList<string> targets)
    {
        const int setSize = Tray<string>.SetSize;
        bool hasPace = levelSeconds > 0 && plan.ObjectCountWithoutKeys > 0;
        if (!fitsTimeLeft || !hasPace || fillers.Length == 0) return [.. targets, .. BoardPlan.ExpandSets(fillers)];
        int clearable = (int)(secondsLeft * plan.ObjectCountWithoutKeys / levelSeconds);
        int fillerCount = Math.Min(clearable - boardObjectCount, MaxObjects) - targets.Count;
        // Spill one set more than fits, so that even room for a single object brings a set.
        int setCount = fillerCount <= 0 ? 0 : fillerCount / setSize + 1;
        return [.. targets, .. Enumerable.Range(0, setCount).SelectMany(set => Enumerable.Repeat(fillers[set % fillers.Length].ObjectName, setSize))];
    }
}
