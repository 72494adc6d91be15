using System.Threading;

namespace Tumbletray.Engine;

/// <summary>
/// One running game: its tree, its time and everything that lives for as long as it runs. The thread that made it is
/// the game's main thread and finds it in <see cref="Current"/>; several games can run on several threads.
/// Whoever drives it (the window or a test) calls <see cref="Frame"/> again and again.
/// </summary>
public sealed class Host : IDisposable
{
    [ThreadStatic] static Host? current;

    PhysicsWorld? physics;

    readonly SynchronizationContext? outerContext = SynchronizationContext.Current;

    public Host(HostSettings settings)
    {
        if (current is not null) throw new InvalidOperationException("A game is running on this thread already.");
        current = this;
        SynchronizationContext.SetSynchronizationContext(MainThread);
        Clock = new(settings.WallClock);
        World = new("World");
        Screen = World.Add(new RectNode("Screen") { Size = new(1080, 2160), Scale = new Vector3(1 / RectNode.UnitsPerWorld) });
        Input = new(Screen);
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
            Screen.Refresh();
        }
    } = "en";

    public Clock Clock { get; }

    public MainThread MainThread { get; } = new();

    /// <summary>The top of the tree.</summary>
    public Node World { get; }

    /// <summary>The interface: 1080 units wide, its centre at the world's origin.</summary>
    public RectNode Screen { get; }

    public Input Input { get; }

    public PhysicsWorld Physics => physics ??= new();

    public Tweens Tweens { get; } = new();

    public Routines Routines { get; } = new();

    internal HookTable Loop { get; } = new();

    /// <summary>One round of the game; <paramref name="seconds"/> is the time since the last one.</summary>
    public void Frame(float seconds)
    {
        Clock.Advance(seconds);
        MainThread.Run();
        Input.Update();
        Loop.Start();
        while (Clock.TakeStep())
        {
            Loop.FixedUpdate();
            Routines.Resume(inStep: true, Clock.Step, Clock.Step);
            physics?.Step();
        }
        physics?.Show(Clock.StepFraction);
        Loop.Update();
        Routines.Resume(inStep: false, Clock.Delta, Clock.RealDelta);
        Tweens.Update(Clock.Delta, Clock.RealDelta);
        Clock.RunDelayed();
        Loop.LateUpdate();
    }

    public void Dispose()
    {
        World.Destroy();
        physics?.Dispose();
        SynchronizationContext.SetSynchronizationContext(outerContext);
        current = null;
    }
}

/// <summary>What a game is started with.</summary>
public sealed record HostSettings
{
    public Func<DateTimeOffset> WallClock { get; init; } = () => DateTimeOffset.Now;
}
