using System.Collections.Concurrent;

namespace Tumbletray.Art;

/// <summary>
/// The table on which a level is played: a cloth runner, and wooden boards on both sides, which only wide windows show. Each home has its
/// own, and hard and super hard levels show it in evening or night light. A test checks that all things are easy to see on the table's
/// colours.
/// </summary>
public sealed partial class Tabletop
{
    /// <summary>The size of one piece of the pattern. Three lie side by side on the screen, and more in a wide window.</summary>
    internal const float PatternWidth = 360, PatternHeight = 2520;

    const string Cat = "sleeping cat";

    /// <summary>The distance from the middle to where the boards begin, and the width of the boards.</summary>
    const float RunnerEdge = 800, BoardsWidth = 1856;

    /// <summary>The things beside the runner, for each home. No level asks for them. The cat is in every home.</summary>
    static readonly (string Name, float Size, Vector2 Position, float Turn)[][] thingsByHome =
    [
        [("tea", 430, new(-1240, 470), 24), (Cat, 640, new(-1330, -450), 14), ("open book", 620, new(1290, 300), -16), ("wool", 300, new(1130, -560), 0)],
        [("bowl", 560, new(-1280, 380), 24), ("tea", 380, new(-1150, -420), -30), ("pot plant", 460, new(1240, 540), 0), (Cat, 640, new(1330, -380), -20)],
        [
            ("candlestick", 400, new(-1200, 480), -30), ("letters", 560, new(-1330, -440), 20),
            ("open book", 620, new(1330, -420), 14), (Cat, 600, new(1240, 420), 30),
        ],
        [
            ("watering can", 620, new(-1290, 330), 24), ("pot plant", 340, new(-1130, -460), 30),
            ("pot plant", 480, new(1240, 500), 0), (Cat, 640, new(1330, -380), -20),
        ],
        [("rolling pin", 680, new(-1290, 430), 54), (Cat, 640, new(-1330, -400), 14), ("bowl", 540, new(1290, 420), -24), ("tea", 380, new(1140, -440), 30)],
        [("rope", 560, new(-1290, 400), 0), ("tea", 380, new(-1150, -440), 30), ("letters", 500, new(1310, 460), -16), (Cat, 640, new(1310, -360), -20)],
    ];

    /// <summary>
    /// Parlour cloth, a checked kitchen cloth, attic boards, shadows of leaves in the garden, a baker's marble, waves at the lighthouse. The
    /// pattern is above 0 where it is lighter than the cloth, and below 0 where it is darker.
    /// </summary>
    static readonly (Colour Light, Colour Dark, Func<Vector2, float> Pattern)[] clothsByHome =
    [
        (0x7C9CF8, 0x3C55C4, static p => Line(p.X + p.Y, 90) + Line(p.X - p.Y, 90)),
        (0x3E98D0, 0x1C609C, static p => Step(Wave(p.X, 120)) + Step(Wave(p.Y, 120)) - 1),
        (0xA08CF0, 0x5A46B4, static p => -2 * Line(p.Y, 140) + 0.7f * MathF.Sin(MathF.Floor(p.Y / 140 + 0.5f) * 4.3f)),
        (0x46A0B8, 0x1C6486, Leaves),
        (0xB094EC, 0x6A4CAC, static p => Line(p.X + 70 * Wave(p.Y, 700), 180) - Line(p.Y + 40 * Wave(p.X, PatternWidth), 280)),
        (0x5A90E4, 0x1A4088, static p => Line(p.Y + 16 * Wave(p.X, 120), 80)),
    ];

    static readonly (Colour Light, Colour Dark) evening = (0x9A6CC8, 0x54246C), night = (0x6A58C8, 0x1E1450);

    static readonly ConcurrentDictionary<(int Home, int Difficulty), Tabletop> tabletops = [];

    readonly int difficulty;
    readonly Sprite boards;
    readonly (string Name, float Size, Vector2 Position, float Turn)[] things;

    Tabletop(int home, int difficulty)
    {
        var (light, dark, pattern) = clothsByHome[home - 1];
        (Light, Dark) = difficulty switch { 1 => (light, dark), 2 => evening, _ => night };
        Sprite = Sprite.Painted($"table {home} {difficulty}", new(PatternWidth, PatternHeight), p => Shade(p.Y, pattern(p)));
        boards = Sprite.Painted($"table's wood {home} {difficulty}", new(BoardsWidth, PatternHeight), BoardColour);
        things = thingsByHome[home - 1];
        this.difficulty = difficulty;
    }

    /// <param name="home">The number of the home, from 1 to 6.</param>
    /// <param name="difficulty">The difficulty: 1 for normal, 2 for hard, 3 for super hard.</param>
    public static Tabletop Of(int home, int difficulty) =>
        tabletops.GetOrAdd((Math.Clamp(home, 1, clothsByHome.Length), Math.Clamp(difficulty, 1, 3)), static key => new(key.Home, key.Difficulty));

    /// <summary>The table's colour in the light of the lamp.</summary>
    public Colour Light { get; }

    /// <summary>The table's colour at the edges.</summary>
    public Colour Dark { get; }

    internal Sprite Sprite { get; }

    /// <summary>The colour of shadows on the table.</summary>
    public Colour Shadow => Colour.Mix(Dark, Colour.Black, 0.6f).Fade(0.5f);

    /// <summary>The table is light in the middle, and darker behind the clock and the tray.</summary>
    Colour Shade(float y, float pattern)
    {
        float distance = DistanceFromLight(y);
        var colour = Colour.Mix(Light, Dark, distance * distance);
        return Colour.Mix(colour, pattern > 0 ? Colour.White : Dark, 0.07f * MathF.Abs(pattern));
    }

    /// <summary>Returns 0 in the light of the lamp, just above the middle, and about 1 at the upper and lower edge.</summary>
    static float DistanceFromLight(float y)
    {
        const float lampHeight = 0.52f;
        float height = y / PatternHeight + 0.5f;
        return MathF.Abs(height - lampHeight) * 2;
    }

    /// <summary>Returns the things on all tables. Empty if the window is too narrow to show them.</summary>
    internal static IEnumerable<Sprite> SideSprites(float windowWidth)
    {
        if (windowWidth <= 2 * RunnerEdge) return [];
        return thingsByHome.SelectMany(static home => home).Select(static thing => SpriteOf(thing.Name, thing.Size, thing.Turn));
    }

    /// <summary>
    /// The part of the table that appears only in windows wider than the screen: the boards beside the runner, and the things on them.
    /// </summary>
    internal IEnumerable<Image> CreateSides()
    {
        // The outer boards fill very wide windows. They mirror the inner ones, so that the pattern continues where they meet.
        foreach (int side in (int[])[-1, 1])
        {
            yield return new(boards) { Offset = new(side * (RunnerEdge + 0.5f * BoardsWidth), 0), Scale = new(side, 1, 1) };
            yield return new(boards) { Offset = new(side * (RunnerEdge + 1.5f * BoardsWidth), 0), Scale = new(-side, 1, 1) };
        }
        // In evening and night light, the things are darker, too.
        var tint = Colour.Mix(Colour.White, 0x94809C, 0.1f + 0.2f * difficulty);
        foreach (var (name, size, position, turn) in things)
        {
            var sprite = SpriteOf(name, size, turn);
            var shadow = new Image(sprite) { Offset = position + new Vector2(0.05f, -0.045f) * size, Tint = Colour.Black.Fade(0.3f) };
            var thing = new Image(sprite) { Offset = position, Tint = tint };
            if (name == Cat) thing.Repeat(Breathe);
            yield return shadow;
            yield return thing;
        }
    }

    static Sequence Breathe(Image cat) =>
        new Sequence().Append(cat.ScaleTo(1.03f, 1.7f, Ease.InOutSine).From(1).Loop(2, pingPong: true)).Wait(0.4f);

    static Sprite SpriteOf(string name, float size, float turn) => Things.SpriteOf(name, TableThings.CreateRecipe, size, Things.AnglesFrom(turn, above: 64));

    /// <summary>
    /// Returns the colour of the boards along the table. They get darker towards the upper and lower edge. Next to the runner, its hem lies
    /// on them.
    /// </summary>
    Colour BoardColour(Vector2 p)
    {
        const float boardWidth = 232, hemWidth = 64;
        float x = p.X + BoardsWidth / 2, distance = DistanceFromLight(p.Y);
        float board = MathF.Floor(x / boardWidth), distanceFromSeam = MathF.Min(x - board * boardWidth, (board + 1) * boardWidth - x);
        float grain = MathF.Sin(x * 0.13f + 5 * MathF.Sin(p.Y / 420 + board * 2.1f) + board) * MathF.Sin(x * 0.041f + board);
        float darkness = (difficulty - 1) * 0.16f + 0.3f + 0.06f * MathF.Sin(board * 4.3f) + 0.05f * grain
            + 0.3f * distance * distance + 0.4f * Math.Clamp(1 - distanceFromSeam / 5, 0, 1);
        var wood = Colour.Mix(Colour.Mix(0xD89A64, 0x6A3A2C, darkness), Dark, 0.14f);
        // The cloth's shadow, and its hem with a light line.
        wood = Colour.Mix(wood, Colour.Black, 0.3f * MathF.Exp(-MathF.Max(x - hemWidth, 0) / 16));
        if (x > hemWidth + 0.5f) return wood;
        var cloth = Colour.Mix(Colour.Mix(Light, Dark, distance * distance), Colour.White, x is > 18 and < 30 ? 0.5f : 0.16f);
        return Colour.Mix(cloth, wood, Math.Clamp(x - hemWidth + 0.5f, 0, 1));
    }

    /// <summary>Returns 1 on thin lines that are this far apart, 0 elsewhere.</summary>
    static float Line(float position, float interval)
    {
        float distance = MathF.Abs(position / interval - MathF.Round(position / interval)) * interval;
        return MathF.Max(1 - distance / 3, 0);
    }

    static float Wave(float position, float length) => MathF.Sin(position * MathF.Tau / length);

    /// <summary>Turns a wave into one that is 0 or 1, with a soft edge between them.</summary>
    static float Step(float wave) => Math.Clamp(20 * wave + 0.5f, 0, 1);

    static float Leaves(Vector2 p)
    {
        const float cellSize = 120;
        var cell = new Vector2(MathF.Floor(p.X / cellSize), MathF.Floor(p.Y / cellSize));
        float shadow = 0;
        for (int i = 0; i < 9; i++)
        {
            var neighbour = cell + new Vector2(i % 3 - 1, i / 3 - 1);
            // The leaves repeat after three cells, so that they continue on the next piece of the pattern.
            float random = MathF.Abs(MathF.Sin((neighbour.X % 3 + 3) % 3 * 12.9f + neighbour.Y * 78.2f)) * 43.7f % 1;
            var (sine, cosine) = MathF.SinCos(random * MathF.Tau);
            var offset = p - (neighbour + new Vector2(0.5f + 0.3f * sine, 0.5f + 0.3f * cosine)) * cellSize;
            var leaf = new Vector2(offset.X * cosine - offset.Y * sine, offset.X * sine + offset.Y * cosine) / new Vector2(62, 30);
            shadow = MathF.Max(shadow, Math.Clamp(4 * (1 - leaf.Length()), 0, 1));
        }
        return -1.2f * shadow;
    }
}
