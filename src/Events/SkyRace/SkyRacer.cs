namespace Tumbletray.Game;

/// <summary>A racer in a paper plane. The plane flies along its lane with each won level and grows as it comes nearer.</summary>
sealed class SkyRacer : RectNode
{
    const float Nose = 0.36f, Side = 46, FlyTime = 1;

    readonly int lane;
    readonly float length;
    readonly Image trail, plane, medal;
    readonly Label wins, name;
    int shown;

    public SkyRacer(PlayerSkyRace who, int lane)
    {
        (Who, this.lane, length) = (who, lane, lane == 0 ? 600 : 520);
        string face = Drivers.FaceOf(who.Icon);
        Children =
        [
            trail = new Image(SkyCourse.Trail) { Tint = Racers.Paint(lane) },
            new RectNode("bobbing")
            {
                Children = [plane = new Image(Racers.Plane(lane, face, length, Side, 18))],
            }.Wander(0, 7 * SkyCourse.SizeAt(lane, 0), 1.2f + 0.17f * lane),
            wins = new Label("", Lettering.OnScene) { Size = new(160, 140), Wrap = false },
            medal = new Image { Active = false },
            // The player's own plane has no name. It is nearest to the viewer and easy to find, and its name would cover the others.
            name = new Label(lane == 0 ? "" : who.UseName, Lettering.OnScene)
            {
                Plain = true, Size = new(280, 60), Wrap = false, Ellipsis = true, SmallestSize = 28,
            },
        ];
        Put(shown = Math.Min(who.LastAcititySorce, SkyCourse.Steps));
    }

    public PlayerSkyRace Who { get; }

    public bool HasArrived => shown >= SkyCourse.Steps;

    /// <summary>The position and the size of the racer's chest at the finish, where it replaces the number of wins.</summary>
    public (Vector2 At, float Size) Prize
    {
        get
        {
            var at = PlaceAt(SkyCourse.Steps, out float size);
            return (BesideOf(at, size, SkyCourse.Steps) + new Vector2(-8, 44) * size, 150 * size);
        }
    }

    /// <summary>Returns the position of the number of wins: in front of the plane, but behind it near the finish.</summary>
    Vector2 BesideOf(Vector2 at, float size, float progress)
    {
        float behind = Math.Clamp(progress - SkyCourse.Steps + 2, 0, 1);
        return at + new Vector2(float.Lerp(0.3f, -0.42f, behind), float.Lerp(0.26f, 0.28f, behind)) * length * size;
    }

    Vector2 PlaceAt(float wins, out float size)
    {
        size = SkyCourse.SizeAt(lane, wins);
        return SkyCourse.SpotOf(lane, wins) - Way * Nose * length * size;
    }

    Vector2 Way => Vector2.Normalize(SkyCourse.SpotOf(lane, SkyCourse.Steps) - SkyCourse.SpotOf(lane, -2));

    void Put(float progress)
    {
        var (start, at) = (SkyCourse.SpotOf(lane, -2), PlaceAt(progress, out float size));
        var tail = at - Way * 0.16f * length * size;
        trail.Size = new(Vector2.Distance(start, tail), 60 * size);
        trail.Offset = (start + tail) / 2 - new Vector2(0, 8 * size);
        trail.Angles = new(0, 0, MathF.Atan2(Way.Y, Way.X) * 180 / MathF.PI);
        (plane.Size, plane.Offset) = (new(length * size), at + new Vector2(0, 24 * size));
        var beside = BesideOf(at, size, progress);
        wins.Offset = beside;
        (medal.Offset, medal.Size) = (beside + new Vector2(-96 * size, 4), new(96 * size));
        name.Offset = beside - new Vector2(-0.04f, 0.1f) * length * size - new Vector2(0, 28);
        wins.Style = Accent.Of(Racers.Paint(lane)).Letters with { Size = MathF.Round(124 * size) };
        name.Style = Lettering.OnScene with { Size = MathF.Round(34 + 10 * size) };
        wins.Text = $"{(int)progress}";
    }

    /// <summary>Flies from the position that was last shown to the current one.</summary>
    public void Move()
    {
        int to = Math.Min(Who.AcititySorce, SkyCourse.Steps);
        if (to <= shown) return;
        int from = shown;
        shown = to;
        SoundManager.Instance.PlaySound("sky_fly.mp3");
        this.Count(from, to, FlyTime, Put, Ease.InOutQuad);
    }

    /// <summary>Fades out the number of wins, because a chest replaces it or the race is over.</summary>
    public void MakeRoom(float delay) => wins.FadeTo(0, 0.2f).Delay(delay);

    /// <summary>Shows a cup beside a racer who would win a prize now.</summary>
    public void ShowPlace(int place)
    {
        medal.Active = place <= PlayerRow.Cups.Count && shown > 0 && !HasArrived;
        if (medal.Active) medal.Sprite = Things.Portrait(PlayerRow.Cups[place - 1]);
    }
}
