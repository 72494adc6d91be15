namespace Tumbletray.Game;

/// <summary>What a box holds.</summary>
public class PropInfo
{
    public string? PropName { get; set; }
    public int PropID { get; set; }
    public int PropNum { get; set; }
    /// <summary>What it is worth to the rules of luck.</summary>
    public int Sorce { get; set; }
    /// <summary>1 for something precious.</summary>
    public int HightStatus { get; set; }
}

/// <summary>The present dive and the diver's purse.</summary>
public class AbyssaTreasureData
{
    /// <summary>Tickets used in the round.</summary>
    public int UserTick { get; set; }
    /// <summary>Worth of all that the dive's open boxes held.</summary>
    public int RountScore { get; set; }
    public int TotalScore { get; set; }
    public bool IsRuning { get; set; }
    /// <summary>The player knows the round.</summary>
    public bool IsNoFirst { get; set; }
    /// <summary>The player may dive.</summary>
    public bool IsUnlock { get; set; }
    public int NorTickets { get; set; }
    public int HighTickets { get; set; }
    /// <summary>Crown boxes hold tickets while this is on.</summary>
    public bool IsOpenTickets { get; set; }
    /// <summary>1 for a silver dive, 2 for a golden one.</summary>
    public int Type { get; set; }
    /// <summary>From 1. Below the last level there is only the way home.</summary>
    public int CurLevel { get; set; }
    /// <summary>Worth of all that was won in the round, and below it what its dives may bring.</summary>
    public int CurSorceAll { get; set; }
    public int CurSorceAllConfig { get; set; }
    /// <summary>Bad luck that the dive has from the start, because the ones before it went too well.</summary>
    public float mudi2Gailv { get; set; }
    /// <summary>Worth of what is in the bag.</summary>
    public int CurSorce { get; set; }
    /// <summary>The bag by thing, then in the order in which things came.</summary>
    public Dictionary<int, PropsClass> Props { get; set; } = [];
    public List<PropsClass> PropsLevel { get; set; } = [];
    /// <summary>What was in the boxes that were opened last, by place; null is the octopus.</summary>
    public Dictionary<int, PropInfo?> PropsCurinfos { get; set; } = [];
    /// <summary>Empty while all boxes are closed. After the octopus its own box is true, and one of the others can still be had.</summary>
    public Dictionary<int, bool> BoxStates { get; set; } = [];
    /// <summary>Boxes in a row that held something.</summary>
    public int RewardTime { get; set; }
    /// <summary>How often the octopus was met on the dive: going on costs more each time.</summary>
    public int FailTime { get; set; }
    /// <summary>The octopus has the bag, and the player decides whether to go on.</summary>
    public bool IsFail { get; set; }
    /// <summary>The next box is the first one of its level, and not the one that was paid for.</summary>
    public bool IsFirst { get; set; }
    /// <summary>A dive is under way.</summary>
    public bool IsGameing { get; set; }
    public int PointScore { get; set; }
    /// <summary>Coins paid to the octopus in the round.</summary>
    public int ReliveCost { get; set; }
}
