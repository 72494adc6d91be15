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
    public async Task<ServiceResult<string>> JoinGuildActivity(string activityId, long endTime, string userId)
    {
        if ((RequireActivity(activityId) ?? RequireUser(userId)) is { } refusal) return refusal;
        var result = await Fetch(GuildActions.GUILD_JOIN, new JoinGuildActivityReq { ActivityId = activityId, EndTime = endTime, UserId = userId });
        return result.Convert(reply => reply.RoomId);
    }

    /// <summary>The id of the room in which the player's team competes, or "" if it has none.</summary>
    public async Task<ServiceResult<string>> CheckGuildActivity(string activityId, long endTime, string userId)
    {
        if ((RequireActivity(activityId) ?? RequireUser(userId)) is { } refusal) return refusal;
        var result = await Fetch(GuildActions.GUILD_CHECK, new CheckGuildActivityReq { ActivityId = activityId, EndTime = endTime, UserId = userId });
        return result.Convert(reply => reply.RoomId);
    }

    /// <param name="score">The player's total score, not the increase.</param>
    public async Task<ServiceResult> CommitGuildActivity(string activityId, string userId, long score, string roomId)
    {
        if ((RequireActivity(activityId) ?? RequireUser(userId)) is { } refusal) return refusal;
        return await Send(GuildActions.GUILD_COMMIT, new CommitGuildActivityReq
        {
            ActivityId = activityId, UserId = userId, Score = score, RoomId = roomId,
        });
    }

    /// <summary>The teams in a room, with their scores.</summary>
    public async Task<ServiceResult<List<GuildActivity>>> FetchGuildActivity(string roomId)
    {
        if (RequireRoom(roomId) is { } refusal) return refusal;
        var result = await Fetch(GuildActions.GUILD_FETCH, new FetchGuildActivityReq { RoomId = roomId });
        return result.Convert(reply => reply.List.ToList());
    }

    /// <summary>The members of one of the teams in a room, with their scores.</summary>
    public async Task<ServiceResult<List<PlayerActivity>>> FetchPlayerActivity(string activityId, string roomId, string guildId)
    {
        if ((RequireActivity(activityId) ?? RequireGuild(guildId) ?? RequireRoom(roomId)) is { } refusal) return refusal;
        var result = await Fetch(GuildActions.MEMBER_FETCH, new FetchPlayerActivityReq { ActivityId = activityId, RoomId = roomId, Gid = guildId });
        return result.Convert(reply => reply.List.ToList());
    }

    // Leaderboards

    /// <param name="geo">The player's country code. Leaderboards of the whole world ignore it.</param>
    public async Task<ServiceResult> CommitGuildRanking(string rankingId, string userId, long score, string geo, string extension)
    {
        // Unlike the other requests, this one has the code 107 for a missing user.
        if ((RequireLeaderboard(rankingId) ?? Require(userId, 107, "user_id is null!") ?? RequireGeo(geo)) is { } refusal) return refusal;
        return await Send(GuildActions.GUILD_R_COMMIT, new GuildRankingCommitReq
        {
            RankingId = rankingId, UserId = userId, Score = score, Geo = geo, Extend = extension,
        });
    }

    /// <summary>The teams between two positions, which count from 0. Both are included.</summary>
    public async Task<ServiceResult<List<GuildrankInfo>>> FetchGuildRanking(string rankingId, int startIndex, int endIndex, string geo)
    {
        if ((RequireLeaderboard(rankingId) ?? RequireGeo(geo)) is { } refusal) return refusal;
        var result = await Fetch(GuildActions.GUILD_R_FETCH, new GuildRankingFetchReq
        {
            RankingId = rankingId, StartIndex = startIndex, EndIndex = endIndex, Geo = geo,
        });
        return result.Convert(reply => ToRankInfos(reply.List));
    }

    public async Task<ServiceResult<List<HistoryrankInfo>>> FetchGuildRankHistory(string rankingId, string geo)
    {
        if ((RequireLeaderboard(rankingId) ?? RequireGeo(geo)) is { } refusal) return refusal;
        var result = await Fetch(GuildActions.GUILD_R_HISTORY, new GuildRankHistoryReq { RankingId = rankingId, Geo = geo });
        return result.Convert(reply => reply.List.Select(period => new HistoryrankInfo(period.EndTime, ToRankInfos(period.List))).ToList());
    }

    static List<GuildrankInfo> ToRankInfos(IEnumerable<GuildRankInfo> rows) =>
        [.. rows.Select(row => new GuildrankInfo(row.Id, row.Name, row.Badge, row.Score, row.Extend))];

    // Seasons. A season's number is called its flag. Requests about leagues and seasons begin with SA.

    public async Task<ServiceResult<SeasonFlagInfo>> SAGetSeasonFlag(string activityId, string userId)
    {
        if ((RequireActivity(activityId) ?? RequireUser(userId)) is { } refusal) return refusal;
        var result = await Fetch(GuildActions.A_S_FLAG, new GetSeasonFlagReq { ActivityId = activityId, UserId = userId });
        return result.Convert(reply => new SeasonFlagInfo(reply.Flag, reply.EndTime, reply.StartTime));
    }

    /// <param name="contribute">The increase, not the player's total contribution.</param>
    /// <param name="userExtension">A text about the player that the game defines.</param>
    /// <param name="guildExtension">A text about the team that the game defines.</param>
    public async Task<ServiceResult> SACommitContribute(
        string activityId, int flag, long contribute, string userId, string guildId, string userExtension, string guildExtension)
    {
        var missing = RequireActivity(activityId) ?? RequireUser(userId) ?? RequireGuild(guildId)
            ?? RequireNotNegative(flag, nameof(flag)) ?? RequireNotNegative(contribute, nameof(contribute));
        if (missing is { } refusal) return refusal;
        return await Send(GuildActions.A_S_COMMIT, new CommitContributeReq
        {
            ActivityId = activityId, Flag = (uint)flag, Contribute = (ulong)contribute, Uid = userId, Gid = guildId,
            UserExtents = userExtension, GuildExtents = guildExtension,
        });
    }

    public async Task<ServiceResult<SeasonGuildInfo>> SAFetchSeasonGuildInfo(string activityId, int flag, string guildId)
    {
        if ((RequireActivity(activityId) ?? RequireGuild(guildId) ?? RequireNotNegative(flag, nameof(flag))) is { } refusal) return refusal;
        var result = await Fetch(GuildActions.A_S_GUILD_FETCH, new FetchSeasonGuildInfoReq { ActivityId = activityId, Flag = (uint)flag, Gid = guildId });
        return result.Convert(reply => new SeasonGuildInfo(reply.Contribute, reply.GuildExtents));
    }

    public async Task<ServiceResult<List<SeasonPlayerInfo>>> SAFetchSeasonMember(string activityId, int flag, string guildId)
    {
        if ((RequireActivity(activityId) ?? RequireGuild(guildId) ?? RequireNotNegative(flag, nameof(flag))) is { } refusal) return refusal;
        var result = await Fetch(GuildActions.A_S_MEBER_FETCH, new FetchSeasonMemberReq { ActivityId = activityId, Flag = (uint)flag, Gid = guildId });
        return result.Convert(reply => reply.List.ToList());
    }

    public async Task<ServiceResult> SASeasonClaim(string activityId, string userId, int seasonFlag, string rewardId)
    {
        var missing = RequireActivity(activityId) ?? RequireUser(userId)
            ?? Require(rewardId, 108, "reward_id is null!") ?? RequireNotNegative(seasonFlag, "season_flag");
        if (missing is { } refusal) return refusal;
        return await Send(GuildActions.A_S_REWARD_CLAIM, new SeasonClaimReq
        {
            ActivityId = activityId, Uid = userId, SeasonFlag = (uint)seasonFlag, RewardId = rewardId,
        });
    }

    public async Task<ServiceResult> SASeasonClaim(string activityId, string userId, int seasonFlag, List<string>? rewardIds)
    {
        // The first reward is null if the list is missing or empty.
        var missing = RequireActivity(activityId) ?? RequireUser(userId)
            ?? Require(rewardIds?.FirstOrDefault(), 108, "reward_list is null!") ?? RequireNotNegative(seasonFlag, "season_flag");
        if (missing is { } refusal) return refusal;
        return await Send(GuildActions.A_S_REWARD_CLAIM, new SeasonClaimReq
        {
            ActivityId = activityId, Uid = userId, SeasonFlag = (uint)seasonFlag, RewardIdList = { rewardIds },
        });
    }

    public async Task<ServiceResult<List<string>>> SASeasonClaimRecord(string activityId, string userId, int seasonFlag)
    {
        if ((RequireActivity(activityId) ?? RequireUser(userId) ?? RequireNotNegative(seasonFlag, "season_flag")) is { } refusal) return refusal;
        var result = await Fetch(GuildActions.A_S_REWARD_LIST, new SeasonClaimRecordReq
        {
            ActivityId = activityId, Uid = userId, SeasonFlag = (uint)seasonFlag,
        });
        return result.Convert(reply => reply.RewardIdList.ToList());
    }

    // Leagues of teams, and treasure hunts. The protocol says "treasure" for both.

    /// <summary>In a treasure hunt, the level of the team's treasure; otherwise the team's league. Both are from 1 to 5.</summary>
    public async Task<ServiceResult<int>> SAGetCurrentTreasure(string activityId, long endTime, string guildId)
    {
        if ((RequireActivity(activityId) ?? RequireGuild(guildId)) is { } refusal) return refusal;
        var result = await Fetch(GuildActions.A_TREASURE, new GetCurrentTreasureReq { ActivityId = activityId, EndTime = endTime, Gid = guildId });
        return result.Convert(reply => reply.Treasure);
    }

    /// <summary>The scores that decide whether a team changes its league. The list is never null.</summary>
    public async Task<ServiceResult<List<SATreasureRule>>> SAGetCurrentTreasureRule(string activityId)
    {
        if (RequireActivity(activityId) is { } refusal) return new(false, refusal.Code, refusal.Message, []);
        var reply = await Fetch(GuildActions.A_TREASURE_RULE, new GetTreasureRuleReq { ActivityId = activityId });
        var result = reply.Convert(rules => rules.List.Select(rule => new SATreasureRule(rule.MiddleScore, rule.TopScore)).ToList());
        return result with { Value = result.Value ?? [] };
    }

    // Tournaments

    /// <summary>Enters the player's team into the tournament and returns the room id.</summary>
    public async Task<ServiceResult<string>> TournamentGuildJoin(string activityId, long endTime, string userId)
    {
        if ((RequireActivity(activityId) ?? RequireUser(userId)) is { } refusal) return refusal;
        var result = await Fetch(GuildActions.T_GUILD_JOIN, new GuildTournamentJoinReq { ActivityId = activityId, EndTime = endTime, UserId = userId });
        return result.Convert(reply => reply.RoomId);
    }

    public async Task<ServiceResult<List<TournamenGuildInfo>>> TournamentGuildFetch(string activityId, string roomId)
    {
        if ((RequireActivity(activityId) ?? RequireRoom(roomId)) is { } refusal) return refusal;
        var result = await Fetch(GuildActions.T_GUILD_FETCH, new GuildTournamentFetchReq { ActivityId = activityId, RoomId = roomId });
        return result.Convert(reply => reply.GuildList.Select(static guild => new TournamenGuildInfo(
                guild.Gid, guild.Name, guild.Icon, guild.Health, [.. guild.PlayerList.Select(ToPlayerInfo)], guild.GuildExtends)).ToList());
    }

    static TournamenPlayeInfo ToPlayerInfo(TournamentPlayerInfo player) =>
        new(player.Uid, player.Name, player.Icon, player.Damage, player.UserExtends, player.Gold);

    /// <summary>The team's rounds and the number of rounds that it has won.</summary>
    public async Task<ServiceResult<(List<TournamenDetailInfo>?, uint)>> TournamentGuildDetail(string activityId, string guildId, long endTime)
    {
        if ((RequireActivity(activityId) ?? RequireGuild(guildId)) is { } refusal) return refusal;
        var result = await Fetch(GuildActions.T_GUILD_DETAIL, new GuildTournamentDetailReq { ActivityId = activityId, Gid = guildId, EndTime = endTime });
        // Adds "number of wins" for the log.
        if (result.Value is { } details) result = result with { Message = $"{result.Message} 获胜次数:{details.WinCount}" };
        return result.Convert<(List<TournamenDetailInfo>?, uint)>(reply =>
            ([.. reply.List.Select(round => new TournamenDetailInfo(round.Round, round.RoundStatus, round.RoomId))], reply.WinCount));
    }

    /// <param name="attackerId">The user id of the attacker.</param>
    /// <param name="attackedGuildId">The id of the team that is attacked.</param>
    public async Task<ServiceResult> TournamentGuildAttack(
        string activityId, string roomId, string attackerId, uint damage, string attackedGuildId, long endTime)
    {
        var missing = RequireActivity(activityId) ?? Require(attackerId, 105, "attack_uid is null!")
            ?? RequireRoom(roomId) ?? Require(attackedGuildId, 107, "attack_gid is null!");
        if (missing is { } refusal) return refusal;
        return await Send(GuildActions.T_GUILD_ATTACK, new GuildTournamentAttackReq
        {
            ActivityId = activityId, RoomId = roomId, AttackUid = attackerId, AttackDamage = damage, AttackGid = attackedGuildId, EndTime = endTime,
        });
    }

    /// <param name="gold">The player's total gold, not the increase.</param>
    public async Task<ServiceResult> TournamentGuildGoldUpdate(string activityId, string roomId, string userId, long gold)
    {
        if ((RequireActivity(activityId) ?? RequireUser(userId) ?? RequireRoom(roomId)) is { } refusal) return refusal;
        return await Send(GuildActions.T_GUILD_UPGOLD, new GuildTournamentGoldUpdateReq
        {
            ActivityId = activityId, RoomId = roomId, UserId = userId, Gold = gold,
        });
    }
}
