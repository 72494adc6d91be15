namespace Tumbletray.Game;

/// <summary>
/// All shelves of the shop in the order of the table. They are in the hall, and on the page that opens when coins run short.
/// </summary>
public sealed class HallShop : RectNode
{
    /// <summary>The height that the awning covers at the top and the tabs at the bottom.</summary>
    const float Edge = 374;

    const int CoinsInARow = 3;

    enum Shelf { Keeper, Headline, Pass, TeamGifts, Pack, RemoveAds, FreeCoins, Card, Coins }

    sealed record Line(Shelf Kind, List<ShopConfigDB> Packs);

    readonly ListView<ShopCell> shelves;
    List<Line> lines = [];

    public HallShop()
    {
        Anchor = Anchor.Fill;
        Children =
        [
            shelves = new ListView<ShopCell>(static kind => Make((Shelf)kind), Fill)
            {
                Anchor = Anchor.Fill, Gap = 48, Margin = Edge, KindOf = line => (int)lines[line].Kind, HeightOf = line => HighOf(lines[line].Kind),
            },
            Scenery.Awning(0xF5465A, 0xFFFFFF),
        ];
        this.Listen(EventEnum.BuyToUpdateShop, args => RefreshView((string)args[0]));
    }

    /// <summary>Called when the player opens the shop. Scrolls to the top and slides everything onto the shelves.</summary>
    public void Init()
    {
        ADManager.Instance.UICotrolAdUIShow(KXCOPSNode.ps_v_ladderCoin);
        shelves.ScrollTo(Vector2.Zero);
        Refresh();
        for (int i = 0; i < lines.Count && shelves.RowAt(i) is { } cell; i++) cell.Arrive(0.05f * i);
    }

    /// <summary>Scrolls until a pack is right below the awning. Returns its shelf, or null if the shop doesn't show it.</summary>
    internal ShopCell? BringIntoSight(string packId)
    {
        int line = lines.FindIndex(line => line.Packs.Exists(pack => pack.PackID == packId));
        if (line < 0) return null;
        shelves.ScrollTo(new Vector2(0, shelves.Scroll.Y + shelves.StartOf(line) - Edge));
        return shelves.RowAt(line);
    }

    /// <summary>Called after a purchase. A pack that is sold out shrinks away before the others move up.</summary>
    void RefreshView(string packId)
    {
        int line = lines.FindIndex(line => line.Packs.Exists(pack => pack.PackID == packId));
        bool isLeft = Build().Exists(line => line.Packs.Exists(pack => pack.PackID == packId));
        if (line < 0 || isLeft || shelves.RowAt(line) is not { } cell) Refresh();
        else new Sequence().Append(cell.ScaleTo(1.05f, 0.3f)).Append(cell.ScaleTo(0, 0.3f, Ease.InBack)).Then(Refresh);
    }

    void Refresh()
    {
        lines = Build();
        shelves.Count = lines.Count;
    }

    void Fill(ShopCell cell, int line)
    {
        cell.Stand();
        cell.Init(lines[line].Packs);
    }

    static List<Line> Build()
    {
        List<Line> lines = [new(Shelf.Keeper, [])];
        foreach (var pack in ShopController.Instance.GetShowShopList().Where(ShopModel.Instance.IsShown))
        {
            var kind = KindOf(pack);
            // Remove a headline that has no packs below it.
            if (kind == Shelf.Headline && lines[^1].Kind == Shelf.Headline) lines.RemoveAt(lines.Count - 1);
            if (kind == Shelf.Coins && lines[^1] is { Kind: Shelf.Coins, Packs.Count: < CoinsInARow } row) row.Packs.Add(pack);
            else lines.Add(new(kind, [pack]));
        }
        // The coin card comes last. It isn't in the list of packs.
        if (ShopController.Instance.GetShopDBByID(GoldMonthlyCardModel.ShopId) is { } card) lines.Add(new(Shelf.Card, [card]));
        return lines;
    }

    static Shelf KindOf(ShopConfigDB pack) => (pack.PackID, pack.PropsClass.Count) switch
    {
        (ShopPassPack.Id, _) => Shelf.Pass,
        (ShopGiftOffer.Id, _) => Shelf.TeamGifts,
        (ShopRemoveAd.Id, _) => Shelf.RemoveAds,
        (ShopItemFree.Id, _) => Shelf.FreeCoins,
        (_, 0) => Shelf.Headline,
        (_, 1) => Shelf.Coins,
        _ => Shelf.Pack,
    };

    static float HighOf(Shelf kind) => kind switch
    {
        Shelf.Keeper => 330,
        Shelf.Headline => 118,
        Shelf.Pass => 540,
        Shelf.TeamGifts => 690,
        Shelf.RemoveAds => ShopRemoveAd.High,
        Shelf.FreeCoins => 436,
        Shelf.Card => 510,
        Shelf.Coins => ShopItemC.High,
        _ => 676,
    };

    static ShopCell Make(Shelf kind) => kind switch
    {
        Shelf.Keeper => new ShopKeeper(),
        Shelf.Headline => new ShopHeadline(),
        Shelf.Pass => new ShopPassPack(),
        Shelf.TeamGifts => new ShopGiftOffer(),
        Shelf.RemoveAds => new ShopRemoveAd(),
        Shelf.FreeCoins => new ShopItemFree(),
        Shelf.Card => new ShopItemMonthlyCard(),
        Shelf.Coins => new ShopCoinShelf(),
        _ => new ShopItemAB(),
    };
}

/// <summary>The hall page with the shop.</summary>
sealed class ShopPage : HallPage
{
    readonly HallShop shop;

    public ShopPage() : base("shelves") => Children =
    [
        Moods.Of("shelves"),
        shop = new HallShop(),
        new Image(Accent.Of(UIShopview.Red).Ribbon)
        {
            Anchor = Anchor.Top, Size = new(720, 140), Offset = new(0, -236),
            Children = [new TextI18N("ID30009", Accent.Of(UIShopview.Red).Letters with { Size = 72 }) { Inset = new(44, 8, 44, 26), Wrap = false }],
        },
        new TopBar { Anchor = Anchor.Top, Offset = TopBar.Place },
    ];

    public override void Open()
    {
        VanteoEventMark.ShowPurchase(KXCString.storeNode_store);
        shop.Init();
    }

    [PictureScene("shop")]
    static void Picture(Host host) => Show(host, "S001");

    [PictureScene("shop-packs")]
    static void Packs(Host host) => Show(host, "S005");

    [PictureScene("shop-coins")]
    static void Coins(Host host) => Show(host, GoldMonthlyCardModel.ShopId);

    /// <summary>A day on which many offers run at once.</summary>
    [PictureScene("hall-offers")]
    static void Offers(Host host)
    {
        GameStart.Skip(host);
        UserModel.Instance.SetLevel(50);
        EventScenes.Await(28, static () => BigSale.Offer is not null);
        PassModel.Instance.StartPass();
        CoinReserveModel.Instance.RestartData();
        TurnTableNewModel.Instance.RefData();
        UIHallView.OnShow();
        new Driver(host).Frames(2);
        UIHallView.Instance?.HallHome.ClearAsyncQueue();
    }

    static void Show(Host host, string pack)
    {
        GameStart.Skip(host);
        UserModel.Instance.SetLevel(20, () => UIHallView.OnShow());
        new Driver(host).Frames(2);
        PassModel.Instance.StartPass();
        if (UIHallView.Instance?.Jump(OpenType.Shop) is not ShopPage page) return;
        new Driver(host).Seconds(2);
        if (pack != "S001") page.shop.BringIntoSight(pack);
    }
}

/// <summary>The shop as a page that can be opened from anywhere, even in a level. Closing it leads back to where the player was.</summary>
public sealed class UIShopview : UIPage
{
    internal static readonly Colour Red = 0xF2495C;

    readonly HallShop _hallshop;
    KXCString typeData;

    internal HallShop Shop => _hallshop;

    /// <param name="showCall">Called when the shop closes.</param>
    /// <param name="typeData">Where the player came from, for the statistics.</param>
    public static void OnShow(KXCString typeData = KXCString.storeNode_store, Action? showCall = null) =>
        UIManager.Instance.Show<UIShopview>(view => view.typeData = typeData, showCall);

    public UIShopview() : base("shelves", Red, "ID30009", hasCounters: true)
    {
        Content = [_hallshop = new HallShop()];
        this.HoldsLevel();
    }

    protected override void Refresh()
    {
        VanteoEventMark.ShowPurchase(typeData);
        _hallshop.Init();
    }

    [PictureScene("shop-popup")]
    static void Picture(Host host)
    {
        GameStart.Skip(host);
        OnShow();
    }
}
