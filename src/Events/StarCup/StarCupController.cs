namespace Tumbletray.Game;

/// <summary>The star cup's rewards, by place from 0.</summary>
public sealed class StarCupController : BaseController<StarCupController>
{
    List<StarCupConfigDB> _starUpConfig = [];

    public void LoadStarUpConfigs() => LoadTable<List<StarCupConfigDB>>("StarCupConfig.json", table => _starUpConfig = table);

    public List<PropsClass>? GetStartUpConfig(int place) => _starUpConfig.ElementAtOrDefault(place)?.PropsClass;

    /// <summary>The last place that wins something.</summary>
    public int GetAwardMax() => _starUpConfig.Count - 1;
}
