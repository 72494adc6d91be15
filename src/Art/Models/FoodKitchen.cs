using static Tumbletray.Art.Parts;
using static Tumbletray.Engine.Clay;

namespace Tumbletray.Art;

/// <summary>Dishes, bread and sweets.</summary>
static class FoodKitchen
{
    public static Dictionary<string, Func<Clay>> Recipes => new()
    {
        ["burger"] = Burger,
        ["cheese"] = Cheese,
        ["cookie"] = Cookie,
        ["croissant"] = Croissant,
        ["cupcake"] = Cupcake,
        ["donut"] = Donut,
        ["friedegg"] = FriedEgg,
        ["hotdog"] = HotDog,
        ["icecream"] = IceCream,
        ["pizza"] = Pizza,
        ["sushi"] = Sushi,
    };

    const uint Bread = 0xF0A94E, Cherry = 0xE8202E;

    static readonly uint[] sprinkleColours = [0xFFFFFF, 0x4CC3FF, 0xFFE04A, 0x7ED957, 0x9A5CFF];

    static Clay Burger() =>
        Ellipsoid(0.88f, 0.66f, 0.88f, Bread).Move(0, 0.16f, 0).Cut(Box(1, 0.5f, 1, 0, 0xFBE0A4).Move(0, -0.34f, 0), 0.06f)
            // Sesame seeds, also below, because in a heap either side can face up
            .Scatter(SphereDirections(34).Where(d => d.Y > 0.45f), _ => Ellipsoid(0.05f, 0.085f, 0.035f, 0xFFF6DC), spin: 70)
            // Wavy leaf of lettuce
            .Add(Solid(0x6CCB4A, p => new Vector2(MathF.Max(Radius(p) - 0.86f, 0), p.Y - 0.1f - 0.05f * MathF.Sin(Angle(p) * 8)).Length() - 0.065f, distanceScale: 0.8f))
            .Add(Cylinder(0.84f, 0.1f, 0.1f, 0xF23B33).Move(0, 0.02f, 0)) // tomato
            .Add(Box(0.66f, 0.045f, 0.66f, 0.04f, 0xFFC92E).Turn(0, 20, 0).Move(0, -0.09f, 0)) // cheese
            .Add(Cylinder(0.87f, 0.14f, 0.12f, 0x7D4123).Move(0, -0.24f, 0)) // meat
            .Add(Cylinder(0.84f, 0.19f, 0.16f, Bread).Move(0, -0.52f, 0)) // lower half of the bun
            .Scatter(SphereDirections(26).Where(d => d.Y < -0.62f), _ => Ellipsoid(0.05f, 0.085f, 0.035f, 0xFFF6DC), spin: 70)
            .Scale(0.94f);

    static Clay Cheese()
    {
        const uint hole = 0xF09E12;
        return Plate(0.46f, 0.07f, 0xFFCC2E, new(-0.82f, 0.5f), new(0.82f, 0.5f), new(0, -0.88f))
            .Cut(Ball(0.23f, hole).Move(0.26f, 0.18f, 0.48f).Add(Ball(0.17f, hole).Move(-0.28f, 0.2f, 0.48f))
                .Add(Ball(0.2f, hole).Move(0.5f, -0.22f, -0.08f))
                .Add(Ball(0.2f, hole).Move(-0.4f, -0.36f, 0.06f))
                .Add(Ball(0.15f, hole).Move(-0.7f, 0.1f, -0.2f))
                .Add(Ball(0.22f, hole).Move(0.3f, 0.56f, 0))
                .Add(Ball(0.15f, hole).Move(-0.3f, 0.54f, 0.16f))
                .Add(Ball(0.22f, hole).Move(-0.1f, 0.1f, -0.5f)), 0.03f)
            .Turn(-90, 0, 0).Turn(0, 20, 0).Move(0.02f, 0, 0.05f).Scale(0.98f);
    }

    static Clay Cookie()
    {
        var chips = Enumerable.Range(0, 20).Select(i =>
        {
            var (sin, cos) = MathF.SinCos(i * 2.4f); // the golden angle, which spreads the chips evenly
            float radius = 0.76f * MathF.Sqrt((i + 0.5f) / 20);
            return new Vector3(radius * cos, radius * sin, i % 2 == 0 ? 0.3f : -0.3f);
        });
        return Cylinder(0.94f, 0.3f, 0.24f, 0xF2C684).Turn(90, 0, 0)
            .Cut(Ball(0.32f, 0xFFE6B4).Move(0.36f, 0.94f, 0) // a bite with the marks of three teeth
                .Add(Ball(0.32f, 0xFFE6B4).Move(0.86f, 0.56f, 0))
                .Add(Ball(0.3f, 0xFFE6B4).Move(0.66f, 0.8f, 0)), 0.05f)
            .Scatter(chips.Where(d => d.X + d.Y < 0.6f), i => Ball(i % 3 == 0 ? 0.14f : 0.11f, 0x5B3020))
            .Turn(-22, 0, 0);
    }

    static Clay Croissant()
    {
        const float halfArc = 1.75f; // in radians
        // The position along the bent croissant, from -1 to 1 at its tips
        static float ArcPosition(Vector3 p) => Math.Clamp(MathF.Atan2(p.X, p.Y + 0.42f) / halfArc, -1, 1);
        // The layers of dough, from 0 in the grooves between them to 1 in their middle
        static float LayerHeight(float along) => MathF.Abs(MathF.Cos(along * 3.5f * MathF.PI));
        return Solid(0xE8943A, p =>
        {
            float along = ArcPosition(p);
            var (sin, cos) = MathF.SinCos(along * halfArc);
            return Vector3.Distance(p, new(0.66f * sin, 0.66f * cos - 0.42f, 0)) - 0.46f * (1 - 0.62f * along * along) - 0.06f * LayerHeight(along);
        }, distanceScale: 0.7f).Paint((p, old) => Vector3.Lerp(Colour(0xB8621E), old, MathF.Min(1, 2 * LayerHeight(ArcPosition(p)))))
            .Move(0, 0.08f, 0);
    }

    static Clay Cupcake()
    {
        var cup = Cone(0.5f, 0.74f, 0.36f, 0.04f, 0x2FA3CC).Move(0, -0.58f, 0);
        static float Pleat(Vector3 p) => MathF.Sin(Angle(p) * 12) * Math.Clamp(Radius(p) * 5 - 1.6f, 0, 1); // the folds of the paper cup
        return Solid(0x2FA3CC, p => cup.Distance(p) - 0.03f * Pleat(p), distanceScale: 0.85f).Paint(0x5AD2F0, p => Pleat(p) > 0)
            .Add(Ring(0.46f, 0.3f, 0xFFF2F8).Move(0, -0.06f, 0) // three layers of cream
                .Add(Ring(0.26f, 0.26f, 0xFFC6E0).Move(0, 0.25f, 0))
                .Add(Ellipsoid(0.28f, 0.26f, 0.28f, 0xFFF2F8).Move(0, 0.5f, 0)))
            .Add(Ball(0.2f, Cherry).Move(0, 0.78f, 0))
            .Move(0, 0.04f, 0).Scale(0.95f);
    }

    /// <summary>
    /// A doughnut with icing on both sides. Inside the hole the icing's edge is straight, because waves would look like splinters there.
    /// </summary>
    static Clay Donut()
    {
        static float IcingEdge(Vector3 p) => 0.12f - 0.07f * MathF.Sin(Angle(p) * 7) * Math.Clamp((Radius(p) - 0.5f) * 4, 0, 1);
        var icing = Ring(0.58f, 0.385f, 0xFF74B4).Intersect(Solid(0, p => IcingEdge(p) - MathF.Abs(p.Y), distanceScale: 0.8f));
        var donut = Ring(0.58f, 0.36f, 0xF7C987).Add(icing);
        for (int i = 0; i < 10; i++)
        {
            float radius = 0.58f + (i % 3 - 1) * 0.18f;
            float angle = i * MathF.Tau / 10;
            var position = new Vector3(radius * MathF.Cos(angle), 0, radius * MathF.Sin(angle));
            var sprinkle = Rod(new(-0.06f, 0, 0), new(0.06f, 0, 0), 0.042f, 0.042f, sprinkleColours[i % sprinkleColours.Length]);
            // The factors are large so that neighbouring sprinkles lie in different directions.
            donut = donut
                .Attach(sprinkle, position with { Y = 1 }, position, spin: angle * 400)
                .Attach(sprinkle, position with { Y = -1 }, position, spin: angle * 300);
        }
        return donut.Turn(68, 0, 0);
    }

    static Clay FriedEgg() =>
        Cylinder(0.62f, 0.24f, 0.24f, 0xFFFEF8).Move(-0.1f, 0, 0.05f)
            .Blend(Cylinder(0.42f, 0.23f, 0.23f, 0xFFFEF8).Move(0.46f, 0, 0.3f), 0.2f)
            .Blend(Cylinder(0.36f, 0.23f, 0.23f, 0xFFFEF8).Move(0.36f, 0, -0.48f), 0.2f)
            .Blend(Cylinder(0.36f, 0.23f, 0.23f, 0xFFFEF8).Move(-0.5f, 0, -0.36f), 0.2f)
            .Turn(90, 0, 0)
            .Add(Ellipsoid(0.47f, 0.47f, 0.46f, 0xFFB31A)) // yolk
            .Face(0, 0.02f, 0.9f, 0xFF7A4A)
            .Turn(-22, 0, 0);

    static Clay HotDog() =>
        Rod(new(-0.52f, -0.14f, 0.29f), new(0.52f, -0.14f, 0.29f), 0.32f, 0.32f, Bread)
            .Blend(Rod(new(-0.52f, -0.14f, -0.29f), new(0.52f, -0.14f, -0.29f), 0.32f, 0.32f, Bread), 0.06f)
            .Add(Rod(new(-0.7f, 0.1f, 0), new(0.7f, 0.1f, 0), 0.29f, 0.29f, 0xDB4229)) // sausage
            // Zigzag of mustard
            .Add(Tube(0xFFD836, 0.07f, [.. Enumerable.Range(0, 9).Select(i => new Vector3(i * 0.16f - 0.64f, 0.37f, i % 2 * 0.24f - 0.12f))]));

    static Clay IceCream()
    {
        static float ChocolateEdge(Vector3 p) => 0.36f + 0.1f * MathF.Sin(Angle(p) * 5);
        // Two sets of grooves wind around the cone in opposite directions, like on a waffle.
        static float Groove(Vector3 p, float wind) => MathF.Abs(MathF.Sin(Angle(p) * 3 + p.Y * wind));
        return Cone(0.12f, 0.58f, 0.46f, 0.06f, 0xF0AE58).Move(0, -0.52f, 0)
            .Paint(0xC98030, p => p.Y > -0.9f && MathF.Min(Groove(p, 7), Groove(p, -7)) < 0.2f)
            .Add(Ball(0.62f, 0x8FEBC8).Move(0, 0.18f, 0).Blend(Ring(0.56f, 0.15f, 0x8FEBC8).Move(0, -0.04f, 0), 0.08f)) // scoop of ice cream
            .Add(Ball(0.67f, 0x6B3A22).Move(0, 0.18f, 0).Intersect(Solid(0, p => ChocolateEdge(p) - p.Y, distanceScale: 0.8f))) // chocolate on top
            .Add(Ball(0.17f, Cherry).Move(0, 0.83f, 0));
    }

    static Clay Pizza()
    {
        // Both sides have toppings, because in a heap either side can face up.
        const uint cheese = 0xFFD64A;
        var top = Plate(0.1f, 0.09f, cheese, new(-0.78f, 0.56f), new(0.78f, 0.56f), new(0, -0.98f)).Move(0, 0, 0.2f)
            .Add(Rod(new(-0.38f, -0.16f, 0.14f), new(-0.38f, -0.16f, 0), 0.1f, 0.09f, cheese)) // drop of melted cheese
            .Add(Rod(new(0.2f, -0.48f, 0.14f), new(0.2f, -0.48f, -0.06f), 0.1f, 0.09f, cheese))
            .Add(Leaf(0.34f, 0.26f).Turn(90, 0, 30).Move(-0.12f, -0.16f, 0.33f));
        foreach (var (x, y) in ((float, float)[])[(-0.3f, 0.16f), (0.3f, 0.08f), (0, -0.38f)])
            top = top.Add(Cylinder(0.2f, 0.06f, 0.05f, 0xE0392B).Turn(90, 0, 0).Move(x, y, 0.32f)); // slice of salami
        return Plate(0.2f, 0.09f, Bread, new(-0.76f, 0.56f), new(0.76f, 0.56f), new(0, -0.96f))
            .Add(top).Add(top.Turn(0, 180, 0))
            .Add(Rod(new(-0.66f, 0.58f, 0), new(0.66f, 0.58f, 0), 0.28f, 0.28f, Bread)) // crust
            .Move(0, -0.08f, 0).Turn(-22, 0, 0).Scale(0.9f);
    }

    static Clay Sushi() =>
        Box(0.76f, 0.36f, 0.46f, 0.3f, 0xFFFDF6).Move(0, -0.3f, 0)
            .Add(Solid(0xFF8350, p =>
            {
                // The fish hangs down over both ends of the rice.
                var outside = Vector3.Abs(new(p.X, p.Y - 0.24f + 0.24f * p.X * p.X, p.Z)) - new Vector3(0.74f, 0.02f, 0.34f);
                return Vector3.Max(outside, Vector3.Zero).Length() - 0.18f;
            }, distanceScale: 0.85f).Paint(0xFFD2B0, p => MathF.Abs(p.X) < 0.82f && MathF.Sin(p.X * 11 + p.Z * 5) > 0.8f))
            .Add(Box(0.17f, 0.6f, 0.58f, 0.1f, 0x1F4A40).Move(0, -0.12f, 0)); // band of seaweed
}
