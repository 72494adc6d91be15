namespace Tumbletray.Art;

/// <summary>
/// A fishing rod that bends towards whatever pulls on it, and its line. The rod's foot is the node's pivot. Rod and line are drawn from
/// short pieces.
/// </summary>
public sealed class BentRod : RectNode
{
    const int SegmentCount = 26;

    /// <summary>A piece of a round rod that is lit from the left, to be tinted. The line is drawn with it, too.</summary>
    static readonly Sprite roundPiece = Sprite.Painted("rod", new(24, 24), static p =>
    {
        float across = p.X / 12;
        float shine = MathF.Abs(across + 0.35f) < 0.14f ? 0.3f : 0;
        float light = 1.12f - 0.55f * MathF.Max(across, 0) - 0.2f * MathF.Max(-across - 0.5f, 0) + shine;
        return new(light, light, light, Math.Clamp((12 - MathF.Abs(p.X)) / 1.5f, 0, 1));
    });

    static readonly Area fullTexture = new(Vector2.Zero, Vector2.One);

    /// <summary>The position of the rod's tip, from its foot.</summary>
    public Vector2 Tip { get; set; } = new(0, 1000);

    /// <summary>
    /// The control point of the rod's curve, from its foot. The rod starts in this direction and bends towards <see cref="Tip"/>.
    /// </summary>
    public Vector2 ControlPoint { get; set; } = new(0, 700);

    /// <summary>The end of the line. Null if there is no line.</summary>
    public Vector2? LineEnd { get; set; }

    /// <summary>How far the line sags in its middle.</summary>
    public float Slack { get; set; }

    /// <summary>The tension of the line, from 0 to 1. The higher it is, the redder the rod and the line are.</summary>
    public float Tension { get; set; }

    public Colour WoodColour { get; set; } = 0xE8A24A;

    protected override void OnDraw(Painter painter)
    {
        if (LineEnd is { } lineEnd) DrawLine(painter, lineEnd);
        for (int i = 0; i < SegmentCount; i++)
        {
            float from = (float)i / SegmentCount, to = (i + 1f) / SegmentCount;
            bool hasBinding = i % 6 == 5;
            var colour = hasBinding ? (Colour)0xF2453A : Colour.Mix(WoodColour, 0xFF4A2A, Tension * from * from);
            int bindingThickness = hasBinding ? 3 : 0;
            DrawSegment(painter, PointAt(from), PointAt(to), HalfWidthAt(from) + bindingThickness, HalfWidthAt(to) + bindingThickness, colour);
        }
    }

    Vector2 PointAt(float t) => (2 * t * (1 - t) * ControlPoint) + t * t * Tip;

    static float HalfWidthAt(float t) => float.Lerp(25, 5, MathF.Sqrt(t));

    void DrawLine(Painter painter, Vector2 end)
    {
        const int segmentCount = 10;
        var last = Tip;
        for (int i = 1; i <= segmentCount; i++)
        {
            float t = (float)i / segmentCount;
            var next = Vector2.Lerp(Tip, end, t) - new Vector2(0, 4 * Slack * t * (1 - t));
            DrawSegment(painter, last, next, 3.4f, 3.4f, Colour.Mix(Colour.White, 0xFF8A6A, Tension));
            last = next;
        }
    }

    static void DrawSegment(Painter painter, Vector2 from, Vector2 to, float fromHalfWidth, float toHalfWidth, Colour colour)
    {
        var along = Vector2.Normalize(to - from);
        var right = new Vector2(along.Y, -along.X);
        // A small overlap hides the seams.
        to += along;
        painter.DrawQuadrangle(roundPiece,
            from - right * fromHalfWidth, from + right * fromHalfWidth, to + right * toHalfWidth, to - right * toHalfWidth,
            fullTexture, colour);
    }
}
