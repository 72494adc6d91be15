namespace Tumbletray.Game;

/// <summary>
/// The page of the crown ladder: a path through the king's hall, with the first step at the bottom. The king stands in front of the current
/// step.
/// </summary>
public partial class UICollectReward : UIPage // alias UICrownLadderView
{
    readonly ListView<UICollectRewardItem> rows;

    /// <summary>The kind of ticket whose next step the page shows first; 0 for the current step.</summary>
    int ticketType;

    static CrownLadderModel Ladder => CrownLadderModel.Instance;

    protected override bool ReplaysEntrance => true;

    public static void OnShow(Action? onClosed = null) => OnShow(ticketType: 0, onClosed);

    /// <param name="ticketType">
    /// 0 scrolls to the current step. <see cref="CollectController.SilverTickets"/> or <see cref="CollectController.GoldTickets"/> scrolls to the
    /// next step that pays such tickets for Sunken Treasure.
    /// </param>
    public static void OnShow(int ticketType, Action? onClosed)
    {
        if (Ladder.Theme == CrownLadderTheme.Frost)
            UIManager.Instance.Show<UIFrostCrownLadderView>(view => view.ticketType = ticketType, onClosed);
        else UIManager.Instance.Show<UICrownLadderView>(view => view.ticketType = ticketType, onClosed);
    }

    public UICollectReward() : this(CrownLadderTheme.Velvet)
    {
    }

    private protected UICollectReward(CrownLadderTheme theme)
        : base(theme.PageSceneryName, theme.Colour, CrownLadderModel.CrownCollection, () => Ladder.RoundSecondsLeft, ShowHelp)
    {
        Content =
        [
            rows = PathStep.CreateList<UICollectRewardItem>(
                create: () => new(theme, Claim),
                fill: static (row, i) => row.ScrollCellIndex(stepNumber: Count - i),
                heightOf: static i => PathStep.HeightOf(Count - i, Ladder.Data.CurrentStep)),
            new TextButton(TextId.Play, OpenNextLevelPopUp) { Anchor = Anchor.Bottom, Offset = new(0, 170), Size = new(600, 180) },
        ];
        this.Listen(EventGlobal.EverySecond, () =>
        {
            if (IsOpen && Ladder.RoundSecondsLeft < 1) Close();
        });
    }

    /// <summary>Pays the reached steps that weren't paid automatically, and shows the next one.</summary>
    void Claim(UICollectRewardItem row)
    {
        // Negative, so the rewards hang above the step.
        RewardRise.Show(row, Ladder.PayReachedSteps(), distanceBelow: -190);
        ShowSteps();
    }

    static int Count => Ladder.Data.CollectDataDic.Count;

    static void ShowHelp()
    {
        var theme = Ladder.Theme;
        // Each line has a scene, a picture in front of it and a text.
        UIPictureHelpView.OnShow(
            CrownLadderModel.CrownCollection,
            ("table", theme.Crown, "ID32610"), // Find the crowns in levels.
            (theme.PopUpSceneName, "gift", "ID32611"), // Every goal you reach brings a reward.
            (theme.PopUpSceneName, "double_crown", "ID32612")); // With Double Crowns, each one counts twice.
    }

    void ShowSteps()
    {
        rows.Count = Count;
        rows.Refresh();
    }

    protected override void Refresh()
    {
        // Tells the schedule that the player has seen the event.
        Schedule.Instance.CountAsSeen(ScheduleNode.ps_mainTop);
        ShowSteps();
        int step = ticketType > 0 ? Ladder.GetTicketsRewardIndex(ticketType) : -1;
        if (step < 1) step = Ladder.Data.CurrentStep;
        rows.ScrollTo(Math.Clamp(Count - step, 0, Math.Max(Count - 1, 0)), alignment: PathStep.CurrentStepPosition);
        if (Ladder.Data.IsOpenCollectHlep) return;
        Ladder.OnOpenCollectHelpView();
        After(0.5f, ShowHelp);
    }
}

/// <summary>The page with the king's hall in ice.</summary>
public sealed class UIFrostCrownLadderView() : UICrownLadderView(CrownLadderTheme.Frost);

/// <summary>A step with its reward and the crowns that it requires.</summary>
sealed class UICollectRewardItem : PathStep
{
    /// <summary>
    /// The invisible button over the reward. Only active while the reward can be claimed. The reward's own button would also react before and
    /// afterwards, so it is off.
    /// </summary>
    internal GameButton ClaimButton { get; }

    /// <param name="claim">Called when the player claims the reward of a reached step.</param>
    public UICollectRewardItem(CrownLadderTheme theme, Action<UICollectRewardItem> claim) : base(
        theme.StepModel, characterModel: theme.King, progressPicture: theme.Crown, theme.Colour)
    {
        Reward.Interactable = false;
        FadeHeight = 1820;
        ClaimButton = Add(new GameButton { Size = new(PathReward.FullWidth, PathReward.FullHeight), Tapped = () => claim(this) });
    }

    /// <summary>Shows a step.</summary>
    /// <param name="stepNumber">From 1.</param>
    public void ScrollCellIndex(int stepNumber)
    {
        var ladder = CrownLadderModel.Instance;
        if (ladder.GetCollectData(stepNumber) is not { } step || CollectController.Instance.GetCollectConfigDB(stepNumber) is not { } row) return;
        var reward = new ItemAmount(row.PropID, row.RewardNum);
        AssetLoader.Instance.LoadRewardIcon(Reward.Picture, reward.ItemId);
        Reward.Amount = RewardCell.FormatAmount(reward);
        Reward.IsClaimed = step.State == CollectState.CollectState_REWARDED;
        Reward.IsClaimable = step.State == CollectState.CollectState_FINSHED;
        Show(stepNumber, ladder.Data.CurrentStep, step.Process, row.ModelNum);
        ClaimButton.Active = Reward.IsClaimable;
        ClaimButton.Offset = Reward.Offset;
    }
}
