using System.Threading.Tasks;

namespace Tumbletray.Engine;

/// <summary>
/// What a routine waits for: <c>yield return 0.5f</c> seconds of game time, <c>Wait.Frame</c>, a condition, a tween,
/// work on another thread or another routine.
/// </summary>
public readonly struct Wait
{
    internal enum Kind : byte { Frame, Step, Seconds, RealSeconds, Condition, Inner }

    internal Kind WaitsFor { get; private init; }
    internal float Seconds { get; private init; }

    /// <summary>The condition or the inner routine to wait for; null for frames, steps and times.</summary>
    internal object? Target { get; private init; }

    public static Wait Frame => default;

    /// <summary>Waits until the next physics step.</summary>
    public static Wait Step => new() { WaitsFor = Kind.Step };

    public static Wait Real(float seconds) => new() { WaitsFor = Kind.RealSeconds, Seconds = seconds };

    public static Wait Until(Func<bool> condition) => new() { WaitsFor = Kind.Condition, Target = condition };

    public static Wait For(IEnumerator<Wait> routine) => new() { WaitsFor = Kind.Inner, Target = routine };

    public static Wait For(Tween tween) => Until(() => !tween.IsRunning);

    /// <summary>
    /// Waits until a task has ended, successfully or not. Read its result afterwards, which throws if it failed. For work on another
    /// thread, pass the task through <see cref="Host.TrackWork{T}"/> first.
    /// </summary>
    public static Wait For(Task task) => Until(() => task.IsCompleted);

    public static implicit operator Wait(float seconds) => new() { WaitsFor = Kind.Seconds, Seconds = seconds };
}

/// <summary>
/// Code that runs over several frames, written as an iterator and started with <see cref="Lifecycle.Run"/>. It pauses while its owner isn't
/// live, and while <see cref="PendingViews"/> hides the owner's view. It stops when the owner is destroyed.
/// </summary>
public sealed class Routine
{
    /// <summary>The routine's code, with the inner routines that it is waiting for on top.</summary>
    readonly Stack<IEnumerator<Wait>> iterators = new();
    Wait wait;
    float elapsed;

    internal Routine(Lifecycle owner, IEnumerator<Wait> iterator)
    {
        Owner = owner;
        iterators.Push(iterator);
    }

    internal Lifecycle Owner { get; }

    public bool HasEnded { get; private set; }

    public void Stop()
    {
        if (HasEnded) return;
        HasEnded = true;
        while (iterators.TryPop(out var iterator)) Guarded.Run("routine", iterator.Dispose);
    }

    internal void Resume(bool isPhysicsStep, float delta, float realDelta)
    {
        if (Owner.IsDestroyed) Stop();
        if (HasEnded || !Owner.IsLive || isPhysicsStep != (wait.WaitsFor == Wait.Kind.Step)) return;
        elapsed += wait.WaitsFor == Wait.Kind.RealSeconds ? realDelta : delta;
        try
        {
            if (wait.WaitsFor is Wait.Kind.Seconds or Wait.Kind.RealSeconds && elapsed < wait.Seconds) return;
            if (wait.Target is Func<bool> condition && !condition()) return;
            Advance();
        }
        catch (Exception e)
        {
            Log.Error("routine", $"A routine of {Owner} failed", e);
            Stop();
        }
    }

    internal void Advance()
    {
        while (!HasEnded && iterators.TryPeek(out var iterator))
        {
            if (!iterator.MoveNext())
            {
                // The code may have stopped its own routine.
                if (HasEnded) return;
                iterators.Pop().Dispose();
                continue;
            }
            wait = iterator.Current;
            elapsed = 0;
            if (wait.Target is not IEnumerator<Wait> inner) return;
            iterators.Push(inner);
        }
        HasEnded = true;
    }
}

/// <summary>Resumes all routines of a game, in the order in which they were started.</summary>
public sealed class Routines
{
    readonly List<Routine> routines = [];

    internal Routine Start(Lifecycle owner, IEnumerator<Wait> iterator)
    {
        var routine = new Routine(owner, iterator);
        routines.Add(routine);
        return routine;
    }

    internal void StopAll(Lifecycle owner)
    {
        // Stopping a routine may start another one.
        for (int i = 0, end = routines.Count; i < end; i++)
            if (routines[i].Owner == owner) routines[i].Stop();
    }

    internal void Resume(bool isPhysicsStep, float delta, float realDelta, PendingViews pendingViews)
    {
        for (int i = 0, end = routines.Count; i < end; i++)
            if (!pendingViews.IsHidden(routines[i].Owner)) routines[i].Resume(isPhysicsStep, delta, realDelta);
        if (!isPhysicsStep) routines.RemoveAll(static routine => routine.HasEnded);
    }
}
