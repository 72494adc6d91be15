namespace Tumbletray.Game;

/// <summary>
/// An event in which all players compete, with a <see cref="Hub"/> around its gameplay. This class counts the player's actions for the
/// tasks, resets the record for each round, pays for the player's place and opens the event a last time after the end. An event adds the
/// rest:
/// <code>
/// public sealed class FishModel : ContestEvent&lt;FishModel, FishData&gt;
/// {
///     public override ScheduleNode Node => ScheduleNode.ps_fishingEvent;
///     protected override bool IsTakingPart { get => Data.IsUnFirst; set => Data.IsUnFirst = value; }
///     protected override bool HasHallButton { get => Data.IsUnLock; set => Data.IsUnLock = value; }
///     public override int Score => (int)MathF.Round(Data.TotalWeight * 100);
///     protected override EventHub CreateHub() => new() { Tasks = new(this, …), … };
///     protected override void PrepareRound() …        // resets the event's own data for a new round
///     protected override void ClearRound() …          // removes what can't be spent after the round
///     protected override void OpenPage(Action? onClosed) => UIFishView.OnShow(onClosed);
/// }
/// </code>
/// The event's page must call <see cref="OnPageClosed"/> when it closes.
/// </summary>
public abstract class ContestEvent<TModel, TData> : LiveEvent<TModel, TData>, IContest, IPlayerActionCounter, ILevelObserver
    where TModel : ContestEvent<TModel, TData>, new() where TData : ContestData, new()
{
    ContestData IContest.Record => Data;

    public EventHub Hub => field ??= CreateHub();

    /// <summary>
    /// Whether the hall shows the event's button. Set when the round begins, and cleared when the hall begins to settle it, which can take
    /// several visits.
    /// </summary>
    protected abstract bool HasHallButton { get; set; }

    public abstract int Score { get; }

    /// <summary>
    /// The initial <see cref="ContestData.BeforeRankNum"/>. It is worse than any real place, so entering the leaderboard counts as a rise. Any
    /// number above 1001 would do, but each event keeps the one that its saved games have.
    /// </summary>
    protected virtual int UnrankedPlace => 1002;

    protected override long RoundEnd => Data.ActEndTime > 0 ? Data.ActEndTime : base.RoundEnd;

    public override bool IsShownInHall() => HasHallButton && IsScheduled;

    protected override int PendingCount => IsShownInHall() && Hub.HasRedDot ? 1 : 0;

    protected abstract EventHub CreateHub();

    /// <summary>Resets the event's own data for a new round.</summary>
    protected abstract void PrepareRound();

    /// <summary>Called when a settled round closes. Removes everything that can't be spent any more.</summary>
    protected abstract void ClearRound();

    protected abstract void OpenPage(Action? onClosed);

    /// <summary>Checks for a new day once a second.</summary>
    private protected override void OnFirstUse() => EventGlobal.AddEvent(EventGlobal.EverySecond, _ => CheckNewDay());

    /// <summary>Counts a visit and refills the daily packs once per day, even if the game stays open overnight.</summary>
    void CheckNewDay()
    {
        if (!IsOpen) return;
        Hub.Tasks.CountDailyVisit();
        Hub.Packs.RefillDailyPacks();
    }

    /// <summary>Starts a new round with a clean record. This counts as the day's visit.</summary>
    public void BeginRound()
    {
        this.MarkAsIntroduced();
        Data.TaskInCollect = [];
        Data.TaskCollect = [];
        Data.ExchangeDicLimit = [];
        Data.PropIdList = [];
        Data.CollectAwardStr = "";
        Data.RankListData = [];
        Data.SelfRank = -1;
        Data.BeforeRankNum = UnrankedPlace;
        Data.IsShowExchange = false;
        Data.IsRankResult = false;
        Data.BeforeOpenTime = 0;
        Data.BeforeInitGift = GameTime.Seconds;
        Data.ActEndTime = Schedule.Instance.GetOccurrence(Node)?.ScheduledEnd ?? 0;
        HasHallButton = true;
        PrepareRound();
        SaveData();
        CheckNewDay();
    }

    public override void QueueIntroduction(AsyncQueue queue) => queue.Add(next =>
    {
        BeginRound();
        OpenPage(next);
    });

    public override void QueueResult(AsyncQueue queue)
    {
        HasHallButton = false;
        SaveData();
        Hub.RoundSettlement.Settle();
        if (Hub.RoundSettlement.IsLastVisitOver) return;
        // Skip the page if the player has nothing to see or to collect there.
        if (Score > 0 || Hub.Album.SetsWithClaimableBox.Count > 0 || Hub.Exchange.HasAffordableOffer) queue.Add(next => OpenPage(next));
        else Hub.RoundSettlement.FinishLastVisit();
    }

    /// <summary>Ends the player's last visit, if the round is over. Call this when the event's page closes.</summary>
    public void OnPageClosed()
    {
        if (IsOver) Hub.RoundSettlement.FinishLastVisit();
    }

    /// <summary>Ends a settled round. Only <see cref="RoundSettlement"/> calls this.</summary>
    public override void EndRound()
    {
        HasHallButton = false;
        ClearRound();
        base.EndRound();
    }

    void IPlayerActionCounter.CountAction(PlayerAction action, int count) => Hub.Tasks.AddProgress(TaskKinds.ForAction(action), count);

    void ILevelObserver.LevelStarted() => Hub.Tasks.LevelStarted();
}
