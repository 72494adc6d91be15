/*
 * Loads the stage table from JSON into a list that is empty until the load's callback replaces it.
 */
namespace Tumbletray.Game;

/// <summary>The table with the stages of the car race.</summary>
public sealed class RacingCarContoller : BaseController<RacingCarContoller>
{
    List<RacingCarConfigDB> stages = [];

    public void LoadRacingCarConfigDBs() => LoadTable<List<RacingCarConfigDB>>("RacingCarConfig.json", table => stages = table);

    public List<RacingCarConfigDB> GetRacingCarConfigDBs() => stages;

    /// <summary>
    /// Matches by ID, not list position; null if no row matches.
    /// </summary>
    public RacingCarConfigDB? GetRacingCarConfigDB(int stage) => stages.Find(row => row.ID == stage);
}
