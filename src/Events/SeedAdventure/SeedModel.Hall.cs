namespace Tumbletray.Game;

/// <summary>What players see of the seed's path in the hall, and before and after levels.</summary>
public sealed partial class SeedModel : IHallButton, IStake
{
    /// <summary>The name of the seed's picture.</summary>
    internal const string SeedPicture = "seedling";

    internal const string Beanstalk = "ID35600";

    /// <summary>Whether the player has opened the page in this round.</summary>
    bool HasOpenedPage => Data.IsFirstOpened;

    /// <summary>The step that the hall's button showed on the last visit.</summary>
    int stepOnLastVisit;

    IEnumerable<Stake> IStake.CurrentStakes() =>
        IsPlaying && streak.LengthBeforeLevel > 0 ? [new(SeedPicture, $"-{streak.LengthBeforeLevel}")] : [];

    HallButtonInfo IHallButton.HallButton => new(HallSide.Right, SortOrder: 70, SeedPicture, static () => UISeedView.OnShow())
    {
        SceneryToPreload = "seedpath",
        IsShown = IsShownInHall,
        SecondsLeft = () => ScheduledSecondsLeft,
        Progress = () => (Step, TopStep),
        FlightTargets = [HallPlace.SeedAdv],
    };

    public override void QueueRewards(AsyncQueue queue)
    {
        if (!IsShownInHall()) return;
        // The page shows the fall from the step that the hall's button showed last.
        if (Step < stepOnLastVisit)
        {
            Data.SeedLastLevel = Math.Max(Data.SeedLastLevel, stepOnLastVisit);
            SaveData();
        }
        stepOnLastVisit = Step;
        bool shouldOpenPage = ShouldOpenPage();
        if (shouldOpenPage) queue.Add(next =>
        {
            Statistics.SeedAdvProcess(Step);
            UISeedView.OnShow(() =>
            {
                // At the top, the round is over for the player before the event ends.
                if (!CanClimb) EndRound();
                next();
            });
        });
    }

    /// <summary>
    /// Returns whether the page should open in the hall: the seed has found a reward, has fallen or is at the top. For other steps, the
    /// progress on the hall's button is enough.
    /// </summary>
    bool ShouldOpenPage()
    {
        bool hasFallen = Step < Data.SeedLastLevel;
        bool hasReachedTop = Step > Data.SeedLastLevel && Step >= TopStep;
        return unseenRewards.Count > 0 || hasFallen || hasReachedTop;
    }

    public override void QueueIntroduction(AsyncQueue queue)
    {
        // Wins already count while the introduction waits for its turn.
        if (this.Join())
        {
            BeginRound();
            Statistics.SeedAdvBegin();
        }
        queue.Add(next =>
        {
            this.MarkAsIntroduced();
            UISeedView.OnShow(next, isIntroduction: true);
        });
    }

    public override void QueueResult(AsyncQueue queue)
    {
        EndClimb();
        // Players who never opened the page are told about the end only if the seed has climbed or found a reward.
        if (!HasOpenedPage && Step == 0 && unseenRewards.Count == 0) EndRound();
        else queue.Add(next => ShowEnd(next));
    }

    /// <summary>Shows the seed's final position, then closes the round.</summary>
    internal void ShowEnd(Action? next = null) => UISeedView.OnShow(() =>
    {
        EndRound();
        next?.Invoke();
    }, isRoundOver: true);
}
