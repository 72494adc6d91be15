using static Tumbletray.Art.Chance;

namespace Tumbletray.Art;

/// <summary>
/// What a crossing looks like: where one stands, the near shore from which all start, the stones between them and the last one with
/// the prize, what the surface does around a stone, and how high stones stand above it, in world units.
/// </summary>
public sealed record CrossingPlan(Sprite Landscape, Sprite Shore, Sprite[] Stones, Sprite Goal, Sprite Ring, float High)
{
    /// <summary>Half the width of a stone right in front, and of the last one.</summary>
    public const float Wide = 300, GoalWide = 390;

    /// <summary>How many stones one sees ahead before they are lost in the distance.</summary>
    public const int InSight = 3;

    /// <summary>
    /// Stones ahead, by how many steps: how far from the middle they lie, to which side depends on their number, and how high on the
    /// screen. The first is behind the one on which somebody stands.
    /// </summary>
    static readonly Vector2[] places = [new(250, -1560), new(74, -520), new(150, -70), new(285, 200), new(150, 322), new(40, 424)];

    /// <summary>The middle of a stone's foot.</summary>
    /// <param name="ahead">Between two steps it has a fraction.</param>
    public static Vector2 PlaceOf(int stone, float ahead, bool isGoal = false)
    {
        float place = Math.Clamp(ahead + 1, 0, places.Length - 1);
        int before = Math.Min((int)place, places.Length - 2);
        var at = Vector2.Lerp(places[before], places[before + 1], place - before);
        return new(isGoal ? 40 * Math.Clamp(ahead - 1, 0, 1) : (stone % 2 == 0 ? 1 : -1) * at.X, at.Y);
    }

    /// <summary>From a stone's foot to the middle of its top.</summary>
    public Vector2 Rise(float y) => new(0, Crossing.Lift(y, High));
}

/// <summary>
/// A way over something that one had better not fall into, from stone to stone up to the far shore. Whatever it is made of, it is laid out
/// like this: places are those on the screen, in units from its middle, and what is further up is further away and smaller.
/// </summary>
public abstract class Crossing
{
    const float Tilt = 38, Horizon = 900, RingSize = 1.4f;

    /// <summary>So high on the screen things have their own size.</summary>
    private protected const float Near = -400;

    private protected const float FarShore = 452;

    /// <summary>Half of what the widest window shows.</summary>
    private protected const float Edge = 2700;

    static readonly float sine = MathF.Sin(Tilt * MathF.PI / 180), cosine = MathF.Cos(Tilt * MathF.PI / 180);

    readonly List<VistaThing> all = [];

    /// <param name="surface">What one falls into.</param>
    /// <param name="sky">What is behind the far shore.</param>
    private protected static Sprite Draw(string name, Func<Crossing> build, Func<Vector2, Colour> surface, Func<Vector2, Colour> sky) =>
        Things.Landscape(name, new(Tilt, RectNode.UnitsPerWorld) { Things = () => build().all, Sky = p => p.Y > FarShore + 30 ? sky(p) : surface(p) });

    /// <summary>A stone by itself, for those that move. Its foot is the picture's middle.</summary>
    /// <param name="build">Puts it at <see cref="Near"/>, where things are as large as they are.</param>
    private protected static Sprite DrawStone(string name, float wide, Func<Crossing> build) =>
        Things.Landscape(name, new(Tilt, RectNode.UnitsPerWorld) { Shift = new(0, -Near), Things = () => build().all },
            new(2.4f * wide, 1.26f * wide + 190));

    /// <summary>What the surface does around a stone, by how far it is from its edge: as much as the stone is wide is 1.</summary>
    private protected static Sprite PaintRing(string name, Func<Vector2, float, Colour> colour) =>
        Sprite.Painted(name, new(2 * RingSize * CrossingPlan.Wide, 2 * RingSize * CrossingPlan.Wide * sine), p =>
        {
            var flat = p * new Vector2(1, 1 / sine) / CrossingPlan.Wide;
            return colour(flat * CrossingPlan.Wide, flat.Length() - 1);
        }, slow: true);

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

    /// <summary>How much darker the surface is at the sides, by so much at the most, and right in front.</summary>
    private protected static float Dusk(Vector2 p, float sides) => Step(280, 640, MathF.Abs(p.X)) * sides + Step(-560, -1080, p.Y) * 0.5f;

    static Vector3 ToWorld(float x, float y) => new Vector3(x, 0, -y / sine) / RectNode.UnitsPerWorld;

    private protected void Put(Furniture thing, float x, float y, Vector3 stretch, float turn, Colour tint) =>
        all.Add(thing.At(ToWorld(x, y), SizeAt(y), new(0, turn, 0), stretch) with { Tint = tint });

    /// <summary>Stands behind the far shore, seen as from the same height as its middle.</summary>
    private protected void PutLandmark(Clay landmark, float x, float y, float size)
    {
        const float behind = 340;
        var foot = ToWorld(x, y + behind) - new Vector3(0, behind / cosine / RectNode.UnitsPerWorld, 0);
        all.Add(new(landmark, foot, size / 2 / RectNode.UnitsPerWorld, new Vector3(4 - Tilt, 0, 0)));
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
