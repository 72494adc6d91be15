namespace Tumbletray.Game;

/// <summary>The day's tasks on a corkboard. Finished tasks bring points, shown as flames, which open the three boxes above.</summary>
public sealed partial class UINewDailyView : UIListPage // alias UIDailyEventView
{
    const float FillSeconds = 0.35f;

    const string DoYourTasks = "ID31808";

    static readonly string[] chestNames = ["chest", "chest_blue", "chest_gold"];

    readonly SpeechBubble speechBubble;
    readonly MilestoneBar bar;
    readonly ListView<NewDailyItem> rows;
    readonly Queue<DailyBox> boxesToShow = [];
    List<DailyTaskConfigDB> tasks = [];
    int flyingFlames;
    bool isShowingBox;

    static DailyEventModel DailyTasks => DailyEventModel.Instance;

    internal NewDailyItem? VisibleRowAt(int index) => rows.VisibleRowAt(index);

    public static void OnShow(Action? onClosed = null) => UIManager.Instance.Show<UIDailyEventView>(onClosed: onClosed);

    public UINewDailyView() : base(
        "tasks", colour: 0xE8742E, titleId: TextId.DailyTasks, headerHeight: Wallboards.HeaderHeight, secondsLeft: () => DailyTasks.SecondsLeft)
    {
        Header.Children =
        [
            new Image { Sprite = Things.LargeSpriteOf("alarmfriend"), Size = new(340), Offset = new(-352, -20) }
                .Repeat(static clock => new Sequence().Append(clock.ShakeAngles(new(0, 0, 8), 0.6f, swingsPerSecond: 14)).Wait(2.6f)),
            speechBubble = new SpeechBubble(DoYourTasks) { Size = new(660, 170), Offset = new(164, 120) },
            // Boxes open by themselves. The player doesn't have to claim them on the bar.
            bar = new MilestoneBar("flame", onClaim: static _ => { }) { Size = new(600, 58), Offset = new(140, -96) },
        ];
        rows = List.Add(new ListView<NewDailyItem>(_ => new(Claim), (row, i) => row.InitDataShow(tasks[i]))
        {
            Anchor = Anchor.Fill, HeightOf = i => NewDailyItem.HeightOf(tasks[i]), Gap = 26, Margin = 60,
        });
        // One of the tasks counts minutes of play, which also pass while this page is open.
        var timeUpdates = GameController.Instance.TimeUpdateMgr;
        this.WhileLive(() => timeUpdates.MinutePlayed += rows.Refresh, () => timeUpdates.MinutePlayed -= rows.Refresh);
    }

    protected override void Refresh()
    {
        // Counts as seen, so that the page doesn't open by itself as well.
        Schedule.Instance.CountAsSeen(ScheduleNode.ps_dailyTask);
        // Boxes that the player had earned when the game was closed.
        foreach (var box in DailyTasks.OpenBoxes()) boxesToShow.Enqueue(box);
        flyingFlames = 0;
        isShowingBox = false;
        tasks = DailyTasks.ShownTasks;
        rows.Count = tasks.Count;
        rows.ScrollTo(Vector2.Zero);
        ShowBar();
        ShowNextBox();
    }

    static string ChestOf(int box) => chestNames[Math.Min(box, chestNames.Length - 1)];

    void ShowBar(float seconds = 0)
    {
        var tables = NewDailyController.Instance;
        var contents = tables.GetAwardByLevel(DailyTasks.Data.OpenLevel);
        var scores = tables.GetScoreListConfig(DailyTasks.Data.OpenLevel);
        var boxes = scores.Select((score, i) => new Milestone(score, ChestOf(i), contents.ElementAtOrDefault(i) ?? [])).ToArray();
        // CollectAward has one digit for each opened box.
        int openedBoxes = DailyTasks.Data.CollectAward?.Length ?? 0;
        bar.Show(Math.Min(DailyTasks.Data.CollectNum, scores.LastOrDefault()), claimed: openedBoxes, boxes, seconds);
        bool areBoxesLeft = DailyTasks.Data.IsUnLock;
        speechBubble.Text.SetText(areBoxesLeft ? DoYourTasks : TextId.WellDone);
    }

    void Claim(NewDailyItem row)
    {
        if (row.Task is not { } task) return;
        if (!DailyTasks.Claim(task))
        {
            RefreshOrClose();
            return;
        }
        var boxes = DailyTasks.OpenBoxes();
        flyingFlames++;
        SoundManager.Instance.PlaySound("dailyClick.mp3");
        row.InitDataShow(task);
        AssetLoader.Instance.LoadFlyingReward(flame =>
        {
            flame.WorldPosition = row.Flame.WorldPosition;
            flame.Icon.Sprite = Things.SpriteOf("flame");
            flame.Icon.Size = new(110);
            flame.LeaveFor(bar.Emblem, onLanded: () =>
            {
                SoundManager.Instance.PlaySound("dailyAwardFly.mp3");
                ShowBar(FillSeconds);
                After(FillSeconds, () =>
                {
                    flyingFlames--;
                    rows.Refresh();
                    foreach (var box in boxes) boxesToShow.Enqueue(box);
                    ShowNextBox();
                });
            });
        });
    }

    /// <summary>
    /// Called when a task can't be claimed. Shows the new tasks if a new day has begun. If the event is over, closes and shows what was in the
    /// boxes that the player had earned.
    /// </summary>
    void RefreshOrClose()
    {
        if (flyingFlames > 0) return;
        if (DailyTasks.IsRunning())
        {
            Refresh();
            return;
        }
        var rewards = DailyTasks.TakePastRewards();
        if (rewards.Count == 0) UIToast.OnShow(I18N.GetText(TextId.EventIsOver));
        var next = CloseForNextView();
        UIRewardsView.OnShow(rewards, next, AwardType.DailyTasks);
    }

    /// <summary>Shows the opened boxes one after another.</summary>
    void ShowNextBox()
    {
        if (isShowingBox || !boxesToShow.TryDequeue(out var box)) return;
        isShowingBox = true;
        SoundManager.Instance.PlaySound("dailyBoxOpen.mp3");
        UIRewardBoxView.OnShow(box.Rewards, () =>
        {
            isShowingBox = false;
            ShowNextBox();
        }, UIRewardBoxView.ChestNumberOf(ChestOf(box.Index)));
    }

    /// <summary>Doesn't close while flames fly, because they may open a box.</summary>
    public override void OnCloseClick()
    {
        if (flyingFlames == 0) Close();
    }
}

/// <summary>A task on the corkboard, with its progress and the flames it brings.</summary>
sealed class NewDailyItem : Image
{
    /// <summary>The icon of the task to collect crowns while the crown ladder has its winter theme.</summary>
    const int FrostCrownIcon = 12;

    /// <summary>The text of that task.</summary>
    const string CollectEventItems = "ID1253";

    readonly Image icon, tick;
    readonly TextI18N title;
    readonly ProgressBar progressBar;
    readonly Label points;

    public NewDailyItem(Action<NewDailyItem> claim)
    {
        Children =
        [
            icon = new Image { Anchor = Anchor.Left, KeepsAspectRatio = true },
            title = new TextI18N("", TextStyles.OnPanel) { SmallestSize = 28, Align = TextAlign.Start },
            progressBar = new ProgressBar { Anchor = Anchor.BottomLeft, Pivot = new(0, 0.5f) },
            Flame = new Image { Sprite = Things.SpriteOf("flame"), Anchor = Anchor.Right },
            points = new Label("", TextStyles.OnOrange) { Anchor = Anchor.Right },
            ClaimButton = new TextButton(TextId.Claim, () => claim(this))
            {
                Anchor = Anchor.Right, Size = new(290, 132), Offset = new(-170, -46),
            },
            tick = new Image { Sprite = Things.SpriteOf("tick"), Anchor = Anchor.Right, Size = new(104), Offset = new(-100, 4) },
            new Image { Sprite = Things.SpriteOf("pushpin_red"), Anchor = Anchor.Top, Size = new(76), Offset = new(0, 14) },
        ];
    }

    /// <summary>Returns the height of a row. Tasks that can be claimed are the highest, claimed ones the lowest.</summary>
    public static float HeightOf(DailyTaskConfigDB task) => DailyEventModel.Instance.GetTaskStatus(task.ID) switch
    {
        TaskStatsEnum.TaskFull => 270,
        TaskStatsEnum.TaskOver => 124,
        _ => 250,
    };

    public DailyTaskConfigDB? Task { get; private set; }

    public Image Flame { get; }

    internal Button ClaimButton { get; }

    public void InitDataShow(DailyTaskConfigDB task)
    {
        Task = task;
        // The schedule gives the crown ladder a "look" only for its winter theme.
        bool isFrosty = task.TaskType == (int)TaskTypeEnum.CollectKey
            && Schedule.Instance.GetOccurrence(ScheduleNode.ps_mainTop)?.GetInfos().ContainsKey("look") == true;
        AssetLoader.Instance.LoadTaskIcon(icon, isFrosty ? FrostCrownIcon : task.TaskIcon);
        title.SetText(isFrosty ? CollectEventItems : task.TaskContent, task.TaskNum);
        progressBar.Show(Math.Min(DailyEventModel.Instance.GetCollectBuyTaskId(task.ID), task.TaskNum), task.TaskNum);
        points.Text = $"{task.ActivityValue}";
        Arrange(DailyEventModel.Instance.GetTaskStatus(task.ID));
    }

    void Arrange(TaskStatsEnum state)
    {
        var (skin, pictureSize, titleInset) = state switch
        {
            TaskStatsEnum.TaskFull => (Skins.GoldRow, 180f, new Inset(212, 16, 340, 110)),
            TaskStatsEnum.TaskOver => (Skins.BlueCard, 90f, new Inset(176, 10, 180, 14)),
            _ => (Skins.Row, 144f, new Inset(212, 16, 270, 102)),
        };
        bool isClaimable = state == TaskStatsEnum.TaskFull;
        bool isClaimed = state == TaskStatsEnum.TaskOver;
        Sprite = skin;
        title.Inset = titleInset;
        ClaimButton.Active = isClaimable;
        tick.Active = isClaimed;
        icon.Size = new(pictureSize);
        icon.Offset = new(isClaimed ? 92 : 112, 4);
        icon.Alpha = isClaimed ? 0.6f : 1;
        title.Style = TextStyles.OnPanel with { Size = isClaimable ? 46 : 42 };
        progressBar.Active = !isClaimed;
        progressBar.Offset = new(210, isClaimable ? 70 : 56);
        progressBar.Size = new(isClaimable ? 420 : 470, 60);

        // There is less room for the flames above the button.
        Flame.Offset = isClaimable ? new(-206, 72) : new(-190, 4);
        Flame.Size = new(isClaimable ? 92 : 120);
        points.Offset = isClaimable ? new(-126, 68) : new(-88, 0);
        points.Style = TextStyles.OnOrange with { Size = isClaimable ? 60 : 66 };
        Flame.Active = points.Active = !isClaimed;
    }
}
