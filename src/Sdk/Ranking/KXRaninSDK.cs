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

    public void Init(string bundleId, string userId, string userGeo)
    {
        Client.setBundleId(bundleId);
        Client.setUserId(userId);
        Client.setUserGeo(userGeo);
    }

    public void setBundleId(string bundleId) => Client.setBundleId(bundleId);

    public void setUserId(string userId) => Client.setUserId(userId);

    public void setUserGeo(string userGeo) => Client.setUserGeo(userGeo);

    /// <inheritdoc cref="KXRWebRequestMgr.setMonBehaviour"/>
    public void setMonBehaviour(Lifecycle? owner) => Client.setMonBehaviour(owner);

    /// <inheritdoc cref="KXRWebRequestMgr.isInLan"/>
    public void setInLan(bool isInLan) => Client.setInLan(isInLan);

    // Leaderboards

    /// <summary>Fetches a player's rank on several leaderboards.</summary>
    public void FetchUserRank(List<string>? rankingIds, string? userId, QZCallBack<List<KXUserRankInfo>>? callback) =>
        SendUnlessRefused(FindMissing(RequiredBundle, RequiredGeo, (userId, 204, "user_id")), () => Client.Fetch("v1/r/rank",
            new UserRankReq
            {
                BundleId = Client.bundle_id, UserId = userId, UserGeo = Client.userGeo,
                RankingId = { rankingIds?.Select(id => id ?? "") ?? [] },
            },
            UserRankResp.Parser,
            reply => reply.List.Select(info => new KXUserRankInfo(info.RankingId, info.Rank, ToSigned(info.Scores), info.ExtendsInfo)).ToList()))
        .ReportTo(callback);

    /// <summary>Removes a player from a leaderboard.</summary>
    /// <param name="userId">Null or "" for the current player.</param>
    public void RemoveRankingUser(string? userId, string? rankingId, QZCommonCallBack? callback)
    {
        string user = UserIdOrOwn(userId);
        SendUnlessRefused(FindMissingForLeaderboard(rankingId, user), () => Client.Send("v1/r/remove", new RankingRemoveReq
        {
            BundleId = Client.bundle_id, RankingId = rankingId, UserId = user, UserGeo = Client.userGeo,
        })).ReportTo(callback);
    }

    /// <summary>
    /// Fetches the positions from <paramref name="start"/> to <paramref name="end"/>, both included. They count from 0, the best player
    /// first.
    /// </summary>
    /// <param name="start">A negative number counts as 0.</param>
    /// <param name="end">A negative number stands for the end of the leaderboard.</param>
    public void FetchRanking(string? rankingId, int start, int end, QZCallBack<List<KXRankingInfo>>? callback) =>
        SendUnlessRefused(FindMissing(RequiredBundle, RequiredGeo, (rankingId, 204, "ranking_id")), () => Client.Fetch("v1/r/fetch",
            new FetchRankingReq
            {
                BundleId = Client.bundle_id, RankingId = rankingId, UserGeo = Client.userGeo,
                Start = (uint)Math.Max(0, start), End = (uint)end,
            },
            FetchRankingResp.Parser,
            reply => ToRankingInfos(reply.UserInfos)))
        .ReportTo(callback);

    public void CommitRankingScore(string? rankingId, List<int>? scores, string? extension, QZCommonCallBack? callback) =>
        CommitRankingScore(userId: null, rankingId, scores, extension, callback);

    /// <summary>Sets a player's scores on a leaderboard, replacing the previous ones.</summary>
    /// <param name="userId">Null or "" for the current player.</param>
    /// <param name="extension">A text that other players receive along with the scores.</param>
    public void CommitRankingScore(string? userId, string? rankingId, List<int>? scores, string? extension, QZCommonCallBack? callback)
    {
        string user = UserIdOrOwn(userId);
        var refusal = FindMissingForLeaderboard(rankingId, user);
        bool hasScores = scores is { Count: > 0 };
        if (refusal is null && !hasScores) refusal = new ServiceResult(false, 206, "scores" + MustNotBeEmpty);
        SendUnlessRefused(refusal, () => Client.Send("v1/r/commit", new RankingScoreCommitReq
        {
            BundleId = Client.bundle_id, RankingId = rankingId, UserId = user, UserGeo = Client.userGeo,
            Score = { scores!.Select(score => (uint)score) }, ExtendsInfo = extension ?? "",
        })).ReportTo(callback);
    }

    public void FetchTopHistory(string? rankingId, QZCallBack<List<KXHistoryTopInfo>>? callback) => FetchTopHistory(rankingId, endTime: 0, callback);

    /// <summary>
    /// Fetches the winners of the last twelve finished seasons or, if <paramref name="endTime"/> isn't 0, the best 1000 players of the
    /// season that ended then.
    /// </summary>
    /// <param name="endTime">The end of a season in Unix seconds, or 0 for the winners of the last seasons.</param>
    public void FetchTopHistory(string? rankingId, ulong endTime, QZCallBack<List<KXHistoryTopInfo>>? callback) =>
        SendUnlessRefused(FindMissing(RequiredBundle, (rankingId, 202, "ranking_id"), RequiredGeo), () => Client.Fetch("v1/r/fetchTopHistory",
            new RankingHistoryTopReq { BundleId = Client.bundle_id, RankingId = rankingId, Geo = Client.userGeo, EndTime = endTime },
            RankingHistoryTopResp.Parser,
            reply => reply.List.Select(season => new KXHistoryTopInfo((long)season.EndTime, ToRankingInfos(season.PlayerList))).ToList()))
        .ReportTo(callback);

    // Rooms

    /// <summary>Fetches the number of rooms of an activity.</summary>
    public void FetchActivity(string? activityId, QZCallBack<KXFetchActivityResp>? callback) =>
        SendUnlessRefused(FindMissingForActivity(activityId), () => Client.Fetch("v2/a/fetch",
            new FetchActivityReq { BundleId = Client.bundle_id, ActivityId = activityId },
            FetchActivityResp.Parser,
            reply => new KXFetchActivityResp((int)reply.RoomNums, (int)reply.RoomWeight)))
        .ReportTo(callback);

    /// <summary>
    /// Joins a room, or updates the player's entry in it. Without a room id, the service chooses a room. The callback gets the room id.
    /// </summary>
    /// <param name="userId">Null or "" for the current player.</param>
    /// <param name="active">Ignored by the service, like <paramref name="weight"/>, <paramref name="score"/> and <paramref name="tag"/>.</param>
    /// <param name="endTime">The end of the activity, in Unix seconds.</param>
    /// <param name="extension">A text about the player that the others in the room receive.</param>
    /// <param name="progress">The player's score in the race.</param>
    public void JoinActivity(
        string? userId, int active, string? activityId, int weight, long endTime, string? extension, int progress, string? roomId,
        long score, string? tag, QZCallBack<string>? callback)
    {
        string user = UserIdOrOwn(userId);
        SendUnlessRefused(FindMissingForActivity(activityId) ?? FindMissing((user, 205, "user_id")), () => Client.Fetch("v2/a/join",
            new JoinActivityReqV2
            {
                BundleId = Client.bundle_id, UserId = user, ActivityId = activityId, Weight = (uint)weight, EndTime = (ulong)endTime,
                Active = (uint)active, ExtendsInfo = extension ?? "", Progress = (uint)progress, RoomId = roomId ?? "",
                Score = (ulong)score, Tag = tag ?? "",
            },
            JoinActivityResp.Parser,
            reply => reply.RoomId))
        .ReportTo(callback);
    }

    public void JoinActivity(string? activityId, long endTime, string? extension, int progress, string? roomId, QZCallBack<string>? callback) =>
        JoinActivity(userId: null, active: 0, activityId, weight: 1, endTime, extension, progress, roomId, score: progress, tag: null, callback);

    public void JoinActivity(
        string? activityId, int weight, long endTime, string? extension, int progress, string? roomId, QZCallBack<string>? callback) =>
        JoinActivity(userId: null, active: 0, activityId, weight, endTime, extension, progress, roomId, score: progress, tag: null, callback);

    public void JoinActivity(
        int active, string? activityId, int weight, long endTime, string? extension, int progress, string? roomId,
        QZCallBack<string>? callback) =>
        JoinActivity(userId: null, active, activityId, weight, endTime, extension, progress, roomId, score: progress, tag: null, callback);

    public void JoinActivity(
        string? userId, string? activityId, long endTime, string? extension, int progress, string? roomId, QZCallBack<string>? callback) =>
        JoinActivity(userId, active: 0, activityId, weight: 1, endTime, extension, progress, roomId, score: progress, tag: null, callback);

    /// <summary>Fetches all players in a room.</summary>
    public void FetchActivityRoom(string? activityId, string? roomId, QZCallBack<List<KXActivtyRoomInfo>>? callback) =>
        SendUnlessRefused(FindMissingForActivity(activityId) ?? FindMissing((roomId, 207, "room_id")), () => Client.Fetch("v2/a/fetchRoom",
            new FetchActivityRoomReq { BundleId = Client.bundle_id, ActivityId = activityId, RoomId = roomId },
            FetchActivityRoomResp.Parser,
            reply => reply.ActivityRoomInfo.Select(info => new KXActivtyRoomInfo(info.UserId, info.ExtendsInfo)).ToList()))
        .ReportTo(callback);

    /// <summary>Fetches the three best players of each finished run of an activity.</summary>
    public void FetchActivityHistoryTop(string? activityId, QZCallBack<List<KXHistoryRankingInfo>>? callback) =>
        SendUnlessRefused(FindMissingForActivity(activityId), () => Client.Fetch("v2/a/fetchTopHistory",
            new ActivityHistoryTopReq { BundleId = Client.bundle_id, ActivityId = activityId },
            ActivityHistoryTopResp.Parser,
            reply => reply.List.Select(run => new KXHistoryRankingInfo((long)run.EndTime, [.. run.PlayerList])).ToList()))
        .ReportTo(callback);

    // Required values

    static (string? Value, int Code, string Name) RequiredBundle => (Client.bundle_id, 201, "bundle_id");

    static (string? Value, int Code, string Name) RequiredGeo => (Client.userGeo, 203, "userGeo");

    static ServiceResult? FindMissingForLeaderboard(string? rankingId, string userId) =>
        FindMissing(RequiredBundle, RequiredGeo, (rankingId, 204, "ranking_id"), (userId, 205, "user_id"));

    static ServiceResult? FindMissingForActivity(string? activityId) => FindMissing(RequiredBundle, (activityId, 202, "activity_id"));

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

    static string UserIdOrOwn(string? userId) => string.IsNullOrEmpty(userId) ? Client.userId : userId;

    static List<KXRankingInfo> ToRankingInfos(RepeatedField<RankInfo> rows) =>
        [.. rows.Select(row => new KXRankingInfo(row.UserId, ToSigned(row.Scores), row.ExtendsInfo))];

    /// <summary>The service sends scores as unsigned numbers; the game uses signed ones.</summary>
    static List<int> ToSigned(RepeatedField<uint> scores) => [.. scores.Select(score => (int)score)];
}
