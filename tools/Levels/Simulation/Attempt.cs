using ProtoBufData;

namespace Tumbletray.Levels;

enum Outcome { Playing, Won, TrayFull, TimeUp }

/// <summary>One attempt at a level by its rules alone: a heap, a tray for seven, targets, boxes and a clock.</summary>
sealed class Attempt
{
    const int TraySlots = 7, MostFromABox = 90, BoxReach = 10;

    readonly Models models;
    readonly int[] tray, wanted;
    readonly List<Box> boxes = [];
    readonly float secondsForAThing;
    int stillWanted, onBoard;

    sealed class Box
    {
        public required LevelBoxConfig Config;
        public required int Key, Place;
        public required int[] Targets;
        public int KeysMissing;
    }

    public Heap Heap { get; } = new();
    public int Held { get; private set; }
    public float SecondsLeft { get; private set; }
    public Outcome Outcome { get; private set; }

    public Attempt(LevelCnf level, IReadOnlyDictionary<string, LevelBoxConfig> boxConfigs, Models models, bool eased, ref Dice dice)
    {
        this.models = models;
        tray = new int[models.Names.Count];
        wanted = new int[models.Names.Count];
        SecondsLeft = level.T;

        var targets = new List<int>();
        var others = new List<int>();
        foreach (var target in level.Fcarray)
            AddSets(targets, Draw(target.T, ref dice), (int)target.N);
        foreach (var content in level.LCraay)
            AddContent(others, content.C, (int)content.M, ref dice);
        secondsForAThing = SecondsLeft / (targets.Count + others.Count);
        targets.ForEach(Want);

        foreach (string id in level.MD)
        {
            var config = boxConfigs[id];
            var inside = new List<int>();
            foreach (var target in config.Fcarray)
                AddSets(inside, Draw(target.T, ref dice), (int)target.N);
            inside.ForEach(Want);
            int key = models.Number(config.Cm);
            AddSets(others, key, (int)config.Cn);
            boxes.Add(new Box { Config = config, Key = key, Place = Heap.AnyPlace(ref dice), Targets = [.. inside], KeysMissing = 3 * (int)config.Cn });
        }

        var pile = targets.ToArray();
        dice.Shuffle<int>(pile);
        int onTop = eased ? pile.Length * (int)level.A / 100 : 0;
        others.AddRange(pile.Skip(onTop));
        var bottom = others.ToArray();
        dice.Shuffle<int>(bottom);
        foreach (int kind in bottom.Concat(pile.Take(onTop)))
            Heap.Drop(kind, ref dice);
        onBoard = bottom.Length + onTop;
    }

    public int InTray(int kind) => tray[kind];

    /// <summary>A target still to be collected, or the key of a box that is still closed.</summary>
    public bool IsWanted(int kind) => wanted[kind] > 0 || boxes.Exists(box => box.Key == kind && box.KeysMissing > 0);

    public void Pick(int thing, float seconds, ref Dice dice)
    {
        SecondsLeft -= seconds;
        int kind = Heap.Things[thing].Kind;
        Heap.Take(thing);
        onBoard--;
        Held++;
        if (wanted[kind] > 0)
        {
            wanted[kind]--;
            stillWanted--;
        }
        if (++tray[kind] == 3)
        {
            tray[kind] = 0;
            Held -= 3;
            if (boxes.Find(box => box.Key == kind && box.KeysMissing > 0) is { } box && (box.KeysMissing -= 3) == 0)
                Open(box, ref dice);
        }
        Outcome = SecondsLeft <= 0 ? Outcome.TimeUp
            : stillWanted == 0 ? Outcome.Won
            : Held == TraySlots ? Outcome.TrayFull
            : Outcome.Playing;
    }

    void Open(Box box, ref Dice dice)
    {
        var content = new List<int>(box.Targets);
        if (box.Config.N == BoxMaker.FilledToFit)
            AddAsManyAsTimeAllows(box, content, ref dice);
        else
            foreach (var entry in box.Config.LCraay)
                AddContent(content, entry.C, (int)entry.M, ref dice);
        foreach (int kind in content)
            Heap.Drop(kind, box.Place, BoxReach, ref dice);
        onBoard += content.Count;
    }

    void AddAsManyAsTimeAllows(Box box, List<int> content, ref Dice dice)
    {
        int spare = Math.Min((int)(SecondsLeft / secondsForAThing) - onBoard, MostFromABox) - 3 * box.Config.Fcarray.Count;
        for (int added = 0; spare > 0 && added <= spare && box.Config.LCraay.Count > 0; added += 3)
            AddSets(content, Draw(box.Config.LCraay[added / 3 % box.Config.LCraay.Count].C, ref dice), 1);
    }

    void Want(int kind)
    {
        wanted[kind]++;
        stillWanted++;
    }

    void AddContent(List<int> things, string name, int sets, ref Dice dice)
    {
        for (int set = 0; set < sets; set++)
            AddSets(things, Draw(name, ref dice), 1);
    }

    static void AddSets(List<int> things, int kind, int sets) => things.AddRange(Enumerable.Repeat(kind, 3 * sets));

    int Draw(string name, ref Dice dice)
    {
        if (!name.Contains('!'))
            return models.Number(name);
        int[] group = models.Groups[name.Replace("!", "")];
        return group[dice.Below(group.Length)];
    }
}
