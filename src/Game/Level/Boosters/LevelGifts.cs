namespace Tumbletray.Game;

/// <summary>Boosters that running features add to a level (<see cref="ILevelGifts"/>).</summary>
static class LevelGifts
{
    public static IEnumerable<LevelItemType> All => Features.Ask("level", static (ILevelGifts feature) => feature.Gifts);

    /// <summary>Whether a booster is free and stronger than usual.</summary>
    public static bool IsSuper(LevelItemType type) =>
        type == LevelItemType.LevelItemType_Flash && Features.Who<ILevelGifts>().Any(static feature => feature.IsSuperLightning);
}
