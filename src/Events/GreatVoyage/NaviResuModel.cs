namespace Tumbletray.Game;

/// <summary>The great voyage: a crew gathers finds together.</summary>
public class NaviResuData
{
    public bool isOpen { get; set; }
    /// <summary>Seconds left when last looked at.</summary>
    public long overTime { get; set; }
    /// <summary>Boxes taken.</summary>
    public string? rewardGet { get; set; }
    /// <summary>The crew's finds.</summary>
    public int curContri { get; set; }
    public bool isClickStar { get; set; }
    /// <summary>The player's own.</summary>
    public int selfContri { get; set; }
    public bool isOverEnter { get; set; }
    public bool isLeaveGuide { get; set; }
    public bool isOpenShow { get; set; }
    public bool isSettlement { get; set; }
}

public sealed class NaviResuModel : BaseModel<NaviResuModel, NaviResuData>
{
    protected override NaviResuData NewRecord() => new() { rewardGet = "" };
}
