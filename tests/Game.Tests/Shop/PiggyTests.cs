/*
 * Checks the piggy bank from the first win to its payout or its end. Wins add coins through
 * AddCoinsForWin until IsFull, which starts a countdown of a day; then the coins can be bought in
 * UIPiggyBankView. Tests about the countdown start a second game on the same store or move the
 * clock of the running one, since both ways must give the same answer.
 */
namespace Tumbletray.Game.Tests;

public sealed class PiggyTests
{
    static PiggyBankModel PiggyBank => PiggyBankModel.Instance;

    static TestGame Start(PreferenceStore store, DateTimeOffset at) => TestGame.AtLevel(30, store, at);

    [Fact]
    public void WinsFillThePiggyBankWhichPaysOnce()
    {
        using var game = Start(new(), TestGame.Monday);
        // The piggy bank has its button before any pop-up introduces it.
        Assert.True(PiggyBank.IsShownInHall());
        long coinsBefore = UserModel.Instance.Coin;
        // Opening a bank that isn't full gives nothing and must not empty or end it, as the wins
        // below still fill it.
        Assert.Empty(PiggyBank.Open());
        List<int> coinsPerWin = [];
        while (!PiggyBank.IsFull()) coinsPerWin.Add(PiggyBank.AddCoinsForWin());
        // A win after the bank is full adds nothing, so CollectGold stays at its limit.
        int coinsWhenFull = PiggyBank.AddCoinsForWin();
        Assert.Equal(45, coinsPerWin.Count);
        Assert.All(coinsPerWin, static coins => Assert.InRange(coins, 1, 60));
        Assert.Equal(0, coinsWhenFull);
        // 45 wins of at most 60 coins reach 2700 only if each of them brings the full 60.
        Assert.Equal(2700, PiggyBank.Data.CollectGold);
        UIPiggyBankView.OnShow();
        game.Driver.FinishTransitions();
        var view = UIManager.Instance.GetView<UIPiggyBankView>()!;
        view.BuyButton.Tapped();
        view.BuyButton.Tapped();
        game.Driver.RunSeconds(0.2f);
        // The view is still open while the coins are paid out, so the button has to be dead by
        // now; the third tap below must not pay again.
        Assert.False(view.BuyButton.IsLive, "The price is still shown after the purchase.");
        view.BuyButton.Tapped();
        // After the payout the view closes without a tap.
        Assert.True(game.Driver.RunUntil(() => !view.IsOpen, timeout: 12));
        Assert.Equal(coinsBefore + 2700, UserModel.Instance.Coin);
        Assert.False(PiggyBank.IsShownInHall());
        Assert.Empty(game.LoggedProblems);
    }

    [Fact]
    public void OpeningThePiggyBankTooEarlyHighlightsItsCondition()
    {
        using var game = Start(new(), TestGame.Monday);
        PiggyBank.AddCoinsForWin();
        UIPiggyBankView.OnShow();
        var view = UIManager.Instance.GetView<UIPiggyBankView>()!;
        // The condition is recognised by the limit it names, written with a thousands separator.
        var hint = view.Descendants<TextI18N>().Single(static text => text.Text.Contains("2,700", StringComparison.Ordinal));
        game.Driver.Press<UIPiggyBankView>(view => view.BuyButton);
        // The text has to grow and then return to exactly its normal size, while the view stays
        // open and the 60 collected coins are kept.
        Assert.True(game.Driver.RunUntil(() => hint.Scale.X > 1.05f, timeout: 1));
        Assert.True(game.Driver.RunUntil(() => hint.Scale.X == 1, timeout: 2));
        Assert.True(view.IsOpen);
        Assert.Equal(60, PiggyBank.Data.CollectGold);
    }

    [Fact]
    public void PiggyBankButtonShowsItsCoins()
    {
        using var game = Start(new(), TestGame.Monday);
        PiggyBank.StartNew();
        PiggyBank.Data.CollectGold = 1200;
        UIHallView.OnShow();
        // A query that is run again at every check, so it also finds labels that appear or change
        // while the frames run.
        var labels = UIHallView.Instance!.Descendants<EventButton>().SelectMany(static button => button.Descendants<Label>());
        Assert.True(game.Driver.RunUntil(() => labels.Any(static label => label.Text == "1,200"), timeout: 2));
    }

    [Fact]
    public void FullPiggyBankGetsAnotherDayInTheNextWeek()
    {
        var store = new PreferenceStore();
        using (Start(store, TestGame.Monday))
        {
            PiggyBank.StartNew();
            while (!PiggyBank.IsFull()) PiggyBank.AddCoinsForWin();
        }
        using (Start(store, TestGame.Monday.AddDays(10)))
        {
            Assert.True(PiggyBank.IsFull());
            // A day has 86,400 seconds; the range leaves 400 for the time the test itself takes.
            Assert.InRange(PiggyBank.SecondsLeft, 86000, 86400);
            // The week ends while the game is running.
            GameTime.Move(TimeSpan.FromDays(7));
            // Here the change of week is noticed without a new start, and the countdown begins
            // again at a full day.
            Assert.True(PiggyBank.IsFull());
            Assert.InRange(PiggyBank.SecondsLeft, 86000, 86400);
        }
    }

    [Fact]
    public void FullPiggyBankWaitsADayAndWarnsBeforeItDisappears()
    {
        var store = new PreferenceStore();
        using (Start(store, TestGame.Monday))
        {
            PiggyBank.StartNew();
            while (!PiggyBank.IsFull()) PiggyBank.AddCoinsForWin();
            Assert.InRange(PiggyBank.SecondsLeft, 86000, 86400);
        }
        // One hour past the day, but not yet in another week, so the countdown is over instead of
        // being renewed.
        using (var game = Start(store, TestGame.Monday.AddHours(25)))
        {
            Assert.True(PiggyBank.IsCountdownOver());
            int timesContinued = 0;
            UIPiggyBankView.OnShow(() => timesContinued++);
            game.Driver.FinishTransitions();
            game.Driver.Tap(UIManager.Instance.GetView<UIPiggyBankView>()!.CloseBtn);
            Assert.True(UIManager.Instance.IsOpen<UICoinReserveTipsView>());
            // What follows the view has to wait until the warning is closed too; otherwise the
            // next pop-up could cover it.
            Assert.Equal(0, timesContinued);
            game.Driver.RunSeconds(1);
            UIManager.Instance.GetView<UICoinReserveTipsView>()!.OnCloseClick();
            Assert.True(game.Driver.RunUntil(() => timesContinued > 0, timeout: 3));
            game.Driver.FinishTransitions();
            // Checked again after the transitions, because two views were closed but the callback
            // may run only once.
            Assert.Equal(1, timesContinued);
            Assert.False(PiggyBank.IsShownInHall());
        }
    }
}
