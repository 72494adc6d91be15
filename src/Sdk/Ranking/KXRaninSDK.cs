using System.Threading.Tasks;
using Com.Calvaro.Rankinglist.R;
using Google.Protobuf.Collections;

namespace Tumbletray.Sdk;

/// <summary>
/// The client of the ranking service: leaderboards of players, and rooms in which they race. Each call returns at once and calls its
/// callback exactly once, on the main thread, with a success flag, a code, a text for the log and the result, which is null if the reply
/// has no data. Call <see cref="setMonBehaviour"/> and <see cref="Init"/> first.
/// <para>
/// If a required value is missing, nothing is sent, and the callback gets a code from 201 to 207. The code for a value differs between
/// calls, and callers rely on it.
/// </para>
/// </summary>
public sealed class KXRaninSDK
{
    /// <summary>"must not be empty", for the log.</summary>
    const string MustNotBeEmpty = "不能为空";

    static KXRWebRequestMgr Client => KXRWebRequestMgr.Instance;

    public static KXRaninSDK Instance => Host.Current.Service<KXRaninSDK>();

    public void Init(string bundleId, string userId, string user_geo)
    {
        Client.setBundleId(bundleId);
        Client.setUserId(userId);
        Client.setUserGeo(user_geo);
    }

    public void setBundleId(string bundleId) => Client.setBundleId(bundleId);

    public void setUserId(string userId) => Client.setUserId(userId);

    public void setUserGeo(string user_geo) => Client.setUserGeo(user_geo);

    /// <inheritdoc cref="KXRWebRequestMgr.setMonBehaviour"/>
    public void setMonBehaviour(Lifecycle? owner) => Client.setMonBehaviour(owner);

    /// <inheritdoc cref="KXRWebRequestMgr.isInLan"/>
    public void setInLan(bool inlan) => Client.setInLan(inlan);

    // Leaderboards

    /// <summary>Fetches a player's rank on several leaderboards.</summary>
    public void FetchUserRank(List<string>? ranking_ids, string? user_id, QZCallBack<List<KXUserRankInfo>>? callback) =>
        SendUnlessRefused(FindMissing(RequiredBundle, RequiredGeo, (user_id, 204, "user_id")), () => Client.Fetch("v1/r/rank",
            new UserRankReq
            {
                BundleId = Client.bundle_id, UserId = user_id, UserGeo = Client.userGeo,
                RankingId = { ranking_ids?.Select(id => id ?? "") ?? [] },
            },
            UserRankResp.Parser,
            reply => reply.List.Select(info => new KXUserRankInfo(info.RankingId, info.Rank, ToSigned(info.Scores), info.ExtendsInfo)).ToList()))
        .ReportTo(callback);

    /// <summary>Removes a player from a leaderboard.</summary>
    /// <param name="userid">Null or "" for the current player.</param>
    public void RemoveRankingUser(string? userid, string? ranking_id, QZCommonCallBack? callBack)
    {
        string user = UserIdOrOwn(userid);
        SendUnlessRefused(FindMissingForLeaderboard(ranking_id, user), () => Client.Send("v1/r/remove", new RankingRemoveReq
        {
            BundleId = Client.bundle_id, RankingId = ranking_id, UserId = user, UserGeo = Client.userGeo,
        })).ReportTo(callBack);
    }

    /// <summary>
    /// Fetches the positions from <paramref name="start"/> to <paramref name="end"/>, both included. They count from 0, the best player
    /// first.
    /// </summary>
    /// <param name="start">A negative number counts as 0.</param>
    /// <param name="end">A negative number stands for the end of the leaderboard.</param>
    public void FetchRanking(string? ranking_id, int start, int end, QZCallBack<List<KXRankingInfo>>? callback) =>
        SendUnlessRefused(FindMissing(RequiredBundle, RequiredGeo, (ranking_id, 204, "ranking_id")), () => Client.Fetch("v1/r/fetch",
            new FetchRankingReq
            {
                BundleId = Client.bundle_id, RankingId = ranking_id, UserGeo = Client.userGeo,
                Start = (uint)Math.Max(0, start), End = (uint)end,
            },
            FetchRankingResp.Parser,
            reply => ToRankingInfos(reply.UserInfos)))
        .ReportTo(callback);

    public void CommitRankingScore(string? ranking_id, List<int>? scores, string? extends_info, QZCommonCallBack? callBack) =>
        CommitRankingScore(userid: null, ranking_id, scores, extends_info, callBack);

    /// <summary>Sets a player's scores on a leaderboard, replacing the previous ones.</summary>
    /// <param name="userid">Null or "" for the current player.</param>
    /// <param name="extends_info">A text that other players receive along with the scores.</param>
    public void CommitRankingScore(string? userid, string? ranking_id, List<int>? scores, string? extends_info, QZCommonCallBack? callBack)
    {
        string user = UserIdOrOwn(userid);
        var refusal = FindMissingForLeaderboard(ranking_id, user);
        bool hasScores = scores is { Count: > 0 };
        if (refusal is null && !hasScores) refusal = new ServiceResult(false, 206, "scores" + MustNotBeEmpty);
        SendUnlessRefused(refusal, () => Client.Send("v1/r/commit", new RankingScoreCommitReq
        {
            BundleId = Client.bundle_id, RankingId = ranking_id, UserId = user, UserGeo = Client.userGeo,
            Score = { scores!.Select(score => (uint)score) }, ExtendsInfo = extends_info ?? "",
        })).ReportTo(callBack);
    }

    public void FetchTopHistory(string? ranking_id, QZCallBack<List<KXHistoryTopInfo>>? callBack) => FetchTopHistory(ranking_id, end_time: 0, callBack);

    /// <summary>
    /// Fetches the winners of the last twelve finished seasons or, if <paramref name="end_time"/> isn't 0, the best 1000 players of the
    /// season that ended then.
    /// </summary>
    /// <param name="end_time">The end of a season in Unix seconds, or 0 for the winners of the last seasons.</param>
    public void FetchTopHistory(string? ranking_id, ulong end_time, QZCallBack<List<KXHistoryTopInfo>>? callBack) =>
        SendUnlessRefused(FindMissing(RequiredBundle, (ranking_id, 202, "ranking_id"), RequiredGeo), () => Client.Fetch("v1/r/fetchTopHistory",
            new RankingHistoryTopReq { BundleId = Client.bundle_id, RankingId = ranking_id, Geo = Client.userGeo, EndTime = end_time },
            RankingHistoryTopResp.Parser,
            reply => reply.List.Select(season => new KXHistoryTopInfo((long)season.EndTime, ToRankingInfos(season.PlayerList))).ToList()))
        .ReportTo(callBack);

    // Rooms

    /// <summary>Fetches the number of rooms of an activity.</summary>
    public void FetchActivity(string? activity_id, QZCallBack<KXFetchActivityResp>? callBack) =>
        SendUnlessRefused(FindMissingForActivity(activity_id), () => Client.Fetch("v2/a/fetch",
            new FetchActivityReq { BundleId = Client.bundle_id, ActivityId = activity_id },
            FetchActivityResp.Parser,
            reply => new KXFetchActivityResp((int)reply.RoomNums, (int)reply.RoomWeight)))
        .ReportTo(callBack);

    /// <summary>
    /// Joins a room, or updates the player's entry in it. Without a room id, the service chooses a room. The callback gets the room id.
    /// </summary>
    /// <param name="user_id">Null or "" for the current player.</param>
    /// <param name="active">Ignored by the service, like <paramref name="weight"/>, <paramref name="score"/> and <paramref name="tag"/>.</param>
    /// <param name="end_time">The end of the activity, in Unix seconds.</param>
    /// <param name="extends_info">A text about the player that the others in the room receive.</param>
    /// <param name="progress">The player's score in the race.</param>
    public void JoinActivity(
        string? user_id, int active, string? activity_id, int weight, long end_time, string? extends_info, int progress, string? room_id,
        long score, string? tag, QZCallBack<string>? callBack)
    {
        string user = UserIdOrOwn(user_id);
        SendUnlessRefused(FindMissingForActivity(activity_id) ?? FindMissing((user, 205, "user_id")), () => Client.Fetch("v2/a/join",
            new JoinActivityReqV2
            {
                BundleId = Client.bundle_id, UserId = user, ActivityId = activity_id, Weight = (uint)weight, EndTime = (ulong)end_time,
                Active = (uint)active, ExtendsInfo = extends_info ?? "", Progress = (uint)progress, RoomId = room_id ?? "",
                Score = (ulong)score, Tag = tag ?? "",
            },
            JoinActivityResp.Parser,
            reply => reply.RoomId))
        .ReportTo(callBack);
    }

    public void JoinActivity(string? activity_id, long end_time, string? extends_info, int progress, string? room_id, QZCallBack<string>? callBack) =>
        JoinActivity(user_id: null, active: 0, activity_id, weight: 1, end_time, extends_info, progress, room_id, score: progress, tag: null, callBack);

    public void JoinActivity(
        string? activity_id, int weight, long end_time, string? extends_info, int progress, string? room_id, QZCallBack<string>? callBack) =>
        JoinActivity(user_id: null, active: 0, activity_id, weight, end_time, extends_info, progress, room_id, score: progress, tag: null, callBack);

    public void JoinActivity(
        int active, string? activity_id, int weight, long end_time, string? extends_info, int progress, string? room_id,
        QZCallBack<string>? callBack) =>
        JoinActivity(user_id: null, active, activity_id, weight, end_time, extends_info, progress, room_id, score: progress, tag: null, callBack);

    public void JoinActivity(
        string? user_id, string? activity_id, long end_time, string? extends_info, int progress, string? room_id, QZCallBack<string>? callBack) =>
        JoinActivity(user_id, active: 0, activity_id, weight: 1, end_time, extends_info, progress, room_id, score: progress, tag: null, callBack);

    /// <summary>Fetches all players in a room.</summary>
    public void FetchActivityRoom(string? activity_id, string? room_id, QZCallBack<List<KXActivtyRoomInfo>>? callBack) =>
        SendUnlessRefused(FindMissingForActivity(activity_id) ?? FindMissing((room_id, 207, "room_id")), () => Client.Fetch("v2/a/fetchRoom",
            new FetchActivityRoomReq { BundleId = Client.bundle_id, ActivityId = activity_id, RoomId = room_id },
            FetchActivityRoomResp.Parser,
            reply => reply.ActivityRoomInfo.Select(info => new KXActivtyRoomInfo(info.UserId, info.ExtendsInfo)).ToList()))
        .ReportTo(callBack);

    /// <summary>Fetches the three best players of each finished run of an activity.</summary>
    public void FetchActivityHistoryTop(string? activity_id, QZCallBack<List<KXHistoryRankingInfo>>? callBack) =>
        SendUnlessRefused(FindMissingForActivity(activity_id), () => Client.Fetch("v2/a/fetchTopHistory",
            new ActivityHistoryTopReq { BundleId = Client.bundle_id, ActivityId = activity_id },
            ActivityHistoryTopResp.Parser,
            reply => reply.List.Select(run => new KXHistoryRankingInfo((long)run.EndTime, [.. run.PlayerList])).ToList()))
        .ReportTo(callBack);

    // Required values

    static (string? Value, int Code, string Name) RequiredBundle => (Client.bundle_id, 201, "bundle_id");

    static (string? Value, int Code, string Name) RequiredGeo => (Client.userGeo, 203, "userGeo");

    static ServiceResult? FindMissingForLeaderboard(string? ranking_id, string user) =>
        FindMissing(RequiredBundle, RequiredGeo, (ranking_id, 204, "ranking_id"), (user, 205, "user_id"));

    static ServiceResult? FindMissingForActivity(string? activity_id) => FindMissing(RequiredBundle, (activity_id, 202, "activity_id"));

    /// <summary>Returns the refusal for the first missing value, or null if there is none.</summary>
    static ServiceResult? FindMissing(params ReadOnlySpan<(string? Value, int Code, string Name)> required)
    {
        foreach (var (value, code, name) in required)
            if (string.IsNullOrEmpty(value)) return new ServiceResult(false, code, name + MustNotBeEmpty);
        return null;
    }

    static Task<ServiceResult> SendUnlessRefused(ServiceResult? refusal, Func<Task<ServiceResult>> send) =>
        refusal is { } refused ? Task.FromResult(refused) : send();

    static Task<ServiceResult<T>> SendUnlessRefused<T>(ServiceResult? refusal, Func<Task<ServiceResult<T>>> send) =>
        refusal is { } refused ? Task.FromResult<ServiceResult<T>>(refused) : send();

    static string UserIdOrOwn(string? userid) => string.IsNullOrEmpty(userid) ? Client.userId : userid;

    static List<KXRankingInfo> ToRankingInfos(RepeatedField<RankInfo> rows) =>
        [.. rows.Select(row => new KXRankingInfo(row.UserId, ToSigned(row.Scores), row.ExtendsInfo))];

    /// <summary>The service sends scores as unsigned numbers; the game uses signed ones.</summary>
    static List<int> ToSigned(RepeatedField<uint> scores) => [.. scores.Select(score => (int)score)];
}
