using System.Collections.Concurrent;

namespace Tumbletray.Art;

/// <summary>
/// What lies behind a whole page: air in two colours and, from back to front, whatever makes the place. It is cheap to draw,
/// drifts a little and catches no touch. <see cref="Moods"/> has one ready for each place; another is one line:
/// <code>new Scenery(0x6EC6FF, 0xFFE9C7, Scenery.Clouds(), Scenery.Hills(0x8FD694, 500))</code>
/// </summary>
public sealed class Scenery : RectNode
{
    static readonly ConcurrentDictionary<(Colour, Colour), Sprite> airs = [];

    public Scenery(Colour top, Colour bottom, params IReadOnlyList<RectNode> parts)
    {
        Anchor = Anchor.Fill;
        Clips = true;
        Children = [new Image(AirOf(top, bottom)) { Anchor = Anchor.Fill }, .. parts];
    }

    /// <summary>A column that is stretched to both sides.</summary>
    static Sprite AirOf(Colour top, Colour bottom) => airs.GetOrAdd((top, bottom), static colours =>
        Sprite.Painted("air", new(12, ScreenHeight), p => Colour.Mix(colours.Item2, colours.Item1, p.Y / ScreenHeight + 0.5f), new(4, 0, 4, 0)));

    const float ScreenHeight = 2520;

    // On the lower edge, so many units high

    public static RectNode Hills(Colour colour, float height) => Ground(Silhouettes.Hills, colour, height).Wander(30, 0, 13);

    public static RectNode Dunes(Colour colour, float height) => Ground(Silhouettes.Dunes, colour, height);

    /// <summary>Mountains, ice or basalt.</summary>
    public static RectNode Peaks(Colour colour, float height) => Ground(Silhouettes.Peaks, colour, height);

    public static RectNode Bushes(Colour colour, float height) => Ground(Silhouettes.Bushes, colour, height).Wander(10, 6, 5);

    public static RectNode Coral(Colour colour, float height) => Ground(Silhouettes.Coral, colour, height).Wander(12, 0, 6);

    /// <summary>The edge of a table, a stage or a counter.</summary>
    public static RectNode Ledge(Colour colour, float height) => Ground(Silhouettes.Ledge, colour, height);

    /// <summary>Water that rolls on; with seconds below 0 to the left, with 0 it is still.</summary>
    public static RectNode Waves(Colour colour, float height, float seconds = 16) =>
        Ground(Silhouettes.Waves, colour, height) is var water && seconds == 0 ? water : water.Roll(seconds);

    public static RectNode SeaOfClouds(Colour colour, float height, float seconds = 50) => Ground(Silhouettes.Clouds, colour, height).Roll(seconds);

    /// <summary>Heads of spectators who hop.</summary>
    public static RectNode Crowd(Colour colour, float height) => Ground(Silhouettes.Crowd, colour, height).Wander(0, 12, 0.7f);

    /// <summary>Grounds of other heights stand elsewhere, so that they don't look alike.</summary>
    static Image Ground(Sprite crest, Colour colour, float height) => new(crest)
    {
        Tint = colour, Anchor = Anchor.Bottom, Pivot = new(0.5f, 0), Offset = new(height * 0.7f % 240 - 120, -20), Size = new(Silhouettes.Width, height + 20),
    };

    // In the air

    /// <summary>Clouds that wander to and fro.</summary>
    public static RectNode Clouds(float alpha = 1) => new()
    {
        Anchor = Anchor.Fill, Alpha = alpha, Children = [Cloud(-300, 690, 1), Cloud(330, 330, 0.7f), Cloud(-400, -60, 0.6f), Cloud(200, -520, 0.9f)],
    };

    static Image Cloud(float x, float y, float size) => new Image(Sky.Cloud) { Offset = new(x, y), Scale = new(size) }.Wander(70, 0, 12 / size);

    /// <summary>Light that turns slowly around a point above the middle.</summary>
    public static RectNode Rays(Colour colour, float y = 300) => new Image(Bits.Rays) { Tint = colour, Offset = new(0, y), Size = new(2800) }.Spin(90);

    /// <summary>A soft light that stands still.</summary>
    public static RectNode Glow(Colour colour, float y = 300, float size = 1600) => new Image(Bits.Glow) { Tint = colour, Offset = new(0, y), Size = new(size) };

    /// <summary>Cog wheels that drive each other.</summary>
    public static RectNode Cogs(Colour colour)
    {
        return new() { Anchor = Anchor.Fill, Children = [Cog(-420, 560, 760, 48), Cog(112, 800, 507, -32), Cog(440, -420, 760, -48), Cog(-92, -660, 507, 32)] };

        Image Cog(float x, float y, float size, float seconds) => new Image(Backgrounds.Cog) { Tint = colour, Offset = new(x, y), Size = new(size) }.Spin(seconds);
    }

    /// <summary>What falls, rises or twinkles all over the page: one of <see cref="Drifts"/>.</summary>
    public static RectNode Full(ParticleRecipe drift) => new() { Components = [new Particles(drift)] };

    // On the wall

    /// <summary>Felt dots in rows.</summary>
    public static RectNode Dots(Colour colour) => new RectNode
    {
        Children = [.. from row in Enumerable.Range(-8, 17) from column in Enumerable.Range(-3, 7)
                       select new Image(Bits.Disc) { Tint = colour, Offset = new((column + row % 2 * 0.5f) * 220, row * 190), Size = new(84) }],
    }.Wander(30, 30, 9);

    public static RectNode Stripes(Colour colour) => new()
    {
        Anchor = Anchor.Fill, Children = [.. Enumerable.Range(-3, 7).Select(i => new Block(colour) { Anchor = Anchor.CentreStretch, Offset = new(i * 180, 0), Size = new(90, 0) })],
    };

    /// <summary>A seam along the edges, as on felt.</summary>
    public static RectNode Stitches(Colour thread) => new Seam(thread) { Inset = new(26) };

    sealed class Seam(Colour thread) : RectNode
    {
        const float Stitch = 34, Gap = 22, Thick = 7;

        protected override void OnDraw(Painter painter)
        {
            var area = Area;
            for (float x = area.Min.X + Gap; x < area.Max.X - Stitch; x += Stitch + Gap)
            {
                painter.Fill(new(new(x, area.Min.Y), new(x + Stitch, area.Min.Y + Thick)), thread);
                painter.Fill(new(new(x, area.Max.Y - Thick), new(x + Stitch, area.Max.Y)), thread);
            }
            for (float y = area.Min.Y + Gap; y < area.Max.Y - Stitch; y += Stitch + Gap)
            {
                painter.Fill(new(new(area.Min.X, y), new(area.Min.X + Thick, y + Stitch)), thread);
                painter.Fill(new(new(area.Max.X - Thick, y), new(area.Max.X, y + Stitch)), thread);
            }
        }
    }

    public static RectNode Tiles(Colour joints) => new()
    {
        Anchor = Anchor.Fill,
        Children =
        [
            .. Enumerable.Range(-3, 6).Select(i => new Block(joints) { Anchor = Anchor.CentreStretch, Offset = new(i * 180 + 90, 0), Size = new(8, 0) }),
            .. Enumerable.Range(-7, 15).Select(i => new Block(joints) { Anchor = Anchor.MiddleStretch, Offset = new(0, i * 180), Size = new(0, 8) }),
        ],
    };

    /// <summary>Striped cloth that hangs from the upper edge.</summary>
    public static RectNode Awning(Colour colour, Colour other) => new()
    {
        Anchor = Anchor.Top,
        Children = [.. Enumerable.Range(0, 8).Select(i => new Image(Backgrounds.Flap) { Pivot = new(0.5f, 1), Offset = new((i - 3.5f) * 135, 0), Tint = i % 2 == 0 ? colour : other })],
    };

    /// <summary>Little flags on two strings that sag from the upper edge.</summary>
    public static RectNode Bunting(params Colour[] colours)
    {
        const int flags = 8;
        return new() { Anchor = Anchor.Top, Children = [.. Enumerable.Range(0, 2 * flags).Select(Flag)] };

        Image Flag(int i)
        {
            float along = (i % flags + 0.5f) / flags * 2 - 1;
            return new Image(Backgrounds.Pennant)
            {
                Tint = colours[i % colours.Length], Pivot = new(0.5f, 1), Angles = new(0, 0, along * 16),
                Offset = new((i / flags * 2 - 1) * 280 + along * 280, -20 - 74 * (1 - along * along)),
            }.Repeat(flag => new Sequence().Append(flag.TurnTo(along * 16 + 5, 1.3f + i % 3 * 0.2f, Ease.InOutSine).From(along * 16 - 5).Loop(2, back: true)));
        }
    }

    /// <summary>Heavy cloth at both sides.</summary>
    public static RectNode Curtains(Colour colour) => new()
    {
        Anchor = Anchor.Fill,
        Children =
        [
            new Image(Backgrounds.Curtain) { Tint = colour, Anchor = Anchor.LeftStretch, Pivot = new(0, 0.5f), Offset = new(-30, 0) }.Wander(12, 0, 4),
            new Image(Backgrounds.Curtain) { Tint = colour, Anchor = Anchor.RightStretch, Pivot = new(0, 0.5f), Offset = new(30, 0), Angles = new(0, 0, 180) }.Wander(12, 0, 5),
        ],
    };

    /// <summary>Thin beams that cross the page and sweep.</summary>
    public static RectNode Lasers(Colour colour)
    {
        return new() { Anchor = Anchor.Fill, Children = [Laser(560, 24), Laser(120, -32), Laser(-420, 18), Laser(-760, -14)] };

        Image Laser(float y, float angle) => new Image(Backgrounds.Laser) { Tint = colour, Offset = new(0, y), Angles = new(0, 0, angle) }
            .Repeat(beam => new Sequence().Append(beam.TurnTo(angle + 7, 4, Ease.InOutSine).From(angle - 7).Loop(2, back: true)));
    }
}

/// <summary>Small endless movements for what is always in sight.</summary>
static class Drifting
{
    /// <summary>So far to both sides of its place and back.</summary>
    public static T Wander<T>(this T node, float x, float y, float seconds) where T : RectNode
    {
        Vector2 rest = node.Offset, way = new(x, y);
        return node.Repeat(drifting => new Sequence().Append(drifting.OffsetTo(rest + way, seconds, Ease.InOutSine).From(new Vector4(rest - way, 0, 0)).Loop(2, back: true)));
    }

    /// <summary>On and on to one side, over a picture that repeats itself.</summary>
    public static Image Roll(this Image node, float seconds)
    {
        float way = seconds < 0 ? -Silhouettes.Period : Silhouettes.Period;
        return node.Repeat(rolling => new Sequence().Append(rolling.OffsetToX(way / 2, MathF.Abs(seconds), Ease.Linear).From(-way / 2)));
    }

    /// <summary>A full turn in so many seconds; below 0 clockwise.</summary>
    public static Image Spin(this Image node, float seconds) =>
        node.Repeat(turning => new Sequence().Append(turning.TurnTo(seconds < 0 ? -360 : 360, MathF.Abs(seconds), Ease.Linear).From(0)));
}
