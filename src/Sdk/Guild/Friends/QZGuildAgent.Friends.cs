using Com.Calvaro.Guild.P;

namespace Tumbletray.Sdk;

/// <summary>Friends, with their profiles from the guild service.</summary>
public static partial class QZGuildAgent
{
    public static void getFriendList(QZCallBack<List<Player>>? callback) => FriendEmailHandler.getFriendList().ReportTo(callback);

    /// <summary>
    /// Finds a player by the numeric id on the service or by the user id. Answers with <see cref="GuildCode.ISFRIEND"/> and no player if
    /// they are friends already.
    /// </summary>
    public static void searchFriendWithId(long id, QZCallBack<List<Player>>? callback) =>
        FriendEmailHandler.searchFriendWithId(id).ReportTo(callback);

    /// <inheritdoc cref="searchFriendWithId"/>
    public static void searchFriendWithUserId(string uid, QZCallBack<List<Player>>? callback) =>
        FriendEmailHandler.searchFriendWithUserId(uid).ReportTo(callback);

    public static void sendFriendApplyAdd(string toId, QZCommonCallBack? callback) =>
        FriendEmailHandler.sendFriendApplyAdd(toId).ReportTo(callback);

    /// <summary>Stops recommending this player.</summary>
    public static void AddApplyIgnore(string toId, QZCommonCallBack? callback) => FriendEmailHandler.AddApplyIgnore(toId).ReportTo(callback);

    /// <summary>Fetches the friend requests that the player has received.</summary>
    public static void getFriendApplyList(QZCallBack<List<PlayerApplyInfo>>? callback) =>
        FriendEmailHandler.getFriendApplyList().ReportTo(callback);

    /// <summary>Fetches the friend requests that the player has sent.</summary>
    public static void getMeToFriendApplyList(QZCallBack<List<PlayerApplyInfo>>? callback) =>
        FriendEmailHandler.getMeToFriendApplyList().ReportTo(callback);

    /// <param name="handleType">1 accepts all of these requests, 2 refuses them.</param>
    public static void FriendApplyHandle(List<long> applyIds, int handleType, QZCommonCallBack? callback) =>
        QZFriendAgent.FriendApplyHandle(applyIds, handleType, callback);

    public static void FriendDelete(string toId, QZCommonCallBack? callback) => FriendEmailHandler.FriendDelete(toId).ReportTo(callback);

    /// <summary>Recommends players whom the friend service suggests: friends of friends first, then others.</summary>
    public static void getMutualRecommonFriends(QZCallBack<List<RecomPlayer>>? callback) =>
        FriendEmailHandler.getMutualRecommonFriends().ReportTo(callback);

    /// <summary>Recommends members of the player's team who aren't friends yet.</summary>
    public static void getGuildMemberRecommFriends(QZCallBack<List<RecomPlayer>>? callback) =>
        FriendEmailHandler.getGuildMemberRecommFriends().ReportTo(callback);

    /// <summary>Recommends the friend service's suggestions and members of the player's team, without duplicates.</summary>
    public static void getAllRecommedFriends(QZCallBack<List<RecomPlayer>>? callback) =>
        FriendEmailHandler.getAllRecommedFriends().ReportTo(callback);

    /// <summary>Fetches friends who aren't in a squad of this activity yet.</summary>
    public static void GetNotInTeamFriend(string activityId, long endTime, QZCallBack<List<PlayerActivity>>? callback) =>
        Handler.GetNotInTeamFriend(activityId, endTime).ReportTo(callback);

    /// <summary>Fetches the same players, marked as friends, for lists that also contain members of the team.</summary>
    public static void GetNotInTeamFriend(string activityId, long endTime, QZCallBack<List<NotInTeamInfo>>? callback) =>
        Handler.GetNotInTeamFriendInfo(activityId, endTime).ReportTo(callback);

    /// <summary>Fetches everyone who isn't in a squad of this activity yet: friends first, then the other members of the team.</summary>
    public static void GetAllNotInTeamList(string guildId, string activityId, long endTime, QZCallBack<List<NotInTeamInfo>>? callback) =>
        Handler.GetAllNotInTeamList(guildId, activityId, endTime).ReportTo(callback);
}
