namespace Tumbletray.Engine;

/// <summary>
/// Plays named clips, which animate the nodes below its own. A new clip can replace another at any time, and the pose of the old one fades
/// out. Parts that a clip doesn't move stay in their rest pose.
/// </summary>
public sealed class ClipPlayer(IReadOnlyDictionary<string, Clip> clips) : Component
{
    /// <summary>The seconds in which the pose of the last clip fades out.</summary>
    const float FadeSeconds = 0.15f;

    readonly Dictionary<string, Part> parts = [];
    readonly Queue<(string Name, Action? OnDone)> queue = new();
    Clip? clip;
    Action? onDone;

    /// <summary>The time in the clip, and the seconds since it was started, which go on when the clip repeats.</summary>
    float time, sinceStart;

    /// <summary>The time in the clip up to which its events have been raised. It starts at -1, because an event can be at 0.</summary>
    float eventsRaisedUntil;

    /// <summary>Changes with every start and stop, which shows whether a listener has played something else.</summary>
    int version;

    /// <summary>The name of the clip that is playing; null if there is none.</summary>
    public string? CurrentClip { get; private set; }

    public float Speed { get; set; } = 1;

    public bool IsPaused { get; set; }

    /// <summary>Raised with the name of an event when the clip reaches it.</summary>
    public event Action<string>? EventReached;

    /// <param name="onDone">Called when the clip has finished, or at once if there is no such clip, but not when another clip replaces
    /// it.</param>
    public void Play(string name, Action? onDone = null)
    {
        queue.Clear();
        StartClip(name, onDone);
    }

    /// <summary>Plays a clip after the present one and those already queued. A looping clip first plays to its end.</summary>
    public void PlayNext(string name, Action? onDone = null)
    {
        queue.Enqueue((name, onDone));
        PlayQueued();
    }

    /// <summary>Stops and returns every part to its rest pose.</summary>
    public void ResetPose()
    {
        queue.Clear();
        Stop();
        foreach (var part in parts.Values) part.ApplyRestPose();
    }

    void StartClip(string name, Action? onDone)
    {
        Stop();
        if (!clips.TryGetValue(name, out var next))
        {
            Log.Error("clip", $"{Node} has no clip called \"{name}\"");
            onDone?.Invoke();
            return;
        }
        foreach (var part in parts.Values) part.RememberPose();
        clip = next;
        CurrentClip = name;
        this.onDone = onDone;
        time = 0;
        eventsRaisedUntil = -1;
        sinceStart = 0;
        ApplyPose(next);
    }

    void Stop()
    {
        version++;
        clip = null;
        CurrentClip = null;
        onDone = null;
    }

    protected override void OnUpdate()
    {
        if (clip is not { } playing || IsPaused) return;
        float delta = Node.Delta * Speed;
        time += delta;
        sinceStart += delta;
        if (!RaiseEvents(playing)) return;
        while (playing.Loops && queue.Count == 0 && time >= playing.Seconds)
        {
            time -= playing.Seconds;
            eventsRaisedUntil = -1;
            if (!RaiseEvents(playing)) return;
        }
        ApplyPose(playing);
        if (time < playing.Seconds) return;
        var callback = onDone;
        Stop();
        if (callback is not null) Guarded.Run("clip", callback);
        PlayQueued();
    }

    void PlayQueued()
    {
        while (clip is null && queue.TryDequeue(out var next)) StartClip(next.Name, next.OnDone);
    }

    /// <summary>Raises the events up to the present time. Returns false if a listener has stopped or replaced the clip.</summary>
    bool RaiseEvents(Clip playing)
    {
        int versionBefore = version;
        foreach (var (eventTime, name) in playing.Events)
        {
            if (eventTime <= eventsRaisedUntil || eventTime > time) continue;
            EventReached?.Invoke(name);
            if (version != versionBefore) return false;
        }
        eventsRaisedUntil = time;
        return true;
    }

    void ApplyPose(Clip playing)
    {
        float remaining = MathF.Max(1 - sinceStart / FadeSeconds, 0);
        foreach (var part in parts.Values) part.ApplyRestPose(remaining * remaining);
        foreach (var track in playing.Tracks)
        {
            if (FindPart(track.Part) is not { } part) continue;
            float amount = playing.ValueAt(track, time);
            switch (track.Kind)
            {
                case Clip.Kind.Move: part.Position += track.Axis * amount; break;
                case Clip.Kind.Turn: part.Angles += track.Axis * amount; break;
                case Clip.Kind.Scale: part.Scale *= Vector3.One + track.Axis * (amount - 1); break;
            }
        }
    }

    Node? FindPart(string name)
    {
        if (parts.TryGetValue(name, out var known)) return known.Node;
        if (Node.Descendants<Node>().FirstOrDefault(node => node.Name == name) is not { } part)
        {
            Log.Warning("clip", $"{Node} has no part called \"{name}\"");
            return null;
        }
        parts.Add(name, new(part));
        return part;
    }

    /// <summary>A part, its rest pose, and how far from it the last clip left the part.</summary>
    sealed class Part(Node node)
    {
        readonly Vector3 position = node.Position, angles = node.Angles, scale = node.Scale;
        Vector3 lastMove, lastTurn, lastGrowth;

        public Node Node => node;

        public void RememberPose()
        {
            lastMove = node.Position - position;
            lastTurn = node.Angles - angles;
            lastGrowth = node.Scale - scale;
        }

        /// <param name="remaining">The fraction of the last clip's pose that is still visible, from 1 to 0.</param>
        public void ApplyRestPose(float remaining = 0)
        {
            node.Position = position + lastMove * remaining;
            node.Angles = angles + lastTurn * remaining;
            node.Scale = scale + lastGrowth * remaining;
        }
    }
}
