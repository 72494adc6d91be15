namespace Tumbletray.Game;

// Packs that unlock at a player level and stay on offer until they are bought.
public sealed partial class GiftModel : ITesterCommands // alias OfferModel
{
    /// <summary>When some offers change to their second set of packs: after this time in seconds, or from this level.</summary>
    const int SecondSetDelay = 3 * (int)TimeSpan.SecondsPerDay, SecondSetLevel = 201;

    /// <summary>Returns the offer of a type, or null if the table has none. Unlocks it if the player has reached its level.</summary>
    public GiftData? GetGiftData(GiftType type)
    {
        var offer = Data.GiftDatas.Values.FirstOrDefault(candidate => candidate.Type == type && RowOf(candidate) is not null);
        if (offer is null) return null;
        if (!offer.IsUnLock && RowOf(offer)!.UnlcokLevel <= UserModel.Instance.CurLevel)
        {
            offer.IsUnLock = true;
            SaveData();
        }
        return offer;
    }

    GiftConfigDB? PackOf(GiftType type) => type switch
    {
        ShopGift.Surprise => SurprisePack,
        ShopGift.NoAds => NoAdsPack,
        _ => null,
    };

    internal GiftConfigDB? SurprisePack
    {
        get
        {
            var row = RowOf(GetGiftData(ShopGift.Surprise));
            return FirstPack(UsesSecondSurpriseSet() ? row?.GiftIds_1 : row?.GiftIds);
        }
    }

    internal GiftConfigDB? NoAdsPack => FirstPack(RowOf(GetGiftData(ShopGift.NoAds))?.GiftIds);

    static GiftConfigDB? FirstPack(string[]? packIds) => packIds is [var id, ..] ? Tables.GetGiftConfig(id) : null;

    /// <summary>Returns a pack's rewards. If ads are removed already, it leaves that reward out.</summary>
    internal static List<ItemAmount> ContentsOf(GiftConfigDB pack) =>
        UserModel.Instance.HasRemovedAds ? pack.PropsClass.FindAll(static reward => !RemovesAds(reward)) : [.. pack.PropsClass];

    /// <summary>Whether a reward removes ads, for good or for a time.</summary>
    static bool RemovesAds(ItemAmount reward) =>
        ItemTable.Instance.GetRewardType(reward.ItemId) is ItemType.NoAds or ItemType.NoAdsForATime;

    /// <summary>Buys one of these packs and grants its contents. Each can be bought once; after that, this returns null.</summary>
    internal IReadOnlyList<RewardFlight>? TryBuy(GiftType type)
    {
        if (GetGiftData(type) is not { BuyTime: 0 } offer || PackOf(type) is not { } pack) return null;
        if (type == ShopGift.NoAds && UserModel.Instance.HasRemovedAds) return null;
        var contents = ContentsOf(pack);
        offer.BuyTime++;
        SaveData();
        Checkout.RecordPurchase(pack.NewPrice);
        return RewardFlight.Grant(contents, type == ShopGift.NoAds ? ChangeReason.RemoveAdGift : ChangeReason.EnjoyGifts);
    }

    // The surprise gift

    /// <summary>
    /// Whether the surprise gift may open by itself: the first time on a day, and again after every third start or end of a level.
    /// </summary>
    public bool IsSurpriseDue() => GetGiftData(ShopGift.Surprise) is { IsUnLock: true, BuyTime: 0 }
        && (!PlayerHistory.Instance.HasSeenSurpriseToday || IsRepeatDue(interval: 3));

    /// <summary>Marks the surprise gift as seen today.</summary>
    public void MarkSurpriseAsSeen()
    {
        var history = PlayerHistory.Instance;
        history.HasSeenSurpriseToday = true;
        // Saved, but never read at present.
        if (history.HasWonToday) history.HasSeenSurpriseAfterWinToday = true;
    }

    /// <summary>Whether the surprise gift uses its second set of packs. It does so three days after the player's start.</summary>
    public bool UsesSecondSurpriseSet() => Data.StartGame > 0 && GameTime.Seconds - Data.StartGame > SecondSetDelay;

    /// <summary>
    /// Whether offers other than the surprise gift use their second set of packs. None of them has one at present. The second set is for
    /// players who have never paid. It starts after three days or at level 201, and stays even if they pay later.
    /// </summary>
    public bool UsesSecondSet()
    {
        if (Data.IsChange) return true;
        if (UserModel.Instance.IsPurchased) return false;
        bool isNew = Data.StartGame < 1 || GameTime.Seconds - Data.StartGame < SecondSetDelay;
        if (isNew && UserModel.Instance.CurLevel < SecondSetLevel) return false;
        Data.IsChange = true;
        SaveData();
        return true;
    }

    // The removal of ads

    public bool IsNoAdsPackForSale() => !UserModel.Instance.HasRemovedAds
        && GetGiftData(ShopGift.NoAds) is { IsUnLock: true, BuyTime: 0 } && NoAdsPack is not null;

    public void MarkNoAdsPackAsSeen() => PlayerHistory.Instance.HasSeenNoAdsPackToday = true;

    IEnumerable<TesterCommand> ITesterCommands.TesterCommands =>
    [
        new("Open the next gift", OpenNextOffer) { Picture = "island" },
        new("Open the surprise", () => ShowUnbought(ShopGift.Surprise, static () => UISurpriseGiftView.OnShow()))
        {
            Picture = "gift_purple",
        },
        new("Open the gift without advertisements", () => ShowUnbought(ShopGift.NoAds, UIRemoveAdGiftView.OnShow)) { Picture = "noads" },
    ];

    /// <summary>Starts the next offer, however much time the current one has left.</summary>
    internal void OpenNextOffer()
    {
        StartNextOffer();
        UIToast.OnShow(CurrentOffer?.GiftId ?? "");
        UIIsLandTresureView.OnShow();
    }

    /// <summary>Shows a pack as if it had never been bought.</summary>
    void ShowUnbought(GiftType type, Action show)
    {
        if (GetGiftData(type) is { } offer) offer.BuyTime = 0;
        show();
    }

    [Obsolete("Use IsSurpriseDue")] public bool IsCanOpenSupriceGift() => IsSurpriseDue();
    [Obsolete("Use MarkSurpriseAsSeen")] public void OpenSupriceGift() => MarkSurpriseAsSeen();
    [Obsolete("Use UsesSecondSurpriseSet")] public bool IsChangeSupriceGiftIds() => UsesSecondSurpriseSet();
    [Obsolete("Use UsesSecondSet")] public bool IsChangeGiftIds() => UsesSecondSet();
    [Obsolete("Use IsNoAdsPackForSale")] public bool IsShowRemoveAdGift() => IsNoAdsPackForSale();
    [Obsolete("Use MarkNoAdsPackAsSeen")] public void OpenRemoveAdGift() => MarkNoAdsPackAsSeen();
}
