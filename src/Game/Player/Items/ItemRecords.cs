namespace Tumbletray.Game;

/// <summary>The type of an item. It decides how the item is granted and how its amount is written.</summary>
public enum RewardType
{
    RewardType_NONE = 0,
    [Obsolete("Use ItemType.Coin")] RewardType_Coin = 1,
    [Obsolete("Use ItemType.Life")] RewardType_Life = 2,
    [Obsolete("Use ItemType.Star")] RewardType_Star = 3,
    [Obsolete("Use ItemType.PassKey")] RewardType_PassKey = 4,
    [Obsolete("Use ItemType.UnlimitedLives")] RewardType_UnlimitedLives = 5,
    [Obsolete("Use ItemType.DoubleCrowns")] RewardType_DoubleCollect = 6,
    [Obsolete("Use ItemType.Booster")] RewardType_Skilltem = 7,
    /// <summary>No item has this type at present.</summary>
    RewardType_WxGlass = 8,
    [Obsolete("Use ItemType.NoAds")] RewardType_FreeAd = 9,
    [Obsolete("Use ItemType.UnlimitedBooster")] RewardType_WuSkilltem = 10,
    /// <summary>No item has this type at present.</summary>
    RewardType_ClolletBar = 11,
    [Obsolete("Use ItemType.NoAdsForATime")] RewardType_FreeAdTime = 12,
    [Obsolete("Use ItemType.SilverTicket")] RewardType_ATNorTicket = 13,
    [Obsolete("Use ItemType.GoldTicket")] RewardType_ATHighTicket = 14,
    [Obsolete("Use ItemType.Pearl")] RewardType_ActivePoint = 15,
    [Obsolete("Use ItemType.FishPoint")] RewardType_FishPoint = 16,
    [Obsolete("Use ItemType.Bait")] RewardType_FishBait = 17,
    [Obsolete("Use ItemType.EpicRod")] RewardType_FishRod = 18,
    [Obsolete("Use ItemType.PictureFrame")] RewardType_FishFrame = 19,

    [Obsolete("Use ItemType.Life")] RewardType_Power = RewardType_Life,
    [Obsolete("Use ItemType.UnlimitedLives")] RewardType_WxPower = RewardType_UnlimitedLives,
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
