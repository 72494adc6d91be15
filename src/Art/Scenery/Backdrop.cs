namespace Tumbletray.Art;

/// <summary>The table under the things of a level.</summary>
public sealed class Backdrop : RectNode
{
    const float High = 2520;

    /// <summary>A column that is stretched to both sides.</summary>
    static readonly Sprite shade = Sprite.Painted("backdrop", new(12, High), p => Shade(p.Y / High + 0.5f), new(4, 0, 4, 0));

    public Backdrop()
    {
        (Anchor, IsBackground) = (Anchor.Fill, true);
        Children = [new Image(shade) { Anchor = Anchor.Fill }];
    }

    /// <summary>Light in the middle, darker behind the clock and the tray.</summary>
    static Colour Shade(float height)
    {
        float away = MathF.Abs(height - 0.52f) * 2;
        return Colour.Mix(0x7C9CF8, 0x3C55C4, away * away);
    }
}
