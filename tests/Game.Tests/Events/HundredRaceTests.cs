/*
 * Plays the two race events, lava and glacier, in which 100 racers start, some drop out at each
 * step and those who are left share the prize. The `Begin` helpers schedule an event and begin its
 * round. A test then joins, wins or gives up levels directly on the model, and opens the path page
 * itself or lets the hall do it. The model moves ahead of the page: `CurProcess` changes with the
 * win, and the page shows the way there from `LastProcess`. `WaitForStep` therefore has to come
 * before a page can be closed. Most tests end by checking that the game has logged no problems.
 */
namespace Tumbletray.Game.Tests;

public class HundredRaceTests
{
    static LavaAdvModel Lava => LavaAdvModel.Instance;

    static GlacierQuestModel Glacier => GlacierQuestModel.Instance;

    /// <summary>
    /// Schedules the event without beginning a round, so that a test can leave that to the hall. A
    /// round starts every third day and lasts two by default, which leaves one day between rounds.
    /// </summary>
    static void StartWith(TestGame game, ScheduleNode node, string lasts = "2d")
    {
        game.StartUp();
        TestGame.SetSchedule(node, "2031-05-05 08:00", every: "3d", lasts);
        UserModel.Instance.SetLevel(40);
        // The schedule was replaced after the start of the game and is read again here.
        Schedule.Instance.RefreshSchedule();
    }

    /// <summary>Starts the game with a round that the player has been introduced to but hasn't joined yet.</summary>
    static void BeginLavaRound(TestGame game)
    {
        StartWith(game, ScheduleNode.ps_100Race);
        Lava.BeginRound();
    }

    /// <inheritdoc cref="BeginLavaRound"/>
    static void BeginGlacierRound(TestGame game, string lasts = "2d")
    {
        StartWith(game, ScheduleNode.ps_glacierQuest, lasts);
        Glacier.BeginRound();
    }

    /// <summary>Waits until the path page has opened and shown its step.</summary>
    static TPage WaitForStep<TPage>(TestGame game) where TPage : RacePage
    {
        // A page ignores the close button as long as its step is being shown, so callers that want
        // to close it need this wait.
        var page = game.Driver.WaitFor<TPage>();
        Assert.True(game.Driver.RunUntil(() => page.IsStepDone, timeout: 6), "The step never ends.");
        return page;
    }

    /// <summary>
    /// Used alone, this is a level that was left without a result, as when the game is killed. The
    /// race treats it as lost.
    /// </summary>
    static void StartLevel(ILevelObserver race) => race.LevelStarted();

    static void Lose(ILevelObserver race)
    {
        race.LevelStarted();
        race.LevelGivenUp();
    }

    /// <summary>
    /// `Join` returns false when the player can't join, for example twice in a round or during the
    /// break after a loss.
    /// </summary>
    static void Join(IHundredRace race)
    {
        bool hasJoined = race.Join();
        Assert.True(hasJoined);
    }

    /// <param name="first">The percentage of the losers that drop out at the first step. The next parameters are those for later steps.</param>
    /// <param name="dropouts">The number of racers who drop out at each step.</param>
    /// <param name="share">Each winner's share of 10,000 coins.</param>
    [Theory]
    // winners, first, third, fifth, sixth, dropouts, share
    [InlineData(10, 30, 20, 12, 7, new[] { 27, 13, 18, 9, 10, 6, 7 }, 1000)]
    [InlineData(10, 20, 17, 10, 5, new[] { 18, 22, 15, 11, 9, 4, 11 }, 1000)]
    [InlineData(0, 39, 24, 14, 9, new[] { 38, 5, 23, 5, 13, 8, 7 }, 10_000)]
    [InlineData(100, 20, 15, 10, 5, new[] { 0, 0, 0, 0, 0, 0, 0 }, 100)]
    public void PlanSaysHowManyDropOutAtEachOfSevenSteps(int winners, int first, int third, int fifth, int sixth, int[] dropouts, int share)
    {
        // The four percentages apply to all losers and are rounded down. With 10 winners there are
        // 90 losers, so 30, 20, 12 and 7 percent give 27, 18, 10 and 6. The remaining 29 are
        // spread over the second, fourth and last step as 13, 9 and 7.
        var plan = RacePlan.ForSevenSteps(winners, first, third, fifth, sixth);
        Assert.Equal(dropouts, plan);
        // Even a plan for no winners leaves one racer, who takes the whole pot.
        Assert.Equal(Math.Max(winners, 1), RacePlan.RacersLeftAfter(plan, 7));
        Assert.Equal(share, RacePlan.PotShare(10_000, plan));
    }

    /// <summary>
    /// Plays a whole round: the schedule starts it, leaving a level drops the player out, and after a break the player joins again, wins
    /// and is paid. Then the next round starts clean.
    /// </summary>
    [Fact]
    public void LavaRaceCanBeRepeatedAfterALossAndPaysOnce()
    {
        var time = TestGame.Monday;
        var store = new PreferenceStore();
        using (var game = new TestGame(store, () => time))
        {
            // The round isn't begun here, because the hall has to do that and open the invitation
            // by itself.
            StartWith(game, ScheduleNode.ps_100Race);
            UIHallView.OnShow();
            game.Driver.WaitFor<UILavaStartView>();
            Join(Lava);
            bool hasJoinedTwice = Lava.Join();
            Assert.False(hasJoinedTwice);
            Lava.WinLevel();
            Lava.WinLevel();
            Assert.Equal(2, Lava.Data.CurProcess);
            // The page hasn't been shown since the first win, yet the last position has moved
            // along: it stays one step behind the current one.
            Assert.Equal(1, Lava.Data.LastProcess);
            StartLevel(Lava);    // and the game is killed
            game.Driver.RunSeconds(0.1f);
            Assert.Empty(game.LoggedProblems);
        }
        // The clock is shared by the three games, so this time passes while none of them runs.
        time += TimeSpan.FromMinutes(10);
        using (var game = new TestGame(store, () => time))
        {
            StartWith(game, ScheduleNode.ps_100Race);
            bool hasJoinedDuringBreak = Lava.Join();
            Assert.False(hasJoinedDuringBreak);
            Assert.False(Lava.CanJoin);
            Assert.Equal(0, Lava.Data.CurProcess);
            // The break of 30 minutes began with the level that was left, so after 10 minutes
            // about 20 are left, or 1200 seconds.
            Assert.InRange(Lava.WaitSecondsLeft, 1190, 1210);
            // Wins outside a race don't count.
            Lava.WinLevel();
            Assert.Equal(0, Lava.Data.CurProcess);
            time += TimeSpan.FromMinutes(21);
            game.Driver.RunSeconds(1);
            Join(Lava);
            long coins = UserModel.Instance.Coin;
            // The race has seven steps, so the last two wins go beyond its end and must not add
            // anything.
            Lava.WinLevel(levels: 9);
            int share = RacePlan.PotShare(10_000, Lava.Data.SubPlayer);
            // The number of winners varies from race to race. This range stands for 5 to 25 of
            // them.
            Assert.InRange(share, 400, 2000);
            Assert.Equal(coins + share, UserModel.Instance.Coin);
            Assert.False(Lava.CanJoin);
            game.Driver.RunSeconds(0.1f);    // killed before the player has seen the victory
        }
        using (var game = new TestGame(store, () => time))
        {
            StartWith(game, ScheduleNode.ps_100Race);
            // The victory was paid in the previous game. This one still has to show it, without
            // paying again.
            long coins = UserModel.Instance.Coin;
            UIHallView.OnShow();
            WaitForStep<UILavaAdvView>(game).OnCloseClick();
            Assert.Equal(coins, UserModel.Instance.Coin);
            Assert.Equal(0, Lava.Data.CurProcess);
            // The next round begins three days after the last.
            time += TimeSpan.FromDays(3);
            game.Driver.RunSeconds(1);
            game.Driver.OpenHall();
            UIHallView.OnShow();
            game.Driver.WaitFor<UILavaStartView>();
            Assert.True(Lava.CanJoin);
            Assert.Empty(game.LoggedProblems);
        }
    }

    [Fact]
    public void LossDropsThePlayerOutOnceAndOnlyAfterJoining()
    {
        using var game = new TestGame();
        BeginLavaRound(game);
        Lose(Lava);    // before joining, which costs nothing
        Join(Lava);
        Lava.WinLevel(levels: 4);
        StartLevel(Lava);
        // While a level is being played, the progress that would be lost with it is shown as a
        // stake.
        Assert.Equal("4/7", Assert.Single(((IStake)Lava).CurrentStakes()).Amount);
        ((ILevelObserver)Lava).LevelGivenUp();
        var news = Lava.TakeNews();
        // The news are handed over once, so a second page would not show the fall again.
        var laterNews = Lava.TakeNews();
        Assert.Equal(4, news.From);
        Assert.True(news.HasFallen);
        Assert.False(laterNews.HasFallen);
        Assert.False(Lava.CanJoin);
    }

    /// <summary>After a loss, players wait half an hour for the next race. If the event ends earlier, its end is shown instead.</summary>
    /// <param name="minutesAfterTen">The time of the loss. The event ends at eleven.</param>
    [Theory]
    // minutesAfterTen, isBreakShown, shownSeconds
    [InlineData(10, true, 30 * 60)]
    [InlineData(40, false, 20 * 60)]
    public void BreakAfterALossIsNotShownIfTheEventEndsSooner(int minutesAfterTen, bool isBreakShown, int shownSeconds)
    {
        using var game = new TestGame(clock: () => TestGame.Monday + TimeSpan.FromMinutes(minutesAfterTen));
        // The event runs from 08:00 to 11:00. After a loss at 10:10 the break ends at 10:40, so
        // its 30 minutes are shown. After one at 10:40 it would last until 11:10, so the 20
        // minutes to the end of the event are shown.
        BeginGlacierRound(game, lasts: "3h");
        Glacier.MarkTutorialAsSeen();
        Join(Glacier);
        Lose(Glacier);
        Glacier.TakeNews();
        UIGlacierStartView.OnShow();
        game.Driver.FinishTransitions();
        var view = UIManager.Instance.GetView<UIGlacierStartView>()!;
        string sentence = I18N.GetText(isBreakShown ? Glacier.Theme.WaitTextId : TextId.RaceIsOver);
        // Just the live texts are searched, so a sentence that is on the page but hidden doesn't
        // count.
        Assert.Contains(sentence, view.Descendants<TextI18N>().Where(static text => text.IsLive).Select(static text => text.Text));
        Assert.InRange(((IHallButton)Glacier).HallButton.SecondsLeft!(), shownSeconds - 5, shownSeconds);
        Assert.Equal(isBreakShown, ((ISummaryBeforeLevel)Glacier).Summary is not null);
    }

    [Theory]
    [InlineData(false, false)]
    [InlineData(true, false)]
    [InlineData(true, true)]
    public void EndOfARaceIsShownOnlyToPlayersWhoJoined(bool hasJoined, bool hasLost)
    {
        var time = TestGame.Monday;
        using var game = new TestGame(clock: () => time);
        BeginLavaRound(game);
        if (hasJoined) Join(Lava);
        // This player has already been told about the loss, and still sees the end of the event.
        if (hasLost)
        {
            Lose(Lava);
            Lava.TakeNews();
        }
        time += TimeSpan.FromDays(2);
        game.Driver.RunSeconds(1);
        TestGame.VisitHall(Lava);
        Assert.Equal(hasJoined, UIManager.Instance.IsOpen<UIEventEnd>());
        Assert.False(HallEvents.IsTakingPart(Lava.Node));
        Assert.False(Lava.IsRacing);
        Assert.Empty(game.LoggedProblems);
    }

    [Fact]
    public void EndOfARaceIsToldOnceIfThePlayerIsOnItsPage()
    {
        using var game = new TestGame();
        BeginLavaRound(game);
        Lava.MarkTutorialAsSeen();
        Join(Lava);
        game.Driver.OpenHall();
        Lava.ShowPath(offersNextLevel: true);
        var page = WaitForStep<UILavaAdvView>(game);
        // The round ends while its page is open. The hall is then asked for its news, which must
        // leave the end to the page.
        GameTime.Move(TimeSpan.FromDays(2));
        HallHome.Instance!.ShowNews();
        Assert.True(game.Driver.RunUntil(() => page.IsRoundOver));
        page.OnCloseClick();
        game.Driver.RunSeconds(3);
        // The page has told the player already, so the separate message must not follow.
        Assert.False(UIManager.Instance.IsOpen<UIEventEnd>());
        Assert.False(HallEvents.IsTakingPart(Lava.Node));
        Assert.Empty(game.LoggedProblems);
    }

    /// <summary>
    /// The animation of each step plays to its end, however few racers are left. A tap speeds it up, and the page closes once.
    /// </summary>
    [Fact]
    public void PathPageStaysOpenUntilItsStepWasShown()
    {
        using var game = new TestGame();
        BeginLavaRound(game);
        Lava.MarkTutorialAsSeen();
        Join(Lava);
        // From 100 racers this leaves 40, 10, 5, 3, 2, 1 and 1. The last step has no dropouts at
        // all and must still be shown to its end.
        Lava.Data.SubPlayer = [60, 30, 5, 2, 1, 1, 0];
        int timesClosed = 0;
        for (int step = 1; step <= 7; step++)
        {
            Lava.WinLevel();
            Lava.ShowPath(() => timesClosed++);
            var page = UIManager.Instance.GetView<UILavaAdvView>()!;
            game.Driver.RunSeconds(0.5f);
            // In the middle of a step this speeds up the animation, which then has to end within
            // the shorter time below.
            page.OnCloseClick();
            Assert.True(page.IsOpen, "It was closed in the middle of a step.");
            Assert.True(game.Driver.RunUntil(() => page.IsStepDone, timeout: 1.5f));
            page.OnCloseClick();
            // The callback has run once for each page so far; the early click has not called it.
            Assert.Equal(step, timesClosed);
        }
        Assert.Empty(game.LoggedProblems);
    }

    /// <summary>The tutorial covers the page's close button, so Esc has to finish the tutorial first.</summary>
    [Fact]
    public void EscapeFinishesTheTutorialOfAnEventAndThenClosesItsPage()
    {
        using var game = new TestGame();
        BeginLavaRound(game);
        Join(Lava);
        UILavaAdvView.OnShow();
        game.Driver.FinishTransitions();
        var page = UIManager.Instance.GetView<UILavaAdvView>()!;
        Assert.Single(page.Descendants<UIActivityGuideView>(), static tutorial => tutorial.IsLive);
        // One press may finish just one part of the tutorial. The limit of six keeps a tutorial
        // that doesn't end from blocking the test.
        for (int i = 0; i < 6 && page.IsOpen; i++)
        {
            Host.Current.Input.PressKey(Key.Escape);
            game.Driver.FinishTransitions();
        }
        Assert.False(page.IsOpen, "The tutorial never ends.");
        Assert.Empty(game.LoggedProblems);
    }

    [Fact]
    public void ThreeWonGlacierRacesLeadToTheLongOneWithBoats()
    {
        using var game = new TestGame();
        StartWith(game, ScheduleNode.ps_glacierQuest);
        // The first three rounds are short and are won with seven levels each. The fourth is the
        // long one, where the same seven wins only reach the first boat.
        for (int round = 0; round < 4; round++)
        {
            Glacier.BeginRound();
            Assert.Equal(round == 3, Glacier.IsLong);
            Join(Glacier);
            var dropouts = Glacier.Data.SubPlayer;
            Assert.Equal(Glacier.IsLong ? 23 : 7, dropouts.Count);
            // Whatever the length, those who drop out and those who are left at the end add up to
            // 100.
            Assert.Equal(100 - Glacier.RacersLeftAt(Glacier.StepCount), dropouts.Sum());
            Assert.All(dropouts, static count => Assert.True(count >= 0));
            Glacier.WinLevel(levels: 7);
        }
        Assert.Equal(7, Glacier.Data.CurProcess);
        Assert.Equal(6, Glacier.Data.LastProcess);
        Assert.False(Glacier.CanJoin);
        Glacier.MarkTutorialAsSeen();
        Glacier.ShowPath();
        WaitForStep<UIGlacierQuestView>(game).OnCloseClick();
        // Seven more wins lead from the first boat to the second.
        Glacier.WinLevel(levels: 7);
        long coins = UserModel.Instance.Coin;
        var rewards = Glacier.ClaimBoatRewards();
        // The first claim has ended the race, so a second one finds nothing to pay.
        var secondRewards = Glacier.ClaimBoatRewards();
        Assert.Equal(4, rewards.Count);
        Assert.Empty(secondRewards);
        Assert.Equal(coins + 1800, UserModel.Instance.Coin);
        Assert.False(Glacier.CanJoin);
        Assert.Empty(game.LoggedProblems);
    }

    [Fact]
    public void TappingTheSignOfTheNextBoatShowsItsRewards()
    {
        using var game = new TestGame();
        BeginGlacierRound(game);
        // Selects the long path. It is set before joining, so that the race is joined with it.
        Glacier.Data.IsSevenConfig = false;
        Glacier.MarkTutorialAsSeen();
        Join(Glacier);
        // The first boat has left.
        Glacier.Data.CurProcess = 7;
        // Both positions are equal, so there is no step to show and the page offers the next boat
        // at once.
        Glacier.Data.LastProcess = 7;
        Glacier.ShowPath(offersNextLevel: true);
        game.Driver.RunSeconds(1);
        var sign = UIManager.Instance.GetView<UIGlacierQuestView>()!.Descendants<Button>().Single(static button => button.Name == "BoatGuideAward");
        Assert.Equal("14", sign.Descendants<Label>().Single().Text);
        game.Driver.Tap(sign);
        game.Driver.FinishTransitions();
        Assert.Equal(Glacier.BoatRewardsAt(14).Count, UIManager.Instance.GetView<RewardTooltip>()!.Descendants<RewardCell>().Count());
        Assert.Empty(game.LoggedProblems);
    }

    [Fact]
    public void BoatTakesAwayTheRacersWhoLeaveTheRaceWithIt()
    {
        using var game = new TestGame();
        BeginGlacierRound(game);
        Glacier.Data.IsSevenConfig = false;
        Glacier.MarkTutorialAsSeen();
        Join(Glacier);
        // At the second boat, 12 racers are left. 5 of them leave with it.
        Glacier.Data.SubPlayer = [85, .. Enumerable.Repeat(0, 13), 3, 5, .. Enumerable.Repeat(0, 7)];
        // On the long path each boat has an entry of its own after the seven steps that lead to
        // it. The fifteenth entry is the step to the second boat: 100 - 85 - 3 leaves 12. The
        // sixteenth is the boat itself, which takes 5 and leaves 7. This list has one entry for
        // each of those, none above 3.
        Glacier.Data.LastRunRand = [.. Glacier.Data.SubPlayer.Select(static dropouts => Math.Min(dropouts, 3))];
        Glacier.Data.CurProcess = 13;
        Glacier.Data.LastProcess = 13;
        // Moves the player from 13 to 14, where the second boat lies.
        Glacier.WinLevel();
        Glacier.ShowPath();
        WaitForStep<UIGlacierQuestView>(game);
        Assert.Equal(12, CountRacersOnFloe());
        game.Driver.Press<UIGlacierQuestView>(FindContinueButton);
        game.Driver.WaitForButton<UIGlacierQuestView>(FindContinueButton);    // until the boat has left
        Assert.Equal(7, CountRacersOnFloe());
        Page().OnCloseClick();
        // The page is built up again from the saved positions and must not bring back the racers
        // who left with the boat.
        Glacier.ShowPath();
        game.Driver.RunSeconds(1);
        Assert.Equal(7, CountRacersOnFloe());
        Assert.Empty(game.LoggedProblems);

        // Returns null as long as no such button is live, which lets the caller wait for it.
        static Button? FindContinueButton(UIPanel page) =>
            page.Descendants<TextButton>().SingleOrDefault(static button => button.IsLive && button.Text.Text == I18N.GetText(TextId.Continue));

        static UIGlacierQuestView Page() => UIManager.Instance.GetView<UIGlacierQuestView>()!;

        // Those who have left are beyond the right edge, and those who have dropped out are invisible.
        static int CountRacersOnFloe() => Page().Descendants<Leaper>().Count(static racer => racer.Offset.X < 700 && racer.Children.OfType<RectNode>().Last().Alpha > 0);
    }

    [Fact]
    public void PlayerBoardsTheBoatEvenAfterALongWait()
    {
        using var game = new TestGame();
        BeginGlacierRound(game);
        Glacier.Data.IsSevenConfig = false;
        Glacier.MarkTutorialAsSeen();
        Join(Glacier);
        Glacier.WinLevel(levels: 7);
        Glacier.ShowPath();
        // The page is left alone for much longer than its step takes, so its animations have come
        // to rest before the boat is boarded.
        game.Driver.RunSeconds(90);
        var page = UIManager.Instance.GetView<UIGlacierQuestView>()!;
        // The player is the last of the racers on the page.
        var player = page.Descendants<Leaper>().Last();
        var positionOnStone = player.Offset;
        page.SailHome();
        game.Driver.RunSeconds(1);
        Assert.NotEqual(positionOnStone, player.Offset);
        Assert.Empty(game.LoggedProblems);
    }

    /// <summary>
    /// The break after a loss counts from the start of the level. A player who has reached a boat when the round ends gets its share, and
    /// then the next round begins.
    /// </summary>
    [Theory]
    [InlineData(false)]
    [InlineData(true)]
    public void BoatReachedBeforeTheEndStillPaysItsShare(bool isPageOpen)
    {
        var time = TestGame.Monday;
        using var game = new TestGame(clock: () => time);
        BeginGlacierRound(game);
        Glacier.Data.IsSevenConfig = false;
        Glacier.MarkTutorialAsSeen();
        Join(Glacier);
        StartLevel(Glacier);
        Wait(TimeSpan.FromMinutes(10));
        ((ILevelObserver)Glacier).LevelGivenUp();
        // Ten minutes of the half hour have passed during the level, so at most 1200 seconds are
        // left when it is given up.
        Assert.InRange(Glacier.WaitSecondsLeft, 1190, 1200);
        var news = Glacier.TakeNews();
        Assert.True(news.HasFallen);
        // These are exactly the 20 minutes that were left, so joining works again as soon as they
        // are over.
        Wait(TimeSpan.FromMinutes(20));
        Join(Glacier);
        // Reaches the first boat, whose share is still unclaimed when the round ends.
        Glacier.WinLevel(levels: 7);
        if (isPageOpen)
        {
            Glacier.ShowPath();
            WaitForStep<UIGlacierQuestView>(game);
        }
        Wait(TimeSpan.FromDays(2));
        // Read after the round has ended: the share must be paid by closing the page, not by the
        // end itself.
        long coins = UserModel.Instance.Coin;
        if (!isPageOpen) UIHallView.OnShow();
        WaitForStep<UIGlacierQuestView>(game).OnCloseClick();
        var chest = game.Driver.WaitFor<UIRewardBoxView>(timeout: 4);
        Assert.Equal(coins + 600, UserModel.Instance.Coin);
        Assert.False(Glacier.IsRacing);
        chest.Close();
        // Two days and one more make three, the start of the next round.
        Wait(TimeSpan.FromDays(1));
        UIHallView.OnShow();
        game.Driver.WaitFor<UIGlacierStartView>();
        Assert.Equal(0, Glacier.Data.CurProcess);
        Assert.True(Glacier.CanJoin);
        Assert.Empty(game.LoggedProblems);

        // The game notices the new time only while it runs, so each jump is followed by a second.
        void Wait(TimeSpan span)
        {
            time += span;
            game.Driver.RunSeconds(1);
        }
    }

    [Fact]
    public void InvitationToTheNextRaceFollowsTheOldResultAtOnce()
    {
        var time = TestGame.Monday;
        using var game = new TestGame(clock: () => time);
        BeginGlacierRound(game);
        Glacier.MarkTutorialAsSeen();
        Join(Glacier);
        Glacier.WinLevel();
        // Skips the end of the round and the day after it. The next visit finds both an old result
        // to show and a new round to begin.
        time += TimeSpan.FromDays(3);
        game.Driver.RunSeconds(1);
        UIHallView.OnShow();
        WaitForStep<UIGlacierQuestView>(game).OnCloseClick();
        // The invitation has to come in the same visit to the hall, directly after the page is
        // closed.
        game.Driver.WaitFor<UIGlacierStartView>();
        Join(Glacier);
        Assert.Equal(2, Glacier.Data.BeforeWinList.Count);
        Assert.Empty(game.LoggedProblems);
    }

    /// <param name="results">The results of the last rounds, the latest one last. 1 is a win.</param>
    [Theory]
    // wasShort, results, isShort
    [InlineData(true, "1 1 1", false)]
    [InlineData(true, "1 0 1 0 1 1", false)]
    [InlineData(true, "0 1 1", true)]
    [InlineData(true, "1 1", true)]
    [InlineData(false, "0 0 0", true)]
    [InlineData(false, "1 0 0", false)]
    public void LengthOfTheNextGlacierRaceDependsOnTheLastResults(bool wasShort, string results, bool isShort)
    {
        using var game = new TestGame();
        StartWith(game, ScheduleNode.ps_glacierQuest);
        int[] lastResults = [.. results.Split(' ').Select(int.Parse)];
        // The model gets a copy, so `lastResults` keeps its length for the comparison at the end.
        Glacier.Data.BeforeWinList = [.. lastResults];
        // Three wins in a row lead to the long path, and so do four wins in six rounds even though
        // the last three contain a loss. The call also adds an entry for the coming round: "0 1 1"
        // has four afterwards.
        bool isNextShort = Glacier.DecideWhetherPathIsShort(wasShort);
        Assert.Equal(isShort, isNextShort);
        // The results are counted anew when the length changes.
        Assert.Equal(wasShort == isShort ? lastResults.Length + 1 : 1, Glacier.Data.BeforeWinList.Count);
    }

    /// <summary>Rounds follow the player's local dates, not UTC. Only one round is missed here, before the third visit.</summary>
    [Fact]
    public void OnlySkippedGlacierRoundsCountAsMissed()
    {
        var zone = TimeZoneInfo.FindSystemTimeZoneById("Asia/Shanghai");
        // In UTC this is still the evening of 5 May, so a count by UTC dates would start a day too
        // early.
        DateTimeOffset time = new(2031, 5, 6, 7, 0, 0, TimeSpan.FromHours(8));
        using var game = new TestGame(clock: () => time, zone: zone);
        game.StartUp();
        UserModel.Instance.SetLevel(60);
        List<int> countedRounds = [];
        // The visits fall on 6, 8, 12 and 14 May by local date. Between the second and the third a
        // round on 10 May passes without the player.
        foreach (int hoursLater in (int[])[0, 60, 84, 60])
        {
            time += TimeSpan.FromHours(hoursLater);
            game.Driver.RunSeconds(0.1f);
            Schedule.Instance.RefreshSchedule();
            Assert.True(Glacier.ScheduledSecondsLeft > 0, $"The event isn't running at {time}.");
            Glacier.BeginRound();
            countedRounds.Add(Glacier.Data.BeforeWinList.Count);
        }
        // A visit adds one entry for its own round. The third adds two, the other being the missed
        // round.
        Assert.Equal([1, 2, 4, 5], countedRounds);
    }

    /// <summary>
    /// Plays a real level. The path is shown after the win screen, before the hall, and after a loss, before the offer of another attempt.
    /// </summary>
    [Fact]
    public void PathIsShownAfterAWinAndAfterALoss()
    {
        using var game = new TestGame();
        BeginLavaRound(game);
        Lava.MarkTutorialAsSeen();
        Join(Lava);
        game.Driver.StartLevel(12);
        bool isWon = new LevelPlayer(game.Driver).Play();
        Assert.True(isWon);
        game.Driver.Press<UILevelWonView>(static view => view.ContinueButton);
        // The hall must wait for this page, so it is checked after the page has been closed.
        WaitForStep<UILavaAdvView>(game).OnCloseClick();
        Assert.True(game.Driver.RunUntil(() => UIHallView.Instance is { IsLive: true }), "The hall doesn't follow.");

        game.Driver.StartLevel(13);
        RunningLevel.Instance.GiveUp();
        // Giving up asks for the offer of another attempt, but the path with the player's fall
        // comes first and the offer opens after it.
        UIAgainView.ShowAfterGivingUp();
        WaitForStep<UILavaAdvView>(game).OnCloseClick();
        game.Driver.WaitFor<UIAgainView>();
        Assert.Empty(game.LoggedProblems);
    }
}
