namespace Tumbletray.Game;

/// <summary>The table of the sky race's prizes.</summary>
public sealed class SkyRaceContoller : BaseController<SkyRaceContoller>
{
    List<SkyRaceRewardConfigDB> _SkyRaceRewardConfigDBs = [];

    public void LoadSkyRaceRewardConfigDB() => LoadTable<List<SkyRaceRewardConfigDB>>("SkyRaceRewardConfig.json", table => _SkyRaceRewardConfigDBs = table);

    public SkyRaceRewardConfigDB? GetSkyRaceRewardConfigDB(int rank) => _SkyRaceRewardConfigDBs.Find(row => row.Rank == rank);
}
