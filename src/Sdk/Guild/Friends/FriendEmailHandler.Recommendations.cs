using System.Threading.Tasks;
using Com.Calvaro.Friend.P;
using Com.Calvaro.Guild.P;

namespace Tumbletray.Sdk;

/// <summary>Recommends players as friends. If one of the requests fails, its list counts as empty and the rest still works.</summary>
static partial class FriendEmailHandler
{
    const int KnowsFriends = 1, InTheTeam = 2;

    /// <summary>Players whom the friend service suggests: friends of friends first, then others.</summary>
    public static async Task<Answer<List<RecomPlayer>>> getMutualRecommonFriends() =>
        NeedUser("getMutualRecommonFriends ") is { } no ? Nobody(no) : await Mutual(await Asked());

    /// <summary>Members of the player's team who aren't friends yet.</summary>
    public static async Task<Answer<List<RecomPlayer>>> getGuildMemberRecommFriends() =>
        NeedUser("getGuildMemberRecommFriends ") is { } no ? Nobody(no) : await TeamMates(await Asked());

    /// <summary>The friend service's suggestions and members of the player's team, without duplicates.</summary>
    public static async Task<Answer<List<RecomPlayer>>> getAllRecommedFriends()
    {
        if (NeedUser("getAllRecommedFriends ") is { } no) return Nobody(no);
        var asked = await Asked();
        var mutual = await Mutual(asked);
        var mates = await TeamMates(asked);
        return mates with { Result = [.. mutual.Result!.Concat(mates.Result!).DistinctBy(found => found.player.UserId)] };
    }

    static async Task<Answer<List<RecomPlayer>>> Mutual(HashSet<string> asked)
    {
        var found = (await Answers.Of<List<UserListInfo>>(done => QZFriendAgent.getRecommondedFriends(Player.userId, done))).Result ?? [];
        if (found.Count == 0) return Nobody(new(true, 601, "getMutualRecommonFriends UserListInfo is null "));
        var friends = found.DistinctBy(user => user.Uid).ToDictionary(user => user.Uid, user => user.MutualFriend);
        var players = await Profiles(friends.Keys.Where(uid => !asked.Contains(uid)));
        if (players.Count == 0) return Nobody(new(true, 701, "GetGPlayerList is null"));
        return new(true, 200, "getMutualRecommonFriends 成功", players.ConvertAll(player =>
            new RecomPlayer(KnowsFriends, friends.GetValueOrDefault(player.UserId), player)));
    }

    static async Task<Answer<List<RecomPlayer>>> TeamMates(HashSet<string> asked)
    {
        if (Player.myGuild is not { } guild) return Nobody(new(true, 107, "getGuildMemberRecommFriends 未进入公会无法使用接口"));
        var members = (await Player.getAllMembersWithGuild(guild.Id)).Result ?? [];
        var mates = members.Select(member => member.UserId).Where(uid => uid != Player.userId).ToList();
        if (mates.Count == 0) return Nobody(new(true, 601, "Guild PlayList is null "));
        var ignored = (await Answers.Of<List<string>>(done => QZFriendAgent.ApplyIgnoreList(Player.userId, done))).Result ?? [];
        var friends = (await Friends(Player.userId)).Result ?? [];
        mates = [.. mates.Except(asked).Except(friends).Except(ignored)];
        if (mates.Count == 0) return Nobody(new(true, 200, "获取共同公会推荐好友列表成功 推荐列表为 0"));
        var players = await Profiles(mates);
        return new(true, 200, "获取共同公会推荐好友列表成功", players.ConvertAll(player => new RecomPlayer(InTheTeam, 0, player)));
    }

    /// <summary>The ids of players to whom the player has already sent a friend request.</summary>
    static async Task<HashSet<string>> Asked() => ((await SentApplications()).Result ?? []).Select(application => application.Tid).ToHashSet();

    static async Task<List<Player>> Profiles(IEnumerable<string> uids) =>
        uids.ToList() is { Count: > 0 } list ? (await Player.searchFriend(list)).Result ?? [] : [];

    static Answer<List<RecomPlayer>> Nobody(Answer answer) => new(answer.IsSucess, answer.Code, answer.Msg, []);
}
