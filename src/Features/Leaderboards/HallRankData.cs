namespace Tumbletray.Game;

/// <summary>The saved state of the monthly rankings. Times are in seconds since 1970; months and weeks follow UTC.</summary>
public class HallRankData
{
    /// <summary>The best players of last month by their IDs, with their place as <see cref="RankData.Score"/>.</summary>
    public Dictionary<string, RankData> resultDataRank { get; set; } = [];
    /// <summary>The best teams of last month by their IDs, with their place as <see cref="RankData.Score"/>.</summary>
    public Dictionary<string, RankData> resultGuildDataRank { get; set; } = [];
    /// <summary>The best players of each month, by the time at which it ended.</summary>
    public Dictionary<long, List<RankData>>? dicplayMater { get; set; }
    /// <summary>The best teams of each month, by the time at which it ended.</summary>
    public Dictionary<long, List<RankData>>? dicplayMaterGuild { get; set; }
    /// <summary>Not used.</summary>
    public Dictionary<long, List<RankData>>? dicTeamMater { get; set; }
    /// <summary>The last known leaderboards of players and teams. "Cn" is the world, "Are" the player's country.</summary>
    public List<RankData>? playerCnList { get; set; }
    public List<RankData>? PlayAreList { get; set; }
    public List<RankData>? teamCnList { get; set; }
    public List<RankData>? teamAreList { get; set; }
    /// <summary>Only read once, as the first value of <see cref="BeforeChange"/>.</summary>
    public long beforeTime { get; set; }
    /// <summary>Not used.</summary>
    public long beforeTimeGuild { get; set; }
    /// <summary>
    /// The player's level when the month began, or 0 if it was below <see cref="MonthlyRankingModel.limitLevel"/>. The score is the number of
    /// levels won since then, plus <see cref="offerLevel"/>.
    /// </summary>
    public int endLevel { get; set; }
    /// <summary>
    /// A number that is added to the score. It is only set for testers, who keep their score when they jump to another level.
    /// </summary>
    public int offerLevel { get; set; }
    /// <summary>When the current month was first noticed.</summary>
    public long BeforeChange { get; set; }
    /// <summary>The time of the player's first win in a month. It is kept until the first win in a later month.</summary>
    public long TimeEnter { get; set; }
    /// <summary>The last <see cref="TimeEnter"/> whose month is over.</summary>
    public long BeforeTimeEnter { get; set; }
    // The value of BeforeTimeEnter for which last month's masters were shown, and for which their buttons were tapped
    public long BeforeShowTime { get; set; }
    public long BeforeShowTimeGuild { get; set; }
    public long BeforeBtnClick { get; set; }
    public long BeforeBtnClickGuild { get; set; }
    /// <summary>Whether the player's level at the beginning of the month has yet to be saved.</summary>
    public bool IsUnBeforeEnter { get; set; }
    /// <summary>
    /// The Monday of the week for which <see cref="TeamLv"/> is valid. 1 means that it isn't valid any more, because the player has joined
    /// another team.
    /// </summary>
    public long BeforeDown { get; set; }
    /// <summary>The league of the player's team, from 1 to 5.</summary>
    public int TeamLv { get; set; }
    /// <summary>When the player's medals were last updated.</summary>
    public long GetSelfMasterTime { get; set; }
    /// <summary>The end of the month of the newest medal that the player has seen.</summary>
    public long LastMaxMastTime { get; set; }
    /// <summary>The end of the month of the newest medal that the player has won.</summary>
    public long CurMaxMasterTime { get; set; }
    /// <summary>The player's medals by the time at which their month ended: 3 is gold, 2 silver, 1 bronze.</summary>
    public Dictionary<long, int>? SelfMasterRankInfor { get; set; }
    /// <summary>The player's place in the world; 0 for none.</summary>
    public int SelfRankNum { get; set; }
    /// <summary>The place in the world of the team with the ID <see cref="TeamId"/>; 0 for none.</summary>
    public int TeamRankNum { get; set; }
    public string? TeamId { get; set; }
}
