namespace Tumbletray.Game;

public class SkyRaceRewardConfigDB
{
    public int Key { get; set; }
    public int Rank { get; set; }
    public int[] RewardsList { get; set; } = [];
    public int[] RewardsCount { get; set; } = [];
    public int BoxPifu { get; set; }
}
