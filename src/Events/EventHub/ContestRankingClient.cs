using Tumbletray.Sdk;

namespace Tumbletray.Game;

/// <summary>
/// The leaderboards of events in which all players compete: the fishing contest and the abyssal treasure.
/// <code>
/// var client = ContestRankingClient.Instance;
/// client.UpdatePlayerWidget(total, client.GetFishId());                       // whenever the player's total has changed
/// client.GetRankData(client.GetFishId(), total, rows => …);                   // best first; null if the service can't be reached
/// client.GetRankDataByData(client.GetFishId(), total, endTime, rows => …);    // the final result of an event
/// </code>
/// Rows are ranked by <see cref="RankData.Score"/>. Players who haven't sent a score have no row.
/// </summary>
public sealed class QZActivityFishMgr : Singleton<QZActivityFishMgr> // alias ContestRankingClient
{
    const int MaxRows = SharedRules.LeaderboardRows;

    /// <summary>The scores that wait until the league of the player's team is known, by leaderboard.</summary>
    readonly Dictionary<string, int> pendingScores = [];

    static string TestSuffix => Host.Current.IsTester ? ".test" : "";

    public string GetFishId() => $"fishing.masters.ranking{TestSuffix}";

    public string GetAbyssalId() => $"abyssal.treasure.ranking{TestSuffix}";

    private protected override void OnFirstUse() => EventGlobal.AddEvent(EventEnum.TeamProfileChange, _ =>
    {
        foreach (var (leaderboardId, score) in pendingScores.ToArray()) UpdatePlayerWidget(score, leaderboardId);
    });

    /// <summary>
    /// Sends the player's score. The leaderboard also shows the league of the player's team, so the score waits until that is known.
    /// </summary>
    /// <param name="score">The score, which in the fishing contest is the weight of the fish.</param>
    public void UpdatePlayerWidget(int score, string leaderboardId)
    {
        if (!RankingClient.Instance.IsInit) return;
        pendingScores.Remove(leaderboardId);
        bool isLeagueKnown = MonthlyRankingModel.Instance.TryGetLeague(out int league);
        if (!isLeagueKnown && GuildClient.Instance.IsGuildMember())
        {
            pendingScores[leaderboardId] = score;
            return;
        }
        KXRaninSDK.Instance.CommitRankingScore(PlayerData.Id, leaderboardId, [score], PlayerCard.ForLeaderboard(league), callback: null);
    }

    /// <summary>Fetches the rows of a running event, best first.</summary>
    /// <param name="selfScore">The player's current score, which the service may not know yet.</param>
    public void GetRankData(string leaderboardId, int selfScore, Action<List<RankData>?> callback)
    {
        if (!RankingClient.Instance.IsInit)
        {
            callback(null);
            return;
        }
        KXRaninSDK.Instance.FetchRanking(leaderboardId, start: 0, end: MaxRows, (isSuccess, _, _, players) =>
            callback(isSuccess ? ToSortedRows(players, selfScore) : null));
    }

    /// <summary>Fetches the rows of an event that is over, best first.</summary>
    /// <param name="endTime">When the event ended, in seconds since 1970.</param>
    public void GetRankDataByData(string leaderboardId, int finalScore, long endTime, Action<List<RankData>?> callback)
    {
        if (!RankingClient.Instance.IsInit)
        {
            callback(null);
            return;
        }
        KXRaninSDK.Instance.FetchTopHistory(leaderboardId, (ulong)endTime, (isSuccess, _, _, events) =>
            callback(isSuccess ? ToSortedRows(events?.FirstOrDefault()?.player_list, finalScore) : null));
    }

    static List<RankData> ToSortedRows(List<KXRankingInfo>? players, int ownScore)
    {
        string ownId = PlayerData.Id;
        var rows = RankingClient.ToRows(players, (row, score) => row.Score = row.UID == ownId ? ownScore : Math.Max(score, 0));
        rows.Sort(static (a, b) => b.Score.CompareTo(a.Score));
        return rows;
    }
}
