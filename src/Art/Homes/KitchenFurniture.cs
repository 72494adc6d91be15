/*
 * Models the walls, furniture and small things of a kitchen by combining simple solids. The table
 * pairs a name with a recipe, a radius and mostly a centre height, and the recipes are functions
 * that return a finished Clay without changing any shared state. Things that stand are built
 * upwards from height 0 with their front towards positive Z, and box sizes are half sizes. The
 * order within a chain matters: Paint colours only what has been added before it, and its function
 * gets positions as they are at that point, before any later Move or Turn.
 */
using static Tumbletray.Engine.Clay;

namespace Tumbletray.Art;

/// <summary>The walls and furniture of Grandma's kitchen.</summary>
static class KitchenFurniture
{
    /// <summary>
    /// Colours are 0xRRGGBB. They are shared between recipes, so a new Mint, for example, changes
    /// the sink, the cupboard and the wall cupboard together.
    /// </summary>
    const uint Mint = 0x63C4A6, Wood = 0xD8945A, Red = 0xE8453C, White = 0xFFFFFF, Dark = 0x4A3A44, Blue = 0x4A90E2;

    /// <summary>The recipes, each with the thing's radius and the height of its centre.</summary>
    public static readonly Dictionary<string, SceneryPiece> All = new()
    {
        ["tilewall"] = new(Wall, Radius: 1.3f, CentreHeight: 1.24f),
        ["kitchenwindow"] = new(() => SharedFurniture.Window(0x4FB08C, GardenView), 0.92f),
        ["eaves"] = new(Eaves, 0.62f),
        ["chimney"] = new(Chimney, 0.62f, 0.5f),
        ["lemons"] = new(() => Parts.Repeat(6, i =>
                Ellipsoid(0.07f, 0.09f, 0.07f, 0xFFDC32).Move(0.34f * MathF.Cos(i * 2.2f), 0.1f * (i % 3) - 0.1f, 0.34f * MathF.Sin(i * 2.2f))),
            0.5f),
        ["sink"] = new(Sink, 0.88f, 0.62f),
        ["cupboard"] = new(() => Cabinet(0.5f, Mint, Wood), 0.8f, 0.42f),
        ["wallcupboard"] = new(WallCupboard, 0.62f),
        ["range"] = new(Stove, 0.84f, 0.54f),
        ["stovepipe"] = new(() => Rod(new(0, 0, 0), new(0, 1.46f, 0), 0.075f, 0.075f, Dark)
                .Add(Ring(0.08f, 0.025f, 0x6A5A64).Move(0, 0.6f, 0))
                .Add(Cylinder(0.11f, 0.03f, 0.02f, 0x6A5A64).Move(0, 1.46f, 0)),
            0.86f, 0.74f),
        ["jarshelf"] = new(JarShelf, 0.74f, 0.12f),
        ["fridge"] = new(Fridge, 0.92f, 0.76f),
        ["worktable"] = new(WorkTable, 0.94f, 0.42f),
        ["baking"] = new(Baking, 0.44f, 0.08f),
        ["kettle"] = new(Kettle, 0.26f, 0.13f),
        ["ladderchair"] = new(() => Chair(0xE8643C, 0xFFD98A, isRound: false), 0.56f, 0.44f),
        ["roundchair"] = new(() => Chair(0x4A90E2, White, isRound: true), 0.56f, 0.44f),
        ["stool"] = new(() => Stool(Wood, 0xFFC83D), 0.36f, 0.24f),
        ["greenstool"] = new(() => Stool(White, 0x8BC34A), 0.36f, 0.24f),
        ["herbs"] = new(Herbs, 0.44f, 0.13f),
        ["grandcake"] = new(Cake, 0.42f, 0.3f),
    };

    /// <summary>Tiles below, butter-yellow wallpaper above.</summary>
    static Clay Wall() =>
        SharedFurniture.Bar(1.2f, 0.06f, 0, 0xFFE396).Move(0, 1.2f, -0.06f)
            .Paint(0xFFD66E, p => p.Y > 1.1f && MathF.Abs(p.X) < 0.035f)
            .Paint((p, old) =>
            {
                // Keeps what the earlier Paint gave, so that the wallpaper and its stripe survive
                // above the tiles. The rail at 1.03 hides this edge.
                if (p.Y > 1.02f) return old;
                // The distances from the middle of the tile, which is 0.25 wide and high
                float x = MathF.Abs(MathF.Abs(p.X) - 0.125f);
                // Floor wraps the height into one tile: 0.3 becomes 0.05, which is 0.075 from the
                // middle. The line for x does not wrap. It only folds two tiles around X = 0,
                // which is enough as long as the strip is no wider than 0.5.
                float y = MathF.Abs(p.Y - 0.25f * MathF.Floor(p.Y / 0.25f) - 0.125f);
                // The sum of both distances is constant along a slanted line, which gives a square
                // standing on its corner, 0.14 from tip to tip.
                bool isDiamond = x + y < 0.07f;
                if (isDiamond) return Colour(Blue);
                // The larger distance reaches 0.125 at the tile's edge, so 0.013 of each tile
                // belongs to the joint, and two neighbours make a joint of 0.026.
                bool isJoint = MathF.Max(x, y) > 0.112f;
                return Colour(isJoint ? 0xCBDDEA : White);
            })
            .Add(SharedFurniture.Bar(0.035f, 0.05f, 0.02f, Blue).Move(0, 1.03f, 0)) // rail
            .Add(SharedFurniture.Bar(0.05f, 0.05f, 0.02f, White).Move(0, 0.05f, 0)) // skirting
            .Add(SharedFurniture.Bar(0.05f, 0.1f, 0.03f, Wood).Move(0, 2.42f, -0.05f)) // moulding
            .AsStrip();

    /// <summary>A strip of the roof, which begins behind the wall.</summary>
    static Clay Eaves()
    {
        // The rod rises 0.32 over a depth of 0.54, a slope of about 31 degrees. The board below is
        // turned by 30 degrees to lie along it, so change both together.
        var tile = Rod(new(0, 0.02f, 0.12f), new(0, 0.34f, -0.42f), 0.085f, 0.085f, 0xE0623C);
        // Y - Z grows along the slope, so the sine gives bands across the tiles. The board is
        // added after Paint and stays plain.
        return tile.Move(0.125f, 0, 0).Add(tile.Move(-0.125f, 0, 0)).Paint(0xF07C4C, p => MathF.Sin((p.Y - p.Z) * 15) > 0.2f)
            .Add(Box(0.25f, 0.02f, 0.34f, 0.01f, 0xB84A34).Turn(30, 0, 0).Move(0, 0.13f, -0.16f));
    }

    /// <summary>
    /// The sine of the height repeats after 2π / 42, about 0.15, which is the course height used in
    /// Floor; the two must stay equal. Each course shifts the upright joints by 1.6 radians, about
    /// a quarter of their period. X + Z lets them appear on the front and on the sides alike.
    /// </summary>
    static Clay Chimney() => Box(0.2f, 0.46f, 0.2f, 0.02f, 0xC86A50).Move(0, 0.46f, 0)
        // Joints between the bricks
        .Paint(0xE0907A, p => MathF.Sin(p.Y * 42) > 0.82f || MathF.Sin((p.X + p.Z) * 22 + MathF.Floor(p.Y / 0.15f) * 1.6f) > 0.94f)
        .Add(Box(0.24f, 0.05f, 0.24f, 0.02f, 0xF2DCC0).Move(0, 0.94f, 0));

    /// <summary>The view through the window: rows of vegetables under a high sun.</summary>
    static Vector3 GardenView(float x, float y)
    {
        // The tests go from the bottom upwards, and each relies on the ones before it having
        // returned: the hedge's test alone would also cover the vegetables.
        if (y < -0.1f)
        {
            // Rows and earth alternate in bands of π / 34, about 0.09. At y = -0.15 the sine is
            // 0.93, a row; at -0.2 it is -0.49, earth.
            bool isRow = MathF.Sin(y * 34) > 0;
            if (!isRow) return Colour(0x9A6A42); // earth
            // The sine exceeds 0.5 for a third of its period, so there is less orange than green.
            // Without the u suffixes the expression would be an int, which does not convert
            // implicitly to uint.
            return Colour(MathF.Sin(x * 26) > 0.5f ? 0xFF8A3Du : 0x6CC24Au);
        }
        // The absolute sine makes round bumps, with the hedge's top between 0.06 and 0.11.
        if (y < 0.06f + 0.05f * MathF.Abs(MathF.Sin(x * 9))) return Colour(0x57A848); // a hedge
        // The sun and the sky
        return (x + 0.5f) * (x + 0.5f) * 1.5f + (y - 0.6f) * (y - 0.6f) < 0.05f
            ? Colour(0xFFF6B0)
            : Vector3.Lerp(Colour(0xFFF3CF), Colour(0x8FD8FF), Math.Clamp(y, 0, 1));
    }

    /// <summary>A cabinet with two doors and a worktop, 0.87 high.</summary>
    public static Clay Cabinet(float halfWidth, uint front, uint top)
    {
        // For a half width of 0.5 this is 0.2, and the door, centred at 0.25, reaches from 0.05 to
        // 0.45. The inner edge is at 0.05 for any width, which is why the knobs can stay at 0.075.
        // The half width must be above 0.1, or the door has no size left.
        float doorHalfWidth = halfWidth / 2 - 0.05f;
        // Divided by the door's half sizes, the larger value is 1 at the door's edge, so the panel
        // takes the inner 72 percent in both directions. It expects positions relative to the
        // door's middle, so the door must be painted before it is moved.
        bool IsPanel(Vector3 p) => MathF.Max(MathF.Abs(p.X) / doorHalfWidth, MathF.Abs(p.Y) / 0.28f) < 0.72f;
        // Mixing the front colour with 28 percent white keeps the panel matching whatever colour
        // is passed.
        var door = Box(doorHalfWidth, 0.28f, 0.025f, 0.02f, front).Paint((p, old) => IsPanel(p) ? Vector3.Lerp(old, Vector3.One, 0.28f) : old);
        return Box(halfWidth, 0.37f, 0.27f, 0.03f, front).Move(0, 0.44f, 0)
            .Add(door.Move(halfWidth / 2, 0.45f, 0.275f).MirrorX())
            .Add(Ball(0.032f, 0xFFD76A).Move(0.075f, 0.56f, 0.32f).MirrorX()) // knobs
            .Add(Box(halfWidth - 0.03f, 0.05f, 0.23f, 0.01f, Dark).Move(0, 0.05f, 0)) // plinth
            .Add(Box(halfWidth + 0.03f, 0.035f, 0.32f, 0.02f, top).Move(0, 0.84f, 0.01f));
    }

    /// <summary>
    /// Cut must follow the basin's Add and work on the whole cabinet, since the worktop reaches up
    /// to 0.875 and would otherwise fill part of the basin. The cut goes down to 0.84, which leaves
    /// 0.05 of the basin as its floor.
    /// </summary>
    static Clay Sink() =>
        Cabinet(0.48f, Mint, Wood)
            .Add(Box(0.32f, 0.06f, 0.24f, 0.04f, White).Move(0, 0.85f, 0.03f))
            .Cut(Box(0.26f, 0.1f, 0.18f, 0.05f, 0xD8ECF4).Move(0, 0.94f, 0.04f))
            // The tap, with handles for hot and cold water
            .Add(Tube(0xC4CEDC, 0.03f, new(0, 0.88f, -0.22f), new(0, 1.14f, -0.22f), new(0, 1.2f, -0.14f), new(0, 1.18f, -0.03f), new(0, 1.12f, 0)))
            .Add(Ball(0.035f, Red).Move(-0.1f, 0.93f, -0.22f))
            .Add(Ball(0.035f, Blue).Move(0.1f, 0.93f, -0.22f))
            // A plate
            .Add(Cylinder(0.13f, 0.012f, 0.01f, White).Paint(Blue, p => Parts.Radius(p) > 0.1f).Turn(70, 0, 8).Move(0.4f, 0.98f, -0.1f));

    /// <summary>
    /// Built around the middle of its body instead of up from the floor, and its entry in the table
    /// names no centre height.
    /// </summary>
    static Clay WallCupboard() =>
        Box(0.46f, 0.3f, 0.15f, 0.03f, Mint)
            .Add(Box(0.18f, 0.23f, 0.02f, 0.02f, 0x9BE0C8).Move(0.22f, 0, 0.155f).MirrorX())
            .Add(Ball(0.028f, 0xFFD76A).Move(0.06f, -0.1f, 0.19f).MirrorX())
            .Add(Box(0.5f, 0.035f, 0.18f, 0.02f, Wood).Move(0, 0.32f, 0));

    /// <summary>A red enamel stove with a fire behind its window.</summary>
    static Clay Stove()
    {
        // Already turned to the front and lifted into place at X = 0, so that a sideways move and
        // a mirroring are enough to make two pairs, at 0.12 and 0.3.
        var knob = Cylinder(0.032f, 0.025f, 0.01f, 0xFFE9C0).Turn(90, 0, 0).Move(0, 0.75f, 0.31f);
        // The layers on the front stick out step by step, the body to 0.29, the door to 0.32 and
        // the window to 0.335. With equal depths the inner ones would not show.
        return Box(0.44f, 0.37f, 0.29f, 0.05f, Red).Move(0, 0.47f, 0)
            .Add(Box(0.33f, 0.2f, 0.03f, 0.04f, 0xC2302E).Move(0, 0.42f, 0.29f)) // door
            // The window with the fire
            .Add(Box(0.22f, 0.1f, 0.035f, 0.03f, 0xFFB13D).Paint(0xFF7A2E, p => p.Y < -0.03f + 0.03f * MathF.Sin(p.X * 50)).Move(0, 0.4f, 0.3f))
            .Add(Rod(new(-0.28f, 0.6f, 0.35f), new(0.28f, 0.6f, 0.35f), 0.022f, 0.022f, 0xE4E8F0)) // handle
            .Add(knob.Move(0.12f, 0, 0).MirrorX())
            .Add(knob.Move(0.3f, 0, 0).MirrorX())
            .Add(Box(0.46f, 0.03f, 0.31f, 0.02f, Dark).Move(0, 0.86f, 0))
            .Add(Cylinder(0.12f, 0.015f, 0.01f, 0x8A7A84).Move(0.21f, 0.89f, 0.03f).MirrorX()) // hotplates
            .Add(Box(0.44f, 0.1f, 0.03f, 0.02f, Red).Move(0, 0.97f, -0.27f)) // splashback
            .Add(Ball(0.05f, Dark).Move(0.36f, 0.06f, 0.2f).MirrorX()); // feet
    }

    static Clay JarShelf()
    {
        // One colour per jar. The loop below indexes this array, so its count must not exceed the
        // array's length.
        uint[] fillings = [0xE8A23C, 0xD84A3C, 0x8BC34A, 0xF7E3B0, 0x8A5A3C];
        var shelf = Box(0.62f, 0.03f, 0.14f, 0.015f, Wood)
            .Add(Box(0.03f, 0.09f, 0.1f, 0.02f, Wood).Move(0.48f, -0.07f, -0.03f).MirrorX());
        for (int i = 0; i < 5; i++)
        {
            // The product is taken modulo 4 in whole numbers first, giving 0, 3, 2, 1, 0 and so
            // half heights from 0.1 to 0.166. Being declared inside the loop, the variable is a
            // separate one for each jar's paint function that captures it.
            float halfHeight = 0.1f + i * 3 % 4 * 0.022f; // four heights, in an order that looks random
            uint filling = fillings[i];
            // Heights count from the jar's middle here, so a limit of 0.35 half heights fills
            // about two thirds of the jar.
            var jar = Cylinder(0.082f, halfHeight, 0.03f, 0xEAF6FA).Paint(filling, p => p.Y < halfHeight * 0.35f)
                .Add(Cylinder(0.07f, 0.025f, 0.012f, i % 2 == 0 ? Red : Blue).Move(0, halfHeight + 0.02f, 0));
            // Adding the half height puts the jar's bottom at 0.03, the top of the board, however
            // tall it is. The five jars spread evenly from -0.46 to 0.46.
            shelf = shelf.Add(jar.Move(-0.46f + i * 0.23f, halfHeight + 0.03f, 0));
        }
        return shelf;
    }

    /// <summary>
    /// Painted after the move, so the gap's height of 1.06 counts from the floor. The handles end
    /// at 0.98 below it and begin at 1.14 above it; they have to move along with the gap. The test
    /// of Z keeps the line off the back.
    /// </summary>
    static Clay Fridge() =>
        Box(0.36f, 0.7f, 0.31f, 0.12f, 0xFF9FAE).Move(0, 0.78f, 0)
            .Paint(0xD8707F, p => p.Z > 0.1f && MathF.Abs(p.Y - 1.06f) < 0.016f) // the gap between the doors
            // The handles
            .Add(Rod(new(-0.26f, 1.14f, 0.34f), new(-0.26f, 1.3f, 0.34f), 0.026f, 0.026f, 0xEEF2F8))
            .Add(Rod(new(-0.26f, 0.74f, 0.34f), new(-0.26f, 0.98f, 0.34f), 0.026f, 0.026f, 0xEEF2F8))
            // A note and two magnets
            .Add(Box(0.09f, 0.07f, 0.012f, 0.005f, White).Turn(0, 0, -8).Move(0.08f, 0.86f, 0.31f))
            .Add(Ball(0.026f, 0xFFD23A).Move(0.08f, 0.92f, 0.325f))
            .Add(Parts.Star(0x6CC8F0).Scale(0.05f).Move(0.12f, 1.26f, 0.315f))
            .Add(Ball(0.05f, Dark).Move(0.24f, 0.05f, 0.2f).MirrorX())
            .Add(Ball(0.05f, Dark).Move(0.24f, 0.05f, -0.2f).MirrorX());

    /// <summary>
    /// The marble is painted before the slab is lifted. The inner sine bends the veins by up to
    /// 0.16 sideways, and the small limit leaves only thin lines where the outer sine crosses zero.
    /// </summary>
    static Clay WorkTable() =>
        Box(0.58f, 0.3f, 0.3f, 0.03f, 0x3F9F8A).Move(0, 0.42f, 0)
            // Small drawers with knobs, and larger ones below them
            .Add(Box(0.24f, 0.1f, 0.025f, 0.02f, 0x7CCDB4).Move(0.28f, 0.56f, 0.3f).MirrorX())
            .Add(Ball(0.03f, 0xFFD76A).Move(0.28f, 0.56f, 0.34f).MirrorX())
            .Add(Box(0.24f, 0.13f, 0.025f, 0.02f, 0x7CCDB4).Move(0.28f, 0.3f, 0.3f).MirrorX())
            .Add(Box(0.72f, 0.05f, 0.42f, 0.035f, 0xFFF8F0)
                // Veins of marble
                .Paint(0xE6DCE4, p => MathF.Abs(MathF.Sin(p.X * 5 + MathF.Sin(p.Z * 9) * 0.8f)) < 0.06f).Move(0, 0.77f, 0))
            .Add(Box(0.5f, 0.06f, 0.24f, 0.02f, Dark).Move(0, 0.06f, 0));

    /// <summary>Flour, a bowl and a rolling pin.</summary>
    static Clay Baking() =>
        Cone(0.07f, 0.15f, 0.07f, 0.02f, Blue).Paint(White, p => MathF.Abs(p.Y - 0.02f) < 0.02f)
            .Add(Ellipsoid(0.12f, 0.05f, 0.12f, 0xFFF3D0).Move(0, 0.06f, 0))
            .Add(Rod(new(0.02f, 0.05f, 0), new(0.14f, 0.24f, -0.06f), 0.018f, 0.018f, Wood)) // spoon
            .Move(-0.2f, 0.07f, -0.04f)
            // The rolling pin
            .Add(Rod(new(0.02f, 0.05f, 0.16f), new(0.26f, 0.05f, 0.04f), 0.045f, 0.045f, 0xE8B06A))
            .Add(Rod(new(-0.05f, 0.05f, 0.195f), new(0.33f, 0.05f, 0.005f), 0.02f, 0.02f, Red))
            .Add(Ellipsoid(0.16f, 0.025f, 0.1f, White).Move(0.16f, 0.01f, 0.12f)); // flour

    /// <summary>
    /// The white band is painted before the spout is added, because the spout begins at the band's
    /// height and would get a white patch.
    /// </summary>
    static Clay Kettle() =>
        Ellipsoid(0.14f, 0.12f, 0.14f, Blue).Move(0, 0.11f, 0)
            .Paint(White, p => MathF.Abs(p.Y - 0.09f) < 0.02f)
            .Add(Rod(new(0.1f, 0.1f, 0), new(0.2f, 0.2f, 0), 0.035f, 0.02f, Blue)) // spout
            .Add(Parts.Arc(0.11f, 0.018f, 15, 165, Dark).Move(0, 0.2f, 0))
            .Add(Ball(0.028f, 0xFFD76A).Move(0, 0.24f, 0));

    /// <summary>A chair. Round ones have a hoop as their back.</summary>
    static Clay Chair(uint wood, uint seat, bool isRound)
    {
        // The front leg on the right, splayed outwards. Mirroring gives the front pair, and half a
        // turn about the upright axis gives the back pair.
        var leg = Rod(new(0.17f, 0.4f, 0.16f), new(0.21f, 0.03f, 0.2f), 0.034f, 0.028f, wood);
        // Both seats have the same thickness and height, so the same legs fit either.
        var chair = (isRound ? Cylinder(0.24f, 0.04f, 0.03f, seat) : Box(0.23f, 0.04f, 0.22f, 0.03f, seat)).Move(0, 0.43f, 0)
            .Add(leg.MirrorX())
            .Add(leg.Turn(0, 180, 0).MirrorX());
        // The hoop's ends, at X = 0.2 and height 0.62, are where the upright rods stop. A new
        // radius or height must be given to both.
        return isRound
            ? chair
                .Add(Parts.Arc(0.2f, 0.03f, 0, 180, wood).Move(0, 0.62f, -0.2f))
                .Add(Rod(new(0.2f, 0.44f, -0.19f), new(0.2f, 0.62f, -0.2f), 0.03f, 0.03f, wood).MirrorX())
                .Add(Rod(new(0, 0.44f, -0.2f), new(0, 0.8f, -0.2f), 0.022f, 0.022f, wood))
            : chair
                .Add(Rod(new(0.19f, 0.42f, -0.2f), new(0.19f, 0.88f, -0.25f), 0.032f, 0.032f, wood).MirrorX())
                .Add(Box(0.18f, 0.04f, 0.02f, 0.015f, wood).Move(0, 0.8f, -0.24f))
                .Add(Box(0.18f, 0.035f, 0.02f, 0.015f, wood).Move(0, 0.64f, -0.225f));
    }

    /// <summary>
    /// At the ring's height of 0.18 the slanted legs are about 0.14 from the axis, so a ring of
    /// radius 0.13 runs through them and looks joined.
    /// </summary>
    public static Clay Stool(uint legs, uint seat) =>
        Cylinder(0.18f, 0.045f, 0.035f, seat).Move(0, 0.42f, 0)
            .Add(Rod(new(0.1f, 0.38f, 0), new(0.17f, 0.03f, 0), 0.03f, 0.026f, legs).RepeatAround(3))
            .Add(Ring(0.13f, 0.018f, legs).Move(0, 0.18f, 0));

    static Clay Herbs()
    {
        // One green per pot, so the array needs as many entries as there are repeats below.
        uint[] greens = [0x4CAF50, 0x8BC34A, 0x2E9E6B];
        return Parts.Repeat(3, i =>
        {
            var leaves = Ball(0.09f, greens[i]).Scatter(SphereDirections(14), _ => Ellipsoid(0.035f, 0.05f, 0.015f, greens[i]).Turn(30, 0, 0), spin: 40);
            // The offset of i * 0.25 - 0.25 puts the pots at -0.25, 0 and 0.25, centred on the
            // origin, with the white one in the middle.
            return Cone(0.065f, 0.09f, 0.07f, 0.02f, i == 1 ? White : 0xD8704A).Move(0, 0.07f, 0)
                .Add(leaves.Move(0, 0.21f, 0))
                .Move(i * 0.25f - 0.25f, 0, 0);
        });
    }

    /// <summary>
    /// The waves of icing multiply the angle by whole numbers, 9 and 7, so that the edge meets
    /// itself after a full turn. On the lower tier the icing ends at -0.01 at the lowest, just
    /// above the pink stripe, which begins at -0.025.
    /// </summary>
    static Clay Cake()
    {
        // Lies at the origin, so that its move sets the radius of the circle. At 0.19 the berries
        // fit on the ledge between the upper tier's radius of 0.15 and the lower one's of 0.23.
        var berry = Ball(0.035f, 0xF0384A);
        // The stand
        return Cylinder(0.28f, 0.015f, 0.01f, White).Move(0, 0.12f, 0)
            .Add(Cone(0.12f, 0.03f, 0.05f, 0.01f, White).Move(0, 0.05f, 0))
            .Add(Cylinder(0.23f, 0.09f, 0.03f, 0xFFD9A0)
                .Paint(0xFFFFFF, p => p.Y > 0.02f + 0.03f * MathF.Sin(Parts.Angle(p) * 9)) // icing
                .Paint(0xF0607A, p => MathF.Abs(p.Y + 0.04f) < 0.015f).Move(0, 0.22f, 0))
            .Add(Cylinder(0.15f, 0.07f, 0.03f, 0xFFB3C6).Paint(White, p => p.Y > 0.01f + 0.025f * MathF.Sin(Parts.Angle(p) * 7)).Move(0, 0.37f, 0))
            .Add(berry.Move(0.19f, 0.33f, 0).RepeatAround(9))
            .Add(berry.Move(0.09f, 0.46f, 0).RepeatAround(5))
            // A candle
            .Add(Rod(new(0, 0.44f, 0), new(0, 0.56f, 0), 0.018f, 0.018f, 0x6CC8F0))
            .Add(Ellipsoid(0.02f, 0.035f, 0.02f, 0xFFC83D).Move(0, 0.6f, 0));
    }
}
