namespace Tumbletray.Game;

/// <summary>Team against team.</summary>
public class TeamBattleData
{
    public string? roomId { get; set; }
    public int SelfScore { get; set; }
    public long ActEndTime { get; set; }
    /// <summary>The team that the player fights for, and whether they left it.</summary>
    public string? TeamId { get; set; }
    public bool IsUnLock { get; set; }
    public bool IsUnFirst { get; set; }
    public bool IsLeave { get; set; }
    public bool IsGameSuc { get; set; }
    /// <summary>-1 while unknown.</summary>
    public int SelfRank { get; set; }
}

public sealed class TeamBattleModel : BaseModel<TeamBattleModel, TeamBattleData>
{
    protected override TeamBattleData NewRecord() => new() { roomId = "", TeamId = "", SelfRank = -1 };
}
