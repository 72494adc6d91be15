namespace Tumbletray.Game;

/// <summary>The page of the piggy bank, which stands on a chest of drawers. When it is full, the player can pay to open it.</summary>
public sealed partial class UICoinReserveView : UIPage // alias UIPiggyBankView
{
    const float PigSize = 800;

    /// <summary>The y offsets of the upper three drawers below the pig. The amount, the text and the button are in front of them.</summary>
    const float Drawer1Y = -370, Drawer2Y = -634, Drawer3Y = -894;

    const string OpenThePig = "ID1103", PigIsFull = "ID1102", WinsFeedThePig = "ID1101";

    internal const string PiggyBankTitle = "ID30304";

    readonly Image pig, shine, amount;
    readonly Label coinsText;
    readonly TextI18N hint;
    readonly ProgressBar bar;
    readonly CountdownClock countdown;
    readonly RectNode effects;
    bool isOpening;

    static PiggyBankModel PiggyBank => PiggyBankModel.Instance;

    internal PriceButton BuyButton { get; }

    public static void OnShow(Action? onClosed = null) => UIManager.Instance.Show<UIPiggyBankView>(onClosed: onClosed);

    public UICoinReserveView() : base("piggybank", 0xF2609A, PiggyBankTitle, hasCounters: true)
    {
        Content =
        [
            shine = new Image(EffectSprites.Rays) { Size = new(1700), Offset = new(0, 184), Tint = new(1, 0.95f, 0.6f, 0.8f) }.Repeat(Reactions.Turn),
            // The pig's shadow.
            new Image(EffectSprites.Glow) { Offset = new(0, -166), Size = new(900, 200), Tint = new(0.5f, 0.1f, 0.25f, 0.4f) },
            pig = new Image { Size = new(PigSize), Pivot = new(0.5f, 0.08f), Offset = new(0, -136) }.Repeat(Breathe),
            effects = new RectNode("effects") { Offset = new(0, 214) },
            amount = new Image(Skins.Pill)
            {
                Offset = new(0, Drawer1Y), Size = new(420, 124),
                Children =
                [
                    new Image { Sprite = Things.SpriteOf("coins"), Anchor = Anchor.Left, Size = new(150), Offset = new(40, 8) },
                    coinsText = new Label("", TextStyles.OnBlue with { Size = 76 }) { Inset = new(110, 0, 24, 8), IsCounter = true },
                ],
            },
            bar = new ProgressBar { Offset = new(24, Drawer1Y), Size = new(640, 96) },
            countdown = new CountdownClock(static () => PiggyBank.SecondsLeft)
            {
                Anchor = Anchor.Top, Offset = new(0, -372), Scale = new(1.15f),
            },
            hint = new TextI18N("", TextStyles.OnPanel with { Size = 50, Fill = 0x8A2450 })
            {
                Offset = new(0, Drawer2Y), Size = new(700, 190), SmallestSize = 34,
            },
            BuyButton = new PriceButton(OpenThePig, OnBuy) { Offset = new(0, Drawer3Y), Size = new(660, 190), TappedTooEarly = PulseHint },
        ];
        bar.Add(new Image { Sprite = Things.SpriteOf("coins"), Anchor = Anchor.Left, Size = new(170), Offset = new(10, 10) });
    }

    static Sequence Breathe(Image pig) =>
        new Sequence().Append(pig.SizeTo(new(PigSize * 1.015f, PigSize * 0.98f), 1.1f, Ease.InOutSine).Loop(2, pingPong: true));

    protected override void Refresh()
    {
        Schedule.Instance.CountAsSeen(ScheduleNode.ps_piggyBank);
        isOpening = false;
        bool isFull = PiggyBank.IsFull();
        var data = PiggyBank.Data;
        pig.Alpha = 1;
        pig.Scale = Vector3.One;
        pig.Sprite = Things.LargeSpriteOf(isFull ? "piggybank_full" : "piggybank");
        // Only a full piggy bank has a countdown.
        shine.Active = isFull;
        amount.Active = isFull;
        countdown.Active = isFull;
        bar.Active = !isFull;
        coinsText.Text = I18N.FormatNumber(data.CollectGold);
        bar.Show(data.CollectGold, data.MaxCollect);
        if (isFull) hint.SetText(PigIsFull);
        else hint.SetText(WinsFeedThePig, I18N.FormatNumber(data.MaxCollect));
        BuyButton.MoneyPrice = PiggyBankModel.Offer?.Price;
        BuyButton.Active = true;
        BuyButton.IsNotYetAvailable = !isFull;
        if (!isFull && data.CollectGold > 0) Run(DropCoins());
    }

    /// <summary>Lets a few coins drop into the slot.</summary>
    IEnumerator<Wait> DropCoins()
    {
        yield return 0.5f;
        for (int i = 0; i < 3; i++)
        {
            var coin = effects.Add(new Image { Sprite = Things.SpriteOf("coin"), Size = new(130), Offset = new(0, 700) });
            coin.OffsetToY(300, 0.35f, Ease.InQuad).Then(() =>
            {
                coin.Destroy();
                SoundManager.Instance.PlaySound("coinsReser.mp3");
                new Sequence().Append(pig.ScaleTo(new Vector3(1.03f, 0.95f, 1), 0.07f)).Append(pig.ScaleTo(1, 0.16f, Ease.OutBack));
            });
            yield return 0.3f;
        }
    }

    /// <summary>Called when the player taps the price too early. Animates the text that says when the pig can be opened.</summary>
    void PulseHint()
    {
        hint.StopTweens();
        hint.Beat();
    }

    void OnBuy() => Checkout.Buy(PiggyBankModel.Offer, () =>
    {
        var flights = PiggyBank.Open();
        if (flights.Count == 0) return;
        isOpening = true;
        BuyButton.Active = countdown.Active = false;
        hint.SetText(TextId.Congratulations);
        Run(PlayOpening(flights));
    });

    /// <summary>Plays the animation of the opening: the pig shakes and bursts, then its coins fly to the counter.</summary>
    IEnumerator<Wait> PlayOpening(IReadOnlyList<RewardFlight> flights)
    {
        pig.ShakeAngles(new(0, 0, 10), 0.9f, swingsPerSecond: 16);
        yield return 0.9f;
        SoundManager.Instance.PlaySound("dailyBoxOpen.mp3");
        effects.Add(new Particles(ParticleEffects.Popper));
        effects.Add(new Particles(ParticleEffects.Confetti));
        pig.ScaleTo(1.25f, 0.15f, Ease.OutQuad);
        yield return 0.15f;
        pig.ScaleTo(0.2f, 0.2f, Ease.InBack);
        pig.FadeTo(0, 0.2f);
        var coins = effects.Add(new Image { Sprite = Things.LargeSpriteOf("coins"), Size = new(420) });
        coins.ScaleTo(1, 0.3f, Ease.OutBack).From(0);
        yield return 0.5f;
        bool haveCoinsLanded = false;
        RewardAnimator.Instance.FlyFromPicture(flights[0], coins, onLanded: () => haveCoinsLanded = true);
        yield return Wait.Until(() => haveCoinsLanded);
        yield return 0.4f;
        isOpening = false;
        Close();
    }

    public override void OnCloseClick()
    {
        if (isOpening) return;
        // If the time to open the full pig is over, the player gets a last chance.
        if (PiggyBank.IsFull() && PiggyBank.IsCountdownOver()) UICoinReserveTipsView.OnShow(Close);
        else Close();
    }
}

/// <summary>A last chance to open the full piggy bank after its countdown has run out. Otherwise the pig walks off.</summary>
public sealed class UICoinReserveTipsView : UIPopUp
{
    const string OpenItBeforeItLeaves = "ID31809";

    static readonly Vector2 pigPosition = new(0, 264);

    readonly Image pig;
    Action onPigLeft = () => { };
    bool isLeaving;

    /// <param name="onPigLeft">Called when the pig has left.</param>
    public static void OnShow(Action onPigLeft) => UIManager.Instance.Show<UICoinReserveTipsView>(view => view.onPigLeft = onPigLeft);

    public UICoinReserveTipsView() => Children =
    [
        DarkBackground(),
        PopUp = new PopUpPanel(UIPiggyBankView.PiggyBankTitle, OnCloseClick)
        {
            Scene = new("shop", groundDistance: 530), Size = new(900, 1190),
            Content =
            [
                pig = new Image { Sprite = Things.LargeSpriteOf("piggybank_full"), Offset = pigPosition, Size = new(430) },
                new TextI18N(OpenItBeforeItLeaves, TextStyles.OnPanel with { Size = 48 })
                {
                    Anchor = Anchor.Bottom, Offset = new(0, 310), Size = new(740, 190), SmallestSize = 32,
                },
                new TextButton(TextId.Continue, OnContinueTapped) { Anchor = Anchor.Bottom, Offset = new(0, 110), Size = new(560, 180) },
            ],
        },
    ];

    protected override void Refresh()
    {
        isLeaving = false;
        pig.Offset = pigPosition;
        pig.Scale = Vector3.One;
    }

    /// <summary>Returns to the page below, where the pig can still be opened.</summary>
    void OnContinueTapped()
    {
        if (!isLeaving) Close();
    }

    public override void OnCloseClick()
    {
        if (isLeaving) return;
        isLeaving = true;
        PiggyBankModel.Instance.Discard();
        new Sequence()
            .Append(pig.ScaleTo(new Vector3(1.1f, 0.85f, 1), 0.15f)).Append(pig.ScaleTo(1, 0.1f))
            .Append(pig.OffsetToX(1100, 0.8f, Ease.InQuad))
            .Then(() =>
            {
                Close();
                onPigLeft();
            });
    }
}
