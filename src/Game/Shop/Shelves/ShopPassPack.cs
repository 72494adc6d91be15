/*
 * Advertises the pass with its chest, charm and perks, but doesn't sell it here: the price button
 * opens UIGatePassActive. ShopModel.IsShown decides through PassModel whether the row appears at
 * all.
 */
namespace Tumbletray.Game;

/// <summary>The golden pass on a shelf of the shop. It is there while a season runs, until the player has bought it.</summary>
sealed class ShopPassPack : ShopCell
{
    /// <summary>
    /// Must equal the PackID in the shop's table, because HallShop and ShopModel recognise the row
    /// by it.
    /// </summary>
    public const string Id = "Wendle Pass";

    const float Front = 96;

    static readonly Accent look = Accent.Of(0xFFB01E);

    readonly PriceButton buyBtn;
    readonly FrameCom playerIcon;

    /// <summary>
    /// The charm and the number of lives are read once, when the cell is built. Init renews only
    /// the price and the player's icon.
    /// </summary>
    public ShopPassPack() => Children =
    [
        new Image(Bits.Rays) { Anchor = Anchor.Bottom, Offset = new(-270, Front + 170), Size = new(760), Tint = new(1, 0.9f, 0.4f) }
            .Repeat(Reactions.Turn),
        Counter(Front),
        Ware("chest_open_gold", 380, -310, Front),
        Ware(PassLook.Now.Charm, 230, -110, Front),
        new Stack
        {
            Anchor = Anchor.Bottom, Offset = new(250, Front + 200), Gap = 14,
            Children =
            [
                new Image
                {
                    Sprite = Things.Portrait("heart"), Size = new(164),
                    Children = [new Label($"{PassModel.PremiumLives}", Lettering.OnRed with { Size = 74 }) { Offset = new(0, 4) }],
                },
                playerIcon = new FrameCom { Size = new(164) },
                new Image { Sprite = Things.Portrait("noads"), Size = new(164) },
            ],
        },
        buyBtn = Price(() => UIGatePassActive.OnShow()),
        Ribbon(look, "ID31802"),
    ];

    /// <summary>
    /// The pack is ignored, as the price comes from PassModel.
    /// </summary>
    public override void Init(IReadOnlyList<ShopConfigDB> packs)
    {
        (buyBtn.Offset, buyBtn.Money) = (new(250, Front - 24), Checkout.Money(PassModel.PremiumPrice));
        playerIcon.Show(PlayerLook.Own with { Frame = 1, Badge = 0 });
    }
}
