namespace Tumbletray.Game;

/// <summary>
/// The tables of the fishing event: which fish bite, how they fight and what they weigh, as well as tasks, exchange and ranking. The type
/// of a fish is its level: 1 rare, 2 epic, 3 legendary. The type of a rod is its number, from 1 to 3.
/// </summary>
public sealed class FishController : BaseController<FishController>
{
    /// <summary>The item id of the first rod. The others follow.</summary>
    internal const int FirstRodItem = 101;

    /// <summary>The value of <see cref="FishUnlockConfigDB.UnlockType"/> for rods.</summary>
    internal const int RodUnlock = 2;

    List<FinshingPercentConfigDB> _finshingPercentConfigDB = [];
    List<FishStateConfigDB> _fishStateConfigDB = [];
    List<FishHandBookConfigDB> _fishHandBookConfigDB = [];
    List<FishAreaConfigDB> _fishAreaConfigDB = [];
    List<FishShopConfigDB> _fishShopConfigDB = [];
    List<FishTaskConfigDB> _fishTaskConfigDB = [];
    List<FishUnlockConfigDB> _fishUnlockConfigDB = [];
    List<FishRankConfigDB> _fishRankConfigDB = [];

    /// <summary>The goals of the tasks in use, by task type.</summary>
    Dictionary<int, List<FishTaskConfigDB>> ConfigDic = [];

    public void LoadFishConfigDB()
    {
        LoadTable<List<FinshingPercentConfigDB>>("FinshingPercentConfig.json", table => _finshingPercentConfigDB = table);
        LoadTable<List<FishStateConfigDB>>("FishStateConfig.json", table => _fishStateConfigDB = table);
        LoadTable<List<FishHandBookConfigDB>>("FishHandBookConfig.json", table => _fishHandBookConfigDB = table);
        LoadTable<List<FishAreaConfigDB>>("FishAreaConfig.json", table => _fishAreaConfigDB = table);
        LoadTable<List<FishShopConfigDB>>("FishShopConfig.json", table => _fishShopConfigDB = table);
        LoadTable<List<FishTaskConfigDB>>("FishTaskConfig.json", table =>
        {
            _fishTaskConfigDB = table;
            ConfigDic = table.GoalsByTaskType();
        });
        LoadTable<List<FishUnlockConfigDB>>("FishUnlockConfig.json", table => _fishUnlockConfigDB = table);
        LoadTable<List<FishRankConfigDB>>("FishRankConfig.json", table => _fishRankConfigDB = table);
    }

    // A cast

    /// <summary>Returns a random level for the fish that bites. Better throws attract higher levels.</summary>
    /// <param name="StartType">The quality of the throw, from 1 to 3.</param>
    /// <param name="AreaData">The area, from 1 to 4.</param>
    public int GetFishType(int StartType, int AreaData)
    {
        const int lowestLevel = 1;
        var odds = _finshingPercentConfigDB.Find(row => row.Area == AreaData && row.Strength == StartType);
        if (odds is null) return lowestLevel;
        int index = Lookups.PickRandomIndex(odds.Weight);
        return index < 0 ? lowestLevel : odds.FishLevel[index];
    }

    /// <summary>Returns how a fish of this level fights.</summary>
    public FishStateConfigDB? GetFishStateConfig(int FishType, int AreaData, int RodType) =>
        _fishStateConfigDB.Find(row => row.Area == AreaData && row.FishingRod == ItemIdOfRod(RodType) && row.FishLevel == FishType);

    /// <summary>
    /// Returns a random fish of this level. If <paramref name="isFailed"/> is true, returns what a failed catch brings up instead.
    /// </summary>
    public FishHandBookConfigDB? GetFishConfig(int FishType, int AreaData, bool isFailed) => isFailed
        ? _fishHandBookConfigDB.Find(fish => fish.IsUse == 0 && fish.Area == AreaData)
        : _fishHandBookConfigDB.FindAll(fish => fish.IsUse == 1 && fish.Area == AreaData && fish.ItemLevel == FishType).PickRandom();

    // The handbook

    public FishHandBookConfigDB? GetFishById(int IDNum) => _fishHandBookConfigDB.Find(fish => fish.ID == IDNum);

    /// <summary>All fish of the handbook, by area.</summary>
    public Dictionary<int, List<FishHandBookConfigDB>> GetFishAllConfig() =>
        _fishHandBookConfigDB.Where(fish => fish.IsUse == 1).GroupBy(fish => fish.Area).ToDictionary(area => area.Key, area => area.ToList());

    public List<FishAreaConfigDB> GetAreaList() => _fishAreaConfigDB;

    public FishAreaConfigDB? GetAreaConfigByID(int IDNum) => _fishAreaConfigDB.Find(area => area.ID == IDNum);

    // Rods and areas, unlocked by the total weight

    /// <summary>
    /// Returns the next rod or area to unlock after the row with this id. Skips rods that aren't better than the player's.
    /// </summary>
    public FishUnlockConfigDB? GetNextUnLockConfig(int IDNum, int rodNum) => _fishUnlockConfigDB.Find(unlock =>
        unlock.UnlockKG > 0 && unlock.ID > IDNum && (unlock.UnlockType != RodUnlock || unlock.UnlockID > ItemIdOfRod(rodNum)));

    /// <summary>Returns the rod or area with this row id, or null if no weight unlocks it.</summary>
    public FishUnlockConfigDB? GetConfigByConfig(int IDNum) => _fishUnlockConfigDB.Find(unlock => unlock.ID == IDNum && unlock.UnlockKG > 0);

    /// <summary>Returns the row with a rod's name, by the rod's item id.</summary>
    public FishUnlockConfigDB? GetMaxRodConfig(int UnlockID) => _fishUnlockConfigDB.Find(unlock => unlock.UnlockID == UnlockID);

    /// <summary>Returns the item id of a rod. Without a valid type, this is the first rod.</summary>
    internal static int ItemIdOfRod(int type) => type is 1 or 2 or 3 ? FirstRodItem + type - 1 : FirstRodItem;

    // Tasks

    /// <summary>The goals of the tasks in use by task type, the lowest one first.</summary>
    public Dictionary<int, List<FishTaskConfigDB>> GetTaskConfig() => ConfigDic;

    public List<FishTaskConfigDB>? GetTaskConfigByType(int typeNum) => ConfigDic.GetValueOrDefault(typeNum);

    /// <summary>
    /// Returns the next task of this type, or the last one if all are done. <paramref name="CollectNum"/> is the goal that was rewarded
    /// last.
    /// </summary>
    public FishTaskConfigDB? GetTaskByTypeAndCollectNum(int typeNum, int CollectNum) => GetTaskConfigByType(typeNum)?.NextGoal(CollectNum);

    public FishTaskConfigDB? GetTaskById(int IdNum) => _fishTaskConfigDB.Find(task => task.ID == IdNum);

    // Exchange and ranking

    public List<FishShopConfigDB> GetChangeShopConfig() => _fishShopConfigDB;

    public FishShopConfigDB? GetChangeShopConfigById(int IDNum) => _fishShopConfigDB.Find(offer => offer.ID == IDNum);

    public List<FishRankConfigDB> GetRankAwardList() => _fishRankConfigDB;

    public FishRankConfigDB? GetSelfRankConfig(int rankNum) => _fishRankConfigDB.ForRank(rankNum);
}
