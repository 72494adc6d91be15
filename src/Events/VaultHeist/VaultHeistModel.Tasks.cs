using System.Globalization;

namespace Tumbletray.Game;

/// <summary>A task of the day, as its card shows it.</summary>
public sealed record HeistTask(int Slot, VaultHeistTaskConfigDB Row, int Done, int Seen, bool IsTaken)
{
    public bool IsReady => !IsTaken && Done >= Row.TaskNum;
}

/// <summary>
/// Three tasks, an easy, a middling and a long one. A day of tasks ends at the hour at which the event will. Levels in a row are at
/// stake while one is played; a finished task keeps what it has.
/// </summary>
public sealed partial class VaultHeistModel
{
    const int Tasks = 3, Day = 86_400;

    /// <summary>Coins for another task, by slot.</summary>
    static readonly int[] SpendGoldList = [5, 10, 25];

    /// <summary>The rows of wins when the present level began.</summary>
    int[] OpenWinStreak = new int[Tasks];

    static VaultHeistController Tables => VaultHeistController.Instance;

    /// <summary>Whether a task of this kind can be done now. Some need an event that comes and goes.</summary>
    public static bool CkickActivityIsInResOpen(VaultType kind) => kind switch
    {
        VaultType.CollectAct or VaultType.CollectKey => HallEvents.IsOn(KXCOPSNode.ps_mainTop),
        VaultType.GlacierAct => HallEvents.IsOn(KXCOPSNode.ps_glacierQuest),
        VaultType.BalloonAct => HallEvents.IsOn(KXCOPSNode.ps_balloonFestival),
        VaultType.DailyTask => NewDailyModel.Instance.IsShowIcon(),
        VaultType.ArenaAct or VaultType.ArenaCollect => HallEvents.IsOn(KXCOPSNode.ps_oneOnOne),
        VaultType.WeekRankAct => HallEvents.IsOn(KXCOPSNode.ps_weeklyRanking),
        VaultType.AbyssalAct => HallEvents.IsOn(KXCOPSNode.ps_4chests),
        VaultType.TurnTableBig => TurnTableNewModel.Instance.HasGreatPrize,
        _ => true,
    };

    static int DayOf(long secondsLeft) => (int)(secondsLeft / Day);

    void PadTasks()
    {
        foreach (var list in (List<int>[])[Data.WinStreakList, Data.CollectActNum, Data.BeforeCollectActNum])
        {
            while (list.Count < Tasks) list.Add(0);
            if (list.Count > Tasks) list.RemoveRange(Tasks, list.Count - Tasks);
        }
    }

    /// <summary>Draws three new tasks.</summary>
    public void InitTaskConfig()
    {
        Data.TaskListId = Tables.InitTaskList();
        (Data.CollectActNum, Data.BeforeCollectActNum, Data.WinStreakList) = ([0, 0, 0], [0, 0, 0], [0, 0, 0]);
        (Data.OverTaskId, Data.IsSendTeamMessage, OpenWinStreak) = ("", false, new int[Tasks]);
        if (SecondsLeft > 0) Data.BeforeUpdateTime = SecondsLeft;
        SaveData();
    }

    /// <summary>New tasks when a new day of them has begun.</summary>
    public void UpdateTaskAndSave()
    {
        if (Data is not { IsUnlock: true, IsLeave: false } || SecondsLeft < 1) return;
        if (DayOf(SecondsLeft) != DayOf(Math.Max(Data.BeforeUpdateTime, 0))) InitTaskConfig();
    }

    /// <summary>Until the next tasks come.</summary>
    public long NextTasksIn => SecondsLeft > 0 ? SecondsLeft % Day : 0;

    /// <summary>The tasks of the day. One that a newer table no longer has is drawn anew.</summary>
    public IReadOnlyList<HeistTask> TaskList
    {
        get
        {
            List<HeistTask> tasks = [];
            for (int slot = 0; slot < Math.Min(Tasks, Data.TaskListId.Count); slot++)
            {
                if (Tables.GetTaskById(Data.TaskListId[slot]) is null && Tables.InitTaskList().ElementAtOrDefault(slot) is > 0 and var other)
                    Data.TaskListId[slot] = other;
                if (Tables.GetTaskById(Data.TaskListId[slot]) is not { } row) continue;
                int done = Data.CollectActNum.ElementAtOrDefault(slot), seen = Data.BeforeCollectActNum.ElementAtOrDefault(slot);
                tasks.Add(new(slot, row, done, seen, CheckTaskOver(slot)));
            }
            return tasks;
        }
    }

    public bool CheckTaskOver(int slot) => Ticked.Has(Data.OverTaskId, slot);

    /// <summary>How many wait to be claimed.</summary>
    public int ReadyTasks => Room.Counts ? TaskList.Count(static task => task.IsReady) : 0;

    public static int GetRefTaskSpend(int slot) => SpendGoldList[slot];

    void IDeeds.Did(Deed deed, int count) => AddCollectTask(VaultTypes.Of(deed), count);

    /// <summary>Counts for the tasks of this kind, as long as the team's heist runs.</summary>
    public void AddCollectTask(VaultType kind, int count)
    {
        if (kind == VaultType.None || Data.TaskListId.Count == 0 || GameTime.Seconds >= Data.ActEndTime || SecondsLeft < 1) return;
        // What is done on a new day belongs to its tasks, also when the hall hasn't been seen yet.
        UpdateTaskAndSave();
        foreach (var task in TaskList)
        {
            int slot = task.Slot;
            if (task.Row.TaskType == (int)VaultType.WinStreak)
            {
                if (kind != VaultType.CrossLevel) continue;
                Data.WinStreakList[slot] = OpenWinStreak[slot] + 1;
                Data.CollectActNum[slot] = Math.Max(Data.CollectActNum[slot], Data.WinStreakList[slot]);
            }
            else if (task.Row.TaskType == (int)kind) Data.CollectActNum[slot] += count;
        }
        SaveData();
    }

    /// <summary>Rows of wins are broken until the level has been won.</summary>
    public void OpenLevelSaveWinStreak()
    {
        OpenWinStreak = [.. Data.WinStreakList];
        Data.WinStreakList = [0, 0, 0];
        foreach (var task in TaskList)
            if (task.Row.TaskType == (int)VaultType.WinStreak && task.Done < task.Row.TaskNum) Data.CollectActNum[task.Slot] = 0;
        SaveData();
    }

    /// <summary>Takes a task's keys. Nothing happens when it is another one by now, or while keys don't count.</summary>
    public bool Claim(HeistTask shown)
    {
        var task = TaskList.FirstOrDefault(task => task.Slot == shown.Slot);
        if (task is not { IsReady: true } || task.Row != shown.Row || !Room.Counts) return false;
        Data.OverTaskId = Ticked.With(Data.OverTaskId, task.Slot);
        Room.Add(task.Row.Rewards);
        VanteoEventMark.VaultHeistTaskOver(task.Row.ID.ToString(CultureInfo.InvariantCulture));
        if (TaskList.All(static one => one.IsTaken)) EventGlobal.DispatchEvent(EventEnum.SendVaultHeistMessage);
        return true;
    }

    /// <summary>Another task of the same length for coins. Where there is none it costs nothing.</summary>
    public bool ChangeTaskBySolt(HeistTask shown)
    {
        int slot = shown.Slot;
        if (Data.TaskListId.ElementAtOrDefault(slot) != shown.Row.ID || CheckTaskOver(slot)) return false;
        if (Tables.ChangeTaskById(shown.Row.ID) is not { } other || other == shown.Row) return false;
        if (!UserModel.Instance.OnTryCostCurrency(SpendGoldList[slot], RewardType.RewardType_Coin, ResChangeType.VaultChangeSpend)) return false;
        (Data.TaskListId[slot], Data.CollectActNum[slot], Data.BeforeCollectActNum[slot]) = (other.ID, 0, 0);
        SaveData();
        return true;
    }

    /// <summary>The player has seen how far the tasks are.</summary>
    public void ChangeBeforeCollectData()
    {
        if (Data.BeforeCollectActNum.SequenceEqual(Data.CollectActNum)) return;
        Data.BeforeCollectActNum = [.. Data.CollectActNum];
        SaveData();
    }

    void FinishTasks()
    {
        foreach (var task in TaskList) Data.CollectActNum[task.Slot] = Math.Max(task.Done, task.Row.TaskNum);
        SaveData();
    }
}
