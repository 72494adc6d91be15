namespace Tumbletray.Game;

/// <summary>A level of the dog's climb.</summary>
public class CatAdventureConfigDB
{
    public int ID { get; set; }
    public int Level { get; set; }
    /// <summary>Won levels to the next one.</summary>
    public int PassLevelNums { get; set; }
    public int[] ProId { get; set; } = [];
    public int[] ProNum { get; set; } = [];
}

/// <summary>The reward for five wins in a row, stage by stage.</summary>
public class EndlessAdvConfigDB
{
    public int ID { get; set; }
    public int StageLevel { get; set; }
    public int PassLevelNums { get; set; }
    public int[] ProId { get; set; } = [];
    public int[] ProNum { get; set; } = [];
}

/// <summary>The boosters a win streak of <see cref="PassLevelNums"/> brings into the next level.</summary>
public class EndlessAdvStageConfigDB
{
    public int ID { get; set; }
    public int StageLevel { get; set; }
    public int PassLevelNums { get; set; }
    public int[] ProId { get; set; } = [];
    public int[] ProNum { get; set; } = [];
}

/// <summary>How many of a hundred racers cross the lava, with the weight of that outcome.</summary>
public class LavaConfigDB
{
    public int Id { get; set; }
    public int WinPlayer { get; set; }
    public int WinWeight { get; set; }
}

/// <summary>A step of the seed's path. No reward is an empty <see cref="ProId"/>.</summary>
public class SeedAdventureConfigDB
{
    public int ID { get; set; }
    public int Stage { get; set; }
    public int Level { get; set; }
    public int[] ProId { get; set; } = [];
    public int[] ProNum { get; set; } = [];
}

/// <summary>The reward of a place in the treasure hunt.</summary>
public class TreasureHuntConfigDB
{
    public int Key { get; set; }
    public int[] RewardsList { get; set; } = [];
    public int[] RewardsCount { get; set; } = [];
    public string Describe { get; set; } = "";
}

/// <summary>How many racers finish the glacier quest, with the weight of that outcome.</summary>
public class GlacierConfigDB
{
    public int Id { get; set; }
    /// <summary>1 the quest of seven stages, 2 the long one.</summary>
    public int type { get; set; }
    public int WinPlayer { get; set; }
    public int WinWeight { get; set; }
}

/// <summary>The reward for stopping at a boat; rows by position: up to stage 7, up to 14, beyond.</summary>
public class GlacierStageConfigDB
{
    public int Key { get; set; }
    public int Stage { get; set; }
    public int[] RewardsList { get; set; } = [];
    public int[] RewardsCount { get; set; } = [];
}
