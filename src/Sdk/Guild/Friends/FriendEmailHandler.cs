using System.Threading.Tasks;
using Com.Calvaro.Guild.P;

namespace Tumbletray.Sdk;

/// <summary>
/// Friends and friend requests. Despite its name, it handles no e-mail. It combines two services: the friend service knows who is friends with
/// whom, the guild service has the players' profiles. Chinese texts are only for the log: a list couldn't be fetched ("失败") or is empty.
/// </summary>
static partial class FriendEmailHandler
{
    /// <summary>The values of <see cref="PlayerApplyInfo.Type"/>.</summary>
    const int Sent = 1, Received = 2;

    const int NotLoggedIn = 105;

    static GuildHandler Guild => GuildHandler.Instance;

    /// <summary>Returns a refusal if no player is logged in.</summary>
    /// <param name="operation">The name of the operation, with which the message begins.</param>
    public static ServiceResult? RequireUser(string? operation = null) =>
        Guild.IsLoggedIn ? null : new ServiceResult(false, NotLoggedIn, operation is null ? "userId is null!" : $"{operation} userId is null!");

    /// <summary>The ids of a player's friends.</summary>
    public static Task<ServiceResult<List<string>>> GetFriendIds(string userId) =>
        ServiceResults.FromCallback<List<string>>(callback => QZFriendAgent.getFriendList(userId, callback));

    /// <summary>The profiles of the player's friends.</summary>
    public static async Task<ServiceResult<List<Player>>> getFriendList()
    {
        if (RequireUser() is { } refusal) return refusal;
        var friends = await GetFriendIds(Guild.userId);
        if (friends is { IsSuccess: true, Value: { Count: > 0 } uids }) return await Guild.searchFriend(uids);
        return new(friends.IsSuccess, friends.Code, friends.IsSuccess ? "List is null :" + friends.Message : friends.Message, []);
    }

    /// <param name="id">The player's numeric id on the service.</param>
    public static async Task<ServiceResult<List<Player>>> searchFriendWithId(long id)
    {
        var friends = (await getFriendList()).Value ?? [];
        if (friends.Exists(friend => friend.Id == id)) return new ServiceResult(true, GuildCode.ISFRIEND, "searchFriendWithId user is your friend!");
        return await Guild.searchFriend([id]);
    }

    /// <param name="uid">The player's user id, the text by which the game knows players.</param>
    public static async Task<ServiceResult<List<Player>>> searchFriendWithUserId(string uid)
    {
        var friends = (await getFriendList()).Value ?? [];
        // The text for the log has always named the wrong method.
        if (friends.Exists(friend => friend.UserId == uid)) return new ServiceResult(true, GuildCode.ISFRIEND, "getFriendList user is your friend!");
        return await Guild.searchFriend([uid]);
    }

    public static async Task<ServiceResult> sendFriendApplyAdd(string toId) =>
        RequireUser(nameof(sendFriendApplyAdd))
            ?? await ServiceResults.FromCallback(callback => QZFriendAgent.sendFriendApplyAdd(Guild.userId, toId, callback));

    /// <summary>Stops recommending a player as a friend.</summary>
    public static async Task<ServiceResult> AddApplyIgnore(string toId) =>
        RequireUser() ?? await ServiceResults.FromCallback(callback => QZFriendAgent.AddApplyIgnore(Guild.userId, toId, callback));

    public static async Task<ServiceResult> FriendDelete(string toId) =>
        RequireUser(nameof(FriendDelete)) ?? await ServiceResults.FromCallback(callback => QZFriendAgent.FriendDelete(Guild.userId, toId, callback));

    /// <summary>The friend requests that the player has received.</summary>
    public static async Task<ServiceResult<List<PlayerApplyInfo>>> getFriendApplyList()
    {
        if (RequireUser(nameof(getFriendApplyList)) is { } refusal) return refusal;
        var requests = await ServiceResults.FromCallback<List<FdApplyInfo>>(callback => QZFriendAgent.getFriendApplyList(Guild.userId, callback));
        return await WithProfiles(Received, requests,
            failureText: "getFriendApplyList 获取我的好友申请列表失败：", emptyText: "getFriendApplyList 无任何好友申请:");
    }

    /// <summary>The friend requests that the player has sent.</summary>
    public static async Task<ServiceResult<List<PlayerApplyInfo>>> getMeToFriendApplyList()
    {
        if (RequireUser(nameof(getMeToFriendApplyList)) is { } refusal) return refusal;
        return await WithProfiles(Sent, await GetSentRequests(),
            failureText: "getMeToFriendApplyList 获取我发出去的好友申请列表失败：", emptyText: "getMeToFriendApplyList 未发出任何好友申请:");
    }

    static Task<ServiceResult<List<FdApplyInfo>>> GetSentRequests() =>
        ServiceResults.FromCallback<List<FdApplyInfo>>(callback => QZFriendAgent.getMeToFriendApplyList(Guild.userId, callback));

    /// <summary>
    /// Adds the profile of the other player to each friend request. Leaves out players whom the guild service doesn't know.
    /// </summary>
    /// <param name="type"><see cref="Sent"/> or <see cref="Received"/>.</param>
    static async Task<ServiceResult<List<PlayerApplyInfo>>> WithProfiles(
        int type, ServiceResult<List<FdApplyInfo>> result, string failureText, string emptyText)
    {
        if (result is not { IsSuccess: true, Value: { Count: > 0 } requests })
            return new ServiceResult(result.IsSuccess, result.Code, (result.IsSuccess ? emptyText : failureText) + result.Message);
        var profiles = await Guild.searchFriend(requests.ConvertAll(OtherPlayer));
        if (!profiles.IsSuccess) return new ServiceResult(false, profiles.Code, "searchFriend 获取玩家信息列表失败：" + profiles.Message);
        var requestsByPlayer = requests.ToLookup(OtherPlayer);
        return profiles.Convert(players => players.SelectMany(player => requestsByPlayer[player.UserId].Select(request =>
            new PlayerApplyInfo(type, request.Id, request.Fid, request.Tid, request.Ctime, player))).ToList());

        string OtherPlayer(FdApplyInfo request) => type == Received ? request.Fid : request.Tid;
    }
}
