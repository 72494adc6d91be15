namespace Tumbletray.Game;

/// <summary>The rooms of the treasure hunt, each for fifty players.</summary>
public sealed class QZTreasureManager()
    : RankRoom<QZTreasureManager>(activity: _ => "all_treasure_hunt", record: static () => TreasureHuntModel.Instance.Data);
