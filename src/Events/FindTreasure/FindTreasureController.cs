namespace Tumbletray.Game;

public sealed class FindTreasureController : BaseController<FindTreasureController>
{
    List<FindTreasureDB> rewards = [];

    public void LoadFindTreasureConfig() => LoadTable<List<FindTreasureDB>>("FindTreasure.json", table => rewards = table);

    /// <summary>Returns the reward at this index of the table; 0 is the one for the first place.</summary>
    public FindTreasureDB? GetRewardById(int index) => rewards.ElementAtOrDefault(index);
}
