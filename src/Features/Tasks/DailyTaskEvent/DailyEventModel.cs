namespace Tumbletray.Game;

/// <summary>The saved state of the daily event. It also has the totals that the profile shows.</summary>
public class NewDailyData
{
    /// <summary>When the player began the current day, in seconds since 1970.</summary>
    public long LastOpen { get; set; }
    /// <summary>The points earned today. They open the boxes.</summary>
    public int CollectNum { get; set; }
    /// <summary>The boxes opened today, one digit each: "01" means boxes 0 and 1.</summary>
    public string? CollectAward { get; set; }
    /// <summary>The tasks whose points were claimed, with a 1 for each ID.</summary>
    public Dictionary<int, int> itemStatus { get; set; } = [];
    /// <summary>Today's count for each kind of task. <see cref="ProCollectInfor"/> has the totals of all days, and the longest winning streak.</summary>
    public Dictionary<TaskTypeEnum, int> itemTaskCollect { get; set; } = [];
    public Dictionary<TaskTypeEnum, int> ProCollectInfor { get; set; } = [];
    /// <summary>The number of levels won in a row; 0 while a level is played.</summary>
    public int curWinStreak { get; set; }
    /// <summary>The level that the player started last.</summary>
    public int LastEnterLevel { get; set; }
    /// <summary>The number of today's set of tasks; 0 before the first day.</summary>
    public int OpenLevel { get; set; }
    /// <summary>Whether the last box of the day hasn't been opened yet.</summary>
    public bool IsUnLock { get; set; }
    /// <summary>Not used at present.</summary>
    public bool IsUnFirst { get; set; }
    /// <summary>When the current day of the event started, in seconds since 1970 by the player's local time.</summary>
    public long beforeStart { get; set; }
}

/// <summary>The state of a task: still to do, done so that its points can be claimed, or claimed.</summary>
public enum TaskStatsEnum { InTask, TaskFull, TaskOver }

/// <summary>A box that has just been opened. Its contents are already granted.</summary>
public sealed record DailyBox(int Index, IReadOnlyList<RewardFlight> Rewards);

/// <summary>
/// The daily event: tasks that count the player's actions, and boxes for the points that the tasks bring. This class also keeps the number
/// of levels won in a row, for the flame in the hall, the profile and the request for a rating.
/// </summary>
public sealed class NewDailyModel : BaseModel<NewDailyModel, NewDailyData>, ILevelObserver, IPlayerActionCounter, // alias DailyEventModel
    IPlayerActionSource, IWinCounter, IHallButton, IHallPopUps, IHallSteps, ITesterCommands
{
    const int UnlockLevel = 2;

    /// <summary>The kinds of tasks that are also counted in total.</summary>
    static readonly TaskTypeEnum[] countedInTotal =
    [
        TaskTypeEnum.CrossLevel, TaskTypeEnum.OnceCross, TaskTypeEnum.CryCloth, TaskTypeEnum.HomeCloth, TaskTypeEnum.GiveHelp,
    ];

    static readonly ChangeReason[] boxReasons = [ChangeReason.TaskDaily1, ChangeReason.TaskDaily2, ChangeReason.TaskDaily3];

    /// <summary>The level of the last attempt before the present one.</summary>
    int lastAttemptedLevel;

    /// <summary>The progress of the task for wins in a row when the present level started.</summary>
    int streakProgress;

    /// <summary>The contents of boxes from past days, which are granted already but haven't been shown yet.</summary>
    readonly List<RewardFlight> unshownRewards = [];

    static ScheduleOccurrence? Occurrence => Schedule.Instance.GetOccurrence(ScheduleNode.ps_dailyTask);

    static NewDailyController Tables => NewDailyController.Instance;

    /// <summary>The number of levels won in a row before the present one.</summary>
    public int EnterWinCount { get; private set; }

    int IWinCounter.WinsBeforeLevel => EnterWinCount;

    int IWinCounter.WinsInARow
    {
        get => Data.curWinStreak;
        set => Data.curWinStreak = value;
    }

    int IWinCounter.MostWinsInARow
    {
        get => GetProCollect(TaskTypeEnum.WinStreak);
        set => Data.ProCollectInfor[TaskTypeEnum.WinStreak] = value;
    }

    public long SecondsLeft => Schedule.Instance.GetSecondsLeft(ScheduleNode.ps_dailyTask);

    private protected override void OnFirstUse() => GameController.Instance.TimeUpdateMgr.MinutePlayed += () => AddTaskProgress(TaskTypeEnum.OnLineTime, 1);

    public override void InitData()
    {
        base.InitData();
        GameController.Instance.RedDots.Register(RedDotType.TaskDaily, CheckCanGet);
    }

    // The day

    /// <summary>Whether the event runs and its last box hasn't been opened today.</summary>
    public bool IsShownInHall() => IsRunning() && Data.IsUnLock;

    /// <summary>Whether the event runs. The first call on a new day also resets the tasks.</summary>
    internal bool IsRunning()
    {
        if (SecondsLeft < 1 || UserModel.Instance.CurLevel < UnlockLevel) return false;
        // Data.beforeStart is in local time, but older versions saved it in UTC. Comparing it with the earlier of the two keeps a day from being
        // reset twice.
        long start = Math.Min(Occurrence!.Record.Start, Occurrence.GetStartTime());
        if (Data.beforeStart < start) BeginDay();
        return true;
    }

    /// <summary>Starts the event's day: resets the points, the boxes and the tasks.</summary>
    void BeginDay()
    {
        if (Occurrence is not { } today) return;
        SettleDay();
        ReportUnfinishedDay();
        Data.IsUnLock = true;
        Data.LastOpen = GameTime.Seconds;
        Data.beforeStart = today.Record.Start;
        Data.CollectNum = 0;
        Data.CollectAward = "";
        Data.itemTaskCollect.Clear();
        Data.itemStatus.Clear();
        // A level that is won after midnight counts as the first win of the new day.
        streakProgress = 0;
        Data.OpenLevel = int.TryParse(today.GetInfos().GetValueOrDefault("Level"), out int level) ? level : 1;
        SaveData();
        Statistics.DailyActStart();
        UpdateDot();
    }

    /// <summary>
    /// Opens the boxes of a past day that the player had earned, even if the tasks for them weren't claimed. A second call does nothing.
    /// </summary>
    void SettleDay()
    {
        int unclaimedPoints = TodaysTasks.Where(task => GetTaskStatus(task.ID) == TaskStatsEnum.TaskFull).Sum(static task => task.ActivityValue);
        unshownRewards.AddRange(OpenBoxes(unclaimedPoints).SelectMany(static box => box.Rewards));
    }

    /// <summary>Returns what the boxes of past days have brought since the last call, so that it can be shown.</summary>
    internal IReadOnlyList<RewardFlight> TakePastRewards()
    {
        // If a new day has begun, that has settled the last one.
        if (!IsRunning()) SettleDay();
        var rewards = RewardFlight.AddUp(unshownRewards);
        unshownRewards.Clear();
        return rewards;
    }

    /// <summary>Records in the statistics which of the three boxes the player was working for when the last day ended.</summary>
    void ReportUnfinishedDay()
    {
        if (Data.OpenLevel == 0 || CheckIsOpen(box: 2)) return;
        int nextBox = 1;
        if (CheckIsOpen(box: 1)) nextBox = 3;
        else if (CheckIsOpen(box: 0)) nextBox = 2;
        Statistics.DailyActEnd(nextBox);
    }

    // Tasks

    /// <summary>Counts something that the player has done, for today's tasks and for the totals.</summary>
    public void AddTaskProgress(TaskTypeEnum type, int count)
    {
        if (type == TaskTypeEnum.NoNe || count <= 0) return;
        if (countedInTotal.Contains(type)) Data.ProCollectInfor[type] = GetProCollect(type) + count;
        if (IsShownInHall())
        {
            Data.itemTaskCollect[type] = GetTodaysCount(type) + count;
            UpdateDot();
        }
        SaveData();
    }

    void IPlayerActionCounter.CountAction(PlayerAction action, int count) => AddTaskProgress(action switch
    {
        PlayerAction.WonLevel => TaskTypeEnum.CrossLevel,
        PlayerAction.ClearedObjects => TaskTypeEnum.ClearGoods,
        PlayerAction.FoundCrowns => TaskTypeEnum.CollectKey,
        PlayerAction.UsedBooster => TaskTypeEnum.UsedPro,
        PlayerAction.WatchedVideo => TaskTypeEnum.ShowVideo,
        PlayerAction.BoughtForMoney => TaskTypeEnum.PayInGame,
        PlayerAction.CompletedMakeover => TaskTypeEnum.HomeCloth,
        PlayerAction.CompletedStagedMakeover => TaskTypeEnum.CryCloth,
        PlayerAction.AskedForLives => TaskTypeEnum.SendGetLive,
        PlayerAction.HelpedTeamMember => TaskTypeEnum.GiveHelp,
        _ => TaskTypeEnum.NoNe,
    }, count);

    bool IPlayerActionSource.Offers(PlayerAction action) => action == PlayerAction.EarnedDailyPoints && IsShownInHall();

    public int GetProCollect(TaskTypeEnum type) => Data.ProCollectInfor.GetValueOrDefault(type);

    int GetTodaysCount(TaskTypeEnum type) => Data.itemTaskCollect.GetValueOrDefault(type);

    /// <summary>Returns the progress of a task. The task to open the game is always complete.</summary>
    public int GetCollectBuyTaskId(int taskId)
    {
        if (Tables.GetTaskItemByID(taskId) is not { } task) return 0;
        var type = (TaskTypeEnum)task.TaskType;
        return type == TaskTypeEnum.OpenApp ? task.TaskNum : GetTodaysCount(type);
    }

    public TaskStatsEnum GetTaskStatus(int taskId)
    {
        if (Data.itemStatus.GetValueOrDefault(taskId) == 1) return TaskStatsEnum.TaskOver;
        bool isDone = Tables.GetTaskItemByID(taskId) is { } task
            && Enum.IsDefined((TaskTypeEnum)task.TaskType) && GetCollectBuyTaskId(taskId) >= task.TaskNum;
        return isDone ? TaskStatsEnum.TaskFull : TaskStatsEnum.InTask;
    }

    List<DailyTaskConfigDB> TodaysTasks => Tables.GetTaskItemList(Data.OpenLevel);

    /// <summary>
    /// Today's tasks in the order in which the player sees them. Those that can be claimed come first, claimed ones last.
    /// </summary>
    internal List<DailyTaskConfigDB> ShownTasks =>
    [
        .. TodaysTasks.Where(IsShown).OrderBy(task => GetTaskStatus(task.ID) switch { TaskStatsEnum.TaskFull => 0, TaskStatsEnum.InTask => 1, _ => 2 }),
    ];

    /// <summary>
    /// Whether the task is shown. Collecting crowns is impossible while levels contain none, and the last box can be opened without that
    /// task.
    /// </summary>
    bool IsShown(DailyTaskConfigDB task) => task.TaskType != (int)TaskTypeEnum.CollectKey
        || Schedule.Instance.IsAvailable(ScheduleNode.ps_mainTop)
        || GetTaskStatus(task.ID) != TaskStatsEnum.InTask;

    /// <summary>Returns the number of tasks that can be claimed.</summary>
    public int CheckCanGet() => IsShownInHall() ? TodaysTasks.Count(task => GetTaskStatus(task.ID) == TaskStatsEnum.TaskFull) : 0;

    /// <summary>
    /// Claims the points of a finished task, which also works after the last box. Returns false if they can't be claimed, for example
    /// because a new day has begun.
    /// </summary>
    internal bool Claim(DailyTaskConfigDB task)
    {
        if (!IsRunning() || !TodaysTasks.Contains(task) || GetTaskStatus(task.ID) != TaskStatsEnum.TaskFull) return false;
        Data.itemStatus[task.ID] = 1;
        Data.CollectNum += task.ActivityValue;
        PlayerActions.Report(PlayerAction.EarnedDailyPoints, task.ActivityValue);
        SaveData();
        UpdateDot();
        return true;
    }

    // Boxes

    public bool CheckIsOpen(int box) => Data.CollectAward?.Contains($"{box}", StringComparison.Ordinal) == true;

    /// <summary>Opens all boxes for which there are enough points, and grants their contents. The last box completes the day.</summary>
    /// <param name="unclaimedPoints">Points that count although the player hasn't claimed them.</param>
    internal List<DailyBox> OpenBoxes(int unclaimedPoints = 0)
    {
        List<DailyBox> opened = [];
        List<int> scores = Tables.GetScoreListConfig(Data.OpenLevel);
        var contents = Tables.GetAwardByLevel(Data.OpenLevel);
        for (int box = 0; box < scores.Count; box++)
        {
            if (Data.CollectNum + unclaimedPoints < scores[box] || CheckIsOpen(box)) continue;
            Data.CollectAward += $"{box}";
            if (box == scores.Count - 1) Data.IsUnLock = false;
            SaveData();
            var reason = boxReasons[Math.Min(box, boxReasons.Length - 1)];
            opened.Add(new(box, RewardFlight.Grant(contents.ElementAtOrDefault(box) ?? [], reason)));
            Statistics.DailyActPro(box + 1);
            if (!Data.IsUnLock) Statistics.DailyActEnd(box + 1);
        }
        return opened;
    }

    // Levels

    /// <summary>Resets both winning streaks until the level is won, so that nobody keeps them by quitting the game.</summary>
    public void LevelStarted()
    {
        EnterWinCount = Data.curWinStreak;
        Data.curWinStreak = 0;
        lastAttemptedLevel = Data.LastEnterLevel;
        Data.LastEnterLevel = UserModel.Instance.CurLevel;
        streakProgress = GetTodaysCount(TaskTypeEnum.WinStreak);
        // A task that is already complete stays complete.
        int goal = TodaysTasks.Find(static task => task.TaskType == (int)TaskTypeEnum.WinStreak)?.TaskNum ?? int.MaxValue;
        if (streakProgress > 0 && streakProgress < goal) Data.itemTaskCollect[TaskTypeEnum.WinStreak] = 0;
        SaveData();
    }

    /// <summary>Continues the streak, or starts a new one if the player needed several attempts.</summary>
    public IEnumerable<WinCard> LevelWon()
    {
        bool isRetry = lastAttemptedLevel == UserModel.Instance.CurLevel;
        Data.curWinStreak = isRetry ? 1 : EnterWinCount + 1;
        Data.ProCollectInfor[TaskTypeEnum.WinStreak] = Math.Max(GetProCollect(TaskTypeEnum.WinStreak), Data.curWinStreak);
        if (IsShownInHall())
        {
            // After a lost attempt, this is 0 here, unless the task was already complete.
            streakProgress++;
            Data.itemTaskCollect[TaskTypeEnum.WinStreak] = streakProgress;
        }
        if (!isRetry) AddTaskProgress(TaskTypeEnum.OnceCross, 1);
        return [];
    }

    // Hall

    HallButtonInfo IHallButton.HallButton => new(HallSide.Left, SortOrder: 30, "alarmfriend", () => UIDailyEventView.OnShow())
    {
        IsShown = IsShownInHall, SceneryToPreload = "tasks", SecondsLeft = () => SecondsLeft, PendingCount = CheckCanGet,
    };

    IEnumerable<HallPopUp> IHallPopUps.HallPopUps =>
    [
        new("event_dailyTask", UIDailyEventView.OnShow) { IsDue = IsShownInHall },
    ];

    void IHallSteps.AddSteps(HallPhase phase, AsyncQueue queue)
    {
        if (phase == HallPhase.Results) queue.Add(next => UIRewardsView.OnShow(TakePastRewards(), next, AwardType.DailyTasks));
    }

    IEnumerable<TesterCommand> ITesterCommands.TesterCommands =>
    [
        new("Do all tasks", () =>
        {
            foreach (var type in Enum.GetValues<TaskTypeEnum>()) AddTaskProgress(type, 1000);
        }) { Picture = "alarmfriend" },
        new("Win levels in a row", defaultNumber: 4, wins => Data.curWinStreak += wins),
    ];

    static void UpdateDot() => GameController.Instance.RedDots.UpdateDot(RedDotType.TaskDaily);

    [Obsolete("Use IsShownInHall")] public bool IsShowIcon() => IsShownInHall();
    [Obsolete("Use AddTaskProgress")] public void AddDailyTask(TaskTypeEnum type, int count) => AddTaskProgress(type, count);
}
