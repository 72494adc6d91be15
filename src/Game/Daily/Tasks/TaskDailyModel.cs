/*
 * Keeps the day's tasks in one saved record, with an entry for each configured row under its ID. A
 * new day swaps in a fresh record, saves it and updates the red dot.
 */
namespace Tumbletray.Game;

public enum TaskDailyState
{
    TaskDailyState_NONE, TaskDailyState_Unclaimed, TaskDailyState_Runing, TaskDailyState_Finshed, TaskDailyState_AwardReceived,
}

public class TaskData
{
    public int TaskId { get; set; }
    public TaskDailyType Type { get; set; }
    public TaskDailyState State { get; set; }
    public int TaskProcess { get; set; }
}

/// <summary>The plain daily list of tasks.</summary>
public class TasksData
{
    public Dictionary<int, TaskData> TaskDatas { get; set; } = [];
    /// <summary>Rewards taken today.</summary>
    public int TaskFinshedCount { get; set; }
    public bool IsReward { get; set; }
}

public sealed class TaskDailyModel : BaseModel<TaskDailyModel, TasksData>, INewDay
{
    /// <summary>
    /// Row IDs must be unique, because ToDictionary throws on a repeated key.
    /// </summary>
    protected override TasksData NewRecord() => new()
    {
        TaskDatas = TaskDailyContoller.Instance.GetTaskDayliyConfigDBS().ToDictionary(row => row.ID, row => new TaskData
        {
            TaskId = row.ID,
            Type = (TaskDailyType)row.TaskType,
            State = TaskDailyState.TaskDailyState_Runing,
        }),
    };

    void INewDay.RefreshDay() => RefreshTask();

    public void RefreshTask()
    {
        // Replacing the whole record also puts TaskProcess, TaskFinshedCount and IsReward back to
        // zero and false.
        localData = NewRecord();
        SaveData();
        GameController.Instance.ReadDotMgr.UpdateDot(RedDotType.TaskDaily);
    }
}
