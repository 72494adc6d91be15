namespace Tumbletray.Art;

/// <summary>All effects and music by name. Each family stands in a file of its own and adds its recipes here.</summary>
public static class GameSounds
{
    public static IReadOnlyDictionary<string, Sound> All { get; } = Collect(
        InterfaceSounds.Recipes, LevelSounds.Recipes, RewardSounds.Recipes, RewardSounds.Wheel, RewardSounds.Prizes,
        HomeSounds.Recipes, EventSounds.Recipes, FishingSounds.Recipes, FishingSounds.Reel, ClinicSounds.Recipes, Music.Recipes);

    static Dictionary<string, Sound> Collect(params IEnumerable<KeyValuePair<string, Sound>>[] families) =>
        families.SelectMany(family => family).ToDictionary(StringComparer.Ordinal);
}
