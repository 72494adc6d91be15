using Profile = Com.Calvaro.Guild.P.Player;

namespace Tumbletray.Game;

/// <summary>
/// The details of the player's own team: its league, its members and their points this week. The leader can also edit the team and manage
/// its members here.
/// </summary>
public sealed partial class UILaborTeam : UIListPage // alias UITeamDetailsView
{
    /// <summary>
    /// The distance from the top of the page to the camp's lower edge, and from the top of the header to the card with the league.
    /// </summary>
    const float CampBottom = 806, LeagueCardTop = 370;

    const int MembersTab = 0, WeekTab = 1;

    const string ThisWeek = "ID33312";

    readonly CampScenery camp = new();
    readonly TeamHeader nameBoard;
    readonly UITeamLv leagueCard;
    readonly PanelTabs tabs;
    readonly ListView<TeamMemberCard> memberList;
    readonly ListView<PlayerRow> scores;
    readonly Spinner spinner;
    readonly OfflineHint offlineHint;
    readonly TextButton edit, leave;
    IReadOnlyList<Profile> members = [];

    static GuildClient Guild => GuildClient.Instance;

    public static void OnShow() => UIManager.Instance.Show<UITeamDetailsView>();

    public UILaborTeam() : base("team", 0x3FA85A, TextId.MyTeam, headerHeight: 730, footerHeight: 170)
    {
        camp.Arrange(CampBottom);
        Scenery.Foreground = [camp];
        // The board with the team's name replaces the title.
        Title.Active = false;
        Add(nameBoard = new TeamHeader());
        Header.Children =
        [
            leagueCard = new UITeamLv { Anchor = Anchor.TopStretch, Pivot = new(0.5f, 1), Size = new(-48, 344), Offset = new(0, -LeagueCardTop) },
        ];
        List.Children =
        [
            tabs = new PanelTabs([TextId.Members, ThisWeek], _ => ShowChosenTab()) { Anchor = Anchor.TopStretch, Size = new(0, 104), Offset = new(0, -52) },
            memberList = new ListView<TeamMemberCard>(_ => new(OpenMember), ShowMember)
            {
                Inset = new(0, 120, 0, 0), Columns = TeamMemberCard.Columns, RowHeight = TeamMemberCard.CardHeight, Gap = 12, Margin = 8,
            },
            scores = new ListView<PlayerRow>(_ => new(scorePicture: "flag_green") { CupTapped = RankRows.OpenMasters }, ShowScore)
            {
                Inset = new(0, 120, 0, 0), RowHeight = PlayerRow.RowHeight, Gap = 12, Margin = 8, Active = false,
            },
            spinner = new Spinner(),
            offlineHint = new OfflineHint(Load) { Size = new(800, 260) },
        ];
        Footer.Children =
        [
            leave = new TextButton(TextId.Leave, () => TeamMembership.Leave(Close))
            {
                Style = ButtonStyle.Red, Size = new(400, 144), Offset = new(0, 6),
            },
            edit = new TextButton(TextId.Edit, UITeamEditView.OnShow) { Size = new(400, 144), Offset = new(216, 6) },
        ];
        this.KeepUpdated(ShowTeam, EventEnum.TeamProfileChange);
        this.Listen(EventEnum.UILaborTeamUpdate, Load);
    }

    protected override void Refresh()
    {
        members = [];
        memberList.Count = 0;
        spinner.Active = true;
        offlineHint.Active = false;
        ShowLeague();
        Load();
        TeamLeagueModel.Instance.ShowResultIfDue(isPageOpen: () => IsOpen, onClosed: Load);
    }

    void Load()
    {
        if (Guild.GetMyGuild() is not { Id: var teamId }) return;
        Guild.RefreshMyGuild();
        Guild.GetAllMembersWithGuild(teamId, profiles =>
        {
            if (Guild.GetMyGuild()?.Id == teamId) Show(profiles);
        });
        // Loads the points that a team needs in each league.
        TeamLeagueClient.Instance.GetActivityConfigInfor(_ => ShowLeague());
        TeamLeagueModel.Instance.GetRankData(() =>
        {
            ShowLeague();
            scores.Count = TeamLeagueModel.Instance.rankList.Count;
        });
    }

    void ShowLeague() => leagueCard.UpdateFarmScore();

    void Show(List<Profile>? profiles)
    {
        spinner.Active = false;
        offlineHint.Active = profiles is null && members.Count == 0;
        if (profiles is null) return;
        members = [.. profiles.OrderByDescending(static member => member.Level)];
        memberList.Count = members.Count;
    }

    void ShowTeam()
    {
        if (Guild.GetMyGuild() is not { } guild)
        {
            // The player has left the team or was removed from it.
            if (IsOpen) Close();
            return;
        }
        var team = TeamData.Of(guild);
        camp.Show(team);
        nameBoard.Show(team);
        edit.Active = Guild.IsPresident();
        leave.Offset = leave.Offset with { X = edit.Active ? -216 : 0 };
        memberList.Refresh();
    }

    void ShowChosenTab()
    {
        memberList.Active = tabs.Chosen == MembersTab;
        scores.Active = tabs.Chosen == WeekTab;
    }

    void ShowMember(TeamMemberCard row, int i) => row.Init(i, members[i], isTeamLeader: members[i].UserId == Guild.GetMyGuild()?.OwnerId);

    static void ShowScore(PlayerRow row, int i)
    {
        var player = TeamLeagueModel.Instance.rankList[i];
        var look = PlayerLook.FromExtension(player.Extents);
        bool isOwn = player.Uid == PlayerData.Id;
        var member = new RankData
        {
            UID = player.Uid, Name = isOwn ? UserModel.Instance.Name : player.Name, Icon = player.Icon,
            Frame = look.Frame, NameStyle = look.NameStyle, UserBadge = look.Badge,
        };
        // The service may not know the latest points yet, and the game forgets those from before the player left the team and came back.
        long score = isOwn ? Math.Max(player.Score, TeamLeagueModel.Instance.Data.CurScore) : player.Score;
        row.IsLeader = player.Uid == Guild.GetMyGuild()?.OwnerId;
        row.Show(i + 1, member, isOwn, score);
    }

    /// <summary>Opens what the leader can do with a member. Everybody else sees the member's profile.</summary>
    void OpenMember(Profile player)
    {
        bool isOwn = player.UserId == PlayerData.Id;
        if (Guild.IsPresident() && !isOwn)
        {
            UIEditorLeaderView.OnShow(player);
            return;
        }
        // The player's own profile is a page of the hall, which this view would cover.
        if (isOwn) Close();
        UITeamInfoView.ToRow(player).Open();
    }
}
