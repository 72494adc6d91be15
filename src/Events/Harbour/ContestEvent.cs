namespace Tumbletray.Game;

/// <summary>
/// An event in which all players compete, with a <see cref="Harbour"/> around its play. It counts deeds for the tasks, begins each round
/// clean, lets the player in once more after its end and pays for the place. The event says what is its own:
/// <code>
/// public sealed class FishModel : ContestEvent&lt;FishModel, FishData&gt;
/// {
///     public override KXCOPSNode Node => KXCOPSNode.ps_fishingEvent;
///     protected override bool IsMet { get => Data.IsUnFirst; set => Data.IsUnFirst = value; }
///     protected override bool IsEntered { get => Data.IsUnLock; set => Data.IsUnLock = value; }
///     public override int Score => (int)(Data.TotalWidgh * 100);
///     protected override Harbour Build() => new() { Tasks = new(this, …), … };
///     protected override void Refill() …              // the rest of a new round
///     protected override void Clear() …               // what is lost when a round is settled
///     protected override void Open(Action? closed) => UIFishView.OnShow(closed);
/// }
/// </code>
/// Its page calls <see cref="Leave"/> when it closes.
/// </summary>
public abstract class ContestEvent<T, D> : LiveEvent<T, D>, IContest, IDeeds, ILevelFollower
    where T : ContestEvent<T, D>, new() where D : ContestData, new()
{
    /// <summary>Two ends this near are the same.</summary>
    const long SameEnd = 10;

    ContestData IContest.Record => Data;

    public Harbour Harbour => field ??= Build();

    /// <summary>Where the record keeps that the player may play.</summary>
    protected abstract bool IsEntered { get; set; }

    public abstract int Score { get; }

    /// <summary>A place below all others, for who has seen none.</summary>
    protected virtual int Unplaced => 1002;

    bool IsRunning => VanteoSdkManager.Instance.GetPosItem(Node) is { } item && item.GetEndTime() > 0
        && (Data.ActEndTime == 0 || Math.Abs(item.GetOutsideEndTime() - Data.ActEndTime) < SameEnd);

    public bool IsOpen => IsEntered && IsRunning;

    public bool IsOver => IsMet && !IsRunning;

    public override long RoundLeft => IsRunning ? SecondsLeft : 0;

    /// <summary>Also while its end waits to be told.</summary>
    public override bool IsShowIcon() => IsEntered && VanteoSdkManager.Instance.IsExsitGet(Node);

    protected override int Waiting => IsShowIcon() && Harbour.HasNews ? 1 : 0;

    protected abstract Harbour Build();

    /// <summary>What is the event's own in a new round.</summary>
    protected abstract void Refill();

    /// <summary>The round is settled: what can't be spent any more goes.</summary>
    protected abstract void Clear();

    /// <summary>Its page.</summary>
    protected abstract void Open(Action? closed);

    private protected override void Begin() => EventGlobal.AddEvent(EventEnum.UpdateAcitityTime, _ => CountDay());

    /// <summary>Days change while the game is open, too.</summary>
    void CountDay()
    {
        if (!IsOpen) return;
        Harbour.Tasks.CountDay();
        Harbour.Packs.RefillDay();
    }

    /// <summary>A round begins, clean, with all that a first visit counts for.</summary>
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
        // Who has nothing left to do or to see there isn't led there.
        if (Score > 0 || Harbour.Album.FullSets.Count > 0 || Harbour.Exchange.HasAffordable) queue.push(next => Open(next));
        else Harbour.End.Seen();
    }

    /// <summary>The player leaves its page.</summary>
    public void Leave()
    {
        if (IsOver) Harbour.End.Seen();
    }

    /// <summary>Only <see cref="ContestEnd"/> calls it.</summary>
    protected void Close()
    {
        IsMet = IsEntered = false;
        Clear();
        SaveData();
    }

    void IDeeds.Did(Deed deed, int count) => Harbour.Tasks.Count(VaultTypes.Of(deed), count);

    void ILevelFollower.LevelStarted() => Harbour.Tasks.LevelStarted();
}
