using Xunit.Abstractions;

namespace Tumbletray.Game.Tests;

public class RaceCarTests(ITestOutputHelper output)
{
    static RacingCarModel Race => RacingCarModel.Instance;

    static void ScheduleRace(string lasts = "3d")
    {
        TestGame.SetSchedule(ScheduleNode.ps_3stageTime, "2031-05-05 08:00", every: "365d", lasts);
        Schedule.Instance.RefreshSchedule();
        Race.BeginRound();
    }

    static void Begin(TestGame game, params int[] rivalStars)
    {
        game.StartUp();
        ScheduleRace();
        Race.StartWith([.. rivalStars.Select(static (stars, i) => new RoomPlayer { UserId = $"rival{i}", Name = "Momo", Score = stars })]);
    }

    static void Win() => UserModel.Instance.WinLevel();

    /// <summary>Runs against the real service. Lives are given once, and each of the three stages has its own room and pays once.</summary>
    [Fact]
    public void CarRaceHasThreeStagesAndThenEnds()
    {
        using var online = new OnlineGame(TestGame.Monday);
        ScheduleRace();
        UserModel.Instance.SetLevel(60);
        long coins = UserModel.Instance.Coin;
        HashSet<string?> rooms = [];
        for (int stage = 1; stage <= RacingCarModel.Stages; stage++)
        {
            Assert.True(Race.TryStartStage(static () => { }));
            Assert.Equal(stage == 1, UIManager.Instance.IsOpen<UIRewardsView>());
            UIManager.Instance.CloseAll(UILayer.Dialog);
            Assert.True(online.GetAnswer<bool>(Race.JionAcitity));
            Assert.Equal(stage, Race.Data.Stage);
            Assert.Equal(0, Race.Data.Stars);
            Assert.Equal(6, Race.Data.RacingCarPlayers.Count);
            rooms.Add(Race.Data.RoomId);
            for (int i = 0; i < 60; i++) Win();
            Assert.Equal(1, Race.GetSelfRank());
            var prizeBeforeTheEnd = Race.Settle();
            Assert.Null(prizeBeforeTheEnd);
            online.PassTime(TimeSpan.FromSeconds(Race.CurrentStage.Time + 1));
            Win();    // too late
            Assert.Equal(60, Race.Data.Stars);
            coins += RacingCarModel.Prize(stage).Single(static prize => prize.ItemId == ItemId.Coin).Amount;
            UIHallView.OnShow();
            online.Driver.WaitFor<UIRewardBoxView>();
            Assert.Equal(coins, UserModel.Instance.Coin);
            Assert.False(Race.Data.IsRacing);
            UIManager.Instance.CloseAll(UILayer.Dialog);
        }
        Assert.Equal(RacingCarModel.Stages, rooms.Count);
        Assert.Equal(RacingCarModel.Stages, Race.Data.Stage);
        online.PassTime(TimeSpan.FromDays(3));
        PlayerHistory.Instance.HasSeenCoinCardToday = true;
        UIHallView.OnShow();
        Assert.True(online.Driver.RunUntil(static () => !Race.Data.UnLock));
        Assert.False(Race.IsShownInHall());
        Assert.False(HallEvents.IsTakingPart(Race.Node));
        Assert.Empty(online.Game.LoggedProblems);
    }

    /// <summary>The most stars win, but at least one is needed. In a tie, the player comes first.</summary>
    [Theory]
    // The player's stars, the result, the stars of the rivals
    [InlineData(0, RacingCarModel.Lost, 1, 0)]
    [InlineData(0, RacingCarModel.FirstWithoutStars, 0, 0)]
    [InlineData(2, RacingCarModel.Won, 2, 1)]
    [InlineData(2, RacingCarModel.Lost, 3, 9)]
    [InlineData(1, RacingCarModel.Won)]
    public void MostStarsWinTheStageAndALostStageCanBeRepeated(int stars, int result, params int[] rivalStars)
    {
        var store = new PreferenceStore();
        var now = TestGame.Monday;
        using (var game = new TestGame(store, () => now))
        {
            Begin(game, rivalStars);
            for (int i = 0; i < stars; i++) Win();
            game.Driver.RunMoment();
        }
        now += TimeSpan.FromDays(2);    // the service doesn't answer, so after a day the local data decides
        using (var game = new TestGame(store, () => now))
        {
            game.StartUp();
            Race.Data.FakeData = new();
            foreach (var racer in Race.Data.RacingCarPlayers.Values) racer.IsFakeData = false;
            Assert.True(Race.IsStageOver());
            Assert.Equal(result, Race.Result());
            Assert.Equal("?", ((IHallButton)Race).HallButton.Badge!());

            bool isWon = result == RacingCarModel.Won;
            var prize = Race.Settle();
            var secondPrize = Race.Settle();
            Assert.Equal(isWon, prize!.Count > 0);
            Assert.Null(secondPrize);
            Assert.Equal(isWon ? 2 : 1, Race.Data.Stage);
        }
    }

    /// <summary>
    /// Rivals show their stars only gradually in the first minutes. One of them is simulated here and scores without news from the service.
    /// </summary>
    [Fact]
    public void OneRivalScoresSteadilyWithoutNewsFromTheService()
    {
        var now = TestGame.Monday;
        using var game = new TestGame(clock: () => now);
        Begin(game, 0, 0, 0);
        foreach (var (minutes, stars) in new[] { (2, 0), (11, 1), (21, 2), (29, 2) })
        {
            now = TestGame.Monday + TimeSpan.FromMinutes(minutes);
            game.Driver.RunMoment();
            ((IHallEvent)Race).QueueStanding(new());
            Assert.Equal(stars, Race.SortPlayerData.Max(static racer => racer.CurStarSorce));
        }
        Assert.Single(Race.Data.RacingCarPlayers.Values, static racer => racer.IsFakeData);
    }

    /// <summary>
    /// Players race without a break against the real service. On average they win some races and lose some, and better players aren't at a
    /// disadvantage.
    /// </summary>
    [Theory]
    [InlineData(1)]
    [InlineData(2)]
    [InlineData(3)]
    public void PlayersOfEverySkillCanWinACarRaceStage(int stage)
    {
        using var online = new OnlineGame(TestGame.Monday);
        ScheduleRace("300d");
        double[] winRates = SimulatedRacer.WinRatesByQuarter(player =>
        {
            Race.BeginRound();
            Race.Data.Stage = stage;
            Race.Data.IsDaiyReward = false;
            Race.TryStartStage(static () => { });
            Assert.True(online.GetAnswer<bool>(Race.JionAcitity));
            while (!Race.IsStageOver()) player.Play(online.PassTime);
            online.GetAnswer<RoomStatus>(Race.RequestResult);
            return [Race.Settle()!.Count > 0];
        }, takesLong: true);
        output.WriteLine($"Stage {stage} won: {string.Join(", ", winRates.Select(static rate => $"{rate:P0}"))}");
        Assert.InRange(winRates.Average(), 0.3, 0.9);
        // The rivals are different ones each time, and 13 races for each quarter leave much to chance.
        Assert.True(winRates[2] + winRates[3] > winRates[0] + winRates[1] - 0.6);
    }
}
