namespace Tumbletray.Game;

/// <summary>
/// All shelves of the shop in the order of the table. They are in the hall, and on the page that opens when coins run short.
/// </summary>
public sealed class HallShop : RectNode
{
    /// <summary>The height that the awning covers at the top and the tabs at the bottom.</summary>
    const float CoveredHeight = 374;

    const float AwningHeight = 320;

    const int CoinPacksPerShelf = 3;

    enum ShelfKind { Keeper, Headline, TeamGifts, Pack, RemoveAds, FreeCoins, CoinCard, Coins, GoldenPass }

    sealed record Shelf(ShelfKind Kind, List<ShopConfigDB> Packs);

    readonly ListView<ShopShelf> list;
    List<Shelf> shelves = [];

    public HallShop()
    {
        Anchor = Anchor.Fill;
        Children =
        [
            list = new ListView<ShopShelf>(static kind => Describe((ShelfKind)kind).Create(), FillShelf)
            {
                Anchor = Anchor.Fill, Gap = 48, Margin = CoveredHeight,
                KindOf = i => (int)shelves[i].Kind, HeightOf = i => Describe(shelves[i].Kind).Height,
            },
            Scenery.Awning(0xF5465A, 0xFFFFFF),
            // Blocks taps on packs that the awning hides.
            new RectNode { Anchor = Anchor.TopStretch, Pivot = new(0.5f, 1), Size = new(0, AwningHeight), Touchable = true },
        ];
        this.Listen(EventKeys.BuyToUpdateShop, RefreshAfterPurchase);
    }

    /// <summary>Called when the player opens the shop. Scrolls to the top and slides everything onto the shelves.</summary>
    public void Init()
    {
        // New free coins come at midnight, but the schedule is only read again on the next visit to the hall.
        Schedule.Instance.Reload(ScheduleNode.ps_v_ladderCoin);
        // Counts the offer of coins for videos as seen.
        ADManager.Instance.OfferVideo(ScheduleNode.ps_v_ladderCoin);
        list.ScrollTo(Vector2.Zero);
        Refresh();
        for (int i = 0; i < shelves.Count && list.VisibleRowAt(i) is { } shelf; i++) shelf.SlideIn(0.05f * i);
    }

    /// <summary>Scrolls until a pack is right below the awning. Returns its shelf, or null if the shop doesn't show it.</summary>
    internal ShopShelf? ScrollToPack(string packId)
    {
        int index = IndexOf(packId, shelves);
        if (index < 0) return null;
        list.ScrollTo(new Vector2(0, list.Scroll.Y + list.StartInView(index) - CoveredHeight));
        return list.VisibleRowAt(index);
    }

    /// <summary>Returns the index of the shelf with a pack, or -1.</summary>
    static int IndexOf(string packId, List<Shelf> shelves) => shelves.FindIndex(shelf => shelf.Packs.Exists(pack => pack.PackID == packId));

    /// <summary>Called after a purchase. A pack that is sold out shrinks away before the others move up.</summary>
    void RefreshAfterPurchase(string packId)
    {
        int index = IndexOf(packId, shelves);
        bool isStillShown = IndexOf(packId, CreateShelves()) >= 0;
        if (index < 0 || isStillShown || list.VisibleRowAt(index) is not { } shelf) Refresh();
        else new Sequence().Append(shelf.ScaleTo(1.05f, 0.3f)).Append(shelf.ScaleTo(0, 0.3f, Ease.InBack)).Then(Refresh);
    }

    void Refresh()
    {
        shelves = CreateShelves();
        list.Count = shelves.Count;
    }

    void FillShelf(ShopShelf shelf, int index)
    {
        shelf.ResetPosition();
        shelf.Init(shelves[index].Packs);
    }

    static List<Shelf> CreateShelves()
    {
        List<Shelf> shelves = [new(ShelfKind.Keeper, [])];
        foreach (var pack in ShopController.Instance.GetShowShopList().Where(ShopModel.Instance.IsShown))
        {
            var kind = KindOf(pack);
            // Remove a headline that has no packs below it.
            if (kind == ShelfKind.Headline && shelves[^1].Kind == ShelfKind.Headline) shelves.RemoveAt(shelves.Count - 1);
            if (kind == ShelfKind.Coins && shelves[^1] is { Kind: ShelfKind.Coins, Packs.Count: < CoinPacksPerShelf } coinShelf) coinShelf.Packs.Add(pack);
            else shelves.Add(new(kind, [pack]));
        }
        // The coin card comes last. It isn't in the list of packs.
        if (ShopController.Instance.GetShopDBByID(GoldMonthlyCardModel.ShopId) is { } card) shelves.Add(new(ShelfKind.CoinCard, [card]));
        return shelves;
    }

    static ShelfKind KindOf(ShopConfigDB pack) => pack.PackID switch
    {
        ShopController.RedHeadline or ShopController.BlueHeadline or ShopController.YellowHeadline => ShelfKind.Headline,
        ShopGiftOffer.Id => ShelfKind.TeamGifts,
        ShopRemoveAd.Id => ShelfKind.RemoveAds,
        ShopItemFree.Id => ShelfKind.FreeCoins,
        _ when IGoldenPassShelf.Of(pack) is not null => ShelfKind.GoldenPass,
        _ when pack.PropsClass is [{ ItemId: ItemId.Coin }] => ShelfKind.Coins,
        _ => ShelfKind.Pack,
    };

    /// <summary>Returns the height of a kind of shelf, and the function that creates one.</summary>
    static (float Height, Func<ShopShelf> Create) Describe(ShelfKind kind) => kind switch
    {
        ShelfKind.Keeper => (330, static () => new ShopKeeper()),
        ShelfKind.Headline => (118, static () => new ShopHeadline()),
        ShelfKind.TeamGifts => (690, static () => new ShopGiftOffer()),
        ShelfKind.RemoveAds => (ShopRemoveAd.ShelfHeight, static () => new ShopRemoveAd()),
        ShelfKind.FreeCoins => (436, static () => new ShopItemFree()),
        ShelfKind.CoinCard => (510, static () => new ShopItemMonthlyCard()),
        ShelfKind.Coins => (ShopItemC.ShelfHeight, static () => new ShopCoinShelf()),
        ShelfKind.GoldenPass when Participants.Find<IGoldenPassShelf>() is { } shelf => (shelf.Height, shelf.Create),
        _ => (676, static () => new ShopItemAB()),
    };
}
