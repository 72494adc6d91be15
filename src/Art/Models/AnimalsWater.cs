/*
 * Builds eight clay animals from simple solids and offers them as a table from name to builder
 * method. Each builder is one chain of calls without input or shared state, so builders can run in
 * any order. Inside a chain the order matters: Paint colours what has been joined so far, in the
 * coordinates of that moment, and parts added later keep their own colours. Moves, turns and
 * scales at the end of a chain carry the whole figure.
 */
using static Tumbletray.Art.Parts;
using static Tumbletray.Engine.Clay;

namespace Tumbletray.Art;

/// <summary>Animals of pond, beach and sea.</summary>
static class AnimalsWater
{
    /// <summary>
    /// Each read makes a new dictionary of method references and builds no model. ClayModels merges
    /// the families with ToDictionary, which throws on a duplicate key, so a name may occur in one
    /// family only.
    /// </summary>
    public static Dictionary<string, Func<Clay>> Recipes => new()
    {
        ["crab"] = Crab,
        ["duck"] = Duck,
        ["fish"] = Fish,
        ["frog"] = Frog,
        ["octopus"] = Octopus,
        ["penguin"] = Penguin,
        ["turtle"] = Turtle,
        ["whale"] = Whale,
    };

    static Clay Crab()
    {
        const uint red = 0xFA4630, pale = 0xFFD3A6;
        var claw = Ellipsoid(0.34f, 0.4f, 0.24f, red)
            .Cut(Plate(0.5f, 0, pale, new(-0.02f, -0.02f), new(0.2f, 0.5f), new(-0.2f, 0.5f)), 0.06f); // the gap of the pincers
        var leg = Rod(new(0.4f, -0.24f, 0), new(0.74f, -0.36f, 0), 0.13f, 0.13f, red)
            .Add(Rod(new(0.74f, -0.36f, 0), new(0.8f, -0.62f, 0), 0.13f, 0.07f, red));
        // One leg, used at 30, 0 and -30 degrees and then mirrored, makes six. The belly is
        // painted before the legs and arms join, so these stay red.
        return Ellipsoid(0.66f, 0.48f, 0.54f, red).Move(0, -0.14f, 0).Paint(pale, p => p.Y < -0.34f)
            .Dots(0xFF8A5C, 0.09f, new(0.3f, 0.5f, -0.5f), new(0, 0.5f, -0.25f)).MirrorX()
            .Add(Rod(new(0.2f, 0.2f, 0.24f), new(0.22f, 0.46f, 0.26f), 0.09f, 0.09f, red) // eyes on stalks
                .Add(WideEye().Scale(1.1f).Move(0.22f, 0.54f, 0.27f))
                .MirrorX())
            .Smile(0, -0.02f, 0.3f, 0.035f)
            .Add(leg.Turn(0, 30, 0).Add(leg).Add(leg.Turn(0, -30, 0)).MirrorX())
            .Add(Rod(new(0.46f, -0.1f, 0.2f), new(0.74f, 0.1f, 0.3f), 0.14f, 0.14f, red) // arms with claws
                .Add(claw.Turn(0, 0, 14).Move(0.72f, 0.42f, 0.32f))
                .MirrorX())
            .Move(0, -0.08f, -0.08f).Scale(0.85f);
    }

    static Clay Duck()
    {
        const uint yellow = 0xFFD81E, wing = 0xFFB400, orange = 0xFF7A1A;
        // The head's ball tops out at 0.3 + 0.46 = 0.76 and its front is at 0.26 + 0.46 = 0.72.
        // The cap's height and the beak's depth repeat these numbers, so change them together.
        return Ellipsoid(0.62f, 0.46f, 0.74f, yellow).Move(0, -0.42f, -0.1f).Blend(Ball(0.46f, yellow).Move(0, 0.3f, 0.26f), 0.2f)
            .Blend(Rod(new(0, -0.3f, -0.6f), new(0, 0.06f, -0.86f), 0.22f, 0.08f, yellow), 0.12f) // tail
            .Add(Ellipsoid(0.14f, 0.24f, 0.4f, wing).Turn(-14, 0, 0).Move(0.56f, -0.34f, -0.18f).MirrorX())
            .Add(Ellipsoid(0.2f, 0.1f, 0.3f, orange).Move(0.24f, -0.84f, 0.06f).MirrorX()) // feet
            .Add(Ellipsoid(0.24f, 0.09f, 0.24f, orange).Move(0, 0.2f, 0.72f)) // beak
            .Eyes(0.24f, 0.38f)
            .Add(Cylinder(0.27f, 0.1f, 0.05f, 0xFFFFFF) // sailor's cap
                .Add(Cylinder(0.285f, 0.05f, 0.02f, 0x2F7BF0).Move(0, -0.06f, 0))
                .Turn(-14, 0, 0).Move(0, 0.76f, 0.16f))
            .Turn(0, -30, 0);
    }

    static Clay Fish()
    {
        const uint orange = 0xFF7A1A, dark = 0x3A2430;
        var lobe = Ellipsoid(0.13f, 0.36f, 0.23f, orange); // half of the tail fin
        // MirrorX here applies to the whole fish so far, so one side fin and one eye on the +X
        // side are enough.
        return Ellipsoid(0.46f, 0.56f, 0.7f, orange).Move(0, 0, 0.2f)
            .Blend(lobe.Turn(-54, 0, 0).Move(0, 0.24f, -0.68f).Add(lobe.Turn(54, 0, 0).Move(0, -0.24f, -0.68f)), 0.1f)
            .Blend(Ellipsoid(0.12f, 0.26f, 0.36f, orange).Turn(-14, 0, 0).Move(0, 0.54f, 0.1f), 0.05f) // back fin
            .Blend(Ellipsoid(0.12f, 0.2f, 0.2f, orange).Move(0, -0.52f, 0), 0.05f) // belly fin
            .Paint((p, old) =>
            {
                // Distance from the middle of the nearest white band
                float band = MathF.Min(MathF.Abs(p.Z - 0.3f - p.Y * p.Y * 0.4f), MathF.Abs(p.Z + 0.24f) + 0.02f);
                // White is tested first because its points pass the dark test too. The front band
                // bends forward, from z = 0.3 at y = 0 to 0.4 at y = 0.5. The extra 0.02 makes the
                // rear band narrower, white to 0.09 from its middle instead of 0.11.
                if (band < 0.11f) return Vector3.One;
                return band < 0.155f ? Colour(dark) : old;
            })
            .Add(Ellipsoid(0.07f, 0.14f, 0.22f, 0xFFAE3A).Turn(24, -34, 0).Move(0.5f, -0.14f, 0)) // side fins
            .Attach(WideEye(), from: new(2, 0.1f, 1.3f), to: new(0, 0.1f, 0.5f)).MirrorX()
            .Smile(0, -0.16f, 0.2f, 0.032f)
            .Turn(0, -50, 0)
            .Move(-0.06f, 0, 0.06f);
    }

    static Clay Frog()
    {
        const uint green = 0x5CCB40, dark = 0x2F9A3A, belly = 0xF2F7A0;
        return Ellipsoid(0.76f, 0.58f, 0.66f, green).Move(0, -0.2f, 0)
            .Blend(Ball(0.28f, green).Move(0.38f, 0.36f, 0.16f).MirrorX(), 0.08f) // bulges for the eyes
            .Paint(belly, p => p.Y < -0.3f && p.Z > -0.1f)
            .Dots(dark, 0.14f, new(0, 0.5f, -0.4f), new(0.5f, 0.2f, -0.7f), new(0, -0.1f, -1)).MirrorX()
            .Add(WideEye().Scale(1.4f).Move(0.38f, 0.42f, 0.24f).MirrorX())
            .Smile(0, -0.04f, 0.56f, 0.032f)
            .AttachFront(Ellipsoid(0.1f, 0.07f, 0.03f, 0xFF9A8A), 0.46f, -0.06f).AttachFront(Ellipsoid(0.1f, 0.07f, 0.03f, 0xFF9A8A), -0.46f, -0.06f)
            .Blend(Ellipsoid(0.26f, 0.3f, 0.36f, green).Move(0.66f, -0.42f, -0.1f).MirrorX(), 0.03f) // legs
            .Add(Ellipsoid(0.22f, 0.1f, 0.28f, dark).Move(0.6f, -0.74f, 0.3f).MirrorX()) // feet
            .Move(0, 0.22f, -0.12f).Scale(0.96f);
    }

    static Clay Octopus()
    {
        const uint skin = 0xA85CF5;
        // Ten points from the body outwards: y dips from -0.42 to -0.64 at i = 3 and climbs to
        // -0.2 at i = 9, while x grows to about 0.86. This gives the arm its raised tip.
        var curve = Enumerable.Range(0, 10).Select(i => new Vector3(0.2f + 0.66f * MathF.Sin(i * 0.19f), -0.42f - 0.22f * MathF.Sin(i * 0.52f), 0));
        // At i = 3 the middle of the arm is 0.46 from (0.42, -0.2), so its underside lies beyond
        // 0.48 and turns pink while its upper side doesn't.
        var arm = Tube(skin, 0.16f, [.. curve])
            .Paint(0xFFA0DC, p => new Vector2(p.X - 0.42f, p.Y + 0.2f).Length() > 0.48f); // pink on the outside of its curve
        return Ellipsoid(0.6f, 0.62f, 0.58f, skin).Move(0, 0.28f, 0).Blend(arm.RepeatAround(8), 0.08f).Face(0, 0.22f, 1.5f)
            .Move(0, 0.12f, 0).Scale(0.94f);
    }

    static Clay Penguin()
    {
        const uint blue = 0x2B4FB8, orange = 0xFF9A1F, red = 0xF0323C;
        // Abs folds both sides onto one circle at x = 0.16, whose radius of 0.23 makes the two
        // face patches overlap. The factor 1.4 narrows the belly to 0.58 / 1.4 = 0.41 on each
        // side.
        static bool IsWhite(Vector3 p) => p.Z > 0 // two round patches for the face, and the belly
            && (new Vector2(MathF.Abs(p.X) - 0.16f, p.Y - 0.5f).Length() < 0.23f || new Vector2(p.X * 1.4f, p.Y + 0.24f).Length() < 0.58f);
        // The white goes on before the feet are added; they lie at z > 0 and would otherwise be
        // partly white.
        return Ellipsoid(0.6f, 0.84f, 0.56f, blue).Move(0, 0.06f, 0).Paint(0xFFFFFF, IsWhite)
            .Add(Ellipsoid(0.14f, 0.4f, 0.24f, blue).Turn(0, 0, 30).Move(0.66f, -0.14f, 0).MirrorX()) // wings
            .Add(Ellipsoid(0.24f, 0.1f, 0.34f, orange).Move(0.26f, -0.82f, 0.2f).MirrorX()) // feet
            .Add(Ring(0.48f, 0.14f, red).Move(0, 0.12f, 0)) // scarf
            .Add(Box(0.13f, 0.24f, 0.09f, 0.07f, red).Turn(6, 0, 8).Move(0.24f, -0.12f, 0.56f)) // end of the scarf, with a yellow stripe
            .Add(Box(0.2f, 0.05f, 0.12f, 0.05f, 0xFFD93B).Turn(6, 0, 8).Move(0.26f, -0.26f, 0.54f))
            .AttachFront(Ellipsoid(0.12f, 0.08f, 0.14f, orange), 0, 0.36f).Eyes(0.2f, 0.5f)
            .Move(0, 0.06f, -0.08f);
    }

    static Clay Turtle()
    {
        const uint skin = 0xA9E03C, shell = 0x149C86, seam = 0xD8F2A0;
        static IEnumerable<Vector3> PlateRing(int count, float y) =>
            Enumerable.Range(0, count).Select(i => new Vector3(MathF.Cos(i * MathF.Tau / count), y, MathF.Sin(i * MathF.Tau / count)));
        // One plate on top, six around it and ten along the edge. The division makes all directions about equally long.
        Vector3[] plates = [Vector3.UnitY, .. PlateRing(6, 0.9f).Select(direction => direction / 1.35f), .. PlateRing(10, 0.1f)];
        // The lines run only on the underside: one along the middle, and others across it where
        // the sine is near zero, at z = 0 and ±0.57. As 0.17 / 5.5 is about 0.03, all are equally
        // wide.
        var belly = Ellipsoid(0.8f, 0.2f, 0.82f, seam)
            .Paint(0x9CD06A, p => p.Y < -0.05f && (MathF.Abs(p.X) < 0.03f || MathF.Abs(MathF.Sin(p.Z * 5.5f)) < 0.17f));
        // The plates are directions from the origin, so Paint has to run before the shell is
        // moved. The box then cuts away what lies below -0.6 + 0.5 = -0.1, and the belly closes
        // the base.
        return Ellipsoid(0.78f, 0.66f, 0.8f, shell).Paint(seam, p => SphereCells(p, plates).Border < 0.06f)
            .Cut(Box(1, 0.5f, 1, 0, seam).Move(0, -0.6f, 0), 0.1f)
            .Move(0, -0.02f, -0.1f)
            .Add(belly.Move(0, -0.14f, -0.1f))
            .Add(Ball(0.33f, skin).Move(0, 0.08f, 0.74f).Face(0, 0.12f, 1))
            .Add(Ellipsoid(0.24f, 0.13f, 0.3f, skin).Turn(0, 40, 0).Move(0.6f, -0.3f, 0.46f).MirrorX()) // front flippers
            .Add(Ellipsoid(0.2f, 0.13f, 0.24f, skin).Turn(0, -40, 0).Move(0.54f, -0.3f, -0.66f).MirrorX()) // hind flippers
            .Add(Rod(new(0, -0.2f, -0.8f), new(0, -0.16f, -1), 0.12f, 0.05f, skin))
            .Move(0, 0.06f, 0).Scale(0.89f);
    }

    static Clay Whale()
    {
        const uint blue = 0x2A8CF5, pale = 0xEAF7FF, water = 0xD2F4FF;
        // The drops are repeated around the Y axis first and moved to z = 0.1 afterwards. In the
        // other order they would circle the origin and not the spout.
        return Ellipsoid(0.66f, 0.56f, 0.74f, blue).Blend(Rod(new(0, 0, -0.5f), new(0, 0.3f, -0.86f), 0.34f, 0.12f, blue), 0.2f)
            .Paint((p, old) =>
            {
                bool isBelly = p.Y <= -0.14f && p.Z >= -0.4f;
                if (!isBelly) return old;
                // The sine exceeds 0.8 once in every 2π / 26 = 0.24 of x, over a width of about
                // 0.05, which draws narrow grooves along the belly.
                return Colour(MathF.Sin(p.X * 26) > 0.8f ? 0x9CCBEF : pale);
            })
            .Blend(Ellipsoid(0.3f, 0.08f, 0.18f, blue).Turn(20, 30, 20).Move(0.24f, 0.46f, -0.9f).MirrorX(), 0.05f) // tail fin
            .Add(Ellipsoid(0.3f, 0.09f, 0.18f, blue).Turn(0, 30, -24).Move(0.72f, -0.26f, 0.1f).MirrorX()) // side fins
            .Eyes(0.42f, 0.02f, 1.1f).Smile(0, -0.08f, 0.42f, 0.032f)
            .Add(Rod(new(0, 0.4f, 0.1f), new(0, 0.78f, 0.1f), 0.09f, 0.13f, water)) // spout of water
            .Add(Rod(new(0.08f, 0.8f, 0), new(0.26f, 0.68f, 0), 0.11f, 0.08f, water).RepeatAround(5).Move(0, 0, 0.1f))
            .Move(0, 0.05f, 0.3f).Scale(0.92f).Turn(0, -26, 0);
    }
}
