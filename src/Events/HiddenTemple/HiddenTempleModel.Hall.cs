namespace Tumbletray.Game;

/// <summary>What players see of the hidden temple in the hall, and before and after levels.</summary>
public sealed partial class HiddenTempleModel : IHallButton, ISummaryBeforeLevel
{
    internal const string HiddenTemple = "ID30307";

    const string PickaxePicture = "pickaxe";

    protected override RedDotType? RedDot => RedDotType.Hidden;

    /// <summary>The number of pickaxes. The column's arrow adds up the numbers of all buttons out of view.</summary>
    protected override int PendingCount => HasRedDot() ? Math.Max(Pickaxes, 1) : 0;

    /// <summary>Returns whether the event's button has a red dot.</summary>
    public bool HasRedDot() => Data.IsUnClock && (!Data.IsOpenView || IsCurCanOpen());

    // Before and after levels

    /// <summary>The pickaxes that the level will bring, as long as they are still useful.</summary>
    EventSummary? ISummaryBeforeLevel.Summary => IsNeedFlyAni()
        ? new(PickaxePicture, HiddenTemple, $"+{GetPickaxesForWin()}") { SceneName = "jungle", CreatePanel = static () => new TempleSummaryCard() }
        : null;

    // In the hall

    HallButtonInfo IHallButton.HallButton => new(HallSide.Right, SortOrder: 50, "stonemonkey", () => UIHiddenTempleView.OnShow())
    {
        SceneryToPreload = "temple",
        IsShown = IsShownInHall,
        SecondsLeft = () => RoundSecondsLeft,
        Badge = GetBadge,
        RedDot = RedDotType.Hidden,
        FlightTargets = [HallPlace.Hidden],
    };

    /// <summary>Returns the number of pickaxes for the event's button, or "Max" if no more are needed. Null without pickaxes.</summary>
    string? GetBadge()
    {
        if (CanCompleteAllBoards()) return I18N.GetText(TextId.Max);
        return Pickaxes > 0 ? $"{Pickaxes}" : null;
    }

    /// <summary>Begins a round without a view. The red dot on the event's button invites the player.</summary>
    public override void QueueIntroduction(AsyncQueue queue)
    {
        Statistics.HiddenStartTask();
        BeginRound();
    }

    /// <summary>Lets players with pickaxes left dig one last time. Players who never came and won no pickaxes see nothing.</summary>
    public override void QueueResult(AsyncQueue queue)
    {
        bool canDig = Data is { IsUnClock: true, Pickaxes: > 0 } && HasBoard;
        bool hasPlayed = Data.IsOpenView || Data.TotalHarmNum > StartPickaxes;
        if (canDig && hasPlayed) queue.Add(next => UIHiddenTempleView.OnShow(next, isRoundOver: true));
        else EndRound();
    }

    [Obsolete("Use HasRedDot")] public bool IsShowRed() => HasRedDot();
}
