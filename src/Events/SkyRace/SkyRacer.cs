namespace Tumbletray.Game;

/// <summary>A racer in a paper plane. The plane flies along its lane with each won level and grows as it comes nearer.</summary>
sealed class SkyRacer : RectNode
{
    /// <summary>The distance from the middle of the picture to the plane's nose, as a fraction of the plane's length.</summary>
    const float NosePosition = 0.36f;

    const float Length = 520, PlaneTurn = 46, FlightSeconds = 1;

    const int Goal = SkyRaceModel.WinsToFinish;

    /// <summary>Where the trails begin, as a part of the way. This is behind the start, which is at 0.</summary>
    const float TrailStart = -0.5f;

    readonly int lane;
    readonly Image trail, plane, cup;
    readonly Label winsLabel, nameLabel;
    int shownWins;

    public SkyRacer(PlayerSkyRace racer, int lane)
    {
        Racer = racer;
        this.lane = lane;
        bool isOwn = lane == 0;
        string face = RacerFaces.FaceOf(racer.Icon);
        Children =
        [
            trail = new Image(SkyCourse.PlaneTrail) { Tint = Racers.LaneColour(lane) },
            new RectNode("bobbing")
            {
                Children = [plane = new Image(Racers.Plane(lane, face, Length, PlaneTurn, elevation: 18))],
            }.Wander(x: 0, y: 7 * SkyCourse.SizeAt(lane, 0), seconds: 1.2f + 0.17f * lane),
            winsLabel = new Label("", TextStyles.OnScene) { Size = new(160, 140), Wrap = false },
            cup = new Image { Active = false },
            // The player's own plane has no name. It is nearest to the viewer and easy to find, and its name would cover the others.
            nameLabel = new Label(isOwn ? "" : racer.Name, TextStyles.OnScene)
            {
                IsPlainText = true, Size = new(280, 60), Wrap = false, Ellipsis = true, SmallestSize = 28,
            },
        ];
        shownWins = Math.Min(racer.SeenScore, Goal);
        ShowAt(shownWins);
    }

    public PlayerSkyRace Racer { get; }

    public bool HasArrived => shownWins >= Goal;

    /// <summary>The position and the size of the racer's chest at the finish, where it replaces the number of wins.</summary>
    public (Vector2 Position, float Size) ChestTarget
    {
        get
        {
            var planePosition = PlanePosition(Goal, out float size);
            return (WinsPosition(planePosition, size, Goal) + new Vector2(-8, 44) * size, 150 * size);
        }
    }

    /// <summary>Returns the position of the number of wins: in front of the plane, but behind it near the finish.</summary>
    Vector2 WinsPosition(Vector2 planePosition, float size, float wins)
    {
        // 0 in front of the plane, 1 behind it. It rises from 0 to 1 with the last win but one.
        float behind = Math.Clamp(wins - Goal + 2, 0, 1);
        return planePosition + new Vector2(float.Lerp(0.34f, -0.46f, behind), float.Lerp(0.26f, 0.28f, behind)) * Length * size;
    }

    /// <summary>Returns the middle of the plane's picture. Its nose is at the position that the course gives.</summary>
    Vector2 PlanePosition(float wins, out float size)
    {
        size = SkyCourse.SizeAt(lane, wins / Goal);
        return SkyCourse.PlanePosition(lane, wins / Goal) - Direction * NosePosition * Length * size;
    }

    Vector2 Direction => Vector2.Normalize(SkyCourse.PlanePosition(lane, 1) - SkyCourse.PlanePosition(lane, TrailStart));

    void ShowAt(float wins)
    {
        Vector2 start = SkyCourse.PlanePosition(lane, TrailStart), position = PlanePosition(wins, out float size);
        var tail = position - Direction * 0.16f * Length * size;
        trail.Size = new(Vector2.Distance(start, tail), 60 * size);
        trail.Offset = (start + tail) / 2 - new Vector2(0, 8 * size);
        trail.Angles = new(0, 0, MathF.Atan2(Direction.Y, Direction.X) * 180 / MathF.PI);
        plane.Size = new(Length * size);
        plane.Offset = position + new Vector2(0, 24 * size);
        var winsPosition = WinsPosition(position, size, wins);
        winsLabel.Offset = winsPosition;
        cup.Offset = winsPosition + new Vector2(-96 * size, 4);
        cup.Size = new(96 * size);
        nameLabel.Offset = winsPosition - new Vector2(-0.04f, 0.1f) * Length * size - new Vector2(0, 28);
        winsLabel.Style = Accent.Of(Racers.LaneColour(lane)).TextStyle with { Size = MathF.Round(124 * size) };
        nameLabel.Style = TextStyles.OnScene with { Size = MathF.Round(34 + 10 * size) };
        winsLabel.Text = $"{(int)wins}";
    }

    /// <summary>Flies from the position that was last shown to the current one.</summary>
    public void FlyToCurrentScore()
    {
        int winsBefore = shownWins, currentWins = Math.Min(Racer.Score, Goal);
        if (currentWins <= shownWins) return;
        shownWins = currentWins;
        SoundManager.Instance.PlaySound("sky_fly.mp3");
        this.TweenNumber(winsBefore, currentWins, FlightSeconds, ShowAt, Ease.InOutQuad);
    }

    /// <summary>Fades out the number of wins, because a chest replaces it or the race is over.</summary>
    public void HideWins(float delay) => winsLabel.FadeTo(0, 0.2f).Delay(delay);

    /// <summary>Shows a cup beside a racer who would win a prize now.</summary>
    public void ShowCup(int place)
    {
        cup.Active = place <= PlayerRow.Cups.Count && shownWins > 0 && !HasArrived;
        if (cup.Active) cup.Sprite = Things.SpriteOf(PlayerRow.Cups[place - 1]);
    }
}
