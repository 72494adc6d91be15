namespace Tumbletray.Game;

/// <summary>The table with the six cups of the weekly cup.</summary>
public sealed class WeekRankController : BaseController<WeekRankController>
{
    List<WeekRankConfigDB> cups = [];

    public void LoadWeekRankConfigDBs() => LoadTable<List<WeekRankConfigDB>>("WeekRankConfig.json", table => cups = table);

    public List<WeekRankConfigDB> GetWeekRankConfigDBs() => cups;

    /// <summary>Returns the cup of a stage, from 0. Higher stages than the last get the highest cup.</summary>
    public WeekRankConfigDB? GetweekRankConfigDB(int stage) => cups.FindOrLast(cup => cup.ID == stage + 1);
}
