namespace Tumbletray.Game;

/// <summary>
/// A point that an object passes on its way to the tray, in camera space. The delay is the seconds for which the object resists before it
/// is torn away.
/// </summary>
public readonly record struct Detour(Vector3 Through, float Delay);

/// <summary>
/// Moves an object of the tray: in an arc into its slot, then slot by slot when its place in the row changes. Each move ends before the
/// next one begins, so a change only affects where it goes next.
/// </summary>
sealed class MatchModeSeqController(MatchModel thing, GameCheckItems tray, Detour? detour)
{
    /// <summary>How far the object is lifted toward the viewer at once, and how much larger it looks with each unit of that.</summary>
    const float Lift = 3.9f, Nearness = 0.1f;

    const float Bow = 1.37f, Speed = 15.7f, SwellTime = 0.2f;
    const float HopTime = 0.06f, HopHeight = 0.23f;

    readonly Node node = thing.Node;
    readonly Vector3 size = thing.Size * GameCheckItems.Scale;
    Routine? moves;
    int standsAt;

    /// <summary>Whether the object stands on its slot.</summary>
    public bool IsAtRest { get; private set; }

    /// <summary>Seconds to wait before the next hop, so that a row moves like a wave.</summary>
    public float Delay { get; set; }

    public void Start() => moves = thing.Run(Play());

    public void Stop() => moves?.Stop();

    IEnumerator<Wait> Play()
    {
        if (detour is { } way)
        {
            yield return Wait.For(node.ShakePosition(new(0.06f, 0.06f, 0), way.Delay, swings: 30, fade: false));
            yield return Wait.For(PulledTo(way.Through));
            yield return 0.12f;
        }
        standsAt = thing.CurIndex;
        yield return Wait.For(Fly());
        tray.Landed(standsAt);
        Squash();
        if (!tray.IsCleaing(thing)) yield return Wait.For(Bounce());
        while (true)
        {
            IsAtRest = standsAt == thing.CurIndex;
            if (IsAtRest)
            {
                // The row moves when the window changes its shape.
                var place = tray.PlaceOf(standsAt);
                if (node.Position != place) node.Position = place;
                yield return Wait.Frame;
                continue;
            }
            if (Delay > 0) yield return Delay;
            Delay = 0;
            standsAt += Math.Sign(thing.CurIndex - standsAt);
            yield return Wait.For(node.JumpTo(tray.PlaceOf(standsAt), HopHeight, HopTime));
        }
    }

    Tween Fly()
    {
        var end = tray.PlaceOf(standsAt);
        var start = node.Position with { Z = end.Z - Lift };
        var over = new Vector3((start.X + end.X) / 2, start.Y + Bow, start.Z - Bow / 2);
        var (turn, taken) = (node.Rotation, node.Scale);
        return node.Count(0, 1, (over - end).Length() / (Speed * tray.ModelFlySpeed), t =>
        {
            // The object leaves the board without delay and gets faster until it lands.
            node.Position = Curve.Bow(start, over, end, float.Lerp(Ease.InSine.At(t), t, 0.35f));
            node.Rotation = Quaternion.Slerp(turn, MatchModel.Facing, t);
            var near = taken * (1 + Nearness * (end.Z - node.Position.Z));
            node.Scale = t < SwellTime
                ? Vector3.Lerp(taken, near, t / SwellTime)
                : Vector3.Lerp(near, size, Ease.InOutSine.At((t - SwellTime) / (1 - SwellTime)));
        });
    }

    /// <summary>Tears the object out of the heap: slowly at first, then ever faster.</summary>
    Tween PulledTo(Vector3 end)
    {
        var start = node.Position with { Z = end.Z };
        var over = Vector3.Lerp(start, end, 0.3f) + new Vector3(0, 0.9f, -1);
        var (turn, taken) = (node.Rotation, node.Scale);
        return node.Count(0, 1, 0.36f, t =>
        {
            node.Position = Curve.Bow(start, over, end, t);
            node.Rotation = Quaternion.Slerp(turn, MatchModel.Facing, t);
            node.Scale = Vector3.Lerp(taken, 1.1f * size, t);
        }, Ease.InQuad);
    }

    void Squash()
    {
        node.Scale = size * new Vector3(1.2f, 0.74f, 1.2f);
        node.ScaleTo(size, 0.2f, Ease.OutBack);
    }

    Tween Bounce()
    {
        var place = node.Position;
        return node.Count(0, 1, 0.2f, t => node.Position = place - Vector3.UnitY * (0.12f * MathF.Sin(t * MathF.Tau) * (1 - t)));
    }
}
