namespace Tumbletray.Art;

/// <summary>Things that are only ever seen as pictures in the interface, made of the same clay as those on the board.</summary>
public static class ClayIcons
{
    public static IReadOnlyDictionary<string, Clay> All { get; } =
        Rewards.Recipes.Concat(Boosters.Recipes).Concat(Fishing.Recipes).Concat(ClayModels.Collect(Avatars.Recipes)).ToDictionary(StringComparer.Ordinal);
}
