/*
 * Sets up the testers' task list for a picture at level 45, with progress in three kinds of task
 * and one reward already taken.
 */
namespace Tumbletray.Game;

public sealed partial class UITaskDailyView
{
    [PictureScene("task-list")]
    static void Picture(Host host)
    {
        GameStart.StartWithoutLoadingScreen(host);
        UserModel.Instance.SetLevel(45);
        Schedule.Instance.RefreshSchedule();
        for (int i = 0; i < 3; i++)
        {
            DailyTasks.UpdateTask(TaskDailyType.TaskDailyType_PassLv);
            DailyTasks.UpdateTask(TaskDailyType.TaskDailyType_UseItem);
            DailyTasks.UpdateTask(TaskDailyType.TaskDailyType_WatchAd);
        }
        const int boosterTaskId = 2;
        DailyTasks.RecivedTaskReward(boosterTaskId);
        // Comes last, so the page opens on finished preparations.
        OnShow();
    }
}
