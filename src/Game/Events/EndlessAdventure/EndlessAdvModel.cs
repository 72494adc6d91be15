namespace Tumbletray.Game;

/// <summary>Winning streaks that bring boosters into the next level.</summary>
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

public sealed class EndlessAdvModel : BaseModel<EndlessAdvModel, EndlessAdvData>
{
    public override string GetLocalDataKey() => "EndlessAdvModelKey";

    protected override EndlessAdvData NewRecord() => new() { StageLevel = 1 };
}
