namespace Tumbletray.Game;

/// <summary>A board of the hidden temple with its gems and their possible layouts.</summary>
public class TempleAdventureConfig_1DB
{
    public int Id { get; set; }
    /// <summary>The board, from 1.</summary>
    public int Level { get; set; }
    /// <summary>Not used, but part of the table.</summary>
    public int[][] GemList { get; set; } = [];
    /// <summary>The names of the gems, which contain their size in tiles: "3_2x1g".</summary>
    public string[] GemType { get; set; } = [];
    /// <summary>The slot above the board into which each gem flies, from 1.</summary>
    public int[] UIPosition { get; set; } = [];
    public List<PosClass> PosClass { get; set; } = [];
}

/// <summary>A layout of a board: for each gem, the [column, row] of its upper left tile, from 0.</summary>
public class PosClass
{
    public int[][] Position { get; set; } = [];
}

/// <summary>The reward for completing a board of the hidden temple.</summary>
public class TempleAdventureRewardConfigDB
{
    /// <summary>The board, from 1.</summary>
    public int ID { get; set; }
    public int[] Reward { get; set; } = [];
    public int[] RewardCount { get; set; } = [];
}
