/*
 * Sets up two pictures of the daily tasks page: one with progress and claimed tasks, and one that
 * builds on it and taps the first visible row's claim button.
 */
namespace Tumbletray.Game;

public sealed partial class UINewDailyView // alias UIDailyEventView
{
    [PictureScene("daily-tasks")]
    static void Picture(Host host)
    {
        GameStart.StartWithoutLoadingScreen(host);
        UserModel.Instance.SetLevel(45);
        Schedule.Instance.RefreshSchedule();
        // The event takes place every other day.
        if (!DailyTasks.IsShownInHall()) GameTime.Move(TimeSpan.FromDays(1));
        Schedule.Instance.RefreshSchedule();
        // Today's counts rise only while the event is shown, so this must come after the level and
        // the schedule are set.
        DailyTasks.AddTaskProgress(TaskTypeEnum.CrossLevel, 8);
        DailyTasks.AddTaskProgress(TaskTypeEnum.CollectKey, 11);
        DailyTasks.AddTaskProgress(TaskTypeEnum.ClearGoods, 900);
        DailyTasks.AddTaskProgress(TaskTypeEnum.OnceCross, 3);
        // Claimed tasks move to the end of the list.
        DailyTasks.Claim(DailyTasks.ShownTasks[0]);
        DailyTasks.Claim(DailyTasks.ShownTasks[0]);
        OnShow();
    }

    [PictureScene("daily-tasks-claim")]
    static void Claiming(Host host)
    {
        Picture(host);
        new Driver(host).RunSeconds(0.8f);
        // Without a visible row, the tap is silently skipped.
        UIManager.Instance.GetView<UIDailyEventView>()?.VisibleRowAt(0)?.ClaimButton.Tapped();
    }
}
