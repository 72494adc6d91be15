/*
 * Provides the racing star's steps from RacingStarConfig.json; a list fetched before a load stays
 * the old one, since loading swaps it.
 */
namespace Tumbletray.Game;

public sealed class RacingStarController : BaseController<RacingStarController>
{
    List<RacingStarConfigDB> _racingStarConfigs = [];

    public void LoadRacingStarConfigs() => LoadTable<List<RacingStarConfigDB>>("RacingStarConfig.json", table => _racingStarConfigs = table);

    public List<RacingStarConfigDB> RacingStarConfigs() => _racingStarConfigs;
}
