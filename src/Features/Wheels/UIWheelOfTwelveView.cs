namespace Tumbletray.Game;

/// <summary>
/// Twelve prizes around a wheel, four of them great. A pointer spins past them, slows down and stops at the prize that was won.
/// </summary>
public sealed partial class UITurntableNewView : UIPage // alias UIWheelOfTwelveView
{
    const float RingRadius = 372, TurnSeconds = 3, SlotAngle = 360f / WheelOfTwelveModel.SlotCount;

    const int FullRotations = 3;

    const string WheelOfTwelve = "ID30265", AllRewardsAreYours = "ID34200";

    readonly TurnTableNewItem[] cells;
    readonly Image pointer;
    readonly FairWheel wheel;
    readonly Label testerText;
    readonly Image allWonBubble;
    int currentSlot;
    bool isTurning;
    RewardFlight? wonPrize;

    static WheelOfTwelveModel Wheel => WheelOfTwelveModel.Instance;

    static bool HasPrizes => Wheel.IsShowCheck();

    internal PriceButton SpinButton { get; }

    internal Button AdButton { get; }

    public static void OnShow(Action? onClosed = null) => UIManager.Instance.Show<UIWheelOfTwelveView>(onClosed: onClosed);

    public UITurntableNewView() : base("wheel", 0xF2495C, WheelOfTwelve, () => Wheel.SecondsLeft, hasCounters: true)
    {
        Content =
        [
            wheel = new FairWheel { Offset = new(0, 90) },
            new Stack
            {
                Anchor = Anchor.Bottom, Offset = new(0, 188), Gap = 30,
                Children =
                [
                    AdButton = new GameButton(Skins.PurpleButton, OnAdTapped)
                    {
                        Size = new(270, 190), Children = [new Image { Sprite = Things.SpriteOf("video"), Size = new(150), Offset = new(0, 12) }],
                    },
                    SpinButton = new PriceButton(TextId.Spin, OnSpinTapped) { Size = new(620, 190) },
                ],
            },
            allWonBubble = new Image(Skins.Bubble)
            {
                Anchor = Anchor.Bottom, Offset = new(0, 188), Size = new(820, 150),
                Children = [new TextI18N(AllRewardsAreYours, TextStyles.OnPanel with { Size = 56 }) { Inset = new(30, 16, 30, 22), SmallestSize = 32 }],
            },
            testerText = new Label("", TextStyles.OnScene with { Size = 28 }) { Anchor = Anchor.Bottom, Offset = new(0, 60) },
        ];
        wheel.Disc.Children =
        [
            pointer = new Image { Sprite = Things.LargeSpriteOf("wheelpointer"), Size = new(440), Pivot = new(0.455f, 0.69f) },
            new Image { Sprite = Things.LargeSpriteOf("star"), Size = new(250) }.Repeat(Reactions.SlowPulse),
            .. cells = [.. Enumerable.Range(0, WheelOfTwelveModel.SlotCount).Select(CreateCell)],
        ];
    }

    static TurnTableNewItem CreateCell(int slot) => new(slot) { Offset = FairWheel.PointAt((float)slot / WheelOfTwelveModel.SlotCount, RingRadius) };

    protected override void Refresh()
    {
        // Tells the schedule that the player has seen the event.
        Schedule.Instance.CountAsSeen(ScheduleNode.ps_turntable_12slot);
        isTurning = false;
        currentSlot = 0;
        testerText.Text = Wheel.Data.configData ?? "";
        foreach (var cell in cells) cell.Show();
        pointer.Angles = AngleOf(0);
        LightUp(0);
        ShowButtons();
    }

    void ShowButtons()
    {
        SpinButton.Price = Wheel.GetRunCost();
        SpinButton.Active = HasPrizes;
        AdButton.Active = HasPrizes && !Wheel.Data.IsAdRun && ADManager.Instance.HasVideo(ScheduleNode.ps_v_turntable_12slot);
        SpinButton.Interactable = AdButton.Interactable = !isTurning;
        allWonBubble.Active = !isTurning && !HasPrizes;
    }

    /// <summary>
    /// Returns the pointer's angle for a slot. Its picture points down and a little to the right, because it is drawn in perspective.
    /// </summary>
    static Vector3 AngleOf(float slot) => new(0, 0, 172 - slot * SlotAngle);

    void LightUp(int slot)
    {
        foreach (var cell in cells) cell.SetLit(cell == cells[slot]);
    }

    void OnSpinTapped()
    {
        if (!isTurning && HasPrizes && SpinButton.TryPay(ChangeReason.TurntableCost)) PlayTurn();
    }

    void OnAdTapped()
    {
        if (isTurning || !HasPrizes) return;
        ADManager.Instance.ShowRewardVideoAD(ScheduleNode.ps_v_turntable_12slot, () =>
        {
            Wheel.ChangeAdStatus();
            PlayTurn();
        }, countsAsSeen: true);
    }

    /// <summary>Wins a prize, once the turn is paid for.</summary>
    void PlayTurn()
    {
        if (Wheel.PlayTurn() is not var (slot, prize)) return;
        isTurning = true;
        wonPrize = prize;
        ShowButtons();
        Run(AnimateTurn(slot, prize));
    }

    /// <summary>The pointer starts fast, slows down, passes the prize a little and swings back. Then the prize is shown.</summary>
    IEnumerator<Wait> AnimateTurn(int slot, RewardFlight prize)
    {
        const float overshoot = 0.32f;
        // The last prize is no surprise, so it has no animation. At this point, PlayTurn has already taken the prize from the wheel.
        if (HasPrizes)
        {
            int distance = (slot - currentSlot + WheelOfTwelveModel.SlotCount) % WheelOfTwelveModel.SlotCount;
            int steps = FullRotations * WheelOfTwelveModel.SlotCount + distance;
            int litStep = 0;
            double start = Host.Current.Clock.Now;
            while (Host.Current.Clock.Now - start < TurnSeconds)
            {
                float progress = (float)(Host.Current.Clock.Now - start) / TurnSeconds;
                float position = (steps + overshoot) * FairWheel.EaseTurn(progress);
                pointer.Angles = AngleOf(currentSlot + position);
                int step = (int)MathF.Round(position);
                if (step != litStep)
                {
                    litStep = step;
                    LightUp((currentSlot + litStep) % WheelOfTwelveModel.SlotCount);
                    // There are eight of these sounds.
                    SoundManager.Instance.PlaySound($"turn{litStep % 8}.mp3");
                }
                yield return 0;
            }
            yield return Wait.For(pointer.TurnTo(AngleOf(currentSlot + steps).Z, 0.35f, Ease.InOutSine));
        }
        currentSlot = slot;
        pointer.Angles = AngleOf(slot);
        LightUp(slot);
        SoundManager.Instance.PlaySound("turnAward.mp3");
        yield return cells[slot].PlayWin();
        SoundManager.Instance.PlaySound("turnAwardOpen.mp3");
        UIRewardsView.OnShow([prize], () =>
        {
            isTurning = false;
            ShowButtons();
        });
    }

    public override void OnCloseClick()
    {
        if (!isTurning) Close();
    }

    /// <summary>Adds the prize to its counter at once if the player leaves before it has flown there.</summary>
    protected override void OnExit()
    {
        StopRoutines();
        wonPrize?.ShowAllInCounter();
    }
}

/// <summary>A prize on the wheel. Great prizes are larger and golden.</summary>
sealed class TurnTableNewItem : Image
{
    /// <summary>A bright frame that glows to both sides.</summary>
    static readonly Sprite halo = Sprite.Painted("wheel halo", new(200), static p =>
    {
        // The distance from the edge of a rounded square
        const float radius = 34, halfSize = 74;
        var fromCorner = Vector2.Abs(p) - new Vector2(halfSize - radius);
        float outside = Vector2.Max(fromCorner, Vector2.Zero).Length();
        float inside = MathF.Min(MathF.Max(fromCorner.X, fromCorner.Y), 0);
        float distance = MathF.Abs(outside + inside - radius);
        float line = Math.Clamp(5 - distance, 0, 1);
        float glow = 0.8f * MathF.Exp(-distance / 8);
        return Colour.White.Fade(line + glow);
    }, border: new(64));

    readonly int slot;
    readonly RewardCell prize;
    readonly Image glow;

    public TurnTableNewItem(int slot) : base(WheelOfTwelveModel.IsGreat(slot) ? Skins.GoldRow : Skins.BlueCard)
    {
        this.slot = slot;
        float size = WheelOfTwelveModel.IsGreat(slot) ? 194 : 142;
        Size = new(size);
        Children =
        [
            prize = new RewardCell(width: size * 0.86f),
            glow = new Image(halo) { Size = new(size + 52), Tint = new(1, 0.97f, 0.62f), Alpha = 0 },
        ];
    }

    public void Show()
    {
        prize.Init(WheelOfTwelveModel.Instance.PrizeOf(slot));
        prize.IsClaimed = WheelOfTwelveModel.Instance.IsAwardGet(slot);
        Tint = prize.IsClaimed ? new(0.72f, 0.72f, 0.82f) : Colour.White;
    }

    /// <summary>Turns the light of a prize on when the pointer reaches it, and fades it out after that.</summary>
    public void SetLit(bool isLit)
    {
        if (isLit)
        {
            glow.StopTweens();
            glow.Alpha = 1;
        }
        else if (glow.Alpha == 1) glow.FadeTo(0, 0.3f);
    }

    /// <summary>Plays the animation of the won prize. Returns its duration in seconds.</summary>
    public float PlayWin()
    {
        MoveToFront();
        Add(new RectNode { Components = [new Particles(ParticleEffects.Popper)] });
        new Sequence()
            .Append(this.ScaleTo(1.25f, 0.25f, Ease.OutQuad)).Append(this.ScaleTo(1, 0.25f, Ease.InOutQuad))
            .Append(this.ScaleTo(1.12f, 0.2f, Ease.InOutQuad)).Append(this.ScaleTo(1, 0.2f, Ease.InOutQuad));
        After(0.5f, Show);
        return 1;
    }
}
