using System.Threading.Tasks;
using Com.Calvaro.Guild.P;

namespace Tumbletray.Sdk;

/// <summary>
/// Competitions between teams: activities with rooms, leaderboards, seasons and tournaments. These requests don't change the state of this
/// class.
/// </summary>
public sealed partial class GuildHandler
{
    static Answer? NeedActivity(string? id) => Need(id, 104, "activity_id is null!");

    static Answer? NeedBoard(string? id) => Need(id, 104, "ranking_id is null!");

    static Answer? NeedUser(string? id) => Need(id, 105, "user_id is null!");

    static Answer? NeedRoom(string? id) => Need(id, 106, "room_id is null!");

    static Answer? NeedGeo(string? geo) => Need(geo, 106, "geo is null!");

    static Answer? NeedGuild(string? id) => Need(id, 107, "guildId is null!");

    /// <summary>Refuses negative numbers. The fields are unsigned, so -1 would arrive as a huge number.</summary>
    static Answer? NeedNumber(long number, string name) => number < 0 ? No(202, $"{name} error!") : null;

    // Rooms

    public async Task<Answer<string>> JoinGuildActivity(string activity_id, long end_time, string user_id) =>
        (NeedActivity(activity_id) ?? NeedUser(user_id)) is { } no ? no
        : (await Ask(GuildActions.GUILD_JOIN, new JoinGuildActivityReq { ActivityId = activity_id, EndTime = end_time, UserId = user_id }))
            .As(reply => reply.RoomId);

    /// <summary>The id of the room in which the player's team competes, or "" if it has none.</summary>
    public async Task<Answer<string>> CheckGuildActivity(string activity_id, long end_time, string user_id) =>
        (NeedActivity(activity_id) ?? NeedUser(user_id)) is { } no ? no
        : (await Ask(GuildActions.GUILD_CHECK, new CheckGuildActivityReq { ActivityId = activity_id, EndTime = end_time, UserId = user_id }))
            .As(reply => reply.RoomId);

    /// <param name="score">The player's total score, not the increase.</param>
    public async Task<Answer> CommitGuildActivity(string activity_id, string user_id, long score, string room_id) =>
        (NeedActivity(activity_id) ?? NeedUser(user_id)) is { } no ? no
        : await Do(GuildActions.GUILD_COMMIT, new CommitGuildActivityReq { ActivityId = activity_id, UserId = user_id, Score = score, RoomId = room_id });

    public async Task<Answer<List<GuildActivity>>> FetchGuildActivity(string room_id) =>
        NeedRoom(room_id) is { } no ? no
        : (await Ask(GuildActions.GUILD_FETCH, new FetchGuildActivityReq { RoomId = room_id })).As(reply => reply.List.ToList());

    public async Task<Answer<List<PlayerActivity>>> FetchPlayerActivity(string activity_id, string room_id, string guildId) =>
        (NeedActivity(activity_id) ?? NeedGuild(guildId) ?? NeedRoom(room_id)) is { } no ? no
        : (await Ask(GuildActions.MEMBER_FETCH, new FetchPlayerActivityReq { ActivityId = activity_id, RoomId = room_id, Gid = guildId }))
            .As(reply => reply.List.ToList());

    // Leaderboards

    public async Task<Answer> CommitGuildRanking(string ranking_id, string user_id, long score, string geo, string extend) =>
        (NeedBoard(ranking_id) ?? Need(user_id, 107, "user_id is null!") ?? NeedGeo(geo)) is { } no ? no
        : await Do(GuildActions.GUILD_R_COMMIT, new GuildRankingCommitReq
        {
            RankingId = ranking_id, UserId = user_id, Score = score, Geo = geo, Extend = extend,
        });

    public async Task<Answer<List<GuildrankInfo>>> FetchGuildRanking(string ranking_id, int start_index, int end_index, string geo) =>
        (NeedBoard(ranking_id) ?? NeedGeo(geo)) is { } no ? no
        : (await Ask(GuildActions.GUILD_R_FETCH, new GuildRankingFetchReq
        {
            RankingId = ranking_id, StartIndex = start_index, EndIndex = end_index, Geo = geo,
        })).As(reply => Rows(reply.List));

    public async Task<Answer<List<HistoryrankInfo>>> FetchGuildRankHistory(string ranking_id, string geo) =>
        (NeedBoard(ranking_id) ?? NeedGeo(geo)) is { } no ? no
        : (await Ask(GuildActions.GUILD_R_HISTORY, new GuildRankHistoryReq { RankingId = ranking_id, Geo = geo }))
            .As(reply => reply.List.Select(period => new HistoryrankInfo(period.EndTime, Rows(period.List))).ToList());

    static List<GuildrankInfo> Rows(IEnumerable<GuildRankInfo> rows) =>
        [.. rows.Select(row => new GuildrankInfo(row.Id, row.Name, row.Badge, row.Score, row.Extend))];

    // Seasons

    public async Task<Answer<SeasonFlagInfo>> SAGetSeasonFlag(string activity_id, string user_id) =>
        (NeedActivity(activity_id) ?? NeedUser(user_id)) is { } no ? no
        : (await Ask(GuildActions.A_S_FLAG, new GetSeasonFlagReq { ActivityId = activity_id, UserId = user_id }))
            .As(reply => new SeasonFlagInfo(reply.Flag, reply.EndTime, reply.StartTime));

    public async Task<Answer> SACommitContribute(
        string activity_id, int flag, long contribute, string user_id, string guildId, string user_extents, string guild_extents) =>
        (NeedActivity(activity_id) ?? NeedUser(user_id) ?? NeedGuild(guildId)
            ?? NeedNumber(flag, nameof(flag)) ?? NeedNumber(contribute, nameof(contribute))) is { } no ? no
        : await Do(GuildActions.A_S_COMMIT, new CommitContributeReq
        {
            ActivityId = activity_id, Flag = (uint)flag, Contribute = (ulong)contribute, Uid = user_id, Gid = guildId,
            UserExtents = user_extents, GuildExtents = guild_extents,
        });

    public async Task<Answer<SeasonGuildInfo>> SAFetchSeasonGuildInfo(string activity_id, int flag, string guildId) =>
        (NeedActivity(activity_id) ?? NeedGuild(guildId) ?? NeedNumber(flag, nameof(flag))) is { } no ? no
        : (await Ask(GuildActions.A_S_GUILD_FETCH, new FetchSeasonGuildInfoReq { ActivityId = activity_id, Flag = (uint)flag, Gid = guildId }))
            .As(reply => new SeasonGuildInfo(reply.Contribute, reply.GuildExtents));

    public async Task<Answer<List<SeasonPlayerInfo>>> SAFetchSeasonMember(string activity_id, int flag, string guildId) =>
        (NeedActivity(activity_id) ?? NeedGuild(guildId) ?? NeedNumber(flag, nameof(flag))) is { } no ? no
        : (await Ask(GuildActions.A_S_MEBER_FETCH, new FetchSeasonMemberReq { ActivityId = activity_id, Flag = (uint)flag, Gid = guildId }))
            .As(reply => reply.List.ToList());

    public async Task<Answer> SASeasonClaim(string activity_id, string user_id, int season_flag, string reward_id) =>
        (NeedActivity(activity_id) ?? NeedUser(user_id)
            ?? Need(reward_id, 108, "reward_id is null!") ?? NeedNumber(season_flag, nameof(season_flag))) is { } no ? no
        : await Do(GuildActions.A_S_REWARD_CLAIM, new SeasonClaimReq
        {
            ActivityId = activity_id, Uid = user_id, SeasonFlag = (uint)season_flag, RewardId = reward_id,
        });

    public async Task<Answer> SASeasonClaim(string activity_id, string user_id, int season_flag, List<string>? rewardid_list) =>
        (NeedActivity(activity_id) ?? NeedUser(user_id)
            ?? Need(rewardid_list?.FirstOrDefault(), 108, "reward_list is null!") ?? NeedNumber(season_flag, nameof(season_flag))) is { } no ? no
        : await Do(GuildActions.A_S_REWARD_CLAIM, new SeasonClaimReq
        {
            ActivityId = activity_id, Uid = user_id, SeasonFlag = (uint)season_flag, RewardIdList = { rewardid_list },
        });

    public async Task<Answer<List<string>>> SASeasonClaimRecord(string activity_id, string user_id, int season_flag) =>
        (NeedActivity(activity_id) ?? NeedUser(user_id) ?? NeedNumber(season_flag, nameof(season_flag))) is { } no ? no
        : (await Ask(GuildActions.A_S_REWARD_LIST, new SeasonClaimRecordReq { ActivityId = activity_id, Uid = user_id, SeasonFlag = (uint)season_flag }))
            .As(reply => reply.RewardIdList.ToList());

    // The team's level

    public async Task<Answer<int>> SAGetCurrentTreasure(string activity_id, long end_time, string gid) =>
        (NeedActivity(activity_id) ?? NeedGuild(gid)) is { } no ? no
        : (await Ask(GuildActions.A_TREASURE, new GetCurrentTreasureReq { ActivityId = activity_id, EndTime = end_time, Gid = gid }))
            .As(reply => reply.Treasure);

    /// <summary>The result is never null.</summary>
    public async Task<Answer<List<SATreasureRule>>> SAGetCurrentTreasureRule(string activity_id)
    {
        Answer<List<SATreasureRule>> answer = NeedActivity(activity_id) is { } no ? no
            : (await Ask(GuildActions.A_TREASURE_RULE, new GetTreasureRuleReq { ActivityId = activity_id }))
                .As(reply => reply.List.Select(rule => new SATreasureRule(rule.MiddleScore, rule.TopScore)).ToList());
        return answer with { Result = answer.Result ?? [] };
    }

    // Tournaments

    public async Task<Answer<string>> TournamentGuildJoin(string activity_id, long end_time, string user_id) =>
        (NeedActivity(activity_id) ?? NeedUser(user_id)) is { } no ? no
        : (await Ask(GuildActions.T_GUILD_JOIN, new GuildTournamentJoinReq { ActivityId = activity_id, EndTime = end_time, UserId = user_id }))
            .As(reply => reply.RoomId);

    public async Task<Answer<List<TournamenGuildInfo>>> TournamentGuildFetch(string activity_id, string room_id) =>
        (NeedActivity(activity_id) ?? NeedRoom(room_id)) is { } no ? no
        : (await Ask(GuildActions.T_GUILD_FETCH, new GuildTournamentFetchReq { ActivityId = activity_id, RoomId = room_id }))
            .As(reply => reply.GuildList.Select(static guild => new TournamenGuildInfo(
                guild.Gid, guild.Name, guild.Icon, guild.Health, [.. guild.PlayerList.Select(Fighter)], guild.GuildExtends)).ToList());

    static TournamenPlayeInfo Fighter(TournamentPlayerInfo player) =>
        new(player.Uid, player.Name, player.Icon, player.Damage, player.UserExtends, player.Gold);

    /// <summary>The team's rounds and the number of rounds that it has won.</summary>
    public async Task<Answer<(List<TournamenDetailInfo>?, uint)>> TournamentGuildDetail(string activity_id, string gid, long end_time)
    {
        if ((NeedActivity(activity_id) ?? NeedGuild(gid)) is { } no) return no;
        var answer = await Ask(GuildActions.T_GUILD_DETAIL, new GuildTournamentDetailReq { ActivityId = activity_id, Gid = gid, EndTime = end_time });
        if (answer.Result is { } found) answer = answer with { Msg = $"{answer.Msg} 获胜次数:{found.WinCount}" };
        return answer.As<(List<TournamenDetailInfo>?, uint)>(reply =>
            ([.. reply.List.Select(round => new TournamenDetailInfo(round.Round, round.RoundStatus, round.RoomId))], reply.WinCount));
    }

    public async Task<Answer> TournamentGuildAttack(
        string activity_id, string room_id, string attack_uid, uint attack_damage, string attack_gid, long end_time) =>
        (NeedActivity(activity_id) ?? Need(attack_uid, 105, "attack_uid is null!")
            ?? NeedRoom(room_id) ?? Need(attack_gid, 107, "attack_gid is null!")) is { } no ? no
        : await Do(GuildActions.T_GUILD_ATTACK, new GuildTournamentAttackReq
        {
            ActivityId = activity_id, RoomId = room_id, AttackUid = attack_uid, AttackDamage = attack_damage, AttackGid = attack_gid, EndTime = end_time,
        });

    public async Task<Answer> TournamentGuildGoldUpdate(string activity_id, string room_id, string user_id, long gold) =>
        (NeedActivity(activity_id) ?? NeedUser(user_id) ?? NeedRoom(room_id)) is { } no ? no
        : await Do(GuildActions.T_GUILD_UPGOLD, new GuildTournamentGoldUpdateReq
        {
            ActivityId = activity_id, RoomId = room_id, UserId = user_id, Gold = gold,
        });
}
