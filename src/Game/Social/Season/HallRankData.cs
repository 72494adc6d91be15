namespace Tumbletray.Game;

/// <summary>The month's ranking and what is kept of others: times are seconds since 1970, months and weeks those of UTC.</summary>
public class HallRankData
{
    /// <summary>The best players and teams of last month, by id; <see cref="RankData.Score"/> is their place.</summary>
    public Dictionary<string, RankData> resultDataRank { get; set; } = [];
    public Dictionary<string, RankData> resultGuildDataRank { get; set; } = [];
    /// <summary>The best players and teams of each month, by the month's time.</summary>
    public Dictionary<long, List<RankData>>? dicplayMater { get; set; }
    public Dictionary<long, List<RankData>>? dicplayMaterGuild { get; set; }
    public Dictionary<long, List<RankData>>? dicTeamMater { get; set; }
    /// <summary>The boards as last seen: players and teams of the world (Cn) and of the country (Are).</summary>
    public List<RankData>? playerCnList { get; set; }
    public List<RankData>? PlayAreList { get; set; }
    public List<RankData>? teamCnList { get; set; }
    public List<RankData>? teamAreList { get; set; }
    public long beforeTime { get; set; }
    public long beforeTimeGuild { get; set; }
    /// <summary>The player's level when the month began. Levels won since then count, and these besides:</summary>
    public int endLevel { get; set; }
    public int offerLevel { get; set; }
    /// <summary>When the current month was first seen.</summary>
    public long BeforeChange { get; set; }
    /// <summary>The first win of the latest month in which the player has won a level, and of the one before that.</summary>
    public long TimeEnter { get; set; }
    public long BeforeTimeEnter { get; set; }
    // For which of these last month's best have been seen
    public long BeforeShowTime { get; set; }
    public long BeforeShowTimeGuild { get; set; }
    public long BeforeBtnClick { get; set; }
    public long BeforeBtnClickGuild { get; set; }
    /// <summary>The player's level has not been put down yet.</summary>
    public bool IsUnBeforeEnter { get; set; }
    /// <summary>The Monday of the week for which <see cref="TeamLv"/> counts.</summary>
    public long BeforeDown { get; set; }
    public int TeamLv { get; set; }
    /// <summary>When the player's medals were last looked up, and the months of the newest one, seen and won.</summary>
    public long GetSelfMasterTime { get; set; }
    public long LastMaxMastTime { get; set; }
    public long CurMaxMasterTime { get; set; }
    /// <summary>The player's medals by the month's end: 3 gold, 2 silver, 1 bronze.</summary>
    public Dictionary<long, int>? SelfMasterRankInfor { get; set; }
    /// <summary>Places on the boards of the world; 0 without one.</summary>
    public int SelfRankNum { get; set; }
    public int TeamRankNum { get; set; }
    public string? TeamId { get; set; }
}
