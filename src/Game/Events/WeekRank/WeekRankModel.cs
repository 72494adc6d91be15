namespace Tumbletray.Game;

public class WeekRankInfo
{
    public string? UserId { get; set; }
    public string? UseName { get; set; }
    public int AcititySorce { get; set; }
    public int PassVip { get; set; }
    public int HeadFram { get; set; }
    public int Front { get; set; }
    public string? TeamID { get; set; }
    public string? TeamName { get; set; }
    public string? Icon { get; set; }

    /// <summary>When the player last scored, and when they came.</summary>
    public long SendTime { get; set; }
    public long JionTime { get; set; }
    public int UserBadge { get; set; }
}

/// <summary>The weekly league: those on top rise to the next cup.</summary>
public class WeekRankData
{
    public bool IsUnFirst { get; set; }
    public int Stage { get; set; }
    public string? RoomId { get; set; }
    public bool IsUnlcok { get; set; }
    public long EndTime { get; set; }
    public uint CurSorce { get; set; }
    public Dictionary<string, WeekRankInfo> WeekRankInfos { get; set; } = [];
    /// <summary>The simulated player.</summary>
    public WeekRankInfo? AiRankInfo { get; set; }
    public long LastDataTime { get; set; }
    public bool IsFirstOpenView { get; set; }
    /// <summary>Wins in a row: each level counts more.</summary>
    public int WinSteekTimes { get; set; }
    public int LastWinSteekTimes { get; set; }
    public int BeforeRank { get; set; }
}

public sealed class WeekRankModel : BaseModel<WeekRankModel, WeekRankData>
{
    /// <summary>The player's place among all in the room; 0 without one. Among equals who scored first stands higher.</summary>
    public int GetLastRank()
    {
        string own = QZAcitityWeekRankMgr.Instance.UserId;
        return Data.WeekRankInfos.Values.OrderByDescending(static player => player.AcititySorce).ThenBy(static player => player.SendTime).ToList().FindIndex(player => player.UserId == own) + 1;
    }
}
