namespace Tumbletray.Game;

/// <summary>The gift for players who have been away.</summary>
public class WelcomBackData
{
    /// <summary>In ticks, like the next one.</summary>
    public long LastOpenTime { get; set; }
    public long StartTime { get; set; }
    /// <summary>Levels won since coming back.</summary>
    public int SucTime { get; set; }
    /// <summary>The same when the view was last seen.</summary>
    public int BeforeOpenSuc { get; set; }
    public bool IsShowStar { get; set; }
}

public sealed class WelcomBackModel : BaseModel<WelcomBackModel, WelcomBackData>
{
    protected override WelcomBackData NewRecord() => new() { LastOpenTime = GameTime.Now.Ticks };
}
