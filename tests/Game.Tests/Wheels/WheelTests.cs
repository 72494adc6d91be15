/*
 * Plays the wheel of twelve and the classic wheel in a game at level 40 and checks the order of
 * prizes, what is charged and saved, and on which days the wheels are offered. Start makes the
 * game, and the tests then reach its models and views through static instances, so each game is
 * disposed before the next one starts. Tests of saved state hand the same PreferenceStore to
 * several games in turn and move the date.
 */
namespace Tumbletray.Game.Tests;

public sealed class WheelTests
{
    /// <summary>
    /// A Friday at noon, on which the wheel of twelve is open. Tests add days to it: 1 is the
    /// Saturday of the same event, 4 a Tuesday without the wheel, 7 the Friday of the next event.
    /// </summary>
    static readonly DateTimeOffset friday = new(2031, 5, 9, 12, 0, 0, TimeSpan.Zero);

    static UserModel Player => UserModel.Instance;

    static TestGame Start(PreferenceStore? store = null, DateTimeOffset? at = null) => TestGame.AtLevel(40, store, at);

    [Fact]
    public void TwelveTurnsGiveEachPrizeOnceAndGreatPrizesAsPlanned()
    {
        using var game = Start();
        var wheel = WheelOfTwelveModel.Instance;
        // The order is random, so one set-up proves little; the wheel of the last cycle is then
        // played to its end.
        for (int cycle = 0; cycle < 200; cycle++)
        {
            wheel.SetUpWheel();
            var order = wheel.Data.RandomResult!;
            Assert.Equal(Enumerable.Range(0, WheelOfTwelveModel.SlotCount), order.Order());
            // Turns, counted from 0, on which a great slot comes up. The first of them must be
            // turn 1 to 5, so never the very first turn and at the latest the sixth.
            int[] great = [.. Enumerable.Range(0, WheelOfTwelveModel.SlotCount).Where(turn => WheelOfTwelveModel.IsGreat(order[turn]))];
            Assert.InRange(great[0], 1, 5);
            Assert.All(wheel.Data.AwardPosList!.Index(), slot => Assert.Equal(WheelOfTwelveModel.IsGreat(slot.Index), slot.Item.PrizeLevel == 1));
        }
        for (int turn = 0; turn < WheelOfTwelveModel.SlotCount; turn++) wheel.PlayTurn()!.Value.Prize.ShowAllInCounter();
        // A used-up wheel gives null instead of a thirteenth prize.
        Assert.Null(wheel.PlayTurn());
        Assert.False(wheel.IsShowCheck());
    }

    /// <summary>Unused turns of the last event don't count, and the new wheel doesn't depend on a pop-up in the hall.</summary>
    [Fact]
    public void EachWheelEventStartsWithANewWheel()
    {
        var store = new PreferenceStore();
        Visit(day: 0, isOpen: true, turnsSoFar: 0, newTurns: 4);
        Visit(day: 1, isOpen: true, turnsSoFar: 4, newTurns: 1);
        Visit(day: 4, isOpen: false, turnsSoFar: 5, newTurns: 0);
        // The 4 + 1 turns of the last event are still counted on day 4 but gone on day 7.
        Visit(day: 7, isOpen: true, turnsSoFar: 0, newTurns: 12);
        // Closed on a Saturday, unlike day 1, because all twelve turns are used.
        Visit(day: 8, isOpen: false, turnsSoFar: 12, newTurns: 0);
        Visit(day: 14, isOpen: true, turnsSoFar: 0, newTurns: 0);

        // Starts the game, checks the state of the wheel and plays some turns.
        void Visit(int day, bool isOpen, int turnsSoFar, int newTurns)
        {
            // Disposed at the end of each visit, so the next one knows only what is in the store.
            using var game = Start(store, friday.AddDays(day));
            Assert.Equal(isOpen, WheelOfTwelveModel.Instance.IsShownInHall());
            Assert.Equal(turnsSoFar, WheelOfTwelveModel.Instance.Data.ClickNum);
            for (int turn = 0; turn < newTurns; turn++) WheelOfTwelveModel.Instance.PlayTurn()!.Value.Prize.ShowAllInCounter();
        }
    }

    [Fact]
    public void WheelOfTwelveHasOneVideoTurnPerSavedGame()
    {
        var store = new PreferenceStore();
        Assert.True(IsVideoOffered(day: 0));
        // The first visit saw the offer without using it, so it is still there; this visit uses it
        // up.
        Assert.True(IsVideoOffered(day: 0, watches: true));
        Assert.False(IsVideoOffered(day: 1));
        // A new event brings a new wheel but no new video turn.
        Assert.False(IsVideoOffered(day: 7));

        bool IsVideoOffered(int day, bool watches = false)
        {
            using var game = Start(store, friday.AddDays(day));
            Assert.True(WheelOfTwelveModel.Instance.IsShownInHall());
            UIWheelOfTwelveView.OnShow();
            game.Driver.FinishTransitions();
            var video = UIManager.Instance.GetView<UIWheelOfTwelveView>()!.AdButton;
            // Read before the tap, which uses up the offer.
            bool isOffered = video.IsLive;
            if (!watches) return isOffered;
            game.Driver.Tap(video);
            Assert.True(game.Driver.RunUntil(static () => WheelOfTwelveModel.Instance.Data.ClickNum == 1, timeout: 60));
            return isOffered;
        }
    }

    [Fact]
    public void GreatPrizeTaskIsOpenOnlyWhileTheWheelHasOne()
    {
        using var game = Start(at: friday);
        var wheel = WheelOfTwelveModel.Instance;
        Assert.True(wheel.IsShownInHall());
        // A fixed order in which 9, on the fifth turn, is the last great slot, so the task is open
        // after four turns and closed after five.
        wheel.Data.RandomResult = [0, 3, 6, 1, 9, 2, 4, 5, 7, 8, 10, 11];
        List<bool> isTaskOpenAfterTurn = [];
        for (int turn = 0; turn < 6; turn++)
        {
            wheel.PlayTurn()!.Value.Prize.ShowAllInCounter();
            isTaskOpenAfterTurn.Add(VaultHeistModel.CkickActivityIsInResOpen(EventTask.WinGreatWheelPrizes));
        }
        Assert.Equal([true, true, true, true, false, false], isTaskOpenAfterTurn);
        // Six of the twelve turns are left, so the wheel stays although its great prizes are gone.
        Assert.True(wheel.IsShownInHall());
    }

    [Fact]
    public void PrizeIsGrantedBeforeTheWheelSpins()
    {
        var store = new PreferenceStore();
        long coins;
        using (var game = Start(store))
        {
            WheelOfTwelveModel.Instance.SetUpWheel();
            Player.AddCurrency(5000, ItemType.Coin, ChangeReason.GM);
            UIWheelOfTwelveView.OnShow();
            game.Driver.FinishTransitions();
            var view = UIManager.Instance.GetView<UIWheelOfTwelveView>()!;
            // Looked up before the tap, from the first entry of the planned order, which is what
            // the first turn gives.
            var prize = WheelOfTwelveModel.Instance.PrizeOf(WheelOfTwelveModel.Instance.Data.RandomResult![0]);
            view.SpinButton.Tapped();
            // A second tap right away must neither charge nor play again, hence one turn and one
            // price below.
            view.SpinButton.Tapped();
            // The 5000 coins added above make 6000, and a turn costs 300. A prize of 500 coins
            // would give 6200; prizes of other kinds leave 5700.
            coins = 6000 - 300 + (prize.ItemId == ItemId.Coin ? prize.Amount : 0);
            // No time has run since the taps, so the prize is granted before the animation starts.
            Assert.Equal(coins, Player.Coin);
            Assert.Equal(1, WheelOfTwelveModel.Instance.Data.ClickNum);
            game.Driver.WaitFor<UIRewardsView>(timeout: 8);
            Assert.Empty(game.LoggedProblems);
        }
        // A new game on the same store must find the same coins and turn, so the grant was saved
        // as well.
        using (Start(store))
        {
            Assert.Equal(coins, Player.Coin);
            Assert.Equal(1, WheelOfTwelveModel.Instance.Data.ClickNum);
        }
    }

    /// <summary>
    /// The classic wheel has no free turns, so it never opens by itself. On days without the wheel of twelve, the wheel button opens it.
    /// </summary>
    [Fact]
    public void ClassicWheelHasAButtonWhileAVideoPaysForATurn()
    {
        using var game = Start(at: new(2031, 5, 5, 12, 0, 0, TimeSpan.Zero));
        Assert.DoesNotContain("turntable", Schedule.Instance.FindDuePopUps());
        var button = ((IHallButton)WheelOfTwelveModel.Instance).HallButton;
        Assert.True(button.IsShown());
        // At noon the button counts down 14,400 seconds, to 16:00 UTC.
        Assert.Equal(4 * 3600, button.SecondsLeft!());
        button.Tapped();
        game.Driver.FinishTransitions();
        game.Driver.Tap(UIManager.Instance.GetView<UIClassicWheelView>()!.AdButton);
        game.Driver.WaitFor<UIRewardsView>(timeout: 60);
        // The video turn is used, and without it the button has nothing to offer.
        Assert.False(button.IsShown());
        Assert.Empty(game.LoggedProblems);
    }

    [Fact]
    public void ClassicWheelChargesOnceAndPicksPrizesByWeight()
    {
        using var game = Start();
        UIClassicWheelView.OnShow();
        game.Driver.FinishTransitions();
        var view = UIManager.Instance.GetView<UIClassicWheelView>()!;
        long coinsBefore = Player.Coin;
        view.CoinButton.Tapped();
        view.CoinButton.Tapped();
        // One turn costs 500 and may win up to 2000 coins, which gives the range from -500 to
        // +1500. Two charges without a win in coins would give -1000 and fail.
        Assert.InRange(Player.Coin, coinsBefore - 500, coinsBefore + 1500);
        game.Driver.WaitFor<UIRewardsView>(timeout: 10);
        // Of 2000 picks, weight 300 of 1000 should get about 600. The allowed 500 to 700 is almost
        // five standard deviations either way, so chance hardly ever fails the test. Weight 0 must
        // not be picked at all.
        int[] fields = [.. Enumerable.Range(0, 2000).Select(_ => UIClassicWheelView.PickIndex([0, 300, 700]))];
        Assert.DoesNotContain(0, fields);
        Assert.InRange(fields.Count(static field => field == 1), 500, 700);
        Assert.Empty(game.LoggedProblems);
    }
}
