namespace Tumbletray.Game;

/// <summary>A rung of a treasure run: what its boxes may hold and how likely the first pick ends the run.</summary>
public class AbyssalTreasureConfigDB
{
    public int Level { get; set; }
    public int RewardsId { get; set; }
    /// <summary>Ten-thousandths.</summary>
    public int FailProbability { get; set; }
}

/// <summary>What the boxes of a rung may hold; five arrays side by side.</summary>
public class AbyssalTreasureRewardsConfigDB
{
    public int RewardId { get; set; }
    public int[] RewardsId { get; set; } = [];
    public int[] RewarNums { get; set; } = [];
    public int[] RewardWeights { get; set; } = [];
    /// <summary>Counts toward the quota above which a run gets riskier.</summary>
    public int[] Value { get; set; } = [];
    public int[] IsHigh { get; set; } = [];
}

/// <summary>Coins for the first to the fifth revive of a run.</summary>
public class AbyssalTreasureResurgenceConfigDB
{
    /// <summary>1 silver, 2 gold.</summary>
    public int LevelTypeId { get; set; }
    public int Cost1 { get; set; }
    public int Cost2 { get; set; }
    public int Cost3 { get; set; }
    public int Cost4 { get; set; }
    public int Cost5 { get; set; }
}

/// <summary>Extra risk for a run that has won more than its quota. The first row that fits counts: highest first.</summary>
public class AbyssalTreasureCoefficientDB
{
    public int Level { get; set; }
    public float QuotaCoefficient { get; set; }
    /// <summary>Percentage points.</summary>
    public int FailCoefficient { get; set; }
}

/// <summary>A find of the event, worth points.</summary>
public class AbyssalTreasureNewItemConfigDB : IAlbumThing
{
    public int ID { get; set; }
    /// <summary>1 is the rarest.</summary>
    public int ItemLevel { get; set; }
    public int IsUse { get; set; }
    public string ItemName { get; set; } = "";
    /// <summary>The collection box that the find belongs to.</summary>
    public int TaskContent { get; set; }
    public int Point { get; set; }
    public string Icon { get; set; } = "";

    int IAlbumThing.Set => TaskContent;
}

/// <summary>The reward for a complete collection.</summary>
public class AbyssalTreasureNewAreaConfigDB
{
    public int ID { get; set; }
    public int Unlock { get; set; }
    public string TaskType { get; set; } = "";
    public int[] AreaRewardType { get; set; } = [];
    public int[] AreaRewardCount { get; set; } = [];
}

/// <summary>A rung of an event task.</summary>
public class AbyssalTreasureNewTaskConfigDB : ITaskRung
{
    public int ID { get; set; }
    public int IsUse { get; set; }
    public string TaskContent { get; set; } = "";
    public int TaskType { get; set; }
    public int TaskNum { get; set; }
    public int[] RewardType { get; set; } = [];
    public int[] RewardCount { get; set; } = [];
    public string desc { get; set; } = "";
}

/// <summary>An offer of the event's exchange shop, paid in event points.</summary>
public class AbyssalTreasureNewShopConfigDB : IExchangeOffer
{
    public int ID { get; set; }
    public int IsUse { get; set; }
    public int ItemId { get; set; }
    public int ItemCount { get; set; }
    /// <summary>0 is without limit.</summary>
    public int LimitCount { get; set; }
    public int ExchangePoint { get; set; }
    public int ExchangeLevel { get; set; }
}

/// <summary>What the places of <see cref="RankRange"/> win. The last row serves everybody else.</summary>
public class AbyssalTreasureRankConfigDB : IRankReward
{
    public int ID { get; set; }
    public int[] RankRange { get; set; } = [];
    public int[] RewardType { get; set; } = [];
    public int[] RewardCount { get; set; } = [];
}
