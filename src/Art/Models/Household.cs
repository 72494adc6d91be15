/*
 * Builds the models of tools, kitchenware, clothes and the like, and offers them by name through
 * Recipes, whose delegates a caller invokes to get the finished Clay. The methods neither call
 * each other nor share state beyond the colour constants. Each one starts from a main body and
 * chains operations on it, and an operation acts on what the chain holds so far. The order
 * therefore matters: paint, metal or a turn inside an Add stays with that piece, while the moves,
 * turns and scaling at the end take the whole model along. Y points up and positive Z points to
 * the front.
 */
using static Tumbletray.Art.Parts;
using static Tumbletray.Engine.Clay;

namespace Tumbletray.Art;

/// <summary>
/// Things from the workshop, the kitchen and the hallway. Colour 0 means that a piece is painted later, for example with
/// <see cref="Parts.Gold"/>.
/// </summary>
static class Household
{
    /// <summary>
    /// Each read creates a new dictionary, but a model is built when its delegate is invoked, so
    /// callers should hold on to the results. The entries use the indexer, so a key listed twice
    /// would silently keep the later method instead of throwing.
    /// </summary>
    public static Dictionary<string, Func<Clay>> Recipes => new()
    {
        ["backpack"] = Backpack,
        ["bell"] = Bell,
        ["book"] = Book,
        ["boot"] = Boot,
        ["bucket"] = Bucket,
        ["bulb"] = Bulb,
        ["camera"] = Camera,
        ["candle"] = Candle,
        ["cup"] = Cup,
        ["hammer"] = Hammer,
        ["hat"] = Hat,
        ["lantern"] = Lantern,
        ["paintbrush"] = Paintbrush,
        ["pencil"] = Pencil,
        ["scissors"] = Scissors,
        ["teapot"] = Teapot,
        ["umbrella"] = Umbrella,
        ["wrench"] = Wrench,
    };

    /// <summary>
    /// Written as 0xRRGGBB. Several models share these, so a new value for Red changes the
    /// backpack, the boot, the hammer and others at once.
    /// </summary>
    const uint Red = 0xF5333F, Yellow = 0xFFCB2E, Blue = 0x2F8BFF, White = 0xFFFFFF, Wood = 0xE8A052, Navy = 0x2A3568;

    /// <summary>
    /// The pieces are layered by how far they reach forward: the body ends at z 0.34, the flap at
    /// 0.02 + 0.4 = 0.42, the pocket at 0.52 and its zip at 0.55. A piece that falls behind its
    /// neighbour's surface disappears. The side pocket and the strap are modelled on the right and
    /// mirrored within their own Add, which leaves the rest untouched.
    /// </summary>
    static Clay Backpack()
    {
        const uint dark = 0x1E5FD0;
        return Box(0.56f, 0.68f, 0.34f, 0.26f, Blue)
            .Add(Box(0.58f, 0.3f, 0.4f, 0.2f, dark).Move(0, 0.36f, 0.02f)) // flap
            .Add(Box(0.13f, 0.16f, 0.08f, 0.05f, Yellow).Move(0, 0.08f, 0.42f)) // buckle
            .Add(Box(0.42f, 0.26f, 0.2f, 0.12f, Yellow).Move(0, -0.36f, 0.32f)) // front pocket
            .Add(Box(0.34f, 0.05f, 0.05f, 0.03f, Red).Move(0, -0.22f, 0.5f)) // the pocket's zip
            .Add(Box(0.14f, 0.26f, 0.22f, 0.1f, Red).Move(0.58f, -0.36f, 0).MirrorX()) // side pockets
            .Add(Arc(0.18f, 0.07f, 0, 180, Red).Move(0, 0.64f, 0))
            // Shoulder straps
            .Add(Tube(Yellow, 0.1f, new(0.28f, 0.44f, -0.3f), new(0.36f, 0.2f, -0.5f), new(0.36f, -0.26f, -0.48f), new(0.3f, -0.5f, -0.28f)).MirrorX())
            .Move(0, 0.02f, 0).Scale(1.08f);
    }

    /// <summary>
    /// The profile lists pairs of radius and height, starts and ends on the axis, and so gives a
    /// closed body without a hollow. The clapper merely sticks out of the underside, down to -0.9.
    /// Gold goes on piece by piece before joining, because at the end of the chain it would also
    /// cover the clapper and the bow.
    /// </summary>
    static Clay Bell() =>
        Lathe(0.08f, 0, new(0, 0.5f), new(0.26f, 0.46f), new(0.4f, 0.24f), new(0.46f, -0.16f), new(0.76f, -0.5f), new(0.66f, -0.56f), new(0, -0.5f)).Gold()
            .Add(Ring(0.74f, 0.1f, 0).Move(0, -0.5f, 0).Gold())
            .Add(Ball(0.22f, 0xD0641C).Move(0, -0.68f, 0)) // clapper
            .Add(Ring(0.13f, 0.07f, 0).Turn(90, 0, 0).Move(0, 0.7f, 0).Gold())
            .Add(Ellipsoid(0.28f, 0.17f, 0.14f, Red).Turn(0, 0, 22).Move(0.28f, 0.5f, 0.2f).MirrorX()) // bow
            .Add(Ball(0.13f, Red).Move(0, 0.44f, 0.34f))
            .Move(0, 0.02f, 0).Turn(0, 0, -12);

    static Clay Book()
    {
        const uint cover = 0xE8304C, edge = 0xB81E3C;
        // Stretch works from the origin, so it also pulls the spine's axis from x -0.6 to -0.24,
        // and the Move by -0.36 puts it back. The spine's radius of 0.36 equals the outside of the
        // covers, 0.26 + 0.1. Its round ends would reach 1.06 up and down, and the Intersect trims
        // them to the covers' 0.8.
        return Box(0.6f, 0.72f, 0.24f, 0.03f, 0xFFF4D8).Move(0.05f, 0, 0) // pages
            .Add(Box(0.66f, 0.8f, 0.1f, 0.07f, cover).Move(0, 0, 0.26f))
            .Add(Box(0.66f, 0.8f, 0.1f, 0.07f, cover).Move(0, 0, -0.26f))
            .Add(Rod(new(-0.6f, -0.7f, 0), new(-0.6f, 0.7f, 0), 0.36f, 0.36f, edge) // rounded spine
                .Stretch(0.4f, 1, 1).Intersect(Box(2, 0.8f, 2, 0, 0)).Move(-0.36f, 0, 0))
            .Add(Star(0).Gold().Scale(0.4f).Move(0.04f, 0.1f, 0.32f))
            .Add(Star(0).Gold().Scale(0.4f).Move(0.04f, 0.1f, -0.32f))
            .Add(Box(0.09f, 0.3f, 0.06f, 0.03f, Blue).Move(0.3f, -0.72f, 0)) // bookmark
            .Scale(0.92f).Move(0.02f, 0.04f, 0);
    }

    /// <summary>
    /// Shaft and foot are blended first so that the cuts run through both. The upper box removes
    /// what lies above y 0.62, and the blue ring at 0.6 covers the edge this leaves. The lower box
    /// flattens the foot at -0.72, where the sole overlaps it. The sole is stretched while still
    /// centred on y 0, so its height shrinks without shifting it.
    /// </summary>
    static Clay Boot() =>
        Rod(new(-0.26f, 0.5f, 0), new(-0.24f, -0.44f, 0), 0.38f, 0.34f, Yellow)
            .Blend(Rod(new(-0.2f, -0.46f, 0), new(0.46f, -0.5f, 0), 0.32f, 0.3f, Yellow), 0.2f)
            .Cut(Box(1, 0.4f, 1, 0, 0).Move(0, 1.02f, 0)).Cut(Cylinder(0.28f, 0.4f, 0.05f, 0xC8821C).Move(-0.26f, 0.7f, 0)) // opening at the top
            .Add(Ring(0.34f, 0.11f, Blue).Move(-0.26f, 0.6f, 0))
            .Cut(Box(2, 0.3f, 2, 0, Blue).Move(0, -1.02f, 0))
            .Add(Rod(new(-0.24f, 0, 0), new(0.46f, 0, 0), 0.38f, 0.35f, Blue).Stretch(1, 0.34f, 1).Move(0, -0.74f, 0)) // sole
            .Add(Star(Red).Scale(0.24f).Move(-0.26f, 0.06f, 0.32f)).Add(Star(Red).Scale(0.24f).Move(-0.26f, 0.06f, -0.32f))
            .Move(-0.04f, 0.05f, 0).Scale(0.95f);

    static Clay Bucket()
    {
        const uint pail = 0x18C4D8;
        // The inner cone reaches from y -0.2 to 0.8, past the rim at 0.52, which leaves the top
        // open and a thick floor below. The sand peaks at 0.72 and hides the hollow. The bail is
        // the lower half of a circle, swung forward by 62 degrees so that it rests against the
        // front instead of passing through the pail.
        return Cone(0.5f, 0.7f, 0.52f, 0.06f, pail).Cut(Cone(0.42f, 0.6f, 0.5f, 0, pail).Move(0, 0.3f, 0))
            .Add(Ring(0.7f, 0.09f, White).Move(0, 0.5f, 0))
            .Add(Ellipsoid(0.6f, 0.3f, 0.6f, 0xF8CE78).Move(0, 0.42f, 0)) // sand
            .Add(Star(0xFF6A3C).Scale(0.34f).Turn(-10, 0, 0).Move(0, -0.04f, 0.58f))
            .Add(Star(0xFF6A3C).Scale(0.34f).Turn(10, 0, 0).Move(0, -0.04f, -0.58f))
            .Add(Rod(new(0.1f, 0.5f, 0), new(0.36f, 1.1f, -0.1f), 0.1f, 0.1f, Red) // handle of a toy spade
                .Add(Ring(0.14f, 0.08f, Red).Turn(90, 0, 0).Move(0.4f, 1.22f, -0.1f)))
            .Add(Arc(0.78f, 0.07f, 180, 360, White).Turn(-62, 0, 0).Move(0, 0.46f, 0))
            .Move(0, -0.44f, 0).Scale(0.9f);
    }

    /// <summary>
    /// The face is added after the Move, so its height of 0.3 refers to the raised ball, whose
    /// centre is at 0.32. The cap's cylinder and its two thread rings form one group, which lets a
    /// single Steel and a single Move serve them together.
    /// </summary>
    static Clay Bulb() =>
        Ball(0.62f, 0xFFDF3A)
            .Blend(Cone(0.3f, 0.46f, 0.2f, 0.03f, 0xFFDF3A).Move(0, -0.56f, 0), 0.14f)
            .Move(0, 0.32f, 0).Face(0, 0.3f, 1.3f)
            .Add(Cylinder(0.33f, 0.24f, 0.04f, 0) // screw cap
                .Add(Ring(0.32f, 0.07f, 0).Move(0, 0.14f, 0)).Add(Ring(0.32f, 0.07f, 0).Move(0, -0.08f, 0))
                .Steel().Move(0, -0.6f, 0))
            .Add(Ellipsoid(0.2f, 0.12f, 0.2f, Navy).Move(0, -0.84f, 0));

    /// <summary>
    /// White is painted before anything is added, so it colours the body's upper part and not the
    /// lens or the buttons. The lens is stacked forward: the barrel ends at z 0.54, the dark tube
    /// at 0.62 and the glass at 0.72. The highlight is painted before the glass is moved, so its
    /// centre at (-0.1, 0.1) is measured from the middle of the glass.
    /// </summary>
    static Clay Camera() =>
        Box(0.8f, 0.5f, 0.28f, 0.14f, 0xFF7A66).Paint(White, p => p.Y > 0.2f)
            .Add(Box(0.3f, 0.16f, 0.24f, 0.08f, White).Move(0, 0.52f, 0)) // viewfinder
            .Add(Box(0.18f, 0.09f, 0.05f, 0.03f, 0x8CE0FF).Move(0, 0.52f, 0.23f))
            .Add(Cylinder(0.15f, 0.1f, 0.05f, Red).Move(-0.52f, 0.54f, 0)) // shutter button
            .Add(Cylinder(0.13f, 0.08f, 0.03f, Navy).Move(0.54f, 0.52f, 0)) // dial
            .Add(Cylinder(0.44f, 0.2f, 0.07f, 0).Turn(90, 0, 0).Steel().Move(0, -0.06f, 0.34f)) // lens barrel
            .Add(Cylinder(0.36f, 0.24f, 0.05f, Navy).Turn(90, 0, 0).Move(0, -0.06f, 0.38f))
            .Add(Ellipsoid(0.28f, 0.28f, 0.12f, 0x48B8FF).Paint(White, p => new Vector2(p.X + 0.1f, p.Y - 0.1f).Length() < 0.08f).Move(0, -0.06f, 0.6f))
            .Add(Box(0.5f, 0.28f, 0.08f, 0.05f, Navy).Move(0, -0.1f, -0.26f)) // display on the back
            .Scale(1.08f);

    /// <summary>
    /// The angle is multiplied by whole numbers, so the stripes and the drips close without a seam
    /// around the candle. The wax lies between y 0.24 and a lower edge that swings from 0.16 down
    /// to -0.08. That wave makes the formula rise up to about 1.45 times as fast as the true
    /// distance, which distanceScale 0.7 brings back to about 1.
    /// </summary>
    static Clay Candle() =>
        Cylinder(0.42f, 0.46f, 0.08f, 0xFF4F9E).Paint(White, p => MathF.Sin(Angle(p) * 2 + p.Y * 9) > 0.1f).Move(0, -0.26f, 0)
            // Melted wax that runs down in four drips
            .Add(Solid(0xFFF6E8, p => MathF.Max(Radius(p) - 0.46f, MathF.Max(p.Y - 0.24f, 0.04f + 0.12f * MathF.Sin(Angle(p) * 4) - p.Y)) - 0.03f, distanceScale: 0.7f))
            .Add(Ellipsoid(0.27f, 0.34f, 0.27f, 0xFF7A14).Blend(Rod(new(0, 0.2f, 0), new(0, 0.46f, 0), 0.16f, 0.03f, 0xFF7A14), 0.08f) // flame
                .Paint(0xFFE858, p => p.Y < 0.04f).Move(0, 0.52f, 0))
            // Candlestick, with a ring as its handle
            .Add(Cylinder(0.66f, 0.1f, 0.08f, 0).Add(Ring(0.64f, 0.1f, 0).Move(0, 0.06f, 0)).Gold().Move(0, -0.76f, 0))
            .Add(Ring(0.15f, 0.075f, 0).Turn(90, 0, 0).Gold().Move(0.78f, -0.58f, 0))
            .Move(-0.1f, 0.07f, 0).Scale(0.92f);

    static Clay Cup()
    {
        const uint mug = 0xFF8A2A;
        // The hollow has radius 0.5 and a floor at y 0.26. The cocoa is slightly wider, 0.52, so
        // that it runs into the wall without a gap, and its surface at 0.52 stays below the rim at
        // 0.6. The handle's arc goes past a half circle to 110 degrees, which puts its ends at x
        // 0.55, inside the wall.
        return Cylinder(0.62f, 0.6f, 0.14f, mug).Paint(White, p => MathF.Abs(p.Y + 0.06f) < 0.16f + 0.06f * MathF.Sin(Angle(p) * 8))
            .Cut(Cylinder(0.5f, 0.3f, 0.04f, mug).Move(0, 0.56f, 0))
            .Add(Cylinder(0.52f, 0.1f, 0, 0x7A4424).Move(0, 0.42f, 0)) // cocoa with two marshmallows
            .Add(Box(0.16f, 0.12f, 0.16f, 0.07f, White).Turn(10, 30, 0).Move(-0.16f, 0.56f, 0.16f))
            .Add(Box(0.15f, 0.11f, 0.15f, 0.07f, 0xFFC0DC).Turn(0, 60, 10).Move(0.16f, 0.56f, -0.1f))
            .Add(Arc(0.26f, 0.11f, -110, 110, mug).Move(0.64f, 0.02f, 0))
            .Move(-0.12f, -0.02f, 0).Scale(1.1f);
    }

    /// <summary>
    /// The white ring covers the line where the red grip meets the wood. The head is put together
    /// inside one Add, so that its claws blend with the head but not with the handle, and
    /// ShadeByDirection leaves the handle's colours alone.
    /// </summary>
    static Clay Hammer() =>
        Rod(new(0, -0.8f, 0), new(0, 0.5f, 0), 0.2f, 0.17f, Wood).Paint(Red, p => p.Y < -0.3f)
            .Add(Ring(0.17f, 0.08f, White).Move(0, -0.28f, 0))
            .Add(Cylinder(0.32f, 0.17f, 0.08f, 0).Turn(0, 0, 90).Move(-0.56f, 0.54f, 0) // striking face
                .Add(Rod(new(-0.46f, 0.54f, 0), new(0.1f, 0.54f, 0), 0.22f, 0.26f, 0))
                .Blend(Rod(new(0.12f, 0.56f, 0.06f), new(0.66f, 0.3f, 0.2f), 0.2f, 0.11f, 0), 0.05f) // claw with two prongs
                .Blend(Rod(new(0.12f, 0.56f, -0.06f), new(0.66f, 0.3f, -0.2f), 0.2f, 0.11f, 0), 0.05f)
                .ShadeByDirection(0x5A6CA0, 0x9CB0DC, White))
            .Turn(0, 0, -24).Move(0.15f, -0.05f, 0).Scale(0.96f);

    static Clay Hat()
    {
        const uint felt = 0x2EAE52;
        // The brim is a disc whose middle height is -0.3 + 0.18 * x * x, so at x 0.86 it has risen
        // by 0.13 while front and back stay level. The hatband's radius of 0.57 is larger than the
        // crown's 0.54, which keeps it visible. The buckle is cut through before it is gilded and
        // moved.
        return Cone(0.54f, 0.46f, 0.42f, 0.1f, felt).Move(0, 0.2f, 0)
            .Cut(Ellipsoid(0.3f, 0.1f, 0.2f, felt).Move(0, 0.64f, 0), 0.1f) // dent in the crown
            .Add(Cylinder(0.57f, 0.14f, 0.03f, Navy).Move(0, -0.08f, 0))
            // Brim, curved up at its sides
            .Add(Solid(felt, p => new Vector2(MathF.Max(Radius(p) - 0.86f, 0), p.Y + 0.3f - 0.18f * p.X * p.X).Length() - 0.1f, distanceScale: 0.8f))
            .Add(Box(0.2f, 0.19f, 0.08f, 0.04f, 0).Cut(Box(0.1f, 0.09f, 1, 0.01f, Navy)).Gold().Move(0, -0.08f, 0.55f)) // buckle of the hatband
            .Add(Ellipsoid(0.1f, 0.4f, 0.14f, Red).Turn(0, 0, -24).Move(0.56f, 0.24f, 0.1f)) // feather
            .Move(0, 0.09f, 0).Scale(0.98f);
    }

    /// <summary>
    /// RepeatAround turns copies about the vertical axis, so one bar modelled at x 0.46 becomes
    /// four, just outside the glass of radius 0.44. Base and roof overlap the ends of the glass and
    /// hold the lantern together.
    /// </summary>
    static Clay Lantern() =>
        Cylinder(0.44f, 0.42f, 0.06f, 0xFFE68A).Paint(0xFFB83A, p => MathF.Abs(p.Y) > 0.26f)
            .Add(Rod(new(0.46f, -0.42f, 0), new(0.46f, 0.42f, 0), 0.07f, 0.07f, 0xD83A2E).RepeatAround(4))
            .Add(Cylinder(0.6f, 0.13f, 0.07f, 0xF5533A).Move(0, -0.54f, 0))
            .Add(Cone(0.62f, 0.3f, 0.17f, 0.06f, 0xF5533A).Move(0, 0.54f, 0))
            .Add(Cylinder(0.22f, 0.1f, 0.05f, 0xF5533A).Move(0, 0.74f, 0))
            .Add(Ring(0.2f, 0.06f, Navy).Turn(90, 0, 0).Move(0, 0.92f, 0))
            .Move(0, -0.16f, 0).Scale(0.98f);

    /// <summary>
    /// The wavy paint line is given in the bristles' own coordinates, before they move down, so it
    /// ends up around y -0.5. The hole is no cut but a dark ball, stretched along z to 0.22 so that
    /// it shows through both sides of the handle, which is about 0.16 deep there.
    /// </summary>
    static Clay Paintbrush() =>
        // Bristles, dipped in paint
        Box(0.46f, 0.34f, 0.22f, 0.07f, 0xF8DFA8).Paint(0xFF3D9A, p => p.Y < 0.06f + 0.08f * MathF.Sin(p.X * 11 + p.Z * 6)).Move(0, -0.56f, 0)
            .Add(Box(0.5f, 0.15f, 0.26f, 0.05f, 0).Steel().Move(0, -0.18f, 0)) // metal band
            .Add(Rod(new(0, -0.02f, 0), new(0, 0.72f, 0), 0.32f, 0.2f, 0x7A4CF5).Stretch(1, 1, 0.75f))
            .Add(Ball(0.09f, 0x4A24A8).Stretch(1, 1, 2.4f).Move(0, 0.66f, 0)) // hole to hang it up by
            .Turn(0, 0, 24);

    /// <summary>
    /// The factors 0.5 and 0.866 are the cosine and sine of 60 degrees, so the largest of the three
    /// values measures the distance to the nearest pair of sides. The column has no ends until the
    /// cylinder trims it to 0.46 up and down; its radius of 0.4 clears the corners at 0.35, so the
    /// sides stay flat.
    /// </summary>
    static Clay Pencil() =>
        // A column with six sides
        Solid(Yellow, p => MathF.Max(MathF.Max(MathF.Abs(p.X), MathF.Abs(p.X * 0.5f + p.Z * 0.866f)), MathF.Abs(p.X * 0.5f - p.Z * 0.866f)) - 0.3f)
            .Paint(0xFFA21E, p => MathF.Abs(p.Z) < 0.16f)
            .Intersect(Cylinder(0.4f, 0.46f, 0, 0))
            .Add(Cone(0.05f, 0.33f, 0.24f, 0.03f, 0xFFDCA8).Paint(Navy, p => p.Y < -0.06f).Move(0, -0.7f, 0)) // sharpened end with a blue lead
            .Add(Cylinder(0.35f, 0.1f, 0.03f, 0).Steel().Move(0, 0.52f, 0))
            .Add(Rod(new(0, 0.58f, 0), new(0, 0.66f, 0), 0.32f, 0.31f, 0xFF7AA0)) // eraser
            .Turn(0, 0, 32);

    static Clay Scissors()
    {
        // One half of the scissors: a blade and its grip
        var half = Plate(0.1f, 0.03f, 0, new(-0.14f, -0.1f), new(0.14f, -0.1f), new(0.17f, 0.46f), new(0.04f, 0.84f), new(-0.13f, 0.6f))
            .Grow(0.05f).Steel()
            .Add(Rod(new(0, -0.06f, 0), new(-0.06f, -0.3f, 0), 0.15f, 0.13f, 0xFF7A1E))
            .Add(Ring(0.25f, 0.11f, 0xFF7A1E).Turn(90, 0, 0).Stretch(0.9f, 1.1f, 1.2f).Move(-0.12f, -0.62f, 0));
        // Both halves turn around the origin, where the screw sits, and then move apart along z so
        // that they cross one behind the other. The half turn about y mirrors the second one's
        // outline. This relies on Turn returning new clay and leaving half as it was.
        return half.Turn(0, 0, -26).Move(0, 0, 0.14f).Add(half.Turn(0, 180, 0).Turn(0, 0, 26).Move(0, 0, -0.14f))
            .Add(Cylinder(0.13f, 0.36f, 0.06f, Navy).Turn(90, 0, 0)) // screw
            .Move(0, 0.07f, 0);
    }

    static Clay Teapot()
    {
        const uint glaze = 0x3C7BF5;
        // Seven waves edge the blue band, whose half height varies from 0.12 to 0.28. Spout and
        // handle begin inside the belly, so no gap shows at the joints. The final Move lowers the
        // pot because lid and knob make it taller above its middle.
        return Ellipsoid(0.6f, 0.52f, 0.6f, White).Paint(glaze, p => MathF.Abs(p.Y) < 0.2f + 0.08f * MathF.Sin(Angle(p) * 7))
            .Add(Rod(new(-0.4f, -0.12f, 0), new(-0.84f, 0.36f, 0), 0.2f, 0.1f, White)) // spout
            .Add(Ring(0.09f, 0.05f, glaze).Turn(0, 0, 40).Move(-0.88f, 0.42f, 0))
            .Add(Arc(0.28f, 0.09f, -110, 110, glaze).Move(0.58f, 0.04f, 0))
            .Add(Ellipsoid(0.36f, 0.14f, 0.36f, glaze).Move(0, 0.48f, 0)).Add(Ball(0.12f, 0xFFCB2E).Move(0, 0.68f, 0)) // lid with a knob
            .Add(Cylinder(0.36f, 0.08f, 0.05f, glaze).Move(0, -0.52f, 0))
            .Move(0.03f, -0.16f, 0);
    }

    static Clay Umbrella()
    {
        const uint cloth = 0x8A4CF5, light = 0xFFB0E4;
        // The stripes change every 45 degrees. Turning the eight cutting balls by 22.5 degrees
        // puts them in the middle of the panels, so the cloth keeps its points at the ribs. The
        // box removes what is below y 0. Stretch comes before the shaft and the handle so that
        // these are not squashed. The hook's arc has its centre at x 0.17 and radius 0.17, so it
        // starts right under the shaft.
        return Ball(0.92f, cloth).Paint(light, p => MathF.Sin(Angle(p) * 4) > 0)
            .Cut(Ellipsoid(0.9f, 0.62f, 0.9f, 0x6A34C8)) // hollow below the cloth
            .Cut(Ball(0.4f, 0x6A34C8).Move(0.86f, -0.18f, 0).RepeatAround(8).Turn(0, 22.5f, 0)) // curved edge between the ribs
            .Cut(Box(2, 1, 2, 0, cloth).Move(0, -1, 0))
            .Stretch(1, 0.84f, 1)
            .Add(Rod(new(0, 0.6f, 0), new(0, -0.7f, 0), 0.08f, 0.08f, White))
            .Add(Arc(0.17f, 0.1f, 180, 360, Red).Move(0.17f, -0.72f, 0))
            .Add(Ball(0.12f, Red).Move(0, 0.82f, 0))
            .Turn(12, 0, -14);
    }

    /// <summary>
    /// Head and ring are one group, shaded together, while the grip stays red. The jaw is cut
    /// before the ring is added, and the cutter is turned by 16 degrees, which sets the opening at
    /// an angle to the handle.
    /// </summary>
    static Clay Wrench() =>
        Rod(new(0, -0.12f, 0), new(0, 0.14f, 0), 0.22f, 0.22f, Red)
            .Add(Cylinder(0.46f, 0.22f, 0.09f, 0).Turn(90, 0, 0).Move(0, 0.5f, 0)
                .Cut(Box(0.19f, 0.44f, 1, 0.04f, 0).Turn(0, 0, -16).Move(0.12f, 0.9f, 0), 0.06f) // jaw
                .Add(Ring(0.27f, 0.16f, 0).Turn(90, 0, 0).Stretch(1, 1, 1.3f).Move(0, -0.56f, 0)) // ring at the other end
                .ShadeByDirection(0x2E6CD8, 0x6CB0FF, 0xE0F4FF))
            .Turn(0, 0, 34);
}
