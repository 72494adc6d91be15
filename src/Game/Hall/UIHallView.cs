namespace Tumbletray.Game;

/// <summary>The hall's pages, in the order of their tabs.</summary>
public enum OpenType { Shop, Profile, Main, Team, Rank, [Obsolete("Use Profile")] Power = Profile } // alias HallTab

/// <summary>
/// The main screen: five pages side by side, and the tabs that open them. It is created once and kept, and shows the middle page again
/// after each level. If no feature provides a page, its tab only shows a message.
/// </summary>
public sealed partial class UIHallView : UIPanel
{
    /// <summary>The pages beside the home page, by <see cref="HallTab"/>. Null for the home page and for pages that no feature provides.</summary>
    readonly PageFrame?[] pages = new PageFrame?[(int)HallTab.Rank + 1];

    /// <summary>The open page, or null while the home page is open.</summary>
    HallPage? openPage;

    readonly PageView pageView;
    readonly Sky sky;
    readonly TabBar tabs;
    readonly RectNode inputBlocker;
    readonly HallHome hallHome;
    Action? onHomeReady;
    Routine? newsTimer;

    public static UIHallView? Instance => UIManager.Instance.GetView<UIHallView>();

    /// <summary>The page that is open, or sliding in.</summary>
    public HallTab CurrentPage { get; private set; } = HallTab.Main;

    public HallHome HallHome => hallHome;

    /// <summary>The player's home, which is the scenery behind the home page.</summary>
    internal HomeScenery Scenery { get; }

    /// <param name="onHomeReady">Called when the hall opens for the first time and the home page is ready.</param>
    public static void OnShow(Action? onHomeReady = null) => UIManager.Instance.Show<UIHallView>(view => view.onHomeReady = onHomeReady);

    public static void OnClose() => UIManager.Instance.Hide<UIHallView>();

    public UIHallView()
    {
        hallHome = new HallHome();
        foreach (var owner in Participants.All<IHallPage>()) pages[(int)owner.Tab] = new(owner);
        Children =
        [
            sky = new Sky { Order = 1 },
            Scenery = new HomeScenery(),
            pageView = new PageView
            {
                Anchor = Anchor.Fill,
                Pages = [.. pages.Select((page, i) => i == (int)HallTab.Main ? hallHome : page ?? new RectNode())],
                FillsWindow = true,
                CanOpen = page => HasPage((HallTab)page),
            },
            tabs = new TabBar(type => ShowPage(type, hasSound: true)),
            inputBlocker = new RectNode("input blocker") { Anchor = Anchor.Fill, Touchable = true, Active = false },
        ];
    }

    protected override void OnLoadFinish()
    {
        // The pages must be in place in the first frame. Otherwise there would be a gap instead of the home.
        pageView.Scrolled += UpdateHomeVisibility;
        pageView.JumpTo((int)HallTab.Main);
        pageView.PageChanged += page => ShowPage((HallTab)page, hasSound: true);
        EnterHall();
        hallHome.Init(onHomeReady);
        Host.Current.Screen.Add(new HallPreloader(this) { Order = -1 });    // behind everything
        Schedule.Instance.PlanEveningNotifications();
        if (UserModel.Instance.CurLevel > 1)
        {
            hallHome.ShowNews();
            return;
        }
        // A new player starts with the first level.
        OnClose();
        RunningLevel.StartAttempt();
    }

    protected override void OnRefreshView()
    {
        EnterHall();
        AllowInput();
        ShowPage(HallTab.Main, hasSound: true);
        hallHome.SlideIn();
        newsTimer?.Stop();
        newsTimer = After(HallHome.SlideSeconds, hallHome.ShowNews);
    }

    static void EnterHall()
    {
        GameController.Instance.SetGameState(GameState.GameState_Hall);
        GameController.Instance.playHallBgMusic();
    }

    /// <summary>Opens a page. If it doesn't exist, a message says that it will open soon.</summary>
    /// <param name="hasSound">Whether a click is heard.</param>
    public void ShowPage(HallTab page, bool hasSound)
    {
        if (CurrentPage == page) return;
        if (hasSound) SoundManager.Instance.PlaySound("click.mp3");
        if (!HasPage(page))
        {
            const string opensSoon = "ID30016";
            UIToast.OnShow(I18N.GetText(opensSoon));
            return;
        }
        CurrentPage = page;
        tabs.Choose(page);
        pageView.PageIndex = (int)page;
        SwitchPage(pages[(int)page]?.GetOrCreatePage());
        if (openPage is null) GameController.Instance.playHallBgMusic();
        else SoundManager.Instance.PlayBgMusic(openPage.MusicName);
        // Updates the level button and the top bar.
        if (page == HallTab.Main) hallHome.Init();
    }

    void SwitchPage(HallPage? next)
    {
        openPage?.OnLeft();
        openPage = next;
        openPage?.OnOpened();
    }

    /// <summary>
    /// Opens a page from anywhere in the hall and closes all pop-ups. Returns the page that is open then, or null for the home page or
    /// without the hall.
    /// </summary>
    public HallPage? Jump(HallTab page)
    {
        if (!IsOpen) return null;
        // The pop-ups are closed first, because the page may open one of its own at once.
        UIManager.Instance.CloseAll(UILayer.Dialog);
        ShowPage(page, hasSound: true);
        return openPage;
    }

    /// <summary>Returns the target for a flying reward, or null if it isn't in the hall.</summary>
    public RectNode? FlightTargetOf(HallPlace place) => place switch
    {
        HallPlace.gold_obj or HallPlace.GoldConTrol => hallHome.TopBar.GoldIcon,
        HallPlace.star_obj or HallPlace.StarJump => hallHome.TopBar.StarIcon,
        HallPlace.powr_obj or HallPlace.WXpowr_obj => hallHome.TopBar.PowerIcon,
        HallPlace.level_obj or HallPlace.CollectOpenLevel => hallHome.GetLevelButton(),
        _ => hallHome.FlightTargetOf(place),
    };

    public bool HasPage(HallTab page) => page == HallTab.Main || pages.ElementAtOrDefault((int)page) is not null;

    /// <summary>Functions that return the pages beside the home page, and create them if necessary.</summary>
    internal IEnumerable<Func<HallPage>> PageGetters => pages.OfType<PageFrame>().Select(static page => new Func<HallPage>(page.GetOrCreatePage));

    /// <summary>Sets how fast the pages slide; 1 is the usual speed.</summary>
    internal void SetPageSpeed(float speed) => pageView.Speed = speed;

    public void BlockInput() => inputBlocker.Active = true;

    /// <summary>Allows input in the hall again.</summary>
    public void AllowInput() => inputBlocker.Active = false;

    public void SlideTabsIn() => tabs.OffsetToY(0, Consts.AniComTime, Ease.Linear);

    public void SlideTabsOut() => tabs.OffsetToY(-640, Consts.AniComTime, Ease.Linear);

    protected override void OnUpdate() => UpdateHomeVisibility();

    /// <summary>
    /// Draws the home only while no other page hides it. As long as that page waits for its pictures, the home stays visible.
    /// </summary>
    void UpdateHomeVisibility()
    {
        bool isHomeOutOfView = MathF.Abs(pageView.ScrollPosition - (int)HallTab.Main) >= 1;
        // Only pages in view are live.
        bool isPagePending = pages.Any(static page => page is { IsLive: true } && Host.Current.PendingViews.Contains(page));
        bool isCovered = isHomeOutOfView && !isPagePending;
        sky.IsCovered = isCovered;
        Scenery.IsCovered = isCovered;
    }

    protected override void OnExit()
    {
        SwitchPage(null);
        // The next visit queues its own pop-ups. Those that are left from this visit would open twice.
        hallHome.ClearNews();
        hallHome.OnLeavingHall();
    }

    /// <summary>A frame that creates its page when it is first needed.</summary>
    sealed class PageFrame(IHallPage owner) : RectNode
    {
        HallPage? page;

        public HallPage GetOrCreatePage() => page ??= Add(owner.CreateHallPage());

        protected override void OnCreated() => GetOrCreatePage();

        protected override void OnEnabled() => Host.Current.PendingViews.Add(this);
    }

    [Obsolete("Use FlightTargetOf")] public RectNode? GetPosGameObjet(HallPlace place) => FlightTargetOf(place);
    [Obsolete("Use AllowInput")] public void SetHideMask() => AllowInput();
    [Obsolete("Use SlideTabsOut")] public void BottomSliderAni_Close() => SlideTabsOut();
    [Obsolete("Use SlideTabsIn")] public void BottomSliderAni_Show() => SlideTabsIn();
    [Obsolete("Use BlockInput")] public void SetOpenMask() => BlockInput();
    [Obsolete("Use CurrentPage")] public HallTab curopenType => CurrentPage;
    [Obsolete("Use ShowPage")] public void InitScroll(HallTab page, bool hasSound) => ShowPage(page, hasSound);
}
