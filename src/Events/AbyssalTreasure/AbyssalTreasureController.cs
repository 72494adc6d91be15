namespace Tumbletray.Game;

/// <summary>
/// The tables of the abyssal treasure: dives in silver (type 1) and in gold (type 2), treasures, tasks, exchange and ranking.
/// </summary>
public sealed class AbyssalTreasureController : BaseController<AbyssalTreasureController>
{
    List<AbyssalTreasureConfigDB> silverLevels = [], goldenLevels = [];
    List<AbyssalTreasureRewardsConfigDB> rewardPools = [];
    List<AbyssalTreasureResurgenceConfigDB> revivalCosts = [];
    List<AbyssalTreasureCoefficientDB> riskRules = [];
    List<AbyssalTreasureNewItemConfigDB> treasures = [];
    List<AbyssalTreasureNewAreaConfigDB> albumSets = [];
    List<AbyssalTreasureNewTaskConfigDB> taskGoals = [];
    List<AbyssalTreasureNewShopConfigDB> exchangeOffers = [];
    List<AbyssalTreasureRankConfigDB> rankRewards = [];

    /// <summary>The goals of the tasks in use, by task type.</summary>
    Dictionary<int, List<AbyssalTreasureNewTaskConfigDB>> goalsByType = [];

    public void LoadabyssalTreasures()
    {
        LoadTable<List<AbyssalTreasureConfigDB>>("AbyssalTreasureConfig_1.json", table => silverLevels = table);
        LoadTable<List<AbyssalTreasureConfigDB>>("AbyssalTreasureConfig_2.json", table => goldenLevels = table);
        LoadTable<List<AbyssalTreasureRewardsConfigDB>>("AbyssalTreasureRewardsConfig.json", table => rewardPools = table);
        LoadTable<List<AbyssalTreasureResurgenceConfigDB>>("AbyssalTreasureResurgenceConfig.json", table => revivalCosts = table);
        LoadTable<List<AbyssalTreasureCoefficientDB>>("AbyssalTreasureCoefficient.json", table => riskRules = table);
        LoadTable<List<AbyssalTreasureNewItemConfigDB>>("AbyssalTreasureNewItemConfig.json", table => treasures = table);
        LoadTable<List<AbyssalTreasureNewAreaConfigDB>>("AbyssalTreasureNewAreaConfig.json", table => albumSets = table);
        LoadTable<List<AbyssalTreasureNewTaskConfigDB>>("AbyssalTreasureNewTaskConfig.json", table =>
        {
            taskGoals = table;
            goalsByType = table.GoalsByTaskType();
        });
        LoadTable<List<AbyssalTreasureNewShopConfigDB>>("AbyssalTreasureNewShopConfig.json", table => exchangeOffers = table);
        LoadTable<List<AbyssalTreasureRankConfigDB>>("AbyssalTreasureRankConfig.json", table => rankRewards = table);
    }

    // Dives

    /// <summary>Returns the levels of silver or golden dives.</summary>
    public List<AbyssalTreasureConfigDB> GetAbyssalTreasureConfigDB(int type) => type == DiveModel.Gold ? goldenLevels : silverLevels;

    public AbyssalTreasureConfigDB? GetAbyssalTreasureConfigDBBylevel(int type, int level) =>
        GetAbyssalTreasureConfigDB(type).Find(row => row.Level == level);

    public AbyssalTreasureRewardsConfigDB? GetAbyssalTreasureRewardsConfigDB(int rewardId) =>
        rewardPools.Find(pool => pool.RewardId == rewardId);

    /// <summary>Returns the price in coins for going on after the octopus was met this often on a dive, or null if the table has none.</summary>
    public int? GetAbyssalTreasureResurgencesCost(int type, int meetings)
    {
        var costs = revivalCosts.Find(row => row.LevelTypeId == type);
        return meetings switch
        {
            <= 1 => costs?.Cost1,
            2 => costs?.Cost2,
            3 => costs?.Cost3,
            4 => costs?.Cost4,
            _ => costs?.Cost5,
        };
    }

    /// <summary>Returns the extra risk for a dive that has won more than its quota, or null if there is none.</summary>
    /// <param name="value">The value that the dive has won, from which the coins paid to the octopus are subtracted.</param>
    public AbyssalTreasureCoefficientDB? GetCoefficient(int value, int paidCoins, int quota)
    {
        // The log says in Chinese: "(value won - coins paid) >= quota * N" and "the probability of the octopus rises by M".
        var riskRule = riskRules.Find(row => row.QuotaCoefficient * quota <= value - paidCoins);
        DebugLog.LogClolor(
            $"(累积的奖励价值:{value}-复活消耗:{paidCoins})>=奖励额度：{quota}*N:{riskRule?.QuotaCoefficient}", LogColor.white);
        DebugLog.LogClolor($"增加章鱼的概率M为：{riskRule?.FailCoefficient}", LogColor.white);
        return riskRule;
    }

    // Treasures and album sets

    /// <summary>Returns a treasure, or null if the item isn't one.</summary>
    public AbyssalTreasureNewItemConfigDB? GetConfigItemDB(int itemId) => treasures.Find(treasure => treasure.ID == itemId);

    /// <summary>Returns the treasures of an album set, by the set's id.</summary>
    public List<AbyssalTreasureNewItemConfigDB> GetAllCollectListById(int setId) =>
        treasures.FindAll(treasure => treasure.TaskContent == setId && treasure.IsUse == 1);

    /// <summary>Returns the treasures in use, by rarity. 1 is the rarest.</summary>
    public Dictionary<int, List<AbyssalTreasureNewItemConfigDB>> GetNewItemConfigDictionary() => treasures
        .Where(treasure => treasure.IsUse == 1)
        .GroupBy(treasure => treasure.ItemLevel)
        .ToDictionary(rarity => rarity.Key, rarity => rarity.ToList());

    /// <summary>Returns the reward for an album set by the set's id.</summary>
    public AbyssalTreasureNewAreaConfigDB? GetCollectAwardBuyId(int id) => albumSets.Find(row => row.ID == id);

    public List<AbyssalTreasureNewAreaConfigDB> GetAreaConfigList() => albumSets;

    // Tasks

    /// <summary>The goals of the tasks in use by task type, the lowest one first.</summary>
    public Dictionary<int, List<AbyssalTreasureNewTaskConfigDB>> GetTaskConfig() => goalsByType;

    public List<AbyssalTreasureNewTaskConfigDB>? GetTaskConfigByType(int taskType) => goalsByType.GetValueOrDefault(taskType);

    /// <summary>
    /// Returns the next goal of a task type, or the last one if all are reached. <paramref name="lastGoal"/> is the goal that was rewarded
    /// last.
    /// </summary>
    public AbyssalTreasureNewTaskConfigDB? GetTaskByTypeAndCollectNum(int taskType, int lastGoal) => GetTaskConfigByType(taskType)?.NextGoal(lastGoal);

    public AbyssalTreasureNewTaskConfigDB? GetTaskById(int id) => taskGoals.Find(goal => goal.ID == id);

    // Exchange and ranking

    public List<AbyssalTreasureNewShopConfigDB> GetExchangeConfigList() => exchangeOffers.FindAll(offer => offer.IsUse == 1);

    public AbyssalTreasureNewShopConfigDB? GetExchangeConfigDB(int id) => exchangeOffers.Find(offer => offer.ID == id);

    public List<AbyssalTreasureRankConfigDB> GetRankAwardList() => rankRewards;

    public AbyssalTreasureRankConfigDB? GetSelfRankConfig(int rank) => rankRewards.ForRank(rank);

    [Obsolete("Use GetConfigItemDB")] public AbyssalTreasureNewItemConfigDB? GetCollectByPropId(int itemId) => GetConfigItemDB(itemId);
}
