namespace Tumbletray.Game;

/// <summary>The invitation to the racing star.</summary>
public sealed partial class UIRacingStar : UIEventStart
{
    internal const string RacingStar = "ID32674", WinsBringFuel = "ID32675";

    static RacingStarModel Star => RacingStarModel.Instance;

    public static void OnShow(Action? onClosed = null) => UIManager.Instance.Show<UIRacingStar>(onClosed: onClosed);

    public UIRacingStar() : base(RacingStar, new("stars", groundDistance: 540, hasShadow: false) { Figures = [PopUpScene.Figure("comet", size: 430)] })
    {
        PictureHeight = 620;
        Sentence.SetText(WinsBringFuel);
    }

    protected override long SecondsLeft => Star.SecondsLeft;

    protected override void OnAccepted(Action next)
    {
        Star.ChangeStartStatus();
        UIRacingStarAward.OnShow(next);
    }
}

/// <summary>The page with all steps, the last one at the top. Each step is a tank, which the player fills with petrol by winning levels.</summary>
public sealed partial class UIRacingStarAward : TesterOnlyPage
{
    readonly ListView<RacingStarAwardItem> steps;

    static RacingStarModel Star => RacingStarModel.Instance;

    static int Count => RacingStarController.Instance.RacingStarConfigs().Count;

    public static void OnShow(Action? onClosed = null) => UIManager.Instance.Show<UIRacingStarAward>(onClosed: onClosed);

    public UIRacingStarAward()
        : base(Star, "racingstar", 0x4A62D8, titleId: UIRacingStar.RacingStar, textId: UIRacingStar.WinsBringFuel, picture: "comet") => Content =
    [
        steps = PathStep.CreateList(
            () => new RacingStarAwardItem(Claim),
            static (item, row) => item.Init(StepAt(row)),
            static row => PathStep.HeightOf(StepAt(row), Star.CurrentStep)),
    ];

    /// <summary>Returns the step in a row of the list, which starts with the last step.</summary>
    static int StepAt(int row) => Count - 1 - row;

    static int RowOf(int step) => Count - 1 - step;

    protected override void Refresh()
    {
        base.Refresh();
        // The chests on the steps already show what the player has won.
        Rewards.Active = false;
        ShowSteps();
        // When all tanks are full, the page shows the last step.
        int visibleStep = Math.Min(Star.CurrentStep, Count - 1);
        steps.ScrollTo(RowOf(visibleStep), alignment: PathStep.CurrentStepPosition);
    }

    void ShowSteps()
    {
        steps.Count = Count;
        steps.Refresh();
    }

    void Claim(int index)
    {
        if (Star.ReciveRacingStarReward(index) is { } rewards) UIRewardsView.OnShow(rewards, Refresh);
    }

    sealed class RacingStarAwardItem : PathStep
    {
        int index;

        public RacingStarAwardItem(Action<int> claim) :
            base("step_gold", characterModel: "comet", progressPicture: "fuel", colour: 0x2F8BFF)
        {
            FadeHeight = 1500;
            Reward.Tapped = () =>
            {
                if (Reward.IsClaimable) claim(index);
                else RewardTooltip.OnShow(Reward, RacingStarController.Instance.GetRacingStarConfig(index)?.PropsClass ?? []);
            };
        }

        /// <param name="index">The number of the step, from 0 for the lowest. The page shows it from 1.</param>
        public void Init(int index)
        {
            this.index = index;
            if (Star.GetRacingStarData(index) is not { } step) return;
            Reward.Picture.Sprite = Things.LargeSpriteOf(index == Count - 1 ? "chest_gold" : "chest_blue");
            Reward.IsClaimable = step.State == RacingStarDataState.RacingStarDataState_FINSHED;
            Reward.IsClaimed = step.State == RacingStarDataState.RacingStarDataState_REWARDED;
            Show(step: index + 1, currentStep: Star.CurrentStep + 1, done: step.PetrolProcess, goal: step.Petrol);
        }
    }
}
