namespace Tumbletray.Game;

/// <summary>
/// The theme of the crown ladder: the king's hall in velvet or in ice. The schedule selects it by "look" in the infos of its entry. The
/// names of its pictures of the crown, the king and the hall end with the suffix.
/// </summary>
sealed record CrownLadderTheme(string Suffix, Colour Colour, string StepModel)
{
    public static readonly CrownLadderTheme Velvet = new("", 0xD8304A, "step_velvet"), Frost = new("1", 0x3F7FE4, "step_winter");

    public string SceneryName => "ladder" + Suffix;

    public string SceneName => "court" + Suffix;

    public string Crown => "crown" + Suffix;

    public string King => "king" + Suffix;
}
