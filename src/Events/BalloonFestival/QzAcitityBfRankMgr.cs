namespace Tumbletray.Game;

/// <summary>The rooms of the balloon race. Stages 0 to 2 have separate rooms.</summary>
public sealed class QzAcitityBfRankMgr() : RankRoom<QzAcitityBfRankMgr>(
    activity: stage => $"all_balloon{stage + 1}", record: static () => BalloonFestivalModel.Instance.Data);
