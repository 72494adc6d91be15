namespace Tumbletray.Game;

/// <summary>Announces the ad that is due between two levels and pays coins for watching it. Also sells the removal of ads.</summary>
public sealed partial class UIResultAdTipsView : UIPopUp // alias UIAdBreakView
{
    /// <summary>How long the ad is announced before it starts.</summary>
    const int NoticeSeconds = 2;

    /// <summary>The order of the parts in the schedule: the coins for watching, the normal offer to remove ads, and the discounted one.</summary>
    const int CoinsPart = 0, NormalOfferPart = 1, DiscountPart = 2;

    /// <summary>The title before the ad.</summary>
    const string LittleFilm = "ID34703";

    const string VideoStartsIn = "ID1032";

    readonly PopUpPanel panel;
    readonly TextI18N countdownText, discountText;
    readonly Image coinsPicture, clapper;
    readonly Label coinsText, oldPrice, offerCoinsText;
    readonly RectNode offerCard, discount, offerCoins, badge;
    readonly ColourRect strikethrough;
    Action next = () => { };
    bool hasGrantedCoins;

    internal Button GetAwardButton { get; }

    /// <summary>
    /// The current occurrence of this view in the schedule. The ad itself has an entry of its own, <see cref="ScheduleNode.n_lvComplete"/>.
    /// </summary>
    static ScheduleOccurrence? Occurrence => Schedule.Instance.GetOccurrence(ScheduleNode.pop_n_lvComplete);

    static ScheduleOccurrence? Part(int index) => Occurrence?.Parts.ElementAtOrDefault(index);

    static int Coins => Part(CoinsPart)?.Rewards.Sum(static reward => reward.Amount) ?? 0;

    /// <summary>
    /// The offer to remove ads: today's discount if there is one, otherwise the normal offer. There is none on the player's first day.
    /// </summary>
    static ScheduleOccurrence? Offer
    {
        get
        {
            if (PlayerHistory.Instance.DaysPlayed <= 1) return null;
            if (HasDiscount) return Part(DiscountPart);
            return Part(NormalOfferPart) is { IsOffered: true } offer ? offer : null;
        }
    }

    static bool HasDiscount => Part(DiscountPart) is { IsOffered: true } offer && offer.GetInfos().ContainsKey("discount");

    /// <summary>Plays the ad that is due after a won level, if any, and then calls <paramref name="next"/>.</summary>
    public static void OnShow(Action next)
    {
        // Without an announcement, this plays the ad at once or, if none is due, only calls "next".
        if (!ADManager.Instance.HasInterstitial(ScheduleNode.n_lvComplete) || Occurrence is null)
            ADManager.Instance.ShowInterstitial(ScheduleNode.n_lvComplete, next);
        else UIManager.Instance.Show<UIAdBreakView>(view => view.next = next);
    }

    public UIResultAdTipsView() => Children =
    [
        DarkBackground(),
        PopUp = panel = new PopUpPanel(LittleFilm)
        {
            Scene = new("cinema", groundDistance: 405), Size = new(900, 1330),
            Content =
            [
                clapper = new Image { Sprite = Things.LargeSpriteOf("clapperboard"), Anchor = Anchor.Top, Size = new(340), Offset = new(0, -170) }
                    .Repeat(Reactions.Beat),
                countdownText = new TextI18N(VideoStartsIn, TextStyles.OnPanel with { Size = 56 })
                {
                    Anchor = Anchor.Top, Size = new(760, 100), Offset = new(0, -516),
                },
                coinsPicture = new Image { Sprite = Things.LargeSpriteOf("coins"), Anchor = Anchor.Top, Size = new(320), Offset = new(0, -170) },
                coinsText = new Label("", TextStyles.OnOrange with { Size = 100 }) { Anchor = Anchor.Top, Offset = new(0, -306) },
                GetAwardButton = new TextButton(TextId.Claim, Continue)
                {
                    ReactsToEscape = true, Anchor = Anchor.Top, Size = new(520, 170), Offset = new(0, -540),
                },
                offerCard = new Image(Skins.Card)
                {
                    Anchor = Anchor.Bottom, Size = new(800, 310), Offset = new(0, 160),
                    Children =
                    [
                        new Image { Sprite = Things.SpriteOf("noads"), Anchor = Anchor.Left, Size = new(160), Offset = new(106, 6) },
                        offerCoins = new Image
                        {
                            Sprite = Things.SpriteOf("coins"), Anchor = Anchor.Left, Size = new(160), Offset = new(272, 34),
                            Children = [offerCoinsText = new Label("", TextStyles.OnOrange with { Size = 52 }) { Offset = new(0, -92) }],
                        },
                        discount = new RectNode("discount")
                        {
                            Anchor = Anchor.Fill,
                            Children =
                            [
                                oldPrice = new Label("", TextStyles.OnPanel with { Size = 56 }) { Anchor = Anchor.Right, Offset = new(-206, 74) },
                                strikethrough = new ColourRect(0xE8304A)
                                {
                                    Anchor = Anchor.Right, Size = new(190, 8), Offset = new(-206, 74), Angles = new(0, 0, 6),
                                },
                                badge = new Image(Skins.RedButton)
                                {
                                    Anchor = Anchor.TopRight, Size = new(230, 92), Offset = new(-56, 6), Angles = new(0, 0, -6),
                                    Children = [discountText = new TextI18N("", TextStyles.OnRed with { Size = 46 }) { Inset = new(16, 4, 16, 18) }],
                                },
                            ],
                        },
                        BuyButton = new PriceButton(textId: null, OnBuy) { Anchor = Anchor.Right, Size = new(330, 140), Offset = new(-206, -42) },
                    ],
                },
            ],
        },
    ];

    internal PriceButton BuyButton { get; }

    protected override void Refresh()
    {
        hasGrantedCoins = false;
        Show(isAdOver: false);
        Run(CountDown());
    }

    void Show(bool isAdOver)
    {
        clapper.Active = countdownText.Active = !isAdOver;
        GetAwardButton.Active = isAdOver;
        panel.Title.SetText(isAdOver ? TextId.WellDone : LittleFilm);
        // The coins are also shown before the ad, so that the player knows what it pays.
        coinsPicture.Active = coinsText.Active = Coins > 0;
        clapper.Offset = new(Coins > 0 ? -170 : 0, -170);
        coinsPicture.Offset = new(isAdOver ? 0 : 190, -170);
        coinsPicture.Size = new(isAdOver ? 320 : 230);
        coinsText.Offset = isAdOver ? new(0, -306) : new(190, -280);
        coinsText.Text = $"+{I18N.FormatNumber(Coins)}";
        // A discount appears only after the ad.
        offerCard.Active = Offer is not null && (isAdOver || !HasDiscount);
        panel.Size = new(900, (isAdOver ? 880 : 790) + (offerCard.Active ? 330 : 0));
        if (Offer is not { } offer || !offerCard.Active) return;
        var infos = offer.GetInfos();
        if (infos.TryGetValue("price_before", out string? priceBefore)) oldPrice.Text = Checkout.FormatPrice(priceBefore);
        offerCoinsText.Text = $"+{I18N.FormatNumber(offer.Rewards.Sum(static reward => reward.Amount))}";
        BuyButton.MoneyPrice = offer.Price;
        discountText.SetText(TextId.PercentOff, infos.GetValueOrDefault("discount") ?? "");
        offerCoins.Active = offer.Rewards.Count > 0;
        discount.Active = infos.ContainsKey("price_before");
        offerCard.ScaleTo(1, 0.4f, Ease.OutBack).From(0).Delay(0.3f);
        // First show the old price, then strike it through.
        if (discount.Active) PlayDiscount(strikethrough, BuyButton, badge, delay: 0.5f);
    }

    /// <summary>
    /// Plays the animation of a discount: strikes the old price through, then shows the new price and a badge with the percentage.
    /// </summary>
    internal static void PlayDiscount(RectNode line, RectNode price, RectNode badge, float delay)
    {
        line.ScaleTo(1, 0.25f, Ease.OutQuad).From(0).Delay(delay);
        price.ScaleTo(1, 0.35f, Ease.OutBack).From(0).Delay(delay + 0.2f);
        badge.FadeTo(1, 0.3f).From(0).Delay(delay + 0.4f);
    }

    IEnumerator<Wait> CountDown()
    {
        for (int secondsLeft = NoticeSeconds; secondsLeft > 0; secondsLeft--)
        {
            countdownText.Args = [secondsLeft];
            yield return 1;
        }
        ADManager.Instance.ShowInterstitial(ScheduleNode.n_lvComplete, () =>
        {
            // The player may close the game instead of tapping the button.
            GrantCoins();
            Show(isAdOver: true);
        });
    }

    /// <summary>Grants the coins once. They fly to their counter in the hall.</summary>
    void GrantCoins()
    {
        if (hasGrantedCoins || Coins == 0) return;
        hasGrantedCoins = true;
        UIFlyRewardView.AddReward(RewardFlight.Grant(ItemType.Coin, Coins, ChangeReason.ResultAdInster));
    }

    void Continue()
    {
        // The button can be tapped again while this fades out.
        if (!IsOpen) return;
        Close();
        next();
    }

    void OnBuy()
    {
        if (Offer is { } offer)
            Checkout.Buy(offer, () =>
            {
                // Don't play the ad for a player who has just paid to remove ads. Its coins come all the same.
                StopRoutines();
                GrantCoins();
                NoAdsOffers.Grant(offer, ChangeReason.NoAdGift, Continue);
            });
    }

    /// <summary>While the ad is announced, the view can't be closed.</summary>
    public override void OnCloseClick()
    {
        if (GetAwardButton.Active) Continue();
    }
}
