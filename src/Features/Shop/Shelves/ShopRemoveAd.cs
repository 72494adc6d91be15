/*
 * Offers the removal of ads on one shelf, as two purchases side by side. Each Offer is tied to a
 * schedule node and takes its price, rewards and discount from the current occurrence of that
 * node, not from the shop's packs. A completed checkout grants the occurrence and then dispatches
 * BuyToUpdateShop with the shelf's ID.
 */
namespace Tumbletray.Game;

/// <summary>The removal of ads, alone or with coins. It is offered until the player has bought either.</summary>
sealed class ShopRemoveAd : ShopShelf
{
    public const string Id = "freeAd";

    public const float ShelfHeight = 540;

    const float ShopCounterHeight = 118;

    static readonly Accent accent = Accent.Of(0x8E5BE8);

    readonly Offer plain = new(ScheduleNode.ps_shopRemoveAds), withCoins = new(ScheduleNode.ps_shopRemoveAdsCoin);

    /// <summary>
    /// Both nodes must be available, because the shelf has no layout for a single offer.
    /// ShopModel.IsShown asks this to decide whether to show the shelf.
    /// </summary>
    public static bool IsOffered => !UserModel.Instance.HasRemovedAds
        && Schedule.Instance.IsAvailable(ScheduleNode.ps_shopRemoveAds)
        && Schedule.Instance.IsAvailable(ScheduleNode.ps_shopRemoveAdsCoin);

    public ShopRemoveAd() => Children =
    [
        CreateShopCounter(ShopCounterHeight),
        new Stack { Anchor = Anchor.Fill, Gap = 24, Children = [plain, withCoins] },
        CreateRibbon(accent, TextId.NoMoreAds, x: -170),
    ];

    public override void Init(IReadOnlyList<ShopConfigDB> packs)
    {
        plain.Init();
        withCoins.Init();
    }

    sealed class Offer : RectNode
    {
        readonly ScheduleNode node;
        readonly Image coinPicture, badge;
        readonly Label coinAmount;
        readonly TextI18N percent;
        readonly PriceButton buy;

        public Offer(ScheduleNode node)
        {
            this.node = node;
            // Two offers and the gap take 2 × 480 + 24 = 984, which just fits the shelf's width of
            // 1000.
            Size = new(480, ShelfHeight);
            Children =
            [
                new Image(EffectSprites.Glow)
                {
                    Anchor = Anchor.Bottom, Offset = new(0, ShopCounterHeight + 130), Size = new(480), Tint = new(1, 0.95f, 1, 0.9f),
                },
                // The pictures are above the counter, so that the price and the number of coins don't cover them.
                CreateProduct("noads", size: 270, x: node == ScheduleNode.ps_shopRemoveAdsCoin ? -118 : 0, ShopCounterHeight + 32),
                coinPicture = CreateProduct("coins", size: 210, x: 136, ShopCounterHeight + 72),
                coinAmount = new Label("", TextStyles.OnOrange with { Size = 60 }) { Anchor = Anchor.Bottom, Offset = new(136, ShopCounterHeight + 58) },
                buy = CreateBuyButton(OnBuy, offset: new(0, 56)),
                badge = new Image(Skins.RedButton)
                {
                    Anchor = Anchor.Top, Size = new(230, 92), Offset = new(120, -50), Angles = new(0, 0, -5),
                    Children = [percent = new TextI18N("", TextStyles.OnRed with { Size = 46 }) { Inset = new(16, 4, 16, 18) }],
                },
            ];
            // Narrower than on other shelves, because two offers share this one.
            buy.Size = new(380, 132);
        }

        /// <summary>
        /// Looked up anew at each use, so a tap buys the occurrence that is current then, not the
        /// one that Init saw.
        /// </summary>
        ScheduleOccurrence? Occurrence => Schedule.Instance.GetOccurrence(node);

        public void Init()
        {
            // Without an occurrence, the offer keeps what it showed before.
            if (Occurrence is not { } occurrence) return;
            buy.MoneyPrice = occurrence.Price;
            // The plain offer has no rewards.
            var rewards = occurrence.Rewards;
            coinPicture.Active = rewards.Count > 0;
            // Without rewards the joined text is empty, which clears the label while the picture
            // of the coins is hidden.
            coinAmount.Text = string.Concat(rewards.Select(static reward => $"+{I18N.FormatNumber(reward.Amount)}"));
            // The badge shows only if the occurrence has a "percent_off" entry; otherwise
            // percentOff is null and the hidden label gets an empty string.
            badge.Active = occurrence.GetInfos().TryGetValue("percent_off", out string? percentOff);
            percent.SetText(TextId.PercentOff, percentOff ?? "");
        }

        void OnBuy()
        {
            if (Occurrence is { } occurrence)
                Checkout.Buy(occurrence, () =>
                {
                    // Granted before the event, so that shelves refreshed by it see what the
                    // player now owns.
                    NoAdsOffers.Grant(occurrence, ChangeReason.RemoveAdGift);
                    EventGlobal.DispatchEvent(EventKeys.BuyToUpdateShop, Id);
                });
        }
    }
}
