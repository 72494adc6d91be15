using System.Globalization;

namespace Tumbletray.Game;

/// <summary>A task of the day, as shown on its card.</summary>
/// <param name="Slot">The index of the task among those of the day.</param>
/// <param name="Row">The task's row in the table.</param>
/// <param name="SeenProgress">The progress that the player saw last.</param>
public sealed record HeistTask(int Slot, VaultHeistTaskConfigDB Row, int Progress, int SeenProgress, bool IsClaimed)
{
    public bool IsReady => !IsClaimed && Progress >= Row.TaskNum;
}

/// <summary>
/// The three tasks of the day: a short, a medium and a long one. New tasks come every 24 hours, counted back from the end of the event.
/// Win streaks are at stake while a level is played, but a finished task keeps its progress.
/// </summary>
public sealed partial class VaultHeistModel
{
    const int TaskCount = 3;

    /// <summary>The price of another task in coins, by slot.</summary>
    static readonly int[] ReplacementPrices = [5, 10, 25];

    /// <summary>The win streaks when the current level started, by slot.</summary>
    int[] streaksAtLevelStart = new int[TaskCount];

    static VaultHeistController Tables => VaultHeistController.Instance;

    /// <summary>Returns whether a task of this kind can be done now. Some tasks need an event that isn't always running.</summary>
    public static bool CkickActivityIsInResOpen(TaskKind kind) => kind switch
    {
        EventTask.ClaimCrownRewards or EventTask.FindCrowns => HallEvents.IsRunning(ScheduleNode.ps_mainTop),
        EventTask.FinishGlacier => HallEvents.IsRunning(ScheduleNode.ps_glacierQuest),
        EventTask.WinBalloonRaces => HallEvents.IsRunning(ScheduleNode.ps_balloonFestival),
        EventTask.EarnDailyPoints => PlayerActions.IsOffered(PlayerAction.EarnedDailyPoints),
        EventTask.WinDuels or EventTask.ScoreInDuels => HallEvents.IsRunning(ScheduleNode.ps_oneOnOne),
        EventTask.ScoreInWeekRank => HallEvents.IsRunning(ScheduleNode.ps_weeklyRanking),
        EventTask.StartDives => HallEvents.IsRunning(ScheduleNode.ps_4chests),
        EventTask.WinGreatWheelPrizes => PlayerActions.IsOffered(PlayerAction.WonGreatWheelPrize),
        _ => true,
    };

    /// <summary>Returns the number of whole days in a time, such as what is left of the event.</summary>
    static int WholeDaysIn(long seconds) => (int)(seconds / TimeSpan.SecondsPerDay);

    /// <summary>Makes the saved lists as long as the number of tasks.</summary>
    void ResizeTaskLists()
    {
        Resize(Data.WinStreakList);
        Resize(Data.TaskProgress);
        Resize(Data.SeenTaskProgress);

        static void Resize(List<int> list)
        {
            while (list.Count < TaskCount) list.Add(0);
            if (list.Count > TaskCount) list.RemoveRange(TaskCount, list.Count - TaskCount);
        }
    }

    /// <summary>Picks three new tasks.</summary>
    public void InitTaskConfig()
    {
        Data.TaskListId = Tables.InitTaskList();
        Data.TaskProgress = [0, 0, 0];
        Data.SeenTaskProgress = [0, 0, 0];
        Data.WinStreakList = [0, 0, 0];
        Data.OverTaskId = "";
        Data.IsSendTeamMessage = false;
        streaksAtLevelStart = new int[TaskCount];
        if (ScheduledSecondsLeft > 0) Data.BeforeUpdateTime = ScheduledSecondsLeft;
        SaveData();
    }

    /// <summary>Picks new tasks if a new day has begun.</summary>
    public void UpdateTaskAndSave()
    {
        if (!IsTakingPart || TeamRoom.HasLeft || ScheduledSecondsLeft < 1) return;
        if (WholeDaysIn(ScheduledSecondsLeft) != WholeDaysIn(Data.BeforeUpdateTime)) InitTaskConfig();
    }

    /// <summary>Seconds until the next tasks come.</summary>
    public long SecondsToNextTasks => ScheduledSecondsLeft > 0 ? ScheduledSecondsLeft % TimeSpan.SecondsPerDay : 0;

    /// <summary>The tasks of the day. Tasks that are no longer in the table are replaced.</summary>
    public IReadOnlyList<HeistTask> TaskList
    {
        get
        {
            List<HeistTask> tasks = [];
            for (int slot = 0; slot < Math.Min(TaskCount, Data.TaskListId.Count); slot++)
            {
                if (Tables.GetTaskById(Data.TaskListId[slot]) is null) ReplaceTask(slot);
                if (Tables.GetTaskById(Data.TaskListId[slot]) is not { } row) continue;
                int progress = Data.TaskProgress.ElementAtOrDefault(slot);
                int seenProgress = Data.SeenTaskProgress.ElementAtOrDefault(slot);
                tasks.Add(new(slot, row, progress, seenProgress, IsClaimed: CheckTaskOver(slot)));
            }
            return tasks;
        }
    }

    /// <summary>Picks another task for a slot. Keeps the old ID if there is none.</summary>
    void ReplaceTask(int slot)
    {
        int newId = Tables.InitTaskList().ElementAtOrDefault(slot);
        if (newId > 0) Data.TaskListId[slot] = newId;
    }

    /// <summary>Returns whether the player has claimed the task's keys.</summary>
    public bool CheckTaskOver(int slot) => NumberList.Contains(Data.OverTaskId, slot);

    /// <summary>The number of finished tasks that the player can claim.</summary>
    public int ReadyTaskCount => TeamRoom.CountsPoints ? TaskList.Count(static task => task.IsReady) : 0;

    /// <summary>Returns the price of another task in coins.</summary>
    public static int GetRefTaskSpend(int slot) => ReplacementPrices[slot];

    void IPlayerActionCounter.CountAction(PlayerAction action, int count) => AddCollectTask(TaskKinds.ForAction(action), count);

    /// <summary>Adds progress to the tasks of this kind, while the team's heist is running.</summary>
    public void AddCollectTask(TaskKind kind, int count)
    {
        if (kind == TaskKind.None || Data.TaskListId.Count == 0 || GameTime.Seconds >= Data.ActEndTime || ScheduledSecondsLeft < 1) return;
        // On a new day, the progress belongs to the new tasks, even if the player hasn't been in the hall yet.
        UpdateTaskAndSave();
        foreach (var task in TaskList)
        {
            int slot = task.Slot;
            if (task.Row.TaskType == (int)EventTask.WinInARow)
            {
                // Only a won level makes the streak longer.
                if (kind != EventTask.WinLevels) continue;
                Data.WinStreakList[slot] = streaksAtLevelStart[slot] + 1;
                Data.TaskProgress[slot] = Math.Max(Data.TaskProgress[slot], Data.WinStreakList[slot]);
            }
            else if (task.Row.TaskType == (int)kind) Data.TaskProgress[slot] += count;
        }
        SaveData();
    }

    /// <summary>Puts the win streaks at stake: they count as broken until the level is won.</summary>
    public void OpenLevelSaveWinStreak()
    {
        streaksAtLevelStart = [.. Data.WinStreakList];
        Data.WinStreakList = [0, 0, 0];
        foreach (var task in TaskList)
        {
            bool isUnfinishedStreak = task.Row.TaskType == (int)EventTask.WinInARow && task.Progress < task.Row.TaskNum;
            if (isUnfinishedStreak) Data.TaskProgress[task.Slot] = 0;
        }
        SaveData();
    }

    /// <summary>Claims a task's keys. Returns false if the slot has another task by now, or if keys don't count.</summary>
    /// <param name="shownTask">The task as its card shows it.</param>
    public bool Claim(HeistTask shownTask)
    {
        var task = TaskList.FirstOrDefault(current => current.Slot == shownTask.Slot);
        if (task is not { IsReady: true } || task.Row != shownTask.Row || !TeamRoom.CountsPoints) return false;
        Data.OverTaskId = NumberList.Append(Data.OverTaskId, task.Slot);
        TeamRoom.AddPoints(task.Row.Rewards); // also saves the claimed task
        Statistics.VaultHeistTaskOver(task.Row.ID.ToString(CultureInfo.InvariantCulture));
        if (TaskList.All(static other => other.IsClaimed)) TeamChat.Instance.Announce(MessageInfo.TextType.VaultHeist);
        return true;
    }

    /// <summary>
    /// Replaces a task by another one of the same level, for coins. Returns false, without taking coins, if there is no other task, if the
    /// slot has a new one by now, or if the player can't pay.
    /// </summary>
    /// <param name="shownTask">The task as its card shows it.</param>
    public bool ChangeTaskBySolt(HeistTask shownTask)
    {
        int slot = shownTask.Slot;
        bool isClaimed = CheckTaskOver(slot);
        if (isClaimed || Data.TaskListId.ElementAtOrDefault(slot) != shownTask.Row.ID) return false;
        if (Tables.ChangeTaskById(shownTask.Row.ID) is not { } newTask || newTask == shownTask.Row) return false;
        bool isPaid = UserModel.Instance.TryPay(ReplacementPrices[slot], ItemType.Coin, ChangeReason.VaultChangeSpend);
        if (!isPaid) return false;
        Data.TaskListId[slot] = newTask.ID;
        Data.TaskProgress[slot] = 0;
        Data.SeenTaskProgress[slot] = 0;
        SaveData();
        return true;
    }

    /// <summary>Saves that the player has seen the current progress of the tasks.</summary>
    public void ChangeBeforeCollectData()
    {
        if (Data.SeenTaskProgress.SequenceEqual(Data.TaskProgress)) return;
        Data.SeenTaskProgress = [.. Data.TaskProgress];
        SaveData();
    }

    /// <summary>Finishes all tasks, for testers.</summary>
    void FinishTasks()
    {
        foreach (var task in TaskList) Data.TaskProgress[task.Slot] = Math.Max(task.Progress, task.Row.TaskNum);
        SaveData();
    }
}
