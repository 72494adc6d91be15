/*
 * Builds the icons of tools and things for a workshop or a show. Recipes links names to methods;
 * the clapperboard comes from Signs.Video, and four colours share Pushpin. Round parts are
 * modelled upright, with bands painted along an axis, and are then turned into place, while pieces
 * added after a Turn keep their own direction. Torch reuses Tokens.Flame, so a change to that
 * flame shows here too.
 */
using static Tumbletray.Art.Parts;
using static Tumbletray.Engine.Clay;

namespace Tumbletray.Art;

/// <summary>
/// Icons of things for painting, building, lighting and announcing. Colour 0 means that a piece is painted later, for example with
/// <see cref="Parts.Gold"/>.
/// </summary>
static class Workshop
{
    public static Dictionary<string, Func<Clay>> Recipes => new()
    {
        ["paintbucket"] = PaintBucket,
        ["paintroller"] = PaintRoller,
        ["ladder"] = Ladder,
        ["megaphone"] = Megaphone,
        ["clapperboard"] = Signs.Video,
        ["filmreel"] = FilmReel,
        ["torch"] = Torch,
        ["windmill"] = Windmill,
        ["cork_note"] = CorkNote,
        ["stamp"] = Stamp,
        ["pushpin_red"] = () => Pushpin(Red),
        ["pushpin_yellow"] = () => Pushpin(0xFFC21E),
        ["pushpin_green"] = () => Pushpin(0x2FC85A),
        ["pushpin_purple"] = () => Pushpin(0x9A5CF5),
    };

    const uint White = 0xFFFFFF, Red = 0xF5333F, Blue = 0x2F8BFF, Wood = 0xD8904A, Navy = 0x2A3568;

    /// <summary>
    /// PaintEdge gives five runs, because Max drops the lower halves of five waves, and the second
    /// sine varies their lengths. At angle 0 the edge is at 0.3 - 0.26 × 0.56 = 0.15; it can't fall
    /// below -0.06.
    /// </summary>
    static Clay PaintBucket()
    {
        const uint paint = 0xFF5FA2;
        // The height down to which paint has run over the side
        static float PaintEdge(Vector3 p) => 0.3f - 0.26f * MathF.Max(0, MathF.Sin(Angle(p) * 5 + 0.6f)) - 0.1f * MathF.Sin(Angle(p) * 3);
        // The coat of paint is a cone 0.03 wider than the bucket, so it covers the steel and the
        // blue band. Solid takes negative values as inside, so PaintEdge(p) - p.Y keeps what is
        // above the edge.
        return Cone(0.54f, 0.66f, 0.56f, 0.05f, 0).Steel().Paint(Blue, p => MathF.Abs(p.Y + 0.22f) < 0.2f)
            .Add(Ring(0.65f, 0.06f, 0).Steel().Move(0, 0.54f, 0))
            .Add(Cone(0.57f, 0.69f, 0.57f, 0.05f, paint).Intersect(Solid(0, p => PaintEdge(p) - p.Y, distanceScale: 0.5f)))
            .Add(Cylinder(0.6f, 0.06f, 0.04f, 0xFF86BC).Move(0, 0.56f, 0)) // paint inside
            .Add(Arc(0.72f, 0.045f, 10, 170, 0).Steel().Turn(-38, 0, 0).Move(0, 0.4f, 0)) // handle
            .Add(Rod(new(0.1f, 0.5f, 0), new(0.56f, 1.02f, 0.1f), 0.08f, 0.07f, Wood)) // brush
            .Move(0, -0.2f, 0).Scale(0.9f);
    }

    /// <summary>
    /// The wire begins at x 0.5, just inside the roller's end at 0.52, and stops at y -0.2 inside
    /// the grip. Move either piece and the wire has to follow, or a gap shows.
    /// </summary>
    static Clay PaintRoller() =>
        Cylinder(0.24f, 0.58f, 0.06f, 0x48C7F5).Turn(0, 0, 90).Paint(0x2FA4E0, p => MathF.Abs(p.X) > 0.52f).Move(-0.06f, 0.54f, 0)
            // Bent wire from the roller to the grip
            .Add(Tube(0xAEBBD8, 0.055f, new(0.5f, 0.54f, 0), new(0.76f, 0.54f, 0), new(0.76f, 0.16f, 0), new(0, 0.1f, 0), new(0, -0.2f, 0)))
            .Add(Rod(new(0, -0.26f, 0), new(0, -0.8f, 0), 0.12f, 0.15f, Red))
            .Turn(0, 0, -14);

    static Clay Ladder()
    {
        var rungs = Repeat(5, i => Rod(new(-0.34f, i * 0.36f - 0.72f, 0), new(0.34f, i * 0.36f - 0.72f, 0), 0.06f, 0.06f, 0xF0B060));
        // Only rungs and rails lean by 14°, as the rear legs and the platform join after the turn.
        // The rails then end about 0.22 further back, under the platform at z -0.2.
        return rungs.Add(Rod(new(0.4f, -0.92f, 0), new(0.32f, 0.92f, 0), 0.085f, 0.085f, Wood).MirrorX())
            .Turn(-14, 0, 0).Add(Rod(new(0.36f, 0.8f, -0.1f), new(0.4f, -0.9f, -0.62f), 0.065f, 0.065f, 0xB8682C).MirrorX()) // rear legs
            .Add(Box(0.42f, 0.06f, 0.2f, 0.04f, Red).Move(0, 0.86f, -0.2f)) // platform at the top
            .Move(0, 0, 0.1f).Scale(0.94f);
    }

    /// <summary>
    /// The cutter sits 0.08 higher than the horn, so it opens the wide end and leaves the narrow
    /// one closed. The grip joins after both turns and so stays nearly upright.
    /// </summary>
    public static Clay Megaphone() =>
        Cone(0.16f, 0.62f, 0.5f, 0.03f, Red)
            .Cut(Cone(0.08f, 0.54f, 0.5f, 0.02f, 0xFFE08A).Move(0, 0.08f, 0), 0.03f)
            .Paint(White, p => p.Y is > -0.06f and < 0.1f && Radius(p) > 0.3f)
            .Add(Ring(0.62f, 0.075f, White).Move(0, 0.48f, 0)).Add(Cylinder(0.2f, 0.12f, 0.05f, Navy).Move(0, -0.58f, 0))
            .Turn(0, 0, 62).Turn(0, 40, 0).Move(-0.06f, 0.1f, 0)
            .Add(Rod(new(0.16f, -0.1f, 0), new(0.24f, -0.62f, 0.02f), 0.11f, 0.13f, Navy)) // grip
            .Scale(1.04f);

    static Clay FilmReel()
    {
        // Much longer than the plate is thick, so the holes go right through. They reach from 0.25
        // to 0.59 from the centre, which leaves the hub and the rim whole.
        var holes = Cylinder(0.17f, 1, 0, Navy).Move(0.42f, 0, 0).RepeatAround(5);
        // The end of the film, which hangs out in a wave
        var strip = Enumerable.Range(0, 10).Select(i => new Vector3(0.3f + i * 0.07f, -0.74f - 0.06f * MathF.Sin(i * 0.7f), 0));
        // Only the front plate is cut, before the navy roll and the back plate join, so the roll
        // shows through the holes. The turn by 90° makes Y the depth; the strip joins after it
        // because its points are given as seen from the front.
        return Cylinder(0.78f, 0.08f, 0.04f, 0).Cut(holes, 0.04f).Add(Ring(0.74f, 0.08f, 0)).Steel().Move(0, 0.2f, 0)
            .Add(Cylinder(0.66f, 0.16f, 0.02f, Navy)).Add(Cylinder(0.78f, 0.08f, 0.04f, 0).Steel().Move(0, -0.2f, 0))
            .Add(Cylinder(0.15f, 0.3f, 0.05f, Red))
            .Turn(90, 0, 0)
            .Add(Tube(Navy, 0.09f, [.. strip]).Stretch(1, 1, 2))
            .Move(-0.06f, 0.04f, 0).Scale(0.98f);
    }

    /// <summary>
    /// The foot of the scaled flame is at about 0.54 - 0.9 × 0.58 = 0.02, inside the gold bowl that
    /// ends at 0.19.
    /// </summary>
    public static Clay Torch() =>
        Cone(0.1f, 0.18f, 0.44f, 0.04f, 0x9C5A2C).Move(0, -0.46f, 0)
            .Add(Cone(0.2f, 0.32f, 0.15f, 0.05f, 0).Gold().Move(0, 0.04f, 0))
            .Add(Ring(0.15f, 0.05f, 0xFFD9A0).Move(0, -0.36f, 0)).Add(Ring(0.13f, 0.05f, 0xFFD9A0).Move(0, -0.52f, 0))
            .Add(Tokens.Flame().Scale(0.58f).Move(0, 0.54f, 0))
            .Turn(0, 0, -10).Move(0, -0.06f, 0).Scale(0.98f);

    static Clay Windmill()
    {
        // Points up from a hub at the origin, so that a turn swings it round the hub. Four turns,
        // 90° apart, make the wheel.
        var sail = Box(0.12f, 0.28f, 0.03f, 0.02f, White).Paint(0xFF7A5C, p => MathF.Abs(MathF.Sin(p.Y * 16)) < 0.3f).Move(0.1f, 0.44f, 0)
            .Add(Rod(new(0, 0, 0), new(0, 0.74f, 0), 0.045f, 0.035f, 0xB8682C));
        var sails = Repeat(4, i => sail.Turn(0, 0, i * 90 + 20));
        return Cone(0.48f, 0.32f, 0.6f, 0.05f, 0xFFF3DC).Move(0, -0.36f, 0)
            .Add(Cone(0.42f, 0.04f, 0.24f, 0.04f, Red).Move(0, 0.42f, 0)) // roof
            .Add(Box(0.12f, 0.2f, 0.1f, 0.06f, 0x9C5A2C).Move(0, -0.76f, 0.42f)) // door
            .Add(Ball(0.09f, 0x5CC8FF).Move(0, -0.24f, 0.38f)) // window
            .Add(sails.Add(Ball(0.1f, 0).Gold()).Move(0, 0.26f, 0.46f))
            .Add(Ellipsoid(0.74f, 0.12f, 0.6f, 0x6CCB48).Move(0, -0.96f, 0)) // grass
            .Move(0, 0.06f, -0.1f).Scale(0.94f);
    }

    /// <summary>A note pinned to a corkboard.</summary>
    static Clay CorkNote() =>
        Box(0.86f, 0.86f, 0.08f, 0.06f, 0xD8904A)
            .Add(Box(0.76f, 0.76f, 0.1f, 0.04f, 0xF0C48A).Paint(0xD8A468, p => MathF.Sin(p.X * 31 + p.Y * 17) * MathF.Sin(p.Y * 29 - p.X * 13) > 0.8f))
            .Add(Box(0.52f, 0.56f, 0.03f, 0.02f, 0xFFF3A8)
                .Paint(0x8A98C4, p => MathF.Abs(p.X) < 0.38f && p.Y is < 0.26f and > -0.4f && GridDistance(p.Y, 0.2f) < 0.028f) // lines of writing
                .Turn(0, 0, 5).Move(0, -0.04f, 0.15f))
            .Add(Ball(0.12f, Red).Move(0.02f, 0.42f, 0.28f));

    /// <summary>A pushpin whose head faces the viewer.</summary>
    static Clay Pushpin(uint colour) =>
        Cylinder(0.56f, 0.1f, 0.08f, colour).Move(0, 0.4f, 0)
            .Add(Cone(0.36f, 0.3f, 0.34f, 0.05f, colour).Move(0, 0.06f, 0))
            .Add(Cylinder(0.6f, 0.1f, 0.07f, colour).Move(0, -0.28f, 0))
            .Add(Rod(new(0, -0.3f, 0), new(0, -0.95f, 0), 0.07f, 0.02f, 0).Steel())
            .Turn(52, 0, 0).Turn(0, 0, 24).Scale(0.95f);

    /// <summary>
    /// Neighbouring pieces overlap in height, for example the pad's top at -0.5 and the block's
    /// underside at -0.54. Keep such an overlap when changing a height, or the stamp falls apart.
    /// </summary>
    static Clay Stamp() =>
        Box(0.56f, 0.12f, 0.44f, 0.05f, Red).Move(0, -0.62f, 0).Add(Box(0.6f, 0.12f, 0.48f, 0.06f, Wood).Move(0, -0.42f, 0))
            .Add(Cone(0.24f, 0.14f, 0.3f, 0.06f, Wood).Move(0, -0.06f, 0))
            .Add(Ball(0.32f, Wood).Move(0, 0.44f, 0))
            .Add(Ring(0.16f, 0.05f, 0).Gold().Move(0, 0.14f, 0))
            .Turn(0, 0, -8);
}
