namespace Tumbletray.Game;

public sealed class FindTreasureController : BaseController<FindTreasureController>
{
    List<FindTreasureDB> _findTreasureDB = [];

    public void LoadFindTreasureConfig() => LoadTable<List<FindTreasureDB>>("FindTreasure.json", table => _findTreasureDB = table);

    /// <summary>The reward at a place of the table, from 0.</summary>
    public FindTreasureDB? GetRewardById(int IdNum) => _findTreasureDB.ElementAtOrDefault(IdNum);
}
