namespace Tumbletray.Game;

/// <summary>How often the player has bought a pack.</summary>
public class ShopData
{
    public string? PackID { get; set; }
    public int buyNum { get; set; }
}

/// <summary>The packs that the player has bought, by their IDs.</summary>
public sealed class ShopModel : BaseModel<ShopModel, Dictionary<string, ShopData>>, INewDay, IHallPage, ICurrencyShop
{
    /// <summary>The beginner pack, the pack that appears when it was bought, and the pack that appears a day after that.</summary>
    const string BeginnerPack = "S001", NextPack = "S000", LatePack = "SW01";

    HallTab IHallPage.Tab => HallTab.Shop;

    HallPage IHallPage.CreateHallPage() => new ShopPage();

    RewardType ICurrencyShop.Currency => ItemType.Coin;

    UIPanel? ICurrencyShop.OpenView => UIManager.Instance.GetOpenView<UIShopview>();

    void ICurrencyShop.Open(ShopOccasion occasion) => UIShopview.OnShow();

    public int GetShopBuyNum(string packId) => Data.GetValueOrDefault(packId)?.buyNum ?? 0;

    /// <summary>Whether a pack was ever bought, even if its count has been reset since.</summary>
    public bool IsShopHasBuy(string packId) => Data.ContainsKey(packId);

    /// <summary>Whether the player has bought the beginner pack, which makes other packs appear.</summary>
    public bool IsRotateGift() => GetShopBuyNum(BeginnerPack) > 0;

    /// <summary>Buys a pack and grants its contents. Returns null if it isn't for sale any more.</summary>
    public IReadOnlyList<RewardFlight>? TryBuy(ShopConfigDB pack)
    {
        if (!ShopController.Instance.IsCanBuy(pack.PackID)) return null;
        Statistics.PurchaseBegun(pack.PackID);
        ShopBuySuccess(pack.PackID);
        Checkout.RecordPurchase(pack.Price);
        // Packs of several items have a reason of their own only if they come in a chest.
        bool hasOwnReason = pack is not { Box: -1, PropsClass.Count: > 1 };
        return RewardFlight.Grant(pack.PropsClass, hasOwnReason ? ShopController.GetResChangeType(pack.PackID) : ChangeReason.Shop);
    }

    /// <summary>Counts a purchase. Buying the beginner pack also schedules the pack that appears a day later.</summary>
    public void ShopBuySuccess(string packId)
    {
        if (!Data.TryGetValue(packId, out var pack))
        {
            pack = new() { PackID = packId };
            Data[packId] = pack;
        }
        pack.buyNum++;
        if (packId == BeginnerPack && ShopController.Instance.GetShopDBByID(LatePack) is { } latePack) RestartDelay(latePack);
        SaveData();
    }

    /// <summary>Whether a pack is still hidden, because it appears only some time after the beginner pack was bought.</summary>
    internal bool IsStillHidden(ShopConfigDB pack)
    {
        bool appearsLater = pack.Rotate == 1;
        if (!appearsLater) return false;
        if (!IsRotateGift()) return true;
        return AppearanceTimeOf(pack) > GameTime.Seconds;
    }

    /// <summary>Returns the time from which a pack is shown. The first call starts its delay and saves this time.</summary>
    static long AppearanceTimeOf(ShopConfigDB pack) =>
        PlayerHistory.Instance.GetOrSaveNumber(pack.PackID, GameTime.Seconds + pack.RotateTime);

    /// <summary>Starts the delay after which a pack is shown, even if it has already begun.</summary>
    static void RestartDelay(ShopConfigDB pack) =>
        PlayerHistory.Instance.SaveNumber(pack.PackID, GameTime.Seconds + pack.RotateTime);

    /// <summary>Whether the shop shows a pack at present.</summary>
    internal bool IsShown(ShopConfigDB pack) => pack.PackID switch
    {
        NextPack => IsRotateGift(),
        // The shelf of the free coins also offers coins for videos. It stays until the last video of the day.
        ShopItemFree.Id => CoinLadderModel.Instance.HasStepsLeft(),
        ShopGiftOffer.Id => TeamOfferModel.Instance.IsShownInHall(),
        ShopRemoveAd.Id => ShopRemoveAd.IsOffered,
        _ when IGoldenPassShelf.Of(pack) is { } shelf => shelf.IsShown,
        _ => !IsStillHidden(pack),
    };

    void INewDay.RefreshDay() => Refreday();

    /// <summary>Resets the count of the free coins, which are for sale again each day.</summary>
    public void Refreday()
    {
        if (!Data.TryGetValue(ShopItemFree.Id, out var pack)) return;
        pack.buyNum = 0;
        SaveData();
    }

    [Obsolete("Use IsStillHidden")] public bool SpecialGiftShowBool(ShopConfigDB pack) => IsStillHidden(pack);
}
