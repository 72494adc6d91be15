using Xunit.Abstractions;

namespace Tumbletray.Game.Tests;

public class ArenaTests(ITestOutputHelper output)
{
    static ArenaModel Arena => ArenaModel.Instance;

    /// <param name="lasts">How long the event lasts. It began two hours ago.</param>
    static void Begin(TestGame game, string lasts = "2d", bool beginsRound = true)
    {
        game.StartUp();
        TestGame.SetSchedule(ScheduleNode.ps_oneOnOne, "2031-05-05 08:00", every: "365d", lasts);
        Schedule.Instance.RefreshSchedule();
        if (beginsRound) Arena.BeginRound();
    }

    static void StartLevel() => ((ILevelObserver)Arena).LevelStarted();

    static void Lose()
    {
        StartLevel();
        ((ILevelObserver)Arena).LevelGivenUp();
    }

    static void Win()
    {
        StartLevel();
        UserModel.Instance.WinLevel();
    }

    /// <summary>Plays from the invitation in the hall to the end of the round. The game is killed in the middle of a level.</summary>
    [Fact]
    public void DuelCostsCoinsCountsWonLevelsAndPaysOnce()
    {
        var now = TestGame.Monday;
        var store = new PreferenceStore();
        long coins;
        using (var game = new TestGame(store, () => now))
        {
            Begin(game, beginsRound: false);
            UserModel.Instance.SetLevel(60);
            UIHallView.OnShow();
            coins = UserModel.Instance.Coin;
            game.Driver.Press<UIArenaView>(Find<PriceButton>);
            Assert.True(game.Driver.RunUntil(static () => Arena.Data.IsStart, timeout: 5));
            Assert.Equal(coins - ArenaModel.SpendGoldNum, UserModel.Instance.Coin);
            Assert.Equal(ArenaModel.TimeOneActivity, Arena.Data.StartTimeLeft - Arena.ScheduledSecondsLeft + Arena.DuelSecondsLeft);
            Win();
            Lose();
            Win();
            Assert.Equal(15, Arena.Data.SelfScore);
            Lose();
            StartLevel();    // and the game is killed
            game.Driver.RunSeconds(0.1f);
        }
        using (var game = new TestGame(store, () => now))
        {
            Begin(game, beginsRound: false);
            Assert.Equal(2, PointsForWin());
            Lose();
            Assert.Equal(0, PointsForWin());
            // The rival doesn't score any more, and the duel ends in a draw, which counts as a win.
            Arena.Data.OtherTimeAdd = 0;
            Arena.Data.OtherScore = Arena.Data.SelfScore;
            now += TimeSpan.FromMinutes(20);
            game.Driver.RunSeconds(0.1f);
            UIHallView.OnShow();
            var claim = game.Driver.WaitForButton<UIArenaView>(Find<TextButton>);
            game.Driver.Tap(claim);
            game.Driver.Tap(claim);
            Assert.Equal(coins - ArenaModel.SpendGoldNum + ArenaModel.AwardGoldNum, UserModel.Instance.Coin);
            var secondPrize = Arena.SettleDuel();
            Assert.Null(secondPrize);
            Assert.False(Arena.Data.IsStart);
            Assert.Equal([1], Arena.Data.PassWeightList);
            now += TimeSpan.FromDays(3);
            game.Driver.RunSeconds(1);
            UIManager.Instance.CloseAll(UILayer.Dialog);
            game.Driver.OpenHall();
            Assert.False(Arena.IsShownInHall());
            Assert.False(HallEvents.IsTakingPart(Arena.Node));
            Assert.Empty(game.LoggedProblems);
        }

        static int PointsForWin() => Arena.PassAddNum(UserModel.Instance.CurLevel);

        static Button? Find<T>(UIArenaView page) where T : Button => page.Descendants<T>().FirstOrDefault(static button => button.IsLive);
    }

    /// <summary>Nobody scores after the time of a duel is up, neither the player nor the rival.</summary>
    [Theory]
    [InlineData(3, false)]
    [InlineData(60, true)]
    [InlineData(60 * 24 * 5, true)]    // the event has ended as well
    public void NobodyScoresAfterTheDuelHasEnded(int minutesAway, bool isOver)
    {
        var now = TestGame.Monday;
        using var game = new TestGame(clock: () => now);
        Begin(game);
        Arena.StartDuel();
        var duel = Arena.Data;
        duel.OtherTimeAdd = 60;
        duel.OtherAddScore = 5;
        duel.BeforeCrossTime1 = 0;
        now += TimeSpan.FromMinutes(minutesAway);
        game.Driver.RunSeconds(0.1f);
        Win();
        Arena.CheckAndAddScore();
        Assert.Equal(isOver, Arena.IsDuelOver());
        Assert.Equal(isOver ? 0 : 10, duel.SelfScore);
        // A duel lasts 15 minutes, and the rival scores at most ten points a minute.
        Assert.InRange(duel.OtherScore, 5, 10 * ArenaModel.TimeOneActivity / 60);
        Assert.True(duel.BeforeTime >= duel.StartTimeLeft - ArenaModel.TimeOneActivity);
        int rivalScore = duel.OtherScore;
        if (isOver) now += TimeSpan.FromHours(1);
        game.Driver.RunSeconds(0.1f);
        Arena.CheckAndAddScore();
        Assert.Equal(rivalScore, duel.OtherScore);
    }

    /// <summary>Points that the rival scores while the page opens, or at the very end, must not be shown twice.</summary>
    [Fact]
    public void ArenaPageShowsTheRivalsActualScore()
    {
        var now = TestGame.Monday;
        using var game = new TestGame(clock: () => now);
        Begin(game);
        Arena.StartDuel();
        UIArenaView.OnShow();
        foreach (int seconds in new[] { 100, ArenaModel.TimeOneActivity - 100 })
        {
            UIManager.Instance.Hide<UIArenaView>();
            Arena.Data.OtherTimeAdd = seconds;
            now += TimeSpan.FromSeconds(seconds);
            game.Driver.RunFrames(1);
            int scoreBefore = Arena.Data.OtherScore;
            UIArenaView.OnShow();
            Assert.True(Arena.Data.OtherScore > scoreBefore);
            const float untilScoreIsShown = 0.8f;
            game.Driver.RunSeconds(untilScoreIsShown);
            Assert.Equal(Arena.Data.OtherScore, UIManager.Instance.GetView<UIArenaView>()!.Descendants<DuelRing>().Single().OpponentPoints);
        }
    }

    /// <summary>Players who duel without a break win some and lose some, and better players win more.</summary>
    [Fact]
    public void PlayersOfEverySkillWinSomeDuelsAndLoseSome()
    {
        using var game = new TestGame();
        Begin(game, lasts: "300d");
        double[] winRates = SimulatedRacer.WinRatesByQuarter(player =>
        {
            Arena.BeginRound();
            UserModel.Instance.SetLevel(60);
            return Enumerable.Range(0, 10).Select(_ => WinsDuel(player)).ToArray();
        });
        output.WriteLine($"Duels won: {string.Join(", ", winRates.Select(static rate => $"{rate:P0}"))}");
        Assert.All(winRates, static rate => Assert.InRange(rate, 0.25, 0.85));
        Assert.True(winRates[^1] > winRates[0]);

        static bool WinsDuel(SimulatedRacer player)
        {
            Arena.StartDuel();
            while (Arena.DuelSecondsLeft > 0) player.Play(GameTime.Move);
            return Arena.SettleDuel()!.Count > 0;
        }
    }
}
