/*
 * Keeps two JSON tables in memory and searches them from the top. Until a load's callback replaces
 * a list, it is empty and lookups in it return null.
 */
namespace Tumbletray.Game;

/// <summary>The tables of gift packs and of the timed offers that sell them.</summary>
public sealed class GiftController : BaseController<GiftController>
{
    List<GiftConfigDB> packs = [];
    List<GiftAllConfigDB> offers = [];

    public void LoadGiftConfigDB() => LoadTable<List<GiftConfigDB>>("GiftConfig.json", table => packs = table);

    public void LoadGiftAllConfigDBs() => LoadTable<List<GiftAllConfigDB>>("GiftAllConfig.json", table => offers = table);

    /// <summary>
    /// Returns the list itself, not a copy, so changes to it affect lookups.
    /// </summary>
    public List<GiftConfigDB> GiftConfigDbs() => packs;

    public GiftConfigDB? GetGiftConfig(string giftId) => packs.Find(pack => pack.ID == giftId);

    public List<GiftAllConfigDB> GiftAllConfigDbs() => offers;

    public GiftAllConfigDB? GetGiftAllConfigDBg(string id) => offers.Find(offer => offer.ID == id);

    /// <summary>
    /// If offers share a type, the first in the table wins.
    /// </summary>
    public GiftAllConfigDB? GetGiftAllConfigDBg(GiftType giftType) => offers.Find(offer => offer.GiftType == (int)giftType);
}
