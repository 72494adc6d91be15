namespace Tumbletray.Game;

/// <summary>
/// The theme of the crown ladder: the king's hall in velvet or in ice. It is velvet, unless the schedule's entry has "look": "1" in its
/// infos.
/// </summary>
/// <param name="Suffix">What the theme appends to the names of pictures and sceneries: "king" becomes "king1" in ice. Empty for velvet.</param>
/// <param name="StepModel">The model on which each reward stands.</param>
sealed record CrownLadderTheme(string Suffix, Colour Colour, string StepModel)
{
    public static readonly CrownLadderTheme Velvet = new("", 0xD8304A, "step_velvet"), Frost = new("1", 0x3F7FE4, "step_winter");

    public string PageSceneryName => "ladder" + Suffix;

    public string PopUpSceneName => "court" + Suffix;

    public string Crown => "crown" + Suffix;

    public string King => "king" + Suffix;
}
