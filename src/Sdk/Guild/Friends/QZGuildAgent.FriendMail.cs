using System.Threading.Tasks;

namespace Tumbletray.Sdk;

/// <summary>A message from a friend. An invitation to a small team has the content of a <see cref="QZTeamMessage"/>.</summary>
public sealed record FdMsgInfo(long Id, string Content);

/// <summary>A public message for all players.</summary>
public sealed record SquareMsg(long Id, string Content);

/// <summary>
/// Messages between friends and public messages. The friend service supports neither yet, so sending, fetching and handling them always
/// fails. Small teams are groups of players who play an event together.
/// </summary>
public static partial class QZGuildAgent
{
    /// <summary>The type of a message that invites a friend to a small team.</summary>
    const int TeamInvitation = 1;

    static readonly ServiceResult notSupported = new(false, Reply.NotFound, "The friend service carries no mail.");

    public static void FriendMsgSend(List<string> to_ids, string content, int msg_type, QZCommonCallBack? callBack) =>
        Fail(callBack, nameof(FriendMsgSend));

    // Unlike Fail, this has the same result whether or not a player is logged in.
    public static void FriendMsgHandle(List<long> msg_ids, int status, QZCommonCallBack? callBack) => Task.FromResult(notSupported).ReportTo(callBack);

    public static void GetFriendToMeMsgList(int msgType, QZCallBack<List<FdMsgInfo>>? callBack) => Fail(callBack, nameof(GetFriendToMeMsgList));

    public static void GetMeToFriendMsgList(int msgType, QZCallBack<List<FdMsgInfo>>? callBack) => Fail(callBack, nameof(GetMeToFriendMsgList));

    public static void GetInvitingTeamToFriendList(QZCallBack<List<FdMsgInfo>>? callBack) => GetFriendToMeMsgList(TeamInvitation, callBack);

    /// <summary>Invites friends to a small team.</summary>
    /// <param name="teamcount">The number of places in the small team.</param>
    /// <param name="end_time">The end of the activity, in Unix seconds.</param>
    public static void InvitingTeamToAllFriend(
        List<string>? to_ids, int teamcount, string? activityid, long end_time, string? teamid, string extinfo, QZCommonCallBack? callBack)
    {
        if (CheckInvitation(to_ids, teamcount, activityid, teamid) is { } refusal)
        {
            Task.FromResult(refusal).ReportTo(callBack);
            return;
        }
        var invitation = new QZTeamMessage(QZTeamMessage.ToFriends, teamcount, activityid!, end_time, teamid!, Handler.userId, extinfo);
        FriendMsgSend(to_ids!, invitation.content, TeamInvitation, callBack);
    }

    /// <summary>Returns a refusal if something is missing, otherwise null. The code says what is missing.</summary>
    static ServiceResult? CheckInvitation(List<string>? to_ids, int teamcount, string? activityid, string? teamid)
    {
        if (to_ids is null or []) return new(false, 103, "to_ids is null!");
        if (teamcount < 1) return new(false, 105, "teamcount is null!");
        if (string.IsNullOrEmpty(activityid)) return new(false, 104, "activity_id is null!");
        if (string.IsNullOrEmpty(teamid)) return new(false, 109, "teamid is null!");
        return FriendEmailHandler.RequireUser("InvitingTeamToFriend");
    }

    public static void InvitingTeamToOneFriend(
        string to_id, int teamcount, string activityid, long end_time, string teamid, string extinfo, QZCommonCallBack? callBack) =>
        InvitingTeamToAllFriend([to_id], teamcount, activityid, end_time, teamid, extinfo, callBack);

    /// <summary>Accepts a friend's invitation to a small team.</summary>
    public static void JoinTeamActivity(FdMsgInfo msgInfo, string join_uid, QZCommonCallBack? callback) =>
        Handler.JoinTeamActivity(msgInfo, join_uid).ReportTo(callback);

    public static void SquareMsgSend(string content, long expire_time, QZCommonCallBack? callBack) => Fail(callBack);

    public static void SquareMsgHandle(long msg_id, int status, string content, QZCommonCallBack? callBack) => Fail(callBack);

    public static void SquareAllMsgList(QZCallBack<List<SquareMsg>>? callBack) => Fail(callBack);

    public static void SquareSelfMsgList(QZCallBack<List<SquareMsg>>? callBack) => Fail(callBack);

    public static void SquareFriendMsgList(QZCallBack<List<SquareMsg>>? callBack) => Fail(callBack);

    static void Fail(QZCommonCallBack? callBack, string? operation = null) =>
        Task.FromResult(FriendEmailHandler.RequireUser(operation) ?? notSupported).ReportTo(callBack);

    static void Fail<T>(QZCallBack<List<T>>? callBack, string? operation = null)
    {
        var (isSucess, code, msg) = FriendEmailHandler.RequireUser(operation) ?? notSupported;
        Task.FromResult(new ServiceResult<List<T>>(isSucess, code, msg, [])).ReportTo(callBack);
    }
}
