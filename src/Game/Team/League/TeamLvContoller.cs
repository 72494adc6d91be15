namespace Tumbletray.Game;

/// <summary>The leagues of teams. They have no file: the guild service sends them.</summary>
public sealed class TeamLvContoller : BaseController<TeamLvContoller>
{
    List<TeamLvConfigDB> _SeverLvConfig = [];

    public void InitSeverConfig(List<TeamLvConfigDB>? leagues)
    {
        if (leagues is { Count: > 0 }) _SeverLvConfig = leagues;
    }

    public bool HasSeverConfig() => _SeverLvConfig.Count > 0;

    public TeamLvConfigDB? GetSeverTeamLvConfig(int league) => _SeverLvConfig.Find(row => row.ID == league);
}
