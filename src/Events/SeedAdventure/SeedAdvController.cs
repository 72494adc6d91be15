namespace Tumbletray.Game;

/// <summary>The table with the steps of the seed's path. Each won level is a step, and each stage has a longer path.</summary>
public sealed class SeedAdvController : BaseController<SeedAdvController>
{
    List<SeedAdventureConfigDB> steps = [];

    public void LoadSeedAdventureConfigDB() => LoadTable<List<SeedAdventureConfigDB>>("SeedAdventureConfig.json", table => steps = table);

    public List<SeedAdventureConfigDB> GetSeedAdventureConfigDBs(int stage) => steps.FindAll(row => row.Stage == stage);

    public SeedAdventureConfigDB? GetSeedAdventureConfigDB(int step, int stage) =>
        steps.Find(row => row.Stage == stage && row.Level == step);

    /// <summary>Returns how many rewards the path has up to a step.</summary>
    public int GetCurStageLv(int step, int stage) =>
        steps.Count(row => row.Stage == stage && row.Level <= step && row.ProId.Length > 0);

    /// <summary>Returns whether a step is at the end of the stage's path.</summary>
    public bool IsFished(int step, int stage) => steps.FindLast(row => row.Stage == stage) is { } last && step >= last.Level;
}
