namespace Tumbletray.Game;

/// <summary>
/// The tables of the daily event: all tasks, and the sets of tasks for a day with their three boxes. A "level" here is the number of a set,
/// not a level of the game.
/// </summary>
public sealed class NewDailyController : BaseController<NewDailyController>
{
    List<DailyTaskConfigDB> tasks = [];
    List<DailyTaskRewardConfigDB> taskSets = [];

    public void LoadDailyConfigs()
    {
        LoadTable<List<DailyTaskConfigDB>>("DailyTaskConfig.json", table => tasks = table);
        LoadTable<List<DailyTaskRewardConfigDB>>("DailyTaskRewardConfig.json", table => taskSets = table);
    }

    public DailyTaskRewardConfigDB? GetRewardConfigByLevel(int level) => taskSets.Find(row => row.Level == level);

    public DailyTaskConfigDB? GetTaskItemByID(int id) => tasks.Find(task => task.ID == id);

    public List<DailyTaskConfigDB> GetTaskItemList(int level) =>
        [.. GetRewardConfigByLevel(level)?.TaskContent.Select(GetTaskItemByID).OfType<DailyTaskConfigDB>() ?? []];

    /// <summary>Returns the contents of each box.</summary>
    public List<List<ItemAmount>> GetAwardByLevel(int level) =>
        GetRewardConfigByLevel(level) is { } row ? [.. row.Reward.Zip(row.RewardCount, ItemAmount.Pair)] : [];

    /// <summary>Returns the points that open each box.</summary>
    public List<int> GetScoreListConfig(int level) => [.. GetRewardConfigByLevel(level)?.ActivityValueRange ?? []];
}
