namespace Tumbletray.Game;

/// <summary>
/// All shelves of the shop in the order of the table. They are in the hall, and on the page that opens when coins run short.
/// </summary>
public sealed class HallShop : RectNode
{
    /// <summary>The height that the awning covers at the top and the tabs at the bottom.</summary>
    const float CoveredHeight = 374;

    const int CoinPacksPerRow = 3;

    enum ShelfKind { Keeper, Headline, Pass, TeamGifts, Pack, RemoveAds, FreeCoins, Card, Coins }

    sealed record ShelfRow(ShelfKind Kind, List<ShopConfigDB> Packs);

    readonly ListView<ShopCell> shelves;
    List<ShelfRow> rows = [];

    public HallShop()
    {
        Anchor = Anchor.Fill;
        Children =
        [
            shelves = new ListView<ShopCell>(static kind => CreateCell((ShelfKind)kind), FillCell)
            {
                Anchor = Anchor.Fill, Gap = 48, Margin = CoveredHeight, KindOf = i => (int)rows[i].Kind, HeightOf = i => HeightOf(rows[i].Kind),
            },
            Scenery.Awning(0xF5465A, 0xFFFFFF),
        ];
        this.Listen(EventEnum.BuyToUpdateShop, args => RefreshView((string)args[0]));
    }

    /// <summary>Called when the player opens the shop. Scrolls to the top and slides everything onto the shelves.</summary>
    public void Init()
    {
        ADManager.Instance.OfferVideo(KXCOPSNode.ps_v_ladderCoin);
        shelves.ScrollTo(Vector2.Zero);
        Refresh();
        for (int i = 0; i < rows.Count && shelves.RowAt(i) is { } cell; i++) cell.SlideIn(0.05f * i);
    }

    /// <summary>Scrolls until a pack is right below the awning. Returns its shelf, or null if the shop doesn't show it.</summary>
    internal ShopCell? ScrollToPack(string packId)
    {
        int index = IndexOf(packId, rows);
        if (index < 0) return null;
        shelves.ScrollTo(new Vector2(0, shelves.Scroll.Y + shelves.StartOf(index) - CoveredHeight));
        return shelves.RowAt(index);
    }

    /// <summary>Returns the row that contains a pack, or -1.</summary>
    static int IndexOf(string packId, List<ShelfRow> rows) => rows.FindIndex(row => row.Packs.Exists(pack => pack.PackID == packId));

    /// <summary>Called after a purchase. A pack that is sold out shrinks away before the others move up.</summary>
    void RefreshView(string packId)
    {
        int index = IndexOf(packId, rows);
        bool isStillShown = IndexOf(packId, CreateRows()) >= 0;
        if (index < 0 || isStillShown || shelves.RowAt(index) is not { } cell) Refresh();
        else new Sequence().Append(cell.ScaleTo(1.05f, 0.3f)).Append(cell.ScaleTo(0, 0.3f, Ease.InBack)).Then(Refresh);
    }

    void Refresh()
    {
        rows = CreateRows();
        shelves.Count = rows.Count;
    }

    void FillCell(ShopCell cell, int index)
    {
        cell.ResetPosition();
        cell.Init(rows[index].Packs);
    }

    static List<ShelfRow> CreateRows()
    {
        List<ShelfRow> rows = [new(ShelfKind.Keeper, [])];
        foreach (var pack in ShopController.Instance.GetShowShopList().Where(ShopModel.Instance.IsShown))
        {
            var kind = KindOf(pack);
            // Remove a headline that has no packs below it.
            if (kind == ShelfKind.Headline && rows[^1].Kind == ShelfKind.Headline) rows.RemoveAt(rows.Count - 1);
            if (kind == ShelfKind.Coins && rows[^1] is { Kind: ShelfKind.Coins, Packs.Count: < CoinPacksPerRow } coinRow) coinRow.Packs.Add(pack);
            else rows.Add(new(kind, [pack]));
        }
        // The coin card comes last. It isn't in the list of packs.
        if (ShopController.Instance.GetShopDBByID(GoldMonthlyCardModel.ShopId) is { } card) rows.Add(new(ShelfKind.Card, [card]));
        return rows;
    }

    static ShelfKind KindOf(ShopConfigDB pack) => (pack.PackID, pack.PropsClass.Count) switch
    {
        (ShopPassPack.Id, _) => ShelfKind.Pass,
        (ShopGiftOffer.Id, _) => ShelfKind.TeamGifts,
        (ShopRemoveAd.Id, _) => ShelfKind.RemoveAds,
        (ShopItemFree.Id, _) => ShelfKind.FreeCoins,
        (_, 0) => ShelfKind.Headline,
        (_, 1) => ShelfKind.Coins,
        _ => ShelfKind.Pack,
    };

    static float HeightOf(ShelfKind kind) => kind switch
    {
        ShelfKind.Keeper => 330,
        ShelfKind.Headline => 118,
        ShelfKind.Pass => 540,
        ShelfKind.TeamGifts => 690,
        ShelfKind.RemoveAds => ShopRemoveAd.CellHeight,
        ShelfKind.FreeCoins => 436,
        ShelfKind.Card => 510,
        ShelfKind.Coins => ShopItemC.CellHeight,
        _ => 676,
    };

    static ShopCell CreateCell(ShelfKind kind) => kind switch
    {
        ShelfKind.Keeper => new ShopKeeper(),
        ShelfKind.Headline => new ShopHeadline(),
        ShelfKind.Pass => new ShopPassPack(),
        ShelfKind.TeamGifts => new ShopGiftOffer(),
        ShelfKind.RemoveAds => new ShopRemoveAd(),
        ShelfKind.FreeCoins => new ShopItemFree(),
        ShelfKind.Card => new ShopItemMonthlyCard(),
        ShelfKind.Coins => new ShopCoinShelf(),
        _ => new ShopItemAB(),
    };
}

/// <summary>The hall page with the shop.</summary>
sealed partial class ShopPage : HallPage
{
    readonly HallShop shop;

    public ShopPage() : base("shelves") => Children =
    [
        Sceneries.Create("shelves"),
        shop = new HallShop(),
        new Image(Accent.Of(UIShopview.Red).Ribbon)
        {
            Anchor = Anchor.Top, Size = new(720, 140), Offset = new(0, -236),
            Children = [new TextI18N(TextId.Shop, Accent.Of(UIShopview.Red).TextStyle with { Size = 72 }) { Inset = new(44, 8, 44, 26), Wrap = false }],
        },
        new TopBar { Anchor = Anchor.Top, Offset = TopBar.HallOffset },
    ];

    public override void OnOpened()
    {
        VanteoEventMark.ShowPurchase(KXCString.storeNode_store);
        shop.Init();
    }
}

/// <summary>The shop as a page that can be opened from anywhere, even in a level. Closing it leads back to where the player was.</summary>
public sealed partial class UIShopview : UIPage
{
    internal static readonly Colour Red = 0xF2495C;

    readonly HallShop _hallshop;
    KXCString typeData;

    internal HallShop Shop => _hallshop;

    /// <param name="showCall">Called when the shop closes.</param>
    /// <param name="typeData">Where the player came from, for the statistics.</param>
    public static void OnShow(KXCString typeData = KXCString.storeNode_store, Action? showCall = null) =>
        UIManager.Instance.Show<UIShopview>(view => view.typeData = typeData, showCall);

    public UIShopview() : base("shelves", Red, TextId.Shop, hasCounters: true)
    {
        Content = [_hallshop = new HallShop()];
        this.PauseLevelWhileLive();
    }

    protected override void Refresh()
    {
        VanteoEventMark.ShowPurchase(typeData);
        _hallshop.Init();
    }
}
