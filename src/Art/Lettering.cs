namespace Tumbletray.Art;

/// <summary>
/// The interface's text styles. White text has an outline in a dark shade of its background, so use the style named after the skin behind
/// it. For another size, write <c>Lettering.OnGreen with { Size = 90 }</c>.
/// </summary>
public static class Lettering
{
    public static readonly TextStyle
        OnGreen = Over(0x1F6B1E), OnBlue = Over(0x21409A), OnOrange = Over(0x8A3E08), OnRed = Over(0x8C1B33),
        OnPurple = Over(0x4E2494), OnGrey = Over(0x525C78), OnScene = Over(0x2A3B80);

    /// <summary>For numbers of which a player can be proud.</summary>
    public static readonly TextStyle Golden = OnOrange with { Fill = 0xFFF7B8, FillBelow = 0xFFC02E };

    /// <summary>For sentences on light panels.</summary>
    public static readonly TextStyle Reading = new() { Size = 40, Weight = TextWeight.Bold, Fill = 0x33417F, LineSpacing = 1.05f };

    /// <summary>White text with an outline in this dark colour.</summary>
    public static TextStyle Over(Colour dark) => new()
    {
        Size = 56, Swelling = 0.02f, Outline = dark, OutlineWidth = 0.085f, Shadow = dark.Fade(0.45f), ShadowDrop = 0.075f,
    };
}
