namespace Tumbletray.Game;

/// <summary>The pop-up before a level: its difficulty, the player's running events, and boosters to take along.</summary>
public sealed partial class UILevelEnterPro : UIPopUp // alias UIBeforeLevel
{
    const int HardLevelTutorial = 1100004, FirstHardLevel = 15;

    /// <summary>The width of all rows, including the start button.</summary>
    internal const float RowWidth = 860;

    const float Gap = 24;

    static readonly Accent hard = Accent.Of(0xF2495C), superHard = Accent.Of(0x9A62F0);

    readonly PopUpPanel panel;
    readonly Stack rows;
    readonly Image difficultyLabel;
    readonly TextI18N difficultyText;
    readonly StreakProgress winStreak;
    readonly EventsBeforeLevel events;
    readonly BoosterChoice[] boosters;

    /// <summary>Shows how long crowns still count double.</summary>
    readonly RectNode doubleCrownsTime;

    /// <summary>Whether the player has left this pop-up for an event's page.</summary>
    bool isAwayAtEvent;

    internal Button StartButton { get; }

    internal Button AdButton { get; }

    public static void OnShow() => UIManager.Instance.Show<UIBeforeLevel>();

    /// <summary>Tells the player that there aren't enough stars to build, and opens the pop-up, since the next level brings some.</summary>
    public static void OnShowForStars()
    {
        const string tooFewStars = "ID32209";
        OnShow();
        UIToast.OnShow(I18N.GetText(tooFewStars));
    }

    public static void OnClose() => UIManager.Instance.Hide<UIBeforeLevel>();

    /// <summary>Closes this pop-up to open an event's page, and reopens it when that page has closed.</summary>
    /// <param name="open">Opens the event's page. Receives the callback to call when that page has closed.</param>
    internal static void OpenEventPage(Action<Action> open)
    {
        var view = UIManager.Instance.GetView<UIBeforeLevel>()!;
        var next = view.CloseForNextView();
        view.isAwayAtEvent = true;
        open(() =>
        {
            // The page's play button may already have reopened this pop-up.
            if (view.isAwayAtEvent) UIManager.Instance.Show<UIBeforeLevel>(onClosed: next);
            else next();
        });
    }

    public UILevelEnterPro() => Children =
    [
        DarkBackground(),
        new TopBar { Anchor = Anchor.Top, Offset = TopBar.HallOffset },
        PopUp = panel = new PopUpPanel(TextId.Level, OnCloseClick)
        {
            // FitPanel sets the scene later. Most players see this one first, so it is drawn ahead of time.
            Scene = new(EventsBeforeLevel.HeapScene, groundDistance: 0),
            Content =
            [
                // The label sticks out behind the title.
                difficultyLabel = new Image(Skins.RedButton)
                {
                    Name = "TitleHard", Anchor = Anchor.Top, Size = new(400, 110), Offset = new(0, 216),
                    Children = [difficultyText = new TextI18N(TextId.Hard, TextStyles.OnRed with { Size = 48 }) { Inset = new(20, 6, 20, 36) }],
                },
                rows = new Stack
                {
                    Anchor = Anchor.Bottom, Pivot = new(0.5f, 0), Offset = new(0, 16), Vertical = true, Gap = Gap,
                    Children =
                    [
                        events = new EventsBeforeLevel(FitPanel),
                        winStreak = new StreakProgress(OnStreakChest),
                        new Stack
                        {
                            Gap = Gap,
                            Children =
                            [
                                .. boosters =
                                [
                                    new BoosterChoice("LightItem", Booster.Lightning, "lightning"),
                                    new BoosterChoice("ClockItem", Booster.Clock, "clock"),
                                ],
                                AdButton = new GameButton(Skins.PurpleButton, OnAdPlayTapped)
                                {
                                    Children =
                                    [
                                        new Image { Sprite = Things.SpriteOf("lightning"), Size = new(170), Offset = new(-40, 30) },
                                        new Image { Sprite = Things.SpriteOf("video"), Size = new(130), Offset = new(60, -38) },
                                    ],
                                },
                            ],
                        },
                        StartButton = new TextButton(TextId.Play, OnPlayTapped) { Size = new(RowWidth, 200) },
                    ],
                },
            ],
        },
        doubleCrownsTime = new Image(Skins.Pill)
        {
            Anchor = Anchor.Bottom, Size = new(360, 96), Offset = new(0, 130),
            Children =
            [
                new Image { Sprite = Things.SpriteOf("double_crown"), Anchor = Anchor.Left, Size = new(130), Offset = new(46, 6) },
                new Countdown(static () => BoosterModel.Instance.DoubleCrownsSecondsLeft(), TextStyles.OnBlue with { Size = 50 }) { Inset = new(110, 0, 24, 6) },
            ],
        },
    ];

    protected override void Refresh()
    {
        isAwayAtEvent = false;
        ChosenBoosters.Instance.RestoreChoice();
        panel.Title.Args = [UserModel.Instance.CurLevel];
        var (style, difficultyNameId) = LevelButton.LookOf(ReachedLevel.Instance.DifficultyGrade);
        difficultyLabel.Active = difficultyNameId is not null;
        difficultyLabel.Sprite = style.Skin;
        difficultyText.Style = style.TextStyle with { Size = 48 };
        if (difficultyNameId is not null) difficultyText.SetText(difficultyNameId);
        winStreak.Init();
        events.InitTitle();
        foreach (var booster in boosters) booster.Init();
        AdButton.Active = !IsFirstHardLevel && LevelVideos.IsOffered(ScheduleNode.ps_v_lvTools) && BoosterModel.Instance.IsUnLock(Booster.Lightning);
        doubleCrownsTime.Active = BoosterModel.Instance.HasDoubleCrowns();
        int choices = AdButton.Active ? 3 : 2;
        foreach (var choice in (RectNode[])[.. boosters, AdButton]) choice.Size = new((RowWidth - (choices - 1) * Gap) / choices, 250);
        FitPanel();
    }

    /// <summary>Fits the panel to its rows, with the chosen event's scene behind them. The title's colour shows the difficulty.</summary>
    void FitPanel()
    {
        const float aboveRows = 112, belowRows = 76;
        panel.Size = new(960, rows.Height + aboveRows + belowRows);
        float groundDistance = aboveRows + events.Height - EventsBeforeLevel.GroundHeight;
        panel.Scene = events.SceneName is { } scene ? new(scene, groundDistance, hasShadow: false) : null;
        panel.Accent = ReachedLevel.Instance.DifficultyGrade switch { ReachedLevel.HardestGrade => superHard, ReachedLevel.HardGrade => hard, _ => null };
    }

    /// <summary>
    /// Whether the player meets a hard level for the first time. A tutorial then explains it, and the video button is hidden.
    /// </summary>
    static bool IsFirstHardLevel => UserModel.Instance.CurLevel == FirstHardLevel
        && ReachedLevel.Instance.DifficultyGrade >= ReachedLevel.HardGrade
        && !TutorialModel.Instance.IsDone(HardLevelTutorial);

    /// <summary>Starts the tutorial for whatever is new here, now that it is visible.</summary>
    protected override void OnAniFinshed()
    {
        const int lightningTutorial = 1000030, clockTutorial = 1000032, streakTutorial = 1100006;
        var tutorials = TutorialModel.Instance;
        if (IsNew(Booster.Lightning)) tutorials.ShowStep(lightningTutorial, isRepeated: true);
        else if (IsNew(Booster.Clock)) tutorials.ShowStep(clockTutorial, isRepeated: true);
        else if (IsFirstHardLevel) tutorials.ShowStep(HardLevelTutorial);
        else if (WinningStreakModel.Instance.Data.IsStart && !tutorials.IsDone(streakTutorial)) tutorials.ShowStep(streakTutorial);

        static bool IsNew(BoosterType type) => BoosterModel.Instance.IsFirstFree(type) && !ChosenBoosters.Instance.IsChosen(type);
    }

    /// <summary>Marks the current winning streak as seen.</summary>
    protected override void OnExit() => WinningStreakModel.Instance.MarkAsSeen();

    /// <summary>Opens the chest of the winning streak if it is full, and otherwise explains the streak.</summary>
    void OnStreakChest()
    {
        int goldenChest = UIRewardBoxView.ChestNumberOf("chest_gold");
        var streak = WinningStreakModel.Instance;
        if (streak.IsChestFull) UIRewardBoxView.OnShow(streak.OpenChest(), winStreak.Init, chest: goldenChest);
        else UIWinStreakView.OnShow();
    }

    internal void OnPlayTapped() => Play(UIBoosterForVideoView.OnShow);

    /// <summary>
    /// Starts the level with an additional lightning booster, for a video. A player without a life is offered lives first.
    /// </summary>
    void OnAdPlayTapped()
    {
        if (!UserModel.Instance.IsEnough(1, ItemType.Life)) CurrencyShops.Open(ItemType.Life, ShopOccasion.BeforeLevel);
        else
            LevelVideos.Show(ScheduleNode.ps_v_lvTools, () =>
            {
                // Unlimited lives may have run out during the video. The booster then waits until the player has a life.
                ChosenBoosters.Instance.AddFromVideo(Booster.Lightning);
                Play(static start => start());
            });
    }

    /// <param name="prepare">Runs before the level and calls its argument to start it.</param>
    void Play(Action<Action> prepare)
    {
        if (UserModel.Instance.CurLevel > Consts.LevelMax) UIToast.OnShow(I18N.GetText(TextId.NewLevelsAreComing));
        else if (!UserModel.Instance.IsEnough(1, ItemType.Life)) CurrencyShops.Open(ItemType.Life, ShopOccasion.BeforeLevel);
        else
            prepare(() =>
            {
                if (HallHome.Instance?.EnterLevel() == true) OnCloseClick();
            });
    }
}
