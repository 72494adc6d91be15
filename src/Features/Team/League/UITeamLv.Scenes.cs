/*
 * Draws the result pop-up over the team page, as a move from league 2 to 3.
 */
namespace Tumbletray.Game;

public sealed partial class UITeamLvResultView // alias UITeamLeagueResultView
{
    [PictureScene("team-league-result")]
    static void Picture(Host host)
    {
        HallTeam.ShowTeamPage(host, HallTeam.SampleTeams[0]);
        OnShow(newLeague: 3, lastLeague: 2);
    }
}
