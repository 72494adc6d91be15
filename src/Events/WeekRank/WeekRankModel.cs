namespace Tumbletray.Game;

/// <summary>A name in the league.</summary>
public class WeekRankInfo : AcictyInfo;

/// <summary>The weekly league: those on top rise to the next cup.</summary>
public class WeekRankData : IRoomRecord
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

public sealed class WeekRankModel : BaseModel<WeekRankModel, WeekRankData>, IWeekLeague
{
    (int Place, int Cup) IWeekLeague.Standing => (Data.IsUnFirst ? GetLastRank() : 0, Data.Stage);

    /// <summary>The player's place among all in the room; 0 without one. Among equals who scored first stands higher.</summary>
    public int GetLastRank()
    {
        string own = QZAcitityWeekRankMgr.Instance.UserId;
        return Data.WeekRankInfos.Values.OrderByDescending(static player => player.AcititySorce).ThenBy(static player => player.SendTime).ToList().FindIndex(player => player.UserId == own) + 1;
    }
}
