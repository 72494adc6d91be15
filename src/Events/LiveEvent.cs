namespace Tumbletray.Game;

/// <summary>
/// The base class of events that the schedule starts and ends. It handles their remaining time, their red dot, the winnings that fly
/// to their button, and rewards that can't get lost. For everything else, an event implements interfaces from Interfaces.cs.
/// <code>
/// public sealed class PigeonModel : LiveEvent&lt;PigeonModel, PigeonData&gt;
/// {
///     public override ScheduleNode Node => ScheduleNode.ps_pigeons;
///     protected override bool IsTakingPart { get => Data.IsTakingPart; set => Data.IsTakingPart = value; }
/// }
/// </code>
/// </summary>
public abstract class LiveEvent<TModel, TData> : BaseModel<TModel, TData>, IHallEvent, IHallFlight
    where TModel : LiveEvent<TModel, TData>, new() where TData : class, new()
{
    /// <summary>The winnings from levels that haven't flown to their button in the hall yet; null if there are none.</summary>
    HallFlight? pendingFlight;

    public abstract ScheduleNode Node { get; }

    /// <summary>
    /// Whether the player takes part in a round that hasn't been settled yet. It is either <see cref="IsOpen"/> or <see cref="IsOver"/>.
    /// Forwards to a flag in the record.
    /// </summary>
    protected abstract bool IsTakingPart { get; set; }

    /// <summary>Whether the player's round is running, so that wins count.</summary>
    public bool IsOpen => IsTakingPart && RoundSecondsLeft > 0;

    /// <summary>Whether the time of the player's round is up. The next visit to the hall settles it.</summary>
    public bool IsOver => IsTakingPart && RoundSecondsLeft < 1;

    /// <summary>
    /// The event's red dot, or null. It is updated each time the record is saved. A dot on the hall's button needs none if the button has a
    /// <see cref="HallButtonInfo.PendingCount"/>.
    /// </summary>
    protected virtual RedDotType? RedDot => null;

    /// <summary>The number of things that wait for the player. Above 0, the red dot is shown.</summary>
    protected virtual int PendingCount => 0;

    /// <summary>
    /// The end of the round that the player takes part in, in seconds since 1970, if the record stores it. With it, a result page that
    /// stays open after the settlement doesn't show the time of the next round.
    /// </summary>
    protected virtual long RoundEnd => long.MaxValue;

    /// <summary>
    /// The seconds left in the round that the player takes part in, for pages and buttons. It is 0 while that round waits to be settled,
    /// even if the next one is already running.
    /// </summary>
    public virtual long RoundSecondsLeft
    {
        get
        {
            bool isOver = GameTime.Seconds >= RoundEnd
                || Schedule.Instance.CheckActivityStatus(Node, IsTakingPart) == ActivityStatus.ActivityResult;
            return isOver ? 0 : ScheduledSecondsLeft;
        }
    }

    /// <summary>
    /// The seconds until the schedule ends its current round; 0 if there is none. While the player's round waits to be settled, this can
    /// already be the next one: compare <see cref="RoundSecondsLeft"/>.
    /// </summary>
    public long ScheduledSecondsLeft => Schedule.Instance.GetSecondsLeft(Node);

    /// <summary>The seconds that a quick player needs to start and win a level.</summary>
    protected const int SecondsToWinLevel = 120;

    /// <summary>The seconds that a player needs to win anything in the event.</summary>
    protected virtual long SecondsNeeded => 0;

    /// <summary>
    /// Whether a player who starts now can still win something. This is about the scheduled round, even while an older one waits to be settled.
    /// </summary>
    public bool HasTimeToWin => ScheduledSecondsLeft >= Math.Max(SecondsNeeded, 1);

    /// <summary>Returns whether the hall shows the event's button. It stays after the end of the round until the next visit.</summary>
    public virtual bool IsShownInHall() => IsTakingPart && IsScheduled;

    /// <summary>Whether the schedule has a round, even if that has ended since the last visit to the hall.</summary>
    protected bool IsScheduled => Schedule.Instance.IsAvailable(Node);

    bool IHallEvent.IsTakingPart
    {
        get => IsTakingPart;
        set
        {
            IsTakingPart = value;
            SaveData();
        }
    }

    public override void InitData()
    {
        base.InitData();
        if (RedDot is { } dot) GameController.Instance.RedDots.Register(dot, () => PendingCount);
    }

    protected override void BeforeSave()
    {
        if (RedDot is { } dot) GameController.Instance.RedDots.UpdateDot(dot);
    }

    /// <summary>Called when a won level has brought something. It flies to its place when the player returns to the hall.</summary>
    protected void AddFlight(string picture, int count, HallPlace target) => pendingFlight = new(picture, count + (pendingFlight?.Count ?? 0), target);

    HallFlight? IHallFlight.TakePendingFlight()
    {
        var flight = IsShownInHall() ? pendingFlight : null;
        pendingFlight = null;
        return flight;
    }

    /// <summary>Grants rewards at once and queues the view that shows them.</summary>
    protected static void GrantRewards(AsyncQueue queue, IEnumerable<ItemAmount> rewards, ChangeReason reason)
    {
        var flights = RewardFlight.Grant(ItemAmount.AddUp(rewards), reason);
        if (flights.Count > 0) queue.Add(next => UIRewardsView.OnShow(flights, next));
    }

    /// <summary>Ends the round for the player. Override this if the record has more to close.</summary>
    public virtual void EndRound()
    {
        IsTakingPart = false;
        SaveData();
    }

    /// <summary>For a tap on the event's button when the round is over and has no result to show: ends it and tells the player.</summary>
    protected void EndRoundWithNotice()
    {
        EndRound();
        UIToast.OnShow(I18N.GetText(TextId.EventIsOver));
    }

    // Steps for a visit to the hall: earned rewards, the result of a finished round, a new round, and how the player stands in a running one

    public virtual void QueueRewards(AsyncQueue queue) { }

    public virtual void QueueResult(AsyncQueue queue) { }

    public virtual void QueueIntroduction(AsyncQueue queue) { }

    public virtual void QueueStanding(AsyncQueue queue) { }

    public virtual void FillWithSampleProgress() { }

    [Obsolete("Use IsShownInHall")] public bool IsShowIcon() => IsShownInHall();
}
