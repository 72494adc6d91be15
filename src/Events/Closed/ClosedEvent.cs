namespace Tumbletray.Game;

/// <summary>A round of a <see cref="ClosedEvent{T,D}"/>, whatever its record calls the fields.</summary>
/// <param name="End">Seconds since 1970.</param>
/// <param name="IsJoined">The player takes part.</param>
/// <param name="IsSettled">The player has had the result.</param>
public readonly record struct ClosedRound(bool IsOpen, long End, bool IsJoined, bool IsSettled);

/// <summary>Somebody in the ranking of such an event.</summary>
public sealed record ClosedRank(string UserID, string Name, string Icon, int Score);

/// <summary>What the <see cref="ClosedPage"/> of such an event asks.</summary>
public interface IClosedEvent
{
    long SecondsLeft { get; }

    /// <summary>The round has ended for the player and waits to be settled.</summary>
    bool IsOver { get; }

    /// <summary>What the player has won in it and not taken yet.</summary>
    IReadOnlyList<PropsClass> Won { get; }

    /// <summary>Settles and pays a round that is over, once.</summary>
    IReadOnlyList<RewardFlight> Settle();
}

/// <summary>
/// An event that no schedule begins and no service knows, so nobody who plays ever meets it. Testers begin and end it from their panel. Who
/// has joined a round settles it once, when he looks at it after its end.
/// </summary>
public abstract class ClosedEvent<T, D> : BaseModel<T, D>, IClosedEvent, ILiveEvent, IHallButton, ITesterCommands
    where T : ClosedEvent<T, D>, new()
    where D : class, new()
{
    protected const int NotRanked = int.MaxValue;

    const int Day = 86_400;

    /// <summary>A tester has begun it, and levels don't matter.</summary>
    bool isTested;

    /// <summary>Who could take part at all.</summary>
    protected abstract int OpenLimit { get; }

    protected abstract ClosedRound Round { get; set; }

    protected abstract RedDotType Dot { get; }

    protected abstract ResChangeType Reason { get; }

    bool IsReached => isTested || UserModel.Instance.CurLevel >= OpenLimit;

    public long SecondsLeft => IsReached && Round.IsOpen ? Math.Max(Round.End - GameTime.Seconds, 0) : 0;

    /// <summary>The player is in a round that he hasn't settled.</summary>
    public bool IsIn => IsReached && Round is { IsJoined: true, IsSettled: false };

    /// <summary>What the player wins in levels counts now.</summary>
    public bool Counts => IsIn && !IsOver;

    /// <summary>There is nothing more to win, so it ends early.</summary>
    protected virtual bool IsDone => false;

    public bool IsOver => IsIn && (SecondsLeft < 1 || IsDone);

    public bool IsShowIcon() => !Round.IsSettled && (SecondsLeft > 0 || IsIn);

    public override void InitData()
    {
        base.InitData();
        if (SavedText.Read<List<ClosedRank>>(StandingKey) is { } standing) (isTested, Standing) = (true, standing);
        GameController.Instance.ReadDotMgr.Follow(Dot, () => IsOver || SecondsLeft > 0 && !Round.IsJoined);
    }

    protected override void BeforeSave() => GameController.Instance.ReadDotMgr.UpdateDot(Dot);

    /// <summary>A round that the player is in stays until it is settled.</summary>
    public void SetOpenStatusAndTime(bool isOpen, long end)
    {
        bool stays = IsIn;
        if (!stays) Reset();
        Round = Round with { IsOpen = isOpen, End = end, IsJoined = stays, IsSettled = false };
        SaveData();
    }

    /// <summary>Nothing of the last round is left.</summary>
    protected abstract void Reset();

    public void ChangeStartStatus()
    {
        if (SecondsLeft < 1 || Round.IsJoined) return;
        Round = Round with { IsJoined = true };
        SaveData();
    }

    public abstract IReadOnlyList<PropsClass> Won { get; }

    /// <summary>What was <see cref="Won"/> is the player's now.</summary>
    protected abstract void MarkTaken();

    public IReadOnlyList<RewardFlight> Settle()
    {
        if (!IsOver) return [];
        var prize = PropsClass.AddUp(Won);
        MarkTaken();
        Round = Round with { IsSettled = true };
        SaveData();
        return RewardFlight.Grant(prize, Reason);
    }

    // The ranking. It comes from nowhere else, so it is saved with the game.

    static string StandingKey => $"{typeof(T).Name}Standing";

    public IReadOnlyList<ClosedRank> Standing { get; private set; } = [];

    public void SetRankList(IEnumerable<ClosedRank> rows)
    {
        Standing = [.. rows.OrderByDescending(static row => row.Score)];
        Host.Current.Store.SetString(StandingKey, SavedText.From(Standing));
    }

    /// <summary>The player's row; below 0 without one.</summary>
    public int OwnRow => Standing.ToList().FindIndex(static row => row.UserID != "" && row.UserID == QZRankManager.Instance.AdJustId);

    /// <summary>From 1.</summary>
    public int GetSelfRank() => OwnRow is >= 0 and var row ? row + 1 : NotRanked;

    /// <summary>The player has so many more.</summary>
    protected void Score(int more)
    {
        string own = QZRankManager.Instance.AdJustId;
        int had = Standing.FirstOrDefault(row => row.UserID == own)?.Score ?? 0;
        SetRankList([.. Standing.Where(row => row.UserID != own), new(own, UserModel.Instance.username, PlayerLook.Own.Icon, had + more)]);
    }

    /// <summary>For testers and pictures: it runs for a day, whatever the player's level.</summary>
    internal void BeginRound()
    {
        isTested = true;
        SetRankList([new("1", "Momo", "4", 9), new("2", "Jonas", "5", 6), new("3", "Aiko", "6", 2), new("4", "Valentina", "7", 0)]);
        Round = Round with { IsJoined = false };
        SetOpenStatusAndTime(true, GameTime.Seconds + Day);
    }

    internal void EndRound()
    {
        Round = Round with { End = GameTime.Seconds };
        SaveData();
    }

    // Where it is seen

    protected abstract string Thing { get; }

    protected abstract int Place { get; }

    /// <summary>The invitation, or the event itself.</summary>
    public abstract void Show();

    HallButton IHallButton.HallButton => new(HallSide.Right, Place, Thing, Show)
    {
        IsShown = IsShowIcon, SecondsLeft = () => SecondsLeft, Dot = Dot, IsReady = () => IsOver,
    };

    /// <summary>What brings the player on, in the testers' panel.</summary>
    protected abstract TesterCommand Help { get; }

    IEnumerable<TesterCommand> ITesterCommands.TesterCommands =>
    [
        new("Begin it for a day", () =>
        {
            BeginRound();
            Show();
        }) { Thing = Thing },
        Help,
        new("End it", () =>
        {
            EndRound();
            Show();
        }),
    ];
}
