namespace Tumbletray.Game;

/// <summary>
/// Offers to go on after failing: for coins, for a video or, in the first levels, for free. It also shows what is at stake.
/// </summary>
public abstract class ReviveView : UIPopUp
{
    const float CloseButtonDelay = 1.5f;

    const string GivingUpCosts = "ID30259";

    readonly GiveUpPanel offerPage = new() { Anchor = Anchor.Top, Offset = new(0, -300), Size = new(760, 600) };
    readonly PopUpPanel panel;

    /// <summary>Shows how much lightning comes with going on after failing twice or more.</summary>
    readonly RectNode lightningBadge;

    readonly RectNode footer, lossCard, lossRow, passOffer;
    readonly Label lightningText;
    readonly TextI18N lossText;
    readonly Image finger;
    Routine? closeButtonRoutine;

    internal PriceButton BuyButton { get; }

    internal Button AdButton { get; }

    /// <summary>The schedule's entry for a video that lets the player go on; null if there is none this time.</summary>
    private protected abstract ScheduleNode? Video { get; }

    internal Button CloseBtn => panel.CloseBtn!;

    private protected abstract string TitleId { get; }

    private protected abstract ChangeReason PaymentReason { get; }

    /// <summary>Whether the time was up. Otherwise the tray was full.</summary>
    private protected abstract bool IsOutOfTime { get; }

    /// <summary>What the player gets after failing once, twice and more often.</summary>
    private protected abstract ReadOnlySpan<RevivalHelp> Revivals { get; }

    /// <summary>Creates a picture of what the player gets for going on, with a sentence below it.</summary>
    private protected abstract RectNode CreateOfferPage();

    static RunningLevel Level => RunningLevel.Instance;

    /// <summary>Whether going on costs nothing, as in the first levels.</summary>
    static bool IsRevivalFree => UserModel.Instance.CurLevel <= Consts.FirstStarLevel;

    /// <summary>The index of this failure in tables with an entry for each. All later failures use the last entry.</summary>
    static int FailureIndex => Math.Clamp(Level.FailCount, 1, Consts.FailResurgence.Count) - 1;

    protected ReviveView() => Children =
    [
        DarkBackground(),
        new TopBar { Anchor = Anchor.Top, Offset = TopBar.HallOffset },
        PopUp = panel = new PopUpPanel(TitleId, Decline)
        {
            Scene = new("bare table", groundDistance: 455), Size = new(900, 1210),
            Content =
            [
                offerPage,
                passOffer = new RectNode("offer") { Anchor = Anchor.Fill },
                footer = new RectNode("foot")
                {
                    Anchor = Anchor.Bottom,
                    Children =
                    [
                        lossCard = new Image(Skins.BlueCard)
                        {
                            Anchor = Anchor.Bottom,
                            Children = [lossText = new TextI18N(GivingUpCosts, TextStyles.OnPanel with { Size = 40 }), lossRow = new RectNode()],
                        },
                        new Stack
                        {
                            Anchor = Anchor.Bottom, Offset = new(0, 130), Gap = 24,
                            Children =
                            [
                                AdButton = new GameButton(Skins.PurpleButton, OnAdTapped)
                                {
                                    Size = new(330, 230),
                                    Children =
                                    [
                                        new Image { Sprite = Things.SpriteOf("video"), Size = new(112), Offset = new(0, 50) },
                                        new TextI18N(TextId.Free, TextStyles.OnPurple with { Size = 60 }) { Offset = new(0, -44), Size = new(290, 80) },
                                    ],
                                },
                                BuyButton = new PriceButton(TextId.PlayOn, PayAndContinue, isVertical: true),
                            ],
                        },
                        finger = new Image
                        {
                            Sprite = Things.SpriteOf("hand"), Anchor = Anchor.Bottom, Offset = new(354, 76), Size = new(190), LetsTouchesThrough = true,
                        }.Repeat(Beckon),
                    ],
                },
                lightningBadge = new Image(Skins.Card)
                {
                    Anchor = Anchor.Top, Offset = new(326, -424), Size = new(220, 120), LetsTouchesThrough = true,
                    Children =
                    [
                        new Image { Sprite = Things.SpriteOf("lightning"), Size = new(120), Offset = new(-50, 8) },
                        lightningText = new Label("", TextStyles.OnOrange with { Size = 62 }) { Offset = new(46, 4) },
                    ],
                }.Repeat(Reactions.Beat),
            ],
        },
    ];

    protected override void Refresh()
    {
        SoundManager.Instance.PlaySound("GameLose.mp3");
        offerPage.ShowPage(CreateOfferPage());
        BuyButton.Price = IsRevivalFree ? 0 : Consts.FailResurgence[FailureIndex];
        lightningBadge.Active = !IsRevivalFree && FailureIndex > 0;
        // The strikes that come with going on clear two sets after the second failure, and three after all later ones.
        lightningText.Text = $"x{FailureIndex + 1}";
        AdButton.Active = !IsRevivalFree && Video is { } video && LevelVideos.IsOffered(video);
        BuyButton.Size = new(AdButton.Active ? 450 : 620, 230);
        var losses = GiveUpPanel.Losses();
        lossCard.Active = losses.Count > 0;
        ShowLosses(losses);
        PointAtFreeOffer();
        ShowPassOffer();
        DelayCloseButton();
    }

    /// <summary>Offers the golden pass, if it is for sale, and fits the panel to its content.</summary>
    void ShowPassOffer()
    {
        var offer = Participants.Find<IGoldenPass>()?.CreateRevivalOffer(IsOutOfTime, ContinueAfterPurchase);
        offer?.Anchor = Anchor.Bottom;
        offer?.Offset = new(0, 78);
        passOffer.Children = offer is null ? [] : [offer];
        float offerHeight = offer is null ? 0 : 190;
        footer.Offset = new(0, offerHeight);
        panel.Size = new(900, (lossCard.Active ? 1090 + lossCard.Size.Y : 1060) + offerHeight);
    }

    /// <summary>Shows what is at stake. A few losses stand beside the text, more of them get a line of their own.</summary>
    void ShowLosses(IReadOnlyList<Stake> losses)
    {
        const float oneLineHeight = 150, twoLineHeight = 226, maxWidth = 410, maxScale = 0.46f, lossWidth = 143;
        bool isOneLine = losses.Count < 4;
        float height = isOneLine ? oneLineHeight : twoLineHeight;
        lossCard.Size = new(780, height);
        lossCard.Offset = new(0, 273 + height / 2);
        lossRow.Children = [GiveUpPanel.ArrangeLosses(losses, isOneLine ? maxWidth : 720, maxScale)];
        if (isOneLine)
        {
            // Centre text and losses together, as far as the text stays inside the card.
            float width = MathF.Min(maxWidth, lossWidth * losses.Count), textEnd = MathF.Max(113 - width / 2, -68);
            lossText.Size = new(310, 120);
            lossText.Align = TextAlign.Right;
            lossText.Offset = new(textEnd - 155, 4);
            lossRow.Offset = new(textEnd + 24 + width / 2, 4);
        }
        else
        {
            lossText.Size = new(720, 60);
            lossText.Align = TextAlign.Centre;
            lossText.Offset = new(0, 70);
            lossRow.Offset = new(0, -24);
        }
    }

    /// <summary>
    /// Shows the close button, which gives the level up, only after a delay. Otherwise a tap that was meant for the board could hit it, or the
    /// second half of a double tap on the button itself. The delay begins again when another view or a film closes, because a second press of
    /// Esc would go to this view.
    /// </summary>
    void DelayCloseButton()
    {
        CloseBtn.Active = false;
        closeButtonRoutine?.Stop();
        closeButtonRoutine = Run(ShowCloseButtonLater());
    }

    IEnumerator<Wait> ShowCloseButtonLater()
    {
        while (true)
        {
            yield return CloseButtonDelay;
            CloseBtn.Active = true;
            CloseBtn.ScaleTo(1, 0.25f, Ease.OutBack).From(0.3f);
            yield return Wait.Until(IsHidden);
            yield return Wait.Until(() => !IsHidden());
            CloseBtn.Active = false;
            // The player may have bought the same thing in the shop.
            ShowPassOffer();
        }

        bool IsHidden() => IsBelowAnother || ADManager.Instance.IsShowingVideo;
    }

    /// <summary>Shows with a finger that going on is free, once in a player's life.</summary>
    void PointAtFreeOffer()
    {
        finger.Active = IsRevivalFree && !UserModel.Instance.HasShowFreeRelive;
        if (finger.Active) UserModel.Instance.HasShowFreeRelive = true;
    }

    static Sequence Beckon(Image finger) => new Sequence()
        .Append(finger.OffsetTo(new(322, 108), 0.4f, Ease.InOutSine)).Append(finger.OffsetTo(new(354, 76), 0.4f, Ease.InOutSine));

    void PayAndContinue()
    {
        if (!BuyButton.TryPay(PaymentReason)) return;
        if (!IsRevivalFree) RecordPayment(isForVideo: false);
        OnCloseClick();
        Level.Revive(IsRevivalFree ? Revivals[0] : Revivals[FailureIndex]);
    }

    /// <summary>Goes on for free, because the player has just bought the golden pass.</summary>
    void ContinueAfterPurchase()
    {
        // This is called only after the purchase has been celebrated, so make sure that the view is still open.
        if (!IsOpen) return;
        OnCloseClick();
        Level.Revive(Revivals[0]);
    }

    void OnAdTapped() => LevelVideos.Show(Video!.Value, () =>
    {
        RecordPayment(isForVideo: true);
        OnCloseClick();
        Level.Revive(Revivals[0]);
    });

    /// <summary>Records that the player has paid for going on, with coins or a video. Going on for free isn't recorded.</summary>
    void RecordPayment(bool isForVideo) => Statistics.LevelContinued(isForVideo, IsOutOfTime);

    /// <summary>Gives the level up. If that costs more than a life, the first press only shows the losses in large in place of the offer.</summary>
    void Decline()
    {
        // The card with the losses is hidden as soon as they are shown in large.
        bool hasSeenLosses = !lossCard.Active;
        if (hasSeenLosses || GiveUpPanel.LossesBesidesLife().Count == 0)
        {
            GiveUp();
            return;
        }
        offerPage.ShowLosses();
        lossCard.Active = lightningBadge.Active = false;
        ShowPassOffer();
        PlayEntrance();
        DelayCloseButton();
    }

    void GiveUp()
    {
        Level.GiveUp();
        OnCloseClick();
        UIAgainView.ShowAfterGivingUp();
    }
}

/// <summary>The offer after the tray is full: its objects return to the board.</summary>
public sealed partial class UILevelContinue : ReviveView // alias UITrayFullView
{
    const string TrayIsFull = "ID1095", ItemsGoBack = "ID30258";

    public static void OnShow() => UIManager.Instance.Show<UITrayFullView>();

    private protected override string TitleId => TrayIsFull;

    private protected override ScheduleNode? Video => ScheduleNode.ps_v_reviveClear;

    private protected override ChangeReason PaymentReason => ChangeReason.LevelFailBack;

    private protected override bool IsOutOfTime => false;

    private protected override ReadOnlySpan<RevivalHelp> Revivals =>
        [Revival.EmptyTray, Revival.EmptyTrayAndSmallStrike, Revival.EmptyTrayAndBigStrike];

    private protected override RectNode CreateOfferPage() => GiveUpPanel.CreatePage(CreateTrayPicture(), ItemsGoBack);

    /// <summary>Makes a picture of the current tray, whose objects jump out again and again.</summary>
    static RectNode CreateTrayPicture()
    {
        const float slotSize = 96;
        var images = RunningLevel.Instance.Tray.Objects.Select(boardObject =>
        {
            var image = new Image { Size = new(slotSize), KeepsAspectRatio = true };
            AssetLoader.Instance.LoadObjectIcon(image, boardObject.Name);
            return image;
        }).ToArray();
        return new Image(Skins.Tray)
        {
            Size = new(726, 150), Offset = new(0, -36), MirrorsForRtl = false,
            Children =
            [
                .. images.Select((image, i) => new Image(Skins.TraySlot)
                {
                    Size = new(slotSize), Offset = new((slotSize + 2) * (i - TrayDisplay.SlotCount / 2), 8), Children = [image],
                }),
            ],
        }.Repeat(_ => JumpOut(images));
    }

    static Sequence JumpOut(Image[] images)
    {
        const float fullPause = 2.4f, emptyPause = 0.4f, gap = 0.08f, jumpSeconds = 0.45f;
        var jumps = new Sequence();
        for (int i = 0; i < images.Length; i++)
        {
            var image = images[^(i + 1)];
            jumps.Call(start: 0, () =>
                {
                    image.Offset = Vector2.Zero;
                    image.Alpha = 1;
                })
                .Insert(fullPause + i * gap, image.OffsetToY(130, jumpSeconds, Ease.OutQuad))
                .Join(image.FadeTo(0, jumpSeconds, Ease.InQuart));
        }
        return jumps.Wait(emptyPause);
    }
}

/// <summary>The offer after time is up: another minute.</summary>
public sealed partial class UILevelResurgenceTime : ReviveView // alias UITimeUpView
{
    const int Seconds = 60;

    const string TimeIsUp = "ID1094", MoreSeconds = "ID30257";

    public static void OnShow() => UIManager.Instance.Show<UITimeUpView>();

    private protected override string TitleId => TimeIsUp;

    private protected override ScheduleNode? Video => RunningLevel.Instance.FailCount == 1 ? ScheduleNode.ps_v_reviveAddTime : null;

    private protected override ChangeReason PaymentReason => ChangeReason.LevelFailReset;

    private protected override bool IsOutOfTime => true;

    private protected override ReadOnlySpan<RevivalHelp> Revivals =>
        [Revival.Minute, Revival.MinuteAndSmallStrike, Revival.MinuteAndBigStrike];

    private protected override RectNode CreateOfferPage() => GiveUpPanel.CreatePage(CreateClockPicture(), MoreSeconds, Seconds);

    static RectNode CreateClockPicture() => new()
    {
        Children =
        [
            new Image { Sprite = Things.SpriteOf("clock"), Size = new(310) }
                .Repeat(static clock => new Sequence().Append(clock.ShakeAngles(new(0, 0, 12), 0.7f, swingsPerSecond: 14)).Wait(0.9f)),
            new Label($"+{Seconds}", TextStyles.OnGreen with { Size = 110, Fill = 0x7BE05A }) { Offset = new(150, -90) },
        ],
    };
}
