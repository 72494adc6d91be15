namespace Tumbletray.Game;

/// <summary>Stages 0 to 2 have rooms of their own.</summary>
public sealed class QzAcitityBfRankMgr() : RankRoom<QzAcitityBfRankMgr>(stage => $"all_balloon{stage + 1}", static () => BalloonFestivalModel.Instance.Data);
