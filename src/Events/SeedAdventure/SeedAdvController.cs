namespace Tumbletray.Game;

/// <summary>The table with the steps of the seed's path. Each won level is a step, and each stage has a longer path.</summary>
public sealed class SeedAdvController : BaseController<SeedAdvController>
{
    List<SeedAdventureConfigDB> steps = [];

    public void LoadSeedAdventureConfigDB() => LoadTable<List<SeedAdventureConfigDB>>("SeedAdventureConfig.json", table => steps = table);

    public List<SeedAdventureConfigDB> GetSeedAdventureConfigDBs(int stage) => steps.FindAll(step => step.Stage == stage);

    public SeedAdventureConfigDB? GetSeedAdventureConfigDB(int level, int stage) =>
        steps.Find(step => step.Stage == stage && step.Level == level);

    /// <summary>Returns how many rewards the path has up to a step.</summary>
    public int GetCurStageLv(int level, int stage) =>
        steps.Count(step => step.Stage == stage && step.Level <= level && step.ProId.Length > 0);

    /// <summary>Returns whether a step is at the end of the stage's path.</summary>
    public bool IsFished(int level, int stage) => steps.FindLast(step => step.Stage == stage) is { } last && level >= last.Level;
}
