using Newtonsoft.Json;

namespace Tumbletray.Game;

/// <summary>
/// A row of a race, regardless of how its saved fields are named. Most records implement this explicitly, because public members would be
/// saved.
/// </summary>
public interface IRacer
{
    string? Id { get; }

    int Score { get; set; }

    /// <summary>
    /// When the score was reached, in seconds since 1970. If scores are equal, the earlier one is ranked higher. Some races don't
    /// save the time and always return 0. They rank the player above others with the same score.
    /// </summary>
    long ScoreTime { get; set; }

    /// <summary>Copies a player's name, look and team, but not the score.</summary>
    void CopyProfile(RoomPlayer player);
}

/// <summary>
/// A player in the room of an event. Events save their rows in this form, so the names of saved members must never change. Some of them
/// have a plain twin that isn't saved.
/// </summary>
public class AcictyInfo : IRacer // alias RoomPlayer
{
    public string UserId { get; set; } = "";
    public string UseName { get; set; } = "";
    public int AcititySorce { get; set; }
    /// <summary>1 if the player has the golden pass, otherwise 0.</summary>
    public int PassVip { get; set; }
    public int HeadFram { get; set; }
    public int Front { get; set; }
    public string TeamID { get; set; } = "";
    public string TeamName { get; set; } = "";
    public string Icon { get; set; } = "";
    public long SendTime { get; set; }
    /// <summary>When the player joined the room, in seconds since 1970.</summary>
    public long JionTime { get; set; }
    public int UserBadge { get; set; }

    [JsonIgnore] public string Name { get => UseName; set => UseName = value; }

    /// <summary>The player's score in the event.</summary>
    [JsonIgnore] public int Score { get => AcititySorce; set => AcititySorce = value; }

    /// <summary>When the score was reached, in seconds since 1970. If scores are equal, the earlier one is ranked higher.</summary>
    [JsonIgnore] public long ScoreTime { get => SendTime; set => SendTime = value; }

    /// <summary>The frame around the player's picture.</summary>
    [JsonIgnore] public int Frame { get => HeadFram; set => HeadFram = value; }

    /// <summary>The font and colours of the player's name.</summary>
    [JsonIgnore] public int NameStyle { get => Front; set => Front = value; }

    [JsonIgnore] public PlayerLook Look => new(Icon, Frame, NameStyle, UserBadge);

    /// <summary>The same data for lists of <see cref="PlayerRow"/>.</summary>
    [JsonIgnore]
    public RankData Row => new()
    {
        // Both TeamID and TeamNew are the team's ID.
        UID = UserId, Name = Name, Score = Score, TeamID = TeamID, TeamNew = TeamID, TeamName = TeamName,
        Icon = Icon, Frame = Frame, NameStyle = NameStyle, UserBadge = UserBadge, vipStatus = PassVip,
    };

    /// <summary>Gives this row the player's current name, look and team, which the service may not know yet.</summary>
    public void UseOwnProfile()
    {
        UserId = PlayerData.Id;
        Name = UserModel.Instance.Name;
        PassVip = UserModel.Instance.HasGoldenPass ? 1 : 0;
        var look = PlayerLook.Own;
        Icon = look.Icon;
        Frame = look.Frame;
        NameStyle = look.NameStyle;
        UserBadge = look.Badge;
        var team = PlayerCard.Team;
        TeamID = team?.Id ?? "";
        TeamName = team?.Name ?? "";
    }

    string? IRacer.Id => UserId;

    void IRacer.CopyProfile(RoomPlayer player)
    {
        UserId = player.UserId;
        Name = player.Name;
        Icon = player.Icon;
        Frame = player.Frame;
        NameStyle = player.NameStyle;
        UserBadge = player.UserBadge;
        PassVip = player.PassVip;
        TeamID = player.TeamID;
        TeamName = player.TeamName;
        // Players send this time only when they join.
        if (player.JionTime > 0) JionTime = player.JionTime;
    }
}
