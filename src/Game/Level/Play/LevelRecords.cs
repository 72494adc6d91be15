namespace Tumbletray.Game;

/// <summary>So many sets of three of a thing.</summary>
public class ModelData
{
    public int ModelId;
    public string ModelName = "";
    public int ModelNum;
}

/// <summary>What is saved of the level to play: what will lie on its board, and how often it was tried.</summary>
public class LevelsData
{
    public bool isUsedAdBar { get; set; }

    // Contents and targets by the thing's name
    public Dictionary<string, ModelData> NomalList { get; set; } = [];
    public Dictionary<string, ModelData> TagetList { get; set; } = [];

    // The same inside boxes, and what opens them, by the box's id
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

    /// <summary>How often the level has been started.</summary>
    public int FailTimes { get; set; }

    /// <summary>The number of the next level chest, and the level that opens it.</summary>
    public int CurBoxLv { get; set; }
    public int ReachBoxLv { get; set; }
    public int CurEndlessLv { get; set; }
}

/// <summary>What the player has of a booster.</summary>
public class LevelItemData
{
    public ItemCassType CassType { get; set; }
    public LevelItemType ItemType { get; set; }
    public int LevelItemNum { get; set; }
    public bool IsUnlock { get; set; }

    /// <summary>Until then it is unlimited; seconds since 1970.</summary>
    public long EndTime { get; set; }
    public bool IsFree { get; set; }
}

public class LevelItemDatas
{
    public Dictionary<LevelItemType, LevelItemData> ItemDatas { get; set; } = [];

    /// <summary>Boosters that the player has been shown how to use.</summary>
    public Dictionary<LevelItemType, bool> ItemGuideDatas { get; set; } = [];

    /// <summary>Until then collected crowns count double; seconds since 1970.</summary>
    public long DoubleCollectEndTime { get; set; }

    /// <summary>Seconds more that wait until there are crowns again.</summary>
    public long DoubleCollectRest { get; set; }
}
