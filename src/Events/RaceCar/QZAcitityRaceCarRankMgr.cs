namespace Tumbletray.Game;

/// <summary>Stages 0 to 2 have rooms of their own.</summary>
public sealed class QZAcitityRaceCarRankMgr()
    : RankRoom<QZAcitityRaceCarRankMgr>(stage => $"all_frog{stage + 1}", static () => RacingCarModel.Instance.Data);
