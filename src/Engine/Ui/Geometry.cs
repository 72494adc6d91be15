namespace Tumbletray.Engine;

/// <summary>A rectangle with y pointing up: <see cref="Min"/> is the lower left corner.</summary>
public readonly record struct Area(Vector2 Min, Vector2 Max)
{
    public Vector2 Size => Max - Min;
    public Vector2 Centre => (Min + Max) / 2;
    public float Width => Max.X - Min.X;
    public float Height => Max.Y - Min.Y;
    public bool IsEmpty => Max.X <= Min.X || Max.Y <= Min.Y;

    public static Area Around(Vector2 centre, Vector2 size) => new(centre - size / 2, centre + size / 2);

    public bool Contains(Vector2 p) => p.X >= Min.X && p.X <= Max.X && p.Y >= Min.Y && p.Y <= Max.Y;

    public bool Overlaps(in Area other) =>
        Min.X < other.Max.X && other.Min.X < Max.X && Min.Y < other.Max.Y && other.Min.Y < Max.Y;

    public Area Shrink(in Inset by) => new(Min + new Vector2(by.Left, by.Bottom), Max - new Vector2(by.Right, by.Top));

    public Area Intersect(in Area other) => new(Vector2.Max(Min, other.Min), Vector2.Min(Max, other.Max));
}

/// <summary>Distances from the four sides of a rectangle.</summary>
public readonly record struct Inset(float Left, float Top, float Right, float Bottom)
{
    public Inset(float all) : this(all, all, all, all) { }

    public Inset(float sides, float topAndBottom) : this(sides, topAndBottom, sides, topAndBottom) { }
}

/// <summary>The part of its parent to which a rectangle is attached: a point, or a stretch that grows with the parent.</summary>
public readonly record struct Anchor(Vector2 Min, Vector2 Max)
{
    public static readonly Anchor
        TopLeft = At(0, 1), Top = At(0.5f, 1), TopRight = At(1, 1),
        Left = At(0, 0.5f), Centre = At(0.5f, 0.5f), Right = At(1, 0.5f),
        BottomLeft = At(0, 0), Bottom = At(0.5f, 0), BottomRight = At(1, 0),
        Fill = Stretch(0, 0, 1, 1),
        // As wide as the parent, at its top, in the middle or at the bottom
        TopStretch = Stretch(0, 1, 1, 1), HorizontalStretch = Stretch(0, 0.5f, 1, 0.5f), BottomStretch = Stretch(0, 0, 1, 0),
        // As high as the parent, at its left side, in the middle or at the right side
        LeftStretch = Stretch(0, 0, 0, 1), VerticalStretch = Stretch(0.5f, 0, 0.5f, 1), RightStretch = Stretch(1, 0, 1, 1);

    public static Anchor At(float x, float y) => new(new(x, y), new(x, y));

    public static Anchor Stretch(float left, float bottom, float right, float top) => new(new(left, bottom), new(right, top));
}
