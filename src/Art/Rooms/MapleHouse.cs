/*
 * Lays out one home entirely as data: the constructor hands its base class a view point, a zoom
 * and a list of nodes, with the fixed grounds first and the building steps after them. Land, Walls
 * and Boards are iterators that the list spreads while it is being made, so each house gets nodes
 * of its own. The floor covers 0 to Side in x and z, and the walls stand along x = 0 and z = 0.
 * Variation comes from loop indices rather than random numbers, so the layout is the same each
 * time.
 */
namespace Tumbletray.Art;

/// <summary>The first home: Maple House and its parlour.</summary>
public sealed class MapleHouse : Home
{
    /// <summary>
    /// A wall of length Side takes seven strips, and a floor row takes three boards. Board repeats
    /// the 3.5 of Side, so both must change together.
    /// </summary>
    const float Side = 3.5f, Strip = 0.5f, Board = 3.5f / 3;

    /// <summary>
    /// A single particle whose life is float.MaxValue, so the glow stays for as long as the lamp
    /// does.
    /// </summary>
    static readonly ParticleRecipe lamplight = new()
    {
        Sprites = [Bits.Glow], Colours = [0xFFC24A], Tints = [Colour.White.Fade(0.8f)],
        Burst = 1, Life = (float.MaxValue, float.MaxValue), Size = (5.5f, 5.5f),
    };

    /// <summary>Now and then the maple lets go of a leaf.</summary>
    static readonly ParticleRecipe fallingLeaves = new()
    {
        Sprites = [Sprite.Painted("leaf", new(26, 40), p => Colour.White.Fade(Math.Clamp(13 * (1 - p.Y * p.Y / 400) - MathF.Abs(p.X), 0, 1)))],
        Colours = [0xFF8A3D, 0xF2653C, 0xFFB04A], Tints = [Colour.Clear, Colour.White, Colour.White, Colour.White, Colour.White, Colour.Clear],
        Burst = 1, Seconds = 45, Loops = true, Life = (8, 12), Around = new(800, 160), Speed = (50, 90), Direction = -75, Spread = 40,
        Turn = (0, 360), Spin = (-50, 50), Flutter = 0.22f,
    };

    /// <summary>
    /// Arguments for the base class are evaluated before the instance exists, so helpers called
    /// here must be static. Old things share the place of their replacements, as both plants do at
    /// (0.5, 0, 0.5).
    /// </summary>
    public MapleHouse() : base(new(Side / 2, 0.8f, Side / 2), zoom: 0.93f,
    [
        new Node("grounds") { Children = [.. Land(), .. Walls(), Put("doorstep", 1.7f, -0.07f, 3.82f)] },
        new HomeStep("floor", [.. Boards()]) { Before = [.. Boards(isOld: true)] },
        new HomeStep("window", [Put("window", 2, 1.52f, 0.02f), Put("tulips", 2.3f, 1.05f, 0.12f)]) { Before = [Put("boardedwindow", 2, 1.5f, 0.03f)] },
        Step("curtains", Put("curtain", 1.3f, 1.5f, 0.13f), Put("curtain", 2.7f, 1.5f, 0.13f), Put("rod", 2, 2.16f, 0.13f)),
        Step("rug", Put("rug", 2, 0, 2.05f)),
        new HomeStep("sofa", [Put("sofa", 2.05f, 0, 0.52f), Put("picture", 0.02f, 1.62f, 1.2f, 90)]) { Before = [Put("dustsheet", 2.1f, 0, 0.62f, -6)] },
        new HomeStep("table", [Put("table", 1.8f, 0.02f, 1.75f, 45), Put("tea", 1.8f, 0.48f, 1.75f, 40)]) { Before = [Put("brokenchair", 2.75f, 0, 2, 30)] },
        new HomeStep("bookshelf",
        [
            Put("bookshelf", 0.24f, 0, 2.4f, 90), Put("books", 0.26f, 0.38f, 2.4f, 90), Put("morebooks", 0.26f, 0.89f, 2.4f, 90), Put("books", 0.26f, 1.4f, 2.4f, 90),
        ]) { Before = [Put("crate", 0.42f, 0, 2.2f, 82), Put("opencrate", 0.5f, 0, 2.85f, 104), Put("crate", 0.4f, 0.46f, 2.24f, 112)] },
        new HomeStep("plant", [Put("plant", 0.5f, 0, 0.5f)]) { Before = [Put("wiltedplant", 0.5f, 0, 0.5f)] },
        Step("lamp", Put("lamp", 3.2f, 0, 0.36f), Play(lamplight, 3.2f, 1.4f, 0.36f)),
        new HomeStep("cat", [Put("yarn", 1, 0, 3.05f, 40), .. Cat(2.5f, 0.03f, 2.7f)])
        {
            // It has watched it all from the doorstep.
            Before = [.. Cat(1.7f, -0.02f, 3.82f)],
        },
    ])
    {
    }

    static IEnumerable<Node> Land()
    {
        yield return Put("land", Side / 2, -0.12f, Side / 2);
        yield return Put("trunk", -0.75f, -0.1f, -0.75f);
        yield return Play(fallingLeaves, -0.75f, 2.4f, -0.75f);
        (float X, float Y, float Z, float Size, uint Colour)[] crown =
        [
            (0, 2.3f, 0, 1.5f, 0xFF7A3C), (-0.75f, 2.05f, 0.65f, 1.25f, 0xFF9A3D), (0.7f, 2, -0.75f, 1.3f, 0xF25C3B),
            (0.15f, 3, -0.15f, 1.15f, 0xFFA443), (-0.6f, 2.7f, 0.4f, 0.95f, 0xF56A3A), (0.6f, 2.75f, -0.5f, 0.9f, 0xFF8F3D),
            (-1.25f, 1.6f, 1.2f, 0.85f, 0xF2653C), (1.25f, 1.65f, -1.2f, 0.8f, 0xFFB04A),
        ];
        // The crown's offsets are relative to the trunk at (-0.75, -0.75). Turning by X * 200
        // shows the one leaves model from different sides: 0.7 gives 140.
        foreach (var ball in crown)
            yield return Put("leaves", Place(-0.75f + ball.X, ball.Y, -0.75f + ball.Z), ball.X * 200, new(ball.Size), (int)ball.Colour);
        for (int i = 0; i < 12; i++)
        {
            // The last term shifts plants by 0, 0.08 or 0.04 in turn to break the even spacing.
            // The last plant lands at 0.1 + 3.3 + 0.04 = 3.44, still within Side.
            float at = 0.1f + i * 0.3f + i * 5 % 3 * 0.04f;
            yield return Put(i % 3 == 1 ? "daisy" : "tuft", at, -0.1f, Side + 0.12f, i * 40);
            yield return Put(i % 4 == 2 ? "daisy" : "tuft", Side + 0.12f, -0.1f, at, i * 50);
        }
    }

    static IEnumerable<Node> Walls()
    {
        yield return Put("post", -0.06f, 0, -0.06f);
        // Strips are placed by their centres, from 0.25 to 3.25, so their edges meet at the wall's
        // ends.
        for (float at = Strip / 2; at < Side; at += Strip)
        {
            yield return Put("wall", at, 0, 0);
            // Light falls in from the left, so that wall needs help.
            yield return Put("wall", Place(0, 0, at), 90, Vector3.One, new(1.12f, 1.11f, 1.08f));
        }
    }

    /// <summary>Rows along the right wall whose joints are staggered. Old ones are grey, a little crooked, and some are missing.</summary>
    static IEnumerable<Node> Boards(bool isOld = false)
    {
        var wood = isOld ? new Colour(0.66f, 0.6f, 0.56f) : new(0.97f, 0.74f, 0.46f);
        for (int row = 0; row < 14; row++)
            for (float x = row % 2 * -Board / 2; x < Side - 0.01f; x += Board)
            {
                // Odd rows start half a board before the wall, so their first and last boards are
                // cut to half length here. The loop's margin of 0.01 keeps rounding from adding a
                // sliver at the end of even rows.
                float from = MathF.Max(x, 0), to = MathF.Min(x + Board, Side);
                // A repeatable number that varies the boards. The smallest in an odd row is 5 - 2
                // = 3, so the remainders below are not negative.
                int look = row * 5 + (int)(x * 4);
                // In row 11, the board at x = 1.75 gets 55 + 7 = 62, and 62 % 17 = 11 leaves a gap
                // there.
                if (isOld && look % 17 == 11) continue;
                // Old boards range from 0.84 to 1.05, new ones only from 0.94 to 1.012. Even the
                // brightest keeps its colour channels below 1.
                float shade = isOld ? 0.84f + look * 3 % 7 * 0.035f : 0.94f + look % 7 * 0.012f;
                yield return Put("board", Place((from + to) / 2, -0.05f, (row + 0.5f) * 0.25f), isOld ? look % 3 - 1 : 0, new((to - from) / Board, 1, 1),
                    new(wood.R * shade, wood.G * shade, wood.B * shade));
            }
    }
}
