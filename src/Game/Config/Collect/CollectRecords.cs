namespace Tumbletray.Game;

/// <summary>A step of the collect event: so many of a board model for one reward.</summary>
public class CollectConfigDB
{
    public int rank { get; set; }
    public string ModelName { get; set; } = "";
    public int ModelNum { get; set; }
    public string PropName { get; set; } = "";
    public int PropID { get; set; }
    public int RewardNum { get; set; }
}

/// <summary>What an egg may hold. The first row is the very first egg of every player.</summary>
public class EggHuntConfigDB
{
    public int ID { get; set; }
    public string ProidName { get; set; } = "";
    public int ProId { get; set; }
    public int ProNum { get; set; }
}

public class FindTreasureDB
{
    public int Rank { get; set; }
    public List<PropsClass> PropsClass { get; set; } = [];
}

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

/// <summary>A rung of the jewel challenge.</summary>
public class JewelChallengeConfigDB
{
    public string ModelName { get; set; } = "";
    public int ModelNum { get; set; }
    public List<PropsClass> PropsClass { get; set; } = [];
}

/// <summary>A stage of the balloon race. The first <see cref="PropNum"/> is the winner's coins.</summary>
public class BalloonFestivalConfigDB
{
    public int ID { get; set; }
    /// <summary>Wins in a row that finish the stage.</summary>
    public int PassLv { get; set; }
    public int PlayerCount { get; set; }
    public int[] PropID { get; set; } = [];
    public int[] PropNum { get; set; } = [];
}

/// <summary>How fast a simulated balloon climbs.</summary>
public class BalloonFestivalFalseDataConfigDB
{
    public int ID { get; set; }
    public int Stage { get; set; }
    /// <summary>1 the player is to win the race, 2 to lose it.</summary>
    public int ScoreType { get; set; }
    /// <summary>Seconds to the next level while the player's own pace is unknown.</summary>
    public int FixedRefreshTime { get; set; }
    /// <summary>The balloon against the player: 1 ahead, 2 level, 3 behind.</summary>
    public int ScoreCompare { get; set; }
    /// <summary>Lowest and highest factor on the player's own pace.</summary>
    public float[] RefreshTime { get; set; } = [];
}
