namespace Tumbletray.Game;

/// <summary>Boosters that running features add to a level (<see cref="IFreeBoosterSource"/>).</summary>
static class FeatureBoosters
{
    public static IEnumerable<LevelItemType> All => Participants.Collect("level", static (IFreeBoosterSource feature) => feature.FreeBoosters);

    /// <summary>Whether a booster is free and stronger than usual.</summary>
    public static bool IsSuper(LevelItemType type) =>
        type == LevelItemType.LevelItemType_Flash && Participants.All<IFreeBoosterSource>().Any(static feature => feature.IsSuperLightning);
}
