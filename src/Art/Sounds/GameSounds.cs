namespace Tumbletray.Art;

/// <summary>
/// All sounds and music by name. Each family has a file of its own and is listed here. The names are fixed, including misspelled and Chinese
/// ones. The number after each recipe is the sound's volume compared with the others.
/// </summary>
public static class GameSounds
{
    public static IReadOnlyDictionary<string, Sound> All { get; } = Collect(
        InterfaceSounds.Recipes, LevelSounds.Recipes, LevelSounds.Merges, RewardSounds.Recipes, RewardSounds.Wheel, RewardSounds.Prizes,
        HallSounds.Recipes, EventSounds.Recipes, FishingSounds.Recipes, FishingSounds.Reel, ClinicSounds.Recipes,
        Music.Recipes, PlaceMusic.Recipes, EventMusic.Recipes);

    /// <summary>The sounds that any touch may need. Like those of levels, they are worth rendering in advance.</summary>
    public static IReadOnlyList<Sound> OfInterface { get; } = [.. InterfaceSounds.Recipes.Values];

    /// <summary>The sounds that a level needs at any moment.</summary>
    public static IReadOnlyList<Sound> OfLevels { get; } = [.. LevelSounds.Recipes.Values, .. LevelSounds.Merges.Select(merge => merge.Value)];

    static Dictionary<string, Sound> Collect(params IEnumerable<KeyValuePair<string, Sound>>[] families) =>
        families.SelectMany(family => family).ToDictionary(StringComparer.Ordinal);
}
