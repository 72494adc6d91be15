namespace Tumbletray.Game;

/// <summary>The table of the lava path: how many racers cross the lava.</summary>
public sealed class LavaAdvController : BaseController<LavaAdvController>
{
    List<LavaConfigDB> outcomes = [];

    public void LoadLavaAdvConfigDB() => LoadTable<List<LavaConfigDB>>("LavaConfig.json", table => outcomes = table);

    /// <summary>
    /// Returns a random outcome, which says how many racers will cross the lava. If all weights are 0, it is the last one.
    /// </summary>
    public LavaConfigDB? GetResultLeftNum() => outcomes.PickRandom(static outcome => outcome.WinWeight) ?? outcomes.LastOrDefault();
}
