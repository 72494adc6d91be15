/*
 * Keeps the building steps by area number, one table per area; lookups give null until that area's
 * table is loaded.
 */
namespace Tumbletray.Game;

/// <summary>The building steps of each area, in their order.</summary>
public sealed class AreasDetailController : BaseController<AreasDetailController>
{
    const int Areas = 29;

    readonly Dictionary<int, List<Area1DB>> _areasDic = [];

    public void LoadAreasDetailConfigs()
    {
        for (int area = 1; area <= Areas; area++)
        {
            // Callbacks capturing the loop variable would share it, and it is 30 once the loop
            // ends.
            int key = area;
            LoadTable<List<Area1DB>>($"Area{area}.json", table => _areasDic[key] = table);
        }
    }

    public List<Area1DB>? GetAreaDetailByKey(int key) => _areasDic.GetValueOrDefault(key);

    public string? GetAreaDetailAudioByName(int key, string name) => GetAreaDetailByKey(key)?.Find(step => step.Name == name)?.Audio;
}
