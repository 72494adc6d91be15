namespace Tumbletray.Game;

/// <summary>A robot with a broom that runs over the whole tray, from right to left, and sweeps it empty.</summary>
sealed class TraySweep
{
    const float Speed = 6.5f, Depth = 3, BroomOffset = 0.9f, Size = 2.1f, GrowSeconds = 0.12f;

    /// <summary>
    /// How far from the middle the robot begins and ends: outside the screen or, in a wide window, in a cloud of dust beside the tray.
    /// </summary>
    readonly float startX = IsWindowWide ? 3.1f : 3.8f;

    public static TraySweep Start(LevelEffects effects, TrayDisplay tray)
    {
        var sweep = new TraySweep();
        float startX = sweep.startX, seconds = 2 * startX / Speed;
        float height = tray.PositionOf(0).Y + 0.55f;
        effects.AddProp("sweeper", new(startX, height, Depth), robot =>
        {
            effects.Burst(robot.Position, 1, ParticleEffects.Puff);
            robot.Scale = Vector3.Zero;
            robot.ScaleTo(Size, GrowSeconds, Ease.OutBack);
            robot.ScaleTo(0, GrowSeconds, Ease.InQuad).Delay(seconds - GrowSeconds);
            robot.Rotation = Node.FromAngles(new(0, 0, 10)) * BoardObject.Facing;
            robot.JumpTo(new(-startX, height, Depth), height: 0.14f, seconds, hops: 7).Then(() =>
            {
                effects.Burst(robot.Position, 1, ParticleEffects.Puff);
                robot.Destroy();
            });
            robot.Run(LeaveDust(robot));
        });
        return sweep;

        IEnumerator<Wait> LeaveDust(Node robot)
        {
            while (true)
            {
                yield return 0.12f;
                effects.Burst(robot.Position - new Vector3(BroomOffset, 0.6f, 0), 0.55f, ParticleEffects.Puff);
            }
        }
    }

    /// <summary>Whether the window is wider than the interface. A difference of up to one unit is only rounding.</summary>
    static bool IsWindowWide => Host.Current.WindowUnitsWide > ScreenFit.UnitsWide + 1;

    /// <summary>Returns the seconds until the broom reaches an object in the tray.</summary>
    public float SecondsUntil(BoardObject boardObject) => (startX - BroomOffset - boardObject.Node.Position.X) / Speed;
}
