namespace Tumbletray.Game;

/// <summary>
/// The camp behind all that has to do with teams: sky above it, and a meadow that goes on below it. <see cref="Stand"/> puts it where a page
/// leaves room for it.
/// </summary>
sealed class CampScene : RectNode
{
    /// <summary>Where the sky begins, from the foot of the picture.</summary>
    const float Horizon = 430;

    /// <summary>The pattern of the grass in front of the camp goes on and fades.</summary>
    static readonly Sprite meadow = Sprite.Painted("meadow", new(1080, 1500), static p =>
    {
        float down = Math.Clamp(0.5f - p.Y / 1500, 0, 1), x = p.X / 540, z = down * 4.2f + 1;
        var grass = Colour.Mix(0x83E76B, 0x3B9760, MathF.Min(1, down * 1.25f));
        float stripe = Math.Clamp((MathF.Sin(x * 3 * MathF.PI + MathF.Sin(z * 7) * 1.4f) - 0.55f) * 14, 0, 1);
        return Colour.Mix(grass, Colour.White, stripe * MathF.Min(down * 8, 1) * 0.07f);
    }, slow: true);

    /// <summary>Of other teams, beside the page: from the middle of the camp's foot.</summary>
    static readonly (string Thing, float Size, float X, float Y)[] beside =
    [
        ("tent", 580, -1230, -520), ("lantern", 190, -900, -560), ("picnicbasket", 240, -1010, -700),
        ("tent", 560, 1290, -700), ("guitar", 270, 1010, -740), ("campfire", 260, 1130, -960),
    ];

    readonly RectNode air, sky, camp, fire, bunting, others;
    readonly Image grass;
    readonly Block lawn;
    readonly TeamCom sign;

    public CampScene()
    {
        Anchor = Anchor.Fill;
        (Clips, Mirrors, IsBackground) = (true, false, true);
        Children =
        [
            air = new Scenery(0x7CCFC8, 0xFFF4CC, Scenery.Clouds()),
            sky = new RectNode
            {
                Anchor = Anchor.Top, Pivot = new(0.5f, 0), Size = new(1080, 600),
                Children = [Scenery.Peaks(0x9ADDB4, 330), Scenery.Hills(0x74C98A, 150)],
            },
            lawn = new Block(0x83E76B) { Anchor = Anchor.TopStretch, Pivot = new(0.5f, 0), Size = new(0, Horizon) },
            grass = new Image(meadow) { Anchor = Anchor.Fill, Repeats = 1080 },
            others = new RectNode("others")
            {
                Anchor = Anchor.Top,
                Children = [.. beside.Select(static one => new RectNode { Offset = new(one.X, one.Y), Children = [Stage.Standing(one.Thing, one.Size)] })],
            },
            camp = new RectNode
            {
                Anchor = Anchor.Top, Pivot = new(0.5f, 0), Size = new(Camp.Side),
                Children =
                [
                    .. new[] { -2, -1, 1, 2 }.Select(static i => new Image(Camp.Woods) { Offset = new(i * Camp.Side, 0) }),
                    new Image(Camp.Picture), new Verge { Anchor = Anchor.Fill },
                    sign = new TeamCom { Offset = Camp.SignAt, Size = new(164), Active = false },
                    fire = new RectNode
                    {
                        Offset = Camp.FireAt,
                        Children =
                        [
                            new Image(Bits.Glow) { Size = new(480, 420), Offset = new(0, 60), Tint = new(1, 0.72f, 0.3f, 0.9f) }
                                .Repeat(static glow => new Sequence()
                                    .Append(glow.ScaleTo(1.08f, 0.7f, Ease.InOutSine))
                                    .Append(glow.ScaleTo(0.96f, 0.9f, Ease.InOutSine))),
                            .. Enumerable.Range(0, 6).Select(Spark),
                            new Image { Sprite = Things.Portrait("flame"), Size = new(190), Pivot = new(0.5f, 0.06f) }
                                .Repeat(static flame => new Sequence()
                                    .Append(flame.ScaleTo(new Vector3(0.94f, 1.08f, 1), 0.34f, Ease.InOutSine))
                                    .Append(flame.ScaleTo(new Vector3(1.04f, 0.95f, 1), 0.42f, Ease.InOutSine))),
                        ],
                    },
                ],
            },
            bunting = Scenery.Bunting(0xFF5A6C, 0xFFD23E, 0x4A9CFF, 0xFFFFFF),
        ];
    }

    /// <summary>In a wide window the woods softly take the place of the camp's edges: ever wider bands of them lie on each other.</summary>
    sealed class Verge : RectNode
    {
        const int Bands = 10;

        const float Widest = 0.03f;

        protected override void OnDraw(Painter painter)
        {
            if (Host.Current.WindowWidth < ScreenFit.UnitsWide + 1) return;
            for (int i = 1; i <= Bands; i++)
            {
                float wide = i * Widest / Bands;
                foreach (float from in (ReadOnlySpan<float>)[0, 1 - wide])
                {
                    var part = new Area(new(from, 0), new(from + wide, 1));
                    painter.Piece(Camp.Woods, new(Area.Min + part.Min * Area.Size, Area.Min + part.Max * Area.Size), part, Colour.White.Fade(0.3f));
                }
            }
        }
    }

    static Image Spark(int i) => new Image(Bits.Glow) { Size = new(30 + i % 3 * 8), Tint = new(1, 0.8f, 0.35f) }.Repeat(spark =>
    {
        float x = (i * 37 % 100 - 50) * 1.1f;
        spark.Offset = new(x, 60);
        return new Sequence().Wait(i * 0.31f)
            .Append(spark.FadeTo(1, 0.1f).From(0))
            .Join(spark.OffsetToY(330 + i % 3 * 60, 1.9f, Ease.OutQuad).From(60))
            .Append(spark.FadeTo(0, 0.3f));
    });

    /// <summary>No flame without logs; where the camp will be there is grass so far.</summary>
    protected override void OnUpdate()
    {
        lawn.Active = !Camp.Picture.WasDrawn;
        fire.Alpha = sign.Alpha = lawn.Active ? 0 : 1;
    }

    /// <param name="foot">So far below the upper edge of the page its meadow is free.</param>
    /// <param name="isLit">Nobody sits at a fire that is out.</param>
    public void Stand(float foot, bool isLit = true)
    {
        // What nobody sees needn't be drawn.
        (air.Anchor, air.Pivot, air.Size) = (Anchor.TopStretch, new(0.5f, 1), new(0, foot - Horizon + 30));
        sky.Offset = new(0, Horizon - foot);
        lawn.Offset = new(0, -foot);
        camp.Offset = others.Offset = new(0, -foot);
        grass.Inset = new(0, foot - 4, 0, 0);
        fire.Active = isLit;
        // Where the trees reach the upper edge it would hang in them.
        bunting.Active = foot > Camp.Side;
        // There the meadow ends before them.
        others.Active = !bunting.Active;
    }

    /// <summary>The team's sign on its banner; none without a team.</summary>
    public void Show(TeamData? team)
    {
        sign.Active = team is not null;
        if (team is not null) sign.Show(team.Logo, TeamLvModel.LevelOf(team));
    }
}
