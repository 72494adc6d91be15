namespace Tumbletray.Game;

/// <summary>A task of the vault heist. Each player has one task of each <see cref="Level"/>.</summary>
public class VaultHeistTaskConfigDB
{
    public int ID { get; set; }
    /// <summary>The ID of the text on the card.</summary>
    public string TaskContent { get; set; } = "";
    /// <summary>The kind of task, as a number of <see cref="TaskKind"/>.</summary>
    public int TaskType { get; set; }
    /// <summary>1 if the task can be picked, otherwise 0.</summary>
    public int IsUse { get; set; }
    /// <summary>1 for short tasks, 2 for medium ones and 3 for long ones.</summary>
    public int Level { get; set; }
    /// <summary>The progress at which the task is finished.</summary>
    public int TaskNum { get; set; }
    /// <summary>The keys that the task brings.</summary>
    public int Rewards { get; set; }
    /// <summary>A note for whoever edits the table.</summary>
    public string desc { get; set; } = "";
}

/// <summary>The vault for a team level: its three boxes and the prizes for the best three members.</summary>
public class VaultHeistRewardDB
{
    public int ID { get; set; }
    public int TeamLevel { get; set; }
    /// <summary>The number of keys that a member must bring to get any reward.</summary>
    public int KeyCount { get; set; }
    /// <summary>The total number of keys that the team needs for each box.</summary>
    public int[] TaskKeyNum { get; set; } = [];
    /// <summary>For each box, the IDs of the items in it.</summary>
    public int[][] RewardsType { get; set; } = [];
    /// <summary>For each box, the amount of each item.</summary>
    public int[][] RewardsCount { get; set; } = [];
    /// <summary>For each of the first three places, the IDs of the items that it wins.</summary>
    public int[][] PlayerReward { get; set; } = [];
    /// <summary>For each of the first three places, the amount of each item.</summary>
    public int[][] PlayerRewardNum { get; set; } = [];
}
