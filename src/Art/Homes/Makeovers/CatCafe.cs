/*
 * Describes the cat café as a list of steps and models the furniture for it. CatCafe passes its
 * base class the fixed surroundings and then the steps, which hold the new things and, for the
 * first six, the old things they replace. Things are placed by name through Put, and many of those
 * names are keys of the dictionary in CatCafeFurniture, so a key and its uses must be renamed
 * together. The positions in the steps also rely on the sizes in the builders: raise the bar's
 * counter, and the coffee machine no longer stands on it.
 */
using static Tumbletray.Engine.Clay;

namespace Tumbletray.Art;

/// <summary>Makeover: the cat café, a corner shop for hungry cats and their people.</summary>
public sealed class CatCafe : SquareHome
{
    /// <summary>
    /// Tints for the new and the old floorboards. They have to be static, because arguments to a
    /// base constructor cannot read instance fields.
    /// </summary>
    static readonly Colour cherry = new(0.93f, 0.66f, 0.5f), grey = new(0.62f, 0.56f, 0.58f);

    /// <summary>
    /// Some steps build on earlier ones. The coffee machine and cups are placed at y = 0.9, on the
    /// counter that "catbar" brings, so keep "coffeemachine" after it.
    /// </summary>
    public CatCafe() : base(
    [
        new Node("grounds")
        {
            // A plain Node has no OldThings, so nothing here changes with a step. The cobbles lie
            // at -0.08, below the floor.
            Children =
            [
                Put("cobbles", Point(Side / 2, -0.08f, Side / 2), tint: new(1.12f, 0.98f, 1.04f)),
                .. Walls("pawwall", "post"), Put("greycat", 3.2f, 0, 3.05f, 40),
            ],
        },
        new HomeStep("cafefloor", [.. Boards(cherry)]) { OldThings = [.. Boards(grey, isOld: true)] },
        new HomeStep("cafewindow", [Put("roundwindow", 2.2f, 1.42f, 0.05f), Put("whitecat", 2.45f, 0.98f, 0.3f, 20)])
        {
            OldThings = [Put("boardedwindow", 2.2f, 1.5f, 0.03f)],
        },
        new HomeStep("catbar",
        [
            Put("cafebar", 0.42f, 0, 1.95f, 90),
            Put("catwalk", 0.2f, 1.5f, 2.1f, 90), Put("catwalk", 0.2f, 1.95f, 1.1f, 90),
            Put("orangecat", 0.24f, 1.54f, 2.4f, 80),
        ])
        {
            OldThings = [Put("crate", 0.42f, 0, 1.6f, 84), Put("opencrate", 0.46f, 0, 2.3f, 100), Put("crate", 0.42f, 0.46f, 1.65f, 112)],
        },
        new HomeStep("beanbags", [Bag(1.55f, 2.75f, 0xF2657C), Bag(2.25f, 2.95f, 0x4FC0C8), Bag(2.7f, 2.35f, 0xFFC74A), Put("lowtable", 2.1f, 0, 2.25f)])
        {
            OldThings = [Put("brokenchair", 2.2f, 0, 2.4f, 20)],
        },
        new HomeStep("climbingtree", [Put("cattree", 0.95f, 0, 0.62f, 30), Put("greycat", 1.16f, 0.98f, 0.78f, 45)])
        {
            OldThings = [Put("dustsheet", 0.85f, 0, 0.7f, 30)],
        },
        Step("coffeemachine", Put("espresso", 0.42f, 0.9f, 1.55f, 90), Put("cafecups", 0.5f, 0.9f, 2.35f, 90)),
        Step("fishlamps",
            Put("fishlamp", 1.2f, 2.2f, 0.1f), Put("fishlamp", 3.1f, 2.2f, 0.1f), Put("fishlamp", 0.1f, 2.2f, 3.1f, 90),
            Glow(1.2f, 1.85f, 0.45f, 2.4f, 0xFFD27A), Glow(3.1f, 1.85f, 0.45f, 2.4f, 0xFFD27A), Glow(0.45f, 1.85f, 3.1f, 2.4f, 0xFFD27A)),
        Step("pawsign",
            Put("pawsign", 0, 2.46f, 0, 45),
            Put("orangecat", 3.75f, -0.06f, 1.3f, 60), Put("whitecat", 3.75f, -0.06f, 0.7f, 50),
            Put("greycat", 1, -0.06f, 3.75f, 30), Put("orangecat", 1.6f, -0.06f, 3.75f, 40)),
    ])
    {
    }

    /// <summary>
    /// Each read makes a new Scenery. Art.Sky needs its prefix, since plain Sky would mean this
    /// property inside the class.
    /// </summary>
    public override RectNode Sky => new Scenery(0xF58AB0, 0xFFEBD2, Art.Sky.Clouds(0xFFE6EE));

    /// <summary>A beanbag. Each is turned differently.</summary>
    static Node Bag(float x, float z, int colour) => Put("beanbag", Point(x, 0, z), turn: x * 70, tint: colour);
}

/// <summary>
/// Holds the café's recipes as builder functions with their sizes. CatTerrace also places the three
/// cats, so a change to them shows there too.
/// </summary>
static class CatCafeFurniture
{
    const uint White = 0xFFFFFF, Berry = 0xC8456E, Pink = 0xFFB3C8, Wood = 0xC07F4C, Honey = 0xE8B06A,
        Gold = 0xFFCB45, Dark = 0x4A3038, Rope = 0xF0DDB8;

    /// <summary>The recipes, each with the thing's radius and the height of its centre.</summary>
    public static readonly Dictionary<string, SceneryPiece> All = new()
    {
        ["pawwall"] = new(PawWall, Radius: 1.3f, CentreHeight: 1.24f),
        ["greycat"] = Cat(0xB8B4C8), ["whitecat"] = Cat(0xFFF8EE), ["orangecat"] = Cat(0xFFA552),
        ["roundwindow"] = new(RoundWindow, 1.04f),
        ["cafebar"] = new(CafeBar, 1.06f, 0.46f),
        // A shelf on which cats can walk
        ["catwalk"] = new(() => Box(0.46f, 0.035f, 0.16f, 0.03f, Honey)
                .Add(Box(0.42f, 0.02f, 0.13f, 0.015f, Pink).Move(0, 0.035f, 0)) // carpet
                .Add(Box(0.03f, 0.08f, 0.1f, 0.02f, Wood).Move(0.32f, -0.08f, -0.04f).MirrorX()), // brackets
            0.52f),
        ["beanbag"] = new(() => Ellipsoid(0.3f, 0.21f, 0.3f, White).Move(0, 0.19f, 0)
                .Blend(Ellipsoid(0.24f, 0.2f, 0.16f, White).Move(0, 0.32f, -0.14f), 0.1f),
            0.48f, 0.24f),
        ["lowtable"] = new(() => Cylinder(0.3f, 0.035f, 0.03f, Honey).Move(0, 0.3f, 0)
                .Add(Rod(new(0.12f, 0.28f, 0), new(0.2f, 0.02f, 0), 0.03f, 0.024f, Wood).RepeatAround(3))
                .Add(ClayModels.All["cupcake"].Scale(0.1f).Move(0.08f, 0.42f, 0))
                .Add(Cylinder(0.05f, 0.045f, 0.015f, White).Move(-0.1f, 0.38f, 0.06f)), // cup
            0.42f, 0.26f),
        ["cattree"] = new(CatTree, 1.14f, 0.92f),
        ["espresso"] = new(EspressoMachine, 0.52f, 0.28f),
        ["cafecups"] = new(() => Parts.Repeat(4, i => Cylinder(0.055f, 0.045f, 0.015f, i % 2 == 0 ? Pink : White)
                .Add(Cylinder(0.04f, 0.02f, 0.01f, 0x8A5A34).Move(0, 0.035f, 0)) // coffee
                .Move(i * 0.15f - 0.22f, 0.05f, i % 2 * 0.1f)),
            0.32f, 0.05f),
        ["fishlamp"] = new(FishLamp, 0.56f, -0.12f),
        ["pawsign"] = new(PawSign, 0.84f, 0.72f),
    };

    /// <summary>
    /// Fur moves 85 percent of the way to the new colour, and the remaining 15 percent keeps some
    /// of the model's own shading. The cat is scaled before it is lifted, so 0.23 is the true
    /// height of its centre and is repeated as such in the recipe.
    /// </summary>
    static SceneryPiece Cat(uint fur) => new(() => ClayModels.All["cat"]
            .Paint((_, old) => IsFur(old) ? Vector3.Lerp(old, Colour(fur), 0.85f) : old)
            .Scale(0.27f).Move(0, 0.23f, 0),
        0.3f, 0.23f);

    /// <summary>Whether this is the blue of the model's own fur, and not the black of its eyes or the pink of its nose.</summary>
    static bool IsFur(Vector3 colour) => Vector3.Distance(colour, Colour(0x8D93AA)) < 0.4f && colour.X > 0.3f;

    /// <summary>
    /// Takes a position measured from the paw's centre. Two circles give four toes, because the
    /// absolute value of x folds the left half onto the right.
    /// </summary>
    static bool IsPaw(float x, float y, float size)
    {
        // Dividing by the size lets the shape below keep fixed numbers, so size must not be 0. The
        // paw reaches 0.72 to each side, which makes one of size 0.1 about 0.14 wide.
        x /= size;
        y /= size;
        // The pad, the two inner toes and the two outer ones
        return x * x * 0.8f + (y + 0.25f) * (y + 0.25f) < 0.2f
            || new Vector2(MathF.Abs(x) - 0.2f, y - 0.5f).Length() < 0.17f
            || new Vector2(MathF.Abs(x) - 0.56f, y - 0.16f).Length() < 0.16f;
    }

    /// <summary>
    /// The paws are painted on the bare wall before the panels and rail are added, so those stay
    /// plain. Likewise the recess is cut before the rail and skirting exist. AsStrip comes last so
    /// that it applies to the whole wall.
    /// </summary>
    static Clay PawWall() =>
        SharedFurniture.Bar(1.2f, 0.06f, 0, 0xFFF0E0).Move(0, 1.2f, -0.06f)
            .Paint(Pink, p => p.Y > 0.95f && (IsPaw(p.X, p.Y - 1.28f, 0.1f) || IsPaw(p.X, p.Y - 1.9f, 0.1f)))
            .Add(SharedFurniture.Bar(0.44f, 0.03f, 0, Berry).Move(0, 0.44f, 0)) // panels
            .Cut(Box(0.16f, 0.28f, 0.05f, 0.1f, 0xE0688C).Move(0, 0.46f, 0.055f), 0.01f)
            .Add(SharedFurniture.Bar(0.035f, 0.06f, 0.02f, Gold).Move(0, 0.9f, 0)) // rail
            .Add(SharedFurniture.Bar(0.07f, 0.055f, 0.02f, White).Move(0, 0.07f, 0)) // skirting
            .Add(SharedFurniture.Bar(0.055f, 0.12f, 0.04f, White).Move(0, 2.42f, -0.06f)) // moulding
            .AsStrip();

    /// <summary>A round window, with a cushion from which a cat can look out.</summary>
    static Clay RoundWindow() =>
        Cylinder(0.6f, 0.03f, 0, 0x8FD6FF).Turn(90, 0, 0).Paint((p, _) =>
            {
                // The disc is already upright when it is painted, so p.Y is the height in the
                // view. The hill is tested first and would hide the sun if they met.
                bool isHill = p.Y < -0.2f + 0.1f * MathF.Sin(p.X * 7);
                if (isHill) return Colour(0x7CC86A);
                // A circle with a radius of about 0.12, up and to the left of the middle.
                bool isSun = (p.X + 0.2f) * (p.X + 0.2f) + (p.Y - 0.2f) * (p.Y - 0.2f) < 0.014f;
                if (isSun) return Colour(0xFF8A5C);
                // The sky blends from pale at y = -0.4 to blue at y = 0.6. Just above the hills,
                // at -0.2, it is 20 percent blue.
                return Vector3.Lerp(Colour(0xFFE9D0), Colour(0x9AD8F8), Math.Clamp(p.Y + 0.4f, 0, 1));
            })
            .Add(Ring(0.62f, 0.07f, White).Turn(90, 0, 0))
            .Add(Box(0.028f, 0.6f, 0.04f, 0.01f, White))
            .Add(Box(0.6f, 0.028f, 0.04f, 0.01f, White))
            .Add(Box(0.62f, 0.06f, 0.24f, 0.03f, Wood).Move(0, -0.56f, 0.2f)) // sill
            .Add(Box(0.54f, 0.06f, 0.2f, 0.055f, 0x6CC8D0).Move(0, -0.47f, 0.2f)); // cushion

    static Clay CafeBar()
    {
        var bar = Box(0.86f, 0.38f, 0.24f, 0.05f, 0x5CBFC0).Move(0, 0.42f, 0);
        for (int i = 0; i < 7; i++)
        {
            // Seven slats from -0.75 to 0.75, which keeps the row centred. Change the offset along
            // with the count or the spacing.
            float x = i * 0.25f - 0.75f;
            // The slats are centred on the bar's front face at z = 0.24, so half of their
            // roundness shows. An odd count puts the lighter colour at both ends.
            bar = bar.Add(Rod(new(x, 0.14f, 0.24f), new(x, 0.72f, 0.24f), 0.05f, 0.05f, i % 2 == 0 ? 0x8CDCD8u : 0x5CBFC0u));
        }
        // The top of the counter is at 0.84 + 0.045 = 0.885, just under the 0.9 at which CatCafe
        // places things on it. The plinth is less deep than the bar and so stands back from its
        // front.
        return bar
            .Add(Box(0.92f, 0.045f, 0.33f, 0.04f, Wood).Move(0, 0.84f, 0.02f)) // counter top
            .Add(Box(0.84f, 0.05f, 0.2f, 0.02f, Dark).Move(0, 0.05f, 0)); // plinth
    }

    /// <summary>Posts wound with rope, three floors and a toy mouse.</summary>
    static Clay CatTree()
    {
        // Here height is the y of the post's top, not its length. It has to reach the floor it
        // carries.
        Clay Post(float x, float z, float height) =>
            Rod(new(x, 0.04f, z), new(x, height, z), 0.075f, 0.075f, Rope).Paint(0xD8BC8C, p => MathF.Sin(p.Y * 60) > 0.2f);
        // The floor extends 0.045 above and below y.
        Clay Floor(float x, float y, float z, float radius, uint colour) => Cylinder(radius, 0.045f, 0.04f, colour).Move(x, y, z);
        // The taller post, at the same x and z as the two upper floors, carries both. The entrance
        // is cut while the box is still centred, so the hole moves with it. The final Scale
        // shrinks the heights too: the pink floor's top goes from 0.985 to about 0.965, close to
        // where CatCafe places a cat.
        return Box(0.42f, 0.04f, 0.34f, 0.035f, 0x6CC8D0).Move(0, 0.04f, 0)
            .Add(Post(-0.2f, -0.08f, 1.6f))
            .Add(Post(0.2f, 0.08f, 0.94f))
            .Add(Floor(0.2f, 0.94f, 0.08f, 0.28f, Pink))
            .Add(Floor(-0.2f, 1.28f, -0.08f, 0.25f, 0x6CC8D0))
            .Add(Floor(-0.2f, 1.64f, -0.08f, 0.24f, Gold))
            // A box to sleep in, with a round entrance
            .Add(Box(0.2f, 0.18f, 0.18f, 0.05f, Pink).Cut(Ball(0.12f, Dark).Move(0, 0, 0.16f), 0.01f).Move(0.12f, 0.28f, 0.12f))
            // The toy mouse on its string
            .Add(Rod(new(0.38f, 0.92f, 0.2f), new(0.38f, 0.66f, 0.2f), 0.02f, 0.02f, White))
            .Add(Ellipsoid(0.05f, 0.06f, 0.05f, 0xF2545B).Move(0.38f, 0.61f, 0.2f))
            .Scale(0.98f);
    }

    /// <summary>
    /// The back overlaps both the tray and the body, which holds them together and leaves the front
    /// open for cups between y = 0.07 and 0.16.
    /// </summary>
    static Clay EspressoMachine() =>
        Box(0.34f, 0.16f, 0.17f, 0.05f, 0xF2545B).Move(0, 0.32f, 0)
            .Add(Box(0.36f, 0.03f, 0.2f, 0.02f, Gold).Move(0, 0.5f, 0)) // top
            .Add(Box(0.36f, 0.03f, 0.2f, 0.02f, 0xD8DEE8).Move(0, 0.04f, 0.02f)) // tray for the cups
            .Add(Box(0.32f, 0.1f, 0.1f, 0.02f, 0xD8DEE8).Move(0, 0.13f, -0.08f)) // back
            // Two filter holders with handles
            .Add(Cylinder(0.05f, 0.03f, 0.01f, Gold).Move(0.16f, 0.16f, 0.1f).MirrorX())
            .Add(Rod(new(0.16f, 0.18f, 0.12f), new(0.16f, 0.17f, 0.24f), 0.022f, 0.022f, Dark).MirrorX())
            .Add(Cylinder(0.05f, 0.02f, 0.01f, White).Turn(90, 0, 0).Move(0, 0.36f, 0.17f)) // pressure gauge
            // A golden dome with cat's ears
            .Add(Ellipsoid(0.09f, 0.11f, 0.09f, Gold).Move(0, 0.6f, 0))
            .Add(Rod(new(0.05f, 0.68f, 0), new(0.1f, 0.76f, 0), 0.03f, 0.01f, Gold).MirrorX());

    /// <summary>A paper fish with a light in it.</summary>
    static Clay FishLamp()
    {
        // The stripes stop at x = 0.1 to leave the head plain. Tail and eye are added after the
        // paint and keep their own colours.
        var fish = Ellipsoid(0.2f, 0.12f, 0.1f, 0xFFE48A).Paint(0xFF9A4C, p => MathF.Sin(p.X * 40) > 0.45f && p.X < 0.1f)
            .Add(Plate(0.025f, 0.01f, 0xFF9A4C, new(-0.16f, 0), new(-0.32f, 0.11f), new(-0.28f, 0), new(-0.32f, -0.11f))) // tail
            .Add(Ball(0.022f, Dark).Move(0.12f, 0.03f, 0.075f));
        // The origin is the mount on the wall. The arm ends at y = -0.12, right at the top of the
        // fish, so move both together. Hung at 2.2, the fish is at 1.95, just above the Glow that
        // CatCafe places at 1.85.
        return Cylinder(0.05f, 0.02f, 0.01f, Gold).Turn(90, 0, 0)
            // The arm that holds the lamp
            .Add(Tube(Gold, 0.02f, new(0, 0, 0), new(0, 0.06f, 0.2f), new(0, 0, 0.36f), new(0, -0.12f, 0.38f)))
            .Add(fish.Move(0, -0.25f, 0.38f));
    }

    /// <summary>
    /// The disc and paw are built around the origin and lifted together, and the legs are added
    /// afterwards in final heights. At x = 0.3 the disc's edge is at about y = 0.25, so legs that
    /// end at 0.26 just reach into it.
    /// </summary>
    static Clay PawSign() =>
        Cylinder(0.56f, 0.07f, 0.05f, Berry).Turn(90, 0, 0)
            .Add(Ring(0.55f, 0.045f, Gold).Turn(90, 0, 0).Move(0, 0, 0.04f))
            .Add(Ellipsoid(0.26f, 0.2f, 0.08f, White).Move(0, -0.12f, 0.07f))
            .Add(Ball(0.09f, White).Stretch(1, 1.2f, 0.6f).Move(0.11f, 0.24f, 0.08f).MirrorX())
            .Add(Ball(0.085f, White).Stretch(1, 1.2f, 0.6f).Move(0.3f, 0.08f, 0.08f).MirrorX())
            .Move(0, 0.72f, 0)
            .Add(Rod(new(0.3f, 0.26f, 0), new(0.3f, -0.02f, 0), 0.045f, 0.045f, Wood).MirrorX());
}
