namespace Tumbletray.Game;

/// <summary>
/// The theme of the crown ladder: the king's hall in velvet or in ice. The schedule selects it by the info "look" of its entry, which
/// contains the suffix.
/// </summary>
/// <param name="Suffix">The end of the names of the theme's pictures, such as "king1".</param>
/// <param name="StepModel">The model on which each reward stands.</param>
sealed record CrownLadderTheme(string Suffix, Colour Colour, string StepModel)
{
    public static readonly CrownLadderTheme Velvet = new("", 0xD8304A, "step_velvet"), Frost = new("1", 0x3F7FE4, "step_winter");

    public string PageSceneryName => "ladder" + Suffix;

    public string PopUpSceneName => "court" + Suffix;

    public string Crown => "crown" + Suffix;

    public string King => "king" + Suffix;
}
