namespace Tumbletray.Game;

/// <summary>A task of the vault heist. Each player has one task of each <see cref="Level"/>.</summary>
public class VaultHeistTaskConfigDB
{
    public int ID { get; set; }
    public string TaskContent { get; set; } = "";
    /// <summary>The kind of task, as a number of <see cref="VaultType"/>.</summary>
    public int TaskType { get; set; }
    public int IsUse { get; set; }
    public int Level { get; set; }
    public int TaskNum { get; set; }
    /// <summary>The keys that the task brings.</summary>
    public int Rewards { get; set; }
    public string desc { get; set; } = "";
}

/// <summary>The vault for a team level: its three boxes and the prizes for the best three members.</summary>
public class VaultHeistRewardDB
{
    public int ID { get; set; }
    public int TeamLevel { get; set; }
    /// <summary>The number of keys that a member must bring to get any reward.</summary>
    public int KeyCount { get; set; }
    public int[] TaskKeyNum { get; set; } = [];
    public int[][] RewardsType { get; set; } = [];
    public int[][] RewardsCount { get; set; } = [];
    public int[][] PlayerReward { get; set; } = [];
    public int[][] PlayerRewardNum { get; set; } = [];
}
