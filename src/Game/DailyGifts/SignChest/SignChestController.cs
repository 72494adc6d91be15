namespace Tumbletray.Game;

/// <summary>
/// The table of chests that are opened by winning levels. Names also call them awards; their IDs count from 0. The chests never end: after
/// the last row, three rewards take turns.
/// </summary>
public sealed class SignChestController : BaseController<SignChestController>
{
    const int FirstRepeatedRow = 7, RepeatedRows = 3;

    List<SignChestConfigDB> _signChestConfig = [];

    public void LoadSignConfigs() => LoadTable<List<SignChestConfigDB>>("SignChestConfig.json", table => _signChestConfig = table);

    public List<SignChestConfigDB> GetConfigData() => _signChestConfig;

    public SignChestConfigDB? GetAwardById(int awardId) => _signChestConfig.ElementAtOrDefault(awardId)
        ?? _signChestConfig.ElementAtOrDefault(FirstRepeatedRow + (awardId - _signChestConfig.Count) % RepeatedRows)
        ?? _signChestConfig.LastOrDefault();

    /// <summary>Returns the number of wins that opens a chest.</summary>
    public int OpenLevel(int awardId) => _signChestConfig.ElementAtOrDefault(awardId)?.LvNum
        ?? GetMaxConfigAwardLv() + SignChestModel.maxLvAdd * (awardId - _signChestConfig.Count + 1);

    public int GetMaxConfigAwardLv() => _signChestConfig.LastOrDefault()?.LvNum ?? 0;
}
