namespace Tumbletray.Game;

/// <summary>What players see of these races in the hall, and before and after levels.</summary>
public abstract partial class HundredRace<TModel, TData> : IHallButton, ILevelSteps, IStake
{
    public abstract RaceTheme Theme { get; }

    public bool HasNews => hasMoved || fallenFrom is not null;

    // Before and after levels

    IEnumerable<Stake> IStake.CurrentStakes() => stepAtStake is { } step ? [new(Theme.Emblem, $"{step}/{StepCount}")] : [];

    /// <summary>
    /// Shows the path after a level. If the player has news in several races, only the first race is shown. "Steps" are the views that follow
    /// a level here, not the steps of the race.
    /// </summary>
    void ILevelSteps.AddSteps(LevelMoment moment, AsyncQueue queue)
    {
        bool isDue = moment == LevelMoment.Leaving && hasMoved || moment == LevelMoment.GivenUp && fallenFrom is not null;
        if (isDue && Participants.All<IHundredRace>().First(static race => race.HasNews) == this) queue.Add(next => ShowPath(next));
    }

    /// <param name="isRoundOver">Whether the round is over.</param>
    /// <param name="offersNextLevel">Whether the page has a button for the next level.</param>
    internal abstract void ShowPath(Action? next = null, bool isRoundOver = false, bool offersNextLevel = false);

    protected abstract void ShowInvitation(Action? next = null);

    /// <summary>Whether the player has to make a choice on the path or hasn't seen the victory yet.</summary>
    bool MustShowPath => Step > Data.SeenStep && (Step >= StepCount || BoatRewardsAt(Step).Count > 0);

    // In the hall

    HallButtonInfo IHallButton.HallButton => new(HallSide.Right, Theme.ButtonSortOrder, Theme.Emblem, () =>
    {
        if (IsRacing) ShowPath(offersNextLevel: true);
        else ShowInvitation();
    })
    {
        SceneryToPreload = Theme.PageSceneryName,
        IsShown = IsShownInHall,
        SecondsLeft = () => WaitSecondsLeft is > 0 and var wait ? Math.Min(wait, ScheduledSecondsLeft) : ScheduledSecondsLeft,
        CallToAction = () => ShouldInvite ? I18N.GetText(TextId.Start) : null,
        Progress = () => (Step, StepCount),
        RedDot = RedDot,
    };

    public override void QueueRewards(AsyncQueue queue)
    {
        if (MustShowPath) queue.Add(next => ShowPath(next));
    }

    public override void QueueIntroduction(AsyncQueue queue)
    {
        if (MayRun) queue.Add(next =>
        {
            BeginRound();
            ShowInvitation(next);
        });
    }

    public void ShowEnd(Action? next = null)
    {
        if (IsRacing) ReportEnd(Step);
        ShowPath(() =>
        {
            EndRound();
            next?.Invoke();
        }, isRoundOver: true);
    }

    public override void QueueResult(AsyncQueue queue)
    {
        bool standsOnPath = IsRacing && Step > 0;
        if (standsOnPath || MustShowPath)
        {
            queue.Add(next => ShowEnd(next));
            // The next round may already be running. It opens on the same visit, so that the player's next level counts in it. The hall doesn't
            // do that by itself after an event has shown a result.
            if (HasTimeToWin) QueueIntroduction(queue);
        }
        else
        {
            bool hasJoinedWithoutPrize = !HasPrize && Faces.Count > 0;
            if (IsRacing) ReportEnd(step: 0);
            EndRound();
            // Players who never joined, who have their prize or who can still win in the next round aren't told that the race is over. As
            // nothing is shown then, the hall itself introduces the next round on this visit.
            if (HasTimeToWin || !hasJoinedWithoutPrize) return;
            queue.Add(next => UIEventEnd.OnShow(new(Theme.TitleId, Theme.PopUpSceneName, Theme.Emblem, TextId.RaceIsOver) { IsTimeUp = true }, next));
        }
    }
}
