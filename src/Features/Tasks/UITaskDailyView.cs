/*
 * Shows the testers' daily tasks from TaskDailyModel, below a header whose bar counts towards the
 * extra coins. Refresh collects a final reward that is due, then reloads the rows and the bar; two
 * events run it again. Each row hands itself back to the page when one of its buttons is tapped:
 * Claim collects the reward, and OpenPageFor leaves for the place where the task is done.
 * TaskRowLayout turns a task's state into measurements, which the list uses for the row's height
 * and UITaskDailyItem for its contents.
 */
namespace Tumbletray.Game;

/// <summary>The testers' list of the day's tasks. Each task has its own reward, and finishing all but one brings extra coins.</summary>
public sealed partial class UITaskDailyView : UIListPage
{
    const string TasksBringCoins = "ID33753";

    readonly ProgressBar progressBar;
    readonly Image rewardPicture;
    readonly Label rewardText;
    readonly ListView<UITaskDailyItem> rows;
    /// <summary>
    /// The list's callbacks index into this, so it has to be replaced together with rows.Count, as
    /// ShowRows does.
    /// </summary>
    List<TaskData> tasks = [];

    static TaskDailyModel DailyTasks => TaskDailyModel.Instance;

    internal UITaskDailyItem? VisibleRowAt(int index) => rows.VisibleRowAt(index);

    public static void OnShow(Action? onClosed = null) => UIManager.Instance.Show<UITaskDailyView>(onClosed: onClosed);

    public UITaskDailyView() : base(
        "tasks", colour: 0xE8742E, titleId: TextId.DailyTasks, headerHeight: Wallboards.HeaderHeight, secondsLeft: Utility.SecondsUntilMidnight)
    {
        Header.Children =
        [
            new Image { Sprite = Things.LargeSpriteOf("alarmfriend"), Size = new(340), Offset = new(-352, -20) }.Repeat(Reactions.SlowPulse),
            new SpeechBubble(TasksBringCoins) { Size = new(660, 170), Offset = new(164, 120) },
            progressBar = new ProgressBar { Size = new(520, 84), Offset = new(70, -90) },
            rewardPicture = new Image { Sprite = Things.LargeSpriteOf("coins"), Size = new(224), Offset = new(366, -66) }.Repeat(Reactions.Beat),
            rewardText = new Label("", TextStyles.OnOrange with { Size = 72 })
            {
                Offset = new(366, -146), Size = new(260, 84), SmallestSize = 36, Wrap = false,
            },
        ];
        rows = List.Add(new ListView<UITaskDailyItem>(_ => new(Claim, OpenPageFor), (row, i) => row.Show(tasks[i]))
        {
            Anchor = Anchor.Fill, HeightOf = i => TaskRowLayout.Of(tasks[i].State).Height, Gap = 26, Margin = 60,
        });
        this.Listen(EventEnum.UpdateTaskDailyInfo, Refresh);
        this.Listen(EventEnum.UpdateTaskDailyInfolist, Refresh);
    }

    protected override void Refresh()
    {
        // The daily event counts as seen, so that its page doesn't open by itself.
        Schedule.Instance.CountAsSeen(ScheduleNode.ps_dailyTask);
        // The final reward may be due from before the game was closed.
        ClaimFinalReward();
        ShowRows();
        // Comes after the other two steps, because it reads the number of tasks that ShowRows
        // loads and the IsReward flag that a claim can change.
        ShowBar();
    }

    void ShowRows()
    {
        tasks = DailyTasks.GetTaskDatas();
        rows.Count = tasks.Count;
    }

    void ShowBar(float seconds = 0)
    {
        // One task may be left undone: with 6 tasks the goal is 5. The lower limit of 1 keeps the
        // goal above zero when there is one task or none.
        int needed = Math.Max(tasks.Count - 1, 1);
        // Finishing all of 6 tasks would otherwise show 6 of 5.
        progressBar.Show(Math.Min(DailyTasks.Data.TaskFinshedCount, needed), needed, seconds);
        rewardPicture.Alpha = DailyTasks.Data.IsReward ? 0.45f : 1;
        rewardText.Text = DailyTasks.Data.IsReward ? I18N.GetText(TextId.Claimed) : I18N.FormatNumber(Consts.TaskRewardCoins);
    }

    void Claim(UITaskDailyItem row)
    {
        // A row without a task, or a null or empty result from the model, ends the claim here,
        // with no sound, flight or redrawing.
        if (row.Task is not { } task || DailyTasks.RecivedTaskReward(task.TaskId) is not { Count: > 0 } flights) return;
        SoundManager.Instance.PlaySound("appear_2.mp3");
        foreach (var flight in flights) RewardAnimator.Instance.FlyFromMiddle(flight);
        row.Show(task);
        ClaimFinalReward();
        // Until ShowRows runs a second later, the goal still comes from the list loaded before the
        // claim.
        ShowBar(seconds: 0.5f);
        // The claimed task moves to the end of the list, but not before its reward has flown.
        After(1, ShowRows);
    }

    /// <summary>
    /// The model decides whether the reward is due. An empty result lets nothing fly, so callers
    /// don't check first, but unlike the result for a single task it must not be null.
    /// </summary>
    void ClaimFinalReward()
    {
        foreach (var flight in DailyTasks.RecivedFinalReward()) RewardAnimator.Instance.FlyFromMiddle(flight);
    }

    /// <summary>Opens the place where the task can be done.</summary>
    void OpenPageFor(UITaskDailyItem row)
    {
        if (row.Task?.Type is not { } type) return;
        // Closes the page even if there is no hall view, in which case the jumps below are
        // skipped.
        Close();
        switch (type)
        {
            case TaskDailyType.TaskDailyType_HelpPower: UIHallView.Instance?.Jump(HallTab.Team); break;
            case TaskDailyType.TaskDailyType_Purchase: UIHallView.Instance?.Jump(HallTab.Shop); break;
            case TaskDailyType.TaskDailyType_AreUpdate: HomeButton.Open(); break;
            // Tasks for winning levels and using boosters lead here. WatchAd and GameTime would
            // too, but their rows hide the button.
            default: UIBeforeLevel.OnShow(); break;
        }
    }
}

/// <summary>The look of a task's row, which depends on the state of the task.</summary>
sealed record TaskRowLayout
{
    /// <summary>
    /// The base of the two layouts below, which inherit whatever they don't set: a change of IconX
    /// here also moves the icon in claimable rows. It has to stay above them, because static fields
    /// are initialised in the order of the text.
    /// </summary>
    static readonly TaskRowLayout running = new()
    {
        Skin = Skins.Row, Height = 254, IconSize = 140, IconX = 108, TitleSize = 42, TitleInset = new(206, 16, 420, 106), BarWidth = 350, BarY = 60,
        RewardSize = 164, RewardX = -334,
    };

    /// <summary>
    /// The bar is 40 narrower than in a running row and the reward sits 30 further left, as both
    /// the reward and the button beside it are larger.
    /// </summary>
    static readonly TaskRowLayout claimable = running with
    {
        Skin = Skins.GoldRow, Height = 270, IconSize = 170, TitleSize = 46, TitleInset = new(206, 16, 460, 110), BarWidth = 310, BarY = 70,
        RewardSize = 200, RewardX = -364,
    };

    /// <summary>A low row without a progress bar.</summary>
    static readonly TaskRowLayout claimed = running with
    {
        Skin = Skins.BlueCard, Height = 124, IconSize = 90, IconX = 92, IconAlpha = 0.6f, TitleInset = new(176, 10, 330, 14),
        RewardSize = 90, RewardX = -230, RewardAlpha = 0.5f,
    };

    public required Sprite Skin { get; init; }
    public float Height { get; init; }
    public float IconSize { get; init; }
    public float IconX { get; init; }
    /// <summary>
    /// Without this default, layouts that don't set it would get 0 and an invisible icon.
    /// </summary>
    public float IconAlpha { get; init; } = 1;
    public float TitleSize { get; init; }
    public Inset TitleInset { get; init; }
    public float BarWidth { get; init; }
    public float BarY { get; init; }
    public float RewardSize { get; init; }
    public float RewardX { get; init; }
    public float RewardAlpha { get; init; } = 1;

    /// <summary>
    /// A state without a case of its own gets the running look.
    /// </summary>
    public static TaskRowLayout Of(TaskDailyState state) => state switch
    {
        TaskDailyState.TaskDailyState_Finshed => claimable,
        TaskDailyState.TaskDailyState_AwardReceived => claimed,
        _ => running,
    };
}

/// <summary>A task with its progress and its reward.</summary>
sealed class UITaskDailyItem : Image
{
    readonly Image icon, tick;
    readonly TextI18N title;
    readonly ProgressBar bar;
    readonly Stack rewards;
    readonly TextButton goButton;

    /// <summary>
    /// Both callbacks receive the row instead of a task, so that a tap acts on the task shown at
    /// that moment, even after the row has been given another one.
    /// </summary>
    public UITaskDailyItem(Action<UITaskDailyItem> claim, Action<UITaskDailyItem> open) => Children =
    [
        icon = new Image { Anchor = Anchor.Left, KeepsAspectRatio = true },
        title = new TextI18N("", TextStyles.OnPanel) { SmallestSize = 28, Align = TextAlign.Start },
        bar = new ProgressBar { Anchor = Anchor.BottomLeft, Pivot = new(0, 0.5f), Size = new(350, 60) },
        rewards = new Stack { Anchor = Anchor.Right },
        goButton = new TextButton("", () => open(this))
        {
            Style = ButtonStyle.Blue, Anchor = Anchor.Right, Size = new(220, 120), Offset = new(-136, 4),
        },
        ClaimButton = new TextButton(TextId.Claim, () => claim(this))
        {
            Anchor = Anchor.Right, Size = new(250, 150), Offset = new(-150, 4),
        },
        tick = new Image { Sprite = Things.SpriteOf("tick"), Anchor = Anchor.Right, Size = new(104), Offset = new(-100, 4) },
        new Image { Sprite = Things.SpriteOf("pushpin_red"), Anchor = Anchor.Top, Size = new(76), Offset = new(0, 14) },
    ];

    /// <summary>
    /// Null until the first Show, which is why the page checks it before use.
    /// </summary>
    public TaskData? Task { get; private set; }

    internal Button ClaimButton { get; }

    public void Show(TaskData task)
    {
        Task = task;
        // Task is set before this lookup, so it changes even if the ID has no configuration and
        // the rest of the row stays as it was.
        if (TaskDailyContoller.Instance.GetTaskDayliyConfigDBById(task.TaskId) is not { } row) return;
        AssetLoader.Instance.LoadTaskDailyIcon(icon, row.TaskType);
        title.SetText(row.TaskContent, row.TaskNum);
        // Progress beyond the goal is cut off: 7 with a goal of 5 shows as 5 of 5.
        bar.Show(Math.Min(task.TaskProcess, row.TaskNum), row.TaskNum);
        var layout = TaskRowLayout.Of(task.State);
        // A row has room for one reward.
        rewards.Children = [.. ItemAmount.Pair(row.RewardProId, row.ProNum).Take(1).Select(reward => new RewardCell(reward, layout.RewardSize))];
        // These labels have to match the places that OpenPageFor opens for the same types.
        goButton.Text.SetText(task.Type switch
        {
            TaskDailyType.TaskDailyType_HelpPower => TextId.Team,
            TaskDailyType.TaskDailyType_Purchase => TextId.Shop,
            TaskDailyType.TaskDailyType_AreUpdate => TextId.Build,
            _ => TextId.Play,
        });
        // Tasks for watching videos and for playing time have no page that the button could open.
        goButton.Active = task.State == TaskDailyState.TaskDailyState_Runing
            && task.Type is not (TaskDailyType.TaskDailyType_WatchAd or TaskDailyType.TaskDailyType_GameTime);
        // The two buttons and the tick share the right edge, and the state lets at most one of
        // them appear. A running WatchAd task has none.
        ClaimButton.Active = task.State == TaskDailyState.TaskDailyState_Finshed;
        bool isClaimed = task.State == TaskDailyState.TaskDailyState_AwardReceived;
        tick.Active = isClaimed;
        bar.Active = !isClaimed;
        Arrange(layout);
    }

    /// <summary>
    /// Sets every value that differs between layouts, because the same row can go from one state to
    /// another and would otherwise keep old measurements.
    /// </summary>
    void Arrange(TaskRowLayout layout)
    {
        Sprite = layout.Skin;
        icon.Size = new(layout.IconSize);
        icon.Offset = new(layout.IconX, 4);
        icon.Alpha = layout.IconAlpha;
        title.Inset = layout.TitleInset;
        title.Style = TextStyles.OnPanel with { Size = layout.TitleSize };
        // The bar's pivot is at its left end, so a smaller BarWidth frees space on the right,
        // towards the reward, while the left end stays at 204.
        bar.Offset = new(204, layout.BarY);
        bar.Size = new(layout.BarWidth, 60);
        rewards.Offset = new(layout.RewardX, 6);
        rewards.Alpha = layout.RewardAlpha;
    }
}
