namespace Tumbletray.Game;

/// <summary>
/// The boxing ring, with a boxing glove for each player, both scores in the corners, and a bar at the edge that shows who leads. For pages
/// with the arena as scenery.
/// </summary>
sealed class DuelRing : RectNode
{
    static readonly Colour red = 0xF5333F, blue = 0x2F7BF0;

    readonly Corner self, other;
    readonly Boxer own, rival;
    readonly RectNode rivalSeat;
    readonly Balance balance;

    public DuelRing() => Children =
    [
        self = new Corner(red, -1),
        other = new Corner(blue, 1),
        rival = new Boxer("blue", -38, 1),
        own = new Boxer("red", 40, -1),
        rivalSeat = new RectNode("seat") { Offset = other.Offset + new Vector2(0, 96) },
        balance = new Balance(red, blue),
    ];

    static ArenaModel Arena => ArenaModel.Instance;

    /// <summary>The place of the rival's face. The page animates the search for a rival there.</summary>
    public RectNode RivalSeat => rivalSeat;

    /// <summary>The points that the rival's corner shows.</summary>
    public int OtherPoints => other.Points;

    /// <summary>Shows the current state without animation.</summary>
    /// <param name="isThere">Whether there is a rival.</param>
    public void Show(int points, int otherPoints, bool isThere)
    {
        // The points already include a hit whose animation is still running.
        StopRoutines();
        self.Show(UserModel.Instance.username, PlayerLook.Own, points);
        if (isThere) other.Show(Arena.Data.OtherName ?? "", Arena.OtherLook, otherPoints);
        else other.Show("", null, 0);
        rival.Active = isThere;
        own.Stand(isThere);
        rival.Stand(true);
        balance.Show(Part, 0);
    }

    /// <summary>Empties the rival's corner for the animation of the search.</summary>
    public void Seek() => other.Clear();

    /// <summary>Animates the rival jumping into the ring.</summary>
    public void Enter() => rival.Enter();

    /// <summary>Shows who has won.</summary>
    public void End(bool isWon)
    {
        (isWon ? own : rival).Cheer();
        (isWon ? rival : own).GiveUp();
    }

    /// <summary>Animates a hit and adds its points.</summary>
    public void Hit(bool isOwn, int points)
    {
        var (from, to, corner) = isOwn ? (own, rival, self) : (rival, own, other);
        SoundManager.Instance.PlaySound("arena_hit.mp3");
        from.Strike();
        After(0.09f, () =>
        {
            to.Reel();
            corner.Add(points);
            balance.Show(Part, 0.3f);
            Spark();
        });
    }

    /// <summary>The player's share of all points, from 0 to 1.</summary>
    float Part => self.Points + other.Points is > 0 and var all ? (float)self.Points / all : 0.5f;

    void Spark()
    {
        var spark = Add(new RectNode("spark")
        {
            Offset = (own.Offset + rival.Offset) / 2 + new Vector2(0, 250),
            Children =
            [
                new Image(Bits.Spark) { Size = new(460), Tint = 0xFFE23A, Angles = new(0, 0, 20) },
                new Image(Bits.Spark) { Size = new(320), Angles = new(0, 0, 62) },
            ],
        });
        spark.ScaleTo(1, 0.12f, Ease.OutBack).From(0.3f);
        spark.FadeTo(0, 0.18f).Delay(0.12f).Then(() => spark.Destroy());
    }

    /// <summary>A boxing glove that fights. It is always moving a little.</summary>
    sealed class Boxer : RectNode
    {
        const float Lunge = 76;

        readonly Sprite stands, hits, reels, wins, beaten;
        readonly Image body;
        readonly RectNode dizzy;
        readonly float side;
        readonly Vector2 spot;
        readonly float size = BoxingRing.UnitsAt(0) * 4.9f;

        /// <param name="turn">How far it is turned to the right, in degrees.</param>
        /// <param name="side">-1 for the left half of the ring, 1 for the right half.</param>
        public Boxer(string colour, float turn, float side)
        {
            this.side = side;
            Offset = spot = BoxingRing.SpotOf(side * 0.38f, 0);
            (stands, hits, reels, wins, beaten) = (Look(""), Look("_hits"), Look("_reels"), Look("_wins"), Look("_beaten"));
            Children =
            [
                new Image(Bits.Glow) { Size = new(size * 0.8f, size * 0.3f), Tint = new(0.2f, 0.05f, 0.1f, 0.8f) },
                body = new Image(stands) { Size = new(size), Offset = new(0, size * 0.41f) },
                dizzy = new RectNode("dizzy") { Children = [Star(70, new(-92, 0), 20), Star(64, new(0, 26), -4), Star(58, new(92, 0), -28)] }
                    .Repeat(static stars => new Sequence().Append(stars.TurnTo(12, 0.6f, Ease.InOutSine).From(-12).Loop(2, back: true))),
            ];
            body.Repeat(boxer => new Sequence().Append(boxer.OffsetToY(size * 0.43f, 0.35f, Ease.OutSine).From(size * 0.41f).Loop(2, back: true)));

            Sprite Look(string what) => Things.Portrait($"boxer_{colour}{what}", size, Things.From(turn, 20));

            static Image Star(float size, Vector2 at, float turn) =>
                new() { Sprite = Things.Portrait("star"), Size = new(size), Offset = at, Angles = new(0, 0, turn) };
        }

        /// <param name="isInRing">False while the glove warms up alone in the middle.</param>
        public void Stand(bool isInRing)
        {
            this.StopTweens();
            (Offset, Scale, Angles, Alpha) = (isInRing ? spot : BoxingRing.SpotOf(0, 0), Vector3.One, default, 1);
            (body.Sprite, dizzy.Active, dizzy.Offset) = (stands, false, new(0, size * 0.86f));
        }

        public void Enter()
        {
            Stand(true);
            this.OffsetTo(spot, 0.5f, Ease.OutBounce).From(new Vector4(spot.X, spot.Y + 900, 0, 0));
            Offset = spot + new Vector2(0, 900);
        }

        public void Strike()
        {
            Stand(true);
            body.Sprite = hits;
            new Sequence()
                .Append(this.OffsetToX(spot.X - side * Lunge, 0.09f, Ease.OutQuad)).Wait(0.12f)
                .Append(this.OffsetToX(spot.X, 0.14f)).Then(() => body.Sprite = stands);
        }

        public void Reel()
        {
            Stand(true);
            (body.Sprite, dizzy.Active) = (reels, true);
            new Sequence()
                .Append(this.OffsetToX(spot.X + side * Lunge * 0.6f, 0.1f, Ease.OutQuad)).Wait(0.14f)
                .Append(this.OffsetToX(spot.X, 0.14f)).Then(() => Stand(true));
        }

        public void Cheer()
        {
            Stand(true);
            body.Sprite = wins;
            new Sequence().Append(this.OffsetToY(spot.Y + 70, 0.22f, Ease.OutQuad)).Append(this.OffsetToY(spot.Y, 0.2f, Ease.InQuad)).Loop();
        }

        public void GiveUp()
        {
            Stand(true);
            (body.Sprite, dizzy.Active, dizzy.Offset) = (beaten, true, new(0, size * 0.7f));
            Offset = BoxingRing.SpotOf(side * 0.5f, -0.14f);
        }
    }

    /// <summary>A banner with a player's face, name and points.</summary>
    sealed class Corner : Image
    {
        readonly FrameCom face;
        readonly Image seat;
        readonly Label nobody, name, score;

        public Corner(Colour colour, int side) : base(Accent.Of(colour).Ribbon)
        {
            (Size, Offset) = (new(256, 430), new(side * 388, 520));
            Children =
            [
                seat = new Image
                {
                    Sprite = Things.Portrait("frame_white"), Size = new(176), Offset = new(0, 96),
                    Children = [nobody = new Label("?", Lettering.Golden with { Size = 110 })],
                },
                face = new FrameCom { Size = new(176), Offset = new(0, 96) },
                name = new Label("", Accent.Of(colour).Letters with { Size = 42 })
                {
                    Plain = true, Offset = new(0, -24), Size = new(216, 54), Wrap = false, SmallestSize = 28, Ellipsis = true,
                },
                score = new Label("", Lettering.Golden with { Size = 132 }) { Offset = new(0, -118), Size = new(230, 140), Wrap = false },
            ];
        }

        public int Points { get; private set; }

        /// <param name="look">Null if there is no player yet.</param>
        public void Show(string name, PlayerLook? look, int points)
        {
            this.StopTweens();
            face.Active = look is not null;
            seat.Active = nobody.Active = look is null;
            if (look is not null) face.Show(look);
            (this.name.Text, score.Text, Points) = (name, $"{points}", points);
        }

        /// <summary>Hides the question mark, so that only the empty frame is left.</summary>
        public void Clear() => nobody.Active = false;

        public void Add(int more)
        {
            int from = Points;
            Points += more;
            this.Count(from, Points, 0.3f, count => score.Text = $"{(int)MathF.Round(count)}");
            score.Pulse();
        }
    }

    /// <summary>The bar at the edge of the ring. A glove on it marks the player's share of the points.</summary>
    sealed class Balance : RectNode
    {
        const float Wide = 860, Least = 0.3f;

        readonly Image own, glove;
        float part = 0.5f;

        public Balance(Colour self, Colour other)
        {
            Offset = new(0, -650);
            Children =
            [
                new Image(Accent.Of(other).Button) { Size = new(Wide, 84) },
                own = new Image(Accent.Of(self).Button),
                glove = new Image { Sprite = Things.Portrait("glove"), Size = new(136), Angles = new(0, 0, -60) },
            ];
        }

        public void Show(float part, float seconds)
        {
            if (seconds > 0) this.Count(this.part, part, seconds, Put, Ease.OutQuad);
            else Put(part);
        }

        void Put(float part)
        {
            this.part = part;
            float own = Wide * (Least + part * (1 - 2 * Least));
            (this.own.Size, this.own.Offset, glove.Offset) = (new(own, 84), new((own - Wide) / 2, 0), new(own - Wide / 2, 8));
        }
    }
}
