namespace Tumbletray.Engine;

/// <summary>
/// A timeline of tweens and calls: <c>new Sequence().Append(…).Join(…).Call(…)</c>. It starts by itself with the next update of the tweens.
/// A tween that is added belongs to the sequence; its delay moves it along the timeline.
/// </summary>
public sealed class Sequence
{
    sealed class Entry(float at, Tween tween, Action? call)
    {
        internal float At => at;
        internal Tween Tween => tween;
        internal Action? Call => call;
        internal bool Passed;
    }

    readonly List<Entry> entries = [];
    float time, length, lastStart;
    int loops = 1;
    bool back, returning;
    Ease ease = Ease.Linear;
    Action? done, over;

    public Sequence() => Host.Current.Tweens.Start(this);

    public bool IsOver { get; private set; }

    public bool IsPaused { get; set; }

    internal bool IsUnscaled { get; private set; }

    public float Length => length;

    /// <summary>Adds a tween after everything so far.</summary>
    public Sequence Append(Tween tween) => Insert(length, tween);

    /// <summary>Adds a tween that starts together with the last one.</summary>
    public Sequence Join(Tween tween) => Insert(lastStart, tween);

    public Sequence Insert(float at, Tween tween)
    {
        if (!tween.IsRunning) return this;
        ref var track = ref tween.Track;
        if (track.Loops < 0) throw new ArgumentException("An endless tween has no place in a sequence.");
        tween.Adopt();
        lastStart = at;
        return Put(new(at + track.Delay, tween, null), track.Length);
    }

    /// <summary>Adds a call after everything so far.</summary>
    public Sequence Call(Action action) => Call(length, action);

    public Sequence Call(float at, Action action) => Put(new(at, default, action), 0);

    public Sequence Wait(float seconds)
    {
        length += seconds;
        return this;
    }

    /// <summary>
    /// Plays the sequence <paramref name="times"/> times in all, or endlessly if that is negative. With <paramref name="back"/> every
    /// second round runs backwards, without the calls.
    /// </summary>
    public Sequence Loop(int times = -1, bool back = false)
    {
        (loops, this.back) = (times, back);
        return this;
    }

    /// <summary>Applies an easing to the whole timeline, in addition to those of its tweens.</summary>
    public Sequence Eased(Ease ease)
    {
        this.ease = ease;
        return this;
    }

    public Sequence Unscaled()
    {
        IsUnscaled = true;
        return this;
    }

    public Sequence Then(Action action)
    {
        done += action;
        return this;
    }

    /// <summary>Adds a call that comes exactly once, when the sequence has finished or is stopped.</summary>
    public Sequence Finally(Action action)
    {
        over += action;
        return this;
    }

    /// <summary>Stops the sequence and leaves everything where it is.</summary>
    public void Stop() => End(complete: false);

    /// <summary>Stops the sequence and returns everything to where it began.</summary>
    public void Undo()
    {
        Return(0);
        Stop();
    }

    Sequence Put(Entry entry, float duration)
    {
        int place = entries.Count;
        while (place > 0 && entries[place - 1].At > entry.At) place--;
        entries.Insert(place, entry);
        length = MathF.Max(length, entry.At + duration);
        return this;
    }

    /// <summary>The object that the sequence animates; null if none of its tweens is left.</summary>
    internal object? Mover
    {
        get
        {
            foreach (var entry in entries)
                if (entry.Tween.IsRunning) return entry.Tween.Track.Mover;
            return null;
        }
    }

    internal bool Moves(object target)
    {
        foreach (var entry in entries)
            if (entry.Tween.IsRunning && entry.Tween.Track.Moves(target)) return true;
        return false;
    }

    internal void Advance(float delta)
    {
        if (IsOver || IsPaused) return;
        time += delta;
        while (!IsOver)
        {
            // Beyond the end, so that a rounding error can't keep the last tween from finishing.
            float reached = time < length ? length * ease.At(time / length) : float.MaxValue;
            if (returning) Return(MathF.Max(length - reached, 0));
            else Play(reached);
            if (IsOver || time < length) return;
            if (loops > 0 && --loops == 0 || length <= 0)
            {
                End(complete: true);
                return;
            }
            time -= length;
            if (back) returning = !returning;
            else Return(0);
        }
    }

    void Play(float time)
    {
        for (int i = 0; i < entries.Count && !IsOver; i++)
        {
            var entry = entries[i];
            if (entry.At > time) break;
            if (entry.Passed) continue;
            if (entry.Call is { } call)
            {
                entry.Passed = true;
                Guarded.Run("sequence", call);
            }
            else if (entry.Tween.IsRunning) Move(entry, time - entry.At);
        }
    }

    static void Move(Entry entry, float at)
    {
        ref var track = ref entry.Tween.Track;
        if (track.IsOrphan)
        {
            entry.Tween.Stop();
            return;
        }
        if (!track.Started) track.Begin();
        entry.Passed = at >= track.Length;
        var finished = entry.Passed ? track.Done : null;
        track.Apply(at);
        if (finished is not null) Guarded.Run("sequence", finished);
    }

    /// <summary>Returns everything to its state at an earlier time.</summary>
    void Return(float time)
    {
        for (int i = entries.Count - 1; i >= 0; i--)
        {
            var entry = entries[i];
            entry.Passed = false;
            if (!entry.Tween.IsRunning) continue;
            ref var track = ref entry.Tween.Track;
            // A tween that had finished by then isn't applied, because a later one may have moved the same object on.
            if (track.Started && time - entry.At < track.Length) track.Apply(MathF.Max(time - entry.At, 0));
        }
    }

    void End(bool complete)
    {
        if (IsOver) return;
        IsOver = true;
        foreach (var entry in entries) entry.Tween.Stop();
        if (complete && done is not null) Guarded.Run("sequence", done);
        if (over is not null) Guarded.Run("sequence", over);
    }
}
