/*
 * Sells the removal of advertisements in two versions side by side, each an Offer bound to its own
 * node of the store SDK. Init refreshes both from the SDK, and a tap starts a checkout whose
 * callback grants the goods and then tells HallShop. The pack from the table only gives the shelf
 * its place; prices and contents come from the SDK.
 */
namespace Tumbletray.Game;

/// <summary>No more advertisements, alone or with coins. It is offered until the player has either.</summary>
sealed class ShopRemoveAd : ShopCell
{
    public const string Id = "freeAd";

    static readonly Accent look = Accent.Of(0x8E5BE8);

    readonly Offer plain = new(KXCOPSNode.ps_shopRemoveAds), withCoins = new(KXCOPSNode.ps_shopRemoveAdsCoin);

    /// <summary>
    /// Both offers must exist, since the shelf has no layout for a single one. ShopModel.IsShown
    /// asks this whenever the rows are rebuilt.
    /// </summary>
    public static bool IsOffered =>
        !UserModel.Instance.BuyFreeAdStatus && VanteoSdkManager.Instance.IsExsitGet(KXCOPSNode.ps_shopRemoveAds) && VanteoSdkManager.Instance.IsExsitGet(KXCOPSNode.ps_shopRemoveAdsCoin);

    public ShopRemoveAd() => Children =
    [
        new Image(look.Card) { Anchor = Anchor.Fill, Children = [new Stack { Offset = new(0, -16), Gap = 24, Children = [plain, withCoins] }] },
        Ribbon(look, "ID20013"),
    ];

    public override void Init(IReadOnlyList<ShopConfigDB> packs)
    {
        plain.Init();
        withCoins.Init();
    }

    sealed class Offer : RectNode
    {
        readonly KXCOPSNode node;
        readonly Image coin, badge;
        readonly Label coins, percent;
        readonly PriceButton buy;

        public Offer(KXCOPSNode node)
        {
            this.node = node;
            Size = new(460, 380);
            Children =
            [
                new Image(Bits.Glow) { Offset = new(0, 50), Size = new(400), Tint = new(0.85f, 0.7f, 1, 0.9f) },
                new Image { Sprite = Things.Portrait("noads"), Size = new(230), Offset = new(node == KXCOPSNode.ps_shopRemoveAdsCoin ? -74 : 0, 56) },
                coin = new Image { Sprite = Things.Portrait("coins"), Size = new(170), Offset = new(104, 66) },
                coins = new Label("", Lettering.OnOrange with { Size = 56 }) { Offset = new(104, -22) },
                buy = Price(OnBuy),
                badge = new Image(Skins.RedButton) { Size = new(150, 80), Offset = new(150, 146), Angles = new(0, 0, -6), Children = [percent = new Label("", Lettering.OnRed with { Size = 44 }) { Offset = new(0, 8) }] },
            ];
            buy.Offset = new(0, -118);
        }

        /// <summary>
        /// Fetched anew at each use, so a tap buys what the SDK offers at that moment. If it is
        /// null, Init leaves the offer as it is and a tap does nothing.
        /// </summary>
        KXOPSItem? Item => VanteoSdkManager.Instance.GetPosItem(node);

        public void Init()
        {
            if (Item is not { } offer) return;
            buy.Money = offer.Price;
            // One reward of 1000 gives "+1000". Without rewards the text stays empty, and the next
            // line hides the coin picture.
            coins.Text = string.Concat(offer.Rewards.Select(static reward => $"+{reward.PropNum}"));
            coin.Active = coins.Text != "";
            // Without "percent_off" the badge is hidden, and with it the text that is still set
            // below.
            badge.Active = offer.GetInfos().TryGetValue("percent_off", out string? off);
            percent.Text = $"-{off}%";
        }

        void OnBuy()
        {
            if (Item is { } offer)
                Checkout.Buy(offer, () =>
                {
                    // Runs in the callback and not right after Buy. The grant comes before the
                    // event, because HallShop asks IsOffered again on the event and should see the
                    // new state.
                    NoAdsOffers.Grant(offer, ResChangeType.RemoveAdGift);
                    // Both offers send the shelf's Id, the one by which HallShop finds the row.
                    EventGlobal.DispatchEvent(EventEnum.BuyToUpdateShop, Id);
                });
        }
    }
}
