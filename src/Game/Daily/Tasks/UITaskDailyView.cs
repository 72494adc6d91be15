/*
 * Lists the day's tasks under a progress bar for the shared coin reward, and lets the player claim
 * a finished task or go to where an open one is done. Refresh pays what is due, fetches the tasks
 * and then draws the bar; two events run it again. A row remembers the TaskData it shows and hands
 * itself to Claim or GoTo when its button is pressed. TaskDailyModel decides what is paid, and the
 * view passes the returned flights on to BringReward.
 */
namespace Tumbletray.Game;

/// <summary>The plain list of the day's tasks. Each pays by itself, and all but one of them bring coins on top.</summary>
public sealed class UITaskDailyView : UIListPage
{
    readonly ProgressBar TasksProcess;
    readonly Image RewardObj;
    readonly Label TasksRewardtext;
    readonly ListView<UITaskDailyItem> rows;
    List<TaskData> tasks = [];

    static TaskDailyModel Day => TaskDailyModel.Instance;

    internal UITaskDailyItem? RowAt(int place) => rows.RowAt(place);

    public static void OnShow(Action? closed = null) => UIManager.Instance.Show<UITaskDailyView>(closed: closed);

    public UITaskDailyView() : base("tasks", 0xE8742E, "ID30301", headerHeight: 260, secondsLeft: Utility.To12DianTime)
    {
        Header.Children =
        [
            new TextI18N("ID33753", Lettering.OnScene with { Size = 50 }) { Offset = new(0, 70), Size = new(900, 80), SmallestSize = 28 },
            TasksProcess = new ProgressBar { Size = new(700, 76), Offset = new(-70, -36) },
            RewardObj = new Image { Sprite = Things.Portrait("coins"), Size = new(190), Offset = new(330, -20) }.Repeat(Reactions.Beat),
            TasksRewardtext = new Label("", Lettering.OnOrange with { Size = 54 }) { Offset = new(330, -94) },
        ];
        // Rows look up their task by index in the tasks field, so that list must be in place
        // before the row count is set.
        rows = List.Add(new ListView<UITaskDailyItem>(_ => new(Claim, GoTo), (row, i) => row.Show(tasks[i])) { Anchor = Anchor.Fill, RowHeight = 220, Gap = 16, Margin = 12 });
        this.Listen(EventEnum.UpdateTaskDailyInfo, _ => Refresh());
        this.Listen(EventEnum.UpdateTaskDailyInfolist, _ => Refresh());
    }

    protected override void Refresh()
    {
        VanteoSdkManager.Instance.OpenActivity(KXCOPSNode.ps_dailyTask);
        // What was earned when the game was closed in the middle.
        PayAll();
        // The rows come before the bar because ShowBar counts the tasks that ShowRows fetched.
        // Both follow PayAll, so the bar sees IsReward as the payment left it.
        ShowRows();
        ShowBar();
    }

    void ShowRows()
    {
        tasks = Day.GetTaskDatas();
        rows.Count = tasks.Count;
    }

    void ShowBar(float seconds = 0)
    {
        // One task may be left out: 7 tasks need 6 rewards taken. With one task or none the floor
        // of 1 keeps the bar's goal above zero.
        int needed = Math.Max(tasks.Count - 1, 1);
        TasksProcess.Show(Math.Min(Day.Data.TaskFinshedCount, needed), needed, seconds);
        (RewardObj.Alpha, TasksRewardtext.Text) = (Day.Data.IsReward ? 0.45f : 1, Day.Data.IsReward ? I18N.GetText("ID196") : $"{Consts.TaskRewardCoins}");
    }

    void Claim(UITaskDailyItem row)
    {
        // A null or empty result means nothing was paid, and then neither sound nor redraw
        // follows.
        if (row.Task is not { } task || Day.RecivedTaskReward(task.TaskId) is not { Count: > 0 } flights) return;
        SoundManager.Instance.PlaySound("appear_2.mp3");
        foreach (var flight in flights) UtilsTools.Instance.BringReward(flight);
        row.Show(task);
        PayAll();
        ShowBar(0.5f);
        // The claimed row is redrawn at once, but the list is fetched again only a second later.
        After(1, ShowRows);
    }

    void PayAll()
    {
        // This runs on each refresh and after each paid claim, so RecivedFinalReward has to return
        // an empty sequence, not null, when nothing is due.
        foreach (var flight in Day.RecivedFinalReward()) UtilsTools.Instance.BringReward(flight);
    }

    /// <summary>Takes the player to where the task can be done.</summary>
    void GoTo(UITaskDailyItem row)
    {
        // A row that has not been given a task yet does nothing, and the page stays open.
        if (row.Task?.Type is not { } type) return;
        Close();
        switch (type)
        {
            case TaskDailyType.TaskDailyType_HelpPower: UIHallView.Instance?.Jump(OpenType.Team); break;
            case TaskDailyType.TaskDailyType_Purchase: UIHallView.Instance?.Jump(OpenType.Shop); break;
            case TaskDailyType.TaskDailyType_AreUpdate: HomeButton.Open(); break;
            // Task types without a place of their own lead to the level entry.
            default: UILevelEnterPro.OnShow(); break;
        }
    }

    [PictureScene("task-list")]
    static void Picture(Host host)
    {
        GameStart.Skip(host);
        UserModel.Instance.SetLevel(45);
        VanteoSdkManager.Instance.BackHomeAndInitData();
        for (int step = 0; step < 3; step++)
            foreach (var type in (TaskDailyType[])[TaskDailyType.TaskDailyType_PassLv, TaskDailyType.TaskDailyType_UseItem, TaskDailyType.TaskDailyType_WatchAd]) Day.UpdateTask(type);
        Day.RecivedTaskReward(2);
        OnShow();
    }
}

/// <summary>What to do, how far it is and what it pays.</summary>
sealed class UITaskDailyItem : Image
{
    readonly Image icon, tick;
    readonly TextI18N title;
    readonly ProgressBar bar;
    readonly Stack rewards;
    /// <summary>
    /// Both buttons and the tick share one spot at the right edge. Show turns on at most one of
    /// them by the task's state, so they don't overlap.
    /// </summary>
    readonly Button GotoBtn, RecivedBtn;

    public UITaskDailyItem(Action<UITaskDailyItem> claim, Action<UITaskDailyItem> go) => Children =
    [
        icon = new Image { Anchor = Anchor.Left, Size = new(136), Offset = new(92, 6), KeepsShape = true },
        title = new TextI18N("", Lettering.Reading with { Size = 44 }) { Inset = new(176, 12, 420, 100), SmallestSize = 24, Align = TextAlign.Start },
        bar = new ProgressBar { Anchor = Anchor.BottomLeft, Pivot = new(0, 0.5f), Size = new(340, 56), Offset = new(174, 62) },
        rewards = new Stack { Anchor = Anchor.Right, Offset = new(-350, 6) },
        GotoBtn = new TextButton(Skins.BlueButton, Lettering.OnBlue, "ID769", () => go(this)) { Anchor = Anchor.Right, Size = new(230, 116), Offset = new(-140, 4) },
        RecivedBtn = new TextButton(Skins.GreenButton, Lettering.OnGreen, "ID11", () => claim(this)) { Anchor = Anchor.Right, Size = new(230, 116), Offset = new(-140, 4) },
        tick = new Image { Sprite = Things.Portrait("tick"), Anchor = Anchor.Right, Size = new(120), Offset = new(-140, 4) },
    ];

    public TaskData? Task { get; private set; }

    internal Button ClaimBtn => RecivedBtn;

    public void Show(TaskData task)
    {
        Task = task;
        // Without a configured row the old look stays, although Task already points to the new
        // task.
        if (TaskDailyContoller.Instance.GetTaskDayliyConfigDBById(task.TaskId) is not { } row) return;
        Sprite = task.State switch { TaskDailyState.TaskDailyState_Finshed => Skins.OwnRow, TaskDailyState.TaskDailyState_AwardReceived => Skins.BlueCard, _ => Skins.Row };
        ResLoadMgr.Instance.LoadTaskDailyIcon(icon, row.TaskType);
        title.SetKeyId(row.TaskContent, row.TaskNum);
        // Progress may run past the goal, so it is capped: 7 of 5 is drawn as 5 of 5.
        bar.Show(Math.Min(task.TaskProcess, row.TaskNum), row.TaskNum);
        // Only the first configured reward is drawn, even if the row lists several.
        rewards.Children = [.. PropsClass.Pair(row.RewardProId, row.ProNum).Take(1).Select(static reward => new UIAwardLay(reward, 150))];
        rewards.Alpha = task.State == TaskDailyState.TaskDailyState_AwardReceived ? 0.5f : 1;
        (RecivedBtn.Active, tick.Active) = (task.State == TaskDailyState.TaskDailyState_Finshed, task.State == TaskDailyState.TaskDailyState_AwardReceived);
        // There is no place to go for videos and time.
        GotoBtn.Active = task.State == TaskDailyState.TaskDailyState_Runing && task.Type is not (TaskDailyType.TaskDailyType_WatchAd or TaskDailyType.TaskDailyType_GameTime);
    }
}
