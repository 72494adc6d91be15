namespace Tumbletray.Game;

/// <summary>A robot with a broom runs over the whole tray, from right to left, and sweeps it empty.</summary>
sealed class TraySweep
{
    const float Outside = 3.8f, Speed = 6.5f, Depth = 3, Broom = 0.9f;

    public TraySweep(LevelShow show, GameCheckItems tray)
    {
        const float seconds = 2 * Outside / Speed;
        float height = tray.PlaceOf(0).Y + 0.55f;
        show.Prop("sweeper", new(Outside, height, Depth), robot =>
        {
            robot.Scale = new(2.1f);
            robot.Rotation = Node.FromAngles(new(0, 0, 10)) * MatchModel.Facing;
            robot.JumpTo(new(-Outside, height, Depth), 0.14f, seconds, hops: 7).Then(() => robot.Destroy());
            robot.Run(Dust(robot));
        });

        IEnumerator<Wait> Dust(Node robot)
        {
            while (true)
            {
                yield return 0.12f;
                show.Burst(robot.Position - new Vector3(Broom, 0.6f, 0), 0.55f, Bursts.Puff);
            }
        }
    }

    /// <summary>Seconds until the broom meets a thing that stands in the tray.</summary>
    public float Reaches(MatchModel thing) => (Outside - Broom - thing.Node.Position.X) / Speed;
}
