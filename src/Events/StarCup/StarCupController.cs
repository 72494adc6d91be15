namespace Tumbletray.Game;

/// <summary>The table with the star cup's rewards, by place from 0.</summary>
public sealed class StarCupController : BaseController<StarCupController>
{
    List<StarCupConfigDB> _starUpConfig = [];

    public void LoadStarUpConfigs() => LoadTable<List<StarCupConfigDB>>("StarCupConfig.json", table => _starUpConfig = table);

    public List<PropsClass>? GetStartUpConfig(int index) => _starUpConfig.ElementAtOrDefault(index)?.PropsClass;

    /// <summary>Returns the last place with a reward, from 0.</summary>
    public int GetAwardMax() => _starUpConfig.Count - 1;
}
