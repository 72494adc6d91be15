/*
 * Sells the coin card on a shelf of the shop. Init fills in the current card from
 * GoldMonthlyCardModel and shows either the buy button or the text that the card is bought. A tap
 * buys the card through the model, lets the granted coins fly from their picture, and runs Init
 * again when they land. The shop is told about the purchase through an event.
 */
namespace Tumbletray.Game;

/// <summary>The shop's shelf with the coin card.</summary>
sealed class ShopItemMonthlyCard : ShopShelf
{
    /// <summary>
    /// The height on which the products stand. The glow and the row of texts are placed relative to
    /// it, at 118 + 150 = 268 above the bottom.
    /// </summary>
    const float ShopCounterHeight = 118;

    const string Purchased = "ID253";

    static readonly Accent accent = Accent.Of(0x38B8E8);

    readonly TextI18N total, atOnce, daily;
    readonly PriceButton buyButton;
    readonly Image coins;

    /// <summary>The text that replaces the button while the player has a card.</summary>
    readonly TextI18N boughtText;

    static GoldMonthlyCardModel CoinCard => GoldMonthlyCardModel.Instance;

    public ShopItemMonthlyCard() => Children =
    [
        new Image(EffectSprites.Glow) { Anchor = Anchor.Bottom, Offset = new(-300, ShopCounterHeight + 150), Size = new(560), Tint = new(1, 0.95f, 0.7f) },
        CreateShopCounter(ShopCounterHeight),
        CreateProduct("calendar", size: 330, x: -330, ShopCounterHeight),
        coins = CreateProduct("coins", size: 210, x: -170, ShopCounterHeight),
        new Image(Skins.Row)
        {
            Anchor = Anchor.Bottom, Offset = new(196, ShopCounterHeight + 150), Size = new(580, 232),
            Children =
            [
                total = new TextI18N(CoinCardText.CoinsInAll, TextStyles.OnPanel with { Size = 56, Weight = TextWeight.Black })
                {
                    Offset = new(0, 64), Size = new(530, 74), SmallestSize = 30,
                },
                atOnce = new TextI18N(CoinCardText.CoinsAtOnce, TextStyles.OnPanel with { Size = 42 })
                {
                    Offset = new(0, 0), Size = new(530, 56), SmallestSize = 28,
                },
                daily = new TextI18N(CoinCardText.CoinsEveryDay, TextStyles.OnPanel with { Size = 42 })
                {
                    Offset = new(0, -56), Size = new(530, 56), SmallestSize = 28,
                },
            ],
        },
        buyButton = CreateBuyButton(OnBuyTapped, offset: new(196, 62)),
        boughtText = new TextI18N(Purchased, TextStyles.OnGreen with { Size = 56 })
        {
            Anchor = Anchor.Bottom, Offset = new(196, 62), Size = new(500, 80),
        },
        CreateRibbon(accent, CoinCardText.Name),
    ];

    /// <summary>
    /// Ignores the packs, since the card comes from its own table. That is why OnBuyTapped can pass
    /// an empty list. It can run any number of times, as it only overwrites what is shown.
    /// </summary>
    public override void Init(IReadOnlyList<ShopConfigDB> packs)
    {
        // Reading Card also ends a card whose days are over, so the button comes back once a new
        // one can be bought.
        if (CoinCard.Card is not { } card) return;
        total.Args = [I18N.FormatNumber(CoinCard.Coins)];
        atOnce.Args = [I18N.FormatNumber(card.normalgold)];
        daily.Args = [I18N.FormatNumber(card.daygold)];
        buyButton.MoneyPrice = Checkout.FormatPrice(card.PriceInDollars);
        boughtText.Active = CoinCard.isBuy();
        // The button and the text share the same place, so just one of them may be active.
        buyButton.Active = !boughtText.Active;
        coins.Alpha = 1;
    }

    void OnBuyTapped()
    {
        // The picture of the coins disappears when they fly, and Init shows it again.
        foreach (var flight in CoinCard.Buy()) RewardAnimator.Instance.FlyFromPicture(flight, coins, onLanded: () => Init([]));
        // Sent after Buy has saved its changes, so listeners that read the model find the new
        // state, even though the coins may still be flying.
        EventGlobal.DispatchEvent(EventKeys.BuyToUpdateShop, GoldMonthlyCardModel.ShopId);
    }
}
