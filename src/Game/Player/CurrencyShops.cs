namespace Tumbletray.Game;

/// <summary>Finds the features where the player gets more of a currency.</summary>
static class CurrencyShops
{
    /// <summary>Returns the shop for a currency, or null if the game runs without it.</summary>
    public static ICurrencyShop? Find(RewardType currency) => Participants.All<ICurrencyShop>().FirstOrDefault(shop => shop.Currency == currency);

    /// <summary>Opens the shop for a currency above the current view.</summary>
    public static void Open(RewardType currency, ShopOccasion occasion = ShopOccasion.TooLittle)
    {
        if (Find(currency) is { } shop) shop.Open(occasion);
        // Without a shop, a player without a life can only wait.
        else if (currency == ItemType.Life) UIToast.OnShow(TopBar.NextLifeText());
    }
}
