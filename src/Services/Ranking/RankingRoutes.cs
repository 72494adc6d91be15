/*
 * Connects the ranking paths with methods of the backend's leaderboards and rooms, which must
 * exist by then because each handler is bound to its object here.
 */
using Com.Calvaro.Rankinglist.R;

namespace Tumbletray.Services;

/// <summary>Registers the requests of the ranking service: player leaderboards and race rooms.</summary>
static class RankingRoutes
{
    public static void AddRoutes(Routes routes, Backend backend)
    {
        var leaderboards = backend.PlayerLeaderboards;
        routes.Add<RankingScoreCommitReq>("/v1/r/commit", leaderboards.Commit);
        routes.Add<RankingRemoveReq>("/v1/r/remove", leaderboards.Remove);
        routes.Add<FetchRankingReq>("/v1/r/fetch", leaderboards.Fetch);
        // Ranks count from 1 here, so a player without a row gets 0.
        routes.Add<UserRankReq>("/v1/r/rank", leaderboards.FetchRank);
        routes.Add<RankingHistoryTopReq>("/v1/r/fetchTopHistory", leaderboards.FetchHistory);

        var rooms = backend.Rooms;
        // Join returns the room id that Fetch needs; Fetch refuses unknown ones with NotFound.
        routes.Add<JoinActivityReqV2>("/v2/a/join", rooms.Join);
        routes.Add<FetchActivityRoomReq>("/v2/a/fetchRoom", rooms.Fetch);
        routes.Add<FetchActivityReq>("/v2/a/fetch", rooms.GetRoomCount);
        routes.Add<ActivityHistoryTopReq>("/v2/a/fetchTopHistory", rooms.FetchHistory);
    }
}
