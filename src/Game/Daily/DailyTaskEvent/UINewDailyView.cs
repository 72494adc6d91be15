/*
 * Lists the day's tasks and lets the player claim finished ones. A tap on a row's button runs
 * Claim, which books the task in NewDailyModel, sends a flame from the row to the bar, counts the
 * bar up and only then queues the boxes that this opened. ShowBoxes takes them from the queue one
 * at a time. The flying count ties these steps together: while it is above zero, the page neither
 * closes by a tap nor reloads after a failed claim. HighOf gives the list each row's height and
 * Arrange lays out its inside, so the two have to be changed together.
 */
namespace Tumbletray.Game;

/// <summary>The day's tasks on a corkboard. Finished tasks bring flames, which open the three boxes above.</summary>
public sealed class UINewDailyView : UIListPage
{
    /// <summary>
    /// Both the bar's counting and the wait after it, so that a box opens only once the bar has
    /// stopped.
    /// </summary>
    const float CountTime = 0.35f;

    static readonly string[] chests = ["chest", "chest_blue", "chest_gold"];

    readonly SpeechBubble clock;
    readonly MilestoneBar bar;
    readonly ListView<NewDailyItem> rows;
    /// <summary>
    /// Filled by Refresh and by claims whose flame has landed, emptied by ShowBoxes.
    /// </summary>
    readonly Queue<DailyBox> opened = [];
    List<DailyTaskConfigDB> tasks = [];
    /// <summary>
    /// Claims whose flame hasn't landed and been counted yet. Claim raises it, and lowers it again
    /// CountTime after the landing.
    /// </summary>
    int flying;
    bool isShowing;

    static NewDailyModel Day => NewDailyModel.Instance;

    internal NewDailyItem? RowAt(int place) => rows.RowAt(place);

    public static void OnShow(Action? callFunc = null) => UIManager.Instance.Show<UINewDailyView>(closed: callFunc);

    public UINewDailyView() : base("tasks", 0xE8742E, "ID30301", headerHeight: Wallboards.HeaderHeight, secondsLeft: () => Day.SecondsLeft)
    {
        Header.Children =
        [
            new Image { Sprite = Things.LargePortrait("alarmfriend"), Size = new(340), Offset = new(-352, -20) }
                .Repeat(static clock => new Sequence().Append(clock.ShakeAngles(new(0, 0, 8), 0.6f, swings: 14)).Wait(2.6f)),
            clock = new SpeechBubble("ID31808") { Size = new(660, 170), Offset = new(164, 120) },
            bar = new MilestoneBar("flame", static _ => { }) { Size = new(600, 58), Offset = new(140, -96) },
        ];
        // The callbacks read the tasks field when they are called, so Refresh can put a new list
        // in its place without building the rows again.
        rows = List.Add(new ListView<NewDailyItem>(_ => new(Claim), (row, i) => row.InitDataShow(tasks[i]))
        {
            Anchor = Anchor.Fill, HeightOf = i => NewDailyItem.HighOf(tasks[i]), Gap = 26, Margin = 60,
        });
        // One of the tasks counts minutes of play, which also pass while this page is open.
        var time = GameController.Instance.TimeUpdateMgr;
        this.WhileLive(() => time.MinutePlayed += rows.Refresh, () => time.MinutePlayed -= rows.Refresh);
    }

    protected override void Refresh()
    {
        // Counts as seen, so that the page doesn't open by itself as well.
        VanteoSdkManager.Instance.OpenActivity(KXCOPSNode.ps_dailyTask);
        // Boxes that the player had earned when the game was closed.
        foreach (var box in Day.OpenBoxes()) opened.Enqueue(box);
        (flying, isShowing) = (0, false);
        // Has to come before the count is set, as the callbacks of the rows index this list and a
        // larger count would reach past the end of an old one.
        tasks = Day.Tasks;
        rows.Count = tasks.Count;
        rows.ScrollTo(Vector2.Zero);
        ShowBar();
        ShowBoxes();
    }

    /// <summary>
    /// Boxes after the third look like the third: slot 1 is "chest_blue", slots 2 and 5 are both
    /// "chest_gold".
    /// </summary>
    static string ChestOf(int box) => chests[Math.Min(box, chests.Length - 1)];

    /// <summary>
    /// Reads everything from the model again, so it can be called after any change. With the
    /// default of 0 seconds it is for opening the page; Claim passes CountTime.
    /// </summary>
    void ShowBar(float seconds = 0)
    {
        var tables = NewDailyController.Instance;
        var awards = tables.GetAwardByLevel(Day.Data.OpenLevel);
        var scores = tables.GetScoreListConfig(Day.Data.OpenLevel);
        // A score without a matching entry in the awards still gets its box, just with nothing
        // listed in it.
        var boxes = scores.Select((score, i) => new Milestone(score, ChestOf(i), awards.ElementAtOrDefault(i) ?? [])).ToArray();
        // Flames beyond the last box don't show: with scores 20, 50 and 100, a count of 120 is
        // shown as 100. Before the first box is taken CollectAward may be null, which counts as
        // none.
        bar.Show(Math.Min(Day.Data.CollectNum, scores.LastOrDefault()), claimed: Day.Data.CollectAward?.Length ?? 0, boxes, seconds);
        clock.Words.SetKeyId(Day.Data.IsUnLock ? "ID31808" : "ID1097");
    }

    void Claim(NewDailyItem row)
    {
        // A row has no task until it is first filled.
        if (row.Task is not { } task) return;
        if (!Day.Claim(task))
        {
            ShowToday();
            return;
        }
        // Fetched at once but kept back in this variable until the flame has landed, so that the
        // player sees the bar reach a box before it opens.
        var boxes = Day.OpenBoxes();
        // Raised before the effect is loaded, because the flame arrives in a callback and the page
        // mustn't close in between.
        flying++;
        SoundManager.Instance.PlaySound("dailyClick.mp3");
        // Redraws just this row, which swaps its button for the tick. The list as a whole follows
        // after the landing.
        row.InitDataShow(task);
        ResLoadMgr.Instance.LoadFlyAniEffect(flame =>
        {
            flame.WorldPosition = row.Fire.WorldPosition;
            (flame.Icon.Sprite, flame.Icon.Size) = (Things.Portrait("flame"), new(110));
            flame.LeaveFor(bar.Emblem, landed: () =>
            {
                SoundManager.Instance.PlaySound("dailyAwardFly.mp3");
                ShowBar(CountTime);
                After(CountTime, () =>
                {
                    flying--;
                    rows.Refresh();
                    foreach (var box in boxes) opened.Enqueue(box);
                    ShowBoxes();
                });
            });
        });
    }

    /// <summary>Called when a task can't be claimed. Shows the new tasks if a new day has begun, or closes if the event is over.</summary>
    void ShowToday()
    {
        // Refresh sets the count of flames to 0. With one still in the air, its landing would
        // bring that to -1, and OnCloseClick, which waits for exactly 0, would no longer close the
        // page.
        if (flying > 0) return;
        if (Day.IsRunning()) Refresh();
        else Close();
    }

    /// <summary>Shows the opened boxes one after another.</summary>
    void ShowBoxes()
    {
        // Does nothing while a box is on screen, so it may be called at any time. Closing that box
        // calls it again, and so the chain runs on until the queue is empty.
        if (isShowing || !opened.TryDequeue(out var box)) return;
        isShowing = true;
        SoundManager.Instance.PlaySound("dailyBoxOpen.mp3");
        UIRewardBoxView.OnShow(box.Rewards, () =>
        {
            // Cleared before the next call, which would otherwise return at once and leave the
            // remaining boxes in the queue.
            isShowing = false;
            ShowBoxes();
        }, UIRewardBoxView.PifuOf(ChestOf(box.Slot)));
    }

    /// <summary>Doesn't close while flames fly, because they may open a box.</summary>
    public override void OnCloseClick()
    {
        if (flying == 0) Close();
    }

    [PictureScene("daily-tasks")]
    static void Picture(Host host)
    {
        GameStart.Skip(host);
        UserModel.Instance.SetLevel(45);
        VanteoSdkManager.Instance.BackHomeAndInitData();
        // If the event isn't on today, tries the next day; the data is then loaded again for the
        // new date.
        if (!Day.IsShowIcon()) GameTime.Move(TimeSpan.FromDays(1));
        VanteoSdkManager.Instance.BackHomeAndInitData();
        Day.AddDailyTask(TaskTypeEnum.CrossLevel, 8);
        Day.AddDailyTask(TaskTypeEnum.CollectKey, 11);
        Day.AddDailyTask(TaskTypeEnum.ClearGoods, 900);
        Day.AddDailyTask(TaskTypeEnum.OnceCross, 3);
        Day.Claim(Day.Tasks[0]);
        Day.Claim(Day.Tasks[0]);
        OnShow();
    }

    [PictureScene("daily-tasks-claim")]
    static void Claiming(Host host)
    {
        Picture(host);
        // Gives the page time to appear before the button of its first row is pressed.
        new Driver(host).Seconds(0.8f);
        UIManager.Instance.GetUIPanle<UINewDailyView>()?.RowAt(0)?.ClickBtn.Clicked();
    }
}

/// <summary>A task on the corkboard, with its progress and the flames it brings.</summary>
sealed class NewDailyItem : Image
{
    readonly Image taskPic, tick;
    readonly TextI18N title;
    readonly ProgressBar inCollectBar;
    readonly Label award;
    readonly Button clickBtn;

    public NewDailyItem(Action<NewDailyItem> claim)
    {
        Children =
        [
            taskPic = new Image { Anchor = Anchor.Left, KeepsShape = true },
            title = new TextI18N("", Lettering.Reading) { SmallestSize = 28, Align = TextAlign.Start },
            inCollectBar = new ProgressBar { Anchor = Anchor.BottomLeft, Pivot = new(0, 0.5f) },
            Fire = new Image { Sprite = Things.Portrait("flame"), Anchor = Anchor.Right },
            award = new Label("", Lettering.OnOrange) { Anchor = Anchor.Right },
            clickBtn = new TextButton(Skins.GreenButton, Lettering.OnGreen, "ID11", () => claim(this))
            {
                Anchor = Anchor.Right, Size = new(290, 132), Offset = new(-170, -46),
            },
            tick = new Image { Sprite = Things.Portrait("tick"), Anchor = Anchor.Right, Size = new(104), Offset = new(-100, 4) },
            new Image { Sprite = Things.Portrait("pushpin_red"), Anchor = Anchor.Top, Size = new(76), Offset = new(0, 14) },
        ];
    }

    /// <summary>Returns the height of a row. Tasks that can be claimed are the highest, claimed ones the lowest.</summary>
    public static float HighOf(DailyTaskConfigDB task) => NewDailyModel.Instance.GetTaskStatus(task.ID) switch
    {
        TaskStatsEnum.TaskFull => 270,
        TaskStatsEnum.TaskOver => 124,
        _ => 250,
    };

    /// <summary>
    /// Null until InitDataShow has run. Claim reads it to learn which task the button belongs to.
    /// </summary>
    public DailyTaskConfigDB? Task { get; private set; }

    /// <summary>
    /// Its place is where the flying flame starts.
    /// </summary>
    public Image Fire { get; }

    internal Button ClickBtn => clickBtn;

    /// <summary>
    /// Takes the state from the model and not from the caller, so calling it again with the same
    /// task is enough to show that it has been claimed.
    /// </summary>
    public void InitDataShow(DailyTaskConfigDB task)
    {
        Task = task;
        var state = NewDailyModel.Instance.GetTaskStatus(task.ID);
        // Only tasks about keys can change their look, and only while the item at ps_mainTop has a
        // "look" entry. Without such an item the comparison with true gives false.
        bool isFrosty = task.TaskType == (int)TaskTypeEnum.CollectKey
            && VanteoSdkManager.Instance.GetPosItem(KXCOPSNode.ps_mainTop)?.GetInfos().ContainsKey("look") == true;
        ResLoadMgr.Instance.LoadTaskIcon(taskPic, isFrosty ? 12 : task.TaskIcon);
        title.SetKeyId(isFrosty ? "ID1253" : task.TaskContent, task.TaskNum);
        // Progress may run past the goal: 11 of 8 is shown as 8 of 8.
        inCollectBar.Show(Math.Min(NewDailyModel.Instance.GetCollectBuyTaskId(task.ID), task.TaskNum), task.TaskNum);
        award.Text = $"{task.ActivityValue}";
        Arrange(isFull: state == TaskStatsEnum.TaskFull, isOver: state == TaskStatsEnum.TaskOver);
    }

    /// <param name="isFull">Whether the task can be claimed.</param>
    /// <param name="isOver">Whether the task has been claimed.</param>
    void Arrange(bool isFull, bool isOver)
    {
        // Sets each property for all three states, because the same row is drawn again when its
        // task changes from one to another. A value set for one state alone would linger in the
        // next.
        Sprite = isFull ? Skins.OwnRow : isOver ? Skins.BlueCard : Skins.Row;
        (clickBtn.Active, tick.Active) = (isFull, isOver);

        // Follows the heights from HighOf: 180 in a row of 270, 144 in one of 250, 90 in one of
        // 124.
        taskPic.Size = new(isFull ? 180 : isOver ? 90 : 144);
        taskPic.Offset = new(isOver ? 92 : 112, 4);
        taskPic.Alpha = isOver ? 0.6f : 1;
        // A claimed row has no bar and a smaller picture, so its title may start further left and
        // needs less room on the other sides.
        title.Inset = isFull ? new(212, 16, 340, 110) : isOver ? new(176, 10, 180, 14) : new(212, 16, 270, 102);
        title.Style = Lettering.Reading with { Size = isFull ? 46 : 42 };
        inCollectBar.Active = !isOver;
        inCollectBar.Offset = new(210, isFull ? 70 : 56);
        inCollectBar.Size = new(isFull ? 420 : 470, 60);

        // There is less room for the flames above the button.
        Fire.Offset = isFull ? new(-206, 72) : new(-190, 4);
        Fire.Size = new(isFull ? 92 : 120);
        award.Offset = isFull ? new(-126, 68) : new(-88, 0);
        award.Style = Lettering.OnOrange with { Size = isFull ? 60 : 66 };
        Fire.Active = award.Active = !isOver;
    }
}
