namespace Tumbletray.Game;

/// <summary>A racer in a toy car. The better the place, the nearer the car.</summary>
sealed class ToyRacer : RectNode
{
    const float DriveSeconds = 0.9f;

    /// <summary>For each place, the distance from a point just before the finish line, and the lane from -1 to 1.</summary>
    static readonly (float Distance, float Lane)[] positions = [(-0.3f, -0.2f), (5.2f, 0.85f), (14, -0.7f), (21.5f, -0.2f), (33, 0.2f), (41, -0.3f)];

    public static int MaxRacers => positions.Length;

    /// <summary>The index of the car's colour. The first colour is red.</summary>
    readonly int colourIndex;

    /// <summary>The size of the car's picture in the units of the track, which is 5 wide.</summary>
    readonly float sizeOnTrack;
    readonly string face;
    readonly Image shadow, car, starIcon;
    readonly Label starCount;
    readonly NameLabel name;
    readonly Stack plateText;
    readonly Image plate;
    readonly bool isOwn;
    (float Distance, float Lane) position;

    public ToyRacer(RacingCarPlayerData racer, int colourIndex, bool isOwn)
    {
        Racer = racer;
        this.colourIndex = colourIndex;
        this.isOwn = isOwn;
        sizeOnTrack = isOwn ? 4.9f : 4.1f;
        face = RacerFaces.FaceOf(racer.Icon);
        Children =
        [
            shadow = new Image(EffectSprites.Glow) { Tint = new(0.08f, 0.06f, 0.2f, 0.75f) },
            new RectNode("bouncing") { Children = [car = new Image()] }.Wander(x: 0, y: 3, seconds: 0.16f + 0.02f * colourIndex),
            plate = new Image(Skins.Pill)
            {
                Children =
                [
                    plateText = new Stack
                    {
                        Gap = 14, Offset = new(0, 3),
                        Children =
                        [
                            starIcon = new Image { Sprite = Things.SpriteOf("star") },
                            starCount = new Label("", TextStyles.OnBlue) { Wrap = false },
                            name = new NameLabel(),
                        ],
                    },
                ],
            },
        ];
    }

    public RacingCarPlayerData Racer { get; }

    /// <summary>The index of the car's position on the track, from 0 for the leader; -1 before the car has one.</summary>
    public int PositionIndex { get; private set; } = -1;

    /// <summary>Drives the car to a position on the track. The first time, it appears there at once.</summary>
    public void DriveTo(int positionIndex)
    {
        starCount.Text = $"{Racer.CurStarSorce}";
        if (positionIndex == PositionIndex) return;
        bool isOnTrack = PositionIndex >= 0;
        var start = position;
        var end = positions[positionIndex];
        PositionIndex = positionIndex;
        car.Sprite = Racers.Car(colourIndex, face, size: 560, turn: ToyTrack.CarAngleAt(end.Distance));
        if (!isOnTrack)
        {
            MoveTo(end);
            return;
        }
        SoundManager.Instance.PlaySound("car_drive.mp3");
        this.TweenNumber(0, 1, DriveSeconds, Drive, Ease.InOutQuad);

        void Drive(float progress) =>
            MoveTo((float.Lerp(start.Distance, end.Distance, progress), float.Lerp(start.Lane, end.Lane, progress)));
    }

    void MoveTo((float Distance, float Lane) target)
    {
        position = target;
        float size = ToyTrack.ScaleAt(target.Distance) * sizeOnTrack, textSize = MathF.Round(24 + size * 0.05f);
        Offset = ToyTrack.CarPosition(target.Distance, target.Lane);
        shadow.Size = new(size * 1.15f, size * 0.36f);
        shadow.Offset = new(0, size * 0.02f);
        car.Size = new(size);
        // This node is on the road. The picture's middle is above it, so that the wheels touch the road.
        car.Offset = new(0, size * 0.2725f);
        starIcon.Size = new(textSize * 1.4f);
        starCount.Style = TextStyles.OnBlue with { Size = textSize * 1.3f };
        // Racers in the distance are recognised by their faces, without a name.
        name.Active = isOwn || target.Distance < 10;
        name.Text = Racer.PlayerName ?? "";
        name.Style = TextStyles.OnBlue with { Size = textSize };
        plate.Size = new(plateText.Area.Width + 44, textSize * 1.7f);
        // In the distance, the player's plate moves aside so that it doesn't cover the stars of others.
        float shift = isOwn ? Math.Clamp(target.Distance / 14, 0, 1) * name.Width / 2 : 0;
        // The leader's plate lies on the free road in front of the car. All others are above their cars, so that the faces stay visible.
        float onRoad = -0.13f * size, aboveCar = 0.62f * size + plate.Size.Y / 2;
        plate.Offset = new(shift, float.Lerp(onRoad, aboveCar, Math.Clamp(target.Distance / 5, 0, 1)));
    }
}
