namespace Tumbletray.Art;

/// <summary>What nature does by chance, for painted ground and air: the same at every place each time.</summary>
static class Chance
{
    /// <summary>Any number from 0 to 1 that always belongs to this place.</summary>
    public static float Any(float x, float y, int look = 0) => MathF.Abs(MathF.Sin(x * 127.1f + y * 311.7f + look * 74.7f) * 43758.5f % 1);

    /// <summary>Soft spots between 0 and 1, one unit wide.</summary>
    /// <param name="look">Other spots at the same place.</param>
    public static float Spots(Vector2 p, int look = 0)
    {
        float x = MathF.Floor(p.X), y = MathF.Floor(p.Y), u = Step(0, 1, p.X - x), v = Step(0, 1, p.Y - y);
        return float.Lerp(float.Lerp(At(x, y), At(x + 1, y), u), float.Lerp(At(x, y + 1), At(x + 1, y + 1), u), v);

        float At(float x, float y) => Any(x, y, look);
    }

    /// <summary>The lines between them: 1 on a line.</summary>
    public static float Veins(Vector2 p) => 1 - MathF.Abs(2 * Spots(p) - 1);

    /// <summary>From 0 to 1 on both ways: moves a pattern aside, so that it flows.</summary>
    public static Vector2 Bend(Vector2 p) => new(Spots(p), Spots(p + new Vector2(7)));

    /// <summary>Plates of any shape, one unit wide: the number of the plate at a point and how far its border is.</summary>
    public static (float Plate, float Border) Plates(Vector2 p)
    {
        Vector2 corner = new(MathF.Floor(p.X), MathF.Floor(p.Y));
        float nearest = 9, next = 9, plate = 0;
        for (int y = -1; y <= 1; y++)
            for (int x = -1; x <= 1; x++)
            {
                var here = corner + new Vector2(x, y);
                float far = Vector2.Distance(p, here + new Vector2(Any(here.X, here.Y), Any(here.Y + 9, here.X)));
                if (far < nearest) (next, nearest, plate) = (nearest, far, Any(here.X + 3, here.Y + 5));
                else next = MathF.Min(next, far);
            }
        return (plate, next - nearest);
    }

    /// <summary>Stars, one somewhere in each square of so many units: how far the one of this place is and how bright, from 0 to 1.</summary>
    public static (float Away, float Light) Star(Vector2 p, float apart)
    {
        Vector2 square = new(MathF.Floor(p.X / apart), MathF.Floor(p.Y / apart));
        var star = (square + new Vector2(0.2f + 0.6f * Any(square.X, square.Y), 0.2f + 0.6f * Any(square.Y, square.X, 1))) * apart;
        return (Vector2.Distance(p, star), Any(square.X, square.Y, 2));
    }

    /// <summary>Softly from 0 to 1 while x goes from one place to the other.</summary>
    public static float Step(float from, float to, float x)
    {
        x = Math.Clamp((x - from) / (to - from), 0, 1);
        return x * x * (3 - 2 * x);
    }
}
