namespace Tumbletray.Game;

/// <summary>A possible number of racers who reach the end of the glacier quest, with the weight of this outcome.</summary>
public class GlacierConfigDB
{
    public int Id { get; set; }
    /// <summary>1 for the short path with seven steps, 2 for the long one.</summary>
    public int type { get; set; }
    public int WinPlayer { get; set; }
    public int WinWeight { get; set; }
}

/// <summary>The reward for taking a boat home. There is one row for up to 7 steps, one for up to 14, and one for more.</summary>
public class GlacierStageConfigDB
{
    public int Key { get; set; }
    public int Stage { get; set; }
    public int[] RewardsList { get; set; } = [];
    public int[] RewardsCount { get; set; } = [];
}
