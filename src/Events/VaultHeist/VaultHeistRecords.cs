namespace Tumbletray.Game;

/// <summary>A vault heist task. A member holds one task of each <see cref="Level"/>.</summary>
public class VaultHeistTaskConfigDB
{
    public int ID { get; set; }
    public string TaskContent { get; set; } = "";
    /// <summary>A <see cref="VaultType"/>.</summary>
    public int TaskType { get; set; }
    public int IsUse { get; set; }
    public int Level { get; set; }
    public int TaskNum { get; set; }
    /// <summary>Keys for the team.</summary>
    public int Rewards { get; set; }
    public string desc { get; set; } = "";
}

/// <summary>The vault of a team level: three boxes and the rewards of the best three members.</summary>
public class VaultHeistRewardDB
{
    public int ID { get; set; }
    public int TeamLevel { get; set; }
    /// <summary>Keys a member must bring to share in the rewards.</summary>
    public int KeyCount { get; set; }
    public int[] TaskKeyNum { get; set; } = [];
    public int[][] RewardsType { get; set; } = [];
    public int[][] RewardsCount { get; set; } = [];
    public int[][] PlayerReward { get; set; } = [];
    public int[][] PlayerRewardNum { get; set; } = [];
}
