using Com.Calvaro.Guild.P;

namespace Tumbletray.Game;

/// <summary>
/// The hall's page of teams: closed for beginners, then a place to find a team, then the team's own. It always looks for itself
/// which of them is due, also when the service comes and goes.
/// </summary>
public sealed class HallTeam : HallPage
{
    /// <summary>So many seconds nobody worries about a slow answer.</summary>
    const int Patience = 3;

    /// <summary>How far below the page's upper edge the camp ends: where it is all there is to see, and where the team talks in front of it.</summary>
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

    /// <summary>Under the tabs nothing can be seen.</summary>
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

    /// <summary>For pictures.</summary>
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

    /// <summary>Nothing waits any more.</summary>
    [PictureScene("team-talk")]
    static void TalkPicture(Host host)
    {
        var home = Show(host, SomeTeams[0]).home;
        TeamChat.Instance.Pretend();
        foreach (var gift in TeamChat.Instance.GetMessageAllList().FindAll(static info => info.IsPending)) TeamChat.Instance.Claim(gift);
        TeamModel.Instance.SethelpCdTime();
        home.Open();
    }

    /// <summary>A team that is near the prizes of the best.</summary>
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

/// <summary>What a team will bring, and how near it is.</summary>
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

/// <summary>A board that hangs in the camp, with a word on it.</summary>
sealed class WoodenSign : Image
{
    /// <summary>Around letters on wood.</summary>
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

    /// <summary>Lines of wood, to lie below what stands on a board.</summary>
    public static Image Grain() => new(Skins.Grain) { Inset = new(22, 20, 22, 36) };

    /// <summary>What it hangs on: two ropes from above the page, so far from its middle.</summary>
    public static RectNode Ropes(float apart, float high) => new()
    {
        Anchor = Anchor.Top,
        Children = [.. ((int[])[-1, 1]).Select(side => new Image(rope) { Pivot = new(0.5f, 0), Offset = new(side * apart, -high) })],
    };
}
