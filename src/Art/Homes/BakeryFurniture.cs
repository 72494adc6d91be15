/*
 * Builds the clay models for a bakery: its walls, street, furniture, bread and animal customers.
 * The table at the top maps each name to a recipe, given as a method or lambda, along with
 * hand-written bounds for the result. A recipe chains shapes together, and the order within the
 * chain matters: Paint colours the clay assembled so far, in the coordinates it has at that point,
 * and parts added later keep their own colours. Wall pieces end with AsStrip, and the patterns on
 * walls, street and window are computed from the position of each point.
 */
using static Tumbletray.Engine.Clay;

namespace Tumbletray.Art;

/// <summary>
/// Radius and CentreHeight in the table are typed by hand and not measured from the clay, so they
/// must be adjusted when a recipe changes size. Most recipes stand on height 0, while the flue, the
/// chalkboard and the wall lamp are modelled around their own origin and must be lifted by whoever
/// places them.
/// </summary>
static class BakeryFurniture
{
    /// <summary>
    /// Several recipes share these colours, so changing one recolours more than one thing: Wood,
    /// for example, is used for firewood, worktop, shelves and sign posts.
    /// </summary>
    const uint White = 0xFFFFFF, Mint = 0x7EDCC0, DarkMint = 0x2FA58C, Wood = 0xB8743E, Honey = 0xE8B06A, Gold = 0xFFCB45, Crust = 0xD98A3A, Dark = 0x4A3038;

    /// <summary>The recipes, each with the thing's radius and the height of its centre.</summary>
    public static readonly Dictionary<string, SceneryPiece> All = new()
    {
        ["brickwall"] = new(BrickWall, Radius: 1.3f, CentreHeight: 1.24f),
        ["mintfront"] = new(MintFront, 1.3f, 1.22f),
        ["shopwindow"] = new(() => SharedFurniture.Window(White, Street, 0.74f, 0.5f), 1.16f),
        ["cobbles"] = new(Cobbles, 2.8f, -0.75f),
        ["flowerbox"] = new(FlowerBox, 0.36f, 0.1f),
        ["brickoven"] = new(BrickOven, 1.04f, 0.76f),
        ["flue"] = new(() => Box(0.17f, 0.72f, 0.17f, 0.03f, 0xC8664C).Paint(0xE8A488, p => MathF.Sin(p.Y * 40) > 0.84f)
                .Add(Box(0.21f, 0.05f, 0.21f, 0.02f, 0xF0D8C0).Move(0, 0.72f, 0)),
            0.84f),
        ["shopcounter"] = new(Counter, 1.02f, 0.44f),
        ["cakecase"] = new(CakeCase, 0.76f, 0.56f),
        ["scales"] = new(Scales, 0.3f, 0.2f),
        ["breadshelf"] = new(BreadShelf, 0.96f, 0.42f),
        ["barstool"] = new(() => KitchenFurniture.Stool(legs: 0xD8DEE8, seat: 0xF2545B)
            .Add(Ring(0.18f, 0.02f, White).Move(0, 0.42f, 0)), 0.36f, 0.24f),
        ["chalkboard"] = new(ChalkBoard, 0.68f),
        ["walllamp"] = new(WallLamp, 0.45f),
        ["bakersign"] = new(Sign, 1.02f, 0.94f),
        ["breadbasket"] = new(BreadBasket, 0.34f, 0.2f),
        ["balloons"] = new(Balloons, 0.78f, 0.66f),
        ["customerrabbit"] = Customer("rabbit", 0.34f), ["customerpanda"] = Customer("panda", 0.33f),
        ["customerfox"] = Customer("fox", 0.34f), ["customerchick"] = Customer("chick", 0.24f),
    };

    /// <summary>
    /// Makes a table entry from an animal in ClayModels.All, so the name must be a key there.
    /// </summary>
    static SceneryPiece Customer(string animal, float size)
    {
        // The model is lifted by this height, which also becomes the centre of its bounds, so both
        // stay together when the size changes. A size of 0.34 gives a height of about 0.279 and a
        // radius of about 0.354.
        float height = size * 0.82f;
        return new(() => ClayModels.All[animal].Scale(size).Move(0, height, 0), Radius: size * 1.04f, CentreHeight: height);
    }

    /// <summary>
    /// The bricks are only painted on. The moulding is added after Paint, so it gets no joints.
    /// </summary>
    static Clay BrickWall() =>
        SharedFurniture.Bar(1.2f, 0.06f, 0, 0xB8705C).Move(0, 1.2f, -0.06f).Paint((p, old) =>
            {
                // Rows are 0.15 high, counted from the floor; y is then the position within the
                // row, from 0 to 1. A point at height 0.4 is in row 2, two thirds of the way up.
                float row = MathF.Floor(p.Y / 0.15f);
                float y = p.Y / 0.15f - row;
                // Bricks are 0.25 long, and odd rows are shifted by 0.125, half a brick, so that
                // vertical joints don't line up.
                float x = (p.X + SharedFurniture.StripHalfWidth + row % 2 * 0.125f) / 0.25f;
                x -= MathF.Floor(x);
                // The two limits differ because they are fractions of different lengths: 0.14 of
                // 0.15 and 0.08 of 0.25 both give joints about 0.02 wide.
                bool isJoint = y < 0.14f || x < 0.08f;
                // Each brick has a slightly different shade.
                return isJoint ? Colour(0xD8C0B0) : old * (0.9f + 0.1f * MathF.Sin(row * 7 + MathF.Floor((p.X + 1) / 0.25f) * 3));
            })
            .Add(SharedFurniture.Bar(0.055f, 0.11f, 0.03f, 0xE8D4C0).Move(0, 2.42f, -0.05f)) // moulding
            .AsStrip();

    /// <summary>The painted and panelled front that covers the bricks.</summary>
    static Clay MintFront() =>
        SharedFurniture.Bar(1.16f, 0.03f, 0, 0xFFF3E2).Move(0, 1.18f, 0.02f).Paint(0xFFE3C8, p => p.Y > 1 && MathF.Abs(p.X) < 0.125f)
            .Add(SharedFurniture.Bar(0.46f, 0.045f, 0, Mint).Move(0, 0.46f, 0.02f)) // panels
            .Cut(Box(0.18f, 0.3f, 0.03f, 0.03f, 0xA8F0DC).Move(0, 0.48f, 0.08f), 0.01f)
            .Add(SharedFurniture.Bar(0.035f, 0.075f, 0.02f, Gold).Move(0, 0.94f, 0.02f)) // rail
            .Add(SharedFurniture.Bar(0.07f, 0.065f, 0.02f, DarkMint).Move(0, 0.07f, 0.02f)) // skirting
            .Add(SharedFurniture.Bar(0.1f, 0.06f, 0.02f, Mint).Move(0, 2.26f, 0.02f)) // moulding
            .Add(Rod(new(-SharedFurniture.StripHalfWidth, 2.14f, 0.08f), new(SharedFurniture.StripHalfWidth, 2.14f, 0.08f), 0.02f, 0.02f, Gold))
            .AsStrip();

    /// <summary>The view through the shop window: gables in the morning light.</summary>
    static Vector3 Street(float x, float y)
    {
        (float X, float Height, uint Colour)[] houses =
            [(-0.72f, 0.1f, 0xE8806C), (-0.22f, 0.3f, 0x8C7CC8), (0.3f, 0, 0xF0A860), (0.76f, 0.24f, 0x6CA8C8)];
        // The first house that contains the point wins. This matters between the last two, which
        // overlap from x = 0.51 to 0.55.
        foreach (var (centre, height, colour) in houses)
        {
            float distance = MathF.Abs(x - centre);
            // A gable roof rises at 45 degrees from the eaves to 0.25 above them in the middle.
            // The house with height 0.3 therefore has its ridge at 0.55.
            if (distance > 0.25f || y > height + (0.25f - distance)) continue;
            // The absolute values mirror one window into four: two columns beside the middle and
            // two rows, from -0.55 to -0.37 and from -0.23 to -0.05. They stay below the roof
            // because no house has a height under 0.
            bool isWindow = distance is > 0.06f and < 0.16f && MathF.Abs(MathF.Abs(y + 0.3f) - 0.16f) < 0.09f;
            if (isWindow) return Colour(0xFFE690);
            bool isRoof = y > height;
            return Colour(isRoof ? 0xB0503C : colour);
        }
        // No house was hit, so this is sky. Below 0 the clamp keeps the first colour.
        return Vector3.Lerp(Colour(0xFFE3A0), Colour(0xFF9C8C), Math.Clamp(y, 0, 1));
    }

    /// <summary>A piece of the cobbled street with its kerb.</summary>
    static Clay Cobbles() => Solid(0x7C6A78, p =>
        {
            // Runs from 0 at street level to 1 at 1.6 below it.
            float depth = Math.Clamp(-p.Y / 1.6f, 0, 1);
            // The distance from the middle, measured so that the outline is a square with round corners
            float distance = MathF.Pow(MathF.Pow(MathF.Abs(p.X), 10) + MathF.Pow(MathF.Abs(p.Z), 10), 0.1f);
            // The block narrows slowly at first and then quickly: the half width is 1.98 at the
            // top, 1.58 halfway down and 0.28 at the bottom. The 0.03 subtracted at the end pushes
            // the surface outwards, so the top lies at 0.03 and not at 0.
            float halfWidth = 1.98f - 1.2f * depth * depth * depth - 0.5f * depth;
            // 0.7 makes up for distances that the formula overestimates.
            return MathF.Max((distance - halfWidth) * 0.7f, MathF.Max(p.Y, -1.6f - p.Y)) - 0.03f;
        })
        .Paint((p, old) =>
        {
            // This covers the top face too, not just the rim.
            if (p.Y > -0.13f) return Colour(0xE4D8DC); // the kerb
            float row = MathF.Floor(p.Y / 0.2f);
            // On a side wall, the larger coordinate is the one pointing out of the wall, so the
            // other one runs along it.
            float alongSide = MathF.Abs(p.X) > MathF.Abs(p.Z) ? p.Z : p.X;
            // Rows are negative below the street, so row % 2 is 0 or -1. Shifting back by half a
            // stone staggers the joints just as well as shifting forwards.
            float x = alongSide / 0.34f + row % 2 * 0.5f;
            bool isJoint = p.Y / 0.2f - row < 0.16f || x - MathF.Floor(x) < 0.1f;
            // The factor lies between 0.81 and 1.09, so some stones are brighter than the base
            // colour.
            return isJoint ? Colour(0x5C4C5C) : old * (0.95f + 0.14f * MathF.Sin(row * 5 + MathF.Floor(x) * 3));
        });

    static Clay FlowerBox()
    {
        uint[] colours = [0xFF5F7E, 0xFFC92E, 0xFF8FC4];
        var box = Box(0.3f, 0.07f, 0.08f, 0.02f, DarkMint).Move(0, 0.07f, 0);
        for (int i = 0; i < 6; i++)
        {
            // Six plants from -0.25 to 0.25, inside the box's half width of 0.3. The flowers
            // alternate between two depths so that they don't form a straight row.
            float x = i * 0.1f - 0.25f;
            box = box.Add(Ball(0.06f, 0x5CB83C).Move(x, 0.16f, 0)).Add(Ball(0.042f, colours[i % 3]).Move(x, 0.22f, i % 2 * 0.06f - 0.01f));
        }
        return box;
    }

    /// <summary>A brick dome with a fire in it.</summary>
    static Clay BrickOven() =>
        Box(0.58f, 0.36f, 0.46f, 0.03f, 0xC8664C).Move(0, 0.36f, 0)
            // Joints between the bricks, whose rows are 0.157 high
            .Paint(0xE8A488, p => MathF.Sin(p.Y * 40) > 0.84f || MathF.Sin(p.X * 26 + MathF.Floor(p.Y / 0.157f) * 2) > 0.95f)
            .Add(Box(0.62f, 0.045f, 0.52f, 0.03f, 0xF0D8C0).Move(0, 0.74f, 0.02f))
            // The dome is the upper half of an ellipsoid.
            .Add(Ellipsoid(0.54f, 0.56f, 0.44f, 0xF0B48C).Intersect(Box(1, 0.5f, 1, 0, White).Move(0, 0.5f, 0)).Move(0, 0.76f, -0.02f))
            .Cut(Box(0.25f, 0.24f, 0.3f, 0.14f, Dark).Move(0, 0.94f, 0.42f), 0.02f) // mouth
            .Add(Parts.Arc(0.27f, 0.05f, 0, 180, 0xC8664C).Move(0, 0.96f, 0.4f))
            .Add(Ellipsoid(0.16f, 0.09f, 0.08f, 0xFF8A2E).Paint(0xFFD84A, p => p.Y < 0.03f).Move(0, 0.84f, 0.24f)) // fire
            // A recess with firewood
            .Add(Box(0.2f, 0.14f, 0.03f, 0.02f, Dark).Move(0, 0.34f, 0.46f))
            .Add(Rod(new(-0.12f, 0.28f, 0.48f), new(0.12f, 0.28f, 0.48f), 0.05f, 0.05f, Honey))
            .Add(Rod(new(-0.1f, 0.38f, 0.48f), new(0.14f, 0.38f, 0.48f), 0.045f, 0.045f, Wood));

    static Clay Counter()
    {
        // The body spans heights 0.03 to 0.77. The plinth fills the gap to the floor and the
        // worktop reaches down to 0.765, so a change of height here must be carried over to both.
        var counter = Box(0.8f, 0.37f, 0.26f, 0.06f, Mint).Move(0, 0.4f, 0);
        for (int i = 0; i < 3; i++)
        {
            float x = i * 0.5f - 0.5f;
            counter = counter
                .Add(Box(0.2f, 0.24f, 0.025f, 0.03f, 0xB8F4E4).Move(x, 0.42f, 0.26f))
                .Add(ClayModels.All["croissant"].Scale(0.1f).Move(x, 0.43f, 0.29f));
        }
        return counter
            .Add(Box(0.86f, 0.045f, 0.34f, 0.04f, Wood).Move(0, 0.81f, 0))
            .Add(Box(0.76f, 0.05f, 0.23f, 0.02f, DarkMint).Move(0, 0.05f, 0)) // plinth
            .Add(Rod(new(-0.78f, 0.72f, 0.3f), new(0.78f, 0.72f, 0.3f), 0.022f, 0.022f, Gold));
    }

    /// <summary>A showcase without glass, so that nothing hides the cakes.</summary>
    static Clay CakeCase()
    {
        var shelf = Box(0.46f, 0.025f, 0.13f, 0.015f, 0xE8FAFF);
        var showcase = Box(0.48f, 0.22f, 0.25f, 0.04f, 0xFF9AAE).Move(0, 0.24f, 0)
            .Add(Box(0.5f, 0.03f, 0.27f, 0.02f, White).Move(0, 0.47f, 0))
            .Add(shelf.Move(0, 0.78f, -0.12f))
            .Add(Box(0.5f, 0.03f, 0.05f, 0.02f, Gold).Move(0, 1.07f, -0.2f))
            .Add(Rod(new(0.46f, 0.48f, -0.2f), new(0.46f, 1.06f, -0.2f), 0.022f, 0.022f, Gold).MirrorX());
        // Both arrays need three names that are keys in ClayModels.All. The upper row sits further
        // back than the lower one, like the shelf that carries it.
        string[] lowerCakes = ["cupcake", "donut", "cupcake"], upperCakes = ["cookie", "strawberry", "donut"];
        for (int i = 0; i < 3; i++)
        {
            float x = i * 0.28f - 0.28f;
            showcase = showcase
                .Add(ClayModels.All[lowerCakes[i]].Scale(0.12f).Move(x, 0.6f, 0.08f))
                .Add(ClayModels.All[upperCakes[i]].Scale(0.105f).Move(x, 0.9f, -0.1f));
        }
        return showcase;
    }

    static Clay Scales() =>
        Box(0.13f, 0.07f, 0.1f, 0.03f, 0xF2545B).Move(0, 0.08f, 0)
            // The dial with its pointer
            .Add(Cylinder(0.055f, 0.02f, 0.01f, White).Turn(90, 0, 0).Move(0, 0.09f, 0.1f))
            .Add(Rod(new(0, 0.09f, 0.125f), new(0.03f, 0.12f, 0.125f), 0.01f, 0.01f, Dark))
            .Add(Rod(new(0, 0.14f, 0), new(0, 0.22f, 0), 0.03f, 0.03f, Gold))
            // The pan with a loaf in it
            .Add(Cone(0.06f, 0.17f, 0.03f, 0.015f, Gold).Move(0, 0.25f, 0))
            .Add(Ellipsoid(0.1f, 0.05f, 0.07f, Crust).Move(0, 0.3f, 0));

    static Clay BreadShelf()
    {
        // One board is used three times, which relies on Move and Add returning new clay and
        // leaving this one as it was.
        var shelf = Box(0.66f, 0.03f, 0.16f, 0.015f, Wood);
        var rack = shelf
            .Add(shelf.Move(0, 0.42f, 0))
            .Add(shelf.Move(0, 0.84f, 0))
            .Add(Box(0.03f, 0.46f, 0.16f, 0.02f, Wood).Move(0.66f, 0.42f, 0).MirrorX());
        // The pale cuts are limited to the upper side, and the share of p.Z makes them slant.
        // Painting comes before the loaf is moved, so each loaf has the same cuts wherever it
        // lies.
        Clay Loaf(uint crust) => Ellipsoid(0.15f, 0.09f, 0.1f, crust).Paint(0xFFE3B0, p => p.Y > 0.03f && MathF.Sin(p.X * 50 + p.Z * 20) > 0.62f);
        var baguette = Rod(new(-0.16f, 0, 0), new(0.16f, 0, 0), 0.06f, 0.06f, 0xE8A04C)
            .Paint(0xFFE3B0, p => MathF.Sin(p.X * 46 + p.Z * 30) > 0.7f).Turn(0, 12, 0);
        // The heights of loaves, baguettes and buns put their undersides 0.005 to 0.01 above their
        // boards. The loaf's is 0.11 - 0.09 = 0.02, over a board whose top is at 0.015.
        for (int i = 0; i < 4; i++) rack = rack.Add(Loaf(i % 2 == 0 ? Crust : 0xC87430).Move(i * 0.31f - 0.46f, 0.11f, 0.02f));
        for (int i = 0; i < 3; i++) rack = rack.Add(baguette.Move(i * 0.42f - 0.42f, 0.5f, 0.02f));
        // Buns
        for (int i = 0; i < 4; i++)
            rack = rack.Add(Ball(0.085f, i % 2 == 0 ? Honey : Crust).Paint(White, p => p.Y > 0.055f).Move(i * 0.3f - 0.45f, 0.95f, 0.02f));
        return rack;
    }

    static Clay ChalkBoard() => Box(0.38f, 0.48f, 0.03f, 0.02f, 0x33504C)
        .Paint((p, old) =>
        {
            // Chalk appears on the front half only.
            if (p.Z < 0) return old;
            // Five lines of chalk strokes, with gaps in them so that they look like words
            float y = (p.Y + 0.42f) / 0.13f;
            // Rows count upwards from -0.42, and the fifth ends at 0.23, which leaves room for the
            // croissant at 0.34.
            float row = MathF.Floor(y);
            bool isOnLine = row is >= 0 and < 5 && y - row is > 0.35f and < 0.62f && p.X > -0.28f && p.X < 0.28f;
            // Gaps come every 0.185 or so and take up nearly a third of that. The row shifts them,
            // so that the lines differ.
            bool isGap = MathF.Sin(p.X * 34 + row * 9) <= -0.55f;
            if (!isOnLine || isGap) return old;
            // Tested before the price, so the middle line is pink along its whole length.
            if (row == 2) return Colour(0xFFC8D4);
            bool isPrice = p.X > 0.14f;
            return Colour(isPrice ? 0xFFE690 : White);
        })
        .Add(Box(0.42f, 0.52f, 0.045f, 0.025f, Honey).Cut(Box(0.36f, 0.46f, 1, 0.01f, Honey), 0.005f))
        .Add(ClayModels.All["croissant"].Scale(0.12f).Move(0, 0.34f, 0.06f));

    static Clay WallLamp() =>
        Cylinder(0.06f, 0.02f, 0.01f, Gold).Turn(90, 0, 0)
            .Add(Tube(Gold, 0.02f, new(0, 0, 0), new(0, 0.1f, 0.08f), new(0, 0.12f, 0.18f), new(0, 0.04f, 0.24f)))
            .Add(Cone(0.15f, 0.05f, 0.07f, 0.015f, 0xF2545B).Move(0, -0.03f, 0.25f))
            .Add(Ball(0.07f, 0xFFF4B8).Move(0, -0.1f, 0.25f));

    /// <summary>The sign on the roof: Biscuit in a baker's hat.</summary>
    static Clay Sign() =>
        Cylinder(0.62f, 0.06f, 0.04f, DarkMint).Turn(90, 0, 0)
            .Add(Ring(0.6f, 0.05f, Gold).Turn(90, 0, 0).Move(0, 0, 0.04f))
            .Move(0, 0.66f, 0)
            .Add(Biscuit.HeadWithEyes().Scale(1.9f).Move(0, 0.32f, 0.1f))
            // The hat
            .Add(Cylinder(0.25f, 0.08f, 0.03f, White).Move(0, 1.07f, 0.1f))
            .Add(Ball(0.17f, White).Move(0.16f, 1.27f, 0.1f))
            .Add(Ball(0.17f, White).Move(-0.16f, 1.27f, 0.1f))
            .Add(Ball(0.19f, White).Move(0, 1.33f, 0.1f))
            .Add(Rod(new(0.36f, 0.12f, 0), new(0.36f, -0.02f, 0), 0.05f, 0.05f, Wood).MirrorX()); // posts

    static Clay BreadBasket()
    {
        // The product is positive where both sines have the same sign, which gives a chequered
        // weave.
        var basket = Cone(0.17f, 0.24f, 0.1f, 0.03f, 0xC88A4C).Paint(0xE0AC6C, p => MathF.Sin(Parts.Angle(p) * 14) * MathF.Sin(p.Y * 45) > 0).Move(0, 0.1f, 0);
        // Baguettes that stick out of the basket
        for (int i = 0; i < 4; i++)
        {
            // The lower ends are 0.05 apart and the upper ends 0.09, so the baguettes fan out.
            // Each also leans back a little.
            var lowerEnd = new Vector3(0.05f * i - 0.08f, 0.1f, 0.04f * (i % 2));
            var upperEnd = new Vector3(0.09f * i - 0.16f, 0.42f, 0.05f * (i % 2) - 0.04f);
            basket = basket.Add(Rod(lowerEnd, upperEnd, 0.045f, 0.045f, i % 2 == 0 ? Crust : 0xE8A04Cu));
        }
        return basket;
    }

    static Clay Balloons()
    {
        uint[] colours = [0xFF5F7E, 0xFFC92E, 0x4CB8F0];
        return Parts.Repeat(3, i =>
        {
            // The middle balloon hangs 0.2 higher than its neighbours, at 1.22 instead of 1.02.
            float x = i * 0.24f - 0.24f, y = 1.02f + i % 2 * 0.2f;
            // The string is added after Move because its ends are already in final coordinates:
            // from the shared origin to the knot, 0.19 below the balloon's centre.
            return Ellipsoid(0.15f, 0.18f, 0.15f, colours[i])
                .Add(Ball(0.03f, colours[i]).Move(0, -0.19f, 0))
                .Move(x, y, 0)
                .Add(Rod(new(0, 0, 0), new(x, y - 0.19f, 0), 0.012f, 0.012f, White));
        });
    }
}
