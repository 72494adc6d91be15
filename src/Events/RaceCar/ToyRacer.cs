namespace Tumbletray.Game;

/// <summary>A racer in a toy car. The better the place, the nearer the car.</summary>
sealed class ToyRacer : RectNode
{
    const float DriveTime = 0.9f;

    /// <summary>For each place, the distance from the finish and the position across the track.</summary>
    static readonly (float Far, float Lane)[] places = [(-0.3f, -0.2f), (5.2f, 0.85f), (14, -0.7f), (21.5f, -0.2f), (33, 0.2f), (41, -0.3f)];

    public static int Most => places.Length;

    readonly int paint;
    readonly string face;
    readonly float own;
    readonly Image shade, car, star;
    readonly Label stars;
    readonly NameCom name;
    readonly Stack words;
    readonly Image plate;
    readonly bool isOwn;
    (float Far, float Lane) at;

    public ToyRacer(RacingCarPlayerData who, int paint, bool isOwn)
    {
        (Who, this.paint, this.isOwn, own) = (who, paint, isOwn, isOwn ? 4.9f : 4.1f);
        face = Drivers.FaceOf(who.Icon);
        Children =
        [
            shade = new Image(Bits.Glow) { Tint = new(0.08f, 0.06f, 0.2f, 0.75f) },
            new RectNode("bouncing") { Children = [car = new Image()] }.Wander(0, 3, 0.16f + 0.02f * paint),
            plate = new Image(Skins.Pill)
            {
                Children =
                [
                    words = new Stack
                    {
                        Gap = 14, Offset = new(0, 3),
                        Children =
                        [
                            star = new Image { Sprite = Things.Portrait("star") },
                            stars = new Label("", Lettering.OnBlue) { Wrap = false },
                            name = new NameCom { Everyday = Lettering.OnBlue },
                        ],
                    },
                ],
            },
        ];
    }

    public RacingCarPlayerData Who { get; }

    /// <summary>The place on the track, from 0; -1 before the car has one.</summary>
    public int Place { get; private set; } = -1;

    /// <summary>Drives the car to a place. The first time, it appears there at once.</summary>
    public void Go(int to)
    {
        stars.Text = $"{Who.CurStarSorce}";
        if (to == Place) return;
        bool isNew = Place < 0;
        var (from, goal) = (at, places[to]);
        Place = to;
        car.Sprite = Racers.Car(paint, face, 560, ToyTrack.SideAt(goal.Far));
        if (isNew)
        {
            Put(goal);
            return;
        }
        SoundManager.Instance.PlaySound("car_drive.mp3");
        this.Count(0, 1, DriveTime, Drive, Ease.InOutQuad);

        void Drive(float part) => Put((float.Lerp(from.Far, goal.Far, part), float.Lerp(from.Lane, goal.Lane, part)));
    }

    void Put((float Far, float Lane) spot)
    {
        at = spot;
        float size = ToyTrack.UnitsAt(spot.Far) * own, letters = MathF.Round(24 + size * 0.05f);
        Offset = ToyTrack.SpotOf(spot.Far, spot.Lane);
        (shade.Size, shade.Offset) = (new(size * 1.15f, size * 0.36f), new(0, size * 0.02f));
        (car.Size, car.Offset) = (new(size), new(0, size * 0.2725f));
        star.Size = new(letters * 1.4f);
        stars.Style = Lettering.OnBlue with { Size = letters * 1.3f };
        // Racers in the distance are recognised by their faces, without a name.
        name.Active = isOwn || spot.Far < 10;
        name.Show(Who.PlayerName ?? "", 0);
        name.Style = Lettering.OnBlue with { Size = letters };
        plate.Size = new(words.Area.Width + 44, letters * 1.7f);
        // In the distance, the player's plate moves aside so that it doesn't cover the stars of others.
        float aside = isOwn ? Math.Clamp(spot.Far / 14, 0, 1) * name.Width / 2 : 0;
        // The leader's plate lies on the free road in front of the car. All others are above their cars, so that the faces stay visible.
        plate.Offset = new(aside, float.Lerp(-0.13f * size, 0.62f * size + plate.Size.Y / 2, Math.Clamp(spot.Far / 5, 0, 1)));
    }
}
