namespace Tumbletray.Game;

/// <summary>The rooms of the sky race.</summary>
public sealed class QZAcititySkyRaceMgr() : RankRoom<QZAcititySkyRaceMgr>(_ => "all_skyRace", static () => SkyRaceModel.Instance.Data, mostScore: 10);
