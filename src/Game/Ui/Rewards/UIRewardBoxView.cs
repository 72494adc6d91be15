namespace Tumbletray.Game;

/// <summary>
/// Shows rewards in a chest that falls from above. A tap opens the chest, and the rewards spring out. Another tap flies each of them to
/// where it is counted:
/// <code>UIRewardBoxView.OnShow(rewards, ResChangeType.SignGift, next, pifu: 3)</code>
/// The rewards are granted at once, before the view opens.
/// </summary>
public sealed class UIRewardBoxView : UIEffectPanel
{
    const float ChestSize = 610, ChestPlace = -455, Foot = -655, Fall = 0.34f;

    /// <summary>The chest models. Number 1 is the first.</summary>
    static readonly string[] chests = ["chest", "chest_green", "chest_blue", "chest_purple", "chest_gold", "chest_red", "chest_silver"];

    /// <summary>The height at which the hints stand: on the grass in front of the podium.</summary>
    const float HintPlace = -915;

    enum Step { Falling, Closed, Opening, Open, Leaving }

    readonly RectNode place, burst;
    readonly Image rays, shadow;
    readonly TreasureChest chest;
    readonly RewardStage stage = new() { Offset = new(0, 360) };
    readonly TextI18N openDes, continueDes;
    readonly TopBar balance;

    (IReadOnlyList<RewardFlight> Rewards, int Pifu, IReadOnlyList<RectNode>? Targets, bool Opens) about;
    Step step;
    Routine? pictures;

    protected override bool EntersAgain => true;

    /// <param name="callBack">Called when the view has closed.</param>
    /// <param name="pifu">The chest: 1 wood, 2 green, 3 blue, 4 purple, 5 gold, 6 red, 7 silver.</param>
    /// <param name="isGiveReward">False if the player already has the rewards.</param>
    /// <param name="endObjs">A target for each reward, instead of its counter in the hall.</param>
    public static void OnShow(IReadOnlyList<PropsClass> props, ResChangeType resChangeType, Action? callBack = null, int pifu = 5,
        bool isGiveReward = true, IReadOnlyList<RectNode>? endObjs = null) =>
        OnShow(isGiveReward ? RewardFlight.Grant(props, resChangeType) : RewardFlight.Granted(props), callBack, pifu, endObjs);

    /// <param name="rewards">Rewards that are already granted. The counters go up when they land.</param>
    /// <param name="opens">Whether the chest opens by itself, because the player has just tapped to claim it.</param>
    public static void OnShow(IReadOnlyList<RewardFlight> rewards, Action? callBack = null, int pifu = 5,
        IReadOnlyList<RectNode>? endObjs = null, bool opens = false)
    {
        if (rewards.Count == 0) callBack?.Invoke();
        else UIManager.Instance.Show<UIRewardBoxView>(view => view.about = (rewards, pifu, endObjs, opens), callBack);
    }

    /// <summary>Returns the number of a chest model, for callers that show the chest before it opens.</summary>
    internal static int PifuOf(string chest) => Array.IndexOf(chests, chest) + 1;

    public UIRewardBoxView() => Children =
    [
        place = Place("party"),
        stage.Dusk,
        rays = new Image(Bits.Rays) { Size = new(1900), Offset = new(0, ChestPlace), Tint = Festival.Beams }
            .Repeat(Reactions.Turn),
        balance = new TopBar { Anchor = Anchor.Top, Offset = TopBar.Place },
        shadow = new Image(Bits.Glow) { Size = new(780, 230), Offset = new(10, Foot + 40), Tint = new(0.12f, 0.02f, 0.28f, 0.9f) },
        chest = new TreasureChest { Size = new(ChestSize) },
        burst = new RectNode("burst"),
        stage,
        openDes = Hint("ID675"),
        continueDes = Hint("ID865"),
        new Button { Anchor = Anchor.Fill, IsWayOut = true, Clicked = OnClick },
    ];

    /// <summary>Returns the model of a closed chest by its number. A number out of range gives the nearest chest.</summary>
    internal static string ChestOf(int pifu) => chests[Math.Clamp(pifu, 1, chests.Length) - 1];

    static TextI18N Hint(string textId) =>
        new TextI18N(textId, Lettering.OnScene with { Size = 64 }) { Offset = new(0, HintPlace), Size = new(900, 100) }.Repeat(UIResultAwardView.Breathe);

    protected override void Refresh()
    {
        CoversScreen = balance.Active = false;
        // The view brings its own counters if none are visible.
        balance.Active = TopBar.Instance is null;
        chest.Thing = ChestOf(about.Pifu);
        chest.Close();
        stage.Set(about.Rewards);
        foreach (var piece in stage.Children) piece.Scale = Vector3.Zero;
    }

    protected override void OnEnter()
    {
        base.OnEnter();
        StopRoutines();
        burst.DestroyChildren();
        step = Step.Falling;
        foreach (var part in (RectNode[])[rays, shadow, openDes, continueDes]) part.Alpha = 0;
        place.FadeTo(1, 0.3f).From(0).Then(() => CoversScreen = true);
        pictures = Run(stage.Prepare(chest.Opened));
        Run(Arrive());
    }

    /// <summary>Drops the chest in front of the player, with all its weight.</summary>
    IEnumerator<Wait> Arrive()
    {
        (chest.Alpha, chest.Scale) = (1, Vector3.One);
        chest.Offset = new(0, 1500);
        yield return 0.15f;
        chest.OffsetToY(ChestPlace, Fall, Ease.InQuad);
        shadow.FadeTo(1, Fall, Ease.InQuad);
        yield return Fall;
        Burst(Bursts.Puff, Foot - ChestPlace, -190);
        Burst(Bursts.Puff, Foot - ChestPlace, 190);
        SoundManager.Instance.PlaySound("HitIn02.mp3");
        new Sequence()
            .Append(chest.ScaleTo(new Vector3(1.2f, 0.78f, 1), 0.08f))
            .Append(chest.ScaleTo(new Vector3(0.93f, 1.1f, 1), 0.12f, Ease.InOutSine))
            .Append(chest.ScaleTo(1, 0.18f, Ease.OutBack));
        step = Step.Closed;
        if (about.Opens)
        {
            yield return 0.2f;
            OnClick();
            yield break;
        }
        openDes.FadeTo(1, 0.2f);
        // The chest shakes now and then, as if its contents wanted to get out.
        while (step == Step.Closed)
        {
            yield return 1.4f;
            if (step == Step.Closed) chest.ShakeAngles(new(0, 0, 5), 0.5f, swings: 18);
        }
    }

    void Burst(ParticleRecipe recipe, float height, float side = 0) =>
        burst.Add(new RectNode { Offset = new(side, ChestPlace + height), Components = [new Particles(recipe)] });

    void OnClick()
    {
        if (step == Step.Closed) Run(Open());
        else if (step == Step.Open) Run(FlyOff());
    }

    IEnumerator<Wait> Open()
    {
        step = Step.Opening;
        openDes.FadeTo(0, 0.15f);
        bool isOpen = false;
        chest.Open(() => isOpen = true);
        yield return Wait.Until(() => isOpen && pictures!.IsOver);
        rays.FadeTo(1, 0.3f);
        rays.ScaleTo(1, 0.5f, Ease.OutBack).From(0.2f);
        Burst(Bursts.Popper, 60);
        yield return stage.Appear(new Vector2(0, ChestPlace + 60) - stage.Offset);
        continueDes.FadeTo(1, 0.3f);
        step = Step.Open;
    }

    IEnumerator<Wait> FlyOff()
    {
        step = Step.Leaving;
        bool isDone = false;
        // The view's own counters would overlap what lies behind, so keep that hidden.
        CoversScreen = balance.Active;
        foreach (var part in (RectNode[])[rays, shadow, continueDes, chest]) part.FadeTo(0, 0.3f);
        if (!balance.Active) place.FadeTo(0, 0.3f);
        chest.ScaleTo(0.7f, 0.3f, Ease.InBack);
        stage.FlyOff(about.Targets, () => isDone = true);
        double latest = Host.Current.Clock.Now + UtilsTools.LongestFlight + 2;
        yield return Wait.Until(() => isDone || Host.Current.Clock.Now > latest);
        yield return 0.3f;
        Close();
    }

    /// <summary>Works like a tap on the screen: the chest has to be opened before the view can close.</summary>
    public override void OnCloseClick() => OnClick();

    protected override void OnExit() => stage.LandAll();
}
