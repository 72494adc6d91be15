namespace Tumbletray.Game;

/// <summary>How many racers finish the glacier quest, with the weight of that outcome.</summary>
public class GlacierConfigDB
{
    public int Id { get; set; }
    /// <summary>1 the quest of seven stages, 2 the long one.</summary>
    public int type { get; set; }
    public int WinPlayer { get; set; }
    public int WinWeight { get; set; }
}

/// <summary>The reward for stopping at a boat; rows by position: up to stage 7, up to 14, beyond.</summary>
public class GlacierStageConfigDB
{
    public int Key { get; set; }
    public int Stage { get; set; }
    public int[] RewardsList { get; set; } = [];
    public int[] RewardsCount { get; set; } = [];
}
