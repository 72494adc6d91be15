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

/// <summary>The reward in a boat for players who go home.</summary>
public class GlacierStageConfigDB
{
    public int Key { get; set; }
    /// <summary>The last step to which the row applies: 7, 14 or 21. Not read, because the rows are in this order.</summary>
    public int Stage { get; set; }
    /// <summary>The ids of the items.</summary>
    public int[] RewardsList { get; set; } = [];
    /// <summary>The amount of each item.</summary>
    public int[] RewardsCount { get; set; } = [];
}
