using System.Threading.Tasks;
using Com.Calvaro.Friend.P;
using Com.Calvaro.Guild.P;

namespace Tumbletray.Sdk;

/// <summary>
/// Recommends players as friends. If one of the requests fails, its list counts as empty and the rest still works. Having nobody to recommend
/// counts as a success; the codes 107, 601 and 701 only say why.
/// </summary>
static partial class FriendEmailHandler
{
    /// <summary>The values of <see cref="RecomPlayer.Type"/>.</summary>
    const int SuggestedByService = 1, TeamMember = 2;

    /// <summary>Players whom the friend service suggests: friends of friends first, then others.</summary>
    public static async Task<ServiceResult<List<RecomPlayer>>> getMutualRecommonFriends()
    {
        if (RequireUser(nameof(getMutualRecommonFriends)) is { } refusal) return WithEmptyList(refusal);
        return await RecommendMutual(await GetRequestedFriends());
    }

    /// <summary>Members of the player's team who aren't friends yet.</summary>
    public static async Task<ServiceResult<List<RecomPlayer>>> getGuildMemberRecommFriends()
    {
        if (RequireUser(nameof(getGuildMemberRecommFriends)) is { } refusal) return WithEmptyList(refusal);
        return await RecommendTeammates(await GetRequestedFriends());
    }

    /// <summary>The friend service's suggestions and members of the player's team, without duplicates.</summary>
    public static async Task<ServiceResult<List<RecomPlayer>>> getAllRecommedFriends()
    {
        if (RequireUser(nameof(getAllRecommedFriends)) is { } refusal) return WithEmptyList(refusal);
        var requestedFriends = await GetRequestedFriends();
        var mutual = await RecommendMutual(requestedFriends);
        var teammates = await RecommendTeammates(requestedFriends);
        // Both results are successes, so it doesn't matter whose code is returned.
        return teammates with { Value = [.. mutual.Value!.Concat(teammates.Value!).DistinctBy(recommendation => recommendation.player.UserId)] };
    }

    static async Task<ServiceResult<List<RecomPlayer>>> RecommendMutual(HashSet<string> requestedFriends)
    {
        var result = await ServiceResults.FromCallback<List<UserListInfo>>(callback => QZFriendAgent.getRecommondedFriends(Guild.userId, callback));
        var suggestions = result.Value ?? [];
        if (suggestions.Count == 0) return WithEmptyList(new(true, 601, "getMutualRecommonFriends UserListInfo is null "));
        var mutualFriendCounts = suggestions.DistinctBy(user => user.Uid).ToDictionary(user => user.Uid, user => user.MutualFriend);
        var players = await GetProfiles(mutualFriendCounts.Keys.Where(uid => !requestedFriends.Contains(uid)));
        if (players.Count == 0) return WithEmptyList(new(true, 701, "GetGPlayerList is null"));
        // "成功" means "success".
        return new(true, Reply.Success, "getMutualRecommonFriends 成功", players.ConvertAll(player =>
            new RecomPlayer(SuggestedByService, mutualFriendCounts.GetValueOrDefault(player.UserId), player)));
    }

    static async Task<ServiceResult<List<RecomPlayer>>> RecommendTeammates(HashSet<string> requestedFriends)
    {
        // The Chinese texts are only for the log. This one says that a team is needed; those below report success.
        if (Guild.myGuild is not { } guild) return WithEmptyList(new(true, 107, "getGuildMemberRecommFriends 未进入公会无法使用接口"));
        var members = (await Guild.getAllMembersWithGuild(guild.Id)).Value ?? [];
        var teammates = members.Select(member => member.UserId).Where(uid => uid != Guild.userId).ToList();
        if (teammates.Count == 0) return WithEmptyList(new(true, 601, "Guild PlayList is null "));
        var ignored = (await ServiceResults.FromCallback<List<string>>(callback => QZFriendAgent.ApplyIgnoreList(Guild.userId, callback))).Value ?? [];
        var friends = (await GetFriendIds(Guild.userId)).Value ?? [];
        List<string> recommended = [.. teammates.Except(requestedFriends).Except(friends).Except(ignored)];
        if (recommended.Count == 0) return WithEmptyList(new(true, Reply.Success, "获取共同公会推荐好友列表成功 推荐列表为 0"));
        var players = await GetProfiles(recommended);
        return new(true, Reply.Success, "获取共同公会推荐好友列表成功", players.ConvertAll(player => new RecomPlayer(TeamMember, mutualfriends: 0, player)));
    }

    /// <summary>The ids of players to whom the player has already sent a friend request.</summary>
    static async Task<HashSet<string>> GetRequestedFriends()
    {
        var requests = (await GetSentRequests()).Value ?? [];
        return requests.Select(request => request.Tid).ToHashSet();
    }

    static async Task<List<Player>> GetProfiles(IEnumerable<string> uids)
    {
        var list = uids.ToList();
        return list.Count > 0 ? (await Guild.searchFriend(list)).Value ?? [] : [];
    }

    static ServiceResult<List<RecomPlayer>> WithEmptyList(ServiceResult result) => new(result.IsSuccess, result.Code, result.Message, []);
}
