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

    List<FinshingPercentConfigDB> biteOdds = [];
    List<FishStateConfigDB> fights = [];
    List<FishHandBookConfigDB> catches = [];
    List<FishAreaConfigDB> areas = [];
    List<FishShopConfigDB> exchangeOffers = [];
    List<FishTaskConfigDB> tasks = [];
    List<FishUnlockConfigDB> unlocks = [];
    List<FishRankConfigDB> rankRewards = [];

    /// <summary>The goals of the tasks in use, by task type.</summary>
    Dictionary<int, List<FishTaskConfigDB>> ConfigDic = [];

    public void LoadFishConfigDB()
    {
        LoadTable<List<FinshingPercentConfigDB>>("FinshingPercentConfig.json", table => biteOdds = table);
        LoadTable<List<FishStateConfigDB>>("FishStateConfig.json", table => fights = table);
        LoadTable<List<FishHandBookConfigDB>>("FishHandBookConfig.json", table => catches = table);
        LoadTable<List<FishAreaConfigDB>>("FishAreaConfig.json", table => areas = table);
        LoadTable<List<FishShopConfigDB>>("FishShopConfig.json", table => exchangeOffers = table);
        LoadTable<List<FishTaskConfigDB>>("FishTaskConfig.json", table =>
        {
            tasks = table;
            ConfigDic = table.GoalsByTaskType();
        });
        LoadTable<List<FishUnlockConfigDB>>("FishUnlockConfig.json", table => unlocks = table);
        LoadTable<List<FishRankConfigDB>>("FishRankConfig.json", table => rankRewards = table);
    }

    // A cast

    /// <summary>Returns a random level for the fish that bites. Better throws attract higher levels.</summary>
    /// <param name="StartType">The quality of the throw, from 1 to 3.</param>
    /// <param name="AreaData">The area, from 1 to 4.</param>
    public int GetFishType(int StartType, int AreaData)
    {
        const int lowestLevel = 1;
        var odds = biteOdds.Find(row => row.Area == AreaData && row.Strength == StartType);
        if (odds is null) return lowestLevel;
        int index = Lookups.PickRandomIndex(odds.Weight);
        return index < 0 ? lowestLevel : odds.FishLevel[index];
    }

    /// <summary>Returns how a fish of this level fights.</summary>
    public FishStateConfigDB? GetFishStateConfig(int FishType, int AreaData, int RodType) =>
        fights.Find(row => row.Area == AreaData && row.FishingRod == ItemIdOfRod(RodType) && row.FishLevel == FishType);

    /// <summary>
    /// Returns a random fish of this level. If <paramref name="isFailed"/> is true, returns what a failed catch brings up instead.
    /// </summary>
    public FishHandBookConfigDB? GetFishConfig(int FishType, int AreaData, bool isFailed) => isFailed
        ? catches.Find(fish => fish.IsUse == 0 && fish.Area == AreaData)
        : catches.FindAll(fish => fish.IsUse == 1 && fish.Area == AreaData && fish.ItemLevel == FishType).PickRandom();

    // The handbook

    public FishHandBookConfigDB? GetFishById(int IDNum) => catches.Find(fish => fish.ID == IDNum);

    /// <summary>All fish of the handbook, by area.</summary>
    public Dictionary<int, List<FishHandBookConfigDB>> GetFishAllConfig() =>
        catches.Where(fish => fish.IsUse == 1).GroupBy(fish => fish.Area).ToDictionary(area => area.Key, area => area.ToList());

    public List<FishAreaConfigDB> GetAreaList() => areas;

    public FishAreaConfigDB? GetAreaConfigByID(int IDNum) => areas.Find(area => area.ID == IDNum);

    // Rods and areas, unlocked by the total weight

    /// <summary>
    /// Returns the next rod or area to unlock after the row with this id. Skips rods that aren't better than the player's.
    /// </summary>
    public FishUnlockConfigDB? GetNextUnLockConfig(int IDNum, int rodNum) => unlocks.Find(unlock =>
        unlock.UnlockKG > 0 && unlock.ID > IDNum && (unlock.UnlockType != RodUnlock || unlock.UnlockID > ItemIdOfRod(rodNum)));

    /// <summary>Returns the rod or area with this row id, or null if no weight unlocks it.</summary>
    public FishUnlockConfigDB? GetConfigByConfig(int IDNum) => unlocks.Find(unlock => unlock.ID == IDNum && unlock.UnlockKG > 0);

    /// <summary>Returns the row with a rod's name, by the rod's item id.</summary>
    public FishUnlockConfigDB? GetMaxRodConfig(int UnlockID) => unlocks.Find(unlock => unlock.UnlockID == UnlockID);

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

    public FishTaskConfigDB? GetTaskById(int IdNum) => tasks.Find(task => task.ID == IdNum);

    // Exchange and ranking

    public List<FishShopConfigDB> GetChangeShopConfig() => exchangeOffers;

    public FishShopConfigDB? GetChangeShopConfigById(int IDNum) => exchangeOffers.Find(offer => offer.ID == IDNum);

    public List<FishRankConfigDB> GetRankAwardList() => rankRewards;

    public FishRankConfigDB? GetSelfRankConfig(int rankNum) => rankRewards.ForRank(rankNum);
}
