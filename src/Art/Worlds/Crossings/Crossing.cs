using static Tumbletray.Art.Chance;

namespace Tumbletray.Art;

/// <summary>
/// Where the stones of a crossing are and how wide, from the nearest to the one with the prize; how high their tops stand above the
/// surface, in world units; and what all of it looks like.
/// </summary>
public sealed record CrossingPlan(Vector3[] Stones, float High, Sprite Landscape)
{
    /// <summary>The middle of a stone's top on the screen.</summary>
    public Vector2 Top(int stone) => new(Stones[stone].X, Stones[stone].Y + Crossing.Lift(Stones[stone].Y, High));

    public float SizeOf(int stone) => Crossing.SizeAt(Stones[stone].Y);
}

/// <summary>
/// A way over something that one had better not fall into, from stone to stone up to the far shore. Whatever it is made of, it is laid out
/// like this: places are those on the screen, in units from its middle, and what is further up is further away and smaller.
/// </summary>
public abstract class Crossing
{
    const float Tilt = 38, Horizon = 900, Near = -400;

    private protected const float FarShore = 452;

    /// <summary>Half of what the widest window shows.</summary>
    private protected const float Edge = 2700;

    static readonly float sine = MathF.Sin(Tilt * MathF.PI / 180), cosine = MathF.Cos(Tilt * MathF.PI / 180);

    readonly List<VistaThing> all = [];

    /// <param name="high">How high stones stand above the surface, in world units.</param>
    /// <param name="surface">What one falls into, around these stones.</param>
    /// <param name="sky">What is behind the far shore.</param>
    private protected static CrossingPlan Draw(string name, float high, Vector3[] stones, Func<Crossing> build, Func<Vector2, Vector3[], Colour> surface, Func<Vector2, Colour> sky) =>
        new(stones, high, Things.Landscape(name, new(Tilt, RectNode.UnitsPerWorld) { Things = () => build().all, Sky = p => p.Y > FarShore + 30 ? sky(p) : surface(p, stones) }));

    /// <summary>How large things are that stand so high on the screen: 1 is right in front.</summary>
    public static float SizeAt(float y) => (Horizon - y) / (Horizon - Near);

    /// <summary>How much higher on the screen something is that stands so high above the surface, in world units.</summary>
    public static float Lift(float y, float height) => height * cosine * SizeAt(y) * RectNode.UnitsPerWorld;

    /// <summary>The same point on the surface as seen from right above, so that what is painted there lies flat.</summary>
    private protected static Vector2 Flat(Vector2 p)
    {
        float far = 1 / SizeAt(MathF.Min(p.Y, Horizon - 1));
        return new(p.X * far, 2100 * far);
    }

    /// <summary>How far a point of the surface is from the edge of the nearest stone, in its own size: below 0 is under it.</summary>
    private protected static float FromStones(Vector2 p, Vector3[] stones)
    {
        float nearest = float.MaxValue;
        foreach (var stone in stones)
        {
            var way = (p - new Vector2(stone.X, stone.Y)) * new Vector2(1, 1 / sine);
            nearest = MathF.Min(nearest, way.Length() / (stone.Z * SizeAt(stone.Y)) - 1);
        }
        return nearest;
    }

    /// <summary>How much darker the surface is at the sides, by so much at the most, and right in front.</summary>
    private protected static float Dusk(Vector2 p, float sides) => Step(280, 640, MathF.Abs(p.X)) * sides + Step(-560, -1080, p.Y) * 0.5f;

    static Vector3 ToWorld(float x, float y) => new Vector3(x, 0, -y / sine) / RectNode.UnitsPerWorld;

    private protected void Put(Furniture thing, float x, float y, Vector3 stretch, float turn, Colour tint) =>
        all.Add(thing.At(ToWorld(x, y), SizeAt(y), new(0, turn, 0), stretch) with { Tint = tint });

    /// <summary>Stands behind the far shore, seen as from the same height as its middle.</summary>
    private protected void PutLandmark(Clay landmark, float x, float y, float size)
    {
        const float behind = 340;
        all.Add(new(landmark, ToWorld(x, y + behind) - new Vector3(0, behind / cosine / RectNode.UnitsPerWorld, 0), size / 2 / RectNode.UnitsPerWorld, new Vector3(4 - Tilt, 0, 0)));
    }

    /// <summary>
    /// Both shores, which come closer the further away they are: places side by side, this wide and deep where size is 1, with how many
    /// there are between them and the surface, how much they tower over others and a number by chance.
    /// </summary>
    private protected static IEnumerable<(float X, float Y, int From, float Tower, float Any)> Shores(float wide, float deep)
    {
        for (float y = -1160; y < FarShore; y += deep * SizeAt(y))
            foreach (int side in (int[])[-1, 1])
            {
                float x = 655 * MathF.Pow(SizeAt(y), 0.5f) - 70 * Spots(new(y / 160, side * 7));
                for (int i = 0; x < Edge; i++, x += wide * SizeAt(y)) yield return At(side * x, y + i % 2 * deep * SizeAt(y) / 2, i);
            }

        static (float, float, int, float, float) At(float x, float y, int from) =>
            (x, y, from, MathF.Pow(Spots(new(MathF.Abs(x) / 130 + (x < 0 ? 0 : 9), y / 94)), 2), Any(MathF.Round(x), MathF.Round(y)));
    }

    private protected static Colour Shade(float light) => new(light, light, light);
}
