namespace Tumbletray.Game;

/// <summary>What players see of the glacier quest in the hall, and before and after levels.</summary>
public sealed partial class GlacierQuestModel : ISummaryBeforeLevel
{
    public override RaceTheme Theme => IsLong ? RaceTheme.LongGlacier : RaceTheme.Glacier;

    EventSummary? ISummaryBeforeLevel.Summary
    {
        get
        {
            // After a loss, the wait can last longer than the round.
            bool isTooLate = IsOutForRound || CanJoin && !HasTimeToWin;
            if (PendingTutorial is not null || !IsShownInHall() || isTooLate) return null;
            return new(Theme.Emblem, Theme.TitleId, $"{Data.CurProcess}/{StepCount}")
            {
                IsStartPending = CanJoin, SceneName = Theme.PopUpSceneName,
                CreatePanel = () => new RaceSummaryCard(this, static onClosed => UIGlacierQuestView.OnShow(onClosed)),
            };
        }
    }

    internal override void ShowPath(Action? next = null, bool isRoundOver = false, bool offersNextLevel = false) =>
        UIGlacierQuestView.OnShow(next, isRoundOver, offersNextLevel);

    protected override void ShowInvitation(Action? next = null) => UIGlacierStartView.OnShow(next);

    // For testers

    public override IEnumerable<TesterCommand> TesterCommands =>
    [
        .. base.TesterCommands,
        new("Change between the short and the long path", () =>
        {
            Data.IsSevenConfig = !Data.IsSevenConfig;
            // Not this class's BeginRound, which chooses the path itself.
            BeginForTester(base.BeginRound);
        }),
    ];
}
