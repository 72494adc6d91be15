namespace Tumbletray.Game;

/// <summary>One reward that the player has springs up in the middle of the screen and flies to where it is counted.</summary>
public sealed class UIFlySingleAwardView : UIPanel
{
    readonly RewardStage stage;
    PropsClass award = new();

    public override UILayer UILayer => UILayer.Effect;

    protected override bool EntersAgain => true;

    public static void OnShow(PropsClass AwardData, Action? callBack = null) => UIManager.Instance.Show<UIFlySingleAwardView>(view => view.award = AwardData, callBack);

    public UIFlySingleAwardView() => Children = [stage = new RewardStage()];

    protected override void OnEnter()
    {
        base.OnEnter();
        StopRoutines();
        Run(Fly());
    }

    IEnumerator<Wait> Fly()
    {
        var flights = RewardFlight.Granted([award]);
        if (flights.Count > 0)
        {
            stage.Set(flights);
            yield return stage.Appear() + 0.3f;
            stage.FlyOff(null, () => { });
            yield return UtilsTools.LongestFlight;
        }
        Close();
    }
}

/// <summary>Rewards that the player has are shown once more and fly.</summary>
public static class UIRewardView
{
    public static void OnShow(IReadOnlyList<PropsClass> propsClasses, Action? callBack = null) =>
        UIResultAwardView.OnShow(propsClasses, default, callBack, isAddReward: false);
}

/// <summary>Rewards that the player has are shown, and that is all.</summary>
public static class UIRewardMupView
{
    public static void OnShow(IReadOnlyList<PropsClass> list, Action? action = null) =>
        UIResultAwardView.OnShow(list, default, action, isAddReward: false, isEndFly: false);
}
