namespace Tumbletray.Engine;

/// <summary>All running tweens. They are structs in an array that only grows, so that frames allocate no memory.</summary>
public sealed class Tweens
{
    TweenState[] states = new TweenState[256];
    readonly Stack<int> freeSlots = new();
    readonly List<Sequence> sequences = [];

    /// <summary>The number of slots that have ever been used, including those that are free again.</summary>
    int usedSlots;
    long createdCount, frame;

    public int Count => usedSlots - freeSlots.Count;

    internal Tween Start(object target, Channel channel, Vector4 end, float seconds, Ease ease, Axes axes = Axes.All)
    {
        if (!freeSlots.TryPop(out int slot))
        {
            slot = usedSlots++;
            if (slot == states.Length) Array.Resize(ref states, slot * 2);
        }
        ref var state = ref states[slot];
        state = new()
        {
            Target = target, Channel = channel, End = end, Duration = seconds, Ease = ease, Axes = axes, Loops = 1,
            Version = state.Version + 1, CreationNumber = createdCount++,
        };
        return new(this, slot, state.Version);
    }

    internal void Start(Sequence sequence) => sequences.Add(sequence);

    /// <summary>
    /// Stops all tweens of an object, without calling their <see cref="Tween.Then"/> actions. Sequences that animate it are stopped as a
    /// whole.
    /// </summary>
    public void StopAll(object target)
    {
        for (int i = 0; i < usedSlots; i++)
            if (states[i].Animates(target) && !states[i].IsInSequence) End(i);
        for (int i = sequences.Count - 1; i >= 0; i--)
            if (sequences[i].Animates(target)) sequences[i].Stop();
    }

    /// <summary>Advances all animations, except in views that <paramref name="pendingViews"/> still hides.</summary>
    internal void Update(float delta, float realDelta, PendingViews pendingViews)
    {
        frame++;
        for (int i = 0, end = usedSlots; i < end; i++)
        {
            if (states[i].Target is null || states[i].IsInSequence || pendingViews.IsHidden(states[i].BoundObject)) continue;
            Advance(i, states[i].IsUnscaled ? realDelta : delta);
        }
        for (int i = 0, end = sequences.Count; i < end; i++)
            if (!pendingViews.IsHidden(sequences[i].BoundObject)) Advance(sequences[i], sequences[i].IsUnscaled ? realDelta : delta);
        sequences.RemoveAll(static sequence => sequence.HasEnded);
    }

    static void Advance(Sequence sequence, float delta)
    {
        try
        {
            sequence.Advance(delta);
        }
        catch (Exception e)
        {
            Log.Error("sequence", "A sequence failed and ends here", e);
            sequence.Stop();
        }
    }

    void Advance(int slot, float delta)
    {
        ref var state = ref states[slot];
        if (state.IsBoundObjectDestroyed)
        {
            End(slot);
            return;
        }
        bool isFirstFrame = state.Time == 0;
        state.Time += delta;
        bool isDelayed = state.Time < state.Delay;
        // A delayed tween takes its start value at once. Otherwise, what grows from nothing would be visible before.
        if (isDelayed && !(isFirstFrame && state.HasStartValue)) return;
        int version = state.Version;
        object? boundObject = state.BoundObject;
        try
        {
            if (!isDelayed && !state.HasStarted)
            {
                state.Begin();
                state.StartFrame = frame;
                ReplaceOthers(slot);
            }
            // A callback of the replaced tween may have stopped this one, or started so many that the array was reallocated.
            if (!IsCurrent(slot, version)) return;
            state = ref states[slot];
            state.Apply(state.Time - state.Delay);
        }
        catch (Exception e)
        {
            Log.Error("tween", $"{boundObject} can't be moved", e);
            Stop(slot, version);
            return;
        }
        // The target's setter may also have stopped this tween, or caused the array to be reallocated.
        state = ref states[slot];
        if (IsCurrent(slot, version) && state.Time - state.Delay >= state.Length) End(slot, complete: true);
    }

    /// <summary>
    /// Ends the other tweens of the same property. The one that begins later wins; if both begin in the same frame, the one that was
    /// created later.
    /// </summary>
    void ReplaceOthers(int slot)
    {
        var state = states[slot];
        if (state.Channel == Channel.Progress) return;
        for (int i = 0; i < usedSlots; i++)
        {
            ref var other = ref states[i];
            bool isSameProperty = other.Target == state.Target && other.Channel == state.Channel && (other.Axes & state.Axes) != 0;
            if (i == slot || !isSameProperty || !other.HasStarted || other.IsInSequence) continue;
            if (other.StartFrame == frame && other.CreationNumber > state.CreationNumber)
            {
                End(slot);
                return;
            }
            End(i);
        }
    }

    void End(int slot, bool complete = false)
    {
        ref var state = ref states[slot];
        Action? onDone = state.OnDone, onEnded = state.OnEnded;
        state = new() { Version = state.Version };
        freeSlots.Push(slot);
        if (complete && onDone is not null) Guarded.Run("tween", onDone);
        if (onEnded is not null) Guarded.Run("tween", onEnded);
    }

    internal bool IsCurrent(int slot, int version) => states[slot].Version == version && states[slot].Target is not null;

    internal ref TweenState GetState(int slot, int version)
    {
        if (!IsCurrent(slot, version)) throw new InvalidOperationException("This tween has ended.");
        return ref states[slot];
    }

    /// <summary>Hands the tween over to a sequence, which moves and ends it from now on.</summary>
    internal void MoveToSequence(int slot, int version) => GetState(slot, version).IsInSequence = true;

    internal void Stop(int slot, int version)
    {
        if (IsCurrent(slot, version)) End(slot);
    }
}
