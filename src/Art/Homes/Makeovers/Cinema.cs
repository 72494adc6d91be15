/*
 * Builds a cinema interior as data. The constructor of Cinema hands its base class one list: a
 * node with the surroundings, then named steps, some of which also carry worn or makeshift things
 * in OldThings. Put refers to models by name, and many of those names are keys of
 * CinemaFurniture.All, where a recipe shapes the model from Clay primitives. A recipe is built
 * around its own origin, and the constructor decides where it stands and how it is turned. A
 * rename therefore has to be made in both classes, and a change of size in a recipe can call for a
 * new position here.
 */
using static Tumbletray.Engine.Clay;

namespace Tumbletray.Art;

/// <summary>Makeover: the Stardust Cinema, with velvet, gold and stars that hang from the ceiling.</summary>
public sealed class Cinema : SquareHome
{
    /// <summary>
    /// These are static because they are used in the arguments of the base constructor, where
    /// instance members can't be reached yet. The same goes for Seats and Stars.
    /// </summary>
    static readonly Colour red = new(0.86f, 0.2f, 0.3f), wine = new(0.7f, 0.13f, 0.25f),
        concrete = new(0.56f, 0.52f, 0.6f), cracked = new(0.5f, 0.46f, 0.54f);

    /// <summary>
    /// Things that belong together are placed by separate numbers, so move them together. The guest
    /// stands at 1.18 because the theatre box is put at 1.1 and its floor is 0.05 thick above that,
    /// which gives 1.15. The screen is modelled around its centre, so its height of 1.38 is that of
    /// the middle, and the glow hangs in front of it at nearly the same height.
    /// </summary>
    public Cinema() : base(
    [
        new Node("grounds")
        {
            Children =
            [
                Put("cobbles", Point(Side / 2, -0.08f, Side / 2), tint: new(0.92f, 0.86f, 1.1f)),
                .. Walls("velvetwall", "post"), Put("usher", 3.15f, 0, 2.95f, 45),
            ],
        },
        new HomeStep("carpet", [.. Tiles(red, wine)]) { OldThings = [.. Tiles(concrete, cracked, isOld: true)] },
        new HomeStep("seats", [.. Seats()]) { OldThings = [Put("dustsheet", 1.5f, 0, 2, 180), Put("brokenchair", 2.5f, 0, 2.1f, 30)] },
        new HomeStep("screen", [Put("silverscreen", 1.95f, 1.38f, 0.06f), Glow(1.95f, 1.4f, 0.4f, 4, 0xC8E4FF)])
        {
            OldThings = [Put("tornscreen", 1.95f, 1.38f, 0.04f)],
        },
        Step("projector", Put("projector", 0.85f, 0, 3.05f, 160), Put("filmcans", 0.36f, 0, 2.85f, 60)),
        new HomeStep("balcony", [Put("theatrebox", 0, 1.1f, 1.25f, 90), Put("boxguest", 0.3f, 1.18f, 1.25f, 80)])
        {
            OldThings = [Put("crate", 0.42f, 0, 1.2f, 84), Put("opencrate", 0.46f, 0, 1.9f, 100)],
        },
        Step("popcornstand", Put("popcorncart", 3.05f, 0, 1.35f, -20)),
        Step("ceilingstars", [.. Stars()]),
        Step("marquee", Put("marquee", 0, 2.46f, 0, 45), Glow(0, 3.1f, 0, 4.5f, 0xFFC85A)),
    ])
    {
    }

    /// <summary>
    /// Art.Sky needs its namespace here, as plain Sky would mean this property. Each read makes a
    /// new Scenery.
    /// </summary>
    public override RectNode Sky => new Scenery(0x2A1A5E, 0xE0587E,
        Scenery.Glow(new(1, 0.6f, 0.7f, 0.45f), 100), Art.Sky.Clouds(new(0.6f, 0.4f, 0.72f, 0.8f)));

    /// <summary>
    /// Two rows of three seats, at x 1.2, 1.76 and 2.32 and at z 1.75 and 2.47. The seat's back is
    /// on its negative z side, so the turn of 180 degrees makes it face the screen near z 0.
    /// </summary>
    static IEnumerable<Node> Seats()
    {
        for (int row = 0; row < 2; row++)
            for (int i = 0; i < 3; i++) yield return Put("cinemaseat", 1.2f + i * 0.56f, 0, 1.75f + row * 0.72f, 180);
    }

    /// <summary>Stars that look scattered, but hang in the same places each time.</summary>
    static IEnumerable<Node> Stars()
    {
        for (int i = 0; i < 9; i++)
        {
            // Multiplying by 5 or 7 and taking the remainder by 9 visits each of the nine columns
            // and rows once, since neither shares a factor with 9. With another number of stars,
            // check that this still holds. Height and size both follow i % 3, so the higher stars
            // are also the larger ones. For i = 4, the column is 20 % 9 = 2 and the row 28 % 9 =
            // 1, which gives x 1.22, height 2.95, z 0.6 and size 1.05.
            yield return Put("hangingstar", Point(0.5f + i * 5 % 9 * 0.36f, 2.75f + i % 3 * 0.2f, 0.4f + i * 7 % 9 * 0.2f),
                turn: 45, stretch: new(0.8f + i % 3 * 0.25f));
        }
    }
}

/// <summary>
/// Most recipes are passed as functions, so All can be filled without shaping those models. The
/// radius has to cover the whole thing, add-ons included: the screen's curtains reach about 1.17 to
/// the side and 0.7 up, which is 1.36 from the centre and within its 1.42.
/// </summary>
static class CinemaFurniture
{
    const uint White = 0xFFFFFF, Red = 0xD8304A, Wine = 0x8C1F3E, Gold = 0xFFCB45, Dark = 0x33263E, Plum = 0x5A2C6E;

    /// <summary>The recipes, each with the thing's radius and the height of its centre.</summary>
    public static readonly Dictionary<string, SceneryPiece> All = new()
    {
        ["velvetwall"] = new(VelvetWall, Radius: 1.3f, CentreHeight: 1.24f),
        ["cinemaseat"] = new(() => Box(0.23f, 0.09f, 0.2f, 0.06f, Red).Move(0, 0.28f, 0.02f)
                .Add(Box(0.22f, 0.28f, 0.07f, 0.065f, Red).Move(0, 0.5f, -0.17f))
                .Add(Box(0.035f, 0.2f, 0.2f, 0.03f, Gold).Move(0.25f, 0.26f, 0).MirrorX()),
            0.52f, 0.38f),
        ["silverscreen"] = new(Screen, 1.42f),
        ["tornscreen"] = new(() => Box(0.94f, 0.58f, 0.03f, 0.01f, 0xB8B0BC)
                .Cut(Plate(1, 0.01f, Dark, new(0.3f, 0.7f), new(0.44f, -0.1f), new(0.52f, 0.7f)), 0.01f)
                .Cut(Plate(1, 0.01f, Dark, new(-0.7f, -0.7f), new(-0.5f, 0), new(-0.44f, -0.7f)), 0.01f),
            1.14f),
        ["projector"] = new(Projector, 0.72f, 0.56f),
        ["filmcans"] = new(() => Cylinder(0.19f, 0.035f, 0.015f, 0xC8D0DC).Move(0, 0.04f, 0)
                .Add(Cylinder(0.19f, 0.035f, 0.015f, 0xA8B4C8).Move(0.03f, 0.115f, 0.02f)),
            0.28f, 0.07f),
        ["theatrebox"] = new(TheatreBox, 0.98f, 0.36f),
        ["boxguest"] = SceneryPiece.FromBoard("panda", size: 0.25f, height: 0.2f),
        ["usher"] = SceneryPiece.FromBoard("penguin", 0.3f, 0.26f),
        ["popcorncart"] = new(PopcornCart, 0.9f, 0.72f),
        ["hangingstar"] = new(() => Parts.Star(0xFFE27A).Scale(0.13f), 0.14f),
        ["marquee"] = new(Marquee, 1.02f, 0.72f),
    };

    /// <summary>
    /// The diamonds are painted after the move, so their heights count from the floor, and before
    /// the other parts are added, so those keep their own colours. Their centres lie at x 0.125 on
    /// both sides and at heights 1, 1.4, 1.8 and 2.2. Each reaches 0.07 sideways and 0.07 / 0.55,
    /// about 0.13, up and down. The limit of 0.8 drops the rows at 0.2 and 0.6, behind the panels
    /// and below the rail.
    /// </summary>
    static Clay VelvetWall() =>
        SharedFurniture.Bar(1.2f, 0.06f, 0, Plum).Move(0, 1.2f, -0.06f)
            // A pattern of diamonds
            .Paint(0x7A4090, p => MathF.Abs(MathF.Abs(p.X) - 0.125f) + 0.55f * MathF.Abs(p.Y % 0.4f - 0.2f) < 0.07f && p.Y > 0.8f)
            .Add(SharedFurniture.Bar(0.36f, 0.03f, 0, Wine).Move(0, 0.36f, 0)) // panels
            .Add(SharedFurniture.Bar(0.035f, 0.06f, 0.02f, Gold).Move(0, 0.74f, 0)) // rail
            .Add(SharedFurniture.Bar(0.05f, 0.055f, 0.02f, Gold).Move(0, 0.05f, 0)) // skirting
            .Add(Rod(new(0.25f, 0.76f, 0), new(0.25f, 2.36f, 0), 0.05f, 0.05f, 0x8C50A4).MirrorX()) // pilasters
            .Add(SharedFurniture.Bar(0.065f, 0.12f, 0.04f, Gold).Move(0, 2.42f, -0.05f)) // moulding
            .AsStrip();

    /// <summary>The screen shows a rocket on its way to the moon.</summary>
    static Clay Screen() =>
        Box(0.92f, 0.56f, 0.03f, 0, White).Paint((p, old) =>
            {
                // The back keeps its white. On the front the first match wins, so the crater is
                // tested within the moon, and the moon before the hills. The moon's radius is the
                // root of 0.07, about 0.26, and the crater's about 0.08. The rocket and the frame
                // are added after the painting, so it doesn't touch them.
                if (p.Z < 0) return old;
                // The moon with a crater
                if ((p.X - 0.42f) * (p.X - 0.42f) + (p.Y - 0.14f) * (p.Y - 0.14f) < 0.07f)
                    return (p.X - 0.5f) * (p.X - 0.5f) + (p.Y - 0.2f) * (p.Y - 0.2f) < 0.007f ? Colour(0xE8D890) : Colour(0xFFF3B8);
                // Hills below the sky
                return p.Y < -0.3f + 0.1f * MathF.Sin(p.X * 5) ? Colour(0x6C7CD8) : Colour(0xA4C4F8);
            })
            .Add(ClayModels.All["rocket"].Scale(0.38f).Turn(0, 0, -50).Stretch(1, 1, 0.4f).Move(-0.26f, -0.02f, 0.07f))
            .Add(Box(1, 0.64f, 0.06f, 0.03f, Gold).Cut(Box(0.91f, 0.55f, 1, 0.01f, Gold), 0.01f))
            // Curtains in folds
            .Add(Box(0.14f, 0.7f, 0.08f, 0.04f, Red).Paint(Wine, p => MathF.Sin(p.X * 70) > 0.3f).Move(1.03f, 0, 0.03f).MirrorX());

    static Clay Projector()
    {
        // The turn lays the reel's axis along x, so the holes are measured in y and z: between
        // 0.05 and 0.11 from the axis, where a sine with five waves per round is positive. The
        // second reel is added after the painting and stays plain.
        var reels = Cylinder(0.15f, 0.03f, 0.02f, 0xD8DEE8).Turn(0, 0, 90)
            // Five holes around the hub
            .Paint(Dark, p => MathF.Abs(new Vector2(p.Y, p.Z).Length() - 0.08f) < 0.03f && MathF.Sin(MathF.Atan2(p.Y, p.Z) * 5) > 0)
            .Add(Cylinder(0.13f, 0.03f, 0.02f, 0xD8DEE8).Turn(0, 0, 90).Move(0, 0.06f, -0.27f));
        // The leg is repeated first, which makes a tripod. Were the body and the lens added before
        // that, they would be repeated too.
        return Rod(new(0, 0.56f, 0), new(0.25f, 0.02f, 0), 0.03f, 0.024f, Dark).RepeatAround(3)
            .Add(Box(0.13f, 0.14f, 0.2f, 0.04f, 0x4C8CC8).Move(0, 0.7f, 0))
            .Add(Cylinder(0.06f, 0.09f, 0.015f, Gold).Turn(90, 0, 0).Move(0, 0.7f, 0.26f)) // lens
            .Add(Cylinder(0.045f, 0.02f, 0.01f, 0xE8FAFF).Turn(90, 0, 0).Move(0, 0.7f, 0.35f))
            .Add(reels.Move(0, 0.98f, 0.09f));
    }

    /// <summary>A box for guests: a small balcony with curtains.</summary>
    static Clay TheatreBox() =>
        Box(0.58f, 0.05f, 0.34f, 0.03f, Gold).Move(0, 0, 0.3f)
            .Add(Box(0.56f, 0.17f, 0.04f, 0.03f, Red).Paint(Gold, p => MathF.Abs(MathF.Sin(p.X * 11)) < 0.16f).Move(0, 0.2f, 0.6f))
            .Add(Box(0.04f, 0.17f, 0.3f, 0.03f, Red).Move(0.54f, 0.2f, 0.32f).MirrorX())
            .Add(Rod(new(-0.58f, 0.39f, 0.6f), new(0.58f, 0.39f, 0.6f), 0.04f, 0.04f, Gold))
            .Add(Ellipsoid(0.42f, 0.16f, 0.24f, Gold).Move(0, -0.08f, 0.28f)) // the rounded underside
            // Curtains at the sides and above
            .Add(Box(0.13f, 0.42f, 0.05f, 0.04f, Red).Paint(Wine, p => MathF.Sin(p.X * 60) > 0.3f).Move(0.5f, 0.62f, 0.08f).MirrorX())
            .Add(Box(0.62f, 0.09f, 0.09f, 0.04f, Wine).Move(0, 1.02f, 0.1f));

    static Clay PopcornCart()
    {
        // The stripes are painted while the box is still centred on its origin, with half sizes of
        // 0.3 and 0.24, so the limits 0.28 and 0.2 pick its side and front faces. In the loop
        // below, whole-number division sorts the popcorn: i % 5 is the column, i / 5 % 4 the row
        // and i / 12 the layer. For i = 13 that is column 3, row 2 and the upper layer, at x 0.1,
        // height 0.82 and z 0.06.
        var cart = Box(0.3f, 0.22f, 0.24f, 0.03f, White)
            // Upright stripes at the front and at the sides
            .Paint(Red, p => MathF.Sin(p.X * 34 + 0.8f) > 0 && p.Z > 0.2f || MathF.Sin(p.Z * 34) > 0 && MathF.Abs(p.X) > 0.28f).Move(0, 0.42f, 0)
            .Add(Cylinder(0.16f, 0.03f, 0.02f, Gold).Turn(0, 0, 90).Move(0.32f, 0.17f, 0.05f).MirrorX()) // wheels
            .Add(Box(0.33f, 0.03f, 0.27f, 0.02f, Gold).Move(0, 0.66f, 0));
        // Popcorn in two layers
        for (int i = 0; i < 24; i++)
            cart = cart.Add(Ball(0.07f, i % 3 == 0 ? 0xFFE48A : 0xFFF8E0u).Move(i % 5 * 0.1f - 0.2f, 0.73f + i / 12 * 0.09f, i / 5 % 4 * 0.1f - 0.14f));
        return cart
            .Add(Rod(new(0.27f, 0.68f, -0.2f), new(0.27f, 1.22f, -0.2f), 0.025f, 0.025f, Gold).MirrorX())
            .Add(Box(0.36f, 0.05f, 0.16f, 0.04f, Red).Paint(White, p => MathF.Sin(p.X * 30) > 0).Move(0, 1.26f, -0.16f)); // awning
    }

    static Clay Marquee()
    {
        // The last move lifts the board and its stars together by 0.5. What is added later, such
        // as the bulbs, has to count that height in.
        var sign = Box(0.74f, 0.34f, 0.08f, 0.05f, Wine)
            .Add(Box(0.62f, 0.22f, 0.1f, 0.02f, 0xFFF6DC))
            .Add(Parts.Star(Red).Scale(0.17f).Stretch(1, 1, 0.5f).Move(0, 0, 0.12f))
            .Add(Parts.Star(Gold).Scale(0.1f).Stretch(1, 1, 0.5f).Move(0.38f, 0, 0.12f).MirrorX())
            .Move(0, 0.5f, 0);
        for (int i = 0; i < 9; i++)
        {
            var bulb = Ball(0.045f, i % 2 == 0 ? 0xFFF08A : Gold);
            // Nine bulbs run from x -0.68 to 0.68 along both edges, 0.29 above and below the
            // middle at 0.5. That is on the border between the pale panel, which ends at 0.22, and
            // the board's edge at 0.34. One bulb is moved twice, which relies on Move leaving the
            // shape it is called on unchanged.
            sign = sign.Add(bulb.Move(i * 0.17f - 0.68f, 0.79f, 0.09f)).Add(bulb.Move(i * 0.17f - 0.68f, 0.21f, 0.09f));
        }
        return sign
            .Add(Parts.Star(0xFFE27A).Scale(0.28f).Move(0, 1.14f, 0))
            .Add(Rod(new(0.5f, 0.2f, 0), new(0.5f, -0.04f, 0), 0.05f, 0.05f, Dark).MirrorX());
    }
}
