/*
 * Keeps the team's level, score and end time; TeamLvModel adds nothing to what BaseModel does.
 */
namespace Tumbletray.Game;

/// <summary>Won levels raise the team.</summary>
public class TeamLvData
{
    public long Endtime { get; set; }
    public int CurTeamLv { get; set; }
    public bool IsNewPlayer { get; set; }
    public long CurScore { get; set; }
}

public sealed class TeamLvModel : BaseModel<TeamLvModel, TeamLvData>;
