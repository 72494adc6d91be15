namespace Tumbletray.Game;

/// <summary>The table with the steps of the event Racing Star. The first step is number 0.</summary>
public sealed class RacingStarController : BaseController<RacingStarController>
{
    List<RacingStarConfigDB> _racingStarConfigs = [];

    public void LoadRacingStarConfigs() => LoadTable<List<RacingStarConfigDB>>("RacingStarConfig.json", table => _racingStarConfigs = table);

    public List<RacingStarConfigDB> RacingStarConfigs() => _racingStarConfigs;

    public RacingStarConfigDB? GetRacingStarConfig(int step) => _racingStarConfigs.ElementAtOrDefault(step);
}
