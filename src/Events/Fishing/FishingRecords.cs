namespace Tumbletray.Game;

/// <summary>Which level of fish bites, by area and quality of the throw.</summary>
public class FinshingPercentConfigDB
{
    public int ID { get; set; }
    public int Area { get; set; }
    public int Strength { get; set; }
    public int[] FishLevel { get; set; } = [];
    public int[] Weight { get; set; } = [];
}

/// <summary>How a hooked fish fights. Arrays are by state: 1 tired, 2 lively, 3 fierce.</summary>
public class FishStateConfigDB
{
    public int ID { get; set; }
    public int Area { get; set; }
    /// <summary>The rod: 101, 102 or 103.</summary>
    public int FishingRod { get; set; }
    public int FishLevel { get; set; }
    public int[] FishState { get; set; } = [];
    /// <summary>Line tension won each second while the player reels in; the line snaps at 1000.</summary>
    public int[] PullUp { get; set; } = [];
    public int[] PullDown { get; set; } = [];
    /// <summary>Distance won each second while the player reels in; a fish bites at 75 and is lost at 125.</summary>
    public int[] CloseDistance { get; set; } = [];
    public int[] EscapeDistance { get; set; } = [];
    /// <summary>Shortest and longest seconds in each state.</summary>
    public float[][] StateChangeTime { get; set; } = [];
    /// <summary>Ends of the time bands that choose a row of <see cref="StateChangeWeight"/>.</summary>
    public int[] FishingTime { get; set; } = [];
    public int[][] StateChangeWeight { get; set; } = [];
}

/// <summary>A fish of the handbook, or an area's empty catch.</summary>
public class FishHandBookConfigDB : IAlbumThing
{
    public int ID { get; set; }
    public int ItemLevel { get; set; }
    /// <summary>0: what a failed catch brings up.</summary>
    public int IsUse { get; set; }
    public string ItemName { get; set; } = "";
    public int Area { get; set; }
    public int[] FishingRod { get; set; } = [];
    /// <summary>Lightest and heaviest kilograms for each rod.</summary>
    public float[][] WeightRange { get; set; } = [];
    /// <summary>Kilograms that are worth one point.</summary>
    public float PointPara { get; set; }
    /// <summary>Coins for a second try at this fish.</summary>
    public int Revive { get; set; }
    public string Icon { get; set; } = "";

    int IAlbumThing.Set => Area;
}

/// <summary>A fishing area and the reward for all its fish.</summary>
public class FishAreaConfigDB
{
    public int ID { get; set; }
    public string AreaName { get; set; } = "";
    public int[] AreaRewardType { get; set; } = [];
    public int[] AreaRewardCount { get; set; } = [];
}

/// <summary>An offer of the fishing shop, paid in fishing points.</summary>
public class FishShopConfigDB : IExchangeOffer
{
    public int ID { get; set; }
    public int IsUse { get; set; }
    public int ItemId { get; set; }
    public int ItemCount { get; set; }
    /// <summary>0 is without limit.</summary>
    public int LimitCount { get; set; }
    public int ExchangePoint { get; set; }
    public int Discount { get; set; }
    /// <summary>Kilograms to land before the offer opens.</summary>
    public float Unlock { get; set; }
    public int ExchangeLevel { get; set; }
}

/// <summary>A rung of a fishing task.</summary>
public class FishTaskConfigDB : ITaskRung
{
    public int ID { get; set; }
    public int IsUse { get; set; }
    public int TaskType { get; set; }
    public int TaskNum { get; set; }
    public int[] RewardType { get; set; } = [];
    public int[] RewardCount { get; set; } = [];
    public string desc { get; set; } = "";
}

/// <summary>A rod or an area and the kilograms that unlock it. A row without kilograms only names its rod.</summary>
public class FishUnlockConfigDB
{
    public int ID { get; set; }
    /// <summary>2 a rod, anything else an area.</summary>
    public int UnlockType { get; set; }
    public int UnlockID { get; set; }
    public string ItemName { get; set; } = "";
    public string ItemDesc { get; set; } = "";
    public int UnlockKG { get; set; }
}

/// <summary>What the places of <see cref="RankRange"/> win. The last row serves everybody else.</summary>
public class FishRankConfigDB : IRankReward
{
    public int ID { get; set; }
    public int[] RankRange { get; set; } = [];
    public int[] RewardType { get; set; } = [];
    public int[] RewardCount { get; set; } = [];
}
