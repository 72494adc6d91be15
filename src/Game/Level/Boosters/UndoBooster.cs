/*
 * Takes one object out of the tray at once, then animates its way back to the board. Use relies on
 * RefusalTextId having been null, and starts Shoot on the object itself. Shoot pulls the object to
 * the button, releases it along a curve and drops it at its old place. The flag isAiming links the
 * two: it refuses further use until the release.
 */
namespace Tumbletray.Game;

/// <summary>Shoots the last object in the tray back to where it was.</summary>
sealed class UndoBooster(RunningLevel level) : LevelBooster(level)
{
    const string NothingToUndo = "ID565", Busy = TextId.NotRightNow;

    /// <summary>Seconds in which the button gives way like a slingshot, and in which the object flies.</summary>
    const float AimSeconds = 0.24f, FlightSeconds = 0.38f;

    bool isAiming;

    public override string? RefusalTextId
    {
        get
        {
            // Only the aiming blocks the booster; once the object flies, the next undo is allowed.
            if (isAiming) return Busy;
            return Level.Tray.SingleCount == 0 ? NothingToUndo : null;
        }
    }

    public override void Use(RectNode button)
    {
        var boardObject = Level.TakeBack(count: 1)[0];
        isAiming = true;
        SoundManager.Instance.PlaySound("Slingshot2.mp3");
        boardObject.Run(Shoot(boardObject, button));
    }

    IEnumerator<Wait> Shoot(BoardObject boardObject, RectNode button)
    {
        var node = boardObject.Node;
        // Created before the try block so that finally can end it, but silent until the release.
        var trail = Effects.AddOverlay(new LightTrail(ParticleEffects.Trail, playsAtOnce: false) { Scale = new(1.7f) });
        try
        {
            node.MoveTo(Effects.PositionOf(button) + new Vector3(0, 0.15f, 4), AimSeconds, Ease.OutBack);
            node.ScaleTo(boardObject.Size * 0.75f, AimSeconds);
            button.ScaleTo(new Vector3(1.12f, 0.78f, 1), AimSeconds);
            yield return AimSeconds;
            LetGo();
            trail.Begin();
            Vector3 start = node.Position, end = Effects.PositionOf(boardObject.DropBackPoint) with { Z = start.Z };
            // The curve passes halfway to this point: at t = 0.5 it is 0.4 to the side, 0.8 up and
            // 1 in depth off the straight line.
            var control = (start + end) / 2 + new Vector3(start.X > end.X ? -0.8f : 0.8f, 1.6f, -2);
            yield return Wait.For(node.TweenNumber(0, 1, FlightSeconds, t =>
            {
                node.Position = Curve.QuadraticBezier(start, control, end, t);
                node.Angles += new Vector3(0, 0, 16);
                // Continues from the 0.75 reached while aiming, swells to 1.475 at t = 0.5 and
                // lands at exactly 1, the object's normal size.
                node.Scale = boardObject.Size * (0.75f + 0.6f * MathF.Sin(t * MathF.PI) + 0.25f * t);
                trail.Position = LevelEffects.ToInterface(node.Position);
            }, Ease.OutSine));
            Effects.Burst(end, 1.3f, ParticleEffects.Wave, ParticleEffects.Puff);
            Effects.Shake(strength: 5, seconds: 0.15f);
            boardObject.DropBack(Level.Node, speed: 13);
        }
        finally
        {
            // The magnet may catch the object, which ends this routine early.
            if (isAiming) LetGo();
            trail.End();
        }

        void LetGo()
        {
            isAiming = false;
            button.ScaleTo(1, 0.4f, Ease.OutElastic);
        }
    }
}
