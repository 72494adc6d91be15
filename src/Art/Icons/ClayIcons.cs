namespace Tumbletray.Art;

/// <summary>
/// Things that are only ever seen as pictures in the interface, made of the same clay as those on the board. They need
/// to look good from the front alone, but there at 60 pixels. No name stands in <see cref="ClayModels"/> as well.
/// Who belongs to one event is written beside its world.
/// </summary>
public static class ClayIcons
{
    public static IReadOnlyDictionary<string, Clay> All { get; } = ClayModels.Collect(
        Abyss.Recipes,
        Avatars.Recipes,
        BattleField.Recipes,
        Boosters.Recipes,
        Clinic.Recipes,
        ClinicFinds.Recipes,
        Companions.Recipes,
        Emblems.Recipes,
        Fighters.Recipes,
        Finds.Recipes,
        Fishes.Recipes,
        Fishing.Recipes,
        Folk.Recipes,
        Frames.Recipes,
        HomePictures.Recipes,
        Leapers.Recipes,
        Nests.Recipes,
        Places.Recipes,
        Racers.Recipes,
        Rewards.Recipes,
        Savings.Recipes,
        Signs.Recipes,
        Steps.Recipes,
        Temple.Recipes,
        Tokens.Recipes,
        Wares.Recipes,
        Waterside.Recipes,
        Workshop.Recipes);
}
