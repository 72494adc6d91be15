namespace Tumbletray.Game;

/// <summary>The invitation to the racing star.</summary>
public sealed class UIRacingStar : UIEventStart
{
    static RacingStarModel Star => RacingStarModel.Instance;

    public static void OnShow(Action? closed = null) => UIManager.Instance.Show<UIRacingStar>(closed: closed);

    public UIRacingStar() : base("ID32674", new("stars", 540, isFree: true) { Crowd = [Stage.Standing("comet", 430)] })
    {
        Room = 620;
        Sentence.SetKeyId("ID32675");
    }

    protected override long SecondsLeft => Star.SecondsLeft;

    protected override void Begin(Action next)
    {
        Star.ChangeStartStatus();
        UIRacingStarAward.OnShow(next);
    }

    [PictureScene("racingstar-start")]
    static void Picture(Host host)
    {
        HallScenes.Stand(host);
        Star.BeginRound();
        OnShow();
    }
}

/// <summary>The page with all steps, the last one at the top. Each step is a tank that won levels fill.</summary>
public sealed class UIRacingStarAward : ClosedPage
{
    readonly ListView<RacingStarAwardItem> steps;

    static RacingStarModel Star => RacingStarModel.Instance;

    static int Count => RacingStarController.Instance.RacingStarConfigs().Count;

    public static void OnShow(Action? closed = null) => UIManager.Instance.Show<UIRacingStarAward>(closed: closed);

    public UIRacingStarAward() : base(Star, "racingstar", 0x4A62D8, "ID32674", "ID32675", "comet") => Content =
    [
        steps = JourneyStep.List(
            () => new RacingStarAwardItem(Take),
            static (step, line) => step.Init(Count - 1 - line),
            static line => JourneyStep.HighOf(Count - 1 - line, Star.Now)),
    ];

    protected override void Refresh()
    {
        base.Refresh();
        // The chests on the steps already show what the player has won.
        Won.Active = false;
        ShowSteps();
        steps.ScrollTo(Count - 1 - Math.Min(Star.Now, Count - 1), place: JourneyStep.Standing);
    }

    void ShowSteps()
    {
        steps.Count = Count;
        steps.Refresh();
    }

    void Take(int rank)
    {
        if (Star.ReciveRacingStarReward(rank) is { } prize) UIResultAwardView.OnShow(prize, Refresh);
    }

    sealed class RacingStarAwardItem : JourneyStep
    {
        int rank;

        public RacingStarAwardItem(Action<int> take) : base("step_gold", "comet", "fuel", 0x2F8BFF)
        {
            Horizon = 1500;
            Prize.Clicked = () =>
            {
                if (Prize.IsWaiting) take(rank);
                else RewardTipsShow.OnShow(Prize, RacingStarController.Instance.GetRacingStarConfig(rank)?.PropsClass ?? []);
            };
        }

        public void Init(int rank)
        {
            this.rank = rank;
            if (Star.GetRacingStarData(rank) is not { } step) return;
            Prize.Thing.Sprite = Things.LargePortrait(rank == Count - 1 ? "chest_gold" : "chest_blue");
            Prize.IsWaiting = step.State == RacingStarDataState.RacingStarDataState_FINSHED;
            Prize.IsTaken = step.State == RacingStarDataState.RacingStarDataState_REWARDED;
            Show(rank + 1, Star.Now + 1, step.PetrolProcess, step.Petrol);
        }
    }

    [PictureScene("racingstar")]
    static void Picture(Host host)
    {
        GameStart.Skip(host);
        Star.BeginRound();
        Star.ChangeStartStatus();
        Star.addProgress(12);
        for (int rank = 0; rank < 3; rank++) Star.ReciveRacingStarReward(rank);
        OnShow();
    }
}
