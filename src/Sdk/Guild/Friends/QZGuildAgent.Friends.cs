using Com.Calvaro.Guild.P;

namespace Tumbletray.Sdk;

/// <summary>Friends, with their profiles from the guild service.</summary>
public static partial class QZGuildAgent
{
    public static void getFriendList(QZCallBack<List<Player>>? callBack) => FriendEmailHandler.getFriendList().ReportTo(callBack);

    /// <summary>
    /// Finds a player by the numeric id on the service or by the user id. Answers with <see cref="GuildCode.ISFRIEND"/> and no player if
    /// they are friends already.
    /// </summary>
    public static void searchFriendWithId(long id, QZCallBack<List<Player>>? callBack) =>
        FriendEmailHandler.searchFriendWithId(id).ReportTo(callBack);

    /// <inheritdoc cref="searchFriendWithId"/>
    public static void searchFriendWithUserId(string uid, QZCallBack<List<Player>>? callBack) =>
        FriendEmailHandler.searchFriendWithUserId(uid).ReportTo(callBack);

    public static void sendFriendApplyAdd(string to_id, QZCommonCallBack? callBack) =>
        FriendEmailHandler.sendFriendApplyAdd(to_id).ReportTo(callBack);

    /// <summary>Stops recommending this player.</summary>
    public static void AddApplyIgnore(string to_id, QZCommonCallBack? callBack) => FriendEmailHandler.AddApplyIgnore(to_id).ReportTo(callBack);

    /// <summary>Fetches the friend requests that the player has received.</summary>
    public static void getFriendApplyList(QZCallBack<List<PlayerApplyInfo>>? callBack) =>
        FriendEmailHandler.getFriendApplyList().ReportTo(callBack);

    /// <summary>Fetches the friend requests that the player has sent.</summary>
    public static void getMeToFriendApplyList(QZCallBack<List<PlayerApplyInfo>>? callBack) =>
        FriendEmailHandler.getMeToFriendApplyList().ReportTo(callBack);

    /// <param name="handleType">1 accepts all of these requests, 2 refuses them.</param>
    public static void FriendApplyHandle(List<long> applyIds, int handleType, QZCommonCallBack? callBack) =>
        QZFriendAgent.FriendApplyHandle(applyIds, handleType, callBack);

    public static void FriendDelete(string to_id, QZCommonCallBack? callBack) => FriendEmailHandler.FriendDelete(to_id).ReportTo(callBack);

    /// <summary>Recommends players whom the friend service suggests: friends of friends first, then others.</summary>
    public static void getMutualRecommonFriends(QZCallBack<List<RecomPlayer>>? callBack) =>
        FriendEmailHandler.getMutualRecommonFriends().ReportTo(callBack);

    /// <summary>Recommends members of the player's team who aren't friends yet.</summary>
    public static void getGuildMemberRecommFriends(QZCallBack<List<RecomPlayer>>? callBack) =>
        FriendEmailHandler.getGuildMemberRecommFriends().ReportTo(callBack);

    /// <summary>Recommends the friend service's suggestions and members of the player's team, without duplicates.</summary>
    public static void getAllRecommedFriends(QZCallBack<List<RecomPlayer>>? callBack) =>
        FriendEmailHandler.getAllRecommedFriends().ReportTo(callBack);

    /// <summary>Fetches friends who aren't in a small team of this activity yet.</summary>
    public static void GetNotInTeamFriend(string activity_id, long end_time, QZCallBack<List<PlayerActivity>>? callback) =>
        Handler.GetNotInTeamFriend(activity_id, end_time).ReportTo(callback);

    /// <summary>Fetches the same players, marked as friends, for lists that also contain members of the team.</summary>
    public static void GetNotInTeamFriend(string activity_id, long end_time, QZCallBack<List<NotInTeamInfo>>? callback) =>
        Handler.GetNotInTeamFriendInfo(activity_id, end_time).ReportTo(callback);

    /// <summary>
    /// Fetches everyone who isn't in a small team of this activity yet: friends first, then the other members of the team.
    /// </summary>
    public static void GetAllNotInTeamList(string guild_id, string activity_id, long end_time, QZCallBack<List<NotInTeamInfo>>? callback) =>
        Handler.GetAllNotInTeamList(guild_id, activity_id, end_time).ReportTo(callback);
}
