using ProtoBufData;

namespace Tumbletray.Levels;

/// <summary>One attempt at a level by the game's own rules, on a simplified heap.</summary>
sealed class Attempt : IPlayed
{
    const int BoxReach = 10;

    /// <summary>The time after a pick before the next one can begin.</summary>
    const float SecondsToTake = 0.04f;

    readonly Models models;
    readonly Tray<int> tray;
    readonly int[] inTray, wanted;
    readonly List<Box> boxes = [];
    readonly BoardPlan plan;
    readonly int seconds;
    Dice dice;
    int stillWanted, onBoard;

    sealed class Box(BoxPlan plan, int key, int place)
    {
        public BoxPlan Plan => plan;
        public int Key => key;
        public int Place => place;
        public int KeysMissing = plan.KeyCount;
    }

    public Heap Heap { get; }
    public int Held => tray.SingleCount;
    public float SecondsLeft { get; private set; }
    public Outcome Outcome { get; private set; }

    public Attempt(LevelCnf level, IReadOnlyDictionary<string, LevelBoxConfig> boxConfigs, Models models, bool eased, Random random, Dice dice)
    {
        this.dice = dice;
        Heap = new(LevelModel.GroundRiseOf((int)level.L, int.Parse(level.D)));
        this.models = models;
        inTray = new int[models.Names.Count];
        wanted = new int[models.Names.Count];
        tray = new(IsAlike);
        SecondsLeft = seconds = (int)level.T;

        var drawn = new LevelsData();
        BoardPlan.Draw(level, drawn, boxConfigs.GetValueOrDefault, group => models.Names[models.Groups[group][random.Next(models.Groups[group].Length)]]);
        plan = new(drawn.TagetList.Values, drawn.NomalList.Values, level.MD.Select(id => new BoxPlan(id, boxConfigs[id], drawn)));
        foreach (var (name, count) in plan.TargetCounts)
        {
            wanted[models.Number(name)] = count;
            stillWanted += count;
        }
        foreach (var box in plan.Boxes) boxes.Add(new(box, models.Number(box.Key), Heap.AnyPlace(ref this.dice)));
        string[] things = plan.ItemsBottomUp(random, eased ? level.A / 100f : 0, out _);
        foreach (string name in things) Heap.Drop(models.Number(name), ref this.dice);
        onBoard = things.Length;
    }

    bool IsAlike(int one, int other) => Heap.Things[one].Kind == Heap.Things[other].Kind;

    public int InTray(int kind) => inTray[kind];

    public bool IsWanted(int kind) => wanted[kind] > 0 || boxes.Exists(box => box.Key == kind && box.KeysMissing > 0);

    public void Look(List<Seen> into)
    {
        var things = Heap.Things;
        for (int thing = 0; thing < things.Length; thing++)
            if (things[thing].InSight) into.Add(new(thing, things[thing].Kind, things[thing].CellsInSight));
    }

    public void Pick(int thing, float seconds)
    {
        SecondsLeft -= seconds + SecondsToTake;
        int kind = Heap.Things[thing].Kind;
        Heap.Take(thing, ref dice);
        onBoard--;
        if (wanted[kind] > 0)
        {
            wanted[kind]--;
            stillWanted--;
        }
        inTray[kind]++;
        tray.Add(thing);
        if (tray.Groups is [var group, ..])
        {
            tray.RemoveGroup(group);
            inTray[kind] = 0;
            if (boxes.Find(box => box.Key == kind && box.KeysMissing > 0) is { } box && (box.KeysMissing -= group.Length) <= 0) Open(box);
        }
        Outcome = SecondsLeft <= 0 ? Outcome.TimeUp
            : stillWanted == 0 ? Outcome.Won
            : tray.IsFull ? Outcome.TrayFull
            : Outcome.Playing;
    }

    void Open(Box box)
    {
        string[] things = box.Plan.ItemsToSpill(plan, seconds, SecondsLeft, onBoard, box.Plan.Targets);
        foreach (string name in things) Heap.Drop(models.Number(name), box.Place, BoxReach, ref dice);
        onBoard += things.Length;
    }
}
