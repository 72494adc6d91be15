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
