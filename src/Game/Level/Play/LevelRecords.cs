namespace Tumbletray.Game;

/// <summary>A number of sets of an object. A set is three.</summary>
public class ModelData
{
    public int ModelId;
    public string ModelName = "";
    public int ModelNum;
}

/// <summary>The saved state of the level that the player has reached: its contents, and how often it was tried.</summary>
public class LevelsData
{
    public bool isUsedAdBar { get; set; }

    // Contents and targets, by the object's name
    public Dictionary<string, ModelData> NomalList { get; set; } = [];
    public Dictionary<string, ModelData> TagetList { get; set; } = [];

    // Contents and targets of boxes, and their keys, by the box's id
    public Dictionary<string, List<ModelData>> BoxNorList { get; set; } = [];
    public Dictionary<string, List<ModelData>> BoxTagetList { get; set; } = [];
    public Dictionary<string, ModelData> ContionModelData { get; set; } = [];

    // Levels drawn at random
    public int LevelRandomDiffGrade { get; set; }
    public int LevelWintimes { get; set; }
    public int UnlockLevel { get; set; }
    public int LevelRandom { get; set; }
    public List<int>? RandomList { get; set; }
    public List<int>? CurNeedUnLockList { get; set; }

    /// <summary>The number of times that the level has been started.</summary>
    public int FailTimes { get; set; }

    /// <summary>The number of the next level chest, and the level that opens it.</summary>
    public int CurBoxLv { get; set; }
    public int ReachBoxLv { get; set; }
    public int CurEndlessLv { get; set; }
}

/// <summary>The player's stock of a booster.</summary>
public class LevelItemData
{
    public ItemCassType CassType { get; set; }
    public LevelItemType ItemType { get; set; }
    public int LevelItemNum { get; set; }
    public bool IsUnlock { get; set; }

    /// <summary>The time until which the booster is unlimited, in seconds since 1970.</summary>
    public long EndTime { get; set; }
    public bool IsFree { get; set; }
}

public class LevelItemDatas
{
    public Dictionary<LevelItemType, LevelItemData> ItemDatas { get; set; } = [];

    /// <summary>Boosters whose free first use is over.</summary>
    public Dictionary<LevelItemType, bool> ItemGuideDatas { get; set; } = [];

    /// <summary>The time until which collected crowns count double, in seconds since 1970.</summary>
    public long DoubleCollectEndTime { get; set; }

    /// <summary>Further seconds of double crowns, on hold until there are crowns again.</summary>
    public long DoubleCollectRest { get; set; }
}
