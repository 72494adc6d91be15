namespace Tumbletray.Engine;

/// <summary>
/// An animation of several parts of a figure, such as a nod or a lid that opens. Parts are nodes, found by their names. Each track
/// animates one part along or around one axis. Its keys are pairs of a time and the difference from the rest pose at that time, or for
/// <see cref="Scale"/> the factor:
/// <code>new Clip(1.2f).Turn("tail", Vector3.UnitY, (0.3f, 25), (0.9f, -25), (1.2f, 0)).Event(0.3f, "swish")</code>
/// A part starts from its rest pose, and stays as it is after its last key. <see cref="ClipPlayer"/> plays clips.
/// </summary>
public sealed class Clip(float seconds)
{
    internal enum Kind { Move, Turn, Scale }

    internal readonly record struct Track(string Part, Kind Kind, Vector3 Axis, (float Time, float Amount)[] Keys);

    readonly List<Track> tracks = [];
    readonly List<(float Time, string Name)> events = [];

    public float Seconds => seconds;

    /// <summary>Whether the clip repeats until another one is played.</summary>
    public bool Loops { get; init; }

    /// <summary>The easing from one key to the next.</summary>
    public Ease Ease { get; init; } = Ease.InOutSine;

    internal IReadOnlyList<Track> Tracks => tracks;

    internal IReadOnlyList<(float Time, string Name)> Events => events;

    public Clip Move(string part, Vector3 direction, params (float Time, float Distance)[] keys) => Add(part, Kind.Move, direction, keys);

    /// <summary>Rotates a part around an axis, by degrees.</summary>
    public Clip Turn(string part, Vector3 axis, params (float Time, float Degrees)[] keys) => Add(part, Kind.Turn, axis, keys);

    /// <summary>Scales a part by factors. An axis of 0 keeps its size; a negative one shrinks when the others grow.</summary>
    public Clip Scale(string part, Vector3 axes, params (float Time, float Factor)[] keys) => Add(part, Kind.Scale, axes, keys);

    /// <summary>Raises <see cref="ClipPlayer.EventReached"/> at this time of the clip.</summary>
    public Clip Event(float time, string name)
    {
        events.Add((time, name));
        events.Sort(static (a, b) => a.Time.CompareTo(b.Time));
        return this;
    }

    Clip Add(string part, Kind kind, Vector3 axis, (float, float)[] keys)
    {
        tracks.Add(new(part, kind, axis, keys));
        return this;
    }

    internal float ValueAt(in Track track, float time)
    {
        float lastTime = 0, lastValue = track.Kind == Kind.Scale ? 1 : 0;
        foreach (var (keyTime, value) in track.Keys)
        {
            if (time < keyTime) return lastValue + (value - lastValue) * Ease.Apply((time - lastTime) / (keyTime - lastTime));
            lastTime = keyTime;
            lastValue = value;
        }
        return lastValue;
    }
}
