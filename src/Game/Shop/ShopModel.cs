namespace Tumbletray.Game;

/// <summary>What the player took of a pack.</summary>
public class ShopData
{
    public string? PackID { get; set; }
    /// <summary>How often it was taken.</summary>
    public int buyNum { get; set; }
}

/// <summary>The packs of the shop, by their ids.</summary>
public sealed class ShopModel : BaseModel<ShopModel, Dictionary<string, ShopData>>, INewDay, IHallPage
{
    const string FirstPack = "S001", NextPack = "S000", LatePack = "SW01";

    OpenType IHallPage.HallPage => OpenType.Shop;

    HallPage IHallPage.MakeHallPage() => new ShopPage();

    /// <summary>How often a pack was taken.</summary>
    public int GetShopBuyNum(string packId) => Data.GetValueOrDefault(packId)?.buyNum ?? 0;

    /// <summary>It was taken once, whenever that was.</summary>
    public bool IsShopHasBuy(string packId) => Data.ContainsKey(packId);

    /// <summary>The packs that come later are on their way.</summary>
    public bool IsRotateGift() => GetShopBuyNum(FirstPack) > 0;

    /// <summary>Sells a pack, if it is still for sale. The caller grants what is in it, in the same frame.</summary>
    public bool TryBuy(ShopConfigDB pack)
    {
        if (!ShopController.Instance.IsCanBuy(pack.PackID)) return false;
        VanteoEventMark.ShowPurchase(pack.PackID);
        ShopBuySuccess(pack.PackID);
        Checkout.Sold(pack.Price);
        return true;
    }

    /// <summary>Counts a purchase. The very first pack calls the one that comes a day later.</summary>
    public void ShopBuySuccess(string packId)
    {
        if (!Data.TryGetValue(packId, out var pack)) Data[packId] = pack = new() { PackID = packId };
        pack.buyNum++;
        if (packId == FirstPack && ShopController.Instance.GetShopDBByID(LatePack) is { } late)
            CommonModel.Instance.LongTryFindCommodelDataByKey(LatePack, GameTime.Seconds + late.RotateTime, updatevalue: true);
        SaveData();
    }

    /// <summary>It isn't its time yet: some packs come a while after the very first one.</summary>
    public bool SpecialGiftShowBool(ShopConfigDB pack)
    {
        if (pack.Rotate != 1) return false;
        if (!IsRotateGift()) return true;
        long from = CommonModel.Instance.LongTryFindCommodelDataByKey(pack.PackID, GameTime.Seconds + pack.RotateTime, updatevalue: false);
        return from > GameTime.Seconds;
    }

    /// <summary>Whether a row of the shop is to be seen now.</summary>
    internal bool IsShown(ShopConfigDB pack) => pack.PackID switch
    {
        NextPack => IsShopHasBuy(FirstPack),
        ShopItemFree.Id => VideoMeterModel.Instance.IsShwoRed(),
        ShopPassPack.Id => PassModel.Instance.IsPremiumOffered,
        ShopGiftOffer.Id => GiftOfferModel.Instance.IsShowIcon(),
        ShopRemoveAd.Id => ShopRemoveAd.IsOffered,
        _ => !SpecialGiftShowBool(pack),
    };

    void INewDay.RefreshDay() => Refreday();

    public void Refreday()
    {
        if (!Data.TryGetValue(ShopItemFree.Id, out var pack)) return;
        pack.buyNum = 0;
        SaveData();
    }
}
