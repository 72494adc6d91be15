namespace Tumbletray.Game;

/// <summary>The table with the stones of Puppy's Way Home. "Cat" in its names means the puppy.</summary>
public sealed class DogAdventureController : BaseController<DogAdventureController>
{
    List<CatAdventureConfigDB> stones = [];

    public void LoadCatAdventureConfigDB() => LoadTable<List<CatAdventureConfigDB>>("CatAdventureConfig.json", table => stones = table);

    public List<CatAdventureConfigDB> GetCatAdventureConfigDBS() => stones;

    public CatAdventureConfigDB? GetCatAdventureConfigDBByLevel(int stone) => stones.Find(row => row.Level == stone);
}
