using System.Threading.Tasks;
using Com.Calvaro.Guild.P;

namespace Tumbletray.Sdk;

/// <summary>The player's own record on the service, and searches for players and teams.</summary>
public sealed partial class GuildHandler
{
    public async Task<Answer> updatePlayerLevel(int level)
    {
        if (!IsLoggedIn) return No(104, "currentUser is empty!");
        if (level <= 0) return No(204, "level <= 0!");
        var answer = await Do(GuildActions.MODIFY_USER, new GuildModifyUserRequest { UserId = userId, Level = (uint)level });
        if (answer.IsSucess) myLevel = (uint)level;
        return answer;
    }

    public async Task<Answer> updateCurrentUser(int level, string extended_info, long score = 0, string name = "", string icon = "", int activeIndex = 0)
    {
        if (!IsLoggedIn) return No(104, "currentUser is empty!");
        if (Need(extended_info, 204, "extended_info is empty!") is { } no) return no;
        if (level < 0) return No(204, "level < 0!");
        if (score < 0) return No(204, "score < 0!");
        if (activeIndex < 0) return No(204, "activeIndex < 0!");
        var answer = await Do(GuildActions.MODIFY_USER, new GuildModifyUserRequest
        {
            UserId = userId, Level = (uint)level, ExtendedInfo = extended_info, Score = score, Name = name, Icon = icon, ActiveIndex = (uint)activeIndex,
        });
        if (!answer.IsSucess) return answer;
        extentInfo = extended_info;
        if (level > 0) myLevel = (uint)level;
        else if (score > 0) myScore = (ulong)score;
        return answer;
    }

    public async Task<Answer> syncPlayerInfo(int level, string icon, string geo, string userExtenInfo, int activeIndex)
    {
        if (!IsLoggedIn)
        {
            CallEven(GuildCode.EVEN_USER_ID, "syncPlayerInfo", "syncPlayerInfo userId is null!");
            return No(204, "userId is null!");
        }
        var answer = await Do(GuildActions.SYNC_USER_INFO, new GuildSyncUserInfoRequest
        {
            UserId = userId, Level = (uint)level, Name = userName, Icon = icon, Geo = geo, ExtendedInfo = userExtenInfo,
            ActiveIndex = (uint)Math.Max(0, activeIndex),
        });
        if (answer.IsSucess && level > 0) myLevel = (uint)level;
        if (!answer.IsSucess && answer.Code != Reply.NoAnswer)
            CallEven(GuildCode.EVEN_HTTP_ERROR, "syncPlayerInfo", $"syncPlayerInfo https is error code:{answer.Code},msg:同步玩家信息失败");
        return answer;
    }

    public async Task<Answer> UserLikes(string to_uid) => IsLoggedIn ? await UserLikes(userId, to_uid) : No(204, "Please login first!");

    public async Task<Answer> UserLikes(string form_id, string to_uid) =>
        (Need(form_id, 204, "form_id is null!") ?? Need(to_uid, 104, "to_uid is null!")) is { } no ? no
        : await Do(GuildActions.USER_LIKES, new UserLikesReq { FromUid = form_id, ToUid = to_uid });

    public async Task<Answer<List<GuildInfo>>> getRecommondedGuilds(int index, int number)
    {
        if (!IsLoggedIn) return No(104, "Please login first!");
        var slice = Slice(index, number);
        return (await Ask(GuildActions.RECOMMONDED_GUILDS, new GuildGetRecommondedGuildsRequest
        {
            UserId = userId, Level = myLevel, Index = slice.Index, Number = slice.Number,
        })).As(reply => reply.GuildInfo.ToList());
    }

    public async Task<Answer<List<GuildInfo>>> searchGuilds(string keyword, int index, int number)
    {
        if (!IsLoggedIn) return No(104, "Please login first!");
        if (Need(keyword, 204, "keyword is null!") is { } no) return no;
        var slice = Slice(index, number);
        return (await Ask(GuildActions.SEARCH_GUILDS, new GuildSearchGuildRequest
        {
            UserId = userId, Keyword = keyword, Index = slice.Index, Number = slice.Number,
        })).As(reply => reply.Guild.ToList());
    }

    public async Task<Answer<List<GuildInfo>>> GetRankingSorce(string ranking_id, int start_index, int end_index, string geo)
    {
        if (Need(ranking_id, 104, "ranking_id is null!") is { } no) return no;
        return (await Ask(GuildActions.GUILD_RANKING, new GuildRankingReq
        {
            RankingId = ranking_id, StartIndex = start_index, EndIndex = (uint)end_index, Geo = geo,
        })).As(reply => reply.List.ToList());
    }

    /// <summary>Players whom the player's team could invite.</summary>
    public async Task<Answer<List<Player>>> getRecommondedPlayers(int index, int number)
    {
        var slice = Slice(index, number);
        return (await Ask(GuildActions.RECOMMONDED_PLAYERS, new GuildGetRecommondedUsersRequest
        {
            GuildId = getMyGuildId(), Level = myGuild?.Level ?? 0, Index = slice.Index, Number = slice.Number,
        })).As(reply => reply.UserInfo.ToList());
    }

    public async Task<Answer<List<Player>>> searchPlayers(string keyword, int index, int number)
    {
        if (Need(keyword, 204, "keyword is null!") is { } no) return no;
        var slice = Slice(index, number);
        return (await Ask(GuildActions.SEARCH_PLAYERS, new GuildSearchUserRequest
        {
            GuildId = myGuild?.Id ?? "0", Keyword = keyword, Index = slice.Index, Number = slice.Number,
        })).As(reply => reply.User.ToList());
    }

    public async Task<Answer<Player>> getPlayerInfo(string userId) =>
        Need(userId, 204, "userId is null!") is { } no ? no
        : await Ask(GuildActions.GET_USER_INFO, new GuildGetUserInfoRequest { UserId = userId });

    /// <summary>The address of the team's message socket.</summary>
    public Task<Answer<GuildSocketInfoResp>> GuildSocketInfo(string guild_id) =>
        Ask(GuildActions.SOCKET_INFO, new GuildSocketInfoReq { GuildId = guild_id });

    public async Task<Answer<List<Player>>> searchFriend(List<long>? ids) =>
        !IsLoggedIn ? No(105, "userId is null!当前用户未初始化")
        : ids is not { Count: > 0 } ? No(103, "ids is null")
        : await FindUserByUid(new ListUserByIdReq { IdList = { ids } });

    /// <summary>The result is never null.</summary>
    public async Task<Answer<List<Player>>> searchFriend(List<string>? uids)
    {
        Answer<List<Player>> answer = !IsLoggedIn ? No(105, "userId is null!当前用户未初始化")
            : uids is not { Count: > 0 } ? No(103, "uids is null")
            : await FindUserByUid(new ListUserByIdReq { UidList = { uids } });
        return answer with { Result = answer.Result ?? [] };
    }

    async Task<Answer<List<Player>>> FindUserByUid(ListUserByIdReq request)
    {
        var answer = (await Ask(GuildActions.SEARCH_FRIEND, request)).As(reply => reply.List.ToList());
        return answer.IsSucess ? answer with { Result = answer.Result ?? [] }
            : answer with { Msg = $"搜索好友信息失败 code:{answer.Code} msg:{answer.Msg}" };
    }
}
