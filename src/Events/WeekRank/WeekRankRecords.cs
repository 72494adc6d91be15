namespace Tumbletray.Game;

/// <summary>
/// A stage of the weekly cup: how many of the best players rise to the next stage, how many of the last ones fall back, the prize for
/// everybody and the additional prizes for the first three.
/// </summary>
public class WeekRankConfigDB
{
    public int ID { get; set; }
    public int UpRank { get; set; }
    public int DownRank { get; set; }
    public int[] RewardUpIds { get; set; } = [];
    public int[] RewardUpNums { get; set; } = [];
    public int[] RewardIds_1 { get; set; } = [];
    public int[] RewardNums_1 { get; set; } = [];
    public int[] RewardIds_2 { get; set; } = [];
    public int[] RewardNums_2 { get; set; } = [];
    public int[] RewardIds_3 { get; set; } = [];
    public int[] RewardNums_3 { get; set; } = [];
}
