namespace Tumbletray.Art;

/// <summary>
/// The recipes of all things for the board, by name. Each family has a file of its own and is listed here. Names consist of lower-case
/// letters and digits, as in levels and tables.
/// </summary>
public static class ClayModels
{
    public static IReadOnlyDictionary<string, Clay> All { get; } = Collect(
        AnimalsLand.Recipes,
        AnimalsWater.Recipes,
        FoodGarden.Recipes,
        FoodKitchen.Recipes,
        Nature.Recipes,
        Specials.Recipes,
        Household.Recipes,
        Toys.Recipes,
        Vehicles.Recipes);

    internal static Dictionary<string, Clay> Collect(params IEnumerable<KeyValuePair<string, Func<Clay>>>[] families) =>
        families.SelectMany(family => family).ToDictionary(model => model.Key, model => Clay.Deferred(model.Value), StringComparer.Ordinal);
}
