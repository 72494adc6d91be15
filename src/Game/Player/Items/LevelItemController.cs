namespace Tumbletray.Game;

/// <summary>The tables of boosters, and of items that make a booster unlimited for some time.</summary>
public sealed class LevelItemController : BaseController<LevelItemController>
{
    List<LevelItemConfigDB> _levelitems = [];
    List<LevelWuXianItemConfigDB> _leveliWuxXiantems = [];

    public void LoadLevelItemcnfs() => LoadTable<List<LevelItemConfigDB>>("LevelItemConfig.json", table => _levelitems = table);

    public void LoadLevelWuxianItemcnfs() => LoadTable<List<LevelWuXianItemConfigDB>>("LevelWuXianItemConfig.json", table => _leveliWuxXiantems = table);

    public List<LevelItemConfigDB> GetListLevelItemConfigs() => _levelitems;

    public LevelItemConfigDB? GetLevelItemConfigDB(LevelItemType booster) => _levelitems.Find(row => row.ItemType == (int)booster);

    /// <summary>Returns the booster with this <see cref="ItemConfigDB.ID"/>, or null if the item isn't a booster.</summary>
    public LevelItemConfigDB? GetLevelItemConfigDB(int propId) => _levelitems.Find(row => row.ProId == propId);

    /// <param name="id">A <see cref="LevelItemConfigDB.ID"/>, by which other tables refer to boosters.</param>
    public LevelItemConfigDB? GetLevelItemConfigDBByid(int id) => _levelitems.Find(row => row.ID == id);

    public LevelWuXianItemConfigDB? GetLevelWuxianItemConfigDB(int propId) => _leveliWuxXiantems.Find(row => row.ProId == propId);
}
