namespace Tumbletray.Game;

/// <summary>The state of a task. "Runing" tasks are still to do, and "Finshed" ones can be claimed. The first two states aren't used.</summary>
public enum TaskDailyState
{
    TaskDailyState_NONE, TaskDailyState_Unclaimed, TaskDailyState_Runing, TaskDailyState_Finshed, TaskDailyState_AwardReceived,
}

/// <summary>The state of a task of the testers' list.</summary>
public class TaskData
{
    public int TaskId { get; set; }
    public TaskDailyType Type { get; set; }
    public TaskDailyState State { get; set; }
    /// <summary>How often the player has done what the task asks for.</summary>
    public int TaskProcess { get; set; }
}

/// <summary>The saved state of the testers' task list.</summary>
public class TasksData
{
    public Dictionary<int, TaskData> TaskDatas { get; set; } = [];
    /// <summary>The number of tasks whose reward was claimed today.</summary>
    public int TaskFinshedCount { get; set; }
    /// <summary>Whether today's final reward was claimed.</summary>
    public bool IsReward { get; set; }
}

/// <summary>
/// A list of daily tasks that only testers can see. It counts while the daily event runs and is renewed each day.
/// </summary>
public sealed class TaskDailyModel : BaseModel<TaskDailyModel, TasksData>, INewDay, IPlayerActionCounter, ITesterCommands
{
    protected override TasksData NewRecord() => new()
    {
        TaskDatas = TaskDailyContoller.Instance.GetTaskDayliyConfigDBS().ToDictionary(row => row.ID, row => new TaskData
        {
            TaskId = row.ID,
            Type = (TaskDailyType)row.TaskType,
            State = TaskDailyState.TaskDailyState_Runing,
        }),
    };

    /// <summary>Returns the row of a task, or null if a newer table doesn't have it any more.</summary>
    static TaskDayliyConfigDB? RowOf(TaskData task) => TaskDailyContoller.Instance.GetTaskDayliyConfigDBById(task.TaskId);

    private protected override void OnFirstUse() =>
        GameController.Instance.TimeUpdateMgr.MinutePlayed += () => UpdateTask(TaskDailyType.TaskDailyType_GameTime);

    void INewDay.RefreshDay() => RefreshTask();

    public void RefreshTask()
    {
        localData = NewRecord();
        Save();
        bool isInLastHome = HomeModel.Instance.IsLastHome;
        // The tables of the homes must be loaded to find out whether the last one is complete.
        if (isInLastHome) HomeLoader.Instance.LoadTables(FinishBuildingTask);
    }

    /// <summary>Completes the task to build something if everything is built already.</summary>
    void FinishBuildingTask()
    {
        if (!HomeModel.Instance.IsHomeBuilt()) return;
        Finish(TaskDailyType.TaskDailyType_AreUpdate);
        Save();
    }

    void Save()
    {
        SaveData();
        GameController.Instance.RedDots.UpdateDot(RedDotType.TaskDaily);
    }

    /// <summary>Finishes the open tasks of a type, or all of them if the type is null.</summary>
    void Finish(TaskDailyType? type = null)
    {
        foreach (var task in Data.TaskDatas.Values)
        {
            if (task.State != TaskDailyState.TaskDailyState_Runing || type is not null && task.Type != type) continue;
            task.State = TaskDailyState.TaskDailyState_Finshed;
            task.TaskProcess = RowOf(task)?.TaskNum ?? 0;
        }
    }

    static string NameInStatistics(TaskDailyType type) => type switch
    {
        TaskDailyType.TaskDailyType_PassLv => "advance_level_finish",
        TaskDailyType.TaskDailyType_UseItem => "use_tool_finish",
        TaskDailyType.TaskDailyType_HelpPower => "request_help_power_finish",
        TaskDailyType.TaskDailyType_WatchAd => "watch_ad_finish",
        TaskDailyType.TaskDailyType_GameTime => "game_duration_finish",
        TaskDailyType.TaskDailyType_Purchase => "purchase_finish",
        TaskDailyType.TaskDailyType_AreUpdate => "updates_area_finish",
        _ => "",
    };

    /// <summary>Counts an action for all open tasks of a type, and finishes those that needed only one more.</summary>
    public void UpdateTask(TaskDailyType type)
    {
        bool isEventRunning = Schedule.Instance.GetSecondsLeft(ScheduleNode.ps_dailyTask) > 0;
        if (!isEventRunning) return;
        foreach (var task in Data.TaskDatas.Values)
        {
            if (task.Type != type || task.State != TaskDailyState.TaskDailyState_Runing || RowOf(task) is not { } row) continue;
            task.TaskProcess++;
            bool isFinished = task.TaskProcess >= row.TaskNum;
            if (isFinished)
            {
                task.State = TaskDailyState.TaskDailyState_Finshed;
                Statistics.Daily_task_finish(NameInStatistics(type));
            }
            SaveData();
            EventGlobal.DispatchEvent(isFinished ? EventKeys.UpdateTaskDailyInfolist : EventKeys.UpdateTaskDailyInfo, task.TaskId);
        }
    }

    /// <summary>
    /// Returns the tasks to show: finished ones first, claimed ones last. Tasks that a newer table doesn't have any more are left out.
    /// </summary>
    public List<TaskData> GetTaskDatas() =>
    [
        .. Data.TaskDatas.Values.Where(static task => RowOf(task) is not null)
            .OrderByDescending(static task => task.State == TaskDailyState.TaskDailyState_Finshed)
            .ThenBy(static task => task.State)
            .ThenBy(static task => task.TaskId),
    ];

    /// <summary>Claims the reward of a finished task and grants it.</summary>
    public IReadOnlyList<RewardFlight> RecivedTaskReward(int taskId)
    {
        if (Data.TaskDatas.GetValueOrDefault(taskId) is not { State: TaskDailyState.TaskDailyState_Finshed } task) return [];
        if (RowOf(task) is not { } row) return [];
        task.State = TaskDailyState.TaskDailyState_AwardReceived;
        Data.TaskFinshedCount++;
        SaveData();
        return RewardFlight.Grant(ItemAmount.AddUp(ItemAmount.Pair(row.RewardProId, row.ProNum)), ChangeReason.TaskDaily);
    }

    /// <summary>Whether the final reward can be claimed, for which one task may be left out.</summary>
    public bool IsRecivefinalReward() => !Data.IsReward && Data.TaskFinshedCount > 0 && Data.TaskFinshedCount >= GetTaskDatas().Count - 1;

    public IReadOnlyList<RewardFlight> RecivedFinalReward()
    {
        if (!IsRecivefinalReward()) return [];
        Data.IsReward = true;
        Statistics.Daily_task_finish_all();
        SaveData();
        return RewardFlight.Grant([new(ItemId.Coin, Consts.TaskRewardCoins)], ChangeReason.TaskDaily);
    }

    void IPlayerActionCounter.CountAction(PlayerAction action, int count)
    {
        TaskDailyType? taskType = action switch
        {
            PlayerAction.WonLevel => TaskDailyType.TaskDailyType_PassLv,
            PlayerAction.UsedBooster => TaskDailyType.TaskDailyType_UseItem,
            PlayerAction.WatchedVideo => TaskDailyType.TaskDailyType_WatchAd,
            PlayerAction.BoughtForMoney => TaskDailyType.TaskDailyType_Purchase,
            PlayerAction.BuiltHomeStep => TaskDailyType.TaskDailyType_AreUpdate,
            _ => null,
        };
        if (taskType is { } type) UpdateTask(type);
    }

    IEnumerable<TesterCommand> ITesterCommands.TesterCommands =>
    [
        new("Open the list", static () => UITaskDailyView.OnShow()) { Picture = "calendar" },
        new("Finish all tasks", () =>
        {
            Finish();
            SaveData();
        }),
    ];
}
