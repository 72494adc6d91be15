namespace Tumbletray.Game;

/// <summary>The table with the steps of the event Racing Star. The first step is number 0.</summary>
public sealed class RacingStarController : BaseController<RacingStarController>
{
    List<RacingStarConfigDB> steps = [];

    public void LoadRacingStarConfigs() => LoadTable<List<RacingStarConfigDB>>("RacingStarConfig.json", table => steps = table);

    public List<RacingStarConfigDB> RacingStarConfigs() => steps;

    public RacingStarConfigDB? GetRacingStarConfig(int step) => steps.ElementAtOrDefault(step);
}
