/*
 * Loads GuideConfig.json into one list and hands out that same list, which is empty before the
 * load.
 */
namespace Tumbletray.Game;

public sealed class GuideController : BaseController<GuideController>
{
    List<GuideConfigDB> _guideConfigDbs = [];

    public void LoadGuideConfig() => LoadTable<List<GuideConfigDB>>("GuideConfig.json", table => _guideConfigDbs = table);

    public List<GuideConfigDB> GetGuideConfigDbs() => _guideConfigDbs;
}
