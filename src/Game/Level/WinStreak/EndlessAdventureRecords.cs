namespace Tumbletray.Game;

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

/// <summary>Levels won in a row, and the stage whose chest they fill.</summary>
public class EndlessAdvData
{
    public int StageLevel { get; set; }
    /// <summary>Levels won in a row; "last" is what the player has seen.</summary>
    public int PassLevelNum { get; set; }
    public int LastPasslevelNum { get; set; }
    public bool IsStart { get; set; }
    public bool IsUnlock { get; set; }
    public long EndTime { get; set; }
    public bool IsRecivedReward { get; set; }
}
