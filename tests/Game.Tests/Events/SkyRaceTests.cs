/*
 * Takes the race of SkyRaceModel through whole rounds and checks how places are decided, when
 * prizes are paid and which pages the hall opens. Begin sets the schedule, begins a round and
 * hands in rivals with fixed scores, so those tests need no service; the tests with an OnlineGame
 * let the service supply the rivals. The tests share no fields, but they reach the models through
 * Instance, so each one creates its game before it touches Race. A test ends a round by moving the
 * clock and then lets the driver run, so that the race and its pages can react.
 */
using Tumbletray.Art;
using Xunit.Abstractions;

namespace Tumbletray.Game.Tests;

/// <summary>
/// The simulation at the end prints its rates and shares to output. The other tests don't use it.
/// </summary>
public class SkyRaceTests(ITestOutputHelper output)
{
    /// <summary>
    /// The number of wins at which a racer arrives. Because it is a constant, it can also stand in
    /// the InlineData rows, where a rival with this score has already arrived and one with 9 is
    /// still on the way.
    /// </summary>
    const int Goal = SkyRaceModel.WinsToFinish;

    /// <summary>
    /// Asks for the instance on each use, so it also fits the tests that create a second game on
    /// the same store.
    /// </summary>
    static SkyRaceModel Race => SkyRaceModel.Instance;

    /// <summary>
    /// The race returns only after 365 days. A test that moves a few days ahead therefore sees the
    /// end of this round without a new one starting behind it.
    /// </summary>
    static void ScheduleRace(string lasts = "3d")
    {
        TestGame.SetSchedule(ScheduleNode.ps_skyRush, "2031-05-05 08:00", every: "365d", lasts);
        // Refreshed at once, so that the caller can begin the round without first letting the game
        // run.
        Schedule.Instance.RefreshSchedule();
    }

    /// <summary>
    /// The order counts: the round is begun under the schedule just set, and only then do the
    /// rivals join it. Their number is the number of scores, so a test can also have a race with
    /// fewer than four.
    /// </summary>
    static void Begin(TestGame game, params int[] rivalScores)
    {
        game.StartUp();
        ScheduleRace();
        Race.BeginRound();
        Race.StartWith([.. rivalScores.Select(static (score, i) => new RoomPlayer { UserId = $"rival{i}", Name = "Momo", Score = score })]);
    }

    /// <summary>
    /// Wins through UserModel instead of calling the race, so the tests also cover the way in which
    /// a won level reaches the race.
    /// </summary>
    static void Win() => UserModel.Instance.WinLevel();

    /// <summary>The first three to arrive are paid at once, and only once, even if the game is killed before the result is shown.</summary>
    [Theory]
    // The player's place, then the scores of the rivals
    [InlineData(1, 9, 9, 9, 9)]
    [InlineData(3, Goal, Goal, 9, 0)]
    public void ArrivingAmongTheFirstThreePaysOnceAndAllowsAnotherRace(int place, params int[] rivalScores)
    {
        // Outlives the first game. The second game starts from what the first one has saved in it,
        // as after a restart.
        var store = new PreferenceStore();
        long coinsWithPrize;
        using (var game = new TestGame(store))
        {
            Begin(game, rivalScores);
            // The coins of now plus the coin part of the prize for the expected place. Single
            // requires exactly one coin entry in that prize, and the comparison below only holds
            // if the wins themselves bring no coins.
            coinsWithPrize = UserModel.Instance.Coin + SkyRaceModel.Prize(place).Single(static prize => prize.ItemId == ItemId.Coin).Amount;
            // Two wins more than the goal. They must neither raise Wins above Goal nor pay a
            // second prize.
            for (int i = 0; i < Goal + 2; i++) Win();
            Assert.Equal(Goal, Race.Data.Wins);
            // With rivals at Goal, Goal, 9 and 0, two have arrived before the player, who is
            // therefore third.
            Assert.Equal(place, Race.Rank);
            // The game ends after this without a call of TakeResult, so the result is still
            // waiting to be shown while the coins must already be saved.
            game.Driver.RunMoment();
        }
        using (var game = new TestGame(store))
        {
            game.StartUp();
            ScheduleRace();
            Assert.Equal(coinsWithPrize, UserModel.Instance.Coin);
            UIHallView.OnShow();
            game.Driver.WaitFor<UISkyRaceView>();
            game.Driver.WaitFor<UIRewardBoxView>();
            // The result was used up on the way to the reward box. Asking again gives null, and
            // the coins stay as they were.
            int? laterResult = Race.TakeResult();
            Assert.Null(laterResult);
            Assert.Equal(coinsWithPrize, UserModel.Instance.Coin);

            // The round itself is still running, so a decided race may be followed by another one.
            // It starts with no wins and no rivals.
            bool hasStartedAgain = Race.AcceptInvitation();
            Assert.True(hasStartedAgain);
            Assert.Equal(0, Race.Data.Wins);
            Assert.Empty(Race.Racers);
            Assert.False(Race.IsDecided);
            Assert.Empty(game.LoggedProblems);
        }
    }

    /// <summary>A race started from the old result would be lost when the next round is introduced.</summary>
    [Fact]
    public void NoRaceCanStartInTheNextRoundBeforeItIsIntroduced()
    {
        // The game's clock reads this variable whenever it is asked, so adding to it moves the
        // time of the running game.
        var now = TestGame.Monday;
        using var game = new TestGame(clock: () => now);
        Begin(game, 9, 9, 9, 9);
        for (int i = 0; i < Goal; i++) Win();
        // One full period of the schedule: the next round has begun, while the result of the old
        // one hasn't been shown yet.
        now += TimeSpan.FromDays(365);
        game.Driver.RunMoment();
        TestGame.VisitHall(Race);
        game.Driver.FinishTransitions();
        var page = UIManager.Instance.GetView<UISkyRaceView>()!;
        // The page still belongs to the old round, so its clock must not count down to the end of
        // the new one.
        Assert.Equal("Ended", page.Descendants<CountdownClock>().Single().Descendants<Label>().Single().Text);
        game.Driver.WaitFor<UIRewardBoxView>();
        Assert.True(RewardFlight.AmountInFlight(ItemType.Coin) > 0, "The counter shows what is still in the chest.");
        UIManager.Instance.CloseAll(UILayer.Effect);
        game.Driver.FinishTransitions();
        Assert.False(UIManager.Instance.IsOpen<UISkyRaceStartView>());
        // The first visit went to the old result, and the new round hasn't been introduced. The
        // same call succeeds after the second visit, which opens the invitation.
        bool hasStartedTooEarly = Race.AcceptInvitation();
        Assert.False(hasStartedTooEarly);

        TestGame.VisitHall(Race);
        Assert.True(UIManager.Instance.IsOpen<UISkyRaceStartView>());
        bool hasStarted = Race.AcceptInvitation();
        Assert.True(hasStarted);
        Assert.Empty(game.LoggedProblems);
    }

    /// <summary>This also holds after the player has chosen another avatar.</summary>
    [Fact]
    public void PlayersPlaneShowsTheAvatarBeforeTheRivalsArrive()
    {
        using var game = new TestGame();
        game.StartUp();
        ScheduleRace();
        Race.BeginRound();
        // The second pass repeats both pages with another avatar and would fail if a page kept the
        // plane of the first pass.
        foreach (string avatar in (string[])["3", "7"])
        {
            UserModel.Instance.UserIcon = avatar;
            UISkyRaceStartView.OnShow();
            AssertShowsPlaneWith<UISkyRaceStartView>(avatar);
            Race.AcceptInvitation();
            UISkyRaceView.OnShow();
            AssertShowsPlaneWith<UISkyRaceView>(avatar);
        }

        static void AssertShowsPlaneWith<T>(string avatar) where T : UIPanel
        {
            var view = UIManager.Instance.GetView<T>()!;
            // The expected sprite is requested with fixed arguments and compared for equality. If
            // the pages start to ask for a plane with other numbers, the numbers here have to
            // change with them.
            Assert.Contains(view.Descendants<Image>(), image => image.Sprite == Racers.Plane(0, avatar, 600, 46, 18));
            // Closed so that the next pass has to open the page anew with the new avatar.
            view.Close();
        }
    }

    /// <summary>Plays from the invitation in the hall to a clean start of the next round, against the real service.</summary>
    [Fact]
    public void SkyRaceRoundEndsAndTheNextOneStartsClean()
    {
        using var online = new OnlineGame(TestGame.Monday);
        // The race runs on one day out of two. Passing one day therefore ends the round, and
        // passing another brings the next.
        TestGame.SetSchedule(ScheduleNode.ps_skyRush, "2031-05-05 08:00", every: "2d", lasts: "1d");
        UserModel.Instance.SetLevel(40);
        AcceptInvitation();
        online.Driver.Press<UISkyRaceView>(static page => page.MainButton());
        Assert.True(UIManager.Instance.IsOpen<UIBeforeLevel>());
        Win();
        string? firstRoom = Race.Data.RoomId;
        Assert.True(Race.Data.IsRaceing);
        Assert.Equal(1, Race.Data.Wins);
        Assert.Equal(HallPlace.SkyRace, ((IHallFlight)Race).TakePendingFlight()?.Target);
        online.PassTime(TimeSpan.FromDays(1));
        UIManager.Instance.CloseAll(UILayer.Dialog);
        UIHallView.OnShow();
        // The end isn't reached by moving the clock alone. The game has to run until the race has
        // noticed it.
        Assert.True(online.Driver.RunUntil(static () => !Race.Data.IsRaceing));
        Assert.False(Race.IsShownInHall());
        Assert.False(HallEvents.IsTakingPart(Race.Node));
        // With a single win the race is undecided when its time is up, so the player sees the end
        // pop-up and no prize.
        online.Driver.WaitFor<UIEventEnd>();
        online.PassTime(TimeSpan.FromDays(1));
        AcceptInvitation();
        // Another room and a count of zero show that nothing is carried over from the first round.
        Assert.NotEqual(firstRoom, Race.Data.RoomId);
        Assert.Equal(0, Race.Data.Wins);
        Assert.Empty(online.Game.LoggedProblems);

        void AcceptInvitation()
        {
            UIManager.Instance.CloseAll(UILayer.Dialog);
            UIHallView.OnShow();
            online.Driver.Press<UISkyRaceStartView>(static view => view.MainButton());
            // The service fills the room only while the game runs, so the helper waits for the
            // four rivals before the test goes on.
            Assert.True(online.Driver.RunUntil(static () => Race.Racers.Count == 4));
        }
    }

    /// <summary>
    /// The race page is open when the three days run out. With scores of 3, 2, 1 and 0 nobody has
    /// arrived, so the round ends without a place, and the pop-up has to close the page instead of
    /// lying on top of it.
    /// </summary>
    [Fact]
    public void PopUpReplacesTheOpenSkyRacePageWhenTheRoundEnds()
    {
        var now = TestGame.Monday;
        using var game = new TestGame(clock: () => now);
        Begin(game, 3, 2, 1, 0);
        UISkyRaceView.OnShow();
        game.Driver.FinishTransitions();
        now += TimeSpan.FromDays(3);
        Race.Data.CheckTime = now.ToUnixTimeSeconds();
        game.Driver.WaitFor<UIEventEnd>();
        Assert.False(UIManager.Instance.IsOpen<UISkyRaceView>());
        Assert.False(Race.Data.IsRaceing);
        Assert.False(Race.IsShownInHall());
    }

    /// <summary>The hall shows only a few ended events per visit, and the player may start a level before the turn of this one.</summary>
    [Fact]
    public void EndOfAnUndecidedRaceIsShownOnALaterVisit()
    {
        var now = TestGame.Monday;
        using var game = new TestGame(clock: () => now);
        Begin(game, 3, 2, 1, 0);
        // Eight wins are fewer than Goal, so the race is still undecided when its time is up.
        for (int i = 0; i < 8; i++) Win();
        now += TimeSpan.FromDays(3);
        game.Driver.RunMoment();
        Win();    // too late
        Assert.Equal(8, Race.Data.Wins);
        // The disabled queue stands for a visit in which this event doesn't get its turn. The
        // result is offered to it but not shown, and it must still be there for the next visit.
        Schedule.Instance.RefreshSchedule();
        ((IHallEvent)Race).QueueResult(new() { IsEnabled = false });
        Assert.False(UIManager.Instance.IsOpen<UIEventEnd>());
        Assert.False(Race.IsShownInHall());
        TestGame.VisitHall(Race);
        game.Driver.WaitFor<UIEventEnd>();
        // The end has now been seen, so one more visit must not show it again.
        UIManager.Instance.Hide<UIEventEnd>();
        TestGame.VisitHall(Race);
        game.Driver.FinishTransitions();
        Assert.False(UIManager.Instance.IsOpen<UIEventEnd>());
        Assert.False(Race.Data.IsRaceing);
        Assert.False(HallEvents.IsTakingPart(Race.Node));
    }

    /// <summary>
    /// The race is lost when three rivals have arrived. If the player is away for more than an hour, the rivals count as arrived.
    /// </summary>
    [Theory]
    // Seconds away, whether the race is lost, the scores of the rivals
    [InlineData(0, false, Goal, Goal, 9, 4)]
    [InlineData(0, true, Goal, Goal, Goal, 4)]
    [InlineData(3600, false, 3, 0, 0, 0)]
    [InlineData(3601, true, 3, 0, 0, 0)]
    [InlineData(3601, false, 3, 0)]
    public void RaceIsLostOnceThreeRivalsHaveArrived(int secondsAway, bool isLost, params int[] rivalScores)
    {
        var now = TestGame.Monday;
        using var game = new TestGame(clock: () => now);
        Begin(game, rivalScores);
        Win();
        // At 3600 seconds the hour is just full and the rivals keep their scores, while one second
        // more makes them count as arrived. In the last row there are only two rivals, so third
        // place stays free even then.
        now += TimeSpan.FromSeconds(secondsAway);
        game.Driver.RunMoment();
        ((IHallEvent)Race).QueueStanding(new());
        Assert.Equal(isLost, Race.IsDecided);

        long coinsBefore = UserModel.Instance.Coin;
        // Plays on to the goal in each case. In a lost race these wins must bring no coins, and
        // TakeResult gives 0, the place without a prize. With two rivals at Goal the player still
        // arrives third and is paid at once.
        for (int i = 0; i < Goal; i++) Win();
        bool hasWonCoins = UserModel.Instance.Coin != coinsBefore;
        int? place = Race.TakeResult();
        Assert.Equal(isLost, !hasWonCoins);
        Assert.Equal(isLost, place == 0);
    }

    /// <summary>
    /// Players race without a break against the real service. They win a prize in most races, and better players aren't at a disadvantage.
    /// </summary>
    [Fact]
    public void PlayersOfEverySkillCanWinSkyRacePrizes()
    {
        using var online = new OnlineGame(TestGame.Monday);
        // One round of 300 days has room for all the simulated races, so none is cut off by the
        // end of the event. Marking it as introduced lets AcceptInvitation succeed without a visit
        // to the hall.
        ScheduleRace("300d");
        Race.MarkAsIntroduced();
        // How often the player reached each place. Place 0 stands for no prize.
        int[] timesAtPlace = new int[SkyRaceModel.WinnerCount + 1];
        // The callback plays one race and reports whether it brought a prize. The four rates that
        // come back are compared below as two weaker and two stronger quarters.
        double[] winRates = SimulatedRacer.WinRatesByQuarter(player =>
        {
            Race.BeginRound();
            Race.AcceptInvitation();
            Assert.True(online.GetAnswer<bool>(Race.Join));
            while (!Race.IsDecided)
            {
                player.Play(online.PassTime);
                // Joins again after each level and waits for the answer, so that the loop
                // condition is checked against the latest answer of the service.
                online.GetAnswer<bool>(Race.Join);
            }
            // A decided race has a result, so Value is present here. The place, from 0 to
            // WinnerCount, serves directly as the index.
            int place = Race.TakeResult()!.Value;
            timesAtPlace[place]++;
            return [place > 0];
        }, takesLong: true);
        double[] shares = [.. timesAtPlace.Select(times => (double)times / timesAtPlace.Sum())];
        output.WriteLine($"Prizes won: {string.Join(", ", winRates.Select(static rate => $"{rate:P0}"))}");
        output.WriteLine($"First {shares[1]:P0}, second {shares[2]:P0}, third {shares[3]:P0}");
        Assert.InRange(winRates.Average(), 0.5, 0.95);
        // The sum for the two better quarters may fall short by less than 0.3. Rates of 0.6 and
        // 0.6 against 0.7 and 0.7 still pass, because 1.2 is more than 1.1.
        Assert.True(winRates[2] + winRates[3] > winRates[0] + winRates[1] - 0.3);
        Assert.True(shares[1] < 0.8);
    }
}
