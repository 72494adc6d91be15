using Newtonsoft.Json;

namespace Tumbletray.Game;

/// <summary>The content of a box.</summary>
public class PropInfo
{
    public string? PropName { get; set; }
    public int PropID { get; set; }
    public int PropNum { get; set; }
    /// <summary>The value of the content, which affects the probability of the octopus.</summary>
    public int Sorce { get; set; }
    /// <summary>1 if the content is precious, otherwise 0.</summary>
    public int HightStatus { get; set; }

    // Plain names for two members above, which saved games contain

    [JsonIgnore] public int ItemId { get => PropID; set => PropID = value; }
    [JsonIgnore] public int Amount { get => PropNum; set => PropNum = value; }
}

/// <summary>The current dive, and the player's tickets and points.</summary>
public class AbyssaTreasureData
{
    /// <summary>The number of tickets used in the round.</summary>
    public int UserTick { get; set; }
    /// <summary>The value of everything won on this dive, for analytics. Always the same as <see cref="BagValue"/>.</summary>
    public int RountScore { get; set; }
    /// <summary>Nothing reads this, but it is part of the saved format, like <see cref="IsRuning"/>.</summary>
    public int TotalScore { get; set; }
    public bool IsRuning { get; set; }
    /// <summary>Whether the player takes part in a round that hasn't been settled yet.</summary>
    public bool IsNoFirst { get; set; }
    /// <summary>
    /// Whether the hall shows the event's button. It stays until the first visit after the end of the round. An unfinished dive prolongs
    /// this.
    /// </summary>
    public bool IsUnlock { get; set; }
    public int NorTickets { get; set; }
    /// <summary>The tickets for silver dives.</summary>
    [JsonIgnore] public int SilverTickets { get => NorTickets; set => NorTickets = value; }
    public int HighTickets { get; set; }
    /// <summary>The tickets for golden dives.</summary>
    [JsonIgnore] public int GoldTickets { get => HighTickets; set => HighTickets = value; }
    /// <summary>Whether tickets and points are in use. Unlike <see cref="IsUnlock"/>, an unfinished dive doesn't prolong this.</summary>
    public bool IsOpenTickets { get; set; }
    /// <summary>1 for a silver dive, 2 for a golden one.</summary>
    public int Type { get; set; }
    /// <summary>The current level, from 1. After the last level it is one higher, and the player can only swim home.</summary>
    public int CurLevel { get; set; }
    /// <summary>
    /// The value of everything won in the round. <see cref="CurSorceAllConfig"/> is the value that its dives are meant to bring.
    /// </summary>
    public int CurSorceAll { get; set; }
    public int CurSorceAllConfig { get; set; }
    /// <summary>
    /// The probability, from 0 to 1, that is added to the octopus's on this dive because earlier dives brought too much. 0 otherwise.
    /// </summary>
    public float mudi2Gailv { get; set; }
    public int CurSorce { get; set; }
    /// <summary>The value of the bag's content. It makes the octopus more likely.</summary>
    [JsonIgnore] public int BagValue { get => CurSorce; set => CurSorce = value; }
    public Dictionary<int, ItemAmount> Props { get; set; } = [];
    /// <summary>
    /// The content of the bag by item id. <see cref="PropsLevel"/> has the same items in the order in which they were won.
    /// </summary>
    [JsonIgnore] public Dictionary<int, ItemAmount> Bag { get => Props; set => Props = value; }
    public List<ItemAmount> PropsLevel { get; set; } = [];
    /// <summary>The content of the boxes on the level that was played last, by the box's index. Null is the octopus.</summary>
    public Dictionary<int, PropInfo?> PropsCurinfos { get; set; } = [];
    /// <summary>
    /// Which boxes of the level are open, by index. Empty while all are closed. After the octopus was met, its box is true, and the player
    /// can still open one of the others.
    /// </summary>
    public Dictionary<int, bool> BoxStates { get; set; } = [];
    /// <summary>The number of levels in a row on which the first box didn't contain the octopus.</summary>
    public int RewardTime { get; set; }
    /// <summary>How often the player met the octopus on this dive. The price for going on rises with it, up to the fifth time.</summary>
    public int FailTime { get; set; }
    /// <summary>Whether the octopus holds the bag and the player has to decide whether to pay.</summary>
    public bool IsFail { get; set; }
    /// <summary>
    /// Whether the next box is the first one on its level. False after meeting the octopus, until the player opens another box.
    /// </summary>
    public bool IsFirst { get; set; }
    /// <summary>Whether the player can open boxes. False while the octopus holds the bag.</summary>
    public bool IsGameing { get; set; }
    /// <summary>The points to spend in the exchange shop.</summary>
    public int PointScore { get; set; }
    /// <summary>The coins paid to the octopus in the round.</summary>
    public int ReliveCost { get; set; }
}
