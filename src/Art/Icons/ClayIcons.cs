namespace Tumbletray.Art;

/// <summary>Things that are only ever seen as pictures in the interface, made of the same clay as those on the board.</summary>
public static class ClayIcons
{
    public static IReadOnlyDictionary<string, Clay> All { get; } =
        ClayModels.Collect(Avatars.Recipes, Boosters.Recipes, Fishing.Recipes, Rewards.Recipes);
}
