namespace Tumbletray.Game;

/// <summary>
/// The hall's middle page: the player's home, with the level button and all other buttons around it. The buttons slide out before a level
/// and back in after it.
/// </summary>
public sealed class HallHome : RectNode
{
    static readonly float TopOffset = TopBar.HallOffset.Y;

    /// <summary>The space above and below the columns of buttons.</summary>
    const float SpaceAboveColumns = 150, SpaceBelowColumns = 552;

    /// <summary>The greatest distance by which the columns move outwards in a wide window.</summary>
    const float MaxColumnShift = 190;

    readonly RectNode top, bottom, columns;
    readonly EventColumn leftColumn, rightColumn;
    readonly HallQueue queue = new();
    readonly LevelButton levelButton;

    public HallHome()
    {
        Children =
        [
            columns = new RectNode
            {
                Anchor = Anchor.Fill, ExtendsBeyondScreen = true,
                Children = [leftColumn = CreateColumn(HallSide.Left), rightColumn = CreateColumn(HallSide.Right)],
            },
            bottom = new RectNode("bottom")
            {
                Anchor = Anchor.Bottom,
                Children =
                [
                    levelButton = new LevelButton(OnLevelTapped) { Offset = new(0, 446) },
                    HomeButton = new HomeButton { Offset = new(-420, 446) },
                ],
            },
            top = new RectNode("top")
            {
                Anchor = Anchor.Top, Offset = new(0, TopOffset),
                Children =
                [
                    new GameButton
                    {
                        Name = "HeadIcon", Tapped = OnUserIconTapped, Offset = new(-474, 0), Size = new(112),
                        Children = [new PlayerPicture(isOwn: true) { Size = new(112) }],
                    },
                    TopBar = new TopBar(),
                    new GameButton(Skins.BlueButton, OnSettingsTapped)
                    {
                        Size = new(112, 116), Offset = new(474, 0),
                        Children =
                        [
                            new Image { Sprite = Things.SpriteOf("gear"), Size = new(92), Offset = new(0, 9) },
                            new RedDot(RedDotType.Setting) { Anchor = Anchor.TopRight, Offset = new(-12, -12) },
                        ],
                    },
                ],
            },
        ];
        this.KeepUpdated(UpdateLevel, EventEnum.LevelChanged);
        this.EachSecond(StartNewDayWhenDue);
        this.WhileLive(
            begin: static () => Host.Current.Input.BackRequested += LeaveFullScreen,
            end: static () => Host.Current.Input.BackRequested -= LeaveFullScreen);
    }

    EventColumn CreateColumn(HallSide side)
    {
        var column = new EventColumn(side, queue);
        column.Size -= new Vector2(0, SpaceAboveColumns + SpaceBelowColumns);
        column.Offset = new(0, (SpaceBelowColumns - SpaceAboveColumns) / 2);
        return column;
    }

    public static HallHome? Instance => UIHallView.Instance?.HallHome;

    public TopBar TopBar { get; }

    internal HomeButton HomeButton { get; }

    /// <summary>
    /// Whether the player is leaving for a level or coming back from one. The level button doesn't react until everything is in its place
    /// again.
    /// </summary>
    public bool IsBetweenHallAndLevel { get; set; }

    /// <summary>
    /// Updates the level button and puts the top bar in its place. Called again whenever the player returns from another page.
    /// </summary>
    /// <param name="onDone">Called at the end.</param>
    public void Init(Action? onDone = null)
    {
        UpdateLevel();
        top.Offset = new(0, TopOffset);
        onDone?.Invoke();
    }

    /// <summary>
    /// Opens the player's own page. If the tutorial has sent the player there, a dialog for the name and one for the picture follow, and
    /// then the home opens again.
    /// </summary>
    void OnUserIconTapped()
    {
        var hall = UIHallView.Instance!;
        var settings = SettingsModel.Instance;
        // If no feature provides that page, ShowPage only shows a message, which would disturb the tutorial.
        if (!settings.IsGuidingSetName || hall.HasPage(HallTab.Profile)) hall.ShowPage(HallTab.Profile, hasSound: false);
        if (settings.IsGuidingSetName) hall.After(0.5f, static () => UISettingName.OnShow(ChoosePicture));
        settings.IsGuidingSetName = false;

        static void ChoosePicture()
        {
            if (Participants.Find<ILookEditor>() is { } editor) editor.Open(onClosed: ShowMainPage);
            else ShowMainPage();
        }

        static void ShowMainPage() => UIHallView.Instance!.ShowPage(HallTab.Main, hasSound: false);
    }

    /// <summary>Opens the settings. If there is a newer version, the player sees it there, so the red dot for it disappears.</summary>
    static void OnSettingsTapped()
    {
        UserModel.Instance.IsVersionOpenSetting |= UpdateVersionData.IsNewerVersionOut;
        GameController.Instance.RedDots.UpdateDot(RedDotType.Setting);
        UISetting.OnShow();
    }

    internal RectNode? FlightTargetOf(HallPlace place) => leftColumn.FlightTargetOf(place) ?? rightColumn.FlightTargetOf(place);

    /// <summary>Returns the level button, as the target for rewards that fly there.</summary>
    public RectNode GetLevelButton() => levelButton.FlightTarget;

    void UpdateLevel() => levelButton.Show(UserModel.Instance.CurLevel, ReachedLevel.Instance);

    /// <summary>Starts the level. From <see cref="Consts.FirstStarLevel"/> on, the player first chooses boosters.</summary>
    void OnLevelTapped()
    {
        if (UserModel.Instance.CurLevel > Consts.LevelMax || IsBetweenHallAndLevel) return;
        if (UserModel.Instance.CurLevel >= Consts.FirstStarLevel) UIBeforeLevel.OnShow();
        else EnterLevel();
    }

    /// <summary>Leaves the hall for the player's level. If there is no life left, this offers lives and returns false.</summary>
    internal bool EnterLevel()
    {
        if (!RunningLevel.Enter(ChangeReason.PlayGameCost, onCovered: UIHallView.OnClose, delay: Consts.AniComTime))
        {
            CurrencyShops.Open(ItemType.Life);
            return false;
        }
        ClearNews();
        // Also keeps a new day from starting while the buttons slide out.
        OnLeavingHall();
        UIHallView.Instance!.BlockInput();
        SlideOut();
        return true;
    }

    /// <summary>Shows all news for the player, one after another.</summary>
    internal void ShowNews()
    {
        IsBetweenHallAndLevel = false;
        queue.Start(levelButton.StreakFlame.ShowChange, onRewardsLanded: () => HoldProgress(false));
    }

    /// <summary>Whether news of this visit is open or still to come.</summary>
    internal bool IsShowingNews => queue.IsBusy;

    /// <summary>
    /// Starts a new day when the date has changed while the hall is open, as if the player had just returned. Without recent input the
    /// player may be away, so the new day waits.
    /// </summary>
    void StartNewDayWhenDue()
    {
        const double maxIdleSeconds = 3;
        if (!PlayerHistory.Instance.IsAnotherDay) return;
        bool isHomeIdle = IsVisible && IsHomeUncovered && !IsBetweenHallAndLevel && !IsShowingNews;
        if (isHomeIdle && Host.Current.Clock.RealNow - Host.Current.Input.LastInputTime < maxIdleSeconds) ShowNews();
    }

    /// <summary>Called when the player presses Back. The home page has no view to close, so this leaves full screen mode.</summary>
    static void LeaveFullScreen()
    {
        if (IsHomeUncovered && TutorialModel.Instance.CurrentStep is null) Host.Current.Input.LeaveFullScreen?.Invoke();
    }

    static bool IsHomeUncovered => UIHallView.Instance!.CurrentPage == HallTab.Main && GameController.Instance.IsHallUncovered;

    protected override void OnUpdate()
    {
        queue.Update(IsHomeUncovered);
        float columnShift = Math.Clamp((Host.Current.WindowUnitsWide - ScreenFit.UnitsWide) / 2, 0, MaxColumnShift);
        columns.Size = new(2 * columnShift, 0);
        // In a wide window the columns don't slide off the screen, so they fade out.
        float slideFraction = MathF.Abs(leftColumn.Offset.X) / Width;
        columns.Alpha = columnShift > 0 ? Math.Clamp(1.1f - 3 * slideFraction, 0, 1) : 1;
    }

    /// <summary>Called when a reward has landed on its button.</summary>
    internal void UpdateProgress(HallPlace place)
    {
        leftColumn.UpdateProgress(place);
        rightColumn.UpdateProgress(place);
    }

    /// <summary>
    /// Called when the player leaves the hall, usually for a level. New progress isn't shown until the rewards have flown to their buttons.
    /// </summary>
    internal void OnLeavingHall()
    {
        IsBetweenHallAndLevel = true;
        HoldProgress(true);
    }

    void HoldProgress(bool isHeld)
    {
        leftColumn.HoldsProgress = isHeld;
        rightColumn.HoldsProgress = isHeld;
    }

    /// <summary>Drops the queued pop-ups when a level begins or the hall closes. The next visit queues what is still due.</summary>
    public void ClearNews()
    {
        queue.Clear();
        UIFlyRewardView.AddPendingRewardsToCounters();
    }

    // Sliding out and in

    /// <summary>The columns and the other buttons slide one after the other, with this delay in seconds.</summary>
    const float SlideDelay = 0.2f;

    /// <summary>The seconds until everything has slid back in.</summary>
    internal const float SlideSeconds = SlideDelay + Consts.AniComTime;

    /// <summary>Slides all buttons out of the screen.</summary>
    public void SlideOut()
    {
        StopSliding();
        leftColumn.OffsetToX(-1000, Consts.AniComTime, Ease.InOutBack);
        rightColumn.OffsetToX(1000, Consts.AniComTime, Ease.InOutBack);
        After(SlideDelay, () =>
        {
            bottom.OffsetToY(-720, Consts.AniComTime, Ease.InOutBack);
            top.OffsetToY(539, Consts.AniComTime, Ease.InOutBack);
            UIHallView.Instance?.SlideTabsOut();
        });
    }

    /// <summary>Slides all buttons back in.</summary>
    public void SlideIn()
    {
        StopSliding();
        bottom.OffsetToY(0, Consts.AniComTime, Ease.InOutBack);
        top.OffsetToY(TopOffset, Consts.AniComTime, Ease.InOutBack);
        UIHallView.Instance?.SlideTabsIn();
        After(SlideDelay, () =>
        {
            leftColumn.OffsetToX(0, Consts.AniComTime, Ease.InOutBack);
            rightColumn.OffsetToX(0, Consts.AniComTime, Ease.InOutBack);
        });
    }

    /// <summary>Stops all sliding, including parts that haven't started yet, so that the latest call takes effect.</summary>
    void StopSliding()
    {
        StopRoutines();
        foreach (var part in (RectNode[])[leftColumn, rightColumn, top, bottom]) part.StopTweens();
    }

    [Obsolete("Use SlideOut")] public void UIAniClose() => SlideOut();
    [Obsolete("Use SlideIn")] public void UIAniShow() => SlideIn();
    [Obsolete("Use IsBetweenHallAndLevel")] public bool IsInResult { get => IsBetweenHallAndLevel; set => IsBetweenHallAndLevel = value; }
    [Obsolete("Use GetLevelButton")] public RectNode GetLevelObj() => GetLevelButton();
    [Obsolete("Use ClearNews")] public void ClearAsyncQueue() => ClearNews();
}
