/*
 * Builds two scenes of the team page from sample data: Picture fills in team, league and members,
 * and WeekPicture runs it first, then switches the tab.
 */
using Com.Calvaro.Guild.P;

namespace Tumbletray.Game;

public sealed partial class UILaborTeam // alias UITeamDetailsView
{
    [PictureScene("team-members-week")]
    static void WeekPicture(Host host)
    {
        Picture(host);
        UIManager.Instance.GetView<UITeamDetailsView>()!.tabs.Choose(WeekTab);
    }

    [PictureScene("team-members")]
    static void Picture(Host host)
    {
        HallTeam.ShowTeamPage(host, HallTeam.SampleTeams[0]);
        // Equals the Uid of the second sample player below, so ShowScore marks that row as leader.
        Guild.GetMyGuild()?.OwnerId = "2";
        TeamLvContoller.Instance.InitSeverConfig(
            [.. Enumerable.Range(1, 5).Select(static i => new TeamLvConfigDB { ID = i, KeepSorce = i * 80, UpSorce = i * 200 })]);
        TeamLeagueModel.Instance.FillWithSamples(league: 3,
        [
            .. Enumerable.Range(1, 9).Select(static i =>
                new PlayerActivity { Uid = $"{i}", Name = EventScenes.PlayerName(i), Icon = $"{i}", Score = 90 - i * 8 }),
        ]);
        OnShow();
        var view = UIManager.Instance.GetView<UITeamDetailsView>()!;
        // Fills the list and hides the spinner without waiting for the callback in Load.
        view.Show(UITeamInfoView.SampleMembers);
        view.ShowLeague();
    }
}
