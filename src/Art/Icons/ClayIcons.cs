namespace Tumbletray.Art;

/// <summary>
/// Clay things that appear only as pictures in the interface. They need to look good from the front alone, but they have to at 60 pixels,
/// too. A name here can't be in <see cref="ClayModels"/> as well. Things that belong to one event are beside its world.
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
