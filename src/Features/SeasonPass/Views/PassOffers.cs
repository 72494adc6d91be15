namespace Tumbletray.Game;

/// <summary>Sells the golden pass and shows its advantages.</summary>
public sealed partial class UIGatePassActive : UIPopUp // alias UIGoldenPassView
{
    /// <summary>The ways to fail in a level.</summary>
    internal const int FullTray = 1, TimeUp = 2;

    /// <summary>Texts with an advantage of the golden pass: a second gift on every step, or going on after failing in a level.</summary>
    internal const string SecondGift = "ID31805", PlayOnAfterFullTray = "ID974", PlayOnAfterTimeUp = "ID973";

    const string RoomForLives = "ID31806", FestiveFrameAndName = "ID31807";

    readonly TextI18N reason;
    Action? onBought;
    int failure;

    internal PriceButton BuyButton { get; }

    /// <param name="onBought">Called when the player has bought the pass and has seen what comes with it.</param>
    /// <param name="failure">How the player has just failed in a level: <see cref="FullTray"/> or <see cref="TimeUp"/>; 0 if the player
    /// isn't in a level.</param>
    public static void OnShow(Action? onBought = null, int failure = 0) =>
        UIManager.Instance.Show<UIGoldenPassView>(view =>
        {
            view.onBought = onBought;
            view.failure = failure;
        });

    public UIGatePassActive()
    {
        PlayerPicture frame;
        Children =
        [
            DarkBackground(),
            PopUp = new PopUpPanel(TextId.GoldenPass, OnCloseClick)
            {
                Scene = new(SeasonTheme.Current.SceneryName, 480), Size = new(960, 1590),
                Content =
                [
                    new Image { Sprite = Things.LargeSpriteOf("chest_open_gold"), Anchor = Anchor.Top, Offset = new(0, -250), Size = new(350) },
                    new CountdownClock(static () => PassModel.Instance.SecondsLeft) { Anchor = Anchor.Top, Offset = new(0, -24) },
                    reason = new TextI18N("", TextStyles.OnPanel with { Size = 44 })
                    {
                        Anchor = Anchor.Top, Offset = new(0, -596), Size = new(800, 120), SmallestSize = 28,
                    },
                    new Stack
                    {
                        Anchor = Anchor.Top, Pivot = new(0.5f, 1), Offset = new(0, -680), Vertical = true, Gap = 18,
                        Children =
                        [
                            CreateAdvantageRow(new Image { Sprite = Things.SpriteOf("heart"), Size = new(128) }, RoomForLives, PassModel.GoldenPassLives),
                            CreateAdvantageRow(frame = new PlayerPicture { Size = new(124) }, FestiveFrameAndName),
                            CreateAdvantageRow(new Image { Sprite = Things.SpriteOf("noads"), Size = new(128) }, TextId.NoMoreAds),
                        ],
                    },
                    BuyButton = new PriceButton(textId: null, OnBuyTapped) { Anchor = Anchor.Bottom, Offset = new(0, 100), Size = new(520, 180) },
                ],
            },
        ];
        frame.Show(PlayerLook.Own with { Frame = Wardrobe.PassFrame, Badge = 0 });
    }

    static Image CreateAdvantageRow(RectNode picture, string textId, params object[] args)
    {
        picture.Anchor = Anchor.Left;
        picture.Offset = new(96, 4);
        var text = new TextI18N(textId, TextStyles.OnPanel with { Size = 46 }, args) { Inset = new(184, 10, 30, 16), SmallestSize = 28 };
        return new(Skins.Card) { Size = new(800, 148), Children = [picture, text] };
    }

    protected override void Refresh()
    {
        Statistics.ShopOpened(StatisticsSubject.storeNode_passport);
        // Marks this offer as seen today.
        PlayerHistory.Instance.HasSeenPassOfferToday = true;
        reason.SetText(failure switch { FullTray => PlayOnAfterFullTray, TimeUp => PlayOnAfterTimeUp, _ => SecondGift });
        BuyButton.MoneyPrice = Checkout.FormatPrice(PassModel.GoldenPassPrice);
    }

    void OnBuyTapped()
    {
        if (!PassModel.Instance.IsSeasonRunning())
        {
            UIToast.OnShow(I18N.GetText(TextId.EventIsOver));
            return;
        }
        if (!PassModel.Instance.BuyGoldenPass()) return;
        var next = onBought;
        OnCloseClick();
        UIGoldenPassBoughtView.OnShow(next);
    }
}

/// <summary>Celebrates the purchase of the golden pass. Its immediate advantages fly to their places.</summary>
public sealed partial class UIGatePassBuySuc : UIPopUp // alias UIGoldenPassBoughtView
{
    const float AppearDelay = 0.2f;

    readonly Image[] advantages;
    readonly PlayerPicture frame;
    readonly RectNode burst;
    bool isClosing;

    /// <summary>The view isn't kept after it is closed, because its pictures have flown away.</summary>
    protected override bool IsKept => false;

    public static void OnShow(Action? onClosed = null) => UIManager.Instance.Show<UIGoldenPassBoughtView>(onClosed: onClosed);

    public UIGatePassBuySuc()
    {
        Children =
        [
            SceneryBackground("party"),
            new Image(EffectSprites.Rays) { Size = new(1900), Offset = new(0, Festival.StageTop.Y + 130), Tint = Festival.BeamColour }.Repeat(Reactions.Turn),
            burst = new RectNode("burst") { Anchor = Anchor.Top, Offset = new(0, 60) },
            new TextI18N(TextId.GoldenPass, TextStyles.OnOrange with { Size = 120, Fill = 0xFFF7B8, FillBottom = 0xFFC02E })
            {
                Offset = new(0, 60), Size = new(960, 170), Wrap = false,
            },
            new Stack
            {
                Gap = 12, Offset = Festival.StageTop + new Vector2(0, 110),
                Children = advantages = [CreateAdvantagePicture("heart"), CreateAdvantagePicture(null), CreateAdvantagePicture("noads")],
            },
            new TextI18N(TextId.TapToContinue, TextStyles.OnScene with { Size = 56 }) { Anchor = Anchor.Bottom, Offset = new(0, 150), Size = new(900, 90) }
                .Repeat(Reactions.SlowPulse),
            new Button { Anchor = Anchor.Fill, ReactsToEscape = true, Tapped = OnCloseClick },
        ];
        advantages[0].Add(new Label($"{PassModel.GoldenPassLives}", TextStyles.OnRed with { Size = 110 }) { Offset = new(0, 6) });
        advantages[1].Add(frame = new PlayerPicture { Anchor = Anchor.Fill });
    }

    /// <param name="pictureName">Null for an empty picture, to which the player's frame is added.</param>
    static Image CreateAdvantagePicture(string? pictureName) =>
        new() { Sprite = pictureName is null ? null : Things.LargeSpriteOf(pictureName), Size = new(232) };

    protected override void Refresh()
    {
        isClosing = false;
        frame.Show(PlayerLook.Own);
        SoundManager.Instance.PlaySound("buyPassSuc.mp3");
        burst.DestroyChildren();
        burst.Add(new Particles(ParticleEffects.Confetti));
        for (int i = 0; i < advantages.Length; i++)
        {
            advantages[i].Alpha = 1;
            advantages[i].Scale = Vector3.Zero;
            advantages[i].ScaleTo(1, 0.4f, Ease.OutBack).From(0).Delay(i * AppearDelay);
        }
    }

    public override void OnCloseClick()
    {
        if (isClosing) return;
        isClosing = true;
        for (int i = 0; i < advantages.Length; i++)
        {
            var advantage = advantages[i];
            float delay = i * 0.08f;
            // Lives have a counter. The other advantages fly to the hall's level button, as boosters do.
            var target = RewardAnimator.Instance.GetCounter(i == 0 ? ItemId.UnlimitedLives : ItemId.Magnet);
            var bend = (advantage.WorldPosition + target.WorldPosition) / 2 + new Vector3(0.6f, 0, 0);
            advantage.MoveOnCurve(bend, target.WorldPosition, 0.6f, Ease.InQuad).Delay(delay);
            advantage.ScaleTo(0.4f, 0.6f, Ease.InQuad).Delay(delay);
            advantage.FadeTo(0, 0.12f).Delay(0.56f + delay);
        }
        After(0.8f, Close);
    }
}

/// <summary>
/// Sells the golden pass on the screen that offers to continue a failed level, because the pass continues it, too. It isn't shown on the
/// player's first day.
/// </summary>
sealed partial class UILevelGatePass : Image
{
    readonly TextI18N description;
    Action onBought = () => { };
    int failure;

    public UILevelGatePass() : base(Skins.GoldRow)
    {
        Size = new(810, 160);
        Children =
        [
            new Image { Sprite = Things.SpriteOf(SeasonTheme.Current.Charm), Anchor = Anchor.Left, Size = new(140), Offset = new(80, 6) },
            description = new TextI18N("", TextStyles.OnPanel with { Size = 40 }) { Inset = new(152, 12, 298, 22), SmallestSize = 28 },
            BuyButton = new PriceButton(textId: null, OnBuyTapped) { Anchor = Anchor.Right, Size = new(244, 112), Offset = new(-142, 4) },
        ];
    }

    internal PriceButton BuyButton { get; }

    /// <param name="onBought">Called when the player has bought the pass.</param>
    /// <param name="failure"><see cref="UIGoldenPassView.FullTray"/> or <see cref="UIGoldenPassView.TimeUp"/>.</param>
    public void Init(Action onBought, int failure)
    {
        this.onBought = onBought;
        this.failure = failure;
        bool isFirstDay = PlayerHistory.Instance.DaysPlayed <= 1;
        Active = PassModel.Instance.IsGoldenPassOffered && !isFirstDay;
        description.SetText(failure == UIGoldenPassView.FullTray ? UIGoldenPassView.PlayOnAfterFullTray : UIGoldenPassView.PlayOnAfterTimeUp);
        BuyButton.MoneyPrice = Checkout.FormatPrice(PassModel.GoldenPassPrice);
    }

    void OnBuyTapped() => UIGoldenPassView.OnShow(onBought, failure);
}
