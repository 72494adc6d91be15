namespace Tumbletray.Game;

/// <summary>The steps of the weekly cup.</summary>
public sealed class WeekRankController : BaseController<WeekRankController>
{
    List<WeekRankConfigDB> _weekRankConfigDBs = [];

    public void LoadWeekRankConfigDBs() => LoadTable<List<WeekRankConfigDB>>("WeekRankConfig.json", table => _weekRankConfigDBs = table);

    public List<WeekRankConfigDB> GetWeekRankConfigDBs() => _weekRankConfigDBs;

    /// <summary>Stages count from 0; above the highest cup there is still that one.</summary>
    public WeekRankConfigDB? GetweekRankConfigDB(int stage) => _weekRankConfigDBs.FindOrLast(cup => cup.ID == stage + 1);
}
