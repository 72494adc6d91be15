namespace Tumbletray.Game;

/// <summary>A number of sets of an object. A set is three.</summary>
public class ModelData
{
    /// <summary>The game doesn't use it.</summary>
    public int ModelId;
    public string ModelName = "";

    /// <summary>The number of sets.</summary>
    public int ModelNum;
}

/// <summary>The saved state of the level that the player has reached: its contents, and how often it was tried.</summary>
public class LevelsData
{
    /// <summary>The game doesn't use it.</summary>
    public bool isUsedAdBar { get; set; }

    /// <summary>Objects on the board that aren't targets, by name.</summary>
    public Dictionary<string, ModelData> NomalList { get; set; } = [];

    /// <summary>The targets on the board, by name.</summary>
    public Dictionary<string, ModelData> TagetList { get; set; } = [];

    /// <summary>Objects in boxes that aren't targets, by the box's id.</summary>
    public Dictionary<string, List<ModelData>> BoxNorList { get; set; } = [];

    /// <summary>The targets in boxes, by the box's id.</summary>
    public Dictionary<string, List<ModelData>> BoxTagetList { get; set; } = [];

    /// <summary>The keys that open the boxes, by the box's id.</summary>
    public Dictionary<string, ModelData> ContionModelData { get; set; } = [];

    // For levels drawn at random, which the game doesn't have
    public int LevelRandomDiffGrade { get; set; }
    public int LevelWintimes { get; set; }
    public int UnlockLevel { get; set; }
    public int LevelRandom { get; set; }
    public List<int>? RandomList { get; set; }
    public List<int>? CurNeedUnLockList { get; set; }

    /// <summary>The number of times that the level has been started.</summary>
    public int FailTimes { get; set; }

    /// <summary>The number of the next level chest; 1 is the first one.</summary>
    public int CurBoxLv { get; set; }

    /// <summary>The level that opens the next level chest.</summary>
    public int ReachBoxLv { get; set; }

    /// <summary>The game doesn't use it.</summary>
    public int CurEndlessLv { get; set; }
}

/// <summary>The player's stock of a booster.</summary>
public class LevelItemData
{
    /// <summary>When the booster is used: before a level or during one.</summary>
    public ItemCassType CassType { get; set; }
    public LevelItemType ItemType { get; set; }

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
    public Dictionary<LevelItemType, LevelItemData> ItemDatas { get; set; } = [];

    /// <summary>Boosters whose free first use is over. The value is always true.</summary>
    public Dictionary<LevelItemType, bool> ItemGuideDatas { get; set; } = [];

    /// <summary>The time until which collected crowns count double, in seconds since 1970.</summary>
    public long DoubleCollectEndTime { get; set; }

    /// <summary>Further seconds of double crowns, on hold until there are crowns again.</summary>
    public long DoubleCollectRest { get; set; }
}
