namespace Tumbletray.Game;

/// <summary>What the tasks of the simple list count.</summary>
public enum TaskDailyType
{
    TaskDailyType_NONE = 0,
    TaskDailyType_PassLv = 1,
    TaskDailyType_UseItem = 2,
    TaskDailyType_HelpPower = 3,
    TaskDailyType_WatchAd = 4,
    TaskDailyType_GameTime = 5,
    TaskDailyType_Purchase = 6,
    TaskDailyType_AreUpdate = 7,
}

/// <summary>A task of the simple list.</summary>
public class TaskDayliyConfigDB
{
    public int ID { get; set; }
    public string TaskContent { get; set; } = "";
    /// <summary>A <see cref="TaskDailyType"/>.</summary>
    public int TaskType { get; set; }
    public int TaskNum { get; set; }
    public int[] RewardProId { get; set; } = [];
    public int[] ProNum { get; set; } = [];
}
