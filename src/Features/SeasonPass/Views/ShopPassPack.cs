/*
 * Builds the shelf's pictures once in the constructor, while Init sets the price and the player's
 * picture. A tap on the buy button charges nothing yet: it opens UIGoldenPassView, whose own
 * button makes the purchase.
 */
namespace Tumbletray.Game;

/// <summary>The golden pass on a shelf of the shop. It is there while a season runs, until the player has bought it.</summary>
sealed partial class ShopPassPack : ShopShelf
{
    public const string Id = "Wendle Pass";

    /// <summary>
    /// The rays, products, advantages and buy button are placed relative to this height, so they
    /// move with the counter. The button's offset is 96 - 24 = 72.
    /// </summary>
    const float ShopCounterHeight = 96;

    static readonly Accent accent = Accent.Of(0xFFB01E);

    readonly PriceButton buyButton;
    readonly PlayerPicture playerIcon;

    /// <summary>
    /// The charm is chosen here and not in Init, so it belongs to the month in which the shelf was
    /// built.
    /// </summary>
    public ShopPassPack() => Children =
    [
        new Image(EffectSprites.Rays) { Anchor = Anchor.Bottom, Offset = new(-270, ShopCounterHeight + 170), Size = new(760), Tint = new(1, 0.9f, 0.4f) }
            .Repeat(Reactions.Turn),
        CreateShopCounter(ShopCounterHeight),
        CreateProduct("chest_open_gold", size: 380, x: -310, ShopCounterHeight),
        CreateProduct(SeasonTheme.Current.Charm, size: 230, x: -110, ShopCounterHeight),
        new Stack
        {
            Anchor = Anchor.Bottom, Offset = new(250, ShopCounterHeight + 200), Gap = 14,
            Children =
            [
                new Image
                {
                    Sprite = Things.SpriteOf("heart"), Size = new(164),
                    Children = [new Label($"{PassModel.GoldenPassLives}", TextStyles.OnRed with { Size = 74 }) { Offset = new(0, 4) }],
                },
                playerIcon = new PlayerPicture { Size = new(164) },
                new Image { Sprite = Things.SpriteOf("noads"), Size = new(164) },
            ],
        },
        buyButton = CreateBuyButton(() => UIGoldenPassView.OnShow(), offset: new(250, ShopCounterHeight - 24)),
        CreateRibbon(accent, TextId.GoldenPass),
    ];

    /// <summary>
    /// The packs are ignored, because the price comes from PassModel.
    /// </summary>
    public override void Init(IReadOnlyList<ShopConfigDB> packs)
    {
        buyButton.MoneyPrice = Checkout.FormatPrice(PassModel.GoldenPassPrice);
        // Puts the pass frame on the player's own look, as a preview of what the purchase brings.
        playerIcon.Show(PlayerLook.Own with { Frame = Wardrobe.PassFrame, Badge = 0 });
    }
}
