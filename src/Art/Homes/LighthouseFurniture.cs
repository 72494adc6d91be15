/*
 * Models the lighthouse, the rock it stands on and its furniture as clay shapes, and lists them by
 * name in a dictionary of recipes. An entry pairs a builder function with the radius and centre
 * height of what it builds, so a change to a shape's size or position has to be carried over to
 * those numbers by hand. The builders are private and share only constants, which leaves no state
 * to prepare and no order of calls to keep. They chain calls that run in the order written, so a
 * shape painted before an Add leaves the added part unpainted, and one turned before a Move is
 * turned about its own centre.
 */
using static Tumbletray.Engine.Clay;

namespace Tumbletray.Art;

/// <summary>The lighthouse and its furniture.</summary>
static class LighthouseFurniture
{
    const uint White = 0xFFFFFF, Red = 0xF03C3C, Navy = 0x2F4C8E, Wood = 0xC08A58, Dark = 0x8A5E3E, Rock = 0x9A8C94, Sand = 0xF4DCA4, Gold = 0xFFCB45;

    /// <summary>The tower's height, and its radius at the bottom and at the top.</summary>
    const float TowerHeight = 3.3f, BottomRadius = 0.8f, TopRadius = 0.5f;

    /// <summary>The recipes, each with the thing's radius and the height of its centre.</summary>
    public static readonly Dictionary<string, SceneryPiece> All = new()
    {
        ["reef"] = new(Island, Radius: 2.62f, CentreHeight: -0.62f),
        ["surf"] = new(Surf, 3.1f),
        ["tower"] = new(Tower, 1.9f, TowerHeight / 2),
        ["towerstripe"] = new(() => Cone(0.5f, 0.47f, 0.2f, 0.02f, Red), 0.56f),
        ["towerhole"] = new(() => Porthole(0x5A6478, isNew: false), 0.2f),
        ["porthole"] = new(() => Porthole(0x8CE0FF, isNew: true), 0.2f),
        ["towerdoor"] = new(Door, 0.62f, 0.46f),
        // The doorway, boarded up
        ["nailedarch"] = new(() => Box(0.3f, 0.44f, 0.06f, 0.1f, 0x4A4050)
                .Add(Box(0.38f, 0.07f, 0.04f, 0.015f, Wood).Turn(0, 0, 14).Move(0, 0.16f, 0.07f))
                .Add(Box(0.38f, 0.07f, 0.04f, 0.015f, Dark).Turn(0, 0, -12).Move(0, -0.14f, 0.07f))
                .Move(0, 0.44f, 0),
            0.62f, 0.44f),
        ["stonestep"] = new(() => Box(0.2f, 0.05f, 0.17f, 0.03f, 0xD8CCC4), 0.27f),
        ["gallery"] = new(() => Cylinder(0.74f, 0.06f, 0.04f, Navy).Add(Cylinder(0.6f, 0.08f, 0.04f, White).Move(0, -0.1f, 0)), 0.8f),
        ["galleryrail"] = new(Rail, 0.78f, 0.16f),
        ["lamproom"] = new(LampRoom, 0.84f, 0.5f),
        ["lens"] = new(Lens, 0.38f, 0.32f),
        ["lamplight"] = new(() => Ellipsoid(0.24f, 0.29f, 0.24f, 0xFFF6BE).Move(0, 0.32f, 0), 0.38f, 0.32f),
        ["palmhammock"] = new(Hammock, 1.06f, 0.42f),
        ["maptable"] = new(MapTable, 0.68f, 0.3f),
        ["shipradio"] = new(Radio, 0.3f, 0.16f),
        ["potbelly"] = new(PotBelly, 0.86f, 0.7f),
        ["lightflag"] = new(Flag, 1, 0.84f),
        ["deckplank"] = new(() => Box(0.3f, 0.04f, 0.09f, 0.02f, White), 0.34f),
        ["driftwood"] = new(() => Rod(new(-0.3f, 0.07f, 0), new(0.3f, 0.09f, 0.1f), 0.07f, 0.05f, 0xB8A498)
                .Add(Rod(new(0.05f, 0.08f, 0), new(0.2f, 0.26f, -0.06f), 0.035f, 0.02f, 0xB8A498)),
            0.44f, 0.1f),
        ["beachshell"] = BeachThing("shell", 0.12f), ["beachstar"] = BeachThing("starfish", 0.13f), ["beachcrab"] = BeachThing("crab", 0.15f),
        ["homeboat"] = new(Boat, 0.9f, 0.3f),
        ["boulder"] = new(() => Ellipsoid(0.3f, 0.24f, 0.26f, Rock).Blend(Ellipsoid(0.18f, 0.2f, 0.2f, 0xB0A4AA).Move(0.22f, -0.04f, 0.08f), 0.06f), 0.46f),
        ["gull"] = new(Gull, 0.24f, 0.12f),
    };

    /// <summary>
    /// The model is looked up inside the lambda, so a wrong name shows only when the recipe runs,
    /// not when the dictionary is filled. The Move comes last and is thus neither scaled nor
    /// tilted, which lets the centre height repeat the same size * 0.6. A size of 0.12 gives a lift
    /// of 0.072 and a radius of 0.126.
    /// </summary>
    static SceneryPiece BeachThing(string model, float size) =>
        new(() => ClayModels.All[model].Scale(size).Turn(-50, 0, 0).Move(0, size * 0.6f, 0), size * 1.05f, size * 0.6f);

    /// <summary>The rock in the sea on which the lighthouse stands, with sand on top.</summary>
    static Clay Island() => Solid(Rock, p =>
        {
            // Depth is 0 at the top. The rock ends at y = -0.7, plus 0.05 of rounding, so depth
            // reaches only about 0.5 and never its limit of 1.
            float depth = Math.Clamp(-p.Y / 1.5f, 0, 1), angle = Parts.Angle(p);
            // Without its waves the radius grows from 2.2 at the top to 2.34 at y = -0.7. The
            // angle is multiplied by whole numbers so that the waves meet after a full turn. A
            // fraction would leave a step in the rock.
            float radius = 2.2f + 0.1f * MathF.Sin(angle * 3 + 1) + 0.07f * MathF.Sin(angle * 7) + 0.3f * depth + 0.07f * MathF.Sin(p.Y * 8 + angle * 5);
            // 0.6 makes up for distances that the formula overestimates.
            return MathF.Max((Parts.Radius(p) - radius) * 0.6f, MathF.Max(p.Y, -0.7f - p.Y)) - 0.05f;
        })
        .Paint((p, old) =>
        {
            // The sand's lower edge waves between y = -0.15 and y = -0.05, eleven times around the
            // rock.
            bool isBeach = p.Y > -0.1f - 0.05f * MathF.Sin(Parts.Angle(p) * 11);
            // The product exceeds 0.7 only where both sines are large and have the same sign,
            // which gives separate pale spots instead of stripes.
            if (isBeach) return MathF.Sin(p.X * 9) * MathF.Sin(p.Z * 9) > 0.7f ? Colour(0xFAE8BC) : Colour(Sand);
            // Adding the angle to the height tilts the pale layers, so they wind around the rock.
            // Between them the old colour stays.
            return MathF.Sin(p.Y * 14 + Parts.Angle(p) * 3) > 0.5f ? Colour(0xB4A6AC) : old;
        });

    /// <summary>Foam where the sea meets the rock.</summary>
    static Clay Surf() => Cylinder(2.95f, 0.05f, 0.04f, 0x3CB4E4).Paint((p, old) =>
    {
        // The two waves shift the radius by up to 0.1 either way. The colour limits below are
        // fixed, so this is what makes the rings of foam ragged.
        float radius = Parts.Radius(p) + 0.06f * MathF.Sin(Parts.Angle(p) * 9) + 0.04f * MathF.Sin(Parts.Angle(p) * 17);
        // The first arm that fits wins, so the second covers only 2.55 to 2.66. A radius of 2.7
        // falls in the gap and stays sea blue, and 2.8 gives the thin outer ring of foam.
        return radius switch
        {
            < 2.55f => Colour(White),
            < 2.66f => Colour(0x8CDCF4),
            > 2.76f and < 2.82f => Colour(0xD8F6FF),
            _ => old,
        };
    });

    /// <summary>
    /// Cone takes half its height, so moving it up by the same half puts its foot at y = 0.
    /// TowerRadiusAt follows the same straight slope, for example 0.65 at half height, and things
    /// placed on the wall by it would float or sink if only one of the two changed. The foot ring
    /// is added after the paint and so gets no patches.
    /// </summary>
    static Clay Tower() => Cone(BottomRadius, TopRadius, TowerHeight / 2, 0.03f, 0xFFFCF4).Move(0, TowerHeight / 2, 0)
        // Weathered patches
        .Paint(0xE0D6D0, p => MathF.Sin(p.Y * 5 + Parts.Angle(p) * 2) * MathF.Sin(Parts.Angle(p) * 5 - p.Y * 3) > 0.72f)
        .Add(Cylinder(BottomRadius + 0.08f, 0.1f, 0.04f, 0xC8BCC0).Move(0, 0.1f, 0));

    /// <summary>Returns the radius at this height.</summary>
    public static float TowerRadiusAt(float y) => BottomRadius - (BottomRadius - TopRadius) * y / TowerHeight;

    /// <summary>
    /// The discs are made lying flat and then turned to face along z. The glass is 0.01 thicker
    /// than the rim on either side, which keeps it visible in front. Only the rim depends on isNew,
    /// as the caller picks the glass colour.
    /// </summary>
    static Clay Porthole(uint glass, bool isNew) =>
        Cylinder(0.13f, 0.04f, 0.02f, isNew ? Gold : 0xA89CA4).Add(Cylinder(0.09f, 0.05f, 0.01f, glass)).Turn(90, 0, 0);

    /// <summary>A red door with a round top, in a pale frame.</summary>
    static Clay Door() =>
        Box(0.3f, 0.42f, 0.06f, 0.05f, 0xE8DCD4).Move(0, 0.42f, 0)
            .Add(Parts.Arc(0.24f, 0.06f, 0, 180, 0xE8DCD4).Move(0, 0.66f, 0.02f))
            .Add(Box(0.23f, 0.38f, 0.05f, 0.03f, Red).Move(0, 0.4f, 0.04f))
            .Add(Cylinder(0.23f, 0.05f, 0.02f, Red).Turn(90, 0, 0).Move(0, 0.64f, 0.04f))
            // Joints between the boards
            .Paint(0xC82C34, p => p.Z > 0.06f && MathF.Abs(MathF.Abs(p.X) - 0.08f) < 0.01f && p.Y < 0.8f)
            .Add(Ball(0.032f, Gold).Move(0.14f, 0.4f, 0.11f))
            .Add(Cylinder(0.07f, 0.02f, 0.01f, 0x8CE0FF).Turn(90, 0, 0).Move(0, 0.64f, 0.1f)); // porthole

    /// <summary>
    /// One post is modelled at x = 0.7 and repeated every 30 degrees. That 0.7 must match the
    /// radius of both rings, or the posts would miss them.
    /// </summary>
    static Clay Rail() =>
        Ring(0.7f, 0.022f, White).Move(0, 0.3f, 0)
            .Add(Ring(0.7f, 0.016f, White).Move(0, 0.16f, 0))
            .Add(Rod(new(0.7f, 0, 0), new(0.7f, 0.31f, 0), 0.022f, 0.022f, White).RepeatAround(12));

    /// <summary>Posts and a roof. The lens stands between them.</summary>
    static Clay LampRoom() =>
        Cylinder(0.4f, 0.08f, 0.03f, Red).Move(0, 0.08f, 0)
            .Add(Rod(new(0.36f, 0.1f, 0), new(0.36f, 0.66f, 0), 0.028f, 0.028f, Navy).RepeatAround(6))
            .Add(Cylinder(0.44f, 0.04f, 0.02f, Navy).Move(0, 0.68f, 0))
            .Add(Ellipsoid(0.42f, 0.3f, 0.42f, Red).Intersect(Box(1, 0.5f, 1, 0, White).Move(0, 0.5f, 0)).Move(0, 0.7f, 0)) // domed roof
            .Add(Ball(0.07f, Gold).Move(0, 1.04f, 0))
            .Add(Rod(new(0, 1.05f, 0), new(0, 1.24f, 0), 0.02f, 0.015f, Gold));

    /// <summary>
    /// The bands are painted before the lens is lifted, so they are measured from its own centre.
    /// It reaches from y = 0.07 to 0.57 and overlaps the gold base, which ends at 0.11. The
    /// "lamplight" recipe uses the same centre of 0.32 with slightly larger radii to enclose the
    /// lens, so move both together.
    /// </summary>
    static Clay Lens() =>
        Ellipsoid(0.2f, 0.25f, 0.2f, 0xFFF08A)
            .Paint(White, p => MathF.Sin(p.Y * 48) > 0.3f).Move(0, 0.32f, 0)
            .Add(Cylinder(0.2f, 0.03f, 0.02f, Gold).Move(0, 0.08f, 0));

    static Clay Hammock()
    {
        // The height difference used here is more than the true distance wherever the cloth
        // slopes, and the slope grows towards the ends. Check distanceScale again if you make the
        // curve steeper.
        var cloth = Solid(0x4CC0C8, p =>
        {
            // This gives 0.3 in the middle and 0.57 at the ends, where x is 0.66 either way.
            float height = 0.3f + 0.62f * p.X * p.X; // the height of the cloth, which is lowest in the middle
            // The result is negative between the edges. Half the width is 0.26 in the middle and
            // about 0.18 at the ends.
            float side = MathF.Abs(p.Z) - 0.26f * (1 - 0.7f * p.X * p.X); // the distance outside its edges, which run together towards the ends
            // The largest of the three distances counts, so a point is in the cloth only if it is
            // within the thickness, the edges and the ends at once. The term with p.Z lifts the
            // long edges by about 0.03, which makes a shallow trough.
            return MathF.Max(MathF.Max(MathF.Abs(p.Y - height - 0.5f * p.Z * p.Z) - 0.03f, side), MathF.Abs(p.X) - 0.66f);
        }, distanceScale: 0.6f).Paint(0xFFF4DC, p => MathF.Sin(p.X * 20) > 0.2f);
        // The numbers here follow the curve of the cloth. At x = 0.62 its height is 0.54, where
        // the ropes begin, and at x = 0.44 it rises at about 29 degrees, close to the pillow's
        // turn of 30. Change them along with the curve.
        return cloth
            .Add(Rod(new(0.8f, 0, 0), new(0.84f, 0.92f, 0), 0.06f, 0.05f, Dark).MirrorX())
            .Add(Rod(new(0.62f, 0.54f, 0), new(0.83f, 0.74f, 0), 0.02f, 0.02f, Sand).MirrorX()) // ropes
            .Add(Box(0.12f, 0.05f, 0.15f, 0.045f, 0xFF8A5C).Turn(0, 0, 30).Move(0.44f, 0.52f, 0)); // pillow
    }

    /// <summary>A table with a map of an island and its treasure.</summary>
    static Clay MapTable() =>
        Box(0.46f, 0.04f, 0.32f, 0.025f, Wood).Move(0, 0.5f, 0)
            .Add(Rod(new(0.38f, 0.48f, 0.24f), new(0.42f, 0.03f, 0.27f), 0.04f, 0.03f, Dark).MirrorX())
            .Add(Rod(new(0.38f, 0.48f, -0.24f), new(0.42f, 0.03f, -0.27f), 0.04f, 0.03f, Dark).MirrorX())
            .Add(Box(0.36f, 0.012f, 0.24f, 0.005f, 0xFFEFC4).Paint((p, old) =>
            {
                // Positions are measured from the middle of the map, because the paint comes
                // before the Move. The factor of 1.6 flattens the circle to about 0.11 by 0.087.
                if ((p.X + 0.14f) * (p.X + 0.14f) + p.Z * p.Z * 1.6f < 0.012f) return Colour(0x8BC86A); // the island
                // A circle with a radius of about 0.063. It is tested before the route, which
                // passes through it: at x = 0.16 the line is at z = 0.015, only 0.045 from the
                // centre, and the treasure covers it.
                if ((p.X - 0.16f) * (p.X - 0.16f) + (p.Z - 0.06f) * (p.Z - 0.06f) < 0.004f) return Colour(Red); // the treasure
                // The route
                return MathF.Abs(p.Z + 0.06f - 0.08f * MathF.Sin(p.X * 12)) < 0.012f ? Colour(0x4C8CC8) : old;
            }).Move(0, 0.55f, 0))
            .Add(Rod(new(-0.3f, 0.59f, 0.24f), new(0.1f, 0.59f, 0.26f), 0.035f, 0.035f, Gold)); // spyglass

    /// <summary>
    /// The case fills y = 0.01 to 0.23 with its front at z = 0.08. The dial and knobs are centred
    /// on or just before that face so that they stick out, and the aerial starts at 0.22, inside
    /// the case, to leave no gap.
    /// </summary>
    static Clay Radio() =>
        Box(0.18f, 0.11f, 0.08f, 0.03f, 0xE0704C).Move(0, 0.12f, 0)
            .Add(Cylinder(0.07f, 0.02f, 0.01f, 0xFFEFC4).Turn(90, 0, 0).Move(-0.07f, 0.12f, 0.08f))
            // Two knobs and the aerial
            .Add(Ball(0.024f, Gold).Move(0.09f, 0.16f, 0.09f))
            .Add(Ball(0.024f, Gold).Move(0.09f, 0.08f, 0.09f))
            .Add(Rod(new(0.13f, 0.22f, -0.03f), new(0.2f, 0.4f, -0.03f), 0.012f, 0.01f, 0xE4E8F0));

    /// <summary>A round iron stove with a pot of soup on it.</summary>
    static Clay PotBelly() =>
        Ellipsoid(0.25f, 0.28f, 0.25f, 0x4A4658).Move(0, 0.36f, 0)
            .Add(Cylinder(0.22f, 0.03f, 0.02f, 0x5E5A70).Move(0, 0.62f, 0))
            .Add(Box(0.11f, 0.09f, 0.04f, 0.03f, 0xFF9A3C).Paint(0xFFE27A, p => p.Y < 0).Move(0, 0.34f, 0.23f)) // fire
            // The stovepipe
            .Add(Rod(new(0, 0.6f, -0.14f), new(0, 1.42f, -0.14f), 0.06f, 0.06f, 0x5E5A70))
            .Add(Cone(0.11f, 0.02f, 0.04f, 0.01f, 0x4A4658).Move(0, 1.47f, -0.14f))
            .Add(Rod(new(0.12f, 0.14f, 0), new(0.2f, 0.02f, 0), 0.035f, 0.03f, 0x4A4658).RepeatAround(4))
            // A pot of soup
            .Add(Cylinder(0.13f, 0.07f, 0.02f, Red).Move(0.02f, 0.71f, 0.08f))
            .Add(Cylinder(0.1f, 0.02f, 0.01f, 0xFFB04A).Move(0.02f, 0.775f, 0.08f));

    static Clay Flag()
    {
        // Shifting z back by the wave before measuring bends the whole box, so the cloth keeps its
        // thickness along z as it waves.
        var cloth = Solid(0xFFD23A, p =>
        {
            // The same point on a flag without waves, which is a thin box
            var flat = new Vector3(p.X, p.Y, p.Z - 0.05f * MathF.Sin(p.X * 11));
            // Inside the thin box the length is 0, and taking off 0.012 rounds and swells it to
            // half sizes of 0.282, 0.182 and 0.024.
            return Vector3.Max(Vector3.Abs(flat) - new Vector3(0.27f, 0.17f, 0.012f), Vector3.Zero).Length() - 0.012f;
        }, distanceScale: 0.7f).Paint(0xF0556A, p => p.X * p.X + (p.Y + 0.01f) * (p.Y + 0.01f) < 0.011f);
        // Moved by 0.3, the cloth begins at x = 0.018, inside the pole, whose radius is about
        // 0.029 there. The wave is almost 0 at that edge, so the flag does not swing off the pole.
        return Rod(new(0, 0, 0), new(0, 1.66f, 0), 0.035f, 0.028f, White)
            .Add(Ball(0.05f, Gold).Move(0, 1.68f, 0))
            .Add(cloth.Move(0.3f, 1.42f, 0));
    }

    /// <summary>The boat in which Grandma comes home.</summary>
    static Clay Boat() =>
        // The hull is the lower half of an ellipsoid.
        Ellipsoid(0.62f, 0.28f, 0.28f, Red)
            .Intersect(Box(1, 0.2f, 1, 0, White).Move(0, -0.16f, 0))
            .Paint(White, p => p.Y > -0.05f)
            .Cut(Ellipsoid(0.52f, 0.2f, 0.2f, Wood).Move(0, 0.05f, 0), 0.01f)
            .Move(0, 0.2f, 0)
            .Add(Box(0.07f, 0.02f, 0.2f, 0.01f, Wood).Move(0.2f, 0.2f, 0))
            // Grandma, with grey hair in a bun
            .Add(Ellipsoid(0.13f, 0.18f, 0.12f, 0x8F74E8).Move(-0.08f, 0.32f, 0))
            .Add(Ball(0.12f, 0xFFD9BC).Eyes(0.04f, 0.02f, 0.22f).Smile(0, -0.03f, 0.06f, 0.01f).Move(-0.08f, 0.58f, 0.01f))
            .Add(Ball(0.125f, 0xE8E4F0).Move(-0.08f, 0.61f, -0.035f))
            .Add(Ball(0.06f, 0xE8E4F0).Move(-0.08f, 0.75f, -0.03f))
            // Her arms. One is raised to wave.
            .Add(Rod(new(0.03f, 0.38f, 0), new(0.17f, 0.62f, 0.03f), 0.035f, 0.03f, 0x8F74E8))
            .Add(Ball(0.042f, 0xFFD9BC).Move(0.18f, 0.66f, 0.03f))
            .Add(Rod(new(-0.18f, 0.36f, 0.04f), new(-0.26f, 0.24f, 0.16f), 0.035f, 0.03f, 0x8F74E8));

    /// <summary>
    /// The eye, wing and leg are modelled on one side and mirrored after their Move. Mirrored
    /// before it, both copies would end up on the same side.
    /// </summary>
    static Clay Gull() =>
        Ellipsoid(0.09f, 0.08f, 0.13f, White).Move(0, 0.12f, 0)
            .Add(Ball(0.06f, White).Move(0, 0.22f, 0.08f))
            .Add(Rod(new(0, 0.21f, 0.13f), new(0, 0.2f, 0.19f), 0.02f, 0.008f, 0xFFA02E)) // beak
            .Add(Ball(0.012f, 0x2A2030).Move(0.035f, 0.235f, 0.125f).MirrorX())
            .Add(Ellipsoid(0.025f, 0.05f, 0.12f, 0xB8C0D0).Move(0.085f, 0.13f, -0.03f).MirrorX()) // wings
            .Add(Rod(new(0.03f, 0.05f, 0), new(0.03f, 0, 0), 0.012f, 0.012f, 0xFFA02E).MirrorX());
}
