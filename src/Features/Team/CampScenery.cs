namespace Tumbletray.Game;

/// <summary>
/// The camp behind all pages about teams, with sky above and a meadow below. <see cref="Arrange"/> puts it where the page leaves room for it.
/// </summary>
sealed class CampScenery : RectNode
{
    /// <summary>The distance from the lower edge of the camp's picture up to the horizon.</summary>
    const float Horizon = 430;

    /// <summary>The meadow below the camp. It continues the pattern of the camp's grass and gets darker towards the bottom.</summary>
    static readonly Sprite meadow = Sprite.Painted("meadow", new(1080, 1500), static p =>
    {
        float down = Math.Clamp(0.5f - p.Y / 1500, 0, 1), x = p.X / 540, z = down * 4.2f + 1;
        var grass = Colour.Mix(0x83E76B, 0x3B9760, MathF.Min(1, down * 1.25f));
        float stripe = Math.Clamp((MathF.Sin(x * 3 * MathF.PI + MathF.Sin(z * 7) * 1.4f) - 0.55f) * 14, 0, 1);
        return Colour.Mix(grass, Colour.White, stripe * MathF.Min(down * 8, 1) * 0.07f);
    }, isSlowToDraw: true);

    /// <summary>
    /// The things in the camps of other teams. They are beside the page, so only a wide window shows them. Positions start from the middle of
    /// this camp's lower edge.
    /// </summary>
    static readonly (string Thing, float Size, float X, float Y)[] otherCampThings =
    [
        ("tent", 580, -1230, -520), ("lantern", 190, -900, -560), ("picnicbasket", 240, -1010, -700),
        ("tent", 560, 1290, -700), ("guitar", 270, 1010, -740), ("campfire", 260, 1130, -960),
    ];

    readonly RectNode skyGradient, mountains, camp, fire, bunting, otherCamps;
    readonly Image grass;
    readonly ColourRect placeholder;
    readonly TeamLogo teamLogo;

    public CampScenery()
    {
        Anchor = Anchor.Fill;
        ClipsContent = true;
        MirrorsForRtl = false;
        IsBackground = true;
        Children =
        [
            skyGradient = new Scenery(top: 0x7CCFC8, bottom: 0xFFF4CC, Scenery.Clouds()),
            mountains = new RectNode
            {
                Anchor = Anchor.Top, Pivot = new(0.5f, 0), Size = new(1080, 600),
                Children = [Scenery.Peaks(0x9ADDB4, height: 330), Scenery.Hills(0x74C98A, height: 150)],
            },
            placeholder = new ColourRect(0x83E76B) { Anchor = Anchor.TopStretch, Pivot = new(0.5f, 0), Size = new(0, Horizon) },
            grass = new Image(meadow) { Anchor = Anchor.Fill, RepeatDistance = 1080 },
            otherCamps = new RectNode("others")
            {
                Anchor = Anchor.Top,
                Children =
                [
                    .. otherCampThings.Select(static campThing => new RectNode
                    {
                        Offset = new(campThing.X, campThing.Y), Children = [PopUpScene.Figure(campThing.Thing, campThing.Size)],
                    }),
                ],
            },
            camp = new RectNode
            {
                Anchor = Anchor.Top, Pivot = new(0.5f, 0), Size = new(Camp.Size),
                Children =
                [
                    .. new[] { -2, -1, 1, 2 }.Select(static i => new Image(Camp.Woods) { Offset = new(i * Camp.Size, 0) }),
                    new Image(Camp.Picture), new EdgeBlend { Anchor = Anchor.Fill },
                    teamLogo = new TeamLogo { Offset = Camp.TeamLogoPosition, Size = new(164), Active = false },
                    fire = new RectNode
                    {
                        Offset = Camp.FirePosition,
                        Children =
                        [
                            new Image(EffectSprites.Glow) { Size = new(480, 420), Offset = new(0, 60), Tint = new(1, 0.72f, 0.3f, 0.9f) }
                                .Repeat(static glow => new Sequence()
                                    .Append(glow.ScaleTo(1.08f, 0.7f, Ease.InOutSine))
                                    .Append(glow.ScaleTo(0.96f, 0.9f, Ease.InOutSine))),
                            .. Enumerable.Range(0, 6).Select(CreateSpark),
                            new Image { Sprite = Things.SpriteOf("flame"), Size = new(190), Pivot = new(0.5f, 0.06f) }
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

    /// <summary>
    /// In a wide window, blends the edges of the camp's picture into the woods beside it. For this, transparent bands of increasing width
    /// are drawn on top of each other.
    /// </summary>
    sealed class EdgeBlend : RectNode
    {
        const int Bands = 10;

        const float MaxWidth = 0.03f;

        protected override void OnDraw(Painter painter)
        {
            bool areWoodsVisible = Host.Current.WindowUnitsWide >= ScreenFit.UnitsWide + 1;
            if (!areWoodsVisible) return;
            for (int i = 1; i <= Bands; i++)
            {
                float width = i * MaxWidth / Bands;
                // With these values, the overlapping bands show a tenth more of the woods at each step towards the edge.
                float alpha = 1f / i;
                DrawBand(painter, left: 0, right: width, alpha);
                DrawBand(painter, left: 1 - width, right: 1, alpha);
            }
        }

        /// <summary>Draws a band of the woods over the camp, from 0 at the left edge to 1 at the right one.</summary>
        void DrawBand(Painter painter, float left, float right, float alpha)
        {
            var textureArea = new Area(new(left, 0), new(right, 1));
            var screenArea = new Area(Area.Min + textureArea.Min * Area.Size, Area.Min + textureArea.Max * Area.Size);
            painter.DrawPart(Camp.Woods, screenArea, textureArea, Colour.White.Fade(alpha));
        }
    }

    static Image CreateSpark(int i) => new Image(EffectSprites.Glow) { Size = new(30 + i % 3 * 8), Tint = new(1, 0.8f, 0.35f) }.Repeat(spark =>
    {
        // Spreads the sparks irregularly across the fire.
        float x = (i * 37 % 100 - 50) * 1.1f;
        spark.Offset = new(x, 60);
        return new Sequence().Wait(i * 0.31f)
            .Append(spark.FadeTo(1, 0.1f).From(0))
            .Join(spark.OffsetToY(330 + i % 3 * 60, 1.9f, Ease.OutQuad).From(60))
            .Append(spark.FadeTo(0, 0.3f));
    });

    /// <summary>Hides the flame and the team's logo until the camp's picture is drawn. Before that there is only grass.</summary>
    protected override void OnUpdate()
    {
        bool isDrawn = Camp.Picture.HasPicture;
        placeholder.Active = !isDrawn;
        fire.Alpha = isDrawn ? 1 : 0;
        teamLogo.Alpha = isDrawn ? 1 : 0;
    }

    /// <param name="campBottom">The distance from the top of the page to the camp's lower edge. The meadow below it is free for other
    /// things.</param>
    /// <param name="isFireLit">Whether the campfire burns.</param>
    public void Arrange(float campBottom, bool isFireLit = true)
    {
        // The sky ends at the horizon, because the rest would be hidden.
        skyGradient.Anchor = Anchor.TopStretch;
        skyGradient.Pivot = new(0.5f, 1);
        skyGradient.Size = new(0, campBottom - Horizon + 30);
        mountains.Offset = new(0, Horizon - campBottom);
        placeholder.Offset = new(0, -campBottom);
        camp.Offset = new(0, -campBottom);
        otherCamps.Offset = new(0, -campBottom);
        grass.Inset = new(0, campBottom - 4, 0, 0);
        fire.Active = isFireLit;
        bool hasSkyAbove = campBottom > Camp.Size;
        // Without sky above the camp, the bunting would hang in the trees.
        bunting.Active = hasSkyAbove;
        // The other camps are further down than this one. With sky above, there is no room left for them.
        otherCamps.Active = !hasSkyAbove;
    }

    /// <summary>Shows the team's logo on the camp's banner; null removes it.</summary>
    public void Show(TeamData? team)
    {
        teamLogo.Active = team is not null;
        if (team is not null) teamLogo.Show(team.Logo, TeamLeagueModel.LeagueOf(team));
    }
}
