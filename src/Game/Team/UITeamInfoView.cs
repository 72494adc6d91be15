/*
 * Shows a team's details and lets its president edit them. UITeamInfoView first displays what its
 * caller knows, then Load asks the guild service for the team and after that for its members, and
 * the two Show methods fill in each answer. While something is missing, a notice is visible and
 * Load is repeated every few seconds. Joining and leaving go through TeamDoor, which closes the
 * view on success. UITeamEditView works on a copy of the player's own team and sends it back when
 * saved.
 */
using Tumbletray.Sdk;
using Profile = Com.Calvaro.Guild.P.Player;

namespace Tumbletray.Game;

/// <summary>
/// The details of a team: its settings, its members by level, and a button to join or leave it. A tap on a member opens their profile.
/// </summary>
public sealed class UITeamInfoView : UIEffectPanel
{
    const int TryAgainAfter = 5;

    readonly TeamCom sign;
    readonly Label name, words, people, help, level;
    readonly TextI18N league, mode;
    readonly ListView<LaborStarItem> members;
    readonly Spinner waiting;
    readonly TextI18N offline;
    readonly TextButton join, leave, edit;
    (string Id, string? Logo, int Level) team = ("", null, 1);
    /// <summary>
    /// The team as last received. The rows read the leader from it, and joining uses its limits.
    /// </summary>
    TeamData data = new();
    /// <summary>
    /// Sorted as displayed; row i of the list shows entry i.
    /// </summary>
    Profile[] players = [];
    int seconds;

    /// <param name="logo">The team's sign, if it is known already. It is shown until the data has arrived.</param>
    public static void OnShow(string teamId, string? logo = null, int level = 1, Action? closed = null) =>
        UIManager.Instance.Show<UITeamInfoView>(view => view.team = (teamId, logo, level), closed);

    public UITeamInfoView()
    {
        var letters = Lettering.Reading with { Size = 40, Weight = TextWeight.Black };
        Children =
        [
            PopUpBk(),
            PopUp = new PopUpPanel("ID420", OnCloseClick)
            {
                Stage = new("camp", 340), Size = new(980, 1900),
                Content =
                [
                    sign = new TeamCom { Anchor = Anchor.Top, Size = new(290), Offset = new(0, -104) },
                    name = new Label("", letters with { Size = 64 })
                    {
                        Plain = true, Anchor = Anchor.TopStretch, Size = new(0, 80), Offset = new(0, -398), Wrap = false, SmallestSize = 40,
                    },
                    Badge(out league, -206), Badge(out mode, 206),
                    words = new Label("", Lettering.Reading with { Size = 38 })
                    {
                        Plain = true, Anchor = Anchor.TopStretch, Size = new(0, 56), Offset = new(0, -466), Ellipsis = true, Wrap = false,
                    },
                    new Stack
                    {
                        Anchor = Anchor.Top, Offset = new(0, -546), Gap = 60,
                        Children = [Fact("team", out people), Fact("heart", out help), Fact("flag_green", out level)],
                    },
                    members = new ListView<LaborStarItem>(_ => new(Touch), (row, i) => row.Init(i, players[i], players[i].UserId == data.CreateUserId))
                    {
                        Inset = new(-16, 606, -16, 176), Columns = LaborStarItem.InARow, RowHeight = LaborStarItem.High, Gap = 12, Margin = 10,
                    },
                    waiting = new Spinner(),
                    offline = new TextI18N("ID33300", Lettering.Reading with { Size = 46 }) { Size = new(760, 260) },
                    join = Choice(Skins.GreenButton, Lettering.OnGreen, "ID30213", OnJionBtn, 0),
                    leave = Choice(Skins.BlueButton, Lettering.OnBlue, "ID30214", OnLevelBtn, 0),
                    edit = Choice(Skins.GreenButton, Lettering.OnGreen, "ID34951", OnEditorBtn, 216),
                ],
            },
        ];

        // Seconds count only while the notice is visible, so the first retry comes with the fifth
        // of them and the next with the tenth. The notice stays up during a retry, because Load
        // changes it only when the members' answer arrives.
        this.EachSecond(() =>
        {
            if (offline.Active && ++seconds % TryAgainAfter == 0) Load();
        });

        // These helpers hand out the inner label, so that the constructor can keep it in a field
        // while the surrounding node goes into the tree.
        Stack Fact(string thing, out Label number) => new()
        {
            Gap = 8,
            Children = [new Image { Sprite = Things.Portrait(thing), Size = new(72) }, number = new Label("", letters with { Size = 46 })],
        };

        static Image Badge(out TextI18N words, float x) => new(Skins.Pill)
        {
            Anchor = Anchor.Top, Size = new(388, 70), Offset = new(x, -300),
            Children = [words = new TextI18N("", Lettering.OnBlue with { Size = 38 }) { Inset = new(20, 0, 20, 6), Wrap = false }],
        };

        static TextButton Choice(Sprite skin, TextStyle letters, string textId, Action clicked, float x) =>
            new(skin, letters, textId, clicked) { Anchor = Anchor.Bottom, Size = new(400, 150), Offset = new(x, 84) };
    }

    protected override void Refresh()
    {
        // Removes what an earlier team left behind, and shows the sign and level that the caller
        // passed until the real ones arrive. The buttons stay hidden until then, since they would
        // act on old data.
        sign.Show(team.Logo, team.Level);
        (name.Text, words.Text, people.Text, help.Text, level.Text, players, members.Count) = ("", "", "–", "–", "–", [], 0);
        league.SetKeyId("");
        mode.SetKeyId("");
        (waiting.Active, offline.Active, join.Active, leave.Active, edit.Active) = (true, false, false, false, false);
        Load();
    }

    /// <summary>
    /// Each answer is compared with the team that is wanted now. If the view has moved on from team
    /// 7 to team 9, late answers about 7 are dropped.
    /// </summary>
    void Load()
    {
        string asked = team.Id;
        QZGuildAgentMgr.Instance.GetGuildInfo(asked, info =>
        {
            if (asked != team.Id) return;
            if (info is not null) Show(TeamData.Of(info));
            // Members are requested even if the team's details failed. Only this second answer
            // ends the waiting, and a null in either one brings up the notice. If the details
            // arrive without members, the upper part is filled in and the notice still shows.
            QZGuildAgentMgr.Instance.GetAllMembersWithGuild(asked, players =>
            {
                if (asked != team.Id) return;
                (waiting.Active, offline.Active) = (false, info is null || players is null);
                if (players is not null) Show(players);
            });
        }, gone: () =>
        {
            if (asked == team.Id) Close();
        });
    }

    void Show(TeamData team)
    {
        data = team;
        sign.Show(team.Logo, TeamLvModel.LevelOf(team));
        (name.Text, words.Text, people.Text, level.Text) = (team.Name ?? "", team.Desc ?? "", $"{team.CurCount}/{team.Capacity}", $"{team.RequiredLevel}+");
        league.SetKeyId(TeamLvModel.NameOf(TeamLvModel.LevelOf(team)));
        mode.SetKeyId(team.Type == (int)GuildJoinModle.Public ? "ID462" : "ID463");
        // Teams that are full or ask for a higher level get a join button too; TeamDoor explains
        // the objection after the tap.
        bool isOwn = QZGuildAgentMgr.Instance.GetMyGuild()?.Id == team.TeamID;
        (join.Active, leave.Active, edit.Active) = (!isOwn, isOwn, isOwn && QZGuildAgentMgr.Instance.IsPresident());
        // The edit button sits at 216. Moving this one to -216 puts the centres 432 apart, which
        // leaves a gap of 32 between buttons that are 400 wide. Alone, it returns to the middle.
        leave.Offset = leave.Offset with { X = edit.Active ? -216 : 0 };
    }

    void Show(List<Profile> players)
    {
        help.Text = I18N.Amount(players.Sum(static player => player.Help));
        // The members actually received replace the service's count, so the check for a full team
        // in TeamDoor uses this number.
        data.CurCount = players.Count;
        // Has to be set before the count, because the list builds its rows from this array.
        // Members of equal level keep the order in which they came.
        this.players = [.. players.OrderByDescending(static player => player.Level)];
        members.Count = players.Count;
    }

    /// <summary>Converts a member to a row of a leaderboard.</summary>
    internal static RankData Row(Profile player)
    {
        var look = PlayerLook.Read(player.ExtendedInfo);
        // The player's own name and level come from the local user data instead of the service's
        // record, so the row agrees with the rest of the game.
        bool isOwn = player.UserId == QZGuildAgentMgr.Instance.GetUserId;
        return new()
        {
            UID = player.UserId, Name = isOwn ? UserModel.Instance.username : player.UserName, Icon = player.UserIcon,
            Level = isOwn ? UserModel.Instance.CurLevel : (int)player.Level, TeamID = player.GuildId, TeamNew = player.GuildId,
            HeadFrame = look.Frame, NameFront = look.Front, UserBadge = look.Badge,
        };
    }

    static void Touch(Profile player) => Row(player).Open();

    /// <summary>
    /// The data is filled by now, because the button appears only once the team has been shown.
    /// </summary>
    void OnJionBtn() => TeamDoor.Join(data, Close);

    void OnLevelBtn() => TeamDoor.Leave(Close);

    void OnEditorBtn()
    {
        Close();
        UITeamEditView.OnShow();
    }

    [PictureScene("team-info")]
    static void Picture(Host host)
    {
        HallTeam.Show(host);
        OnShow("7", "ui_gh_gicon_7", 3);
        var view = UIManager.Instance.GetUIPanle<UITeamInfoView>()!;
        var team = TeamData.Of(HallTeam.SomeTeams[3]);
        // Matches the third sample member, so that one row is marked as the leader's.
        team.CreateUserId = "3";
        view.Show(team);
        view.Show(SomeMembers);
        (view.waiting.Active, view.offline.Active) = (false, false);
    }

    /// <summary>
    /// Member 2 has level 386 and 80 helps, member 12 has 316 and 30. With more than 18 members the
    /// helps would drop below zero before the cast to uint.
    /// </summary>
    internal static List<Profile> SomeMembers =>
    [
        .. Enumerable.Range(1, 12).Select(static i => new Profile
        {
            UserId = $"{i}", UserName = EventScenes.NameOf(i), UserIcon = $"{i}",
            // The first member shows how very large numbers look.
            Level = i == 1 ? 9940u : (uint)(400 - i * 7), Help = i == 1 ? 1274u : (uint)(90 - i * 5), Role = i == 3 ? 2u : 4,
        }),
    ];
}

/// <summary>Lets the leader change the team's settings.</summary>
public sealed class UITeamEditView : UIEffectPanel
{
    readonly TeamForm form;
    TeamData team = new();
    /// <summary>
    /// True from the tap until the service answers, so that a second tap doesn't send the settings
    /// again.
    /// </summary>
    bool isSaving;

    public static void OnShow() => UIManager.Instance.Show<UITeamEditView>();

    public UITeamEditView() => Children =
    [
        PopUpBk(),
        PopUp = new PopUpPanel("ID420", OnCloseClick)
        {
            Stage = new("woods", 262, isFree: true), Size = new(980, TeamForm.High + 400),
            Content =
            [
                form = new TeamForm(isNew: false) { Anchor = Anchor.TopStretch, Pivot = new(0.5f, 1), Size = new(0, TeamForm.High) },
                new TextButton(Skins.GreenButton, Lettering.OnGreen, "ID30207", OnClickChangeLabor)
                {
                    Anchor = Anchor.Bottom, Size = new(520, 170), Offset = new(0, 90),
                },
            ],
        },
    ];

    protected override void Refresh()
    {
        // The form and the field share one object made from the service's record. What the form
        // doesn't edit, such as ID and name, is therefore sent back as it came.
        if (QZGuildAgentMgr.Instance.GetMyGuild() is { } own) form.Show(team = TeamData.Of(own));
    }

    void OnClickChangeLabor()
    {
        if (isSaving) return;
        isSaving = true;
        (team.Logo, team.Desc, team.RequiredLevel) = (form.Logo, form.Words.Trim(), form.RequiredLevel);
        team.Type = (int)(form.IsOpenToAll ? GuildJoinModle.Public : GuildJoinModle.Private);
        QZGuildAgentMgr.Instance.UpdateGuildInfo(team, isSucess =>
        {
            isSaving = false;
            // After a failure the view stays open with the entries in place, so the player can try
            // again.
            if (isSucess) Close();
            else UITipView.OnShow(I18N.GetText("ID33302"));
        });
    }

    [PictureScene("team-edit")]
    static void Picture(Host host)
    {
        HallTeam.Show(host, HallTeam.SomeTeams[2]);
        OnShow();
    }
}
