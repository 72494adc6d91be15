/*
 * Opens the settings for a picture after passing sample team 2 to the team page.
 */
namespace Tumbletray.Game;

public sealed partial class UITeamEditView
{
    [PictureScene("team-edit")]
    static void Picture(Host host)
    {
        HallTeam.ShowTeamPage(host, HallTeam.SampleTeams[2]);
        OnShow();
    }
}
