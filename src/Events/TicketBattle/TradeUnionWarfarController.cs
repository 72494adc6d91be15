/*
 * Holds two reward tables, each empty until the callback of its load method replaces the whole
 * list, and looks up their rows by place.
 */
namespace Tumbletray.Game;

/// <summary>The rewards of the ticket battle by place: "In" for members within their team, "Out" for teams.</summary>
public sealed class TradeUnionWarfarController : BaseController<TradeUnionWarfarController>
{
    List<TradeUnionWarfarInConfigDB> memberRewards = [];
    List<TradeUnionWarfarOutConfigDB> teamRewards = [];

    public void LoadTradeUnionWarfarInConfigDB() =>
        LoadTable<List<TradeUnionWarfarInConfigDB>>("TradeUnionWarfarInConfig.json", table => memberRewards = table);

    public void LoadTradeUnionWarfarOutConfigDB() =>
        LoadTable<List<TradeUnionWarfarOutConfigDB>>("TradeUnionWarfarOutConfig.json", table => teamRewards = table);

    /// <summary>
    /// Hands out the list itself, not a copy, so a caller's changes would reach the lookup by place
    /// too.
    /// </summary>
    public List<TradeUnionWarfarInConfigDB> GetTradeUnionWarfarInConfigDBs() => memberRewards;

    /// <summary>
    /// Matches the row's Rank, not its position in the list; the first match wins, and a place
    /// without a row gives null.
    /// </summary>
    public TradeUnionWarfarInConfigDB? GetTradeUnionWarfarInConfigDB(int rank) => memberRewards.Find(row => row.Rank == rank);

    public List<TradeUnionWarfarOutConfigDB> GetTradeUnionWarfarOutConfigDBs() => teamRewards;

    public TradeUnionWarfarOutConfigDB? GetTradeUnionWarfarOutConfigDB(int rank) => teamRewards.Find(row => row.Rank == rank);
}
