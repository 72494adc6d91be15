namespace Tumbletray.Game;

/// <summary>The occasion of a reward, which decides the title.</summary>
public enum AwardType { None, GatePass, Reward, Gift, concatulation, Ascend, AscendGold }

/// <summary>
/// Shows rewards that have just been earned. A tap flies each of them to where it is counted:
/// <code>UIResultAwardView.OnShow(rewards, ResChangeType.Gift, next)</code>
/// The rewards are granted at once, before the view opens.
/// </summary>
public sealed class UIResultAwardView : UIEffectPanel
{
    /// <summary>
    /// The title's distance above the rewards, and the limits of its height. It stays in the open sky and clear of the counters.
    /// </summary>
    const float TitleAbove = 330, LowestTitle = 440, HighestTitle = 700;

    readonly RectNode place, burst;
    readonly Image rays;
    readonly TextI18N title, touchTips;
    readonly RewardStage stage = new() { Floor = Festival.Top.Y };
    readonly TopBar balance;

    (IReadOnlyList<RewardFlight> Rewards, AwardType Title, bool IsEndFly, IReadOnlyList<RectNode>? Targets) about;
    bool isReady;

    protected override bool EntersAgain => true;

    /// <param name="destoryCall">Called when the view has closed.</param>
    /// <param name="isAddReward">False if the player already has the rewards.</param>
    /// <param name="isEndFly">False closes the view without flying the rewards.</param>
    /// <param name="endObjs">A target for each reward, instead of its counter in the hall.</param>
    public static void OnShow(IReadOnlyList<PropsClass> props, ResChangeType typeData, Action? destoryCall = null, AwardType isShowAwardtitle = AwardType.None,
        bool isAddReward = true, bool isEndFly = true, IReadOnlyList<RectNode>? endObjs = null) =>
        OnShow(isAddReward ? RewardFlight.Grant(props, typeData) : RewardFlight.Granted(props), destoryCall, isShowAwardtitle, isEndFly, endObjs);

    /// <param name="rewards">Rewards that are already granted. The counters go up when they land.</param>
    public static void OnShow(IReadOnlyList<RewardFlight> rewards, Action? destoryCall = null, AwardType isShowAwardtitle = AwardType.None,
        bool isEndFly = true, IReadOnlyList<RectNode>? endObjs = null)
    {
        if (rewards.Count == 0) destoryCall?.Invoke();
        else UIManager.Instance.Show<UIResultAwardView>(view => view.about = (rewards, isShowAwardtitle, isEndFly, endObjs), destoryCall);
    }

    public UIResultAwardView() => Children =
    [
        place = Place("party"),
        stage.Dusk,
        rays = new Image(Bits.Rays) { Size = new(1900), Tint = Festival.Beams }.Repeat(Reactions.Turn),
        burst = new RectNode("burst") { Anchor = Anchor.Top, Offset = new(0, 60) },
        balance = new TopBar { Anchor = Anchor.Top, Offset = TopBar.Place },
        title = new TextI18N("ID1090", Lettering.OnOrange with { Size = 128, Fill = 0xFFF7B8, FillBelow = 0xFFC02E }) { Size = new(960, 190), Wrap = false },
        stage,
        touchTips = new TextI18N("ID30222", Lettering.OnScene with { Size = 56 }) { Anchor = Anchor.Bottom, Offset = new(0, 150), Size = new(900, 90) }
            .Repeat(Breathe),
        new Button { Anchor = Anchor.Fill, IsWayOut = true, Clicked = OnCloseClick },
    ];

    internal static Sequence Breathe(RectNode hint) => new Sequence().Append(hint.ScaleTo(1.06f, 0.8f, Ease.InOutSine).Loop(2, back: true));

    protected override void Refresh()
    {
        isReady = CoversScreen = false;
        balance.Active = false;
        // The view brings its own counters if none are visible.
        balance.Active = about.IsEndFly && TopBar.Instance is null;
        title.SetKeyId(about.Title switch
        {
            AwardType.GatePass => "ID1087",
            AwardType.Gift => "ID1083",
            AwardType.concatulation => "ID1091",
            AwardType.Ascend => "ID1251",
            AwardType.AscendGold => "ID1297",
            _ => "ID1090",
        });
        stage.Set(about.Rewards);
        title.Offset = new(0, Math.Clamp(stage.Top + TitleAbove, LowestTitle, HighestTitle));
        rays.Offset = new(0, (Festival.Top.Y + stage.Top) / 2);
    }

    protected override void OnEnter()
    {
        base.OnEnter();
        StopRoutines();
        place.FadeTo(1, 0.3f).From(0).Then(() => CoversScreen = true);
        rays.FadeTo(1, 0.3f);
        rays.ScaleTo(1, 0.5f, Ease.OutBack).From(0);
        title.ScaleTo(1, 0.4f, Ease.OutBack).From(0).Delay(0.1f);
        title.Alpha = 1;
        touchTips.Alpha = 0;
        burst.DestroyChildren();
        burst.Add(new Particles(Bursts.Confetti));
        Run(Present());
    }

    IEnumerator<Wait> Present()
    {
        yield return 0.25f;
        yield return Wait.For(stage.Prepare());
        SoundManager.Instance.PlaySound("common_reward.mp3");
        yield return stage.Appear();
        isReady = true;
        touchTips.FadeTo(1, 0.3f);
    }

    public override void OnCloseClick()
    {
        if (!isReady) return;
        isReady = false;
        if (about.IsEndFly) Run(FlyOff());
        else Close();
    }

    IEnumerator<Wait> FlyOff()
    {
        bool isDone = false;
        // The view's own counters would overlap what lies behind, so keep that hidden.
        CoversScreen = balance.Active;
        foreach (var part in (RectNode[])[rays, title, touchTips]) part.FadeTo(0, 0.3f);
        if (!balance.Active) place.FadeTo(0, 0.3f);
        stage.FlyOff(about.Targets, () => isDone = true);
        double latest = Host.Current.Clock.Now + UtilsTools.LongestFlight + 2;
        yield return Wait.Until(() => isDone || Host.Current.Clock.Now > latest);
        yield return 0.3f;
        Close();
    }

    protected override void OnExit() => stage.LandAll();
}
