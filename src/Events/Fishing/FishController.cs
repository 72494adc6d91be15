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
    List<FishTaskConfigDB> taskGoals = [];
    List<FishUnlockConfigDB> unlocks = [];
    List<FishRankConfigDB> rankRewards = [];

    /// <summary>The goals of the tasks in use, by task type.</summary>
    Dictionary<int, List<FishTaskConfigDB>> goalsByType = [];

    public void LoadFishConfigDB()
    {
        LoadTable<List<FinshingPercentConfigDB>>("FinshingPercentConfig.json", table => biteOdds = table);
        LoadTable<List<FishStateConfigDB>>("FishStateConfig.json", table => fights = table);
        LoadTable<List<FishHandBookConfigDB>>("FishHandBookConfig.json", table => catches = table);
        LoadTable<List<FishAreaConfigDB>>("FishAreaConfig.json", table => areas = table);
        LoadTable<List<FishShopConfigDB>>("FishShopConfig.json", table => exchangeOffers = table);
        LoadTable<List<FishTaskConfigDB>>("FishTaskConfig.json", table =>
        {
            taskGoals = table;
            goalsByType = table.GoalsByTaskType();
        });
        LoadTable<List<FishUnlockConfigDB>>("FishUnlockConfig.json", table => unlocks = table);
        LoadTable<List<FishRankConfigDB>>("FishRankConfig.json", table => rankRewards = table);
    }

    // A cast

    /// <summary>Returns a random level for the fish that bites. Better throws attract higher levels.</summary>
    /// <param name="quality">The quality of the throw, from 1 to 3.</param>
    /// <param name="area">The area, from 1 to 4.</param>
    public int GetFishType(int quality, int area)
    {
        const int lowestLevel = 1;
        var odds = biteOdds.Find(row => row.Area == area && row.Strength == quality);
        if (odds is null) return lowestLevel;
        int index = Lookups.PickRandomIndex(odds.Weight);
        return index < 0 ? lowestLevel : odds.FishLevel[index];
    }

    /// <summary>Returns how a fish of this level fights.</summary>
    public FishStateConfigDB? GetFishStateConfig(int level, int area, int rod) =>
        fights.Find(row => row.Area == area && row.FishingRod == ItemIdOfRod(rod) && row.FishLevel == level);

    /// <summary>
    /// Returns a random fish of this level. If <paramref name="isFailed"/> is true, returns what a failed catch brings up instead.
    /// </summary>
    public FishHandBookConfigDB? GetFishConfig(int level, int area, bool isFailed) => isFailed
        ? catches.Find(fish => fish.IsUse == 0 && fish.Area == area)
        : catches.FindAll(fish => fish.IsUse == 1 && fish.Area == area && fish.ItemLevel == level).PickRandom();

    // The handbook

    public FishHandBookConfigDB? GetFishById(int id) => catches.Find(fish => fish.ID == id);

    /// <summary>All fish of the handbook, by area.</summary>
    public Dictionary<int, List<FishHandBookConfigDB>> GetFishAllConfig() =>
        catches.Where(fish => fish.IsUse == 1).GroupBy(fish => fish.Area).ToDictionary(area => area.Key, area => area.ToList());

    public List<FishAreaConfigDB> GetAreaList() => areas;

    public FishAreaConfigDB? GetAreaConfigByID(int id) => areas.Find(area => area.ID == id);

    // Rods and areas, unlocked by the total weight

    /// <summary>
    /// Returns the next rod or area to unlock after the row with this id. Skips rods that aren't better than the player's.
    /// </summary>
    public FishUnlockConfigDB? GetNextUnLockConfig(int id, int rod) => unlocks.Find(unlock =>
        unlock.UnlockKG > 0 && unlock.ID > id && (unlock.UnlockType != RodUnlock || unlock.UnlockID > ItemIdOfRod(rod)));

    /// <summary>Returns the rod or area with this row id, or null if no weight unlocks it.</summary>
    public FishUnlockConfigDB? GetConfigByConfig(int id) => unlocks.Find(unlock => unlock.ID == id && unlock.UnlockKG > 0);

    /// <summary>Returns the row with a rod's name, by the rod's item id.</summary>
    public FishUnlockConfigDB? GetMaxRodConfig(int itemId) => unlocks.Find(unlock => unlock.UnlockID == itemId);

    /// <summary>Returns the item id of a rod. Without a valid type, this is the first rod.</summary>
    internal static int ItemIdOfRod(int type) => type is 1 or 2 or 3 ? FirstRodItem + type - 1 : FirstRodItem;

    // Tasks

    /// <summary>The goals of the tasks in use by task type, the lowest one first.</summary>
    public Dictionary<int, List<FishTaskConfigDB>> GetTaskConfig() => goalsByType;

    public List<FishTaskConfigDB>? GetTaskConfigByType(int taskType) => goalsByType.GetValueOrDefault(taskType);

    /// <summary>
    /// Returns the next goal of a task type, or the last one if all are reached. <paramref name="lastGoal"/> is the goal that was rewarded
    /// last.
    /// </summary>
    public FishTaskConfigDB? GetTaskByTypeAndCollectNum(int taskType, int lastGoal) => GetTaskConfigByType(taskType)?.NextGoal(lastGoal);

    public FishTaskConfigDB? GetTaskById(int id) => taskGoals.Find(goal => goal.ID == id);

    // Exchange and ranking

    public List<FishShopConfigDB> GetChangeShopConfig() => exchangeOffers;

    public FishShopConfigDB? GetChangeShopConfigById(int id) => exchangeOffers.Find(offer => offer.ID == id);

    public List<FishRankConfigDB> GetRankAwardList() => rankRewards;

    public FishRankConfigDB? GetSelfRankConfig(int rank) => rankRewards.ForRank(rank);
}
