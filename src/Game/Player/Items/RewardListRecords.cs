namespace Tumbletray.Game;

/// <summary>A reward list that other tables name.</summary>
public class RewardListConfigDB
{
    public string RewardListId { get; set; } = "";
    public int[] RewardsId { get; set; } = [];
    public int[] RewardNums { get; set; } = [];
    public int BoxIcon { get; set; }
}
