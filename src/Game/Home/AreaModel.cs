namespace Tumbletray.Game;

public enum AreaRewardState { AreaRewardState_NONE, AreaRewardState_FINSHED, AreaRewardState_REWARDED }

/// <summary>The area that is being built.</summary>
public class AreaData
{
    public int curArea { get; set; }
    /// <summary>Steps built in the area.</summary>
    public int curProcess { get; set; }
    public AreaRewardState rewardState { get; set; }
}

public sealed class AreaModel : BaseModel<AreaModel, AreaData>
{
    protected override AreaData NewRecord() => new() { curArea = 1 };
}
