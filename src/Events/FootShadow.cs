namespace Tumbletray.Game;

/// <summary>The shadow on the ground below a character.</summary>
sealed class FootShadow : RectNode
{
    static readonly Colour shade = new(0.14f, 0.03f, 0.1f);

    public FootShadow(float width)
    {
        // Most pages place their characters at a distance from the top.
        Anchor = Anchor.Top;
        Children = [Ellipse(scale: 1), Ellipse(scale: 0.8f)];

        Image Ellipse(float scale) => new(EffectSprites.Glow) { Tint = shade, Size = new Vector2(width, width * 0.32f) * scale };
    }
}
