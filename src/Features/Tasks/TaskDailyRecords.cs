namespace Tumbletray.Game;

/// <summary>
/// The things that a task can count in the older list of daily tasks, which only testers can open. Players have the tasks in DailyTaskEvent.
/// </summary>
public enum TaskDailyType
{
    TaskDailyType_NONE = 0,
    /// <summary>Won levels.</summary>
    TaskDailyType_PassLv = 1,
    /// <summary>Used boosters.</summary>
    TaskDailyType_UseItem = 2,
    /// <summary>Requests to the team for lives.</summary>
    TaskDailyType_HelpPower = 3,
    TaskDailyType_WatchAd = 4,
    /// <summary>Minutes of play.</summary>
    TaskDailyType_GameTime = 5,
    TaskDailyType_Purchase = 6,
    /// <summary>Parts built in the home.</summary>
    TaskDailyType_AreUpdate = 7,
}

/// <summary>A task in the older list of daily tasks.</summary>
public class TaskDayliyConfigDB
{
    public int ID { get; set; }
    /// <summary>The ID of the task's text.</summary>
    public string TaskContent { get; set; } = "";
    /// <summary>A <see cref="TaskDailyType"/>.</summary>
    public int TaskType { get; set; }
    /// <summary>How often the player has to do it.</summary>
    public int TaskNum { get; set; }
    /// <summary>The items of the reward. <see cref="ProNum"/> has their amounts.</summary>
    public int[] RewardProId { get; set; } = [];
    public int[] ProNum { get; set; } = [];
}
