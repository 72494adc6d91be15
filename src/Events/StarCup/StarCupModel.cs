namespace Tumbletray.Game;

public class StarCupData
{
    public bool isOpen { get; set; }
    /// <summary>Seconds left when last looked at.</summary>
    public long overTime { get; set; }
    public bool clickStart { get; set; }
    public bool rewardGet { get; set; }
    public bool isOverEnter { get; set; }
    public bool isOpenShow { get; set; }
    public bool isSettlement { get; set; }
}

public sealed class StarCupModel : BaseModel<StarCupModel, StarCupData>
{
    protected override StarCupData NewRecord() => new() { isOpen = true };
}
