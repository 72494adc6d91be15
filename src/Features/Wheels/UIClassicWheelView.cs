namespace Tumbletray.Game;

/// <summary>The classic wheel: a disc with eight prizes that turns below a pointer.</summary>
public sealed partial class UITurntableView : UIPage // alias UIClassicWheelView
{
    const int FieldCount = 8, FullRotations = 7;

    const float TurnSeconds = 5, RingRadius = 320, ButtonsY = 178;

    const string LuckyWheel = "ID1096";

    readonly FairWheel wheel;
    readonly Image pointer;
    readonly RewardCell[] prizes;
    readonly Countdown cooldown;
    readonly Stack buttons;

    /// <summary>Whether the wheel is turning or its prize is being shown.</summary>
    bool isTurning;
    RewardFlight? wonPrize;

    static PlayerHistory History => PlayerHistory.Instance;

    internal PriceButton CoinButton { get; }

    internal Button AdButton { get; }

    public static void OnShow(Action onClosed) => UIManager.Instance.Show<UIClassicWheelView>(onClosed: onClosed);

    public static void OnShow() => UIManager.Instance.Show<UIClassicWheelView>();

    public UITurntableView() : base("wheel", 0x3C9CFF, LuckyWheel, hasCounters: true)
    {
        Content =
        [
            wheel = new FairWheel(hasFields: true) { Offset = new(0, 70) },
            new Image { Sprite = Things.SpriteOf("coin"), Size = new(170), Offset = new(0, 70) },
            pointer = new Image
            {
                Sprite = Things.LargeSpriteOf("wheelpointer"), Size = new(220), Pivot = new(0.5f, 0.72f),
                Offset = new(0, 70 + FairWheel.Diameter / 2 + 22),
            },
            cooldown = new Countdown(static () => CooldownLeft, TextStyles.OnScene with { Size = 46 })
            {
                Anchor = Anchor.Bottom, Offset = new(0, 318), Size = new(500, 70),
            },
            buttons = new Stack
            {
                Anchor = Anchor.Bottom, Offset = new(0, ButtonsY), Gap = 30,
                Children =
                [
                    AdButton = new GameButton(Skins.PurpleButton, OnAdTapped)
                    {
                        Size = new(380, 190),
                        Children =
                        [
                            new Image { Sprite = Things.SpriteOf("video"), Anchor = Anchor.Left, Size = new(120), Offset = new(78, 12) },
                            new TextI18N(TextId.Free, TextStyles.OnPurple with { Size = 60 }) { Inset = new(144, 10, 30, 34), Wrap = false },
                        ],
                    },
                    CoinButton = new PriceButton(TextId.Spin, OnCoinTapped)
                    {
                        Size = new(540, 190), Price = PlayerHistory.TurnTableDiamond,
                    },
                ],
            },
        ];
        prizes = [.. Enumerable.Range(0, FieldCount).Select(static field => CreatePrize((float)field / FieldCount))];
        foreach (var prize in prizes) wheel.Disc.Add(prize);
        this.EachSecond(ShowButtons);
    }

    /// <param name="position">The position on the wheel, as a fraction of a full turn.</param>
    static RewardCell CreatePrize(float position) => new(width: 184)
    {
        Offset = FairWheel.PointAt(position, RingRadius), Angles = new(0, 0, -360 * position),
    };

    /// <summary>
    /// The number of seconds until a video can pay for a turn again. A value above the cooldown was saved in another time zone and doesn't
    /// count.
    /// </summary>
    static long CooldownLeft
    {
        get
        {
            long secondsLeft = (long)Math.Ceiling((History.TurntableCoolEndTime - GameTime.Now).TotalSeconds);
            return secondsLeft <= PlayerHistory.TurnTableCoolTime1 ? secondsLeft : 0;
        }
    }

    protected override void Refresh()
    {
        // Tells the schedule that the player has seen the event.
        Schedule.Instance.CountAsSeen(ScheduleNode.ps_turntable);
        var rows = TurntableController.Instance.GetTurntableConfigDB();
        for (int i = 0; i < FieldCount && i < rows.Count; i++) prizes[i].Init(new(rows[i].ItemID, rows[i].RewardNub));
        isTurning = false;
        buttons.Offset = new(0, ButtonsY);
        wheel.Disc.Angles = Vector3.Zero;
        ShowButtons();
    }

    void ShowButtons()
    {
        bool isOffered = ADManager.Instance.HasVideo(ScheduleNode.ps_v_turntable);
        bool isCoolingDown = CooldownLeft > 0;
        AdButton.Active = isOffered && !isCoolingDown;
        cooldown.Active = isOffered && isCoolingDown;
        AdButton.Interactable = CoinButton.Interactable = !isTurning;
    }

    /// <summary>Turns the wheel for coins.</summary>
    void OnCoinTapped()
    {
        if (!isTurning && CoinButton.TryPay(ChangeReason.TurntableCost)) StartTurn(ChangeReason.Turntable, static row => row.CoinProbability);
    }

    /// <summary>Turns the wheel for a video.</summary>
    void OnAdTapped()
    {
        if (isTurning || CooldownLeft > 0) return;
        ADManager.Instance.ShowRewardVideoAD(ScheduleNode.ps_v_turntable, () =>
        {
            History.TurntableCoolEndTime = GameTime.Now.AddSeconds(PlayerHistory.TurnTableCoolTime1);
            StartTurn(ChangeReason.TurntableAd, static row => row.AdProbability);
        }, countsAsSeen: true);
    }

    /// <summary>Picks and grants the prize, then starts the animation.</summary>
    void StartTurn(ChangeReason reason, Func<TurnetableConfigDB, int> weight)
    {
        var rows = TurntableController.Instance.GetTurntableConfigDB();
        int field = PickIndex([.. rows.Select(weight)]);
        if (RewardFlight.Grant([new(rows[field].ItemID, rows[field].RewardNub)], reason) is not [var won]) return;
        isTurning = true;
        wonPrize = won;
        ShowButtons();
        // Hide the buttons while the wheel turns.
        buttons.OffsetToY(-ButtonsY, 0.4f, Ease.InOutSine).Delay(0.1f);
        SoundManager.Instance.PlaySound("turn_Play.mp3");
        Run(AnimateTurn(field, won));
    }

    /// <summary>Returns a random index. The weights are in thousandths.</summary>
    internal static int PickIndex(IReadOnlyList<int> weights)
    {
        int number = Host.Current.Random.Next(1, 1001);
        for (int i = 0; i < weights.Count; i++)
        {
            if (number <= weights[i]) return i;
            number -= weights[i];
        }
        return 0;
    }

    /// <summary>The wheel turns, goes a little too far and swings back. Then the prize is shown.</summary>
    IEnumerator<Wait> AnimateTurn(int field, RewardFlight won)
    {
        const float fieldAngle = 360f / FieldCount, overshoot = fieldAngle * 0.3f;
        float from = wheel.Disc.Angles.Z % 360;
        float to = field * fieldAngle - 360 * FullRotations;
        int passedPin = PinAt(from);
        double start = Host.Current.Clock.Now;
        while (Host.Current.Clock.Now - start < TurnSeconds)
        {
            float progress = (float)(Host.Current.Clock.Now - start) / TurnSeconds;
            float angle = from + (to - overshoot - from) * FairWheel.EaseTurn(progress);
            wheel.Disc.Angles = new(0, 0, angle);
            int pin = PinAt(angle);
            if (pin != passedPin)
            {
                passedPin = pin;
                // The pins count down below 0, but the sounds are numbered from 0 to 7.
                SoundManager.Instance.PlaySound($"turn{(pin % 8 + 8) % 8}.mp3");
                pointer.StopTweens();
                pointer.TurnTo(0, 0.16f, Ease.OutBack).From(24);
            }
            yield return 0;
        }
        yield return Wait.For(wheel.Disc.TurnTo(to, 0.6f, Ease.InOutSine));
        SoundManager.Instance.PlaySound($"turn_reward{field + 1}.mp3");
        prizes[field].Pulse();
        wheel.Add(new RectNode { Offset = new(0, RingRadius), Components = [new Particles(ParticleEffects.Popper)] });
        yield return 0.5f;
        UIRewardsView.OnShow([won], () =>
        {
            isTurning = false;
            buttons.OffsetToY(ButtonsY, 0.4f, Ease.InOutSine);
            ShowButtons();
        });

        // Returns the number of the pin between two fields that the pointer touched last.
        static int PinAt(float angle) => (int)MathF.Floor(angle / fieldAngle + 0.5f);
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
