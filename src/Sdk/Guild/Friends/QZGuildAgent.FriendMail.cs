using System.Threading.Tasks;

namespace Tumbletray.Sdk;

/// <summary>A message from a friend. An invitation to a squad has the content of a <see cref="QZTeamMessage"/>.</summary>
public sealed record FdMsgInfo(long Id, string Content);

/// <summary>A public message for all players.</summary>
public sealed record SquareMsg(long Id, string Content);

/// <summary>
/// Messages between friends and public messages. The friend service supports neither yet, so sending, fetching and handling them always
/// fails. Squads are groups of players who play an event together.
/// </summary>
public static partial class QZGuildAgent
{
    /// <summary>The type of a message that invites a friend to a squad.</summary>
    const int TeamInvitation = 1;

    static readonly ServiceResult notSupported = new(false, Reply.NotFound, "The friend service carries no mail.");

    public static void FriendMsgSend(List<string> toIds, string content, int messageType, QZCommonCallBack? callback) =>
        Fail(callback, nameof(FriendMsgSend));

    // Unlike Fail, this has the same result whether or not a player is logged in.
    public static void FriendMsgHandle(List<long> messageIds, int status, QZCommonCallBack? callback) => Task.FromResult(notSupported).ReportTo(callback);

    public static void GetFriendToMeMsgList(int msgType, QZCallBack<List<FdMsgInfo>>? callback) => Fail(callback, nameof(GetFriendToMeMsgList));

    public static void GetMeToFriendMsgList(int msgType, QZCallBack<List<FdMsgInfo>>? callback) => Fail(callback, nameof(GetMeToFriendMsgList));

    public static void GetInvitingTeamToFriendList(QZCallBack<List<FdMsgInfo>>? callback) => GetFriendToMeMsgList(TeamInvitation, callback);

    /// <summary>Invites friends to a squad.</summary>
    /// <param name="teamCount">The number of places in the squad.</param>
    /// <param name="endTime">The end of the activity, in Unix seconds.</param>
    public static void InvitingTeamToAllFriend(
        List<string>? toIds, int teamCount, string? activityId, long endTime, string? teamId, string extension, QZCommonCallBack? callback)
    {
        if (CheckInvitation(toIds, teamCount, activityId, teamId) is { } refusal)
        {
            Task.FromResult(refusal).ReportTo(callback);
            return;
        }
        var invitation = new QZTeamMessage(QZTeamMessage.ToFriends, teamCount, activityId!, endTime, teamId!, Handler.userId, extension);
        FriendMsgSend(toIds!, invitation.content, TeamInvitation, callback);
    }

    /// <summary>Returns a refusal if something is missing, otherwise null. The code says what is missing.</summary>
    static ServiceResult? CheckInvitation(List<string>? toIds, int teamCount, string? activityId, string? teamId)
    {
        if (toIds is null or []) return new(false, 103, "to_ids is null!");
        if (teamCount < 1) return new(false, 105, "teamcount is null!");
        if (string.IsNullOrEmpty(activityId)) return new(false, 104, "activity_id is null!");
        if (string.IsNullOrEmpty(teamId)) return new(false, 109, "teamid is null!");
        return FriendEmailHandler.RequireUser("InvitingTeamToFriend");
    }

    public static void InvitingTeamToOneFriend(
        string toId, int teamCount, string activityId, long endTime, string teamId, string extension, QZCommonCallBack? callback) =>
        InvitingTeamToAllFriend([toId], teamCount, activityId, endTime, teamId, extension, callback);

    /// <summary>Accepts a friend's invitation to a squad.</summary>
    public static void JoinTeamActivity(FdMsgInfo msgInfo, string joinedUserId, QZCommonCallBack? callback) =>
        Handler.JoinTeamActivity(msgInfo, joinedUserId).ReportTo(callback);

    public static void SquareMsgSend(string content, long expireTime, QZCommonCallBack? callback) => Fail(callback);

    public static void SquareMsgHandle(long messageId, int status, string content, QZCommonCallBack? callback) => Fail(callback);

    public static void SquareAllMsgList(QZCallBack<List<SquareMsg>>? callback) => Fail(callback);

    public static void SquareSelfMsgList(QZCallBack<List<SquareMsg>>? callback) => Fail(callback);

    public static void SquareFriendMsgList(QZCallBack<List<SquareMsg>>? callback) => Fail(callback);

    static void Fail(QZCommonCallBack? callback, string? operation = null) =>
        Task.FromResult(FriendEmailHandler.RequireUser(operation) ?? notSupported).ReportTo(callback);

    static void Fail<T>(QZCallBack<List<T>>? callback, string? operation = null)
    {
        var (isSuccess, code, msg) = FriendEmailHandler.RequireUser(operation) ?? notSupported;
        Task.FromResult(new ServiceResult<List<T>>(isSuccess, code, msg, [])).ReportTo(callback);
    }
}
