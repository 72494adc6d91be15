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

    readonly ObjectCatalogue catalogue;
    readonly Host host;
    readonly Driver driver;
    readonly int[] inTray;
    BoardObject[] objects = [];

    public RealBoard(ObjectCatalogue catalogue, string assets)
    {
        this.catalogue = catalogue;
        inTray = new int[catalogue.Names.Count];
        host = new(new() { Seed = 1, ContentFolder = Path.GetDirectoryName(Path.GetFullPath(assets))! });
        driver = GameStart.StartWithoutLoadingScreen(host);
        TutorialModel.Instance.SkipAll();
    }

    static RunningLevel Level => RunningLevel.Instance;

    public float SecondsLeft => Level.SecondsLeft;

    /// <summary>The percentage of targets that could be taken when the heap had come to rest.</summary>
    public int VisibleTargetsPercent { get; private set; }

    /// <summary>Lets the simulated player try a level.</summary>
    public Outcome Play(LevelCnf level, bool eased, ulong seed)
    {
        StartLevel(level, eased);
        BoardObject[] targets = [.. Level.Objects.Where(boardObject => Level.Targets.Any(target => target.Name == boardObject.Name))];
        VisibleTargetsPercent = targets.Length == 0 ? 0 : 100 * targets.Count(boardObject => VisibleShareOf(boardObject) >= MinVisibleShare) / targets.Length;
        var dice = new Dice(seed);
        new SimulatedPlayer(catalogue).Play(this, ref dice);
        var outcome = Outcome;
        UIManager.Instance.Hide<UITrayFullView>();
        UIManager.Instance.Hide<UITimeUpView>();
        UIManager.Instance.Hide<UILevelWonView>();
        return outcome;
    }

    /// <summary>
    /// Measures how visible the objects of a heap are after the given parts of it were taken, the most visible objects first.
    /// </summary>
    public Depth[] MeasureDepth(LevelCnf level, params ReadOnlySpan<float> takenShares)
    {
        StartLevel(level, eased: false);
        int initialCount = Level.Objects.Count;
        var depths = new Depth[takenShares.Length];
        for (int i = 0; i < takenShares.Length; i++)
        {
            while (Level.Objects.Count > initialCount * (1 - takenShares[i]) && Level.Objects.Count > 0)
            {
                var boardObject = Level.Objects.MaxBy(VisibleShareOf)!;
                Level.TakeOffBoard(boardObject);
                boardObject.Vanish(0);
                driver.RunSeconds(0.3f);
            }
            driver.RunUntil(() => host.Physics.AllAsleep, timeout: 5);
            float[] shares = [.. Level.Objects.Select(VisibleShareOf)];
            depths[i] = new(ShareOfObjects(shares, static share => share >= 0.5f), ShareOfObjects(shares, static share => share < 0.15f));
        }
        return depths;

        static float ShareOfObjects(float[] shares, Func<float, bool> isMeant) => (float)shares.Count(isMeant) / shares.Length;
    }

    /// <summary>Measures what the wind booster does to a complete heap.</summary>
    public WindEffect MeasureWind(LevelCnf level)
    {
        StartLevel(level, eased: false);
        HashSet<BoardObject> buried = [.. Level.Objects.Where(IsBuried)];
        new WindBooster(Level).Use(UILevel.Instance!.Boosters[Booster.Wind]);
        driver.RunSeconds(3);
        driver.RunUntil(() => host.Physics.AllAsleep, timeout: 8);
        int uncovered = buried.Count(boardObject => VisibleShareOf(boardObject) >= MinVisibleShare);
        int newlyBuried = Level.Objects.Count(boardObject => !buried.Contains(boardObject) && IsBuried(boardObject));
        return new(buried.Count, uncovered, newlyBuried);

        bool IsBuried(BoardObject boardObject) => VisibleShareOf(boardObject) < 0.15f;
    }

    /// <summary>Starts a level and waits until its heap has come to rest.</summary>
    void StartLevel(LevelCnf level, bool eased)
    {
        LevelTables.Instance.UseBoards([level]);
        UserModel.Instance.SetLevel((int)level.L);
        // A win streak would hide extra objects in the heap, which the simulated player doesn't take.
        WinningStreakModel.Instance.Data.Wins = 0;
        if (eased) ReachedLevel.Instance.Data.Attempts = (int)level.E;
        RunningLevel.StartAttempt();
        driver.RunUntil(() => Level.CanPickObjects && Level.Objects.Count > 0 && host.Physics.AllAsleep, timeout: 12);
        // The first level starts its tutorial every time.
        TutorialModel.Instance.SkipAll();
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
        string name = catalogue.Names[kind];
        return Level.Targets.Any(target => target.Name == name && !target.IsComplete) || Level.NeededKeys.Contains(name);
    }

    public void FindVisible(List<VisibleObject> visible)
    {
        Array.Clear(inTray);
        foreach (var boardObject in Level.Tray.Objects)
            if (!Level.Tray.IsInSet(boardObject)) inTray[catalogue.NumberOf(boardObject.Name)]++;
        // Objects hidden by events and dropped gifts aren't part of the level.
        objects = [.. Level.Objects.Where(static boardObject => boardObject.Kind is ObjectKind.Ordinary or ObjectKind.BoxKey)];
        for (int i = 0; i < objects.Length; i++)
        {
            float share = VisibleShareOf(objects[i]);
            if (share >= MinVisibleShare) visible.Add(new(i, catalogue.NumberOf(objects[i].Name), (int)(share * 100)));
        }
        // When everything has been taken, the last object may still be flying to the tray.
        if (visible.Count == 0) driver.RunUntil(() => Outcome != Outcome.Playing, timeout: 4);
    }

    /// <summary>The visible part of an object, from 0 to 1, measured by ray casts against the collision hulls.</summary>
    float VisibleShareOf(BoardObject boardObject)
    {
        const float radius = 80;
        var camera = GameController.Instance.ObjectCamera!;
        var middle = camera.ToScreen(boardObject.Node.WorldPosition);
        int hitCount = 0, visibleCount = 0;
        foreach (var spot in spots)
        {
            var hits = host.Physics.Cast(camera.FromScreen(middle + radius * spot, 0), camera.Forward, 1 << Board.ObjectLayer);
            bool isFirst = true;
            foreach (var hit in hits)
            {
                if (hit.Body.Node.Get<BoardObject>() is not { } other) continue;
                if (other == boardObject)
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

    public void Pick(int index, float seconds)
    {
        driver.RunSeconds(seconds);
        if (Outcome == Outcome.Playing)
        {
            if (!Level.CanPickObjects
                && !driver.RunUntil(static () => Level.CanPickObjects || !Level.IsInProgress || Level.IsFail, timeout: 20))
                throw new InvalidOperationException($"Something covers the board of level {UserModel.Instance.CurLevel}");
            Level.OnObjectTapped(objects[index]);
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
    public static T[] RunInParallel<T>(ObjectCatalogue catalogue, string assets, IReadOnlyList<Func<RealBoard, T>> plays)
    {
        var results = new T[plays.Count];
        int next = -1;
        var failures = new ConcurrentQueue<Exception>();
        var threads = Enumerable.Range(0, Math.Min(Threads, plays.Count)).Select(_ => new Thread(() =>
        {
            try
            {
                using var board = new RealBoard(catalogue, assets);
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
