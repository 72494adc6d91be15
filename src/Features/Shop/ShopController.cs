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
    public static ChangeReason GetResChangeType(string packId) => packId switch
    {
        "S001" => ChangeReason.BeginnerPack,
        "S002" => ChangeReason.ExtraordinaryPack,
        "S003" => ChangeReason.PremiumPack,
        "S004" => ChangeReason.LuxuryPack,
        "S005" => ChangeReason.UltimatePack,
        "S006" => ChangeReason.SupremePack,
        "S007" => ChangeReason._1000coins,
        "S008" => ChangeReason._5000coins,
        "S009" => ChangeReason._10000coins,
        "S010" => ChangeReason._25000coins,
        "S011" => ChangeReason._50000coins,
        "S012" => ChangeReason._100000coins,
        ShopItemFree.Id => ChangeReason._ShopFreecoins,
        GoldMonthlyCardModel.ShopId => ChangeReason.ShopGoldMonthlyCard,
        _ => ChangeReason.None,
    };
}
