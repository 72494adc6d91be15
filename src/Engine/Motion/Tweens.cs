namespace Tumbletray.Engine;

/// <summary>All running tweens. They are structs in an array that only grows, so that frames allocate no memory.</summary>
public sealed class Tweens
{
    Track[] tracks = new Track[256];
    readonly Stack<int> free = new();
    readonly List<Sequence> sequences = [];
    int used;
    long made, frame;

    public int Count => used - free.Count;

    internal Tween Start(object target, Channel channel, Vector4 end, float seconds, Ease ease, Axes axes = Axes.All)
    {
        if (!free.TryPop(out int slot))
        {
            slot = used++;
            if (slot == tracks.Length) Array.Resize(ref tracks, slot * 2);
        }
        ref var track = ref tracks[slot];
        track = new()
        {
            Target = target, Channel = channel, End = end, Duration = seconds, Ease = ease, Axes = axes, Loops = 1,
            Version = track.Version + 1, Number = made++,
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
        for (int i = 0; i < used; i++)
            if (tracks[i].Moves(target) && !tracks[i].InSequence) End(i);
        for (int i = sequences.Count - 1; i >= 0; i--)
            if (i < sequences.Count && sequences[i].Moves(target)) sequences[i].Stop();
    }

    internal void Update(float delta, float realDelta, Arrivals arrivals)
    {
        frame++;
        for (int i = 0, end = used; i < end; i++)
        {
            if (tracks[i].Target is null || tracks[i].InSequence || arrivals.Holds(tracks[i].Mover)) continue;
            Advance(i, tracks[i].Unscaled ? realDelta : delta);
        }
        for (int i = 0, end = sequences.Count; i < end; i++)
            if (!arrivals.Holds(sequences[i].Mover)) Advance(sequences[i], sequences[i].IsUnscaled ? realDelta : delta);
        sequences.RemoveAll(static sequence => sequence.IsOver);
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
        ref var track = ref tracks[slot];
        if (track.IsOrphan)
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
            if (!track.Started)
            {
                track.Begin();
                track.BeganIn = frame;
                Replace(slot);
            }
            // A callback of the replaced tween may have stopped this one, or started so many that the array was reallocated.
            if (!Holds(slot, version)) return;
            track = ref tracks[slot];
            track.Apply(track.Time - track.Delay);
        }
        catch (Exception e)
        {
            Log.Error("tween", $"{target} can't be moved", e);
            Stop(slot, version);
            return;
        }
        // The target's setter may have done the same.
        track = ref tracks[slot];
        if (Holds(slot, version) && track.Time - track.Delay >= track.Length) End(slot, complete: true);
    }

    /// <summary>
    /// Ends the other tweens of the same property. The one that begins later wins; if both begin in the same frame, the one that was
    /// created later.
    /// </summary>
    void Replace(int slot)
    {
        var (target, channel, axes, number) = (tracks[slot].Target, tracks[slot].Channel, tracks[slot].Axes, tracks[slot].Number);
        if (channel == Channel.Progress) return;
        for (int i = 0; i < used; i++)
        {
            ref var other = ref tracks[i];
            if (i == slot || other.Target != target || other.Channel != channel || !other.Started || other.InSequence || (other.Axes & axes) == 0) continue;
            if (other.BeganIn == frame && other.Number > number)
            {
                End(slot);
                return;
            }
            End(i);
        }
    }

    void End(int slot, bool complete = false)
    {
        ref var track = ref tracks[slot];
        var (done, over) = (track.Done, track.Over);
        track = new() { Version = track.Version };
        free.Push(slot);
        if (complete && done is not null) Guarded.Run("tween", done);
        if (over is not null) Guarded.Run("tween", over);
    }

    internal bool Holds(int slot, int version) => tracks[slot].Version == version && tracks[slot].Target is not null;

    internal ref Track At(int slot, int version)
    {
        if (!Holds(slot, version)) throw new InvalidOperationException("This tween has ended.");
        return ref tracks[slot];
    }

    /// <summary>Hands the tween over to a sequence, which moves and ends it from now on.</summary>
    internal void Adopt(int slot, int version) => At(slot, version).InSequence = true;

    internal void Stop(int slot, int version)
    {
        if (Holds(slot, version)) End(slot);
    }
}
