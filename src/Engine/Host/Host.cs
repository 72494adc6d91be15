using System.Threading;
using System.Threading.Tasks;

namespace Tumbletray.Engine;

/// <summary>
/// One running game: its node tree, its clocks and its services. The thread that creates it is the game's main thread and finds it in
/// <see cref="Current"/>; other games can run on other threads. The window, or a test, calls <see cref="RunFrame"/> repeatedly.
/// </summary>
public sealed class Host : IDisposable
{
    [ThreadStatic] static Host? current;

    readonly SynchronizationContext? outerContext = SynchronizationContext.Current;
    PhysicsWorld? physics;
    int pendingWork;

    public Host(HostSettings settings)
    {
        if (current is not null) throw new InvalidOperationException("A game is running on this thread already.");
        current = this;
        SynchronizationContext.SetSynchronizationContext(MainThread);
        Seed = settings.Seed ?? Random.Shared.Next();
        Random = new(Seed);
        EffectsRandom = new(Seed);
        Store = settings.Store ?? new();
        Folders = settings.Folders;
        IsTester = settings.IsTester;
        Calendar = new(settings, Store);
        Audio = settings.Audio ?? new(new Dictionary<string, Sound>());
        Assets = new(settings.ContentFolder);
        World = new("World");
        Screen = World.Add(new RectNode("Screen") { Size = new(ScreenFit.UnitsWide, ScreenFit.MinUnitsHigh), Scale = new Vector3(1 / RectNode.UnitsPerWorld) });
        Input = new(Screen);
        Input.WindowFocusChanged += hasFocus => Audio.IsPaused = !hasFocus;
        World.UpdateLive(isParentLive: true);
    }

    public static Host Current => current ?? throw new InvalidOperationException("No game is running on this thread.");

    public static bool IsRunning => current is not null;

    /// <summary>
    /// The language tag of the interface, such as "de" or "zh-Hans". When it changes, the interface is laid out again. Translating the
    /// texts is up to the game.
    /// </summary>
    public string Language
    {
        get;
        set
        {
            if (field == value) return;
            field = value;
            Screen.InvalidateLayout();
        }
    } = "en";

    public Clock Clock { get; } = new();

    public Calendar Calendar { get; }

    /// <summary>Random numbers that affect play, such as rewards and levels. The same seed gives the same game.</summary>
    public Random Random { get; }

    /// <summary>
    /// Random numbers for visual effects and sounds only. Kept apart so that a new effect doesn't change the course of a seeded game.
    /// </summary>
    public Random EffectsRandom { get; }

    public int Seed { get; }

    /// <summary>Whether this is the testers' variant of the game instead of the players'.</summary>
    public bool IsTester { get; }

    /// <summary>The saved state. Everything written during a frame is committed in one transaction at its end.</summary>
    public PreferenceStore Store { get; }

    public AudioPlayer Audio { get; }

    public AssetManager Assets { get; }

    public MainThread MainThread { get; } = new();

    /// <summary>The root of the node tree.</summary>
    public Node World { get; }

    /// <summary>The root of the interface: 1080 units wide, with its centre at the world's origin.</summary>
    public RectNode Screen { get; }

    public Input Input { get; }

    /// <summary>Views that stay hidden until all of their pictures are ready.</summary>
    public PendingViews PendingViews { get; } = new();

    /// <summary>
    /// Takes a screenshot; null without a window. Call it only from work posted to <see cref="MainThread"/>, which runs before the updates
    /// of a frame.
    /// </summary>
    public Func<Picture>? TakeScreenshot { get; set; }

    /// <summary>The folders for the player's files; null if nothing is to be written.</summary>
    public UserFolders? Folders { get; }

    /// <summary>The width of the window in units of the <see cref="Screen"/>, which is centred in it.</summary>
    public float WindowUnitsWide { get; internal set; } = ScreenFit.UnitsWide;

    /// <summary>Pixels per unit of the <see cref="Screen"/>; 0 without a window.</summary>
    public float PixelsPerUnit { get; internal set; }

    public PhysicsWorld Physics => physics ??= new();

    public Tweens Tweens { get; } = new();

    public Routines Routines { get; } = new();

    /// <summary>Calls the hooks of live nodes and components, such as <c>OnUpdate</c>.</summary>
    internal HookTable Hooks { get; } = new();

    readonly ServiceContainer services = new();

    /// <summary>
    /// The game's only instance of a type, created on first use and disposed of with the game. Use it instead of static state, with a type
    /// of your own: all callers of <c>Service&lt;List&lt;int&gt;&gt;</c> would share one list.
    /// <paramref name="initialise"/> is called once, when other code can already find the new instance.
    /// </summary>
    public T Service<T>(Action<T>? initialise = null) where T : class, new() => services.Get(initialise);

    /// <summary>Set this to close the game after the present frame.</summary>
    public bool ShouldClose { get; set; }

    /// <summary>Whether work passed to <see cref="TrackWork(Task)"/> is still running.</summary>
    public bool HasPendingWork => Volatile.Read(ref pendingWork) > 0;

    /// <summary>
    /// Announces work on another thread or machine, so that headless play advances no game time until it has finished. The work must post
    /// its results to <see cref="MainThread"/> before it completes. It must not wait for the main thread, because that would be a deadlock.
    /// </summary>
    public void TrackWork(Task work)
    {
        Interlocked.Increment(ref pendingWork);
        work.ConfigureAwait(false).GetAwaiter().OnCompleted(() => Interlocked.Decrement(ref pendingWork));
    }

    /// <inheritdoc cref="TrackWork(Task)"/>
    /// <returns>A task to await instead of <paramref name="work"/>. On the main thread, the code after the await runs
    /// in the very next frame.</returns>
    public Task<T> TrackWork<T>(Task<T> work)
    {
        var result = new TaskCompletionSource<T>();
        // The work counts as running until the result is set, because that posts the code after the await to the main thread.
        TrackWork(work.ContinueWith(result.SetFromTask, TaskContinuationOptions.ExecuteSynchronously));
        return result.Task;
    }

    /// <summary>Blocks until all announced work has finished. For headless play.</summary>
    public void WaitForWork()
    {
        const int timeoutMilliseconds = 300_000;
        if (HasPendingWork && !SpinWait.SpinUntil(() => !HasPendingWork, timeoutMilliseconds))
            throw new TimeoutException("Work that the game waits for has been running for five minutes.");
    }

    /// <summary>Runs one frame; <paramref name="seconds"/> is the time since the last one.</summary>
    /// <param name="draw">Draws the frame. It must not change the game's state, which is being saved at the same time.</param>
    public void RunFrame(float seconds, Action? draw = null)
    {
        Clock.Advance(seconds);
        Calendar.Advance();
        Assets.CompleteRequests();
        MainThread.Run();
        Input.Update();
        Hooks.Start();
        while (Clock.TryTakeStep())
        {
            Hooks.FixedUpdate();
            Routines.Resume(isPhysicsStep: true, delta: Clock.Step, realDelta: Clock.Step, PendingViews);
            // If nothing is drawn, nobody waits for this frame, and other games may need the processors.
            physics?.Step(multithreaded: draw is not null);
        }
        physics?.MoveNodes(Clock.StepFraction);
        Hooks.Update();
        Routines.Resume(isPhysicsStep: false, Clock.Delta, Clock.RealDelta, PendingViews);
        Tweens.Update(Clock.Delta, Clock.RealDelta, PendingViews);
        Clock.RunDelayed();
        Hooks.LateUpdate();
        Audio.Update(seconds);
        // The time alone is no reason to write to the disk in every frame.
        if (Store.HasChanges) Calendar.Save(Store);
        Store.IsDrawing = draw is not null;
        if (draw is not null && Store.HasChanges && !Store.IsWaitingToRetry) DrawAndSave(draw);
        else
        {
            Store.Commit();
            draw?.Invoke();
        }
        Store.IsDrawing = false;
    }

    /// <summary>Saves on another thread while drawing, because writing a long record takes some milliseconds.</summary>
    void DrawAndSave(Action draw)
    {
        // A thread of its own: the thread pool may be busy making pictures, and then the frame would have to wait.
        var saving = Task.Factory.StartNew(() =>
        {
            // The store creates its deferred texts now, and their code needs the current game.
            current = this;
            try
            {
                Store.Commit();
            }
            finally
            {
                current = null;
            }
        }, default, TaskCreationOptions.LongRunning, TaskScheduler.Default);
        try
        {
            draw();
        }
        finally
        {
            saving.Wait();
        }
    }

    public void Dispose()
    {
        World.Destroy();
        physics?.Dispose();
        services.DisposeAll();
        Calendar.Save(Store);
        Store.Dispose();
        SynchronizationContext.SetSynchronizationContext(outerContext);
        current = null;
    }
}

/// <summary>Settings of a new game.</summary>
public sealed record HostSettings
{
    /// <summary>The system clock, which the user may set forward or back.</summary>
    public Func<DateTimeOffset> WallClock { get; init; } = () => DateTimeOffset.UtcNow;

    /// <summary>A monotonic clock: the time since the machine booted.</summary>
    public Func<TimeSpan> Uptime { get; init; } = Calendar.MachineUptime;

    public TimeZoneInfo Zone { get; init; } = TimeZoneInfo.Local;

    /// <summary>The seed for the game's random numbers; null for a new one each time.</summary>
    public int? Seed { get; init; }

    /// <summary>The store for the saved state; null keeps the state in memory only.</summary>
    public PreferenceStore? Store { get; init; }

    public UserFolders? Folders { get; init; }

    /// <inheritdoc cref="Host.IsTester"/>
    public bool IsTester { get; init; }

    /// <summary>The sound output; null for a silent game that loads no sounds.</summary>
    public AudioPlayer? Audio { get; init; }

    /// <summary>The folder with the shipped data: by default "content" next to the program or in a folder above it.</summary>
    public string ContentFolder { get => field ??= FindContent(); init; }

    static string FindContent()
    {
        for (var folder = new DirectoryInfo(AppContext.BaseDirectory); folder is not null; folder = folder.Parent)
            if (Path.Combine(folder.FullName, "content") is var content && Directory.Exists(content)) return content;
        throw new StartException($"The game's data is missing: there is no folder \"content\" in {AppContext.BaseDirectory} or above it.");
    }
}
