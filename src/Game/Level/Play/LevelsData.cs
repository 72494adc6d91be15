using Newtonsoft.Json;

namespace Tumbletray.Game;

/// <summary>A number of sets of an object. A set is three.</summary>
public class ModelData // alias ObjectSets
{
    /// <summary>The game doesn't use it.</summary>
    public int ModelId;
    public string ModelName = "";
    public int ModelNum;

    [JsonIgnore] public string ObjectName { get => ModelName; set => ModelName = value; }

    /// <summary>The number of sets.</summary>
    [JsonIgnore] public int SetCount { get => ModelNum; set => ModelNum = value; }
}

/// <summary>The saved state of the level that the player has reached: its contents, and how often it was tried.</summary>
public class LevelsData
{
    /// <summary>The game doesn't use it.</summary>
    public bool isUsedAdBar { get; set; }

    public Dictionary<string, ObjectSets> NomalList { get; set; } = [];
    /// <summary>Objects on the board that aren't targets, by name.</summary>
    [JsonIgnore] public Dictionary<string, ObjectSets> Fillers { get => NomalList; set => NomalList = value; }

    public Dictionary<string, ObjectSets> TagetList { get; set; } = [];
    /// <summary>The targets on the board, by name.</summary>
    [JsonIgnore] public Dictionary<string, ObjectSets> Targets { get => TagetList; set => TagetList = value; }

    public Dictionary<string, List<ObjectSets>> BoxNorList { get; set; } = [];
    /// <summary>Objects in boxes that aren't targets, by the box's id.</summary>
    [JsonIgnore] public Dictionary<string, List<ObjectSets>> BoxedFillers { get => BoxNorList; set => BoxNorList = value; }

    public Dictionary<string, List<ObjectSets>> BoxTagetList { get; set; } = [];
    /// <summary>The targets in boxes, by the box's id.</summary>
    [JsonIgnore] public Dictionary<string, List<ObjectSets>> BoxedTargets { get => BoxTagetList; set => BoxTagetList = value; }

    public Dictionary<string, ObjectSets> ContionModelData { get; set; } = [];
    /// <summary>The keys that open the boxes, by the box's id.</summary>
    [JsonIgnore] public Dictionary<string, ObjectSets> BoxKeys { get => ContionModelData; set => ContionModelData = value; }

    // For random levels, which the game doesn't have
    public int LevelRandomDiffGrade { get; set; }
    public int LevelWintimes { get; set; }
    public int UnlockLevel { get; set; }
    public int LevelRandom { get; set; }
    public List<int>? RandomList { get; set; }
    public List<int>? CurNeedUnLockList { get; set; }

    public int FailTimes { get; set; }
    /// <summary>The number of times that the level has been started.</summary>
    [JsonIgnore] public int Attempts { get => FailTimes; set => FailTimes = value; }

    public int CurBoxLv { get; set; }
    /// <summary>The number of the next level chest; 1 is the first one.</summary>
    [JsonIgnore] public int NextChestNumber { get => CurBoxLv; set => CurBoxLv = value; }

    public int ReachBoxLv { get; set; }
    /// <summary>The level that opens the next level chest.</summary>
    [JsonIgnore] public int NextChestLevel { get => ReachBoxLv; set => ReachBoxLv = value; }

    /// <summary>The game doesn't use it.</summary>
    public int CurEndlessLv { get; set; }
}
