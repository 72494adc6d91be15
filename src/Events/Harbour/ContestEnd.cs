namespace Tumbletray.Game;

/// <summary>What places win.</summary>
public sealed record PlacePrize(int First, int Last, IReadOnlyList<PropsClass> Rewards)
{
    public static PlacePrize Of(IRankReward row) => new(row.RankRange[0], row.RankRange[1], PropsClass.Pair(row.RewardType, row.RewardCount));
}

/// <summary>
/// The end of a round: the prize for the player's place comes by mail, once, and the player may spend the last points. Whatever comes
/// last of the two closes the round. The service must tell the place first; if it doesn't for a whole day, the board that is known counts.
/// </summary>
/// <param name="prizes">The best first.</param>
/// <param name="mailId">The mail's title.</param>
/// <param name="settled">Told of the place, -1 for who had no part in it.</param>
/// <param name="close">The round is over for good.</param>
public sealed class ContestEnd(
    IContest contest, Func<IEnumerable<PlacePrize>> prizes, string mailId, ResChangeType reason, Action<int> settled, Action close)
{
    const long Patience = 86_400;

    bool isAsking;

    ContestData Record => contest.Record;

    public List<PlacePrize> Prizes => field ??= [.. prizes()];

    /// <summary>Whoever is beyond the table gets its last one.</summary>
    public PlacePrize? PrizeOf(int place) => Prizes.FindOrLast(prize => prize.First <= place && place <= prize.Last);

    /// <summary>Whoever meets the round's end calls it; it pays once.</summary>
    public void Settle()
    {
        if (Record.IsRankResult || isAsking) return;
        if (contest.Score <= 0 || Record.ActEndTime < 1)
        {
            Pay(-1);
            return;
        }
        isAsking = true;
        contest.Harbour.Board.Refresh(isFinal: true, isThere =>
        {
            isAsking = false;
            if (Record.IsRankResult) return;
            if (isThere) Pay(Record.SelfRank);
            else if (GameTime.Seconds - Record.ActEndTime > Patience) Pay(KnownPlace);
        });
    }

    /// <summary>Without anybody to compare with, the last prize is the fair one.</summary>
    int KnownPlace => Record is { RankListData.Count: > 1, SelfRank: > 0 } ? Record.SelfRank : int.MaxValue;

    void Pay(int place)
    {
        Record.IsRankResult = true;
        if (place > 0) MailModel.Instance.AddInfor(PrizeOf(place)?.Rewards ?? [], mailId, reason);
        contest.SaveData();
        settled(place);
        CloseIfDone();
    }

    /// <summary>The player has been there once more.</summary>
    public void Seen()
    {
        Record.IsShowExchange = true;
        contest.SaveData();
        CloseIfDone();
    }

    void CloseIfDone()
    {
        if (Record is { IsShowExchange: true, IsRankResult: true }) close();
    }
}
