/*
 * Shows the daily coin ladder and plays the taking of a step, while VideoMeterModel holds the
 * progress and grants the coins. Refresh looks up the video offer and places the cat, and Show
 * then redraws steps, buttons and text from the model's current step. A tap on the free button, or
 * a video watched to its end, leads to Collect, which takes the step in the model and starts Climb
 * to animate what has already been granted. A flag blocks further taps until the coins have
 * arrived.
 */
namespace Tumbletray.Game;

/// <summary>
/// The coin ladder, which winds up through a little cinema. With each video, the cat climbs a step. The last step has the best reward.
/// </summary>
public sealed class UIVideoMeterView : UIPage
{
    const float Side = 210, Rise = 330, FirstRise = 110, Floor = 470, CatSize = 300;

    readonly StepCell[] itemList;
    readonly Image cat;
    readonly TextI18N awardTips;
    /// <summary>
    /// The flight of the step taken last, kept so that OnExit can land it when Climb is cut short.
    /// </summary>
    RewardFlight? coins;
    /// <summary>
    /// True from a successful Collect until Climb has seen the coins arrive; both click handlers
    /// ignore taps meanwhile.
    /// </summary>
    bool isShowAni;

    internal ButtonAnimation FreeBtn { get; }

    /// <summary>
    /// Lies in the same place as FreeBtn, so Show must activate at most one of the two.
    /// </summary>
    internal ButtonAnimation ShowAdbtn { get; }

    static VideoMeterModel Ladder => VideoMeterModel.Instance;

    public static void OnShow(Action notifyClose) => UIManager.Instance.Show<UIVideoMeterView>(closed: notifyClose);

    public static void OnShow() => UIManager.Instance.Show<UIVideoMeterView>();

    public UIVideoMeterView() : base("cinema", 0xF2495C, "ID30321", () => Ladder.SecondsLeft, hasCounters: true) => Content =
    [
        awardTips = new TextI18N("ID913", Lettering.OnScene with { Size = 50 })
        {
            Anchor = Anchor.Top, Offset = new(0, -530), Size = new(700, 140), SmallestSize = 34,
        },
        new RectNode("steps")
        {
            Anchor = Anchor.Bottom, Offset = new(0, Floor),
            Children =
            [
                .. itemList = [.. Enumerable.Range(0, VideoMeterModel.maxWatch).Select(static i => new StepCell(i))],
                cat = new Image
                {
                    Sprite = Things.LargePortrait("biscuit"), Size = new(CatSize), Pivot = new(0.5f, 0.08f), TouchThrough = true,
                }.Repeat(Breathe),
            ],
        },
        FreeBtn = new TextButton(Skins.GreenButton, Lettering.OnGreen, "ID6", OnCLickFree)
        {
            Anchor = Anchor.Bottom, Offset = new(0, 206), Size = new(600, 190),
        },
        ShowAdbtn = new ButtonAnimation(Skins.PurpleButton, OnCLickWatchAd)
        {
            Anchor = Anchor.Bottom, Offset = new(0, 206), Size = new(600, 190),
            Children =
            [
                new Stack
                {
                    Offset = new(0, 12), Gap = 20,
                    Children =
                    [
                        new Image { Sprite = Things.Portrait("video"), Size = new(120) },
                        new TextI18N("ID30205", Lettering.OnPurple with { Size = 70 }),
                    ],
                },
            ],
        },
    ];

    /// <summary>
    /// Returns the position of a step, which is to the left and to the right in turn. The next step is larger than the others and needs
    /// more room.
    /// </summary>
    static Vector2 PlaceOf(int step, int next)
    {
        // The next step is large and reaches further down, and the button must not hide it.
        float high = next == 0 ? FirstRise : 0;
        // Neighbours stand apart by the mean of their sizes times Rise: sizes of 1 and 1.5 would
        // give 1.25 * 330 = 412.5.
        for (int i = 0; i < step; i++) high += (Journey.SizeOf(i, next) + Journey.SizeOf(i + 1, next)) / 2 * Rise;
        return new(step % 2 == 0 ? -Side : Side, high);
    }

    /// <summary>Returns the cat's position: on the step that was taken last, or beside the first step at the beginning.</summary>
    static Vector2 CatOn(int taken) => taken == 0 ? new(Side, FirstRise - 130) : PlaceOf(taken - 1, taken) - new Vector2(0, 20);

    static Sequence Breathe(Image cat) =>
        new Sequence().Append(cat.SizeTo(new(CatSize * 1.02f, CatSize * 0.97f), 0.9f, Ease.InOutSine).Loop(2, back: true));

    protected override void Refresh()
    {
        // ShowRewardVideoAD plays only the offer that this lookup has stored for the node; without
        // it a tap on the video button would do nothing.
        ADManager.Instance.UICotrolAdUIShow(KXCOPSNode.ps_v_ladderCoin);
        isShowAni = false;
        cat.Offset = CatOn(Ladder.Step);
        Show();
    }

    void Show()
    {
        int step = Ladder.Step;
        foreach (var cell in itemList) cell.Show(step);
        (FreeBtn.Active, ShowAdbtn.Active) = (step == 0, step is > 0 and < VideoMeterModel.maxWatch);
        // Sums the coins of all steps, taken ones too, so the promised total stays the same as the
        // cat climbs: 4 * 100 + 900 = 1300 unless the schedule names other amounts.
        if (step < VideoMeterModel.maxWatch) awardTips.SetKeyId("ID913", I18N.Amount(Enumerable.Range(0, VideoMeterModel.maxWatch).Sum(Ladder.CoinsOf)));
        else awardTips.SetKeyId("ID914");
    }

    void OnCLickFree()
    {
        if (!isShowAni) Collect();
    }

    void OnCLickWatchAd()
    {
        // Collect runs only after the video was watched to its end; if it is closed early, no step
        // is taken and the button stays.
        if (!isShowAni) ADManager.Instance.ShowRewardVideoAD(KXCOPSNode.ps_v_ladderCoin, Collect);
    }

    void Collect()
    {
        // Read before the model collects, because that moves Step on, and Climb needs the index of
        // the step being taken.
        int step = Ladder.Step;
        // Null when the schedule has no ladder now or all steps are taken; the view then stays as
        // it is.
        if (Ladder.Collect() is not { } flight) return;
        (isShowAni, coins) = (true, flight);
        FreeBtn.Active = ShowAdbtn.Active = false;
        Run(Climb(step, flight));
    }

    IEnumerator<Wait> Climb(int step, RewardFlight flight)
    {
        const float hop = 0.4f;
        var cell = itemList[step];
        SoundManager.Instance.PlaySound("Slingshot2.mp3");
        // The cells still lie as they did with this step as the next one, hence PlaceOf(step,
        // step). For the first step the cat jumps to (-210, 130).
        cat.JumpTo(new(PlaceOf(step, step) + new Vector2(0, 20), 0), 150, hop);
        yield return hop;
        SoundManager.Instance.PlaySound("dailyClick.mp3");
        cell.ShakePosition(new(0, 14, 0), 0.3f);
        bool isOver = false;
        UtilsTools.Instance.LoadReward(flight, cell.Coin, () => isOver = true);
        yield return Wait.Until(() => isOver);
        isShowAni = false;
        // The step just taken shrinks and the others move, so the cat has to slide to its new
        // place afterwards: after the first step from height 130 to -20.
        Show();
        cat.OffsetTo(CatOn(Ladder.Step), 0.3f, Ease.OutQuad);
        if (Ladder.Step < VideoMeterModel.maxWatch) yield break;
        SoundManager.Instance.PlaySound("win.mp3");
        // Replaces the text that Show has just set for a finished ladder, so it must come after
        // that call.
        awardTips.SetKeyId("ID818");
        Add(new RectNode { Offset = new(0, 200), Components = [new Particles(Bursts.Popper)] });
    }

    /// <summary>Counts the coins at once if the player leaves before the animation has ended.</summary>
    protected override void OnExit()
    {
        // Stops Climb first, so that it doesn't go on working with a view that is closing.
        StopRoutines();
        coins?.Land();
    }

    /// <summary>A step with its coins and its price.</summary>
    sealed class StepCell : RectNode
    {
        readonly int step;
        readonly JourneyPrize prize;
        readonly Image price;

        public StepCell(int step)
        {
            this.step = step;
            Children =
            [
                prize = new JourneyPrize("step_velvet") { Interactable = false },
                price = new Image { Sprite = Things.Portrait(step == 0 ? "gift" : "filmreel"), Offset = new(190, -20), Size = new(130) },
            ];
            prize.Thing.Sprite = Things.LargePortrait(step == VideoMeterModel.maxWatch - 1 ? "coins" : "coin");
        }

        public Image Coin => prize.Thing;

        public void Show(int next)
        {
            (Offset, Scale, Alpha) = (PlaceOf(step, next), new(Journey.SizeOf(step, next)), Journey.ClearnessOf(step, next, isWaiting: false));
            prize.Amount = step < next ? "" : I18N.Amount(Ladder.CoinsOf(step));
            (prize.IsWaiting, price.Active) = (step == next, step >= next);
            prize.Thing.Alpha = step < next ? 0 : 1;
            // Leaves out the step taken last, on which the cat stands: with next = 3, steps 0 and
            // 1 are marked, step 2 isn't.
            prize.IsTaken = step < next - 1;
        }
    }

    [PictureScene("coin-ladder")]
    static void Picture(Host host)
    {
        GameStart.Skip(host);
        UserModel.Instance.SetLevel(20, () =>
        {
            // Takes two steps without any animation, so the view opens with the cat on the second
            // one.
            for (int i = 0; i < 2; i++) Ladder.Collect()?.Land();
            OnShow();
        });
    }

    [PictureScene("coin-ladder-climb")]
    static void Climbing(Host host)
    {
        GameStart.Skip(host);
        UserModel.Instance.SetLevel(20, () =>
        {
            OnShow();
            // The view must be open already, since the tap is made on the panel itself.
            UIManager.Instance.GetUIPanle<UIVideoMeterView>()!.OnCLickFree();
        });
    }
}
