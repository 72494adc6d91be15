namespace Tumbletray.Game;

/// <summary>What players see of the vaults in the hall, and before and after levels.</summary>
public abstract partial class VaultModel<TModel, TData, TReward> : IHallButton, IHallPopUps, ISummaryBeforeLevel, ITesterCommands
{
    protected override RedDotType? RedDot => definition.RedDot;

    protected override int PendingCount => GetUnclaimedSteps().Count;

    // Before and after levels

    EventSummary? ISummaryBeforeLevel.Summary
    {
        get
        {
            if (!IsShownInHall() || IsOver) return null;
            var (wins, required) = Progress;
            return new(definition.Picture, definition.TitleId, $"{wins}/{required}") { SceneName = definition.SceneryName, CreatePanel = CreateCard };
        }
    }

    /// <summary>Shows the next step to reach. If all are reached, shows the next one to claim.</summary>
    SummaryCard CreateCard()
    {
        var steps = Steps;
        var next = steps.FirstOrDefault(static step => !step.IsReached) ?? steps.FirstOrDefault(static step => !step.IsClaimed);
        if (next is null) return new(definition.Picture);
        return new(definition.Picture)
        {
            CountedPicture = "cup_gold", Progress = (Math.Min(Data.PassLevel, next.Wins), next.Wins),
            Reward = new Stack { Gap = 10, Children = [.. next.Rewards.Take(2).Select(static reward => new RewardCell(reward, 150))] },
        };
    }

    /// <summary>The number of wins, and how many the next step requires. After the last step, both are equal.</summary>
    (long Done, long Goal) Progress
    {
        get
        {
            // 0 if no step requires more wins.
            int winsForNextStep = Data.ConfigLevelLimit.Find(wins => wins > Data.PassLevel);
            return (Data.PassLevel, winsForNextStep > 0 ? winsForNextStep : Math.Max(Data.PassLevel, 1));
        }
    }

    // In the hall

    protected abstract void ShowPage(Action? next, bool isRoundOver);

    HallButtonInfo IHallButton.HallButton => new(HallSide.Right, definition.ButtonSortOrder, definition.Picture, () => ShowPage(next: null, isRoundOver: false))
    {
        SceneryToPreload = definition.SceneryName,
        IsShown = IsShownInHall,
        SecondsLeft = () => RoundSecondsLeft,
        Progress = () => Progress,
        PendingCount = () => GetUnclaimedSteps().Count,
    };

    /// <summary>The pop-up doesn't open while the last round is still to be settled. The next round begins after that.</summary>
    IEnumerable<HallPopUp> IHallPopUps.HallPopUps =>
    [
        new(definition.PopUpName, next => ShowPage(next, isRoundOver: false)) { IsDue = () => IsShownInHall() && !IsOver },
    ];

    /// <summary>Queues nothing, but starts the round at once, so that wins already count. The pop-up above introduces the vault.</summary>
    public override void QueueIntroduction(AsyncQueue queue) => BeginRound();

    void BeginRound()
    {
        this.MarkAsIntroduced();
        StartRound(Schedule.Instance.GetOccurrence(Node));
    }

    public override void QueueResult(AsyncQueue queue)
    {
        if (CheckIsCanShowResult()) queue.Add(next => ShowPage(next, isRoundOver: true));
        else EndRound();
    }

    // For testers

    IEnumerable<TesterCommand> ITesterCommands.TesterCommands =>
    [
        new("Win levels", defaultNumber: 5, AddWins) { Picture = definition.Picture },
        new("Begin anew", () =>
        {
            BeginRound();
            ShowPage(next: null, isRoundOver: false);
        }),
    ];
}
