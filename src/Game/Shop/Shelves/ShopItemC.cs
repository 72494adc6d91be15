/*
 * Shows a row of coin packs on one counter and sells them. HallShop gathers up to three packs for
 * a shelf, and ShopCoinShelf.Init hands each to an item and hides the items left over. A ShopItemC
 * sells its pack by itself: it checks its pause, lets ShopModel count the purchase, sends the
 * coins flying from its icon and then tells HallShop through an event.
 */
namespace Tumbletray.Game;

/// <summary>A shelf with up to three packs of coins.</summary>
sealed class ShopCoinShelf : ShopCell
{
    /// <summary>
    /// Their number must not be below HallShop.CoinPacksPerRow, or the packs beyond it would not
    /// appear.
    /// </summary>
    readonly ShopItemC[] items;

    public ShopCoinShelf() => Children =
    [
        Counter(ShopItemC.Front),
        new Stack { Anchor = Anchor.Fill, Gap = 12, Children = items = [new(), new(), new()] },
    ];

    internal ShopItemC? Of(string packId) => Array.Find(items, item => item.Pack.PackID == packId);

    public override void Init(IReadOnlyList<ShopConfigDB> packs)
    {
        for (int i = 0; i < items.Length; i++)
        {
            items[i].Active = i < packs.Count;
            if (items[i].Active) items[i].Init(packs[i]);
        }
    }
}

/// <summary>A pack of coins. Bought coins fly straight to their counter.</summary>
sealed class ShopItemC : RectNode
{
    /// <summary>
    /// Front is the height of the shelf's counter. The items place their icon, glow and amount
    /// relative to it, so they move along when it changes.
    /// </summary>
    public const float High = 560, Front = 118;

    const float Rest = 1;

    readonly Image coinIcon;
    readonly Label rewardnum, orgprice;
    readonly RectNode tag;
    readonly TextI18N title;
    /// <summary>
    /// The time on the real clock before which taps are ignored. It belongs to the item and not to
    /// the pack, so Init leaves it alone and a refresh after a purchase doesn't end the pause.
    /// </summary>
    double restsUntil;

    public ShopItemC()
    {
        Size = new(330, High);
        Children =
        [
            new Image(Bits.Glow) { Anchor = Anchor.Bottom, Offset = new(0, Front + 180), Size = new(420), Tint = new(1, 0.95f, 0.7f) },
            title = new TextI18N("", Lettering.Reading) { Anchor = Anchor.Top, Offset = new(0, -44), Size = new(290, 92), SmallestSize = 28 },
            coinIcon = new Image { Anchor = Anchor.Bottom, Offset = new(0, Front + 204), Size = new(270), KeepsShape = true },
            rewardnum = new Label("", Lettering.OnOrange with { Size = 72 })
            {
                Anchor = Anchor.Bottom, Offset = new(0, Front + 74), Size = new(330, 84), SmallestSize = 40, Wrap = false,
            },
            tag = new Image(Skins.RedButton)
            {
                Anchor = Anchor.TopRight, Size = new(136, 66), Offset = new(-62, -106), Angles = new(0, 0, -7),
                Children =
                [
                    orgprice = new Label("", Lettering.OnRed) { Inset = new(12, 4, 12, 12), SmallestSize = 28 },
                    new Block(0xFFFFFF) { Anchor = Anchor.Centre, Size = new(118, 5), Offset = new(0, 4) },
                ],
            },
            BuyBtn = new PriceButton(null, OnClickBuy) { Anchor = Anchor.Bottom, Offset = new(0, 56), Size = new(300, 124) },
        ];
    }

    internal PriceButton BuyBtn { get; }

    public ShopConfigDB Pack { get; private set; } = new();

    public void Init(ShopConfigDB pack)
    {
        Pack = pack;
        title.SetKeyId(pack.PackName);
        ResLoadMgr.Instance.LoadActivitySprIcon(coinIcon, $"shopcoin{pack.CoinBg}");
        coinIcon.Alpha = 1;
        // Needs at least one reward. HallShop puts only packs with exactly one on a coin shelf.
        rewardnum.Text = I18N.Amount(pack.PropsClass[0].PropNum);
        // The struck-out price appears only if Oprice is above zero.
        BuyBtn.Money = Checkout.Money(pack.Price);
        (tag.Active, orgprice.Text) = (pack.Oprice > 0, Checkout.Money(pack.Oprice));
    }

    void OnClickBuy()
    {
        // No view opens above this button after a purchase, so a double tap would buy twice.
        double now = Host.Current.Clock.RealNow;
        // The pause is checked first, so a tap that comes too early never reaches TryBuy and isn't
        // counted. After a purchase at 20.0 a tap at 20.6 is ignored and one at 21.0 counts.
        if (now < restsUntil || !ShopModel.Instance.TryBuy(Pack)) return;
        // Set only after a sale, so a refused purchase starts no pause.
        restsUntil = now + Rest;
        foreach (var flight in RewardFlight.Grant(Pack.PropsClass, ShopController.GetResChangeType(Pack.PackID)))
            UtilsTools.Instance.LoadReward(flight, coinIcon, Restock);
        EventGlobal.DispatchEvent(EventEnum.BuyToUpdateShop, Pack.PackID);
    }

    /// <summary>
    /// Handed to each flight as its callback. It makes the icon opaque again and lets it grow from
    /// nothing, like new goods on the shelf.
    /// </summary>
    void Restock()
    {
        coinIcon.Alpha = 1;
        coinIcon.ScaleTo(1, 0.3f, Ease.OutBack).From(0);
    }
}
