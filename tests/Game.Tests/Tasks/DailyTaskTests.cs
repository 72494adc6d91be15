/*
 * Tests the daily tasks through DailyEventModel, their page and the hall. A PreferenceStore
 * carries the saved state from one TestGame to the next, so closing a game and starting another on
 * the same store acts as a restart. Tests first look up a day on which the event runs, then add
 * progress, claim tasks or move the clock, and finally compare coins, boxes and open views.
 */
namespace Tumbletray.Game.Tests;

public sealed class DailyTaskTests
{
    /// <summary>The event runs on this day or the next one.</summary>
    static readonly DateTimeOffset day = new(2026, 6, 2, 20, 0, 0, TimeSpan.Zero);

    /// <summary>
    /// Looked up on each use, because a test may start several games and must not keep the model of
    /// a closed one.
    /// </summary>
    static DailyEventModel DailyTasks => DailyEventModel.Instance;

    /// <summary>
    /// Needs the page to be open with exactly one speech bubble; otherwise the lookup throws.
    /// </summary>
    static string SpeechText => UIManager.Instance.GetView<UIDailyEventView>()!.Descendants<SpeechBubble>().Single().Text.Text;

    static TestGame Start(PreferenceStore store, DateTimeOffset at) => TestGame.AtLevel(20, store, at);

    /// <summary>Returns the first day on which the event runs. It runs every other day.</summary>
    static DateTimeOffset FindEventDay(PreferenceStore store)
    {
        // The answer is worked out before the using block closes this trial game, so the caller
        // can then start its own game on the same store.
        using (Start(store, day)) return DailyTasks.IsShownInHall() ? day : day.AddDays(1);
    }

    [Fact]
    public void TasksPayOnceAndTheirBoxesOpenAutomatically()
    {
        var store = new PreferenceStore();
        var at = FindEventDay(store);
        long coinsBefore;
        using (var game = Start(store, at))
        {
            Assert.True(DailyTasks.IsShownInHall());
            // One task can be claimed before any progress is added, since opening the game
            // completes it.
            Assert.Equal(1, DailyTasks.CheckCanGet());
            foreach (var type in Enum.GetValues<TaskTypeEnum>()) DailyTasks.AddTaskProgress(type, 1000);
            UIDailyEventView.OnShow();
            game.Driver.FinishTransitions();
            coinsBefore = UserModel.Instance.Coin;
            var row = UIManager.Instance.GetView<UIDailyEventView>()!.VisibleRowAt(0)!;
            row.ClaimButton.Tapped();
            // The second tap must pay nothing, so CollectNum still equals the value of a single
            // task.
            row.ClaimButton.Tapped();
            Assert.Equal(row.Task!.ActivityValue, DailyTasks.Data.CollectNum);
            while (DailyTasks.Data.CollectNum < 30) DailyTasks.Claim(DailyTasks.ShownTasks[0]);
            // The game is closed while the earned flames are still flying to their counter.
        }
        using (var game = Start(store, at.AddMinutes(5)))
        {
            UIDailyEventView.OnShow();
            game.Driver.FinishTransitions();
            // The first game ended before its box was paid out. Opening the page after the restart
            // pays the 100 coins, and CollectAward then lists the box.
            Assert.Equal(coinsBefore + 100, UserModel.Instance.Coin);
            Assert.Equal("0", DailyTasks.Data.CollectAward);
            Assert.Equal("Do your tasks and open all three boxes!", SpeechText);
            // Starts at 1 because opening the page has already opened the first box.
            int boxes = 1;
            while (boxes < 3)
            {
                // Relies on a claimed task leaving the first place, so that index 0 holds the next
                // one to claim. The assertion below also ends the loop if a claim fails, which
                // would otherwise repeat forever.
                bool isTaskPaid = DailyTasks.Claim(DailyTasks.ShownTasks[0]);
                Assert.True(isTaskPaid);
                boxes += DailyTasks.OpenBoxes().Count;
            }
            var moreBoxes = DailyTasks.OpenBoxes();
            Assert.Empty(moreBoxes);
            // With the third box open the hall hides the event, yet the page can still be shown.
            Assert.False(DailyTasks.IsShownInHall());
            UIDailyEventView.OnShow();
            Assert.Equal("Well done!", SpeechText);
            // After the last box, other finished tasks can still be claimed.
            var finished = DailyTasks.ShownTasks[0];
            Assert.Equal(TaskStatsEnum.TaskFull, DailyTasks.GetTaskStatus(finished.ID));
            bool isClaimed = DailyTasks.Claim(finished);
            Assert.True(isClaimed);
            Assert.Empty(game.LoggedProblems);
        }
        // Two days later the next event runs: the flames are back at 0 and only the task for
        // opening the game is ready.
        using (Start(store, at.AddDays(2)))
        {
            Assert.True(DailyTasks.IsShownInHall());
            Assert.Equal(0, DailyTasks.Data.CollectNum);
            Assert.Equal(1, DailyTasks.CheckCanGet());
        }
    }

    [Fact]
    public void TasksDoNotPopUpAgainOnTheDayTheyWereOpened()
    {
        var store = new PreferenceStore();
        var at = FindEventDay(store);
        using var game = Start(store, at);
        Assert.True(IsPopUpDue());
        UIDailyEventView.OnShow();
        Assert.False(IsPopUpDue());
        // Two days lead to the next run; after one day there would be no event to pop up.
        GameTime.Move(TimeSpan.FromDays(2));
        Assert.True(IsPopUpDue());

        static bool IsPopUpDue() => Schedule.Instance.FindDuePopUps().Contains("event_dailyTask");
    }

    /// <summary>Opening the game is a finished task, too, but not enough for a box.</summary>
    [Theory]
    [InlineData(0, 0)]
    [InlineData(1000, 300)]
    public void ClaimingAfterMidnightClosesTheTasksAndPaysEarnedBoxes(int progress, int coins)
    {
        var store = new PreferenceStore();
        using var game = Start(store, FindEventDay(store));
        // Progress 0 leaves just the task for opening the game finished, while 1000 completes the
        // others too.
        foreach (var type in Enum.GetValues<TaskTypeEnum>()) DailyTasks.AddTaskProgress(type, progress);
        UIDailyEventView.OnShow();
        game.Driver.FinishTransitions();
        long coinsBefore = UserModel.Instance.Coin;
        // The clock goes from 20:00 to 20:00 on the next day, so the page stays open past midnight
        // and the tap below comes too late for a normal claim.
        GameTime.Move(TimeSpan.FromDays(1));
        UIManager.Instance.GetView<UIDailyEventView>()!.VisibleRowAt(0)!.ClaimButton.Tapped();
        // Without an earned box the tap only brings up a toast; with one it opens the rewards view
        // instead.
        Assert.Equal(coins == 0, UIManager.Instance.IsOpen<UIToast>());
        Assert.Equal(coins > 0, UIManager.Instance.IsOpen<UIRewardsView>());
        game.Driver.FinishTransitions();
        Assert.False(UIManager.Instance.IsOpen<UIDailyEventView>());
        Assert.Equal(coinsBefore + coins, UserModel.Instance.Coin);
        // The tap has already used up the past rewards, so the hall cannot pay them a second time.
        Assert.Empty(DailyTasks.TakePastRewards());
    }

    /// <summary>The event runs every other day, so after two days the next one has already begun.</summary>
    [Theory]
    [InlineData(1)]
    [InlineData(2)]
    public void HallPaysBoxesThatWereEarnedOnAPastDay(int daysLater)
    {
        var store = new PreferenceStore();
        var at = FindEventDay(store);
        long coinsBefore;
        using (Start(store, at))
        {
            Assert.True(DailyTasks.IsShownInHall());
            foreach (var type in Enum.GetValues<TaskTypeEnum>()) DailyTasks.AddTaskProgress(type, 1000);
            // Only one task is claimed, yet the hall pays 300 coins, as much as the midnight test
            // gets without a claim. Finished tasks therefore count towards past boxes even if
            // nobody claimed them.
            DailyTasks.Claim(DailyTasks.ShownTasks[0]);
            coinsBefore = UserModel.Instance.Coin;
        }
        using var game = Start(store, at.AddDays(daysLater));
        UIHallView.OnShow();
        game.Driver.WaitFor<UIRewardsView>();
        Assert.Equal(coinsBefore + 300, UserModel.Instance.Coin);
        Assert.Equal(daysLater == 2, DailyTasks.IsShownInHall());
        // After two days a new event is running, and the old flames and boxes must not leak into
        // it.
        if (daysLater == 2) Assert.Equal((0, ""), (DailyTasks.Data.CollectNum, DailyTasks.Data.CollectAward));
        Assert.Empty(DailyTasks.TakePastRewards());
        Assert.Empty(game.LoggedProblems);
    }

    [Fact]
    public void PlayTimeTaskCompletesWhileItsPageIsOpen()
    {
        var store = new PreferenceStore();
        using var game = Start(store, FindEventDay(store));
        Assert.True(DailyTasks.IsShownInHall());
        // At 14 the task is still unfinished; the minute played below must complete it.
        DailyTasks.AddTaskProgress(TaskTypeEnum.OnLineTime, 14);
        UIDailyEventView.OnShow();
        game.Driver.FinishTransitions();
        var rows = UIManager.Instance.GetView<UIDailyEventView>()!.Descendants<ListView<NewDailyItem>>().Single();
        int playTimeTask = DailyTasks.ShownTasks.FindIndex(static task => task.TaskType == (int)TaskTypeEnum.OnLineTime);
        // The row has to be scrolled into view first, because VisibleRowAt is asked for it by its
        // index in ShownTasks.
        rows.ScrollTo(playTimeTask);
        Assert.False(rows.VisibleRowAt(playTimeTask)!.ClaimButton.IsLive);
        game.Driver.RunSeconds(60);
        Assert.True(rows.VisibleRowAt(playTimeTask)!.ClaimButton.IsLive);
    }

    [Fact]
    public void WinCountsForAllMatchingTasks()
    {
        var store = new PreferenceStore();
        using var game = Start(store, FindEventDay(store));
        Assert.True(DailyTasks.IsShownInHall());
        // Levels 20, 21 and 22 are won at the first attempt, with 90 objects cleared in each.
        for (int level = 20; level < 23; level++)
        {
            UserModel.Instance.SetLevel(level);
            DailyTasks.LevelStarted();
            DailyTasks.LevelWon();
            PlayerActions.Report(PlayerAction.WonLevel);
            PlayerActions.Report(PlayerAction.ClearedObjects, 90);
        }
        // The next level needs two attempts.
        UserModel.Instance.SetLevel(23);
        DailyTasks.LevelStarted();
        Assert.Equal(3, DailyTasks.Data.itemTaskCollect[TaskTypeEnum.WinStreak]);
        // Starting level 23 again without a win in between breaks the streak of 3, so the win that
        // follows sets curWinStreak to 1.
        DailyTasks.LevelStarted();
        DailyTasks.LevelWon();
        PlayerActions.Report(PlayerAction.WonLevel);
        int Count(TaskTypeEnum type) => DailyTasks.Data.itemTaskCollect.GetValueOrDefault(type);
        // All four wins count for CrossLevel, but only the three at the first attempt for
        // OnceCross. ClearGoods is 3 × 90 = 270, as the last win reports no objects.
        Assert.Equal(4, Count(TaskTypeEnum.CrossLevel));
        Assert.Equal(3, Count(TaskTypeEnum.OnceCross));
        Assert.Equal(270, Count(TaskTypeEnum.ClearGoods));
        Assert.Equal(1, DailyTasks.Data.curWinStreak);
    }

    [Fact]
    public void LevelWonAfterMidnightIsTheFirstWinOfTheNewDay()
    {
        var store = new PreferenceStore();
        using var game = Start(store, FindEventDay(store));
        Assert.True(DailyTasks.IsShownInHall());
        DailyTasks.AddTaskProgress(TaskTypeEnum.WinStreak, 3);
        DailyTasks.LevelStarted();
        GameTime.Move(TimeSpan.FromDays(2));
        // Makes the schedule notice the new event day before the level is won.
        Schedule.Instance.RefreshSchedule();
        DailyTasks.LevelWon();
        // The old streak of 3 must not be continued to 4. The indexer also fails the test if the
        // win was not counted at all.
        Assert.Equal(1, DailyTasks.Data.itemTaskCollect[TaskTypeEnum.WinStreak]);
    }
}
