namespace Tumbletray.Engine;

/// <summary>
/// Plays named clips with the parts below its node. A clip that begins takes over from the one before; what it doesn't move
/// stands at rest.
/// </summary>
public sealed class Puppet(IReadOnlyDictionary<string, Clip> clips) : Component
{
    readonly record struct Pose(Node Part, Vector3 Position, Vector3 Angles, Vector3 Scale);

    readonly Dictionary<string, Pose> atRest = [];
    Clip? clip;
    Action? done;
    float time, told;

    /// <summary>Counts what was played: whoever hears of an event may start something else.</summary>
    int round;

    /// <summary>The clip that is being played; null while the puppet rests.</summary>
    public string? Playing { get; private set; }

    public float Speed { get; set; } = 1;

    public bool IsPaused { get; set; }

    /// <summary>A moment that a clip has named has come.</summary>
    public event Action<string>? Happened;

    /// <param name="done">Called when the clip has come to its end, not when another one takes over.</param>
    public void Play(string name, Action? done = null)
    {
        Rest();
        if (!clips.TryGetValue(name, out clip))
        {
            Log.Error("puppet", $"{Node} has no clip called \"{name}\"");
            done?.Invoke();
            return;
        }
        (Playing, this.done, time, told) = (name, done, 0, -1);
        Show(clip);
    }

    /// <summary>Puts every part back to where it belongs.</summary>
    public void Rest()
    {
        round++;
        (clip, Playing, done) = (null, null, null);
        PutToRest();
    }

    protected override void OnUpdate()
    {
        if (clip is not { } playing || IsPaused) return;
        int played = round;
        time += Host.Current.Clock.Delta * Speed;
        TellEvents(playing);
        while (round == played && playing.Loops && time >= playing.Seconds)
        {
            (time, told) = (time - playing.Seconds, -1);
            TellEvents(playing);
        }
        if (round != played) return;
        Show(playing);
        if (time < playing.Seconds) return;
        var ended = done;
        (clip, Playing, done) = (null, null, null);
        ended?.Invoke();
    }

    void TellEvents(Clip playing)
    {
        int played = round;
        foreach (var (at, name) in playing.Events)
        {
            if (at <= told || at > time) continue;
            Happened?.Invoke(name);
            if (round != played) return;
        }
        told = time;
    }

    void Show(Clip playing)
    {
        PutToRest();
        foreach (var track in playing.Tracks)
        {
            if (PartOf(track.Part) is not { } part) continue;
            float amount = playing.AmountOf(track, time);
            switch (track.Kind)
            {
                case Clip.Kind.Move: part.Position += track.Way * amount; break;
                case Clip.Kind.Turn: part.Angles += track.Way * amount; break;
                case Clip.Kind.Scale: part.Scale *= Vector3.One + track.Way * (amount - 1); break;
            }
        }
    }

    void PutToRest()
    {
        foreach (var (part, position, angles, scale) in atRest.Values) (part.Position, part.Angles, part.Scale) = (position, angles, scale);
    }

    Node? PartOf(string name)
    {
        if (atRest.TryGetValue(name, out var known)) return known.Part;
        if (Node.GetBelow<Node>().FirstOrDefault(node => node.Name == name) is not { } part)
        {
            Log.Warning("puppet", $"{Node} has no part called \"{name}\"");
            return null;
        }
        atRest.Add(name, new(part, part.Position, part.Angles, part.Scale));
        return part;
    }
}
