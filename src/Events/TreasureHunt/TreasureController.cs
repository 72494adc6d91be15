/*
 * Loads the prize table and looks up prizes by place; until the load replaces the empty list, no
 * place has any.
 */
namespace Tumbletray.Game;

/// <summary>The rewards of the treasure hunt, by place.</summary>
public sealed class TreasureController : BaseController<TreasureController>
{
    List<TreasureHuntConfigDB> rewards = [];

    public void LoadTreasureHuntConfigDB() => LoadTable<List<TreasureHuntConfigDB>>("TreasureHuntConfig.json", table => rewards = table);

    public TreasureHuntConfigDB? GetAwardByRankId(int rankId) => rewards.Find(row => row.Key == rankId);

    /// <summary>
    /// A place without a row gives an empty list, not null.
    /// </summary>
    public List<ItemAmount> GetRankAward(int place) =>
        GetAwardByRankId(place) is { } row ? ItemAmount.Pair(row.RewardsList, row.RewardsCount) : [];
}
