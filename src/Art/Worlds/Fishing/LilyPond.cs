/*
 * Composes a still pond scene from sprites in static fields, and gives each instance a small tree
 * of nodes to stand in front of it. Pond and View stack sky, trees, water, bank and plants from
 * back to front into one picture, for which Air, Bank and Water calculate the colour of a point.
 * The constructor places the finished foreground pictures but not the background, so the caller
 * has to put Dawn or Day behind it. Positions count from the middle of the screen with Y upwards.
 * Static fields are initialised from top to bottom, so a field must stand below those it uses.
 */
using static Tumbletray.Art.Chance;

namespace Tumbletray.Art;

/// <summary>
/// The first fishing water as one sees it from the end of the pier: a far shore, water that comes nearer, and what grows at both
/// sides. What belongs to a moment (fish, boats, splashes) goes between water and pier, where <see cref="OnWater"/> is; behind all of it
/// lies <see cref="Dawn"/> or <see cref="Day"/>.
/// </summary>
public sealed class LilyPond : RectNode
{
    /// <summary>Where the water ends at the other shore, from the middle of the screen.</summary>
    public const float Shore = 300;

    /// <summary>
    /// The lower edge of the 2560 high background, half its height below the middle.
    /// </summary>
    const float Foot = -1280;

    static readonly Vector3 level = new(14, 0, 0), above = new(34, 0, 0);

    static readonly Sprite
        dawn = Air("dawn", 0x86AEF2, 0xFFD2C2, 0xFFF2BE), day = Air("day", 0x4EACF2, 0xB4E6FA, 0xFFF0CC);

    /// <summary>
    /// Each position is used twice: From subtracts it while the picture is composed, and the
    /// constructor adds it again as the offset. Moving only one of the two would shift the
    /// picture's contents on the screen.
    /// </summary>
    static readonly Vector2 leftAt = new(-560, 10), rightAt = new(505, -330), pierAt = new(0, -820);

    /// <summary>What frames the water.</summary>
    static readonly Sprite
        left = Picture("reeds at the left", new(440, 560), From(leftAt, Thing("cattails", 470, level, -530, 0), Thing("lilypad", 200, above, -520, -214))),
        right = Picture("reeds at the right", new(590, 760), From(rightAt, Thing("lilypad", 240, above, 470, -70), Thing("waterlily", 300, above, 440, -250),
            Thing("cattails", 560, level, 520, -330), Thing("lilypad", 250, above, 500, -590))),
        pier = Picture("pier", new(1120, 920), From(pierAt,
            new Image(Bits.Glow) { Size = new(1240, 330), Offset = new(0, -590), Tint = 0x08324E, Alpha = 0.75f },
            Thing("mooringpost", 320, new(14, 0, 0), -420, -560),
            new Image(Bits.Glow) { Size = new(260, 120), Offset = new(-420, -712), Tint = 0x1A7AA6 }, new Image(Bits.Glow) { Size = new(200, 90), Offset = new(-420, -716), Tint = 0x1A7AA6 },
            new Image(Bits.Ring) { Size = new(170, 50), Offset = new(-420, -680), Alpha = 0.7f },
            Thing("pier", 1500, new(50, 0, 0), 0, -850)));

    /// <summary>All that stands still behind, for each time of the day.</summary>
    public static readonly Sprite
        Dawn = Pond("pond at dawn", dawn, new Image(Bits.Glow) { Size = new(1500, 620), Offset = new(-160, Shore - 70), Tint = 0xFFC8A0, Alpha = 0.7f }),
        Day = Pond("pond by day", day);

    /// <summary>A round window to another water, to be tinted, and what frames it.</summary>
    public static readonly Sprite
        Porthole = Sprite.Painted("porthole", new(300), static p =>
        {
            // The water line lies near Y = -20 and swings by 6. Above it, wave is positive.
            float far = p.Length(), wave = p.Y - 6 * MathF.Sin(p.X / 22) + 20;
            // Full light above the line, a bright strip 7 high along it, and darker water with
            // depth: at wave = -90 the light is 0.78 - 0.1 = 0.68. From radius 112 to 130 the edge
            // loses up to 0.16 more.
            float light = (wave > 0 ? 1 : MathF.Abs(wave) < 7 ? 1.1f : 0.78f + wave / 900) - 0.16f * Math.Clamp((far - 112) / 18, 0, 1);
            return new(light, light, light, Math.Clamp(140 - far, 0, 1));
        }),
        Rim = Sprite.Painted("rim", new(300), static p =>
        {
            // The ring's centre line has radius 138, and round grows from 0 there to 1 at both
            // edges, which darkens them. The sign flips at the centre line, so the outer half is
            // lit from the upper left and the inner half from the opposite side, which makes the
            // ring look rounded.
            float far = p.Length(), round = MathF.Abs(far - 138) / 12, light = 0.9f + 0.1f * Vector2.Dot(p / far, new(-0.5f, 0.85f)) * (far > 138 ? 1 : -1) - 0.14f * round * round;
            return new Colour(light, light, light + 0.03f).Fade(Math.Clamp(12 - MathF.Abs(far - 138), 0, 1));
        });

    /// <param name="isDawn">Calm, with mist; otherwise it is broad day.</param>
    public LilyPond(bool isDawn)
    {
        (Anchor, IsBackground) = (Anchor.Fill, true);
        // Later children cover earlier ones, so mist lies behind the things on the water, and the
        // pier is in front of everything.
        Children =
        [
            .. isDawn ? Mist() : [],
            OnWater = new RectNode("on water"),
            new Image(left) { Offset = leftAt }, new Image(right) { Offset = rightAt }, new Image(pier) { Offset = pierAt },
        ];
    }

    /// <summary>Stands behind the reeds and leaves in front.</summary>
    public RectNode OnWater { get; }

    static Sprite Picture(string name, Vector2 size, IEnumerable<Image> images, Sprite? wide = null) => Things.Kept(Collage.Of(name, size, images), wide);

    static Sprite Pond(string name, Sprite air, params Image[] light)
    {
        // The inner call runs first, and its 4000 wide picture is handed to the 1120 wide one as
        // its wide version. The light comes last in the list and so falls on the whole landscape.
        return View(1120, View(4000, null));

        Sprite View(float width, Sprite? wide) => Picture($"{name} {width}", new(width, 2560), [.. LilyPond.View(air, width), .. light], wide);
    }

    /// <summary>
    /// The air depends only on height, so one sprite can be stretched to either width. Water and
    /// bank also vary with X and are painted at the full width. Painting counts from the sprite's
    /// own middle, so the pond adds (300 - 1280) / 2 = -490 to get screen positions, the same value
    /// as its offset.
    /// </summary>
    static IEnumerable<Image> View(Sprite air, float width) =>
    [
        new Image(air) { Size = new(width, 2560) },
        new Image(Bits.Glow) { Tint = new Colour(1, 0.95f, 0.72f, 0.8f), Size = new(1300, 900), Offset = new(-250, Shore + 200) },
        Cloud(-330, 850, 0.8f), Cloud(300, 760, 1.05f), Cloud(40, 990, 0.55f),
        // Far trees are paler.
        .. Wood("fartree", 0.5f, 150, 250, 70, width), .. Wood("neartree", 0, 230, 200, 20, width),
        new Image(Sprite.Painted("pond", new(width, Shore - Foot), static p => Water(p + new Vector2(0, (Shore + Foot) / 2)))) { Offset = new(0, (Shore + Foot) / 2) },
        new Image(Sprite.Painted("bank", new(width, 150), Bank)) { Offset = new(0, Shore + 24) },
        Thing("watermill", 330, new(12, -24, 0), 250, Shore + 138),
        Thing("willow", 500, level, -400, Shore + 200), Thing("willow", 360, level, 470, Shore + 130),
        Mirrored("willow", 500, -400, Shore - 190), Mirrored("watermill", 330, 250, Shore - 100), Mirrored("willow", 360, 470, Shore - 120),
        Thing("lilypad", 150, above, -190, 250), Thing("waterlily", 190, above, -330, 190), Thing("lilypad", 120, above, 420, 250),
        // Beside the page
        Cloud(-1060, 760, 1.2f), Cloud(-1620, 940, 0.8f), Cloud(980, 930, 0.8f), Cloud(1540, 730, 1.1f),
        Thing("willow", 420, level, -1290, Shore + 160), Mirrored("willow", 420, -1290, Shore - 150), Thing("willow", 520, level, 1420, Shore + 200), Mirrored("willow", 520, 1420, Shore - 190),
        Thing("lilypad", 190, above, -860, 60), Thing("waterlily", 230, above, -1010, -40), Thing("lilypad", 260, above, -1480, -330), Thing("lilypad", 170, above, 980, 110), Thing("waterlily", 290, above, 1250, -260),
    ];

    /// <summary>Places on the screen become places in a picture around a middle.</summary>
    static IEnumerable<Image> From(Vector2 middle, params Image[] images)
    {
        // This changes the images themselves, so they must be new ones: a second pass would
        // subtract the middle again.
        foreach (var image in images) image.Offset -= middle;
        return images;
    }

    static Image Thing(string name, float size, Vector3 turn, float x, float y) => new(Things.Portrait(name, size, turn)) { Offset = new(x, y) };

    /// <summary>
    /// The term i * 5 % 3 gives 0, 2, 1, which puts the banks of mist at X = -400, 360 and -20
    /// instead of in a row. Their different last arguments, 9, 11 and 13, keep them from drifting
    /// in step.
    /// </summary>
    static IEnumerable<Image> Mist() => Enumerable.Range(0, 3).Select(static i => new Image(Bits.Glow)
    {
        Size = new(1100 + i % 2 * 300, 150 + i * 24), Offset = new(i * 5 % 3 * 380 - 400, Shore + 30 - i * 34), Tint = i % 2 == 0 ? 0xFFF4E4 : 0xFFFFFF, Alpha = 0.8f,
    }.Wander(60, 0, 9 + i * 2));

    /// <summary>What the water shows of the shore.</summary>
    static Image Mirrored(string name, float size, float x, float y) =>
        new(Things.Portrait(name, size, level)) { Offset = new(x, y), Scale = new(1, -0.8f, 1), Alpha = 0.26f, Tint = 0x6FC0B0 };

    static Image Cloud(float x, float y, float size) => new(Sky.Cloud) { Offset = new(x, y), Scale = new(size), Alpha = 0.9f };

    static IEnumerable<Image> Wood(string tree, float shift, float step, float size, float up, float width)
    {
        // Extra trees on each side of the page: none at width 1120, and 1440 / 150 = 9 at width
        // 4000. Negative indices continue the row to the left, so the trees on the page keep their
        // index, and with it their place and size, in both widths.
        int more = (int)((width - 1120) / 2 / step);
        for (int i = -more; i < 1300 / step + more; i++)
        {
            // Varies the size from 0.86 to 1.16 times the given one. It depends only on index and
            // shift, so the row comes out the same each time.
            float large = size * (0.86f + 0.3f * MathF.Abs(MathF.Sin(i * 2.6f + shift * 5)));
            yield return new(Things.Portrait(tree, 250, level)) { Offset = new((i + shift) * step - 600, Shore + large * 0.36f + up), Size = new(large) };
        }
    }

    /// <summary>
    /// Blends three colours: low up to the shore, middle at 640, top at 1280. Halfway between shore
    /// and middle, at Y = 470, the share is 170 / 340 = 0.5.
    /// </summary>
    static Sprite Air(string name, Colour top, Colour middle, Colour low) => Sprite.Painted(name, new(1120, 2560), p =>
        p.Y > 640 ? Colour.Mix(middle, top, (p.Y - 640) / 640) : Colour.Mix(low, middle, Math.Clamp((p.Y - Shore) / (640 - Shore), 0, 1)));

    static Colour Bank(Vector2 p)
    {
        // The top stays between 11 and 41 and the foot between -46 and -30, so the division by
        // their difference below can't meet zero.
        float top = 26 + 10 * MathF.Sin(p.X / 130) + 5 * MathF.Sin(p.X / 37), foot = -38 + 5 * MathF.Sin(p.X / 60 + 1) + 3 * MathF.Sin(p.X / 19);
        if (p.Y > top) return Colour.Clear;
        // Foam fades from 0.7 to nothing within 7 units below the foot.
        if (p.Y < foot) return new Colour(0.9f, 1, 1, 0.7f * Math.Clamp(1 - (foot - p.Y) / 7, 0, 1));
        float high = (p.Y - foot) / (top - foot);
        return high < 0.24f ? Colour.Mix(0x7A5A3C, 0xA87C4E, high * 4) : Colour.Mix(0x4E9E4A, 0xA6E070, high + 0.12f * MathF.Sin(p.X / 23 + p.Y / 9));
    }

    /// <summary>Nearer water is deeper, and one sees less of the sky in it. Light lies on it as a net.</summary>
    static Colour Water(Vector2 p)
    {
        // Here down runs from 0 at the shore to 1 at the foot. The 0.07 avoids a division by zero
        // and limits far to about 14 at the shore; at the foot it is about 0.93.
        float down = Math.Clamp((Shore - p.Y) / (Shore - Foot), 0, 1), far = 1 / (down + 0.07f);
        // Multiplying by far packs the pattern more tightly towards the shore, which makes the
        // flat picture look like a receding surface.
        Vector2 place = new(p.X * far / 330, far * 5.2f);
        float wave = MathF.Sin(place.X * 1.7f + place.Y * 2.1f) + MathF.Sin(place.Y * 3.7f - place.X * 0.8f) * 0.6f;
        // The last colour is reached at down = 0.8 and stays from there on; at 0.55 it is half
        // mixed in.
        var deep = down < 0.3f ? Colour.Mix(0xA4E8E0, 0x3FBCC8, down / 0.3f) : Colour.Mix(0x3FBCC8, 0x0F6C96, MathF.Min((down - 0.3f) / 0.5f, 1));
        // The wood stands on its head near the other shore.
        float wood = Math.Clamp(1 - (down - 0.012f * wave) / 0.115f, 0, 1);
        // The root keeps the reflection strong until close to its end: at wood = 0.25 half of the
        // strength is left.
        deep = Colour.Mix(deep, 0x4FA88C, 0.62f * MathF.Sqrt(wood));
        // Bright where Border is 0 and gone from 0.16 on. Squaring it below makes the lines
        // thinner.
        float net = Math.Clamp(1 - Plates(place * new Vector2(1.5f, 2.1f) + new Vector2(0.25f * wave, 0.2f * wave)).Border / 0.16f, 0, 1);
        float light = net * net * (0.16f + 0.2f * MathF.Sin(Math.Clamp(down * 1.3f, 0, 1) * MathF.PI));
        // A streak of light below the sun, which is also at X = -250. It widens from 90 to 510
        // towards the viewer while it fades to nothing.
        float path = MathF.Exp(-MathF.Pow((p.X + 250) / (90 + 420 * down), 2)) * (1 - down);
        // Only wave crests above 0.45 sparkle, so the streak breaks up into separate glints over a
        // faint even shine.
        light += path * (0.16f + 0.5f * MathF.Max(0, MathF.Sin(place.Y * 9 + wave * 2) - 0.45f));
        return Colour.Mix(deep, 0xF4FFFA, Math.Clamp(light, 0, 0.9f));
    }
}
