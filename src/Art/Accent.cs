using System.Collections.Concurrent;

namespace Tumbletray.Art;

/// <summary>
/// The surfaces in an accent colour, such as <c>Accent.Of(0xF29F05).Ribbon</c>, and the text style that goes on them.
/// </summary>
public sealed class Accent
{
    static readonly ConcurrentDictionary<Colour, Accent> all = [];

    Accent(Colour colour)
    {
        Colour rim = Darken(colour, 0.72f), light = Colour.Mix(colour, Colour.White, 0.22f);
        Ribbon = new Skin { Top = light, Bottom = colour, Rim = rim, Radius = 40, LipHeight = 18 }.ToSprite("ribbon");
        Button = new Skin { Top = light, Bottom = colour, Rim = rim, Radius = 44, LipHeight = 20 }.ToSprite("button");
        Card = new Skin
        {
            Top = Colour.White, Bottom = Colour.Mix(Colour.White, colour, 0.16f), Rim = Colour.Mix(colour, Colour.White, 0.25f), Radius = 36, RimWidth = 6,
            LipHeight = 9, Shine = 0,
        }.ToSprite("card");
        TextStyle = TextStyles.Outlined(Darken(colour, 0.5f));
    }

    public Sprite Ribbon { get; }

    public Sprite Button { get; }

    /// <summary>A light surface with a rim in the accent colour.</summary>
    public Sprite Card { get; }

    public TextStyle TextStyle { get; }

    public static Accent Of(Colour colour) => all.GetOrAdd(colour, static colour => new(colour));

    /// <summary>Makes a colour darker and more saturated, so that it doesn't look grey.</summary>
    static Colour Darken(Colour colour, float brightness)
    {
        float grey = (colour.R + colour.G + colour.B) / 3;
        return new(DarkenChannel(colour.R), DarkenChannel(colour.G), DarkenChannel(colour.B));

        float DarkenChannel(float channel) => Math.Clamp((channel + (channel - grey) * 0.3f) * brightness, 0, 1);
    }
}
