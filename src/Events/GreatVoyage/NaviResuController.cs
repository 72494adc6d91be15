namespace Tumbletray.Game;

/// <summary>The table of the chests in the great voyage.</summary>
public sealed class NaviResuController : BaseController<NaviResuController>
{
    /// <summary>The rows of the table, one for each chest.</summary>
    List<NaviResuDB> chests = [];

    public void LoadStarUpConfigs() => LoadTable<List<NaviResuDB>>("NaviResu.json", table => chests = table);

    public List<NaviResuDB> GetConfigData() => chests;

    /// <summary>Returns the row of a chest.</summary>
    /// <param name="chestIndex">The chest, from 0.</param>
    public NaviResuDB? GetRewardConfig(int chestIndex) => chests.ElementAtOrDefault(chestIndex);

    /// <summary>Returns the number of anchors that opens all chests.</summary>
    public int GetMaxCollectNum() => chests.LastOrDefault()?.ModelNum ?? 0;
}
