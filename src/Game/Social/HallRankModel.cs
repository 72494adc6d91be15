namespace Tumbletray.Game;

/// <summary>The rankings of the hall, as last seen.</summary>
public class HallRankData
{
    /// <summary>The player's and the team's places in months that are over.</summary>
    public Dictionary<string, RankData> resultDataRank { get; set; } = [];
    public Dictionary<string, RankData> resultGuildDataRank { get; set; } = [];
    /// <summary>The best players and teams of each month, by the month's time.</summary>
    public Dictionary<long, List<RankData>>? dicplayMater { get; set; }
    public Dictionary<long, List<RankData>>? dicplayMaterGuild { get; set; }
    public Dictionary<long, List<RankData>>? dicTeamMater { get; set; }
    /// <summary>Players and teams of the country and of the continent.</summary>
    public List<RankData>? playerCnList { get; set; }
    public List<RankData>? PlayAreList { get; set; }
    public List<RankData>? teamCnList { get; set; }
    public List<RankData>? teamAreList { get; set; }
    public long beforeTime { get; set; }
    public long beforeTimeGuild { get; set; }
    /// <summary>The player's level when the month began. Levels won since then count, and these besides:</summary>
    public int endLevel { get; set; }
    public int offerLevel { get; set; }
    public long BeforeChange { get; set; }
    public long TimeEnter { get; set; }
    public long BeforeTimeEnter { get; set; }
    public long BeforeShowTime { get; set; }
    public long BeforeShowTimeGuild { get; set; }
    public long BeforeBtnClick { get; set; }
    public long BeforeBtnClickGuild { get; set; }
    public bool IsUnBeforeEnter { get; set; }
    /// <summary>When the team's level was asked for.</summary>
    public long BeforeDown { get; set; }
    public int TeamLv { get; set; }
    public long GetSelfMasterTime { get; set; }
    public long LastMaxMastTime { get; set; }
    public long CurMaxMasterTime { get; set; }
    public Dictionary<long, int>? SelfMasterRankInfor { get; set; }
    public int SelfRankNum { get; set; }
    public int TeamRankNum { get; set; }
    public string? TeamId { get; set; }
}

public sealed class HallRankModel : BaseModel<HallRankModel, HallRankData>
{
    protected override HallRankData NewRecord() => new()
    {
        dicplayMater = [],
        dicTeamMater = [],
        playerCnList = [],
        PlayAreList = [],
        teamCnList = [],
        teamAreList = [],
        IsUnBeforeEnter = true,
    };

    /// <summary>What players are ranked by: the levels won since the month began.</summary>
    public int GetCurPlayLevel() => Data.offerLevel + Math.Max(0, UserModel.Instance.CurLevel - Data.endLevel);

    /// <summary>After a jump to another level: the ranking goes on from where it was.</summary>
    public void GMRunLevel(bool isSaveBefore, int offLevel)
    {
        if (isSaveBefore) Data.offerLevel = offLevel;
        Data.endLevel = UserModel.Instance.CurLevel;
        SaveData();
    }
}
