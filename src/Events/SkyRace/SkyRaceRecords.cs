namespace Tumbletray.Game;

/// <summary>The prize for a place in the sky race, and the look of its chest.</summary>
public class SkyRaceRewardConfigDB
{
    public int Key { get; set; }
    public int Rank { get; set; }
    public int[] RewardsList { get; set; } = [];
    public int[] RewardsCount { get; set; } = [];
    public int BoxPifu { get; set; }
}
