using Com.Calvaro.Guild.P;
using Newtonsoft.Json;

namespace Tumbletray.Sdk;

/// <summary>An application to join the own team.</summary>
/// <param name="UserName">The whole content: the applicant's name and extension as JSON.</param>
public sealed record Apply2JoinMsg(string MessageId, string UserId, string UserName, long Ctime);

/// <summary>An invitation to join a team.</summary>
public sealed record Invitation2JoinMsg(string MessageId, string GuildId, string GuildName, long Ctime);

/// <summary>Help that waits for the player to take it.</summary>
public sealed class GiftsMsg
{
    public string Id { get; init; } = "";

    /// <summary>Who has sent it.</summary>
    public string Fuid { get; init; } = "";

    public string Funame { get; private set; } = "";

    public int Type { get; private set; }

    public int Count { get; private set; }

    public long Ctime { get; init; }

    public string ExtentInfo { get; private set; } = "";

    public bool HasCollected { get; init; }

    /// <summary>What can't be read stays empty.</summary>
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

/// <summary>A row of a board of teams.</summary>
public sealed record GuildrankInfo(string id, string name, string badge, long score, string extend);

/// <summary>The best of a finished period of such a board.</summary>
public sealed record HistoryrankInfo(long end_time, List<GuildrankInfo> guildrankInfos);

/// <summary>What a team must score to stay on its level and to rise.</summary>
public sealed record SATreasureRule(int middle_score, int top_score);

/// <summary>A season's number and its time in Unix seconds.</summary>
public sealed record SeasonFlagInfo(uint flag, ulong end_time, ulong start_time);

public sealed record SeasonGuildInfo(ulong contribute, string guild_extents);

/// <summary>A round of the own team in a tournament.</summary>
public sealed record TournamenDetailInfo(uint Round, uint RoundStatus, string RoomId);

public sealed record TournamenPlayeInfo(string Uid, string Name, string Icon, long Damage, string UserExtends, long Gold);

/// <summary>A team in a room of a tournament.</summary>
public sealed record TournamenGuildInfo(string Gid, string Name, string Icon, long Health, List<TournamenPlayeInfo> TournamenPlayerInfos, string GuildExtends);

/// <summary>A small team of an activity.</summary>
public sealed record TeamInfo(List<PlayerActivity> playerActivities);

/// <summary>A player who could still join one.</summary>
/// <param name="InfoType">1 from the own team, 2 a friend.</param>
public sealed record NotInTeamInfo(int InfoType, PlayerActivity PlayerActivity);

/// <summary>An application to be friends.</summary>
/// <param name="Type">1 sent, 2 received.</param>
/// <param name="player">The other one.</param>
public sealed record PlayerApplyInfo(int Type, long MsgId, string Fid, string Tid, long Ctime, Player player);

/// <summary>A player who could become a friend.</summary>
/// <param name="Type">1 knows friends, 2 is in the own team.</param>
public sealed record RecomPlayer(int Type, int mutualfriends, Player player);
