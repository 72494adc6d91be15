namespace Tumbletray.Game;

/// <summary>The packs of the shop and the prices of the store.</summary>
public sealed class ShopController : BaseController<ShopController>
{
    /// <summary>The packs that open a section.</summary>
    const string FirstBluePack = "S000", FirstYellowPack = ShopItemFree.Id;

    const string RedHeadline = "redTips", BlueHeadline = "blueTips", YellowHeadline = "yellowTips";

    List<ShopConfigDB> _shopDB = [];
    List<ShopPurchaseConfigDB> showpurchaselist = [];

    public void LoadShopConfig() => LoadTable<List<ShopConfigDB>>("ShopConfig.json", table => _shopDB = table);

    public void LoadShopPurchaseConfig() => LoadTable<List<ShopPurchaseConfigDB>>("ShopPurchaseConfig.json", table => showpurchaselist = table);

    public List<ShopConfigDB> GetListShopConfigs() => _shopDB;

    public ShopConfigDB? GetShopDBByID(string packId) => _shopDB.Find(pack => pack.PackID == packId);

    public List<ShopPurchaseConfigDB> GetListShopPurchaseConfigs() => showpurchaselist;

    public ShopPurchaseConfigDB? GetShopPurchaseDBByID(string commId) => showpurchaselist.Find(product => product.CommID == commId);

    /// <summary>What the shop shows from top to bottom. A headline is a pack without contents; it stays when its packs are sold out.</summary>
    public List<ShopConfigDB> GetShowShopList()
    {
        List<ShopConfigDB> shown = [new() { PackID = RedHeadline }];
        foreach (var pack in _shopDB)
        {
            if (pack.PackID == FirstBluePack) shown.Add(new() { PackID = BlueHeadline });
            if (pack.PackID == FirstYellowPack) shown.Add(new() { PackID = YellowHeadline });
            // The monthly card has a place of its own.
            if (pack.PackID != GoldMonthlyCardModel.ShopId && IsCanBuy(pack)) shown.Add(pack);
        }
        return shown;
    }

    public bool IsCanBuy(string packId) => GetShopDBByID(packId) is { } pack && IsCanBuy(pack);

    static bool IsCanBuy(ShopConfigDB pack) => pack.Limit == 0 || ShopModel.Instance.GetShopBuyNum(pack.PackID) < pack.Limit;

    /// <summary>What the contents of a pack are booked as.</summary>
    public static ResChangeType GetResChangeType(string packId) => packId switch
    {
        "S001" => ResChangeType.BeginnerPack,
        "S002" => ResChangeType.ExtraordinaryPack,
        "S003" => ResChangeType.PremiumPack,
        "S004" => ResChangeType.LuxuryPack,
        "S005" => ResChangeType.UltimatePack,
        "S006" => ResChangeType.SupremePack,
        "S007" => ResChangeType._1000coins,
        "S008" => ResChangeType._5000coins,
        "S009" => ResChangeType._10000coins,
        "S010" => ResChangeType._25000coins,
        "S011" => ResChangeType._50000coins,
        "S012" => ResChangeType._100000coins,
        ShopItemFree.Id => ResChangeType._ShopFreecoins,
        GoldMonthlyCardModel.ShopId => ResChangeType.ShopGoldMonthlyCard,
        _ => ResChangeType.None,
    };
}
