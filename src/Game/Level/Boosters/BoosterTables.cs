namespace Tumbletray.Game;

/// <summary>The tables of boosters, and of items that make a booster unlimited for some time.</summary>
public sealed class LevelItemController : BaseController<LevelItemController> // alias BoosterTables
{
    List<LevelItemConfigDB> boosters = [];
    List<LevelWuXianItemConfigDB> unlimitedBoosters = [];

    public void LoadLevelItemcnfs() => LoadTable<List<LevelItemConfigDB>>("LevelItemConfig.json", table => boosters = table);

    public void LoadLevelWuxianItemcnfs() => LoadTable<List<LevelWuXianItemConfigDB>>("LevelWuXianItemConfig.json", table => unlimitedBoosters = table);

    public List<LevelItemConfigDB> GetListLevelItemConfigs() => boosters;

    public LevelItemConfigDB? GetLevelItemConfigDB(BoosterType booster) => boosters.Find(row => row.ItemType == (int)booster);

    /// <summary>Returns the booster with this <see cref="ItemConfigDB.ID"/>, or null if the item isn't a booster.</summary>
    public LevelItemConfigDB? GetLevelItemConfigDB(int itemId) => boosters.Find(row => row.ProId == itemId);

    /// <param name="id">A <see cref="LevelItemConfigDB.ID"/>, by which other tables refer to boosters.</param>
    public LevelItemConfigDB? GetLevelItemConfigDBByid(int id) => boosters.Find(row => row.ID == id);

    public LevelWuXianItemConfigDB? GetLevelWuxianItemConfigDB(int itemId) => unlimitedBoosters.Find(row => row.ProId == itemId);
}
