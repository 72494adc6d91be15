using System.Threading.Tasks;
using Com.Calvaro.Guild.P;

namespace Tumbletray.Sdk;

/// <summary>
/// Combines two services: the friend service knows who is friends with whom, the guild service has the players' profiles.
/// </summary>
static partial class FriendEmailHandler
{
    const int Sent = 1, Received = 2;

    static GuildHandler Player => GuildHandler.Instance;

    public static Answer? NeedUser(string operation = "") => Player.IsLoggedIn ? null : new Answer(false, 105, operation + "userId is null!");

    /// <summary>The ids of a player's friends.</summary>
    public static Task<Answer<List<string>>> Friends(string user) => Answers.Of<List<string>>(done => QZFriendAgent.getFriendList(user, done));

    public static async Task<Answer<List<Player>>> getFriendList()
    {
        if (NeedUser() is { } no) return no;
        var friends = await Friends(Player.userId);
        if (friends is { IsSucess: true, Result: { Count: > 0 } uids }) return await Player.searchFriend(uids);
        return new(friends.IsSucess, friends.Code, friends.IsSucess ? "List is null :" + friends.Msg : friends.Msg, []);
    }

    public static async Task<Answer<List<Player>>> searchFriendWithId(long id) =>
        (await getFriendList()).Result?.Exists(friend => friend.Id == id) == true
            ? new Answer(true, GuildCode.ISFRIEND, "searchFriendWithId user is your friend!")
            : await Player.searchFriend([id]);

    public static async Task<Answer<List<Player>>> searchFriendWithUserId(string uid) =>
        (await getFriendList()).Result?.Exists(friend => friend.UserId == uid) == true
            ? new Answer(true, GuildCode.ISFRIEND, "getFriendList user is your friend!")
            : await Player.searchFriend([uid]);

    public static async Task<Answer> sendFriendApplyAdd(string to_id) =>
        NeedUser("sendFriendApplyAdd ") ?? await Answers.Of(done => QZFriendAgent.sendFriendApplyAdd(Player.userId, to_id, done));

    public static async Task<Answer> AddApplyIgnore(string to_id) =>
        NeedUser() ?? await Answers.Of(done => QZFriendAgent.AddApplyIgnore(Player.userId, to_id, done));

    public static async Task<Answer> FriendDelete(string to_id) =>
        NeedUser("FriendDelete ") ?? await Answers.Of(done => QZFriendAgent.FriendDelete(Player.userId, to_id, done));

    /// <summary>The friend requests that the player has received.</summary>
    public static async Task<Answer<List<PlayerApplyInfo>>> getFriendApplyList() => NeedUser("getFriendApplyList ") is { } no ? no
        : await Applications(Received, await Answers.Of<List<FdApplyInfo>>(done => QZFriendAgent.getFriendApplyList(Player.userId, done)),
            failed: "getFriendApplyList 获取我的好友申请列表失败：", nobody: "getFriendApplyList 无任何好友申请:");

    /// <summary>The friend requests that the player has sent.</summary>
    public static async Task<Answer<List<PlayerApplyInfo>>> getMeToFriendApplyList() => NeedUser("getMeToFriendApplyList ") is { } no ? no
        : await Applications(Sent, await SentApplications(),
            failed: "getMeToFriendApplyList 获取我发出去的好友申请列表失败：", nobody: "getMeToFriendApplyList 未发出任何好友申请:");

    static Task<Answer<List<FdApplyInfo>>> SentApplications() =>
        Answers.Of<List<FdApplyInfo>>(done => QZFriendAgent.getMeToFriendApplyList(Player.userId, done));

    /// <summary>
    /// Adds the profile of the other player to each friend request. Leaves out players whom the guild service doesn't know.
    /// </summary>
    static async Task<Answer<List<PlayerApplyInfo>>> Applications(int type, Answer<List<FdApplyInfo>> found, string failed, string nobody)
    {
        if (found is not { IsSucess: true, Result: { Count: > 0 } applications })
            return new Answer(found.IsSucess, found.Code, (found.IsSucess ? nobody : failed) + found.Msg);
        string Other(FdApplyInfo application) => type == Received ? application.Fid : application.Tid;
        var profiles = await Player.searchFriend(applications.ConvertAll(Other));
        if (!profiles.IsSucess) return new Answer(false, profiles.Code, "searchFriend 获取玩家信息列表失败：" + profiles.Msg);
        var byPlayer = applications.ToLookup(Other);
        return profiles.As(players => players.SelectMany(player => byPlayer[player.UserId].Select(application =>
            new PlayerApplyInfo(type, application.Id, application.Fid, application.Tid, application.Ctime, player))).ToList());
    }
}
