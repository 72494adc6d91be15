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

    readonly RectNode locked, connecting;
    readonly Spinner waiting;
    readonly CampNotice offline;
    readonly UILaborGetLive home;
    RectNode? shown;
    int waited;
    bool isOpen;

    public HallTeam()
    {
        Children =
        [
            Moods.Of("team"),
            locked = new CampNotice("tent", "ID918", TeamModel.unlockLevel) { Active = false },
            connecting = new RectNode("connecting") { Anchor = Anchor.Fill, Active = false, Children = [waiting = new Spinner(), offline = new CampNotice("campfire", "ID33300")] },
            Browser = new UILaborOpen { Active = false },
            home = new UILaborGetLive { Active = false },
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
        RectNode next = UserModel.Instance.CurLevel < TeamModel.unlockLevel ? locked : !(team.IsInit || team.IsPretending) ? connecting : team.IsGuildMember() ? home : Browser;
        waited = next == connecting ? waited + 1 : 0;
        (waiting.Active, offline.Active) = (waited <= Patience, waited > Patience);
        offline.Say(GameController.Instance.netWorkState == NetWorkState.ConnectionLost ? "ID34800" : "ID33300");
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
        if (shown != locked) TeamModel.Instance.IsOpenTeam = true;
        GameController.Instance.ReadDotMgr.UpdateDot(RedDotType.Team);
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

    [PictureScene("team-chat-long")]
    static void LongPicture(Host host)
    {
        Show(host, SomeTeams[0]);
        TeamChat.Instance.Pretend(more: 1000);
    }

    internal static List<GuildInfo> SomeTeams =>
    [
        .. Enumerable.Range(0, 20).Select(static i => new GuildInfo
        {
            Id = $"{i + 1}", Name = $"{i * 7919 % 1000:D3}", Description = "7 7 7", Badge = $"ui_gh_gicon_{i * 5 + 3}", Count = (uint)(50 - i * 2), MaxCount = 50, Help = (uint)(4100 - i * 170),
            Level = i % 3 == 0 ? 31u : 100, Type = 1, ExtendedInfo = $$"""{"TeamLvkey": {{5 - i / 4}}}""",
        }),
    ];
}

/// <summary>A picture from the camp and a friendly word where there is nothing else to show.</summary>
sealed class CampNotice : RectNode
{
    readonly TextI18N text;

    public CampNotice(string thing, string textId, params object[] args)
    {
        Anchor = Anchor.Fill;
        Children =
        [
            new Image { Sprite = Things.LargePortrait(thing), Size = new(440), Offset = new(0, 130) }
                .Repeat(static picture => new Sequence().Append(picture.ScaleTo(new Vector3(1.02f, 0.98f, 1), 1.1f, Ease.InOutSine)).Append(picture.ScaleTo(1, 1.1f, Ease.InOutSine))),
            new Image { Sprite = Things.Portrait("scout"), Size = new(250), Offset = new(-340, 70) },
            new Image { Sprite = Things.Portrait("flag_green"), Size = new(250), Offset = new(340, 110) },
            text = new TextI18N(textId, Lettering.OnScene with { Size = 52 }, args) { Size = new(820, 220), Offset = new(0, -210) },
        ];
    }

    public void Say(string textId) => text.SetKeyId(textId);
}
