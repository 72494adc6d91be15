/*
 * Builds fifteen fruit and vegetable models and lists them by name for ClayModels, which wraps
 * each builder in Clay.Deferred. Most builders join and cut ready-made solids; banana and corn
 * also define surfaces by distance functions of their own, negative inside. Grooves, segments and
 * rind come from Paint functions that work out a colour from the point. They run before stalks,
 * leaves and seeds are added, so these keep their own colours.
 */
using static Tumbletray.Art.Parts;
using static Tumbletray.Engine.Clay;

namespace Tumbletray.Art;

/// <summary>Fruit and vegetables.</summary>
static class FoodGarden
{
    public static Dictionary<string, Func<Clay>> Recipes => new()
    {
        ["apple"] = Apple,
        ["avocado"] = Avocado,
        ["banana"] = Banana,
        ["broccoli"] = Broccoli,
        ["carrot"] = Carrot,
        ["cherry"] = Cherry,
        ["corn"] = Corn,
        ["eggplant"] = Eggplant,
        ["grapes"] = Grapes,
        ["lemon"] = Lemon,
        ["mushroom"] = Mushroom,
        ["pear"] = Pear,
        ["pineapple"] = Pineapple,
        ["strawberry"] = Strawberry,
        ["watermelon"] = Watermelon,
    };

    const uint Wood = 0x7A4A28;

    static Clay Apple()
    {
        // The bite: a hollow with light flesh and tooth marks along its edge. There is one on each side, so that it's always visible.
        const uint flesh = 0xFFF0A8;
        var teeth = Enumerable.Range(0, 5)
            .Select(i => Ball(0.3f, flesh).Move(0.93f, 0.28f * MathF.Cos(i * MathF.Tau / 5), 0.28f * MathF.Sin(i * MathF.Tau / 5)));
        // The large ball reaches in to 1.42 - 0.8 = 0.62. As the fruit's radius is 0.83, the bite
        // is about 0.2 deep.
        var bite = teeth.Aggregate(Ball(0.8f, flesh).Move(1.42f, 0, 0), (a, b) => a.Add(b)).Move(0, 0.06f, 0);
        // The glow is painted before the bites are cut, so that it doesn't tint their flesh. Its
        // strength is 2 * (y - radius), for example 0.2 at y = 0.6 and radius 0.5. The bites are
        // turned by -32 and 148 degrees, exactly opposite each other.
        return Ellipsoid(0.83f, 0.76f, 0.83f, 0xF03028)
            .Cut(Rod(new(0, 0.7f, 0), new(0, 1.2f, 0), 0.08f, 0.42f, 0xF03028), 0.4f) // hollow around the stalk
            .Cut(Ball(0.14f, 0xF03028).Move(0, -0.84f, 0), 0.3f)
            .Paint((p, old) => Vector3.Lerp(old, Colour(0xFFB03A), Math.Clamp(p.Y * 2 - Radius(p) * 2, 0, 0.7f))) // yellow glow around the stalk
            .Cut(bite.Turn(0, -32, 0).Add(bite.Turn(0, 148, 0)), 0.03f)
            .Add(Rod(new(0, 0.4f, 0), new(-0.08f, 0.98f, 0), 0.06f, 0.085f, Wood))
            .Add(Leaf(0.56f, 0.34f).Turn(0, 15, 22).Move(0, 0.72f, 0))
            .Move(0, -0.13f, 0);
    }

    /// <summary>A thick slice, cut on both sides, because a whole avocado looks like a green egg.</summary>
    static Clay Avocado()
    {
        const float halfThickness = 0.24f;
        var whole = Ball(0.68f, 0x3C7A35).Move(0, -0.27f, 0).Blend(Ball(0.38f, 0x3C7A35).Move(0, 0.5f, 0), 0.45f);
        var side = Box(1.2f, 1.2f, 0.5f, 0, 0xF2F0A6).Move(0, 0, halfThickness + 0.5f);
        // The stone reaches 0.38 from the middle, beyond the cuts at 0.24, so it bulges out of
        // both faces.
        return whole.Cut(side.Add(side.Turn(0, 180, 0)), 0.06f)
            .Paint((p, skin) =>
            {
                bool isCut = MathF.Abs(p.Z) >= halfThickness - 0.04f;
                if (!isCut) return skin;
                // Distances are negative inside. Measuring the uncut fruit at z = 0 makes the rim
                // follow its outline: -0.05 is green rim, -0.3 is pale flesh.
                bool isNearSkin = whole.Distance(p with { Z = 0 }) > -0.1f;
                return Colour(isNearSkin ? 0x9CCB52u : 0xFAF8B4u);
            })
            .Add(Ellipsoid(0.31f, 0.31f, 0.38f, 0x97592B).Move(0, -0.3f, 0)) // stone
            .Turn(-22, 0, 0);
    }

    static Clay Banana()
    {
        // Each fruit is an arc. This is the position along it, from 0 at the stalk to 1 at the tip.
        static float ArcPosition(Vector3 p) => Math.Clamp(MathF.Atan2(p.X - 0.84f, p.Y + 0.55f) / 2 + 0.5f, 0, 1);
        // The arc has radius 1 around (0.84, -0.55) and runs one radian to each side of its top.
        // Its stalk end falls almost on the origin, because sin(1) is 0.84 and cos(1) is 0.54.
        var fruit = Solid(0xFFD92E, p =>
        {
            float angle = ArcPosition(p) * 2 - 1; // in radians, 0 in the middle of the arc
            float fromMiddle = MathF.Abs(angle);
            var (sin, cos) = MathF.SinCos(angle);
            // The radius shrinks from 0.32 in the middle to 0.32 * 0.4 = 0.13 at the ends, mostly
            // near the ends because of the cube. As it varies, this isn't an exact distance, hence
            // a distanceScale below 1.
            return Vector3.Distance(p, new(0.84f + sin, cos - 0.55f, 0)) - 0.32f * (1 - 0.6f * fromMiddle * fromMiddle * fromMiddle);
        }, distanceScale: 0.8f)
            // Brown at the tip and green near the stalk
            .Paint((p, yellow) => ArcPosition(p) > 0.95f
                ? Colour(0x7A4E22)
                : Vector3.Lerp(yellow, Colour(0xB9D93C), Math.Clamp(0.9f - ArcPosition(p) * 4, 0, 1)));
        // The copies turn around the origin, where the stalk end lies, so the three fruits spread
        // from one point.
        return fruit.Turn(0, 26, 0).Blend(fruit.Turn(0, -26, 0), 0.05f).Blend(fruit.Turn(0, 0, 14), 0.05f)
            .Add(Rod(new(0.06f, 0.05f, 0), new(-0.12f, -0.12f, 0), 0.18f, 0.15f, 0x7A4E22)) // the stalk that they share
            .Move(-0.76f, -0.24f, 0).Turn(0, 0, -70).Turn(0, 50, 0).Move(0.08f, 0.1f, -0.14f).Scale(0.85f);
    }

    static Clay Broccoli()
    {
        // Where comes before Select, so i counts only the kept florets and the two greens
        // alternate among them. The u suffix is needed: a conditional with two int literals has
        // type int, which doesn't convert to uint by itself.
        var crown = SphereDirections(30).Where(d => d.Y > -0.4f)
            .Select((d, i) => Ball(0.19f, i % 2 == 0 ? 0x4DB648u : 0x3AA03Fu).Move(d.X * 0.64f, d.Y * 0.46f + 0.32f, d.Z * 0.64f))
            .Aggregate(Ellipsoid(0.68f, 0.5f, 0.68f, 0x2F8E3A).Move(0, 0.32f, 0), (a, b) => a.Blend(b, 0.05f));
        return Rod(new(0, -0.7f, 0), new(0, 0, 0), 0.27f, 0.3f, 0xC4E886)
            .Blend(Rod(new(0, -0.4f, 0), new(0.42f, 0, 0), 0.16f, 0.17f, 0xC4E886).RepeatAround(4), 0.1f)
            .Add(crown);
    }

    /// <summary>
    /// The grooves are π / 7 = 0.45 apart. Floor numbers them from bottom to top and turns each by
    /// one radian against the next, so that they aren't stacked. Its steps fall midway between two
    /// grooves and never split one.
    /// </summary>
    static Clay Carrot() =>
        Rod(new(0, -0.02f, 0), new(0, -0.84f, 0), 0.54f, 0.14f, 0xFF8A1F)
            // Dark grooves, two short ones at each height
            .Paint(0xE0660A, p => MathF.Abs(MathF.Sin(p.Y * 7)) > 0.92f && MathF.Sin(Angle(p) * 2 + MathF.Floor(p.Y * 7 / MathF.PI) * 2) > 0)
            .Add(Rod(new(0, 0.4f, 0), new(0.4f, 0.72f, 0), 0.1f, 0.16f, 0x3FAE4A).RepeatAround(5))
            .Add(Rod(new(0, 0.4f, 0), new(0, 0.8f, 0), 0.12f, 0.18f, 0x6BCB58));

    static Clay Cherry()
    {
        const uint green = 0x5DA63A;
        var fruit = Ball(0.47f, 0xC8102E).Cut(Rod(new(0, 0.42f, 0), new(0, 0.7f, 0), 0.04f, 0.2f, 0xC8102E), 0.2f);
        // Both stalks end at (-0.04, 0.74, 0), where the ball and the leaf cover the joint. Move
        // them together.
        return fruit.Move(-0.42f, -0.36f, 0.16f).Face(-0.42f, -0.38f, 0.9f)
            .Add(fruit.Move(0.42f, -0.42f, -0.16f).Face(0.42f, -0.44f, 0.9f))
            .Add(Tube(green, 0.075f, new(-0.42f, -0.04f, 0.16f), new(-0.32f, 0.3f, 0.1f), new(-0.04f, 0.74f, 0)))
            .Add(Tube(green, 0.075f, new(0.42f, -0.1f, -0.16f), new(0.3f, 0.3f, -0.1f), new(-0.04f, 0.74f, 0)))
            .Add(Ball(0.13f, Wood).Move(-0.04f, 0.78f, 0))
            .Add(Leaf(0.78f, 0.56f).Turn(0, 0, -8).Move(-0.02f, 0.76f, 0))
            .Move(-0.04f, 0.04f, -0.04f).Scale(0.95f);
    }

    static Clay Corn()
    {
        static float CobDistance(Vector3 p) => Vector3.Distance(p, new(0, Math.Clamp(p.Y, -0.4f, 0.42f), 0)) - 0.44f;
        // The height is 0 wherever a cosine reaches 1 or -1, which gives ten grooves around the
        // cob and level ones π / 12 = 0.26 apart. Min flattens the kernels towards the axis, where
        // they would crowd together.
        static float KernelHeight(Vector3 p) =>
            0.07f * MathF.Min(1, Radius(p) * 3) * (1 - MathF.Pow(MathF.Cos(Angle(p) * 5), 4)) * (1 - MathF.Pow(MathF.Cos(p.Y * 12), 4));
        // The husk keeps what lies below -0.24 + 0.36 * cos(3 * angle), so its three tips reach y
        // = 0.12 and the notches between them go down to -0.6.
        return Solid(0xFFDC3A, p => CobDistance(p) - KernelHeight(p), distanceScale: 0.7f)
            // The husk: three pointed leaves with a light rib in the middle
            .Add(Ellipsoid(0.6f, 0.7f, 0.6f, 0x6CC04A).Move(0, -0.28f, 0).Intersect(Solid(0, p => p.Y + 0.24f - 0.36f * MathF.Cos(Angle(p) * 3), distanceScale: 0.5f))
                .Paint(0x93DB62, p => MathF.Cos(Angle(p) * 3) > 0.94f));
    }

    /// <summary>
    /// Cap, leaves and stalk are put together upright, because the leaves repeat around the Y axis,
    /// and are then tilted by 30 degrees to follow the slanting body.
    /// </summary>
    static Clay Eggplant() =>
        Rod(new(-0.2f, -0.36f, 0), new(0.2f, 0.26f, 0), 0.63f, 0.42f, 0x6B2FA8)
            // Green cap with five leaves and the stalk
            .Add(Ellipsoid(0.42f, 0.16f, 0.42f, 0x55B54A).Add(Leaf(0.5f, 0.34f, 0x55B54A, 0x55B54A).Turn(0, 0, -48).Move(0.14f, 0.05f, 0).RepeatAround(5))
                .Add(Rod(new(0, 0, 0), new(0.06f, 0.24f, 0), 0.12f, 0.14f, 0x3F9A3C))
                .Turn(0, 0, -30).Move(0.36f, 0.56f, 0))
            .Scale(0.96f);

    static Clay Grapes()
    {
        // Each ring is turned by an angle of its own, so that the grapes don't stand in columns.
        Clay GrapeRing(int count, float radius, float y, uint rgb) =>
            Ball(0.27f, rgb).Move(radius, y, 0).RepeatAround(count).Turn(0, y * 200, 0);

        return GrapeRing(6, 0.5f, 0.3f, 0x9B4DE0).Add(GrapeRing(5, 0.4f, -0.08f, 0x8438CC)).Add(GrapeRing(3, 0.24f, -0.42f, 0x9B4DE0))
            .Add(Ball(0.25f, 0x8438CC).Move(0, -0.72f, 0)).Add(Ball(0.3f, 0x8438CC).Move(0, 0.42f, 0))
            .Add(Rod(new(0, 0.6f, 0), new(-0.06f, 0.92f, 0), 0.07f, 0.08f, Wood))
            .Add(Leaf(0.62f, 0.5f).Turn(0, -35, 8).Move(0, 0.66f, 0))
            .Add(Leaf(0.55f, 0.44f).Turn(0, 150, 8).Move(0, 0.66f, 0));
    }

    static Clay Lemon() =>
        Ellipsoid(0.84f, 0.68f, 0.68f, 0xFFE02E).Blend(Rod(new(-0.8f, 0, 0), new(-1, 0, 0), 0.13f, 0.09f, 0xFFE02E), 0.2f)
            .Cut(Box(0.5f, 1, 1, 0, 0xFFFBE6).Move(0.92f, 0, 0), 0.03f) // cut off at one end, which shows the segments
            .Paint((p, old) =>
            {
                float radius = new Vector2(p.Y, p.Z).Length();
                // The sine is zero six times per turn, which gives six segments. Close to a line
                // it's about three times the angle, so a limit of 0.09 leaves roughly 0.03 pale on
                // each side.
                float edge = MathF.Abs(MathF.Sin(MathF.Atan2(p.Y, p.Z) * 3)) * radius; // distance from the nearest line between two segments
                // The cut lies at 0.92 - 0.5 = 0.42, so p.X > 0.4 picks its face. Beyond 0.47 a
                // pale ring of pith remains.
                return p.X > 0.4f && radius < 0.47f && edge > 0.09f ? Colour(0xFFD21F) : old;
            })
            .Add(Leaf(0.56f, 0.36f).Turn(0, 50, 24).Move(-0.84f, 0.02f, 0))
            .Move(0.16f, 0, 0).Turn(0, -105, 0).Scale(1.08f);

    static Clay Mushroom() =>
        Ellipsoid(0.92f, 0.74f, 0.92f, 0xEE3A30).Move(0, 0.12f, 0)
            .Cut(Box(1.2f, 0.6f, 1.2f, 0.05f, 0xFFE3BD).Move(0, -0.6f, 0), 0.12f) // flat underside of the cap
            .Dots(0xFFF8EA, 0.2f, [.. SphereDirections(16).Where(d => d.Y > 0.1f)])
            .Blend(Rod(new(0, -0.6f, 0), new(0, 0.1f, 0), 0.36f, 0.3f, 0xFFF1DA), 0.08f)
            .Face(0, -0.4f, 0.85f);

    /// <summary>
    /// The cheek's strength at (0.6, -0.4) is 0.54 + 0.2 - 0.25 = 0.49; at (-0.6, -0.4) it's below
    /// zero and clamped to none.
    /// </summary>
    static Clay Pear() =>
        Ball(0.64f, 0xC9DE3A).Move(0, -0.34f, 0).Blend(Ball(0.34f, 0xC9DE3A).Move(0.06f, 0.4f, 0), 0.45f)
            .Paint((p, old) => Vector3.Lerp(old, Colour(0xFF9A4A), Math.Clamp(p.X * 0.9f - p.Y * 0.5f - 0.25f, 0, 0.6f))) // red cheek on one side
            .Add(Rod(new(0.06f, 0.66f, 0), new(-0.02f, 0.94f, 0), 0.06f, 0.08f, Wood))
            .Add(Leaf(0.6f, 0.36f).Turn(0, 20, 10).Move(0.04f, 0.72f, 0))
            .Move(0, -0.04f, 0).Scale(0.97f);

    static Clay Pineapple()
    {
        // Two sets of grooves wind around the fruit in opposite directions and leave diamonds between them.
        static float Groove(Vector3 p, float wind) => MathF.Abs(MathF.Sin(Angle(p) * 3 + p.Y * wind));
        // The factor 3 on the angle has to stay whole, or the grooves wouldn't meet after a full
        // turn.
        return Ellipsoid(0.62f, 0.68f, 0.62f, 0xFFBE26).Move(0, -0.3f, 0)
            .Paint(0xE0871A, p => MathF.Min(Groove(p, 5), Groove(p, -5)) < 0.16f)
            .Add(Rod(new(0.06f, 0.26f, 0), new(0.42f, 0.62f, 0), 0.15f, 0.07f, 0x2F9E4F).RepeatAround(5))
            .Add(Rod(new(0.03f, 0.3f, 0), new(0.2f, 0.82f, 0), 0.15f, 0.07f, 0x5CC765).RepeatAround(3).Turn(0, 36, 0));
    }

    static Clay Strawberry() =>
        Rod(new(0, 0.12f, 0), new(0, -0.68f, 0), 0.68f, 0.24f, 0xF5283F)
            .Dots(0xFFE07A, 0.08f, [.. SphereDirections(32).Where(d => d.Y < 0.62f)])
            .Add(Leaf(0.56f, 0.36f, 0x4DB648).Turn(0, 0, -22).Move(0.08f, 0.72f, 0).RepeatAround(6))
            .Add(Rod(new(0, 0.7f, 0), new(0.05f, 0.94f, 0), 0.08f, 0.08f, 0x4DB648))
            .Move(0, -0.04f, 0);

    static Clay Watermelon()
    {
        const float top = 0.38f;
        const uint flesh = 0xFF4A57;
        // The disc's centre is at y = top and the box removes all above it, which leaves a half
        // slice. The bite's cylinders are placed at z = -top because their turn of 90 degrees
        // carries that to y = top.
        var slice = Cylinder(0.9f, 0.42f, 0.08f, flesh).Turn(90, 0, 0).Move(0, top, 0)
            .Cut(Box(1.2f, 0.6f, 1, 0, flesh).Move(0, top + 0.6f, 0), 0.06f)
            // A bite with the marks of three teeth
            .Cut(Cylinder(0.2f, 1, 0, flesh).Move(0.16f, 0, -top)
                .Add(Cylinder(0.24f, 1, 0, flesh).Move(0.4f, 0, -top - 0.04f))
                .Add(Cylinder(0.16f, 1, 0, flesh).Move(0.62f, 0, -top))
                .Turn(90, 0, 0), 0.04f)
            .Paint((p, old) =>
            {
                float x = p.X;
                float y = p.Y - top;
                float radius = MathF.Sqrt(x * x + y * y);
                bool isRind = radius > 0.78f;
                // A full circle would have twelve pairs of stripes, so the half slice shows six.
                if (isRind) return Colour(MathF.Sin(MathF.Atan2(y, x) * 12) > 0 ? 0x35AD50u : 0x1F7F3Cu);
                return radius > 0.7f ? Colour(0xF1F8C8) : old;
            });
        // The seeds are 0.46 deep against 0.42 for the slice, so each shows on both faces. All
        // five lie within 0.55 of the disc's centre, well inside the flesh, which ends at 0.7.
        foreach (var (x, y) in ((float, float)[])[(-0.46f, 0.18f), (-0.18f, 0.2f), (-0.3f, -0.08f), (0, -0.12f), (0.32f, -0.06f)])
            slice = slice.Add(Ellipsoid(0.07f, 0.1f, 0.46f, Ink).Move(x, y, 0)); // seed
        return slice.Turn(-15, 0, 0);
    }
}
