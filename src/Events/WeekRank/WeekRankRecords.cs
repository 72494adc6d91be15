namespace Tumbletray.Game;

/// <summary>A step of the weekly cup: who rises, who falls, what everybody and the first three win.</summary>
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
