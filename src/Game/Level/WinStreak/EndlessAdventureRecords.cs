namespace Tumbletray.Game;

/// <summary>The reward for five wins in a row, at one stage.</summary>
public class EndlessAdvConfigDB
{
    public int ID { get; set; }
    public int StageLevel { get; set; }
    public int PassLevelNums { get; set; }
    public int[] ProId { get; set; } = [];
    public int[] ProNum { get; set; } = [];
}

/// <summary>The boosters that a streak of <see cref="PassLevelNums"/> wins brings into the next level.</summary>
public class EndlessAdvStageConfigDB
{
    public int ID { get; set; }
    public int StageLevel { get; set; }
    public int PassLevelNums { get; set; }
    public int[] ProId { get; set; } = [];
    public int[] ProNum { get; set; } = [];
}

/// <summary>The player's winning streak, and the stage whose chest it fills.</summary>
public class EndlessAdvData
{
    public int StageLevel { get; set; }
    /// <summary>The number of levels won in a row, and how many of them the player has seen.</summary>
    public int PassLevelNum { get; set; }
    public int LastPasslevelNum { get; set; }
    public bool IsStart { get; set; }
    public bool IsUnlock { get; set; }
    public long EndTime { get; set; }
    public bool IsRecivedReward { get; set; }
}
