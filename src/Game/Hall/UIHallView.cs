namespace Tumbletray.Game;

/// <summary>The hall's pages, in the order of their tabs. Power is the player's own page.</summary>
public enum OpenType { Shop, Power, Main, Team, Rank }

/// <summary>
/// The main screen: five pages side by side and the tabs that lead to them. It is built once and kept; after a level it
/// shows the middle page again. A page that isn't there yet is closed: its tab answers with a friendly word.
/// </summary>
public sealed class UIHallView : UIPanel
{
    readonly PageFrame?[] pages = new PageFrame?[5];
    readonly PageView scrollRectview;
    HallPage? openPage;
    readonly Sky sky;
    readonly TabBar tabs;
    readonly RectNode mask;
    readonly HallHome hallHome;
    Action? loadAreaCall;
    Routine? news;

    public static UIHallView? Instance => UIManager.Instance.GetUIPanle<UIHallView>();

    /// <summary>The page that was asked for last.</summary>
    public OpenType curopenType { get; private set; } = OpenType.Main;

    public HallHome HallHome => hallHome;

    /// <summary>The player's home.</summary>
    internal HomeScenery Scenery { get; }

    /// <param name="loadAreaCall">Called the first time, when the home page is ready.</param>
    public static void OnShow(Action? loadAreaCall = null) => UIManager.Instance.Show<UIHallView>(view => view.loadAreaCall = loadAreaCall);

    public static void OnClose() => UIManager.Instance.Hide<UIHallView>();

    public UIHallView()
    {
        hallHome = new HallHome();
        foreach (var owner in Features.Who<IHallPage>()) pages[(int)owner.HallPage] = new(owner);
        Children =
        [
            sky = new Sky { Order = 1 },
            Scenery = new HomeScenery(),
            scrollRectview = new PageView
            {
                Anchor = Anchor.Fill,
                Pages = [.. pages.Select((page, i) => i == (int)OpenType.Main ? hallHome : page ?? new RectNode())],
                FillsWindow = true,
                Opens = static page => Instance?.IsOpen((OpenType)page) ?? false,
            },
            tabs = new TabBar(type => InitScroll(type, isPlaySpound: true)),
            mask = new RectNode("mask") { Anchor = Anchor.Fill, Touchable = true, Active = false },
        ];
    }

    protected override void OnLoadFinish()
    {
        // In the same frame, or there would be a hole where the home is.
        scrollRectview.Slid += CoverHome;
        scrollRectview.Jump((int)OpenType.Main);
        scrollRectview.PageChanged += page => InitScroll((OpenType)page, isPlaySpound: true);
        Enter();
        hallHome.Init(loadAreaCall);
        Host.Current.Screen.Add(new HallAhead(this) { Order = -1 });
        VanteoSdkManager.Instance.InAppAndSendPush();
        if (UserModel.Instance.CurLevel > 1)
        {
            hallHome.ShowNews();
            return;
        }
        // There is nothing to do here yet for a new player.
        OnClose();
        LevelGameContoller.Instance.Init();
    }

    protected override void OnRefreshView()
    {
        Enter();
        SetHideMask();
        InitScroll(OpenType.Main, isPlaySpound: true);
        hallHome.UIAniShow();
        news?.Stop();
        news = After(HallHome.AniTime, hallHome.ShowNews);
    }

    static void Enter()
    {
        GameController.Instance.SetGameState(GameState.GameState_Hall);
        GameController.Instance.playHallBgMusic();
    }

    /// <summary>Turns to a page.</summary>
    public void InitScroll(OpenType open, bool isPlaySpound)
    {
        if (curopenType == open) return;
        if (isPlaySpound) SoundManager.Instance.PlaySound("click.mp3");
        if (!IsOpen(open))
        {
            UITipView.OnShow(I18N.GetText("ID30016"));
            return;
        }
        curopenType = open;
        tabs.Choose(open);
        scrollRectview.Page = (int)open;
        Turn(pages[(int)open]?.Page);
        if (openPage is null) GameController.Instance.playHallBgMusic();
        else SoundManager.Instance.PlayBgMusic(openPage.Tune);
        if (open == OpenType.Main) hallHome.Init();
    }

    void Turn(HallPage? next)
    {
        openPage?.Leave();
        openPage = next;
        openPage?.Open();
    }

    /// <summary>Leads the player to a page, from wherever in the hall; null when it is closed or the hall isn't there.</summary>
    public HallPage? Jump(OpenType open)
    {
        if (!IsAcitive()) return null;
        // Before it turns there: a page may have something to say at once.
        UIManager.Instance.CloseAll(UILayer.Dialog);
        InitScroll(open, isPlaySpound: true);
        return openPage;
    }

    /// <summary>What a reward flies to; null for what isn't in the hall.</summary>
    public RectNode? GetPosGameObjet(PosType typeData) => typeData switch
    {
        PosType.gold_obj or PosType.GoldConTrol => hallHome.TopBar.GoldIcon,
        PosType.star_obj or PosType.StarJump => hallHome.TopBar.StarIcon,
        PosType.powr_obj or PosType.WXpowr_obj => hallHome.TopBar.PowerIcon,
        PosType.level_obj or PosType.CollectOpenLevel => hallHome.GetLevelObj(),
        _ => hallHome.LandingOf(typeData),
    };

    public bool IsOpen(OpenType page) => page == OpenType.Main || pages.ElementAtOrDefault((int)page) is not null;

    /// <summary>The pages beside the home; who calls one builds it.</summary>
    internal IEnumerable<Func<HallPage>> Pages => pages.OfType<PageFrame>().Select(static page => new Func<HallPage>(() => page.Page));

    /// <summary>How fast the pages turn.</summary>
    internal void SetPageSpeed(float speed) => scrollRectview.Speed = speed;

    /// <summary>Keeps fingers away from the whole hall.</summary>
    public void SetOpenMask() => mask.Active = true;

    public void SetHideMask() => mask.Active = false;

    public void BottomSliderAni_Show() => tabs.OffsetToY(0, Consts.AniComTime, Ease.Linear);

    public void BottomSliderAni_Close() => tabs.OffsetToY(-640, Consts.AniComTime, Ease.Linear);

    protected override void OnUpdate() => CoverHome();

    /// <summary>The home stands still behind the pages; beside it none of it is to be seen, once they are there.</summary>
    void CoverHome() => sky.Covered = Scenery.Covered = MathF.Abs(scrollRectview.At - (int)OpenType.Main) >= 1
        && !pages.Any(static page => page is { IsLive: true } && Host.Current.Arrivals.Expects(page));

    protected override void OnExit()
    {
        Turn(null);
        // A pop-up that stays queued would open before the next visit queues it again, and so appear twice.
        hallHome.ClearAsyncQueue();
        hallHome.Leave();
    }

    /// <summary>Holds a page that is built when it is first seen.</summary>
    sealed class PageFrame(IHallPage owner) : RectNode
    {
        public HallPage Page => field ??= Add(owner.MakeHallPage());

        protected override void OnCreated() => _ = Page;

        protected override void OnEnabled() => Host.Current.Arrivals.Expect(this);
    }

    [PictureScene("hall")]
    static void Picture(Host host)
    {
        GameStart.Skip(host);
        var player = UserModel.Instance;
        player.OnAddCurrency(240, RewardType.RewardType_Coin, ResChangeType.GM);
        player.OnAddCurrency(7, RewardType.RewardType_Star, ResChangeType.GM);
        player.OnTryCostCurrency(1, RewardType.RewardType_Power, ResChangeType.GM);
        HomeClothModel.Instance.SkipStart();
        player.SetLevel(12, () => OnShow());
    }
}
