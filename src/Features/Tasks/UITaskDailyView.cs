namespace Tumbletray.Game;

/// <summary>The testers' list of the day's tasks. Each task has its own reward, and finishing all but one brings extra coins.</summary>
public sealed partial class UITaskDailyView : UIListPage
{
    readonly ProgressBar progressBar;
    readonly Image rewardPicture;
    readonly Label rewardText;
    readonly ListView<UITaskDailyItem> rows;
    List<TaskData> tasks = [];

    static TaskDailyModel DailyTasks => TaskDailyModel.Instance;

    internal UITaskDailyItem? RowAt(int index) => rows.RowAt(index);

    public static void OnShow(Action? onClosed = null) => UIManager.Instance.Show<UITaskDailyView>(onClosed: onClosed);

    static long SecondsUntilMidnight() => Utility.To12DianTime();

    public UITaskDailyView() : base(
        "tasks", colour: 0xE8742E, titleId: "ID30301", headerHeight: Wallboards.HeaderHeight, secondsLeft: SecondsUntilMidnight)
    {
        Header.Children =
        [
            new Image { Sprite = Things.LargeSpriteOf("alarmfriend"), Size = new(340), Offset = new(-352, -20) }.Repeat(Reactions.SlowPulse),
            new SpeechBubble("ID33753") { Size = new(660, 170), Offset = new(164, 120) },
            progressBar = new ProgressBar { Size = new(520, 84), Offset = new(70, -90) },
            rewardPicture = new Image { Sprite = Things.LargeSpriteOf("coins"), Size = new(224), Offset = new(366, -66) }.Repeat(Reactions.Beat),
            rewardText = new Label("", TextStyles.OnOrange with { Size = 72 })
            {
                Offset = new(366, -146), Size = new(260, 84), SmallestSize = 36, Wrap = false,
            },
        ];
        rows = List.Add(new ListView<UITaskDailyItem>(_ => new(Claim, OpenPageFor), (row, i) => row.Show(tasks[i]))
        {
            Anchor = Anchor.Fill, HeightOf = i => UITaskDailyItem.HeightOf(tasks[i].State), Gap = 26, Margin = 60,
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
        ShowBar();
    }

    void ShowRows()
    {
        tasks = DailyTasks.GetTaskDatas();
        rows.Count = tasks.Count;
    }

    void ShowBar(float seconds = 0)
    {
        int needed = Math.Max(tasks.Count - 1, 1);
        progressBar.Show(Math.Min(DailyTasks.Data.TaskFinshedCount, needed), needed, seconds);
        rewardPicture.Alpha = DailyTasks.Data.IsReward ? 0.45f : 1;
        const string claimedId = "ID196";
        rewardText.Text = DailyTasks.Data.IsReward ? I18N.GetText(claimedId) : I18N.FormatNumber(Consts.TaskRewardCoins);
    }

    void Claim(UITaskDailyItem row)
    {
        if (row.Task is not { } task || DailyTasks.RecivedTaskReward(task.TaskId) is not { Count: > 0 } flights) return;
        SoundManager.Instance.PlaySound("appear_2.mp3");
        foreach (var flight in flights) RewardAnimator.Instance.FlyFromMiddle(flight);
        row.Show(task);
        ClaimFinalReward();
        ShowBar(seconds: 0.5f);
        // The claimed task moves to the end of the list, but not before its reward has flown.
        After(1, ShowRows);
    }

    void ClaimFinalReward()
    {
        foreach (var flight in DailyTasks.RecivedFinalReward()) RewardAnimator.Instance.FlyFromMiddle(flight);
    }

    /// <summary>Opens the place where the task can be done.</summary>
    void OpenPageFor(UITaskDailyItem row)
    {
        if (row.Task?.Type is not { } type) return;
        Close();
        switch (type)
        {
            case TaskDailyType.TaskDailyType_HelpPower: UIHallView.Instance?.Jump(HallTab.Team); break;
            case TaskDailyType.TaskDailyType_Purchase: UIHallView.Instance?.Jump(HallTab.Shop); break;
            case TaskDailyType.TaskDailyType_AreUpdate: HomeButton.Open(); break;
            default: UIBeforeLevel.OnShow(); break;
        }
    }
}

/// <summary>A task with its progress and its reward.</summary>
sealed class UITaskDailyItem : Image
{
    readonly Image icon, tick;
    readonly TextI18N title;
    readonly ProgressBar bar;
    readonly Stack rewards;
    readonly TextButton goButton;

    public UITaskDailyItem(Action<UITaskDailyItem> claim, Action<UITaskDailyItem> open) => Children =
    [
        icon = new Image { Anchor = Anchor.Left, KeepsAspectRatio = true },
        title = new TextI18N("", TextStyles.OnPanel) { SmallestSize = 28, Align = TextAlign.Start },
        bar = new ProgressBar { Anchor = Anchor.BottomLeft, Pivot = new(0, 0.5f), Size = new(350, 60) },
        rewards = new Stack { Anchor = Anchor.Right },
        goButton = new TextButton(Skins.BlueButton, TextStyles.OnBlue, "", () => open(this))
        {
            Anchor = Anchor.Right, Size = new(220, 120), Offset = new(-136, 4),
        },
        ClaimBtn = new TextButton(Skins.GreenButton, TextStyles.OnGreen, TextId.Claim, () => claim(this))
        {
            Anchor = Anchor.Right, Size = new(250, 150), Offset = new(-150, 4),
        },
        tick = new Image { Sprite = Things.SpriteOf("tick"), Anchor = Anchor.Right, Size = new(104), Offset = new(-100, 4) },
        new Image { Sprite = Things.SpriteOf("pushpin_red"), Anchor = Anchor.Top, Size = new(76), Offset = new(0, 14) },
    ];

    /// <summary>Returns the height of a row. Tasks that can be claimed are the highest, claimed ones the lowest.</summary>
    public static float HeightOf(TaskDailyState state) => state switch
    {
        TaskDailyState.TaskDailyState_Finshed => 270,
        TaskDailyState.TaskDailyState_AwardReceived => 124,
        _ => 254,
    };

    public TaskData? Task { get; private set; }

    internal Button ClaimBtn { get; }

    public void Show(TaskData task)
    {
        Task = task;
        if (TaskDailyContoller.Instance.GetTaskDayliyConfigDBById(task.TaskId) is not { } row) return;
        ResLoadMgr.Instance.LoadTaskDailyIcon(icon, row.TaskType);
        title.SetKeyId(row.TaskContent, row.TaskNum);
        bar.Show(Math.Min(task.TaskProcess, row.TaskNum), row.TaskNum);
        float rewardWidth = task.State switch
        {
            TaskDailyState.TaskDailyState_Finshed => 200,
            TaskDailyState.TaskDailyState_AwardReceived => 90,
            _ => 164,
        };
        // A row has room for one reward.
        rewards.Children = [.. ItemAmount.Pair(row.RewardProId, row.ProNum).Take(1).Select(reward => new RewardCell(reward, rewardWidth))];
        goButton.Text.SetKeyId(task.Type switch
        {
            TaskDailyType.TaskDailyType_HelpPower => TextId.Team,
            TaskDailyType.TaskDailyType_Purchase => TextId.Shop,
            TaskDailyType.TaskDailyType_AreUpdate => TextId.Build,
            _ => TextId.Play,
        });
        // Tasks for watching videos and for playing time have no page that the button could open.
        goButton.Active = task.State == TaskDailyState.TaskDailyState_Runing
            && task.Type is not (TaskDailyType.TaskDailyType_WatchAd or TaskDailyType.TaskDailyType_GameTime);
        Arrange(task.State);
    }

    void Arrange(TaskDailyState state)
    {
        var (skin, iconSize, titleInset, rewardsX) = state switch
        {
            TaskDailyState.TaskDailyState_Finshed => (Skins.GoldRow, 170f, new Inset(206, 16, 460, 110), -364f),
            TaskDailyState.TaskDailyState_AwardReceived => (Skins.BlueCard, 90f, new Inset(176, 10, 330, 14), -230f),
            _ => (Skins.Row, 140f, new Inset(206, 16, 420, 106), -334f),
        };
        bool isClaimable = state == TaskDailyState.TaskDailyState_Finshed;
        bool isClaimed = state == TaskDailyState.TaskDailyState_AwardReceived;
        Sprite = skin;
        title.Inset = titleInset;
        ClaimBtn.Active = isClaimable;
        tick.Active = isClaimed;
        icon.Size = new(iconSize);
        icon.Offset = new(isClaimed ? 92 : 108, 4);
        icon.Alpha = isClaimed ? 0.6f : 1;
        title.Style = TextStyles.OnPanel with { Size = isClaimable ? 46 : 42 };
        bar.Active = !isClaimed;
        bar.Offset = new(204, isClaimable ? 70 : 60);
        bar.Size = new(isClaimable ? 310 : 350, 60);
        rewards.Offset = new(rewardsX, 6);
        rewards.Alpha = isClaimed ? 0.5f : 1;
    }
}
