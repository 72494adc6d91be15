using System.Threading.Tasks;
using Com.Calvaro.Guild.P;

namespace Tumbletray.Sdk;

/// <summary>
/// The player's own record on the service, and searches for players and teams. The code of a refusal has a meaning only within its method.
/// </summary>
public sealed partial class GuildHandler
{
    /// <summary>The Chinese part says that the current user isn't initialised.</summary>
    const string NoUserText = "userId is null!当前用户未初始化";

    public async Task<ServiceResult> updatePlayerLevel(int level)
    {
        if (!IsLoggedIn) return Refuse(104, "currentUser is empty!");
        if (level <= 0) return Refuse(204, "level <= 0!");
        var result = await Send(GuildActions.MODIFY_USER, new GuildModifyUserRequest { UserId = userId, Level = (uint)level });
        if (result.IsSuccess) myLevel = (uint)level;
        return result;
    }

    /// <summary>Updates the player's record. Zeros and empty texts leave the stored values as they are.</summary>
    /// <param name="extension">The player's profile, see <see cref="extentInfo"/>.</param>
    /// <param name="activeIndex">The number of levels that the player has won in the last seven days.</param>
    public async Task<ServiceResult> updateCurrentUser(int level, string extension, long score = 0, string name = "", string icon = "", int activeIndex = 0)
    {
        if (!IsLoggedIn) return Refuse(104, "currentUser is empty!");
        if (Require(extension, 204, "extended_info is empty!") is { } refusal) return refusal;
        if (level < 0) return Refuse(204, "level < 0!");
        if (score < 0) return Refuse(204, "score < 0!");
        if (activeIndex < 0) return Refuse(204, "activeIndex < 0!");
        var result = await Send(GuildActions.MODIFY_USER, new GuildModifyUserRequest
        {
            UserId = userId, Level = (uint)level, ExtendedInfo = extension, Score = score, Name = name, Icon = icon, ActiveIndex = (uint)activeIndex,
        });
        if (!result.IsSuccess) return result;
        extentInfo = extension;
        // If a level is given too, `myScore` keeps its old value until the next start loads the new one.
        if (level > 0) myLevel = (uint)level;
        else if (score > 0) myScore = (ulong)score;
        return result;
    }

    /// <summary>Sends the player's whole record, which also registers a new player.</summary>
    /// <param name="activeIndex">The number of levels that the player has won in the last seven days.</param>
    public async Task<ServiceResult> syncPlayerInfo(int level, string icon, string geo, string userExtension, int activeIndex)
    {
        if (!IsLoggedIn)
        {
            ReportError(GuildCode.EVEN_USER_ID, "syncPlayerInfo", "syncPlayerInfo userId is null!");
            return Refuse(204, "userId is null!");
        }
        var result = await Send(GuildActions.SYNC_USER_INFO, new GuildSyncUserInfoRequest
        {
            UserId = userId, Level = (uint)level, Name = userName, Icon = icon, Geo = geo, ExtendedInfo = userExtension,
            ActiveIndex = (uint)Math.Max(0, activeIndex),
        });
        if (result.IsSuccess && level > 0) myLevel = (uint)level;
        // Being offline is normal and isn't reported. The Chinese text says that the player's data couldn't be sent.
        if (!result.IsSuccess && result.Code != Reply.NoAnswer)
            ReportError(GuildCode.EVEN_HTTP_ERROR, "syncPlayerInfo", $"syncPlayerInfo https is error code:{result.Code},msg:同步玩家信息失败");
        return result;
    }

    /// <summary>Likes another player.</summary>
    public async Task<ServiceResult> UserLikes(string toUserId) => IsLoggedIn ? await UserLikes(userId, toUserId) : Refuse(204, "Please login first!");

    /// <param name="fromId">The user id of the player who likes the other.</param>
    public async Task<ServiceResult> UserLikes(string fromId, string toUserId)
    {
        if ((Require(fromId, 204, "form_id is null!") ?? Require(toUserId, 104, "to_uid is null!")) is { } refusal) return refusal;
        return await Send(GuildActions.USER_LIKES, new UserLikesReq { FromUid = fromId, ToUid = toUserId });
    }

    public async Task<ServiceResult<List<GuildInfo>>> getRecommondedGuilds(int index, int number)
    {
        if (!IsLoggedIn) return Refuse(104, "Please login first!");
        var page = ToPage(index, number);
        return (await Fetch(GuildActions.RECOMMONDED_GUILDS, new GuildGetRecommondedGuildsRequest
        {
            UserId = userId, Level = myLevel, Index = page.Index, Number = page.Number,
        })).Convert(reply => reply.GuildInfo.ToList());
    }

    public async Task<ServiceResult<List<GuildInfo>>> searchGuilds(string keyword, int index, int number)
    {
        if (!IsLoggedIn) return Refuse(104, "Please login first!");
        if (Require(keyword, 204, "keyword is null!") is { } refusal) return refusal;
        var page = ToPage(index, number);
        return (await Fetch(GuildActions.SEARCH_GUILDS, new GuildSearchGuildRequest
        {
            UserId = userId, Keyword = keyword, Index = page.Index, Number = page.Number,
        })).Convert(reply => reply.Guild.ToList());
    }

    /// <summary>
    /// The teams between two positions of a leaderboard, with their scores. Positions count from 0, and both are included. Unlike
    /// <see cref="FetchGuildRanking"/>, this returns the full record of each team.
    /// </summary>
    public async Task<ServiceResult<List<GuildInfo>>> GetRankingSorce(string rankingId, int startIndex, int endIndex, string geo)
    {
        if (Require(rankingId, 104, "ranking_id is null!") is { } refusal) return refusal;
        return (await Fetch(GuildActions.GUILD_RANKING, new GuildRankingReq
        {
            RankingId = rankingId, StartIndex = startIndex, EndIndex = (uint)endIndex, Geo = geo,
        })).Convert(reply => reply.List.ToList());
    }

    /// <summary>Players whom the player's team could invite.</summary>
    public async Task<ServiceResult<List<Player>>> getRecommondedPlayers(int index, int number)
    {
        var page = ToPage(index, number);
        return (await Fetch(GuildActions.RECOMMONDED_PLAYERS, new GuildGetRecommondedUsersRequest
        {
            GuildId = getMyGuildId(), Level = myGuild?.Level ?? 0, Index = page.Index, Number = page.Number,
        })).Convert(reply => reply.UserInfo.ToList());
    }

    public async Task<ServiceResult<List<Player>>> searchPlayers(string keyword, int index, int number)
    {
        if (Require(keyword, 204, "keyword is null!") is { } refusal) return refusal;
        var page = ToPage(index, number);
        // In this request, "0" stands for no team.
        return (await Fetch(GuildActions.SEARCH_PLAYERS, new GuildSearchUserRequest
        {
            GuildId = myGuild?.Id ?? "0", Keyword = keyword, Index = page.Index, Number = page.Number,
        })).Convert(reply => reply.User.ToList());
    }

    public async Task<ServiceResult<Player>> getPlayerInfo(string userId)
    {
        if (Require(userId, 204, "userId is null!") is { } refusal) return refusal;
        return await Fetch(GuildActions.GET_USER_INFO, new GuildGetUserInfoRequest { UserId = userId });
    }

    /// <summary>The address of the team's message socket.</summary>
    public Task<ServiceResult<GuildSocketInfoResp>> GuildSocketInfo(string guildId) =>
        Fetch(GuildActions.SOCKET_INFO, new GuildSocketInfoReq { GuildId = guildId });

    /// <summary>Fetches players by their numeric ids on the service. They needn't be friends.</summary>
    public async Task<ServiceResult<List<Player>>> searchFriend(List<long>? ids)
    {
        if (!IsLoggedIn) return Refuse(105, NoUserText);
        if (ids is not { Count: > 0 }) return Refuse(103, "ids is null");
        return await FetchPlayers(new ListUserByIdReq { IdList = { ids } });
    }

    /// <summary>Fetches players by their user ids. They needn't be friends. The list is never null.</summary>
    public async Task<ServiceResult<List<Player>>> searchFriend(List<string>? uids)
    {
        if (!IsLoggedIn) return new(false, 105, NoUserText, []);
        if (uids is not { Count: > 0 }) return new(false, 103, "uids is null", []);
        var result = await FetchPlayers(new ListUserByIdReq { UidList = { uids } });
        return result with { Value = result.Value ?? [] };
    }

    /// <summary>Fetches players by either kind of id.</summary>
    async Task<ServiceResult<List<Player>>> FetchPlayers(ListUserByIdReq request)
    {
        var result = (await Fetch(GuildActions.SEARCH_FRIEND, request)).Convert(reply => reply.List.ToList());
        if (result.IsSuccess) return result with { Value = result.Value ?? [] };
        // "Searching for friends has failed."
        return result with { Message = $"搜索好友信息失败 code:{result.Code} msg:{result.Message}" };
    }
}
