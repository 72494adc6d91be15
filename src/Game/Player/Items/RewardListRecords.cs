namespace Tumbletray.Game;

/// <summary>A reward list to which other tables refer.</summary>
public class RewardListConfigDB
{
    public string RewardListId { get; set; } = "";
    public int[] RewardsId { get; set; } = [];
    public int[] RewardNums { get; set; } = [];
    public int BoxIcon { get; set; }
}
