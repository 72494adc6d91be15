using Tumbletray.Sdk;

namespace Tumbletray.Game;

/// <summary>
/// An event's leaderboard: the top 1000 players and the player's own row. The last answer of the service stays until a newer one arrives.
/// </summary>
/// <param name="getId">Returns the leaderboard's ID in <see cref="ContestRankingClient"/>.</param>
public sealed class ContestLeaderboard(IContest contest, Func<string> getId)
{
    public const int MaxPlace = SharedRules.LeaderboardRows;

    /// <summary>
    /// The number of seconds before the end of a round in which new scores don't count, because they might reach the service too late.
    /// </summary>
    const long ScoreCutoffSeconds = 180;

    public IReadOnlyList<RankData> Rows => contest.Record.RankListData;

    /// <summary>The player's place, from 1; 0 without a score or a place.</summary>
    public int Place => contest.Score > 0 ? Math.Max(contest.Record.SelfRank, 0) : 0;

    /// <summary>The player's place as text: "?" without a place, "1000+" below the top 1000.</summary>
    public string PlaceText => FormatPlace(Place);

    public static string FormatPlace(int place) => place switch { < 1 => "?", > MaxPlace => $"{MaxPlace}+", _ => $"{place}" };

    public bool IsOwn(RankData row) => row.UID == PlayerData.Id;

    /// <summary>Whether a score reached now still counts.</summary>
    public bool AcceptsScores => contest.Record.ActEndTime - GameTime.Seconds > ScoreCutoffSeconds;

    /// <summary>Sends the player's score to the service, if it still counts.</summary>
    public void SendScore()
    {
        if (AcceptsScores) ContestRankingClient.Instance.UpdatePlayerWidget(contest.Score, getId());
    }

    /// <summary>Asks the service for the leaderboard.</summary>
    /// <param name="isFinal">True for the standings at the end of the player's round, false for the current ones.</param>
    /// <param name="onAnswered">Called once, with true if new rows have arrived.</param>
    public void Refresh(bool isFinal, Action<bool> onAnswered)
    {
        if (isFinal) ContestRankingClient.Instance.GetRankDataByData(getId(), contest.Score, contest.Record.ActEndTime, OnAnswer);
        else if (contest.RoundSecondsLeft < 1) onAnswered(false);
        else ContestRankingClient.Instance.GetRankData(getId(), contest.Score, OnAnswer);

        void OnAnswer(List<RankData>? rows)
        {
            // An empty final leaderboard isn't ready yet. Using it would put every player in first place.
            if (rows is null || isFinal && rows.Count == 0)
            {
                onAnswered(false);
                return;
            }
            SaveRows(rows);
            onAnswered(true);
        }
    }

    /// <summary>Replaces the saved rows and inserts the player among them.</summary>
    internal void SaveRows(List<RankData> rows)
    {
        var own = LeaderBoardService.CreateOwnRow();
        own.Score = Math.Max(contest.Score, 0);
        rows = [.. rows.Where(row => row.UID != own.UID).OrderByDescending(static row => row.Score).Take(MaxPlace)];
        // On a full leaderboard, a player who equals the last score takes over that place.
        if (rows.Count == MaxPlace && own.Score > 0 && own.Score >= rows[^1].Score) rows.RemoveAt(MaxPlace - 1);
        int index = own.Score > 0 ? rows.FindIndex(row => row.Score < own.Score) : -1;
        if (index < 0) index = rows.Count;
        rows.Insert(index, own);
        contest.Record.RankListData = rows;
        contest.Record.SelfRank = index + 1;
        contest.SaveData();
    }

    /// <summary>
    /// Returns whether the player has risen (true) or dropped (false) since the last call; null if the place is the same or there is none.
    /// </summary>
    public bool? TakePlaceChange()
    {
        int place = Place, seenPlace = contest.Record.BeforeRankNum;
        if (place == 0 || place == seenPlace) return null;
        contest.Record.BeforeRankNum = place;
        contest.SaveData();
        return place < seenPlace;
    }
}
