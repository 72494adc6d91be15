namespace Tumbletray.Game;

/// <summary>A board of the hidden temple: its gems and the ways they may lie.</summary>
public class TempleAdventureConfig_1DB
{
    public int Id { get; set; }
    public int Level { get; set; }
    public int[][] GemList { get; set; } = [];
    public string[] GemType { get; set; } = [];
    /// <summary>The slot above the board that each gem flies to, from 1.</summary>
    public int[] UIPosition { get; set; } = [];
    public List<PosClass> PosClass { get; set; } = [];
}

/// <summary>One arrangement: for each gem the [column, row] of its upper left cell.</summary>
public class PosClass
{
    public int[][] Position { get; set; } = [];
}

public class TempleAdventureRewardConfigDB
{
    /// <summary>The temple level.</summary>
    public int ID { get; set; }
    public int[] Reward { get; set; } = [];
    public int[] RewardCount { get; set; } = [];
}
