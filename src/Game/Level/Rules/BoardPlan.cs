using ProtoBufData;

namespace Tumbletray.Game;

/// <summary>
/// What one attempt at a level is about: the things that lie on its board, what to collect, and the boxes that hold more of both.
/// It is drawn once and doesn't change, whatever becomes of the lists it was made from.
/// </summary>
public sealed class BoardPlan
{
    readonly string[] targets, others;

    public BoardPlan(IEnumerable<ModelData> targets, IEnumerable<ModelData> others, IEnumerable<BoxPlan> boxes)
    {
        (this.targets, this.others, Boxes) = ([.. Things(targets)], [.. Things(others)], [.. boxes]);
        foreach (string thing in this.targets.Concat(Boxes.SelectMany(static box => box.Targets)))
            Wanted[thing] = Wanted.GetValueOrDefault(thing) + 1;
    }

    /// <summary>What to collect, and how many of it; what boxes hide counts from the start.</summary>
    public Dictionary<string, int> Wanted { get; } = [];

    public IReadOnlyList<BoxPlan> Boxes { get; }

    /// <summary>Things that lie there at the start, without boxes and their keys. The level's seconds are meant for them.</summary>
    public int Count => targets.Length + others.Length;

    /// <summary>The things to lay on the board, the lowest first.</summary>
    /// <param name="part">So much of what the player looks for lies above all else.</param>
    /// <param name="onTop">How many things that are; they are the last ones.</param>
    public string[] FromBelow(Random random, float part, out int onTop)
    {
        string[] sought = [.. targets, .. Boxes.SelectMany(static box => Enumerable.Repeat(box.Key, box.Keys))];
        random.Shuffle(sought);
        onTop = (int)(sought.Length * part);
        int hidden = sought.Length - onTop;
        string[] below = [.. others, .. sought[..hidden]];
        random.Shuffle(below);
        return [.. below, .. sought[hidden..]];
    }

    /// <summary>Each set is three things.</summary>
    internal static IEnumerable<string> Things(IEnumerable<ModelData> sets) =>
        sets.SelectMany(static kind => Enumerable.Repeat(kind.ModelName, Tray<string>.GroupSize * kind.ModelNum));

    // Drawing

    /// <summary>Draws the contents of an attempt into empty lists: where a level or a box asks for one of several look-alikes, one of them.</summary>
    /// <param name="boxOf">A box by its id; null for one that doesn't exist.</param>
    /// <param name="draw">One name of a group of look-alikes.</param>
    /// <param name="factor">Makes the board easier or harder by what lies in the way.</param>
    public static void Draw(LevelCnf level, LevelsData into, Func<string, LevelBoxConfig?> boxOf, Func<string, string> draw, float factor = 1)
    {
        foreach (var target in level.Fcarray) Add(into.TagetList, Sets(Name(target.T), target.N));
        foreach (var set in level.LCraay.SelectMany(content => Contents(content.C, content.M))) Add(into.NomalList, set);
        foreach (var (name, kind) in into.NomalList)
        {
            kind.ModelNum = (int)MathF.Round(kind.ModelNum * factor);
            // What would disappear is left out; a dictionary allows that while it is read.
            if (kind.ModelNum == 0) into.NomalList.Remove(name);
        }

        foreach (string id in level.MD)
        {
            if (boxOf(id) is not { } box) continue;
            into.BoxTagetList[id] = [.. box.Fcarray.Select(target => Sets(Name(target.T), target.N))];
            into.BoxNorList[id] = [.. box.LCraay.SelectMany(content => Contents(content.C, content.M))];
            into.ContionModelData[id] = Sets(box.Cm.ToLowerInvariant(), box.Cn);
        }

        // Of a group of look-alikes each set is another draw.
        IEnumerable<ModelData> Contents(string name, uint sets) =>
            IsGroup(name) ? Enumerable.Range(0, (int)sets).Select(_ => Sets(Name(name), 1)) : [Sets(Name(name), sets)];

        string Name(string name) => (IsGroup(name) ? draw(name.Replace("!", "")) : name).ToLowerInvariant();

        static bool IsGroup(string name) => name.Contains('!');

        static ModelData Sets(string name, uint sets) => new() { ModelName = name, ModelNum = (int)sets };

        static void Add(Dictionary<string, ModelData> list, ModelData set)
        {
            if (!list.TryAdd(set.ModelName, set)) list[set.ModelName].ModelNum += set.ModelNum;
        }
    }
}

/// <summary>A box that stands on the board: so many keys open it, and its things tumble out.</summary>
public sealed class BoxPlan
{
    /// <summary>No box spills more than that.</summary>
    const int MostThings = 90;

    readonly ModelData[] fillers;
    readonly bool fitsTime;

    /// <param name="config">Null for a box that was taken out of the game since the attempt was drawn.</param>
    public BoxPlan(string id, LevelBoxConfig? config, LevelsData drawn)
    {
        const int filledToFit = 1;
        Model = config?.Xn.ToLowerInvariant() ?? "";
        fitsTime = config?.N == filledToFit;
        (Key, Keys) = (drawn.ContionModelData[id].ModelName, Tray<string>.GroupSize * drawn.ContionModelData[id].ModelNum);
        Targets = [.. BoardPlan.Things(drawn.BoxTagetList[id])];
        fillers = [.. drawn.BoxNorList[id]];
    }

    /// <summary>What it looks like.</summary>
    public string Model { get; }

    public string Key { get; }

    public int Keys { get; }

    /// <summary>All that can fall out of it.</summary>
    public IEnumerable<string> Kinds => Targets.Concat(fillers.Select(static set => set.ModelName));

    public IReadOnlyList<string> Targets { get; }

    /// <summary>What falls out. Some boxes bring only as much as can still be cleared, as fast as the level asks for; targets always come.</summary>
    /// <param name="onBoard">Things that lie there without the boxes.</param>
    /// <param name="targets">Those that nobody has fetched before.</param>
    public string[] Open(BoardPlan plan, int levelSeconds, float secondsLeft, int onBoard, IReadOnlyList<string> targets)
    {
        const int set = Tray<string>.GroupSize;
        if (!fitsTime || levelSeconds < 1 || plan.Count == 0 || fillers.Length == 0) return [.. targets, .. BoardPlan.Things(fillers)];
        int spare = Math.Min((int)(secondsLeft * plan.Count / levelSeconds) - onBoard, MostThings) - targets.Count;
        int sets = spare <= 0 ? 0 : spare / set + 1;
        return [.. targets, .. Enumerable.Range(0, sets).SelectMany(number => Enumerable.Repeat(fillers[number % fillers.Length].ModelName, set))];
    }
}
