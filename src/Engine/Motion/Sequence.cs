namespace Tumbletray.Engine;

/// <summary>
/// Tweens and calls on one time line, played as a whole: <c>new Sequence().Append(…).Join(…).Call(…)</c>. It runs from
/// the next frame on. A tween given to a sequence belongs to it; its delay shifts its place on the line.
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

    /// <summary>Behind everything so far.</summary>
    public Sequence Append(Tween tween) => Insert(length, tween);

    /// <summary>Together with the one added last.</summary>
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

    /// <summary>Calls at the end of everything so far.</summary>
    public Sequence Call(Action action) => Call(length, action);

    public Sequence Call(float at, Action action) => Put(new(at, default, action), 0);

    public Sequence Wait(float seconds)
    {
        length += seconds;
        return this;
    }

    /// <summary>Repeats so many times in all, below 0 for ever; there and back again if wanted, with calls on the way there only.</summary>
    public Sequence Loop(int times = -1, bool back = false)
    {
        (loops, this.back) = (times, back);
        return this;
    }

    /// <summary>Bends the time of the whole line; its tweens keep their own eases besides.</summary>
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

    /// <summary>Called once in any case, at the end or when stopped.</summary>
    public Sequence Finally(Action action)
    {
        over += action;
        return this;
    }

    /// <summary>Leaves everything where it is.</summary>
    public void Stop() => End(complete: false);

    /// <summary>Stops and takes everything back to where it began.</summary>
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

    /// <summary>Whose tweens it plays, if there are any left.</summary>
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
            // Beyond the end, so that no rounding keeps the last tween from being through.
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

    /// <summary>Takes everything back to where it was at an earlier time.</summary>
    void Return(float time)
    {
        for (int i = entries.Count - 1; i >= 0; i--)
        {
            var entry = entries[i];
            entry.Passed = false;
            if (!entry.Tween.IsRunning) continue;
            ref var track = ref entry.Tween.Track;
            // What was over by then stays: something later may have moved the same thing on.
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
