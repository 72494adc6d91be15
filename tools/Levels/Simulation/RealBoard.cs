using System.Collections.Concurrent;
using System.Threading;
using ProtoBufData;
using Tumbletray.Engine;

namespace Tumbletray.Levels;

/// <summary>The real game without a window. Objects fall, hide each other and fly as they do for players.</summary>
sealed class RealBoard : IPlayedLevel, IDisposable
{
    const float MinVisibleShare = 0.4f;

    /// <summary>
    /// The points around an object's middle at which its visibility is tested, in multiples of a fixed radius on the screen.
    /// </summary>
    static readonly Vector2[] spots = [new(0, 0), new(0, 0.5f), new(0.45f, -0.25f), new(-0.45f, -0.25f), new(0.3f, 0.3f), new(-0.3f, 0.3f), new(0, -0.5f)];

    readonly Models models;
    readonly Host host;
    readonly Driver driver;
    readonly int[] inTray;
    BoardObject[] things = [];

    public RealBoard(Models models, string assets)
    {
        this.models = models;
        inTray = new int[models.Names.Count];
        host = new(new() { Seed = 1, ContentFolder = Path.GetDirectoryName(Path.GetFullPath(assets))! });
        driver = GameStart.StartWithoutLoadingScreen(host);
        TutorialModel.Instance.SkipGuide();
    }

    static RunningLevel Level => RunningLevel.Instance;

    public float SecondsLeft => Level.SecondsLeft;

    /// <summary>The percentage of targets that could be taken when the heap had come to rest.</summary>
    public int VisibleTargetsPercent { get; private set; }

    /// <summary>Lets the simulated player try a level.</summary>
    public Outcome Play(LevelCnf level, bool eased, ulong seed)
    {
        StartLevel(level, eased);
        BoardObject[] targets = [.. Level.Items.Where(thing => Level.Targets.Any(target => target.Name == thing.Name))];
        VisibleTargetsPercent = targets.Length == 0 ? 0 : 100 * targets.Count(thing => VisibleShareOf(thing) >= MinVisibleShare) / targets.Length;
        var dice = new Dice(seed);
        new SimulatedPlayer(models).Play(this, ref dice);
        var outcome = Outcome;
        UIManager.Instance.Hide<UILevelContinue>();
        UIManager.Instance.Hide<UILevelResurgenceTime>();
        UIManager.Instance.Hide<UIPassLevel>();
        return outcome;
    }

    /// <summary>
    /// Measures how visible the objects of a heap are after the given parts of it were taken, the most visible objects first.
    /// </summary>
    public Depth[] MeasureDepth(LevelCnf level, params ReadOnlySpan<float> takenShares)
    {
        StartLevel(level, eased: false);
        int initialCount = Level.Items.Count;
        var depths = new Depth[takenShares.Length];
        for (int i = 0; i < takenShares.Length; i++)
        {
            while (Level.Items.Count > initialCount * (1 - takenShares[i]) && Level.Items.Count > 0)
            {
                var thing = Level.Items.MaxBy(VisibleShareOf)!;
                Level.TakeOffBoard(thing);
                thing.Vanish(0);
                driver.RunSeconds(0.3f);
            }
            driver.RunUntil(() => host.Physics.AllAsleep, timeout: 5);
            float[] shares = [.. Level.Items.Select(VisibleShareOf)];
            depths[i] = new(ShareOfThings(shares, static share => share >= 0.5f), ShareOfThings(shares, static share => share < 0.15f));
        }
        return depths;

        static float ShareOfThings(float[] shares, Func<float, bool> isMeant) => (float)shares.Count(isMeant) / shares.Length;
    }

    /// <summary>Measures what the wind booster does to a complete heap.</summary>
    public WindEffect MeasureWind(LevelCnf level)
    {
        StartLevel(level, eased: false);
        HashSet<BoardObject> buried = [.. Level.Items.Where(IsBuried)];
        new WindBooster(Level).Use(UILevel.Instance!.Boosters[Booster.Wind]);
        driver.RunSeconds(3);
        driver.RunUntil(() => host.Physics.AllAsleep, timeout: 8);
        int uncovered = buried.Count(thing => VisibleShareOf(thing) >= MinVisibleShare);
        int newlyBuried = Level.Items.Count(thing => !buried.Contains(thing) && IsBuried(thing));
        return new(buried.Count, uncovered, newlyBuried);

        bool IsBuried(BoardObject thing) => VisibleShareOf(thing) < 0.15f;
    }

    /// <summary>Starts a level and waits until its heap has come to rest.</summary>
    void StartLevel(LevelCnf level, bool eased)
    {
        LevelTables.Instance.UseBoards([level]);
        UserModel.Instance.SetLevel((int)level.L);
        // A win streak would hide extra objects in the heap, which the simulated player doesn't take.
        WinningStreakModel.Instance.Data.PassLevelNum = 0;
        if (eased) LevelModel.Instance.Data.FailTimes = (int)level.E;
        RunningLevel.StartAttempt();
        driver.RunUntil(() => Level.CanPickItems && Level.Items.Count > 0 && host.Physics.AllAsleep, timeout: 12);
        // The first level starts its tutorial every time.
        TutorialModel.Instance.SkipGuide();
    }

    public Outcome Outcome
    {
        get
        {
            if (Level.IsWin) return Outcome.Won;
            if (!Level.IsFail) return Outcome.Playing;
            return Level.SecondsLeft < 1 ? Outcome.TimeUp : Outcome.TrayFull;
        }
    }

    public int SinglesInTray => Level.Tray.SingleCount;

    public int CountInTray(int kind) => inTray[kind];

    public bool IsWanted(int kind)
    {
        string name = models.Names[kind];
        return Level.Targets.Any(target => target.Name == name && !target.IsFinshed) || Level.NeededKeys.Contains(name);
    }

    public void FindVisible(List<VisibleThing> visible)
    {
        Array.Clear(inTray);
        foreach (var thing in Level.Tray.Items)
            if (!Level.Tray.IsInSet(thing)) inTray[models.NumberOf(thing.Name)]++;
        // Objects hidden by events and dropped gifts aren't part of the level.
        things = [.. Level.Items.Where(static thing => thing.Kind is ObjectKind.Ordinary or ObjectKind.BoxKey)];
        for (int i = 0; i < things.Length; i++)
        {
            float share = VisibleShareOf(things[i]);
            if (share >= MinVisibleShare) visible.Add(new(i, models.NumberOf(things[i].Name), (int)(share * 100)));
        }
        // When everything has been taken, the last object may still be flying to the tray.
        if (visible.Count == 0) driver.RunUntil(() => Outcome != Outcome.Playing, timeout: 4);
    }

    /// <summary>The visible part of an object, from 0 to 1, measured by ray casts against the collision hulls.</summary>
    float VisibleShareOf(BoardObject thing)
    {
        const float radius = 80;
        var camera = GameController.Instance.ItemCamera!;
        var middle = camera.ToScreen(thing.Node.WorldPosition);
        int hitCount = 0, visibleCount = 0;
        foreach (var spot in spots)
        {
            var hits = host.Physics.Cast(camera.FromScreen(middle + radius * spot, 0), camera.Forward, 1 << Board.ItemLayer);
            bool isFirst = true;
            foreach (var hit in hits)
            {
                if (hit.Body.Node.Get<BoardObject>() is not { } other) continue;
                if (other == thing)
                {
                    hitCount++;
                    if (isFirst) visibleCount++;
                    break;
                }
                isFirst = false;
            }
        }
        return hitCount == 0 ? 0 : (float)visibleCount / hitCount;
    }

    public void Pick(int thing, float seconds)
    {
        driver.RunSeconds(seconds);
        if (Outcome == Outcome.Playing)
        {
            if (!Level.CanPickItems && !driver.RunUntil(static () => Level.CanPickItems || !Level.isInGame || Level.IsFail, timeout: 20))
                throw new InvalidOperationException($"Something covers the board of level {UserModel.Instance.CurLevel}");
            Level.MouseUp(things[thing]);
        }
        driver.RunFrames(1);
        // With a full tray, the outcome depends on the objects that are still flying.
        if (!Level.Tray.HasRoom) driver.RunUntil(() => Outcome != Outcome.Playing, timeout: 2);
    }

    public void Dispose() => host.Dispose();

    /// <summary>
    /// The number of games that run in parallel. THREADS in the environment can lower it to leave room for other programs.
    /// </summary>
    static int Threads => int.TryParse(Environment.GetEnvironmentVariable("THREADS"), out int threads) ? threads : Environment.ProcessorCount;

    /// <summary>Runs all plays in parallel, each thread with a game of its own, because a host has to stay on its thread.</summary>
    public static T[] RunInParallel<T>(Models models, string assets, IReadOnlyList<Func<RealBoard, T>> plays)
    {
        var results = new T[plays.Count];
        int next = -1;
        var failures = new ConcurrentQueue<Exception>();
        var threads = Enumerable.Range(0, Math.Min(Threads, plays.Count)).Select(_ => new Thread(() =>
        {
            try
            {
                using var board = new RealBoard(models, assets);
                for (int i; (i = Interlocked.Increment(ref next)) < plays.Count;) results[i] = plays[i](board);
            }
            catch (Exception e)
            {
                failures.Enqueue(e);
            }
        })).ToArray();
        foreach (var thread in threads) thread.Start();
        foreach (var thread in threads) thread.Join();
        return failures.TryDequeue(out var failure) ? throw failure : results;
    }
}

/// <summary>How visible the objects of a heap are.</summary>
/// <param name="HalfVisible">The share of objects of which at least half is visible.</param>
/// <param name="Buried">The share of objects that are hardly visible.</param>
readonly record struct Depth(float HalfVisible, float Buried);

/// <summary>
/// The number of buried objects before a wind, how many of them can be taken after it, and how many others are buried by it.
/// </summary>
readonly record struct WindEffect(int Buried, int Uncovered, int NewlyBuried);
