/*
 * Tests a weekly ranking from the first won level to the payout, by driving the game with
 * simulated time and input. A test first creates the game, alone or with an online service, then
 * schedules the week and visits the hall, and after that wins levels or fills a room. Time is then
 * moved past the end of the week, or the end is written into the saved data, before the result is
 * settled. The tests share no fields of their own: they read and change the state of the model's
 * current instance, so a game must exist before a helper is called.
 */
namespace Tumbletray.Game.Tests;

public class WeekRankTests
{
    /// <summary>
    /// A property instead of a stored reference, because one test runs two games in a row and has
    /// to reach the model that is current at the time of the call.
    /// </summary>
    static WeekRankModel WeekRank => WeekRankModel.Instance;

    /// <summary>
    /// Seven days of play are followed by a pause of three: with the start as day 0, the result is
    /// due from day 7 and the next week starts on day 10. The time jumps in the tests are chosen to
    /// land in one of these spans.
    /// </summary>
    static void ScheduleWeek() => TestGame.SetSchedule(ScheduleNode.ps_weeklyRanking, "2031-05-05 08:00", every: "10d", lasts: "7d");

    static void Visit() => TestGame.VisitHall(WeekRank);

    /// <summary>Wins a level and returns the points that it brings.</summary>
    static int Win()
    {
        // The score is unsigned. Held as a long, it makes the subtraction signed, so a score that
        // fell would show as a negative number and not as a huge one.
        long scoreBefore = WeekRank.Data.Score;
        WeekRank.WinLevel();
        return (int)(WeekRank.Data.Score - scoreBefore);
    }

    /// <summary>Starts a week against the real service and wins some levels, the first of which finds rivals for the player.</summary>
    static OnlineGame StartOnline(int wins)
    {
        var online = new OnlineGame(TestGame.Monday);
        ScheduleWeek();
        online.Driver.OpenQuietHall(level: 40);
        Visit();
        WeekRank.WinLevel(wins);
        // Rivals arrive some time after the win, so the game has to run on until they are there.
        // Without this wait, a test could read a place before there is a room.
        Assert.True(online.Driver.RunUntil(() => WeekRank.HasRivals()));
        return online;
    }

    /// <summary>Enters a room with 99 rivals who have from 1 to 99 points.</summary>
    static void JoinRoom()
    {
        WeekRank.Data.RoomId = "room";
        WeekRank.Data.IsFirstOpenView = true;
        // One rival per point makes the place follow the score closely: a win that brings 10
        // points passes about ten rivals.
        WeekRank.StartWith([.. Enumerable.Range(1, 99).Select(static number => new RoomPlayer { UserId = $"{number}", Score = number })]);
    }

    /// <summary>Enters a room with 99 rivals, in which the player has the given place.</summary>
    static void JoinRoom(int cup, int place)
    {
        WeekRank.Data.Stage = cup;
        WeekRank.Data.RoomId = "room";
        WeekRank.Data.Score = 50;
        const int betterScore = 60;
        const int worseScore = 40;
        // The player's 50 points lie strictly between the two scores, so no tie can blur the
        // place. For place 71, rivals 1 to 70 get 60 points and the other 29 get 40.
        var rivals = Enumerable.Range(1, 99)
            .Select(number => new RoomPlayer { UserId = $"{number}", Score = number < place ? betterScore : worseScore });
        WeekRank.StartWith([.. rivals]);
    }

    [Fact]
    public void LongerWinStreaksBringMorePointsUntilTheWeekEnds()
    {
        using var game = new TestGame();
        game.StartUp();
        ScheduleWeek();
        Visit();
        Assert.True(WeekRank.IsShownInHall());
        // Zero stands for having no place, as no rivals have been found yet.
        Assert.Equal(0, WeekRank.Place);
        int[] streakPoints = [.. Enumerable.Range(0, 6).Select(static _ => Win())];
        Assert.Equal([1, 2, 4, 6, 10, 10], streakPoints);
        ((ILevelObserver)WeekRank).LevelStarted();    // and given up
        int pointsAfterLoss = Win();
        Assert.Equal(1, pointsAfterLoss);
        // The six wins of the streak bring 1 + 2 + 4 + 6 + 10 + 10 = 33 points, and the win after
        // the loss starts again at 1.
        Assert.Equal(34u, WeekRank.Data.Score);
        GameTime.Move(TimeSpan.FromDays(7));
        int pointsAfterEnd = Win();
        Assert.Equal(0, pointsAfterEnd);
        Assert.Empty(game.LoggedProblems);
    }

    [Fact]
    public void RankingOpensByItselfAndItsButtonLeadsToTheNextLevel()
    {
        using var online = StartOnline(wins: 7);
        Assert.True(WeekRank.Sort().Count > 50);
        // On the first morning, hardly anybody else has won that much.
        Assert.InRange(WeekRank.Place, 1, 30);
        Visit();
        online.Driver.Press<UIWeekRankView>(static page => page.MainButton());
        online.Driver.WaitFor<UIBeforeLevel>(timeout: 1);
        Assert.Empty(online.Game.LoggedProblems);
    }

    [Fact]
    public void WinnerIsPaidOnceAndPlaysForTheNextCup()
    {
        using var online = StartOnline(wins: 1);
        // Just past the seven days of play, but well before the next week starts on day 10.
        online.PassTime(TimeSpan.FromDays(7.1));
        Assert.True(WeekRank.Result.IsResultDue);
        Assert.Equal(0, ((IHallButton)WeekRank).HallButton.Rank!());    // The last known place isn't the final result.
        // Puts the player far ahead of the rivals, so that the final place is certain to be 1. It
        // has to happen before the visit, which settles the result.
        WeekRank.Data.Score = 5000;
        long coins = UserModel.Instance.Coin;
        Visit();
        online.Driver.WaitFor<UIWeekRankReult>(timeout: 5);
        Assert.True(online.Driver.RunUntil(() => WeekRank.LastWeek is not null, timeout: 5));
        Assert.Equal(1, WeekRank.LastWeek!.Place);
        Assert.Equal(0, WeekRank.LastWeek.Cup);
        Assert.Equal(1, WeekRank.LastWeek.NextCup);
        Assert.Equal(1, WeekRank.Data.Stage);
        int coinPrize = WeekRank.LastWeek.Prizes.First(static prize => prize.PropID == ItemId.Coin).PropNum;
        Assert.Equal(coins + coinPrize, UserModel.Instance.Coin);
        var secondResult = WeekRank.Result.Settle();
        Assert.Null(secondResult);

        // The next week starts clean.
        online.PassTime(TimeSpan.FromDays(3));
        // By now 10.1 days have passed, more than the 10 between two starts, so this visit falls
        // into the second week.
        Visit();
        Assert.Equal(1, WeekRank.Data.Stage);
        Assert.Equal(0u, WeekRank.Data.Score);
        Assert.False(WeekRank.HasRivals());
        Assert.Empty(WeekRank.Sort());
        Assert.Empty(online.Game.LoggedProblems);
    }

    /// <summary>A player who leads on Monday and then stops playing is overtaken during the week.</summary>
    [Fact]
    public void EarlyLeadDoesNotCountAtTheEndOfTheWeek()
    {
        using var online = StartOnline(wins: 6);
        Assert.InRange(WeekRank.Place, 1, 10);
        // Day 9 lies in the pause: the rivals have had their whole week, and the next one hasn't
        // replaced the result yet.
        online.PassTime(TimeSpan.FromDays(9));
        Visit();
        Assert.True(online.Driver.RunUntil(() => WeekRank.LastWeek is not null, timeout: 5));
        // In the lowest cup the best 30 move up, so place 31 is the first that leaves the player
        // in cup 0.
        Assert.InRange(WeekRank.LastWeek!.Place, 31, 100);
        Assert.Equal(0, WeekRank.Data.Stage);
    }

    [Fact]
    public void RunningWeekIsFinishedAndPaidWhenAnUpdateMovesItsDates()
    {
        var store = new PreferenceStore();
        using (var game = new TestGame(store))
        {
            game.StartUp();
            ScheduleWeek();
            Visit();
            JoinRoom();
            Win();
        }
        // Opens the same saved data two days later, after the first game has been disposed of.
        using var updated = new TestGame(store, static () => TestGame.Monday.AddDays(2));
        updated.StartUp();
        // By the new dates the week would end on May 13. The running one has to keep its saved end
        // on May 12.
        TestGame.SetSchedule(ScheduleNode.ps_weeklyRanking, "2031-05-06 08:00", every: "14d", lasts: "7d");
        Visit();
        Assert.True(WeekRank.HasRivals());
        Assert.False(WeekRank.Result.IsResultDue);
        int points = Win();
        // The second win of a streak brings 2 points, which shows that the streak has survived the
        // restart.
        Assert.Equal(2, points);
        Assert.Equal(WeekRank.Data.EndTime, GameTime.Seconds + WeekRank.ScheduledSecondsLeft);
        // Two days before the restart and these five make seven, the length of the week as it was
        // joined.
        GameTime.Move(TimeSpan.FromDays(5));
        Assert.True(WeekRank.Result.IsResultDue);
        var prizes = WeekRank.Result.Settle();
        Assert.NotEmpty(prizes!);
        Visit();
        Assert.False(WeekRank.IsShownInHall(), "The rest of the moved week counts as another week.");
        // This leads to May 20, 15 days after the first start and 14 after the moved one, which is
        // when the next week of the new schedule begins.
        GameTime.Move(TimeSpan.FromDays(8));
        Visit();
        Assert.True(WeekRank.IsShownInHall());
        Assert.Equal(0u, WeekRank.Data.Score);
    }

    [Fact]
    public void ResultReplacesTheOpenCupPageWhenTheWeekEnds()
    {
        using var online = StartOnline(wins: 1);
        UIWeekRankView.OnShow();
        online.Driver.FinishTransitions();
        online.PassTime(TimeSpan.FromDays(7));
        // No visit to the hall comes before this: the result has to open while the cup page is
        // showing.
        Assert.True(online.Driver.RunUntil(() => UIManager.Instance.IsOpen<UIWeekRankReult>() && WeekRank.LastWeek is not null));
        Assert.False(UIManager.Instance.IsOpen<UIWeekRankView>());
    }

    /// <summary>The lowest cup can't be lost, and there is no higher one than the last.</summary>
    [Theory]
    // upRank, downRank, place, change
    [InlineData(30, 0, 30, 1)]
    [InlineData(30, 0, 100, 0)]
    [InlineData(30, 0, 101, 0)]    // more racers than a full room has
    [InlineData(25, 10, 25, 1)]
    [InlineData(25, 10, 26, 0)]
    [InlineData(25, 10, 90, 0)]
    [InlineData(25, 10, 91, -1)]
    [InlineData(0, 30, 1, 0)]
    [InlineData(0, 30, 71, -1)]
    [InlineData(25, 10, 0, 0)]    // without a place
    public void FinalPlaceDecidesTheNextCup(int upRank, int downRank, int place, int change)
    {
        // UpRank is the last place that rises, and DownRank counts the places that drop from the
        // end of a room of 100. With 25 and 10, places 1 to 25 rise and 91 to 100 drop. Place 0
        // must not pass as better than 25, nor place 101 as a drop when DownRank is 0.
        WeekRankConfigDB cup = new() { UpRank = upRank, DownRank = downRank };
        Assert.Equal(change, cup.CupChangeAt(place));
    }

    [Fact]
    public void RelegatedPlayerIsPaidAndPlaysForThePreviousCup()
    {
        using var game = new TestGame();
        game.StartUp();
        ScheduleWeek();
        Visit();
        // In cup 5 the best 70 stay, so 71 is the first place that drops.
        JoinRoom(cup: 5, place: 71);
        WeekRank.Data.EndTime = GameTime.Seconds - 100_000;    // so long ago that the result doesn't wait for the service any more
        Assert.NotNull(WeekRank.Result.Settle());
        Assert.Equal(4, WeekRank.Data.Stage);
        Assert.False(WeekRank.Result.IsResultDue);
    }

    /// <summary>
    /// The goal is visible exactly once: on the dividing line in the list or, while that is scrolled out of view, below the list.
    /// </summary>
    [Theory]
    [InlineData(0, 60, UIWeekRankView.BestMoveUp, 30)]
    [InlineData(0, 28, UIWeekRankView.BestMoveUp, 30)]
    [InlineData(3, 95, UIWeekRankView.GetIntoTheBestToStay, 80)]
    [InlineData(5, 20, UIWeekRankView.BestStayAtTheTop, 70)]
    [InlineData(5, 74, UIWeekRankView.GetIntoTheBestToStay, 70)]
    public void CupPageShowsThePlayersGoalExactlyOnce(int cup, int place, string textId, int lastPlace)
    {
        using var game = new TestGame();
        game.StartUp();
        ScheduleWeek();
        Visit();
        JoinRoom(cup, place);
        UIWeekRankView.OnShow();
        game.Driver.FinishTransitions();
        string goal = I18N.Format(textId, lastPlace);
        // Counts only texts that can be seen, since the hidden one of the two may still exist in
        // the tree. Both none and two fail the test.
        Assert.Single(UIManager.Instance.GetView<UIWeekRankView>()!.Descendants<TextI18N>(), text => text is { IsLive: true, Alpha: > 0 } && text.Text == goal);
    }

    [Fact]
    public void CupPageOpensWithThePlayersPlaceInTheMiddle()
    {
        using var game = new TestGame();
        game.StartUp();
        ScheduleWeek();
        Visit();
        JoinRoom(cup: 0, place: 65);
        UIWeekRankView.OnShow();
        game.Driver.FinishTransitions();
        var list = UIManager.Instance.GetView<UIWeekRankView>()!.Descendants<RectNode>().First(static node => node.Name == "RankList");
        // Picks the live row whose height on the screen is nearest to that of the list itself.
        var middleRow = list.Descendants<PlayerRow>().Where(static row => row.IsLive).MinBy(row => MathF.Abs(row.WorldPosition.Y - list.WorldPosition.Y));
        Assert.Contains(middleRow!.Descendants<Label>(), static label => label.Text == "65");
    }

    [Theory]
    [InlineData(1, 40, 1)]    // keeps the cup: one tap claims the prize and leads to the hall
    [InlineData(4, 95, 1)]
    [InlineData(1, 20, 2)]    // rises: one tap claims the prize, another takes it out of the chest
    [InlineData(5, 30, 2)]    // stays at the very top
    public void WeeklyResultClosesAfterOneTapOrTwoWithAChest(int cup, int place, int taps)
    {
        using var game = new TestGame();
        game.StartUp();
        ScheduleWeek();
        game.Driver.OpenQuietHall(level: 40);
        Visit();
        JoinRoom(cup, place);
        WeekRank.Data.EndTime = GameTime.Seconds;
        // Lets the result be settled right at the end of the week, without waiting for final
        // scores from the service.
        WeekRank.Result.PretendScoresAreFinal();
        long coins = UserModel.Instance.Coin;
        bool isDone = false;
        UIWeekRankReult.OnShow(() => isDone = true);
        game.Driver.WaitForButton<UIWeekRankReult>(static page => page.MainButton());
        Host.Current.Input.PressKey(Key.Escape);
        // Escape counts as the first tap.
        if (taps > 1)
        {
            Assert.False(isDone);
            game.Driver.TakeRewards();
        }
        // The callback alone isn't enough: the dialog layer has to be empty too, so that the hall
        // is free again.
        Assert.True(game.Driver.RunUntil(() => isDone && !UIManager.Instance.HasOpenView(UILayer.Dialog), timeout: 4));
        // The counter in the hall includes the prize.
        Assert.True(UserModel.Instance.Coin > coins);
        Assert.True(game.Driver.RunUntil(static () => TopBar.Instance is { } bar && bar.GetCoinOffset() == 0, timeout: 4));
        Assert.Empty(game.LoggedProblems);
    }

    [Fact]
    public void RankingClimbLastsAtMostThreeSecondsAndATapEndsIt()
    {
        using var game = new TestGame();
        game.StartUp();
        ScheduleWeek();
        Visit();
        JoinRoom();
        // With four wins behind the player, the next one is the fifth of the streak and worth 10
        // points, enough for a climb past several rivals.
        WeekRank.Data.WinSteekTimes = 4;
        foreach (bool isTapped in (bool[])[false, true])
        {
            int placeBefore = WeekRank.Place;
            game.Driver.StartLevel(40);
            RunningLevel.Instance.Win();
            game.Driver.Press<UILevelWonView>(static view => view.ContinueButton);
            game.Driver.WaitFor<UIPassLvWeekRank>(timeout: 1);
            Assert.True(WeekRank.Place < placeBefore);
            game.Driver.RunSeconds(0.3f);
            if (isTapped) game.Driver.Tap(Vector2.Zero);
            // The 0.3 seconds that have already run and these 2.7 make the limit of three. After a
            // tap, the view has just 0.1 seconds left to close.
            game.Driver.WaitUntilClosed<UIPassLvWeekRank>(timeout: isTapped ? 0.1f : 2.7f);
            game.Driver.WaitFor<UIHallView>(timeout: 2);
        }
        Assert.Empty(game.LoggedProblems);
    }
}
