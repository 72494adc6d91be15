namespace Tumbletray.Game;

/// <summary>
/// An event's leaderboard: the top 1000 players and the player's own row. The last answer of the service stays until a newer one arrives.
/// </summary>
/// <param name="id">Returns the leaderboard's ID in <see cref="QZActivityFishMgr"/>.</param>
public sealed class ContestBoard(IContest contest, Func<string> id)
{
    public const int Most = 1000;

    /// <summary>
    /// The number of seconds before the end of a round in which new scores don't count, because they might reach the service too late.
    /// </summary>
    const long LastCall = 180;

    public IReadOnlyList<RankData> Rows => contest.Record.RankListData;

    /// <summary>The player's place, from 1; 0 without a score or a place.</summary>
    public int Place => contest.Score > 0 ? Math.Max(contest.Record.SelfRank, 0) : 0;

    /// <summary>The player's place as text: "?" without a place, "1000+" below the top 1000.</summary>
    public string PlaceText => PlaceOf(Place);

    public static string PlaceOf(int place) => place switch { < 1 => "?", > Most => $"{Most}+", _ => $"{place}" };

    public bool IsOwn(RankData row) => row.UID == QZRankManager.Instance.AdJustId;

    /// <summary>Whether a score reached now still counts.</summary>
    public bool Counts => contest.Record.ActEndTime - GameTime.Seconds > LastCall;

    /// <summary>Sends the player's score to the service, if it still counts.</summary>
    public void Send()
    {
        if (Counts) QZActivityFishMgr.Instance.UpdatePlayerWidget(contest.Score, id());
    }

    /// <param name="isFinal">True for the standings at the end of the player's round, false for the current ones.</param>
    /// <param name="answered">Called once, with true if new rows have arrived.</param>
    public void Refresh(bool isFinal, Action<bool> answered)
    {
        if (isFinal) QZActivityFishMgr.Instance.GetRankDataByData(id(), contest.Score, contest.Record.ActEndTime, Take);
        else if (contest.RoundLeft < 1) answered(false);
        else QZActivityFishMgr.Instance.GetRankData(id(), contest.Score, Take);

        void Take(List<RankData>? rows)
        {
            // An empty final leaderboard isn't ready yet. Using it would put every player in first place.
            bool isThere = rows is not null && !(isFinal && rows.Count == 0);
            if (isThere) Show(rows!);
            answered(isThere);
        }
    }

    /// <summary>Replaces the saved rows and inserts the player among them.</summary>
    internal void Show(List<RankData> rows)
    {
        var own = LeaderBoardService.OwnRow();
        own.Score = Math.Max(contest.Score, 0);
        rows = [.. rows.Where(row => row.UID != own.UID).OrderByDescending(static row => row.Score).Take(Most)];
        // On a full leaderboard, a player who equals the last score takes over that place.
        if (rows.Count == Most && own.Score > 0 && own.Score >= rows[^1].Score) rows.RemoveAt(Most - 1);
        int place = own.Score > 0 ? rows.FindIndex(row => row.Score < own.Score) : -1;
        if (place < 0) place = rows.Count;
        rows.Insert(place, own);
        (contest.Record.RankListData, contest.Record.SelfRank) = (rows, place + 1);
        contest.SaveData();
    }

    /// <summary>
    /// Returns whether the player has risen (true) or dropped (false) since the last call; null if the place is the same or there is none.
    /// </summary>
    public bool? TakeRise()
    {
        int now = Place, before = contest.Record.BeforeRankNum;
        if (now == 0 || now == before) return null;
        contest.Record.BeforeRankNum = now;
        contest.SaveData();
        return now < before;
    }
}
