namespace Tumbletray.Game;

/// <summary>The table with the star cup's rewards. Index 0 is the first rank.</summary>
public sealed class StarCupController : BaseController<StarCupController>
{
    List<StarCupConfigDB> rewards = [];

    public void LoadStarUpConfigs() => LoadTable<List<StarCupConfigDB>>("StarCupConfig.json", table => rewards = table);

    /// <summary>Returns the rewards for a rank by its index; null if there are none.</summary>
    public List<ItemAmount>? GetStartUpConfig(int index) => rewards.ElementAtOrDefault(index)?.PropsClass;

    /// <summary>Returns the index of the last rank with a reward.</summary>
    public int GetAwardMax() => rewards.Count - 1;
}
