/*
 * Describes each request to the guild service as one entry that ties a path to its log texts and,
 * where the reply carries data, to the protobuf type of that reply. The activity methods of
 * GuildHandler check their arguments, fill a request message and hand it over with an entry: to
 * Fetch for a GuildAction<T>, to Send for a plain GuildAction. The entry's type argument then
 * decides which reply the method converts. Nothing in an entry names the request type, so the
 * method must pair path and request message correctly itself. Entries keep no data about a call,
 * so one instance serves repeated requests.
 */
using Com.Calvaro.Guild.P;
using Google.Protobuf;

namespace Tumbletray.Sdk;

/// <summary>
/// A request that the guild or friend service can handle. The texts are only for the log. Those for failures are Chinese and say
/// what has failed ("失败"). {0} stands for the reply's code.
/// </summary>
/// <param name="SuccessText">Null to use the text of the reply.</param>
record GuildAction(string Path, string? SuccessText, string FailureText);

/// <inheritdoc/>
/// <param name="NoDataText">
/// The text for a reply without data. The result is then null. Requests that have no such text return an empty message instead.
/// </param>
sealed record GuildAction<T>(string Path, string SuccessText, string FailureText, string? NoDataText = null) : GuildAction(Path, SuccessText, FailureText)
    where T : IMessage<T>, new()
{
    /// <summary>
    /// Built once with the entry and reused for its replies; the new() constraint is what lets the
    /// factory create an empty T. The parser also takes part in the record's equality, so two
    /// separately built entries with identical texts are not equal.
    /// </summary>
    public MessageParser<T> Parser { get; } = new(static () => new());
}

/// <summary>
/// The fields are filled in textual order when the type is initialized, so an initializer that read
/// a field further down would get null. The constant and CreateListAction are exempt from this
/// order, because one is fixed at compile time and the other uses only its arguments.
/// </summary>
static class GuildActions
{
    /// <summary>
    /// Passing this as the last argument does more than pick a text: it switches the entry to a
    /// null result for a reply without data. GET_GUILD_INFO then logs this text instead of its own
    /// success text, while CREATE_GUILD logs the same words in both cases.
    /// </summary>
    const string NoDataText = "http sucess";

    // Teams

    public static readonly GuildAction<GuildCreateResponse> CREATE_GUILD =
        new("/v2/guild/create", "http sucess", "创建公会失败 ", NoDataText);
    public static readonly GuildAction<GuildInfo> GET_GUILD_INFO =
        new("/v2/guild/info", "getGuildInfo http Sucess", "获取公会信息失败 {0}", NoDataText);
    public static readonly GuildAction MODIFY_GUILD = new("/v2/guild/update", null, "修改公会信息失败 {0}");
    /// <summary>
    /// Has the same failure text as MODIFY_GUILD, so that text alone doesn't show in the log which
    /// of the two paths was called.
    /// </summary>
    public static readonly GuildAction MODIFY_GUILD_RECOMMEND = new("/v2/guild/recommend", null, "修改公会信息失败 {0}");

    /// <summary>Changes only the fields that ordinary members may edit.</summary>
    public static readonly GuildAction O_MODIFY_GUILD = new("/v2/guild/ordinary/update", null, "无权限修改公会信息失败 {0}");

    public static readonly GuildAction TRANSFER_GUILD = new("/v2/guild/transfer", null, "转让公会失败 {0}");
    public static readonly GuildAction QUIT_GUILD = new("/v2/guild/quit", null, "退出公会 {0}");
    public static readonly GuildAction KICKOUT_GUILD = new("/v2/guild/kickout", null, "将某人踢出公会失败 {0}");
    public static readonly GuildAction JOIN_GUILD = new("/v2/guild/join", null, "加入公会失败 {0}");
    public static readonly GuildAction MIGRATE_GUILD = new("/v2/guild/migrate", null, "用户转移公会失败 {0}");
    public static readonly GuildAction DISMISS_GUILD = new("/v2/guild/dismiss", null, "解散公会失败 {0}");
    public static readonly GuildAction<GuildGetRecommondedGuildsResponse> RECOMMONDED_GUILDS =
        new("/v2/guild/list", "getRecommondedGuilds http sucess", "获取推荐公会失败 {0}", NoDataText);
    public static readonly GuildAction<GuildSearchGuildResponse> SEARCH_GUILDS =
        new("/v2/guild/search", "searchGuilds http sucess", "搜索公会失败 {0}", NoDataText);

    /// <summary>Like <see cref="GUILD_R_FETCH"/>, but the reply has the full record of each team.</summary>
    public static readonly GuildAction<GuildRankingResp> GUILD_RANKING =
        new("/v2/guild/ranking", "[getRankingSorce] sucess:{0}", "获取公会排行榜失败 {0}");

    /// <summary>
    /// Has no text for missing data, so such a reply gives a message with default fields. A null
    /// check on the result doesn't detect it.
    /// </summary>
    public static readonly GuildAction<GuildSocketInfoResp> SOCKET_INFO =
        new("/v2/guild/system/socket/info", "[guildSocketInfo] sucess:{0}", "失败 {0}");

    // Players

    public static readonly GuildAction<Player> GET_USER_INFO =
        new("/v2/guild/user/info", "getPlayerInfo http sucess", "获取公会中的玩家信息失败 {0}", NoDataText);
    public static readonly GuildAction MODIFY_USER = new("/v2/guild/user/update", null, "修改用户在公会中的信息失败 {0}");
    public static readonly GuildAction MODIFY_USER_ROLE = new("/v2/guild/user/role", null, "修改用户角色信息失败 {0}");
    public static readonly GuildAction SYNC_USER_INFO = new("/v2/guild/user/sync", null, "同步玩家信息失败 {0}");
    public static readonly GuildAction USER_LIKES = new("/v2/guild/user/likes", null, "给玩家点赞失败 {0}");
    public static readonly GuildAction<GuildGetMembersResponse> GET_GUILD_USERS =
        new("/v2/guild/members", "getAllMembersWithGuild http sucess", "获取公会成员列表失败 {0}", NoDataText);
    public static readonly GuildAction<GuildGetRecommondedUsersResponse> RECOMMONDED_PLAYERS =
        new("/v2/guild/user/list", "getRecommondedPlayers http sucess", "获取推荐玩家失败 {0}", NoDataText);
    public static readonly GuildAction<GuildSearchUserResponse> SEARCH_PLAYERS =
        new("/v2/guild/user/search", "searchPlayers https sucess", "搜索玩家失败 {0}", NoDataText);
    /// <summary>
    /// Looks up players by their ids, as the path and the reply type show, whereas SEARCH_PLAYERS
    /// has a search path of its own.
    /// </summary>
    public static readonly GuildAction<ListUserByIdResp> SEARCH_FRIEND =
        new("/v2/guild/user/byIds", "findUserByids https sucess", "获取好友信息失败 {0}", NoDataText);

    // Messages stored on the service, which these names call "outline" instead of "offline"

    public static readonly GuildAction SEND_OUTLINE_MSG = new("/v2/guild/message/send", null, "发送离线消息失败 {0}");
    public static readonly GuildAction SEND_SYSTEM_MSG = new("/v2/guild/message/system", null, "发送离线系统消息失败 {0}");
    public static readonly GuildAction<MessageListResponse> GET_OUTLINE_MSG = CreateListAction("/v2/guild/message/list", "getOfflineMsgs http sucess");
    public static readonly GuildAction<MessageListResponse> GET_SUB_MSG = CreateListAction("/v2/guild/message/subMsg", "getOfflineSubMsgs http sucess");
    public static readonly GuildAction<MessageListResponse> GET_VALID_OUTLINE_MSG = CreateListAction("/v2/guild/message/validList", "getOfflineValidMsgs http sucess");
    public static readonly GuildAction HANDLE_OUTLINE_MSG = new("/v2/guild/message/handle", null, "处理离线消息失败 {0}");
    public static readonly GuildAction HANDLELIST_OUTLINE_MSG = new("/v2/guild/message/handleList", null, "处理批量离线消息失败 {0}");

    // Leaderboards of teams

    public static readonly GuildAction GUILD_R_COMMIT = new("/v2/r/guild/commit", "[commitGuildRanking] sucess:{0}", "提交公会排行榜分值失败 {0}");
    /// <summary>
    /// The reply's List is empty rather than null when the service sends no data, so ToRankInfos
    /// can walk it without a check.
    /// </summary>
    public static readonly GuildAction<GuildRankingFetchResp> GUILD_R_FETCH =
        new("/v2/r/guild/fetch", "[fetchGuildRanking] sucess:{0}", "拉取公会榜单数据失败 {0}");
    /// <summary>
    /// Nests its rows one level deeper than GUILD_R_FETCH: the reply lists periods, and each period
    /// has its own list of teams, which goes through the same ToRankInfos.
    /// </summary>
    public static readonly GuildAction<GuildRankHistoryResp> GUILD_R_HISTORY =
        new("/v2/r/guild/history", "[fetchGuildRankHistory] sucess:{0}", "获取榜单历史前3玩家信息失败 {0}");

    // Activities of whole teams. GUILD_JOIN enters a team into an activity, while JOIN_GUILD adds a player to a team.

    public static readonly GuildAction<JoinGuildActivityResp> GUILD_JOIN =
        new("/v2/a/guild/join", "[joinGuildActivity] sucess:{0}", "加入公会活动失败 {0}");
    /// <summary>
    /// Relies on having no text for missing data. A team without a room can come back as a reply
    /// without data, which becomes an empty message whose RoomId is "", the value that
    /// CheckGuildActivity documents for this case.
    /// </summary>
    public static readonly GuildAction<CheckGuildActivityResp> GUILD_CHECK =
        new("/v2/a/guild/check", "[checkGuildActivity] sucess:{0}", "检查公会是否参与活动失败 {0}");
    public static readonly GuildAction GUILD_COMMIT = new("/v2/a/guild/commit", "[commitGuildActivity] sucess:{0}", "提交公会活动信息失败 {0}");
    public static readonly GuildAction<FetchGuildActivityResp> GUILD_FETCH =
        new("/v2/a/guild/fetch", "[fetchGuildActivity] sucess:{0}", "获取公会活动信息失败 {0}");
    /// <summary>
    /// Shares its failure text with GUILD_FETCH; only the tag in the success text differs.
    /// </summary>
    public static readonly GuildAction<FetchPlayerActivityResp> MEMBER_FETCH =
        new("/v2/a/member/fetch", "[fetchPlayerActivity] sucess:{0}", "获取公会活动信息失败 {0}");

    // Leagues of teams, and treasure hunts. The protocol says "treasure" for both.

    public static readonly GuildAction<GetCurrentTreasureResp> A_TREASURE =
        new("/v2/a/treasure", "[saGetCurrentTreasure] sucess:{0}", "获取公会当前宝藏失败 {0}");
    /// <summary>
    /// SAGetCurrentTreasureRule returns an empty list both for a reply without rules and for a
    /// failed request, so only the rest of the result tells these apart.
    /// </summary>
    public static readonly GuildAction<GetTreasureRuleResp> A_TREASURE_RULE =
        new("/v2/a/treasure/rule", "[saGetCurrentTreasureRule] sucess:{0}", "获取宝藏规则失败 {0}");

    // Seasons

    public static readonly GuildAction<GetSeasonFlagResp> A_S_FLAG =
        new("/v2/a/s/flag", "[saGetSeasonFlag] sucess:{0}", "获取赛季标识失败 {0}");
    /// <summary>
    /// Carries an increase, while GUILD_COMMIT carries the player's total score. Passing a total
    /// here would report the earlier contribution again.
    /// </summary>
    public static readonly GuildAction A_S_COMMIT = new("/v2/a/s/commit", "[saCommitContribute] sucess:{0}", "提交赛季贡献失败 {0}");
    public static readonly GuildAction<FetchSeasonGuildInfoResp> A_S_GUILD_FETCH =
        new("/v2/a/s/guild/fetch", "[saFetchSeasonGuildInfo] sucess:{0}", "查询公会赛季信息失败 {0}");
    public static readonly GuildAction<FetchSeasonMemberResp> A_S_MEBER_FETCH =
        new("/v2/a/s/member/fetch", "[saFetchSeasonMember] sucess:{0}", "查询公会赛季玩家失败 {0}");
    /// <summary>
    /// Serves both overloads of SASeasonClaim: one fills RewardId, the other RewardIdList, on the
    /// same path.
    /// </summary>
    public static readonly GuildAction A_S_REWARD_CLAIM = new("/v2/a/s/reward/claim", "[saSeasonClaim] sucess:{0}", "领取赛季奖励失败 {0}");
    public static readonly GuildAction<SeasonClaimRecordResp> A_S_REWARD_LIST =
        new("/v2/a/s/reward/list", "[saSeasonClaimRecord] sucess:{0}", "查询玩家在某赛季领取奖励信息失败 {0}");

    // Squads inside an activity

    public static readonly GuildAction<CreateTeamResp> A_T_CREATE =
        new("/v2/a/t/create", "[CreateTeam] sucess:{0}", "加入组队活动失败 {0}");
    /// <summary>
    /// The failure text is the same as that of A_T_CREATE, so a failed join and a failed creation
    /// read alike in the log.
    /// </summary>
    public static readonly GuildAction A_T_JION = new("/v2/a/t/join", "[joinTeamActivity] sucess:{0}", "加入组队活动失败 {0}");
    public static readonly GuildAction A_T_COMIT = new("/v2/a/t/commit", "[commitTeamActivity] sucess:{0}", "提交组队分值失败 {0}");
    public static readonly GuildAction<FetchTeamListActivityResp> A_T_FETCH =
        new("/v2/a/t/team", "[fetchTeamListActivity] sucess:{0}", "获取房间队伍列表失败 {0}");
    public static readonly GuildAction<NotInTeamPlayerListResp> A_T_NOTJION =
        new("/v2/a/t/notInTeam", "[getNotInTeam] sucess:{0}", "获取待组队失败 {0}");
    /// <summary>
    /// Lists the players of one squad, whereas A_T_FETCH lists the squads of a room.
    /// </summary>
    public static readonly GuildAction<FetchTeamPlayerListResp> A_T_FTPLIST =
        new("/v2/a/t/team/player/list", "[fetchTeamPlayerListReq] sucess:{0}", "获取当前队伍的玩家列表失败 {0}");

    // Tournaments

    public static readonly GuildAction<GuildTournamentJoinResp> T_GUILD_JOIN =
        new("/v2/a/tournament/guild/join", "[tournamentGuildJoin] sucess:{0}", "以公会为单位加入锦标赛对战失败 {0}");
    public static readonly GuildAction<GuildTournamentFetchResp> T_GUILD_FETCH =
        new("/v2/a/tournament/guild/fetch", "[tournamentGuildFetch] sucess:{0}", "获取锦标赛房间中的详细信息失败 {0}");
    /// <summary>
    /// TournamentGuildDetail appends the number of wins to the message of this result, so with a
    /// WinCount of 2 it ends in "获胜次数:2".
    /// </summary>
    public static readonly GuildAction<GuildTournamentDetailResp> T_GUILD_DETAIL =
        new("/v2/a/tournament/guild/detail", "[tournamentGuildDetail] sucess:{0}", "获取公会在此次锦标赛中的详细信息失败 {0}");
    /// <summary>
    /// The ids in its request point to opposite sides: AttackUid is the attacking player, AttackGid
    /// the team under attack.
    /// </summary>
    public static readonly GuildAction T_GUILD_ATTACK =
        new("/v2/a/tournament/guild/attack", "[tournamentGuildAttack] sucess:{0}", "锦标赛中发起攻击失败 {0}");
    /// <summary>
    /// The gold belongs to a single player, hence the player path and a request with a user id but
    /// no team id. The amount is a total.
    /// </summary>
    public static readonly GuildAction T_GUILD_UPGOLD =
        new("/v2/a/tournament/player/gold", "[tournamentGuildGoldUpdate] sucess:{0}", "锦标赛中更新金币 {0}");

    /// <summary>
    /// Gives the success text a second role as the text for missing data. An empty mailbox
    /// therefore logs the same line as a filled one, but its result is null, because that text is
    /// set. NoDataText names the record's parameter here, not the constant above.
    /// </summary>
    static GuildAction<MessageListResponse> CreateListAction(string path, string successText) =>
        new(path, successText, "获取离线消息失败 {0}", NoDataText: successText);
}
