using static Tumbletray.Art.Parts;
using static Tumbletray.Art.Reef;
using static Tumbletray.Engine.Clay;

namespace Tumbletray.Art;

/// <summary>Things of the abyssal treasure: the octopus, the chests in which it hides, and the diver's equipment.</summary>
static class Abyss
{
    public static Dictionary<string, Func<Clay>> Recipes => new(
    [
        // Driftwood for plain dives, lacquer for golden ones, mother-of-pearl on every fifth level
        .. Chests("silver", 0x7A4A34, 0xB87A50, Parts.Steel),
        .. Chests("gold", 0x561C90, 0x9C48E4, Parts.Gold),
        .. Chests("pearl", 0xB49CD8, 0xFFF0FA, Parts.Gold),
    ])
    {
        ["abyss_octopus"] = Octopus,
        ["abyss_octopus_jar"] = static () => Jar(),
        ["abyss_jar"] = static () => Jar(hasOctopus: false),
        ["abyss_octopus_thief"] = Thief,
        ["abyss_bag"] = static () => Bag(),
        ["abyss_bag_empty"] = static () => Bag(isFull: false),
        ["abyss_float"] = Float,
        ["abyss_ink"] = InkCloud,
    };

    const uint Skin = 0xFF6848, PaleSkin = 0xFFC8A0, SuckerColour = 0xF08C6C, Dark = 0xC83A30, Gold = 0xFFC62E;

    // The chests, which the event calls boxes

    /// <summary>Each of the four chests has another ornament on its lid, so that players can have a favourite.</summary>
    static KeyValuePair<string, Func<Clay>>[] Chests(string name, uint dark, uint light, Func<Clay, Clay> polish)
    {
        return
        [
            new($"abyss_{name}_star", () => WithOrnament(Starfish(0xFF8A2E).Scale(0.3f).Turn(-52, 0, 12).Move(0.1f, 0.4f, 0.36f))),
            new($"abyss_{name}_shell", () => WithOrnament(Scallop(0xFF8FB4).Scale(0.3f).Turn(-30, 24, 6).Move(-0.02f, 0.52f, 0.2f))),
            new($"abyss_{name}_coral", () => WithOrnament(StaghornCoral(0xFFA62E, 0xFFF0A8).Scale(0.42f).Turn(0, 30, -8).Move(0.04f, 0.62f, -0.04f))),
            new($"abyss_{name}_anemone", () => WithOrnament(Anemone(0x2CC0B0, 0xE4FFF0).Scale(0.3f).Turn(14, 0, -6).Move(0.04f, 0.56f, 0.06f))),
            new($"abyss_{name}_open", () => Rewards.OpenChest(dark, light, polish)),
        ];

        Clay WithOrnament(Clay ornament) => Chest(dark, light, polish, ornament);
    }

    /// <summary>A chest overgrown with barnacles.</summary>
    static Clay Chest(uint dark, uint light, Func<Clay, Clay> polish, Clay ornament) =>
        Rewards.Chest(dark, light, polish).Scale(0.92f).Move(0, -0.16f, 0).Add(ornament)
            .Add(Barnacle().Scale(0.13f).Turn(70, 20, 0).Move(-0.64f, -0.5f, 0.42f))
            .Add(Barnacle().Scale(0.1f).Turn(60, 0, 0).Move(-0.5f, -0.62f, 0.46f))
            .Add(Barnacle().Scale(0.11f).Turn(0, 0, -50).Move(0.76f, -0.06f, 0.1f))
            .Scale(0.92f).Move(0, -0.04f, 0);

    static Clay Barnacle() => Cone(0.9f, 0.5f, 0.5f, 0.1f, 0xE4E0D0).Cut(Cone(0.2f, 0.42f, 0.4f, 0.02f, 0x6E6A7C).Move(0, 0.3f, 0));

    /// <summary>A diver's sack, either full to the brim or flat.</summary>
    static Clay Bag(bool isFull = true)
    {
        const uint cloth = 0xF0DCB0, seam = 0xC89C64, rope = 0x1FA8A8;
        static float Folds(Vector3 p) => MathF.Cos(Angle(p) * 9);
        // The folds are deep at the top and disappear towards the bottom.
        static float FoldDepth(Vector3 p) => Math.Clamp(p.Y * 2 + 0.4f, 0, 1);
        var body = Solid(cloth, static p =>
            {
                var round = new Vector3(p.X, p.Y * (p.Y > 0 ? 0.92f : 1.16f), p.Z * 1.12f);
                return round.Length() - 0.74f - 0.025f * Folds(p) * FoldDepth(p);
            }, distanceScale: 0.8f)
            .Paint((p, old) => Vector3.Lerp(old, Colour(seam), Math.Clamp(-Folds(p) * 0.5f * FoldDepth(p), 0, 1)));
        var collar = Solid(cloth, static p =>
        {
            float radius = 0.36f + 0.5f * MathF.Max(p.Y, 0) + 0.04f * Folds(p);
            return MathF.Max(MathF.Abs(Radius(p) - radius) - 0.05f, MathF.Abs(p.Y - 0.08f) - 0.17f) * 0.6f - 0.02f;
        });
        if (!isFull)
            return body.Stretch(1.06f, 0.62f, 0.7f).Move(0, -0.5f, 0)
                .Add(collar.Stretch(0.92f, 1, 0.6f).Turn(0, 0, -24).Move(0.1f, 0.12f, 0))
                .Add(Ring(0.36f, 0.065f, rope).Stretch(1, 1, 0.7f).Turn(0, 0, -18).Move(0.04f, 0.02f, 0));
        var coin = Rewards.Coin().Scale(0.27f);
        return body.Move(0, -0.34f, 0)
            .Add(collar.Move(0, 0.36f, 0))
            .Add(Ring(0.4f, 0.075f, rope).Move(0, 0.3f, 0))
            .Add(Ring(0.42f, 0.065f, rope).Turn(5, 0, 4).Move(0, 0.2f, 0))
            // The knot and both ends of the rope
            .Add(Rod(new(0.14f, 0.24f, 0.42f), new(0.3f, -0.08f, 0.64f), 0.055f, 0.07f, rope))
            .Add(Ball(0.1f, rope).Move(0.14f, 0.25f, 0.43f))
            .Add(Rod(new(0.14f, 0.24f, 0.42f), new(0.02f, -0.06f, 0.66f), 0.055f, 0.07f, rope))
            // A heap of gold with two coins on top
            .Add(Ellipsoid(0.4f, 0.2f, 0.38f, 0).Gold().Move(0, 0.48f, 0))
            .Add(coin.Turn(-24, 20, 12).Move(-0.26f, 0.64f, 0.1f)).Add(coin.Turn(-14, -24, -20).Move(0.27f, 0.62f, 0.06f))
            // A pearl and a blue gem
            .Add(Ball(0.17f, 0xFFF2F6).Move(0.02f, 0.62f, 0.26f))
            .Add(Ellipsoid(0.13f, 0.17f, 0.1f, 0x3C8CFF).Turn(0, 0, 20).Move(0.04f, 0.8f, -0.06f))
            // A starfish on the cloth
            .Attach(Star(0xFF7A3A).Scale(0.2f).Stretch(1, 1, 0.5f), from: new(-0.7f, -0.36f, 2), to: new(0, -0.42f, 0))
            .Scale(0.98f);
    }

    /// <summary>A glass float on the diver's line. It is white, so that it can be tinted.</summary>
    static Clay Float() =>
        Ball(0.78f, 0xFFFFFF).Add(Ring(0.79f, 0.08f, 0xE0C49A)).Add(Cylinder(0.18f, 0.12f, 0.04f, 0xE0C49A).Move(0, 0.8f, 0));

    static Clay InkCloud()
    {
        (float X, float Y, float Radius)[] puffs =
        [
            (0, 0, 0.55f), (-0.5f, -0.1f, 0.36f), (0.5f, 0.06f, 0.4f), (0.16f, 0.46f, 0.34f), (-0.3f, 0.4f, 0.32f),
            (0.2f, -0.42f, 0.34f), (-0.2f, -0.46f, 0.28f),
        ];
        return puffs.Select(static puff => Ball(puff.Radius, 0x2A1C5C).Move(puff.X, puff.Y, 0))
            .Aggregate(static (a, b) => a.Blend(b, 0.28f));
    }

    // The octopus

    /// <summary>The whole octopus, sure that somebody will open the wrong chest.</summary>
    static Clay Octopus()
    {
        var side = Arm(0.15f, 0.04f, new(0, -1, 0.3f),
            new(0.2f, -0.2f, 0.1f), new(0.5f, -0.42f, 0.26f), new(0.78f, -0.4f, 0.2f), new(0.86f, -0.16f, 0.16f), new(0.7f, -0.06f, 0.16f));
        var front = Arm(0.15f, 0.04f, new(0, -1, 0.6f),
            new(0.12f, -0.24f, 0.2f), new(0.26f, -0.56f, 0.42f), new(0.46f, -0.66f, 0.5f),
            new(0.6f, -0.54f, 0.5f), new(0.52f, -0.44f, 0.48f));
        var back = Arm(0.14f, 0.04f, new(0, -1, 0),
            new(0.2f, -0.24f, -0.1f), new(0.5f, -0.56f, -0.14f), new(0.78f, -0.64f, -0.1f));
        return Head().Scale(0.86f).Move(0, 0.14f, 0)
            .Blend(side.Add(front).Add(back).MirrorX(), 0.06f)
            .Scale(0.82f).Move(0, -0.2f, 0).Turn(0, 14, 0);
    }

    /// <summary>The old jar in which the octopus lives. It is empty while the octopus hides in one of the chests.</summary>
    static Clay Jar(bool hasOctopus = true)
    {
        const uint pot = 0xE0905A, band = 0x2A8C9C;
        var jar = Lathe(0.04f, pot,
                new(0, -0.92f), new(0.3f, -0.92f), new(0.5f, -0.66f), new(0.54f, -0.4f), new(0.44f, -0.14f), new(0.42f, -0.04f),
                new(0.5f, 0.04f), new(0.44f, 0.06f), new(0, 0.06f))
            // A band with a zigzag line in it, between two thin lines
            .Paint(band, static p => MathF.Abs(p.Y + 0.42f) < 0.1f && MathF.Abs(p.Y + 0.42f + 0.05f * MathF.Asin(MathF.Sin(Angle(p) * 9))) > 0.03f)
            .Paint(0xF6C88C, static p => MathF.Abs(MathF.Abs(p.Y + 0.42f) - 0.13f) < 0.02f);
        var hanging = Arm(0.085f, 0.035f, new(0, -0.3f, -1),
            new(0.26f, 0.02f, 0.1f), new(0.4f, 0.14f, 0.26f), new(0.5f, 0.02f, 0.42f),
            new(0.5f, -0.26f, 0.5f), new(0.44f, -0.42f, 0.52f), new(0.34f, -0.38f, 0.54f));
        var left = Arm(0.085f, 0.035f, new(0, 1, 0.2f),
            new(-0.3f, 0.02f, 0), new(-0.46f, 0.16f, 0.12f), new(-0.68f, 0.06f, 0.16f),
            new(-0.84f, 0.12f, 0.16f), new(-0.88f, 0.26f, 0.16f), new(-0.78f, 0.29f, 0.16f));
        var right = Arm(0.085f, 0.035f, new(0, 1, 0.2f),
            new(0.3f, 0.02f, -0.1f), new(0.52f, 0.18f, -0.04f), new(0.74f, 0.08f, 0),
            new(0.88f, 0.2f, 0), new(0.82f, 0.33f, 0), new(0.73f, 0.28f, 0));
        jar = jar.Scale(0.92f).Move(0, -0.12f, 0);
        jar = hasOctopus ? jar.Add(Head().Scale(0.62f).Move(0, 0.21f, 0).Blend(hanging.Add(left).Add(right).Move(0, -0.1f, 0), 0.03f))
            : jar.Cut(Cylinder(0.36f, 0.1f, 0.02f, 0x6A3418));
        return jar.Scale(0.98f).Turn(0, 20, 0).Turn(-8, 0, 0);
    }

    /// <summary>The octopus holds the chest and the bag, and stretches out an arm to be paid.</summary>
    static Clay Thief()
    {
        var aroundChest = Arm(0.11f, 0.05f, new(0, 0.3f, -1),
            new(0.26f, -0.1f, 0), new(0.6f, -0.24f, 0.2f), new(0.6f, -0.5f, 0.46f), new(0.4f, -0.68f, 0.7f),
            new(0.2f, -0.68f, 0.78f), new(0.13f, -0.57f, 0.8f), new(0.19f, -0.5f, 0.79f));
        var aroundBag = Arm(0.11f, 0.05f, new(0.7f, -0.6f, 0.4f),
            new(0.26f, 0, -0.06f), new(0.6f, -0.02f, -0.04f), new(0.84f, 0.2f, 0),
            new(0.82f, 0.5f, 0.04f), new(0.66f, 0.58f, 0.1f), new(0.6f, 0.48f, 0.14f));
        var stretchedOut = Arm(0.11f, 0.06f, new(0.3f, 1, 0.5f),
            new(-0.26f, 0, -0.02f), new(-0.58f, -0.06f, 0.1f), new(-0.78f, 0.04f, 0.24f),
            new(-0.92f, 0.2f, 0.3f), new(-0.86f, 0.32f, 0.32f), new(-0.76f, 0.26f, 0.32f));
        var resting = Arm(0.12f, 0.045f, new(0, 0.4f, 1),
            new(0.24f, -0.2f, -0.1f), new(0.58f, -0.56f, 0), new(0.8f, -0.58f, 0.1f), new(0.84f, -0.42f, 0.14f), new(0.74f, -0.4f, 0.16f));
        var lower = Arm(0.12f, 0.045f, new(0, 0.4f, 1),
            new(0.2f, -0.2f, -0.1f), new(0.42f, -0.74f, 0.1f), new(0.6f, -0.8f, 0.24f), new(0.68f, -0.7f, 0.26f));
        return Head().Scale(0.7f).Move(0, 0.2f, -0.06f)
            .Blend(aroundChest.MirrorX(), 0.04f).Blend(aroundBag, 0.04f).Blend(stretchedOut, 0.04f).Blend(resting.Add(lower).MirrorX(), 0.04f)
            .Add(Things.RecipeOf("abyss_gold_star").Scale(0.5f).Move(0, -0.4f, 0.42f))
            .Add(Bag().Scale(0.27f).Move(0.62f, 0.22f, 0.18f))
            .Scale(0.92f).Move(0, -0.06f, 0).Turn(0, 20, 0).Turn(-10, 0, 0);
    }

    /// <summary>The octopus's head: one heavy eyelid, one raised brow and a lopsided grin, under a captain's hat.</summary>
    static Clay Head()
    {
        // An eyelid that hangs lower towards the nose looks mischievous. The other way round it would look sad.
        static Clay EyeBall(float lid, float tilt) => Ellipsoid(0.22f, 0.25f, 0.15f, 0xFFFFFF)
            .Add(Ellipsoid(0.115f, 0.145f, 0.06f, Ink).Move(0.02f, -0.035f, 0.125f)).Add(Ball(0.048f, 0xFFFFFF).Move(-0.02f, 0.03f, 0.18f))
            .Add(Ellipsoid(0.245f, 0.275f, 0.19f, 0xE8503C).Cut(Clay.Box(1, 0.5f, 1, 0, Dark).Move(0, -0.5f + lid, 0)).Turn(0, 0, tilt));

        var head = Ellipsoid(0.66f, 0.58f, 0.56f, Skin).Move(0, 0.34f, -0.04f).Blend(Ellipsoid(0.6f, 0.36f, 0.5f, Skin).Move(0, -0.06f, 0.02f), 0.2f)
            .Dots(0xFF9470, 0.075f, new(0.8f, 0.5f, 0.5f), new(0.9f, 0.7f, 0.1f), new(-0.8f, 0.66f, 0.44f), new(-0.9f, 0.4f, 0.3f), new(-0.7f, 0.9f, 0.1f));
        return head.AttachFront(EyeBall(lid: 0.09f, tilt: 7), 0.245f, 0.24f).AttachFront(EyeBall(0.2f, -4), -0.245f, 0.25f)
            // Brows
            .AttachFront(Tube(Dark, 0.038f, new(-0.15f, -0.05f, 0), new(-0.03f, -0.01f, 0.02f), new(0.14f, 0.01f, 0)), 0.27f, 0.54f)
            .AttachFront(Tube(Dark, 0.038f, new(-0.16f, -0.03f, 0), new(-0.04f, 0.06f, 0.02f), new(0.06f, 0.06f, 0.02f), new(0.15f, 0, 0)), -0.27f, 0.63f)
            .AttachFront(Grin(), 0.03f, -0.13f)
            // Cheeks
            .AttachFront(Ellipsoid(0.1f, 0.065f, 0.03f, 0xFF9C94), 0.47f, 0).AttachFront(Ellipsoid(0.1f, 0.065f, 0.03f, 0xFF9C94), -0.47f, 0)
            .Add(Hat().Scale(0.95f).Turn(-8, 0, -13).Move(0.12f, 0.88f, -0.02f));
    }

    /// <summary>An open mouth that is higher on one side, with a tongue and a single tooth.</summary>
    static Clay Grin() => Ellipsoid(0.3f, 0.19f, 0.07f, 0x6A1030).Cut(Clay.Box(0.5f, 0.2f, 0.5f, 0, 0x6A1030).Move(0, 0.23f, 0), 0.02f)
        .Add(Ellipsoid(0.14f, 0.07f, 0.05f, 0xFF7A8C).Move(0.02f, -0.11f, 0.035f))
        .Add(Clay.Box(0.05f, 0.05f, 0.03f, 0.015f, 0xFFFFFF).Move(0.12f, -0.015f, 0.06f))
        .Add(Tube(Ink, 0.024f, new(-0.35f, 0.08f, -0.02f), new(-0.29f, 0.03f, 0.03f), new(0.29f, 0.03f, 0.03f), new(0.36f, 0.1f, -0.02f))).Turn(0, 0, 8);

    static Clay Hat()
    {
        const uint navy = 0x27408E;
        var brim = Ellipsoid(0.52f, 0.12f, 0.42f, navy).Blend(Ellipsoid(0.36f, 0.22f, 0.1f, navy).Turn(-12, 0, 0).Move(0, 0.14f, 0.34f), 0.08f)
            .Blend(Ellipsoid(0.36f, 0.24f, 0.1f, navy).Move(0, 0.14f, -0.34f), 0.08f);
        return Ellipsoid(0.33f, 0.28f, 0.3f, navy).Move(0, 0.1f, 0).Add(brim)
            // Gold braid along the brim, and a badge
            .Add(Tube(Gold, 0.035f, [.. Enumerable.Range(-5, 11).Select(static i => new Vector3(i * 0.078f, 0.34f - i * i * 0.0105f, 0.4f - i * i * 0.004f))]))
            .Add(Ball(0.1f, 0xFFF4F0).Move(0, 0.15f, 0.45f)).Add(Ring(0.1f, 0.03f, Gold).Turn(90, 0, 0).Move(0, 0.15f, 0.44f));
    }

    /// <summary>An arm through these points. It gets thinner and has suckers on the side that faces <paramref name="suckerSide"/>.</summary>
    static Clay Arm(float startRadius, float endRadius, Vector3 suckerSide, params Vector3[] points)
    {
        var path = SmoothCurve(points, 12);
        // The length of the arm up to each point of the path.
        float[] lengths = new float[path.Length];
        for (int i = 1; i < path.Length; i++) lengths[i] = lengths[i - 1] + Vector3.Distance(path[i - 1], path[i]);
        float length = lengths[^1];
        suckerSide = Vector3.Normalize(suckerSide);
        Vector3 skin = Colour(Skin);
        Vector3 pale = Colour(PaleSkin);
        Vector3 sucker = Colour(SuckerColour);

        // Returns the distance from the arm, how far along the arm the nearest point is, and the offset from its axis.
        (float Distance, float Along, Vector3 Offset) Nearest(Vector3 p)
        {
            var nearest = (Distance: float.MaxValue, Along: 0f, Offset: Vector3.Zero);
            for (int i = 1; i < path.Length; i++)
            {
                var segment = path[i] - path[i - 1];
                float t = Math.Clamp(Vector3.Dot(p - path[i - 1], segment) / segment.LengthSquared(), 0, 1);
                float along = lengths[i - 1] + (lengths[i] - lengths[i - 1]) * t;
                var offset = p - path[i - 1] - segment * t;
                float distance = offset.Length() - float.Lerp(startRadius, endRadius, along / length);
                if (distance < nearest.Distance) nearest = (distance, along, offset);
            }
            return nearest;
        }

        return Solid(Skin, p => Nearest(p).Distance, distanceScale: 0.92f).Paint((p, _) =>
        {
            const float suckerSpacing = 0.085f;
            var (_, along, offset) = Nearest(p);
            float side = Vector3.Dot(Vector3.Normalize(offset), suckerSide); // 1 in the middle of the side with suckers, -1 opposite
            float radius = float.Lerp(startRadius, endRadius, along / length);
            // The distances from the middle of the nearest sucker, along the arm and across it
            float lengthwise = (along / suckerSpacing % 1 - 0.5f) * suckerSpacing;
            float across = MathF.Acos(Math.Clamp(side, -1, 1)) * radius;
            var underside = lengthwise * lengthwise + across * across < radius * radius * 0.3f ? sucker : pale;
            // There are no suckers near the body, where the arms meet.
            return Vector3.Lerp(skin, underside, Math.Clamp((side - 0.2f) * 5, 0, 1) * Math.Clamp(along / length * 6 - 1.6f, 0, 1));
        });
    }

    /// <summary>Returns a smooth curve through all points.</summary>
    static Vector3[] SmoothCurve(Vector3[] points, int steps)
    {
        Vector3 PointAt(int i) => points[Math.Clamp(i, 0, points.Length - 1)];
        var curve = new List<Vector3>();
        for (int i = 0; i < points.Length - 1; i++)
            for (int k = 0; k < steps; k++)
            {
                float t = k / (float)steps;
                Vector3 a = PointAt(i - 1);
                Vector3 b = PointAt(i);
                Vector3 c = PointAt(i + 1);
                Vector3 d = PointAt(i + 2);
                // A Catmull-Rom spline
                curve.Add(0.5f * (2 * b + (c - a) * t + (2 * a - 5 * b + 4 * c - d) * t * t + (3 * b - a - 3 * c + d) * t * t * t));
            }
        curve.Add(points[^1]);
        return [.. curve];
    }
}
