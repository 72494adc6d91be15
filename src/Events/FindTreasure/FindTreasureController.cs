namespace Tumbletray.Game;

public sealed class FindTreasureController : BaseController<FindTreasureController>
{
    List<FindTreasureDB> _findTreasureDB = [];

    public void LoadFindTreasureConfig() => LoadTable<List<FindTreasureDB>>("FindTreasure.json", table => _findTreasureDB = table);

    /// <summary>Returns the row at this index of the table.</summary>
    public FindTreasureDB? GetRewardById(int IdNum) => _findTreasureDB.ElementAtOrDefault(IdNum);
}
