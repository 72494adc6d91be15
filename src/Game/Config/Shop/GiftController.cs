/*
 * Reads GiftAllConfig.json and shares its rows as one list, which each load replaces as a whole.
 */
namespace Tumbletray.Game;

public sealed class GiftController : BaseController<GiftController>
{
    List<GiftAllConfigDB> _giftAllConfigDBs = [];

    public void LoadGiftAllConfigDBs() => LoadTable<List<GiftAllConfigDB>>("GiftAllConfig.json", table => _giftAllConfigDBs = table);

    public List<GiftAllConfigDB> GiftAllConfigDbs() => _giftAllConfigDBs;
}
