/*
 * Shows a team's rise from level 2 to 3, over the first sample team's page.
 */
namespace Tumbletray.Game;

public sealed partial class UITeamLvResultView
{
    [PictureScene("team-league-result")]
    static void Picture(Host host)
    {
        HallTeam.ShowTeamPage(host, HallTeam.SampleTeams[0]);
        OnShow(newLv: 3, lastLv: 2);
    }
}
