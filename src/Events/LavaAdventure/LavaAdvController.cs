namespace Tumbletray.Game;

/// <summary>The table of the lava path: how many racers cross the lava.</summary>
public sealed class LavaAdvController : BaseController<LavaAdvController>
{
    List<LavaConfigDB> _LavaConfigDBs = [];

    public void LoadLavaAdvConfigDB() => LoadTable<List<LavaConfigDB>>("LavaConfig.json", table => _LavaConfigDBs = table);

    /// <summary>Draws a random outcome, which says how many racers will cross the lava.</summary>
    public LavaConfigDB? GetResultLeftNum() => _LavaConfigDBs.PickRandom(race => race.WinWeight) ?? _LavaConfigDBs.LastOrDefault();
}
