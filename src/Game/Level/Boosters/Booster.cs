namespace Tumbletray.Game;

#pragma warning disable CS0618 // Only this class uses the agreed names.

/// <summary>Plain names for the boosters: <c>BoosterModel.Instance.CountOf(Booster.Wind)</c>.</summary>
public static class Booster
{
    // Chosen before a level. The pocket watch, which players find on the board, is another item.
    public const BoosterType Lightning = BoosterType.LevelItemType_Flash, Clock = BoosterType.LevelItemType_Time;

    // Used in a level
    public const BoosterType Magnet = BoosterType.LevelItemType_Magnet, Undo = BoosterType.LevelItemType_Recall;
    public const BoosterType Wind = BoosterType.LevelItemType_Refresh, Freeze = BoosterType.LevelItemType_Ice;
}
