namespace Tumbletray.Art;

/// <summary>Noise for painted ground and sky. It is the same each time.</summary>
static class Noise
{
    /// <summary>Returns a random number from 0 to 1 that is always the same for the same position.</summary>
    public static float RandomAt(float x, float y, int variant = 0) => MathF.Abs(MathF.Sin(x * 127.1f + y * 311.7f + variant * 74.7f) * 43758.5f % 1);

    /// <summary>Returns value noise from 0 to 1: soft spots, one unit wide.</summary>
    /// <param name="variant">Selects another pattern.</param>
    public static float ValueNoise(Vector2 p, int variant = 0)
    {
        float x = MathF.Floor(p.X);
        float y = MathF.Floor(p.Y);
        float u = SmoothStep(0, 1, p.X - x);
        float v = SmoothStep(0, 1, p.Y - y);
        return float.Lerp(float.Lerp(Corner(x, y), Corner(x + 1, y), u), float.Lerp(Corner(x, y + 1), Corner(x + 1, y + 1), u), v);

        float Corner(float x, float y) => RandomAt(x, y, variant);
    }

    /// <summary>Returns 1 on the lines between the spots, and less beside them.</summary>
    public static float Ridges(Vector2 p) => 1 - MathF.Abs(2 * ValueNoise(p) - 1);

    /// <summary>Returns an offset from 0 to 1 in both directions. It distorts a pattern, so that it seems to flow.</summary>
    public static Vector2 Warp(Vector2 p) => new(ValueNoise(p), ValueNoise(p + new Vector2(7)));

    /// <summary>
    /// Voronoi cells: plates of irregular shape, one unit wide. Returns a random number for the cell at a point, and how far the cell's
    /// border is.
    /// </summary>
    public static (float Random, float Border) Cells(Vector2 p)
    {
        Vector2 corner = new(MathF.Floor(p.X), MathF.Floor(p.Y));
        float nearest = 9, secondNearest = 9, random = 0;
        for (int y = -1; y <= 1; y++)
            for (int x = -1; x <= 1; x++)
            {
                var cell = corner + new Vector2(x, y);
                float distance = Vector2.Distance(p, cell + new Vector2(RandomAt(cell.X, cell.Y), RandomAt(cell.Y + 9, cell.X)));
                if (distance < nearest)
                {
                    secondNearest = nearest;
                    nearest = distance;
                    random = RandomAt(cell.X + 3, cell.Y + 5);
                }
                else secondNearest = MathF.Min(secondNearest, distance);
            }
        return (random, secondNearest - nearest);
    }

    /// <summary>
    /// Stars, one at a random position in each square of this size. Returns the distance to the star in the point's own square, and its
    /// brightness from 0 to 1.
    /// </summary>
    public static (float Distance, float Brightness) StarInSquareOf(Vector2 p, float spacing)
    {
        Vector2 square = new(MathF.Floor(p.X / spacing), MathF.Floor(p.Y / spacing));
        var star = (square + new Vector2(0.2f + 0.6f * RandomAt(square.X, square.Y), 0.2f + 0.6f * RandomAt(square.Y, square.X, 1))) * spacing;
        return (Vector2.Distance(p, star), RandomAt(square.X, square.Y, 2));
    }

    /// <summary>Smoothstep: returns a value that rises smoothly from 0 to 1 while x goes from one value to the other.</summary>
    public static float SmoothStep(float from, float to, float x)
    {
        x = Math.Clamp((x - from) / (to - from), 0, 1);
        return x * x * (3 - 2 * x);
    }
}
