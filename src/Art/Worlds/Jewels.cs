using System.Collections.Concurrent;
using static Tumbletray.Art.Noise;
using static Tumbletray.Engine.Clay;

namespace Tumbletray.Art;

/// <summary>Gems as in a jeweller's shop: cut, polished and full of light.</summary>
public static class Jewels
{
    static readonly ConcurrentDictionary<string, Sprite> largePictures = [];

    /// <summary>A large picture of a gem from the board.</summary>
    public static Sprite LargePicture(string gem) => largePictures.GetOrAdd(gem, DrawLargePicture);

    static Sprite DrawLargePicture(string gem) => Things.SpriteOfVista($"great {gem}", new(elevation: 16, unitSize: 250)
    {
        Objects = () => [new(Things.RecipeOf(gem), Position: default, Size: 1, Turn: new(0, -14, 14))],
        Light = static p =>
        {
            // Each facet shows another part of the gem's back, shifted by refraction.
            var position = new Vector2(p.Position.X - 0.8f * p.ViewNormal.X, p.Position.Y - 0.8f * p.ViewNormal.Y);
            bool isBright = MathF.Floor(MathF.Atan2(position.Y, position.X) * 8 / MathF.Tau) % 2 == 0;
            // Squaring the colour makes it deeper.
            return Shade(p.Paint * p.Paint, 0.5f * LightFacing(p) + (isBright ? 0.05f : -0.04f));
        },
    }, size: new(520));

    /// <summary>
    /// A gem of the temple, which fills a rectangle of tiles. Its facets run around all of them, so a visible piece shows where the rest
    /// is.
    /// </summary>
    internal static Sprite TempleGem(Colour colour, int across, int down)
    {
        Vector2 size = new(across, down);
        Vector3 rgb = new(colour.R, colour.G, colour.B);
        return Things.SpriteOfVista($"gem {colour} {across} {down}", new(elevation: 0, TempleTiles.TileSize)
        {
            Objects = () => [new(CutGem(size), default, BoundingRadius(size))], Light = p => Sparkle(p, size, rgb),
        }, size * TempleTiles.TileSize);
    }

    /// <summary>Returns the radius of the ball around a gem, in tiles.</summary>
    static float BoundingRadius(Vector2 size) => size.Length() / 2;

    /// <summary>Returns the distance of a point from the edge of a gem with cut corners. It is positive inside.</summary>
    static float EdgeDistance(Vector2 size, float x, float y)
    {
        const float margin = 0.06f, corner = 0.26f;
        var half = size / 2 - new Vector2(margin);
        (x, y) = (MathF.Abs(x), MathF.Abs(y));
        return MathF.Min(MathF.Min(half.X - x, half.Y - y), (half.X + half.Y - corner - x - y) * 0.7071f);
    }

    /// <summary>
    /// Returns the width of the slope around a gem's flat top. Large gems have a wide one, so that a piece of them shows more.
    /// </summary>
    static float SlopeWidth(Vector2 size) => 0.16f + 0.08f * MathF.Min(size.X, size.Y);

    static Clay CutGem(Vector2 size) => Solid(0xFFFFFF, p =>
    {
        const float edgeHeight = 0.05f, slope = 0.9f;
        float edgeDistance = EdgeDistance(size, p.X, p.Y);
        float aboveSurface = MathF.Abs(p.Z) - edgeHeight - slope * Math.Clamp(edgeDistance, 0, SlopeWidth(size));
        // The height above a slope is larger than the distance to it.
        return MathF.Max(-edgeDistance, aboveSurface * 0.55f);
    }).Scale(1 / BoundingRadius(size));

    /// <summary>The flat top is light and the slopes around it are dark. The slopes have a triangular facet at each tile.</summary>
    static Vector3 Sparkle(VistaPoint p, Vector2 size, Vector3 colour)
    {
        var position = new Vector2(p.Position.X, p.Position.Y);
        float light = 0.42f * LightFacing(p) - 0.42f;
        bool isTop = p.ViewNormal.Z > 0.98f;
        if (isTop)
        {
            // A single wide gleam crosses the top. Several would look like stripes.
            float gleam = SmoothStep(0.47f, 0.43f, MathF.Abs(position.X + 0.6f * position.Y));
            light = 0.12f + 0.12f * (position.Y / size.Y - position.X / size.X) + 0.24f * gleam;
        }
        else
        {
            var tiles = position + size / 2;
            float along = MathF.Abs(p.ViewNormal.X) > MathF.Abs(p.ViewNormal.Y) ? tiles.Y : tiles.X;
            float height = EdgeDistance(size, position.X, position.Y) / SlopeWidth(size);
            // The triangle's base is as wide as the tile, and its tip touches the top.
            bool isTriangle = height < 1 - 2 * MathF.Abs(along - MathF.Floor(along) - 0.5f);
            light += isTriangle ? 0.09f : -0.09f;
        }
        // A glint on the upper left corner of the top.
        float toGlint = (position - new Vector2(0.36f - size.X / 2, size.Y / 2 - 0.36f)).Length();
        return Vector3.Lerp(Shade(colour, light), Vector3.One, Math.Clamp((0.07f - toGlint) * 30, 0, 0.95f));
    }

    /// <summary>Returns how much a facet faces the light.</summary>
    static float LightFacing(VistaPoint p) => Vector2.Dot(new(p.ViewNormal.X, p.ViewNormal.Y), new(-0.62f, 1));

    /// <param name="light">From -0.7 for the gem's deepest colour to 0.8 for almost white.</param>
    static Vector3 Shade(Vector3 colour, float light) => light < 0
        ? Vector3.Lerp(colour, Darkest(colour), MathF.Min(-light * 1.5f, 1))
        : Vector3.Lerp(colour, Vector3.One, MathF.Min(light * 1.1f, 0.86f));

    /// <summary>Returns the deepest colour of a gem. Yellow stays bright, because dark yellow would look like wood.</summary>
    static Vector3 Darkest(Vector3 colour) =>
        colour * colour * (0.55f + 0.42f * colour.X * colour.Y * colour.Y) + new Vector3(0.05f, 0, 0.09f * (1 - colour.Y * colour.X));
}
