namespace Tumbletray.Game;

/// <summary>A step of the weekly cup: how many places rise and fall, and the prizes for everybody and for the first three.</summary>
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
