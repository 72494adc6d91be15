using Com.Calvaro.Guild.P;

namespace Tumbletray.Sdk;

/// <summary>Activities in which teams and players compete. End times are Unix seconds.</summary>
public static partial class QZGuildAgent
{
    // Activities of whole teams

    /// <summary>Enters the player's team into the activity. Answers with the room id.</summary>
    public static void JoinGuildActivity(string activity_id, long end_time, string user_id, QZCallBack<string>? callback) =>
        Handler.JoinGuildActivity(activity_id, end_time, user_id).ReportTo(callback);

    /// <summary>Answers with the id of the room in which the player's team competes, or "" if it has none.</summary>
    public static void CheckGuildActivity(string activity_id, long end_time, string user_id, QZCallBack<string>? callback) =>
        Handler.CheckGuildActivity(activity_id, end_time, user_id).ReportTo(callback);

    /// <param name="score">The player's total score, not the increase.</param>
    public static void CommitGuildActivity(string activity_id, string user_id, long score, string room_id, QZCommonCallBack? callback) =>
        Handler.CommitGuildActivity(activity_id, user_id, score, room_id).ReportTo(callback);

    public static void FetchGuildActivity(string room_id, QZCallBack<List<GuildActivity>>? callback) =>
        Handler.FetchGuildActivity(room_id).ReportTo(callback);

    public static void FetchPlayerActivity(string activity_id, string room_id, string guildId, QZCallBack<List<PlayerActivity>>? callback) =>
        Handler.FetchPlayerActivity(activity_id, room_id, guildId).ReportTo(callback);

    // Leaderboards of teams

    /// <param name="score">The player's score. The service adds up the scores of the team's members.</param>
    /// <param name="extend">A text about the team that other players receive with the leaderboard.</param>
    public static void CommitGuildRanking(string ranking_id, string user_id, long score, string geo, string extend, QZCommonCallBack? callback) =>
        Handler.CommitGuildRanking(ranking_id, user_id, score, geo, extend).ReportTo(callback);

    /// <summary>Positions count from 0. <paramref name="end_index"/> is included.</summary>
    public static void FetchGuildRanking(string ranking_id, int start_index, int end_index, string geo, QZCallBack<List<GuildrankInfo>>? callback) =>
        Handler.FetchGuildRanking(ranking_id, start_index, end_index, geo).ReportTo(callback);

    public static void FetchGuildRankHistory(string ranking_id, string geo, QZCallBack<List<HistoryrankInfo>>? callback) =>
        Handler.FetchGuildRankHistory(ranking_id, geo).ReportTo(callback);

    // Leagues of teams, and treasure hunts. The protocol says "treasure" for both. Requests about leagues and seasons begin with SA.

    /// <summary>In a treasure hunt, answers with the level of the team's treasure; otherwise with the team's league. Both are from 1 to 5.</summary>
    public static void SAGetCurrentTreasure(string activity_id, long end_time, string gid, QZCallBack<int>? callBack) =>
        Handler.SAGetCurrentTreasure(activity_id, end_time, gid).ReportTo(callBack);

    public static void SAGetCurrentTreasureRule(string activity_id, QZCallBack<List<SATreasureRule>>? callBack) =>
        Handler.SAGetCurrentTreasureRule(activity_id).ReportTo(callBack);

    // Seasons. A season's number is called its flag.

    public static void SAGetSeasonFlag(string activity_id, string user_id, QZCallBack<SeasonFlagInfo>? callBack) =>
        Handler.SAGetSeasonFlag(activity_id, user_id).ReportTo(callBack);

    /// <param name="contribute">The increase, not the player's total contribution.</param>
    public static void SACommitContribute(
        string activity_id, int flag, long contribute, string uid, string gid, string user_extents, string guild_extents,
        QZCommonCallBack? callBack) =>
        Handler.SACommitContribute(activity_id, flag, contribute, uid, gid, user_extents, guild_extents).ReportTo(callBack);

    public static void SAFetchSeasonGuildInfo(string activity_id, int flag, string gid, QZCallBack<SeasonGuildInfo>? callBack) =>
        Handler.SAFetchSeasonGuildInfo(activity_id, flag, gid).ReportTo(callBack);

    public static void SAFetchSeasonMember(string activity_id, int flag, string gid, QZCallBack<List<SeasonPlayerInfo>>? callBack) =>
        Handler.SAFetchSeasonMember(activity_id, flag, gid).ReportTo(callBack);

    public static void SASeasonClaim(string activity_id, string uid, int season_flag, string reward_id, QZCommonCallBack? callBack) =>
        Handler.SASeasonClaim(activity_id, uid, season_flag, reward_id).ReportTo(callBack);

    public static void SASeasonClaim(string activity_id, string uid, int season_flag, List<string> rewardid_list, QZCommonCallBack? callBack) =>
        Handler.SASeasonClaim(activity_id, uid, season_flag, rewardid_list).ReportTo(callBack);

    public static void SASeasonClaimRecord(string activity_id, string uid, int season_flag, QZCallBack<List<string>>? callback) =>
        Handler.SASeasonClaimRecord(activity_id, uid, season_flag).ReportTo(callback);

    // Tournaments

    public static void TournamentGuildJoin(string activity_id, long end_time, string user_id, QZCallBack<string>? callback) =>
        Handler.TournamentGuildJoin(activity_id, end_time, user_id).ReportTo(callback);

    public static void TournamentGuildFetch(string activity_id, string room_id, QZCallBack<List<TournamenGuildInfo>>? callback) =>
        Handler.TournamentGuildFetch(activity_id, room_id).ReportTo(callback);

    /// <summary>Answers with the team's rounds and the number of rounds that it has won.</summary>
    public static void TournamentGuildDetail(string activity_id, string gid, long end_time, QZCallBack<List<TournamenDetailInfo>, uint>? callback) =>
        Handler.TournamentGuildDetail(activity_id, gid, end_time).ReportTo(callback);

    /// <inheritdoc cref="GuildHandler.TournamentGuildAttack"/>
    public static void TournamentGuildAttack(
        string activity_id, string room_id, string attack_uid, uint attack_damage, string attack_gid, long end_time, QZCommonCallBack? callback) =>
        Handler.TournamentGuildAttack(activity_id, room_id, attack_uid, attack_damage, attack_gid, end_time).ReportTo(callback);

    /// <inheritdoc cref="GuildHandler.TournamentGuildGoldUpdate"/>
    public static void TournamentGuildGoldUpdate(string activity_id, string room_id, string user_id, long gold, QZCommonCallBack? callback) =>
        Handler.TournamentGuildGoldUpdate(activity_id, room_id, user_id, gold).ReportTo(callback);

    // Small teams inside an activity

    /// <summary>Answers with the ids of the room and the new small team. The room id is empty until the small team is full.</summary>
    public static void CreateTeam(string activity_id, long end_time, string user_id, QZCallBack<string, string>? callback) =>
        Handler.CreateTeam(activity_id, end_time, user_id).ReportTo(callback);

    public static void FetchTeamListActivity(string activity_id, string room_id, QZCallBack<List<TeamInfo>>? callBack) =>
        Handler.FetchTeamListActivity(activity_id, room_id).ReportTo(callBack);

    /// <summary>Answers with the members of a small team and its room id. A small team gets a room once it is full.</summary>
    public static void FetchTeamPlayerList(string team_id, string activity_id, QZCallBack<List<PlayerActivity>, string>? callback) =>
        Handler.FetchTeamPlayerList(team_id, activity_id).ReportTo(callback);

    /// <param name="score">The player's total score, not the increase.</param>
    public static void CommitTeamActivity(string activity_id, string user_id, long score, string team_id, QZCommonCallBack? callback) =>
        Handler.CommitTeamActivity(activity_id, user_id, score, team_id).ReportTo(callback);

    /// <summary>Invites all members of the player's team to a small team.</summary>
    /// <param name="teamcount">The number of places in the small team.</param>
    public static void InvitingTeamToAll(int teamcount, string activityid, long end_time, string teamid, string extinfo) =>
        Handler.InvitingTeamToAll(teamcount, activityid, end_time, teamid, extinfo);

    /// <summary>Invites one member of the player's team to a small team.</summary>
    /// <param name="tid">The user id of the member.</param>
    /// <param name="teamcount">The number of places in the small team.</param>
    public static void InvitingTeamToOne(string tid, int teamcount, string activityid, long end_time, string teamid, string extinfo) =>
        Handler.InvitingTeamToOne(tid, teamcount, activityid, end_time, teamid, extinfo);

    /// <summary>Turns invitations to small teams on or off. Turning them off deletes the stored ones.</summary>
    public static void setShowTeamMsg(bool show) => Handler.setShowTeamMsg(show);

    public static void JoinTeamActivity(QZTeamMessage msg, string user_id, QZCommonCallBack? callback) =>
        Handler.JoinTeamActivity(msg, user_id).ReportTo(callback);

    /// <summary>Fetches the members of a team who aren't in a small team of this activity yet.</summary>
    public static void GetNotInTeam(string guild_id, string activity_id, long end_time, QZCallBack<List<PlayerActivity>>? callback) =>
        Handler.GetNotInTeam(guild_id, activity_id, end_time).ReportTo(callback);

    /// <summary>Fetches the same players, marked as members of the team, for lists that also contain friends.</summary>
    public static void GetNotInTeam(string guild_id, string activity_id, long end_time, QZCallBack<List<NotInTeamInfo>>? callback) =>
        Handler.GetNotInTeamInfo(guild_id, activity_id, end_time).ReportTo(callback);
}
