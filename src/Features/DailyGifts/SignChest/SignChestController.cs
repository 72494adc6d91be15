namespace Tumbletray.Game;

/// <summary>
/// The table of chests that are opened by winning levels. Names also call them awards; their IDs count from 0. The chests never end: after
/// the last row, three rewards take turns.
/// </summary>
public sealed class SignChestController : BaseController<SignChestController>
{
    const int FirstRepeatedRow = 7, RepeatedRows = 3;

    List<SignChestConfigDB> chests = [];

    public void LoadSignConfigs() => LoadTable<List<SignChestConfigDB>>("SignChestConfig.json", table => chests = table);

    public List<SignChestConfigDB> GetConfigData() => chests;

    public SignChestConfigDB? GetAwardById(int id) => chests.ElementAtOrDefault(id)
        ?? chests.ElementAtOrDefault(FirstRepeatedRow + (id - chests.Count) % RepeatedRows)
        ?? chests.LastOrDefault();

    /// <summary>Returns the number of wins that opens a chest.</summary>
    public int OpenLevel(int id) => chests.ElementAtOrDefault(id)?.LvNum
        ?? GetMaxConfigAwardLv() + SignChestModel.maxLvAdd * (id - chests.Count + 1);

    public int GetMaxConfigAwardLv() => chests.LastOrDefault()?.LvNum ?? 0;
}
