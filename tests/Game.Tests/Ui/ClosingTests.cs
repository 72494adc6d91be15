namespace Tumbletray.Game.Tests;

/// <summary>
/// Tests that each view calls back exactly once when it ends. Otherwise the hall would stop, or show two things at a time.
/// </summary>
public class ClosingTests
{
    static readonly Dictionary<string, Action<Action?>> views = new()
    {
        [nameof(UIMailView)] = UIMailView.OnShow,
        [nameof(UITaskDailyView)] = UITaskDailyView.OnShow,
        [nameof(UIDailyEventView)] = UIDailyEventView.OnShow,
        [nameof(UISeasonPassView)] = UISeasonPassView.OnShow,
        [nameof(UIWheelOfTwelveView)] = UIWheelOfTwelveView.OnShow,
        [nameof(UIPiggyBankView)] = UIPiggyBankView.OnShow,
        [nameof(UISignChest)] = UISignChest.OnShow,
        [nameof(UIVideoFreeLiveView)] = UIVideoFreeLiveView.OnShow,
        [nameof(UIWaitingRoomView)] = UIWaitingRoomView.OnShow,
        [nameof(UIGoldMonthlyCardRewardView)] = static closed => UIGoldMonthlyCardRewardView.OnShow(closed!),
        // New views above
    };

    [Fact]
    public void EachViewCallsBackOnceWhenItEnds()
    {
        using var game = TestGame.AtLevel(60);
        TestGame.SetSchedule();
        UIHallView.OnShow();
        game.Driver.FinishTransitions();
        foreach (var (name, show) in views)
        {
            int ended = 0;
            show(() => ended++);
            game.Driver.RunSeconds(1);
            Assert.True(ended == 0, $"{name} calls back while it is open.");
            // Closes the view with Escape, pressed twice by mistake.
            for (int press = 0; press < 2; press++) game.Driver.Host.Input.PressKey(Key.Escape);
            game.Driver.FinishTransitions();
            Assert.True(ended == 1, $"{name} has called back {ended} times.");
        }
        Assert.Empty(game.LoggedProblems);
    }
}
