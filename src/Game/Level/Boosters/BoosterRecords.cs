namespace Tumbletray.Game;

/// <summary>The boosters. The player's stock is saved under these values.</summary>
public enum LevelItemType // alias BoosterType
{
    LevelItemType_NONE = 0,
    [Obsolete("Use Booster.Lightning")] LevelItemType_Flash = 1,
    [Obsolete("Use Booster.Magnet")] LevelItemType_Magnet = 2,
    [Obsolete("Use Booster.Undo")] LevelItemType_Recall = 3,
    [Obsolete("Use Booster.Wind")] LevelItemType_Refresh = 4,
    LevelItemType_MagnifyingGlass = 5,
    /// <summary>The lucky penny.</summary>
    LevelItemType_Specie = 6,
    [Obsolete("Use Booster.Freeze")] LevelItemType_Ice = 7,
    [Obsolete("Use Booster.Clock")] LevelItemType_Time = 8,
    /// <summary>The spark, a small lightning.</summary>
    LevelItemType_FlashSmler = 9,
    /// <summary>The pocket watch.</summary>
    LevelItemType_Clock = 10,
    /// <summary>The flash gift. No reward contains it at present.</summary>
    LevelItemType_NewLight = 11,
}

/// <summary>When a booster is used.</summary>
public enum ItemCassType
{
    ItemCassType_NONE = 0,
    ItemCassType_LevelBefore = 1,
    ItemCassType_LevelIn = 2,
    /// <summary>The player doesn't choose the booster, but finds it on the board or gets it as a gift.</summary>
    ItemCassType_Acitivity = 3,
}

/// <summary>A table row for one booster: its item, its use and the level that unlocks it.</summary>
public class LevelItemConfigDB
{
    public int ID { get; set; }
    /// <summary>The <see cref="ItemConfigDB.ID"/> of the booster.</summary>
    public int ProId { get; set; }
    /// <summary>An <see cref="ItemCassType"/>.</summary>
    public int CassType { get; set; }
    /// <summary>A <see cref="BoosterType"/>, unique in the table.</summary>
    public int ItemType { get; set; }
    /// <summary>The text ID of the explanation.</summary>
    public string PropDes { get; set; } = "";
    /// <summary>The text ID of the name.</summary>
    public string PropName { get; set; } = "";
    /// <summary>The price in coins.</summary>
    public int PropPrice { get; set; }
    /// <summary>The level that unlocks the booster.</summary>
    public int LvLimit { get; set; }
    /// <summary>The model of the booster on the board. Not used at present.</summary>
    public string ModelName { get; set; } = "";
    public string Describe { get; set; } = "";
}

/// <summary>A table row for an item that makes a booster unlimited for some time.</summary>
public class LevelWuXianItemConfigDB
{
    public int ID { get; set; }
    /// <summary>The <see cref="ItemConfigDB.ID"/> of this item.</summary>
    public int ProId { get; set; }
    /// <summary>The <see cref="LevelItemConfigDB.ID"/> of the booster.</summary>
    public int ItemId { get; set; }
    public string Describe { get; set; } = "";
}

/// <summary>The player's stock of a booster.</summary>
public class LevelItemData
{
    /// <summary>When the booster is used: before a level or during one.</summary>
    public ItemCassType CassType { get; set; }
    public BoosterType ItemType { get; set; }

    /// <summary>The number that the player has.</summary>
    public int LevelItemNum { get; set; }

    /// <summary>The game doesn't use it. The player's level decides what is unlocked.</summary>
    public bool IsUnlock { get; set; }

    /// <summary>The time until which the booster is unlimited, in seconds since 1970.</summary>
    public long EndTime { get; set; }

    /// <summary>The game doesn't use it. <see cref="LevelItemDatas.ItemGuideDatas"/> tells whether the next use is free.</summary>
    public bool IsFree { get; set; }
}

/// <summary>The saved state of all boosters.</summary>
public class LevelItemDatas
{
    public Dictionary<BoosterType, LevelItemData> ItemDatas { get; set; } = [];

    /// <summary>Boosters whose free first use is over. The value is always true.</summary>
    public Dictionary<BoosterType, bool> ItemGuideDatas { get; set; } = [];

    /// <summary>The time until which collected crowns count double, in seconds since 1970.</summary>
    public long DoubleCollectEndTime { get; set; }

    /// <summary>Further seconds of double crowns, on hold until there are crowns again.</summary>
    public long DoubleCollectRest { get; set; }
}
