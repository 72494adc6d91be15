namespace Tumbletray.Art;

/// <summary>All effects and music by name. Each family stands in a file of its own and adds its recipes here.</summary>
public static class GameSounds
{
    public static IReadOnlyDictionary<string, Sound> All { get; } = Collect(
        InterfaceSounds.Recipes, LevelSounds.Recipes, LevelSounds.Merges, RewardSounds.Recipes, RewardSounds.Wheel, RewardSounds.Prizes,
        HomeSounds.Recipes, EventSounds.Recipes, FishingSounds.Recipes, FishingSounds.Reel, ClinicSounds.Recipes,
        Music.Recipes, PlaceMusic.Recipes, EventMusic.Recipes);

    /// <summary>What any touch may need, and what a level does: worth rendering before.</summary>
    public static IReadOnlyList<Sound> OfInterface { get; } = [.. InterfaceSounds.Recipes.Values];

    public static IReadOnlyList<Sound> OfLevels { get; } = [.. LevelSounds.Recipes.Values, .. LevelSounds.Merges.Select(merge => merge.Value)];

    static Dictionary<string, Sound> Collect(params IEnumerable<KeyValuePair<string, Sound>>[] families) =>
        families.SelectMany(family => family).ToDictionary(StringComparer.Ordinal);
}
