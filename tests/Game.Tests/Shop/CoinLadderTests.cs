/*
 * Plays the coin ladder over two days, with a free first step and a video for the next. The three
 * games share one `PreferenceStore`, so each start has to continue from the saved step or, on a
 * new day, begin again at zero. The first game goes through the view's buttons, while the second
 * finishes the ladder directly on the model.
 */
namespace Tumbletray.Game.Tests;

public class CoinLadderTests
{
    static CoinLadderModel Ladder => CoinLadderModel.Instance;

    static UICoinLadderView Open(TestGame game)
    {
        UICoinLadderView.OnShow();
        game.Driver.FinishTransitions();
        return UIManager.Instance.GetView<UICoinLadderView>()!;
    }

    /// <summary>
    /// The clock delegate returns the same moment on each call, so the date can't change by itself
    /// during a game.
    /// </summary>
    static TestGame Start(PreferenceStore store, DateTimeOffset at)
    {
        var game = new TestGame(store, () => at);
        game.StartUp();
        return game;
    }

    [Fact]
    public void FiveStepsADayPayTheirCoins()
    {
        var store = new PreferenceStore();
        int[] coins;
        using (var game = Start(store, TestGame.Monday))
        {
            UserModel.Instance.SetLevel(20);
            // The level was raised after the start, so the schedule has to be evaluated again
            // before the view opens.
            Schedule.Instance.RefreshSchedule();
            coins = [.. Enumerable.Range(0, CoinLadderModel.StepCount).Select(Ladder.CoinsOf)];
            long coinsBefore = UserModel.Instance.Coin;
            var view = Open(game);
            Assert.False(view.AdButton.IsLive);
            game.Driver.Tap(view.FreeButton);
            game.Driver.Tap(view.FreeButton);    // too fast
            Assert.Equal(1, Ladder.Step);
            Assert.Equal(coinsBefore + coins[0], UserModel.Instance.Coin);
            UIManager.Instance.Hide<UICoinLadderView>();
            Assert.Equal(0, RewardFlight.AmountInFlight(ItemType.Coin));    // closing the view completes the counter
            // The result isn't needed: `view` is used further on, because reopening brings back
            // the same object.
            Open(game);

            // A video that is closed early doesn't count as a step, a completed one does.
            Assert.True(game.Driver.RunUntil(() => view.AdButton.IsLive));
            game.Driver.Tap(view.AdButton);
            game.Driver.RunUntil(() => UIManager.Instance.IsOpen<UIFilmView>());
            UIManager.Instance.Hide<UIFilmView>();
            Assert.Equal(1, Ladder.Step);
            game.Driver.Tap(view.AdButton);
            Assert.True(game.Driver.RunUntil(() => Ladder.Step == 2));
            Assert.Equal(coinsBefore + coins[0] + coins[1], UserModel.Instance.Coin);
            Assert.Empty(game.LoggedProblems);
        }
        using (var game = Start(store, TestGame.Monday.AddHours(6)))
        {
            Assert.Equal(2, Ladder.Step);
            // The ladder is at step 2 of five, so three calls complete it. The last two must leave
            // the step alone, and `Collect` may return null.
            for (int i = 0; i < 5; i++) Ladder.Collect()?.ShowAllInCounter();
            Assert.Equal(CoinLadderModel.StepCount, Ladder.Step);
            Assert.False(Ladder.HasStepsLeft());
            Assert.False(Open(game).AdButton.IsLive);
        }
        using (Start(store, TestGame.Monday.AddDays(1)))
        {
            Assert.Equal(0, Ladder.Step);
            Assert.True(Ladder.HasStepsLeft());
        }
    }
}
