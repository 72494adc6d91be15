/*
 * Lays out the kitchen as a list for the base constructor: a node with land, walls, roof, trees
 * and cat that is there from the start, then the building steps. Roof and Trees only supply nodes
 * for the first part, so they don't depend on how much is built. Where a step has OldThings, they
 * are the shabby things in its place, such as the bucket for the sink.
 */
namespace Tumbletray.Art;

/// <summary>The second home: a sunny kitchen with tiles and a red stove, and lemon trees behind the roof.</summary>
public sealed class GrandmasKitchen : SquareHome
{
    static readonly Colour white = 0xFFFFFF, blue = 0x8CC6F0, stone = 0xB8AC9C, dirt = 0xA89480;

    /// <summary>
    /// Some things stand on those of earlier steps: the kettle at 0.9 on the range and the cake at
    /// 0.82 on the worktable. Reordering the steps would leave them in the air until their support
    /// is built.
    /// </summary>
    public GrandmasKitchen() : base(
    [
        new Node("grounds")
        {
            Children =
            [
                Put("land", Side / 2, -0.12f, Side / 2), .. EdgePlants("tuft", "poppy"),
                .. Walls("tilewall", "post"), Put("kitchenwindow", 1.9f, 1.62f, 0.02f), .. Roof(),
                .. Trees(), .. Cat(0.62f, 0, 3.05f),
            ],
        },
        new HomeStep("tiles", [.. Tiles(white, blue)]) { OldThings = [.. Tiles(stone, dirt, isOld: true)] },
        new HomeStep("sink", [Put("sink", 1.9f, 0, 0.33f)]) { OldThings = [Put("puddlebucket", 1.9f, 0, 0.5f)] },
        new HomeStep("cupboards", [Put("cupboard", 0.33f, 0, 1.1f, 90), Put("cupboard", 0.33f, 0, 2.16f, 90), Put("wallcupboard", 0.17f, 1.72f, 1.1f, 90)])
        {
            OldThings = [Put("crate", 0.4f, 0, 1.1f, 84), Put("opencrate", 0.42f, 0, 1.8f, 100), Put("crate", 0.42f, 0.46f, 1.16f, 112)],
        },
        new HomeStep("stove", [Put("range", 0.78f, 0, 0.34f), Put("stovepipe", 0.78f, 0.98f, 0.14f)]) { OldThings = [Put("dustsheet", 0.85f, 0, 0.5f)] },
        Step("shelf", Put("jarshelf", 0.16f, 1.5f, 2.3f, 90)),
        Step("fridge", Put("fridge", 2.98f, 0, 0.36f)),
        new HomeStep("counter", [Put("worktable", 1.95f, 0, 1.75f), Put("baking", 2.2f, 0.84f, 1.78f)])
        {
            OldThings = [Put("brokenchair", 2.2f, 0, 2, 20)],
        },
        Step("kettle", Put("kettle", 0.99f, 0.9f, 0.38f, 30)),
        Step("chairs", Put("ladderchair", 0.98f, 0, 1.85f, 78), Put("roundchair", 2.98f, 0, 1.6f, -80),
            Put("stool", 1.6f, 0, 2.52f), Put("greenstool", 2.3f, 0, 2.58f)),
        Step("herbs", Put("herbs", 1.9f, 1.1f, 0.16f), Put("herbs", 0.3f, 0.87f, 2.3f, 90)),
        Step("cake", Put("grandcake", 1.62f, 0.82f, 1.75f), Glow(1.62f, 1.2f, 1.75f, 3, 0xFFE9A0)),
    ])
    {
    }

    public override RectNode Sky => new Scenery(0xFFBE5C, 0xFFF4D6, Art.Sky.Clouds(0xFFF3DC));

    static IEnumerable<Node> Roof()
    {
        // Each pass adds one piece above each of the two walls. It starts at -0.25, so that the
        // rows meet behind the far corner.
        for (float at = -0.25f; at < Side - 0.3f; at += 0.5f)
        {
            yield return Put("eaves", at, 2.5f, -0.12f);
            yield return Put("eaves", -0.12f, 2.5f, at, 90);
        }
        yield return Put("chimney", 0.9f, 2.75f, -0.4f);
    }

    /// <summary>
    /// Negative positions lie behind the walls, so one crown shows above each of them. The lemons
    /// are placed about 0.3 to 0.4 nearer to the viewer than the middle of their crown, so that the
    /// leaves don't hide them.
    /// </summary>
    static IEnumerable<Node> Trees() =>
    [
        .. TreeCrown(2.1f, -1.2f,
            (0, 2.9f, 0, 1.3f, 0x6CC24A), (-0.6f, 2.7f, 0.1f, 1, 0x55AE48), (0.5f, 2.7f, 0, 1, 0x5CB648), (0.1f, 3.4f, -0.1f, 1, 0x8BD258)),
        .. TreeCrown(-1.2f, 2.05f,
            (0, 2.9f, 0, 1.25f, 0x5CB648), (0.1f, 2.7f, -0.6f, 1, 0x7CCB50), (0, 2.7f, 0.5f, 0.95f, 0x6CC24A), (-0.1f, 3.4f, 0, 0.95f, 0x8BD258)),
        Put("lemons", 2.2f, 3.2f, -0.85f), Put("lemons", 1.6f, 3, -0.8f, 60), Put("lemons", -0.95f, 3.2f, 2.2f), Put("lemons", -0.9f, 3, 1.6f, 80),
    ];
}
