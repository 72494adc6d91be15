/*
 * Connects each path of the ranking service with a method of the town's leaderboards or rooms; the
 * type argument is the message that the method receives, so the two must change together.
 */
using Com.Calvaro.Rankinglist.R;

namespace Tumbletray.Services;

/// <summary>Registers the requests of the ranking service: player leaderboards and race rooms.</summary>
static class RankingDesk
{
    public static void Open(Routes routes, Town town)
    {
        // The handlers below stay bound to these two objects, even if the town gets others later.
        var (boards, rooms) = (town.Boards, town.Rooms);

        routes.Add<RankingScoreCommitReq>("/v1/r/commit", boards.Commit);
        routes.Add<RankingRemoveReq>("/v1/r/remove", boards.Remove);
        routes.Add<FetchRankingReq>("/v1/r/fetch", boards.Fetch);
        routes.Add<UserRankReq>("/v1/r/rank", boards.PlaceOf);
        routes.Add<RankingHistoryTopReq>("/v1/r/fetchTopHistory", boards.History);

        routes.Add<JoinActivityReqV2>("/v2/a/join", rooms.Join);
        routes.Add<FetchActivityRoomReq>("/v2/a/fetchRoom", rooms.Fetch);
        routes.Add<FetchActivityReq>("/v2/a/fetch", rooms.About);
        routes.Add<ActivityHistoryTopReq>("/v2/a/fetchTopHistory", rooms.History);
    }
}
