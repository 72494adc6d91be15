namespace Tumbletray.Game;

/// <summary>
/// The areas that were decorated before there were homes. Start-up loads neither these tables nor those of
/// <see cref="AreasDetailController"/>, so who still asks for an area must expect that there is none.
/// </summary>
public sealed class AreasController : BaseController<AreasController>
{
    List<AreasConfigDB> _areas = [];

    public void LoadAreasConfigs() => LoadTable<List<AreasConfigDB>>("AreasConfig.json", table => _areas = table);

    public AreasConfigDB? GetAreasConfigDB(int Key)
    {
        var found = _areas.Find(area => area.Key == Key);
        if (found is null) DebugLog.LogEorr("=================>AreasConfigDB获取配置表失败");
        return found;
    }

    public List<AreasConfigDB> GetAllAreasInfo() => _areas;
}
