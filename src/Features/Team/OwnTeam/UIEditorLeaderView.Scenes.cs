/*
 * Shows the leader's pop-up for a sample member, over the team page.
 */
namespace Tumbletray.Game;

public sealed partial class UIEditorLeaderView
{
    [PictureScene("team-lead")]
    static void Picture(Host host)
    {
        HallTeam.ShowTeamPage(host, HallTeam.SampleTeams[0]);
        OnShow(UITeamInfoView.SampleMembers[4]);
    }
}
