namespace Tumbletray.Game;

/// <summary>
/// The state of a round of a <see cref="ClosedEvent{T,D}"/>. The records of the events have other names for these fields.
/// </summary>
/// <param name="End">In Unix seconds.</param>
/// <param name="IsJoined">Whether the player takes part.</param>
/// <param name="IsSettled">Whether the player has received the result.</param>
public readonly record struct ClosedRound(bool IsOpen, long End, bool IsJoined, bool IsSettled);

/// <summary>A row in the ranking of a closed event.</summary>
public sealed record ClosedRank(string UserID, string Name, string Icon, int Score);

/// <summary>A closed event, as its <see cref="ClosedPage"/> sees it.</summary>
public interface IClosedEvent
{
    long SecondsLeft { get; }

    /// <summary>Whether the round has ended for the player, but isn't settled yet.</summary>
    bool IsOver { get; }

    /// <summary>The rewards that the player has won but not received yet.</summary>
    IReadOnlyList<PropsClass> Won { get; }

    /// <summary>Settles a finished round and pays its rewards, once.</summary>
    IReadOnlyList<RewardFlight> Settle();
}

/// <summary>
/// An event that is never scheduled and that no service knows, so only testers see it. They start and end it in the testers' panel. A round
/// that the player has joined is settled once, when the player closes the event's page after the end.
/// </summary>
public abstract class ClosedEvent<T, D> : BaseModel<T, D>, IClosedEvent, ILiveEvent, IHallButton, ITesterCommands
    where T : ClosedEvent<T, D>, new()
    where D : class, new()
{
    protected const int NotRanked = int.MaxValue;

    const int Day = 86_400;

    /// <summary>Whether a tester has started the event. The required level doesn't matter then.</summary>
    bool isTested;

    /// <summary>The level that players need to take part.</summary>
    protected abstract int OpenLimit { get; }

    protected abstract ClosedRound Round { get; set; }

    protected abstract RedDotType Dot { get; }

    protected abstract ResChangeType Reason { get; }

    bool IsReached => isTested || UserModel.Instance.CurLevel >= OpenLimit;

    public long SecondsLeft => IsReached && Round.IsOpen ? Math.Max(Round.End - GameTime.Seconds, 0) : 0;

    /// <summary>Whether the player is in a round that isn't settled yet.</summary>
    public bool IsIn => IsReached && Round is { IsJoined: true, IsSettled: false };

    /// <summary>Whether the player's progress counts now, such as stars or finds from won levels.</summary>
    public bool Counts => IsIn && !IsOver;

    /// <summary>Whether there is nothing left to win. The round then ends early.</summary>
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

    /// <summary>
    /// Sets when the round ends. A round that the player has joined goes on until it is settled; otherwise this starts a new one.
    /// </summary>
    public void SetOpenStatusAndTime(bool isOpen, long end)
    {
        bool stays = IsIn;
        if (!stays) Reset();
        Round = Round with { IsOpen = isOpen, End = end, IsJoined = stays, IsSettled = false };
        SaveData();
    }

    /// <summary>Clears what is left of the last round.</summary>
    protected abstract void Reset();

    public void ChangeStartStatus()
    {
        if (SecondsLeft < 1 || Round.IsJoined) return;
        Round = Round with { IsJoined = true };
        SaveData();
    }

    public abstract IReadOnlyList<PropsClass> Won { get; }

    /// <summary>Marks the rewards in <see cref="Won"/> as received.</summary>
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

    // The ranking. It is saved with the game, because no service provides it.

    static string StandingKey => $"{typeof(T).Name}Standing";

    public IReadOnlyList<ClosedRank> Standing { get; private set; } = [];

    public void SetRankList(IEnumerable<ClosedRank> rows)
    {
        Standing = [.. rows.OrderByDescending(static row => row.Score)];
        Host.Current.Store.SetString(StandingKey, SavedText.From(Standing));
    }

    /// <summary>The index of the player's row, or -1 if there is none.</summary>
    public int OwnRow => Standing.ToList().FindIndex(static row => row.UserID != "" && row.UserID == QZRankManager.Instance.AdJustId);

    /// <summary>The player's rank, from 1, or <see cref="NotRanked"/>.</summary>
    public int GetSelfRank() => OwnRow is >= 0 and var row ? row + 1 : NotRanked;

    /// <summary>Adds to the player's score in the ranking.</summary>
    protected void Score(int more)
    {
        string own = QZRankManager.Instance.AdJustId;
        int had = Standing.FirstOrDefault(row => row.UserID == own)?.Score ?? 0;
        SetRankList([.. Standing.Where(row => row.UserID != own), new(own, UserModel.Instance.username, PlayerLook.Own.Icon, had + more)]);
    }

    /// <summary>Starts a round that lasts a day, whatever the player's level. For testers and pictures.</summary>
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

    // In the hall and for testers

    protected abstract string Thing { get; }

    protected abstract int Place { get; }

    /// <summary>Opens the invitation or, if the player has joined, the event itself.</summary>
    public abstract void Show();

    HallButton IHallButton.HallButton => new(HallSide.Right, Place, Thing, Show)
    {
        IsShown = IsShowIcon, SecondsLeft = () => SecondsLeft, Dot = Dot, IsReady = () => IsOver,
    };

    /// <summary>The command in the testers' panel that moves the player forward.</summary>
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
