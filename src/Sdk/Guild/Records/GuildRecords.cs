using Com.Calvaro.Guild.P;
using Newtonsoft.Json;

namespace Tumbletray.Sdk;

/// <summary>An application to join the player's team.</summary>
/// <param name="UserName">The message's whole content: a JSON object with the applicant's name and extension text.</param>
public sealed record Apply2JoinMsg(string MessageId, string UserId, string UserName, long Ctime);

public sealed record Invitation2JoinMsg(string MessageId, string GuildId, string GuildName, long Ctime);

/// <summary>Help from another player, which can be collected once.</summary>
public sealed class GiftsMsg
{
    public string Id { get; init; } = "";

    /// <summary>The sender's user id.</summary>
    public string Fuid { get; init; } = "";

    public string Funame { get; private set; } = "";

    /// <summary>The kind of help, as in <see cref="QZHelpMessage.HelpType"/>.</summary>
    public int Type { get; private set; }

    public int Count { get; private set; }

    /// <summary>When the gift was sent, in Unix milliseconds.</summary>
    public long Ctime { get; init; }

    /// <summary>A text about the sender that the game defines.</summary>
    public string ExtentInfo { get; private set; } = "";

    public bool HasCollected { get; init; }

    /// <summary>
    /// Reads the fields from the message's content. If a field can't be read, it and those after it keep their default values.
    /// </summary>
    public void parseJSONContent(string content)
    {
        try
        {
            var json = GuildJson.Read(content);
            Funame = GuildJson.Text(json, "fname");
            Type = GuildJson.Int(json, "type");
            Count = GuildJson.Int(json, "count");
            ExtentInfo = GuildJson.Extents(json, "extentinfo");
        }
        catch (Exception e) when (e is JsonException or InvalidDataException or FormatException or ArgumentException or OverflowException)
        {
            Log.Warning("online", $"The gift {Id} can't be read: {e.Message}");
        }
    }
}

/// <summary>A row of a team leaderboard.</summary>
/// <param name="extend">A text about the team that the game defines.</param>
public sealed record GuildrankInfo(string id, string name, string badge, long score, string extend);

/// <summary>The top teams of a finished period of a team leaderboard.</summary>
/// <param name="end_time">Unix seconds.</param>
public sealed record HistoryrankInfo(long end_time, List<GuildrankInfo> guildrankInfos);

/// <summary>The scores that a team needs to stay in its league and to rise to the next one. The protocol calls leagues treasures.</summary>
public sealed record SATreasureRule(int middle_score, int top_score);

/// <summary>A season's number, and its end and start in Unix seconds.</summary>
public sealed record SeasonFlagInfo(uint flag, ulong end_time, ulong start_time);

/// <summary>What a team has reached in a season.</summary>
/// <param name="contribute">The sum of the members' contributions.</param>
/// <param name="guild_extents">A text about the team that the game defines.</param>
public sealed record SeasonGuildInfo(ulong contribute, string guild_extents);

/// <summary>A round of the team's tournament.</summary>
/// <param name="RoundStatus">1 while the round is running, 2 when it is over.</param>
public sealed record TournamenDetailInfo(uint Round, uint RoundStatus, string RoomId);

/// <summary>A member of a team in a tournament room.</summary>
/// <param name="Damage">The damage that the player has done to other teams.</param>
/// <param name="UserExtends">The player's profile, written by the game.</param>
public sealed record TournamenPlayeInfo(string Uid, string Name, string Icon, long Damage, string UserExtends, long Gold);

/// <summary>A team in a tournament room.</summary>
/// <param name="GuildExtends">A text about the team that the game defines.</param>
public sealed record TournamenGuildInfo(string Gid, string Name, string Icon, long Health, List<TournamenPlayeInfo> TournamenPlayerInfos, string GuildExtends);

/// <summary>A squad: a group of players who play an event together.</summary>
public sealed record TeamInfo(List<PlayerActivity> playerActivities);

/// <summary>A player who isn't in a squad yet.</summary>
/// <param name="InfoType">1 for a member of the player's team, 2 for a friend.</param>
public sealed record NotInTeamInfo(int InfoType, PlayerActivity PlayerActivity);

/// <summary>A friend request with the profile of the other player.</summary>
/// <param name="Type">1 for a sent request, 2 for a received one.</param>
/// <param name="Fid">The sender's user id.</param>
/// <param name="Tid">The recipient's user id.</param>
/// <param name="player">The other player.</param>
public sealed record PlayerApplyInfo(int Type, long MsgId, string Fid, string Tid, long Ctime, Player player);

/// <summary>A player who is recommended as a friend.</summary>
/// <param name="Type">1 for a suggestion of the friend service, usually a friend of friends. 2 for a member of the player's team.</param>
public sealed record RecomPlayer(int Type, int mutualfriends, Player player);
