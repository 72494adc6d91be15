namespace Tumbletray.Game;

/// <summary>The golden pass on a shelf of its own, for as long as a season runs.</summary>
sealed class ShopPassPack : ShopCell
{
    public const string Id = "Wendle Pass";

    static readonly Accent look = Accent.Of(0xFFB01E);

    readonly PriceButton buyBtn;
    readonly FrameCom playerIcon;

    public ShopPassPack() => Children =
    [
        new Image(Skins.OwnRow)
        {
            Anchor = Anchor.Fill,
            Children =
            [
                new Image(Bits.Rays) { Offset = new(-290, 6), Size = new(520), Tint = new(1, 0.95f, 0.6f, 0.9f) }.Repeat(Reactions.Turn),
                new Image { Sprite = Things.Portrait("chest_open_gold"), Offset = new(-330, -10), Size = new(270) },
                new Image { Sprite = Things.Portrait(PassLook.Now.Charm), Offset = new(-180, 60), Size = new(190) },
                new Stack
                {
                    Offset = new(190, 50), Gap = 30,
                    Children =
                    [
                        new Image { Sprite = Things.Portrait("heart"), Size = new(140), Children = [new Label($"{PassModel.PremiumLives}", Lettering.OnRed with { Size = 62 }) { Offset = new(0, 4) }] },
                        playerIcon = new FrameCom { Size = new(138) },
                        new Image { Sprite = Things.Portrait("noads"), Size = new(140) },
                    ],
                },
                buyBtn = Price(() => UIGatePassActive.OnShow()),
            ],
        },
        Ribbon(look, "ID31802"),
    ];

    public override void Init(IReadOnlyList<ShopConfigDB> packs)
    {
        (buyBtn.Offset, buyBtn.Money) = (new(190, -104), Checkout.Money(PassModel.PremiumPrice));
        playerIcon.Show(PlayerLook.Own with { Frame = 1, Badge = 0 });
    }
}
