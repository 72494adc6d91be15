namespace Tumbletray.Game;

/// <summary>Twelve prizes around a wheel, four of them great. A light runs round, slows down and stays with one.</summary>
public sealed class UITurntableNewView : UIPage
{
    const float Ring = 372;

    const int FullTurns = 3;

    readonly TurnTableNewItem[] cells;
    readonly Image light;
    readonly Image[] trail;
    readonly FairWheel wheel;
    readonly Label endText;
    int resting;
    bool isInRun;
    RewardFlight? flyAward;

    static TurnTableNewModel Wheel => TurnTableNewModel.Instance;

    internal PriceButton SpinBtn { get; }

    internal Button AdBtn { get; }

    public static void OnShow(Action? callFunc = null) => UIManager.Instance.Show<UITurntableNewView>(closed: callFunc);

    public UITurntableNewView() : base("wheel", 0xF2495C, "ID1096", () => Wheel.SecondsLeft)
    {
        Content =
        [
            new TopBar { Anchor = Anchor.Top, Offset = new(0, -384) },
            wheel = new FairWheel { Offset = new(0, 90) },
            new Stack
            {
                Anchor = Anchor.Bottom, Offset = new(0, 230), Gap = 30,
                Children =
                [
                    AdBtn = new ButtonAnimation(Skins.PurpleButton, OnAdRunClick)
                    {
                        Size = new(270, 190), Children = [new Image { Sprite = Things.Portrait("video"), Size = new(150), Offset = new(0, 12) }],
                    },
                    SpinBtn = new PriceButton("ID30217", OnGoldRunClick) { Size = new(620, 190) },
                ],
            },
            endText = new Label("", Lettering.OnScene with { Size = 28 }) { Anchor = Anchor.Bottom, Offset = new(0, 60) },
        ];
        wheel.Disc.Children =
        [
            new Image { Sprite = Things.LargePortrait("star"), Size = new(330) }.Repeat(UIResultAwardView.Breathe),
            .. trail = [Light(0.35f), Light(0.6f)],
            light = Light(1),
            .. cells = [.. Enumerable.Range(0, TurnTableNewModel.Slots).Select(static slot => new TurnTableNewItem(slot) { Offset = FairWheel.At((float)slot / TurnTableNewModel.Slots, Ring) })],
        ];
    }

    static Image Light(float alpha) => new(Bits.Glow) { Size = new(330), Tint = new(1, 0.93f, 0.3f, alpha) };

    protected override void Refresh()
    {
        VanteoSdkManager.Instance.OpenActivity(KXCOPSNode.ps_turntable_12slot);
        (isInRun, resting) = (false, 0);
        endText.Text = Wheel.Data.configData ?? "";
        foreach (var cell in cells) cell.Show();
        foreach (var follower in trail) follower.Active = false;
        LightUp(0);
        ShowButtons();
    }

    void ShowButtons()
    {
        SpinBtn.Price = Wheel.GetRunCost();
        SpinBtn.Interactable = !isInRun && Wheel.IsShowCheck();
        AdBtn.Active = Wheel.IsShowCheck() && !Wheel.Data.IsAdRun && ADManager.Instance.UICotrolAdUIShow(KXCOPSNode.ps_v_turntable_12slot, IsCallShow: false);
        AdBtn.Interactable = !isInRun;
    }

    void LightUp(int slot) => light.Offset = cells[slot].Offset;

    void OnGoldRunClick()
    {
        if (isInRun) return;
        if (!Wheel.IsShowCheck()) UITipView.OnShow(I18N.GetText("ID914"));
        else if (SpinBtn.TryPay(ResChangeType.TurntableCost)) TotalRun();
    }

    void OnAdRunClick()
    {
        if (isInRun || !Wheel.IsShowCheck()) return;
        ADManager.Instance.ShowRewardVideoAD(KXCOPSNode.ps_v_turntable_12slot, () =>
        {
            Wheel.ChangeAdStatus();
            TotalRun();
        }, IsCallShow: true);
    }

    void TotalRun()
    {
        if (Wheel.Turn() is not var (slot, prize)) return;
        (isInRun, flyAward) = (true, prize);
        ShowButtons();
        Run(RunTo(slot, prize));
    }

    /// <summary>Faster than the eye at first; the last steps take their time.</summary>
    IEnumerator<Wait> RunTo(int slot, RewardFlight prize)
    {
        const float quick = 0.034f, slowest = 0.42f;
        int steps = FullTurns * TurnTableNewModel.Slots + (slot - resting + TurnTableNewModel.Slots) % TurnTableNewModel.Slots;
        // With one prize left there is nothing to wait for.
        if (!Wheel.IsShowCheck()) steps = 0;
        foreach (var follower in trail) follower.Active = steps > 0;
        for (int step = 1; step <= steps; step++)
        {
            (trail[0].Offset, trail[1].Offset) = (trail[1].Offset, light.Offset);
            LightUp((resting + step) % TurnTableNewModel.Slots);
            SoundManager.Instance.PlaySound($"turn{step % 8}.mp3");
            yield return quick + (slowest - quick) * MathF.Pow((float)step / steps, 9);
        }
        foreach (var follower in trail) follower.Active = false;
        resting = slot;
        LightUp(slot);
        SoundManager.Instance.PlaySound("turnAward.mp3");
        yield return cells[slot].Win();
        SoundManager.Instance.PlaySound("turnAwardOpen.mp3");
        prize.Land();
        UIResultAwardView.OnShow([prize.Reward], ResChangeType.Turntable, () =>
        {
            isInRun = false;
            ShowButtons();
        }, isAddReward: false);
    }

    public override void OnCloseClick()
    {
        if (!isInRun) Close();
    }

    protected override void OnExit()
    {
        StopRoutines();
        flyAward?.Land();
    }

    [PictureScene("wheel-twelve")]
    static void Picture(Host host)
    {
        GameStart.Skip(host);
        UserModel.Instance.SetLevel(40);
        Wheel.RefData();
        for (int i = 0; i < 3; i++) Wheel.Turn()?.Prize.Land();
        OnShow();
    }
}

/// <summary>A prize on the wheel. The great ones are larger and golden.</summary>
sealed class TurnTableNewItem : Image
{
    readonly int slot;
    readonly UIAwardLay prize;

    public TurnTableNewItem(int slot) : base(TurnTableNewModel.IsBig(slot) ? Skins.OwnRow : Skins.BlueCard)
    {
        this.slot = slot;
        float size = TurnTableNewModel.IsBig(slot) ? 196 : 160;
        (Size, Children) = (new(size), [prize = new UIAwardLay(width: size * 0.86f)]);
    }

    public void Show()
    {
        prize.Init(TurnTableNewModel.Instance.PrizeOf(slot));
        prize.IsTaken = TurnTableNewModel.Instance.IsAwardGet(slot);
        Tint = prize.IsTaken ? new(0.72f, 0.72f, 0.82f) : Colour.White;
    }

    /// <summary>It swells twice; answers how long that takes.</summary>
    public float Win()
    {
        MoveToFront();
        Add(new RectNode { Components = [new Particles(Bursts.Popper)] });
        new Sequence()
            .Append(this.ScaleTo(1.25f, 0.25f, Ease.OutQuad)).Append(this.ScaleTo(1, 0.25f, Ease.InOutQuad))
            .Append(this.ScaleTo(1.12f, 0.2f, Ease.InOutQuad)).Append(this.ScaleTo(1, 0.2f, Ease.InOutQuad));
        After(0.5f, Show);
        return 1;
    }
}
