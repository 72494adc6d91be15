/*
 * Shows the player's team and the new one side by side, and starts the change only when the player
 * taps the join button. OnShow keeps the new team and the callback in request, from which Refresh
 * fills the new card and ChangeTeam takes its values. The old team isn't passed in but comes from
 * GuildClient. TeamMembership.Join opens this view for players who already have a team, after
 * checking the level and the room in the new one.
 */
namespace Tumbletray.Game;

/// <summary>Asks whether to leave one team for another.</summary>
public sealed partial class UILevelTeamView : UIPopUp // alias UIChangeTeamView
{
    readonly TeamCard oldTeam, newTeam;
    readonly TextI18N warning;
    readonly PopUpPanel panel;
    (TeamData Team, Action OnJoined) request = (new(), static () => { });

    public static void OnShow(TeamData team, Action onJoined) => UIManager.Instance.Show<UIChangeTeamView>(view => view.request = (team, onJoined));

    public UILevelTeamView() => Children =
    [
        DarkBackground(),
        PopUp = panel = new PopUpPanel(TextId.JoinATeam, OnCloseClick)
        {
            Scene = new("woods", groundDistance: 440, hasShadow: false),
            Content =
            [
                oldTeam = new TeamCard { Anchor = Anchor.Top, Offset = new(-250, -190) },
                new Image { Sprite = Things.SpriteOf("arrow"), Anchor = Anchor.Top, Size = new(150), Offset = new(0, -190), Angles = new(0, 0, 180) },
                newTeam = new TeamCard { Anchor = Anchor.Top, Offset = new(250, -190) },
                warning = new TextI18N(TeamMembership.PointsWillBeLost, TextStyles.OnPanel with { Size = 44 })
                {
                    Anchor = Anchor.Bottom, Size = new(780, 150), Offset = new(0, 300),
                },
                new TextButton(TextId.Join, ChangeTeam) { Anchor = Anchor.Bottom, Size = new(520, 170), Offset = new(0, 110) },
            ],
        },
    ];

    protected override void Refresh()
    {
        // Without a team in GuildClient, the old card is left as it is.
        if (GuildClient.Instance.GetMyGuild() is { } guild) oldTeam.Show(TeamData.Of(guild));
        newTeam.Show(request.Team);
        warning.Active = TeamMembership.HasProgressToLose;
        // The warning stands between the cards and the button, so the panel is 170 units higher
        // with it.
        panel.Size = new(940, warning.Active ? 1150 : 980);
    }

    /// <summary>Leaves the old team for the new one.</summary>
    void ChangeTeam()
    {
        // The question closes before the requests start, and TeamMembership then shows its own
        // waiting view. The callback runs only if both leaving and joining succeed.
        var (team, onJoined) = request;
        Close();
        TeamMembership.ChangeTeam(team, onJoined);
    }

    sealed class TeamCard : RectNode
    {
        readonly TeamLogo teamLogo;
        readonly Label name;

        public TeamCard() => Children =
        [
            teamLogo = new TeamLogo { Size = new(290), Offset = new(0, 4) },
            name = new Label("", TextStyles.OnPanel with { Size = 50, Weight = TextWeight.Black })
            {
                IsPlainText = true, Size = new(400, 70), Offset = new(0, -322), Wrap = false, SmallestSize = 30,
            },
        ];

        public void Show(TeamData team)
        {
            teamLogo.Show(team.Logo, TeamLeagueModel.LeagueOf(team));
            name.Text = team.Name ?? "";
        }
    }
}
