using Com.Calvaro.Guild.P;

namespace Tumbletray.Sdk;

/// <summary>Activities in which teams and players compete. End times are Unix seconds.</summary>
public static partial class QZGuildAgent
{
    // Activities of whole teams

    /// <summary>Enters the player's team into the activity. Answers with the room id.</summary>
    public static void JoinGuildActivity(string activityId, long endTime, string userId, QZCallBack<string>? callback) =>
        Handler.JoinGuildActivity(activityId, endTime, userId).ReportTo(callback);

    /// <summary>Answers with the id of the room in which the player's team competes, or "" if it has none.</summary>
    public static void CheckGuildActivity(string activityId, long endTime, string userId, QZCallBack<string>? callback) =>
        Handler.CheckGuildActivity(activityId, endTime, userId).ReportTo(callback);

    /// <param name="score">The player's total score, not the increase.</param>
    public static void CommitGuildActivity(string activityId, string userId, long score, string roomId, QZCommonCallBack? callback) =>
        Handler.CommitGuildActivity(activityId, userId, score, roomId).ReportTo(callback);

    public static void FetchGuildActivity(string roomId, QZCallBack<List<GuildActivity>>? callback) =>
        Handler.FetchGuildActivity(roomId).ReportTo(callback);

    public static void FetchPlayerActivity(string activityId, string roomId, string guildId, QZCallBack<List<PlayerActivity>>? callback) =>
        Handler.FetchPlayerActivity(activityId, roomId, guildId).ReportTo(callback);

    // Leaderboards of teams

    /// <param name="score">The player's score. The service adds up the scores of the team's members.</param>
    /// <param name="extension">A text about the team that other players receive with the leaderboard.</param>
    public static void CommitGuildRanking(string rankingId, string userId, long score, string geo, string extension, QZCommonCallBack? callback) =>
        Handler.CommitGuildRanking(rankingId, userId, score, geo, extension).ReportTo(callback);

    /// <summary>Positions count from 0. <paramref name="endIndex"/> is included.</summary>
    public static void FetchGuildRanking(string rankingId, int startIndex, int endIndex, string geo, QZCallBack<List<GuildrankInfo>>? callback) =>
        Handler.FetchGuildRanking(rankingId, startIndex, endIndex, geo).ReportTo(callback);

    public static void FetchGuildRankHistory(string rankingId, string geo, QZCallBack<List<HistoryrankInfo>>? callback) =>
        Handler.FetchGuildRankHistory(rankingId, geo).ReportTo(callback);

    // Leagues of teams, and treasure hunts. The protocol says "treasure" for both. Requests about leagues and seasons begin with SA.

    /// <summary>In a treasure hunt, answers with the level of the team's treasure; otherwise with the team's league. Both are from 1 to 5.</summary>
    public static void SAGetCurrentTreasure(string activityId, long endTime, string guildId, QZCallBack<int>? callback) =>
        Handler.SAGetCurrentTreasure(activityId, endTime, guildId).ReportTo(callback);

    public static void SAGetCurrentTreasureRule(string activityId, QZCallBack<List<SATreasureRule>>? callback) =>
        Handler.SAGetCurrentTreasureRule(activityId).ReportTo(callback);

    // Seasons. A season's number is called its flag.

    public static void SAGetSeasonFlag(string activityId, string userId, QZCallBack<SeasonFlagInfo>? callback) =>
        Handler.SAGetSeasonFlag(activityId, userId).ReportTo(callback);

    /// <param name="contribute">The increase, not the player's total contribution.</param>
    public static void SACommitContribute(
        string activityId, int flag, long contribute, string uid, string guildId, string userExtension, string guildExtension,
        QZCommonCallBack? callback) =>
        Handler.SACommitContribute(activityId, flag, contribute, uid, guildId, userExtension, guildExtension).ReportTo(callback);

    public static void SAFetchSeasonGuildInfo(string activityId, int flag, string guildId, QZCallBack<SeasonGuildInfo>? callback) =>
        Handler.SAFetchSeasonGuildInfo(activityId, flag, guildId).ReportTo(callback);

    public static void SAFetchSeasonMember(string activityId, int flag, string guildId, QZCallBack<List<SeasonPlayerInfo>>? callback) =>
        Handler.SAFetchSeasonMember(activityId, flag, guildId).ReportTo(callback);

    public static void SASeasonClaim(string activityId, string uid, int seasonFlag, string rewardId, QZCommonCallBack? callback) =>
        Handler.SASeasonClaim(activityId, uid, seasonFlag, rewardId).ReportTo(callback);

    public static void SASeasonClaim(string activityId, string uid, int seasonFlag, List<string> rewardIds, QZCommonCallBack? callback) =>
        Handler.SASeasonClaim(activityId, uid, seasonFlag, rewardIds).ReportTo(callback);

    public static void SASeasonClaimRecord(string activityId, string uid, int seasonFlag, QZCallBack<List<string>>? callback) =>
        Handler.SASeasonClaimRecord(activityId, uid, seasonFlag).ReportTo(callback);

    // Tournaments

    public static void TournamentGuildJoin(string activityId, long endTime, string userId, QZCallBack<string>? callback) =>
        Handler.TournamentGuildJoin(activityId, endTime, userId).ReportTo(callback);

    public static void TournamentGuildFetch(string activityId, string roomId, QZCallBack<List<TournamenGuildInfo>>? callback) =>
        Handler.TournamentGuildFetch(activityId, roomId).ReportTo(callback);

    /// <summary>Answers with the team's rounds and the number of rounds that it has won.</summary>
    public static void TournamentGuildDetail(string activityId, string guildId, long endTime, QZCallBack<List<TournamenDetailInfo>, uint>? callback) =>
        Handler.TournamentGuildDetail(activityId, guildId, endTime).ReportTo(callback);

    /// <inheritdoc cref="GuildHandler.TournamentGuildAttack"/>
    public static void TournamentGuildAttack(
        string activityId, string roomId, string attackerId, uint damage, string attackedGuildId, long endTime, QZCommonCallBack? callback) =>
        Handler.TournamentGuildAttack(activityId, roomId, attackerId, damage, attackedGuildId, endTime).ReportTo(callback);

    /// <inheritdoc cref="GuildHandler.TournamentGuildGoldUpdate"/>
    public static void TournamentGuildGoldUpdate(string activityId, string roomId, string userId, long gold, QZCommonCallBack? callback) =>
        Handler.TournamentGuildGoldUpdate(activityId, roomId, userId, gold).ReportTo(callback);

    // Squads inside an activity

    /// <summary>Answers with the ids of the room and the new squad. The room id is empty until the squad is full.</summary>
    public static void CreateTeam(string activityId, long endTime, string userId, QZCallBack<string, string>? callback) =>
        Handler.CreateTeam(activityId, endTime, userId).ReportTo(callback);

    public static void FetchTeamListActivity(string activityId, string roomId, QZCallBack<List<TeamInfo>>? callback) =>
        Handler.FetchTeamListActivity(activityId, roomId).ReportTo(callback);

    /// <summary>Answers with the members of a squad and its room id. A squad gets a room once it is full.</summary>
    public static void FetchTeamPlayerList(string teamId, string activityId, QZCallBack<List<PlayerActivity>, string>? callback) =>
        Handler.FetchTeamPlayerList(teamId, activityId).ReportTo(callback);

    /// <param name="score">The player's total score, not the increase.</param>
    public static void CommitTeamActivity(string activityId, string userId, long score, string teamId, QZCommonCallBack? callback) =>
        Handler.CommitTeamActivity(activityId, userId, score, teamId).ReportTo(callback);

    /// <summary>Invites all members of the player's team to a squad.</summary>
    /// <param name="teamCount">The number of places in the squad.</param>
    public static void InvitingTeamToAll(int teamCount, string activityId, long endTime, string teamId, string extension) =>
        Handler.InvitingTeamToAll(teamCount, activityId, endTime, teamId, extension);

    /// <summary>Invites one member of the player's team to a squad.</summary>
    /// <param name="tid">The user id of the member.</param>
    /// <param name="teamCount">The number of places in the squad.</param>
    public static void InvitingTeamToOne(string tid, int teamCount, string activityId, long endTime, string teamId, string extension) =>
        Handler.InvitingTeamToOne(tid, teamCount, activityId, endTime, teamId, extension);

    /// <summary>Turns invitations to squads on or off. Turning them off deletes the stored ones.</summary>
    public static void setShowTeamMsg(bool show) => Handler.setShowTeamMsg(show);

    public static void JoinTeamActivity(QZTeamMessage msg, string userId, QZCommonCallBack? callback) =>
        Handler.JoinTeamActivity(msg, userId).ReportTo(callback);

    /// <summary>Fetches the members of a team who aren't in a squad of this activity yet.</summary>
    public static void GetNotInTeam(string guildId, string activityId, long endTime, QZCallBack<List<PlayerActivity>>? callback) =>
        Handler.GetNotInTeam(guildId, activityId, endTime).ReportTo(callback);

    /// <summary>Fetches the same players, marked as members of the team, for lists that also contain friends.</summary>
    public static void GetNotInTeam(string guildId, string activityId, long endTime, QZCallBack<List<NotInTeamInfo>>? callback) =>
        Handler.GetNotInTeamInfo(guildId, activityId, endTime).ReportTo(callback);
}
