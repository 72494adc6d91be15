namespace Tumbletray.Game;

/// <summary>The leagues of teams. They have no file: the guild service sends them.</summary>
public sealed class TeamLvContoller : BaseController<TeamLvContoller>
{
    List<TeamLvConfigDB> _SeverLvConfig = [];

    public void InitSeverConfig(List<TeamLvConfigDB>? levels)
    {
        if (levels is { Count: > 0 }) _SeverLvConfig = levels;
    }

    public bool HasSeverConfig() => _SeverLvConfig.Count > 0;

    public TeamLvConfigDB? GetSeverTeamLvConfig(int level) => _SeverLvConfig.Find(row => row.ID == level);
}
