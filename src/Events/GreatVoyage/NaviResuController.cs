namespace Tumbletray.Game;

/// <summary>The boxes of the great voyage, from 0.</summary>
public sealed class NaviResuController : BaseController<NaviResuController>
{
    List<NaviResuDB> _starUpConfig = [];

    public void LoadStarUpConfigs() => LoadTable<List<NaviResuDB>>("NaviResu.json", table => _starUpConfig = table);

    public List<NaviResuDB> GetConfigData() => _starUpConfig;

    public NaviResuDB? GetRewardConfig(int box) => _starUpConfig.ElementAtOrDefault(box);

    /// <summary>What opens all boxes.</summary>
    public int GetMaxCollectNum() => _starUpConfig.LastOrDefault()?.ModelNum ?? 0;
}
