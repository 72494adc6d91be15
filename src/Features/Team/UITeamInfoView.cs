/*
 * Opens with the logo and league that the caller knows, then fills in the rest from two requests,
 * one after the other: the team, then its members. Refresh resets the view and calls Load, which
 * passes the answers to the two Show methods. requestedTeam says which team is wanted, and answers
 * for another ID are dropped; shownTeam and members hold what has arrived, for the list and the
 * buttons. Joining and leaving go through TeamMembership, which closes this view on success, while
 * editing replaces it with UITeamEditView.
 */
using Tumbletray.Sdk;
using Profile = Com.Calvaro.Guild.P.Player;

namespace Tumbletray.Game;

/// <summary>
/// The details of a team: its settings, its members by level, and a button to join or leave it. A tap on a member opens their profile.
/// </summary>
public sealed partial class UITeamInfoView : UIPopUp
{
    readonly TeamLogo teamLogo;
    readonly Label name, description, memberCount, helpCount, requiredLevel;
    readonly TextI18N league, joinMode;
    readonly ListView<TeamMemberCard> memberList;
    readonly Spinner spinner;
    readonly OfflineHint offlineHint;
    readonly TextButton join, leave, edit;
    (string Id, string? Logo, int League) requestedTeam = ("", null, 1);
    /// <summary>
    /// Filled before the members are shown, because the rows look up the leader's ID here and Join
    /// passes this object on.
    /// </summary>
    TeamData shownTeam = new();
    /// <summary>
    /// Sorted by level, highest first. The list reads its rows from here by index, so its Count has
    /// to change together with this array.
    /// </summary>
    Profile[] members = [];

    /// <param name="logo">The team's logo, if it is known already. It is shown until the data has arrived.</param>
    /// <param name="league">The team's league, which decides the frame around the logo.</param>
    public static void OnShow(string teamId, string? logo = null, int league = 1, Action? onClosed = null) =>
        UIManager.Instance.Show<UITeamInfoView>(view => view.requestedTeam = (teamId, logo, league), onClosed);

    public UITeamInfoView()
    {
        var style = TextStyles.OnPanel with { Size = 40, Weight = TextWeight.Black };
        Children =
        [
            DarkBackground(),
            PopUp = new PopUpPanel(TextId.Team, OnCloseClick)
            {
                Scene = new("camp", groundDistance: 340), Size = new(980, 1900),
                Content =
                [
                    teamLogo = new TeamLogo { Anchor = Anchor.Top, Size = new(290), Offset = new(0, -104) },
                    name = new Label("", style with { Size = 64 })
                    {
                        IsPlainText = true, Anchor = Anchor.TopStretch, Size = new(0, 80), Offset = new(0, -398), Wrap = false, SmallestSize = 40,
                    },
                    CreatePill(out league, x: -206), CreatePill(out joinMode, x: 206),
                    description = new Label("", TextStyles.OnPanel with { Size = 38 })
                    {
                        IsPlainText = true, Anchor = Anchor.TopStretch, Size = new(0, 96), Offset = new(0, -486), Ellipsis = true, SmallestSize = 30,
                    },
                    new Stack
                    {
                        Anchor = Anchor.Top, Offset = new(0, -582), Gap = 60,
                        Children = [CreateFact("team", out memberCount), CreateFact("heart", out helpCount), CreateFact("flag_green", out requiredLevel)],
                    },
                    memberList = new ListView<TeamMemberCard>(_ => new(OpenProfile), ShowMember)
                    {
                        Inset = new(-16, 642, -16, 176), Columns = TeamMemberCard.Columns, RowHeight = TeamMemberCard.CardHeight, Gap = 12, Margin = 10,
                    },
                    spinner = new Spinner(),
                    offlineHint = new OfflineHint(Load) { Size = new(760, 260) },
                    join = CreateButton(ButtonStyle.Green, TextId.Join, Join, x: 0),
                    leave = CreateButton(ButtonStyle.Blue, TextId.Leave, Leave, x: 0),
                    edit = CreateButton(ButtonStyle.Green, TextId.Edit, Edit, x: 216),
                ],
            },
        ];

        Stack CreateFact(string iconName, out Label number) => new()
        {
            Gap = 8,
            Children = [new Image { Sprite = Things.SpriteOf(iconName), Size = new(72) }, number = new Label("", style with { Size = 46 })],
        };

        static Image CreatePill(out TextI18N label, float x) => new(Skins.Pill)
        {
            Anchor = Anchor.Top, Size = new(388, 70), Offset = new(x, -300),
            Children = [label = new TextI18N("", TextStyles.OnBlue with { Size = 38 }) { Inset = new(20, 0, 20, 6), Wrap = false }],
        };

        static TextButton CreateButton(ButtonStyle style, string textId, Action tapped, float x) =>
            new(textId, tapped) { Style = style, Anchor = Anchor.Bottom, Size = new(400, 150), Offset = new(x, 84) };
    }

    /// <summary>
    /// Clears what an earlier team may have left in the view. The buttons stay hidden until the
    /// team's data shows whether it is the player's own.
    /// </summary>
    protected override void Refresh()
    {
        teamLogo.Show(requestedTeam.Logo, requestedTeam.League);
        name.Text = "";
        description.Text = "";
        memberCount.Text = "–";
        helpCount.Text = "–";
        requiredLevel.Text = "–";
        members = [];
        memberList.Count = 0;
        league.SetText("");
        joinMode.SetText("");
        spinner.Active = true;
        offlineHint.Active = false;
        join.Active = false;
        leave.Active = false;
        edit.Active = false;
        Load();
    }

    /// <summary>
    /// The offline hint gets this method too. Such a run skips the reset in Refresh, so whatever
    /// has already arrived stays visible.
    /// </summary>
    void Load()
    {
        string teamId = requestedTeam.Id;
        GuildClient.Instance.GetGuildInfo(teamId, info =>
        {
            // The view may have been opened for another team in the meantime. If team 7 was asked
            // for and team 9 is wanted now, the answer for team 7 ends here, and its members
            // aren't requested.
            if (teamId != requestedTeam.Id) return;
            if (info is not null) Show(TeamData.Of(info));
            // The members are requested even if the team's data didn't arrive, so either half can
            // appear without the other.
            GuildClient.Instance.GetAllMembersWithGuild(teamId, profiles =>
            {
                if (teamId != requestedTeam.Id) return;
                spinner.Active = false;
                // One missing answer is enough for the hint.
                offlineHint.Active = info is null || profiles is null;
                if (profiles is not null) Show(profiles);
            });
        }, onMissing: () =>
        {
            // A team that no longer exists has nothing to show, but a late answer mustn't close
            // the view of another team.
            if (teamId == requestedTeam.Id) Close();
        });
    }

    void Show(TeamData team)
    {
        shownTeam = team;
        teamLogo.Show(team.Logo, TeamLeagueModel.LeagueOf(team));
        name.Text = team.Name ?? "";
        description.Text = team.Desc ?? "";
        memberCount.Text = $"{team.CurCount}/{team.Capacity}";
        requiredLevel.Text = $"{team.RequiredLevel}+";
        league.SetText(TeamLeagueModel.NameIdOf(TeamLeagueModel.LeagueOf(team)));
        joinMode.SetText(TeamForm.JoinModeTextId(isOpenToAll: team.Type == (int)GuildJoinModle.Public));
        // For players without a team the left side is null, which differs from the team's ID, so
        // they get the join button.
        bool isOwn = GuildClient.Instance.GetMyGuild()?.Id == team.TeamID;
        join.Active = !isOwn;
        leave.Active = isOwn;
        edit.Active = isOwn && GuildClient.Instance.IsPresident();
        // A lone leave button is in the middle. For the leader it moves to -216, opposite the edit
        // button at 216; as both are 400 wide, a gap of 32 remains between them.
        leave.Offset = leave.Offset with { X = edit.Active ? -216 : 0 };
    }

    void Show(List<Profile> profiles)
    {
        // Adds up the lives given by the present members instead of using the team's own
        // HelpCount.
        helpCount.Text = I18N.FormatNumber(profiles.Sum(static member => member.Help));
        // The list of members is newer than the team's data. If the player wants to join, this number decides whether the team is full.
        shownTeam.CurCount = profiles.Count;
        // The index in this order becomes the place on the card, from 0. Members with equal levels
        // keep the order in which the service sent them.
        members = [.. profiles.OrderByDescending(static member => member.Level)];
        memberList.Count = members.Length;
    }

    /// <summary>Converts a member to a row of a leaderboard.</summary>
    internal static RankData ToRow(Profile player)
    {
        var look = PlayerLook.FromExtension(player.ExtendedInfo);
        // The player's own name and level come from the local UserModel, so the row agrees with
        // the rest of the game even if the service has older values.
        bool isOwn = player.UserId == PlayerData.Id;
        // Some views read TeamID, others TeamNew.
        return new()
        {
            UID = player.UserId, Name = isOwn ? UserModel.Instance.Name : player.UserName, Icon = player.UserIcon,
            Level = isOwn ? UserModel.Instance.CurLevel : (int)player.Level, TeamID = player.GuildId, TeamNew = player.GuildId,
            Frame = look.Frame, NameStyle = look.NameStyle, UserBadge = look.Badge,
        };
    }

    /// <summary>
    /// The leader is recognised by the ID in the team's data, not by the member's role.
    /// </summary>
    void ShowMember(TeamMemberCard row, int i) => row.Init(i, members[i], isTeamLeader: members[i].UserId == shownTeam.CreateUserId);

    /// <summary>
    /// Profiles open from a leaderboard row, so the member is converted first.
    /// </summary>
    static void OpenProfile(Profile player) => ToRow(player).Open();

    /// <summary>
    /// Close runs only after the player has joined. If the team is full or the player declines to
    /// change teams, the details stay open.
    /// </summary>
    void Join() => TeamMembership.Join(shownTeam, Close);

    void Leave() => TeamMembership.Leave(Close);

    void Edit()
    {
        // This view wouldn't notice the saved changes and would go on showing the old settings, so
        // it closes first.
        Close();
        UITeamEditView.OnShow();
    }
}
