namespace Tumbletray.Art;

/// <summary>
/// Things that are only ever seen as pictures in the interface, made of the same clay as those on the board. They need
/// to look good from the front alone, but there at 60 pixels. No name stands in <see cref="ClayModels"/> as well.
/// </summary>
public static class ClayIcons
{
    public static IReadOnlyDictionary<string, Clay> All { get; } = ClayModels.Collect(
        Avatars.Recipes,
        Boosters.Recipes,
        Companions.Recipes,
        Emblems.Recipes,
        Finds.Recipes,
        Fishes.Recipes,
        Fishing.Recipes,
        Folk.Recipes,
        Frames.Recipes,
        HomePictures.Recipes,
        Places.Recipes,
        Rewards.Recipes,
        Savings.Recipes,
        Signs.Recipes,
        Temple.Recipes,
        Tokens.Recipes,
        Wares.Recipes,
        Workshop.Recipes);
}
