namespace Tumbletray.Game;

/// <summary>The prize for a place in the sky race.</summary>
public class SkyRaceRewardConfigDB
{
    /// <summary>The number of the row. Not used.</summary>
    public int Key { get; set; }
    /// <summary>The place, from 1.</summary>
    public int Rank { get; set; }
    /// <summary>The ids of the items.</summary>
    public int[] RewardsList { get; set; } = [];
    /// <summary>The amount of each item.</summary>
    public int[] RewardsCount { get; set; } = [];
    /// <summary>The chest: 1 gold, 2 silver, 3 red.</summary>
    public int BoxPifu { get; set; }
}
