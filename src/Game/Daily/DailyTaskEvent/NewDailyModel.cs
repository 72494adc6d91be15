namespace Tumbletray.Game;

/// <summary>The daily event: tasks whose points open three boxes. It also counts what the profile shows.</summary>
public class NewDailyData
{
    /// <summary>When the current day began for the player, in seconds since 1970.</summary>
    public long LastOpen { get; set; }
    /// <summary>Points earned today; they open the boxes.</summary>
    public int CollectNum { get; set; }
    /// <summary>The numbers of the opened boxes, one after another.</summary>
    public string? CollectAward { get; set; }
    /// <summary>1 for each task whose reward was taken.</summary>
    public Dictionary<int, int> itemStatus { get; set; } = [];
    /// <summary>Today's counts; the next one counts for good.</summary>
    public Dictionary<TaskTypeEnum, int> itemTaskCollect { get; set; } = [];
    public Dictionary<TaskTypeEnum, int> ProCollectInfor { get; set; } = [];
    public int curWinStreak { get; set; }
    public int LastEnterLevel { get; set; }
    /// <summary>Which set of tasks there is today.</summary>
    public int OpenLevel { get; set; }
    /// <summary>There still is something to do today.</summary>
    public bool IsUnLock { get; set; }
    public bool IsUnFirst { get; set; }
    /// <summary>Start of the current day.</summary>
    public long beforeStart { get; set; }
}

public enum TaskStatsEnum { InTask, TaskFull, TaskOver }

/// <summary>A box of the day that has just been opened. What is in it has been granted.</summary>
public sealed record DailyBox(int Slot, IReadOnlyList<RewardFlight> Rewards);

/// <summary>
/// Tasks for a day of the player's own, counted by what others tell of him (<see cref="Deeds"/>). The levels that he has won in a row
/// stand here as well: the hall's flame, the profile and the rating ask for them.
/// </summary>
public sealed class NewDailyModel : BaseModel<NewDailyModel, NewDailyData>, ILiveEvent, ILevelFollower, IDeeds,
    IHallButton, IHallPopUps, ITesterCommands
{
    const int FirstLevel = 1;

    /// <summary>Counted for good, too.</summary>
    static readonly TaskTypeEnum[] lasting =
    [
        TaskTypeEnum.CrossLevel, TaskTypeEnum.OnceCross, TaskTypeEnum.CryCloth, TaskTypeEnum.HomeCloth, TaskTypeEnum.GiveHelp,
    ];

    static readonly ResChangeType[] reasons = [ResChangeType.TaskDaily1, ResChangeType.TaskDaily2, ResChangeType.TaskDaily3];

    /// <summary>The level of the attempt before this one.</summary>
    int EnterBeforeLevel;

    /// <summary>The task for wins in a row, as it stood when the level began.</summary>
    int EnterWinStreak;

    static KXOPSItem? Event => VanteoSdkManager.Instance.GetPosItem(KXCOPSNode.ps_dailyTask);

    static NewDailyController Tables => NewDailyController.Instance;

    /// <summary>The levels won in a row before the present one.</summary>
    public int EnterWinCount { get; private set; }

    public long SecondsLeft => VanteoSdkManager.Instance.GetSeverEndTime(KXCOPSNode.ps_dailyTask);

    private protected override void Begin() => GameController.Instance.TimeUpdateMgr.MinutePlayed += () => AddDailyTask(TaskTypeEnum.OnLineTime, 1);

    public override void InitData()
    {
        base.InitData();
        GameController.Instance.ReadDotMgr.Follow(RedDotType.TaskDaily, CheckCanGet);
    }

    // The day

    /// <summary>The event runs, and its last box hasn't been opened today.</summary>
    public bool IsShowIcon() => IsRunning() && Data.IsUnLock;

    /// <summary>Whoever asks first on another day begins that.</summary>
    internal bool IsRunning()
    {
        if (SecondsLeft < 1 || UserModel.Instance.CurLevel <= FirstLevel) return false;
        // Older records keep the moment of the first visit.
        if (Data.beforeStart < Math.Min(Event!.Record.Start, Event.GetStartTime())) RefInitData();
        return true;
    }

    void RefInitData()
    {
        if (Event is not { } today) return;
        if (Data.OpenLevel > 0 && !CheckIsOpen(2)) VanteoEventMark.DailyActEnd(CheckIsOpen(1) ? 3 : CheckIsOpen(0) ? 2 : 1);
        Data.IsUnLock = true;
        (Data.LastOpen, Data.beforeStart) = (GameTime.Seconds, today.Record.Start);
        (Data.CollectNum, Data.CollectAward) = (0, "");
        Data.itemTaskCollect.Clear();
        Data.itemStatus.Clear();
        Data.OpenLevel = int.TryParse(today.GetInfos().GetValueOrDefault("Level"), out int level) ? level : 1;
        SaveData();
        VanteoEventMark.DailyActStart();
        UpdateDot();
    }

    // Tasks

    /// <summary>Something has happened that tasks may count.</summary>
    public void AddDailyTask(TaskTypeEnum type, int addNum)
    {
        if (type == TaskTypeEnum.NoNe || addNum <= 0) return;
        if (lasting.Contains(type)) Data.ProCollectInfor[type] = GetProCollect(type) + addNum;
        if (IsShowIcon())
        {
            Data.itemTaskCollect[type] = GetCollect(type) + addNum;
            UpdateDot();
        }
        SaveData();
    }

    void IDeeds.Did(Deed deed, int count) => AddDailyTask(deed switch
    {
        Deed.WonLevel => TaskTypeEnum.CrossLevel,
        Deed.ClearedThings => TaskTypeEnum.ClearGoods,
        Deed.GotCrowns => TaskTypeEnum.CollectKey,
        Deed.UsedBooster => TaskTypeEnum.UsedPro,
        Deed.WatchedVideo => TaskTypeEnum.ShowVideo,
        Deed.Bought => TaskTypeEnum.PayInGame,
        Deed.MadeOver => TaskTypeEnum.HomeCloth,
        Deed.MadeOverInStages => TaskTypeEnum.CryCloth,
        Deed.AskedForLives => TaskTypeEnum.SendGetLive,
        Deed.HelpedMate => TaskTypeEnum.GiveHelp,
        _ => TaskTypeEnum.NoNe,
    }, count);

    public int GetProCollect(TaskTypeEnum type) => Data.ProCollectInfor.GetValueOrDefault(type);

    int GetCollect(TaskTypeEnum type) => Data.itemTaskCollect.GetValueOrDefault(type);

    /// <summary>How much of it is done. Coming at all is a task that is done.</summary>
    public int GetCollectBuyTaskId(int taskId)
    {
        if (Tables.GetTaskItemByID(taskId) is not { } task) return 0;
        var type = (TaskTypeEnum)task.TaskType;
        return type == TaskTypeEnum.OpenApp ? task.TaskNum : GetCollect(type);
    }

    public TaskStatsEnum GetTaskStatus(int taskId)
    {
        if (Data.itemStatus.GetValueOrDefault(taskId) == 1) return TaskStatsEnum.TaskOver;
        bool isDone = Tables.GetTaskItemByID(taskId) is { } task
            && Enum.IsDefined((TaskTypeEnum)task.TaskType) && GetCollectBuyTaskId(taskId) >= task.TaskNum;
        return isDone ? TaskStatsEnum.TaskFull : TaskStatsEnum.InTask;
    }

    List<DailyTaskConfigDB> Today => Tables.GetTaskItemList(Data.OpenLevel);

    /// <summary>Today's as the player sees them, those that can be claimed first.</summary>
    internal List<DailyTaskConfigDB> Tasks =>
    [
        .. Today.Where(CanBeDone).OrderBy(task => GetTaskStatus(task.ID) switch { TaskStatsEnum.TaskFull => 0, TaskStatsEnum.InTask => 1, _ => 2 }),
    ];

    /// <summary>While levels hide no crowns nobody is asked for them; the last box opens without that.</summary>
    bool CanBeDone(DailyTaskConfigDB task) => task.TaskType != (int)TaskTypeEnum.CollectKey
        || VanteoSdkManager.Instance.IsExsitGet(KXCOPSNode.ps_mainTop)
        || GetTaskStatus(task.ID) != TaskStatsEnum.InTask;

    /// <summary>How many tasks can be claimed.</summary>
    public int CheckCanGet() => IsShowIcon() ? Today.Count(task => GetTaskStatus(task.ID) == TaskStatsEnum.TaskFull) : 0;

    /// <summary>
    /// Takes a task's points, if it is done and hasn't been taken; after the last box, too. False also when the day has turned meanwhile.
    /// </summary>
    internal bool Claim(DailyTaskConfigDB task)
    {
        if (!IsRunning() || !Today.Contains(task) || GetTaskStatus(task.ID) != TaskStatsEnum.TaskFull) return false;
        Data.itemStatus[task.ID] = 1;
        Data.CollectNum += task.ActivityValue;
        Deeds.Tell(Deed.EarnedDailyPoints, task.ActivityValue);
        SaveData();
        UpdateDot();
        return true;
    }

    // Boxes

    public bool CheckIsOpen(int box) => Data.CollectAward?.Contains($"{box}", StringComparison.Ordinal) == true;

    /// <summary>Opens all boxes that the points reach and grants what is in them. With the last one the day is done.</summary>
    internal List<DailyBox> OpenBoxes()
    {
        List<DailyBox> opened = [];
        List<int> scores = Tables.GetScoreListConfig(Data.OpenLevel);
        var awards = Tables.GetAwardByLevel(Data.OpenLevel);
        for (int box = 0; box < scores.Count; box++)
        {
            if (Data.CollectNum < scores[box] || CheckIsOpen(box)) continue;
            Data.CollectAward += $"{box}";
            if (box == scores.Count - 1) Data.IsUnLock = false;
            SaveData();
            var reason = reasons[Math.Min(box, reasons.Length - 1)];
            opened.Add(new(box, RewardFlight.Grant(awards.ElementAtOrDefault(box) ?? [], reason)));
            VanteoEventMark.DailyActPro(box + 1);
            if (!Data.IsUnLock) VanteoEventMark.DailyActEnd(box + 1);
        }
        return opened;
    }

    // Levels

    /// <summary>Both streaks are over until the level has been won, so that nobody saves them by leaving.</summary>
    public void LevelStarted()
    {
        (EnterWinCount, Data.curWinStreak) = (Data.curWinStreak, 0);
        (EnterBeforeLevel, Data.LastEnterLevel) = (Data.LastEnterLevel, UserModel.Instance.CurLevel);
        EnterWinStreak = GetCollect(TaskTypeEnum.WinStreak);
        // What has been reached stays.
        int goal = Today.Find(static task => task.TaskType == (int)TaskTypeEnum.WinStreak)?.TaskNum ?? int.MaxValue;
        if (EnterWinStreak > 0 && EnterWinStreak < goal) Data.itemTaskCollect[TaskTypeEnum.WinStreak] = 0;
        SaveData();
    }

    /// <summary>Who needed another attempt begins a new streak.</summary>
    public IEnumerable<PrizeCard> LevelWon()
    {
        bool isRetry = EnterBeforeLevel == UserModel.Instance.CurLevel;
        Data.curWinStreak = isRetry ? 1 : EnterWinCount + 1;
        Data.ProCollectInfor[TaskTypeEnum.WinStreak] = Math.Max(GetProCollect(TaskTypeEnum.WinStreak), Data.curWinStreak);
        if (IsShowIcon()) Data.itemTaskCollect[TaskTypeEnum.WinStreak] = ++EnterWinStreak;
        if (!isRetry) AddDailyTask(TaskTypeEnum.OnceCross, 1);
        return [];
    }

    // Hall

    HallButton IHallButton.HallButton => new(HallSide.Left, 30, "alarmfriend", () => UINewDailyView.OnShow())
    {
        IsShown = IsShowIcon, Opens = "tasks", SecondsLeft = () => SecondsLeft, Waiting = CheckCanGet,
    };

    IEnumerable<HallPopUp> IHallPopUps.HallPopUps =>
    [
        new("event_dailyTask", UINewDailyView.OnShow) { IsDue = IsShowIcon },
    ];

    IEnumerable<TesterCommand> ITesterCommands.TesterCommands =>
    [
        new("Do all tasks", () =>
        {
            foreach (var type in Enum.GetValues<TaskTypeEnum>()) AddDailyTask(type, 1000);
        }) { Thing = "alarmfriend" },
        new("Win levels in a row", 4, wins => Data.curWinStreak += wins),
    ];

    static void UpdateDot() => GameController.Instance.ReadDotMgr.UpdateDot(RedDotType.TaskDaily);
}
