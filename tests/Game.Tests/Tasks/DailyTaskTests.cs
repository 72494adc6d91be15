namespace Tumbletray.Game.Tests;

public sealed class DailyTaskTests
{
    /// <summary>The event runs on this day or the next one.</summary>
    static readonly DateTimeOffset day = new(2026, 6, 2, 20, 0, 0, TimeSpan.Zero);

    static NewDailyModel Day => NewDailyModel.Instance;

    static string Said => UIManager.Instance.GetUIPanle<UINewDailyView>()!.GetBelow<SpeechBubble>().Single().Text.Text;

    static TestGame Start(PreferenceStore store, DateTimeOffset at) => TestGame.AtLevel(20, store, at);

    /// <summary>Returns the first day on which the event runs. It runs every other day.</summary>
    static DateTimeOffset Open(PreferenceStore store)
    {
        using (Start(store, day)) return Day.IsShowIcon() ? day : day.AddDays(1);
    }

    [Fact]
    public void TasksPayOnceAndTheirBoxesOpenAutomatically()
    {
        var store = new PreferenceStore();
        var at = Open(store);
        long before;
        using (var game = Start(store, at))
        {
            Assert.Equal((true, 1), (Day.IsShowIcon(), Day.CheckCanGet()));
            foreach (var type in Enum.GetValues<TaskTypeEnum>()) Day.AddDailyTask(type, 1000);
            UINewDailyView.OnShow();
            game.Driver.RunSeconds(1);
            before = UserModel.Instance.Coin;
            var row = UIManager.Instance.GetUIPanle<UINewDailyView>()!.RowAt(0)!;
            row.ClickBtn.Clicked();
            row.ClickBtn.Clicked();
            Assert.Equal(row.Task!.ActivityValue, Day.Data.CollectNum);
            while (Day.Data.CollectNum < 30) Day.Claim(Day.ShownTasks[0]);
            // The game is closed while the earned flames are still flying to their counter.
        }
        using (var game = Start(store, at.AddMinutes(5)))
        {
            UINewDailyView.OnShow();
            game.Driver.RunSeconds(1);
            Assert.Equal((before + 100, "0"), (UserModel.Instance.Coin, Day.Data.CollectAward));
            Assert.Equal("Do your tasks and open all three boxes!", Said);
            for (int boxes = 1; boxes < 3; boxes += Day.OpenBoxes().Count) Assert.True(Day.Claim(Day.ShownTasks[0]));
            Assert.Empty(Day.OpenBoxes());
            Assert.False(Day.IsShowIcon());
            UINewDailyView.OnShow();
            Assert.Equal("Well done!", Said);
            // After the last box, other finished tasks can still be claimed.
            Assert.Equal((TaskStatsEnum.TaskFull, true), (Day.GetTaskStatus(Day.ShownTasks[0].ID), Day.Claim(Day.ShownTasks[0])));
            Assert.Empty(game.Faults);
        }
        using (Start(store, at.AddDays(2))) Assert.Equal((true, 0, 1), (Day.IsShowIcon(), Day.Data.CollectNum, Day.CheckCanGet()));
    }

    [Fact]
    public void TasksDoNotPopUpAgainOnTheDayTheyWereOpened()
    {
        var store = new PreferenceStore();
        var at = Open(store);
        using var game = Start(store, at);
        Assert.True(IsLedThere());
        UINewDailyView.OnShow();
        Assert.False(IsLedThere());
        GameTime.Move(TimeSpan.FromDays(2));
        Assert.True(IsLedThere());

        static bool IsLedThere() => VanteoSdkManager.Instance.GetOpenShowList().Contains("event_dailyTask");
    }

    [Fact]
    public void ClaimingAfterMidnightClosesYesterdaysTasksWithoutPaying()
    {
        var store = new PreferenceStore();
        using var game = Start(store, Open(store));
        foreach (var type in Enum.GetValues<TaskTypeEnum>()) Day.AddDailyTask(type, 1000);
        UINewDailyView.OnShow();
        game.Driver.RunSeconds(1);
        GameTime.Move(TimeSpan.FromDays(1));
        UIManager.Instance.GetUIPanle<UINewDailyView>()!.RowAt(0)!.ClickBtn.Clicked();
        game.Driver.RunSeconds(1);
        Assert.Equal((0, false), (Day.Data.CollectNum, UIManager.Instance.GetActive<UINewDailyView>()));
    }

    [Fact]
    public void PlayTimeTaskCompletesWhileItsPageIsOpen()
    {
        var store = new PreferenceStore();
        using var game = Start(store, Open(store));
        Assert.True(Day.IsShowIcon());
        Day.AddDailyTask(TaskTypeEnum.OnLineTime, 14);
        UINewDailyView.OnShow();
        game.Driver.RunSeconds(1);
        var rows = UIManager.Instance.GetUIPanle<UINewDailyView>()!.GetBelow<ListView<NewDailyItem>>().Single();
        int waiting = Day.ShownTasks.FindIndex(static task => task.TaskType == (int)TaskTypeEnum.OnLineTime);
        rows.ScrollTo(waiting);
        Assert.False(rows.RowAt(waiting)!.ClickBtn.IsLive);
        game.Driver.RunSeconds(60);
        Assert.True(rows.RowAt(waiting)!.ClickBtn.IsLive);
    }

    [Fact]
    public void WinCountsForAllMatchingTasks()
    {
        var store = new PreferenceStore();
        using var game = Start(store, Open(store));
        Assert.True(Day.IsShowIcon());
        for (int level = 20; level < 23; level++)
        {
            UserModel.Instance.SetLevel(level);
            Day.LevelStarted();
            Day.LevelWon();
            PlayerActions.Report(PlayerAction.WonLevel);
            PlayerActions.Report(PlayerAction.ClearedObjects, 90);
        }
        // The next level needs two attempts.
        UserModel.Instance.SetLevel(23);
        Day.LevelStarted();
        Assert.Equal(3, Day.Data.itemTaskCollect[TaskTypeEnum.WinStreak]);
        Day.LevelStarted();
        Day.LevelWon();
        PlayerActions.Report(PlayerAction.WonLevel);
        int Count(TaskTypeEnum type) => Day.Data.itemTaskCollect.GetValueOrDefault(type);
        Assert.Equal((4, 3, 270, 1), (Count(TaskTypeEnum.CrossLevel), Count(TaskTypeEnum.OnceCross), Count(TaskTypeEnum.ClearGoods), Day.Data.curWinStreak));
    }
}
