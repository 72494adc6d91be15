namespace Tumbletray.Game;

/// <summary>
/// An event's ranking: the best thousand of all players, and the player, wherever that is. What was answered last stays until there is
/// something newer.
/// </summary>
/// <param name="id">Under which <see cref="QZActivityFishMgr"/> has the board.</param>
public sealed class ContestBoard(IContest contest, Func<string> id)
{
    public const int Most = 1000;

    /// <summary>Seconds before the end from which on nothing new counts: it might not arrive in time.</summary>
    const long LastCall = 180;

    public IReadOnlyList<RankData> Rows => contest.Record.RankListData;

    /// <summary>From 1; 0 without a score or a place.</summary>
    public int Place => contest.Score > 0 ? Math.Max(contest.Record.SelfRank, 0) : 0;

    /// <summary>"?" without a score.</summary>
    public string PlaceText => PlaceOf(Place);

    public static string PlaceOf(int place) => place switch { < 1 => "?", > Most => $"{Most}+", _ => $"{place}" };

    public bool IsOwn(RankData row) => row.UID == QZRankManager.Instance.AdJustId;

    /// <summary>What is won now still arrives in time.</summary>
    public bool Counts => contest.Record.ActEndTime - GameTime.Seconds > LastCall;

    /// <summary>Tells what the player has now.</summary>
    public void Send()
    {
        if (Counts) QZActivityFishMgr.Instance.UpdatePlayerWidget(contest.Score, id());
    }

    /// <param name="isFinal">As it was when the round ended; otherwise as it is now.</param>
    /// <param name="answered">Called once: whether the rows are new.</param>
    public void Refresh(bool isFinal, Action<bool> answered)
    {
        if (isFinal) QZActivityFishMgr.Instance.GetRankDataByData(id(), contest.Score, contest.Record.ActEndTime, Take);
        else if (contest.RoundLeft < 1) answered(false);
        else QZActivityFishMgr.Instance.GetRankData(id(), contest.Score, Take);

        void Take(List<RankData>? rows)
        {
            // A board on which nobody ever was isn't ready yet; everybody would be its first.
            bool isThere = rows is not null && !(isFinal && rows.Count == 0);
            if (isThere) Show(rows!);
            answered(isThere);
        }
    }

    /// <summary>Puts the player among the others.</summary>
    internal void Show(List<RankData> rows)
    {
        var own = LeaderBoardService.OwnRow();
        own.Score = Math.Max(contest.Score, 0);
        rows = [.. rows.Where(row => row.UID != own.UID).OrderByDescending(static row => row.Score).Take(Most)];
        // Who reaches the last of a full board takes that place.
        if (rows.Count == Most && own.Score > 0 && own.Score >= rows[^1].Score) rows.RemoveAt(Most - 1);
        int place = own.Score > 0 ? rows.FindIndex(row => row.Score < own.Score) : -1;
        if (place < 0) place = rows.Count;
        rows.Insert(place, own);
        (contest.Record.RankListData, contest.Record.SelfRank) = (rows, place + 1);
        contest.SaveData();
    }

    /// <summary>Whether the player has gone up (true) or down since this was asked last.</summary>
    public bool? TakeRise()
    {
        int now = Place, before = contest.Record.BeforeRankNum;
        if (now == 0 || now == before) return null;
        contest.Record.BeforeRankNum = now;
        contest.SaveData();
        return now < before;
    }
}
