namespace Tumbletray.Game;

/// <summary>The seed's path, a longer one in each stage; its steps are won levels.</summary>
public sealed class SeedAdvController : BaseController<SeedAdvController>
{
    List<SeedAdventureConfigDB> _seedAdventureConfigDBs = [];

    public void LoadSeedAdventureConfigDB() => LoadTable<List<SeedAdventureConfigDB>>("SeedAdventureConfig.json", table => _seedAdventureConfigDBs = table);

    public List<SeedAdventureConfigDB> GetSeedAdventureConfigDBs(int stage) => _seedAdventureConfigDBs.FindAll(step => step.Stage == stage);

    public SeedAdventureConfigDB? GetSeedAdventureConfigDB(int lv, int stage) => _seedAdventureConfigDBs.Find(step => step.Stage == stage && step.Level == lv);

    /// <summary>How many rewards have been reached.</summary>
    public int GetCurStageLv(int lv, int stage) =>
        _seedAdventureConfigDBs.Count(step => step.Stage == stage && step.Level <= lv && step.ProId.Length > 0);

    /// <summary>The end of the stage's path has been reached.</summary>
    public bool IsFished(int lv, int stage) => _seedAdventureConfigDBs.FindLast(step => step.Stage == stage) is { } last && lv >= last.Level;
}
