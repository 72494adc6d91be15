namespace Tumbletray.Game;

/// <summary>What the tasks of the daily event count.</summary>
public enum TaskTypeEnum
{
    NoNe = 0,
    /// <summary>Won levels.</summary>
    CrossLevel = 1,
    /// <summary>Crowns found in levels.</summary>
    CollectKey = 2,
    /// <summary>Levels won in a row.</summary>
    WinStreak = 3,
    /// <summary>Levels won at the first attempt.</summary>
    OnceCross = 4,
    /// <summary>Minutes of play.</summary>
    OnLineTime = 5,
    /// <summary>Requests to the team for lives.</summary>
    SendGetLive = 6,
    /// <summary>Used boosters.</summary>
    UsedPro = 7,
    ShowVideo = 8,
    PayInGame = 9,
    /// <summary>Starting the game, which is always done.</summary>
    OpenApp = 10,
    /// <summary>Cleared objects.</summary>
    ClearGoods = 11,
    /// <summary>Completed makeovers with several stages.</summary>
    CryCloth = 1000,
    /// <summary>Completed makeovers.</summary>
    HomeCloth = 1001,
    /// <summary>Lives given to team members.</summary>
    GiveHelp = 1002,
}

/// <summary>A task of the daily event.</summary>
public class DailyTaskConfigDB
{
    public int ID { get; set; }
    /// <summary>The ID of the task's text.</summary>
    public string TaskContent { get; set; } = "";
    /// <summary>A <see cref="TaskTypeEnum"/>.</summary>
    public int TaskType { get; set; }
    /// <summary>The number at which the task is done.</summary>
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
    /// <summary>The points that open each box.</summary>
    public int[] ActivityValueRange { get; set; } = [];
    /// <summary>For each box, the IDs of its items.</summary>
    public int[][] Reward { get; set; } = [];
    /// <summary>For each box, the amounts of its items.</summary>
    public int[][] RewardCount { get; set; } = [];
    public int Level { get; set; }
    /// <summary>The IDs of the tasks.</summary>
    public int[] TaskContent { get; set; } = [];
}
