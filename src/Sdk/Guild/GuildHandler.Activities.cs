using System.Threading.Tasks;
using Com.Calvaro.Guild.P;

namespace Tumbletray.Sdk;

/// <summary>
/// Competitions between teams: activities with rooms, leaderboards, seasons and tournaments. These requests don't change the state of this
/// class. The code of a refusal has a meaning only within its method.
/// </summary>
public sealed partial class GuildHandler
{
    static ServiceResult? RequireActivity(string? id) => Require(id, 104, "activity_id is null!");

    static ServiceResult? RequireLeaderboard(string? id) => Require(id, 104, "ranking_id is null!");

    static ServiceResult? RequireUser(string? id) => Require(id, 105, "user_id is null!");

    static ServiceResult? RequireRoom(string? id) => Require(id, 106, "room_id is null!");

    static ServiceResult? RequireGeo(string? geo) => Require(geo, 106, "geo is null!");

    static ServiceResult? RequireGuild(string? id) => Require(id, 107, "guildId is null!");

    /// <summary>Refuses negative numbers. The fields are unsigned, so -1 would arrive as a huge number.</summary>
    static ServiceResult? RequireNotNegative(long number, string name) => number < 0 ? Refuse(202, $"{name} error!") : null;

    // Activities of whole teams. The teams that compete with each other share a room.

    /// <summary>Enters the player's team into the activity and returns the room id.</summary>
    public async Task<ServiceResult<string>> JoinGuildActivity(string activity_id, long end_time, string user_id)
    {
        if ((RequireActivity(activity_id) ?? RequireUser(user_id)) is { } refusal) return refusal;
        var result = await Fetch(GuildActions.GUILD_JOIN, new JoinGuildActivityReq { ActivityId = activity_id, EndTime = end_time, UserId = user_id });
        return result.Convert(reply => reply.RoomId);
    }

    /// <summary>The id of the room in which the player's team competes, or "" if it has none.</summary>
    public async Task<ServiceResult<string>> CheckGuildActivity(string activity_id, long end_time, string user_id)
    {
        if ((RequireActivity(activity_id) ?? RequireUser(user_id)) is { } refusal) return refusal;
        var result = await Fetch(GuildActions.GUILD_CHECK, new CheckGuildActivityReq { ActivityId = activity_id, EndTime = end_time, UserId = user_id });
        return result.Convert(reply => reply.RoomId);
    }

    /// <param name="score">The player's total score, not the increase.</param>
    public async Task<ServiceResult> CommitGuildActivity(string activity_id, string user_id, long score, string room_id)
    {
        if ((RequireActivity(activity_id) ?? RequireUser(user_id)) is { } refusal) return refusal;
        return await Send(GuildActions.GUILD_COMMIT, new CommitGuildActivityReq
        {
            ActivityId = activity_id, UserId = user_id, Score = score, RoomId = room_id,
        });
    }

    /// <summary>The teams in a room, with their scores.</summary>
    public async Task<ServiceResult<List<GuildActivity>>> FetchGuildActivity(string room_id)
    {
        if (RequireRoom(room_id) is { } refusal) return refusal;
        var result = await Fetch(GuildActions.GUILD_FETCH, new FetchGuildActivityReq { RoomId = room_id });
        return result.Convert(reply => reply.List.ToList());
    }

    /// <summary>The members of one of the teams in a room, with their scores.</summary>
    public async Task<ServiceResult<List<PlayerActivity>>> FetchPlayerActivity(string activity_id, string room_id, string guildId)
    {
        if ((RequireActivity(activity_id) ?? RequireGuild(guildId) ?? RequireRoom(room_id)) is { } refusal) return refusal;
        var result = await Fetch(GuildActions.MEMBER_FETCH, new FetchPlayerActivityReq { ActivityId = activity_id, RoomId = room_id, Gid = guildId });
        return result.Convert(reply => reply.List.ToList());
    }

    // Leaderboards

    /// <param name="geo">The player's country code. Leaderboards of the whole world ignore it.</param>
    public async Task<ServiceResult> CommitGuildRanking(string ranking_id, string user_id, long score, string geo, string extend)
    {
        // Unlike the other requests, this one has the code 107 for a missing user.
        if ((RequireLeaderboard(ranking_id) ?? Require(user_id, 107, "user_id is null!") ?? RequireGeo(geo)) is { } refusal) return refusal;
        return await Send(GuildActions.GUILD_R_COMMIT, new GuildRankingCommitReq
        {
            RankingId = ranking_id, UserId = user_id, Score = score, Geo = geo, Extend = extend,
        });
    }

    /// <summary>The teams between two positions, which count from 0. Both are included.</summary>
    public async Task<ServiceResult<List<GuildrankInfo>>> FetchGuildRanking(string ranking_id, int start_index, int end_index, string geo)
    {
        if ((RequireLeaderboard(ranking_id) ?? RequireGeo(geo)) is { } refusal) return refusal;
        var result = await Fetch(GuildActions.GUILD_R_FETCH, new GuildRankingFetchReq
        {
            RankingId = ranking_id, StartIndex = start_index, EndIndex = end_index, Geo = geo,
        });
        return result.Convert(reply => ToRankInfos(reply.List));
    }

    public async Task<ServiceResult<List<HistoryrankInfo>>> FetchGuildRankHistory(string ranking_id, string geo)
    {
        if ((RequireLeaderboard(ranking_id) ?? RequireGeo(geo)) is { } refusal) return refusal;
        var result = await Fetch(GuildActions.GUILD_R_HISTORY, new GuildRankHistoryReq { RankingId = ranking_id, Geo = geo });
        return result.Convert(reply => reply.List.Select(period => new HistoryrankInfo(period.EndTime, ToRankInfos(period.List))).ToList());
    }

    static List<GuildrankInfo> ToRankInfos(IEnumerable<GuildRankInfo> rows) =>
        [.. rows.Select(row => new GuildrankInfo(row.Id, row.Name, row.Badge, row.Score, row.Extend))];

    // Seasons. A season's number is called its flag. Requests about leagues and seasons begin with SA.

    public async Task<ServiceResult<SeasonFlagInfo>> SAGetSeasonFlag(string activity_id, string user_id)
    {
        if ((RequireActivity(activity_id) ?? RequireUser(user_id)) is { } refusal) return refusal;
        var result = await Fetch(GuildActions.A_S_FLAG, new GetSeasonFlagReq { ActivityId = activity_id, UserId = user_id });
        return result.Convert(reply => new SeasonFlagInfo(reply.Flag, reply.EndTime, reply.StartTime));
    }

    /// <param name="contribute">The increase, not the player's total contribution.</param>
    /// <param name="user_extents">A text about the player that the game defines.</param>
    /// <param name="guild_extents">A text about the team that the game defines.</param>
    public async Task<ServiceResult> SACommitContribute(
        string activity_id, int flag, long contribute, string user_id, string guildId, string user_extents, string guild_extents)
    {
        var missing = RequireActivity(activity_id) ?? RequireUser(user_id) ?? RequireGuild(guildId)
            ?? RequireNotNegative(flag, nameof(flag)) ?? RequireNotNegative(contribute, nameof(contribute));
        if (missing is { } refusal) return refusal;
        return await Send(GuildActions.A_S_COMMIT, new CommitContributeReq
        {
            ActivityId = activity_id, Flag = (uint)flag, Contribute = (ulong)contribute, Uid = user_id, Gid = guildId,
            UserExtents = user_extents, GuildExtents = guild_extents,
        });
    }

    public async Task<ServiceResult<SeasonGuildInfo>> SAFetchSeasonGuildInfo(string activity_id, int flag, string guildId)
    {
        if ((RequireActivity(activity_id) ?? RequireGuild(guildId) ?? RequireNotNegative(flag, nameof(flag))) is { } refusal) return refusal;
        var result = await Fetch(GuildActions.A_S_GUILD_FETCH, new FetchSeasonGuildInfoReq { ActivityId = activity_id, Flag = (uint)flag, Gid = guildId });
        return result.Convert(reply => new SeasonGuildInfo(reply.Contribute, reply.GuildExtents));
    }

    public async Task<ServiceResult<List<SeasonPlayerInfo>>> SAFetchSeasonMember(string activity_id, int flag, string guildId)
    {
        if ((RequireActivity(activity_id) ?? RequireGuild(guildId) ?? RequireNotNegative(flag, nameof(flag))) is { } refusal) return refusal;
        var result = await Fetch(GuildActions.A_S_MEBER_FETCH, new FetchSeasonMemberReq { ActivityId = activity_id, Flag = (uint)flag, Gid = guildId });
        return result.Convert(reply => reply.List.ToList());
    }

    public async Task<ServiceResult> SASeasonClaim(string activity_id, string user_id, int season_flag, string reward_id)
    {
        var missing = RequireActivity(activity_id) ?? RequireUser(user_id)
            ?? Require(reward_id, 108, "reward_id is null!") ?? RequireNotNegative(season_flag, nameof(season_flag));
        if (missing is { } refusal) return refusal;
        return await Send(GuildActions.A_S_REWARD_CLAIM, new SeasonClaimReq
        {
            ActivityId = activity_id, Uid = user_id, SeasonFlag = (uint)season_flag, RewardId = reward_id,
        });
    }

    public async Task<ServiceResult> SASeasonClaim(string activity_id, string user_id, int season_flag, List<string>? rewardid_list)
    {
        // The first reward is null if the list is missing or empty.
        var missing = RequireActivity(activity_id) ?? RequireUser(user_id)
            ?? Require(rewardid_list?.FirstOrDefault(), 108, "reward_list is null!") ?? RequireNotNegative(season_flag, nameof(season_flag));
        if (missing is { } refusal) return refusal;
        return await Send(GuildActions.A_S_REWARD_CLAIM, new SeasonClaimReq
        {
            ActivityId = activity_id, Uid = user_id, SeasonFlag = (uint)season_flag, RewardIdList = { rewardid_list },
        });
    }

    public async Task<ServiceResult<List<string>>> SASeasonClaimRecord(string activity_id, string user_id, int season_flag)
    {
        if ((RequireActivity(activity_id) ?? RequireUser(user_id) ?? RequireNotNegative(season_flag, nameof(season_flag))) is { } refusal) return refusal;
        var result = await Fetch(GuildActions.A_S_REWARD_LIST, new SeasonClaimRecordReq
        {
            ActivityId = activity_id, Uid = user_id, SeasonFlag = (uint)season_flag,
        });
        return result.Convert(reply => reply.RewardIdList.ToList());
    }

    // Leagues of teams, and treasure hunts. The protocol says "treasure" for both.

    /// <summary>In a treasure hunt, the level of the team's treasure; otherwise the team's league. Both are from 1 to 5.</summary>
    public async Task<ServiceResult<int>> SAGetCurrentTreasure(string activity_id, long end_time, string gid)
    {
        if ((RequireActivity(activity_id) ?? RequireGuild(gid)) is { } refusal) return refusal;
        var result = await Fetch(GuildActions.A_TREASURE, new GetCurrentTreasureReq { ActivityId = activity_id, EndTime = end_time, Gid = gid });
        return result.Convert(reply => reply.Treasure);
    }

    /// <summary>The scores that decide whether a team changes its league. The list is never null.</summary>
    public async Task<ServiceResult<List<SATreasureRule>>> SAGetCurrentTreasureRule(string activity_id)
    {
        if (RequireActivity(activity_id) is { } refusal) return new(false, refusal.Code, refusal.Message, []);
        var reply = await Fetch(GuildActions.A_TREASURE_RULE, new GetTreasureRuleReq { ActivityId = activity_id });
        var result = reply.Convert(rules => rules.List.Select(rule => new SATreasureRule(rule.MiddleScore, rule.TopScore)).ToList());
        return result with { Value = result.Value ?? [] };
    }

    // Tournaments

    /// <summary>Enters the player's team into the tournament and returns the room id.</summary>
    public async Task<ServiceResult<string>> TournamentGuildJoin(string activity_id, long end_time, string user_id)
    {
        if ((RequireActivity(activity_id) ?? RequireUser(user_id)) is { } refusal) return refusal;
        var result = await Fetch(GuildActions.T_GUILD_JOIN, new GuildTournamentJoinReq { ActivityId = activity_id, EndTime = end_time, UserId = user_id });
        return result.Convert(reply => reply.RoomId);
    }

    public async Task<ServiceResult<List<TournamenGuildInfo>>> TournamentGuildFetch(string activity_id, string room_id)
    {
        if ((RequireActivity(activity_id) ?? RequireRoom(room_id)) is { } refusal) return refusal;
        var result = await Fetch(GuildActions.T_GUILD_FETCH, new GuildTournamentFetchReq { ActivityId = activity_id, RoomId = room_id });
        return result.Convert(reply => reply.GuildList.Select(static guild => new TournamenGuildInfo(
                guild.Gid, guild.Name, guild.Icon, guild.Health, [.. guild.PlayerList.Select(ToPlayerInfo)], guild.GuildExtends)).ToList());
    }

    static TournamenPlayeInfo ToPlayerInfo(TournamentPlayerInfo player) =>
        new(player.Uid, player.Name, player.Icon, player.Damage, player.UserExtends, player.Gold);

    /// <summary>The team's rounds and the number of rounds that it has won.</summary>
    public async Task<ServiceResult<(List<TournamenDetailInfo>?, uint)>> TournamentGuildDetail(string activity_id, string gid, long end_time)
    {
        if ((RequireActivity(activity_id) ?? RequireGuild(gid)) is { } refusal) return refusal;
        var result = await Fetch(GuildActions.T_GUILD_DETAIL, new GuildTournamentDetailReq { ActivityId = activity_id, Gid = gid, EndTime = end_time });
        // Adds "number of wins" for the log.
        if (result.Value is { } details) result = result with { Message = $"{result.Message} 获胜次数:{details.WinCount}" };
        return result.Convert<(List<TournamenDetailInfo>?, uint)>(reply =>
            ([.. reply.List.Select(round => new TournamenDetailInfo(round.Round, round.RoundStatus, round.RoomId))], reply.WinCount));
    }

    /// <param name="attack_uid">The user id of the attacker.</param>
    /// <param name="attack_gid">The id of the team that is attacked.</param>
    public async Task<ServiceResult> TournamentGuildAttack(
        string activity_id, string room_id, string attack_uid, uint attack_damage, string attack_gid, long end_time)
    {
        var missing = RequireActivity(activity_id) ?? Require(attack_uid, 105, "attack_uid is null!")
            ?? RequireRoom(room_id) ?? Require(attack_gid, 107, "attack_gid is null!");
        if (missing is { } refusal) return refusal;
        return await Send(GuildActions.T_GUILD_ATTACK, new GuildTournamentAttackReq
        {
            ActivityId = activity_id, RoomId = room_id, AttackUid = attack_uid, AttackDamage = attack_damage, AttackGid = attack_gid, EndTime = end_time,
        });
    }

    /// <param name="gold">The player's total gold, not the increase.</param>
    public async Task<ServiceResult> TournamentGuildGoldUpdate(string activity_id, string room_id, string user_id, long gold)
    {
        if ((RequireActivity(activity_id) ?? RequireUser(user_id) ?? RequireRoom(room_id)) is { } refusal) return refusal;
        return await Send(GuildActions.T_GUILD_UPGOLD, new GuildTournamentGoldUpdateReq
        {
            ActivityId = activity_id, RoomId = room_id, UserId = user_id, Gold = gold,
        });
    }
}
