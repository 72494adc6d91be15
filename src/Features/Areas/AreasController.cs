namespace Tumbletray.Game;

/// <summary>The table of the older areas. It is only loaded on request, because only testers can reach them.</summary>
public sealed class AreasController : BaseController<AreasController>
{
    List<AreasConfigDB> areas = [];

    /// <param name="onLoaded">Called when the table is loaded or has failed.</param>
    public void LoadAreasConfigs(Action? onLoaded = null) => LoadTable("AreasConfig.json", ReadTable<List<AreasConfigDB>>, table => areas = table, onLoaded);

    public AreasConfigDB? GetAreasConfigDB(int Key)
    {
        var area = areas.Find(row => row.Key == Key);
        // The log says that the table has no such area.
        if (area is null) DebugLog.LogClolor("=================>AreasConfigDB获取配置表失败", LogColor.red);
        return area;
    }

    public List<AreasConfigDB> GetAllAreasInfo() => areas;
}

/// <summary>The steps of the areas, with one file for each area.</summary>
public sealed class AreasDetailController : BaseController<AreasDetailController>
{
    readonly Dictionary<int, List<Area1DB>> stepsOfAreas = [];

    /// <summary>Loads the steps of all areas that <see cref="AreasController"/> has.</summary>
    /// <param name="onLoaded">Called when all files are loaded or have failed.</param>
    public void LoadAreasDetailConfigs(Action? onLoaded = null)
    {
        var areas = AreasController.Instance.GetAllAreasInfo();
        var onAreaRead = AsyncQueue.CreateCallCounter(calls: areas.Count, onLastCall: onLoaded);
        foreach (int area in areas.Select(static area => area.Key))
            LoadTable($"Area{area}.json", ReadTable<List<Area1DB>>, steps => stepsOfAreas[area] = steps, onAreaRead);
    }

    /// <summary>Returns the steps of an area in building order; null for an unknown area.</summary>
    public List<Area1DB>? GetAreaDetailByKey(int key) => stepsOfAreas.GetValueOrDefault(key);

    public string? GetAreaDetailAudioByName(int key, string name) => GetAreaDetailByKey(key)?.Find(step => step.Name == name)?.Audio;
}
