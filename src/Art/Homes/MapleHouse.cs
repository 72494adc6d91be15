namespace Tumbletray.Art;

/// <summary>The first home: Maple House and its parlour.</summary>
public class MapleHouse : SquareHome
{
    static readonly Colour honey = new(0.97f, 0.74f, 0.46f), grey = new(0.66f, 0.6f, 0.56f);

    /// <summary>Now and then a leaf falls from the maple. It is painted as an oval with two pointed ends.</summary>
    static readonly ParticleSettings fallingLeaves = new()
    {
        Sprites = [Sprite.Painted("leaf", new(26, 40), p => Colour.White.Fade(Math.Clamp(13 * (1 - p.Y * p.Y / 400) - MathF.Abs(p.X), 0, 1)))],
        Colours = [0xFF8A3D, 0xF2653C, 0xFFB04A], TintOverLifetime = [Colour.Clear, Colour.White, Colour.White, Colour.White, Colour.White, Colour.Clear],
        Burst = 1, Duration = 45, Loops = true, Lifetime = (8, 12), EmitterSize = new(800, 160), Speed = (50, 90), Direction = -75, Spread = 40,
        Rotation = (0, 360), Spin = (-50, 50), Flutter = 0.22f,
    };

    public MapleHouse() : base(
    [
        new Node("grounds") { Children = [.. Surroundings(), .. Walls("wall", "post"), Put("doorstep", 1.7f, -0.07f, 3.82f)] },
        new HomeStep("floor", [.. Boards(honey)]) { OldThings = [.. Boards(grey, isOld: true)] },
        new HomeStep("window", [Put("window", 2, 1.52f, 0.02f), Put("tulips", 2.3f, 1.05f, 0.12f)]) { OldThings = [Put("boardedwindow", 2, 1.5f, 0.03f)] },
        Step("curtains", Put("curtain", 1.3f, 1.5f, 0.13f), Put("curtain", 2.7f, 1.5f, 0.13f), Put("rod", 2, 2.16f, 0.13f)),
        Step("rug", Put("rug", 2, 0, 2.05f)),
        new HomeStep("sofa", [Put("sofa", 2.05f, 0, 0.52f), Put("picture", 0.02f, 1.62f, 1.2f, 90)]) { OldThings = [Put("dustsheet", 2.1f, 0, 0.62f, -6)] },
        new HomeStep("table", [Put("table", 1.8f, 0.02f, 1.75f, 45), Put("tea", 1.8f, 0.48f, 1.75f, 40)]) { OldThings = [Put("brokenchair", 2.75f, 0, 2, 30)] },
        new HomeStep("bookshelf",
        [
            Put("bookshelf", 0.24f, 0, 2.4f, 90),
            Put("books", 0.26f, 0.38f, 2.4f, 90), Put("morebooks", 0.26f, 0.89f, 2.4f, 90), Put("books", 0.26f, 1.4f, 2.4f, 90),
        ])
        {
            OldThings = [Put("crate", 0.42f, 0, 2.2f, 82), Put("opencrate", 0.5f, 0, 2.85f, 104), Put("crate", 0.4f, 0.46f, 2.24f, 112)],
        },
        new HomeStep("plant", [Put("plant", 0.5f, 0, 0.5f)]) { OldThings = [Put("wiltedplant", 0.5f, 0, 0.5f)] },
        Step("lamp", Put("lamp", 3.2f, 0, 0.36f), Glow(3.2f, 1.4f, 0.36f, 3.2f, 0xFFC24A)),
        new HomeStep("cat", [Put("yarn", 1, 0, 3.05f, 40), .. Cat(2.5f, 0.03f, 2.7f)])
        {
            // Before this step is built, the cat watches the work from the doorstep.
            OldThings = [.. Cat(1.7f, -0.02f, 3.82f)],
        },
    ])
    {
    }

    static IEnumerable<Node> Surroundings()
    {
        yield return Put("land", Side / 2, -0.12f, Side / 2);
        foreach (var part in Maple(-0.6f, 1.75f, 1)) yield return part;
        foreach (var part in Maple(1.8f, -0.8f, 0.84f)) yield return part;
        yield return PlaceEffect(fallingLeaves, -0.6f, 2.6f, 1.75f);
        foreach (var plant in EdgePlants("tuft", "daisy")) yield return plant;
    }

    /// <summary>A maple behind a wall, taller than the wall.</summary>
    static IEnumerable<Node> Maple(float x, float z, float size)
    {
        yield return Put("maple", Point(x, -0.1f, z), turn: 45, stretch: new(1, size, 1));
        // Positions as the viewer sees them: to the right, up and towards the viewer.
        (float Right, float Up, float Forward, float Scale, int Colour)[] leafBalls =
        [
            (-0.5f, 2.74f, 0, 0.92f, 0xFFE0C8), (0.52f, 2.78f, 0, 0.88f, 0xFFF4D0),
            (0, 3.1f, -0.1f, 1.05f, 0xFFFFFF), (0.06f, 2.84f, 0.3f, 0.72f, 0xFFC8B4),
        ];
        foreach (var (right, up, forward, scale, colour) in leafBalls)
        {
            // The viewer looks at the house diagonally. 0.7 is the sine of 45 degrees. The turns only make the balls look different.
            yield return Put("mapleleaves", Point(x + (right + forward) * 0.7f * size, up * size, z + (forward - right) * 0.7f * size),
                turn: right * 200 + x * 50, stretch: new(scale * size), tint: colour);
        }
    }
}

/// <summary>Maple House by moonlight, when its lamp shines brightest.</summary>
public sealed class MapleHouseByNight : MapleHouse
{
    public MapleHouseByNight() => ApplyLight(new(0.6f, 0.62f, 0.98f), "lamp");

    public override RectNode Sky => new Scenery(0x1B2A6B, 0x6C86D8, Art.Sky.Night(), Art.Sky.Clouds(new(0.5f, 0.58f, 0.95f, 0.8f)));
}
