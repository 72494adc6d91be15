namespace Tumbletray.Art;

/// <summary>
/// All things made of clay by name. Each family stands in a file of its own and adds its recipes here;
/// names are lower-case letters and digits, as levels and tables write them.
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
        Tools.Recipes,
        Toys.Recipes,
        Vehicles.Recipes);

    internal static Dictionary<string, Clay> Collect(params IEnumerable<KeyValuePair<string, Func<Clay>>>[] families) =>
        families.SelectMany(family => family).ToDictionary(model => model.Key, model => Clay.Later(model.Value), StringComparer.Ordinal);
}
