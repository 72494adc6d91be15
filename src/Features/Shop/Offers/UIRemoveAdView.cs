/*
 * Sells one offer at a time, handed over by the caller. OnShow stores the offer and the reason for
 * the grant in the view, and Refresh fills the layout built by the constructor from them, so
 * whatever differs between offers has to be set in Refresh. A completed purchase leads from
 * Checkout to NoAdsOffers.Grant, which gets Close as its next step.
 */
namespace Tumbletray.Game;

/// <summary>Sells the removal of ads. The previous price is struck through.</summary>
public sealed partial class UIRemoveAdView : UIPopUp
{
    readonly Image noAdsPicture, coins, badge;
    readonly Label coinText, oldPrice;
    readonly ColourRect strikethrough;
    readonly TextI18N discountText;
    ScheduleOccurrence? offer;
    ChangeReason reason;

    internal PriceButton BuyButton { get; }

    /// <param name="onClosed">Called when this closes, or immediately if there is nothing to sell.</param>
    public static void OnShow(ScheduleOccurrence? offer, ChangeReason reason, Action onClosed)
    {
        // Callers continue through onClosed, so it has to run even if no pop-up opens. NoAdsOffers
        // passes a null offer when the schedule has none.
        if (offer is null || UserModel.Instance.HasRemovedAds) onClosed();
        else UIManager.Instance.Show<UIRemoveAdView>(view =>
        {
            view.offer = offer;
            view.reason = reason;
        }, onClosed);
    }

    public UIRemoveAdView() => Children =
    [
        DarkBackground(),
        PopUp = new PopUpPanel(TextId.NoMoreAds, OnCloseClick)
        {
            Scene = new("clear shop", groundDistance: 625), Size = new(900, 1160),
            Content =
            [
                noAdsPicture = new Image { Sprite = Things.LargeSpriteOf("noads"), Size = new(430) },
                coins = new Image { Sprite = Things.LargeSpriteOf("coins"), Size = new(300), Offset = new(220, 130) },
                coinText = new Label("", TextStyles.OnOrange with { Size = 84 }) { Offset = new(220, -8) },
                oldPrice = new Label("", TextStyles.OnPanel with { Size = 58 }) { Anchor = Anchor.Bottom, Offset = new(0, 262) },
                strikethrough = new ColourRect(0xE8304A) { Anchor = Anchor.Bottom, Size = new(210, 9), Offset = new(0, 262), Angles = new(0, 0, 6) },
                BuyButton = new PriceButton(textId: null, OnBuyTapped) { Anchor = Anchor.Bottom, Offset = new(0, 110), Size = new(560, 190) },
                badge = new Image(Skins.RedButton)
                {
                    Anchor = Anchor.TopLeft, Size = new(290, 118), Offset = new(100, -50), Angles = new(0, 0, 8),
                    Children = [discountText = new TextI18N("", TextStyles.OnRed with { Size = 58 }) { Inset = new(22, 6, 22, 22) }],
                }.Repeat(Reactions.Beat),
            ],
        },
    ];

    protected override void Refresh()
    {
        if (offer is null) return;
        offer.CountAsSeen();
        var infos = offer.GetInfos();
        // Besides the removal of ads, these offers contain only coins.
        int coinCount = offer.Rewards.Sum(static reward => reward.Amount);
        // Entries of the schedule use either of these names.
        string? percent = infos.GetValueOrDefault("percent_off") ?? infos.GetValueOrDefault("discount");
        string? priceBefore = infos.GetValueOrDefault("price_before");
        coins.Active = coinText.Active = coinCount > 0;
        // With coins, the picture moves left to make room for them at x = 220; alone, it is
        // centred.
        noAdsPicture.Offset = coinCount > 0 ? new(-150, 145) : new(0, 75);
        coinText.Text = $"+{I18N.FormatNumber(coinCount)}";
        // "percent_off" wins if an entry has both names; with neither, the badge is hidden and its
        // text is empty.
        badge.Active = percent is not null;
        discountText.SetText(TextId.PercentOff, percent ?? "");
        if (priceBefore is not null) oldPrice.Text = Checkout.FormatPrice(priceBefore);
        oldPrice.Active = priceBefore is not null;
        strikethrough.Active = priceBefore is not null;
        BuyButton.MoneyPrice = offer.Price;
        noAdsPicture.ScaleTo(1, 0.45f, Ease.OutBack).From(0);
        coins.ScaleTo(1, 0.45f, Ease.OutBack).From(0).Delay(0.15f);
        coinText.ScaleTo(1, 0.35f, Ease.OutBack).From(0).Delay(0.35f);
        // Without a previous price there is nothing to strike through, so the price and any badge
        // appear without the sound and the discount animation.
        if (!strikethrough.Active) return;
        SoundManager.Instance.PlaySound("RemoveAdViewOpen.mp3");
        // With this delay, the line starts at 0.35 s, the new price at 0.55 s and the badge at
        // 0.75 s.
        UIAdBreakView.PlayDiscount(strikethrough, BuyButton, badge, delay: 0.35f);
    }

    /// <summary>
    /// Runs the grant only from Checkout's callback. Grant adds the ad removal item to the offer's
    /// rewards itself.
    /// </summary>
    void OnBuyTapped() => Checkout.Buy(offer, () => NoAdsOffers.Grant(offer!, reason, Close));
}
