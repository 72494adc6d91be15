namespace Tumbletray.Game;

/// <summary>What players see of the crown ladder in the hall, and before and after levels.</summary>
public sealed partial class CollectModel : // alias CrownLadderModel
    IHallButton, IHallFlight, IHallPopUps, ISummaryBeforeLevel, ITesterCommands
{
    internal const string CrownCollection = "ID30305";

    /// <summary>The number of crowns that haven't flown to their button in the hall yet.</summary>
    int crownsToFly;

    /// <summary>Whether the booster that doubles crowns was active when the player last won crowns.</summary>
    bool isDoubled;

    /// <summary>
    /// The theme that the schedule has chosen for the player's round. It stays after the end of the round, when the schedule has no round or
    /// already the next one.
    /// </summary>
    internal CrownLadderTheme Theme
    {
        get
        {
            if (Schedule.Instance.GetOccurrence(Node) is { } occurrence && occurrence.GetStartTime() == Data.StartTimes)
                field = occurrence.GetInfos().GetValueOrDefault("look") == CrownLadderTheme.Frost.Suffix ? CrownLadderTheme.Frost : CrownLadderTheme.Velvet;
            return field;
        }
    } = CrownLadderTheme.Velvet;

    // Before and after levels

    EventSummary? ISummaryBeforeLevel.Summary
    {
        get
        {
            if (!IsOpen || !IsShownInHall() || Current is not var (step, row)) return null;
            return new(Theme.Crown, CrownCollection, $"{step.Process}/{row.ModelNum}")
            {
                SceneName = Theme.PopUpSceneName,
                CreatePanel = () => new SummaryCard(Theme.King)
                {
                    CountedPicture = Theme.Crown, Progress = (step.Process, row.ModelNum), Reward = new RewardCell(new(row.PropID, row.RewardNum), 210),
                },
            };
        }
    }

    // In the hall

    HallButtonInfo IHallButton.HallButton => new(HallSide.Right, SortOrder: 20, "king", OpenPage)
    {
        // Each round can have another theme.
        CurrentPicture = () => Theme.King,
        SceneryToPreload = Theme.PageSceneryName,
        IsShown = IsShownInHall,
        SecondsLeft = () => RoundSecondsLeft,
        Progress = () => Current is var (step, row) ? (step.Process, row.ModelNum) : (0, 1),
        Stage = () => Data.CurrentStep,
        Reward = () => Current is var (_, row) ? new(row.PropID, row.RewardNum) : null,
        FlightTargets = [HallPlace.CollectObj, HallPlace.doubleColl],
    };

    internal void OpenPage()
    {
        if (IsOpen) UICrownLadderView.OnShow();
        else UIToast.OnShow(I18N.GetText(TextId.EventIsOver));
    }

    public override void QueueIntroduction(AsyncQueue queue)
    {
        this.MarkAsIntroduced();
        // This starts the new round. Nothing is queued, because new players see the page as one of the hall's pop-ups.
        UpdateRound();
    }

    /// <summary>If the player was away for long, the next round may already be running. It then starts here.</summary>
    public override void QueueResult(AsyncQueue queue)
    {
        UpdateRound();
        if (Data.IsUnLock) this.MarkAsIntroduced();
    }

    /// <summary>Lets the crowns fly to their button and pays the rewards of the steps that they have reached.</summary>
    HallFlight? IHallFlight.TakePendingFlight()
    {
        int count = crownsToFly;
        crownsToFly = 0;
        var rewards = PayReachedSteps();
        if (count == 0 && rewards.Count == 0) return null;
        // The rewards follow the crowns, so at least one crown flies.
        return new(Theme.Crown, Math.Max(count, 1), HallPlace.CollectObj)
        {
            IsDoubled = isDoubled && count > 0, NextStep = rewards.Count == 0 ? null : next => ShowRewards(rewards, next),
        };
    }

    /// <summary>Lets the rewards fly to their counters. The next step follows when all have landed.</summary>
    static void ShowRewards(IReadOnlyList<RewardFlight> rewards, Action next)
    {
        var onRewardLanded = AsyncQueue.CreateCallCounter(calls: rewards.Count, onLastCall: next);
        foreach (var reward in rewards) RewardAnimator.Instance.FlyFromMiddle(reward, onRewardLanded);
    }

    IEnumerable<HallPopUp> IHallPopUps.HallPopUps =>
    [
        new("event_collectTask", UICrownLadderView.OnShow) { IsDue = () => !Data.IsOpenCollectHlep && IsShownInHall() },
    ];

    // For pictures and testers

    public override void FillWithSampleProgress()
    {
        UpdateRound();
        OnOpenCollectHelpView();
    }

    IEnumerable<TesterCommand> ITesterCommands.TesterCommands =>
    [
        new("Collect crowns", defaultNumber: 5, count =>
        {
            CountCollected("crown", count);
            crownsToFly += count;
            UITesterPanel.ShowChangesInHall();
        }) { Picture = "crown" },
        new("Begin the ladder anew", RefreshCollect),
        new("Show the help again", () => Data.IsOpenCollectHlep = false),
    ];
}
