namespace Tumbletray.Game;

/// <summary>A player in a room.</summary>
public sealed class AcictyInfo
{
    public required string UserId { get; init; }
    public string UseName { get; set; } = "";
    public int AcititySorce { get; set; }
    public int PassVip { get; set; }
    public int HeadFram { get; set; }
    public int Front { get; set; }
    public string TeamID { get; set; } = "";
    public string TeamName { get; set; } = "";
    public string Icon { get; set; } = "";

    /// <summary>When the score was reached, in seconds since 1970: who had it first stands higher.</summary>
    public long SendTime { get; set; }

    /// <summary>When the player came into the room.</summary>
    public long JionTime { get; set; }

    public int UserBadge { get; set; }

    public PlayerLook Look => new(Icon, HeadFram, Front, UserBadge);

    /// <summary>For lists of <see cref="PlayerRow"/>.</summary>
    public RankData Row => new()
    {
        UID = UserId, Name = UseName, Score = AcititySorce, Icon = Icon, HeadFrame = HeadFram, NameFront = Front, UserBadge = UserBadge, vipStatus = PassVip, TeamID = TeamID, TeamNew = TeamID, TeamName = TeamName,
    };
}
