namespace Tumbletray.Game;

/// <summary>The weekly cup's rooms; a stage is a cup, 0 to 5.</summary>
public sealed class QZAcitityWeekRankMgr()
    : RankRoom<QZAcitityWeekRankMgr>(stage => $"all_weeklyRanking{stage + 1}", static () => WeekRankModel.Instance.Data);
