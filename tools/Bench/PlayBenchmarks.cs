/*
 * Times the running game with about 200 objects on the board. The frame benchmarks bring a level
 * into the wanted state in Prepare, which isn't timed, and Run then advances a single frame. The
 * other two time a whole stretch, from the start of an attempt to the falling heap or to the win.
 * Most of them set up their level through Start, which replaces the targets and fillers of the
 * reached level.
 */
using Tumbletray.Game;

namespace Tumbletray.Tools;

/// <summary>Measures the real game without drawing, in a level with 200 objects.</summary>
abstract class PlayBenchmark(string name, int rounds) : GameBenchmark(name, rounds)
{
    Driver? driver;

    protected Driver Driver => driver ??= GameStart.StartWithoutLoadingScreen(Host);

    protected static RunningLevel Level => RunningLevel.Instance;

    /// <summary>Starts a level with about 200 objects, the most that a level may have.</summary>
    protected void Start()
    {
        // A set has three objects, so 67 kinds with one set each make 201 objects. The first 4
        // kinds become targets, the other 63 fillers.
        const int kinds = 67, targetKinds = 4;
        // The first read of the property starts the game, which has to happen before the reached
        // level is changed.
        _ = Driver;
        var targets = ReachedLevel.Instance.Targets;
        var fillers = ReachedLevel.Instance.Fillers;
        targets.Clear();
        fillers.Clear();
        foreach (string kind in ClayModels.All.Keys.Take(kinds))
            (targets.Count < targetKinds ? targets : fillers)[kind] = new() { ObjectName = kind, SetCount = 1 };
        RunningLevel.StartAttempt();
        LevelPauses.Begin(this);
    }
}

class FallingPlayBenchmark() : PlayBenchmark("play: a frame while 200 objects fall", 600)
{
    int frame;

    public override void Prepare()
    {
        // Starts again every 120 frames, so the timed frames stay close to the start of an
        // attempt.
        if (frame++ % 120 == 0) Start();
    }

    public override void Run() => Driver.RunFrames(1);
}

class RestingPlayBenchmark() : PlayBenchmark("play: a frame while 200 objects lie still", 600)
{
    public override void Prepare()
    {
        // Keeps the settled level from the round before. The count rules out a board without
        // objects, on which nothing could be awake.
        if (Driver.Host.Physics.AllAsleep && Level.Objects.Count > 0) return;
        Start();
        Driver.RunUntil(() => Level.CanPickObjects);
        Driver.RunUntil(() => Host.Physics.AllAsleep);
    }

    public override void Run() => Driver.RunFrames(1);
}

class BoxPlayBenchmark() : PlayBenchmark("play: a frame while three boxes burst among 200 objects", 600)
{
    const int LevelWithThreeBoxes = 49, ObjectCount = 200;

    int frame;

    public override void Prepare()
    {
        // One level serves 200 frames; only rounds 0, 200, 400 and so on set up a new one.
        if (frame++ % 200 > 0) return;
        _ = Driver;
        UserModel.Instance.SetLevel(LevelWithThreeBoxes);
        TutorialModel.Instance.SkipAll();
        var targets = ReachedLevel.Instance.Targets;
        var fillers = ReachedLevel.Instance.Fillers;
        var keys = ReachedLevel.Instance.BoxKeys;
        // Counts the sets that the level already has, so that the loop adds only what is missing.
        // 200 / 3 gives 66 sets: with 20 present, the first 46 kinds get one more filler set each.
        int sets = targets.Values.Concat(fillers.Values).Sum(static kind => kind.SetCount) + keys.Values.Sum(static key => key.SetCount);
        foreach (string kind in ClayModels.All.Keys.Take(ObjectCount / 3 - sets))
        {
            if (!fillers.TryGetValue(kind, out var filler)) fillers[kind] = filler = new() { ObjectName = kind };
            filler.SetCount++;
        }
        RunningLevel.StartAttempt();
        Driver.RunUntil(() => Level.CanPickObjects);
        Driver.RunUntil(() => Host.Physics.AllAsleep);
        // The copy lets the loop go on even if the needed keys change while keys are taken.
        foreach (string key in Level.NeededKeys.ToArray())
        {
            var boxKeys = Level.Objects.Where(boardObject => boardObject.Name == key);
            foreach (var taken in boxKeys.ToArray()) Level.SendToTray(taken, ClearType.ClickClear);
            Driver.RunSeconds(0.3f);
        }
        // Everything was asleep before the keys were taken. Waiting until something moves again
        // leaves the movement, not the delay before it, for Run.
        Driver.RunUntil(() => !Host.Physics.AllAsleep);
    }

    public override void Run() => Driver.RunFrames(1);
}

class StartPlayBenchmark() : PlayBenchmark("play: from the call to the falling heap", 19)
{
    public override void Run()
    {
        Start();
        // The list pattern waits until there is an object at all, and the scale until the first
        // one is no longer shrunk to nothing.
        Driver.RunUntil(() => Level.Objects is [var first, ..] && first.Node.Scale != Vector3.Zero);
    }
}

class WinBenchmark() : PlayBenchmark("play: winning ten levels", 3)
{
    public override void Run()
    {
        for (int i = 0; i < 10; i++)
        {
            // Sets the same kinds again, so each of the ten wins takes equally many objects.
            Start();
            Driver.RunUntil(() => Level.CanPickObjects);
            new LevelPlayer(Driver).Play();
        }
    }
}
