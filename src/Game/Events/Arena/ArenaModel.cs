namespace Tumbletray.Game;

/// <summary>A match against one opponent, who scores by the clock.</summary>
public class ArenaData
{
    public bool IsUnLock { get; set; }
    public bool IsStart { get; set; }
    public int SelfScore { get; set; }
    /// <summary>The last level played, and how often.</summary>
    public int EnterLevel { get; set; }
    public int EnterLevelTime { get; set; }
    public int OtherBadgeNum { get; set; }
    public string? OtherName { get; set; }
    public int OtherFront { get; set; }
    public int OtherFarme { get; set; }
    public string? OtherIcon { get; set; }
    public int OtherScore { get; set; }
    /// <summary>The event's seconds left when the opponent last scored.</summary>
    public long BeforeTime { get; set; }
    /// <summary>The opponent scores so many points every so many seconds.</summary>
    public int OtherTimeAdd { get; set; }
    public int OtherAddScore { get; set; }
    public int SaveConfigId { get; set; }
    /// <summary>Where opponents come from.</summary>
    public List<RankData> RankListData { get; set; } = [];
    public long BeforeGetTime { get; set; }
    public bool IsUnFirst { get; set; }
    public long StartTimeLeft { get; set; }
    /// <summary>When the last two levels were won: the player's pace.</summary>
    public long BeforeCrossTime1 { get; set; }
    public long BeforeCrossTime2 { get; set; }
    /// <summary>Who is to win.</summary>
    public int ResultStatus { get; set; }
    /// <summary>How the last matches ended, newest last.</summary>
    public List<int> PassWeightList { get; set; } = [];
}

public sealed class ArenaModel : BaseModel<ArenaModel, ArenaData>
{
    protected override ArenaData NewRecord() => new() { OtherName = "", OtherIcon = "" };
}
