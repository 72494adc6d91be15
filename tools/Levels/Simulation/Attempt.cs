/*
 * Plays a level without the game's engine. The constructor turns the level's config into a plan,
 * drops its objects onto a Heap and notes which targets and keys are missing. The player then
 * alternates between FindVisible and Pick, which share the heap's indexes. A set completed by Pick
 * can open a box, which spills more objects onto the heap.
 */
using ProtoBufData;

namespace Tumbletray.Levels;

/// <summary>One attempt at a level by the game's own rules, on a simplified heap.</summary>
sealed class Attempt : IPlayedLevel
{
    const int BoxReach = 10;

    /// <summary>The time after a pick before the next one can begin.</summary>
    const float SecondsToTake = 0.04f;

    readonly ObjectCatalogue catalogue;
    readonly Tray<int> tray;
    /// <summary>
    /// Both are indexed by the catalogue's number of a kind. missingCount is the sum of
    /// missingTargets, so the two must change together.
    /// </summary>
    readonly int[] trayCounts, missingTargets;
    readonly List<Box> boxes = [];
    readonly BoardPlan plan;
    readonly int seconds;
    Dice dice;
    int missingCount, boardCount;

    sealed class Box(BoxPlan plan, int key, int cell)
    {
        public BoxPlan Plan => plan;
        public int Key => key;
        public int Cell => cell;
        public int KeysMissing = plan.KeyCount;
    }

    public Heap Heap { get; }
    public int SinglesInTray => tray.SingleCount;
    public float SecondsLeft { get; private set; }
    public Outcome Outcome { get; private set; }

    public Attempt(
        LevelCnf level, IReadOnlyDictionary<string, LevelBoxConfig> boxConfigs, ObjectCatalogue catalogue, bool eased, Random random, Dice dice)
    {
        // The parameter hides the field, so the constructor's later draws have to name this.dice
        // to advance the dice that Pick goes on using.
        this.dice = dice;
        Heap = new(ReachedLevel.GroundRiseOf((int)level.L, int.Parse(level.D)));
        this.catalogue = catalogue;
        trayCounts = new int[catalogue.Names.Count];
        missingTargets = new int[catalogue.Names.Count];
        tray = new(IsAlike);
        SecondsLeft = seconds = (int)level.T;

        var counts = new LevelsData();
        BoardPlan.ChooseContents(level, counts, boxConfigs.GetValueOrDefault, RandomMember);
        plan = new(counts.Targets.Values, counts.Fillers.Values, level.MD.Select(id => new BoxPlan(id, boxConfigs[id], counts)));
        foreach (var (name, count) in plan.TargetCounts)
        {
            missingTargets[catalogue.NumberOf(name)] = count;
            missingCount += count;
        }
        foreach (var box in plan.Boxes) boxes.Add(new(box, catalogue.NumberOf(box.Key), Heap.RandomCell(ref this.dice)));
        // Names come bottom first and each object lands on those already there, so this order
        // decides what gets buried. If eased, an A of 80 passes 0.8.
        string[] names = plan.ObjectsBottomUp(random, eased ? level.A / 100f : 0, out _);
        foreach (string name in names) Heap.Drop(catalogue.NumberOf(name), ref this.dice);
        boardCount = names.Length;

        string RandomMember(string group)
        {
            int[] kinds = catalogue.Families[group];
            return catalogue.Names[kinds[random.Next(kinds.Length)]];
        }
    }

    bool IsAlike(int one, int other) => Heap.Objects[one].Kind == Heap.Objects[other].Kind;

    public int CountInTray(int kind) => trayCounts[kind];

    public bool IsWanted(int kind) => missingTargets[kind] > 0 || boxes.Exists(box => box.Key == kind && box.KeysMissing > 0);

    /// <summary>
    /// Adds to the list without clearing it. Taken objects drop out because the heap sets their
    /// visible cells to 0.
    /// </summary>
    public void FindVisible(List<VisibleObject> visible)
    {
        var objects = Heap.Objects;
        for (int i = 0; i < objects.Length; i++)
            if (objects[i].IsVisible) visible.Add(new(i, objects[i].Kind, objects[i].VisibleCells));
    }

    public void Pick(int index, float seconds)
    {
        SecondsLeft -= seconds + SecondsToTake;
        int kind = Heap.Objects[index].Kind;
        Heap.Take(index, ref dice);
        boardCount--;
        // A target counts as collected once it is picked, even if its set is never completed.
        if (missingTargets[kind] > 0)
        {
            missingTargets[kind]--;
            missingCount--;
        }
        trayCounts[kind]++;
        tray.Add(index);
        if (tray.Sets is [var set, ..])
        {
            tray.RemoveSet(set);
            trayCounts[kind] = 0;
            UseKeys(kind, set.Length);
        }
        // The order decides ties: taking the last target just as the time reaches 0 is TimeUp,
        // while taking it into the last free place of the tray is Won.
        if (SecondsLeft <= 0) Outcome = Outcome.TimeUp;
        else if (missingCount == 0) Outcome = Outcome.Won;
        else if (tray.IsFull) Outcome = Outcome.TrayFull;
    }

    /// <summary>If the kind is the key of a closed box, brings the box closer to opening.</summary>
    void UseKeys(int kind, int count)
    {
        // A set serves one box, the first with this key that is still closed. An opened box has no
        // keys missing, so it isn't found again.
        var box = boxes.Find(box => box.Key == kind && box.KeysMissing > 0);
        if (box is null) return;
        box.KeysMissing -= count;
        if (box.KeysMissing <= 0) Open(box);
    }

    void Open(Box box)
    {
        string[] names = box.Plan.ObjectsToSpill(plan, seconds, SecondsLeft, boardCount, box.Plan.Targets);
        foreach (string name in names) Heap.Drop(catalogue.NumberOf(name), box.Cell, BoxReach, ref dice);
        boardCount += names.Length;
    }
}
