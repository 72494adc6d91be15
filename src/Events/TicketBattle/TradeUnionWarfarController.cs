namespace Tumbletray.Game;

/// <summary>The rewards of the ticket battle by place: "In" for members within their team, "Out" for teams.</summary>
public sealed class TradeUnionWarfarController : BaseController<TradeUnionWarfarController>
{
    List<TradeUnionWarfarInConfigDB> _tradeUnionWarfarInConfigDBs = [];
    List<TradeUnionWarfarOutConfigDB> _tradeUnionWarfarOutConfigDB = [];

    public void LoadTradeUnionWarfarInConfigDB() =>
        LoadTable<List<TradeUnionWarfarInConfigDB>>("TradeUnionWarfarInConfig.json", table => _tradeUnionWarfarInConfigDBs = table);

    public void LoadTradeUnionWarfarOutConfigDB() =>
        LoadTable<List<TradeUnionWarfarOutConfigDB>>("TradeUnionWarfarOutConfig.json", table => _tradeUnionWarfarOutConfigDB = table);

    public List<TradeUnionWarfarInConfigDB> GetTradeUnionWarfarInConfigDBs() => _tradeUnionWarfarInConfigDBs;

    public TradeUnionWarfarInConfigDB? GetTradeUnionWarfarInConfigDB(int rank) => _tradeUnionWarfarInConfigDBs.Find(row => row.Rank == rank);

    public List<TradeUnionWarfarOutConfigDB> GetTradeUnionWarfarOutConfigDBs() => _tradeUnionWarfarOutConfigDB;

    public TradeUnionWarfarOutConfigDB? GetTradeUnionWarfarOutConfigDB(int rank) => _tradeUnionWarfarOutConfigDB.Find(row => row.Rank == rank);
}
