/*
 * Describes the café's roof terrace as a list of steps and models its furniture. CatTerrace gives
 * its base class the surroundings first, for which three iterators place the railing, awnings and
 * clouds along the edges, and then the steps with their new and old things. The names passed to
 * Put include keys of CatTerraceFurniture and the cats from CatCafeFurniture. The terrace is at y
 * = 0 and the café's house hangs below it, so the clouds have to cover the height at which the
 * house ends.
 */
using static Tumbletray.Engine.Clay;

namespace Tumbletray.Art;

/// <summary>Makeover: the café's roof terrace, with grass for the cats, a fountain and a band.</summary>
public sealed class CatTerrace : SquareHome
{
    static readonly Colour teak = new(0.98f, 0.72f, 0.44f), grey = new(0.66f, 0.63f, 0.62f);

    /// <summary>
    /// The stage stands at almost the same spot as the pergola, between its posts. Its top is at y
    /// = 0.11, and the cats and drum are placed at 0.12 to stand on it.
    /// </summary>
    public CatTerrace() : base(
    [
        new Node("grounds")
        {
            Children = [Put("cafehouse", Side / 2, 0, Side / 2), .. Balustrade(), .. Awnings(), .. Clouds(), Put("whitecat", 3.1f, 0, 3, 45)],
        },
        new HomeStep("deck", [.. Boards(teak)]) { OldThings = [.. Boards(grey, isOld: true)] },
        new HomeStep("parasols", [Put("parasol", 2.75f, 0, 0.8f), Put("parasol", 0.85f, 0, 2.95f)]) { OldThings = [Put("dustsheet", 2.7f, 0, 0.7f)] },
        new HomeStep("catgrass", [Put("grassbox", 3.28f, 0, 1.9f, 90), Put("grassbox", 3.28f, 0, 2.5f, 90), Put("greycat", 2.85f, 0, 2.1f, 80)])
        {
            OldThings = [Put("weeds", 3.2f, 0, 1.8f), Put("weeds", 3.25f, 0, 2.3f, 40)],
        },
        new HomeStep("fountain", [Put("catfountain", 1.75f, 0, 1.8f)]) { OldThings = [Put("puddlebucket", 1.75f, 0, 1.8f)] },
        new HomeStep("benches", [Put("gardenbench", 0.42f, 0, 1.9f, 90), Put("gardenbench", 1.9f, 0, 3.1f, 180), Put("orangecat", 0.48f, 0.4f, 1.75f, 70)])
        {
            OldThings = [Put("brokenchair", 0.7f, 0, 2, 60)],
        },
        Step("pergola", Put("pergola", 0.95f, 0, 0.85f)),
        Step("fairylights", Put("bulbs", 0.95f, 1.74f, 1.56f), Put("bulbs", 1.62f, 1.74f, 0.9f, 90), Put("bulbs", 0.95f, 1.74f, 0.2f),
            Glow(1.1f, 1.4f, 1.1f, 4, 0xFFD27A)),
        Step("bandstand",
            Put("bandstage", 0.95f, 0, 0.9f),
            Put("orangecat", 0.7f, 0.12f, 1.1f, 40), Put("whitecat", 1.2f, 0.12f, 0.85f, 50),
            Put("banddrum", 1.35f, 0.12f, 1.15f), Put("bandguitar", 0.86f, 0.14f, 1.32f, 30)),
    ], zoom: 0.82f)
    {
    }

    public override RectNode Sky => new Scenery(0x46B4E8, 0xFFF0C0, Art.Sky.Clouds(0xFFFFFF));

    static IEnumerable<Node> Awnings()
    {
        // The step of 0.56 is twice the awning's half width of 0.28, so neighbours meet without a
        // gap. Change both together.
        for (float at = 0.08f; at < Side + 0.1f; at += 0.56f)
        {
            // Each pass places one awning on either front edge. The second swaps x and z and is
            // turned by 90 degrees to face outwards.
            yield return Put("cafeawning", at, -0.38f, Side + 0.28f);
            yield return Put("cafeawning", Side + 0.28f, -0.38f, at, 90);
        }
    }

    /// <summary>Clouds that hide the lower edge of the café's house.</summary>
    static IEnumerable<Node> Clouds()
    {
        for (int i = 0; i < 7; i++)
        {
            // The remainder of i * 3 by 4 runs 0, 3, 2, 1 and repeats, so the sizes go 0.9, 1.32,
            // 1.18, 1.04 and look irregular without random numbers.
            float at = i * 0.54f + 0.45f, size = 0.9f + i * 3 % 4 * 0.14f;
            // The house's walls end at y = -1.8, which these heights of -1.72 and -1.82 straddle.
            // The other edge varies by thirds instead of halves, so the two rows do not match.
            yield return Put("puff", Point(at, -1.72f - i % 2 * 0.1f, Side + 0.3f), stretch: new(size));
            yield return Put("puff", Point(Side + 0.3f, -1.72f - i % 3 * 0.07f, at), turn: 90, stretch: new(size));
        }
        // A larger, lower cloud closes the corner where the two rows meet.
        yield return Put("puff", Point(Side + 0.1f, -2, Side + 0.1f), turn: 45, stretch: new(1.5f));
    }

    static IEnumerable<Node> Balustrade()
    {
        // Starting at half a step centres the pieces in their stretches of 0.5. Their balusters,
        // 0.125 to either side, then stay 0.25 apart across the joints as well.
        for (float at = 0.25f; at < Side; at += 0.5f)
        {
            yield return Put("balusters", at, 0, -0.02f);
            yield return Put("balusters", -0.02f, 0, at, 90);
        }
    }
}

/// <summary>
/// Holds the terrace's recipes. The drum and guitar have no builder here, as FromBoard makes their
/// recipes from a name and a size.
/// </summary>
static class CatTerraceFurniture
{
    const uint White = 0xFFFFFF, Red = 0xF2545B, Wood = 0xB8743E, Green = 0x6CC24A, Stone = 0xE4DCD4;

    /// <summary>The recipes, each with the thing's radius and the height of its centre.</summary>
    public static readonly Dictionary<string, SceneryPiece> All = new()
    {
        ["cafehouse"] = new(CafeHouse, Radius: 2.9f, CentreHeight: -0.85f),
        ["cafeawning"] = new(() => Box(0.28f, 0.035f, 0.2f, 0.02f, White).Turn(32, 0, 0).Paint(Red, p => MathF.Abs(p.X) < 0.14f)
                // The rolled edge
                .Add(Rod(new(-0.2f, -0.12f, 0.17f), new(0.2f, -0.12f, 0.17f), 0.045f, 0.045f, White).Paint(Red, p => MathF.Abs(p.X) < 0.14f)),
            0.42f),
        ["balusters"] = new(() => Box(SharedFurniture.StripHalfWidth, 0.05f, 0.08f, 0.02f, White).Move(0, 0.58f, 0)
                .Add(Box(SharedFurniture.StripHalfWidth, 0.05f, 0.07f, 0.02f, White).Move(0, 0.05f, 0))
                .Add(Ellipsoid(0.05f, 0.24f, 0.05f, 0xF4ECE4).Move(0.125f, 0.3f, 0).MirrorX()),
            0.44f, 0.32f),
        ["parasol"] = new(Parasol, 1.02f, 0.86f),
        ["grassbox"] = new(GrassBox, 0.42f, 0.2f),
        ["catfountain"] = new(Fountain, 0.72f, 0.5f),
        ["gardenbench"] = new(Bench, 0.62f, 0.36f),
        ["pergola"] = new(Pergola, 1.5f, 0.96f),
        ["bandstage"] = new(() => Cylinder(0.66f, 0.05f, 0.04f, Red)
                .Paint(0xFFD23A, p => MathF.Abs(Parts.Radius(p) - 0.56f) < 0.03f).Move(0, 0.06f, 0),
            0.7f, 0.06f),
        ["banddrum"] = SceneryPiece.FromBoard("drum", size: 0.2f, height: 0.14f),
        ["bandguitar"] = SceneryPiece.FromBoard("guitar", 0.26f, 0.26f),
    };

    /// <summary>
    /// Built downwards from the terrace: the white slab ends at y = -0.02, just under the floor,
    /// and the walls reach down to -1.8.
    /// </summary>
    static Clay CafeHouse()
    {
        var house = Box(1.86f, 0.8f, 1.86f, 0.04f, 0xFFB8C4).Move(0, -1, 0)
            .Add(Box(1.95f, 0.08f, 1.95f, 0.03f, White).Move(0, -0.1f, 0));
        // Frame, glass and bar are each 0.01 thicker than the one before, which keeps all three
        // visible from the front.
        var window = Box(0.3f, 0.24f, 0.05f, 0.03f, White)
            .Add(Box(0.25f, 0.19f, 0.06f, 0.01f, 0x8CDCF4))
            .Add(Box(0.02f, 0.19f, 0.07f, 0.01f, White))
            .Move(0, -0.92f, 0);
        // Three windows go on each of the two sides that face +z and +x. The other two sides get
        // none. At 1.87 they are centred just outside the wall's face at 1.86.
        for (int i = -1; i < 2; i++)
            house = house.Add(window.Move(i * 1.2f, 0, 1.87f)).Add(window.Turn(0, 90, 0).Move(1.87f, 0, i * 1.2f));
        return house;
    }

    static Clay Parasol()
    {
        // The sine is positive in six of twelve equal sectors, so red and white alternate. The
        // factor must be whole, or one stripe would be cut off where the angle wraps.
        var roof = Cone(0.78f, 0.04f, 0.17f, 0.02f, White).Paint(Red, p => MathF.Sin(Parts.Angle(p) * 6) > 0).Move(0, 1.56f, 0);
        // The roof reaches down to y = 1.39, so the pole's end at 1.5 is hidden in it.
        return roof
            .Add(Ball(0.05f, 0xFFD23A).Move(0, 1.76f, 0))
            .Add(Rod(new(0, 0, 0), new(0, 1.5f, 0), 0.035f, 0.035f, White))
            .Add(Cylinder(0.34f, 0.03f, 0.025f, 0xFFE3B0).Move(0, 0.5f, 0)) // table top
            .Add(Cylinder(0.16f, 0.03f, 0.02f, Wood).Move(0, 0.03f, 0))
            .Add(ClayModels.All["cupcake"].Scale(0.09f).Move(0.16f, 0.62f, 0.1f))
            .Add(Cylinder(0.045f, 0.06f, 0.015f, 0xFF9A4C).Move(-0.1f, 0.59f, 0.16f)); // cup
    }

    static Clay GrassBox()
    {
        var box = Box(0.27f, 0.1f, 0.14f, 0.03f, 0x4FA8D8).Move(0, 0.1f, 0);
        for (int i = 0; i < 14; i++)
        {
            // Fourteen blades in two rows of seven: i = 9 is column 2 of row 1.
            int column = i % 7, row = i / 7;
            // The root is 0.02 below the box's top at 0.2, so no gap shows under a blade.
            var root = new Vector3(column * 0.075f - 0.225f, 0.18f, row * 0.1f - 0.05f);
            // Tips are spaced wider than roots, 0.085 against 0.075, so the grass fans out, and
            // the remainder by 3 leans neighbours differently.
            var tip = new Vector3(column * 0.085f - 0.25f + i % 3 * 0.02f, 0.42f, row * 0.12f - 0.05f);
            box = box.Add(Rod(root, tip, 0.024f, 0.01f, i % 2 == 0 ? Green : 0x9BE06Au));
        }
        return box;
    }

    /// <summary>A fountain with three bowls and a fish on top.</summary>
    static Clay Fountain()
    {
        // The water rises to 0.075 above the bowl's centre, and the rim only to 0.06. If it were
        // lower, the stone would hide it.
        Clay Bowl(float y, float radius) =>
            Cone(radius * 0.6f, radius, 0.06f, 0.02f, Stone).Add(Cylinder(radius * 0.88f, 0.02f, 0.01f, 0x5CC8F0).Move(0, 0.055f, 0)).Move(0, y, 0);
        // The column runs from the basin's water to y = 0.9, through the lower bowl and into the
        // upper one at 0.86, so both are held.
        return Cylinder(0.56f, 0.1f, 0.04f, Stone).Move(0, 0.1f, 0)
            // Water with a round ripple
            .Add(Cylinder(0.48f, 0.02f, 0.01f, 0x5CC8F0).Paint(White, p => MathF.Abs(Parts.Radius(p) - 0.34f) < 0.02f).Move(0, 0.2f, 0))
            .Add(Rod(new(0, 0.2f, 0), new(0, 0.9f, 0), 0.08f, 0.05f, Stone))
            .Add(Bowl(0.54f, 0.32f))
            .Add(Bowl(0.86f, 0.2f))
            .Add(ClayModels.All["fish"].Scale(0.12f).Move(0, 1.02f, 0));
    }

    /// <summary>
    /// The back legs lean and go on up to y = 0.72, where they carry the two slats of the backrest.
    /// The seat's top is at 0.39, and the cat in the "benches" step is placed at 0.4 to sit on it.
    /// </summary>
    static Clay Bench() =>
        Box(0.46f, 0.03f, 0.17f, 0.02f, 0x5CB8A0).Move(0, 0.36f, 0)
            // The backrest
            .Add(Box(0.46f, 0.05f, 0.02f, 0.015f, 0x5CB8A0).Move(0, 0.54f, -0.17f))
            .Add(Box(0.46f, 0.05f, 0.02f, 0.015f, 0x5CB8A0).Move(0, 0.68f, -0.19f))
            .Add(Rod(new(0.38f, 0.02f, 0.14f), new(0.38f, 0.36f, 0.14f), 0.03f, 0.03f, White).MirrorX())
            .Add(Rod(new(0.38f, 0.02f, -0.14f), new(0.38f, 0.72f, -0.2f), 0.03f, 0.03f, White).MirrorX());

    /// <summary>A pergola with vines and grapes.</summary>
    static Clay Pergola()
    {
        // One corner post, repeated in quarter turns, gives the other three corners.
        var pergola = Rod(new(0.7f, 0, 0.7f), new(0.7f, 1.8f, 0.7f), 0.06f, 0.06f, White).RepeatAround(4);
        for (int i = 0; i < 5; i++)
            pergola = pergola.Add(Box(0.05f, 0.05f, 0.86f, 0.02f, White).Move(i * 0.37f - 0.74f, 1.84f, 0));
        // These beams end at y = 1.81 and the five across them start at 1.79, so they overlap
        // slightly and rest on one another.
        pergola = pergola
            .Add(Box(0.86f, 0.05f, 0.05f, 0.02f, White).Move(0, 1.76f, 0.7f))
            .Add(Box(0.86f, 0.05f, 0.05f, 0.02f, White).Move(0, 1.76f, -0.7f));
        for (int i = 0; i < 12; i++)
        {
            // Leaves in a spiral on the roof
            var (sin, cos) = MathF.SinCos(i * 2.4f);
            // The turn of 2.4 radians is close to the golden angle, so leaves do not line up. The
            // square root spreads them evenly over the area, from 0.2 for the first leaf to 0.69
            // for the last, which stays within the roof.
            float distance = MathF.Sqrt(i + 1);
            pergola = pergola.Add(Ellipsoid(0.17f, 0.06f, 0.14f, i % 2 == 0 ? Green : 0x8BD258u).Move(cos * 0.2f * distance, 1.92f, sin * 0.2f * distance));
        }
        // The grapes' tops, at y = 1.8, reach into the beams above them. The third bunch hangs
        // from the outermost roof beam, at x = 0.74.
        return pergola
            .Add(Ellipsoid(0.08f, 0.12f, 0.08f, 0x8F5CC8).Move(0.5f, 1.68f, 0.72f)) // grapes
            .Add(Ellipsoid(0.08f, 0.12f, 0.08f, 0x8F5CC8).Move(-0.3f, 1.68f, 0.72f))
            .Add(Ellipsoid(0.08f, 0.12f, 0.08f, 0x8F5CC8).Move(0.74f, 1.68f, 0.1f));
    }
}
