using System.Threading.Tasks;
using Com.Calvaro.Friend.P;
using Google.Protobuf;

namespace Tumbletray.Sdk;

/// <summary>A friend request.</summary>
/// <param name="Fid">The id of the player who asks.</param>
/// <param name="Tid">The id of the player who is asked.</param>
/// <param name="Ctime">When the request was sent, in Unix milliseconds.</param>
public sealed record FdApplyInfo(long Id, string Fid, string Tid, long Ctime);

/// <summary>
/// The client of the friend service: friends, friend requests and recommendations. Each call returns at once and calls its callback exactly
/// once, on the main thread, with a success flag, a code, a text for the log and the requested list. Call <see cref="init"/> first.
/// </summary>
public static class QZFriendAgent
{
    // Requests, with the texts that the log gets after a success and after a failure. "失败" means "failed".

    static readonly GuildAction<UserFriendResp> USER_FRIEND = new("v1/user/friend", "UserFriendList http sucess", "获取用户好友列表失败 ");
    static readonly GuildAction<UserListResp> USER_LIST = new("v1/user/list", "UserList http sucess", "获取推荐好友列表失败 ");
    static readonly GuildAction APPLY_ADD = new("v1/friend/apply/add", "FriendApplyAdd http sucess", "申请添加好友请求失败 ");
    static readonly GuildAction<FriendApplyListResp> APPLY_LIST =
        new("v1/friend/apply/list", "FriendApplyList http sucess", "获取申请好友列表请求失败 ");
    static readonly GuildAction APPLY_HANDLE = new("v1/friend/apply/handle", "FriendApplyHandle http sucess", "处理好友申请请求失败 ");
    static readonly GuildAction APPLY_IGNORE = new("v1/apply/ignore/add", "AddApplyIgnore http sucess", "忽略推荐好友接口请求失败 ");
    static readonly GuildAction<ApplyIgnoreListResp> IGNORE_LIST =
        new("v1/apply/ignore/list", "ApplyIgnoreList http sucess", "获取推荐忽略列表失败 ");
    static readonly GuildAction FRIEND_DELETE = new("v1/friend/delete", "FriendDelete http sucess", "删除好友接口请求失败 ");

    static QZFriendWebRequestMgr Client => QZFriendWebRequestMgr.Instance;

    /// <param name="owner">The owner of all requests, see <see cref="setMonBehaviour"/>.</param>
    public static void init(Lifecycle? owner, string bundleId)
    {
        setMonBehaviour(owner);
        setBundleId(bundleId);
    }

    /// <summary>Sets the owner of all requests. Requests fail once their owner is destroyed.</summary>
    public static void setMonBehaviour(Lifecycle? owner) => Client.Owner = owner;

    public static void setBundleId(string bundleId) => Client.bundle_id = bundleId;

    // The pairs at the end of each call are values that mustn't be empty, with their names for the log.

    public static void getFriendList(string? userId, QZCallBack<List<string>>? callback) => Client.Fetch(USER_FRIEND,
        () => new UserFriendReq { Uid = userId, AppKey = Client.bundle_id },
        reply => reply.UidList.ToList(), (userId, "userId")).ReportTo(callback);

    /// <summary>Fetches users who aren't friends yet, with the number of friends they share with this user.</summary>
    public static void getRecommondedFriends(string? userId, QZCallBack<List<UserListInfo>>? callback) => Client.Fetch(USER_LIST,
        () => new UserListReq { Uid = userId, AppKey = Client.bundle_id },
        reply => reply.List.ToList(), (userId, "userId")).ReportTo(callback);

    public static void sendFriendApplyAdd(string? fromId, string? toId, QZCommonCallBack? callback) => Client.Send(APPLY_ADD,
        () => new FriendApplyAddReq { FromId = fromId, ToId = toId, AppKey = Client.bundle_id },
        (fromId, "from_id"), (toId, "to_id")).ReportTo(callback);

    /// <summary>Fetches the friend requests that this user has sent.</summary>
    public static void getMeToFriendApplyList(string? userId, QZCallBack<List<FdApplyInfo>>? callback) => FetchFriendRequests(from: userId, to: "", callback);

    /// <summary>Fetches the friend requests that this user has received.</summary>
    public static void getFriendApplyList(string? userId, QZCallBack<List<FdApplyInfo>>? callback) => FetchFriendRequests(from: "", to: userId, callback);

    /// <summary>Fetches friend requests by their sender or by their recipient. The other id is empty.</summary>
    static void FetchFriendRequests(string? from, string? to, QZCallBack<List<FdApplyInfo>>? callback) => Client.Fetch(APPLY_LIST,
        () => new FriendApplyListReq { FromId = from ?? "", ToId = to ?? "", AppKey = Client.bundle_id },
        reply => reply.List.Select(ToApplyInfo).ToList()).ReportTo(callback);

    static FdApplyInfo ToApplyInfo(ApplyInfo friendRequest) =>
        new(friendRequest.Id, friendRequest.FromId, friendRequest.ToId, friendRequest.CreateTime);

    /// <param name="handleType">1 accepts all of these requests, 2 refuses them.</param>
    public static void FriendApplyHandle(List<long>? applyIds, int handleType, QZCommonCallBack? callback) => Client.Send(APPLY_HANDLE,
        () => new FriendApplyHandleReq { Ids = { applyIds! }, HandleType = handleType, AppKey = Client.bundle_id },
        // A missing or empty list becomes an empty text, for which the client refuses the request.
        (string.Join(',', applyIds ?? []), "applyIds")).ReportTo(callback);

    public static void FriendDelete(string? fromId, string? toId, QZCommonCallBack? callback) => Client.Send(FRIEND_DELETE,
        () => new FriendDeleteReq { FromId = fromId, ToId = toId, AppKey = Client.bundle_id },
        (fromId, "from_id"), (toId, "to_id")).ReportTo(callback);

    /// <summary>Stops recommending <paramref name="toId"/> to <paramref name="fromId"/>.</summary>
    public static void AddApplyIgnore(string? fromId, string? toId, QZCommonCallBack? callback) => Client.Send(APPLY_IGNORE,
        () => new ApplyIgnoreAddReq { FromId = fromId, ToId = toId, AppKey = Client.bundle_id },
        (fromId, "from_id"), (toId, "to_id")).ReportTo(callback);

    public static void ApplyIgnoreList(string? userId, QZCallBack<List<string>>? callback) => Client.Fetch(IGNORE_LIST,
        () => new ApplyIgnoreListReq { FromId = userId, AppKey = Client.bundle_id },
        reply => reply.UidList.ToList(), (userId, "userId")).ReportTo(callback);
}

/// <summary>The settings of the friend client, and the methods that send its requests.</summary>
public sealed class QZFriendWebRequestMgr
{
    const int ArgumentMissing = 103;

    public static QZFriendWebRequestMgr Instance => Host.Current.Service<QZFriendWebRequestMgr>();

    /// <summary>The address of the friend service, ending with a slash.</summary>
    public string FRIEND { get; set; } = "";

    /// <summary>The game's application key on the service.</summary>
    public string bundle_id { get; internal set; } = "";

    /// <summary>The owner of all requests.</summary>
    internal Lifecycle? Owner { get; set; }

    /// <summary>The result is an empty list if the request fails. It is null only if the request was refused before it was sent.</summary>
    /// <param name="request">Creates the message. Called only if no required value is missing, because messages can't contain null.</param>
    internal async Task<ServiceResult<List<T>>> Fetch<TReply, T>(
        GuildAction<TReply> action, Func<IMessage> request, Func<TReply, List<T>> read, params (string? Value, string Name)[] required)
        where TReply : IMessage<TReply>, new()
    {
        if (CheckRequest(required) is { } refusal) return refusal;
        var (result, body) = await Post(action, request());
        try
        {
            return new(result.IsSuccess, result.Code, result.Message, body.Length > 0 ? read(action.Parser.ParseFrom(body)) : []);
        }
        catch (InvalidProtocolBufferException)
        {
            return new(false, ServiceResults.ClientError, action.FailureText, []);
        }
    }

    internal async Task<ServiceResult> Send(GuildAction action, Func<IMessage> request, params (string? Value, string Name)[] required) =>
        CheckRequest(required) ?? (await Post(action, request())).Result;

    /// <summary>Returns a refusal if the request has no owner or a value is empty, otherwise null.</summary>
    ServiceResult? CheckRequest((string? Value, string Name)[] required)
    {
        if (Owner is not { IsDestroyed: false }) return new ServiceResult(false, Reply.OwnerDestroyed, "The request has no owner");
        foreach (var (value, name) in required.Append((bundle_id, "bundle_id")))
            if (string.IsNullOrEmpty(value)) return new ServiceResult(false, ArgumentMissing, $"Failed, {name} is null!");
        return null;
    }

    async Task<(ServiceResult Result, byte[] Body)> Post(GuildAction action, IMessage request)
    {
        var reply = await Host.Current.Service<ServiceHttp>().Post(Owner, Envelope.FriendPrefix, FRIEND + action.Path, bundle_id, request.ToByteArray());
        if (reply.Body is null) return (new(false, reply.Code, action.FailureText), []);
        return (new(true, reply.Code, action.SuccessText!), reply.Body);
    }
}
