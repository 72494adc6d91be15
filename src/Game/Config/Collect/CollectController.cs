/*
 * Keeps the collect event's steps from CollectConfig.json; loading replaces the whole list instead
 * of adding to it.
 */
namespace Tumbletray.Game;

public sealed class CollectController : BaseController<CollectController>
{
    List<CollectConfigDB> _collectConfigDBs = [];

    public void LoadCollectConfigDB() => LoadTable<List<CollectConfigDB>>("CollectConfig.json", table => _collectConfigDBs = table);

    public List<CollectConfigDB> CollectConfigDBs() => _collectConfigDBs;
}
