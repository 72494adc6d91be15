using Com.Calvaro.Guild.P;

namespace Tumbletray.Game;

/// <summary>
/// The hall's team page. Beginners see what teams offer, players without a team can find one, and members see their own team. The page
/// checks every second which of these is due, because the service can come and go.
/// </summary>
public sealed class HallTeam : HallPage
{
    /// <summary>The number of seconds before a missing answer from the service is shown as a problem.</summary>
    const int Patience = 3;

    /// <summary>
    /// The distance from the top of the page to the camp's lower edge: while teams are locked, behind a team's chat, and without a
    /// connection.
    /// </summary>
    const float Alone = 1420, Behind = 724, Dark = 1640;

    readonly CampScene camp;
    readonly RectNode locked, connecting, ropes;
    readonly Spinner waiting;
    readonly WoodenSign offline;
    readonly UILaborGetLive home;
    RectNode? shown;
    int waited;
    bool isOpen;

    public HallTeam() : base("team")
    {
        Children =
        [
            camp = new CampScene(),
            locked = new TeamPromise { Active = false },
            connecting = new RectNode("connecting")
            {
                Anchor = Anchor.Fill, Active = false,
                Children =
                [
                    waiting = new Spinner { Anchor = Anchor.Top, Offset = new(0, -380) },
                    ropes = WoodenSign.Ropes(320, 300),
                    offline = new WoodenSign(new(880, 280), "ID33300") { Anchor = Anchor.Top, Offset = new(0, -400) },
                ],
            },
            Browser = new UILaborOpen { Active = false },
            home = new UILaborGetLive(camp) { Active = false },
        ];
        this.Listen(EventEnum.TeamProfileChange, Look);
        this.EachSecond(Look);
    }

    internal UILaborOpen Browser { get; }

    /// <summary>The margins of the page's content. At the bottom they leave out what the tabs cover.</summary>
    internal static Inset Room => new(24, 150, 24, TabHeight + 24);

    void Look()
    {
        var team = QZGuildAgentMgr.Instance;
        RectNode next = UserModel.Instance.CurLevel < TeamModel.unlockLevel ? locked
            : !(team.IsInit || team.IsPretending) ? connecting
            : team.IsGuildMember() ? home
            : Browser;
        waited = next == connecting ? waited + 1 : 0;
        (waiting.Active, offline.Active, ropes.Active) = (waited <= Patience, waited > Patience, waited > Patience);
        offline.Say(GameController.Instance.netWorkState == NetWorkState.ConnectionLost ? "ID34800" : "ID33300");
        float end = next == home ? Behind : next == Browser ? UILaborOpen.CampHeight + 60 : next == connecting ? Dark : Alone;
        camp.Stand(end, isLit: !offline.Active || next != connecting);
        if (next != home) camp.Show(null);
        if (next == shown) return;
        Leave(shown);
        shown?.Active = false;
        next.Active = true;
        shown = next;
        if (isOpen) Enter();
    }

    public override void Open()
    {
        isOpen = true;
        Look();
        Enter();
    }

    void Enter()
    {
        TeamModel.UpdateDots();
        if (shown == home) home.Open();
        else if (shown == Browser) Browser.Open();
        if (UserModel.Instance.Data.IskictOutGuide) UIKickOutTipView.OnShow();
    }

    public override void Leave()
    {
        isOpen = false;
        Leave(shown);
    }

    void Leave(RectNode? page)
    {
        if (page == home) home.Leave();
    }

    /// <summary>For pictures: opens the page, with a team if there is one.</summary>
    internal static HallTeam Show(Host host, GuildInfo? team = null)
    {
        GameStart.Skip(host);
        UserModel.Instance.SetLevel(120);
        QZGuildAgentMgr.Instance.Pretend(team);
        UIHallView.OnShow();
        return (HallTeam)UIHallView.Instance!.Jump(OpenType.Team)!;
    }

    [PictureScene("team-locked")]
    static void LockedPicture(Host host)
    {
        GameStart.Skip(host);
        UserModel.Instance.SetLevel(12);
        UIHallView.OnShow();
        UIHallView.Instance!.Jump(OpenType.Team);
    }

    [PictureScene("team-offline")]
    static void OfflinePicture(Host host)
    {
        LockedPicture(host);
        UserModel.Instance.SetLevel(40);
        var page = (HallTeam)UIHallView.Instance!.Jump(OpenType.Team)!;
        for (int i = 0; i <= Patience; i++) page.Look();
    }

    [PictureScene("team-lost")]
    static void LostPicture(Host host)
    {
        GameController.Instance.netWorkState = NetWorkState.ConnectionLost;
        OfflinePicture(host);
    }

    [PictureScene("team-browser")]
    static void BrowserPicture(Host host) => Show(host).Browser.Show(SomeTeams);

    [PictureScene("team-create")]
    static void CreatePicture(Host host) => Show(host).Browser.ShowCreation();

    [PictureScene("team-home")]
    static void HomePicture(Host host)
    {
        var home = Show(host, SomeTeams[0]).home;
        TeamChat.Instance.Pretend();
        TeamDailyReward.Instance.SetRank(0);
        home.ShowRank(0);
    }

    /// <summary>The chat when there is nothing left to claim.</summary>
    [PictureScene("team-talk")]
    static void TalkPicture(Host host)
    {
        var home = Show(host, SomeTeams[0]).home;
        TeamChat.Instance.Pretend();
        foreach (var gift in TeamChat.Instance.GetMessageAllList().FindAll(static info => info.IsPending)) TeamChat.Instance.Claim(gift);
        TeamModel.Instance.SethelpCdTime();
        home.Open();
    }

    /// <summary>A team that is close to the places with prizes.</summary>
    [PictureScene("team-ninth")]
    static void NinthPicture(Host host)
    {
        TalkPicture(host);
        ((HallTeam)UIHallView.Instance!.Jump(OpenType.Team)!).home.ShowRank(8);
    }

    [PictureScene("team-chat-long")]
    static void LongPicture(Host host)
    {
        Show(host, SomeTeams[0]);
        TeamChat.Instance.Pretend(more: 1000);
    }

    static readonly string[] names = ["Night Owls", "Cosy Corner", "Maple Mates", "Biscuit Fans", "Moonlight Club", "The Jam Jars", "Happy Campers"];

    internal static List<GuildInfo> SomeTeams =>
    [
        .. Enumerable.Range(0, 20).Select(static i => new GuildInfo
        {
            Id = $"{i + 1}", Name = names[i % names.Length], Description = "Lives for everybody!", Badge = $"ui_gh_gicon_{i * 5 + 3}",
            Count = (uint)(50 - i * 2), MaxCount = 50, Help = (uint)(4100 - i * 170), Level = i % 3 == 0 ? 31u : 100, Type = 1,
            ExtendedInfo = $$"""{"TeamLvkey": {{5 - i / 4}}}""",
        }),
    ];
}

/// <summary>Shows beginners what teams offer and how far away their level is.</summary>
sealed class TeamPromise : RectNode
{
    readonly ProgressBar way;

    public TeamPromise()
    {
        Anchor = Anchor.Fill;
        Children =
        [
            WoodenSign.Ropes(300, 310),
            new WoodenSign(new(820, 200), "ID918", TeamModel.unlockLevel) { Anchor = Anchor.Top, Offset = new(0, -380) },
            new Stack { Anchor = Anchor.Top, Offset = new(0, -1560), Gap = 40, Children = [Card("heart"), Card("gift"), Card("speech")] },
            way = new ProgressBar { Anchor = Anchor.Top, Size = new(830, 76), Offset = new(0, -1762) },
        ];
        this.EachSecond(() => way.Show(UserModel.Instance.CurLevel, TeamModel.unlockLevel));
    }

    static Image Card(string thing) => new(Skins.Row)
    {
        Size = new(250, 240),
        Children = [new Image { Sprite = Things.Portrait(thing), Size = new(180), Offset = new(0, 6) }],
    };
}

/// <summary>A wooden board with a text that hangs in the camp.</summary>
sealed class WoodenSign : Image
{
    /// <summary>The colour of dark letters and of outlines on wood.</summary>
    public static readonly Colour Dark = 0x7A3E10;

    static readonly Sprite rope = Sprite.Painted("camp rope", new(18, 400), static p =>
        Colour.Mix(0x8A5A30, 0xFFE2AE, 0.5f + 0.5f * MathF.Sin((p.Y + p.X * 0.9f) / 3.6f)).Fade(Math.Clamp(7.5f - MathF.Abs(p.X), 0, 1)));

    readonly TextI18N text;

    public WoodenSign(Vector2 size, string textId, params object[] args) : base(Skins.Tray)
    {
        Size = size;
        Children =
        [
            Grain(),
            text = new TextI18N(textId, Lettering.Over(Dark) with { Size = 56 }, args) { Inset = new(50, 20, 50, 40), SmallestSize = 36 },
        ];
    }

    public void Say(string textId) => text.SetKeyId(textId);

    /// <summary>Creates the grain of the wood, which belongs below everything else on a board.</summary>
    public static Image Grain() => new(Skins.Grain) { Inset = new(22, 20, 22, 36) };

    /// <summary>
    /// Creates the two ropes on which a board hangs. They come down from above the page, to the left and right of the board's middle.
    /// </summary>
    public static RectNode Ropes(float apart, float high) => new()
    {
        Anchor = Anchor.Top,
        Children = [.. ((int[])[-1, 1]).Select(side => new Image(rope) { Pivot = new(0.5f, 0), Offset = new(side * apart, -high) })],
    };
}
