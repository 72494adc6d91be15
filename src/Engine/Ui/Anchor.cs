namespace Tumbletray.Engine;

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
