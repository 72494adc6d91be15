namespace Tumbletray.Game.Tests;

public sealed class PiggyTests
{
    static readonly DateTimeOffset day = new(2031, 5, 5, 12, 0, 0, TimeSpan.Zero);

    static CoinReserveModel Reserve => CoinReserveModel.Instance;

    static TestGame Start(PreferenceStore store, DateTimeOffset at) => TestGame.AtLevel(30, store, at);

    [Fact]
    public void WinsFillThePiggyBankWhichPaysOnce()
    {
        using var game = Start(new(), day);
        // The piggy bank has its button before any pop-up introduces it.
        Assert.True(Reserve.IsShowIcon());
        long before = UserModel.Instance.Coin;
        Assert.Empty(Reserve.Open());
        int wins = 0;
        for (; !Reserve.IsFull(); wins++) Assert.InRange(Reserve.PassAddGold(), 1, 60);
        Assert.Equal((45, 0, 2700), (wins, Reserve.PassAddGold(), Reserve.Data.CollectGold));
        UICoinReserveView.OnShow();
        game.Driver.RunSeconds(1);
        var view = UIManager.Instance.GetUIPanle<UICoinReserveView>()!;
        view.BuyBtn.Clicked();
        view.BuyBtn.Clicked();
        game.Driver.RunSeconds(0.2f);
        Assert.False(view.BuyBtn.IsLive, "It still asks for its price.");
        view.BuyBtn.Clicked();
        Assert.True(game.Driver.RunUntil(() => !view.IsAcitive(), timeout: 12));
        Assert.Equal((before + 2700, false), (UserModel.Instance.Coin, Reserve.IsShowIcon()));
        Assert.Empty(game.Faults);
    }

    [Fact]
    public void OpeningThePiggyBankTooEarlyHighlightsItsCondition()
    {
        using var game = Start(new(), day);
        Reserve.PassAddGold();
        UICoinReserveView.OnShow();
        game.Driver.RunSeconds(2);
        var view = UIManager.Instance.GetUIPanle<UICoinReserveView>()!;
        var when = view.GetBelow<TextI18N>().Single(static text => text.Text.Contains("2,700", StringComparison.Ordinal));
        game.Driver.Tap(view.BuyBtn);
        Assert.True(game.Driver.RunUntil(() => when.Scale.X > 1.05f, timeout: 1));
        game.Driver.RunSeconds(2);
        Assert.Equal((1, true, 60), (when.Scale.X, view.IsAcitive(), Reserve.Data.CollectGold));
    }

    [Fact]
    public void PiggyBankButtonShowsItsCoins()
    {
        using var game = Start(new(), day);
        Reserve.RestartData();
        Reserve.Data.CollectGold = 1200;
        UIHallView.OnShow();
        game.Driver.RunSeconds(2);
        var words = UIHallView.Instance!.GetBelow<EventButton>().SelectMany(static button => button.GetBelow<Label>());
        Assert.Contains(words, static label => label.Text == "1,200");
    }

    [Fact]
    public void FullPiggyBankGetsAnotherDayInTheNextWeek()
    {
        var store = new PreferenceStore();
        using (Start(store, day))
        {
            Reserve.RestartData();
            while (!Reserve.IsFull()) Reserve.PassAddGold();
        }
        using (Start(store, day.AddDays(10)))
        {
            Assert.True(Reserve.IsFull());
            Assert.InRange(Reserve.SecondsLeft, 86000, 86400);
            // The week ends while the game is running.
            GameTime.Move(TimeSpan.FromDays(7));
            Assert.True(Reserve.IsFull());
            Assert.InRange(Reserve.SecondsLeft, 86000, 86400);
        }
    }

    [Fact]
    public void FullPiggyBankWaitsADayAndWarnsBeforeItDisappears()
    {
        var store = new PreferenceStore();
        using (Start(store, day))
        {
            Reserve.RestartData();
            while (!Reserve.IsFull()) Reserve.PassAddGold();
            Assert.InRange(Reserve.SecondsLeft, 86000, 86400);
        }
        using (var game = Start(store, day.AddHours(25)))
        {
            Assert.True(Reserve.CheckIsFinish());
            int next = 0;
            UICoinReserveView.OnShow(() => next++);
            game.Driver.RunSeconds(1);
            game.Driver.Tap(UIManager.Instance.GetUIPanle<UICoinReserveView>()!.CloseBtn);
            Assert.True(UIManager.Instance.GetActive<UICoinReserveTipsView>());
            Assert.Equal(0, next);
            game.Driver.RunSeconds(1);
            UIManager.Instance.GetUIPanle<UICoinReserveTipsView>()!.OnCloseClick();
            game.Driver.RunSeconds(3);
            Assert.Equal((1, false), (next, Reserve.IsShowIcon()));
        }
    }
}
