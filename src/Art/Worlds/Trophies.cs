using static Tumbletray.Art.Dioramas;
using static Tumbletray.Art.Parts;
using static Tumbletray.Engine.Clay;
using static Tumbletray.Engine.Colour;

namespace Tumbletray.Art;

/// <summary>
/// The hall of the weekly cup: six cups on a staircase, each on its own step. The cup that is being played for comes to life.
/// </summary>
public static class Trophies
{
    const uint Gold = 0xFFC23A, Carpet = 0xD82C40, Wood = 0xA8441E;

    /// <summary>The six cups, lowest first, and the same cups alive. "cupfriend" is the golden one.</summary>
    public static readonly IReadOnlyList<string>
        Cups = ["cup_bronze", "cup_silver", "cup_gold", "cup_emerald", "cup_ruby", "cup_diamond"],
        CupCharacters = ["cupfriend_bronze", "cupfriend_silver", "cupfriend", "cupfriend_emerald", "cupfriend_ruby", "cupfriend_diamond"];

    static readonly Sprite[] halls = [.. Cups.Select(static (_, current) => Dioramas.CreateLandscape($"trophy hall {current + 1}",
        () => Hall(current), Cabinet, p => Wall(p, CupPosition(current, current).X),
        neighbour: () => Landing(StepsOf(current)[^1].Height), leftNeighbour: () => Landing(StepsOf(current)[0].Height)))];

    /// <summary>The shelves along which players climb the ranking.</summary>
    public static readonly Sprite Shelves = Dioramas.CreateLandscape("trophy case", ShelfTile, ShelfTile,
        PaintedSkies.WithSun(0xFFC84A, 0xE8762A, 0xFFF0A8, sunY: 60), lowerPartZ: 0);

    /// <summary>Returns the hall while this cup is played for. Cups are counted from 0. Its step is free for the living cup.</summary>
    public static Sprite Landscape(int current) => halls[current];

    /// <summary>Returns the position of a cup's foot in that hall, in UI units from the middle of the screen's upper edge.</summary>
    public static Vector2 CupPosition(int current, int cup)
    {
        var (x, height, _) = StepsOf(current)[cup];
        // The living cup has its arms on its hips and needs room for them.
        if (cup == current) x = Math.Clamp(x, -0.63f, 0.63f);
        // The floor is 833 units below the upper edge. The hall is tilted, which makes heights a little smaller.
        return new Vector2(x, height * 0.97f) * UnitSize - new Vector2(0, 833);
    }

    /// <summary>
    /// Returns the middle, the height and half of the width of each step. The current cup has the widest step. The next cup, which is the
    /// goal, has the second widest.
    /// </summary>
    static (float X, float Height, float HalfWidth)[] StepsOf(int current)
    {
        const float currentHalfWidth = 0.33f, nextHalfWidth = 0.2f, leftEdge = -1.03f, totalWidth = 2.06f, currentHeight = 0.23f, nextHeight = 0.4f;
        int cupsAbove = Cups.Count - 1 - current;
        bool hasNext = cupsAbove > 0;
        float otherHalfWidth = hasNext
            ? (totalWidth / 2 - currentHalfWidth - nextHalfWidth) / (Cups.Count - 2)
            : (totalWidth / 2 - currentHalfWidth) / (Cups.Count - 1);
        float dropPerStep = MathF.Min(0.085f, 0.17f / Math.Max(current, 1));
        float risePerStep = MathF.Min(0.15f, 0.32f / Math.Max(cupsAbove - 1, 1));

        var steps = new (float X, float Height, float HalfWidth)[Cups.Count];
        float rightEdge = leftEdge;
        for (int cup = 0; cup < steps.Length; cup++)
        {
            float halfWidth = (cup - current) switch { 0 => currentHalfWidth, 1 => nextHalfWidth, _ => otherHalfWidth };
            rightEdge += halfWidth * 2;
            float height = cup <= current ? currentHeight - (current - cup) * dropPerStep : nextHeight + (cup - current - 1) * risePerStep;
            steps[cup] = (rightEdge - halfWidth, height, halfWidth);
        }
        return steps;
    }

    /// <summary>The shadow below the hall, under which boards slide.</summary>
    public static readonly Sprite Shade = Sprite.Painted("shade below a stage", new(12, 76),
        static p => new Colour(0.2f, 0.04f, 0.03f, 0.7f * MathF.Pow(p.Y / 76 + 0.5f, 1.4f)), border: new(4, 0, 4, 0));

    /// <summary>The wall behind the cups, with rays of light around the living one.</summary>
    /// <param name="cupX">The distance of the living cup from the middle, in units.</param>
    static Colour Wall(Vector2 p, float cupX)
    {
        var fromCup = p - new Vector2(cupX, -60);
        float distance = fromCup.Length() / UnitSize;
        float ray = Math.Clamp(MathF.Sin(MathF.Atan2(fromCup.Y, fromCup.X) * 14) * distance * 24 + 0.5f, 0, 1);
        var paper = Mix(Mix(0xFFE27A, 0xFFB63A, Math.Clamp(distance, 0, 1)), 0xE8762A, Math.Clamp(distance - 0.8f, 0, 1));
        return Mix(paper, 0xFFF2B4, ray * Math.Clamp(0.62f - distance * 0.32f, 0.12f, 0.6f));
    }

    static Clay Hall(int current)
    {
        var steps = StepsOf(current);
        float CupSize(int cup) => cup == current + 1 ? 0.175f : MathF.Min(0.1f + cup * 0.004f, steps[cup].HalfWidth * 0.86f);
        var cups = Combine(Enumerable.Range(0, steps.Length).Where(cup => cup != current)
            .Select(cup => Thing(Cups[cup], CupSize(cup), steps[cup].X, steps[cup].Height, -0.2f, turn: 14)));
        return Floor().Add(Combine(steps.Select(Step))).Add(cups)
            .Add(Ribbon(0x3F62D8).Move(-0.9f, 0.9f, -0.66f)).Add(Ribbon(0x3F62D8).Move(0.92f, 1.14f, -0.66f))
            .TiltToViewer(-0.62f);
    }

    /// <summary>The staircase continues on both sides of the page, as high as its outermost step there.</summary>
    static Clay Landing(float height) => Floor().Add(Step((0, height, 1.1f)))
        .Add(Ribbon(0x3F62D8).Move(-0.5f, 1.14f, -0.66f)).Add(Ribbon(0x3F62D8).Move(0.5f, 1.14f, -0.66f))
        .TiltToViewer(-0.62f);

    static Clay Floor() =>
        Box(1.5f, 0.1f, 1, 0.01f, Wood).Paint(0x8E3618, static p => GridDistance(p.Z, 0.17f) < 0.008f).Move(0, -0.1f, 0)
            .Add(Box(1.5f, 0.05f, 0.05f, 0.03f, 0).Gold().Move(0, -0.02f, 0.94f));

    static Clay Step((float X, float Height, float HalfWidth) step)
    {
        float halfDepth = 0.34f;
        return Box(step.HalfWidth + 0.006f, step.Height / 2, halfDepth, 0.015f, 0xC8582A)
            .Paint(0xB04A22, static p => GridDistance(p.Y, 0.14f) < 0.006f)
            .Move(0, step.Height / 2, 0)
            .Add(Star(0).Gold().Scale(MathF.Min(0.07f, step.Height * 0.2f)).Move(0, step.Height / 2 - 0.01f, halfDepth + 0.01f))
            .Add(Box(step.HalfWidth + 0.012f, 0.022f, halfDepth + 0.03f, 0.018f, 0).Gold().Move(0, step.Height - 0.02f, 0))
            .Add(Box(step.HalfWidth - 0.025f, 0.02f, halfDepth, 0.016f, Carpet).Move(0, step.Height, 0))
            .Move(step.X, 0, -0.26f);
    }

    /// <summary>A ribbon that hangs from above and ends in two tips.</summary>
    static Clay Ribbon(uint rgb) => Plate(0.02f, 0.012f, rgb, new(-0.1f, 0.6f), new(0.1f, 0.6f), new(0.1f, -0.3f), new(0, -0.2f), new(-0.1f, -0.3f))
        .Paint(Gold, static p => MathF.Abs(p.X) is > 0.07f and < 0.086f).Add(Star(0).Gold().Scale(0.06f).Move(0, 0, 0.03f));

    /// <summary>The cabinet on which the staircase stands. Its carved panels are plain enough for names in front of them.</summary>
    static Clay Cabinet()
    {
        var panel = Box(0.4f, 0.5f, 0.06f, 0.02f, 0x8C3422).Cut(Box(0.34f, 0.44f, 0.04f, 0.03f, 0x7A2A20).Move(0, 0, 0.06f), 0.02f);
        return Box(1.5f, 1.5f, 0.1f, 0, 0x5C2018).Move(0, 0, -0.1f)
            .Add(Combine(new[] { -0.82f, 0, 0.82f }.SelectMany(x => new[] { -0.54f, 0.54f }.Select(y => panel.Move(x, y, 0)))))
            .Add(Box(1.5f, 0.03f, 0.1f, 0.02f, 0).Gold().Move(0, 1.04f, 0));
    }

    /// <summary>
    /// Shelves above each other, each with room for a name board and with light between them. The picture can be repeated without a seam.
    /// </summary>
    static Clay ShelfTile()
    {
        const float spacing = 0.4f;
        var shelf = Box(1.5f, 0.03f, 0.1f, 0.014f, 0xC8622E).Add(Box(1.5f, 0.011f, 0.03f, 0.01f, 0).Gold().Move(0, 0.024f, 0.09f))
            .Add(Box(1.5f, 0.014f, 0.088f, 0.01f, 0x9C4420).Move(0, -0.036f, 0));
        var post = Box(0.05f, 1.5f, 0.2f, 0.03f, 0x8C3422).Add(Box(0.012f, 1.5f, 0.03f, 0.01f, 0).Gold().Move(0, 0, 0.19f));
        return Combine(Enumerable.Range(-3, 7).Select(i => shelf.Move(0, i * spacing, 0))).Add(post.Move(0.965f, 0, 0.02f).MirrorX());
    }
}
