namespace Tumbletray.Game;

/// <summary>A level of a dive: the reward pool of its boxes, and the probability that the first box contains the octopus.</summary>
public class AbyssalTreasureConfigDB
{
    public int Level { get; set; }
    /// <summary>The reward pool, an <see cref="AbyssalTreasureRewardsConfigDB.RewardId"/>.</summary>
    public int RewardsId { get; set; }
    /// <summary>In ten-thousandths.</summary>
    public int FailProbability { get; set; }
}

/// <summary>A reward pool for boxes. The arrays have one value for each possible reward.</summary>
public class AbyssalTreasureRewardsConfigDB
{
    public int RewardId { get; set; }
    /// <summary>The ids of the items or treasures.</summary>
    public int[] RewardsId { get; set; } = [];
    public int[] RewarNums { get; set; } = [];
    public int[] RewardWeights { get; set; } = [];
    /// <summary>The value of the reward. It counts towards the quota above which a dive gets riskier.</summary>
    public int[] Value { get; set; } = [];
    /// <summary>1 for precious rewards, 0 for others.</summary>
    public int[] IsHigh { get; set; } = [];
}

/// <summary>The prices in coins for going on after the octopus was met, for the first to the fifth time on a dive.</summary>
public class AbyssalTreasureResurgenceConfigDB
{
    /// <summary>1 for silver, 2 for gold.</summary>
    public int LevelTypeId { get; set; }
    public int Cost1 { get; set; }
    public int Cost2 { get; set; }
    public int Cost3 { get; set; }
    public int Cost4 { get; set; }
    public int Cost5 { get; set; }
}

/// <summary>
/// The extra risk for a dive that has won more than its quota. The first matching row applies, so the highest coefficient comes first.
/// </summary>
public class AbyssalTreasureCoefficientDB
{
    /// <summary>The number of the row. It has nothing to do with the levels of a dive.</summary>
    public int Level { get; set; }
    /// <summary>The multiple of the quota from which on the row applies.</summary>
    public float QuotaCoefficient { get; set; }
    /// <summary>The extra probability of the octopus, in percentage points.</summary>
    public int FailCoefficient { get; set; }
}

/// <summary>A treasure of the event. It is worth points.</summary>
public class AbyssalTreasureNewItemConfigDB : IAlbumItem
{
    public int ID { get; set; }
    /// <summary>1 is the rarest.</summary>
    public int ItemLevel { get; set; }
    public int IsUse { get; set; }
    public string ItemName { get; set; } = "";
    /// <summary>The id of the album set that the treasure belongs to.</summary>
    public int TaskContent { get; set; }
    public int Point { get; set; }
    public string Icon { get; set; } = "";

    int IAlbumItem.SetId => TaskContent;
}

/// <summary>The reward for a complete album set.</summary>
public class AbyssalTreasureNewAreaConfigDB
{
    public int ID { get; set; }
    /// <summary>Not used, but part of the table, like <see cref="TaskType"/>.</summary>
    public int Unlock { get; set; }
    public string TaskType { get; set; } = "";
    public int[] AreaRewardType { get; set; } = [];
    public int[] AreaRewardCount { get; set; } = [];
}

/// <summary>A goal of an event task.</summary>
public class AbyssalTreasureNewTaskConfigDB : ITaskGoal
{
    public int ID { get; set; }
    public int IsUse { get; set; }
    /// <summary>Not used. The task's type determines its text.</summary>
    public string TaskContent { get; set; } = "";
    /// <summary>What the task counts, a <see cref="TaskKind"/>.</summary>
    public int TaskType { get; set; }
    public int TaskNum { get; set; }
    public int[] RewardType { get; set; } = [];
    public int[] RewardCount { get; set; } = [];
    /// <summary>A note for readers of the table.</summary>
    public string desc { get; set; } = "";
}

/// <summary>An offer of the event's exchange shop, paid in event points.</summary>
public class AbyssalTreasureNewShopConfigDB : IExchangeOffer
{
    public int ID { get; set; }
    public int IsUse { get; set; }
    public int ItemId { get; set; }
    public int ItemCount { get; set; }
    /// <summary>0 for no limit.</summary>
    public int LimitCount { get; set; }
    public int ExchangePoint { get; set; }
    /// <summary>Not used, but part of the table.</summary>
    public int ExchangeLevel { get; set; }
}

/// <summary>The reward for the places in <see cref="RankRange"/>. The last row also applies to everyone below.</summary>
public class AbyssalTreasureRankConfigDB : IRankReward
{
    public int ID { get; set; }
    public int[] RankRange { get; set; } = [];
    public int[] RewardType { get; set; } = [];
    public int[] RewardCount { get; set; } = [];
}
