namespace Tumbletray.Game;

/// <summary>The rooms of the sky race.</summary>
public sealed class QZAcititySkyRaceMgr() : RankRoom<QZAcititySkyRaceMgr>(
    activity: static _ => "all_skyRace", record: static () => SkyRaceModel.Instance.Data, maxScore: SkyRaceModel.WinsToFinish);
