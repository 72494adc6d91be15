using System.Collections.Concurrent;

namespace Tumbletray.Art;

/// <summary>
/// The background of a page: a sky in two colours and, from back to front, the parts of a place. It is cheap to draw, moves a
/// little and ignores touches. <see cref="Sceneries"/> has one for each place. Another one takes one line:
/// <code>new Scenery(0x6EC6FF, 0xFFE9C7, Scenery.Clouds(), Scenery.Hills(0x8FD694, 500))</code>
/// A landscape of clay covers these simple parts as soon as it has been drawn:
/// <code>
/// new Scenery(0x6EC6FF, 0xFFE9C7, Scenery.Clouds())
/// {
///     Landscape = SkyCourse.Landscape, Foreground = [Scenery.FillWith(AmbientParticles.Motes)],
/// }
/// </code>
/// </summary>
public sealed class Scenery : RectNode
{
    static readonly ConcurrentDictionary<(Colour, Colour), Sprite> skies = [];

    readonly RectNode parts, foreground;
    readonly Image landscape;
    Sprite? landscapeSprite;

    public Scenery(Colour top, Colour bottom, params IReadOnlyList<RectNode> parts)
    {
        Anchor = Anchor.Fill;
        ClipsContent = true;
        MirrorsForRtl = false;
        IsBackground = true;
        Children =
        [
            this.parts = new RectNode { Anchor = Anchor.Fill, Children = [new Image(SkyOf(top, bottom)) { Anchor = Anchor.Fill }, .. parts] },
            landscape = new Image(),
            foreground = new RectNode { Anchor = Anchor.Fill },
        ];
    }

    /// <summary>The clay landscape, which hides the simple parts as soon as it has been drawn. Wide windows get a wider one.</summary>
    public Sprite? Landscape
    {
        get => landscapeSprite?.ForWindow(Host.Current.WindowUnitsWide);
        set => landscapeSprite = value;
    }

    /// <summary>The tint of the landscape, for example during a storm.</summary>
    public Colour LandscapeTint
    {
        get => landscape.Tint;
        set => landscape.Tint = value;
    }

    /// <summary>
    /// Whether the page's content is mirrored in right-to-left languages although there is a landscape. Nothing on the page may then have to
    /// match a place in it.
    /// </summary>
    public bool MayMirrorPage { get; init; }

    /// <summary>Aligns the landscape's upper edge with that of the page, in windows of all heights.</summary>
    public bool AlignsTop
    {
        init
        {
            if (value)
            {
                landscape.Anchor = Anchor.Top;
                landscape.Pivot = new(0.5f, 1);
            }
        }
    }

    /// <summary>Moving things in front of the landscape.</summary>
    public IReadOnlyList<RectNode> Foreground
    {
        set => foreground.Children = value;
    }

    /// <summary>Fades in a landscape that wasn't ready when the page appeared, for example a wider one after the window has grown.</summary>
    protected override void OnUpdate()
    {
        // A sprite's picture is drawn only while the sprite is at least slightly visible.
        const float hardlyVisible = 0.02f, fadeSeconds = 0.25f;
        landscape.Sprite = Landscape;
        if (landscape.Sprite is not { HasPicture: true }) landscape.Alpha = hardlyVisible;
        // A page that has waited for its landscape appears with it.
        else if (Host.Current.PendingViews.IsHidden(this)) landscape.Alpha = 1;
        else landscape.Alpha = MathF.Min(landscape.Alpha + Host.Current.Clock.RealDelta / fadeSeconds, 1);
        parts.IsCovered = landscape.Alpha >= 1 && landscape.Width >= Host.Current.WindowUnitsWide;
    }

    /// <summary>A narrow column, to be stretched to both sides.</summary>
    static Sprite SkyOf(Colour top, Colour bottom) => skies.GetOrAdd((top, bottom), static colours =>
    {
        var (top, bottom) = colours;
        return Sprite.Painted("air", new(12, ScreenHeight), p => Colour.Mix(bottom, top, p.Y / ScreenHeight + 0.5f), border: new(4, 0, 4, 0));
    });

    const float ScreenHeight = 2520;

    // Grounds on the lower edge, with their height in units

    public static RectNode Hills(Colour colour, float height) => Ground(Silhouettes.Hills, colour, height).Wander(x: 30, y: 0, seconds: 13);

    public static RectNode Dunes(Colour colour, float height) => Ground(Silhouettes.Dunes, colour, height);

    /// <summary>For mountains, ice or basalt.</summary>
    public static RectNode Peaks(Colour colour, float height) => Ground(Silhouettes.Peaks, colour, height);

    public static RectNode Bushes(Colour colour, float height) => Ground(Silhouettes.Bushes, colour, height).Wander(10, 6, 5);

    public static RectNode Coral(Colour colour, float height) => Ground(Silhouettes.Coral, colour, height).Wander(12, 0, 6);

    /// <summary>The edge of a table, a stage or a counter.</summary>
    public static RectNode Ledge(Colour colour, float height) => Ground(Silhouettes.Ledge, colour, height);

    /// <summary>The boards of a stage, behind a row of lamps along its edge.</summary>
    public static RectNode Footlights(Colour boards, Colour front, float height)
    {
        const int lampCount = 6;
        const float width = 1080, lampDistance = width / lampCount;
        return new()
        {
            Anchor = Anchor.Bottom,
            Children =
            [
                new Image(ScenerySprites.Boards) { Tint = boards, Pivot = new(0.5f, 0), Offset = new(0, height - 12), RepeatDistance = width },
                Row(height, [.. Enumerable.Range(0, lampCount).SelectMany(static i => Lamp((i - (lampCount - 1) / 2f) * lampDistance))]),
                Ledge(front, height),
                Row(height - 10, [.. Enumerable.Range(0, lampCount).Select(static i => Joint((i - lampCount / 2) * lampDistance))]),
                new ColourRect(0xF2B632) { Anchor = Anchor.Centre, Offset = new(0, height - 18), Size = new(width, 16), RepeatDistance = width },
            ],
        };

        static RectNode Row(float height, IReadOnlyList<Node> parts) => new() { Offset = new(0, height), RepeatDistance = width, Children = parts };

        static ColourRect Joint(float x) => new(Colour.Black.Fade(0.2f))
        {
            Anchor = Anchor.Centre, Pivot = new(0.5f, 1), Offset = new(x, 0), Size = new(8, 600),
        };

        // The edge hides the lamp's lower half.
        static IEnumerable<Image> Lamp(float x) =>
        [
            new(EffectSprites.Glow) { Tint = new(1, 0.9f, 0.55f, 0.75f), Offset = new(x, 30), Size = new(220, 190) },
            new(EffectSprites.Disc) { Tint = 0xE89A1E, Offset = new(x, -10), Size = new(72) },
            new(EffectSprites.Disc) { Tint = 0xFFF6C8, Offset = new(x, -10), Size = new(50) },
        ];
    }

    /// <summary>Water that rolls sideways.</summary>
    /// <param name="seconds">The time in which it rolls as far as its pattern is wide: below 0 to the left, above 0 to the right. At 0 it
    /// doesn't move.</param>
    public static RectNode Waves(Colour colour, float height, float seconds = 16)
    {
        var water = Ground(Silhouettes.Waves, colour, height);
        return seconds == 0 ? water : water.ScrollSideways(seconds);
    }

    /// <summary>Small waves on water seen from above. Distant ones are smaller.</summary>
    public static RectNode Ripples(Colour colour, float height)
    {
        const int count = 44;
        return new RectNode
        {
            Anchor = Anchor.Bottom, RepeatDistance = Silhouettes.Width, Children = [.. Enumerable.Range(0, count).Select(Ripple)],
        }.Wander(16, 0, 5);

        Image Ripple(int i)
        {
            // Steps of the golden ratio spread the ripples evenly.
            float x = i * 0.618f % 1 - 0.5f, distance = (i + 0.5f) / count;
            return new(ScenerySprites.Ripple)
            {
                Tint = colour, Offset = new(x * Silhouettes.Width, distance * height), Scale = new(1.1f - 0.6f * distance),
            };
        }
    }

    /// <summary>Clouds that roll like <see cref="Waves"/>.</summary>
    public static RectNode SeaOfClouds(Colour colour, float height, float seconds = 50)
    {
        var clouds = Ground(Silhouettes.Clouds, colour, height);
        return seconds == 0 ? clouds : clouds.ScrollSideways(seconds);
    }

    /// <summary>The heads of spectators, who hop.</summary>
    public static RectNode Crowd(Colour colour, float height) => Ground(Silhouettes.Crowd, colour, height).Wander(0, 12, 0.7f);

    /// <summary>Creates a ground. Grounds of different heights are shifted sideways, so that they don't look alike.</summary>
    static Image Ground(Sprite crest, Colour colour, float height) => new(crest)
    {
        Tint = colour, Anchor = Anchor.Bottom, Pivot = new(0.5f, 0), Offset = new(height * 0.7f % 240 - 120, -20),
        Size = new(Silhouettes.Width, height + 20), RepeatDistance = Silhouettes.Width,
    };

    /// <summary>
    /// Clay things that stand on the ground, the nearest last. X is the distance from the middle and Y the height of the thing's centre.
    /// Things more than half a page from the middle appear only in wide windows.
    /// </summary>
    public static RectNode StandingThings(params (string Thing, float X, float Y, float Size)[] things) => new()
    {
        Anchor = Anchor.Bottom,
        Children =
        [
            .. things.Select(static thing => new Image(Things.LargeSpriteOf(thing.Thing)) { Offset = new(thing.X, thing.Y), Size = new(thing.Size) }),
        ],
    };

    // In the air

    /// <summary>Clouds that drift back and forth.</summary>
    public static RectNode Clouds(float alpha = 1) => new()
    {
        Anchor = Anchor.Fill, Alpha = alpha,
        Children = [Cloud(-300, 690, 1), Cloud(330, 330, 0.7f), Cloud(-400, -60, 0.6f), Cloud(200, -520, 0.9f), Sky.CloudsBeside(Colour.White)],
    };

    static Image Cloud(float x, float y, float size) => new Image(Sky.Cloud) { Offset = new(x, y), Scale = new(size) }.Wander(70, 0, 12 / size);

    /// <summary>Rays of light that turn slowly around a point above the middle.</summary>
    public static RectNode Rays(Colour colour, float y = 300) =>
        new Image(EffectSprites.Rays) { Tint = colour, Offset = new(0, y), Size = new(2800) }.Spin(seconds: 90);

    /// <summary>A soft light that doesn't move.</summary>
    public static RectNode Glow(Colour colour, float y = 300, float size = 1600) =>
        new Image(EffectSprites.Glow) { Tint = colour, Offset = new(0, y), Size = new(size) };

    /// <summary>Cogwheels that drive each other.</summary>
    public static RectNode Cogs(Colour colour)
    {
        return new()
        {
            Anchor = Anchor.Fill, Children = [Cog(-420, 560, 760, 48), Cog(112, 800, 507, -32), Cog(440, -420, 760, -48), Cog(-92, -660, 507, 32)],
        };

        Image Cog(float x, float y, float size, float seconds) =>
            new Image(ScenerySprites.Cog) { Tint = colour, Offset = new(x, y), Size = new(size) }.Spin(seconds);
    }

    /// <summary>Particles all over the page: one of <see cref="AmbientParticles"/>.</summary>
    public static RectNode FillWith(ParticleSettings particles) => new() { Components = [new Particles(particles with { FillsWindow = true })] };

    // On the wall

    /// <summary>Felt dots in rows.</summary>
    public static RectNode Dots(Colour colour)
    {
        var dots = from row in Enumerable.Range(-8, 17)
                   from column in Enumerable.Range(-3, 7)
                   select new Image(EffectSprites.Disc) { Tint = colour, Offset = new((column + row % 2 * 0.5f) * 220, row * 190), Size = new(84) };
        return new RectNode { RepeatDistance = 7 * 220, Children = [.. dots] }.Wander(30, 30, 9);
    }

    public static RectNode Stripes(Colour colour) => new()
    {
        Anchor = Anchor.Fill, RepeatDistance = 7 * 180,
        Children =
        [
            .. Enumerable.Range(-3, 7).Select(i => new ColourRect(colour) { Anchor = Anchor.VerticalStretch, Offset = new(i * 180, 0), Size = new(90, 0) }),
        ],
    };

    public static RectNode Tiles(Colour joints) => new()
    {
        Anchor = Anchor.Fill,
        Children =
        [
            .. Enumerable.Range(-3, 6).Select(i =>
                new ColourRect(joints) { Anchor = Anchor.VerticalStretch, Offset = new(i * 180 + 90, 0), Size = new(8, 0), RepeatDistance = 6 * 180 }),
            .. Enumerable.Range(-7, 15).Select(i => new ColourRect(joints) { Anchor = Anchor.HorizontalStretch, Offset = new(0, i * 180), Size = new(0, 8) }),
        ],
    };

    /// <summary>Striped cloth that hangs from the upper edge.</summary>
    public static RectNode Awning(Colour colour, Colour secondColour) => new()
    {
        Anchor = Anchor.TopStretch, IsBackground = true, RepeatDistance = 8 * 135,
        Children =
        [
            .. Enumerable.Range(0, 8).Select(i =>
                new Image(ScenerySprites.Flap) { Pivot = new(0.5f, 1), Offset = new((i - 3.5f) * 135, 0), Tint = i % 2 == 0 ? colour : secondColour }),
        ],
    };

    /// <summary>Little flags on two strings that sag from the upper edge.</summary>
    public static RectNode Bunting(params Colour[] colours)
    {
        const int flagCount = 8;
        const float halfString = 280;
        return new() { Anchor = Anchor.Top, RepeatDistance = 4 * halfString, Children = [.. Enumerable.Range(0, 2 * flagCount).Select(Flag)] };

        Image Flag(int i)
        {
            // The middle of the string, and the flag's position on it from -1 to 1.
            float middle = (i / flagCount * 2 - 1) * halfString, position = (i % flagCount + 0.5f) / flagCount * 2 - 1;
            return new Image(ScenerySprites.Pennant)
            {
                Tint = colours[i % colours.Length], Pivot = new(0.5f, 1), Angles = new(0, 0, position * 16),
                Offset = new(middle + position * halfString, -20 - 74 * (1 - position * position)),
            }.Sway(degrees: 5, seconds: 1.3f + i % 3 * 0.2f);
        }
    }

    /// <summary>Heavy curtains on both sides, which reach the edges of the window.</summary>
    public static RectNode Curtains(Colour colour)
    {
        // Neighbouring pieces of cloth are two folds apart, so that the folds continue.
        const float twoFolds = 184;
        return new RectNode
        {
            Anchor = Anchor.Fill,
            Children =
            [
                new Drape
                {
                    Anchor = Anchor.LeftStretch, Side = -1,
                    Children = [new RectNode { Anchor = Anchor.LeftStretch, Offset = new(-30, 0), Children = [.. Cloth()] }.Wander(12, 0, 4)],
                },
                new Drape
                {
                    Anchor = Anchor.RightStretch, Side = 1,
                    Children =
                    [
                        // The cloth's free edge is on its right. Half a turn brings it to the left.
                        new RectNode { Anchor = Anchor.RightStretch, Offset = new(30, 0), Angles = new(0, 0, 180), Children = [.. Cloth()] }.Wander(12, 0, 5),
                    ],
                },
            ],
        };

        IEnumerable<Image> Cloth() => Enumerable.Range(0, 12).Select(i =>
            new Image(ScenerySprites.Curtain) { Tint = colour, Anchor = Anchor.LeftStretch, Pivot = new(0, 0.5f), Offset = new(-i * twoFolds, 0) });
    }

    /// <summary>Half of a curtain. In wide windows it is drawn further aside, so that they show the stage and not only cloth.</summary>
    sealed class Drape : RectNode
    {
        const float MaxShift = 460;

        /// <summary>-1 for the left half, 1 for the right one.</summary>
        public float Side { get; init; }

        protected override void OnUpdate()
        {
            float windowMargin = (Host.Current.WindowUnitsWide - Host.Current.Screen.Width) / 2;
            Offset = new(Side * Math.Clamp(windowMargin - 300, 0, MaxShift), 0);
        }
    }

    /// <summary>Thin beams that sweep across the page.</summary>
    public static RectNode Lasers(Colour colour)
    {
        return new() { Anchor = Anchor.Fill, Children = [Laser(560, 24), Laser(120, -32), Laser(-420, 18), Laser(-760, -14)] };

        Image Laser(float y, float angle) => new Image(ScenerySprites.Laser) { Tint = colour, Offset = new(0, y), Angles = new(0, 0, angle) }.Sway(7, 4);
    }
}
