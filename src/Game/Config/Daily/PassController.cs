/*
 * Serves the keys needed per season pass level, an empty list until PassKeyNum.json is loaded.
 */
namespace Tumbletray.Game;

public sealed class PassController : BaseController<PassController>
{
    List<PassKeyNumDB> _passKeys = [];

    public void LoadPassKeyNumDB() => LoadTable<List<PassKeyNumDB>>("PassKeyNum.json", table => _passKeys = table);

    public List<PassKeyNumDB> GetPassKeyNumDBs() => _passKeys;
}
