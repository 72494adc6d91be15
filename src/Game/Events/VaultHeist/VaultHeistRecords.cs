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
