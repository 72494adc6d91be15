using System.Threading.Tasks;

namespace Tumbletray.Sdk;

/// <summary>A message from a friend; an invitation into a small team has the content of a <see cref="QZTeamMessage"/>.</summary>
public sealed record FdMsgInfo(long Id, string Content);

/// <summary>A message that all players see.</summary>
public sealed record SquareMsg(long Id, string Content);

/// <summary>Mail between friends and messages to all. The friend service carries neither yet: each call answers that it failed.</summary>
public static partial class QZGuildAgent
{
    static readonly Answer noMail = new(false, 404, "The friend service carries no mail.");

    public static void FriendMsgSend(List<string> to_ids, string content, int msg_type, QZCommonCallBack? callBack) => Fail(callBack);

    public static void FriendMsgHandle(List<long> msg_ids, int status, QZCommonCallBack? callBack) => Fail(callBack);

    public static void GetFriendToMeMsgList(int msgType, QZCallBack<List<FdMsgInfo>>? callBack) => Fail(callBack);

    public static void GetMeToFriendMsgList(int msgType, QZCallBack<List<FdMsgInfo>>? callBack) => Fail(callBack);

    public static void GetInvitingTeamToFriendList(QZCallBack<List<FdMsgInfo>>? callBack) => GetFriendToMeMsgList(1, callBack);

    public static void InvitingTeamToAllFriend(List<string> to_ids, int teamcount, string activityid, long end_time, string teamid, string extinfo, QZCommonCallBack? callBack) =>
        FriendMsgSend(to_ids, new QZTeamMessage(3, teamcount, activityid, end_time, teamid, Handler.userId, extinfo).content, 1, callBack);

    public static void InvitingTeamToOneFriend(string to_id, int teamcount, string activityid, long end_time, string teamid, string extinfo, QZCommonCallBack? callBack) =>
        InvitingTeamToAllFriend([to_id], teamcount, activityid, end_time, teamid, extinfo, callBack);

    /// <summary>Takes up a friend's invitation.</summary>
    public static void JoinTeamActivity(FdMsgInfo msgInfo, string join_uid, QZCommonCallBack? callback) => Handler.JoinTeamActivity(msgInfo, join_uid).Tell(callback);

    public static void SquareMsgSend(string content, long expire_time, QZCommonCallBack? callBack) => Fail(callBack);

    public static void SquareMsgHandle(long msg_id, int status, string content, QZCommonCallBack? callBack) => Fail(callBack);

    public static void SquareAllMsgList(QZCallBack<List<SquareMsg>>? callBack) => Fail(callBack);

    public static void SquareSelfMsgList(QZCallBack<List<SquareMsg>>? callBack) => Fail(callBack);

    public static void SquareFriendMsgList(QZCallBack<List<SquareMsg>>? callBack) => Fail(callBack);

    static void Fail(QZCommonCallBack? callBack) => Task.FromResult(noMail).Tell(callBack);

    static void Fail<T>(QZCallBack<List<T>>? callBack) => Task.FromResult<Answer<List<T>>>(noMail).Tell(callBack);
}
