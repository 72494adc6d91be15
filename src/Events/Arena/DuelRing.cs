namespace Tumbletray.Game;

/// <summary>
/// The boxing ring, with a boxer and a banner for each player, and a bar at the edge that shows who leads. For pages with the arena as scenery.
/// </summary>
sealed class DuelRing : RectNode
{
    internal static readonly Colour Red = 0xF5333F, Blue = 0x2F7BF0;

    readonly Banner ownBanner, opponentBanner;
    readonly Boxer ownBoxer, opponentBoxer;
    readonly ShareBar shareBar;

    public DuelRing() => Children =
    [
        ownBanner = new Banner(Red, side: -1),
        opponentBanner = new Banner(Blue, side: 1),
        opponentBoxer = new Boxer("blue", turn: -38, side: 1),
        ownBoxer = new Boxer("red", turn: 40, side: -1),
        OpponentFaceSlot = new RectNode("face slot") { Offset = opponentBanner.Offset + new Vector2(0, 96) },
        shareBar = new ShareBar(Red, Blue),
    ];

    static ArenaModel Arena => ArenaModel.Instance;

    /// <summary>The place of the opponent's face on the banner. The page animates the search for an opponent there.</summary>
    public RectNode OpponentFaceSlot { get; }

    /// <summary>The points that the opponent's banner shows.</summary>
    public int OpponentPoints => opponentBanner.Points;

    /// <summary>Shows the current state without animation.</summary>
    /// <param name="hasOpponent">False before a duel.</param>
    public void Show(int points, int opponentPoints, bool hasOpponent)
    {
        // Stop a running hit. Its points are already included.
        StopRoutines();
        ownBanner.Show(UserModel.Instance.Name, PlayerLook.Own, points);
        if (hasOpponent) opponentBanner.Show(Arena.Data.OtherName ?? "", Arena.OpponentLook, opponentPoints);
        else opponentBanner.Show(name: "", look: null, points: 0);
        opponentBoxer.Active = hasOpponent;
        ownBoxer.ResetPose(isOnOwnSide: hasOpponent);
        opponentBoxer.ResetPose();
        shareBar.Show(OwnShare, seconds: 0);
    }

    /// <summary>Leaves an empty frame for the animation of the search.</summary>
    public void HideQuestionMark() => opponentBanner.HideQuestionMark();

    /// <summary>Animates the opponent jumping into the ring.</summary>
    public void ShowOpponentEntering() => opponentBoxer.JumpIn();

    public void ShowResult(bool isWon)
    {
        (isWon ? ownBoxer : opponentBoxer).Cheer();
        (isWon ? opponentBoxer : ownBoxer).ShowBeaten();
    }

    /// <summary>Animates a hit and adds its points.</summary>
    public void Hit(bool isByPlayer, int points)
    {
        var (attacker, target, attackerBanner) = isByPlayer ? (ownBoxer, opponentBoxer, ownBanner) : (opponentBoxer, ownBoxer, opponentBanner);
        SoundManager.Instance.PlaySound("arena_hit.mp3");
        attacker.Strike();
        After(Boxer.LungeSeconds, () =>
        {
            target.TakeHit();
            attackerBanner.AddPoints(points);
            shareBar.Show(OwnShare, seconds: 0.3f);
            ShowSpark();
        });
    }

    /// <summary>The player's share of all points, from 0 to 1.</summary>
    float OwnShare
    {
        get
        {
            int allPoints = ownBanner.Points + opponentBanner.Points;
            return allPoints > 0 ? (float)ownBanner.Points / allPoints : 0.5f;
        }
    }

    void ShowSpark()
    {
        var spark = Add(new RectNode("spark")
        {
            Offset = (ownBoxer.Offset + opponentBoxer.Offset) / 2 + new Vector2(0, 250),
            Children =
            [
                new Image(EffectSprites.Spark) { Size = new(460), Tint = 0xFFE23A, Angles = new(0, 0, 20) },
                new Image(EffectSprites.Spark) { Size = new(320), Angles = new(0, 0, 62) },
            ],
        });
        spark.ScaleTo(1, 0.12f, Ease.OutBack).From(0.3f);
        spark.FadeTo(0, 0.18f).Delay(0.12f).Then(() => spark.Destroy());
    }

    /// <summary>A boxer, who is a boxing glove on two legs. He is always moving a little.</summary>
    sealed class Boxer : RectNode
    {
        /// <summary>The seconds from the start of a hit until the glove reaches the other boxer.</summary>
        public const float LungeSeconds = 0.09f;

        const float LungeDistance = 76;

        readonly Sprite standing, hitting, reeling, cheering, beaten;
        readonly Image body;
        readonly RectNode stars;
        readonly float side;
        readonly Vector2 ownPosition;
        /// <summary>The width of the picture, which is 4.9 in the ring's own scale. Boxers stand in the middle of the ring, at depth 0.</summary>
        readonly float size = BoxingRing.ScaleAt(depth: 0) * 4.9f;

        /// <param name="turn">How far the boxer is turned to the right, in degrees.</param>
        /// <param name="side">-1 for the left half of the ring, 1 for the right half.</param>
        public Boxer(string colour, float turn, float side)
        {
            this.side = side;
            PreloadsWhileInactive = true;
            Offset = ownPosition = BoxingRing.ToScreen(side * 0.38f, depth: 0);
            standing = Pose("");
            hitting = Pose("_hits");
            reeling = Pose("_reels");
            cheering = Pose("_wins");
            beaten = Pose("_beaten");
            Children =
            [
                new Image(EffectSprites.Glow) { Size = new(size * 0.8f, size * 0.3f), Tint = new(0.2f, 0.05f, 0.1f, 0.8f) },
                body = new Image(standing)
                {
                    Size = new(size), Offset = new(0, size * 0.41f),
                    // The poses of a hit have to be ready when the first one lands.
                    Children = [NextPose(hitting), NextPose(reeling)],
                },
                stars = new RectNode("dizzy") { PreloadsWhileInactive = true, Children = [Star(70, new(-92, 0), 20), Star(64, new(0, 26), -4), Star(58, new(92, 0), -28)] }
                    .Repeat(static stars => new Sequence().Append(stars.TurnTo(12, 0.6f, Ease.InOutSine).From(-12).Loop(2, pingPong: true))),
            ];
            body.Repeat(swaying => new Sequence().Append(swaying.OffsetToY(size * 0.43f, 0.35f, Ease.OutSine).From(size * 0.41f).Loop(2, pingPong: true)));

            Sprite Pose(string pose) => Things.SpriteOf($"boxer_{colour}{pose}", size, Things.AnglesFrom(turn, above: 20));

            static Image NextPose(Sprite pose) => new(pose) { Anchor = Anchor.Fill, Active = false, PreloadsWhileInactive = true };

            static Image Star(float size, Vector2 offset, float turn) =>
                new() { Sprite = Things.SpriteOf("star"), Size = new(size), Offset = offset, Angles = new(0, 0, turn) };
        }

        /// <param name="isOnOwnSide">False while the boxer warms up alone in the middle of the ring.</param>
        public void ResetPose(bool isOnOwnSide = true)
        {
            this.StopTweens();
            Offset = isOnOwnSide ? ownPosition : BoxingRing.ToScreen(x: 0, depth: 0);
            Scale = Vector3.One;
            Angles = default;
            Alpha = 1;
            body.Sprite = standing;
            stars.Active = false;
            stars.Offset = new(0, size * 0.86f);
        }

        public void JumpIn()
        {
            ResetPose();
            this.OffsetTo(ownPosition, 0.5f, Ease.OutBounce).From(ownPosition + new Vector2(0, 900));
            // The animation begins with the next frame. Until then, the boxer must not stand in the ring.
            Offset = ownPosition + new Vector2(0, 900);
        }

        public void Strike()
        {
            ResetPose();
            body.Sprite = hitting;
            new Sequence()
                .Append(this.OffsetToX(ownPosition.X - side * LungeDistance, LungeSeconds, Ease.OutQuad)).Wait(0.12f)
                .Append(this.OffsetToX(ownPosition.X, 0.14f)).Then(() => body.Sprite = standing);
        }

        public void TakeHit()
        {
            ResetPose();
            body.Sprite = reeling;
            stars.Active = true;
            new Sequence()
                .Append(this.OffsetToX(ownPosition.X + side * LungeDistance * 0.6f, 0.1f, Ease.OutQuad)).Wait(0.14f)
                .Append(this.OffsetToX(ownPosition.X, 0.14f)).Then(() => ResetPose());
        }

        public void Cheer()
        {
            ResetPose();
            body.Sprite = cheering;
            new Sequence().Append(this.OffsetToY(ownPosition.Y + 70, 0.22f, Ease.OutQuad)).Append(this.OffsetToY(ownPosition.Y, 0.2f, Ease.InQuad)).Loop();
        }

        public void ShowBeaten()
        {
            ResetPose();
            body.Sprite = beaten;
            stars.Active = true;
            stars.Offset = new(0, size * 0.7f);
            Offset = BoxingRing.ToScreen(side * 0.5f, depth: -0.14f);
        }
    }

    /// <summary>A banner with a player's face, name and points.</summary>
    sealed class Banner : Image
    {
        readonly PlayerPicture face;
        readonly Image emptyFrame;
        readonly Label questionMark, name, score;

        public Banner(Colour colour, int side) : base(Accent.Of(colour).Ribbon)
        {
            Size = new(256, 430);
            Offset = new(side * 388, 520);
            Children =
            [
                emptyFrame = new Image
                {
                    Sprite = Things.SpriteOf("frame_white"), Size = new(176), Offset = new(0, 96),
                    Children = [questionMark = new Label("?", TextStyles.Golden with { Size = 110 })],
                },
                face = new PlayerPicture { Size = new(176), Offset = new(0, 96) },
                name = new Label("", Accent.Of(colour).TextStyle with { Size = 42 })
                {
                    IsPlainText = true, Offset = new(0, -24), Size = new(216, 54), Wrap = false, SmallestSize = 28, Ellipsis = true,
                },
                score = new Label("", TextStyles.Golden with { Size = 132 }) { Offset = new(0, -118), Size = new(230, 140), Wrap = false },
            ];
        }

        public int Points { get; private set; }

        /// <param name="look">Null if there is no player yet.</param>
        public void Show(string name, PlayerLook? look, int points)
        {
            this.StopTweens();
            face.Active = look is not null;
            emptyFrame.Active = questionMark.Active = look is null;
            if (look is not null) face.Show(look);
            this.name.Text = name;
            score.Text = $"{points}";
            Points = points;
        }

        /// <summary>Hides the question mark, so that only the empty frame is left.</summary>
        public void HideQuestionMark() => questionMark.Active = false;

        public void AddPoints(int points)
        {
            int from = Points;
            Points += points;
            this.TweenNumber(from, Points, 0.3f, count => score.Text = $"{(int)MathF.Round(count)}");
            score.Pulse();
        }
    }

    /// <summary>The bar at the edge of the ring. A glove on it marks the player's share of the points.</summary>
    sealed class ShareBar : RectNode
    {
        const float BarWidth = 860;

        /// <summary>The part of the bar that even a player without points has, so that both colours stay visible.</summary>
        const float MinPart = 0.3f;

        readonly Image ownPart, glove;
        float share = 0.5f;

        public ShareBar(Colour ownColour, Colour opponentColour)
        {
            Offset = new(0, -650);
            Children =
            [
                new Image(Accent.Of(opponentColour).Button) { Size = new(BarWidth, 84) },
                ownPart = new Image(Accent.Of(ownColour).Button),
                glove = new Image { Sprite = Things.SpriteOf("glove"), Size = new(136), Angles = new(0, 0, -60) },
            ];
        }

        public void Show(float share, float seconds)
        {
            if (seconds > 0) this.TweenNumber(this.share, share, seconds, SetShare, Ease.OutQuad);
            else SetShare(share);
        }

        void SetShare(float share)
        {
            this.share = share;
            float ownWidth = BarWidth * (MinPart + share * (1 - 2 * MinPart));
            ownPart.Size = new(ownWidth, 84);
            ownPart.Offset = new((ownWidth - BarWidth) / 2, 0);
            glove.Offset = new(ownWidth - BarWidth / 2, 8);
        }
    }
}
