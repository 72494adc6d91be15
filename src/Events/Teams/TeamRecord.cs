namespace Tumbletray.Game;

/// <summary>
/// The saved state of the room, which all team events share. Records implement it explicitly, because each saves it under names of its own.
/// </summary>
public interface ITeamRecord
{
    /// <summary>
    /// Whether the player has been introduced to a round that isn't settled yet. This is also true for players without a team or a room.
    /// </summary>
    bool IsTakingPart { get; set; }

    /// <summary>The room's ID; empty without a room.</summary>
    string? RoomId { get; set; }

    /// <summary>The player's points in this round.</summary>
    int Score { get; set; }

    /// <summary>When the room ends, in seconds since 1970.</summary>
    long EndTime { get; set; }

    /// <summary>The ID of the team for which the player plays.</summary>
    string? TeamId { get; set; }

    /// <summary>Whether the player has left a team in this round. This stays true until the next round.</summary>
    bool HasLeft { get; set; }

    /// <summary>The place that the event shows, from 1; -1 while unknown.</summary>
    int Place { get; set; }

    /// <summary>The team's total score. Events that don't need it don't save it.</summary>
    int TeamScore { get; set; }
}

/// <summary>
/// The fields that the records of the team battle and the team treasure have in common. <see cref="ITeamRecord"/> explains them under
/// plainer names.
/// </summary>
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

    bool ITeamRecord.IsTakingPart { get => IsUnFirst; set => IsUnFirst = IsUnLock = value; }
    string? ITeamRecord.RoomId { get => roomId; set => roomId = value; }
    int ITeamRecord.Score { get => SelfScore; set => SelfScore = value; }
    long ITeamRecord.EndTime { get => ActEndTime; set => ActEndTime = value; }
    string? ITeamRecord.TeamId { get => TeamId; set => TeamId = value; }
    bool ITeamRecord.HasLeft { get => IsLeave; set => IsLeave = value; }
    int ITeamRecord.Place { get => SelfRank; set => SelfRank = value; }
    int ITeamRecord.TeamScore { get => TeamScore; set => TeamScore = value; }

    /// <summary>Only saved if a record overrides it.</summary>
    protected virtual int TeamScore { get; set; }
}
