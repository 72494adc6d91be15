using System.Threading;
using System.Threading.Tasks;

namespace Tumbletray.Engine;

/// <summary>
/// One running game: its tree, its time and everything that lives for as long as it runs. The thread that made it is
/// the game's main thread and finds it in <see cref="Current"/>; several games can run on several threads.
/// Whoever drives it (the window or a test) calls <see cref="Frame"/> again and again.
/// </summary>
public sealed class Host : IDisposable
{
    [ThreadStatic] static Host? current;

    readonly SynchronizationContext? outerContext = SynchronizationContext.Current;
    PhysicsWorld? physics;
    int underWay;

    public Host(HostSettings settings)
    {
        if (current is not null) throw new InvalidOperationException("A game is running on this thread already.");
        current = this;
        SynchronizationContext.SetSynchronizationContext(MainThread);
        Seed = settings.Seed ?? Random.Shared.Next();
        (Random, LooksRandom) = (new(Seed), new(Seed));
        Store = settings.Store ?? new();
        Folders = settings.Folders;
        IsTester = settings.IsTester;
        Calendar = new(settings, Store);
        Audio = settings.Audio ?? new(new Dictionary<string, Sound>());
        Catalogue = new(settings.ContentFolder);
        World = new("World");
        Screen = World.Add(new RectNode("Screen") { Size = new(1080, 2160), Scale = new Vector3(1 / RectNode.UnitsPerWorld) });
        Input = new(Screen);
        Input.WindowFocusChanged += hasFocus => Audio.Paused = !hasFocus;
        World.Follow(true);
    }

    public static Host Current => current ?? throw new InvalidOperationException("No game is running on this thread.");

    public static bool IsRunning => current is not null;

    /// <summary>Tag of the language on the screen, such as "de" or "zh-Hans"; labels set their text anew when it changes.</summary>
    public string Language
    {
        get;
        set
        {
            if (field == value) return;
            field = value;
            Screen.PlaceAnew();
        }
    } = "en";

    public Clock Clock { get; } = new();

    public Calendar Calendar { get; }

    /// <summary>Chance that matters: whatever the player wins, loses or has to deal with. A game with the same seed draws the same.</summary>
    public Random Random { get; }

    /// <summary>Chance that is only seen or heard. Apart from the other, so that a prettier effect changes no draw.</summary>
    public Random LooksRandom { get; }

    public int Seed { get; }

    /// <summary>Whether a tester plays instead of a player.</summary>
    public bool IsTester { get; }

    /// <summary>What is saved: everything written in one frame lands together at its end.</summary>
    public PreferenceStore Store { get; }

    public AudioPlayer Audio { get; }

    public Catalogue Catalogue { get; }

    public MainThread MainThread { get; } = new();

    /// <summary>The top of the tree.</summary>
    public Node World { get; }

    /// <summary>The interface: 1080 units wide, its centre at the world's origin.</summary>
    public RectNode Screen { get; }

    public Input Input { get; }

    /// <summary>What is seen only as a whole.</summary>
    public Arrivals Arrivals { get; } = new();

    /// <summary>
    /// Takes a picture of the screen; null while no window shows it. Only between two frames, that is in <see cref="MainThread"/>'s turn.
    /// </summary>
    public Func<Picture>? Photograph { get; set; }

    /// <summary>Where the player's files live; null when nothing is to be written.</summary>
    public UserFolders? Folders { get; }

    /// <summary>In units of the <see cref="Screen"/>, which lies in its middle.</summary>
    public float WindowWidth { get; internal set; } = ScreenFit.UnitsWide;

    /// <summary>How many pixels a unit of the <see cref="Screen"/> covers; 0 while no window shows it.</summary>
    public float PixelsPerUnit { get; internal set; }

    public PhysicsWorld Physics => physics ??= new();

    public Tweens Tweens { get; } = new();

    public Routines Routines { get; } = new();

    internal HookTable Loop { get; } = new();

    readonly Services services = new();

    /// <summary>
    /// The one object of its type in this game: made when first asked for, disposed of with the game. What would be static
    /// elsewhere lives here. <paramref name="begin"/> is called once, when the new object can be found already.
    /// </summary>
    public T Service<T>(Action<T>? begin = null) where T : class, new() => services.Get(begin);

    /// <summary>The game wants to end: its window closes after this frame.</summary>
    public bool IsOver { get; set; }

    /// <summary>Work on other threads or machines is under way that the game expects.</summary>
    public bool IsWaiting => Volatile.Read(ref underWay) > 0;

    /// <summary>
    /// Whoever has loaders, services or other threads do something tells it here, so that headless play lets no game time pass
    /// until it has ended. Answers are to be posted to <see cref="MainThread"/> before that. Only for work that ends without
    /// another frame: what awaits something on the main thread would be waited for in vain.
    /// </summary>
    public void Expect(Task work)
    {
        Interlocked.Increment(ref underWay);
        work.ConfigureAwait(false).GetAwaiter().OnCompleted(() => Interlocked.Decrement(ref underWay));
    }

    /// <inheritdoc cref="Expect(Task)"/>
    /// <returns>To be awaited in place of the work: who does so on the main thread goes on in the very next frame.</returns>
    public Task<T> Expect<T>(Task<T> work)
    {
        var answer = new TaskCompletionSource<T>();
        Expect(work.ContinueWith(answer.SetFromTask, TaskContinuationOptions.ExecuteSynchronously));
        return answer.Task;
    }

    /// <summary>Blocks until nothing is under way any more, for those who play without a clock.</summary>
    public void AwaitWork()
    {
        const int longest = 300_000;
        if (IsWaiting && !SpinWait.SpinUntil(() => !IsWaiting, longest))
            throw new TimeoutException("Something that the game expects has been under way for five minutes.");
    }

    /// <summary>One round of the game; <paramref name="seconds"/> is the time since the last one.</summary>
    /// <param name="draw">Shows the frame. It must not change the game's state, as that is being saved meanwhile.</param>
    public void Frame(float seconds, Action? draw = null)
    {
        Clock.Advance(seconds);
        Calendar.Advance();
        Catalogue.Answer();
        MainThread.Run();
        Input.Update();
        Loop.Start();
        while (Clock.TakeStep())
        {
            Loop.FixedUpdate();
            Routines.Resume(inStep: true, Clock.Step, Clock.Step, Arrivals);
            physics?.Step(quickly: draw is not null);
        }
        physics?.Show(Clock.StepFraction);
        Loop.Update();
        Routines.Resume(inStep: false, Clock.Delta, Clock.RealDelta, Arrivals);
        Tweens.Update(Clock.Delta, Clock.RealDelta, Arrivals);
        Clock.RunDelayed();
        Loop.LateUpdate();
        Audio.Update(seconds);
        if (Store.HasChanges) Calendar.Save(Store);
        if (draw is null) Store.Commit();
        else if (!Store.HasChanges) draw();
        else DrawAndSave(draw);
    }

    /// <summary>Writing a long record takes some milliseconds; while the frame is being drawn they cost nothing.</summary>
    void DrawAndSave(Action draw)
    {
        // On a thread of its own: where pictures are being made it would wait for its turn, and the frame with it.
        var saving = Task.Factory.StartNew(() =>
        {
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
        services.End();
        Calendar.Save(Store);
        Store.Dispose();
        SynchronizationContext.SetSynchronizationContext(outerContext);
        current = null;
    }
}

/// <summary>What a game is started with.</summary>
public sealed record HostSettings
{
    /// <summary>The machine's date, which its owner may put forward and back.</summary>
    public Func<DateTimeOffset> WallClock { get; init; } = () => DateTimeOffset.UtcNow;

    /// <summary>Time that only goes on, counted from when the machine was switched on.</summary>
    public Func<TimeSpan> Uptime { get; init; } = Calendar.MachineUptime;

    public TimeZoneInfo Zone { get; init; } = TimeZoneInfo.Local;

    /// <summary>Repeats the chance of another game; without one every game has its own.</summary>
    public int? Seed { get; init; }

    /// <summary>Where the player's state is saved; without one it lives in memory and goes with the game.</summary>
    public PreferenceStore? Store { get; init; }

    public UserFolders? Folders { get; init; }

    /// <inheritdoc cref="Host.IsTester"/>
    public bool IsTester { get; init; }

    /// <summary>What plays the sounds; without one the game is mute and knows none.</summary>
    public AudioPlayer? Audio { get; init; }

    /// <summary>The folder of shipped data; by default "content" next to the program or in a folder above it.</summary>
    public string ContentFolder { get => field ??= FindContent(); init; }

    static string FindContent()
    {
        for (var folder = new DirectoryInfo(AppContext.BaseDirectory); folder is not null; folder = folder.Parent)
            if (Path.Combine(folder.FullName, "content") is var content && Directory.Exists(content)) return content;
        throw new StartException($"The game's data is missing: there is no folder \"content\" in {AppContext.BaseDirectory} or above it.");
    }
}
