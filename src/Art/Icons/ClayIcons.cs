namespace Tumbletray.Art;

/// <summary>
/// Clay things that never lie on the board. Most appear only in pictures. They need to look good only from the front, but also at a size of
/// 60 pixels. Some, such as the magnet, also fly through levels as models. Their names mustn't occur in <see cref="ClayModels"/> as well,
/// because <see cref="Things"/> finds both by name.
/// </summary>
public static class ClayIcons
{
    public static IReadOnlyDictionary<string, Clay> All { get; } = ClayModels.Collect(
        Abyss.Recipes,
        Avatars.Recipes,
        BattleField.Recipes,
        Boosters.Recipes,
        ClinicTools.Recipes,
        ClinicFinds.Recipes,
        Companions.Recipes,
        Emblems.Recipes,
        Fighters.Recipes,
        DivingFinds.Recipes,
        Fishes.Recipes,
        Fishing.Recipes,
        Folk.Recipes,
        Frames.Recipes,
        HomePictures.Recipes,
        LeaperEquipment.Recipes,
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
