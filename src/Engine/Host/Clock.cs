namespace Tumbletray.Engine;

/// <summary>
/// Game time, advanced by <see cref="Host.RunFrame"/>. For anything that lasts hours or days use the <see cref="Calendar"/>.
/// </summary>
public sealed class Clock
{
    /// <summary>The seconds between two physics steps.</summary>
    public const float Step = 0.02f;

    /// <summary>The longest time, in seconds, by which one frame advances the game, however long the machine slept.</summary>
    const float LongestFrame = 0.1f;

    readonly PriorityQueue<Action, (double Time, long Order)> delayed = new();
    float stepRemainder;

    /// <summary>The number of delayed actions so far. Those that are due at the same time run in the order of their calls.</summary>
    long order;

    /// <summary>Game time since the start, in seconds. It stands still while <see cref="Scale"/> is 0.</summary>
    public double Now { get; private set; }

    /// <summary>Unscaled time since the start, in seconds.</summary>
    public double RealNow { get; private set; }

    /// <summary>The game time, in seconds, that has passed since the last frame.</summary>
    public float Delta { get; private set; }

    /// <summary>The unscaled time, in seconds, that has passed since the last frame.</summary>
    public float RealDelta { get; private set; }

    /// <summary>The speed of game time: 1 is normal, 0 pauses the game.</summary>
    public float Scale { get; set; } = 1;

    public long FrameCount { get; private set; }

    /// <summary>How far game time has moved from the last physics step to the next, from 0 to 1.</summary>
    public float StepFraction => stepRemainder / Step;

    /// <summary>Calls <paramref name="action"/> after a delay in seconds of game time.</summary>
    public void After(float seconds, Action action) => delayed.Enqueue(action, (Now + seconds, order++));

    internal void Advance(float seconds)
    {
        RealDelta = Math.Clamp(seconds, 0, LongestFrame);
        Delta = RealDelta * Scale;
        Now += Delta;
        RealNow += RealDelta;
        stepRemainder += Delta;
        FrameCount++;
    }

    internal bool TryTakeStep()
    {
        if (stepRemainder < Step) return false;
        stepRemainder -= Step;
        return true;
    }

    internal void RunDelayed()
    {
        while (delayed.TryPeek(out var action, out var due) && due.Time <= Now)
        {
            delayed.Dequeue();
            Guarded.Run("clock", action);
        }
    }
}
