/*
 * Freezes the countdown at once and sends an ice bomb from the tapped button to the clock. Use
 * starts both; the Throw routine then only animates the flight and dispatches ShowXuehua on
 * arrival, so the length of the freeze doesn't depend on it.
 */
namespace Tumbletray.Game;

/// <summary>Stops the countdown for some seconds, while the player can go on.</summary>
sealed class FreezeBooster(RunningLevel level) : LevelBooster(level)
{
    public const int Seconds = 10;

    const float FlightSeconds = 0.55f;

    public override string? RefusalTextId => Level.FrozenSeconds > 0 ? TextId.NotRightNow : null;

    public override void Use(RectNode button)
    {
        // The countdown already stands still while the ice bomb is flying.
        Level.Freeze(Seconds + FlightSeconds);
        UILevel.Instance!.PrepareFrost();
        Effects.AddProp("freeze", Effects.PositionOf(button) with { Z = 3 }, bomb => bomb.Run(Throw(bomb, UILevel.Instance.Clock)));
    }

    IEnumerator<Wait> Throw(Node bomb, RectNode clock)
    {
        var trail = Effects.AddOverlay(new LightTrail(ParticleEffects.Snow));
        Vector3 start = bomb.Position, end = Effects.PositionOf(clock) with { Z = 3 };
        // Bends the path sideways, across the middle: from x = 2 to x = 0 the control point lies
        // at 1 - 3.4 = -2.4.
        var control = (start + end) / 2 + new Vector3(start.X > 0 ? -3.4f : 3.4f, 1, -1);
        bomb.Scale = new(0.7f);
        yield return Wait.For(bomb.TweenNumber(0, 1, FlightSeconds, t =>
        {
            bomb.Position = Curve.QuadraticBezier(start, control, end, t);
            bomb.Rotation = Node.FromAngles(new(0, 0, 560 * t)) * BoardObject.Facing;
            // The size peaks at 2.6 when t is about 0.56, then falls to about 1.3 at the clock,
            // because the sine stops short of a half turn.
            bomb.Scale = new(0.7f + 1.9f * MathF.Sin(MathF.PI * (t * 0.9f)));
            trail.Position = LevelEffects.ToInterface(bomb.Position);
        }, Ease.InSine));
        trail.End();
        SoundManager.Instance.PlaySound("Item_Ice.mp3");
        Effects.Burst(end, 1.3f, ParticleEffects.Flash, ParticleEffects.Wave, ParticleEffects.Ice);
        Effects.Shake(strength: 12, seconds: 0.4f);
        EventGlobal.DispatchEvent(EventKeys.ShowXuehua, true);
        bomb.Destroy();
    }
}
