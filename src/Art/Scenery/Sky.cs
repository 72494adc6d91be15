namespace Tumbletray.Art;

/// <summary>A bright sky behind everything, with a few clouds.</summary>
public sealed class Sky : RectNode
{
    const float High = 2520;

    static readonly Colour top = 0x63B7FF, horizon = 0xC8ECFF;

    /// <summary>A column that is stretched to both sides.</summary>
    static readonly Sprite air = Sprite.Painted("sky", new(12, High), p => Colour.Mix(horizon, top, p.Y / High + 0.5f), new(4, 0, 4, 0));

    internal static readonly Sprite Cloud = Sprite.Painted("cloud", new(460, 220), Vapour);

    public Sky()
    {
        Anchor = Anchor.Fill;
        Children = [new Image(air) { Anchor = Anchor.Fill }, Clouds(Colour.White)];
    }

    /// <summary>The clouds alone, for skies of other colours.</summary>
    internal static RectNode Clouds(Colour tint) => new()
    {
        Children = [Drift(-300, 690, 1, tint), Drift(330, 330, 0.7f, tint), Drift(180, -640, 1.15f, tint), Drift(-420, -420, 0.8f, tint)],
    };

    /// <summary>A cloud that drifts a little whenever it comes into sight, and then rests.</summary>
    static Image Drift(float x, float y, float size, Colour tint) => new Drifting(x) { Sprite = Cloud, Tint = tint, Offset = new(x, y), Scale = new(size) };

    sealed class Drifting(float rest) : Image
    {
        protected override void OnEnabled() => this.OffsetToX(rest, 15, Ease.OutSine).From(rest - 90);
    }

    /// <summary>Balls of vapour: white above, a little blue below.</summary>
    static Colour Vapour(Vector2 p)
    {
        ReadOnlySpan<(float X, float Y, float Radius)> balls =
            [(-130, -38, 58), (-60, -6, 82), (40, 8, 92), (120, -26, 66), (175, -52, 44), (0, -50, 50), (-175, -58, 38)];
        float inside = float.MinValue;
        foreach (var (x, y, radius) in balls) inside = MathF.Max(inside, radius - (p - new Vector2(x, y)).Length());
        // Its foot is flat.
        inside = MathF.Min(inside, p.Y + 92);
        return Colour.Mix(0xD3EBFF, Colour.White, Math.Clamp((p.Y + 90) / 110, 0, 1)).Fade(Math.Clamp(inside / 3 + 0.5f, 0, 1) * 0.9f);
    }
}
