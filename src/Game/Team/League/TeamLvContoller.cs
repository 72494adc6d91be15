namespace Tumbletray.Game;

/// <summary>The table of the leagues of teams. Unlike other tables, it comes from the guild service.</summary>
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
