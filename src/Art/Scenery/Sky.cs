namespace Tumbletray.Art;

/// <summary>A bright sky behind everything, with a few clouds.</summary>
public sealed class Sky : RectNode
{
    const float SkyHeight = 2520;

    static readonly Colour top = 0x63B7FF, horizon = 0xC8ECFF;

    static readonly (float X, float Y, float Size)[] sideClouds =
    [
        (-1010, 250, 1.2f), (-1560, 800, 0.8f), (-1420, -230, 0.7f), (-1130, -760, 1), (-2100, 100, 1),
        (960, 760, 0.9f), (1500, 420, 1.2f), (1040, -120, 0.8f), (1620, -560, 0.9f), (2200, -40, 1.1f),
    ];

    /// <summary>A narrow column, to be stretched to both sides.</summary>
    static readonly Sprite gradient = Sprite.Painted("sky", new(12, SkyHeight), p => Colour.Mix(horizon, top, p.Y / SkyHeight + 0.5f), border: new(4, 0, 4, 0));

    public static readonly Sprite Cloud = Sprite.Painted("cloud", new(460, 220), CloudColour);

    public Sky()
    {
        Anchor = Anchor.Fill;
        IsBackground = true;
        Children = [new Image(gradient) { Anchor = Anchor.Fill }, Clouds(Colour.White)];
    }

    /// <summary>The clouds alone, for skies of other colours.</summary>
    internal static RectNode Clouds(Colour tint) => new()
    {
        Children =
        [
            CreateCloud(-300, 690, 1, tint), CreateCloud(330, 330, 0.7f, tint), CreateCloud(180, -640, 1.15f, tint), CreateCloud(-420, -420, 0.8f, tint),
            CloudsBeside(tint),
        ],
    };

    /// <summary>Clouds that only wide windows show. They don't move.</summary>
    internal static RectNode CloudsBeside(Colour tint) => new()
    {
        Children = [.. sideClouds.Select(cloud => new Image(Cloud) { Tint = tint, Offset = new(cloud.X, cloud.Y), Scale = new(cloud.Size) })],
    };

    /// <summary>A moon and many stars, for dark skies.</summary>
    internal static RectNode Night() => new()
    {
        Children =
        [
            new Image(EffectSprites.Glow) { Offset = new(220, 800), Size = new(460), Tint = new(1, 0.96f, 0.8f, 0.5f) },
            new Image(EffectSprites.Disc) { Offset = new(220, 800), Size = new(150), Tint = 0xFFF4CC },
            new RectNode
            {
                RepeatDistance = 1080, Children = [.. Enumerable.Range(0, 46).Select(Star)],
            },
        ],
    };

    /// <summary>The stars look scattered, but are the same each time.</summary>
    static Image Star(int i) => new(EffectSprites.Glow)
    {
        Offset = new(i * 397 % 1060 - 530, 1060 - i * 613 % 1900), Size = new(14 + i * 7 % 5 * 8), Tint = Colour.White,
    };

    /// <summary>A cloud that drifts a little whenever the sky appears, and then stops.</summary>
    static Image CreateCloud(float x, float y, float size, Colour tint) =>
        new DriftingCloud(x) { Sprite = Cloud, Tint = tint, Offset = new(x, y), Scale = new(size) };

    sealed class DriftingCloud(float endX) : Image
    {
        protected override void OnEnabled() => this.OffsetToX(endX, seconds: 15, Ease.OutSine).From(endX - 90);
    }

    /// <summary>Returns the colour of a cloud, which consists of balls on a flat base: white above, slightly blue below.</summary>
    static Colour CloudColour(Vector2 p)
    {
        ReadOnlySpan<(float X, float Y, float Radius)> balls = [(-130, -38, 54), (-60, -6, 82), (40, 8, 92), (120, -26, 66)];
        const float baseLength = 172, baseRadius = 41, baseY = -51;
        float inside = baseRadius - (p - new Vector2(Math.Clamp(p.X, -baseLength, baseLength), baseY)).Length();
        foreach (var (x, y, radius) in balls) inside = MathF.Max(inside, radius - (p - new Vector2(x, y)).Length());
        return Colour.Mix(0xD3EBFF, Colour.White, Math.Clamp((p.Y + 90) / 110, 0, 1)).Fade(Math.Clamp(inside / 3 + 0.5f, 0, 1) * 0.9f);
    }
}
