namespace Tumbletray.Engine;

/// <summary>All running tweens. They are structs in an array that only grows, so that frames allocate no memory.</summary>
public sealed class Tweens
{
    TweenState[] states = new TweenState[256];
    readonly Stack<int> freeSlots = new();
    readonly List<Sequence> sequences = [];
    int usedSlots;
    long created, frame;

    public int Count => usedSlots - freeSlots.Count;

    internal Tween Start(object target, Channel channel, Vector4 end, float seconds, Ease ease, Axes axes = Axes.All)
    {
        if (!freeSlots.TryPop(out int slot))
        {
            slot = usedSlots++;
            if (slot == states.Length) Array.Resize(ref states, slot * 2);
        }
        ref var track = ref states[slot];
        track = new()
        {
            Target = target, Channel = channel, End = end, Duration = seconds, Ease = ease, Axes = axes, Loops = 1,
            Version = track.Version + 1, CreationNumber = created++,
        };
        return new(this, slot, track.Version);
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
            if (i < sequences.Count && sequences[i].Animates(target)) sequences[i].Stop();
    }

    internal void Update(float delta, float realDelta, PendingViews arrivals)
    {
        frame++;
        for (int i = 0, end = usedSlots; i < end; i++)
        {
            if (states[i].Target is null || states[i].IsInSequence || arrivals.IsHidden(states[i].BoundObject)) continue;
            Advance(i, states[i].IsUnscaled ? realDelta : delta);
        }
        for (int i = 0, end = sequences.Count; i < end; i++)
            if (!arrivals.IsHidden(sequences[i].BoundObject)) Advance(sequences[i], sequences[i].IsUnscaled ? realDelta : delta);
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
        ref var track = ref states[slot];
        if (track.IsBoundObjectDestroyed)
        {
            End(slot);
            return;
        }
        track.Time += delta;
        if (track.Time < track.Delay) return;
        int version = track.Version;
        object? target = track.Owner ?? track.Target;
        try
        {
            if (!track.HasStarted)
            {
                track.Begin();
                track.StartFrame = frame;
                Replace(slot);
            }
            // A callback of the replaced tween may have stopped this one, or started so many that the array was reallocated.
            if (!IsCurrent(slot, version)) return;
            track = ref states[slot];
            track.Apply(track.Time - track.Delay);
        }
        catch (Exception e)
        {
            Log.Error("tween", $"{target} can't be moved", e);
            Stop(slot, version);
            return;
        }
        // The target's setter may have done the same.
        track = ref states[slot];
        if (IsCurrent(slot, version) && track.Time - track.Delay >= track.Length) End(slot, complete: true);
    }

    /// <summary>
    /// Ends the other tweens of the same property. The one that begins later wins; if both begin in the same frame, the one that was
    /// created later.
    /// </summary>
    void Replace(int slot)
    {
        var (target, channel, axes, number) = (states[slot].Target, states[slot].Channel, states[slot].Axes, states[slot].CreationNumber);
        if (channel == Channel.Progress) return;
        for (int i = 0; i < usedSlots; i++)
        {
            ref var other = ref states[i];
            if (i == slot || other.Target != target || other.Channel != channel || !other.HasStarted || other.IsInSequence || (other.Axes & axes) == 0) continue;
            if (other.StartFrame == frame && other.CreationNumber > number)
            {
                End(slot);
                return;
            }
            End(i);
        }
    }

    void End(int slot, bool complete = false)
    {
        ref var track = ref states[slot];
        var (onDone, onEnded) = (track.OnDone, track.OnEnded);
        track = new() { Version = track.Version };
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
