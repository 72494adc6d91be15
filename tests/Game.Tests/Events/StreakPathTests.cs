namespace Tumbletray.Game.Tests;

public class StreakPathTests
{
    static readonly DateTimeOffset friday = new(2031, 5, 9, 10, 0, 0, TimeSpan.Zero);

    static SeedModel Seed => SeedModel.Instance;

    static SuperRocketModel Rocket => SuperRocketModel.Instance;

    static void Begin(TestGame game, KXCOPSNode node)
    {
        game.StartUp();
        TestGame.OnlyOn(node, "2031-05-09 08:00", every: "3d", lasts: "2d");
        UserModel.Instance.SetLevel(60);
        VanteoSdkManager.Instance.BackHomeAndInitData();
    }

    static void Win(ILevelObserver one, int levels = 1)
    {
        for (int i = 0; i < levels; i++)
        {
            one.LevelStarted();
            _ = one.LevelWon().Count();
        }
    }

    /// <summary>
    /// Prizes are paid on the way up. A loss drops the seed but takes no prize back, and the result decides which path comes next.
    /// </summary>
    [Fact]
    public void SeedClimbsWithEachWinAndFallsAfterALoss()
    {
        var time = friday;
        using var game = new TestGame(clock: () => time);
        Begin(game, KXCOPSNode.ps_winStreak);
        UIHallView.OnShow();
        Assert.True(game.Driver.RunUntil(() => UIManager.Instance.GetActive<UISeedView>()), "Nobody introduces it.");
        long coins = UserModel.Instance.Coin;
        Win(Seed, 4);    // the first four steps hold 30 and 100 coins
        Assert.Equal((4, coins + 130), (Seed.Data.SeedCurLevel, UserModel.Instance.Coin));
        ((ILevelObserver)Seed).LevelStarted();    // and given up
        Assert.Equal(0, Seed.Data.SeedCurLevel);
        Win(Seed);
        Assert.Equal((1, coins + 130), (Seed.Data.SeedCurLevel, UserModel.Instance.Coin));
        UIManager.Instance.GetUIPanle<UISeedView>()!.Close();
        UISeedView.OnShow();
        game.Driver.RunSeconds(8);
        Assert.True(UIManager.Instance.GetActive<UIRewardBoxView>(), "What lay on the way is never shown.");

        Win(Seed, 15);
        Assert.Equal((14, false), (Seed.Data.SeedCurLevel, Seed.Data.IsStart));
        Next(2);
        Win(Seed, 7);
        Next(2);
        Win(Seed, 7);
        ((ILevelObserver)Seed).LevelStarted();    // and lost: it ends on the ground
        Next(1);
        Next(1);
        ILevelObserver level = Seed;
        time += TimeSpan.FromHours(45);
        game.Driver.RunSeconds(1);
        Assert.InRange(Seed.SecondsLeft, 1, 3700);
        level.LevelStarted();
        time += TimeSpan.FromHours(3);
        game.Driver.RunSeconds(1);
        _ = level.LevelWon().Count();
        Assert.Equal((0, 1), (Seed.SecondsLeft, Seed.Data.SeedCurLevel));    // the level was started in time
        Assert.Empty(game.Faults);

        void Next(int stage)
        {
            time += TimeSpan.FromDays(3);
            game.Driver.RunSeconds(1);
            VanteoSdkManager.Instance.BackHomeAndInitData();
            Seed.MarkAsIntroduced();
            Seed.RefreshData();
            Seed.RefreshData();    // the game was closed in the middle of it
            Assert.Equal((stage, 0, true), (Seed.CurSatge, Seed.Data.SeedCurLevel, Seed.Data.IsStart));
        }
    }

    /// <summary>New events are introduced one by one. Wins count before that, and the introduction doesn't start the event over.</summary>
    [Fact]
    public void WinsCountBeforeAnEventIsIntroduced()
    {
        var store = new PreferenceStore();
        for (int visit = 1; visit <= 4; visit++)
        {
            using var game = new TestGame(store, () => friday);
            game.StartUp();
            TestGame.OnlyOn(new[] { KXCOPSNode.ps_winStreak, KXCOPSNode.ps_superRocket }.Select(static node =>
                new ScheduleConfigDB { Id = $"{node}", Node = $"{node}", From = "2031-05-09 08:00", Every = "3d", Lasts = "2d" }));
            UserModel.Instance.SetLevel(60);
            // The hall introduces one new event per visit, and none right after the welcome-back pop-up.
            CommonModel.Instance.LoginDay = 1;
            if (visit == 1) WelcomBackModel.Instance.Data.LastOpenTime = friday.AddDays(-9).Ticks;
            UIHallView.OnShow();
            game.Driver.RunSeconds(2);
            UIManager.Instance.Hide<UIWelcomBack>();
            game.Driver.RunSeconds(3);
            Assert.Equal((visit == 2, visit == 3), (UIManager.Instance.GetActive<UISuperRocketStartView>(), UIManager.Instance.GetActive<UISeedView>()));
            Assert.Equal((visit - 1, visit - 1), (Rocket.Data.WinTime, Seed.Data.SeedCurLevel));
            Win(Rocket);
            Win(Seed);
            Assert.Empty(game.Faults);
            game.Driver.RunSeconds(0.1f);
        }
    }

    /// <summary>The seed passes the same leaves again and again, so its page opens only when it has something new to show.</summary>
    [Fact]
    public void BeanstalkPageOpensOnlyWhenThereIsSomethingNew()
    {
        using var game = new TestGame(clock: () => friday);
        Begin(game, KXCOPSNode.ps_winStreak);
        Seed.MarkAsIntroduced();
        Seed.RefreshData();
        Assert.Equal((true, true), (OpensAfter(won: 1), OpensAfter(won: 1)));
        Assert.True(OpensAfter(won: 0), "Nobody sees it fall.");
        Assert.Equal((false, false), (OpensAfter(won: 1), OpensAfter(won: 1)));
        Assert.True(OpensAfter(won: 0), "It falls from where the hall has shown it.");
        Win(Seed, 2);
        Assert.True(OpensAfter(won: 1), "There is something on the third leaf.");

        static bool OpensAfter(int won)
        {
            if (won > 0) Win(Seed, won);
            else ((ILevelObserver)Seed).LevelStarted();
            AsyncQueue queue = new();
            Seed.QueueRewards(queue);
            queue.callPlay();
            bool isOpen = UIManager.Instance.GetActive<UISeedView>();
            UIManager.Instance.Hide<UISeedView>();
            return isOpen;
        }
    }

    [Fact]
    public void TenWinsInARowMakeLightningFreeUntilALevelIsLost()
    {
        using var game = new TestGame(clock: () => friday);
        Begin(game, KXCOPSNode.ps_superRocket);
        Rocket.MarkAsIntroduced();
        Rocket.Data.IsUnLock = true;
        ILevelObserver level = Rocket;
        Win(Rocket, 9);
        Assert.False(Rocket.IsFlying);
        Win(Rocket, 2);
        Assert.Equal((10, true, true), (Rocket.Data.WinTime, Rocket.IsFlying, ChosenBoosters.IsFree(LevelItemType.LevelItemType_Flash)));
        Assert.True(ComesAlong(), "What ten wins have made free is easily forgotten.");
        level.LevelStarted();
        Assert.Equal((0, true), (Rocket.Data.WinTime, Rocket.IsFlying));
        level.LevelLost();
        LevelItemModel.Instance.AddItem(1001, 1, ResChangeType.GM);
        Assert.Equal((false, false), (Rocket.IsFlying, ComesAlong()));
        Win(Rocket);
        Assert.Equal(1, Rocket.Data.WinTime);

        static bool ComesAlong()
        {
            ChosenBoosters.Instance.InitBeforeItem();
            return ChosenBoosters.Instance.IsSeleled(LevelItemType.LevelItemType_Flash);
        }
    }

    /// <summary>Ten wins in a row make lightning free and select it for the player.</summary>
    [Fact]
    public void FreeLightningIsDeselectedWhenTheRocketEventEnds()
    {
        using var game = new TestGame(clock: () => friday);
        Begin(game, KXCOPSNode.ps_superRocket);
        Rocket.MarkAsIntroduced();
        Rocket.Data.IsUnLock = true;
        Win(Rocket, 10);
        GameTime.Move(TimeSpan.FromDays(2));
        game.Driver.RunSeconds(1.1f);
        ChosenBoosters.Instance.InitBeforeItem();
        int had = LevelItemModel.Instance.GetItemNum(LevelItemType.LevelItemType_Flash);
        Assert.Empty(ChosenBoosters.Instance.TakeAll());
        Assert.Equal((true, had), (had > 0, LevelItemModel.Instance.GetItemNum(LevelItemType.LevelItemType_Flash)));
    }

    [Fact]
    public void WinStreakGivesBoostersAndFillsAChestFromLevel16On()
    {
        using var game = TestGame.AtLevel(15);
        var endless = EndlessAdvModel.Instance;
        ILevelObserver level = endless;
        level.LevelReached();
        Assert.Empty(endless.FreeBoosters);
        UserModel.Instance.SetLevel(16);
        Assert.Equal((true, 0), (endless.Data.IsStart, endless.Data.PassLevelNum));
        for (int won = 1; won <= 6; won++)
        {
            level.LevelStarted();
            level.LevelReached();
            Assert.Equal((Math.Min(won, 5), true), (endless.Data.PassLevelNum, endless.FreeBoosters.Any()));
        }
        Assert.NotEmpty(endless.ReciveReward());
        Assert.Empty(endless.ReciveReward());
        level.LevelStarted();
        Assert.Empty(endless.FreeBoosters);
    }

    /// <summary>
    /// Three wins lead to the first stone. A loss resets the progress towards the next one, and only reached stones are paid.
    /// </summary>
    [Fact]
    public void DogPathKeepsItsStonesAfterALossAndPaysOnce()
    {
        using var game = new TestGame(clock: () => friday);
        Begin(game, KXCOPSNode.ps_100Race);
        var (dog, turns) = (DogAdventureModel.Instance, DogLavaModel.Instance);
        dog.PassLevel();
        UIPuppyAdv.OnShow();
        game.Driver.RunSeconds(1);
        game.Driver.Tap(UIManager.Instance.GetUIPanle<UIPuppyAdv>()!.GetBelow<TextButton>().First());
        game.Driver.RunSeconds(1);
        Assert.Equal((DogLavaType.DogLavaType_Dog, true), (turns.Data.CurDogLavaType, UIManager.Instance.GetActive<UIDogAdventureView>()));
        for (int i = 0; i < 3; i++) dog.PassLevel();
        Assert.Equal((1, 1, true), (dog.Data.CatLevel, dog.Data.CatCurStep, dog.IsNoRewarded(1)));
        dog.FailPass();
        Assert.Equal((1, 0), (dog.Data.CatLevel, dog.Data.CatCurStep));
        long coins = UserModel.Instance.Coin;
        Assert.Equal((1, 0), (dog.ClaimRewards().Count, dog.ClaimRewards().Count));
        Assert.Equal(coins + 100, UserModel.Instance.Coin);
        UIDogAdventureView.OnShow();
        game.Driver.RunSeconds(3);
        turns.StartNextEvent();
        Assert.Equal((DogLavaType.DogLavaType_Lava, false, true), (turns.Data.CurDogLavaType, dog.Data.IsStart, LavaAdvModel.Instance.Data.IsStart));
        turns.StartNextEvent();
        Assert.Equal((DogLavaType.DogLavaType_Seed, false), (turns.Data.CurDogLavaType, Seed.Data.IsStart));    // The schedule lacks the seed path.
        Assert.Empty(game.Faults);
    }
}
