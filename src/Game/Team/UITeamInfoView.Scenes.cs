/*
 * Stages the team info and team edit views with sample teams for pictures.
 */
namespace Tumbletray.Game;

public sealed partial class UITeamInfoView
{
    [PictureScene("team-info")]
    static void Picture(Host host)
    {
        HallTeam.Show(host);
        OnShow("7", "ui_gh_gicon_7", 3);
        var view = UIManager.Instance.GetUIPanle<UITeamInfoView>()!;
        var team = TeamData.Of(HallTeam.SampleTeams[3]);
        team.CreateUserId = "3";
        // The team has to come before its members, because showing the members writes their number
        // into the team data set here.
        view.Show(team);
        view.Show(SampleMembers);
        (view.spinner.Active, view.offline.Active) = (false, false);
    }
}

public sealed partial class UITeamEditView
{
    [PictureScene("team-edit")]
    static void Picture(Host host)
    {
        HallTeam.Show(host, HallTeam.SampleTeams[2]);
        OnShow();
    }
}
