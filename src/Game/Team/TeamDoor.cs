/*
 * Guards the ways into and out of a team. Join checks the player against the team's limits, then
 * either enters at once or opens UILevelTeamView, whose button calls Change to quit the old team
 * first. Join, Change and Leave open a wait before they call the guild service, and Answer closes
 * it when the last reply has come. Callbacks handed in by the calling view run only on success.
 * UIKickOutTipView stands apart and only tells players that they were removed.
 */
using Tumbletray.Sdk;

namespace Tumbletray.Game;

/// <summary>Joining, changing and leaving a team, with all questions and messages that belong to it.</summary>
static class TeamDoor
{
    static QZGuildAgentMgr Guild => QZGuildAgentMgr.Instance;

    /// <summary>Whether the player would lose points of an event by leaving the team.</summary>
    public static bool IsAtStake => Features.Who<ITeamEvent>().Any(static played => played.IsAtStake);

    /// <summary>Returns the text ID of the reason why the player can't join a team; null if there is none.</summary>
    static string? Objection(TeamData team)
    {
        // The first reason that holds wins. With unlockLevel 31 and a team that requires 50, level
        // 20 gives ID987 and level 40 gives ID639, even if the team is full as well. A team with
        // 50 of 50 members gives ID601, and so does a blank TeamData, because 0 >= 0.
        int level = UserModel.Instance.CurLevel;
        return level < TeamModel.unlockLevel ? "ID987"
            : level < team.RequiredLevel ? "ID639"
            : team.CurCount >= team.Capacity ? "ID601"
            : null;
    }

    /// <summary>Joins a team. Players who already have one are asked whether they want to change.</summary>
    public static void Join(TeamData team, Action joined)
    {
        // Objections come before the question about changing, so members aren't asked to give up
        // their team for one that they can't enter.
        if (Objection(team) is { } textId) UITipView.OnShow(I18N.GetText(textId));
        else if (Guild.IsGuildMember()) UILevelTeamView.OnShow(team, joined);
        else
        {
            UIWait.OnShow();
            Enter(team, joined);
        }
    }

    /// <summary>Leaves the old team and joins the new one.</summary>
    public static void Change(TeamData team, Action joined)
    {
        // Quitting and applying run one after the other under this single wait, hence twice the
        // patience.
        UIWait.OnShow(2 * UIWait.Patience);
        Guild.QuitGuild(isSucess =>
        {
            // After a successful quit the wait stays open, because Enter closes it with its own
            // answer. After a failed one no application is sent.
            if (isSucess) Enter(team, joined);
            else Answer("ID33302");
        });
    }

    /// <summary>
    /// Expects an open wait. An unknown result code falls back to the general failure text ID33302.
    /// </summary>
    static void Enter(TeamData team, Action joined) => Guild.Apply2JoinGuild(team.TeamID ?? "", (isIn, code) =>
    {
        Answer(isIn ? null : code switch
        {
            GuildCode.LEVEL_TOO_LOW => "ID639",
            GuildCode.FULL_OR_CLOSED => "ID951",
            GuildCode.NO_SUCH_TEAM => "ID1018",
            _ => "ID33302",
        });
        // After a refusal the calling view stays open. After success it gets its callback first,
        // usually to close itself, and only then does the hall turn to the team page, if there is
        // a hall.
        if (!isIn) return;
        joined();
        UIHallView.Instance?.Jump(OpenType.Team);
    });

    /// <summary>
    /// Ends the wait in either case; null means that there is nothing to tell.
    /// </summary>
    static void Answer(string? textId)
    {
        UIManager.Instance.CloseWait();
        if (textId is not null) UITipView.OnShow(I18N.GetText(textId));
    }

    public static void Leave(Action left)
    {
        // Runs before the question opens, so it happens whatever the player answers. One event
        // with something at stake is enough to make each of them save its team ID.
        if (IsAtStake)
            foreach (var played in Features.Who<ITeamEvent>()) Guarded.Run("team", played.SaveTeamId);
        UIQuestionView.OnShow("ID30214", IsAtStake ? "ID33304" : "ID30281", () =>
        {
            UIWait.OnShow();
            Guild.QuitGuild(isSucess =>
            {
                Answer(isSucess ? null : "ID33302");
                if (isSucess) left();
            });
        }, "camp", "signpost", yesId: "ID30214", noId: "ID30004", warns: true);
    }
}

/// <summary>Asks whether to leave one team for another.</summary>
public sealed class UILevelTeamView : UIEffectPanel
{
    readonly Side old, other;
    readonly TextI18N warning;
    readonly PopUpPanel panel;
    (TeamData Team, Action Joined) about = (new(), static () => { });

    /// <summary>
    /// Refresh and OnLeavebtn read the pair that is stored here.
    /// </summary>
    public static void OnShow(TeamData team, Action joined) => UIManager.Instance.Show<UILevelTeamView>(view => view.about = (team, joined));

    public UILevelTeamView() => Children =
    [
        PopUpBk(),
        PopUp = panel = new PopUpPanel("ID427", OnCloseClick)
        {
            Stage = new("woods", 440, isFree: true),
            Content =
            [
                old = new Side { Anchor = Anchor.Top, Offset = new(-250, -190) },
                new Image { Sprite = Things.Portrait("arrow"), Anchor = Anchor.Top, Size = new(150), Offset = new(0, -190), Angles = new(0, 0, 180) },
                other = new Side { Anchor = Anchor.Top, Offset = new(250, -190) },
                warning = new TextI18N("ID33304", Lettering.Reading with { Size = 44 })
                {
                    Anchor = Anchor.Bottom, Size = new(780, 150), Offset = new(0, 300),
                },
                new TextButton(Skins.GreenButton, Lettering.OnGreen, "ID30213", OnLeavebtn)
                {
                    Anchor = Anchor.Bottom, Size = new(520, 170), Offset = new(0, 110),
                },
            ],
        },
    ];

    protected override void Refresh()
    {
        // Without a team of one's own, the left side keeps what it showed before.
        if (QZGuildAgentMgr.Instance.GetMyGuild() is { } own) old.Show(TeamData.Of(own));
        other.Show(about.Team);
        warning.Active = TeamDoor.IsAtStake;
        // The warning needs 170 more units of height, so both have to change together.
        panel.Size = new(940, warning.Active ? 1150 : 980);
    }

    void OnLeavebtn()
    {
        // Copied before closing, so the request doesn't depend on the state of a closed view.
        var (team, joined) = about;
        Close();
        TeamDoor.Change(team, joined);
    }

    sealed class Side : RectNode
    {
        readonly TeamCom sign;
        readonly Label name;

        public Side() => Children =
        [
            sign = new TeamCom { Size = new(290), Offset = new(0, 4) },
            name = new Label("", Lettering.Reading with { Size = 50, Weight = TextWeight.Black })
            {
                Plain = true, Size = new(400, 70), Offset = new(0, -322), Wrap = false, SmallestSize = 30,
            },
        ];

        public void Show(TeamData team)
        {
            sign.Show(team.Logo, TeamLvModel.LevelOf(team));
            name.Text = team.Name ?? "";
        }
    }

    [PictureScene("team-change")]
    static void Picture(Host host)
    {
        HallTeam.Show(host, HallTeam.SomeTeams[0]);
        OnShow(TeamData.Of(HallTeam.SomeTeams[4]), static () => { });
    }
}

/// <summary>Tells players once that they were removed from their team.</summary>
public sealed class UIKickOutTipView : UIEffectPanel
{
    public static void OnShow() => UIManager.Instance.Show<UIKickOutTipView>();

    public UIKickOutTipView() => Children =
    [
        PopUpBk(),
        PopUp = new PopUpPanel("ID420", OnCloseClick)
        {
            Stage = new("camp", 530) { Crowd = [Stage.Standing("signpost", 440)] }, Size = new(900, 1130),
            Content =
            [
                new TextI18N("ID33305", Lettering.Reading with { Size = 46 }) { Anchor = Anchor.Bottom, Size = new(760, 180), Offset = new(0, 312) },
                new TextButton(Skins.GreenButton, Lettering.OnGreen, "ID433", OnCloseClick)
                {
                    Anchor = Anchor.Bottom, Size = new(600, 170), Offset = new(0, 110),
                },
            ],
        },
    ];

    /// <summary>
    /// The flag is cleared as soon as the message appears, so it doesn't matter how the player
    /// closes it.
    /// </summary>
    protected override void Refresh() => UserModel.Instance.KictOutGuide(false);

    [PictureScene("team-removed")]
    static void Picture(Host host)
    {
        HallScenes.Stand(host);
        OnShow();
    }
}
