namespace Tumbletray.Game;

/// <summary>
/// Shows rewards in a chest that falls from above. A tap opens the chest, and the rewards spring out. Another tap flies each of them to
/// where it is counted:
/// <code>UIRewardBoxView.OnShow(ReachedLevel.Instance.OpenChest(), next, chest: 3)</code>
/// </summary>
public sealed class UIRewardBoxView : UIPopUp
{
    const float ChestSize = 610, ChestY = -455, GroundY = -655, FallSeconds = 0.34f;

    const string TapToOpen = "ID675", TapToClaim = "ID865";

    /// <summary>The chest models. Number 1 is the first.</summary>
    static readonly string[] chestModels = ["chest", "chest_green", "chest_blue", "chest_purple", "chest_gold", "chest_red", "chest_silver"];

    /// <summary>The number of the usual chest.</summary>
    const int GoldenChest = 5;

    /// <summary>The hints stand on the grass in front of the podium.</summary>
    const float HintY = -915;

    enum Phase { Falling, Closed, Opening, Open, Leaving }

    readonly RectNode scenery, bursts;
    readonly Image rays, shadow;
    readonly TreasureChest chest;
    readonly RewardDisplay display = new() { Offset = new(0, 360) };
    readonly TextI18N openHint, continueHint;
    readonly TopBar counters;

    (IReadOnlyList<RewardFlight> Rewards, int Chest, IReadOnlyList<RectNode>? Targets, bool OpensByItself) content;
    Phase phase;

    protected override bool ReplaysEntrance => true;

    /// <summary>Whether the chest is open and all rewards are visible, so that a tap takes them.</summary>
    internal bool ShowsRewards => phase == Phase.Open;

    /// <summary>Grants rewards at once, then shows them. For methods that mark these rewards as taken.</summary>
    public static void OnShow(IReadOnlyList<ItemAmount> rewards, ChangeReason reason, Action? onClosed = null, int chest = GoldenChest,
        IReadOnlyList<RectNode>? targets = null) =>
        OnShow(RewardFlight.Grant(rewards, reason), onClosed, chest, targets);

    /// <summary>Shows rewards that are already granted, and grants nothing.</summary>
    /// <param name="onClosed">Called when the view has closed, or at once if there are no rewards.</param>
    /// <param name="chest">The chest: 1 wood, 2 green, 3 blue, 4 purple, 5 gold, 6 red, 7 silver.</param>
    /// <param name="targets">A target for each reward, instead of its counter in the hall.</param>
    /// <param name="opensByItself">Whether the chest opens without a tap, because the player has just tapped to claim it.</param>
    public static void OnShow(IReadOnlyList<RewardFlight> rewards, Action? onClosed = null, int chest = GoldenChest,
        IReadOnlyList<RectNode>? targets = null, bool opensByItself = false)
    {
        if (rewards.Count == 0) onClosed?.Invoke();
        else UIManager.Instance.Show<UIRewardBoxView>(view => view.content = (rewards, chest, targets, opensByItself), onClosed);
    }

    /// <summary>Returns the number of a chest model, for callers that show the chest before it opens.</summary>
    internal static int ChestNumberOf(string chest) => Array.IndexOf(chestModels, chest) + 1;

    public UIRewardBoxView() => Children =
    [
        scenery = SceneryBackground("party"),
        display.Shade,
        rays = new Image(EffectSprites.Rays) { Size = new(1900), Offset = new(0, ChestY), Tint = Festival.BeamColour }
            .Repeat(Reactions.Turn),
        counters = new TopBar { Anchor = Anchor.Top, Offset = TopBar.HallOffset },
        shadow = new Image(EffectSprites.Glow) { Size = new(780, 230), Offset = new(10, GroundY + 40), Tint = new(0.12f, 0.02f, 0.28f, 0.9f) },
        chest = new TreasureChest { Size = new(ChestSize) },
        bursts = new RectNode("burst"),
        display,
        openHint = Hint(TapToOpen),
        continueHint = Hint(TapToClaim),
        new Button { Anchor = Anchor.Fill, ReactsToEscape = true, Tapped = OnTapped },
    ];

    /// <summary>Returns the model of a closed chest by its number. A number out of range gives the nearest chest.</summary>
    internal static string ChestModelOf(int chest) => chestModels[Math.Clamp(chest, 1, chestModels.Length) - 1];

    static TextI18N Hint(string textId) =>
        new TextI18N(textId, TextStyles.OnScene with { Size = 64 }) { Offset = new(0, HintY), Size = new(900, 100) }.Repeat(Reactions.SlowPulse);

    protected override void Refresh()
    {
        CoversScreen = false;
        // The view shows its own counters if no others are visible. Hide them first, so that they aren't found here.
        counters.Active = false;
        counters.Active = TopBar.Instance is null;
        chest.ModelName = ChestModelOf(content.Chest);
        chest.Close();
        display.SetRewards(content.Rewards);
    }

    protected override void OnEnter()
    {
        base.OnEnter();
        StopRoutines();
        bursts.DestroyChildren();
        phase = Phase.Falling;
        foreach (var part in (RectNode[])[rays, shadow, openHint, continueHint]) part.Alpha = 0;
        scenery.FadeTo(1, 0.3f).From(0).Then(() => CoversScreen = true);
        Run(DropChest());
    }

    /// <summary>Drops the chest heavily in front of the player.</summary>
    IEnumerator<Wait> DropChest()
    {
        chest.Alpha = 1;
        chest.Scale = Vector3.One;
        chest.Offset = new(0, 1500);
        yield return 0.15f;
        chest.OffsetToY(ChestY, FallSeconds, Ease.InQuad);
        shadow.FadeTo(1, FallSeconds, Ease.InQuad);
        yield return FallSeconds;
        Burst(ParticleEffects.Puff, GroundY - ChestY, side: -190);
        Burst(ParticleEffects.Puff, GroundY - ChestY, side: 190);
        SoundManager.Instance.PlaySound("HitIn02.mp3");
        new Sequence()
            .Append(chest.ScaleTo(new Vector3(1.2f, 0.78f, 1), 0.08f))
            .Append(chest.ScaleTo(new Vector3(0.93f, 1.1f, 1), 0.12f, Ease.InOutSine))
            .Append(chest.ScaleTo(1, 0.18f, Ease.OutBack));
        phase = Phase.Closed;
        if (content.OpensByItself)
        {
            yield return 0.2f;
            OnTapped();
            yield break;
        }
        openHint.FadeTo(1, 0.2f);
        // The chest shakes now and then, as if its contents wanted to get out.
        while (phase == Phase.Closed)
        {
            yield return 1.4f;
            if (phase == Phase.Closed) chest.ShakeAngles(new(0, 0, 5), 0.5f, swingsPerSecond: 18);
        }
    }

    /// <param name="height">The height above the middle of the chest.</param>
    /// <param name="side">The distance to the right of the chest.</param>
    void Burst(ParticleSettings particles, float height, float side = 0) =>
        bursts.Add(new RectNode { Offset = new(side, ChestY + height), Components = [new Particles(particles)] });

    void OnTapped()
    {
        if (phase == Phase.Closed) Run(OpenChest());
        else if (phase == Phase.Open) Run(FlyOff());
    }

    IEnumerator<Wait> OpenChest()
    {
        phase = Phase.Opening;
        openHint.FadeTo(0, 0.15f);
        bool isOpen = false;
        chest.Open(() => isOpen = true);
        yield return Wait.Until(() => isOpen);
        rays.FadeTo(1, 0.3f);
        rays.ScaleTo(1, 0.5f, Ease.OutBack).From(0.2f);
        Burst(ParticleEffects.Popper, height: 60);
        yield return display.Appear(origin: new Vector2(0, ChestY + 60) - display.Offset);
        continueHint.FadeTo(1, 0.3f);
        phase = Phase.Open;
    }

    IEnumerator<Wait> FlyOff()
    {
        phase = Phase.Leaving;
        // The view's own counters would overlap what lies behind, so keep that hidden.
        CoversScreen = counters.Active;
        foreach (var part in (RectNode[])[rays, shadow, continueHint, chest]) part.FadeTo(0, 0.3f);
        if (!counters.Active) scenery.FadeTo(0, 0.3f);
        chest.ScaleTo(0.7f, 0.3f, Ease.InBack);
        yield return Wait.For(display.FlyOff(content.Targets));
        Close();
    }

    /// <summary>Works like a tap on the screen: the chest has to be opened before the view can close.</summary>
    public override void OnCloseClick() => OnTapped();

    protected override void OnExit() => display.AddAllToCounters();
}
