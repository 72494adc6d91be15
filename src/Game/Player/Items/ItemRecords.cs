namespace Tumbletray.Game;

/// <summary>The type of an item. It decides how the item is granted and how its amount is written.</summary>
public enum RewardType
{
    RewardType_NONE = 0,
    RewardType_Coin = 1,
    RewardType_Power = 2,
    RewardType_Star = 3,
    RewardType_PassKey = 4,
    RewardType_WxPower = 5,
    RewardType_DoubleCollect = 6,
    RewardType_Skilltem = 7,
    RewardType_WxGlass = 8,
    RewardType_FreeAd = 9,
    RewardType_WuSkilltem = 10,
    RewardType_ClolletBar = 11,
    RewardType_FreeAdTime = 12,
    RewardType_ATNorTicket = 13,
    RewardType_ATHighTicket = 14,
    RewardType_ActivePoint = 15,
    RewardType_FishPoint = 16,
    RewardType_FishBait = 17,
    RewardType_FishRod = 18,
    RewardType_FishFrame = 19,
}

/// <summary>When a booster is used.</summary>
public enum ItemCassType
{
    ItemCassType_NONE = 0,
    ItemCassType_LevelBefore = 1,
    ItemCassType_LevelIn = 2,
    ItemCassType_Acitivity = 3,
}

/// <summary>The boosters. The player's stock is saved under these values.</summary>
public enum LevelItemType
{
    LevelItemType_NONE = 0,
    LevelItemType_Flash = 1,
    LevelItemType_Magnet = 2,
    LevelItemType_Recall = 3,
    LevelItemType_Refresh = 4,
    LevelItemType_MagnifyingGlass = 5,
    LevelItemType_Specie = 6,
    LevelItemType_Ice = 7,
    LevelItemType_Time = 8,
    LevelItemType_FlashSmler = 9,
    LevelItemType_Clock = 10,
    LevelItemType_NewLight = 11,
}

/// <summary>A table row for one thing that a player can own, win or pay with.</summary>
public class ItemConfigDB
{
    public int ID { get; set; }
    public string PropName { get; set; } = "";
    public string PropDesName { get; set; } = "";
    /// <summary>A price in coins. Not used: boosters are sold at the price in <see cref="LevelItemConfigDB"/>.</summary>
    public int PropPrice { get; set; }
    public int LvLimit { get; set; }
    public string ModelName { get; set; } = "";
    public string Describe { get; set; } = "";
    /// <summary>A <see cref="RewardType"/>.</summary>
    public int ItemType { get; set; }
    public string Icon { get; set; } = "";
}

/// <summary>A table row for one booster: its item, its use and the level that unlocks it.</summary>
public class LevelItemConfigDB
{
    public int ID { get; set; }
    public int ProId { get; set; }
    /// <summary>An <see cref="ItemCassType"/>.</summary>
    public int CassType { get; set; }
    /// <summary>A <see cref="LevelItemType"/>, unique in the table.</summary>
    public int ItemType { get; set; }
    public string PropDes { get; set; } = "";
    public string PropName { get; set; } = "";
    public int PropPrice { get; set; }
    public int LvLimit { get; set; }
    /// <summary>The model of the booster on the board. Not used at present.</summary>
    public string ModelName { get; set; } = "";
    public string Describe { get; set; } = "";
}

/// <summary>A table row for an item that makes a booster unlimited for some time.</summary>
public class LevelWuXianItemConfigDB
{
    public int ID { get; set; }
    public int ProId { get; set; }
    /// <summary>The <see cref="LevelItemConfigDB.ID"/> of the booster.</summary>
    public int ItemId { get; set; }
    public string Describe { get; set; } = "";
}
