/*
 * Describes a boat that is restored part by part, together with the quay beside it. The
 * constructor of HouseBoat passes its base class the surroundings and a list of steps, grouped by
 * part and not by stage, in which a repeated name stands for the next look of the same part. The
 * steps name models, many of which are keys of HouseBoatFurniture.All. The recipes there share
 * helpers that take colours or a flag, so that several looks of a part keep one shape. Positions
 * here and shapes there depend on each other, above all on the heights of the deck, the quay and
 * the water.
 */
using static Tumbletray.Engine.Clay;

namespace Tumbletray.Art;

/// <summary>
/// Makeover: Captain Otto's boat, which is repaired in three stages. In the first two, each of its six parts gets a new look; in the third,
/// only the hull and the wheel. The quay changes once, when the second stage begins, and the captain when the third begins.
/// </summary>
public sealed class HouseBoat : Home
{
    /// <summary>
    /// The deck in the hull's model lies at 0.34, and DeckHeight is just above it. The hull's flat
    /// bottom is at -0.45, slightly below WaterHeight. There the hull is about 1.82 by 0.8 in
    /// radius, and the ring of boatfoam, 1.86 by 0.81, fits closely around it. Change these
    /// together with the shape of the hull.
    /// </summary>
    const float Middle = 1.75f, DeckHeight = 0.36f, WaterHeight = -0.42f;

    /// <summary>
    /// A step lists everything its look consists of, also what stays from the look before: the
    /// third mast names mast_straight again beside the sail, and the third wheel names wheel_new
    /// beside the binnacle. Things on the quay are put at 0.1, because the top of its stones is at
    /// 0.11. The captain first stands there, at z 0.55, and later on the deck near the wheel.
    /// </summary>
    public HouseBoat() : base(new(Middle, 0.72f, Middle), zoom: 0.96f,
    [
        new Node("grounds")
        {
            Children =
            [
                // The water is painted on the sky. This shows the boat's shadow on it.
                ShadowGround(Middle, WaterHeight, Middle, new(12), StillLayer),
                Put("boatfoam", Middle, WaterHeight, Middle), Put("quayfoam", Middle, WaterHeight, 0.25f),
                Put("reeds", 3.9f, -0.4f, 2.5f), Put("reeds", 3.5f, -0.4f, 3.1f, 60), Put("boatduck", 1.2f, -0.4f, 3.7f, 60),
            ],
        },

        // Steps with the same name are the looks of one part, from the oldest to the newest.
        Hull("hull_before"), Hull("hull_patched"), Hull("hull_painted"), Hull("hull_proud"),

        Step("cabin", Put("cabin_before", 1.62f, DeckHeight, Middle)),
        Step("cabin", Put("cabin_roof", 1.62f, DeckHeight, Middle)),
        Step("cabin", Put("cabin_home", 1.62f, DeckHeight, Middle)),

        Step("mast", Put("mast_before", 2.5f, DeckHeight, Middle)),
        Step("mast", Put("mast_straight", 2.5f, DeckHeight, Middle)),
        Step("mast", Put("mast_straight", 2.5f, DeckHeight, Middle), Put("mast_sail", 2.5f, DeckHeight, Middle)),

        Step("engine", Put("engine_before", 0.25f, DeckHeight, Middle)),
        Step("engine", Put("engine_one", 0.25f, DeckHeight, Middle)),
        Step("engine", Put("engine_two", 0.25f, DeckHeight, Middle)),

        Step("deckgarden", Put("opencrate", 3.02f, DeckHeight, Middle, 20)),
        Step("deckgarden", Put("tomatoes", 3.02f, DeckHeight, Middle, 30)),
        Step("deckgarden", Put("tomatoes", 2.96f, DeckHeight, 1.62f, 30), Put("patchsunflower", 3.2f, DeckHeight, 1.45f, 45),
            Put("patchpumpkin", 3.3f, DeckHeight, 1.98f, 45), Put("patchpumpkin", 2.8f, DeckHeight, 2.12f, 10)),

        Step("wheel", Put("wheel_before", 0.8f, DeckHeight, 1.95f, 60)),
        Step("wheel", Put("wheel_new", 0.8f, DeckHeight, 1.95f, 60)),
        Step("wheel", Put("wheel_new", 0.8f, DeckHeight, 1.95f, 60), Put("binnacle", 0.62f, DeckHeight, 2.2f, 60)),
        Step("wheel", Put("wheel_gold", 0.8f, DeckHeight, 1.95f, 60), Put("binnacle", 0.62f, DeckHeight, 2.2f, 60),
            // Pennants on two poles of their own, not on the boat's mast
            Put("pennants", 1, 1.95f, 2.25f), Put("pennants", 2.25f, 1.95f, 2.25f),
            Put("mast", 0.32f, 0.1f, 2.25f), Put("mast", 2.92f, 0.1f, 2.25f)),

        Step("quay",
        [
            .. Quay("quay_before"),
            Put("thistle", 0.5f, 0.1f, 0.35f), Put("thistle", 2.9f, 0.1f, 0.2f, 50), Put("crate", 3.3f, 0.1f, 0.3f, 20),
        ]),
        Step("quay",
        [
            .. Quay("quay_new"),
            Put("lamppost", 0.2f, 0.1f, 0.3f), Put("lamppost", 3.2f, 0.1f, 0.3f),
            Glow(0.2f, 1.35f, 0.3f, 2.6f, 0xFFD66A), Glow(3.2f, 1.35f, 0.3f, 2.6f, 0xFFD66A),
            Put("flowerbox", 1, 0.1f, 0.4f), Put("flowerbox", 1.8f, 0.1f, 0.4f), Put("flowerbox", 2.6f, 0.1f, 0.4f),
        ]),

        Step("captain", Put("otto_before", 2.3f, 0.1f, 0.55f, 40)),
        Step("captain", Put("otto_after", 1.08f, DeckHeight, 2.18f, 45)),
    ])
    {
    }

    /// <summary>
    /// The water is a flat backdrop and not a model, so nothing in the scene rests on it by itself.
    /// What should seem to float needs a height close to WaterHeight.
    /// </summary>
    public override RectNode Sky => new Scenery(0x6CC4E4, 0xFBEFC8, Art.Sky.Clouds(0xFFF8E8),
        // A green shore behind calm water
        Scenery.Dunes(0x9CD08C, 1440), Scenery.Ledge(0x4CBCD4, 1290), Scenery.Ripples(0xBCF0F4, 1240));

    /// <summary>
    /// All looks of the hull share this place. The height is 0 and not DeckHeight, as the hull's
    /// model contains the deck and measures it from its own origin.
    /// </summary>
    static HomeStep Hull(string variant) => Step("hull", Put(variant, Middle, 0, Middle));

    /// <summary>
    /// Eight stones in a row, from x -0.2 to 3.72. The lower part of a stone is 0.58 wide, so at a
    /// distance of 0.56 neighbours overlap by 0.02 and leave no gap. The slabs on top are 0.55
    /// wide, which leaves a narrow joint.
    /// </summary>
    static IEnumerable<Node> Quay(string stone) => Enumerable.Range(0, 8).Select(i => Put(stone, i * 0.56f - 0.2f, 0, 0.25f));
}

/// <summary>
/// Hull and Quay here shape models, while the methods of the same names in HouseBoat place them.
/// Some recipes must agree with each other. The patched hull has no holes, but its planks sit where
/// hull_before has them, so a hole and its plank should move together. The curtains and flower box
/// of cabin_home are likewise placed by the porthole in Cabin, and the sail by the mast and boom,
/// with which it shares an origin.
/// </summary>
static class HouseBoatFurniture
{
    /// <summary>
    /// These are uint constants, so they can be mixed with plain hex numbers in a choice between
    /// two colours. With two plain numbers the choice would be an int, which is why one of them
    /// needs the u suffix.
    /// </summary>
    const uint White = 0xFFFFFF, Red = 0xF0483C, Blue = 0x2F7FC8, Wood = 0xC88A50, Dark = 0x8A5A38,
        Grey = 0x9C9088, Gold = 0xFFCB45, Green = 0x5CB84A, Foam = 0xA4E4EC;

    /// <summary>The recipes, each with the thing's radius and the height of its centre.</summary>
    public static readonly Dictionary<string, SceneryPiece> All = new()
    {
        ["boatfoam"] = new(() => Oval(1.86f, 0.81f, 0.09f, Foam), Radius: 1.98f),
        ["quayfoam"] = new(() => Box(2.3f, 0.08f, 0.52f, 0.07f, Foam), 2.4f),
        ["reeds"] = new(() => Rod(new(0, 0, 0), new(0.1f, 0.62f, 0), 0.026f, 0.014f, 0x6CA84A)
                .Add(Rod(new(0.06f, 0.44f, 0), new(0.09f, 0.6f, 0), 0.05f, 0.05f, 0x8A5A34))
                .RepeatAround(4),
            Radius: 0.46f, CentreHeight: 0.32f),
        ["boatduck"] = SceneryPiece.FromBoard("duck", size: 0.17f, height: 0.14f),

        ["hull_before"] = new(() => Hull(Grey, 0x84786E)
                .Paint(0x5C5450, p => MathF.Sin(p.X * 7 + p.Y * 3) * MathF.Sin(p.Y * 9 - p.X * 2) > 0.72f)
                // Two holes
                .Cut(Ball(0.2f, 0x4A4440).Move(0.7f, 0.05f, 0.86f), 0.02f)
                .Cut(Ball(0.17f, 0x4A4440).Move(-0.8f, 0.12f, 0.8f), 0.02f),
            2.14f),
        ["hull_patched"] = new(() => Hull(Wood, Dark)
                // Planks over the two holes
                .Add(Box(0.26f, 0.12f, 0.03f, 0.01f, 0xE8B878).Turn(0, 10, 7).Move(0.7f, 0.08f, 0.8f))
                .Add(Box(0.22f, 0.1f, 0.03f, 0.01f, 0xE8B878).Turn(0, -12, -8).Move(-0.8f, 0.1f, 0.77f)),
            2.14f),
        ["hull_painted"] = new(() => PaintedHull(Wood), 2.14f),
        ["hull_proud"] = new(() => PaintedHull(0xE0A468)
                .Add(Lifebuoy().Move(0.5f, 0.1f, 0.85f))
                .Add(Lifebuoy().Move(-0.4f, 0.1f, 0.86f))
                .Add(Lifebuoy().Move(-1.15f, 0.12f, 0.72f))
                .Add(Parts.Star(Gold).Scale(0.13f).Stretch(1, 1, 0.5f).Turn(0, 40, 0).Move(1.45f, 0.16f, 0.62f)),
            2.2f),

        ["cabin_before"] = new(() => Box(0.5f, 0.24f, 0.42f, 0.02f, Grey)
                .Cut(Box(0.44f, 0.3f, 0.36f, 0.01f, 0x5C5450).Move(0, 0.1f, 0), 0.01f) // hollow, without a roof
                .Cut(Box(0.2f, 0.2f, 0.3f, 0.02f, Grey).Turn(0, 0, 30).Move(0.36f, 0.24f, 0.4f), 0.01f) // a broken corner
                .Move(0, 0.24f, 0)
                .Add(Box(0.5f, 0.025f, 0.09f, 0.01f, Dark).Turn(0, 30, 18).Move(0, 0.5f, 0)), // a loose plank
            0.84f, 0.3f),
        ["cabin_roof"] = new(() => Cabin(Wood, 0xA86A40), 0.98f, 0.5f),
        ["cabin_home"] = new(() => Cabin(0xFFF3DC, Red)
                // A chimney
                .Add(Rod(new(-0.3f, 0.9f, -0.1f), new(-0.3f, 1.28f, -0.1f), 0.06f, 0.06f, 0x5A5468))
                .Add(Cone(0.1f, 0.02f, 0.035f, 0.01f, 0x5A5468).Move(-0.3f, 1.3f, -0.1f))
                // A flower box below the porthole, which has curtains
                .Add(Parts.Repeat(5, i => Ball(0.055f, i % 2 == 0 ? 0xFF6C9Au : Gold).Move(i * 0.09f - 0.42f, 0.3f, 0.47f)))
                .Add(Box(0.22f, 0.04f, 0.05f, 0.02f, Green).Move(-0.24f, 0.25f, 0.46f))
                .Add(Box(0.05f, 0.12f, 0.02f, 0.01f, 0xFF9AB0).Move(-0.13f, 0.46f, 0.44f))
                .Add(Box(0.05f, 0.12f, 0.02f, 0.01f, 0xFF9AB0).Move(-0.35f, 0.46f, 0.44f)),
            1.06f, 0.62f),

        ["mast_before"] = new(() => Rod(new(0, 0, 0), new(0.34f, 0.9f, 0.1f), 0.06f, 0.05f, Grey)
                .Add(Rod(new(0.34f, 0.88f, 0.1f), new(0.7f, 0.42f, 0.24f), 0.045f, 0.035f, Grey)) // the broken top
                .Add(Tube(0xD8C8A8, 0.02f, new(0.1f, 0.3f, 0), new(0.3f, 0.2f, 0.2f), new(0.5f, 0.02f, 0.2f))), // a loose rope
            0.96f, 0.42f),
        ["mast_straight"] = new(() => Rod(new(0, 0, 0), new(0, 2.3f, 0), 0.06f, 0.045f, Wood)
                .Add(Rod(new(-0.6f, 0.62f, 0), new(0.1f, 0.62f, 0), 0.035f, 0.035f, Wood)) // boom
                .Add(Ball(0.07f, Gold).Move(0, 2.34f, 0)),
            1.3f, 1.16f),
        ["mast_sail"] = new(Sail, 1.04f, 1.34f),

        ["engine_before"] = new(() => Box(0.22f, 0.13f, 0.2f, 0.04f, 0x9A6A50).Turn(0, 14, 8).Move(0, 0.13f, 0)
                .Paint(0xB8845C, p => MathF.Sin(p.X * 21) * MathF.Sin(p.Z * 17 + p.Y * 9) > 0.4f) // rust
                .Add(Rod(new(0.1f, 0.2f, 0), new(0.24f, 0.34f, 0.1f), 0.04f, 0.04f, 0x7A5A4C)),
            0.46f, 0.18f),
        ["engine_one"] = new(() => Engine(0x4CA08C).Add(Funnel(0, 0x4A4658)), 0.78f, 0.54f),
        ["engine_two"] = new(() => Engine(Gold)
                .Add(Funnel(-0.12f, Red))
                .Add(Funnel(0.14f, Red))
                .Add(Cylinder(0.06f, 0.03f, 0.01f, White).Turn(90, 0, 0).Move(0.1f, 0.2f, 0.22f)), // gauge
            0.82f, 0.54f),

        ["tomatoes"] = new(Tomatoes, 0.56f, 0.3f),

        ["wheel_before"] = new(() => Rod(new(0, 0, 0), new(0.03f, 0.32f, 0), 0.06f, 0.05f, Grey)
                .Add(Rod(new(0.2f, 0.04f, 0.1f), new(0.3f, 0.03f, -0.14f), 0.03f, 0.03f, Grey)), // a piece that has fallen off
            0.42f, 0.16f),
        ["wheel_new"] = new(() => Wheel(Dark, Wood), 0.56f, 0.42f),
        ["wheel_gold"] = new(() => Wheel(0xB8502C, Gold)
                // A bell on a post
                .Add(Ellipsoid(0.07f, 0.08f, 0.07f, Gold).Move(0.34f, 0.54f, 0))
                .Add(Rod(new(0.34f, 0, 0), new(0.34f, 0.7f, 0), 0.025f, 0.025f, Dark)),
            0.62f, 0.42f),
        ["binnacle"] = new(() => Cone(0.1f, 0.07f, 0.17f, 0.02f, Dark).Move(0, 0.18f, 0)
                .Add(Ellipsoid(0.12f, 0.08f, 0.12f, Gold).Move(0, 0.4f, 0))
                .Add(Cylinder(0.08f, 0.02f, 0.01f, White).Turn(50, 0, 0).Move(0, 0.44f, 0.08f)), // compass
            0.32f, 0.25f),

        ["quay_before"] = new(() => Quay(0xA8A09C, 0x8C8480)
                .Paint(0x6C9A54, p => MathF.Sin(p.X * 13 + 2) * MathF.Sin(p.Z * 11) > 0.5f),
            0.78f, -0.2f),
        ["quay_new"] = new(() => Quay(0xF4DCB8, 0xE0A888), 0.78f, -0.2f),
        ["otto_before"] = new(() => Otto(isHappy: false), 0.52f, 0.42f),
        ["otto_after"] = new(() => Otto(isHappy: true), 0.6f, 0.48f),
    };

    /// <summary>A small boat as one model, for the makeover's icon.</summary>
    internal static Clay Portrait() =>
        PaintedHull(Wood)
            .Add(Cabin(0xFFF3DC, Red).Scale(1.4f).Move(-0.2f, 0.3f, 0))
            .Add(Funnel(0, Red).Scale(1.3f).Move(-1.3f, 0.2f, 0))
            .Turn(0, -24, 0).Move(0, -0.3f, 0).Scale(0.46f);

    /// <summary>A blue hull with a white stripe around it, red at the bottom.</summary>
    static Clay PaintedHull(uint deck) =>
        Hull(Blue, deck)
            .Paint(White, p => p.Y > 0.16f && p.Y < 0.27f && IsOnOuterSide(p))
            .Paint(Red, p => p.Y < -0.14f);

    /// <summary>Whether a point of the hull is on its outer side, and not on the deck.</summary>
    static bool IsOnOuterSide(Vector3 p) => p.X * p.X / (1.98f * 1.98f) + p.Z * p.Z / (0.8f * 0.8f) > 0.88f;

    /// <summary>The deck is a little below the round rail.</summary>
    static Clay Hull(uint side, uint deck)
    {
        // This is everything above height 0.34 within an oval column, as the larger of two
        // distances gives what both shapes have in common. It serves as a cutter, and the surface
        // it leaves takes its colour, so the deck's planks are painted here. The sine is near 0 at
        // each multiple of pi / 12, which draws a dark seam every 0.26 along z.
        var aboveDeck = Solid(deck, p => MathF.Max(OvalDistance(p, 1.74f, 0.745f), 0.34f - p.Y))
            .Paint((p, old) => MathF.Abs(MathF.Sin(p.Z * 12)) < 0.14f ? old * 0.8f : old);
        // The box flattens the ellipsoid at 0.45 above and below its middle. The side's seams,
        // about 0.21 apart, are painted before the cut, so they don't run over the deck. The rail
        // comes last: it follows the same oval as the cutter and covers the edge of the cut, and
        // its top at 0.52 is 0.18 above the deck.
        return Ellipsoid(2.06f, 0.9f, 0.9f, side).Intersect(Box(3, 0.45f, 3, 0, side))
            .Paint((p, old) => MathF.Abs(MathF.Sin(p.Y * 15)) < 0.1f ? old * 0.85f : old)
            .Cut(aboveDeck, 0.01f)
            .Blend(Oval(1.74f, 0.745f, 0.1f, side).Move(0, 0.42f, 0), 0.05f);
    }

    /// <summary>A flat oval ring, wider than deep.</summary>
    static Clay Oval(float radiusX, float radiusZ, float tubeRadius, uint colour) =>
        Solid(colour, p => new Vector2(OvalDistance(p, radiusX, radiusZ), p.Y).Length() - tubeRadius);

    /// <summary>Returns the distance from an upright oval column. Accurate only near its surface.</summary>
    static float OvalDistance(Vector3 p, float radiusX, float radiusZ)
    {
        // Dividing by the radii turns the oval into a circle of radius 1. The height isn't used,
        // so the column has no top or bottom, and callers have to limit it themselves.
        float x = p.X / radiusX;
        float z = p.Z / radiusZ;
        // The distance from the axis in radii, which is 1 on the surface
        float distance = MathF.Sqrt(x * x + z * z);
        // How steeply that distance grows, multiplied by the distance itself. It is 0 on the axis.
        float scaledSlope = MathF.Sqrt(x * x / (radiusX * radiusX) + z * z / (radiusZ * radiusZ));
        // Dividing distance - 1 by the slope estimates the real distance, negative inside. For
        // radii 1.74 and 0.745 and a point at x 1.84, z 0, the distance is 1.0575 and the scaled
        // slope 0.608, which gives 0.1, just right. On the axis this would be 0 / 0, so that case
        // returns early. No inner point is farther from the surface than the shorter radius, hence
        // the lower limit, which expects radiusZ to be the smaller one.
        return scaledSlope < 1e-6f ? -radiusZ : MathF.Max(distance * (distance - 1) / scaledSlope, -radiusZ);
    }

    /// <summary>
    /// The ring is stood upright before it is painted, so the angle is taken in x and y. Four waves
    /// per round give four red and four white parts of 45 degrees each.
    /// </summary>
    static Clay Lifebuoy() => Ring(0.13f, 0.05f, White).Turn(90, 0, 0).Paint(Red, p => MathF.Sin(MathF.Atan2(p.Y, p.X) * 4) > 0);

    static Clay Cabin(uint wall, uint roof)
    {
        // The glass is 0.01 thicker than the rim on each side, so it isn't hidden in it. Both
        // portholes come from this one shape, turned once for the front wall and once for the side
        // wall.
        var porthole = Cylinder(0.12f, 0.03f, 0.02f, Gold).Add(Cylinder(0.08f, 0.04f, 0.01f, 0x9CE8FF));
        // The board lines are painted first, so the roof, door and portholes keep plain colours.
        // The move then sets the walls on height 0, which is the deck once the cabin is placed.
        return Box(0.52f, 0.34f, 0.42f, 0.03f, wall).Paint((p, old) => MathF.Abs(MathF.Sin(p.Y * 22)) < 0.12f ? old * 0.9f : old).Move(0, 0.34f, 0)
            .Add(Box(0.62f, 0.05f, 0.5f, 0.04f, roof).Move(0, 0.72f, 0))
            .Add(Ellipsoid(0.56f, 0.14f, 0.44f, roof).Move(0, 0.76f, 0))
            .Add(Box(0.14f, 0.26f, 0.03f, 0.05f, 0x4C8CB8).Move(0.26f, 0.3f, 0.42f)) // door
            .Add(Ball(0.025f, Gold).Move(0.34f, 0.3f, 0.46f))
            .Add(porthole.Turn(90, 0, 0).Move(-0.24f, 0.46f, 0.42f))
            .Add(porthole.Turn(0, 0, 90).Move(0.52f, 0.46f, 0));
    }

    static Clay Sail() => Solid(White, p =>
    {
        // The sail is a box whose width and place change with the height. Halfway, at y 1.43, up
        // is 0.5, the width 0.31 and the belly 0.14.
        float up = (p.Y - 0.68f) / 1.5f; // from 0 at the lower edge to 1 at the tip
        float width = 0.62f * (1 - up);
        // Without the clamp the sine would turn negative just beyond both ends and bend the shape
        // the other way there.
        float belly = 0.14f * MathF.Sin(Math.Clamp(up, 0, 1) * MathF.PI); // how far the wind pushes the sail out
        // Shifting by half the width keeps one edge straight at x -0.06, beside the mast, while
        // the other slants in from -0.68 to meet it at the tip. Halfway up, the sail spans x -0.37
        // to -0.06.
        var outside = new Vector3(MathF.Abs(p.X + width / 2 + 0.06f) - width / 2, MathF.Abs(p.Y - 1.43f) - 0.75f, MathF.Abs(p.Z - belly) - 0.035f);
        // Taking off 0.01 rounds the edges. As width and belly vary with the height, the result
        // isn't a true distance, which is why distanceScale is below 1.
        return Parts.BoxDistance(outside) - 0.01f;
    }, distanceScale: 0.6f).Paint(0xFF9A4C, p => MathF.Sin(p.Y * 11) > 0.1f);

    /// <summary>
    /// The turn lays the boiler along x, and the rings are slightly wider than it so that they
    /// stand out. Its top is at 0.37.
    /// </summary>
    static Clay Engine(uint colour) =>
        Cylinder(0.17f, 0.24f, 0.05f, colour).Turn(0, 0, 90).Move(0, 0.2f, 0)
            .Add(Ring(0.175f, 0.025f, 0x5A5468).Turn(0, 0, 90).Move(0.12f, 0.2f, 0).MirrorX())
            .Add(Box(0.22f, 0.04f, 0.18f, 0.02f, 0x5A5468).Move(0, 0.03f, 0));

    /// <summary>
    /// The foot at 0.3 is below the top of the boiler in Engine, so no gap shows between them. The
    /// stripe is painted before the ring is added, and x lets one engine carry two funnels side by
    /// side.
    /// </summary>
    static Clay Funnel(float x, uint colour) =>
        Rod(new(x, 0.3f, 0), new(x, 0.92f, 0), 0.07f, 0.08f, colour)
            .Paint(White, p => p.Y > 0.7f && p.Y < 0.8f)
            .Add(Ring(0.08f, 0.025f, 0x4A4658).Move(x, 0.98f, 0));

    static Clay Tomatoes()
    {
        var bed = Box(0.34f, 0.11f, 0.2f, 0.03f, 0x4FA8D8).Move(0, 0.11f, 0);
        for (int i = 0; i < 3; i++)
        {
            // The plants stand at x -0.22, 0 and 0.22, within the bed's half width of 0.34. Their
            // stakes start at 0.2, just below the bed's top at 0.22.
            float x = i * 0.22f - 0.22f;
            bed = bed
                .Add(Rod(new(x, 0.2f, 0), new(x, 0.68f, 0), 0.02f, 0.016f, Wood))
                .Add(Ellipsoid(0.11f, 0.2f, 0.11f, i == 1 ? 0x7CCB5C : Green).Move(x, 0.42f, 0))
                .Add(Ball(0.05f, Red).Move(x + 0.06f, 0.34f, 0.09f))
                .Add(Ball(0.05f, Red).Move(x - 0.05f, 0.46f, 0.09f))
                .Add(Ball(0.042f, 0xFFA02E).Move(x + 0.03f, 0.55f, 0.07f));
        }
        return bed;
    }

    /// <summary>The ship's wheel on its post.</summary>
    static Clay Wheel(uint post, uint wheel)
    {
        // The spokes are 0.31 long and the ring's radius is 0.21, so their ends stick out by 0.1
        // as handles.
        var spokes = Spoke(0.31f, 0).Add(Spoke(0, 0.31f)).Add(Spoke(0, -0.31f)).Add(Spoke(-0.31f, 0));
        // The ring is turned upright before the spokes are added, because they are already upright
        // and would be laid flat by the turn. The move is inside Add, so it shifts the wheel in
        // front of the post and leaves the post in place.
        return Rod(new(0, 0, 0), new(0, 0.48f, 0), 0.07f, 0.05f, post)
            .Add(Ring(0.21f, 0.032f, wheel).Turn(90, 0, 0).Add(spokes).Add(Ball(0.055f, Gold)).Move(0, 0.52f, 0.09f));

        Clay Spoke(float x, float y) => Rod(new(0, 0, 0), new(x, y, 0), 0.024f, 0.02f, wheel);
    }

    /// <summary>
    /// Mind the order of the colours: the top comes first here, while Hull takes the side first.
    /// The lower box reaches down to -0.46, below WaterHeight, so the stone seems to stand in the
    /// water.
    /// </summary>
    static Clay Quay(uint top, uint side) =>
        Box(0.29f, 0.26f, 0.46f, 0.03f, side)
            .Paint((p, old) => MathF.Abs(MathF.Sin(p.Y * 14)) < 0.14f ? old * 0.86f : old).Move(0, -0.2f, 0)
            .Add(Box(0.275f, 0.04f, 0.47f, 0.025f, top).Move(0, 0.07f, 0));

    /// <summary>Otto is an otter. When he is captain again, he wears his hat and waves.</summary>
    static Clay Otto(bool isHappy)
    {
        const uint fur = 0x9A6A48, cream = 0xF4DCC0;
        // The same patch on the front is a white shirt on the blue coat or a cream belly on fur.
        // It is painted before the move, with z counted from the body's middle, and before the
        // feet and tail are added.
        var body = Ellipsoid(0.17f, 0.24f, 0.16f, isHappy ? 0x2F5C9Cu : fur)
            .Paint(isHappy ? White : cream, p => p.Z > 0.09f && MathF.Abs(p.X) < 0.08f).Move(0, 0.25f, 0)
            .Add(Ellipsoid(0.07f, 0.04f, 0.1f, fur).Move(0.09f, 0.04f, 0.06f).MirrorX()) // feet
            .Add(Rod(new(0, 0.1f, -0.12f), new(0.1f, 0.05f, -0.32f), 0.07f, 0.03f, fur)); // tail
        // The head is built around its own centre, so each mood can tilt it or put a hat on it
        // before it is set on the body.
        var head = Ellipsoid(0.17f, 0.145f, 0.15f, fur)
            .Add(Ellipsoid(0.09f, 0.06f, 0.06f, cream).Move(0, -0.045f, 0.12f)) // muzzle
            .Add(Ellipsoid(0.03f, 0.022f, 0.02f, 0x2A2030).Move(0, -0.01f, 0.175f))
            .Add(Parts.Eye().Scale(0.32f).Move(0.065f, 0.035f, 0.125f).MirrorX())
            .Add(Ball(0.04f, fur).Move(0.13f, 0.1f, 0).MirrorX()); // ears
        // The head is tilted by 12 degrees before it is moved. In the other order it would swing
        // around the feet. Both arms hang alike here, so one is mirrored.
        if (!isHappy) return body
            .Add(head.Turn(12, 0, 0).Move(0, 0.58f, 0.03f))
            .Add(Rod(new(0.14f, 0.34f, 0.03f), new(0.1f, 0.2f, 0.16f), 0.05f, 0.045f, fur).MirrorX());
        // The hat is measured from the head's centre, whose top is at 0.145, and so has to be
        // added before the head is moved.
        var hat = Cylinder(0.14f, 0.045f, 0.02f, White).Move(0, 0.15f, 0)
            .Add(Ellipsoid(0.18f, 0.05f, 0.17f, White).Move(0, 0.2f, 0))
            .Add(Box(0.1f, 0.015f, 0.07f, 0.01f, 0x2A2A4E).Move(0, 0.115f, 0.13f)) // peak
            .Add(Ball(0.03f, Gold).Move(0, 0.165f, 0.14f));
        // One arm is raised and the other hangs, so they are modelled one by one. The paw at (0.3,
        // 0.64) continues the raised arm, which ends at (0.29, 0.6), and has to follow it when the
        // arm changes.
        return body
            .Add(head.Add(hat).Move(0, 0.6f, 0.02f))
            // The arm that waves
            .Add(Rod(new(0.14f, 0.36f, 0.03f), new(0.29f, 0.6f, 0.06f), 0.05f, 0.05f, 0x2F5C9C))
            .Add(Ball(0.05f, fur).Move(0.3f, 0.64f, 0.06f))
            .Add(Rod(new(-0.14f, 0.34f, 0.03f), new(-0.2f, 0.18f, 0.1f), 0.05f, 0.045f, 0x2F5C9C));
    }
}
