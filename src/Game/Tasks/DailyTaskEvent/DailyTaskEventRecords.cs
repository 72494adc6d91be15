namespace Tumbletray.Game;

/// <summary>What the tasks of the daily event count.</summary>
public enum TaskTypeEnum
{
    NoNe = 0,
    CrossLevel = 1,
    CollectKey = 2,
    WinStreak = 3,
    OnceCross = 4,
    OnLineTime = 5,
    SendGetLive = 6,
    UsedPro = 7,
    ShowVideo = 8,
    PayInGame = 9,
    OpenApp = 10,
    ClearGoods = 11,
    CryCloth = 1000,
    HomeCloth = 1001,
    GiveHelp = 1002,
}

/// <summary>A task of the daily event.</summary>
public class DailyTaskConfigDB
{
    public int ID { get; set; }
    public string TaskContent { get; set; } = "";
    /// <summary>A <see cref="TaskTypeEnum"/>.</summary>
    public int TaskType { get; set; }
    public int TaskNum { get; set; }
    /// <summary>The points that the task brings. They open the day's three boxes.</summary>
    public int ActivityValue { get; set; }
    public int TaskIcon { get; set; }
    public string desc { get; set; } = "";
}

/// <summary>
/// The set of tasks for a day of the daily event, with its three boxes and the points that open them. The schedule chooses the set by its
/// <see cref="Level"/>.
/// </summary>
public class DailyTaskRewardConfigDB
{
    public int ID { get; set; }
    public int[] ActivityValueRange { get; set; } = [];
    public int[][] Reward { get; set; } = [];
    public int[][] RewardCount { get; set; } = [];
    public int Level { get; set; }
    public int[] TaskContent { get; set; } = [];
}
