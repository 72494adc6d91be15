namespace Tumbletray.Engine;

/// <summary>
/// Plays named clips, which animate the nodes below its own. A new clip can replace another at any time, and the pose of the old one fades
/// out. Parts that a clip doesn't move stay in their rest pose.
/// </summary>
public sealed class Puppet(IReadOnlyDictionary<string, Clip> clips) : Component
{
    /// <summary>The seconds in which the pose of the last clip fades out.</summary>
    const float TakeOver = 0.15f;

    readonly Dictionary<string, Part> parts = [];
    readonly Queue<(string Name, Action? Done)> waiting = new();
    Clip? clip;
    Action? done;
    float time, told, played;

    /// <summary>Changes with every start and stop, which shows whether a listener has played something else.</summary>
    int round;

    /// <summary>The name of the clip that is playing; null if there is none.</summary>
    public string? Playing { get; private set; }

    public float Speed { get; set; } = 1;

    public bool IsPaused { get; set; }

    /// <summary>Raised with the name of an event when the clip reaches it.</summary>
    public event Action<string>? Happened;

    /// <param name="done">Called when the clip has finished, or at once if there is no such clip, but not when another clip replaces
    /// it.</param>
    public void Play(string name, Action? done = null)
    {
        waiting.Clear();
        Begin(name, done);
    }

    /// <summary>Plays a clip after the present one and those already queued. A looping clip finishes its round first.</summary>
    public void PlayNext(string name, Action? done = null)
    {
        waiting.Enqueue((name, done));
        GoOn();
    }

    /// <summary>Stops and returns every part to its rest pose.</summary>
    public void Rest()
    {
        waiting.Clear();
        Stop();
        foreach (var part in parts.Values) part.Rest();
    }

    void Begin(string name, Action? done)
    {
        Stop();
        if (!clips.TryGetValue(name, out var next))
        {
            Log.Error("puppet", $"{Node} has no clip called \"{name}\"");
            done?.Invoke();
            return;
        }
        foreach (var part in parts.Values) part.LeaveOff();
        (clip, Playing, this.done, time, told, played) = (next, name, done, 0, -1, 0);
        Show(next);
    }

    void Stop()
    {
        round++;
        (clip, Playing, done) = (null, null, null);
    }

    protected override void OnUpdate()
    {
        if (clip is not { } playing || IsPaused) return;
        int started = round;
        float delta = Node.Delta * Speed;
        (time, played) = (time + delta, played + delta);
        TellEvents(playing);
        while (round == started && playing.Loops && waiting.Count == 0 && time >= playing.Seconds)
        {
            (time, told) = (time - playing.Seconds, -1);
            TellEvents(playing);
        }
        if (round != started) return;
        Show(playing);
        if (time < playing.Seconds) return;
        var ended = done;
        Stop();
        if (ended is not null) Guarded.Run("puppet", ended);
        GoOn();
    }

    void GoOn()
    {
        while (clip is null && waiting.TryDequeue(out var next)) Begin(next.Name, next.Done);
    }

    void TellEvents(Clip playing)
    {
        int started = round;
        foreach (var (at, name) in playing.Events)
        {
            if (at <= told || at > time) continue;
            Happened?.Invoke(name);
            if (round != started) return;
        }
        told = time;
    }

    void Show(Clip playing)
    {
        float left = MathF.Max(1 - played / TakeOver, 0);
        foreach (var part in parts.Values) part.Rest(left * left);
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

    Node? PartOf(string name)
    {
        if (parts.TryGetValue(name, out var known)) return known.Node;
        if (Node.GetBelow<Node>().FirstOrDefault(node => node.Name == name) is not { } part)
        {
            Log.Warning("puppet", $"{Node} has no part called \"{name}\"");
            return null;
        }
        parts.Add(name, new(part));
        return part;
    }

    /// <summary>A part, its rest pose, and how far from it the last clip left the part.</summary>
    sealed class Part(Node node)
    {
        readonly Vector3 position = node.Position, angles = node.Angles, scale = node.Scale;
        Vector3 moved, turned, grown;

        public Node Node => node;

        public void LeaveOff() => (moved, turned, grown) = (node.Position - position, node.Angles - angles, node.Scale - scale);

        /// <param name="left">The fraction of the last clip's pose that is still visible, from 1 to 0.</param>
        public void Rest(float left = 0) =>
            (node.Position, node.Angles, node.Scale) = (position + moved * left, angles + turned * left, scale + grown * left);
    }
}
