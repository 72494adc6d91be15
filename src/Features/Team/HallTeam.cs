namespace Tumbletray.Game;

/// <summary>
/// The hall's team page. Beginners see what teams offer, players without a team can find one, and members see their own team. The page
/// checks every second which of these is due, because the service can come and go.
/// </summary>
public sealed partial class HallTeam : HallPage
{
    /// <summary>The number of seconds before a missing answer from the service is shown as a problem.</summary>
    const int OfflineDelay = 3;

    /// <summary>
    /// The distance from the top of the page to the camp's lower edge: while teams are locked, behind a team's chat, and without a
    /// connection.
    /// </summary>
    const float LockedCampBottom = 1420, ChatCampBottom = 724, OfflineCampBottom = 1640;

    readonly CampScenery camp;
    readonly RectNode lockedPage, connectingPage, ropes;
    readonly Spinner spinner;
    readonly WoodenSign offlineSign;
    readonly UIOwnTeamView ownTeamPage;
    RectNode? currentPage;
    int secondsConnecting;
    bool isOpen;

    public HallTeam() : base("team")
    {
        Children =
        [
            camp = new CampScenery(),
            lockedPage = new TeamPreview { Active = false },
            connectingPage = new RectNode("connecting")
            {
                Anchor = Anchor.Fill, Active = false,
                Children =
                [
                    spinner = new Spinner { Anchor = Anchor.Top, Offset = new(0, -380) },
                    ropes = WoodenSign.CreateRopes(distance: 320, height: 300),
                    offlineSign = new WoodenSign(new(880, 280), TextId.TeamsAreUnreachable) { Anchor = Anchor.Top, Offset = new(0, -400) },
                ],
            },
            Browser = new UIFindTeamView { Active = false },
            ownTeamPage = new UIOwnTeamView(camp) { Active = false },
        ];
        this.Listen(EventEnum.TeamProfileChange, ShowDuePage);
        this.EachSecond(ShowDuePage);
    }

    internal UIFindTeamView Browser { get; }

    /// <summary>The margins of the page's content. At the bottom they leave out what the tabs cover.</summary>
    internal static Inset Margins => new(24, 150, 24, TabHeight + 24);

    /// <summary>What the page should show now.</summary>
    RectNode DuePage
    {
        get
        {
            var service = GuildClient.Instance;
            if (UserModel.Instance.CurLevel < TeamModel.unlockLevel) return lockedPage;
            if (!service.IsInit && !service.IsShowingSamples) return connectingPage;
            return service.IsGuildMember() ? ownTeamPage : Browser;
        }
    }

    void ShowDuePage()
    {
        var duePage = DuePage;
        ShowConnection(isConnecting: duePage == connectingPage);
        // Without a connection, the camp looks deserted.
        camp.Arrange(CampBottomOf(duePage), isFireLit: !offlineSign.Active);
        if (duePage != ownTeamPage) camp.Show(team: null);
        if (duePage == currentPage) return;
        Leave(currentPage);
        currentPage?.Active = false;
        duePage.Active = true;
        currentPage = duePage;
        if (isOpen) OpenCurrentPage();
    }

    /// <summary>Called every second. Shows a sign if connecting to the service takes too long.</summary>
    void ShowConnection(bool isConnecting)
    {
        secondsConnecting = isConnecting ? secondsConnecting + 1 : 0;
        bool isOffline = secondsConnecting > OfflineDelay;
        spinner.Active = !isOffline;
        offlineSign.Active = isOffline;
        ropes.Active = isOffline;
        bool isConnectionLost = GameController.Instance.netWorkState == NetWorkState.ConnectionLost;
        offlineSign.SetTextId(isConnectionLost ? TextId.RestartMayHelp : TextId.TeamsAreUnreachable);
    }

    float CampBottomOf(RectNode page)
    {
        if (page == ownTeamPage) return ChatCampBottom;
        // The tabs below the camp cover its lower edge.
        if (page == Browser) return UIFindTeamView.CampHeight + 60;
        return page == connectingPage ? OfflineCampBottom : LockedCampBottom;
    }

    public override void OnOpened()
    {
        // While isOpen is false, ShowDuePage doesn't open the page, which then happens here in any case.
        ShowDuePage();
        isOpen = true;
        OpenCurrentPage();
    }

    void OpenCurrentPage()
    {
        TeamModel.UpdateDots();
        if (currentPage == ownTeamPage) ownTeamPage.Open();
        else if (currentPage == Browser) Browser.Open();
        bool wasRemovedFromTeam = UserModel.Instance.Data.IskictOutGuide;
        if (wasRemovedFromTeam) UIKickOutTipView.OnShow();
    }

    public override void OnLeft()
    {
        isOpen = false;
        Leave(currentPage);
    }

    void Leave(RectNode? page)
    {
        if (page == ownTeamPage) ownTeamPage.Leave();
    }
}

/// <summary>Shows beginners what teams offer and how far away their level is.</summary>
sealed class TeamPreview : RectNode
{
    const string TeamsOpenAtLevel = "ID918";

    readonly ProgressBar levelProgress;

    public TeamPreview()
    {
        Anchor = Anchor.Fill;
        Children =
        [
            WoodenSign.CreateRopes(distance: 300, height: 310),
            new WoodenSign(new(820, 200), TeamsOpenAtLevel, TeamModel.unlockLevel) { Anchor = Anchor.Top, Offset = new(0, -380) },
            new Stack { Anchor = Anchor.Top, Offset = new(0, -1560), Gap = 40, Children = [CreateCard("heart"), CreateCard("gift"), CreateCard("speech")] },
            levelProgress = new ProgressBar { Anchor = Anchor.Top, Size = new(830, 76), Offset = new(0, -1762) },
        ];
        this.EachSecond(() => levelProgress.Show(UserModel.Instance.CurLevel, TeamModel.unlockLevel));
    }

    static Image CreateCard(string iconName) => new(Skins.Row)
    {
        Size = new(250, 240),
        Children = [new Image { Sprite = Things.SpriteOf(iconName), Size = new(180), Offset = new(0, 6) }],
    };
}
