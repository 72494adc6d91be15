namespace Tumbletray.Game;

/// <summary>
/// What all events have in common that the schedule begins and ends: their time, their red dot, what flies to their button, and rewards
/// that can't get lost. An event says the rest by the interfaces in Participants.cs.
/// <code>
/// public sealed class PigeonModel : LiveEvent&lt;PigeonModel, PigeonData&gt;
/// {
///     public override KXCOPSNode Node => KXCOPSNode.ps_pigeons;
///     protected override bool IsMet { get => Data.IsMet; set => Data.IsMet = value; }
/// }
/// </code>
/// </summary>
public abstract class LiveEvent<T, D> : BaseModel<T, D>, ILiveEvent, IHallEvent, IHallFlight where T : LiveEvent<T, D>, new() where D : class, new()
{
    /// <summary>What the hall has yet to show.</summary>
    HallFlight? brought;

    public abstract KXCOPSNode Node { get; }

    /// <summary>Where the record keeps that the player knows the present round.</summary>
    protected abstract bool IsMet { get; set; }

    /// <summary>Looked at again each time that the record is saved.</summary>
    protected virtual RedDotType? Dot => null;

    /// <summary>How many things the dot tells of.</summary>
    protected virtual int Waiting => 0;

    /// <summary>Of what the schedule has now.</summary>
    public long SecondsLeft => VanteoSdkManager.Instance.GetSeverEndTime(Node);

    /// <summary>When the round that the player knows ends, if the record notes it: a page that shows its result outlives its settlement.</summary>
    protected virtual long RoundEnd => long.MaxValue;

    /// <summary>
    /// Seconds left of the round that the player knows, for pages and buttons: while its end waits to be seen, the next one may run already.
    /// </summary>
    public virtual long RoundLeft =>
        GameTime.Seconds >= RoundEnd || VanteoSdkManager.Instance.CheckActivityStatus(Node, IsMet) == ActivityStatus.ActivityResult ? 0 : SecondsLeft;

    /// <summary>A quick player's time for a level that he wins, with the way to it.</summary>
    protected const int TimeToWin = 120;

    /// <summary>So many seconds it takes to get anything out of it.</summary>
    protected virtual long LeastTime => 0;

    public bool HasTime => SecondsLeft >= Math.Max(LeastTime, 1);

    public virtual bool IsShowIcon() => IsMet && RoundLeft > 0;

    bool IHallEvent.IsMet
    {
        get => IsMet;
        set
        {
            IsMet = value;
            SaveData();
        }
    }

    public override void InitData()
    {
        base.InitData();
        if (Dot is { } dot) GameController.Instance.ReadDotMgr.Follow(dot, () => Waiting);
    }

    protected override void BeforeSave()
    {
        if (Dot is { } dot) GameController.Instance.ReadDotMgr.UpdateDot(dot);
    }

    /// <summary>A won level has brought something, which flies to its place when the player comes home.</summary>
    protected void Bring(string thing, int count, PosType to) => brought = new(thing, count + (brought?.Count ?? 0), to);

    HallFlight? IHallFlight.TakeFlight()
    {
        var flight = IsShowIcon() ? brought : null;
        brought = null;
        return flight;
    }

    /// <summary>Rewards are the player's at once; the hall shows them in their turn, if the player stays for it.</summary>
    protected static void Pay(AsyncQueue queue, IEnumerable<PropsClass> rewards, ResChangeType reason)
    {
        var flights = RewardFlight.Grant(PropsClass.AddUp(rewards), reason);
        if (flights.Count > 0) queue.push(next => UIResultAwardView.OnShow(flights, next));
    }

    public virtual void Earned(AsyncQueue queue) { }

    public virtual void Ended(AsyncQueue queue) { }

    public virtual void Opened(AsyncQueue queue) { }

    public virtual void Running(AsyncQueue queue) { }

    public virtual void Pretend() { }
}
