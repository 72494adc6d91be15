/*
 * Models the icons for bait, rods, rewards and a picture frame, each built by a function that
 * Recipes lists under its name. The three rods share FishingRod and differ only in their two
 * colours. The small Fish here decorates the token and the frame and is independent of the builds
 * in Fishes. Reel, handle and float come from Waterside, so changes there show in the rods as
 * well.
 */
using static Tumbletray.Engine.Clay;

namespace Tumbletray.Art;

/// <summary>Icons of the fishing equipment and of what fishing brings.</summary>
static class Fishing
{
    public static Dictionary<string, Func<Clay>> Recipes => new()
    {
        ["bait"] = Bait,
        ["rod_willow"] = static () => FishingRod(0xE8A24A, 0x8A5A34),
        ["rod_bamboo"] = static () => FishingRod(0xB8CC5C, 0x8A5A34),
        ["epicrod"] = static () => FishingRod(0x9C5CF0, 0x4A3A8A),
        ["fishpoint"] = FishPoint,
        ["pearl"] = Pearl,
        ["frame_angler"] = Frame,
    };

    /// <summary>
    /// Looks to the right and has one eye, on the side towards the viewer. Callers scale it.
    /// </summary>
    static Clay Fish(uint colour) =>
        Ellipsoid(0.5f, 0.34f, 0.2f, colour)
            .Blend(Plate(0.07f, 0.05f, colour, new(-0.36f, 0), new(-0.82f, 0.34f), new(-0.72f, 0), new(-0.82f, -0.34f)), 0.06f)
            .Add(Ball(0.055f, Parts.Ink).Move(0.27f, 0.08f, 0.16f));

    /// <summary>A worm that arches its back and looks up.</summary>
    static Clay Bait()
    {
        // One full cosine wave: the back rises from Y = -0.44 to 0.12 at i = 5 and returns to
        // -0.44 at X = 0.28.
        var back = Enumerable.Range(0, 11)
            .Select(static i => new Vector3(0.092f * i - 0.64f, -0.16f - 0.28f * MathF.Cos(MathF.Tau * i / 10), 0));
        // Starts at 1, because 0 would repeat the back's last point. The neck ends near (0.44,
        // 0.42), where the eyes sit.
        var neck = Enumerable.Range(1, 6)
            .Select(static i => new Vector3(0.28f + 0.24f * MathF.Sin(0.4f * i), 0.024f * i * i - 0.44f, 0));
        // Adding part of Y to X slants the rings.
        return Tube(0xF58A9C, 0.18f, [.. back, .. neck])
            .Paint(0xE06A80, p => MathF.Sin((p.X + 0.4f * p.Y) * 30) > 0.75f)
            .Add(SmallEye().Scale(1.2f).Move(0.36f, 0.46f, 0.17f))
            .Add(SmallEye().Scale(1.2f).Move(0.55f, 0.44f, 0.13f));
    }

    static Clay SmallEye() => Parts.Eye().Scale(0.8f);

    /// <summary>
    /// A fishing rod with red bindings, slightly bent by its float. The player casts with the same one, see <see cref="BentRod"/>.
    /// </summary>
    static Clay FishingRod(uint wood, uint grip)
    {
        const int segmentCount = 8;
        // Runs from (-0.72, -0.9) to (0.62, 0.84) and leans further to the right as t grows.
        static Vector3 PointAt(float t) => new(-0.72f + 1.1f * t + 0.24f * t * t, -0.9f + 2.4f * t - 0.66f * t * t, 0);
        static float RadiusAt(float t) => 0.105f - 0.052f * t;
        // Like bamboo, each segment gets a little thicker towards its end.
        Clay Segment(float from, float to) => Rod(PointAt(from), PointAt(to), RadiusAt(from), RadiusAt(from) + 0.008f, wood);
        static Clay Binding(float t)
        {
            // The direction comes from a second point slightly further along the curve.
            Vector3 position = PointAt(t), along = PointAt(t + 0.01f) - position;
            // The cylinder stands upright, so it is turned by the rod's angle from the vertical,
            // negated to lean right: about -36 degrees at t = 0.44.
            return Cylinder(RadiusAt(t) + 0.016f, 0.045f, 0.015f, 0xF2453A).Turn(0, 0, -MathF.Atan2(along.X, along.Y) * 180 / MathF.PI).Move(position.X, position.Y, 0);
        }
        // The handle is attached before scaling, so its offset shrinks with the reel.
        var reel = Waterside.Reel().Add(Waterside.Handle().Turn(0, 0, 130).Move(0, 0, 0.3f)).Scale(0.3f);
        // The bindings sit at t = 0.44, 0.61, 0.78 and 0.95, above grip and reel.
        return Parts.Repeat(segmentCount, i => Segment((float)i / segmentCount, (i + 1f) / segmentCount))
            .Add(Parts.Repeat(4, static i => Binding(0.44f + 0.17f * i)))
            .Add(Rod(PointAt(0), PointAt(0.14f), 0.135f, 0.125f, grip))
            .Add(reel.Move(PointAt(0.25f).X, PointAt(0.25f).Y, 0.16f))
            .Add(Rod(PointAt(1), PointAt(1) with { Y = 0 }, 0.014f, 0.014f, 0xFFFFFF)) // line
            .Add(Waterside.Float().Scale(0.44f).Move(PointAt(1).X, -0.2f, 0));
    }

    /// <summary>The token for the points that the player earns by fishing.</summary>
    static Clay FishPoint() =>
        Cylinder(0.84f, 0.17f, 0.09f, 0x45B2F5)
            .Cut(Cylinder(0.64f, 0.1f, 0.03f, 0x2381D6).Move(0, 0.2f, 0), 0.04f)
            .Turn(90, 0, 0)
            .Add(Fish(0xE6F7FF).Scale(0.72f).Move(0.08f, 0, 0.1f));

    static Clay Pearl()
    {
        // The ribs fan out from a point just behind the shell's back edge. They are painted before
        // the hollow is cut, which keeps them off the inside. The same shell serves twice, the
        // second time upside down and tipped open.
        var shell = Ellipsoid(0.8f, 0.26f, 0.66f, 0xC58CF0)
            .Paint(0xE3BEFF, p => MathF.Sin(MathF.Atan2(p.X, p.Z + 0.7f) * 16) > 0.2f)
            .Cut(Ellipsoid(0.68f, 0.2f, 0.56f, 0xFFE3F0).Move(0, 0.14f, 0.02f), 0.05f);
        // The lower and the upper shell
        return shell.Move(0, -0.42f, 0.1f)
            .Add(shell.Turn(0, 0, 180).Turn(62, 0, 0).Move(0, 0.12f, -0.5f))
            .Add(Ball(0.34f, 0xFFFBF5).Move(0, -0.14f, 0.16f));
    }

    /// <summary>
    /// The ring is stood up before painting, since the stripes use the angle in the X-Y plane.
    /// Their number, 16, must be whole, or they would not meet where the angle wraps.
    /// </summary>
    static Clay Frame() =>
        Ring(0.72f, 0.13f, 0xA9713D).Turn(90, 0, 0)
            .Paint(0xF4DFB4, p => MathF.Sin(MathF.Atan2(p.Y, p.X) * 16 + p.Z * 14) > 0.5f) // wound like a rope
            .Add(Fish(0x49C0F2).Scale(0.46f).Move(0.04f, -0.72f, 0.16f));
}
