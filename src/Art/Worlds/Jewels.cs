using System.Collections.Concurrent;
using static Tumbletray.Engine.Clay;

namespace Tumbletray.Art;

/// <summary>Gems as a jeweller shows them: cut, polished and full of light.</summary>
public static class Jewels
{
    static readonly ConcurrentDictionary<string, Sprite> great = [];

    /// <summary>A gem from the board, large and alone.</summary>
    public static Sprite Great(string gem) => great.GetOrAdd(gem, static gem => Things.Landscape($"great {gem}", new(above: 16, unit: 250)
    {
        Things = () => [new(Things.Model(gem), default, 1, -14)], Light = static p =>
        {
            // Behind each facet one sees another piece of the back, bent aside.
            var place = new Vector2(p.Place.X - 0.8f * p.Facing.X, p.Place.Y - 0.8f * p.Facing.Y);
            bool isBright = MathF.Floor(MathF.Atan2(place.Y, place.X) * 8 / MathF.Tau) % 2 == 0;
            return Lit(p.Paint * p.Paint, 0.5f * Toward(p) + (isBright ? 0.14f : -0.12f));
        },
    }, new(520)));

    /// <summary>Of the temple: one that fills a rectangle of so many tiles. Each tile has facets of its own, so every piece that looks out is a jewel.</summary>
    internal static Sprite Buried(Colour colour, int across, int down)
    {
        Vector2 size = new(across, down);
        Vector3 own = new(colour.R, colour.G, colour.B);
        return Things.Landscape($"gem {colour} {across} {down}", new(above: 0, TempleArt.Tile) { Things = () => [new(Cut(size), default, Reach(size))], Light = p => Sparkle(p, InTile(p.Place, size), own) }, size * TempleArt.Tile);
    }

    /// <summary>Of the ball around a gem; a tile is 1 wide.</summary>
    static float Reach(Vector2 size) => size.Length() / 2;

    /// <summary>From the middle of its tile.</summary>
    static Vector2 InTile(Vector3 p, Vector2 size) => new(MathF.IEEERemainder(p.X - (size.X - 1) / 2, 1), MathF.IEEERemainder(p.Y - (size.Y - 1) / 2, 1));

    /// <summary>Within a bevelled rim each tile rises over eight sides to a little table.</summary>
    static Clay Cut(Vector2 size)
    {
        const float margin = 0.06f, corner = 0.22f;
        var half = size / 2 - new Vector2(margin);
        return Solid(0xFFFFFF, p =>
        {
            Vector2 q = new(MathF.Abs(p.X), MathF.Abs(p.Y)), tile = Vector2.Abs(InTile(p, size));
            float rim = MathF.Min(MathF.Min(half.X - q.X, half.Y - q.Y), (half.X + half.Y - corner - q.X - q.Y) * 0.7071f);
            float far = MathF.Max(MathF.Max(tile.X, tile.Y), (tile.X + tile.Y) * 0.7071f);
            float high = MathF.Min(0.06f + MathF.Max(rim, 0) * 1.2f, 0.13f + 0.8f * Math.Clamp(0.5f - far, -0.1f, 0.24f));
            return MathF.Max(-rim, (MathF.Abs(p.Z) - high) * 0.6f);
        }).Scale(1 / Reach(size));
    }

    /// <summary>Through the table one sees facets of the back, which shine where those in front are dark.</summary>
    /// <param name="place">From the table's middle.</param>
    static Vector3 Sparkle(VistaPoint p, Vector2 place, Vector3 own)
    {
        float light = 0.9f * Toward(p);
        if (p.Facing.Z > 0.96f)
        {
            float wedge = MathF.Floor(MathF.Atan2(place.Y, place.X) / (MathF.PI / 4));
            var (sin, cos) = MathF.SinCos((wedge + 0.5f) * MathF.PI / 4);
            light = 0.16f + Vector2.Dot(new(cos, sin), new(0.3f, -0.42f)) + (wedge % 2 == 0 ? 0.12f : -0.12f);
        }
        // A glint sits on the upper left edge of the table.
        float glint = (place - new Vector2(-0.15f, 0.17f)).Length();
        return Vector3.Lerp(Lit(own, light), Vector3.One, Math.Clamp((0.065f - glint) * 30, 0, 0.95f));
    }

    /// <summary>How much a facet looks up to the light.</summary>
    static float Toward(VistaPoint p) => Vector2.Dot(new(p.Facing.X, p.Facing.Y), new(-0.62f, 1));

    /// <param name="light">From -0.7, the gem's deepest colour, to 0.8, nearly white.</param>
    static Vector3 Lit(Vector3 own, float light) =>
        light < 0 ? Vector3.Lerp(own, own * own * 0.55f + new Vector3(0.05f, 0, 0.09f), MathF.Min(-light * 1.5f, 1)) : Vector3.Lerp(own, Vector3.One, MathF.Min(light * 1.1f, 0.86f));
}
