namespace Tumbletray.Game;

/// <summary>A reward list to which other tables refer.</summary>
public class RewardListConfigDB
{
    public string RewardListId { get; set; } = "";
    /// <summary>The ids of the items. <see cref="RewardNums"/> has their amounts in the same order.</summary>
    public int[] RewardsId { get; set; } = [];
    public int[] RewardNums { get; set; } = [];
    /// <summary>
    /// The chest that contains the rewards: 1 is wooden, 2 blue, 3 red. <see cref="MakeoverModel.ChestNumberOf"/> translates this to the numbers of
    /// <see cref="UIRewardBoxView"/>.
    /// </summary>
    public int BoxIcon { get; set; }
}
