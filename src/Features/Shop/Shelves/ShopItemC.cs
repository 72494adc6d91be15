/*
 * Shows one pack of coins and sells it. Init must run first: it fills in the picture, amount,
 * price and struck-out old price, and keeps the pack for the buy button. A tap buys through
 * ShopModel, sends the rewards flying from the picture and dispatches BuyToUpdateShop without
 * waiting for them to land. On landing, the picture grows back.
 */
namespace Tumbletray.Game;

/// <summary>A pack of coins. Bought coins fly straight to the top bar.</summary>
sealed class ShopItemC : RectNode
{
    public const float ShelfHeight = 560, ShopCounterHeight = 118;

    readonly Image coinIcon;
    readonly Label coinsText, oldPriceText;
    readonly RectNode oldPriceTag;
    readonly TextI18N title;

    public ShopItemC()
    {
        Size = new(330, ShelfHeight);
        Children =
        [
            new Image(EffectSprites.Glow) { Anchor = Anchor.Bottom, Offset = new(0, ShopCounterHeight + 180), Size = new(420), Tint = new(1, 0.95f, 0.7f) },
            title = new TextI18N("", TextStyles.OnPanel) { Anchor = Anchor.Top, Offset = new(0, -44), Size = new(290, 92), SmallestSize = 28 },
            coinIcon = new Image { Anchor = Anchor.Bottom, Offset = new(0, ShopCounterHeight + 204), Size = new(270), KeepsAspectRatio = true },
            coinsText = new Label("", TextStyles.OnOrange with { Size = 72 })
            {
                Anchor = Anchor.Bottom, Offset = new(0, ShopCounterHeight + 74), Size = new(330, 84), SmallestSize = 40, Wrap = false,
            },
            oldPriceTag = new Image(Skins.RedButton)
            {
                Anchor = Anchor.TopRight, Size = new(136, 66), Offset = new(-62, -106), Angles = new(0, 0, -7),
                Children =
                [
                    oldPriceText = new Label("", TextStyles.OnRed) { Inset = new(12, 4, 12, 12), SmallestSize = 28 },
                    // Strikes the old price through.
                    new ColourRect(0xFFFFFF) { Anchor = Anchor.Centre, Size = new(118, 5), Offset = new(0, 4) },
                ],
            },
            BuyButton = new PriceButton(textId: null, OnBuyTapped) { Anchor = Anchor.Bottom, Offset = new(0, 56), Size = new(300, 124) },
        ];
    }

    internal PriceButton BuyButton { get; }

    /// <summary>
    /// Starts as an empty pack so that it isn't null before Init. OnBuyTapped buys whichever pack
    /// is here when the button is tapped.
    /// </summary>
    public ShopConfigDB Pack { get; private set; } = new();

    public void Init(ShopConfigDB pack)
    {
        Pack = pack;
        title.SetText(pack.PackName);
        AssetLoader.Instance.LoadCoinPackIcon(coinIcon, $"shopcoin{pack.CoinBg}");
        // The picture disappears when bought coins fly from it.
        coinIcon.Alpha = 1;
        // Only the first item is shown, so the pack must have at least one; an empty list would
        // throw here.
        coinsText.Text = I18N.FormatNumber(pack.PropsClass[0].Amount);
        BuyButton.MoneyPrice = Checkout.FormatPrice(pack.Price);
        // An old price of 0 hides the tag, and with it the text that is set on its child below.
        oldPriceTag.Active = pack.Oprice > 0;
        oldPriceText.Text = Checkout.FormatPrice(pack.Oprice);
    }

    void OnBuyTapped()
    {
        // Null means that the limit is reached: with a limit of 1 and one purchase, 1 < 1 is
        // false. Then nothing flies and no event goes out.
        if (ShopModel.Instance.TryBuy(Pack) is not { } rewards) return;
        // No view opens above this button after a purchase, so a double tap would buy twice.
        BuyButton.IgnoreTapsForAMoment(seconds: 1);
        foreach (var flight in rewards) RewardAnimator.Instance.FlyFromPicture(flight, coinIcon, onLanded: ShowNewCoins);
        EventGlobal.DispatchEvent(EventKeys.BuyToUpdateShop, Pack.PackID);
    }

    void ShowNewCoins()
    {
        coinIcon.Alpha = 1;
        coinIcon.ScaleTo(1, 0.3f, Ease.OutBack).From(0);
    }
}
