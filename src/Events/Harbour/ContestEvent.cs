namespace Tumbletray.Game;

/// <summary>
/// An event in which all players compete, with a <see cref="Harbour"/> around its gameplay. This class counts the player's actions for the
/// tasks, resets the record for each round, pays for the player's place and opens the event a last time after the end. An event adds the
/// rest:
/// <code>
/// public sealed class FishModel : ContestEvent&lt;FishModel, FishData&gt;
/// {
///     public override KXCOPSNode Node => KXCOPSNode.ps_fishingEvent;
///     protected override bool IsMet { get => Data.IsUnFirst; set => Data.IsUnFirst = value; }
///     protected override bool IsEntered { get => Data.IsUnLock; set => Data.IsUnLock = value; }
///     public override int Score => (int)(Data.TotalWidgh * 100);
///     protected override Harbour Build() => new() { Tasks = new(this, …), … };
///     protected override void Refill() …              // resets the rest for a new round
///     protected override void Clear() …               // removes what can't be spent after the round
///     protected override void Open(Action? closed) => UIFishView.OnShow(closed);
/// }
/// </code>
/// The event's page must call <see cref="Leave"/> when it closes.
/// </summary>
public abstract class ContestEvent<T, D> : LiveEvent<T, D>, IContest, IDeeds, ILevelFollower
    where T : ContestEvent<T, D>, new() where D : ContestData, new()
{
    /// <summary>Two end times that differ by fewer seconds belong to the same round.</summary>
    const long SameEnd = 10;

    ContestData IContest.Record => Data;

    public Harbour Harbour => field ??= Build();

    /// <summary>Whether the player takes part in the current round. The event's record stores it.</summary>
    protected abstract bool IsEntered { get; set; }

    public abstract int Score { get; }

    /// <summary>
    /// The initial <see cref="ContestData.BeforeRankNum"/>. It is worse than any real place, so entering the leaderboard counts as a rise.
    /// </summary>
    protected virtual int Unplaced => 1002;

    bool IsRunning => VanteoSdkManager.Instance.GetPosItem(Node) is { } item && item.GetEndTime() > 0
        && (Data.ActEndTime == 0 || Math.Abs(item.GetOutsideEndTime() - Data.ActEndTime) < SameEnd);

    public bool IsOpen => IsEntered && IsRunning;

    public bool IsOver => IsMet && !IsRunning;

    public override long RoundLeft => IsRunning ? SecondsLeft : 0;

    /// <summary>
    /// Returns whether the hall shows the event's button. It stays after the end of the round, until the hall has handled that.
    /// </summary>
    public override bool IsShowIcon() => IsEntered && VanteoSdkManager.Instance.IsExsitGet(Node);

    protected override int Waiting => IsShowIcon() && Harbour.HasNews ? 1 : 0;

    protected abstract Harbour Build();

    /// <summary>Resets the event's own data for a new round.</summary>
    protected abstract void Refill();

    /// <summary>Called when a settled round closes. Removes everything that can't be spent any more.</summary>
    protected abstract void Clear();

    /// <summary>Opens the event's page.</summary>
    protected abstract void Open(Action? closed);

    private protected override void Begin() => EventGlobal.AddEvent(EventEnum.UpdateAcitityTime, _ => CountDay());

    /// <summary>Counts a visit and refills the daily packs once per day, even if the game stays open overnight.</summary>
    void CountDay()
    {
        if (!IsOpen) return;
        Harbour.Tasks.CountDay();
        Harbour.Packs.RefillDay();
    }

    /// <summary>Starts a new round with a clean record. This already counts as the day's visit.</summary>
    public void BeginRound()
    {
        this.Meet();
        (Data.TaskInCollect, Data.TaskCollect, Data.ExchangeDicLimit) = ([], [], []);
        (Data.PropIdList, Data.CollectAwardStr) = ([], "");
        (Data.RankListData, Data.SelfRank, Data.BeforeRankNum) = ([], -1, Unplaced);
        (Data.IsShowExchange, Data.IsRankResult) = (false, false);
        (Data.BeforeOpenTime, Data.BeforeInitGift) = (0, GameTime.Seconds);
        Data.ActEndTime = VanteoSdkManager.Instance.GetPosItem(Node)?.GetOutsideEndTime() ?? 0;
        IsEntered = true;
        Refill();
        SaveData();
        CountDay();
    }

    public override void Opened(AsyncQueue queue) => queue.push(next =>
    {
        BeginRound();
        Open(next);
    });

    public override void Ended(AsyncQueue queue)
    {
        IsEntered = false;
        SaveData();
        Harbour.End.Settle();
        if (Data.IsShowExchange) return;
        // Skip the page if the player has nothing to see or to collect there.
        if (Score > 0 || Harbour.Album.FullSets.Count > 0 || Harbour.Exchange.HasAffordable) queue.push(next => Open(next));
        else Harbour.End.Seen();
    }

    /// <summary>Ends the player's last visit, if the round is over. Call this when the event's page closes.</summary>
    public void Leave()
    {
        if (IsOver) Harbour.End.Seen();
    }

    /// <summary>Closes a settled round. Only <see cref="ContestEnd"/> calls this.</summary>
    protected void Close()
    {
        IsMet = IsEntered = false;
        Clear();
        SaveData();
    }

    void IDeeds.Did(Deed deed, int count) => Harbour.Tasks.Count(VaultTypes.Of(deed), count);

    void ILevelFollower.LevelStarted() => Harbour.Tasks.LevelStarted();
}
