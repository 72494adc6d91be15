namespace Tumbletray.Game;

/// <summary>What the player took of a pack.</summary>
public class ShopData
{
    public string? PackID { get; set; }
    /// <summary>How often it was taken.</summary>
    public int buyNum { get; set; }
}

/// <summary>The packs of the shop, by their ids.</summary>
public sealed class ShopModel : BaseModel<ShopModel, Dictionary<string, ShopData>>, INewDay
{
    const string FreeCoins = "F001";

    /// <summary>How often a pack was taken.</summary>
    public int GetShopBuyNum(string packId) => Data.GetValueOrDefault(packId)?.buyNum ?? 0;

    void INewDay.RefreshDay() => Refreday();

    public void Refreday()
    {
        if (!Data.TryGetValue(FreeCoins, out var pack)) return;
        pack.buyNum = 0;
        SaveData();
    }
}
