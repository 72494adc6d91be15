namespace Tumbletray.Game;

/// <summary>The reward for a place in the treasure hunt.</summary>
public class TreasureHuntConfigDB
{
    /// <summary>The place, from 1.</summary>
    public int Key { get; set; }
    public int[] RewardsList { get; set; } = [];
    public int[] RewardsCount { get; set; } = [];
    public string Describe { get; set; } = "";
}
