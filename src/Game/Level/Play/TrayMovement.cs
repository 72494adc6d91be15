namespace Tumbletray.Game;

/// <summary>
/// A point that an object passes on its way to the tray, in camera space. The delay is the seconds for which the object resists before it
/// is torn away.
/// </summary>
public readonly record struct Detour(Vector3 Position, float Delay);

/// <summary>
/// Moves an object of the tray: in an arc into its slot, then slot by slot when its place in the row changes. Each move ends before the
/// next one begins, so a change only affects where it goes next.
/// </summary>
sealed class MatchModeSeqController(BoardObject boardObject, TrayDisplay tray, Detour? detour) // alias TrayMovement
{
    /// <summary>How far in front of the tray the object's flight begins, and how much larger the object looks with each unit.</summary>
    const float Lift = 3.9f, GrowthPerUnit = 0.1f;

    const float ArcHeight = 1.37f, Speed = 15.7f;

    /// <summary>The part of the flight in which the object grows to its lifted size.</summary>
    const float SwellFraction = 0.2f;

    const float HopSeconds = 0.06f, HopHeight = 0.23f;

    readonly Node node = boardObject.Node;
    readonly Vector3 traySize = boardObject.Size * TrayDisplay.Scale;
    Routine? routine;
    int currentSlot;

    /// <summary>Whether the object stands on its slot.</summary>
    public bool IsAtRest { get; private set; }

    /// <summary>Seconds to wait before the next hop, so that a row moves like a wave.</summary>
    public float Delay { get; set; }

    public void Start() => routine = boardObject.Run(Animate());

    public void Stop() => routine?.Stop();

    IEnumerator<Wait> Animate()
    {
        if (detour is { } detourPoint)
        {
            yield return Wait.For(node.ShakePosition(new(0.06f, 0.06f, 0), detourPoint.Delay, swingsPerSecond: 30, fade: false));
            yield return Wait.For(PullTo(detourPoint.Position));
            yield return 0.12f;
        }
        currentSlot = boardObject.SlotIndex;
        yield return Wait.For(FlyToSlot());
        tray.OnLanded(currentSlot);
        Squash();
        if (!tray.IsInSet(boardObject)) yield return Wait.For(Bounce());
        while (true)
        {
            IsAtRest = currentSlot == boardObject.SlotIndex;
            if (IsAtRest)
            {
                // The row moves when the window changes its shape.
                var position = tray.PositionOf(currentSlot);
                if (node.Position != position) node.Position = position;
                yield return Wait.Frame;
                continue;
            }
            if (Delay > 0) yield return Delay;
            Delay = 0;
            currentSlot += Math.Sign(boardObject.SlotIndex - currentSlot);
            yield return Wait.For(node.JumpTo(tray.PositionOf(currentSlot), HopHeight, HopSeconds));
        }
    }

    Tween FlyToSlot()
    {
        var end = tray.PositionOf(currentSlot);
        var start = node.Position with { Z = end.Z - Lift };
        var control = new Vector3((start.X + end.X) / 2, start.Y + ArcHeight, start.Z - ArcHeight / 2);
        var startRotation = node.Rotation;
        var startScale = node.Scale;
        return node.TweenNumber(0, 1, (control - end).Length() / (Speed * LevelFeel.Instance.FlightSpeed), t =>
        {
            // The object leaves the board without delay and gets faster until it lands.
            node.Position = Curve.QuadraticBezier(start, control, end, float.Lerp(Ease.InSine.Apply(t), t, 0.35f));
            node.Rotation = Quaternion.Slerp(startRotation, BoardObject.Facing, t);
            var liftedScale = startScale * (1 + GrowthPerUnit * (end.Z - node.Position.Z));
            node.Scale = t < SwellFraction
                ? Vector3.Lerp(startScale, liftedScale, t / SwellFraction)
                : Vector3.Lerp(liftedScale, traySize, Ease.InOutSine.Apply((t - SwellFraction) / (1 - SwellFraction)));
        });
    }

    /// <summary>Tears the object out of the heap: slowly at first, then ever faster.</summary>
    Tween PullTo(Vector3 end)
    {
        var start = node.Position with { Z = end.Z };
        var control = Vector3.Lerp(start, end, 0.3f) + new Vector3(0, 0.9f, -1);
        var startRotation = node.Rotation;
        var startScale = node.Scale;
        return node.TweenNumber(0, 1, 0.36f, t =>
        {
            node.Position = Curve.QuadraticBezier(start, control, end, t);
            node.Rotation = Quaternion.Slerp(startRotation, BoardObject.Facing, t);
            node.Scale = Vector3.Lerp(startScale, 1.1f * traySize, t);
        }, Ease.InQuad);
    }

    void Squash()
    {
        node.Scale = traySize * new Vector3(1.2f, 0.74f, 1.2f);
        node.ScaleTo(traySize, 0.2f, Ease.OutBack);
    }

    Tween Bounce()
    {
        var position = node.Position;
        return node.TweenNumber(0, 1, 0.2f, t => node.Position = position - Vector3.UnitY * (0.12f * MathF.Sin(t * MathF.Tau) * (1 - t)));
    }
}
