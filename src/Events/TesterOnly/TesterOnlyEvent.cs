namespace Tumbletray.Game;

/// <summary>
/// The state of a round of a <see cref="TesterOnlyEvent{T,D}"/>. The records of the events have other names for these fields.
/// </summary>
/// <param name="End">In Unix seconds.</param>
/// <param name="IsJoined">Whether the player takes part.</param>
/// <param name="IsSettled">Whether the player has received the result.</param>
public readonly record struct TesterOnlyRound(bool IsOpen, long End, bool IsJoined, bool IsSettled);

/// <summary>A row in the ranking of a <see cref="TesterOnlyEvent{T,D}"/>.</summary>
public sealed record TesterOnlyRankRow(string UserID, string Name, string Icon, int Score);

/// <summary>A <see cref="TesterOnlyEvent{T,D}"/>, as its <see cref="TesterOnlyPage"/> sees it.</summary>
public interface ITesterOnlyEvent
{
    long SecondsLeft { get; }

    /// <summary>Whether the round has ended for the player, but isn't settled yet.</summary>
    bool IsOver { get; }

    /// <summary>The rewards that the player has won but not received yet.</summary>
    IReadOnlyList<ItemAmount> DueRewards { get; }

    /// <summary>Settles a finished round and pays its rewards, once.</summary>
    IReadOnlyList<RewardFlight> Settle();
}

/// <summary>
/// An event that is never scheduled and that no service knows, so only testers see it. They start and end it in the testers' panel. A round
/// that the player has joined is settled once, when the player closes the event's page after the end.
/// </summary>
public abstract class TesterOnlyEvent<TModel, TData> : BaseModel<TModel, TData>, ITesterOnlyEvent, IHallButton, ITesterCommands
    where TModel : TesterOnlyEvent<TModel, TData>, new()
    where TData : class, new()
{
    protected const int Unranked = int.MaxValue;

    /// <summary>Whether a tester has started the event. The required level doesn't matter then.</summary>
    bool isStartedByTester;

    /// <summary>The level that players need to take part.</summary>
    protected abstract int RequiredLevel { get; }

    protected abstract TesterOnlyRound Round { get; set; }

    protected abstract RedDotType RedDot { get; }

    protected abstract ChangeReason Reason { get; }

    bool IsUnlocked => isStartedByTester || UserModel.Instance.CurLevel >= RequiredLevel;

    public long SecondsLeft => IsUnlocked && Round.IsOpen ? Math.Max(Round.End - GameTime.Seconds, 0) : 0;

    /// <summary>Whether the player is in a round that isn't settled yet.</summary>
    public bool IsTakingPart => IsUnlocked && Round is { IsJoined: true, IsSettled: false };

    /// <summary>Whether the player's progress counts now, such as stars or finds from won levels.</summary>
    public bool CountsProgress => IsTakingPart && !IsOver;

    /// <summary>Whether there is nothing left to win. The round then ends early.</summary>
    protected virtual bool HasWonEverything => false;

    public bool IsOver => IsTakingPart && (SecondsLeft < 1 || HasWonEverything);

    public bool IsShownInHall() => !Round.IsSettled && (SecondsLeft > 0 || IsTakingPart);

    public override void InitData()
    {
        base.InitData();
        if (SavedText.Load<List<TesterOnlyRankRow>>(RankingKey) is { } ranking)
        {
            // There is only a ranking if a tester has started the event.
            isStartedByTester = true;
            Ranking = ranking;
        }
        GameController.Instance.RedDots.Register(RedDot, () => IsOver || SecondsLeft > 0 && !Round.IsJoined);
    }

    protected override void BeforeSave() => GameController.Instance.RedDots.UpdateDot(RedDot);

    /// <summary>
    /// Sets when the round ends. A round that the player has joined goes on until it is settled; otherwise this starts a new one.
    /// </summary>
    public void SetOpenStatusAndTime(bool isOpen, long end)
    {
        bool continues = IsTakingPart;
        if (!continues) ResetProgress();
        Round = Round with { IsOpen = isOpen, End = end, IsJoined = continues, IsSettled = false };
        SaveData();
    }

    /// <summary>Clears what is left of the last round.</summary>
    protected abstract void ResetProgress();

    /// <summary>Lets the player join the round, if one is running.</summary>
    public void ChangeStartStatus()
    {
        if (SecondsLeft < 1 || Round.IsJoined) return;
        Round = Round with { IsJoined = true };
        SaveData();
    }

    public abstract IReadOnlyList<ItemAmount> DueRewards { get; }

    /// <summary>Marks the rewards in <see cref="DueRewards"/> as received.</summary>
    protected abstract void MarkAsReceived();

    public IReadOnlyList<RewardFlight> Settle()
    {
        if (!IsOver) return [];
        var rewards = ItemAmount.AddUp(DueRewards);
        MarkAsReceived();
        Round = Round with { IsSettled = true };
        SaveData();
        return RewardFlight.Grant(rewards, Reason);
    }

    // The ranking. It is saved with the game, because no service provides it.

    static string RankingKey => $"{typeof(TModel).Name}Standing";

    public IReadOnlyList<TesterOnlyRankRow> Ranking { get; private set; } = [];

    public void SetRankList(IEnumerable<TesterOnlyRankRow> rows)
    {
        Ranking = [.. rows.OrderByDescending(static row => row.Score)];
        Host.Current.Store.SetString(RankingKey, SavedText.Serialize(Ranking));
    }

    /// <summary>The index of the player's row, or -1 if there is none.</summary>
    public int OwnIndex => Ranking.ToList().FindIndex(static row => row.UserID != "" && row.UserID == PlayerData.Id);

    /// <summary>The player's rank, from 1, or <see cref="Unranked"/>.</summary>
    public int GetSelfRank() => OwnIndex is >= 0 and var index ? index + 1 : Unranked;

    /// <summary>Adds to the player's score in the ranking.</summary>
    protected void AddScore(int points)
    {
        string ownId = PlayerData.Id;
        int previousScore = Ranking.FirstOrDefault(row => row.UserID == ownId)?.Score ?? 0;
        TesterOnlyRankRow ownRow = new(ownId, UserModel.Instance.Name, PlayerLook.Own.Icon, previousScore + points);
        SetRankList([.. Ranking.Where(row => row.UserID != ownId), ownRow]);
    }

    /// <summary>Starts a round that lasts a day, whatever the player's level. For testers and pictures.</summary>
    internal void BeginRound()
    {
        isStartedByTester = true;
        SetRankList([new(UserID: "1", Name: "Momo", Icon: "4", Score: 9), new("2", "Jonas", "5", 6), new("3", "Aiko", "6", 2), new("4", "Valentina", "7", 0)]);
        // Otherwise a round that the player has joined would go on.
        Round = Round with { IsJoined = false };
        SetOpenStatusAndTime(isOpen: true, GameTime.Seconds + TimeSpan.SecondsPerDay);
    }

    internal void EndRound()
    {
        Round = Round with { End = GameTime.Seconds };
        SaveData();
    }

    // In the hall and for testers

    protected abstract string Picture { get; }

    /// <inheritdoc cref="HallButtonInfo.SortOrder"/>
    protected abstract int ButtonSortOrder { get; }

    /// <summary>Opens the invitation or, if the player has joined, the event itself.</summary>
    public abstract void Show();

    HallButtonInfo IHallButton.HallButton => new(HallSide.Right, ButtonSortOrder, Picture, Show)
    {
        IsShown = IsShownInHall, SecondsLeft = () => SecondsLeft, RedDot = RedDot, IsGlowing = () => IsOver,
    };

    /// <summary>The command in the testers' panel that moves the player forward.</summary>
    protected abstract TesterCommand ProgressCommand { get; }

    IEnumerable<TesterCommand> ITesterCommands.TesterCommands =>
    [
        new("Begin it for a day", () =>
        {
            BeginRound();
            Show();
        }) { Picture = Picture },
        ProgressCommand,
        new("End it", () =>
        {
            EndRound();
            Show();
        }),
    ];

    [Obsolete("Use IsShownInHall")] public bool IsShowIcon() => IsShownInHall();
}
