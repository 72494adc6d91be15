namespace Tumbletray.Game;

/// <summary>The page of the three team packs, with the team's camp above them.</summary>
public sealed partial class UIGiftOfferView : UIPage
{
    /// <summary>The distance in units from the top of the page to the lower edge of the camp.</summary>
    const float CampBottom = 960;

    const string TeamGetsLivesToo = "ID31815";

    readonly CampScenery camp = new();
    readonly Stack packRows;

    static GiftOfferModel Gifts => GiftOfferModel.Instance;

    internal IReadOnlyList<OfferRow> Rows => [.. packRows.Children.OfType<OfferRow>()];

    public static void OnShow(Action? onClosed = null) => UIManager.Instance.Show<UIGiftOfferView>(onClosed: onClosed);

    public UIGiftOfferView() : base("team", 0x3CA85A, TextId.TeamGifts, static () => GiftOfferModel.SecondsLeft, hasCounters: true)
    {
        camp.Arrange(CampBottom);
        Content =
        [
            camp,
            new Image(Skins.Bubble)
            {
                Anchor = Anchor.Top, Offset = new(0, -CampBottom - 30), Size = new(900, 150),
                Children = [new TextI18N(TeamGetsLivesToo, TextStyles.OnPanel with { Size = 48 }) { Inset = new(30, 12, 30, 20), SmallestSize = 30 }],
            },
            packRows = new Stack { Anchor = Anchor.Top, Pivot = new(0.5f, 1), Offset = new(0, -CampBottom - 174), Vertical = true, Gap = 36 },
        ];
    }

    protected override void Refresh()
    {
        Statistics.ShopOpened(StatisticsSubject.storeNode_store);
        camp.Show(GuildClient.Instance.GetMyGuild() is { } team ? TeamData.Of(team) : null);
        packRows.Children = [.. Enumerable.Range(0, GiftOfferModel.SlotCount).Select(CreateRow)];
    }

    OfferRow CreateRow(int slot)
    {
        var row = GiftOfferModel.CreateRow(slot, onRewardsShown: () =>
        {
            Refresh();
            Rows.ElementAtOrDefault(slot)?.PlayStamp();
        });
        row.Show(GiftOfferModel.RewardsOf(slot), GiftOfferModel.PriceOf(slot), Gifts.StateOf(slot), badgeId: slot == 0 ? TextId.BestValue : null);
        return row;
    }
}

/// <summary>The three team packs as a shelf of the shop, one per page.</summary>
sealed class ShopGiftOffer : ShopCell
{
    public const string Id = "GiftOffer";

    readonly OfferRow[] packRows;
    readonly PageView pageView;

    public ShopGiftOffer()
    {
        packRows = [.. Enumerable.Range(0, 3).Select(slot => GiftOfferModel.CreateRow(slot, onRewardsShown: static () => { }, isLargeForSale: true))];
        Children =
        [
            pageView = new PageView
            {
                Inset = new(0, 80, 0, 100), Pages = [.. packRows.Select(static row => new RectNode { Children = [row] })], TurnThreshold = 1 / 8f,
            },
            new PageArrows(pageView) { Anchor = Anchor.BottomStretch, Size = new(-40, 316), Offset = new(0, 222) },
            CreateRibbon(Accent.Of(0x3CA85A), TextId.TeamGifts, x: -150),
            new CountdownClock(static () => GiftOfferModel.SecondsLeft) { Anchor = Anchor.TopRight, Offset = new(-130, -48) },
        ];
        // Makes the shop refresh this shelf after a purchase.
        this.Listen(EventEnum.ShopGiftOfferUpdate, static () => EventGlobal.DispatchEvent(EventKeys.BuyToUpdateShop, Id));
    }

    public override void Init(IReadOnlyList<ShopConfigDB> packs)
    {
        for (int slot = 0; slot < Math.Min(packRows.Length, GiftOfferModel.SlotCount); slot++)
            packRows[slot].Show(GiftOfferModel.RewardsOf(slot), GiftOfferModel.PriceOf(slot), GiftOfferModel.Instance.StateOf(slot));
        pageView.JumpTo(Math.Max(GiftOfferModel.Instance.CheckIsLessCanBuy(), 0));
    }
}
