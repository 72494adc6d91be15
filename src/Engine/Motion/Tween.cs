namespace Tumbletray.Engine;

/// <summary>
/// A running movement. Start one with the methods of <see cref="Movement"/> (<c>card.ScaleTo(1, 0.3f, Ease.OutBack)</c>)
/// and add what it needs in the same line. It starts on the next frame, from where its target then is, and takes over
/// from an older tween of the same thing. It ends with its target. A handle to an ended tween does nothing.
/// </summary>
public readonly struct Tween
{
    readonly Tweens? system;
    readonly int slot, version;

    internal Tween(Tweens system, int slot, int version) => (this.system, this.slot, this.version) = (system, slot, version);

    public bool IsRunning => system is not null && system.Holds(slot, version);

    public Tween Delay(float seconds) => Change((ref Track track) => track.Delay = seconds);

    /// <summary>Repeats so many times in all, below 0 for ever; there and back again if wanted.</summary>
    public Tween Loop(int times = -1, bool back = false) => Change((ref Track track) => (track.Loops, track.Back) = (times, back));

    /// <summary>Takes the target value as a distance from where the movement starts.</summary>
    public Tween Relative() => Change((ref Track track) => track.Relative = true);

    /// <summary>Starts from a given value instead of where the target is.</summary>
    public Tween From(float value) => From(new Vector4(value));

    public Tween From(Vector4 value) => Change((ref Track track) => (track.Start, track.HasStart) = (value, true));

    /// <summary>Runs on though the game's time stands still or is scaled.</summary>
    public Tween Unscaled() => Change((ref Track track) => track.Unscaled = true);

    /// <summary>Called when the movement has come to its end, not when it is stopped before.</summary>
    public Tween Then(Action action) => Change((ref Track track) => track.Done += action);

    /// <summary>Called once in any case: at the end, when stopped, replaced or when the target is gone.</summary>
    public Tween Finally(Action action) => Change((ref Track track) => track.Over += action);

    /// <summary>Leaves the target where it is.</summary>
    public void Stop() => system?.Stop(slot, version);

    internal ref Track Track => ref system!.At(slot, version);

    internal void Adopt() => system!.Adopt(slot, version);

    internal delegate void Edit(ref Track track);

    Tween Change(Edit edit)
    {
        if (IsRunning) edit(ref Track);
        return this;
    }
}

/// <summary>The state of one tween.</summary>
struct Track
{
    internal object? Target;

    /// <summary>With whom the tween ends, when that isn't the target.</summary>
    internal Lifecycle? Owner;

    internal Channel Channel;
    internal Axes Axes;
    internal Ease Ease;
    internal Vector4 Start, End;
    internal float Duration, Delay, Time;
    internal int Loops, Version;

    /// <summary>How many were made before this one, and in which frame it began.</summary>
    internal long Number, BeganIn;

    internal bool Back, Relative, HasStart, Started, Unscaled, InSequence;
    internal Action? Done, Over;

    /// <summary>Whose tween it is.</summary>
    readonly internal object? Mover => Owner ?? Target;

    readonly internal bool IsOrphan => Mover is Lifecycle { IsDestroyed: true };

    readonly internal bool Moves(object target) => Target == target || Owner == target;

    readonly internal float Length => Loops < 0 ? float.PositiveInfinity : Duration * Loops;

    internal void Begin()
    {
        Started = true;
        var now = Channel.Get(Target!);
        if (!HasStart) Start = now;
        if (Relative) End += Start;
    }

    /// <summary>Puts the target where it belongs so many seconds after the start.</summary>
    internal readonly void Apply(float time)
    {
        float t = 1;
        if (Duration > 0)
        {
            float rounds = MathF.Max(time, 0) / Duration;
            if (Loops > 0) rounds = MathF.Min(rounds, Loops);
            int round = (int)rounds;
            t = rounds - round;
            if (t == 0 && round > 0 && round == Loops) (t, round) = (1, round - 1);
            if (Back && (round & 1) == 1) t = 1 - t;
        }
        var value = Start + (End - Start) * Ease.At(t);
        if (Axes != Axes.All)
        {
            var rest = Channel.Get(Target!);
            value = new((Axes & Axes.X) != 0 ? value.X : rest.X, (Axes & Axes.Y) != 0 ? value.Y : rest.Y,
                (Axes & Axes.Z) != 0 ? value.Z : rest.Z, (Axes & Axes.W) != 0 ? value.W : rest.W);
        }
        Channel.Set(Target!, value);
    }
}
