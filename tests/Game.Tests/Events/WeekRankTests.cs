namespace Tumbletray.Game.Tests;

public class WeekRankTests
{
    static WeekRankModel WeekRank => WeekRankModel.Instance;

    static void OnlyThis() => TestGame.SetSchedule(ScheduleNode.ps_weeklyRanking, "2031-05-05 08:00", every: "10d", lasts: "7d");

    static void Visit() => TestGame.VisitHall(WeekRank);

    /// <summary>Wins a level and returns the points that it brings.</summary>
    static int Win()
    {
        ((ILevelObserver)WeekRank).LevelStarted();
        long scoreBefore = WeekRank.Data.Score;
        _ = ((ILevelObserver)WeekRank).LevelWon().Count();
        return (int)(WeekRank.Data.Score - scoreBefore);
    }

    /// <summary>Enters a room with 99 rivals who have from 1 to 99 points.</summary>
    static void JoinRoom()
    {
        WeekRank.Data.RoomId = "room";
        WeekRank.Data.IsFirstOpenView = true;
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
        WeekRank.StartWith(
            [.. Enumerable.Range(1, 99).Select(rank => new RoomPlayer { UserId = $"{rank}", Score = rank < place ? betterScore : worseScore })]);
    }

    [Fact]
    public void WeeklyCupCountsWinStreaksAndPromotesTheWinnerOnce()
    {
        using var online = new OnlineGame(TestGame.Monday);
        OnlyThis();
        online.Driver.OpenQuietHall(level: 40);
        Visit();
        Assert.True(WeekRank.IsShownInHall());
        Assert.Equal(0, WeekRank.Place);

        int[] streakPoints = [.. Enumerable.Range(0, 6).Select(static _ => Win())];
        Assert.Equal([1, 2, 4, 6, 10, 10], streakPoints);
        ((ILevelObserver)WeekRank).LevelStarted();    // and given up
        int pointsAfterLoss = Win();
        Assert.Equal(1, pointsAfterLoss);
        Assert.True(online.Driver.RunUntil(() => WeekRank.HasRivals()));
        Assert.Equal(34u, WeekRank.Data.Score);
        Assert.True(WeekRank.Sort().Count > 50);
        // The page opens by itself once. Its button still leads to the next level.
        Visit();
        online.Driver.RunSeconds(1);
        online.Driver.Tap(UIManager.Instance.GetView<UIWeekRankView>()!.GetBelow<TextButton>().First(static button => button.IsLive));
        online.Driver.FinishTransitions();
        Assert.True(UIManager.Instance.IsOpen<UIBeforeLevel>());
        UIBeforeLevel.OnClose();

        // On the first morning, hardly anybody else has won that much.
        Assert.InRange(WeekRank.Place, 1, 30);
        // The week has ended: later wins don't count, and the result is waiting.
        online.PassTime(TimeSpan.FromDays(7.1));
        int pointsAfterEnd = Win();
        Assert.Equal(0, pointsAfterEnd);
        Assert.True(WeekRank.Result.IsResultDue);
        Assert.Equal(0, ((IHallButton)WeekRank).HallButton.Rank!());    // The last known place isn't the final result.
        WeekRank.Data.Score = 5000;
        long coins = UserModel.Instance.Coin;
        Visit();
        Assert.True(online.Driver.RunUntil(() => UIManager.Instance.IsOpen<UIWeekRankReult>(), timeout: 5));
        Assert.True(online.Driver.RunUntil(() => WeekRank.LastWeek is not null, timeout: 5));
        Assert.Equal(1, WeekRank.LastWeek!.Place);
        Assert.Equal(0, WeekRank.LastWeek.Cup);
        Assert.Equal(1, WeekRank.LastWeek.NextCup);
        Assert.Equal(1, WeekRank.Data.Stage);
        int coinPrize = WeekRank.LastWeek.Prizes.First(static prize => prize.ItemId == Prop.Coins).Amount;
        Assert.Equal(coins + coinPrize, UserModel.Instance.Coin);
        var secondResult = WeekRank.Result.Settle();
        Assert.Null(secondResult);

        online.PassTime(TimeSpan.FromDays(3));
        Visit();
        Assert.Equal(1, WeekRank.Data.Stage);
        Assert.Equal(0u, WeekRank.Data.Score);
        Assert.False(WeekRank.HasRivals());
        Assert.Empty(WeekRank.Sort());
        Assert.Empty(online.Game.LoggedProblems);
    }

    /// <summary>A player who leads on Monday and then stops playing is overtaken during the week.</summary>
    [Fact]
    public void ReturningPlayerIsPaidForTheFinalPlace()
    {
        using var online = new OnlineGame(TestGame.Monday);
        OnlyThis();
        online.Driver.OpenQuietHall(level: 40);
        Visit();
        for (int level = 0; level < 6; level++) Win();
        Assert.True(online.Driver.RunUntil(() => WeekRank.HasRivals()));
        Assert.InRange(WeekRank.Place, 1, 10);
        online.PassTime(TimeSpan.FromDays(9));
        Visit();
        Assert.True(online.Driver.RunUntil(() => WeekRank.LastWeek is not null, timeout: 5));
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
            OnlyThis();
            Visit();
            JoinRoom();
            Win();
        }
        using var updated = new TestGame(store, static () => TestGame.Monday.AddDays(2));
        updated.StartUp();
        TestGame.SetSchedule(ScheduleNode.ps_weeklyRanking, "2031-05-06 08:00", every: "14d", lasts: "7d");
        Visit();
        Assert.True(WeekRank.HasRivals());
        Assert.False(WeekRank.Result.IsResultDue);
        int points = Win();
        Assert.Equal(2, points);
        Assert.Equal(WeekRank.Data.EndTime, GameTime.Seconds + WeekRank.ScheduledSecondsLeft);
        GameTime.Move(TimeSpan.FromDays(5));
        Assert.True(WeekRank.Result.IsResultDue);
        var prizes = WeekRank.Result.Settle();
        Assert.NotEmpty(prizes!);
        Visit();
        Assert.False(WeekRank.IsShownInHall(), "The day that is left of the moved week is no other week.");
        GameTime.Move(TimeSpan.FromDays(8));
        Visit();
        Assert.True(WeekRank.IsShownInHall());
        Assert.Equal(0u, WeekRank.Data.Score);
    }

    [Fact]
    public void OpenCupPageShowsTheResultWhenTheWeekEnds()
    {
        using var online = new OnlineGame(TestGame.Monday);
        OnlyThis();
        online.Driver.OpenQuietHall(level: 40);
        Visit();
        Win();
        Assert.True(online.Driver.RunUntil(() => WeekRank.HasRivals()));
        UIWeekRankView.OnShow();
        online.Driver.FinishTransitions();
        online.PassTime(TimeSpan.FromDays(7));
        Assert.True(online.Driver.RunUntil(() => UIManager.Instance.IsOpen<UIWeekRankReult>() && WeekRank.LastWeek is not null));
        Assert.False(UIManager.Instance.IsOpen<UIWeekRankView>());
    }

    [Theory]
    [InlineData(0, 30, 1)]
    [InlineData(0, 100, 0)]
    [InlineData(1, 25, 2)]
    [InlineData(1, 26, 1)]
    [InlineData(1, 90, 1)]
    [InlineData(1, 91, 0)]
    [InlineData(5, 1, 5)]
    [InlineData(5, 71, 4)]
    public void FinalPlaceDecidesTheNextCup(int cup, int place, int nextCup)
    {
        using var game = new TestGame();
        game.StartUp();
        OnlyThis();
        Visit();
        JoinRoom(cup, place);
        Assert.Equal(place, WeekRank.Place);
        WeekRank.Data.EndTime = GameTime.Seconds - 100_000;    // so long ago that the result doesn't wait for the service any more
        var prizes = WeekRank.Result.Settle();
        Assert.NotNull(prizes);
        Assert.Equal(nextCup, WeekRank.Data.Stage);
        Assert.False(WeekRank.Result.IsResultDue);
    }

    /// <summary>
    /// The goal is visible exactly once: on the dividing line in the list or, while that is scrolled out of view, below the list.
    /// </summary>
    [Theory]
    [InlineData(0, 60, "ID1287", 30)]
    [InlineData(0, 28, "ID1287", 30)]
    [InlineData(3, 95, "ID1308", 80)]
    [InlineData(5, 20, "ID1288", 70)]
    [InlineData(5, 74, "ID1308", 70)]
    public void CupPageShowsThePlayersGoalExactlyOnce(int cup, int place, string textId, int lastPlace)
    {
        using var game = new TestGame();
        game.StartUp();
        OnlyThis();
        Visit();
        JoinRoom(cup, place);
        UIWeekRankView.OnShow();
        game.Driver.FinishTransitions();
        string goal = I18N.Format(textId, lastPlace);
        Assert.Single(UIManager.Instance.GetView<UIWeekRankView>()!.GetBelow<TextI18N>(), text => text is { IsLive: true, Alpha: > 0 } && text.Text == goal);
    }

    [Fact]
    public void CupPageOpensWithThePlayersPlaceInTheMiddle()
    {
        using var game = new TestGame();
        game.StartUp();
        OnlyThis();
        Visit();
        JoinRoom(cup: 0, place: 65);
        UIWeekRankView.OnShow();
        game.Driver.FinishTransitions();
        var list = UIManager.Instance.GetView<UIWeekRankView>()!.GetBelow<RectNode>().First(static node => node.Name == "RankList");
        var middleRow = list.GetBelow<PlayerRow>().Where(static row => row.IsLive).MinBy(row => MathF.Abs(row.WorldPosition.Y - list.WorldPosition.Y));
        Assert.Contains(middleRow!.GetBelow<Label>(), static label => label.Text == "65");
    }

    [Theory]
    [InlineData(1, 40, 1)]    // keeps the cup: one tap claims the prize and leads home
    [InlineData(4, 95, 1)]
    [InlineData(1, 20, 2)]    // rises: one tap claims the prize, another takes it out of the chest
    [InlineData(5, 30, 2)]    // stays at the very top
    public void WeeklyResultClosesAfterOneTapOrTwoWithAChest(int cup, int place, int taps)
    {
        using var game = new TestGame();
        game.StartUp();
        OnlyThis();
        UserModel.Instance.SetLevel(40, () => UIHallView.OnShow());
        Assert.True(game.Driver.RunUntil(static () => TopBar.Instance is not null));
        game.Driver.RunSeconds(1);
        HallHome.Instance!.ClearAsyncQueue();
        Visit();
        JoinRoom(cup, place);
        WeekRank.Data.EndTime = GameTime.Seconds;
        WeekRank.Result.PretendScoresAreFinal();
        long coins = UserModel.Instance.Coin;
        bool isInHall = false;
        UIWeekRankReult.OnShow(() => isInHall = true);
        game.Driver.RunSeconds(3);
        Host.Current.Input.PressKey(Key.Escape);
        // Escape counts as the first tap.
        for (int tap = 1; tap < taps; tap++)
        {
            game.Driver.RunSeconds(4);
            Assert.False(isInHall);
            game.Driver.Tap(Vector2.Zero);
        }
        Assert.True(game.Driver.RunUntil(() => isInHall && !UIManager.Instance.HasOpenView(UILayer.Dialog), timeout: 4));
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
        OnlyThis();
        Visit();
        JoinRoom();
        WeekRank.Data.WinSteekTimes = 4;
        foreach (bool isTapped in (bool[])[false, true])
        {
            int rankBefore = WeekRank.Place;
            UserModel.Instance.SetLevel(40, RunningLevel.StartAttempt);
            var level = RunningLevel.Instance;
            Assert.True(game.Driver.RunUntil(() => level is { isInGame: true, CanPickObjects: true, AcceptsTouches: true }));
            game.Driver.RunSeconds(1);
            level.Win();
            Assert.True(game.Driver.RunUntil(static () => UIManager.Instance.IsOpen<UIPassLevel>(), timeout: 5));
            var nextButton = UIManager.Instance.GetView<UIPassLevel>()!.ContinueButton;
            Assert.True(game.Driver.RunUntil(() => nextButton.IsLive && nextButton.Scale == Vector3.One, timeout: 5));
            game.Driver.RunSeconds(0.3f);
            game.Driver.Tap(nextButton);
            Assert.True(game.Driver.RunUntil(static () => UIManager.Instance.IsOpen<UIPassLvWeekRank>(), timeout: 1));
            Assert.True(WeekRank.Place < rankBefore);
            game.Driver.RunSeconds(0.3f);
            if (isTapped) game.Driver.Tap(Vector2.Zero);
            Assert.True(game.Driver.RunUntil(static () => !UIManager.Instance.IsOpen<UIPassLvWeekRank>(), timeout: isTapped ? 0.1f : 2.7f));
            Assert.True(game.Driver.RunUntil(static () => UIManager.Instance.IsOpen<UIHallView>(), timeout: 2));
        }
        Assert.Empty(game.LoggedProblems);
    }
}
