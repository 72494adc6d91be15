namespace Tumbletray.Game;

/// <summary>What events that a team plays together keep of their room. Records implement it explicitly: their own names are saved.</summary>
public interface ITeamRecord
{
    /// <summary>The player knows the present round.</summary>
    bool IsMet { get; set; }

    /// <summary>Empty without one.</summary>
    string? Room { get; set; }

    /// <summary>The player's points in this round.</summary>
    int Score { get; set; }

    /// <summary>When the room ends, in seconds since 1970.</summary>
    long End { get; set; }

    /// <summary>For which team it is played.</summary>
    string? Team { get; set; }

    /// <summary>The player takes part in this round.</summary>
    bool IsOpen { get; set; }

    /// <summary>The player has left a team in this round. That stays so until the next one.</summary>
    bool HasLeft { get; set; }

    /// <summary>From 1; -1 while unknown.</summary>
    int Place { get; set; }

    /// <summary>What the whole team has; 0 where nobody asks.</summary>
    int Total { get; set; }
}

/// <summary>The names that the battle and the treasure have in common.</summary>
public abstract class TeamRecord : ITeamRecord
{
    public string? roomId { get; set; }
    public int SelfScore { get; set; }
    public long ActEndTime { get; set; }
    public string? TeamId { get; set; }
    public bool IsUnLock { get; set; }
    public bool IsUnFirst { get; set; }
    public bool IsLeave { get; set; }
    public int SelfRank { get; set; }

    bool ITeamRecord.IsMet { get => IsUnFirst; set => IsUnFirst = value; }
    string? ITeamRecord.Room { get => roomId; set => roomId = value; }
    int ITeamRecord.Score { get => SelfScore; set => SelfScore = value; }
    long ITeamRecord.End { get => ActEndTime; set => ActEndTime = value; }
    string? ITeamRecord.Team { get => TeamId; set => TeamId = value; }
    bool ITeamRecord.IsOpen { get => IsUnLock; set => IsUnLock = value; }
    bool ITeamRecord.HasLeft { get => IsLeave; set => IsLeave = value; }
    int ITeamRecord.Place { get => SelfRank; set => SelfRank = value; }
    int ITeamRecord.Total { get => Total; set => Total = value; }

    /// <summary>Saved by who shows it.</summary>
    protected virtual int Total { get; set; }
}
