namespace Tumbletray.Game;

/// <summary>The table with the six cups of the weekly cup.</summary>
public sealed class WeekRankController : BaseController<WeekRankController>
{
    List<WeekRankConfigDB> _weekRankConfigDBs = [];

    public void LoadWeekRankConfigDBs() => LoadTable<List<WeekRankConfigDB>>("WeekRankConfig.json", table => _weekRankConfigDBs = table);

    public List<WeekRankConfigDB> GetWeekRankConfigDBs() => _weekRankConfigDBs;

    /// <summary>Returns the cup of a stage, from 0. Higher stages than the last get the highest cup.</summary>
    public WeekRankConfigDB? GetweekRankConfigDB(int stage) => _weekRankConfigDBs.FindOrLast(cup => cup.ID == stage + 1);
}
