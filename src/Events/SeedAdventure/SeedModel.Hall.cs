namespace Tumbletray.Game;

/// <summary>What players see of the seed's path in the hall, and before and after levels.</summary>
public sealed partial class SeedModel : IHallButton, IStake
{
    /// <summary>The name of the seed's picture.</summary>
    internal const string Seed = "seedling";

    internal const string TitleId = "ID35600";

    /// <summary>The step that the hall's button showed on the last visit.</summary>
    int stepOnLastVisit;

    IEnumerable<Stake> IStake.CurrentStakes() => IsPlaying && streak.LengthBeforeLevel > 0 ? [new(Seed, $"-{streak.LengthBeforeLevel}")] : [];

    HallButton IHallButton.HallButton => new(HallSide.Right, SortOrder: 70, Seed, static () => UISeedView.OnShow())
    {
        SceneryToPreload = "seedpath",
        IsShown = IsShownInHall,
        SecondsLeft = () => ScheduledSecondsLeft,
        Progress = () => (Data.SeedCurLevel, GetCurStageMaxLv()),
        FlightTargets = [PosType.SeedAdv],
    };

    public override void QueueRewards(AsyncQueue queue)
    {
        if (!IsShownInHall()) return;
        // The page shows the fall from the step that the hall's button showed last.
        if (Data.SeedCurLevel < stepOnLastVisit) Data.SeedLastLevel = Math.Max(Data.SeedLastLevel, stepOnLastVisit);
        stepOnLastVisit = Data.SeedCurLevel;
        bool shouldOpenPage = IsOpenView();
        if (shouldOpenPage) queue.push(next =>
        {
            VanteoEventMark.SeedAdvProcess(Data.SeedCurLevel);
            UISeedView.OnShow(() =>
            {
                // At the top, the round is over for the player before the event ends.
                if (!Data.IsStart) EndRound();
                next();
            });
        });
    }

    /// <summary>
    /// Returns whether the page should open in the hall: the seed has found a reward, has fallen or is at the top. For other steps, the
    /// progress on the hall's button is enough.
    /// </summary>
    bool IsOpenView()
    {
        bool hasFallen = Data.SeedCurLevel < Data.SeedLastLevel;
        bool hasReachedTop = Data.SeedCurLevel > Data.SeedLastLevel && Data.SeedCurLevel >= GetCurStageMaxLv();
        return unseenRewards.Count > 0 || hasFallen || hasReachedTop;
    }

    public override void QueueIntroduction(AsyncQueue queue)
    {
        // Wins already count while the introduction waits for its turn.
        if (this.Join())
        {
            RefreshData();
            VanteoEventMark.SeedAdvBegin();
        }
        queue.push(next =>
        {
            this.MarkAsIntroduced();
            UISeedView.OnShow(next, isFirst: true);
        });
    }

    public override void QueueResult(AsyncQueue queue)
    {
        EndReward();
        // Players who never opened the page are told about the end only if the seed has climbed or found a reward.
        if (Data is { IsFirstOpened: false, SeedCurLevel: 0 } && unseenRewards.Count == 0) EndRound();
        else queue.push(next => ShowEnd(next));
    }

    /// <summary>Shows the seed's final position, then closes the round.</summary>
    internal void ShowEnd(Action? next = null) => UISeedView.OnShow(() =>
    {
        EndRound();
        next?.Invoke();
    }, isEnd: true);
}
