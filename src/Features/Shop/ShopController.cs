namespace Tumbletray.Game;

/// <summary>The tables of the shop's packs and of store prices.</summary>
public sealed class ShopController : BaseController<ShopController>
{
    /// <summary>The packs before which a new section begins.</summary>
    const string FirstBluePack = "S000", FirstYellowPack = ShopItemFree.Id;

    /// <summary>The IDs of the headlines, which are packs without contents.</summary>
    internal const string RedHeadline = "redTips", BlueHeadline = "blueTips", YellowHeadline = "yellowTips";

    List<ShopConfigDB> packs = [];
    List<ShopPurchaseConfigDB> products = [];

    public void LoadShopConfig() => LoadTable<List<ShopConfigDB>>("ShopConfig.json", table => packs = table);

    public void LoadShopPurchaseConfig() => LoadTable<List<ShopPurchaseConfigDB>>("ShopPurchaseConfig.json", table => products = table);

    public List<ShopConfigDB> GetListShopConfigs() => packs;

    public ShopConfigDB? GetShopDBByID(string packId) => packs.Find(pack => pack.PackID == packId);

    public List<ShopPurchaseConfigDB> GetListShopPurchaseConfigs() => products;

    public ShopPurchaseConfigDB? GetShopPurchaseDBByID(string id) => products.Find(product => product.CommID == id);

    /// <summary>
    /// Returns what the shop lists from top to bottom. A headline is a pack without contents; it stays in the list when all packs below it
    /// are sold out.
    /// </summary>
    public List<ShopConfigDB> GetShowShopList()
    {
        List<ShopConfigDB> shown = [new() { PackID = RedHeadline }];
        foreach (var pack in packs)
        {
            if (pack.PackID == FirstBluePack) shown.Add(new() { PackID = BlueHeadline });
            if (pack.PackID == FirstYellowPack) shown.Add(new() { PackID = YellowHeadline });
            // The coin card isn't listed; it has a shelf of its own.
            if (pack.PackID != GoldMonthlyCardModel.ShopId && IsCanBuy(pack)) shown.Add(pack);
        }
        return shown;
    }

    public bool IsCanBuy(string packId) => GetShopDBByID(packId) is { } pack && IsCanBuy(pack);

    static bool IsCanBuy(ShopConfigDB pack) => pack.Limit == 0 || ShopModel.Instance.GetShopBuyNum(pack.PackID) < pack.Limit;

    /// <summary>Returns the reason under which a pack's contents are recorded.</summary>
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
