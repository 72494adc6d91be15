namespace Tumbletray.Game;

/// <summary>Boxes that a team opens together.</summary>
public class TeamTreasureData
{
    public string? roomId { get; set; }
    public int SelfScore { get; set; }
    /// <summary>Boxes taken.</summary>
    public string? AwardStr { get; set; }
    public bool IsShowStart { get; set; }
    public long ActEndTime { get; set; }
    public string? TeamId { get; set; }
    /// <summary>The best box within reach.</summary>
    public int AwardId { get; set; }
    public bool IsUnLock { get; set; }
    public bool IsUnFirst { get; set; }
    public bool isSelfAward { get; set; }
    public int totalNum { get; set; }
    public bool IsLeave { get; set; }
    public int SelfRank { get; set; }
    /// <summary>What the player has seen.</summary>
    public int BeforeScore { get; set; }
}

public sealed class TeamTreasureModel : BaseModel<TeamTreasureModel, TeamTreasureData>;
