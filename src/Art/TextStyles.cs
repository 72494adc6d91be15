namespace Tumbletray.Art;

/// <summary>
/// The interface's text styles. White text has an outline in a dark shade of its background, so use the style named after the skin behind
/// it. For another size, write <c>TextStyles.OnGreen with { Size = 90 }</c>.
/// </summary>
public static class TextStyles
{
    public static readonly TextStyle
        OnGreen = Outlined(0x1F6B1E), OnBlue = Outlined(0x21409A), OnOrange = Outlined(0x8A3E08), OnRed = Outlined(0x8C1B33),
        OnPurple = Outlined(0x4E2494), OnGrey = Outlined(0x525C78), OnScene = Outlined(0x2A3B80);

    /// <summary>For prizes, prices and other important numbers.</summary>
    public static readonly TextStyle Golden = OnOrange with { Fill = 0xFFF7B8, FillBottom = 0xFFC02E };

    /// <summary>For sentences on light panels.</summary>
    public static readonly TextStyle OnPanel = new() { Size = 40, Weight = TextWeight.Bold, Fill = 0x33417F, LineSpacing = 1.05f };

    /// <summary>White text with an outline in this dark colour.</summary>
    public static TextStyle Outlined(Colour dark) => new()
    {
        Size = 56, Expansion = 0.02f, Outline = dark, OutlineWidth = 0.085f, Shadow = dark.Fade(0.45f), ShadowDrop = 0.075f,
    };
}
