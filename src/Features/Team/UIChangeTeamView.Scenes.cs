/*
 * Opens the question for a picture, with sample team 0 behind it and sample team 4 as the new one.
 */
namespace Tumbletray.Game;

public sealed partial class UILevelTeamView // alias UIChangeTeamView
{
    [PictureScene("team-change")]
    static void Picture(Host host)
    {
        HallTeam.ShowTeamPage(host, HallTeam.SampleTeams[0]);
        OnShow(TeamData.Of(HallTeam.SampleTeams[4]), static () => { });
    }
}
