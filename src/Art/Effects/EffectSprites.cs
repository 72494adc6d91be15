using System.Collections.Concurrent;

namespace Tumbletray.Art;

/// <summary>Sprites for effects. Most are white, so that each effect can tint them.</summary>
public static class EffectSprites
{
    public static readonly Sprite
        Glow = Radial("glow", 120, radius => 0.9f * MathF.Pow(1 - radius, 2), isGlow: true, maxPixelsPerSide: 256),
        Beam = Sprite.Painted("beam", new(60), p => Colour.White.Fade(MathF.Pow(MathF.Max(0, 1 - MathF.Abs(p.Y) / 29), 2))),
        Disc = Radial("disc", 40, radius => SmoothEdge(0.92f - radius, 0.06f)),
        Ring = Radial("ring", 200, radius => SmoothEdge(0.10f - MathF.Abs(radius - 0.86f), 0.06f)),
        Paper = Sprite.Painted("paper", new(26, 16), _ => Colour.White),
        Ribbon = Sprite.Painted("ribbon", new(44, 18), p => Colour.White.Fade(SmoothEdge(4.5f - MathF.Abs(p.Y - 4 * MathF.Sin(p.X / 5.5f)), 1.5f))),
        Star = Sprite.Painted("little star", new(60), p => Colour.White.Fade(SmoothEdge(DepthInStar(p / 30), 0.05f))),
        Spark = Sprite.Painted("spark", new(80), p => Colour.White.Fade(SparkRay(p.X, p.Y) + SparkRay(p.Y, p.X))),
        Rays = Sprite.Painted("rays", new(1500), p => Colour.White.Fade(RayLight(p, count: 12, length: 750)), isSlowToDraw: true, isGlow: true, maxPixelsPerSide: 800),
        Alarm = Sprite.Painted("alarm", new(400), p => Colour.White.Fade(EdgeLight(p, 200)), border: new(199)), // light from the edges of the screen
        Rope = Sprite.Painted("rope", new(22, 1200), static p =>
        {
            float round = MathF.Sqrt(MathF.Max(0, 1 - p.X * p.X / 100)), strand = MathF.Abs(MathF.Sin((p.Y + p.X * 1.1f) / 9));
            return Colour.Mix(0x9A6434, 0xFFE3AC, round * (0.35f + 0.65f * strand)).Fade(SmoothEdge(10 - MathF.Abs(p.X), 1));
        }),
        Bolt = Sprite.Painted("bolt", new(200, 1800), p => Colour.White.Fade(BoltLight(p)));

    static readonly ConcurrentDictionary<int, Sprite> frosts = [];

    /// <summary>Ice around the edge of the whole window. The sprite has half the size at which it is shown.</summary>
    /// <param name="windowWidth">The window's width in UI units.</param>
    public static Sprite Frost(float windowWidth) => frosts.GetOrAdd((int)(windowWidth / 2), static width =>
        Sprite.Painted($"frost {width}", new(width, 1080), p => FrostColour(p, width / 2f), isSlowToDraw: true, isGlow: true));

    /// <param name="alpha">Returns the alpha value by the distance from the middle, which is 1 at the edge.</param>
    static Sprite Radial(string name, float size, Func<float, float> alpha, bool isGlow = false, int maxPixelsPerSide = int.MaxValue)
    {
        return Sprite.Painted(name, new(size), ColourAt, isGlow: isGlow, maxPixelsPerSide: maxPixelsPerSide);

        Colour ColourAt(Vector2 p)
        {
            float radius = p.Length() * 2 / size;
            return radius < 1 ? Colour.White.Fade(alpha(radius)) : Colour.Clear;
        }
    }

    /// <summary>Returns the alpha value of an antialiased edge.</summary>
    /// <param name="inside">The distance from the edge; negative outside.</param>
    static float SmoothEdge(float inside, float softness) => Math.Clamp(inside / softness + 0.5f, 0, 1);

    /// <summary>Returns a value above 0 inside a star with round corners that reaches from -1 to 1.</summary>
    static float DepthInStar(Vector2 p)
    {
        const float step = MathF.Tau / 5;
        float angle = MathF.Atan2(p.X, p.Y);
        angle = MathF.Abs(angle - step * MathF.Round(angle / step));
        // The outline of each half point is a straight line from its tip to the corner between two tips.
        var (sine, cosine) = MathF.SinCos(angle);
        Vector2 tip = new(0, 0.82f), corner = new Vector2(MathF.Sin(step / 2), MathF.Cos(step / 2)) * 0.44f;
        Vector2 edge = corner - tip, offset = new Vector2(sine, cosine) * p.Length() - tip;
        float distance = (offset - edge * Math.Clamp(Vector2.Dot(offset, edge) / edge.LengthSquared(), 0, 1)).Length();
        bool isInside = edge.X * offset.Y - edge.Y * offset.X < 0;
        // The addition moves the outline outwards, which rounds its corners.
        return 0.12f + (isInside ? distance : -distance);
    }

    /// <summary>Returns how bright light from the edges of a square is at this point.</summary>
    static float EdgeLight(Vector2 p, float halfSide)
    {
        var relative = Vector2.Abs(p) / halfSide;
        return MathF.Pow(MathF.Min(1, new Vector2(MathF.Pow(relative.X, 3), MathF.Pow(relative.Y, 3)).Length()), 2);
    }

    /// <summary>Returns the colour of ice splinters that grow in from the edges.</summary>
    static Colour FrostColour(Vector2 p, float halfWidth)
    {
        const float cellSize = 44;
        // The splinters are Voronoi cells around one random point in each cell of a grid. This finds the two nearest points, which have a
        // crack between them.
        var grid = p / cellSize;
        Vector2 cell = new(MathF.Floor(grid.X), MathF.Floor(grid.Y)), nearestCell = default;
        float nearest = 9, secondNearest = 9;
        for (int y = -1; y <= 1; y++)
            for (int x = -1; x <= 1; x++)
            {
                var neighbour = cell + new Vector2(x, y);
                var randomPoint = neighbour + new Vector2(Random(neighbour.X, neighbour.Y), Random(neighbour.Y + 9, neighbour.X));
                float distance = Vector2.Distance(grid, randomPoint);
                if (distance < nearest)
                {
                    secondNearest = nearest;
                    nearest = distance;
                    nearestCell = neighbour;
                }
                else secondNearest = MathF.Min(secondNearest, distance);
            }
        // All of a splinter is equally visible. Splinters become rarer away from the edge.
        var middle = Vector2.Abs((nearestCell + new Vector2(0.5f)) * cellSize);
        float distanceFromEdge = MathF.Min(halfWidth - middle.X, 540 - middle.Y);
        float extraInCorners = MathF.Max(0, (middle.X - halfWidth) / 270 + middle.Y / 540);
        float iceWidth = 34 + 52 * Random(nearestCell.X + 3, nearestCell.Y);
        float ice = Math.Clamp((1 + 1.1f * extraInCorners - distanceFromEdge / iceWidth) * 1.4f, 0, 1);
        float crack = MathF.Exp(-(secondNearest - nearest) * 22), shade = 0.45f + 0.4f * Random(nearestCell.Y, nearestCell.X + 5);
        return Colour.Mix(0xA6DCFA, Colour.White, MathF.Max(shade, crack)).Fade(ice * MathF.Max(0.35f + 0.5f * shade, crack));

        static float Random(float a, float b) => MathF.Abs(MathF.Sin(a * 127.1f + b * 311.7f) * 43758.5f % 1);
    }

    /// <summary>Returns how bright one of the two crossing rays of a spark is. It gets narrower towards its ends.</summary>
    static float SparkRay(float along, float across) =>
        MathF.Max(0, 1 - MathF.Abs(along) / 40) * MathF.Exp(-across * across / (1 + 0.08f * (40 - MathF.Abs(along))));

    /// <summary>Returns how bright rays from the centre are at this point. They fade on their way out.</summary>
    static float RayLight(Vector2 p, int count, float length)
    {
        float distance = p.Length() / length, ray = MathF.Atan2(p.Y, p.X) / MathF.Tau * count;
        float distanceFromRay = MathF.Abs(ray - MathF.Round(ray)) * MathF.Tau / count * p.Length();
        float halfWidth = p.Length() * MathF.Tau / count / 4;
        return 0.5f * SmoothEdge(halfWidth - distanceFromRay, 3) * MathF.Max(0, 1 - distance) * MathF.Min(distance * 8, 1);
    }

    /// <summary>
    /// Returns how bright a lightning bolt is at this point: a jagged line from the upper edge to the middle, with a glow around it.
    /// </summary>
    static float BoltLight(Vector2 p)
    {
        const float step = 90;
        if (p.Y < 0) return 0;
        int corner = (int)(p.Y / step);
        float lineX = float.Lerp(CornerX(corner), CornerX(corner + 1), p.Y / step - corner);
        float distance = MathF.Abs(p.X - lineX), halfWidth = 5 + p.Y / 220;
        float line = SmoothEdge(halfWidth - distance, 2), glow = 0.5f * MathF.Max(0, 1 - distance / 55) * MathF.Min(1, p.Y / 60);
        return MathF.Max(line, glow) * MathF.Min(1, (900 - p.Y) / 200);

        static float CornerX(int number) => number == 0 ? 0 : 38 * MathF.Sin(number * 2.6f) + (number % 2 == 0 ? 16 : -16);
    }
}
