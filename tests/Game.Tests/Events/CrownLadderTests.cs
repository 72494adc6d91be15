/*
 * Tests the crown ladder, whose goals are reached by counting crowns and paid in a separate step.
 * Tests feed crowns in with CountCollected, then pay through PayReachedSteps, a tap, a restart or
 * a new round, and compare the step, the surplus and the player's coins. Rounds come from the
 * schedule, so a jump in time takes effect on the ladder only after RefreshSchedule and then
 * UpdateRound. Tests that restart the game share a PreferenceStore, which carries the progress
 * from one TestGame to the next.
 */
namespace Tumbletray.Game.Tests;

public class CrownLadderTests
{
    static CrownLadderModel Ladder => CrownLadderModel.Instance;

    /// <summary>
    /// The order matters: the schedule is replaced after the start-up, then refreshed, and only
    /// then can UpdateRound find the round. This entry opens on Monday, 5 May 2031, at 08:00, stays
    /// open for two days and returns weekly.
    /// </summary>
    static void Start(TestGame game)
    {
        game.StartUp();
        ScheduleTable.Instance.SetEntries([new() { Id = "crowns", Node = nameof(ScheduleNode.ps_mainTop), From = "2031-05-05 08:00", Every = "7d", Lasts = "2d" }]);
        Schedule.Instance.RefreshSchedule();
        Ladder.UpdateRound();
    }

    /// <summary>
    /// A missing goal, or one that pays something other than coins, fails the pattern and gives 0.
    /// </summary>
    static long CoinsOf(int goal) => CollectController.Instance.GetCollectConfigDB(goal) is { PropID: ItemId.Coin } row ? row.RewardNum : 0;

    /// <summary>The first three goals need 3, 3 and 6 crowns, and the first one pays coins.</summary>
    [Fact]
    public void SurplusCrownsCountForTheNextGoal()
    {
        var store = new PreferenceStore();
        long coinsBefore;
        using (var game = new TestGame(store))
        {
            Start(game);
            coinsBefore = UserModel.Instance.Coin;
            // Of these 8 crowns, 3 fill the first goal, whose progress stops at 3 although more
            // were found. The capital letter is deliberate: "Crown" and "crown" must count alike.
            Ladder.CountCollected("Crown", 8);
            Assert.Equal(CollectState.CollectState_FINSHED, Ladder.GetCurrentStep()!.State);
            Assert.Equal(3, Ladder.GetCurrentStep()!.Process);
            Ladder.CountCollected("crown", 1);
            // Counting only marks a goal as reached. The coins have to wait for the payment.
            Assert.Equal(coinsBefore, UserModel.Instance.Coin);
            game.Driver.RunSeconds(0.1f);
        }
        // The game was closed before the goal was paid, so the next start pays it.
        using (var game = new TestGame(store))
        {
            Start(game);
            // All 9 crowns survived the restart: 3 + 3 paid for two goals, and the remaining 3
            // count towards the third, which needs 6.
            Assert.Equal(3, Ladder.Data.CurrentStep);
            Assert.Equal(3, Ladder.GetCurrentStep()!.Process);
            Assert.Equal(coinsBefore + CoinsOf(1), UserModel.Instance.Coin);
            // The start has already paid both goals, so a further call finds nothing.
            var unpaidRewards = Ladder.PayReachedSteps();
            Assert.Empty(unpaidRewards);
            Assert.Empty(game.LoggedProblems);
        }
    }

    [Fact]
    public void ReachedGoalCanBeClaimedOnceByItsButton()
    {
        using var game = new TestGame();
        Start(game);
        Ladder.OnOpenCollectHelpView();
        long coinsBefore = UserModel.Instance.Coin;
        // Three crowns complete the first goal and one is left over for the second.
        Ladder.CountCollected("crown", 4);
        UICrownLadderView.OnShow();
        game.Driver.FinishTransitions();
        var claim = UIManager.Instance.GetView<UICrownLadderView>()!.Descendants<UICollectRewardItem>().Single(static row => row.ClaimButton.IsLive).ClaimButton;
        game.Driver.Tap(claim);
        // The second tap hits the same button again and must neither pay twice nor move on another
        // step.
        game.Driver.Tap(claim);
        Assert.Equal(2, Ladder.Data.CurrentStep);
        Assert.Equal(1, Ladder.GetCurrentStep()!.Process);
        Assert.Equal(coinsBefore + CoinsOf(1), UserModel.Instance.Coin);
        Assert.Empty(game.LoggedProblems);
    }

    [Fact]
    public void CrownsAreExplainedOnceInTheHall()
    {
        using var game = new TestGame();
        game.StartUp();
        UserModel.Instance.SetLevel(20);
        TestGame.SetSchedule(new ScheduleConfigDB
        {
            Id = "crowns", Node = nameof(ScheduleNode.ps_mainTop), From = "2031-05-05 08:00", Lasts = "2d",
            Pop = 1, Infos = new() { ["UI"] = "event_collectTask" },
        });
        UIHallView.OnShow();
        game.Driver.WaitFor<UIPictureHelpView>();
        UIManager.Instance.CloseAll(UILayer.Dialog);
        UIHallView.OnClose();
        game.Driver.RunSeconds(0.5f);
        game.Driver.OpenHall();
        // The first visit showed the explanation. The second one must not push the ladder's own
        // window on the player either.
        Assert.False(UIManager.Instance.IsOpen<UICrownLadderView>());
        Assert.Empty(game.LoggedProblems);
    }

    [Fact]
    public void CrownGoalsCountForTheTeamHeist()
    {
        using var game = new TestGame();
        Start(game);
        const int claimCrownRewards = 203, winLevels = 101;
        // The returned progress is read again after the payment below, so it has to be a live view
        // of the tasks and not a snapshot.
        var progress = TestGame.StartHeist(claimCrownRewards, winLevels);
        Ladder.CountCollected("crown", 6);
        Ladder.PayReachedSteps();
        // Six crowns reach two goals of 3 each, which makes two claims. No level was won, so the
        // second task stays at 0.
        Assert.Equal([2, 0], progress);
    }

    /// <summary>A goal reached on the last evening may be paid the next morning, when tickets would be worthless.</summary>
    [Fact]
    public void GoalsPayNoTicketsAfterTheDivingEventHasEnded()
    {
        using var game = new TestGame();
        Start(game);
        // Tickets are on offer and the diving event has one hour left, so the second goal shows a
        // silver ticket as its reward.
        DiveModel.Instance.Data.IsOpenTickets = true;
        AbyssalActivityModel.Instance.Data.ActEndTime = GameTime.Seconds + 3600;
        Ladder.CountCollected("crown", 3);
        Ladder.PayReachedSteps();
        Ladder.CountCollected("crown", 3);
        Assert.Equal(ItemId.SilverTicket, Ladder.Current?.Row.PropID);
        // Two hours take the clock past that end. The goal was reached before, but its reward has
        // to be chosen when it is paid.
        GameTime.Move(TimeSpan.FromHours(2));
        var paid = Ladder.PayReachedSteps();
        Assert.NotEqual(ItemId.SilverTicket, Assert.Single(paid).Reward.ItemId);
    }

    /// <summary>The vault heist may pick the tasks of a new day before the hall has noticed that the crown event is over.</summary>
    [Fact]
    public void HeistPicksNoCrownTasksAfterTheCrownEventHasEnded()
    {
        using var game = new TestGame();
        Start(game);
        // Shows first that crown tasks do turn up while the event runs; otherwise the negative
        // check below would prove nothing.
        Assert.True(PicksCrownTasks());
        GameTime.Move(TimeSpan.FromDays(2));
        // UpdateRound hasn't run since the clock moved, so the ladder still counts as unlocked.
        // The heist can't rely on this flag and has to consider the time.
        Assert.True(Ladder.Data.IsUnLock);
        Assert.False(PicksCrownTasks());

        // Tasks are picked at random, so this picks often enough to see each kind.
        static bool PicksCrownTasks() => Enumerable.Range(0, 100).SelectMany(static _ => VaultHeistController.Instance.InitTaskList())
            .Any(static task => (TaskKind)VaultHeistController.Instance.GetTaskById(task)!.TaskType is EventTask.ClaimCrownRewards or EventTask.FindCrowns);
    }

    [Fact]
    public void GoalsStartAgainAfterTheLastOne()
    {
        using var game = new TestGame();
        Start(game);
        int crownsForAllGoals = CollectController.Instance.CollectConfigDBs().Sum(static row => row.ModelNum);
        // The sum fills each goal exactly once. The extra crown must land on goal 1 of a new pass,
        // which therefore shows a progress of 1.
        Ladder.CountCollected("crown", crownsForAllGoals + 1);
        var paid = Ladder.PayReachedSteps();
        Assert.Equal(CollectController.Instance.CollectConfigDBCount(), paid.Count);
        Assert.Equal(1, Ladder.Data.CurrentStep);
        Assert.Equal(1, Ladder.GetCurrentStep()!.Process);
        Assert.Equal(CollectState.CollectState_GOING, Ladder.GetCurrentStep()!.State);
    }

    [Fact]
    public void NewRoundPaysTheUnclaimedGoalOfTheOldOne()
    {
        var now = TestGame.Monday;
        // The lambda captures the variable, so each later change of `now` moves the game's clock.
        using var game = new TestGame(clock: () => now);
        Start(game);
        long coinsBefore = UserModel.Instance.Coin;
        Ladder.CountCollected("crown", 3);
        // The round lasts two days, so three days later it is over. The four days added further
        // down lead into the next weekly round.
        now += TimeSpan.FromDays(3);
        game.Driver.RunSeconds(1);
        Schedule.Instance.RefreshSchedule();
        Ladder.UpdateRound();
        Ladder.CountCollected("crown", 2);    // has no effect while the event is closed
        Assert.False(Ladder.IsShownInHall());
        now += TimeSpan.FromDays(4);
        game.Driver.RunSeconds(1);
        Schedule.Instance.RefreshSchedule();
        Ladder.UpdateRound();
        Assert.Equal(1, Ladder.Data.CurrentStep);
        // Neither the 3 crowns of the old round nor the 2 found in between may carry over.
        Assert.Equal(0, Ladder.Data.Collectnum);
        Assert.Equal(coinsBefore + CoinsOf(1), UserModel.Instance.Coin);
    }

    [Fact]
    public void CrownLadderKeepsItsThemeUntilTheNextRoundStarts()
    {
        var now = TestGame.Monday;
        using var game = new TestGame(clock: () => now);
        game.StartUp();
        // Both entries repeat every 14 days, one week apart, so the two themes take turns. The
        // velvet entry names no look and relies on the default.
        ScheduleTable.Instance.SetEntries(
        [
            new() { Id = "velvet", Node = nameof(ScheduleNode.ps_mainTop), From = "2031-05-12 08:00", Every = "14d", Lasts = "2d" },
            new()
            {
                Id = "frost", Node = nameof(ScheduleNode.ps_mainTop), From = "2031-05-05 08:00", Every = "14d", Lasts = "2d",
                Infos = new() { ["look"] = CrownLadderTheme.Frost.Suffix },
            },
        ]);
        Schedule.Instance.RefreshSchedule();
        Ladder.UpdateRound();
        Assert.Same(CrownLadderTheme.Frost, Ladder.Theme);
        now += TimeSpan.FromDays(3);
        game.Driver.RunSeconds(1);
        // The player returns to the window.
        Schedule.Instance.RefreshSchedule();
        // Only the schedule was refreshed, not the round, so the ladder must still hold the theme
        // of the round that has ended.
        Assert.Same(CrownLadderTheme.Frost, Ladder.Theme);
        now += TimeSpan.FromDays(4);
        game.Driver.RunSeconds(1);
        Schedule.Instance.RefreshSchedule();
        Ladder.UpdateRound();
        Assert.Same(CrownLadderTheme.Velvet, Ladder.Theme);
    }

    /// <summary>The wheel of twelve and the season pass can give double crowns on any day.</summary>
    [Fact]
    public void DoubleCrownsWonBetweenTwoRoundsWaitForTheNextOne()
    {
        const int hour = 3600;
        var store = new PreferenceStore();
        // Friday, 9 May, lies between the round that ended on Wednesday and the one that starts on
        // Monday, 12 May.
        var now = TestGame.Monday + TimeSpan.FromDays(4);
        long SecondsLeft() => BoosterModel.Instance.DoubleCrownsSecondsLeft();
        using (var game = new TestGame(store, () => now))
        {
            Start(game);
            UserModel.Instance.Grant(ItemId.DoubleCrowns, hour, ChangeReason.GM);
            game.Driver.WaitForCountdowns();
        }
        now = TestGame.Monday + TimeSpan.FromDays(7);
        using (var game = new TestGame(store, () => now))
        {
            Start(game);
            game.Driver.WaitForCountdowns();
            Assert.True(BoosterModel.Instance.HasDoubleCrowns());
            // Three days have passed, yet the full hour is left, because the time runs only during
            // a round.
            Assert.Equal(hour, SecondsLeft());
            // Time that is left over at the end of a round is kept for the next one, too.
            now = new(2031, 5, 14, 7, 30, 0, TimeSpan.Zero);
            game.Driver.RunSeconds(1);
            UserModel.Instance.Grant(ItemId.DoubleCrowns, hour, ChangeReason.GM);
            now += TimeSpan.FromMinutes(31);
            game.Driver.WaitForCountdowns();
            Assert.False(BoosterModel.Instance.HasDoubleCrowns());
            // The grant at 07:30 gave 60 minutes and the clock now says 08:01, one minute after
            // the round's end. All 31 minutes are taken off, which leaves 29, and these are kept
            // although the booster is no longer active.
            Assert.Equal(29 * 60, SecondsLeft());
        }
    }
}
