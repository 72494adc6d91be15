namespace Tumbletray.Game;

/// <summary>
/// Moves a thing in the tray: in a bow into its slot, then slot by slot after its place in the row. One move follows the
/// other, so that whatever happens meanwhile only changes where it goes next. All places are seen from the board's eye.
/// </summary>
sealed class MatchModeSeqController(MatchModel thing, GameCheckItems tray)
{
    const float Lift = 3.9f, Bow = 1.37f, Speed = 15.7f, Nearness = 0.1f, ScaleTime = 0.2f;
    const float HopTime = 0.06f, HopHeight = 0.23f;

    int standsAt = -1;
    Routine? moves;

    /// <summary>It has come down in the tray.</summary>
    public bool IsFishedAni { get; private set; }

    public bool IsAtRest { get; private set; }

    /// <summary>How long it waits before the next hop, so that a row moves like a wave.</summary>
    public float Delay { get; set; }

    public void Start() => moves = thing.Run(Play());

    public void Stop() => moves?.Stop();

    IEnumerator<Wait> Play()
    {
        standsAt = thing.CurIndex;
        yield return Wait.For(Fly());
        IsFishedAni = true;
        tray.Landed(thing);
        yield return Wait.For(Bounce());
        while (true)
        {
            IsAtRest = standsAt == thing.CurIndex;
            if (IsAtRest)
            {
                yield return Wait.Frame;
                continue;
            }
            if (Delay > 0) yield return Delay;
            Delay = 0;
            standsAt += Math.Sign(thing.CurIndex - standsAt);
            yield return Wait.For(Hop());
        }
    }

    Tween Fly()
    {
        var node = thing.Node;
        var end = tray.PlaceOf(standsAt);
        var start = node.Position with { Z = end.Z - Lift };
        var over = new Vector3((start.X + end.X) / 2, start.Y + Bow, start.Z - Bow / 2);
        var (turn, facing) = (node.Rotation, GameCheckItems.Facing);
        Vector3 size = node.Scale, small = thing.Size * GameCheckItems.Scale;
        return node.Count(0, 1, (over - end).Length() / Speed, t =>
        {
            node.Position = Curve.Bow(start, over, end, Ease.InSine.At(t));
            node.Rotation = Quaternion.Slerp(turn, facing, t);
            var near = size * (1 + Nearness * (end.Z - node.Position.Z));
            node.Scale = t < ScaleTime ? Vector3.Lerp(size, near, t / ScaleTime) : Vector3.Lerp(near, small, (t - ScaleTime) / (1 - ScaleTime));
        });
    }

    Tween Bounce()
    {
        var node = thing.Node;
        var place = tray.PlaceOf(standsAt);
        return node.Count(0, 1, 0.2f, t => node.Position = place + new Vector3(0, -0.1f * MathF.Sin(t * MathF.PI * 2) * (1 - t), 0));
    }

    Tween Hop() => thing.Node.JumpTo(tray.PlaceOf(standsAt), HopHeight, HopTime);
}
