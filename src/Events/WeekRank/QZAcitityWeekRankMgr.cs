namespace Tumbletray.Game;

/// <summary>The rooms of the weekly cup. Each of the six cups, stages 0 to 5, has rooms of its own.</summary>
public sealed class QZAcitityWeekRankMgr()
    : RankRoom<QZAcitityWeekRankMgr>(stage => $"all_weeklyRanking{stage + 1}", static () => WeekRankModel.Instance.Data);
