/*
 * Loads the prize rows from JSON and finds them by place for SkyRaceModel.Prize.
 */
namespace Tumbletray.Game;

/// <summary>The table of the sky race's prizes.</summary>
public sealed class SkyRaceContoller : BaseController<SkyRaceContoller>
{
    List<SkyRaceRewardConfigDB> prizes = [];

    public void LoadSkyRaceRewardConfigDB() => LoadTable<List<SkyRaceRewardConfigDB>>("SkyRaceRewardConfig.json", table => prizes = table);

    /// <summary>
    /// Null without a matching row, as before loading; Prize then returns an empty list.
    /// </summary>
    public SkyRaceRewardConfigDB? GetSkyRaceRewardConfigDB(int rank) => prizes.Find(row => row.Rank == rank);
}
