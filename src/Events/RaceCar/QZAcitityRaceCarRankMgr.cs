namespace Tumbletray.Game;

/// <summary>The rooms of the car race. Each stage, from 0 to 2, has rooms of its own. The service knows the race as "frog".</summary>
public sealed class QZAcitityRaceCarRankMgr() : RankRoom<QZAcitityRaceCarRankMgr>(
    activity: static stage => $"all_frog{stage + 1}", record: static () => RacingCarModel.Instance.Data);
