namespace Tumbletray.Game;

/// <summary>The common sizes of objects in levels. Each object has a size factor of its own as well.</summary>
public sealed class CommonController : BaseController<CommonController> // alias ObjectSizes
{
    List<CommonConfigDB> sizes = [];

    public void LoadCommonConfigs() => LoadTable<List<CommonConfigDB>>("CommonConfig.json", table => sizes = table);

    /// <summary>The size on the board.</summary>
    public float GetModleSize() => sizes.FirstOrDefault()?.ModeSize ?? 1;

    /// <summary>The size in the tray, as a fraction of the size on the board.</summary>
    public float GetUIModleSize() => sizes.FirstOrDefault()?.UIModelSize ?? 1;
}
