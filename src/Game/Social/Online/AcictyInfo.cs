using Newtonsoft.Json;

namespace Tumbletray.Game;

/// <summary>A row of a race, whatever its record calls the fields. A record implements it explicitly, as public members are saved.</summary>
public interface IRacer
{
    string? Id { get; }

    int Score { get; set; }

    /// <summary>
    /// When the score was reached, in seconds since 1970. Who had it first stands higher; where it is always 0, equals stand behind the player.
    /// </summary>
    long Since { get; set; }

    /// <summary>Who it is and how he looks, but not how far he is.</summary>
    void TakeLook(AcictyInfo member);
}

/// <summary>A player in a room. Events save their rows as such ones, so the names must never change.</summary>
public class AcictyInfo : IRacer
{
    public string UserId { get; set; } = "";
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

    [JsonIgnore]
    public PlayerLook Look => new(Icon, HeadFram, Front, UserBadge);

    /// <summary>For lists of <see cref="PlayerRow"/>.</summary>
    [JsonIgnore]
    public RankData Row => new()
    {
        UID = UserId, Name = UseName, Score = AcititySorce, TeamID = TeamID, TeamNew = TeamID, TeamName = TeamName,
        Icon = Icon, HeadFrame = HeadFram, NameFront = Front, UserBadge = UserBadge, vipStatus = PassVip,
    };

    /// <summary>Whatever the service knows of the player: this is how he is now.</summary>
    public void LookLikeThePlayer()
    {
        var (look, team) = (PlayerLook.Own, PlayerCard.Team);
        (UserId, UseName, PassVip) = (QZRankManager.Instance.AdJustId, UserModel.Instance.username, PassModel.Instance.Data.IsUnLockPay ? 1 : 0);
        (Icon, HeadFram, Front, UserBadge) = (look.Icon, look.Frame, look.Front, look.Badge);
        (TeamID, TeamName) = (team?.Id ?? "", team?.Name ?? "");
    }

    string? IRacer.Id => UserId;

    int IRacer.Score
    {
        get => AcititySorce;
        set => AcititySorce = value;
    }

    long IRacer.Since
    {
        get => SendTime;
        set => SendTime = value;
    }

    void IRacer.TakeLook(AcictyInfo member)
    {
        (UserId, UseName, Icon, HeadFram, Front, UserBadge, PassVip, TeamID, TeamName) =
            (member.UserId, member.UseName, member.Icon, member.HeadFram, member.Front, member.UserBadge, member.PassVip, member.TeamID, member.TeamName);
        // Only the first card of a player tells it.
        if (member.JionTime > 0) JionTime = member.JionTime;
    }
}
