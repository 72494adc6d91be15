namespace Tumbletray.Game;

/// <summary>Somebody in a paper plane on his airway. He flies on with each level that he wins, and grows as he comes nearer.</summary>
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
            // Everybody finds his own plane, right in front, and there his name would lie on the others.
            name = new Label(lane == 0 ? "" : who.UseName, Lettering.OnScene)
            {
                Plain = true, Size = new(280, 60), Wrap = false, Ellipsis = true, SmallestSize = 28,
            },
        ];
        Put(shown = Math.Min(who.LastAcititySorce, SkyCourse.Steps));
    }

    public PlayerSkyRace Who { get; }

    public bool HasArrived => shown >= SkyCourse.Steps;

    /// <summary>Where his prize flies along when he has arrived, in the place of his wins, and how large it is there.</summary>
    public (Vector2 At, float Size) Prize
    {
        get
        {
            var at = PlaceAt(SkyCourse.Steps, out float size);
            return (BesideOf(at, size, SkyCourse.Steps) + new Vector2(-8, 44) * size, 150 * size);
        }
    }

    /// <summary>Where his wins are written: before him, and behind him as soon as the finish line is there.</summary>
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

    /// <summary>To where the racer is now, from where he was last seen.</summary>
    public void Move()
    {
        int to = Math.Min(Who.AcititySorce, SkyCourse.Steps);
        if (to <= shown) return;
        int from = shown;
        shown = to;
        SoundManager.Instance.PlaySound("sky_fly.mp3");
        this.Count(from, to, FlyTime, Put, Ease.InOutQuad);
    }

    /// <summary>His wins go, for a prize that arrives in their place or because the race is over.</summary>
    public void MakeRoom(float delay) => wins.FadeTo(0, 0.2f).Delay(delay);

    /// <summary>Who would win something now wears a cup.</summary>
    public void ShowPlace(int place)
    {
        medal.Active = place <= PlayerRow.Cups.Count && shown > 0 && !HasArrived;
        if (medal.Active) medal.Sprite = Things.Portrait(PlayerRow.Cups[place - 1]);
    }
}
