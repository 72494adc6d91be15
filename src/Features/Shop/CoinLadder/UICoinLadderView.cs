namespace Tumbletray.Game;

/// <summary>
/// The coin ladder, which winds up through a little cinema. With each video, the cat climbs a step. The last step has the best reward.
/// </summary>
public sealed partial class UIVideoMeterView : UIPage // alias UICoinLadderView
{
    const float StepX = 210, StepDistance = 330, FirstStepY = 110, StepsBottom = 470, CatSize = 300;

    const string VideoLadder = "ID30321", EarnCoins = "ID913", ComeBackTomorrow = "ID914", ThatWasAllForToday = "ID818";

    readonly StepCell[] cells;
    readonly Image cat;
    readonly TextI18N message;
    RewardFlight? wonCoins;

    /// <summary>Whether the cat is climbing. Taps on the buttons are ignored meanwhile.</summary>
    bool isClimbing;

    internal GameButton FreeButton { get; }

    internal GameButton AdButton { get; }

    static CoinLadderModel Ladder => CoinLadderModel.Instance;

    public static void OnShow(Action onClosed) => UIManager.Instance.Show<UICoinLadderView>(onClosed: onClosed);

    public static void OnShow() => UIManager.Instance.Show<UICoinLadderView>();

    public UIVideoMeterView() : base("cinema", 0xF2495C, VideoLadder, () => Ladder.SecondsLeft, hasCounters: true) => Content =
    [
        message = new TextI18N(EarnCoins, TextStyles.OnScene with { Size = 50 })
        {
            Anchor = Anchor.Top, Offset = new(0, -530), Size = new(700, 140), SmallestSize = 34,
        },
        new RectNode("steps")
        {
            Anchor = Anchor.Bottom, Offset = new(0, StepsBottom),
            Children =
            [
                .. cells = [.. Enumerable.Range(0, CoinLadderModel.StepCount).Select(static i => new StepCell(i))],
                cat = new Image
                {
                    Sprite = Things.LargeSpriteOf("biscuit"), Size = new(CatSize), Pivot = new(0.5f, 0.08f), LetsTouchesThrough = true,
                }.Repeat(Breathe),
            ],
        },
        FreeButton = new TextButton(TextId.Free, OnButtonTapped) { Anchor = Anchor.Bottom, Offset = new(0, 206), Size = new(600, 190) },
        AdButton = new GameButton(Skins.PurpleButton, OnButtonTapped)
        {
            Anchor = Anchor.Bottom, Offset = new(0, 206), Size = new(600, 190), PreloadsWhileInactive = true,
            Children =
            [
                new Stack
                {
                    Offset = new(0, 12), Gap = 20,
                    Children =
                    [
                        new Image { Sprite = Things.SpriteOf("video"), Size = new(120) },
                        new TextI18N(TextId.Watch, TextStyles.OnPurple with { Size = 70 }),
                    ],
                },
            ],
        },
    ];

    /// <summary>
    /// Returns the position of a step, which is to the left and to the right in turn. The next step is larger than the others and needs
    /// more room.
    /// </summary>
    static Vector2 StepPosition(int step, int next)
    {
        // The next step is large and reaches further down, and the button must not hide it.
        float y = next == 0 ? FirstStepY : 0;
        for (int i = 0; i < step; i++) y += (RewardPath.ScaleOf(i, next) + RewardPath.ScaleOf(i + 1, next)) / 2 * StepDistance;
        return new(step % 2 == 0 ? -StepX : StepX, y);
    }

    /// <summary>Returns the cat's position: on the step that was taken last, or beside the first step at the beginning.</summary>
    /// <param name="taken">The number of steps that were taken.</param>
    static Vector2 CatPosition(int taken) => taken == 0 ? new(StepX, FirstStepY - 130) : StepPosition(taken - 1, taken) - new Vector2(0, 20);

    static Sequence Breathe(Image cat) =>
        new Sequence().Append(cat.SizeTo(new(CatSize * 1.02f, CatSize * 0.97f), 0.9f, Ease.InOutSine).Loop(2, pingPong: true));

    protected override void Refresh()
    {
        ADManager.Instance.OfferVideo(ScheduleNode.ps_v_ladderCoin);
        isClimbing = false;
        cat.Offset = CatPosition(Ladder.Step);
        UpdateSteps();
    }

    void UpdateSteps()
    {
        int next = Ladder.Step;
        foreach (var cell in cells) cell.Show(next);
        FreeButton.Active = next == 0;
        AdButton.Active = Ladder.CostsVideo;
        int allCoins = Enumerable.Range(0, CoinLadderModel.StepCount).Sum(Ladder.CoinsOf);
        if (next < CoinLadderModel.StepCount) message.SetText(EarnCoins, I18N.FormatNumber(allCoins));
        else message.SetText(ComeBackTomorrow);
    }

    void OnButtonTapped()
    {
        if (!isClimbing) Ladder.PayForStep(Collect);
    }

    void Collect()
    {
        int step = Ladder.Step;
        if (Ladder.Collect() is not { } flight) return;
        isClimbing = true;
        wonCoins = flight;
        FreeButton.Active = AdButton.Active = false;
        Run(PlayClimb(step, flight));
    }

    IEnumerator<Wait> PlayClimb(int step, RewardFlight flight)
    {
        const float hopSeconds = 0.4f;
        var cell = cells[step];
        SoundManager.Instance.PlaySound("Slingshot2.mp3");
        cat.JumpTo(new(StepPosition(step, next: step) + new Vector2(0, 20), 0), height: 150, hopSeconds);
        yield return hopSeconds;
        SoundManager.Instance.PlaySound("dailyClick.mp3");
        cell.ShakePosition(new(0, 14, 0), 0.3f);
        bool haveCoinsLanded = false;
        RewardAnimator.Instance.FlyFromPicture(flight, cell.Coin, onLanded: () => haveCoinsLanded = true);
        yield return Wait.Until(() => haveCoinsLanded);
        isClimbing = false;
        UpdateSteps();
        cat.OffsetTo(CatPosition(Ladder.Step), 0.3f, Ease.OutQuad);
        if (Ladder.Step < CoinLadderModel.StepCount) yield break;
        SoundManager.Instance.PlaySound("win.mp3");
        // Congratulates first. When the page is opened again, it asks the player to come back tomorrow.
        message.SetText(ThatWasAllForToday);
        Add(new RectNode { Offset = new(0, 200), Components = [new Particles(ParticleEffects.Popper)] });
    }

    /// <summary>Counts the coins at once if the player leaves before they have landed. Coins that have landed aren't counted again.</summary>
    protected override void OnExit()
    {
        StopRoutines();
        wonCoins?.ShowAllInCounter();
    }

    /// <summary>A step with its coins and its price.</summary>
    sealed class StepCell : RectNode
    {
        readonly int step;
        readonly PathReward prize;
        readonly Image priceIcon;

        public StepCell(int step)
        {
            this.step = step;
            Children =
            [
                prize = new PathReward("step_velvet") { Interactable = false },
                priceIcon = new Image { Sprite = Things.SpriteOf(step == 0 ? "gift" : "filmreel"), Offset = new(190, -20), Size = new(130) },
            ];
            prize.Picture.Sprite = Things.LargeSpriteOf(step == CoinLadderModel.StepCount - 1 ? "coins" : "coin");
        }

        public Image Coin => prize.Picture;

        public void Show(int next)
        {
            Offset = StepPosition(step, next);
            Scale = new(RewardPath.ScaleOf(step, next));
            // Coins are collected with the step, so none are left on a step that is done.
            Alpha = RewardPath.OpacityOf(step, next, hasReward: false);
            prize.Amount = step < next ? "" : I18N.FormatNumber(Ladder.CoinsOf(step));
            prize.IsClaimable = step == next;
            priceIcon.Active = step >= next;
            prize.Picture.Alpha = step < next ? 0 : 1;
            // The cat stands on the step that was taken last, so that one has no tick.
            prize.IsClaimed = step < next - 1;
        }
    }
}
