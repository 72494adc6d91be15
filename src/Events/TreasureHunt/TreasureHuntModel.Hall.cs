namespace Tumbletray.Game;

/// <summary>What players see of the treasure hunt in the hall, and before and after levels.</summary>
public sealed partial class TreasureHuntModel : IHallButton, ISummaryBeforeLevel, IStake
{
    internal const string TreasureHunt = "ID1088";
    const string ParrotPicture = "parrot", ShellPicture = "shell";

    /// <summary>Whether the player has won a level since the hunt began or, if that was later, since the game started.</summary>
    bool hasWon;

    // Before and after levels

    IEnumerable<Stake> IStake.CurrentStakes()
    {
        if (streak.LengthBeforeLevel > 0 && CountsWins) yield return new(ShellPicture, StreakLights.MultiplierOf(streak.LengthBeforeLevel));
    }

    EventSummary? ISummaryBeforeLevel.Summary => !CountsWins ? null : new(ParrotPicture, TreasureHunt, $"#{Place}")
    {
        SceneName = "shore", CreatePanel = () => new StreakSummaryCard(ParrotPicture, Place, WinsInARow),
    };

    // In the hall

    HallButtonInfo IHallButton.HallButton => new(HallSide.Right, SortOrder: 35, ParrotPicture, OnHallButton)
    {
        IsShown = IsShownInHall,
        SceneryToPreload = "treasurehunt",
        SecondsLeft = () => RoundSecondsLeft,
        CallToAction = () => IsOpen && !HasJoined ? I18N.GetText(TextId.Start) : null,
        Rank = () => IsOpen ? Place : 0,
        NextWinValue = () => IsOpen ? StreakLights.MultiplierOf(WinsInARow) : "",
        IsGlowing = () => Result.IsResultDue,
        FlightTargets = [HallPlace.treasure],
    };

    void OnHallButton()
    {
        if (Result.IsResultDue) UITreasureRankView.OnShow(isRoundOver: true);
        else if (!IsOpen) UIToast.OnShow(I18N.GetText(TextId.EventIsOver));
        else if (HasJoined) UITreasureRankView.OnShow();
        else UITreasureStarView.OnShow();
    }

    /// <summary>Starts the hunt without an introduction. The player is invited after the next won level.</summary>
    public override void QueueIntroduction(AsyncQueue queue)
    {
        Statistics.TreasureEventStart();
        BeginRound();
    }

    public override void QueueStanding(AsyncQueue queue)
    {
        race.Refresh(static _ => { });
        if (hasWon && IsCanJoinRoom()) queue.Add(UITreasureApplyView.OnShow);
    }

    public override void QueueResult(AsyncQueue queue)
    {
        if (Result.IsResultDue) Result.QueueResult(queue, static next => UITreasureRankView.OnShow(next, isRoundOver: true));
        else EndRound();
    }
}
