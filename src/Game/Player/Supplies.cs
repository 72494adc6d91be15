namespace Tumbletray.Game;

/// <summary>Where the player gets more of a currency: the features that implement <see cref="ISupplier"/>.</summary>
static class Supplies
{
    /// <summary>Opens the view that offers more of the currency, above the current one.</summary>
    public static void Open(RewardType currency, SupplyOccasion occasion = SupplyOccasion.TooLittle) => SupplierOf(currency)?.Open(occasion);

    /// <summary>Returns the open view that offers more of the currency, or null.</summary>
    public static UIPanel? OpenViewFor(RewardType currency) => SupplierOf(currency)?.OpenView;

    static ISupplier? SupplierOf(RewardType currency) =>
        Participants.All<ISupplier>().FirstOrDefault(supplier => supplier.Currency == currency);
}
