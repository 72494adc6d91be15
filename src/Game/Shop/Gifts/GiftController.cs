/*
 * Holds the rows that GiftModel works from: its InitData makes a record for each offer row, so the
 * offers must be loaded before it runs.
 */
namespace Tumbletray.Game;

/// <summary>The tables of gift packs and of the timed offers that sell them.</summary>
public sealed class GiftController : BaseController<GiftController>
{
    List<GiftConfigDB> _giftConfigDBs = [];
    List<GiftAllConfigDB> _giftAllConfigDBs = [];

    public void LoadGiftConfigDB() => LoadTable<List<GiftConfigDB>>("GiftConfig.json", table => _giftConfigDBs = table);

    public void LoadGiftAllConfigDBs() => LoadTable<List<GiftAllConfigDB>>("GiftAllConfig.json", table => _giftAllConfigDBs = table);

    public List<GiftConfigDB> GiftConfigDbs() => _giftConfigDBs;

    /// <summary>
    /// Null for an unknown ID; GiftModel.IslandPacks drops such packs, which shortens the island.
    /// </summary>
    public GiftConfigDB? GetGiftConfig(string giftId) => _giftConfigDBs.Find(pack => pack.ID == giftId);

    public List<GiftAllConfigDB> GiftAllConfigDbs() => _giftAllConfigDBs;

    public GiftAllConfigDB? GetGiftAllConfigDBg(string id) => _giftAllConfigDBs.Find(offer => offer.ID == id);

    /// <summary>
    /// If rows share a kind, the first in the table wins.
    /// </summary>
    public GiftAllConfigDB? GetGiftAllConfigDBg(GiftType giftType) => _giftAllConfigDBs.Find(offer => offer.GiftType == (int)giftType);
}
