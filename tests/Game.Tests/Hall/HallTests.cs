/*
 * Plays through the hall screen in a simulated game and checks what the player sees and pays
 * there. The constructor starts the game, sets level 3 and opens the hall; xUnit builds a new
 * instance for each test, so every test begins from that state and ends in Dispose. Calendar time
 * comes from the field that PassTime moves, while the driver runs frames so that views and
 * animations can react. Tests change the models through their static instances and then look for
 * the result in the hall's live labels and buttons.
 */
namespace Tumbletray.Game.Tests;

public sealed class HallTests : IDisposable
{
    readonly TestGame game;
    DateTimeOffset now = new(2027, 5, 4, 12, 0, 0, TimeSpan.Zero);

    public HallTests()
    {
        // The lambda reads the field on each call, so moving it later changes the game's time
        // without a new clock.
        game = new(clock: () => now);
        game.StartUp();
        TestGame.SetSchedule();
        UserModel.Instance.SetLevel(3);
        game.Driver.RunFrames(2);
        UIHallView.OnShow();
        game.Driver.RunFrames(2);
    }

    public void Dispose() => game.Dispose();

    static UIHallView Hall => UIHallView.Instance!;

    static UserModel Player => UserModel.Instance;

    /// <summary>
    /// Compares the whole text, so a search for "6" is not satisfied by "16" or "5/10". Labels that
    /// exist but are not live don't count.
    /// </summary>
    bool Shows(string text) => Hall.Descendants<Label>().Any(label => label.IsLive && label.Text == text);

    /// <summary>Moves the clock forward and lets the game run for a moment.</summary>
    void PassTime(int seconds)
    {
        // The clock jumps first and the frames follow, so that the views see the new time. Running
        // frames leaves this field alone, which lets tests expect exact countdown texts.
        now += TimeSpan.FromSeconds(seconds);
        game.Driver.RunSeconds(1.1f);
    }

    [Fact]
    public void MissingLifeShowsACountdownAndReturns()
    {
        Assert.True(Shows($"{Player.MaxLives}"));
        Assert.True(Shows("Full"));
        Player.TryPay(1, ItemType.Life, ChangeReason.PlayGameCost);
        PassTime(60);
        Assert.True(Shows($"{Player.MaxLives - 1}"));
        // One minute of a 30-minute wait has passed. The next step adds a whole waiting time on
        // top, which brings the life back with a minute to spare.
        Assert.True(Shows("29:00"));
        PassTime(UserModel.SecondsPerLife);
        Assert.True(Shows($"{Player.MaxLives}"));
        Assert.True(Shows("Full"));
        // 7200 seconds are two hours. After one more second 1:59:59 is left, which the label
        // rounds down to whole hours.
        Player.Grant(ItemId.UnlimitedLives, 7200, ChangeReason.GM);
        PassTime(1);
        Assert.True(Shows("1h"));
    }

    [Fact]
    public void CoinCounterAnimatesGainsAndShowsSpendingAtOnce()
    {
        Assert.True(Shows("1,000"));
        Player.AddCurrency(500, ItemType.Coin, ChangeReason.GM);
        game.Driver.RunSeconds(0.3f);
        // An offset strictly between 0 and 500 proves that the counter is still on its way to the
        // new amount.
        Assert.InRange(TopBar.Instance!.GetCoinOffset(), 1, 499);
        Player.TryPay(900, ItemType.Coin, ChangeReason.GM);
        // 1,000 + 500 - 900 = 600. No frame runs between paying and this check, so the label must
        // change within the call; the check a second later makes sure that the interrupted gain
        // doesn't move it again.
        Assert.True(Shows("600"));
        game.Driver.RunSeconds(1);
        Assert.True(Shows("600"));
    }

    [Fact]
    public void RedDotReturnsWithTheNextDaysVideos()
    {
        // Each run starts at midnight and lasts until the next one, so noon is inside a run on
        // every day.
        TestGame.SetSchedule(ScheduleNode.ps_v_ladderCoin, "2027-05-04 00:00", every: "1d", lasts: "1d");
        PassTime(1);
        // The same dot object is kept for the whole test, so it must go dark and light up again
        // rather than be replaced.
        var dot = Hall.Descendants<EventButton>().SelectMany(static button => button.Descendants<RedDot>()).Single(static dot => dot.IsLive);
        for (int i = 0; i < CoinLadderModel.StepCount; i++) CoinLadderModel.Instance.Collect();
        PassTime(1);
        Assert.False(dot.IsLive);
        PassTime(24 * 3600);
        // The clock now stands in the next day's run. The schedule is refreshed by hand before the
        // dot is checked.
        Schedule.Instance.RefreshSchedule();
        PassTime(1);
        Assert.True(dot.IsLive);
    }

    [Fact]
    public void MusicFollowsThePageThatThePlayerIsOn()
    {
        Hall.Jump(HallTab.Shop);
        Assert.Equal("place_shelves", Host.Current.Audio.Music);
        UIMailView.OnShow();
        game.Driver.RunFrames(2);
        // The mail page lies over the shop without changing the hall's tab, so closing it has to
        // bring back the shop's music, not the home's.
        Assert.Equal("place_mailbox", Host.Current.Audio.Music);
        UIManager.Instance.GetView<UIMailView>()!.OnCloseClick();
        game.Driver.FinishTransitions();
        Assert.Equal("place_shelves", Host.Current.Audio.Music);
        Hall.Jump(HallTab.Main);
        Assert.Equal("bg_music.mp3", Host.Current.Audio.Music);
    }

    [Fact]
    public void TabsAndSwipesTurnTheHallsPages()
    {
        // Taps a position instead of a button object, so the tab must really be where the finger
        // lands.
        game.Driver.Tap(new Vector2(-450, -980));
        game.Driver.FinishTransitions();
        Assert.Equal(HallTab.Shop, Hall.CurrentPage);
        Assert.False(Hall.HallHome.IsLive);
        foreach (var page in (HallTab[])[HallTab.Profile, HallTab.Main])
        {
            // The same swipe to the left is made twice: it leads from Shop to Profile and from
            // there to Main.
            game.Driver.Drag(new(200, 0), new(-400, 0), 0.1f);
            game.Driver.RunSeconds(1);
            Assert.Equal(page, Hall.CurrentPage);
        }
        Assert.True(Hall.HallHome.IsLive);
        // The home must come to rest exactly in its place, because its buttons move with it.
        Assert.Equal(0, Hall.HallHome.Offset.X);

        // The level button still works after visiting other pages.
        game.Driver.Tap(Hall.HallHome.GetLevelButton());
        Assert.Equal(Player.MaxLives - 1, Player.Lives);
    }

    [Theory]
    [InlineData(0.1f)]
    [InlineData(0.5f)]
    public void HomeButtonsWorkAfterTheirEntranceWasInterrupted(float interruptedAfter)
    {
        UIHallView.OnClose();
        game.Driver.RunSeconds(0.5f);
        UIHallView.OnShow();
        game.Driver.RunSeconds(interruptedAfter);
        // The next building step hides the buttons in this way.
        Hall.HallHome.SlideOut();
        var level = Hall.HallHome.GetLevelButton();
        var columns = Hall.HallHome.Descendants<EventColumn>();
        // Waits until every column is more than 900 units off to either side, so that SlideIn
        // starts from hidden buttons even though the entrance was cut short.
        Assert.True(game.Driver.RunUntil(() => columns.All(static column => MathF.Abs(column.Offset.X) > 900), timeout: 1.5f));
        Hall.HallHome.SlideIn();
        game.Driver.RunSeconds(1);
        game.Driver.Tap(level);
        // The tap reaches the button only if it is back on the screen; the missing life proves
        // that it did.
        Assert.Equal(Player.MaxLives - 1, Player.Lives);
    }

    [Fact]
    public void LevelButtonNeedsALifeAndIgnoresTapsBetweenHallAndLevel()
    {
        var button = Hall.HallHome.GetLevelButton();
        Hall.HallHome.IsBetweenHallAndLevel = true;
        game.Driver.Tap(button);
        Assert.Equal(Player.MaxLives, Player.Lives);
        Hall.HallHome.IsBetweenHallAndLevel = false;

        // With no life left, the same tap offers lives for sale instead of starting a level.
        Player.TryPay(Player.Lives, ItemType.Life, ChangeReason.GM);
        game.Driver.Tap(button);
        Assert.True(UIManager.Instance.IsOpen<UIBuyLivesView>());
        UIManager.Instance.Hide<UIBuyLivesView>();
        game.Driver.RunSeconds(0.3f);

        // A double tap costs only one life.
        Player.AddCurrency(3, ItemType.Life, ChangeReason.GM);
        game.Driver.Tap(button);
        game.Driver.Tap(button);
        Assert.Equal(2, Player.Lives);
        // Objects can be picked once the level has really begun, and by then the hall must be
        // closed.
        Assert.True(game.Driver.RunUntil(() => RunningLevel.Instance.CanPickObjects, timeout: 6));
        Assert.False(UIManager.Instance.IsOpen<UIHallView>());

        RunningLevel.Instance.LeaveForHall();
        game.Driver.RunSeconds(1);
        game.Driver.Tap(button);
        // Of the three lives, the double tap took one and this tap takes another. Leaving the
        // level neither returns a life nor leaves the button blocked.
        Assert.Equal(1, Player.Lives);
    }

    [Fact]
    public void ChestEveryTenLevelsPaysItsTableRowOnce()
    {
        // Level 25 lies past two chests, at 10 and 20, which are claimed one after the other.
        Player.SetLevel(25);
        game.Driver.RunFrames(2);
        var chest = Hall.Descendants<LevelChest>().Single();
        var levels = ReachedLevel.Instance;
        var table = LevelTables.Instance;
        foreach (int reached in new[] { 10, 20 })
        {
            long coins = Player.Coin;
            Assert.True(game.Driver.RunUntil(() => Shows("Claim!"), timeout: 2));
            game.Driver.Tap(chest);
            var rewards = table.FindChest(reached)!.PropsClass;
            // The coins are compared before the chest is opened on screen, so the tap itself has
            // to pay them. Rewards other than coins count as 0 in the sum.
            Assert.Equal(rewards.Sum(static reward => reward.ItemId == ItemId.Coin ? reward.Amount : 0), Player.Coin - coins);
            game.Driver.OpenChest();
        }
        // Five levels have been reached since the chest at 20. A tap now pays nothing and only
        // shows the tooltip.
        Assert.True(game.Driver.RunUntil(() => Shows("5/10"), timeout: 2));
        long before = Player.Coin;
        game.Driver.Tap(chest);
        Assert.Equal(before, Player.Coin);
        Assert.True(UIManager.Instance.IsOpen<RewardTooltip>());
        Host.Current.Input.PressKey(Key.Escape);
        game.Driver.RunSeconds(0.5f);
        Assert.False(UIManager.Instance.IsOpen<RewardTooltip>());

        // Beyond the end of the table, its last row is used.
        levels.Data.NextChestNumber = 90;
        levels.Data.NextChestLevel = 900;
        Assert.Equal(table.LastChest!.PropsClass, levels.ChestRewards);
    }

    [Fact]
    public void WinStreakIsLostWhenALevelIsNotWon()
    {
        var tasks = DailyEventModel.Instance;
        // Levels 3 to 8 make six wins.
        for (int level = 3; level < 9; level++) Win(level);
        Assert.Equal(6, tasks.Data.curWinStreak);
        Visit();
        Assert.True(game.Driver.RunUntil(() => Shows("6"), timeout: 4));

        // Starting a level already sets the streak to 0, and only winning it restores the old
        // count plus one. An attempt that ends in any other way therefore needs no call of its
        // own.
        tasks.LevelStarted();
        Assert.Equal(0, tasks.Data.curWinStreak);
        Visit();
        // Waits as long as the earlier check was allowed to take, so a late label would still be
        // noticed.
        game.Driver.RunSeconds(4);
        Assert.False(Shows("6"));
        // After a lost attempt, the streak starts again from one.
        Win(9);
        Win(10);
        Assert.Equal(2, tasks.Data.curWinStreak);
        // The task keeps the best streak, so the shorter one of 2 doesn't lower it.
        Assert.Equal(6, tasks.Data.ProCollectInfor[TaskTypeEnum.WinStreak]);

        void Win(int level)
        {
            Player.SetLevel(level);
            tasks.LevelStarted();
            Assert.Empty(tasks.LevelWon());
        }

        void Visit()
        {
            UIHallView.OnClose();
            UIHallView.OnShow();
        }
    }
}
