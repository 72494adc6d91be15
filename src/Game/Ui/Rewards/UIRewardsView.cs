namespace Tumbletray.Game;

/// <summary>The occasion of a reward, which decides the title. Ascend and AscendGold belong to the Winner's Vault.</summary>
public enum AwardType { None, GatePass, Reward, Gift, concatulation, Ascend, AscendGold, DailyTasks }

/// <summary>
/// Shows rewards that the player has just received. A tap flies each of them to where it is counted:
/// <code>UIRewardsView.OnShow(SignModel.Instance.TrySigned(factor: 1), next)</code>
/// </summary>
public sealed class UIResultAwardView : UIPopUp // alias UIRewardsView
{
    /// <summary>
    /// The title's distance above the rewards, and the limits of its height. It stays in the open sky and clear of the counters.
    /// </summary>
    const float TitleDistance = 330, LowestTitle = 440, HighestTitle = 700;

    // The titles
    const string YourRewards = "ID1090", Gift = "ID1083";

    readonly RectNode scenery, burst;
    readonly Image rays;
    readonly TextI18N title, continueHint;
    readonly RewardDisplay display = new() { Floor = Festival.StageTop.Y };
    readonly TopBar counters;

    (IReadOnlyList<RewardFlight> Rewards, AwardType Occasion, bool FliesRewards, IReadOnlyList<RectNode>? Targets) content;
    protected override bool ReplaysEntrance => true;

    /// <summary>Whether all rewards are visible, so that a tap takes them.</summary>
    internal bool ShowsRewards { get; private set; }

    /// <summary>Grants rewards at once, then shows them. For methods that mark these rewards as taken.</summary>
    public static void OnShow(IReadOnlyList<ItemAmount> rewards, ChangeReason reason, Action? onClosed = null, AwardType occasion = AwardType.None,
        bool fliesRewards = true, IReadOnlyList<RectNode>? targets = null) =>
        OnShow(RewardFlight.Grant(rewards, reason), onClosed, occasion, fliesRewards, targets);

    /// <summary>Shows rewards that are already granted, and grants nothing.</summary>
    /// <param name="onClosed">Called when the view has closed, or at once if there are no rewards.</param>
    /// <param name="occasion">Decides the title.</param>
    /// <param name="fliesRewards">False closes the view without flying the rewards.</param>
    /// <param name="targets">A target for each reward, instead of its counter in the hall.</param>
    public static void OnShow(IReadOnlyList<RewardFlight> rewards, Action? onClosed = null, AwardType occasion = AwardType.None,
        bool fliesRewards = true, IReadOnlyList<RectNode>? targets = null)
    {
        if (rewards.Count == 0) onClosed?.Invoke();
        else UIManager.Instance.Show<UIRewardsView>(view => view.content = (rewards, occasion, fliesRewards, targets), onClosed);
    }

    public UIResultAwardView() => Children =
    [
        scenery = SceneryBackground("party"),
        display.Shade,
        rays = new Image(EffectSprites.Rays) { Size = new(1900), Tint = Festival.BeamColour }.Repeat(Reactions.Turn),
        burst = new RectNode("burst") { Anchor = Anchor.Top, Offset = new(0, 60) },
        counters = new TopBar { Anchor = Anchor.Top, Offset = TopBar.HallOffset },
        title = new TextI18N(YourRewards, TextStyles.OnOrange with { Size = 128, Fill = 0xFFF7B8, FillBottom = 0xFFC02E })
        {
            Size = new(960, 190), Wrap = false,
        },
        display,
        continueHint = new TextI18N(TextId.TapToContinue, TextStyles.OnScene with { Size = 56 })
        {
            Anchor = Anchor.Bottom, Offset = new(0, 150), Size = new(900, 90),
        }.Repeat(Reactions.SlowPulse),
        new Button { Anchor = Anchor.Fill, ReactsToEscape = true, Tapped = OnCloseClick },
    ];

    protected override void Refresh()
    {
        ShowsRewards = CoversScreen = false;
        // The view shows its own counters if no others are visible. Hide them first, so that they aren't found here.
        counters.Active = false;
        counters.Active = content.FliesRewards && TopBar.Instance is null;
        title.SetText(content.Occasion switch
        {
            AwardType.GatePass => TextId.SeasonPass,
            AwardType.Gift => Gift,
            AwardType.concatulation => TextId.Congratulations,
            AwardType.Ascend => TextId.WinnersVault,
            AwardType.AscendGold => TextId.GoldenVault,
            AwardType.DailyTasks => TextId.DailyTasks,
            _ => YourRewards,
        });
        display.SetRewards(content.Rewards);
        title.Offset = new(0, Math.Clamp(display.Top + TitleDistance, LowestTitle, HighestTitle));
        rays.Offset = new(0, (Festival.StageTop.Y + display.Top) / 2);
    }

    protected override void OnEnter()
    {
        base.OnEnter();
        StopRoutines();
        scenery.FadeTo(1, 0.3f).From(0).Then(() => CoversScreen = true);
        rays.FadeTo(1, 0.3f);
        rays.ScaleTo(1, 0.5f, Ease.OutBack).From(0);
        title.ScaleTo(1, 0.4f, Ease.OutBack).From(0).Delay(0.1f);
        title.Alpha = 1;
        continueHint.Alpha = 0;
        burst.DestroyChildren();
        burst.Add(new Particles(ParticleEffects.Confetti));
        Run(ShowRewards());
    }

    IEnumerator<Wait> ShowRewards()
    {
        yield return 0.25f;
        SoundManager.Instance.PlaySound("common_reward.mp3");
        yield return display.Appear();
        ShowsRewards = true;
        continueHint.FadeTo(1, 0.3f);
    }

    public override void OnCloseClick()
    {
        if (!ShowsRewards) return;
        ShowsRewards = false;
        if (content.FliesRewards) Run(FlyOff());
        else Close();
    }

    IEnumerator<Wait> FlyOff()
    {
        // The view's own counters would overlap what lies behind, so keep that hidden.
        CoversScreen = counters.Active;
        foreach (var part in (RectNode[])[rays, title, continueHint]) part.FadeTo(0, 0.3f);
        if (!counters.Active) scenery.FadeTo(0, 0.3f);
        yield return Wait.For(display.FlyOff(content.Targets));
        Close();
    }

    protected override void OnExit() => display.AddAllToCounters();
}
