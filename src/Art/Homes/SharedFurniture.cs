using static Tumbletray.Engine.Clay;

namespace Tumbletray.Art;

/// <summary>The parts that all homes share: land, walls and floorboards.</summary>
static class SharedFurniture
{
    /// <summary>Half the width of a wall strip, and slightly more, so that there is no gap between two strips.</summary>
    public const float StripHalfWidth = 0.251f;

    const uint Cream = 0xFFF8EA;

    /// <summary>
    /// The recipes, each with the thing's radius and the height of its centre. Boards, tiles and leaves are white, because each home tints them.
    /// </summary>
    public static readonly Dictionary<string, SceneryPiece> All = new()
    {
        ["land"] = new(Land, Radius: 2.75f, CentreHeight: -0.75f),
        ["wall"] = new(Wall, 1.3f, 1.24f),
        ["board"] = new(() => Box(0.58f, 0.05f, 0.122f, 0.018f, 0xFFFFFF), 0.6f),
        ["post"] = new(Post, 1.28f, 1.24f),
        ["leaves"] = new(Leaves, 0.68f),
        ["tuft"] = new(Tuft, 0.22f, 0.08f),
        ["daisy"] = new(() => Flower(0xFFFFFF, 0xFFCB2E), 0.2f, 0.12f),
        ["poppy"] = new(() => Flower(0xF0483C, 0x4A3040), 0.2f, 0.12f),
        ["tile"] = new(() => Box(0.244f, 0.03f, 0.244f, 0.016f, 0xFFFFFF), 0.36f),
    };

    /// <summary>A floating block of earth with grass hanging over its edges. Its centre is below the middle of the floor.</summary>
    static Clay Land() => Solid(0x9A6A45, p =>
        {
            float depth = Math.Clamp(-p.Y / 1.6f, 0, 1);
            // The distance from the middle, measured so that the outline is a square with round corners
            float distance = MathF.Pow(MathF.Pow(MathF.Abs(p.X), 8) + MathF.Pow(MathF.Abs(p.Z), 8), 0.125f);
            float bumps = MathF.Sin(p.X * 5 + p.Y * 3) * MathF.Sin(p.Z * 5 - p.Y * 4) * MathF.Min(depth * 4, 1);
            float halfWidth = 1.9f * (1 - 0.75f * depth * depth * depth) - 0.35f * depth + 0.05f * bumps;
            // 0.7 makes up for distances that the formula overestimates.
            return MathF.Max((distance - halfWidth) * 0.7f, MathF.Max(p.Y, -1.7f - p.Y)) - 0.04f;
        })
        .Paint((p, old) =>
        {
            float grassEdge = -0.2f - 0.06f * MathF.Sin(p.X * 13 + 1) * MathF.Sin(p.Z * 13) - 0.05f * MathF.Cos((p.X - p.Z) * 7);
            if (p.Y > grassEdge) return Colour(0x8ED45A);
            if (p.Y > grassEdge - 0.09f) return Colour(0x6B4630);
            return MathF.Sin(p.Y * 9 + 0.5f * MathF.Sin(p.X * 2 + p.Z * 2)) > 0.55f ? Colour(0xB58356) : old;
        });

    /// <summary>
    /// A part that runs along a wall: paper, panels, rails or mouldings. It is a little too long, and <see cref="AsStrip"/> cuts off its
    /// ends.
    /// </summary>
    public static Clay Bar(float halfHeight, float halfDepth, float rounding, uint colour) =>
        Box(StripHalfWidth + 0.1f, halfHeight, halfDepth, rounding, colour);

    /// <summary>Cuts a wall to a strip half a unit wide. <see cref="SquareHome"/> puts such strips side by side.</summary>
    public static Clay AsStrip(this Clay wall) => wall.Intersect(Box(StripHalfWidth, 3, 1, 0, 0));

    /// <summary>A strip of wall half a unit wide: skirting, panel, rail, paper and moulding.</summary>
    static Clay Wall()
    {
        Clay CreamBar(float halfHeight, float halfDepth, float rounding, float y) => Bar(halfHeight, halfDepth, rounding, Cream).Move(0, y, 0);
        return Bar(1.2f, 0.06f, 0, 0xDDF2F6).Move(0, 1.2f, -0.06f)
            .Paint(0xC2E5F0, p => MathF.Abs(p.X) < 0.125f)
            .Add(CreamBar(0.42f, 0.03f, 0, 0.42f)) // panel
            .Cut(Box(0.17f, 0.24f, 0.05f, 0.03f, Cream).Move(0, 0.46f, 0.055f), 0.02f)
            .Add(CreamBar(0.08f, 0.055f, 0.02f, 0.08f)) // skirting
            .Add(CreamBar(0.035f, 0.045f, 0.015f, 0.85f)) // rail
            .Add(CreamBar(0.055f, 0.12f, 0.04f, 2.42f).Move(0, 0, -0.06f)) // moulding
            .AsStrip();
    }

    /// <summary>Closes the corner between the walls.</summary>
    static Clay Post() => Box(0.061f, 1.2f, 0.061f, 0, 0xCFE8EE).Move(0, 1.2f, 0).Add(Box(0.12f, 0.055f, 0.12f, 0.03f, Cream).Move(0, 2.42f, 0));

    /// <summary>
    /// A ball of foliage. Trees consist of several in different colours. The leaves are small and dense, so that a tree stays in the
    /// background.
    /// </summary>
    static Clay Leaves() =>
        Ball(0.52f, 0xFFFFFF).Scatter(SphereDirections(130), static i => Ellipsoid(0.08f, 0.105f, 0.028f, i % 3 == 0 ? 0xFFFFFFu : 0xF6F6F6u).Turn(8, 0, 0), spin: 50);

    static Clay Tuft() => Rod(new(0, 0, 0), new(0.07f, 0.17f, 0), 0.03f, 0.008f, 0x6CBF3F).RepeatAround(3)
        .Add(Rod(new(0, 0, 0), new(0.02f, 0.22f, 0), 0.03f, 0.008f, 0x7FD04B));

    static Clay Flower(uint petals, uint centre) => Rod(new(0, 0, 0), new(0, 0.2f, 0), 0.012f, 0.012f, 0x5CB338)
        .Add(Ellipsoid(0.05f, 0.014f, 0.026f, petals).Move(0.055f, 0.21f, 0).RepeatAround(6))
        .Add(Ball(0.032f, centre).Move(0, 0.22f, 0));

    /// <summary>
    /// A window for a wall, with its centre in the origin. <paramref name="view"/> returns the colour behind the glass at a point whose
    /// coordinates are from -1 to 1.
    /// </summary>
    public static Clay Window(uint frame, Func<float, float, Vector3> view, float halfWidth = 0.56f, float halfHeight = 0.46f) =>
        Box(halfWidth, halfHeight, 0.03f, 0, 0x8FD6FF)
            .Paint((p, _) => view(p.X / halfWidth, p.Y / halfHeight))
            .Add(Box(halfWidth + 0.08f, halfHeight + 0.08f, 0.06f, 0.025f, frame).Cut(Box(halfWidth, halfHeight, 1, 0.02f, frame), 0.01f))
            // The glazing bars and the sill
            .Add(Box(0.028f, halfHeight, 0.045f, 0.015f, frame)).Add(Box(halfWidth, 0.028f, 0.045f, 0.015f, frame))
            .Add(Box(halfWidth + 0.14f, 0.045f, 0.13f, 0.03f, frame).Move(0, -halfHeight - 0.09f, 0.05f));
}
