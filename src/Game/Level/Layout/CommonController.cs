namespace Tumbletray.Game;

/// <summary>How large things are, beside the size that each has of its own.</summary>
public sealed class CommonController : BaseController<CommonController>
{
    List<CommonConfigDB> _CommonConfigDBs = [];

    public void LoadCommonConfigs() => LoadTable<List<CommonConfigDB>>("CommonConfig.json", table => _CommonConfigDBs = table);

    /// <summary>On the board.</summary>
    public float GetModleSize() => _CommonConfigDBs.FirstOrDefault()?.ModeSize ?? 1;

    /// <summary>In the tray, which is as wide on every screen.</summary>
    public float GetUIModleSize() => _CommonConfigDBs.FirstOrDefault()?.UIModelSize ?? 1;
}
