using Com.Calvaro.Guild.P;

namespace Tumbletray.Sdk;

/// <summary>Friends, as the guild service knows these players.</summary>
public static partial class QZGuildAgent
{
    public static void getFriendList(QZCallBack<List<Player>>? callBack) => FriendEmailHandler.getFriendList().Tell(callBack);

    /// <summary>Looks for a player by the number on the service. Code 8201 says that it is a friend already.</summary>
    public static void searchFriendWithId(long id, QZCallBack<List<Player>>? callBack) =>
        FriendEmailHandler.searchFriendWithId(id).Tell(callBack);

    /// <inheritdoc cref="searchFriendWithId"/>
    public static void searchFriendWithUserId(string uid, QZCallBack<List<Player>>? callBack) =>
        FriendEmailHandler.searchFriendWithUserId(uid).Tell(callBack);

    public static void sendFriendApplyAdd(string to_id, QZCommonCallBack? callBack) =>
        FriendEmailHandler.sendFriendApplyAdd(to_id).Tell(callBack);

    /// <summary>Don't recommend this one again.</summary>
    public static void AddApplyIgnore(string to_id, QZCommonCallBack? callBack) => FriendEmailHandler.AddApplyIgnore(to_id).Tell(callBack);

    /// <summary>Who would like to be the player's friend.</summary>
    public static void getFriendApplyList(QZCallBack<List<PlayerApplyInfo>>? callBack) =>
        FriendEmailHandler.getFriendApplyList().Tell(callBack);

    /// <summary>Whom the player would like to be friends with.</summary>
    public static void getMeToFriendApplyList(QZCallBack<List<PlayerApplyInfo>>? callBack) =>
        FriendEmailHandler.getMeToFriendApplyList().Tell(callBack);

    /// <param name="handleType">1 accepts, 2 refuses all of them.</param>
    public static void FriendApplyHandle(List<long> applyIds, int handleType, QZCommonCallBack? callBack) =>
        QZFriendAgent.FriendApplyHandle(applyIds, handleType, callBack);

    public static void FriendDelete(string to_id, QZCommonCallBack? callBack) => FriendEmailHandler.FriendDelete(to_id).Tell(callBack);

    /// <summary>Players who know the player's friends.</summary>
    public static void getMutualRecommonFriends(QZCallBack<List<RecomPlayer>>? callBack) =>
        FriendEmailHandler.getMutualRecommonFriends().Tell(callBack);

    /// <summary>Players of the own team who aren't friends yet.</summary>
    public static void getGuildMemberRecommFriends(QZCallBack<List<RecomPlayer>>? callBack) =>
        FriendEmailHandler.getGuildMemberRecommFriends().Tell(callBack);

    /// <summary>Both.</summary>
    public static void getAllRecommedFriends(QZCallBack<List<RecomPlayer>>? callBack) =>
        FriendEmailHandler.getAllRecommedFriends().Tell(callBack);

    /// <summary>Friends who have no small team yet in this activity.</summary>
    public static void GetNotInTeamFriend(string activity_id, long end_time, QZCallBack<List<PlayerActivity>>? callback) =>
        Handler.GetNotInTeamFriend(activity_id, end_time).Tell(callback);

    /// <inheritdoc cref="GetNotInTeamFriend(string, long, QZCallBack{List{PlayerActivity}})"/>
    public static void GetNotInTeamFriend(string activity_id, long end_time, QZCallBack<List<NotInTeamInfo>>? callback) =>
        Handler.GetNotInTeamFriendInfo(activity_id, end_time).Tell(callback);

    /// <summary>Friends first, then the members of a guild who aren't among them.</summary>
    public static void GetAllNotInTeamList(string guild_id, string activity_id, long end_time, QZCallBack<List<NotInTeamInfo>>? callback) =>
        Handler.GetAllNotInTeamList(guild_id, activity_id, end_time).Tell(callback);
}
