namespace Tumbletray.Game;

/// <summary>Shoots the last object in the tray back to where it was.</summary>
sealed class UndoBooster(LevelGameContoller level) : LevelBooster(level)
{
    const string Empty = "ID565", Busy = "ID764";

    /// <summary>Seconds in which the button gives way like a slingshot, and in which the object flies.</summary>
    const float Aim = 0.24f, Flight = 0.38f;

    bool isAiming;

    public override string? Refusal => isAiming ? Busy : Level.GameChechItems.CountFail == 0 ? Empty : null;

    public override void Use(RectNode button)
    {
        var thing = Level.TakeBack(1)[0];
        isAiming = true;
        SoundManager.Instance.PlaySound("Slingshot2.mp3");
        thing.Run(Shoot(thing, button));
    }

    IEnumerator<Wait> Shoot(MatchModel thing, RectNode button)
    {
        var node = thing.Node;
        var trail = Show.Light(new LightTrail(Bursts.Trail, playsAtOnce: false) { Scale = new(1.7f) });
        try
        {
            node.MoveTo(Show.PlaceOf(button) + new Vector3(0, 0.15f, 4), Aim, Ease.OutBack);
            node.ScaleTo(thing.Size * 0.75f, Aim);
            button.ScaleTo(new Vector3(1.12f, 0.78f, 1), Aim);
            yield return Aim;
            isAiming = false;
            button.ScaleTo(1, 0.4f, Ease.OutElastic);
            trail.Begin();
            Vector3 start = node.Position, end = Show.PlaceOf(thing.ReturnPlace) with { Z = start.Z };
            var over = (start + end) / 2 + new Vector3(start.X > end.X ? -0.8f : 0.8f, 1.6f, -2);
            yield return Wait.For(node.Count(0, 1, Flight, t =>
            {
                node.Position = Curve.Bow(start, over, end, t);
                node.Angles += new Vector3(0, 0, 16);
                node.Scale = thing.Size * (0.75f + 0.6f * MathF.Sin(t * MathF.PI) + 0.25f * t);
                trail.Position = LevelShow.OnScreen(node.Position);
            }, Ease.OutSine));
            Show.Burst(end, 1.3f, Bursts.Wave, Bursts.Puff);
            Show.Shake(5, 0.15f);
            thing.Fall(Level.Things, speed: 13);
        }
        finally
        {
            // The magnet may catch the object in mid-air, which ends this routine early.
            isAiming = false;
            trail.End();
        }
    }
}
