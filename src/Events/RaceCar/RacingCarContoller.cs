namespace Tumbletray.Game;

/// <summary>The table with the stages of the car race.</summary>
public sealed class RacingCarContoller : BaseController<RacingCarContoller>
{
    List<RacingCarConfigDB> _racingCarConfigDBs = [];

    public void LoadRacingCarConfigDBs() => LoadTable<List<RacingCarConfigDB>>("RacingCarConfig.json", table => _racingCarConfigDBs = table);

    public List<RacingCarConfigDB> GetRacingCarConfigDBs() => _racingCarConfigDBs;

    public RacingCarConfigDB? GetRacingCarConfigDB(int stage) => _racingCarConfigDBs.Find(row => row.ID == stage);
}
