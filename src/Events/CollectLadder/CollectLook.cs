namespace Tumbletray.Game;

/// <summary>
/// What the crown ladder wears: the king's hall in velvet, or the one of ice and snow. The schedule chooses, with a "look" among the
/// infos of its entry. Crown, king and hall are called the same, with the number of the look behind it.
/// </summary>
sealed record CollectLook(string Number, Colour Hall, string Step)
{
    public static readonly CollectLook Velvet = new("", 0xD8304A, "step_velvet"), Frost = new("1", 0x3F7FE4, "step_winter");

    public string Place => "ladder" + Number;

    public string Stage => "court" + Number;

    public string Crown => "crown" + Number;

    public string King => "king" + Number;
}
