/*
 * Checks the events that reward wins in a row: the seed on its beanstalk, the rocket that makes
 * lightning free, the win streak with its chest, and the dog path. StartWith schedules one event
 * and raises the level, after which the tests report wins and level starts straight to the model.
 * A started level already costs the seed and the rocket their count, so a loss is expressed by
 * LevelStarted with no win after it, while the dog path is told by FailPass. Rounds change when a
 * test moves the clock and refreshes the schedule.
 */
namespace Tumbletray.Game.Tests;

public class StreakPathTests
{
    static SeedModel Seed => SeedModel.Instance;

    static SuperRocketModel Rocket => SuperRocketModel.Instance;

    /// <summary>
    /// The event runs for two days out of three. Two days after the start of a test it is over, and
    /// three days after it the next round is running.
    /// </summary>
    static void StartWith(TestGame game, ScheduleNode node)
    {
        game.StartUp();
        TestGame.SetSchedule(node, "2031-05-05 08:00", every: "3d", lasts: "2d");
        UserModel.Instance.SetLevel(60);
        Schedule.Instance.RefreshSchedule();
    }

    /// <summary>Prizes are paid on the way up, and a loss takes none of them back.</summary>
    [Fact]
    public void SeedClimbsWithEachWinAndFallsAfterALoss()
    {
        using var game = new TestGame();
        StartWith(game, ScheduleNode.ps_winStreak);
        UIHallView.OnShow();
        game.Driver.WaitFor<UISeedView>();
        // Read after the page of the event has opened, so the differences below come from the
        // climb alone.
        long coins = UserModel.Instance.Coin;
        Seed.WinLevel(levels: 4);    // the first four steps hold 30 and 100 coins
        Assert.Equal(4, Seed.Data.SeedCurLevel);
        Assert.Equal(coins + 130, UserModel.Instance.Coin);
        ((ILevelObserver)Seed).LevelStarted();    // and given up
        Assert.Equal(0, Seed.Data.SeedCurLevel);
        // The next win counts from the ground, so the seed is on step 1 and not 5.
        Seed.WinLevel();
        Assert.Equal(1, Seed.Data.SeedCurLevel);
        Assert.Equal(coins + 130, UserModel.Instance.Coin);
        // The coins were paid during the climb, but the page hasn't shown them yet. Closing and
        // reopening it must bring up the reward box.
        UIManager.Instance.GetView<UISeedView>()!.Close();
        UISeedView.OnShow();
        Assert.True(game.Driver.RunUntil(UIManager.Instance.IsOpen<UIRewardBoxView>), "The prizes on the path are never shown.");
        Assert.Empty(game.LoggedProblems);
    }

    [Fact]
    public void ResultDecidesWhichPathTheSeedClimbsNext()
    {
        var time = TestGame.Monday;
        using var game = new TestGame(clock: () => time);
        StartWith(game, ScheduleNode.ps_winStreak);
        StartRound(expectedStage: 1);
        // Two wins more than the path has leaves. The seed stops at 14, and reaching the top
        // finishes the round.
        Seed.WinLevel(levels: 16);
        Assert.Equal(14, Seed.Data.SeedCurLevel);
        Assert.False(Seed.Data.IsStart);
        // Where the seed stands at the end decides the next path. The top of path 1 leads to path
        // 2, seven leaves up keep the player on path 2, the ground leads back to path 1, and the
        // ground on path 1 stays on path 1.
        StartNextRound(expectedStage: 2);
        Seed.WinLevel(levels: 7);
        StartNextRound(expectedStage: 2);
        Seed.WinLevel(levels: 7);
        ((ILevelObserver)Seed).LevelStarted();    // and lost: the seed ends on the ground
        StartNextRound(expectedStage: 1);
        StartNextRound(expectedStage: 1);
        Assert.Empty(game.LoggedProblems);

        void StartNextRound(int expectedStage)
        {
            // Exactly one period, so the time lies at the same point of the next round.
            time += TimeSpan.FromDays(3);
            game.Driver.RunSeconds(1);
            Schedule.Instance.RefreshSchedule();
            StartRound(expectedStage);
        }

        static void StartRound(int expectedStage)
        {
            Seed.MarkAsIntroduced();
            Seed.BeginRound();
            // The repeated call must not judge the fresh round, whose seed is still on the ground,
            // as if it had been played. Otherwise stage 2 would drop to 1 here.
            Seed.BeginRound();    // the game was closed in the middle of it
            Assert.Equal(expectedStage, Seed.Stage);
            Assert.Equal(0, Seed.Data.SeedCurLevel);
            Assert.True(Seed.Data.IsStart);
        }
    }

    [Fact]
    public void LevelStartedInTimeCountsEvenIfItIsWonAfterTheEnd()
    {
        var time = TestGame.Monday;
        using var game = new TestGame(clock: () => time);
        StartWith(game, ScheduleNode.ps_winStreak);
        Seed.MarkAsIntroduced();
        Seed.BeginRound();
        // Leaves about an hour of the round at most. The level is started in that time, and the
        // three hours added below carry its win past the end.
        time += TimeSpan.FromHours(45);
        game.Driver.RunSeconds(1);
        Assert.InRange(Seed.ScheduledSecondsLeft, 1, 3700);
        ((ILevelObserver)Seed).LevelStarted();
        time += TimeSpan.FromHours(3);
        game.Driver.RunSeconds(1);
        // Count walks through the sequence that LevelWon returns. If the sequence is built lazily,
        // its work wouldn't happen without that.
        _ = ((ILevelObserver)Seed).LevelWon().Count();
        Assert.Equal(0, Seed.ScheduledSecondsLeft);
        Assert.Equal(1, Seed.Data.SeedCurLevel);
        Assert.Empty(game.LoggedProblems);
    }

    /// <summary>New events are introduced one by one. Wins count before that, and the introduction doesn't start the event over.</summary>
    [Fact]
    public void WinsCountBeforeAnEventIsIntroduced()
    {
        var store = new PreferenceStore();
        // Each visit is a new game on the same store, so the counts have to survive saving and
        // loading.
        for (int visit = 1; visit <= 4; visit++)
        {
            using var game = new TestGame(store);
            game.StartUp();
            TestGame.SetSchedule(new[] { ScheduleNode.ps_winStreak, ScheduleNode.ps_superRocket }.Select(static node =>
                new ScheduleConfigDB { Id = $"{node}", Node = $"{node}", From = "2031-05-05 08:00", Every = "3d", Lasts = "2d" }));
            UserModel.Instance.SetLevel(60);
            // The hall introduces one new event per visit, and none right after the welcome-back pop-up.
            PlayerHistory.Instance.DaysPlayed = 1;
            // An absence of nine days brings up the welcome-back pop-up, so the first visit
            // introduces neither event.
            if (visit == 1) WelcomeBackModel.Instance.Data.LastOpenTime = TestGame.Monday.AddDays(-9).Ticks;
            game.Driver.OpenHall();
            UIManager.Instance.Hide<UIWelcomBack>();
            game.Driver.WaitForNews();
            // The visits run as follows: the first shows only the welcome, the second introduces
            // the rocket, the third the seed, and the fourth has nothing left to introduce.
            Assert.Equal(visit == 2, UIManager.Instance.IsOpen<UISuperRocketStartView>());
            Assert.Equal(visit == 3, UIManager.Instance.IsOpen<UISeedView>());
            // Each earlier visit ended with one win. On visit 3 both counts are 2, although the
            // seed is only being introduced now.
            Assert.Equal(visit - 1, Rocket.Data.WinTime);
            Assert.Equal(visit - 1, Seed.Data.SeedCurLevel);
            Rocket.WinLevel();
            Seed.WinLevel();
            Assert.Empty(game.LoggedProblems);
            // Runs the game a little longer before it is disposed of, because the next visit reads
            // these wins from the store.
            game.Driver.RunSeconds(0.1f);
        }
    }

    /// <summary>The seed passes the same leaves again and again, so its page opens only when it has something new to show.</summary>
    [Fact]
    public void BeanstalkPageOpensOnlyWhenThereIsSomethingNew()
    {
        using var game = new TestGame();
        StartWith(game, ScheduleNode.ps_winStreak);
        Seed.MarkAsIntroduced();
        Seed.BeginRound();
        AssertOpensAfter(isWon: true, opens: true);
        AssertOpensAfter(isWon: true, opens: true);
        // The fall itself is new to the player, so the page opens even though the seed reaches no
        // new leaf.
        AssertOpensAfter(isWon: false, opens: true);
        // The player has already seen these two leaves.
        AssertOpensAfter(isWon: true, opens: false);
        AssertOpensAfter(isWon: true, opens: false);
        AssertOpensAfter(isWon: false, opens: true);
        // There is a prize on the third leaf.
        Seed.WinLevel(levels: 2);
        AssertOpensAfter(isWon: true, opens: true);

        // Reports a win or a loss, lets the event offer its page as after a level, and compares
        // whether the page opened. It leaves the page closed, so the calls can follow one another.
        void AssertOpensAfter(bool isWon, bool opens)
        {
            if (isWon) Seed.WinLevel();
            else ((ILevelObserver)Seed).LevelStarted();
            game.Driver.RunSeconds(0.1f);
            // QueueRewards only puts the page into the queue, and Start opens it. The check for
            // unsaved records stands between the two, because what the event has noted must be
            // stored before the page is visible.
            AsyncQueue queue = new();
            Seed.QueueRewards(queue);
            // The player may close the game before the page opens.
            Assert.Empty(TestGame.UnsavedRecords());
            queue.Start();
            bool isOpen = UIManager.Instance.IsOpen<UISeedView>();
            // Hidden before the comparison, so that the next call can't mistake a page left open
            // for one it has opened.
            UIManager.Instance.Hide<UISeedView>();
            Assert.Equal(opens, isOpen);
        }
    }

    [Fact]
    public void TenWinsInARowMakeLightningFreeUntilALevelIsLost()
    {
        using var game = new TestGame();
        StartWith(game, ScheduleNode.ps_superRocket);
        Rocket.MarkAsIntroduced();
        Rocket.Data.IsUnLock = true;
        ILevelObserver rocket = Rocket;
        // Nine wins aren't enough. Two more would make eleven, but the count stops at 10.
        Rocket.WinLevel(levels: 9);
        Assert.False(Rocket.IsFlying);
        Rocket.WinLevel(levels: 2);
        Assert.Equal(10, Rocket.Data.WinTime);
        Assert.True(Rocket.IsFlying);
        Assert.True(ChosenBoosters.IsFree(Booster.Lightning));
        Assert.True(IsSelectedBeforeLevel(), "The free lightning isn't selected.");
        // Starting a level takes the count back to 0 at once, but the rocket keeps flying during
        // that level. Only giving the level up ends the free lightning.
        rocket.LevelStarted();
        Assert.Equal(0, Rocket.Data.WinTime);
        Assert.True(Rocket.IsFlying);
        rocket.LevelGivenUp();
        // Puts a lightning into the stock, so that the missing selection below is due to the
        // rocket having landed and not to an empty stock.
        BoosterModel.Instance.AddItem(ItemId.Lightning, 1, ChangeReason.GM);
        Assert.False(Rocket.IsFlying);
        Assert.False(IsSelectedBeforeLevel());
        Rocket.WinLevel();
        Assert.Equal(1, Rocket.Data.WinTime);

        static bool IsSelectedBeforeLevel()
        {
            // Makes the selection anew, as before a level, so the answer reflects whether the
            // rocket is flying now.
            ChosenBoosters.Instance.RestoreChoice();
            return ChosenBoosters.Instance.IsChosen(Booster.Lightning);
        }
    }

    /// <summary>Ten wins in a row make lightning free and select it for the player.</summary>
    [Fact]
    public void FreeLightningIsDeselectedWhenTheRocketEventEnds()
    {
        using var game = new TestGame();
        StartWith(game, ScheduleNode.ps_superRocket);
        Rocket.MarkAsIntroduced();
        Rocket.Data.IsUnLock = true;
        Rocket.WinLevel(levels: 10);
        // Moves past the two days of the event while the rocket is still flying from its ten wins.
        GameTime.Move(TimeSpan.FromDays(2));
        game.Driver.WaitForCountdowns();
        ChosenBoosters.Instance.RestoreChoice();
        int lightning = BoosterModel.Instance.CountOf(Booster.Lightning);
        // The player never chose lightning. If the automatic selection outlasted the event,
        // TakeAll would now use up one of the player's own, so the stock must be the same before
        // and after.
        var usedBoosters = ChosenBoosters.Instance.TakeAll();
        Assert.Empty(usedBoosters);
        // Without a lightning in the stock the comparison below would prove nothing.
        Assert.True(lightning > 0);
        Assert.Equal(lightning, BoosterModel.Instance.CountOf(Booster.Lightning));
    }

    [Fact]
    public void WinStreakGivesBoostersAndFillsAChestFromLevel16On()
    {
        using var game = TestGame.AtLevel(15);
        var streak = WinningStreakModel.Instance;
        ILevelObserver observer = streak;
        // At level 15 an unlocked level still gives no boosters. Reaching level 16 starts the
        // streak with zero wins.
        observer.NextLevelUnlocked();
        Assert.Empty(streak.FreeBoosters);
        UserModel.Instance.SetLevel(16);
        Assert.True(streak.Data.IsStart);
        Assert.Equal(0, streak.Data.Wins);
        // The second chest has other contents than the first one.
        foreach (int coins in (int[])[100, 150])
        {
            // Six wins against a count that ends at 5. The second pass expects 1 after its first
            // win, so opening the chest must also set the count back.
            for (int wins = 1; wins <= 6; wins++)
            {
                observer.LevelStarted();
                observer.NextLevelUnlocked();
                Assert.Equal(Math.Min(wins, 5), streak.Data.Wins);
                Assert.NotEmpty(streak.FreeBoosters);
            }
            var rewards = streak.OpenChest();
            // The chest was emptied by the first call, so the second one gives an empty list and
            // not the same rewards again.
            var secondRewards = streak.OpenChest();
            Assert.Equal(coins, rewards.Single(static flight => flight.Reward.ItemId == ItemId.Coin).Reward.Amount);
            Assert.Empty(secondRewards);
        }
        observer.LevelStarted();
        Assert.Empty(streak.FreeBoosters);
    }

    /// <summary>
    /// Three wins lead to the first stone. A loss resets the progress towards the next one, and only reached stones are paid.
    /// </summary>
    [Fact]
    public void DogPathKeepsItsStonesAfterALossAndPaysOnce()
    {
        using var game = new TestGame();
        StartWith(game, ScheduleNode.ps_100Race);
        var dog = DogAdventureModel.Instance;
        var rotation = DogLavaModel.Instance;
        // This win comes before the player has started the event on its page, and it counts
        // nevertheless, as the steps below show.
        dog.PassLevel();
        UIPuppyAdv.OnShow();
        game.Driver.FinishTransitions();
        game.Driver.Tap(UIManager.Instance.GetView<UIPuppyAdv>()!.Descendants<TextButton>().First());
        game.Driver.FinishTransitions();
        Assert.Equal(DogLavaType.DogLavaType_Dog, rotation.Data.CurDogLavaType);
        Assert.True(UIManager.Instance.IsOpen<UIDogAdventureView>());
        // Together with the early win these are four: three lead to the first stone, and the
        // fourth is one step towards the second.
        for (int i = 0; i < 3; i++) dog.PassLevel();
        Assert.Equal(1, dog.Data.CatLevel);
        Assert.Equal(1, dog.Data.CatCurStep);
        Assert.True(dog.IsNoRewarded(1));
        dog.FailPass();
        Assert.Equal(1, dog.Data.CatLevel);
        Assert.Equal(0, dog.Data.CatCurStep);
        long coins = UserModel.Instance.Coin;
        var rewards = dog.ClaimRewards();
        var secondRewards = dog.ClaimRewards();
        Assert.Single(rewards);
        Assert.Empty(secondRewards);
        Assert.Equal(coins + 100, UserModel.Instance.Coin);
        UIDogAdventureView.OnShow();
        game.Driver.FinishTransitions();
        // Each call ends the running event and moves on to the next one: from the dog to the lava,
        // then to the seed.
        rotation.StartNextEvent();
        Assert.Equal(DogLavaType.DogLavaType_Lava, rotation.Data.CurDogLavaType);
        Assert.False(dog.Data.IsStart);
        Assert.True(LavaAdvModel.Instance.Data.IsStart);
        rotation.StartNextEvent();
        // The schedule lacks the seed path.
        Assert.Equal(DogLavaType.DogLavaType_Seed, rotation.Data.CurDogLavaType);
        // The rotation moves on to the seed all the same, but the seed's own round doesn't start.
        Assert.False(Seed.Data.IsStart);
        Assert.Empty(game.LoggedProblems);
    }
}
