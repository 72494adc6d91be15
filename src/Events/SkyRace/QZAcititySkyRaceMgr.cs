namespace Tumbletray.Game;

/// <summary>The rooms of those who fly.</summary>
public sealed class QZAcititySkyRaceMgr() : RankRoom<QZAcititySkyRaceMgr>(_ => "all_skyRace", static () => SkyRaceModel.Instance.Data, mostScore: 10);
