using System.Threading.Tasks;
using Com.Calvaro.Friend.P;
using Com.Calvaro.Guild.P;

namespace Tumbletray.Sdk;

/// <summary>Recommends players as friends. If one of the requests fails, its list counts as empty and the rest still works.</summary>
static partial class FriendEmailHandler
{
    const int SuggestedByService = 1, InTheTeam = 2;

    /// <summary>Players whom the friend service suggests: friends of friends first, then others.</summary>
    public static async Task<ServiceResult<List<RecomPlayer>>> getMutualRecommonFriends() =>
        RequireUser("getMutualRecommonFriends ") is { } refusal ? WithEmptyList(refusal) : await RecommendMutual(await GetAskedPlayers());

    /// <summary>Members of the player's team who aren't friends yet.</summary>
    public static async Task<ServiceResult<List<RecomPlayer>>> getGuildMemberRecommFriends() =>
        RequireUser("getGuildMemberRecommFriends ") is { } refusal ? WithEmptyList(refusal) : await RecommendTeammates(await GetAskedPlayers());

    /// <summary>The friend service's suggestions and members of the player's team, without duplicates.</summary>
    public static async Task<ServiceResult<List<RecomPlayer>>> getAllRecommedFriends()
    {
        if (RequireUser("getAllRecommedFriends ") is { } refusal) return WithEmptyList(refusal);
        var alreadyAsked = await GetAskedPlayers();
        var mutual = await RecommendMutual(alreadyAsked);
        var mates = await RecommendTeammates(alreadyAsked);
        return mates with { Value = [.. mutual.Value!.Concat(mates.Value!).DistinctBy(recommendation => recommendation.player.UserId)] };
    }

    static async Task<ServiceResult<List<RecomPlayer>>> RecommendMutual(HashSet<string> alreadyAsked)
    {
        var suggestions = (await ServiceResults.FromCallback<List<UserListInfo>>(callback => QZFriendAgent.getRecommondedFriends(Guild.userId, callback))).Value ?? [];
        if (suggestions.Count == 0) return WithEmptyList(new(true, 601, "getMutualRecommonFriends UserListInfo is null "));
        var friends = suggestions.DistinctBy(user => user.Uid).ToDictionary(user => user.Uid, user => user.MutualFriend);
        var players = await GetProfiles(friends.Keys.Where(uid => !alreadyAsked.Contains(uid)));
        if (players.Count == 0) return WithEmptyList(new(true, 701, "GetGPlayerList is null"));
        return new(true, 200, "getMutualRecommonFriends 成功", players.ConvertAll(player =>
            new RecomPlayer(SuggestedByService, friends.GetValueOrDefault(player.UserId), player)));
    }

    static async Task<ServiceResult<List<RecomPlayer>>> RecommendTeammates(HashSet<string> alreadyAsked)
    {
        if (Guild.myGuild is not { } guild) return WithEmptyList(new(true, 107, "getGuildMemberRecommFriends 未进入公会无法使用接口"));
        var members = (await Guild.getAllMembersWithGuild(guild.Id)).Value ?? [];
        var mates = members.Select(member => member.UserId).Where(uid => uid != Guild.userId).ToList();
        if (mates.Count == 0) return WithEmptyList(new(true, 601, "Guild PlayList is null "));
        var ignored = (await ServiceResults.FromCallback<List<string>>(callback => QZFriendAgent.ApplyIgnoreList(Guild.userId, callback))).Value ?? [];
        var friends = (await GetFriendIds(Guild.userId)).Value ?? [];
        mates = [.. mates.Except(alreadyAsked).Except(friends).Except(ignored)];
        if (mates.Count == 0) return WithEmptyList(new(true, 200, "获取共同公会推荐好友列表成功 推荐列表为 0"));
        var players = await GetProfiles(mates);
        return new(true, 200, "获取共同公会推荐好友列表成功", players.ConvertAll(player => new RecomPlayer(InTheTeam, 0, player)));
    }

    /// <summary>The ids of players to whom the player has already sent a friend request.</summary>
    static async Task<HashSet<string>> GetAskedPlayers() => ((await GetSentApplications()).Value ?? []).Select(application => application.Tid).ToHashSet();

    static async Task<List<Player>> GetProfiles(IEnumerable<string> uids) =>
        uids.ToList() is { Count: > 0 } list ? (await Guild.searchFriend(list)).Value ?? [] : [];

    static ServiceResult<List<RecomPlayer>> WithEmptyList(ServiceResult answer) => new(answer.IsSuccess, answer.Code, answer.Message, []);
}
