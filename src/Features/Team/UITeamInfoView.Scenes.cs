/*
 * Opens the details of a team for a picture and fills them with sample data by hand. The two Show
 * methods are called in the same order as in Load, first the team and then its members.
 */
using Tumbletray.Sdk;
using Profile = Com.Calvaro.Guild.P.Player;

namespace Tumbletray.Game;

public sealed partial class UITeamInfoView
{
    [PictureScene("team-info")]
    static void Picture(Host host)
    {
        HallTeam.ShowTeamPage(host);
        OnShow(teamId: "7", "ui_gh_gicon_7", league: 3);
        var view = UIManager.Instance.GetView<UITeamInfoView>()!;
        var team = TeamData.Of(HallTeam.SampleTeams[3]);
        // Matches the sample member with the president's role, because the list gives the crown to
        // the member with this ID.
        team.CreateUserId = "3";
        team.Desc = "Neighbours who play after dinner. Everybody is welcome.";
        view.Show(team);
        view.Show(SampleMembers);
        view.spinner.Active = false;
        view.offlineHint.Active = false;
    }

    /// <summary>
    /// From the second member on, levels fall by 7 and lives by 5: member 2 has level 386 and 80
    /// lives, member 12 has level 316 and 30 lives.
    /// </summary>
    internal static List<Profile> SampleMembers =>
    [
        .. Enumerable.Range(1, 12).Select(static i => new Profile
        {
            UserId = $"{i}", UserName = EventScenes.PlayerName(i), UserIcon = $"{i}",
            // The first member shows how very large numbers look.
            Level = i == 1 ? 9940u : (uint)(400 - i * 7), Help = i == 1 ? 1274u : (uint)(90 - i * 5),
            Role = (uint)(i == 3 ? PlayerRole.GUILD_PRESIDENT : PlayerRole.GUILD_MEMBER),
        }),
    ];
}
