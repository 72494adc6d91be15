namespace Tumbletray.Game;

/// <summary>
/// The hall's middle page: the player's home with the level button and everything around it. Its edges slide away before a
/// level and come back after it.
/// </summary>
public sealed class HallHome : RectNode
{
    static readonly float TopPlace = TopBar.Place.Y;

    /// <summary>What the columns leave free above and below.</summary>
    const float AboveColumns = 150, BelowColumns = 552;

    /// <summary>So far beside the home they stand in a wide window.</summary>
    const float MostAside = 190;

    readonly RectNode top, bottom, columns;
    readonly EventColumn left, right;
    readonly HallQueue queue = new();
    readonly LevelButton openLevel;

    public HallHome()
    {
        Children =
        [
            columns = new RectNode { Anchor = Anchor.Fill, SticksOut = true, Children = [left = Column(HallSide.Left), right = Column(HallSide.Right)] },
            bottom = new RectNode("bottom")
            {
                Anchor = Anchor.Bottom,
                Children =
                [
                    openLevel = new LevelButton(OnClickOpenLevel) { Offset = new(0, 446) },
                    HomeButton = new HomeButton { Offset = new(-420, 446) },
                ],
            },
            top = new RectNode("top")
            {
                Anchor = Anchor.Top, Offset = new(0, TopPlace),
                Children =
                [
                    new ButtonAnimation
                    {
                        Name = "HeadIcon", Clicked = OnClickUserIcon, Offset = new(-474, 0), Size = new(112),
                        Children = [new FrameCom(isOwn: true) { Size = new(112) }],
                    },
                    TopBar = new TopBar(),
                    new ButtonAnimation(Skins.BlueButton, OnClickSetting)
                    {
                        Size = new(112, 116), Offset = new(474, 0),
                        Children =
                        [
                            new Image { Sprite = Things.Portrait("gear"), Size = new(92), Offset = new(0, 9) },
                            new UIReadDot(RedDotType.Setting) { Anchor = Anchor.TopRight, Offset = new(-12, -12) },
                        ],
                    },
                ],
            },
        ];
        this.Follow(UpdateLv, EventEnum.UIHomeEvent_LV);
        this.EachSecond(BeginDay);
        this.WhileLive(static () => Host.Current.Input.Back += GoBack, static () => Host.Current.Input.Back -= GoBack);
    }

    EventColumn Column(HallSide side)
    {
        var column = new EventColumn(side, queue);
        column.Size -= new Vector2(0, AboveColumns + BelowColumns);
        column.Offset = new(0, (BelowColumns - AboveColumns) / 2);
        return column;
    }

    public static HallHome? Instance => UIHallView.Instance?.HallHome;

    public TopBar TopBar { get; }

    internal HomeButton HomeButton { get; }

    /// <summary>The player is on the way back from a level, and its button waits until all stands in its place.</summary>
    public bool IsInResult { get; set; }

    /// <summary>Brings the page up to date.</summary>
    public void Init(Action? call = null)
    {
        UpdateLv();
        top.Offset = new(0, TopPlace);
        call?.Invoke();
    }

    /// <summary>To the player's own page. Whom a lesson has sent chooses a name there and a look, and is back home.</summary>
    void OnClickUserIcon()
    {
        var (hall, settings) = (UIHallView.Instance!, SetModel.Instance);
        if (!settings.IsGuidingSetName || hall.IsOpen(OpenType.Power)) hall.InitScroll(OpenType.Power, isPlaySpound: false);
        if (settings.IsGuidingSetName) hall.After(0.5f, static () => UISettingName.OnShow(ChooseLook));
        settings.IsGuidingSetName = false;

        static void ChooseLook() => UIUserIconView.OnShow(static () => UIHallView.Instance!.InitScroll(OpenType.Main, isPlaySpound: false));
    }

    /// <summary>Who opens the settings has heard that there is a newer version.</summary>
    static void OnClickSetting()
    {
        UserModel.Instance.IsVersionOpenSetting |= UpdateVersionData.IsNewerOut;
        GameController.Instance.ReadDotMgr.UpdateDot(RedDotType.Setting);
        UISetting.OnShow();
    }

    internal RectNode? LandingOf(PosType type) => left.LandingOf(type) ?? right.LandingOf(type);

    /// <summary>The level button, for rewards that fly there.</summary>
    public RectNode GetLevelObj() => openLevel.Landing;

    void UpdateLv() => openLevel.Show(UserModel.Instance.CurLevel, LevelModel.Instance);

    /// <summary>From some level on the player first chooses what to take along.</summary>
    void OnClickOpenLevel()
    {
        if (UserModel.Instance.CurLevel > Consts.LevelMax || IsInResult) return;
        if (UserModel.Instance.CurLevel >= Consts.ContinueLevel) UILevelEnterPro.OnShow();
        else if (!UserModel.Instance.IsEnough(1, RewardType.RewardType_Power)) UIBuyPowerView.OnShow(isStartView: true);
        else Enter();
    }

    /// <summary>Leaves the hall for the player's level, if there is a life for it.</summary>
    internal bool Enter()
    {
        if (!LevelGameContoller.Enter(ResChangeType.PlayGameCost, UIHallView.OnClose, Consts.AniComTime))
        {
            UIBuyPowerView.OnShow();
            return false;
        }
        ClearAsyncQueue();
        // Nor does a new date begin here while the edges slide away.
        Leave();
        UIHallView.Instance!.SetOpenMask();
        UIAniClose();
        return true;
    }

    /// <summary>Shows what the player has to know, one after another.</summary>
    internal void ShowNews()
    {
        IsInResult = false;
        queue.Play(openLevel.Streak.Play, landed: () => left.IsWaiting = right.IsWaiting = false);
    }

    /// <summary>The game may stay open for weeks. Who sits here on another date, and not just the chair, has come home again.</summary>
    void BeginDay()
    {
        const double present = 3;
        if (!CommonModel.Instance.IsAnotherDay) return;
        bool isAtHome = IsSeen && IsFree && !IsInResult && !queue.IsBusy;
        if (isAtHome && Host.Current.Clock.RealNow - Host.Current.Input.LastUsed < present) ShowNews();
    }

    /// <summary>Who is home already can only want to see the window's own buttons again.</summary>
    static void GoBack()
    {
        if (IsFree && GuideModel.Instance.CurGuide is null) Host.Current.Input.LeaveFullScreen?.Invoke();
    }

    static bool IsFree => UIHallView.Instance!.curopenType == OpenType.Main && UIManager.Instance.IsHallFree;

    protected override void OnUpdate()
    {
        queue.Go(IsFree);
        float aside = Math.Clamp((Host.Current.WindowWidth - ScreenFit.UnitsWide) / 2, 0, MostAside);
        columns.Size = new(2 * aside, 0);
        // Where no edge hides them when they go, they fade.
        columns.Alpha = aside > 0 ? Math.Clamp(1.1f - 3 * MathF.Abs(left.Offset.X) / Width, 0, 1) : 1;
    }

    /// <summary>Something has landed on its button.</summary>
    internal void FillUp(PosType type)
    {
        left.FillUp(type);
        right.FillUp(type);
    }

    /// <summary>The player leaves the hall, for a level as a rule. Nothing of what that brings is shown here before it has flown in.</summary>
    internal void Leave() => left.IsWaiting = right.IsWaiting = IsInResult = true;

    /// <summary>Drops the queued pop-ups when a level begins or the hall closes. The next visit queues what is still due.</summary>
    public void ClearAsyncQueue()
    {
        queue.Clear();
        UIFlyRewardView.Unpack();
    }

    // Edges

    /// <summary>Seconds until all has come back.</summary>
    internal const float AniTime = 0.2f + Consts.AniComTime;

    public void UIAniClose()
    {
        StopEdges();
        left.OffsetToX(-1000, Consts.AniComTime, Ease.InOutBack);
        right.OffsetToX(1000, Consts.AniComTime, Ease.InOutBack);
        After(0.2f, () =>
        {
            bottom.OffsetToY(-720, Consts.AniComTime, Ease.InOutBack);
            top.OffsetToY(539, Consts.AniComTime, Ease.InOutBack);
            UIHallView.Instance?.BottomSliderAni_Close();
        });
    }

    public void UIAniShow()
    {
        StopEdges();
        bottom.OffsetToY(0, Consts.AniComTime, Ease.InOutBack);
        top.OffsetToY(TopPlace, Consts.AniComTime, Ease.InOutBack);
        UIHallView.Instance?.BottomSliderAni_Show();
        After(0.2f, () =>
        {
            left.OffsetToX(0, Consts.AniComTime, Ease.InOutBack);
            right.OffsetToX(0, Consts.AniComTime, Ease.InOutBack);
        });
    }

    /// <summary>The later word counts, also for what was still to slide.</summary>
    void StopEdges()
    {
        StopRoutines();
        foreach (var part in (RectNode[])[left, right, top, bottom]) part.StopTweens();
    }
}
