/*
 * Checks the player's account in a running game: lives, coins, stars, timed gifts, level progress
 * and daily history. Each test starts a TestGame on the clock in "now" and acts through singletons
 * such as UserModel.Instance. The games of one test share one PreferenceStore, so what a later
 * game finds is what the earlier one saved. The usual order is to start, act, dispose, move the
 * clock, start again and compare.
 */
namespace Tumbletray.Game.Tests;

public class UserTests
{
    const int Minute = 60, Hour = 3600;

    /// <summary>
    /// xUnit creates a new instance of this class for each test case, so no case sees another's
    /// save.
    /// </summary>
    readonly PreferenceStore store = new();
    /// <summary>
    /// Games read this field through a lambda, so a new value also moves the clock of a game that
    /// is already running.
    /// </summary>
    DateTimeOffset now = new(2031, 5, 4, 12, 0, 0, TimeSpan.Zero);

    TestGame Start()
    {
        var game = new TestGame(store, () => now);
        game.StartUp();
        return game;
    }

    /// <summary>Lets time pass and starts the game again.</summary>
    TestGame StartAfter(int seconds)
    {
        // The clock has to move before the start, because the game works out at start-up what
        // happened while it was closed. Negative seconds set it back.
        now = now.AddSeconds(seconds);
        return Start();
    }

    static bool Pay(RewardType type, int count) => UserModel.Instance.TryPay(count, type, ChangeReason.PlayGameCost);

    /// <summary>
    /// A life takes 30 minutes. With five missing, two hours bring back four, and the fifth is
    /// still a full half hour away. After 29 minutes none is back, and one minute remains.
    /// </summary>
    [Theory]
    [InlineData(2, 29 * Minute, 2, 1 * Minute)]
    [InlineData(2, 30 * Minute, 1, 30 * Minute)]
    [InlineData(2, 59 * Minute, 1, 30 * Minute)]
    [InlineData(2, 60 * Minute, 0, 0)]
    [InlineData(5, 5 * Hour, 0, 0)]
    [InlineData(5, 2 * Hour, 1, 30 * Minute)]
    // The clock was set back by ten minutes, or by a day. A life never takes longer than half an hour.
    [InlineData(2, -10 * Minute, 2, 30 * Minute)]
    [InlineData(2, -24 * Hour, 2, 30 * Minute)]
    public void LivesComeBackWhileTheGameIsClosed(int missingBefore, int secondsAway, int missingAfter, int secondsToNextLife)
    {
        // Paying is how these tests lose lives. The first game is disposed before the clock moves,
        // so only the store carries the loss over.
        using (Start()) Assert.True(Pay(ItemType.Life, missingBefore));
        using (StartAfter(secondsAway))
        {
            var user = UserModel.Instance;
            Assert.Equal(missingAfter, user.MaxLives - user.Lives);
            // NextLifeTime is a point in time, not a duration, and 0 when no life is missing. That
            // case must not be subtracted from.
            Assert.Equal(secondsToNextLife, user.NextLifeTime == 0 ? 0 : user.NextLifeTime - GameTime.Seconds);
        }
    }

    [Fact]
    public void LivesComeBackDuringPlayEvenWhenSummerTimeBegins()
    {
        // 00:50 UTC is 01:50 in Berlin, and ten minutes later local time jumps from 02:00 to
        // 03:00. A countdown in local time would gain an hour there and return both lives far too
        // early.
        var zone = TimeZoneInfo.FindSystemTimeZoneById("Europe/Berlin");
        now = new(2031, 3, 30, 0, 50, 0, TimeSpan.Zero);    // ten minutes before the clocks are put forward
        using var game = new TestGame(store, () => now, zone);
        game.StartUp();
        Pay(ItemType.Life, 2);
        // The first check reads the last entry, so LivesChanged has to arrive within the first
        // pass, even though the number is still 2.
        List<int> missing = [];
        EventGlobal.AddEvent(EventEnum.LivesChanged, _ => missing.Add(UserModel.Instance.MaxLives - UserModel.Instance.Lives));
        for (int minute = 1; minute <= 61; minute++)
        {
            now = now.AddMinutes(1);
            // The game looks at countdowns once a second, so it needs a little more than a second
            // of frames to notice the new minute.
            game.Driver.RunSeconds(1.1f);
            int expected = minute switch { < 30 => 2, < 60 => 1, _ => 0 };
            Assert.Equal(expected, missing[^1]);
        }
    }

    [Fact]
    public void UnlimitedLivesAddUpAndEnd()
    {
        using (Start())
        {
            var user = UserModel.Instance;
            // With a single life left, HasFullLives can only be true because of the unlimited
            // time. A payment of three lives then has to succeed without touching that one.
            Pay(ItemType.Life, user.Lives - 1);
            user.Grant(ItemId.UnlimitedLives, Hour, ChangeReason.SignIn);
            user.Grant(ItemId.UnlimitedLives, Hour, ChangeReason.SignIn);
            Assert.True(user.HasFullLives());
            Assert.True(Pay(ItemType.Life, 3));
            Assert.Equal(1, user.Lives);
            Assert.False(GameController.Instance.HasLevelCostLife);
        }
        // Two grants of an hour make two, so one second before the end they still count.
        using (StartAfter(2 * Hour - 1)) Assert.True(UserModel.Instance.HasUnlimitedLives);
        // A new hour counts in full, even if the game hasn't noticed the end of the old ones.
        now = now.AddSeconds(1);
        using (var game = Start())
        {
            Pay(ItemType.Life, 1);
            Assert.True(GameController.Instance.HasLevelCostLife);
            now = now.AddDays(1);
            game.Driver.RunFrames(1);
            UserModel.Instance.Grant(ItemId.UnlimitedLives, Hour, ChangeReason.SignIn);
        }
        // The hour runs from the moment of the grant. Added to the old end, which was a day
        // earlier, it would be over by now.
        using (StartAfter(Hour - 1)) Assert.True(UserModel.Instance.HasUnlimitedLives);
        using (StartAfter(1)) Assert.False(UserModel.Instance.HasUnlimitedLives);
    }

    /// <summary>Otherwise a few short gifts would add up to days without ads.</summary>
    [Fact]
    public void TimesWithoutAdsDoNotAddUp()
    {
        using (Start())
        {
            var user = UserModel.Instance;
            // The longest gift decides: 30, 60 and 30 minutes give one hour, not two. The last,
            // shorter gift must not cut the hour down either.
            foreach (int seconds in (int[])[Hour / 2, Hour, Hour / 2]) user.AddFreeAdTime(seconds);
            Assert.True(user.IsFreeAd());
        }
        using (StartAfter(Hour - 1)) Assert.True(UserModel.Instance.IsFreeAd());
        using (StartAfter(1)) Assert.False(UserModel.Instance.IsFreeAd());
    }

    /// <summary>
    /// The amounts are read through lambdas, so that they come from the models of the restarted
    /// game. They include what a new player owns: 250 coins on top of 1000 make 1250. One life is
    /// lost and two are granted, which leaves none missing and no surplus. Times match to the
    /// second because the clock stands still between both games.
    /// </summary>
    [Fact]
    public void EveryKindOfRewardIsSavedWhenItIsEarned()
    {
        (int Item, int Count, Func<long> GetAmount, long Expected)[] rewards =
        [
            (ItemId.Coin, 250, () => UserModel.Instance.Coin, 1250),
            (ItemId.Life, 2, () => UserModel.Instance.MaxLives - UserModel.Instance.Lives, 0),
            (ItemId.Star, 7, () => UserModel.Instance.Star, 7),
            (ItemId.UnlimitedLives, 600, () => UserModel.Instance.UnlimitedLivesEnd - GameTime.Seconds, 600),
            (ItemId.DoubleCrowns, 900, () => BoosterModel.Instance.DoubleCrownsSecondsLeft(), 900),
            (ItemId.Magnet, 2, () => BoosterModel.Instance.CountOf(Booster.Magnet), 5),
            (1018, 1, () => BoosterModel.Instance.CountOf(BoosterType.LevelItemType_FlashSmler), 1),
            (ItemId.SilverTicket, 4, () => DiveModel.Instance.Data.SilverTickets, 4),
            (ItemId.Bait, 12, () => FishModel.Instance.Data.Bait, 12),
            (1027, 1, () => UserModel.Instance.Frame, 2),
            (ItemId.UnlimitedLightning, 1200, () => BoosterModel.Instance.UnlimitedSecondsLeft(Booster.Lightning), 1200),
        ];
        using (var game = Start())
        {
            Pay(ItemType.Life, 1);
            UserModel.Instance.Grant(rewards.Select(reward => new ItemAmount(reward.Item, reward.Count)), ChangeReason.SignIn, false);
            Assert.Empty(game.LoggedProblems);
            // No model takes item 77, so the grant has to be logged as a problem instead of
            // passing unnoticed.
            UserModel.Instance.Grant(77, 1, ChangeReason.SignIn);
            Assert.Single(game.LoggedProblems);
            game.Driver.RunFrames(1);
            // The frame has saved everything, so even a killed game would lose nothing.
            Assert.False(store.HasChanges);
        }
        using (Start()) Assert.Equal(rewards.Select(reward => reward.Expected), rewards.Select(reward => reward.GetAmount()));
    }

    [Fact]
    public void PlayersCannotSpendMoreThanTheyHave()
    {
        using var game = Start();
        var user = UserModel.Instance;
        // A new player has 1000 coins, so this is one too many. Being short of something is
        // normal: it changes no amount and logs nothing.
        Assert.False(Pay(ItemType.Coin, 1001));
        Assert.False(Pay(ItemType.Life, user.Lives + 1));
        Assert.False(Pay(ItemType.Star, 1));
        Assert.Equal(1000, user.Coin);
        Assert.Equal(5, user.Lives);
        Assert.Equal(0, user.Star);
        Assert.True(Pay(ItemType.Coin, 1000));
        Assert.Equal(0, user.Coin);
        Assert.Empty(game.LoggedProblems);
        // A negative amount is a caller's mistake. Paying and adding both refuse it, and each logs
        // a problem.
        Assert.False(Pay(ItemType.Coin, -1));
        Assert.Equal(0, user.AddCurrency(-1, ItemType.Coin, ChangeReason.SignIn));
        Assert.Equal(2, game.LoggedProblems.Count);
    }

    [Fact]
    public void WonLevelLoadsTheNextBoard()
    {
        using (var game = Start())
        {
            int calls = 0;
            UserModel.Instance.SetLevel(500, () => calls++);
            ReachedLevel.Instance.Data.Attempts = 3;
            UserModel.Instance.WinLevel();
            Assert.Empty(ReachedLevel.Instance.Targets);    // level 501 lies in another file
            // The next board is loaded over several frames, so it is missing until the driver has
            // run.
            Assert.True(game.Driver.RunUntil(() => ReachedLevel.Instance.Targets.Count > 0));
            Assert.Equal(0, ReachedLevel.Instance.Data.Attempts);
            // The callback belongs to SetLevel alone. Loading the board after the win must not
            // call it again.
            Assert.Equal(1, calls);
            UserModel.Instance.OnLastLevel(() => calls++);
            Assert.True(game.Driver.RunUntil(() => calls == 2));
        }
        using (Start())
        {
            // The win led to level 501 and OnLastLevel back to 500, and that is what was saved.
            Assert.Equal(500, UserModel.Instance.CurLevel);
            // No frame has run in this game, so StartUp itself has to load the board.
            Assert.NotEmpty(ReachedLevel.Instance.Fillers);
        }
    }

    [Fact]
    public void NewDayStartsWithTheFirstStartOnThatDate()
    {
        using (Start())
        {
            var history = PlayerHistory.Instance;
            history.HasWonToday = true;
            history.ShowADCount = 5;
            // The first question about a key answers false and leaves a mark, which is why the
            // same question answers true in the third game.
            Assert.False(history.TryFindCommodelDataByKey("seen"));
            // Text that isn't a number has to be read as 0 and must not stop the next start.
            history.Data["TotalOnlineTime"] = "much";
            CoinLadderModel.Instance.Data.watchnum = 3;
            CoinLadderModel.Instance.SaveData();
        }
        using (StartAfter(Hour))
        {
            var history = PlayerHistory.Instance;
            Assert.Equal(1, history.DaysPlayed);
            Assert.Equal(2, history.GameStartsToday);
            Assert.True(history.HasWonToday);
            Assert.Equal(0, history.TotalOnlineTime);
            Assert.Equal(3, CoinLadderModel.Instance.Data.watchnum);
        }
        // The games start at 12:00, at 13:00 and at 13:00 on the next day. Only the third meets a
        // new date, so it counts a second day and begins again with one start. Daily values go
        // back to their beginning, while ShowADCount keeps its 5.
        using (StartAfter(24 * Hour))
        {
            var history = PlayerHistory.Instance;
            Assert.Equal(2, history.DaysPlayed);
            Assert.Equal(1, history.GameStartsToday);
            Assert.False(history.HasWonToday);
            Assert.Equal(0, CoinLadderModel.Instance.Data.watchnum);
            Assert.Equal(5, history.ShowADCount);
            Assert.True(history.TryFindCommodelDataByKey("seen"));
        }
    }

    [Fact]
    public void TotalPlayTimeIncludesHoursBeforeMidnight()
    {
        using (Start())
        {
            // The two hours have to be in the total before the date changes. The hour after it
            // then makes three, and the upper limit leaves room for time counted while the test
            // runs.
            GameController.Instance.onlinetime = 2 * Hour;
            GameTime.Move(TimeSpan.FromDays(1));
            PlayerHistory.Instance.RefreshDay();
            GameController.Instance.onlinetime += Hour;
        }
        using (Start()) Assert.InRange(PlayerHistory.Instance.TotalOnlineTime, 3 * Hour, 3 * Hour + Minute);
    }

    /// <summary>An item that no model stores would be lost when it is won.</summary>
    [Fact]
    public void EveryItemIsStoredByAModel()
    {
        using var game = Start();
        // Unlocked first, because the pass takes its keys only while it runs.
        PassModel.Instance.Data.IsUnLock = true;
        // Grant logs an item that no model takes, so an empty log means that all were stored. An
        // item with a higher number needs a wider range here.
        for (int item = 1000; item <= 1027; item++) UserModel.Instance.Grant(item, 1, ChangeReason.GM);
        Assert.Empty(game.LoggedProblems);
        Assert.True(UserModel.Instance.IsFreeAd());
    }

    [Fact]
    public void StarsGivePassKeysOnlyWhileThePassRuns()
    {
        using var game = Start();
        void WinStars(int stars) => UserModel.Instance.AddCurrency(stars, ItemType.Star, ChangeReason.PassLevel);
        WinStars(3);
        PassModel.Instance.Data.IsUnLock = true;
        // These three stars came before the pass and must not count. One star more than the pass
        // asks for leaves exactly one key; otherwise the result would be off by three.
        WinStars(PassController.Instance.GetCurLevelPassKeyNum(2) + 1);
        Assert.Equal(3, PassModel.Instance.Data.Level);
        Assert.Equal(1, PassModel.Instance.Data.Keys);
    }
}
