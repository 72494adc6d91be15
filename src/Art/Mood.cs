namespace Tumbletray.Art;

/// <summary>
/// The colours of a place: what lies behind everything there, from top to bottom, and what stands out. A feature keeps its own
/// in a static field: <c>static readonly Mood mood = new(0x7FD3F7, 0x1E7FA8, 0xF29F05);</c>
/// </summary>
public sealed class Mood(Colour top, Colour bottom, Colour accent)
{
    const float High = 2520;

    public Colour Top => top;

    public Colour Bottom => bottom;

    /// <summary>A column that is stretched to both sides.</summary>
    public Sprite Backdrop { get; } = Sprite.Painted("mood", new(12, High), p => Colour.Mix(bottom, top, p.Y / High + 0.5f), new(4, 0, 4, 0));

    /// <summary>For titles; <see cref="Letters"/> go on it.</summary>
    public Sprite Ribbon { get; } = new Skin { Top = Lighter(accent), Bottom = accent, Rim = Darker(accent, 0.72f), Radius = 40, LipHeight = 18 }.ToSprite("ribbon");

    /// <summary>A light card with a rim in this colour.</summary>
    public Sprite Card { get; } = new Skin
    {
        Top = Colour.White, Bottom = Colour.Mix(Colour.White, accent, 0.16f), Rim = Colour.Mix(accent, Colour.White, 0.25f), Radius = 36, RimWidth = 6,
        LipHeight = 8, Shine = 0,
    }.ToSprite("mood card");

    public TextStyle Letters { get; } = Lettering.Over(Darker(accent, 0.5f));

    static Colour Lighter(Colour colour) => Colour.Mix(colour, Colour.White, 0.22f);

    /// <summary>Darker and fuller, so that it doesn't turn grey.</summary>
    static Colour Darker(Colour colour, float light)
    {
        float grey = (colour.R + colour.G + colour.B) / 3;
        return new(Part(colour.R), Part(colour.G), Part(colour.B));

        float Part(float part) => Math.Clamp((part + (part - grey) * 0.3f) * light, 0, 1);
    }
}
