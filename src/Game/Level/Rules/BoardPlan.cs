using ProtoBufData;

namespace Tumbletray.Game;

/// <summary>
/// The contents of one attempt at a level: the objects on its board, the targets, and the boxes that hold more of both. It is drawn once
/// and never changes, even if the lists it was made from do.
/// </summary>
public sealed class BoardPlan
{
    readonly string[] targets, fillers;

    public BoardPlan(IEnumerable<ModelData> targets, IEnumerable<ModelData> others, IEnumerable<BoxPlan> boxes)
    {
        (this.targets, this.fillers, Boxes) = ([.. ItemNames(targets)], [.. ItemNames(others)], [.. boxes]);
        foreach (string name in this.targets.Concat(Boxes.SelectMany(static box => box.Targets)))
            TargetCounts[name] = TargetCounts.GetValueOrDefault(name) + 1;
    }

    /// <summary>The targets, with the number to collect. Those inside boxes count from the start.</summary>
    public Dictionary<string, int> TargetCounts { get; } = [];

    public IReadOnlyList<BoxPlan> Boxes { get; }

    /// <summary>
    /// The number of objects on the board at the start, without boxes and their keys. The level's time limit is meant for these.
    /// </summary>
    public int ItemCount => targets.Length + fillers.Length;

    /// <summary>Returns the objects to put on the board, the lowest first.</summary>
    /// <param name="topFraction">The fraction of targets and keys that lies above everything else.</param>
    /// <param name="topCount">The number of those objects. They are the last ones.</param>
    public string[] ItemsBottomUp(Random random, float topFraction, out int topCount)
    {
        string[] wanted = [.. targets, .. Boxes.SelectMany(static box => Enumerable.Repeat(box.Key, box.KeyCount))];
        random.Shuffle(wanted);
        topCount = (int)(wanted.Length * topFraction);
        int buriedCount = wanted.Length - topCount;
        string[] below = [.. fillers, .. wanted[..buriedCount]];
        random.Shuffle(below);
        return [.. below, .. wanted[buriedCount..]];
    }

    /// <summary>Returns the single objects of some sets. A set is three.</summary>
    internal static IEnumerable<string> ItemNames(IEnumerable<ModelData> sets) =>
        sets.SelectMany(static kind => Enumerable.Repeat(kind.ModelName, Tray<string>.GroupSize * kind.ModelNum));

    // Random contents

    /// <summary>
    /// Fills empty lists with the contents of an attempt. Where a level or a box asks for one of several look-alikes, this draws one.
    /// </summary>
    /// <param name="findBox">Returns a box by its id; null if it doesn't exist.</param>
    /// <param name="drawName">Returns a random name from a group of look-alikes.</param>
    /// <param name="factor">A factor on the number of objects that aren't targets. It makes the board easier or harder.</param>
    public static void Draw(LevelCnf level, LevelsData contents, Func<string, LevelBoxConfig?> findBox, Func<string, string> drawName, float factor = 1)
    {
        foreach (var target in level.Fcarray) Add(contents.TagetList, Sets(Name(target.T), target.N));
        foreach (var set in level.LCraay.SelectMany(content => Contents(content.C, content.M))) Add(contents.NomalList, set);
        foreach (var (name, kind) in contents.NomalList)
        {
            kind.ModelNum = (int)MathF.Round(kind.ModelNum * factor);
            // Remove kinds of which nothing is left. A dictionary allows that while it is enumerated.
            if (kind.ModelNum == 0) contents.NomalList.Remove(name);
        }

        foreach (string id in level.MD)
        {
            if (findBox(id) is not { } box) continue;
            contents.BoxTagetList[id] = [.. box.Fcarray.Select(target => Sets(Name(target.T), target.N))];
            contents.BoxNorList[id] = [.. box.LCraay.SelectMany(content => Contents(content.C, content.M))];
            contents.ContionModelData[id] = Sets(box.Cm.ToLowerInvariant(), box.Cn);
        }

        // Draw each set of a group of look-alikes separately.
        IEnumerable<ModelData> Contents(string name, uint sets) =>
            IsGroup(name) ? Enumerable.Range(0, (int)sets).Select(_ => Sets(Name(name), 1)) : [Sets(Name(name), sets)];

        string Name(string name) => (IsGroup(name) ? drawName(name.Replace("!", "")) : name).ToLowerInvariant();

        static bool IsGroup(string name) => name.Contains('!');

        static ModelData Sets(string name, uint sets) => new() { ModelName = name, ModelNum = (int)sets };

        static void Add(Dictionary<string, ModelData> list, ModelData set)
        {
            if (!list.TryAdd(set.ModelName, set)) list[set.ModelName].ModelNum += set.ModelNum;
        }
    }
}

/// <summary>A box on the board. A number of keys opens it, and its contents tumble out.</summary>
public sealed class BoxPlan
{
    /// <summary>The approximate maximum number of objects that a box spills, if its contents depend on the time left.</summary>
    const int MaxItems = 90;

    readonly ModelData[] fillers;
    readonly bool fitsTimeLeft;

    /// <param name="config">Null for a box that has been removed from the game since the attempt was drawn.</param>
    public BoxPlan(string id, LevelBoxConfig? config, LevelsData contents)
    {
        const int filledToFit = 1;
        Model = config?.Xn.ToLowerInvariant() ?? "";
        fitsTimeLeft = config?.N == filledToFit;
        Key = contents.ContionModelData[id].ModelName;
        KeyCount = Tray<string>.GroupSize * contents.ContionModelData[id].ModelNum;
        Targets = [.. BoardPlan.ItemNames(contents.BoxTagetList[id])];
        fillers = [.. contents.BoxNorList[id]];
    }

    /// <summary>The name of the box's model; "" if the box doesn't exist any more.</summary>
    public string Model { get; }

    public string Key { get; }

    public int KeyCount { get; }

    /// <summary>All kinds of objects that can fall out of the box.</summary>
    public IEnumerable<string> ItemNames => Targets.Concat(fillers.Select(static set => set.ModelName));

    public IReadOnlyList<string> Targets { get; }

    /// <summary>
    /// Returns what falls out of the box. Some boxes spill only as much as can still be cleared in the time left, at the pace that the
    /// level asks for. Targets always come.
    /// </summary>
    /// <param name="onBoard">The number of objects on the board, without the boxes.</param>
    /// <param name="targets">The targets that are still in the box.</param>
    public string[] ItemsToSpill(BoardPlan plan, int levelSeconds, float secondsLeft, int onBoard, IReadOnlyList<string> targets)
    {
        const int set = Tray<string>.GroupSize;
        if (!fitsTimeLeft || levelSeconds < 1 || plan.ItemCount == 0 || fillers.Length == 0) return [.. targets, .. BoardPlan.ItemNames(fillers)];
        int fillerCount = Math.Min((int)(secondsLeft * plan.ItemCount / levelSeconds) - onBoard, MaxItems) - targets.Count;
        int sets = fillerCount <= 0 ? 0 : fillerCount / set + 1;
        return [.. targets, .. Enumerable.Range(0, sets).SelectMany(number => Enumerable.Repeat(fillers[number % fillers.Length].ModelName, set))];
    }
}
