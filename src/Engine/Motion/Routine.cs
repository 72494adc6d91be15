using System.Threading.Tasks;

namespace Tumbletray.Engine;

/// <summary>
/// What a routine waits for: <c>yield return 0.5f</c> seconds of game time, <c>Wait.Frame</c>, a condition, a tween,
/// work on another thread or another routine.
/// </summary>
public readonly struct Wait
{
    internal enum Kind : byte { Frame, Step, Seconds, RealSeconds, Condition, Inner }

    internal Kind What { get; private init; }
    internal float Time { get; private init; }
    internal object? With { get; private init; }

    public static Wait Frame => default;

    /// <summary>Waits until the next physics step.</summary>
    public static Wait Step => new() { What = Kind.Step };

    public static Wait Real(float seconds) => new() { What = Kind.RealSeconds, Time = seconds };

    public static Wait Until(Func<bool> condition) => new() { What = Kind.Condition, With = condition };

    public static Wait For(IEnumerator<Wait> routine) => new() { What = Kind.Inner, With = routine };

    public static Wait For(Tween tween) => Until(() => !tween.IsRunning);

    /// <summary>
    /// Waits until a task has ended, successfully or not. Read its result afterwards, which throws if it failed. For work on another
    /// thread, pass the task through <see cref="Host.Expect{T}"/> first.
    /// </summary>
    public static Wait For(Task work) => Until(() => work.IsCompleted);

    public static implicit operator Wait(float seconds) => new() { What = Kind.Seconds, Time = seconds };
}

/// <summary>
/// Code that runs over several frames, written as an iterator and started with <see cref="Lifecycle.Run"/>. It pauses while its owner isn't
/// live and stops when the owner is destroyed.
/// </summary>
public sealed class Routine
{
    readonly Stack<IEnumerator<Wait>> steps = new();
    Wait wait;
    float waited;

    internal Routine(Lifecycle owner, IEnumerator<Wait> steps)
    {
        Owner = owner;
        this.steps.Push(steps);
    }

    internal Lifecycle Owner { get; }

    public bool IsOver { get; private set; }

    public void Stop()
    {
        if (IsOver) return;
        IsOver = true;
        while (steps.TryPop(out var step)) Guarded.Run("routine", step.Dispose);
    }

    internal void Resume(bool inStep, float delta, float realDelta)
    {
        if (Owner.IsDestroyed) Stop();
        if (IsOver || !Owner.IsLive || inStep != (wait.What == Wait.Kind.Step)) return;
        waited += wait.What == Wait.Kind.RealSeconds ? realDelta : delta;
        try
        {
            if (wait.What is Wait.Kind.Seconds or Wait.Kind.RealSeconds && waited < wait.Time) return;
            if (wait.With is Func<bool> condition && !condition()) return;
            Go();
        }
        catch (Exception e)
        {
            Log.Error("routine", $"A routine of {Owner} failed", e);
            Stop();
        }
    }

    internal void Go()
    {
        while (!IsOver && steps.TryPeek(out var step))
        {
            if (!step.MoveNext())
            {
                if (IsOver) return;
                steps.Pop().Dispose();
                continue;
            }
            (wait, waited) = (step.Current, 0);
            if (wait.With is not IEnumerator<Wait> inner) return;
            steps.Push(inner);
        }
        IsOver = true;
    }
}

/// <summary>Resumes all routines of a game, in the order in which they were started.</summary>
public sealed class Routines
{
    readonly List<Routine> routines = [];

    internal Routine Start(Lifecycle owner, IEnumerator<Wait> steps)
    {
        var routine = new Routine(owner, steps);
        routines.Add(routine);
        return routine;
    }

    internal void StopAll(Lifecycle owner)
    {
        // Stopping a routine may start another one.
        for (int i = 0, end = routines.Count; i < end; i++)
            if (routines[i].Owner == owner) routines[i].Stop();
    }

    internal void Resume(bool inStep, float delta, float realDelta, Arrivals arrivals)
    {
        for (int i = 0, end = routines.Count; i < end; i++)
            if (!arrivals.Holds(routines[i].Owner)) routines[i].Resume(inStep, delta, realDelta);
        if (!inStep) routines.RemoveAll(static routine => routine.IsOver);
    }
}
