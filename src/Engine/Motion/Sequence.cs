namespace Tumbletray.Engine;

/// <summary>
/// A timeline of tweens and calls: <c>new Sequence().Append(…).Join(…).Call(…)</c>. It starts by itself with the next update of the tweens.
/// A tween that is added belongs to the sequence; its delay moves it along the timeline.
/// </summary>
public sealed class Sequence
{
    sealed class Entry(float time, Tween tween, Action? callback)
    {
        internal float Time => time;
        internal Tween Tween => tween;
        internal Action? Callback => callback;
        internal bool HasFinished;
    }

    readonly List<Entry> entries = [];
    float time, length, lastStart;
    int loopsLeft = 1;
    bool isPingPong, isReversed;
    Ease ease = Ease.Linear;

    /// <summary>Called only if the sequence finishes.</summary>
    Action? onDone;

    /// <summary>Called when the sequence finishes or is stopped.</summary>
    Action? onEnded;

    public Sequence() => Host.Current.Tweens.Start(this);

    public bool HasEnded { get; private set; }

    public bool IsPaused { get; set; }

    internal bool IsUnscaled { get; private set; }

    public float Length => length;

    /// <summary>Adds a tween after everything so far.</summary>
    public Sequence Append(Tween tween) => Insert(length, tween);

    /// <summary>Adds a tween that starts together with the last one.</summary>
    public Sequence Join(Tween tween) => Insert(lastStart, tween);

    public Sequence Insert(float start, Tween tween)
    {
        if (!tween.IsRunning) return this;
        ref var state = ref tween.State;
        if (state.Loops < 0) throw new ArgumentException("An endless tween has no place in a sequence.");
        tween.MoveToSequence();
        lastStart = start;
        return AddEntry(new(start + state.Delay, tween, callback: null), state.Length);
    }

    /// <summary>Adds a call after everything so far.</summary>
    public Sequence Call(Action action) => Call(length, action);

    public Sequence Call(float start, Action action) => AddEntry(new(start, tween: default, action), seconds: 0);

    public Sequence Wait(float seconds)
    {
        length += seconds;
        return this;
    }

    /// <summary>
    /// Plays the sequence <paramref name="times"/> times in all, or endlessly if that is negative. With <paramref name="pingPong"/> every
    /// second loop runs backwards, without the calls.
    /// </summary>
    public Sequence Loop(int times = -1, bool pingPong = false)
    {
        loopsLeft = times;
        isPingPong = pingPong;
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
        onDone += action;
        return this;
    }

    /// <summary>Adds a call that comes exactly once, when the sequence has finished or is stopped.</summary>
    public Sequence Finally(Action action)
    {
        onEnded += action;
        return this;
    }

    /// <summary>Stops the sequence and leaves everything where it is.</summary>
    public void Stop() => End(complete: false);

    /// <summary>Stops the sequence and returns everything to where it began.</summary>
    public void Undo()
    {
        RewindTo(0);
        Stop();
    }

    Sequence AddEntry(Entry entry, float seconds)
    {
        int index = entries.Count;
        while (index > 0 && entries[index - 1].Time > entry.Time) index--;
        entries.Insert(index, entry);
        length = MathF.Max(length, entry.Time + seconds);
        return this;
    }

    /// <summary>The object with which the sequence pauses; null if none of its tweens is left.</summary>
    internal object? BoundObject
    {
        get
        {
            foreach (var entry in entries)
                if (entry.Tween.IsRunning) return entry.Tween.State.BoundObject;
            return null;
        }
    }

    internal bool Animates(object target)
    {
        foreach (var entry in entries)
            if (entry.Tween.IsRunning && entry.Tween.State.Animates(target)) return true;
        return false;
    }

    internal void Advance(float delta)
    {
        if (HasEnded || IsPaused) return;
        time += delta;
        while (!HasEnded)
        {
            // At the end, a time far beyond it makes sure that the last tween finishes in spite of rounding errors.
            float easedTime = time < length ? length * ease.Apply(time / length) : float.MaxValue;
            if (isReversed) RewindTo(MathF.Max(length - easedTime, 0));
            else PlayTo(easedTime);
            if (HasEnded || time < length) return;
            bool wasLastLoop = loopsLeft == 1;
            if (loopsLeft > 0) loopsLeft--;
            // A sequence without a length can't repeat, because this method would never end.
            if (wasLastLoop || length <= 0)
            {
                End(complete: true);
                return;
            }
            time -= length;
            if (isPingPong) isReversed = !isReversed;
            else RewindTo(0);
        }
    }

    void PlayTo(float time)
    {
        for (int i = 0; i < entries.Count && !HasEnded; i++)
        {
            var entry = entries[i];
            if (entry.Time > time) break;
            if (entry.HasFinished) continue;
            if (entry.Callback is { } callback)
            {
                entry.HasFinished = true;
                Guarded.Run("sequence", callback);
            }
            else if (entry.Tween.IsRunning) ApplyTween(entry, time - entry.Time);
        }
    }

    static void ApplyTween(Entry entry, float time)
    {
        ref var state = ref entry.Tween.State;
        if (state.IsBoundObjectDestroyed)
        {
            entry.Tween.Stop();
            return;
        }
        if (!state.HasStarted) state.Begin();
        entry.HasFinished = time >= state.Length;
        // This is read first, because applying a value can run code that ends the tween.
        var callback = entry.HasFinished ? state.OnDone : null;
        state.Apply(time);
        if (callback is not null) Guarded.Run("sequence", callback);
    }

    /// <summary>Returns everything to its state at an earlier time.</summary>
    void RewindTo(float time)
    {
        for (int i = entries.Count - 1; i >= 0; i--)
        {
            var entry = entries[i];
            entry.HasFinished = false;
            if (!entry.Tween.IsRunning) continue;
            ref var state = ref entry.Tween.State;
            // A tween that had finished by then isn't applied, because a later one may have moved the same object on.
            if (state.HasStarted && time - entry.Time < state.Length) state.Apply(MathF.Max(time - entry.Time, 0));
        }
    }

    void End(bool complete)
    {
        if (HasEnded) return;
        HasEnded = true;
        foreach (var entry in entries) entry.Tween.Stop();
        if (complete && onDone is not null) Guarded.Run("sequence", onDone);
        if (onEnded is not null) Guarded.Run("sequence", onEnded);
    }
}
