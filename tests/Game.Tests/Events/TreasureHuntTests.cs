/*
 * Tests a treasure hunt in which won levels bring points and a room of rivals decides the player's
 * place. Some tests join through the real service with JoinOnline, while others fill the room by
 * hand with JoinRoom and need no connection. In both cases the hunt has to be scheduled and the
 * hall visited first. The tests then move the clock past the end and check that the place is
 * settled and paid one time.
 */
namespace Tumbletray.Game.Tests;

public class TreasureHuntTests
{
    /// <summary>
    /// Read again at each use, so that a test which starts a second game gets the current instance.
    /// </summary>
    static TreasureHuntModel Hunt => TreasureHuntModel.Instance;

    /// <summary>
    /// A hunt runs for 3 days and the next begins 14 days after the start of the last, which leaves
    /// a gap of 11 days.
    /// </summary>
    static void ScheduleHunt() => TestGame.SetSchedule(ScheduleNode.ps_treasureHunt, "2031-05-05 08:00", every: "14d", lasts: "3d");

    static void Visit() => TestGame.VisitHall(Hunt);

    /// <summary>Wins a level and returns the points that it brings.</summary>
    static int Win()
    {
        // Shells is a running total, so the points of one win are the difference. It is 0 if the
        // win didn't count.
        int scoreBefore = Hunt.Data.Shells;
        Hunt.WinLevel();
        return Hunt.Data.Shells - scoreBefore;
    }

    /// <summary>Starts a hunt against the real service and wins the level after which the player enters a room.</summary>
    static OnlineGame JoinOnline()
    {
        var online = new OnlineGame(TestGame.Monday);
        ScheduleHunt();
        online.Driver.OpenQuietHall(level: 40);
        Visit();
        // The win has to come between the two visits: the first visit shows the hunt, and the
        // second one applies for a room once a level is won.
        Hunt.WinLevel();
        Visit();
        // The reply takes time, so the driver runs the game until the application has succeeded,
        // for 8 seconds at most.
        Assert.True(online.Driver.RunUntil(() => Hunt.IsApplySuc(), timeout: 8));
        return online;
    }

    /// <summary>Enters a room with two rivals, of whom one has 90 points and the other none.</summary>
    static void JoinRoom()
    {
        // The end and the room are set before StartWith, which then supplies just the rivals. This
        // replaces the reply of the service.
        Hunt.Data.HuntEnd = GameTime.Seconds + 3600;
        Hunt.Data.RoomId = "room";
        Hunt.StartWith([new() { UserId = "ann", Score = 90 }, new() { UserId = "ben" }]);
    }

    [Fact]
    public void PlayerJoinsAfterAWonLevelWithAPointAndUnlimitedLives()
    {
        using var online = JoinOnline();
        Assert.Equal(1, Hunt.Data.Shells);
        Assert.Equal(1, Hunt.Data.AddSolt);
        Assert.True(UserModel.Instance.HasUnlimitedLives);
        online.Driver.FinishTransitions();
        UIManager.Instance.GetView<UITreasureApplyView>()!.OnCloseClick();
        online.Driver.Press<UITreasureRankView>(static page => page.MainButton());
        Assert.Equal(46, Hunt.Standings.Count);
        online.Driver.WaitFor<UIBeforeLevel>(timeout: 1);
        Assert.Empty(online.Game.LoggedProblems);
    }

    [Fact]
    public void LongerWinStreaksBringMorePointsUntilTheHuntEnds()
    {
        using var game = new TestGame();
        game.StartUp();
        ScheduleHunt();
        Visit();
        Assert.True(Hunt.IsShownInHall());
        Assert.Equal(0, Hunt.Place);
        // The hunt is already visible in the hall, but without a room a win adds no points.
        int pointsBeforeJoining = Win();
        Assert.Equal(0, pointsBeforeJoining);
        JoinRoom();
        // The first win brings 2 although a win after a loss brings 1, which fits a streak that
        // the win before joining had begun. From the fourth win here the points stay at 10.
        int[] streakPoints = [.. Enumerable.Range(0, 5).Select(static _ => Win())];
        Assert.Equal([2, 4, 6, 10, 10], streakPoints);
        ((ILevelObserver)Hunt).LevelStarted();    // and given up
        // A level that was started but not won breaks the streak, so this win brings 1 point
        // instead of 10.
        int pointsAfterLoss = Win();
        Assert.Equal(1, pointsAfterLoss);
        GameTime.Move(TimeSpan.FromDays(3));
        int pointsAfterEnd = Win();
        Assert.Equal(0, pointsAfterEnd);
    }

    [Fact]
    public void FirstPlaceIsPaidOnceAndTheNextHuntStartsClean()
    {
        using var online = JoinOnline();
        Hunt.WinLevel(levels: 5);
        // The rivals come from the service, so the test accepts a range instead of one exact
        // place.
        Assert.InRange(Hunt.Place, 1, 10);
        online.PassTime(TimeSpan.FromDays(3));
        Assert.True(Hunt.Result.IsResultDue);
        Assert.Equal(0, ((IHallButton)Hunt).HallButton.Rank!());    // The last known place isn't the final result.
        // The score is raised after the end but before the visit that fetches the result, so the
        // final place becomes 1 whatever the last known place was.
        Hunt.SetScore(5000);
        long coins = UserModel.Instance.Coin;
        UIManager.Instance.CloseAll(UILayer.Dialog);
        Visit();
        Assert.True(online.Driver.RunUntil(() => Hunt.LastHunt is not null, timeout: 8));
        Assert.Equal(1, Hunt.LastHunt!.Place);
        Assert.Equal(coins + 3000, UserModel.Instance.Coin);
        Assert.False(Hunt.IsShownInHall());
        // The visit has already settled the hunt, so a second attempt returns null and pays
        // nothing.
        var secondResult = Hunt.Result.Settle();
        Assert.Null(secondResult);
        // One tap claims the prize, and another one takes it out of its chest.
        online.Driver.Press<UITreasureRankView>(static page => page.MainButton());
        online.Driver.TakeRewards();

        // Together with the 3 days above this makes 14, the interval of the schedule, so the next
        // hunt has begun.
        online.PassTime(TimeSpan.FromDays(11));
        Visit();
        Assert.Equal(0, Hunt.Data.Shells);
        Assert.Empty(Hunt.Standings);
        Assert.True(Hunt.IsCanJoinRoom());
        Assert.Empty(online.Game.LoggedProblems);
    }

    /// <summary>The rows of the rivals aren't saved, only the player's score and last known place.</summary>
    [Fact]
    public void LastKnownPlaceIsPaidDaysLaterIfTheServiceIsUnavailable()
    {
        // Both games share this store. It carries the score and the last known place over the
        // restart.
        var store = new PreferenceStore();
        var now = TestGame.Monday;
        using (var game = new TestGame(store, () => now))
        {
            game.StartUp();
            ScheduleHunt();
            Visit();
            JoinRoom();
            Win();
            // One win lifts the player above ben, who has 0 points, but not above ann with 90.
            Assert.Equal(2, Hunt.Place);
        }
        now += TimeSpan.FromDays(3);
        using (var game = new TestGame(store, () => now))
        {
            game.StartUp();
            ScheduleHunt();
            game.Driver.OpenQuietHall(level: 40);
            Visit();
            // JoinRoom isn't called in this game, so the result has to come from the saved place,
            // after a wait of up to 7 seconds.
            Assert.True(game.Driver.RunUntil(() => Hunt.LastHunt is not null, timeout: 7));
            Assert.Equal(2, Hunt.LastHunt!.Place);
        }
    }

    /// <summary>
    /// A player who has the event's page open when the hunt ends sees the final place and gets the chest. No further visit is needed.
    /// </summary>
    [Fact]
    public void OpenHuntPageShowsTheResultWhenTheHuntEnds()
    {
        using var game = new TestGame();
        game.StartUp();
        ScheduleHunt();
        Visit();
        JoinRoom();
        UITreasureRankView.OnShow();
        game.Driver.FinishTransitions();
        Assert.Null(Hunt.LastHunt);
        GameTime.Move(TimeSpan.FromDays(3));
        // Moving the clock alone doesn't tell the page. The time events are sent by hand so that
        // it learns of the end.
        TimeUpdateMgr.SendTimeEvents();
        Assert.True(game.Driver.RunUntil(() => Hunt.LastHunt is not null, timeout: 7));
        // Read after the hunt was settled. The equal amount further down shows that closing the
        // page and visiting the hall again don't pay a second time.
        long coins = UserModel.Instance.Coin;
        game.Driver.RunSeconds(1);
        Host.Current.Input.PressKey(Key.Escape);
        game.Driver.FinishTransitions();
        Assert.False(UIManager.Instance.IsOpen<UITreasureRankView>());
        Visit();
        game.Driver.RunSeconds(8);
        Assert.Equal(coins, UserModel.Instance.Coin);
        var secondResult = Hunt.Result.Settle();
        Assert.Null(secondResult);
    }

    /// <summary>The rivals aren't saved, so after a restart the page opens before they are known.</summary>
    [Fact]
    public void OpenHuntPageScrollsToThePlayersPlaceWhenTheRivalsArrive()
    {
        using var game = new TestGame();
        game.StartUp();
        ScheduleHunt();
        Visit();
        // JoinRoom would supply the rivals at once. Here they must arrive after the page is open,
        // so the fields are set one by one.
        Hunt.Data.HuntEnd = GameTime.Seconds + 3600;
        Hunt.Data.RoomId = "room";
        Hunt.Data.Shells = 1;
        UITreasureRankView.OnShow();
        game.Driver.FinishTransitions();
        // The rivals score from 999 down to 960. The player has 1 point and so comes after all 40,
        // in place 41.
        Hunt.StartWith([.. Enumerable.Range(1, 40).Select(static number => new RoomPlayer { UserId = $"{number}", Score = 1000 - number })]);
        game.Driver.RunSeconds(1);
        Assert.Equal(41, Hunt.Place);
        // The score of the last rival, 1000 - 40, in the row directly above the player's. Its
        // label is live only if the list has scrolled down.
        const string scoreAboveOwn = "960";
        Assert.Contains(UIManager.Instance.GetView<UITreasureRankView>()!.Descendants<Label>(), static label => label.IsLive && label.Text == scoreAboveOwn);
    }

    [Fact]
    public void TappingTheCupOfTheBestPlayerOpensTheLeaderboards()
    {
        using var game = new TestGame();
        game.StartUp();
        ScheduleHunt();
        Visit();
        JoinRoom();
        UITreasureRankView.OnShow();
        game.Driver.FinishTransitions();
        // Relies on the order of the views: the first live row belongs to the best player, and the
        // last button in it is the cup.
        var best = UIManager.Instance.GetView<UITreasureRankView>()!.Descendants<PlayerRow>().First(static row => row.IsLive);
        game.Driver.Tap(best.Children.OfType<Button>().Last());
        game.Driver.FinishTransitions();
        Assert.True(UIManager.Instance.IsOpen<UIRankView>());
        Assert.Empty(game.LoggedProblems);
    }

    [Fact]
    public void HuntCannotBeJoinedInItsLastTwoHours()
    {
        using var game = new TestGame();
        game.StartUp();
        ScheduleHunt();
        Visit();
        Assert.True(Hunt.IsCanJoinRoom());
        const int lastTwoHours = 2 * 3600;
        // Leaves exactly 7200 seconds. With 259200 left, for example, the clock moves by 252000.
        // The limit itself already counts as too late.
        GameTime.Move(TimeSpan.FromSeconds(Hunt.ScheduledSecondsLeft - lastTwoHours));
        Assert.False(Hunt.IsCanJoinRoom());
        Assert.False(Hunt.IsShownInHall());
    }
}
