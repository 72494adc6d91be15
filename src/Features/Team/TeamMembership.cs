using Tumbletray.Sdk;

namespace Tumbletray.Game;

/// <summary>Joining, changing and leaving a team, with all questions and messages that belong to it.</summary>
static class TeamMembership
{
    // Text IDs
    const string
        TeamsAreLocked = "ID987", TeamNeedsHigherLevel = "ID639", TeamIsFull = "ID601", TeamIsClosed = "ID951", LeaveTheTeam = "ID30281";

    /// <summary>The text ID of the warning that the player's points in team events are lost with the team.</summary>
    internal const string PointsWillBeLost = "ID33304";

    /// <summary>The text ID of the message that a team no longer exists.</summary>
    internal const string TeamIsGone = "ID1018";

    static GuildClient Guild => GuildClient.Instance;

    /// <summary>Whether the player would lose points of an event by leaving the team.</summary>
    public static bool HasProgressToLose => Participants.All<ITeamEvent>().Any(static teamEvent => teamEvent.HasProgressToLose);

    /// <summary>Returns the text ID of the reason why the player can't join a team; null if there is none.</summary>
    static string? GetObstacle(TeamData team)
    {
        int level = UserModel.Instance.CurLevel;
        if (level < TeamModel.unlockLevel) return TeamsAreLocked;
        if (level < team.RequiredLevel) return TeamNeedsHigherLevel;
        return team.CurCount >= team.Capacity ? TeamIsFull : null;
    }

    /// <summary>Joins a team. Players who already have one are asked whether they want to change.</summary>
    public static void Join(TeamData team, Action onJoined)
    {
        if (GetObstacle(team) is { } textId) UITipView.OnShow(I18N.GetText(textId));
        else if (Guild.IsGuildMember()) UILevelTeamView.OnShow(team, onJoined);
        else
        {
            UIWait.OnShow();
            SendJoinRequest(team, onJoined);
        }
    }

    /// <summary>Leaves the old team and joins the new one.</summary>
    public static void ChangeTeam(TeamData team, Action onJoined)
    {
        // Leaving and joining are two requests, so allow twice the usual time.
        UIWait.OnShow(2 * UIWait.DefaultTimeout);
        Guild.QuitGuild(isSuccess =>
        {
            if (isSuccess) SendJoinRequest(team, onJoined);
            else EndWaiting(TextId.ThatDidNotWork);
        });
    }

    static void SendJoinRequest(TeamData team, Action onJoined) => Guild.Apply2JoinGuild(team.TeamID ?? "", (isJoined, code) =>
    {
        EndWaiting(isJoined ? null : RefusalTextId(code));
        if (!isJoined) return;
        onJoined();
        UIHallView.Instance?.Jump(HallTab.Team);
    });

    static string RefusalTextId(int code) => code switch
    {
        GuildCode.LEVEL_TOO_LOW => TeamNeedsHigherLevel,
        GuildCode.FULL_OR_CLOSED => TeamIsClosed,
        GuildCode.NO_SUCH_TEAM => TeamIsGone,
        _ => TextId.ThatDidNotWork,
    };

    /// <summary>Closes the view that has blocked the game during the request, and says what went wrong.</summary>
    /// <param name="textId">The text ID of the problem; null if there was none.</param>
    static void EndWaiting(string? textId)
    {
        UIManager.Instance.CloseWait();
        if (textId is not null) UITipView.OnShow(I18N.GetText(textId));
    }

    /// <summary>Leaves the team if the player confirms it.</summary>
    public static void Leave(Action onLeft)
    {
        // Events save now for which team their points were won, because its ID is gone once the player has left.
        if (HasProgressToLose)
            foreach (var teamEvent in Participants.All<ITeamEvent>()) Guarded.Run("team", teamEvent.SaveTeamId);
        UIQuestionView.OnShow(TextId.Leave, HasProgressToLose ? PointsWillBeLost : LeaveTheTeam, () =>
        {
            UIWait.OnShow();
            Guild.QuitGuild(isSuccess =>
            {
                EndWaiting(isSuccess ? null : TextId.ThatDidNotWork);
                if (isSuccess) onLeft();
            });
        }, sceneName: "camp", picture: "signpost", yesId: TextId.Leave, noId: TextId.Cancel, isWarning: true);
    }
}

/// <summary>Asks whether to leave one team for another. "Level" stands for "leave" in the name.</summary>
public sealed partial class UILevelTeamView : UIPopUp
{
    readonly TeamCard oldTeam, newTeam;
    readonly TextI18N warning;
    readonly PopUpPanel panel;
    (TeamData Team, Action OnJoined) request = (new(), static () => { });

    public static void OnShow(TeamData team, Action onJoined) => UIManager.Instance.Show<UILevelTeamView>(view => view.request = (team, onJoined));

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
                new TextButton(Skins.GreenButton, TextStyles.OnGreen, TextId.Join, ChangeTeam)
                {
                    Anchor = Anchor.Bottom, Size = new(520, 170), Offset = new(0, 110),
                },
            ],
        },
    ];

    protected override void Refresh()
    {
        if (GuildClient.Instance.GetMyGuild() is { } guild) oldTeam.Show(TeamData.Of(guild));
        newTeam.Show(request.Team);
        warning.Active = TeamMembership.HasProgressToLose;
        panel.Size = new(940, warning.Active ? 1150 : 980);
    }

    /// <summary>Leaves the old team for the new one.</summary>
    void ChangeTeam()
    {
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

/// <summary>Tells players once that they were removed from their team.</summary>
public sealed partial class UIKickOutTipView : UIPopUp
{
    const string TeamGoesOnWithoutYou = "ID33305";

    public static void OnShow() => UIManager.Instance.Show<UIKickOutTipView>();

    public UIKickOutTipView() => Children =
    [
        DarkBackground(),
        PopUp = new PopUpPanel(TextId.Team, OnCloseClick)
        {
            Scene = new("camp", groundDistance: 530) { Figures = [PopUpScene.Figure("signpost", 440)] }, Size = new(900, 1130),
            Content =
            [
                new TextI18N(TeamGoesOnWithoutYou, TextStyles.OnPanel with { Size = 46 })
                {
                    Anchor = Anchor.Bottom, Size = new(760, 180), Offset = new(0, 312),
                },
                new TextButton(Skins.GreenButton, TextStyles.OnGreen, TextId.FindATeam, OnCloseClick)
                {
                    Anchor = Anchor.Bottom, Size = new(600, 170), Offset = new(0, 110),
                },
            ],
        },
    ];

    /// <summary>Notes that the player has been told.</summary>
    protected override void Refresh() => UserModel.Instance.NoteRemovalFromTeam(mustTellPlayer: false);
}
