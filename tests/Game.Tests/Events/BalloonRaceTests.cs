/*
 * Tests the balloon race, in which each won level lifts the player's balloon and an abandoned one
 * drops it. Start launches a game with the race on the schedule and, if it is given heights,
 * begins a round against rivals made up by the test. StartLevel and Win then play levels without a
 * board, always in the order start, then win. Time passes by changing the local clock that the
 * game reads, after which the game has to run for a while to notice. Only the last test gets its
 * rivals from the real service.
 */
namespace Tumbletray.Game.Tests;

public class BalloonRaceTests
{
    static BalloonFestivalModel Race => BalloonFestivalModel.Instance;

    /// <summary>
    /// The round lasts 2 days and repeats every 14. Three days after its start there is a gap
    /// without a round, and after 14 days the next one is running. The tests rely on both cases.
    /// </summary>
    static void ScheduleRace()
    {
        ScheduleTable.Instance.SetEntries(
        [
            new() { Id = "race", Node = nameof(ScheduleNode.ps_balloonFestival), From = "2031-05-05 08:00", Every = "14d", Lasts = "2d" },
        ]);
        Schedule.Instance.RefreshSchedule();
    }

    /// <summary>
    /// Without heights no race is started, so a second game on the same store shows the race that
    /// was saved. A round has to begin before the rivals can be set.
    /// </summary>
    static void Start(TestGame game, params int[] rivalHeights)
    {
        game.StartUp();
        ScheduleRace();
        if (rivalHeights.Length == 0) return;
        Race.BeginRound();
        // The rivals share one name, so only their ids tell them apart. Heights of 0, 1, 0, 0 put
        // rival1 one level ahead of the player.
        Race.StartWith(
            [.. rivalHeights.Select(static (height, i) => new RoomPlayer { UserId = $"rival{i}", Name = "Same name", Score = height })]);
    }

    /// <summary>
    /// Called without a win after it, this leaves a level unfinished, which puts the balloon's
    /// height at risk.
    /// </summary>
    static void StartLevel() => ((ILevelObserver)Race).LevelStarted();

    /// <summary>
    /// Includes the start of the level. A test that has already started one calls Race.Win
    /// directly.
    /// </summary>
    static void Win()
    {
        StartLevel();
        Race.Win();
    }

    /// <summary>The game simulates the rivals' wins from then on.</summary>
    static void LetRivalsStartInAMinute()
    {
        // The first racer is the player, whose height must come only from the levels played here.
        foreach (var rival in Race.Racers.Skip(1))
        {
            rival.IsActived = true;
            rival.UpdateStartTime = GameTime.Seconds + 60;
        }
    }

    [Fact]
    public void LeavingALevelDropsTheBalloonToTheGround()
    {
        var store = new PreferenceStore();
        using (var game = new TestGame(store))
        {
            Start(game, 0, 0, 0, 0);
            Win();
            Win();
            Assert.Equal(2, Race.Data.Height);
            Assert.Equal(1, Race.GetRank());
            StartLevel();    // and the game is killed
            // Lets the game run briefly so that the start of the level is in the store before the
            // game ends.
            game.Driver.RunMoment();
        }
        using (var game = new TestGame(store))
        {
            // No heights are given, so the race comes from the store. The unfinished level has
            // cost both levels won, and DropLvCount keeps that number.
            Start(game);
            Assert.Equal(0, Race.Data.Height);
            Assert.True(Race.Data.IsDropProcess);
            Assert.Equal(2, Race.Data.DropLvCount);
            // The climb begins again at the ground, and the win ends the drop.
            Win();
            Assert.Equal(1, Race.Data.Height);
            Assert.False(Race.Data.IsDropProcess);
        }
    }

    /// <summary>The last stage repeats.</summary>
    [Theory]
    [InlineData(1, 2)]
    [InlineData(3, 3)]
    public void BalloonRaceWinnerIsPaidOnceAndReachesTheNextStage(int stage, int nextStage)
    {
        using var game = new TestGame();
        Start(game, 0, 1, 0, 0);
        // Set before the prize is read, as the prize is compared for this stage.
        Race.Data.Stage = stage;
        int prize = Race.PrizeCoins;
        long coinsWithPrize = UserModel.Instance.Coin + prize;
        // Two wins more than the race needs: with a PassLv of 5 it would be 7. The extra ones must
        // not pay the prize again.
        for (int i = 0; i < Race.Stage.PassLv + 2; i++) Win();
        Assert.Equal(coinsWithPrize, UserModel.Instance.Coin);

        UIBalloonFestivalView.OnShow();
        game.Driver.WaitFor<UIRewardBoxView>(timeout: 8);
        // The page has taken the result, which moves the player to the next stage and clears the
        // race. Taking it again gives null, so no second prize can come from it.
        Assert.Equal(nextStage, Race.Data.Stage);
        Assert.False(Race.Data.IsStartRace);
        Assert.Empty(Race.Data.BalloonFestivalList);
        bool? laterResult = Race.TakeResult();
        Assert.Null(laterResult);

        // The coins are already granted, but the counter adds them only when the chest closes.
        Assert.Equal(coinsWithPrize, UserModel.Instance.Coin);
        Assert.Equal(prize, RewardFlight.AmountInFlight(ItemType.Coin));
        UIManager.Instance.Hide<UIRewardBoxView>();
        Assert.Equal(coinsWithPrize, UserModel.Instance.Coin);
        Assert.Equal(0, RewardFlight.AmountInFlight(ItemType.Coin));
        Assert.Empty(game.LoggedProblems);
    }

    [Fact]
    public void RivalsAdvanceWhileThePlayerIsAwayAndOnlyOneArrives()
    {
        var now = TestGame.Monday;
        using var game = new TestGame(clock: () => now);
        Start(game, 0, 0, 0, 0);
        LetRivalsStartInAMinute();
        // Still within the two days of the round, so the race can only have ended because a rival
        // arrived.
        now += TimeSpan.FromHours(20);
        game.Driver.WaitForCountdowns();
        ((IHallEvent)Race).QueueStanding(new());
        Assert.True(Race.Data.IsEndAddProcess);
        // The simulation must stop at the first arrival. If it advanced each rival on its own for
        // 20 hours, several could reach the top.
        Assert.Equal(1, Race.Racers.Count(static racer => racer.Height == Race.Stage.PassLv));
        Win();    // too late
        Assert.Equal(0, Race.Data.Height);
        bool? isWon = Race.TakeResult();
        // False is a lost race, unlike null, which means that there is no result to take. The
        // player stays on the same stage, and the loss is recorded as -1.
        Assert.False(isWon);
        Assert.Equal(1, Race.Data.Stage);
        Assert.Equal(-1, Race.Data.WinList[0]);
    }

    /// <summary>The room's answer can come late, when the next level has already begun.</summary>
    [Fact]
    public void BalloonKeepsItsHeightIfARivalWinsDuringALevel()
    {
        using var game = new TestGame();
        Start(game, 0, 0, 0, 0);
        Race.Data.IsResultStatus = false;    // the player isn't meant to win
        Win();
        Win();
        StartLevel();
        // A second call updates the running race: rival3 is one of the four from Start and now has
        // the height that wins.
        Race.StartWith([new() { UserId = "rival3", Name = "Momo", Score = Race.Stage.PassLv }]);
        Assert.True(Race.Data.IsEndAddProcess);
        // The level was started before the rival's win became known. Its end must neither raise
        // the balloon to 3 nor drop it to 0, and a further level changes nothing either.
        Race.Win();
        Assert.Equal(2, Race.Data.Height);
        Win();
        Assert.Equal(2, Race.Data.Height);
    }

    [Fact]
    public void OpenRacePageShowsWhenARivalHasWon()
    {
        var now = TestGame.Monday;
        using var game = new TestGame(clock: () => now);
        Start(game, 0, 0, 0, 0);
        ((IHallEvent)Race).MarkAsIntroduced();
        TutorialModel.Instance.SkipAll();
        game.Driver.OpenQuietHall(level: 40);
        UIBalloonFestivalView.OnShow();
        LetRivalsStartInAMinute();
        game.Driver.WaitFor<UIBalloonFestivalView>();
        // Far more than the minute after which the rivals start. The page is already open and has
        // to notice the end by itself.
        now += TimeSpan.FromHours(1);
        game.Driver.WaitFor<UIEventEnd>(timeout: 8);
        Assert.Empty(game.LoggedProblems);
    }

    /// <summary>This holds for both ways to leave the race's page: its play button and its close button.</summary>
    [Theory]
    [InlineData(false)]
    [InlineData(true)]
    public void RacePageOpenedBeforeALevelLeadsBackToTheLevelPopUp(bool playsOn)
    {
        using var game = new TestGame();
        Start(game, 0, 1, 0, 0);
        UserModel.Instance.SetLevel(40);
        TutorialModel.Instance.SkipAll();
        int timesClosed = 0;
        // The race's page replaces this pop-up for a while. That detour must not count as closing
        // it, or whoever waits for onClosed would go on too early.
        UIManager.Instance.Show<UIBeforeLevel>(onClosed: () => timesClosed++);
        game.Driver.FinishTransitions();
        game.Driver.Tap(UIManager.Instance.GetView<UIBeforeLevel>()!.Descendants<StandingsSummaryCard>().Single());
        game.Driver.WaitFor<UIBalloonFestivalView>();
        Assert.False(UIManager.Instance.IsOpen<UIBeforeLevel>());
        game.Driver.FinishTransitions();
        var page = UIManager.Instance.GetView<UIBalloonFestivalView>()!;
        if (playsOn) game.Driver.Tap(page.Descendants<TextButton>().Single(static button => button.IsLive));
        else page.OnCloseClick();
        game.Driver.WaitFor<UIBeforeLevel>();
        Assert.Equal(0, timesClosed);
        UIManager.Instance.GetView<UIBeforeLevel>()!.OnCloseClick();
        game.Driver.FinishTransitions();
        Assert.False(UIManager.Instance.IsOpen<UIBeforeLevel>());
        // Only the final close reports back, and it does so once.
        Assert.Equal(1, timesClosed);
        Assert.Empty(game.LoggedProblems);
    }

    /// <summary>The page must not offer a level that no longer counts.</summary>
    [Fact]
    public void OpenRacePageShowsThatTheRoundHasEnded()
    {
        var now = TestGame.Monday;
        using var game = new TestGame(clock: () => now);
        Start(game, 0, 0, 0, 0);
        ((IHallEvent)Race).MarkAsIntroduced();
        UIBalloonFestivalView.OnShow();
        game.Driver.FinishTransitions();
        Assert.Equal("Play", ButtonText());
        // The round of two days is over and the next one hasn't begun.
        now += TimeSpan.FromDays(3);
        game.Driver.WaitForCountdowns();
        Assert.Equal("Continue", ButtonText());
        Assert.Contains(UIManager.Instance.GetView<UIBalloonFestivalView>()!.Descendants<TextBubble>(), static sign => sign.IsLive);
        // Closing the page settles the ended race, so the hall no longer shows the event.
        UIManager.Instance.GetView<UIBalloonFestivalView>()!.OnCloseClick();
        game.Driver.FinishTransitions();
        Assert.False(Race.IsShownInHall());
        Assert.False(Race.Data.IsStartRace);
        Assert.Empty(game.LoggedProblems);

        // Single demands exactly one live button, so the test also fails if the page offers both
        // at once.
        static string ButtonText() => UIManager.Instance.GetView<UIBalloonFestivalView>()!
            .Descendants<TextButton>().Single(static button => button.IsLive)
            .Descendants<Label>().First().Text;
    }

    /// <summary>After 14 days the next round is running. A win there must not count for the old race.</summary>
    [Theory]
    [InlineData(3)]
    [InlineData(14)]
    public void RaceResultIsShownOnceOnTheVisitAfterTheNextLevel(int days)
    {
        var now = TestGame.Monday;
        using var game = new TestGame(clock: () => now);
        Start(game, 0, 0, 0, 0);
        IHallEvent hallEvent = Race;
        hallEvent.MarkAsIntroduced();
        Win();
        now += TimeSpan.FromDays(days);
        game.Driver.WaitForCountdowns();
        Schedule.Instance.RefreshSchedule();
        Assert.Equal(ActivityStatus.ActivityResult, Schedule.Instance.CheckActivityStatus(Race.Node, hallEvent.IsTakingPart));
        // This queue is never started, so the result stays unseen and must be kept for the next
        // visit.
        hallEvent.QueueResult(new());    // and the player leaves for a level
        StartLevel();
        // A level played after the end can't cost any height, so it must not be announced as a
        // stake.
        Assert.Empty(((IStake)Race).CurrentStakes());
        // The height stays at 1, and the player keeps taking part until the result has been shown,
        // even if a new round is running.
        Race.Win();
        Assert.True(hallEvent.IsTakingPart);
        Assert.Equal(1, Race.Data.Height);

        bool hasQueueContinued = false;
        AsyncQueue queue = new();
        hallEvent.QueueResult(queue);
        // Added behind the result, so the flag turns true only once the result's step has let the
        // queue go on.
        queue.Add(_ => hasQueueContinued = true);
        queue.Start();
        game.Driver.WaitFor<UIBalloonFestivalView>();
        var page = UIManager.Instance.GetView<UIBalloonFestivalView>()!;
        Assert.Equal("Ended", page.Descendants<CountdownClock>().Single().Descendants<Label>().Single().Text);
        page.OnCloseClick();
        Assert.True(game.Driver.RunUntil(() => hasQueueContinued));
        Assert.False(hallEvent.IsTakingPart);
        Assert.False(Race.Data.IsStartRace);
        Assert.Empty(game.LoggedProblems);
    }

    [Fact]
    public void PlayerWithoutARaceIsInvitedToTheNextRoundAtOnce()
    {
        var now = TestGame.Monday;
        using var game = new TestGame(clock: () => now);
        Start(game);
        IHallEvent hallEvent = Race;
        // Begins a round without starting a race, so there is no result to show when it ends.
        Race.BeginRound();
        now += TimeSpan.FromDays(14);
        game.Driver.WaitForCountdowns();
        TestGame.VisitHall(hallEvent);
        game.Driver.WaitFor<UIBalloonRaceStartView>();
        // The status would be ActivityResult if the old round still had to be settled. The end
        // time in the future shows that the data belongs to the new round.
        Assert.Equal(ActivityStatus.ActivityLive, Schedule.Instance.CheckActivityStatus(Race.Node, hallEvent.IsTakingPart));
        Assert.True(Race.Data.EndTime > GameTime.Seconds);
        Assert.Empty(game.LoggedProblems);
    }

    [Fact]
    public void RacePageWaitsForTheServiceAndCanBeClosed()
    {
        using var game = new TestGame();
        Start(game);
        Race.BeginRound();
        bool isClosed = false;
        // No rivals were set and no service answers here, so the page has to keep waiting without
        // closing itself or logging a problem.
        UIBalloonFestivalView.OnShow(() => isClosed = true);
        const float severalAttempts = 12;
        game.Driver.RunSeconds(severalAttempts);
        Assert.False(isClosed);
        game.Driver.Tap(UIManager.Instance.GetView<UIBalloonFestivalView>()!.CloseBtn);
        // Checked right after the tap: leaving must not wait for an answer from the service.
        Assert.True(isClosed);
        Assert.Empty(game.LoggedProblems);
    }

    /// <summary>Runs against the real service.</summary>
    [Fact]
    public void EachRaceHasItsOwnRoomWithFourRivals()
    {
        using var online = new OnlineGame(TestGame.Monday);
        ScheduleRace();
        Race.BeginRound();
        Assert.True(online.GetAnswer<bool>(Race.Join));
        string? room = Race.Data.RoomId;
        // The player and four rivals, with the player in first place in the list.
        Assert.Equal(5, Race.Racers.Count);
        Assert.True(Race.IsSelf(Race.Racers[0]));
        Win();
        // Joining again must return to the same room with the win kept. The count of five shows
        // that the rivals weren't added a second time.
        Assert.True(online.GetAnswer<bool>(Race.Join));    // the page is opened again
        Assert.Equal(room, Race.Data.RoomId);
        Assert.Equal(1, Race.Racers[0].Height);
        Assert.Equal(5, Race.Racers.Count);
        // Once the race is cleared, the next join has to lead to a different room.
        Race.ClearRace();
        Assert.True(online.GetAnswer<bool>(Race.Join));
        Assert.NotEqual(room, Race.Data.RoomId);
        Assert.Empty(online.Game.LoggedProblems);
    }
}
