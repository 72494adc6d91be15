/*
 * Describes one home as data: the constructor hands its base a list with a plain node, which is
 * there from the start, and the building steps in the order in which stars pay for them. Inherited
 * helpers turn names and positions into nodes. Home picks out the steps by their type and adds
 * their OldThings as children of the home, beside the steps. Sky stands apart and builds a new
 * scene at each read.
 */
namespace Tumbletray.Art;

/// <summary>The fifth home: a mint-green corner shop at sunrise, with a fire in the oven and customers at the door.</summary>
public sealed class BiscuitsBakery : SquareHome
{
    static readonly Colour black = new(0.36f, 0.32f, 0.42f), white = new(1, 0.98f, 0.95f),
        concrete = new(0.66f, 0.62f, 0.64f), cracked = new(0.6f, 0.55f, 0.56f);

    /// <summary>
    /// Each name given to Put must be a key in one of Home's furniture sets, or the lookup throws.
    /// The scales and the bread basket are placed at height 0.85, on top of the counter, so their
    /// steps have to come after it.
    /// </summary>
    public BiscuitsBakery() : base(
    [
        new Node("grounds")
        {
            Children = [Put("cobbles", Side / 2, -0.08f, Side / 2), .. Walls("brickwall", "post"), .. FlowerBoxes(), .. Cat(3.05f, 0, 2.3f)],
        },
        new HomeStep("shopfront", [.. Walls("mintfront"), Put("shopwindow", 2, 1.5f, 0.06f)]) { OldThings = [Put("boardedwindow", 2, 1.5f, 0.03f)] },
        new HomeStep("checkerfloor", [.. Tiles(white, black)]) { OldThings = [.. Tiles(concrete, cracked, isOld: true)] },
        new HomeStep("oven", [Put("brickoven", 0.55f, 0, 0.92f, 90), Put("flue", 0.34f, 1.9f, 0.92f, 90), Glow(1, 0.9f, 0.95f, 3, 0xFFA040)])
        {
            OldThings = [Put("dustsheet", 0.6f, 0, 0.8f, 70)],
        },
        new HomeStep("counter", [Put("shopcounter", 1.75f, 0, 1.9f)]) { OldThings = [Put("brokenchair", 1.9f, 0, 1.9f)] },
        Step("display", Put("cakecase", 2.92f, 0, 0.75f, 20)),
        Step("scales", Put("scales", 1.25f, 0.85f, 1.9f)),
        new HomeStep("shelves", [Put("breadshelf", 0.22f, 0.34f, 2.55f, 90)])
        {
            OldThings = [Put("crate", 0.42f, 0, 2.2f, 82), Put("opencrate", 0.44f, 0, 2.85f, 98)],
        },
        Step("stools", Put("barstool", 1.2f, 0, 2.62f), Put("barstool", 1.78f, 0, 2.66f), Put("barstool", 2.34f, 0, 2.6f)),
        Step("menu", Put("chalkboard", 0.88f, 1.55f, 0.08f)),
        Step("lamps", Put("walllamp", 3.12f, 2.02f, 0.08f), Put("walllamp", 0.08f, 2.02f, 1.95f, 90), Put("walllamp", 0.08f, 2.02f, 3, 90),
            Glow(3.12f, 1.85f, 0.35f, 2.4f, 0xFFD27A), Glow(0.35f, 1.85f, 1.95f, 2.4f, 0xFFD27A), Glow(0.35f, 1.85f, 3, 2.4f, 0xFFD27A)),
        Step("sign", Put("bakersign", 0, 2.46f, 0, 45)),
        Step("openingday",
            Put("customerrabbit", 1.1f, 0, 3.2f, 70), Put("customerpanda", 1.7f, 0, 3.25f, 50),
            Put("customerchick", 2.15f, 0, 3.25f, 40), Put("customerfox", 2.6f, 0, 3.2f, 20),
            Put("breadbasket", 2.14f, 0.85f, 1.86f), Put("balloons", 0.25f, 0, 3.35f, 45), Put("balloons", 3.35f, 0, 0.3f, 45)),
    ])
    {
    }

    /// <summary>
    /// Art.Sky needs its namespace here, because plain Sky would mean this property.
    /// </summary>
    public override RectNode Sky => new Scenery(0xFF8E86, 0xFFE9B4,
        // The rising sun
        new Image(EffectSprites.Glow) { Offset = new(0, 180), Size = new(1700), Tint = new(1, 0.9f, 0.55f, 0.6f) },
        Art.Sky.Clouds(0xFFE4DC));

    static IEnumerable<Node> FlowerBoxes()
    {
        // Each pass puts one box on each of the two front edges, at 0.45, 1.32, 2.19 and 3.06. The
        // second is turned by 90 degrees to follow its edge.
        for (int i = 0; i < 4; i++)
        {
            yield return Put("flowerbox", 0.45f + i * 0.87f, -0.08f, Side + 0.14f);
            yield return Put("flowerbox", Side + 0.14f, -0.08f, 0.45f + i * 0.87f, 90);
        }
    }
}
