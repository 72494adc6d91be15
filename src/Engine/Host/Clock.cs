namespace Tumbletray.Engine;

/// <summary>
/// The time of play. <see cref="Host.Frame"/> moves it on; nothing else reads the system's clocks. What waits for hours
/// or days goes by the <see cref="Calendar"/>.
/// </summary>
public sealed class Clock
{
    /// <summary>Seconds between two physics steps.</summary>
    public const float Step = 0.02f;

    /// <summary>A frame never counts for more than this, however long the machine slept.</summary>
    const float LongestFrame = 0.1f;

    readonly PriorityQueue<Action, (double, long)> delayed = new();
    float unspent;
    long order;

    /// <summary>Game seconds since the start; stands still while <see cref="Scale"/> is 0.</summary>
    public double Now { get; private set; }

    /// <summary>Seconds of play since the start, not scaled.</summary>
    public double RealNow { get; private set; }

    public float Delta { get; private set; }

    public float RealDelta { get; private set; }

    public float Scale { get; set; } = 1;

    public long FrameCount { get; private set; }

    /// <summary>How far the time is between the last physics step and the next, 0 to 1.</summary>
    public float StepFraction => unspent / Step;

    /// <summary>Calls back after some seconds of game time.</summary>
    public void After(float seconds, Action action) => delayed.Enqueue(action, (Now + seconds, order++));

    internal void Advance(float seconds)
    {
        RealDelta = Math.Clamp(seconds, 0, LongestFrame);
        Delta = RealDelta * Scale;
        Now += Delta;
        RealNow += RealDelta;
        unspent += Delta;
        FrameCount++;
    }

    internal bool TakeStep()
    {
        if (unspent < Step) return false;
        unspent -= Step;
        return true;
    }

    internal void RunDelayed()
    {
        while (delayed.TryPeek(out var action, out var due) && due.Item1 <= Now)
        {
            delayed.Dequeue();
            Guarded.Run("clock", action);
        }
    }
}
