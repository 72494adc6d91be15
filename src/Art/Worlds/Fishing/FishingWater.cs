using static Tumbletray.Art.Noise;

namespace Tumbletray.Art;

/// <summary>
/// The foreground of a fishing water, seen from the end of the pier: mist, the plants on both sides, and the pier itself. Temporary things
/// such as fish, boats and splashes go into <see cref="OnWater"/>, behind the plants and the pier. <see cref="LandscapeOf"/> returns the
/// water and its far shore, to put behind all of this. Each of the four waters has its own light and shore.
/// </summary>
public sealed class FishingWater : RectNode
{
    /// <summary>The height of the far shore, measured from the middle of the screen.</summary>
    public const float ShoreY = 300;

    const float BottomY = -1280, MiddleY = (ShoreY + BottomY) / 2;

    /// <summary>The width of the landscape in windows that aren't wider than the page.</summary>
    const float PageWidth = 1120;

    static readonly Vector3 sideView = new(14, 0, 0), topView = new(34, 0, 0);

    static readonly Vector2 leftPosition = new(-560, 10), rightPosition = new(505, -330), pierPosition = new(0, -950), postPosition = new(-420, -560);

    /// <summary>A thing on the shore or in the water.</summary>
    /// <param name="IsFlat">Whether it lies on the water. It is then seen more from above.</param>
    readonly record struct PlacedThing(string Name, float Size, float X, float Y, bool IsFlat = false, float Turn = 0)
    {
        public Colour Tint { get; init; } = Colour.White;
    }

    /// <param name="FarWater">The water's colour at the far shore. The colours after it are nearer to the viewer.</param>
    sealed record Theme(string Name, Colour SkyTop, Colour SkyMiddle, Colour SkyBottom, Colour FarWater, Colour NearWater, Colour DeepWater)
    {
        public Colour Sun { get; init; } = new(1, 0.95f, 0.72f, 0.8f);

        /// <summary>The light over the water at sunrise or sunset.</summary>
        public Colour Glow { get; init; }

        public Colour Glitter { get; init; } = 0xF4FFFA;

        /// <summary>The colour of the forest's reflection in the water.</summary>
        public Colour Reflection { get; init; } = 0x4FA88C;

        public (Colour Earth, Colour LightEarth, Colour Grass, Colour LightGrass) Bank { get; init; } = (0x7A5A3C, 0xA87C4E, 0x4E9E4A, 0xA6E070);

        /// <summary>The distant row of trees. Its height is measured from <see cref="ShoreY"/>.</summary>
        public (string Tree, Colour Tint, float Size, float Height) FarForest { get; init; } = ("fartree", Colour.White, 250, 70);

        /// <summary>The row of trees in front of <see cref="FarForest"/>.</summary>
        public (string Tree, Colour Tint, float Size, float Height) NearForest { get; init; } = ("neartree", Colour.White, 200, 20);

        /// <summary>Things on the shore, which the water reflects. Their Y is relative to <see cref="ShoreY"/>.</summary>
        public required PlacedThing[] OnShore { get; init; }

        /// <summary>Things in the water, near the far shore.</summary>
        public required PlacedThing[] InWater { get; init; }

        public required PlacedThing[] LeftPlants { get; init; }

        public required PlacedThing[] RightPlants { get; init; }

        /// <summary>The mist over the distant water in the morning and in the evening. Null if there is none.</summary>
        public Colour? Mist { get; init; }

        public Sprite Landscape => field ??= DrawLandscape(this);

        public Sprite Left => field ??= Picture($"{Name} at the left", new(440, 560), RelativeTo(leftPosition, [.. LeftPlants.Select(Thing)]));

        public Sprite Right => field ??= Picture($"{Name} at the right", new(590, 760), RelativeTo(rightPosition, [.. RightPlants.Select(Thing)]));
    }

    static readonly PlacedThing[] reeds = [new("cattails", Size: 470, X: -530, Y: 0), new("lilypad", 200, -520, -214, IsFlat: true)];

    static readonly Theme[] themes =
    [
        new("lily pond", SkyTop: 0x86AEF2, SkyMiddle: 0xFFD2C2, SkyBottom: 0xFFF2BE, FarWater: 0xA4E8E0, NearWater: 0x3FBCC8, DeepWater: 0x0F6C96)
        {
            Glow = ((Colour)0xFFC8A0).Fade(0.7f), Mist = 0xFFF4E4,
            OnShore = [new("watermill", 330, 250, 138, Turn: -24), new("willow", 500, -400, 212), new("willow", 360, 470, 150)],
            InWater =
            [
                new("lilypad", 150, -190, 250, IsFlat: true), new("waterlily", 190, -330, 190, IsFlat: true),
                new("lilypad", 120, 420, 250, IsFlat: true),
            ],
            LeftPlants = reeds,
            RightPlants =
            [
                new("lilypad", 240, 470, -70, IsFlat: true), new("waterlily", 300, 440, -250, IsFlat: true),
                new("cattails", 560, 520, -330), new("lilypad", 250, 500, -590, IsFlat: true),
            ],
        },
        new("otter river", 0x3C9CF2, 0xA6E0FC, 0xF2FAD8, 0xB4F0D8, 0x34B49A, 0x0C665E)
        {
            Reflection = 0x2F8A5C, Bank = (0x6E6A66, 0xA8A49C, 0x3E9A46, 0x9CDC5C), NearForest = ("pine", Colour.White, 260, 30),
            OnShore =
            [
                new("windmill", 380, 300, 170), new("pine", 430, -430, 160), new("pine", 330, -250, 120), new("pine", 380, 480, 140),
                new("tent", 190, -60, 70),
            ],
            InWater = [new("riverstone", 130, -300, 226), new("riverstone", 90, -200, 236), new("riverstone", 110, 110, 206)],
            LeftPlants = [new("cattails", 440, -540, 20), new("riverstone", 230, -500, -190)],
            RightPlants =
            [
                new("riverstone", 230, 480, -60), new("cattails", 480, 540, -260),
                new("riverstone", 330, 470, -400), new("riverstone", 190, 350, -470),
            ],
        },
        new("misty lake", 0x27307E, 0x7E6CC4, 0xF2B4CC, 0xB8AEE8, 0x5266B6, 0x161F58)
        {
            Sun = new(0.95f, 0.9f, 1, 0.75f), Glow = ((Colour)0xE8A8D8).Fade(0.55f), Glitter = 0xE8E4FF,
            Reflection = 0x3E4A8E, Bank = (0x3A3560, 0x5E5688, 0x3C4E86, 0x7C8CC8), Mist = 0xE8E0FF,
            FarForest = ("fartree", 0x9E9CE0, 250, 70), NearForest = ("fir", 0x6C78C0, 280, 30),
            OnShore =
            [
                new("boathouse", 330, 290, 130) { Tint = 0xC8C4F4 }, new("fir", 460, -420, 170) { Tint = 0x5A68B4 },
                new("fir", 350, 480, 154) { Tint = 0x6472BC }, new("lantern", 130, -170, 50),
            ],
            InWater =
            [
                new("lilypad", 150, -220, 230, IsFlat: true) { Tint = 0x7C88D0 }, new("waterlily", 180, 380, 190, IsFlat: true) { Tint = 0xC8C4FF },
            ],
            LeftPlants = [new("cattails", 470, -530, 0) { Tint = 0x8088D4 }, new("lilypad", 200, -520, -214, IsFlat: true) { Tint = 0x7080CC }],
            RightPlants =
            [
                new("waterlily", 300, 440, -190, IsFlat: true) { Tint = 0xC0BCFF }, new("cattails", 560, 520, -330) { Tint = 0x7880CC },
                new("lilypad", 250, 500, -590, IsFlat: true) { Tint = 0x6474C4 },
            ],
        },
        new("coral bay", 0x1FA8F4, 0x9CE8F8, 0xFFF0C0, 0xB8FFE8, 0x2CD0CC, 0x0C78B0)
        {
            Sun = new(1, 0.93f, 0.6f, 0.9f), Reflection = 0x58D0B0, Bank = (0xD8A458, 0xF0C880, 0xF8DC9C, 0xFFF4CC),
            FarForest = ("palm", 0xC8F0D8, 210, 56), NearForest = ("palm", Colour.White, 270, 60),
            OnShore = [new("palm", 520, -400, 210), new("palm", 430, 450, 196), new("makeover_terrace", 210, 190, 70)],
            // The middle stays free for other players' boats.
            InWater = [new("sailboat", 130, 660, 230), new("starfish", 70, -880, 210, IsFlat: true)],
            LeftPlants = [new("palm", 310, -680, 50), new("riverstone", 170, -695, -105) { Tint = 0xFFD8C0 }],
            RightPlants =
            [
                new("riverstone", 260, 490, -70) { Tint = 0xFFD8C0 }, new("palm", 540, 540, -300),
                new("riverstone", 300, 500, -540) { Tint = 0xFFD0B8 },
            ],
        },
    ];

    /// <summary>The pier, and the post to which a boat is moored. The pictures are as small as possible, because even transparent pixels cost time.</summary>
    static readonly Sprite
        pier = Picture("pier", new(1120, 660), RelativeTo(pierPosition,
            new Image(EffectSprites.Glow) { Size = new(1240, 300), Offset = new(0, -700), Tint = 0x08324E, Alpha = 0.6f },
            Thing("pier", size: 1500, turn: new(50, 0, 0), x: 0, y: -850))),
        post = Picture("mooring post", new(270, 400), RelativeTo(postPosition,
            Thing("mooringpost", size: 320, sideView, x: -420, y: -560),
            // The water around the post's foot
            new Image(EffectSprites.Glow) { Size = new(260, 120), Offset = new(-420, -712), Tint = 0x1A7AA6 },
            new Image(EffectSprites.Glow) { Size = new(200, 90), Offset = new(-420, -716), Tint = 0x1A7AA6 },
            new Image(EffectSprites.Ring) { Size = new(170, 50), Offset = new(-420, -680), Alpha = 0.7f }));

    /// <summary>A porthole with water behind it, for round buttons, and its frame. Both are to be tinted.</summary>
    public static readonly Sprite
        Porthole = Sprite.Painted("porthole", new(300), static p =>
        {
            float radius = p.Length(), aboveWater = p.Y - 6 * MathF.Sin(p.X / 22) + 20;
            float light = aboveWater switch { > 0 => 1, > -7 => 1.1f, _ => 0.78f + aboveWater / 900 };
            light -= 0.16f * Math.Clamp((radius - 112) / 18, 0, 1);
            return new(light, light, light, Math.Clamp(140 - radius, 0, 1));
        }),
        PortholeFrame = Sprite.Painted("rim", new(300), static p =>
        {
            float radius = p.Length(), round = MathF.Abs(radius - 138) / 12;
            float light = 0.9f + 0.1f * Vector2.Dot(p / radius, new(-0.5f, 0.85f)) * (radius > 138 ? 1 : -1) - 0.14f * round * round;
            return new Colour(light, light, light + 0.03f).Fade(Math.Clamp(12 - MathF.Abs(radius - 138), 0, 1));
        });

    readonly Image left, right;
    readonly RectNode mist;

    public FishingWater()
    {
        Anchor = Anchor.Fill;
        IsBackground = true;
        Children =
        [
            mist = new RectNode("mist"),
            OnWater = new RectNode("on water"),
            left = new Image { Offset = leftPosition },
            right = new Image { Offset = rightPosition },
            new Image(post) { Offset = postPosition },
            new Image(pier) { Offset = pierPosition },
        ];
    }

    /// <summary>The parent of temporary things, such as fish and boats. They are behind the plants and the pier.</summary>
    public RectNode OnWater { get; }

    /// <summary>Whether mist lies on the water. Set it to false to blow the mist away.</summary>
    public bool HasMist
    {
        get => mist.Active;
        set => mist.Active = value;
    }

    /// <summary>
    /// Returns the background picture of a water: the water itself, the far shore and the sky. Waters are numbered from 1 to 4.
    /// </summary>
    public static Sprite LandscapeOf(int water) => themes[water - 1].Landscape;

    /// <summary>Shows the foreground of a water. Waters are numbered from 1 to 4.</summary>
    public void Show(int water)
    {
        var theme = themes[water - 1];
        left.Sprite = theme.Left;
        right.Sprite = theme.Right;
        mist.Children = theme.Mist is { } colour ? [.. Mist(colour)] : [];
    }

    static Sprite Picture(string name, Vector2 size, IEnumerable<Image> images, Sprite? wideVersion = null) =>
        Things.Cached(Collage.Combine(name, size, images), wideVersion);

    static Sprite DrawLandscape(Theme theme)
    {
        return Draw(PageWidth, wideVersion: Draw(4000, wideVersion: null));

        Sprite Draw(float width, Sprite? wideVersion) =>
            Picture($"{theme.Name} {width}", new(width, 2560), LandscapeImages(theme, width), wideVersion);
    }

    static IEnumerable<Image> LandscapeImages(Theme theme, float width) =>
    [
        new Image(Sprite.Painted("air", new(PageWidth, 2560), p => SkyColour(theme, p))) { Size = new(width, 2560) },
        new Image(EffectSprites.Glow) { Tint = theme.Sun, Size = new(1300, 900), Offset = new(-250, ShoreY + 200) },
        Cloud(-330, 850, 0.8f), Cloud(300, 760, 1.05f), Cloud(40, 990, 0.55f),
        // Two rows of trees, of which the distant one is paler
        .. Forest(theme.FarForest, shift: 0.5f, step: 150, width), .. Forest(theme.NearForest, shift: 0, step: 230, width),
        new Image(Sprite.Painted("water", new(width, ShoreY - BottomY), p => WaterColour(theme, p + new Vector2(0, MiddleY)))) { Offset = new(0, MiddleY) },
        new Image(Sprite.Painted("bank", new(width, 150), p => BankColour(theme, p))) { Offset = new(0, ShoreY + 24) },
        .. theme.OnShore.Select(static thing => Thing(thing with { Y = ShoreY + thing.Y })),
        .. theme.OnShore.Select(thing => Reflection(theme, thing)),
        .. theme.InWater.Select(Thing),
        // Wide windows also show what is beside the page. Some of the page's things appear there again.
        Cloud(-1060, 760, 1.2f), Cloud(-1620, 940, 0.8f), Cloud(980, 930, 0.8f), Cloud(1540, 730, 1.1f),
        .. BesidePage(theme, theme.OnShore[1], -1290), .. BesidePage(theme, theme.OnShore[^1], 1420),
        .. theme.InWater.SelectMany(static (thing, i) => (Image[])
        [
            Thing(thing with { X = -900 - i * 330, Y = 40 - i * 150, Size = thing.Size * 1.4f }),
            Thing(thing with { X = 1010 + i * 280, Y = 70 - i * 190, Size = thing.Size * 1.5f }),
        ]),
        new Image(EffectSprites.Glow) { Size = new(1500, 620), Offset = new(-160, ShoreY - 70), Tint = theme.Glow },
    ];

    static Image[] BesidePage(Theme theme, PlacedThing thing, float x) => [Thing(thing with { X = x, Y = ShoreY + thing.Y }), Reflection(theme, thing with { X = x })];

    /// <summary>Converts positions on the screen to positions in a picture with this middle.</summary>
    static IEnumerable<Image> RelativeTo(Vector2 middle, params Image[] images)
    {
        foreach (var image in images) image.Offset -= middle;
        return images;
    }

    static Image Thing(PlacedThing thing)
    {
        var image = Thing(thing.Name, thing.Size, (thing.IsFlat ? topView : sideView) with { Y = thing.Turn }, thing.X, thing.Y);
        image.Tint = thing.Tint;
        return image;
    }

    static Image Thing(string name, float size, Vector3 turn, float x, float y) => new(Things.SpriteOf(name, size, turn)) { Offset = new(x, y) };

    static IEnumerable<Image> Mist(Colour colour) => Enumerable.Range(0, 3).Select(i => new Image(EffectSprites.Glow)
    {
        Size = new(1100 + i % 2 * 300, 150 + i * 24), Offset = new(i * 5 % 3 * 380 - 400, ShoreY + 30 - i * 34),
        Tint = i % 2 == 0 ? colour : Colour.White, Alpha = 0.8f,
    }.Wander(x: 60, y: 0, seconds: 9 + i * 2));

    /// <summary>The reflection of a thing on the shore.</summary>
    static Image Reflection(Theme theme, PlacedThing thing) => new(Things.SpriteOf(thing.Name, thing.Size, sideView))
    {
        Offset = new(thing.X, ShoreY - thing.Y * 0.9f - 10), Scale = new(1, -0.8f, 1),
        Alpha = 0.26f, Tint = Colour.Mix(theme.Reflection, Colour.White, 0.25f),
    };

    static Image Cloud(float x, float y, float size) => new(Sky.Cloud) { Offset = new(x, y), Scale = new(size), Alpha = 0.9f };

    /// <summary>A row of trees.</summary>
    /// <param name="shift">How far the row is shifted to the right, in steps.</param>
    /// <param name="step">The distance between two trees.</param>
    static IEnumerable<Image> Forest((string Tree, Colour Tint, float Size, float Height) forest, float shift, float step, float width)
    {
        int extraTrees = (int)((width - PageWidth) / 2 / step);
        for (int i = -extraTrees; i < 1300 / step + extraTrees; i++)
        {
            float treeSize = forest.Size * (0.86f + 0.3f * MathF.Abs(MathF.Sin(i * 2.6f + shift * 5)));
            yield return new(Things.SpriteOf(forest.Tree, 250, sideView))
            {
                Offset = new((i + shift) * step - 600, ShoreY + treeSize * 0.36f + forest.Height), Size = new(treeSize), Tint = forest.Tint,
            };
        }
    }

    static Colour SkyColour(Theme theme, Vector2 p)
    {
        const float middleY = 640, topY = 1280;
        return p.Y > middleY
            ? Colour.Mix(theme.SkyMiddle, theme.SkyTop, (p.Y - middleY) / (topY - middleY))
            : Colour.Mix(theme.SkyBottom, theme.SkyMiddle, Math.Clamp((p.Y - ShoreY) / (middleY - ShoreY), 0, 1));
    }

    static Colour BankColour(Theme theme, Vector2 p)
    {
        // The bank's upper and lower edge
        float top = 26 + 10 * MathF.Sin(p.X / 130) + 5 * MathF.Sin(p.X / 37);
        float foot = -38 + 5 * MathF.Sin(p.X / 60 + 1) + 3 * MathF.Sin(p.X / 19);
        if (p.Y > top) return Colour.Clear;
        if (p.Y < foot) return new Colour(0.9f, 1, 1, 0.7f * Math.Clamp(1 - (foot - p.Y) / 7, 0, 1)); // a line of foam
        float height = (p.Y - foot) / (top - foot);
        return height < 0.24f ? Colour.Mix(theme.Bank.Earth, theme.Bank.LightEarth, height * 4)
            : Colour.Mix(theme.Bank.Grass, theme.Bank.LightGrass, height + 0.12f * MathF.Sin(p.X / 23 + p.Y / 9));
    }

    /// <summary>
    /// Returns the colour of the water. Near the viewer it is deeper and reflects less of the sky. Light lies on it as a net of bright
    /// lines.
    /// </summary>
    static Colour WaterColour(Theme theme, Vector2 p)
    {
        float down = Math.Clamp((ShoreY - p.Y) / (ShoreY - BottomY), 0, 1); // from 0 at the far shore to 1 at the lower edge
        float distance = 1 / (down + 0.07f);
        Vector2 position = new(p.X * distance / 330, distance * 5.2f); // on the water, as seen from above
        float wave = MathF.Sin(position.X * 1.7f + position.Y * 2.1f) + MathF.Sin(position.Y * 3.7f - position.X * 0.8f) * 0.6f;
        var water = down < 0.3f
            ? Colour.Mix(theme.FarWater, theme.NearWater, down / 0.3f)
            : Colour.Mix(theme.NearWater, theme.DeepWater, MathF.Min((down - 0.3f) / 0.5f, 1));
        // The forest is reflected near the far shore.
        float forest = Math.Clamp(1 - (down - 0.012f * wave) / 0.115f, 0, 1);
        water = Colour.Mix(water, theme.Reflection, 0.62f * MathF.Sqrt(forest));
        float caustics = Math.Clamp(1 - Cells(position * new Vector2(1.5f, 2.1f) + new Vector2(0.25f * wave, 0.2f * wave)).Border / 0.16f, 0, 1);
        float light = caustics * caustics * (0.16f + 0.2f * MathF.Sin(Math.Clamp(down * 1.3f, 0, 1) * MathF.PI));
        float sunReflection = MathF.Exp(-MathF.Pow((p.X + 250) / (90 + 420 * down), 2)) * (1 - down);
        light += sunReflection * (0.16f + 0.5f * MathF.Max(0, MathF.Sin(position.Y * 9 + wave * 2) - 0.45f));
        return Colour.Mix(water, theme.Glitter, Math.Clamp(light, 0, 0.9f));
    }
}
