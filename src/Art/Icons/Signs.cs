/*
 * Builds the symbols for buttons and hints, and offers them by name as functions that build a
 * shape when called. Add joins pieces with a visible crease, while Blend melts them into one, as
 * in the tick and the cross. Pieces of colour 0 get their colour from Gold, Steel or a shading in
 * three tones, and coloured pieces are added after that call. Tick, Keyhole and Video are public,
 * and Tick also marks the calendar in Places.
 */
using static Tumbletray.Art.Parts;
using static Tumbletray.Engine.Clay;

namespace Tumbletray.Art;

/// <summary>
/// Symbols for buttons, settings and hints. Colour 0 means that a piece is painted later, for example with <see cref="Parts.Gold"/>.
/// </summary>
static class Signs
{
    /// <summary>
    /// The getter builds the table anew at each read, but no shape is made until a recipe is
    /// called.
    /// </summary>
    public static Dictionary<string, Func<Clay>> Recipes => new()
    {
        ["arrow"] = Arrow,
        ["cross"] = () => Rod(new(-0.56f, -0.56f, 0), new(0.56f, 0.56f, 0), 0.24f, 0.24f, 0)
            .Blend(Rod(new(-0.56f, 0.56f, 0), new(0.56f, -0.56f, 0), 0.24f, 0.24f, 0), 0.08f)
            .ShadeByDirection(0xC0142E, 0xFF3F4E, 0xFFB0A8),
        ["gear"] = Gear,
        ["globe"] = Globe,
        ["hand"] = Hand,
        ["lock"] = Lock,
        ["note"] = MusicNote,
        ["pause"] = () => Rod(new(0.36f, -0.54f, 0), new(0.36f, 0.54f, 0), 0.25f, 0.25f, White).MirrorX(),
        ["play"] = () => Play(White),
        ["speaker"] = Speaker,
        ["speech"] = SpeechBubble,
        ["tick"] = Tick,
        ["vibration"] = Vibration,
        ["video"] = Video,
    };

    const uint White = 0xFFFFFF, Navy = 0x2A3568, Blue = 0x2F8BFF;

    static Clay Green(this Clay sign) => sign.ShadeByDirection(0x149A48, 0x38D05C, 0xC4FFA0);

    /// <summary>
    /// Grow swells the plate by 0.22 on all sides and rounds its corners, so the points lie inside
    /// the final outline. The tip at X = 0.62, for example, ends near 0.84.
    /// </summary>
    static Clay Play(uint rgb) =>
        Plate(0.1f, 0.05f, rgb, new(-0.46f, 0.56f), new(0.62f, 0), new(-0.46f, -0.56f)).Grow(0.22f);

    /// <summary>
    /// Both rods end in the same point, (-0.18, -0.46), and with the same radius, so the blend
    /// leaves no step at the bend. Move that point in both.
    /// </summary>
    public static Clay Tick() =>
        Rod(new(-0.6f, -0.02f, 0), new(-0.18f, -0.46f, 0), 0.25f, 0.25f, 0)
            .Blend(Rod(new(-0.18f, -0.46f, 0), new(0.62f, 0.48f, 0), 0.25f, 0.25f, 0), 0.05f)
            .Green();

    /// <summary>Points to the left, for going back or home.</summary>
    static Clay Arrow() =>
        Plate(0.1f, 0.04f, 0,
            new(-0.78f, 0), new(-0.14f, 0.6f), new(-0.14f, 0.18f), new(0.72f, 0.18f), new(0.72f, -0.18f), new(-0.14f, -0.18f), new(-0.14f, -0.6f))
            .Grow(0.16f)
            .ShadeByDirection(0x1E5CD8, 0x3C9CFF, 0xD0F0FF);

    /// <summary>
    /// The teeth are repeated about Y while the wheel lies flat, and reach from 0.52 to 0.92, so
    /// they are rooted in the wheel of radius 0.66. The cutter is much longer than the wheel is
    /// thick and goes right through. The blue ring follows Steel to keep its colour.
    /// </summary>
    static Clay Gear() =>
        Cylinder(0.66f, 0.24f, 0.1f, 0)
            .Add(Box(0.16f, 0.24f, 0.2f, 0.09f, 0).Move(0, 0, 0.72f).RepeatAround(8))
            .Turn(90, 0, 0).Steel()
            .Cut(Cylinder(0.3f, 1, 0, 0x5A6C9C).Turn(90, 0, 0), 0.08f)
            .Add(Ring(0.4f, 0.1f, Blue).Turn(90, 0, 0).Move(0, 0, 0.22f));

    static Clay Globe()
    {
        // A sum of waves, which gives the land irregular coasts
        static float LandHeight(Vector3 p) => MathF.Sin(p.X * 7 + 2.2f) + MathF.Sin(p.Y * 6 + p.X * 3 + 0.2f) + MathF.Sin(p.Z * 5 - p.Y * 2);
        // The maximum keeps the land within a ball of 0.78, which is 0.04 above the sea, and only
        // where LandHeight is over 0.4. A sum of 0 gives 0.032, which is outside the land, so the
        // sea shows. The factor 0.08 tames the steep waves, whose slope is up to about 14, to
        // roughly that of a distance. The stand joins after the turn and keeps its own tilt. Its
        // ends, at -118 and 62 degrees, lie opposite each other, as on an axis.
        return Ball(0.74f, 0x2E9CFF).Add(Solid(0x52D04C, p => MathF.Max(p.Length() - 0.78f, (0.4f - LandHeight(p)) * 0.08f)))
            .Turn(0, 20, 16)
            .Add(Arc(0.88f, 0.075f, -118, 62, 0).Turn(0, 16, 0).Gold()) // stand
            .Add(Cylinder(0.34f, 0.08f, 0.05f, 0).Gold().Move(-0.12f, -0.9f, 0))
            .Move(0.02f, 0.04f, 0).Scale(0.98f);
    }

    /// <summary>A gloved hand whose finger points up and to the left.</summary>
    static Clay Hand()
    {
        // The rod runs down and forward, like a finger folded over the palm.
        static Clay BentFinger(float x, float y) => Rod(new(x, y, 0.1f), new(x, y - 0.2f, 0.22f), 0.17f, 0.15f, White);
        // The pointing finger is blended into the palm, while the bent ones are added, so that
        // creases keep them apart. The last turn leans the upright hand to the left.
        return Ellipsoid(0.46f, 0.42f, 0.26f, White).Move(0.08f, -0.3f, 0)
            .Blend(Rod(new(-0.24f, -0.1f, 0), new(-0.26f, 0.74f, 0), 0.19f, 0.17f, White), 0.06f) // the finger that points
            .Add(BentFinger(0.06f, 0.06f)).Add(BentFinger(0.32f, 0)).Add(BentFinger(0.54f, -0.1f))
            .Add(Rod(new(-0.26f, -0.42f, 0.06f), new(-0.6f, -0.1f, 0.12f), 0.17f, 0.15f, White)) // thumb
            .Add(Cylinder(0.36f, 0.15f, 0.1f, Blue).Move(0.1f, -0.78f, 0)) // cuff
            .Turn(0, 0, 20);
    }

    /// <summary>
    /// The arc covers the upper half circle, and rods lengthen both its ends. After the move they
    /// reach down to Y = 0.06, just below the top of the body at 0.08, so no gap shows.
    /// </summary>
    static Clay Lock() =>
        Arc(0.36f, 0.13f, 0, 180, 0)
            .Add(Rod(new(0.36f, 0, 0), new(0.36f, -0.3f, 0), 0.13f, 0.13f, 0).MirrorX())
            .Steel().Move(0, 0.36f, 0)
            .Add(Box(0.64f, 0.46f, 0.32f, 0.18f, 0).Gold().Move(0, -0.38f, 0))
            .Add(Keyhole().Move(0, -0.3f, 0.28f));

    /// <summary>
    /// The origin is the centre of the round part, so callers place the keyhole by that point.
    /// </summary>
    public static Clay Keyhole() => Ball(0.14f, Navy).Add(Rod(new(0, 0, 0), new(0, -0.22f, 0), 0.07f, 0.09f, Navy));

    static Clay MusicNote() =>
        Ellipsoid(0.28f, 0.21f, 0.22f, 0).Turn(0, 0, 20).Move(-0.52f, -0.58f, 0)
            .Add(Ellipsoid(0.28f, 0.21f, 0.22f, 0).Turn(0, 0, 20).Move(0.4f, -0.42f, 0))
            .Add(Rod(new(-0.34f, -0.54f, 0), new(-0.34f, 0.46f, 0), 0.13f, 0.13f, 0))
            .Add(Rod(new(0.58f, -0.38f, 0), new(0.58f, 0.62f, 0), 0.13f, 0.13f, 0))
            .Add(Rod(new(-0.32f, 0.46f, 0), new(0.56f, 0.62f, 0), 0.2f, 0.2f, 0))
            .ShadeByDirection(0x6A24C8, 0xA45CFF, 0xF0D8FF);

    /// <summary>
    /// The cone's wide end points up until the turn by -90 degrees swings it to the right, towards
    /// the sound waves. Both arcs share one centre, so give them the same move.
    /// </summary>
    static Clay Speaker() =>
        Box(0.2f, 0.3f, 0.26f, 0.1f, Navy).Move(-0.62f, 0, 0)
            .Add(Cone(0.24f, 0.66f, 0.3f, 0.08f, 0).Turn(0, 0, -90).ShadeByDirection(0x1E5CD8, 0x3C9CFF, 0xD0F0FF).Move(-0.24f, 0, 0))
            .Add(Arc(0.34f, 0.085f, -50, 50, 0).Gold().Move(0.12f, 0, 0)) // sound waves
            .Add(Arc(0.64f, 0.09f, -52, 52, 0).Gold().Move(0.12f, 0, 0))
            .Move(0.04f, 0, 0);

    /// <summary>
    /// The tail narrows from 0.2 to 0.05 and starts inside the bubble, where the blend smooths the
    /// joint. The dots are centred just behind the front face and stand out by 0.08.
    /// </summary>
    static Clay SpeechBubble() =>
        Box(0.84f, 0.56f, 0.24f, 0.22f, White).Move(0, 0.14f, 0)
            .Blend(Rod(new(-0.36f, -0.3f, 0), new(-0.56f, -0.74f, 0), 0.2f, 0.05f, White), 0.06f)
            .Add(Ball(0.12f, Blue).Move(-0.38f, 0.14f, 0.2f))
            .Add(Ball(0.12f, Blue).Move(0, 0.14f, 0.2f))
            .Add(Ball(0.12f, Blue).Move(0.38f, 0.14f, 0.2f));

    /// <summary>
    /// The screen is tilted before the arcs are added, so the arcs stay upright and alike on both
    /// sides.
    /// </summary>
    static Clay Vibration() =>
        Box(0.5f, 0.38f, 0.12f, 0.1f, Navy).Add(Box(0.4f, 0.28f, 0.06f, 0.04f, 0x6CE0FF).Move(0, 0, 0.09f)).Move(0, 0.12f, 0) // a screen on a stand
            .Add(Box(0.1f, 0.14f, 0.08f, 0.04f, Navy).Move(0, -0.34f, 0))
            .Add(Box(0.3f, 0.07f, 0.14f, 0.05f, Navy).Move(0, -0.5f, 0))
            .Turn(0, 0, -12)
            .Add(Arc(0.62f, 0.07f, -32, 32, 0).Gold().Add(Arc(0.86f, 0.07f, -28, 28, 0).Gold()).MirrorX()); // lines on both sides that suggest shaking

    /// <summary>
    /// The clapper swings about its lower left corner. The first move brings that corner to the
    /// origin, the turn lifts the right end by 12 degrees, and the second move sets the corner on
    /// the body's top at Y = 0.2. The stripes are painted before this and so tilt with it. The Y in
    /// their sine makes them slant.
    /// </summary>
    public static Clay Video() =>
        Box(0.78f, 0.46f, 0.2f, 0.1f, Navy).Move(0, -0.26f, 0)
            .Add(Box(0.8f, 0.13f, 0.22f, 0.05f, Navy) // striped clapper, open at the right
                .Paint(White, p => MathF.Sin(p.X * 12 + p.Y * 10) > 0).Move(0.8f, 0.13f, 0).Turn(0, 0, 12).Move(-0.8f, 0.2f, 0))
            .Add(Play(0xFFC61C).Scale(0.36f).Move(-0.04f, -0.28f, 0.2f));
}
