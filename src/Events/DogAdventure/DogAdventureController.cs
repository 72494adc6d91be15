namespace Tumbletray.Game;

/// <summary>The table with the stones of Puppy's Way Home. "Cat" in its names means the puppy.</summary>
public sealed class DogAdventureController : BaseController<DogAdventureController>
{
    List<CatAdventureConfigDB> _catAdventureConfigDBs = [];

    public void LoadCatAdventureConfigDB() => LoadTable<List<CatAdventureConfigDB>>("CatAdventureConfig.json", table => _catAdventureConfigDBs = table);

    public List<CatAdventureConfigDB> GetCatAdventureConfigDBS() => _catAdventureConfigDBs;

    public CatAdventureConfigDB? GetCatAdventureConfigDBByLevel(int level) => _catAdventureConfigDBs.Find(row => row.Level == level);
}
