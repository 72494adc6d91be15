namespace Tumbletray.Game;

/// <summary>The type of an item. It decides how the item is granted and how its amount is written.</summary>
public enum RewardType
{
    RewardType_NONE = 0,
    RewardType_Coin = 1,
    RewardType_Life = 2,
    RewardType_Star = 3,
    /// <summary>A key of the season pass.</summary>
    RewardType_PassKey = 4,
    /// <summary>Unlimited lives for some time.</summary>
    RewardType_UnlimitedLives = 5,
    /// <summary>Double crowns for some time.</summary>
    RewardType_DoubleCollect = 6,
    /// <summary>A booster.</summary>
    RewardType_Skilltem = 7,
    /// <summary>No item has this type at present.</summary>
    RewardType_WxGlass = 8,
    /// <summary>No advertisements for good.</summary>
    RewardType_FreeAd = 9,
    /// <summary>A booster that is unlimited for some time.</summary>
    RewardType_WuSkilltem = 10,
    /// <summary>No item has this type at present.</summary>
    RewardType_ClolletBar = 11,
    /// <summary>No advertisements for some time.</summary>
    RewardType_FreeAdTime = 12,

    // The silver and the gold tickets and the pearls of the Sunken Treasure
    RewardType_ATNorTicket = 13,
    RewardType_ATHighTicket = 14,
    RewardType_ActivePoint = 15,

    // The currencies and prizes of the fishing event
    RewardType_FishPoint = 16,
    RewardType_FishBait = 17,
    RewardType_FishRod = 18,
    RewardType_FishFrame = 19,

    [Obsolete("Use RewardType_Life")] RewardType_Power = RewardType_Life,

    [Obsolete("Use RewardType_UnlimitedLives")] RewardType_WxPower = RewardType_UnlimitedLives,
}

/// <summary>A table row for one thing that a player can own, win or pay with.</summary>
public class ItemConfigDB
{
    public int ID { get; set; }
    /// <summary>The text ID of the name.</summary>
    public string PropName { get; set; } = "";
    /// <summary>Not used at present.</summary>
    public string PropDesName { get; set; } = "";
    /// <summary>A price in coins. Not used: boosters are sold at the price in <see cref="LevelItemConfigDB"/>.</summary>
    public int PropPrice { get; set; }
    /// <summary>Not used at present. The same goes for the next two columns.</summary>
    public int LvLimit { get; set; }
    public string ModelName { get; set; } = "";
    public string Describe { get; set; } = "";
    /// <summary>A <see cref="RewardType"/>.</summary>
    public int ItemType { get; set; }
    public string Icon { get; set; } = "";
}
