/*
 * Plays turns of a wheel whose outcome TurnTableNewModel has fixed beforehand. Once coins or a
 * video have paid, TotalRun takes the win from Turn, locks the page and starts RunTo, which spins
 * the pointer, lights the cells and opens the result view; the callback of that view unlocks the
 * page. Turn counts and grants the prize before anything moves, so redrawing the cells during the
 * spin would give the result away.
 */
namespace Tumbletray.Game;

/// <summary>
/// Twelve prizes around a wheel, four of them great. A pointer spins past them, slows down and stops at the prize that was won.
/// </summary>
public sealed class UITurntableNewView : UIPage
{
    const float Ring = 372, RunTime = 3, Step = 360f / TurnTableNewModel.Slots;

    /// <summary>
    /// Whole rounds the pointer makes before it covers the remaining way to the prize.
    /// </summary>
    const int FullTurns = 3;

    readonly TurnTableNewItem[] cells;
    readonly Image hand;
    readonly FairWheel wheel;
    readonly Label endText;
    readonly Image allWon;
    /// <summary>
    /// The slot where the pointer stands; the next spin starts from it.
    /// </summary>
    int resting;
    /// <summary>
    /// True from a successful Turn until the result view calls back. Meanwhile both buttons and the
    /// close button do nothing.
    /// </summary>
    bool isInRun;
    /// <summary>
    /// The latest prize, kept so that OnExit can land it if the page goes away in mid-flight.
    /// </summary>
    RewardFlight? flyAward;

    static TurnTableNewModel Wheel => TurnTableNewModel.Instance;

    internal PriceButton SpinBtn { get; }

    internal Button AdBtn { get; }

    public static void OnShow(Action? callFunc = null) => UIManager.Instance.Show<UITurntableNewView>(closed: callFunc);

    public UITurntableNewView() : base("wheel", 0xF2495C, "ID30265", () => Wheel.SecondsLeft, hasCounters: true)
    {
        Content =
        [
            wheel = new FairWheel { Offset = new(0, 90) },
            new Stack
            {
                Anchor = Anchor.Bottom, Offset = new(0, 188), Gap = 30,
                Children =
                [
                    AdBtn = new ButtonAnimation(Skins.PurpleButton, OnAdRunClick)
                    {
                        Size = new(270, 190), Children = [new Image { Sprite = Things.Portrait("video"), Size = new(150), Offset = new(0, 12) }],
                    },
                    SpinBtn = new PriceButton("ID30217", OnGoldRunClick) { Size = new(620, 190) },
                ],
            },
            allWon = new Image(Skins.Bubble)
            {
                Anchor = Anchor.Bottom, Offset = new(0, 188), Size = new(820, 150),
                Children = [new TextI18N("ID34200", Lettering.Reading with { Size = 56 }) { Inset = new(30, 16, 30, 22), SmallestSize = 32 }],
            },
            endText = new Label("", Lettering.OnScene with { Size = 28 }) { Anchor = Anchor.Bottom, Offset = new(0, 60) },
        ];
        wheel.Disc.Children =
        [
            hand = new Image { Sprite = Things.LargePortrait("wheelpointer"), Size = new(440), Pivot = new(0.455f, 0.69f) },
            new Image { Sprite = Things.LargePortrait("star"), Size = new(250) }.Repeat(UIResultAwardView.Breathe),
            .. cells = [.. Enumerable.Range(0, TurnTableNewModel.Slots).Select(Cell)],
        ];
    }

    /// <summary>
    /// The slot becomes a fraction of the circle: slot 3 of 12 sits at 0.25.
    /// </summary>
    static TurnTableNewItem Cell(int slot) => new(slot) { Offset = FairWheel.At((float)slot / TurnTableNewModel.Slots, Ring) };

    protected override void Refresh()
    {
        VanteoSdkManager.Instance.OpenActivity(KXCOPSNode.ps_turntable_12slot);
        (isInRun, resting) = (false, 0);
        endText.Text = Wheel.Data.configData ?? "";
        foreach (var cell in cells) cell.Show();
        hand.Angles = AngleOf(0);
        LightUp(0);
        ShowButtons();
    }

    void ShowButtons()
    {
        bool hasPrizes = Wheel.IsShowCheck();
        SpinBtn.Price = Wheel.GetRunCost();
        SpinBtn.Active = hasPrizes;
        AdBtn.Active = hasPrizes && !Wheel.Data.IsAdRun
            && ADManager.Instance.UICotrolAdUIShow(KXCOPSNode.ps_v_turntable_12slot, IsCallShow: false);
        SpinBtn.Interactable = AdBtn.Interactable = !isInRun;
        // Turn uses up the last prize before its run is shown, so the notice waits until the run
        // is over.
        allWon.Active = !isInRun && !hasPrizes;
    }

    /// <summary>
    /// Returns the pointer's angle for a slot. Its picture points down and a little to the right, because it is drawn in perspective.
    /// </summary>
    static Vector3 AngleOf(float slot) => new(0, 0, 172 - slot * Step);

    void LightUp(int slot)
    {
        foreach (var cell in cells) cell.Light(cell == cells[slot]);
    }

    void OnGoldRunClick()
    {
        // TryPay stands last, so no coins are taken during a run or from an empty wheel.
        if (!isInRun && Wheel.IsShowCheck() && SpinBtn.TryPay(ResChangeType.TurntableCost)) TotalRun();
    }

    void OnAdRunClick()
    {
        if (isInRun || !Wheel.IsShowCheck()) return;
        ADManager.Instance.ShowRewardVideoAD(KXCOPSNode.ps_v_turntable_12slot, () =>
        {
            // Marked before the turn, so that ShowButtons inside TotalRun already hides the video
            // button.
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

    /// <summary>Plays the turn. The pointer starts fast, slows down, passes the prize a little and swings back.</summary>
    IEnumerator<Wait> RunTo(int slot, RewardFlight prize)
    {
        // In slots: the pointer overshoots by 0.32 of 30 degrees, about 10. Below half a slot, the
        // overshoot still rounds to the prize, and the next cell stays dark.
        const float lean = 0.32f;
        // Skip the animation for the last prize, because it is no surprise.
        if (Wheel.IsShowCheck())
        {
            // Adding Slots keeps the remainder from going negative: from slot 10 to slot 2 it is
            // (2 - 10 + 12) % 12 = 4, which makes 36 + 4 = 40 steps.
            int way = (slot - resting + TurnTableNewModel.Slots) % TurnTableNewModel.Slots;
            int steps = FullTurns * TurnTableNewModel.Slots + way, lit = 0;
            for (double start = Host.Current.Clock.Now, passed; (passed = Host.Current.Clock.Now - start) < RunTime;)
            {
                float at = (steps + lean) * FairWheel.Turned((float)passed / RunTime);
                hand.Angles = AngleOf(resting + at);
                // The nearest slot changes halfway between two cells, so light and sound come once
                // per change and not in each frame. A slow frame may skip slots.
                if ((int)MathF.Round(at) is var now && now != lit)
                {
                    lit = now;
                    LightUp((resting + lit) % TurnTableNewModel.Slots);
                    SoundManager.Instance.PlaySound($"turn{lit % 8}.mp3");
                }
                yield return 0;
            }
            // The target keeps its full rounds, as the angles in the loop do; the bare angle of
            // the slot would make the pointer unwind them.
            yield return Wait.For(hand.TurnTo(AngleOf(resting + steps).Z, 0.35f, Ease.InOutSine));
        }
        resting = slot;
        // The same direction without the full rounds, so angles don't grow from spin to spin.
        hand.Angles = AngleOf(slot);
        LightUp(slot);
        SoundManager.Instance.PlaySound("turnAward.mp3");
        // Win returns its duration, and the routine waits that long before the result opens.
        yield return cells[slot].Win();
        SoundManager.Instance.PlaySound("turnAwardOpen.mp3");
        UIResultAwardView.OnShow([prize], () =>
        {
            isInRun = false;
            ShowButtons();
        });
    }

    public override void OnCloseClick()
    {
        if (!isInRun) Close();
    }

    protected override void OnExit()
    {
        // Stopped first, so that an unfinished spin can't open the result view after the page has
        // gone.
        StopRoutines();
        flyAward?.Land();
    }

    [PictureScene("wheel-twelve")]
    static void Picture(Host host) => Show(host, 3);

    [PictureScene("wheel-twelve-empty")]
    static void Empty(Host host) => Show(host, TurnTableNewModel.Slots);

    static void Show(Host host, int turns)
    {
        GameStart.Skip(host);
        UserModel.Instance.SetLevel(40);
        EventScenes.Await(7, Wheel.IsShowIcon);
        // Prizes are landed at once, since no spin is played for them.
        for (int i = 0; i < turns; i++) Wheel.Turn()?.Prize.Land();
        OnShow();
    }

    [PictureScene("wheel-twelve-turning")]
    static void Turning(Host host)
    {
        Picture(host);
        new Driver(host).Seconds(0.5f);
        UIManager.Instance.GetUIPanle<UITurntableNewView>()?.SpinBtn.Clicked();
    }
}

/// <summary>A prize on the wheel. Great prizes are larger and golden.</summary>
sealed class TurnTableNewItem : Image
{
    /// <summary>A bright frame that glows to both sides.</summary>
    static readonly Sprite halo = Sprite.Painted("wheel halo", new(200), static p =>
    {
        const float corner = 34, edge = 74;
        var beyond = Vector2.Abs(p) - new Vector2(edge - corner);
        // Signed distance to the outline of a rounded square: 0 at (74, 0), -74 in the centre,
        // positive outside.
        float far = Vector2.Max(beyond, Vector2.Zero).Length() + MathF.Min(MathF.Max(beyond.X, beyond.Y), 0) - corner;
        // Taking the distance without its sign makes the glow fade equally inwards and outwards.
        // The line is solid up to 4 units away; at 8 only 0.8 / e, about 0.29, is left.
        return Colour.White.Fade(Math.Clamp(5 - MathF.Abs(far), 0, 1) + 0.8f * MathF.Exp(-MathF.Abs(far) / 8));
    }, new(64));

    readonly int slot;
    readonly UIAwardLay prize;
    readonly Image shine;

    public TurnTableNewItem(int slot) : base(TurnTableNewModel.IsBig(slot) ? Skins.OwnRow : Skins.BlueCard)
    {
        this.slot = slot;
        float size = TurnTableNewModel.IsBig(slot) ? 194 : 142;
        Size = new(size);
        Children =
        [
            prize = new UIAwardLay(width: size * 0.86f),
            shine = new Image(halo) { Size = new(size + 52), Tint = new(1, 0.97f, 0.62f), Alpha = 0 },
        ];
    }

    public void Show()
    {
        prize.Init(TurnTableNewModel.Instance.PrizeOf(slot));
        prize.IsTaken = TurnTableNewModel.Instance.IsAwardGet(slot);
        Tint = prize.IsTaken ? new(0.72f, 0.72f, 0.82f) : Colour.White;
    }

    /// <summary>Turns the light of a prize on when the pointer reaches it, and fades it out after that.</summary>
    public void Light(bool isLit)
    {
        if (isLit)
        {
            // A fade still running from the last pass would dim the light again.
            shine.StopTweens();
            shine.Alpha = 1;
        }
        else if (shine.Alpha == 1) shine.FadeTo(0, 0.3f);
    }

    /// <summary>Plays the animation of the won prize. Returns its duration in seconds.</summary>
    public float Win()
    {
        // The cell grows beyond its place and has to be drawn over its neighbours.
        MoveToFront();
        Add(new RectNode { Components = [new Particles(Bursts.Popper)] });
        new Sequence()
            .Append(this.ScaleTo(1.25f, 0.25f, Ease.OutQuad)).Append(this.ScaleTo(1, 0.25f, Ease.InOutQuad))
            .Append(this.ScaleTo(1.12f, 0.2f, Ease.InOutQuad)).Append(this.ScaleTo(1, 0.2f, Ease.InOutQuad));
        // The cell turns to its taken look only now, in the middle of the animation.
        After(0.5f, Show);
        // The four scalings take 0.25 + 0.25 + 0.2 + 0.2 = 0.9 seconds; keep this at least as long
        // when changing them.
        return 1;
    }
}
