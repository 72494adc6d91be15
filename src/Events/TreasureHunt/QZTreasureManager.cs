namespace Tumbletray.Game;

/// <summary>The rooms of fifty.</summary>
public sealed class QZTreasureManager() : RankRoom<QZTreasureManager>(_ => "all_treasure_hunt", static () => TreasureHuntModel.Instance.Data);
