namespace Tumbletray.Game;

/// <summary>The table of the leagues of teams. Unlike other tables, it comes from the guild service.</summary>
public sealed class TeamLvContoller : BaseController<TeamLvContoller>
{
    List<TeamLvConfigDB> knownLeagues = [];

    public void InitSeverConfig(List<TeamLvConfigDB>? leagues)
    {
        if (leagues is { Count: > 0 }) knownLeagues = leagues;
    }

    public bool HasSeverConfig() => knownLeagues.Count > 0;

    public TeamLvConfigDB? GetSeverTeamLvConfig(int league) => knownLeagues.Find(row => row.ID == league);
}
