using static Tumbletray.Art.Chance;

namespace Tumbletray.Art;

/// <summary>
/// The foreground of a fishing water, seen from the end of the pier: mist, the plants on both sides, and the pier itself. Temporary things
/// such as fish, boats and splashes go into <see cref="OnWater"/>, behind the plants and the pier. <see cref="LandscapeOf"/> returns the
/// water and its far shore, to put behind all of this. Each of the four waters has its own light and shore.
/// </summary>
public sealed class FishingWater : RectNode
{
    /// <summary>The height of the far shore, measured from the middle of the screen.</summary>
    public const float Shore = 300;

    const float Foot = -1280, Middle = (Shore + Foot) / 2;

    static readonly Vector3 level = new(14, 0, 0), above = new(34, 0, 0);

    static readonly Vector2 leftAt = new(-560, 10), rightAt = new(505, -330), pierAt = new(0, -950), postAt = new(-420, -560);

    /// <summary>A thing on the shore or in the water.</summary>
    readonly record struct Spot(string Name, float Size, float X, float Y, bool IsFlat = false, float Turn = 0)
    {
        public Colour Tint { get; init; } = Colour.White;
    }

    /// <param name="Far">The water's colour at the far shore. The colours after it are nearer to the viewer.</param>
    sealed record Look(string Name, Colour Top, Colour Middle, Colour Low, Colour Far, Colour Near, Colour Deep)
    {
        public Colour Sun { get; init; } = new(1, 0.95f, 0.72f, 0.8f);

        /// <summary>The light over the water at sunrise or sunset.</summary>
        public Colour Glow { get; init; }

        public Colour Light { get; init; } = 0xF4FFFA;

        /// <summary>The colour of the forest's reflection in the water.</summary>
        public Colour Mirrored { get; init; } = 0x4FA88C;

        public (Colour Earth, Colour LightEarth, Colour Grass, Colour LightGrass) Bank { get; init; } = (0x7A5A3C, 0xA87C4E, 0x4E9E4A, 0xA6E070);

        public (string Tree, Colour Tint, float Size, float Up) FarWood { get; init; } = ("fartree", Colour.White, 250, 70);

        public (string Tree, Colour Tint, float Size, float Up) NearWood { get; init; } = ("neartree", Colour.White, 200, 20);

        /// <summary>Things on the shore, which the water reflects.</summary>
        public required Spot[] OnShore { get; init; }

        /// <summary>Things in the water, near the far shore.</summary>
        public required Spot[] Afloat { get; init; }

        public required Spot[] AtLeft { get; init; }

        public required Spot[] AtRight { get; init; }

        /// <summary>The mist over the distant water in the morning and in the evening. Null if there is none.</summary>
        public Colour? Mist { get; init; }

        public Sprite Landscape => field ??= Pond(this);

        public Sprite Left => field ??= Picture($"{Name} at the left", new(440, 560), From(leftAt, [.. AtLeft.Select(Thing)]));

        public Sprite Right => field ??= Picture($"{Name} at the right", new(590, 760), From(rightAt, [.. AtRight.Select(Thing)]));
    }

    static readonly Spot[] reeds = [new("cattails", 470, -530, 0), new("lilypad", 200, -520, -214, IsFlat: true)];

    static readonly Look[] looks =
    [
        new("lily pond", 0x86AEF2, 0xFFD2C2, 0xFFF2BE, 0xA4E8E0, 0x3FBCC8, 0x0F6C96)
        {
            Glow = ((Colour)0xFFC8A0).Fade(0.7f), Mist = 0xFFF4E4,
            OnShore = [new("watermill", 330, 250, 138, Turn: -24), new("willow", 500, -400, 212), new("willow", 360, 470, 150)],
            Afloat =
            [
                new("lilypad", 150, -190, 250, IsFlat: true), new("waterlily", 190, -330, 190, IsFlat: true),
                new("lilypad", 120, 420, 250, IsFlat: true),
            ],
            AtLeft = reeds,
            AtRight =
            [
                new("lilypad", 240, 470, -70, IsFlat: true), new("waterlily", 300, 440, -250, IsFlat: true),
                new("cattails", 560, 520, -330), new("lilypad", 250, 500, -590, IsFlat: true),
            ],
        },
        new("otter river", 0x3C9CF2, 0xA6E0FC, 0xF2FAD8, 0xB4F0D8, 0x34B49A, 0x0C665E)
        {
            Mirrored = 0x2F8A5C, Bank = (0x6E6A66, 0xA8A49C, 0x3E9A46, 0x9CDC5C), NearWood = ("pine", Colour.White, 260, 30),
            OnShore =
            [
                new("windmill", 380, 300, 170), new("pine", 430, -430, 160), new("pine", 330, -250, 120), new("pine", 380, 480, 140),
                new("tent", 190, -60, 70),
            ],
            Afloat = [new("riverstone", 130, -300, 226), new("riverstone", 90, -200, 236), new("riverstone", 110, 110, 206)],
            AtLeft = [new("cattails", 440, -540, 20), new("riverstone", 230, -500, -190)],
            AtRight =
            [
                new("riverstone", 230, 480, -60), new("cattails", 480, 540, -260),
                new("riverstone", 330, 470, -400), new("riverstone", 190, 350, -470),
            ],
        },
        new("misty lake", 0x27307E, 0x7E6CC4, 0xF2B4CC, 0xB8AEE8, 0x5266B6, 0x161F58)
        {
            Sun = new(0.95f, 0.9f, 1, 0.75f), Glow = ((Colour)0xE8A8D8).Fade(0.55f), Light = 0xE8E4FF,
            Mirrored = 0x3E4A8E, Bank = (0x3A3560, 0x5E5688, 0x3C4E86, 0x7C8CC8), Mist = 0xE8E0FF,
            FarWood = ("fartree", 0x9E9CE0, 250, 70), NearWood = ("fir", 0x6C78C0, 280, 30),
            OnShore =
            [
                new("boathouse", 330, 290, 130) { Tint = 0xC8C4F4 }, new("fir", 460, -420, 170) { Tint = 0x5A68B4 },
                new("fir", 350, 480, 154) { Tint = 0x6472BC }, new("lantern", 130, -170, 50),
            ],
            Afloat =
            [
                new("lilypad", 150, -220, 230, IsFlat: true) { Tint = 0x7C88D0 }, new("waterlily", 180, 380, 190, IsFlat: true) { Tint = 0xC8C4FF },
            ],
            AtLeft = [new("cattails", 470, -530, 0) { Tint = 0x8088D4 }, new("lilypad", 200, -520, -214, IsFlat: true) { Tint = 0x7080CC }],
            AtRight =
            [
                new("waterlily", 300, 440, -190, IsFlat: true) { Tint = 0xC0BCFF }, new("cattails", 560, 520, -330) { Tint = 0x7880CC },
                new("lilypad", 250, 500, -590, IsFlat: true) { Tint = 0x6474C4 },
            ],
        },
        new("coral bay", 0x1FA8F4, 0x9CE8F8, 0xFFF0C0, 0xB8FFE8, 0x2CD0CC, 0x0C78B0)
        {
            Sun = new(1, 0.93f, 0.6f, 0.9f), Mirrored = 0x58D0B0, Bank = (0xD8A458, 0xF0C880, 0xF8DC9C, 0xFFF4CC),
            FarWood = ("palm", 0xC8F0D8, 210, 56), NearWood = ("palm", Colour.White, 270, 60),
            OnShore = [new("palm", 520, -400, 210), new("palm", 430, 450, 196), new("makeover_terrace", 210, 190, 70)],
            // The middle stays free for other players' boats.
            Afloat = [new("sailboat", 130, 660, 230), new("starfish", 70, -880, 210, IsFlat: true)],
            AtLeft = [new("palm", 310, -680, 50), new("riverstone", 170, -695, -105) { Tint = 0xFFD8C0 }],
            AtRight =
            [
                new("riverstone", 260, 490, -70) { Tint = 0xFFD8C0 }, new("palm", 540, 540, -300),
                new("riverstone", 300, 500, -540) { Tint = 0xFFD0B8 },
            ],
        },
    ];

    /// <summary>Cut as small as possible, because transparent parts of a picture take time, too.</summary>
    static readonly Sprite
        pier = Picture("pier", new(1120, 660), From(pierAt,
            new Image(Bits.Glow) { Size = new(1240, 300), Offset = new(0, -700), Tint = 0x08324E, Alpha = 0.6f },
            Thing("pier", 1500, new(50, 0, 0), 0, -850))),
        post = Picture("mooring post", new(270, 400), From(postAt,
            Thing("mooringpost", 320, level, -420, -560),
            new Image(Bits.Glow) { Size = new(260, 120), Offset = new(-420, -712), Tint = 0x1A7AA6 },
            new Image(Bits.Glow) { Size = new(200, 90), Offset = new(-420, -716), Tint = 0x1A7AA6 },
            new Image(Bits.Ring) { Size = new(170, 50), Offset = new(-420, -680), Alpha = 0.7f }));

    /// <summary>A round window to another water, to be tinted, and its frame.</summary>
    public static readonly Sprite
        Porthole = Sprite.Painted("porthole", new(300), static p =>
        {
            float far = p.Length(), wave = p.Y - 6 * MathF.Sin(p.X / 22) + 20;
            float light = (wave > 0 ? 1 : MathF.Abs(wave) < 7 ? 1.1f : 0.78f + wave / 900) - 0.16f * Math.Clamp((far - 112) / 18, 0, 1);
            return new(light, light, light, Math.Clamp(140 - far, 0, 1));
        }),
        Rim = Sprite.Painted("rim", new(300), static p =>
        {
            float far = p.Length(), round = MathF.Abs(far - 138) / 12;
            float light = 0.9f + 0.1f * Vector2.Dot(p / far, new(-0.5f, 0.85f)) * (far > 138 ? 1 : -1) - 0.14f * round * round;
            return new Colour(light, light, light + 0.03f).Fade(Math.Clamp(12 - MathF.Abs(far - 138), 0, 1));
        });

    readonly Image left, right;
    readonly RectNode mist;

    public FishingWater()
    {
        (Anchor, IsBackground) = (Anchor.Fill, true);
        Children =
        [
            mist = new RectNode("mist"),
            OnWater = new RectNode("on water"),
            left = new Image { Offset = leftAt },
            right = new Image { Offset = rightAt },
            new Image(post) { Offset = postAt },
            new Image(pier) { Offset = pierAt },
        ];
    }

    /// <summary>For temporary things. They are behind the reeds and leaves in front.</summary>
    public RectNode OnWater { get; }

    /// <summary>Whether mist lies on the water. Set it to false to blow the mist away.</summary>
    public bool IsQuiet
    {
        get => mist.Active;
        set => mist.Active = value;
    }

    /// <summary>
    /// Returns the background picture of a water: the water itself, the far shore and the sky. Waters are numbered from 1 to 4.
    /// </summary>
    public static Sprite LandscapeOf(int water) => looks[water - 1].Landscape;

    public void Show(int water)
    {
        var look = looks[water - 1];
        (left.Sprite, right.Sprite) = (look.Left, look.Right);
        mist.Children = look.Mist is { } colour ? [.. Mist(colour)] : [];
    }

    static Sprite Picture(string name, Vector2 size, IEnumerable<Image> images, Sprite? wide = null) => Things.Kept(Collage.Of(name, size, images), wide);

    static Sprite Pond(Look look)
    {
        return View(1120, View(4000, null));

        Sprite View(float width, Sprite? wide) => Picture($"{look.Name} {width}", new(width, 2560), FishingWater.View(look, width), wide);
    }

    static IEnumerable<Image> View(Look look, float width) =>
    [
        new Image(Sprite.Painted("air", new(1120, 2560), p => Air(look, p))) { Size = new(width, 2560) },
        new Image(Bits.Glow) { Tint = look.Sun, Size = new(1300, 900), Offset = new(-250, Shore + 200) },
        Cloud(-330, 850, 0.8f), Cloud(300, 760, 1.05f), Cloud(40, 990, 0.55f),
        // Distant trees are paler.
        .. Wood(look.FarWood, 0.5f, 150, width), .. Wood(look.NearWood, 0, 230, width),
        new Image(Sprite.Painted("water", new(width, Shore - Foot), p => Water(look, p + new Vector2(0, Middle)))) { Offset = new(0, Middle) },
        new Image(Sprite.Painted("bank", new(width, 150), p => Bank(look, p))) { Offset = new(0, Shore + 24) },
        .. look.OnShore.Select(static spot => Thing(spot with { Y = Shore + spot.Y })),
        .. look.OnShore.Select(spot => Mirrored(look, spot)),
        .. look.Afloat.Select(Thing),
        // Beside the page
        Cloud(-1060, 760, 1.2f), Cloud(-1620, 940, 0.8f), Cloud(980, 930, 0.8f), Cloud(1540, 730, 1.1f),
        .. Beside(look, look.OnShore[1], -1290), .. Beside(look, look.OnShore[^1], 1420),
        .. look.Afloat.SelectMany(static (spot, i) => (Image[])
        [
            Thing(spot with { X = -900 - i * 330, Y = 40 - i * 150, Size = spot.Size * 1.4f }),
            Thing(spot with { X = 1010 + i * 280, Y = 70 - i * 190, Size = spot.Size * 1.5f }),
        ]),
        new Image(Bits.Glow) { Size = new(1500, 620), Offset = new(-160, Shore - 70), Tint = look.Glow },
    ];

    static Image[] Beside(Look look, Spot spot, float x) => [Thing(spot with { X = x, Y = Shore + spot.Y }), Mirrored(look, spot with { X = x })];

    /// <summary>Converts positions on the screen to positions in a picture with this middle.</summary>
    static IEnumerable<Image> From(Vector2 middle, params Image[] images)
    {
        foreach (var image in images) image.Offset -= middle;
        return images;
    }

    static Image Thing(Spot spot)
    {
        var image = Thing(spot.Name, spot.Size, (spot.IsFlat ? above : level) with { Y = spot.Turn }, spot.X, spot.Y);
        image.Tint = spot.Tint;
        return image;
    }

    static Image Thing(string name, float size, Vector3 turn, float x, float y) => new(Things.Portrait(name, size, turn)) { Offset = new(x, y) };

    static IEnumerable<Image> Mist(Colour colour) => Enumerable.Range(0, 3).Select(i => new Image(Bits.Glow)
    {
        Size = new(1100 + i % 2 * 300, 150 + i * 24), Offset = new(i * 5 % 3 * 380 - 400, Shore + 30 - i * 34),
        Tint = i % 2 == 0 ? colour : Colour.White, Alpha = 0.8f,
    }.Wander(60, 0, 9 + i * 2));

    /// <summary>The reflection of a thing on the shore.</summary>
    static Image Mirrored(Look look, Spot spot) => new(Things.Portrait(spot.Name, spot.Size, level))
    {
        Offset = new(spot.X, Shore - spot.Y * 0.9f - 10), Scale = new(1, -0.8f, 1),
        Alpha = 0.26f, Tint = Colour.Mix(look.Mirrored, Colour.White, 0.25f),
    };

    static Image Cloud(float x, float y, float size) => new(Sky.Cloud) { Offset = new(x, y), Scale = new(size), Alpha = 0.9f };

    static IEnumerable<Image> Wood((string Tree, Colour Tint, float Size, float Up) wood, float shift, float step, float width)
    {
        int more = (int)((width - 1120) / 2 / step);
        for (int i = -more; i < 1300 / step + more; i++)
        {
            float large = wood.Size * (0.86f + 0.3f * MathF.Abs(MathF.Sin(i * 2.6f + shift * 5)));
            yield return new(Things.Portrait(wood.Tree, 250, level))
            {
                Offset = new((i + shift) * step - 600, Shore + large * 0.36f + wood.Up), Size = new(large), Tint = wood.Tint,
            };
        }
    }

    static Colour Air(Look look, Vector2 p) =>
        p.Y > 640 ? Colour.Mix(look.Middle, look.Top, (p.Y - 640) / 640)
            : Colour.Mix(look.Low, look.Middle, Math.Clamp((p.Y - Shore) / (640 - Shore), 0, 1));

    static Colour Bank(Look look, Vector2 p)
    {
        float top = 26 + 10 * MathF.Sin(p.X / 130) + 5 * MathF.Sin(p.X / 37), foot = -38 + 5 * MathF.Sin(p.X / 60 + 1) + 3 * MathF.Sin(p.X / 19);
        if (p.Y > top) return Colour.Clear;
        if (p.Y < foot) return new Colour(0.9f, 1, 1, 0.7f * Math.Clamp(1 - (foot - p.Y) / 7, 0, 1));
        float high = (p.Y - foot) / (top - foot);
        return high < 0.24f ? Colour.Mix(look.Bank.Earth, look.Bank.LightEarth, high * 4)
            : Colour.Mix(look.Bank.Grass, look.Bank.LightGrass, high + 0.12f * MathF.Sin(p.X / 23 + p.Y / 9));
    }

    /// <summary>
    /// Returns the colour of the water. Near the viewer it is deeper and reflects less of the sky. Light lies on it as a net of bright
    /// lines.
    /// </summary>
    static Colour Water(Look look, Vector2 p)
    {
        float down = Math.Clamp((Shore - p.Y) / (Shore - Foot), 0, 1), far = 1 / (down + 0.07f);
        Vector2 place = new(p.X * far / 330, far * 5.2f);
        float wave = MathF.Sin(place.X * 1.7f + place.Y * 2.1f) + MathF.Sin(place.Y * 3.7f - place.X * 0.8f) * 0.6f;
        var deep = down < 0.3f ? Colour.Mix(look.Far, look.Near, down / 0.3f) : Colour.Mix(look.Near, look.Deep, MathF.Min((down - 0.3f) / 0.5f, 1));
        // The forest is reflected near the far shore.
        float wood = Math.Clamp(1 - (down - 0.012f * wave) / 0.115f, 0, 1);
        deep = Colour.Mix(deep, look.Mirrored, 0.62f * MathF.Sqrt(wood));
        float net = Math.Clamp(1 - Plates(place * new Vector2(1.5f, 2.1f) + new Vector2(0.25f * wave, 0.2f * wave)).Border / 0.16f, 0, 1);
        float light = net * net * (0.16f + 0.2f * MathF.Sin(Math.Clamp(down * 1.3f, 0, 1) * MathF.PI));
        float path = MathF.Exp(-MathF.Pow((p.X + 250) / (90 + 420 * down), 2)) * (1 - down);
        light += path * (0.16f + 0.5f * MathF.Max(0, MathF.Sin(place.Y * 9 + wave * 2) - 0.45f));
        return Colour.Mix(deep, look.Light, Math.Clamp(light, 0, 0.9f));
    }
}
