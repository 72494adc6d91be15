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

/// <summary>What the tasks of the plain daily list count.</summary>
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

/// <summary>A task of the daily event.</summary>
public class DailyTaskConfigDB
{
    public int ID { get; set; }
    public string TaskContent { get; set; } = "";
    /// <summary>A <see cref="TaskTypeEnum"/>.</summary>
    public int TaskType { get; set; }
    public int TaskNum { get; set; }
    /// <summary>Points toward the day's three boxes.</summary>
    public int ActivityValue { get; set; }
    public int TaskIcon { get; set; }
    public string desc { get; set; } = "";
}

/// <summary>A day of the daily event: its tasks, its three boxes and the points that open them.</summary>
public class DailyTaskRewardConfigDB
{
    public int ID { get; set; }
    public int[] ActivityValueRange { get; set; } = [];
    public int[][] Reward { get; set; } = [];
    public int[][] RewardCount { get; set; } = [];
    public int Level { get; set; }
    public int[] TaskContent { get; set; } = [];
}

/// <summary>A task of the plain daily list.</summary>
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

/// <summary>A day of the sign-in calendar. Only the last day grants more than its first item.</summary>
public class SignConfigDB
{
    public int ID { get; set; }
    public string PropName { get; set; } = "";
    public int[] PropID { get; set; } = [];
    public int[] PropNum { get; set; } = [];
}

/// <summary>A chest that opens after <see cref="LvNum"/> won levels.</summary>
public class SignChestConfigDB
{
    public int TreaLv { get; set; }
    public int LvNum { get; set; }
    public List<PropsClass> PropsClass { get; set; } = [];
}

/// <summary>The keys that finish a level of the season pass.</summary>
public class PassKeyNumDB
{
    public int Level { get; set; }
    public int Key { get; set; }
}

/// <summary>The season pass rewards that everybody gets.</summary>
public class FreePassportDB
{
    public int Level { get; set; }
    public List<PropsClass> PropsClass { get; set; } = [];
}

/// <summary>The season pass rewards of the premium track.</summary>
public class PayPassportDB
{
    public int Level { get; set; }
    public List<PropsClass> PropsClass { get; set; } = [];
}

/// <summary>A slot of the classic wheel. Weights are thousandths, one column for each way to pay a turn.</summary>
public class TurnetableConfigDB
{
    public int ID { get; set; }
    public int ItemID { get; set; }
    public string PropDesName { get; set; } = "";
    public int RewardNub { get; set; }
    public int AdProbability { get; set; }
    public int CoinProbability { get; set; }
}

/// <summary>A prize that the wheel of twelve may draw from its pool.</summary>
public class NewTurntableConfigDB
{
    public int ID { get; set; }
    public int PoolID { get; set; }
    /// <summary>1: a top prize.</summary>
    public int PrizeLevel { get; set; }
    public int ItemID { get; set; }
    public int RewardNub { get; set; }
    public string PropDesName { get; set; } = "";
}

/// <summary>When the wheel of twelve gives its first two top prizes, as ranges of spins counted from 1.</summary>
public class NewTurntablePerDB
{
    public int ID { get; set; }
    public int[] StartArea { get; set; } = [];
    public int[] EndArea { get; set; } = [];
}

/// <summary>A reward list that other tables name.</summary>
public class RewardListConfigDB
{
    public string RewardListId { get; set; } = "";
    public int[] RewardsId { get; set; } = [];
    public int[] RewardNums { get; set; } = [];
    public int BoxIcon { get; set; }
}
