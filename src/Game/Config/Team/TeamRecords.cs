namespace Tumbletray.Game;

/// <summary>What a vault heist task counts.</summary>
public enum VaultType
{
    None = 0,
    CrossLevel = 1,
    WinStreak = 2,
    CollectAct = 3,
    CrossDiff = 4,
    GlacierAct = 5,
    BalloonAct = 6,
    VideoAct = 7,
    PropUsed = 8,
    DailyTask = 9,
    ArenaAct = 10,
    WeekRankAct = 11,
    CollectKey = 12,
    ClearObj = 13,
    HelpSend = 14,
    AbyssalAct = 15,
    TurnTableBig = 16,
    ArenaCollect = 17,
}

/// <summary>A box of the team treasure. Each team level has three, in rising order.</summary>
public class TeamTreasureRewarsDB
{
    public int id { get; set; }
    public int Level { get; set; }
    public int Stage { get; set; }
    public int Score { get; set; }
    public List<PropsClass> PropsClass { get; set; } = [];
}

/// <summary>Ticket battle: the reward of a member's place inside the team.</summary>
public class TradeUnionWarfarInConfigDB
{
    public int Rank { get; set; }
    public List<PropsClass> PropsClass { get; set; } = [];
}

/// <summary>Ticket battle: the reward of a team's place.</summary>
public class TradeUnionWarfarOutConfigDB
{
    public int Rank { get; set; }
    public List<PropsClass> PropsClass { get; set; } = [];
}

/// <summary>A vault heist task. A member holds one task of each <see cref="Level"/>.</summary>
public class VaultHeistTaskConfigDB
{
    public int ID { get; set; }
    public string TaskContent { get; set; } = "";
    /// <summary>A <see cref="VaultType"/>.</summary>
    public int TaskType { get; set; }
    public int IsUse { get; set; }
    public int Level { get; set; }
    public int TaskNum { get; set; }
    /// <summary>Keys for the team.</summary>
    public int Rewards { get; set; }
    public string desc { get; set; } = "";
}

/// <summary>The vault of a team level: three boxes and the rewards of the best three members.</summary>
public class VaultHeistRewardDB
{
    public int ID { get; set; }
    public int TeamLevel { get; set; }
    /// <summary>Keys a member must bring to share in the rewards.</summary>
    public int KeyCount { get; set; }
    public int[] TaskKeyNum { get; set; } = [];
    public int[][] RewardsType { get; set; } = [];
    public int[][] RewardsCount { get; set; } = [];
    public int[][] PlayerReward { get; set; } = [];
    public int[][] PlayerRewardNum { get; set; } = [];
}

/// <summary>A team level. These rows come from the guild service, not from a file.</summary>
public class TeamLvConfigDB
{
    public int ID { get; set; }
    public string Des { get; set; } = "";
    public int UpSorce { get; set; }
    public int KeepSorce { get; set; }
}
