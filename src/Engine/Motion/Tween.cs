namespace Tumbletray.Engine;

/// <summary>
/// A running animation. Start one with the methods of <see cref="Movement"/> (<c>card.ScaleTo(1, 0.3f, Ease.OutBack)</c>) and add options
/// in the same line. It begins with the next update of the tweens, at the value that its target has then, and replaces an older tween of
/// the same property. It ends when its target is destroyed. A handle to an ended tween does nothing.
/// </summary>
public readonly struct Tween
{
    readonly Tweens? tweens;
    readonly int slot, version;

    internal Tween(Tweens tweens, int slot, int version)
    {
        this.tweens = tweens;
        this.slot = slot;
        this.version = version;
    }

    public bool IsRunning => tweens is not null && tweens.IsCurrent(slot, version);

    public Tween Delay(float seconds) => Change((ref TweenState state) => state.Delay = seconds);

    /// <summary>
    /// Plays the tween <paramref name="times"/> times in all, or endlessly if that is negative. With <paramref name="pingPong"/> every
    /// second loop runs backwards.
    /// </summary>
    public Tween Loop(int times = -1, bool pingPong = false) => Change((ref TweenState state) =>
    {
        state.Loops = times;
        state.IsPingPong = pingPong;
    });

    /// <summary>Makes the end value relative to the start value.</summary>
    public Tween Relative() => Change((ref TweenState state) => state.IsRelative = true);

    /// <summary>Starts from a given value instead of the target's present one. The target takes it at once, even if the tween is delayed.</summary>
    public Tween From(float value) => From(new Vector4(value));

    public Tween From(Vector2 value) => From(new Vector4(value, 0, 0));

    public Tween From(Vector3 value) => From(new Vector4(value, 0));

    public Tween From(Vector4 value) => Change((ref TweenState state) =>
    {
        state.Start = value;
        state.HasStartValue = true;
    });

    /// <summary>Uses real time, so that the tween continues while the game is paused or slowed down.</summary>
    public Tween Unscaled() => Change((ref TweenState state) => state.IsUnscaled = true);

    /// <summary>Adds a call for when the tween has finished, but not when it is stopped before.</summary>
    public Tween Then(Action action) => Change((ref TweenState state) => state.OnDone += action);

    /// <summary>Adds a call that comes exactly once: when the tween finishes, is stopped or replaced, or loses its target.</summary>
    public Tween Finally(Action action) => Change((ref TweenState state) => state.OnEnded += action);

    /// <summary>Stops the tween and leaves the target where it is.</summary>
    public void Stop() => tweens?.Stop(slot, version);

    internal ref TweenState State => ref tweens!.GetState(slot, version);

    internal void MoveToSequence() => tweens!.MoveToSequence(slot, version);

    internal delegate void Edit(ref TweenState state);

    Tween Change(Edit edit)
    {
        if (IsRunning) edit(ref State);
        return this;
    }
}

struct TweenState
{
    internal object? Target;

    /// <summary>The object with which the tween ends, if that isn't the target.</summary>
    internal Lifecycle? Owner;

    internal Channel Channel;
    internal Axes Axes;
    internal Ease Ease;
    internal Vector4 Start, End;

    /// <summary>The seconds that one loop takes.</summary>
    internal float Duration;
    internal float Delay;

    /// <summary>The seconds since the tween was started, delay included.</summary>
    internal float Time;

    /// <summary>How often the tween is played; endlessly if negative.</summary>
    internal int Loops;

    /// <summary>The number of tweens that this slot has held, by which a handle recognises whether its own tween is still there.</summary>
    internal int Version;

    /// <summary>The number of tweens created before this one, and the frame in which it began.</summary>
    internal long CreationNumber, StartFrame;

    internal bool IsPingPong, IsRelative, HasStartValue, HasStarted, IsUnscaled, IsInSequence;

    /// <summary>Called only if the tween finishes.</summary>
    internal Action? OnDone;

    /// <summary>Called when the tween finishes or is stopped.</summary>
    internal Action? OnEnded;

    /// <summary>The object with which the tween pauses and ends.</summary>
    readonly internal object? BoundObject => Owner ?? Target;

    readonly internal bool IsBoundObjectDestroyed => BoundObject is Lifecycle { IsDestroyed: true };

    readonly internal bool Animates(object target) => Target == target || Owner == target;

    /// <summary>The seconds that all loops take together.</summary>
    readonly internal float Length => Loops < 0 ? float.PositiveInfinity : Duration * Loops;

    internal void Begin()
    {
        HasStarted = true;
        var current = Channel.Get(Target!);
        if (!HasStartValue) Start = current;
        if (IsRelative) End += Start;
    }

    /// <summary>Sets the target to its value at a time, in seconds, after the start.</summary>
    internal readonly void Apply(float time)
    {
        var value = Start + (End - Start) * Ease.Apply(ProgressAt(time));
        if (Axes != Axes.All)
        {
            var current = Channel.Get(Target!);
            value = new((Axes & Axes.X) != 0 ? value.X : current.X, (Axes & Axes.Y) != 0 ? value.Y : current.Y,
                (Axes & Axes.Z) != 0 ? value.Z : current.Z, (Axes & Axes.W) != 0 ? value.W : current.W);
        }
        Channel.Set(Target!, value);
    }

    /// <summary>Returns the progress within the present loop, from 0 to 1.</summary>
    readonly float ProgressAt(float time)
    {
        if (Duration <= 0) return time < 0 ? 0 : 1;
        float loops = MathF.Max(time, 0) / Duration;
        if (Loops > 0) loops = MathF.Min(loops, Loops);
        int loop = (int)loops;
        float progress = loops - loop;
        if (progress == 0 && loop > 0 && loop == Loops)
        {
            // The end of the last loop isn't the beginning of another one.
            progress = 1;
            loop--;
        }
        bool isBackwards = IsPingPong && loop % 2 == 1;
        return isBackwards ? 1 - progress : progress;
    }
}
