namespace Tumbletray.Game;

/// <summary>The coin ladder stands in a little cinema. The cat climbs a step with each video, and the last one is the best.</summary>
public sealed class UIVideoMeterView : UIPage
{
    const float StepWidth = 196, FirstHeight = 610, Rise = 120, Floor = 150, CatSize = 230;

    static readonly Accent open = Accent.Of(0xFFB02E), closed = Accent.Of(0x8E6BD8), taken = Accent.Of(0x4FB86A);

    readonly StepCell[] itemList;
    readonly Image cat;
    readonly TextI18N awardTips;
    RewardFlight? coins;
    bool isShowAni;

    internal ButtonAnimation FreeBtn { get; }

    internal ButtonAnimation ShowAdbtn { get; }

    static VideoMeterModel Ladder => VideoMeterModel.Instance;

    public static void OnShow(Action notifyClose) => UIManager.Instance.Show<UIVideoMeterView>(closed: notifyClose);

    public static void OnShow() => UIManager.Instance.Show<UIVideoMeterView>();

    public UIVideoMeterView() : base("cinema", 0xF2495C, "ID30321", () => Ladder.SecondsLeft) => Content =
    [
        new TopBar { Anchor = Anchor.Top, Offset = new(0, -384) },
        awardTips = new TextI18N("ID913", Lettering.OnScene with { Size = 50 }) { Anchor = Anchor.Top, Offset = new(0, -540), Size = new(860, 160), SmallestSize = 34 },
        new RectNode("steps")
        {
            Anchor = Anchor.Bottom, Offset = new(0, Floor),
            Children =
            [
                .. itemList = [.. Enumerable.Range(0, VideoMeterModel.maxWatch).Select(static i => new StepCell(i) { Offset = new(XOf(i), 0), Size = new(StepWidth, HeightOf(i)) })],
                cat = new Image { Sprite = Things.Portrait("biscuit"), Size = new(CatSize), Pivot = new(0.5f, 0.08f), TouchThrough = true }.Repeat(Breathe),
            ],
        },
        FreeBtn = new TextButton(Skins.GreenButton, Lettering.OnGreen, "ID6", OnCLickFree) { Anchor = Anchor.Bottom, Offset = new(0, 230), Size = new(600, 190) },
        ShowAdbtn = new ButtonAnimation(Skins.GreenButton, OnCLickWatchAd)
        {
            Anchor = Anchor.Bottom, Offset = new(0, 230), Size = new(600, 190),
            Children =
            [
                new Stack
                {
                    Offset = new(0, 12), Gap = 20,
                    Children = [new Image { Sprite = Things.Portrait("video"), Size = new(120) }, new TextI18N("ID30205", Lettering.OnGreen with { Size = 70 })],
                },
            ],
        },
    ];

    static float XOf(int step) => (step - (VideoMeterModel.maxWatch - 1) / 2f) * StepWidth;

    static float HeightOf(int step) => FirstHeight + step * Rise;

    /// <summary>The cat stands on what was taken last, and before that beside the first step.</summary>
    static Vector2 PlaceOf(int taken) => taken == 0 ? new(XOf(0), HeightOf(0)) : new(XOf(taken - 1), HeightOf(taken - 1));

    static Sequence Breathe(Image cat) => new Sequence().Append(cat.SizeTo(new(CatSize * 1.02f, CatSize * 0.97f), 0.9f, Ease.InOutSine).Loop(2, back: true));

    protected override void Refresh()
    {
        ADManager.Instance.UICotrolAdUIShow(KXCOPSNode.ps_v_ladderCoin);
        isShowAni = false;
        cat.Offset = PlaceOf(Ladder.Step);
        Show();
    }

    void Show()
    {
        int step = Ladder.Step;
        foreach (var cell in itemList) cell.Show(step);
        (FreeBtn.Active, ShowAdbtn.Active) = (step == 0, step is > 0 and < VideoMeterModel.maxWatch);
        if (step < VideoMeterModel.maxWatch) awardTips.SetKeyId("ID913", Enumerable.Range(0, VideoMeterModel.maxWatch).Sum(Ladder.CoinsOf));
        else awardTips.SetKeyId("ID914");
    }

    void OnCLickFree()
    {
        if (!isShowAni) Collect();
    }

    void OnCLickWatchAd()
    {
        if (!isShowAni) ADManager.Instance.ShowRewardVideoAD(KXCOPSNode.ps_v_ladderCoin, Collect);
    }

    void Collect()
    {
        int step = Ladder.Step;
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
        cat.JumpTo(new(PlaceOf(step + 1), 0), 150, hop);
        yield return hop;
        SoundManager.Instance.PlaySound("dailyClick.mp3");
        cell.ShakePosition(new(0, 14, 0), 0.3f);
        bool isOver = false;
        UtilsTools.Instance.LoadReward(flight, cell.Coin, () => isOver = true);
        yield return Wait.Until(() => isOver);
        isShowAni = false;
        Show();
        if (Ladder.Step < VideoMeterModel.maxWatch) yield break;
        SoundManager.Instance.PlaySound("win.mp3");
        awardTips.SetKeyId("ID818");
        Add(new RectNode { Offset = new(0, 200), Components = [new Particles(Bursts.Popper)] });
    }

    /// <summary>Who doesn't wait for the cat has the coins all the same.</summary>
    protected override void OnExit()
    {
        StopRoutines();
        coins?.Land();
    }

    /// <summary>One step: what it brings and what it takes.</summary>
    sealed class StepCell : Image
    {
        readonly int step;
        readonly Label amount;
        readonly Image price, check, light;

        public StepCell(int step)
        {
            this.step = step;
            Pivot = new(0.5f, 0);
            Children =
            [
                light = new Image(Bits.Glow) { Anchor = Anchor.Top, Offset = new(0, -130), Size = new(330), Tint = new(1, 0.95f, 0.6f, 0.9f) }.Repeat(Reactions.Beat),
                Coin = new Image { Sprite = Things.Portrait(step == VideoMeterModel.maxWatch - 1 ? "coins" : "coin"), Anchor = Anchor.Top, Offset = new(0, -112), Size = new(step == VideoMeterModel.maxWatch - 1 ? 176 : 136) },
                amount = new Label("", open.Letters with { Size = 54 }) { Anchor = Anchor.Top, Offset = new(0, -222) },
                price = new Image { Sprite = Things.Portrait(step == 0 ? "gift" : "filmreel"), Anchor = Anchor.Top, Offset = new(0, -306), Size = new(84) },
                check = new Image { Sprite = Things.Portrait("tick"), Anchor = Anchor.Top, Offset = new(0, -112), Size = new(130) },
            ];
        }

        public Image Coin { get; }

        public void Show(int next)
        {
            var look = step < next ? taken : step == next ? open : closed;
            Sprite = look.Button;
            amount.Style = look.Letters with { Size = 54 };
            amount.Text = $"{Ladder.CoinsOf(step)}";
            Coin.Alpha = step < next ? 0 : 1;
            (check.Active, price.Active, light.Active) = (step < next, step >= next, step == next);
        }
    }

    [PictureScene("coin-ladder")]
    static void Picture(Host host)
    {
        GameStart.Skip(host);
        UserModel.Instance.SetLevel(20, () =>
        {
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
            UIManager.Instance.GetUIPanle<UIVideoMeterView>()!.OnCLickFree();
        });
    }
}
