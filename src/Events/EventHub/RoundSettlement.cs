namespace Tumbletray.Game;

/// <summary>The rewards for a range of places on the leaderboard.</summary>
public sealed record PlacePrize(int First, int Last, IReadOnlyList<ItemAmount> Rewards)
{
    public static PlacePrize FromRow(IRankReward row) => new(row.RankRange[0], row.RankRange[1], ItemAmount.Pair(row.RewardType, row.RewardCount));
}

/// <summary>
/// The settlement of a round. The prize for the player's place comes by mail, once, and the player can visit the event a last time to spend
/// points. The round closes when both have happened. The final place must come from the service; if there is no answer for a day, the last
/// known leaderboard decides.
/// </summary>
/// <param name="prizes">The prizes by place, the best first.</param>
/// <param name="mailTitleId">The text ID of the mail's title.</param>
/// <param name="onSettled">Called with the player's final place: -1 without a score, <see cref="int.MaxValue"/> if the place is
/// unknown.</param>
/// <param name="endRound">Called when the round has been settled and the last visit is over.</param>
public sealed class RoundSettlement(
    IContest contest, Func<IEnumerable<PlacePrize>> prizes, string mailTitleId, ChangeReason reason, Action<int> onSettled, Action endRound)
{
    const long AnswerTimeout = TimeSpan.SecondsPerDay;

    bool isRequesting;

    ContestData Record => contest.Record;

    /// <summary>Whether the player's final place is certain. The prize, if there is one, is in the mailbox then.</summary>
    public bool IsSettled => Record.IsRankResult;

    /// <summary>Whether the player's last visit after the end of the round is over, or isn't needed.</summary>
    public bool IsLastVisitOver => Record.IsShowExchange;

    public List<PlacePrize> Prizes => field ??= [.. prizes()];

    /// <summary>Returns the prize for a place. Places beyond the table get its last prize.</summary>
    public PlacePrize? PrizeOf(int place) => Prizes.FindOrLast(prize => prize.First <= place && place <= prize.Last);

    /// <summary>Settles the round, at most once. If the service doesn't answer, nothing happens and a later call tries again.</summary>
    public void Settle()
    {
        if (IsSettled || isRequesting) return;
        if (contest.Score <= 0 || Record.ActEndTime < 1)
        {
            SettleWith(finalPlace: -1);
            return;
        }
        isRequesting = true;
        contest.Hub.Leaderboard.Refresh(isFinal: true, hasRows =>
        {
            isRequesting = false;
            if (IsSettled) return;
            if (hasRows) SettleWith(Record.SelfRank);
            else if (GameTime.Seconds - Record.ActEndTime > AnswerTimeout) SettleWith(LastKnownPlace);
        });
    }

    /// <summary>
    /// The place on the last known leaderboard. Without other players on it the place is unknown, which earns the last prize.
    /// </summary>
    int LastKnownPlace => Record is { RankListData.Count: > 1, SelfRank: > 0 } ? Record.SelfRank : int.MaxValue;

    void SettleWith(int finalPlace)
    {
        Record.IsRankResult = true;
        if (finalPlace > 0) MailModel.Instance.SendMail(PrizeOf(finalPlace)?.Rewards ?? [], mailTitleId, reason);
        contest.SaveData();
        onSettled(finalPlace);
        CloseIfDone();
    }

    /// <summary>Saves that the player's last visit after the end of the round is over, or isn't needed.</summary>
    public void FinishLastVisit()
    {
        Record.IsShowExchange = true;
        contest.SaveData();
        CloseIfDone();
    }

    void CloseIfDone()
    {
        if (IsSettled && IsLastVisitOver) endRound();
    }
}
