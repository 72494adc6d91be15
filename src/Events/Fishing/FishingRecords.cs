namespace Tumbletray.Game;

/// <summary>The levels of the fish that bite, by area and quality of the throw.</summary>
public class FinshingPercentConfigDB
{
    public int ID { get; set; }
    public int Area { get; set; }
    /// <summary>The quality of the throw, from 1 to 3 for perfect.</summary>
    public int Strength { get; set; }
    /// <summary>The possible levels. <see cref="Weight"/> has the odds of each.</summary>
    public int[] FishLevel { get; set; } = [];
    public int[] Weight { get; set; } = [];
}

/// <summary>How a hooked fish fights. The rates have one value for each mood: tired, lively and fierce.</summary>
public class FishStateConfigDB
{
    public int ID { get; set; }
    public int Area { get; set; }
    /// <summary>The item id of the rod: 101, 102 or 103.</summary>
    public int FishingRod { get; set; }
    public int FishLevel { get; set; }
    /// <summary>The moods, from 1 for tired to 3 for fierce. <see cref="StateChangeWeight"/> has the odds of each.</summary>
    public int[] FishState { get; set; } = [];
    /// <summary>The tension that the line gains per second while the player reels in. The line snaps at 1000.</summary>
    public int[] PullUp { get; set; } = [];
    /// <summary>The tension that the line loses per second while the player lets go.</summary>
    public int[] PullDown { get; set; } = [];
    /// <summary>
    /// The metres per second by which the fish comes closer while the player reels in. It bites at 75 metres and escapes at 125.
    /// </summary>
    public int[] CloseDistance { get; set; } = [];
    /// <summary>The metres per second by which the fish swims away while the player lets go.</summary>
    public int[] EscapeDistance { get; set; } = [];
    /// <summary>The shortest and longest duration of each mood, in seconds.</summary>
    public float[][] StateChangeTime { get; set; } = [];
    /// <summary>
    /// The ends of time ranges, in seconds since the fight began. Each range has its own row of <see cref="StateChangeWeight"/>.
    /// </summary>
    public int[] FishingTime { get; set; } = [];
    /// <summary>The odds of each mood when the fish's mood changes, one row for each range of <see cref="FishingTime"/>.</summary>
    public int[][] StateChangeWeight { get; set; } = [];
}

/// <summary>A fish of the handbook, or what a failed catch in an area brings up.</summary>
public class FishHandBookConfigDB : IAlbumItem
{
    public int ID { get; set; }
    /// <summary>The level of the fish: 1 rare, 2 epic, 3 legendary.</summary>
    public int ItemLevel { get; set; }
    /// <summary>1 for a fish, 0 for what a failed catch brings up.</summary>
    public int IsUse { get; set; }
    public string ItemName { get; set; } = "";
    public int Area { get; set; }
    /// <summary>Not used. Every rod can catch the fish.</summary>
    public int[] FishingRod { get; set; } = [];
    /// <summary>The lowest and highest weight with each rod, in kilograms.</summary>
    public float[][] WeightRange { get; set; } = [];
    /// <summary>The number of kilograms that are worth one point.</summary>
    public float PointPara { get; set; }
    /// <summary>The price in coins for another try at this fish.</summary>
    public int Revive { get; set; }
    public string Icon { get; set; } = "";

    int IAlbumItem.SetId => Area;
}

/// <summary>A fishing area and the reward for catching all its fish.</summary>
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
    /// <summary>0 for no limit.</summary>
    public int LimitCount { get; set; }
    public int ExchangePoint { get; set; }
    public int Discount { get; set; }
    /// <summary>The total weight in kilograms that unlocks the offer.</summary>
    public float Unlock { get; set; }
    /// <summary>Not used, but part of the table.</summary>
    public int ExchangeLevel { get; set; }
}

/// <summary>A goal of a fishing task.</summary>
public class FishTaskConfigDB : ITaskGoal
{
    public int ID { get; set; }
    public int IsUse { get; set; }
    public int TaskType { get; set; }
    public int TaskNum { get; set; }
    public int[] RewardType { get; set; } = [];
    public int[] RewardCount { get; set; } = [];
    public string desc { get; set; } = "";
}

/// <summary>A rod or area and the total weight that unlocks it. A row with 0 kilograms only names its rod.</summary>
public class FishUnlockConfigDB
{
    public int ID { get; set; }
    /// <summary>2 for a rod, anything else for an area.</summary>
    public int UnlockType { get; set; }
    /// <summary>The rod's item id, from 101, or the number of the area.</summary>
    public int UnlockID { get; set; }
    public string ItemName { get; set; } = "";
    public string ItemDesc { get; set; } = "";
    /// <summary>The total weight in kilograms.</summary>
    public int UnlockKG { get; set; }
}

/// <summary>The reward for the places in <see cref="RankRange"/>. The last row also applies to everyone below.</summary>
public class FishRankConfigDB : IRankReward
{
    public int ID { get; set; }
    public int[] RankRange { get; set; } = [];
    public int[] RewardType { get; set; } = [];
    public int[] RewardCount { get; set; } = [];
}
