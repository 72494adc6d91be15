namespace Tumbletray.Game.Tests;

public class JourneyTests
{
    [Fact]
    public void ANewPlayerComesThroughThirtyLevels() => Play(30);

    /// <summary>Else nobody could repeat what went wrong.</summary>
    [Fact]
    public void TheSameChanceBringsTheSameGame() => Assert.Single(ParallelEnumerable.Range(0, 4).Select(_ => Play(3)).Distinct());

    /// <summary>From the first start on, by nothing but taps.</summary>
    /// <returns>When the last level was won, and what chance would bring next.</returns>
    static (long Frames, int Next) Play(int levels)
    {
        const int mostSteps = 25;
        using var game = new TestGame();
        var (driver, player) = (game.Driver, new LevelPlayer(game.Driver));
        GameStart.Begin();
        for (int steps = 0; UserModel.Instance.CurLevel <= levels; steps++)
        {
            Assert.True(steps < mostSteps * levels, $"There is no way on from level {UserModel.Instance.CurLevel}, where these are open: {Open()}");
            if (LevelGameContoller.Instance.IsCanClick) player.Play();
            else if (UIManager.Instance.GetActive<UIGuideView>()) driver.Tap(UIManager.Instance.GetUIPanle<UIGuideView>()!.Place);
            else if (!HasPresent() && WayOn() is { } button) driver.Tap(button);
            // Offers and news on the way.
            else Host.Current.Input.PressKey(Key.Escape);
            driver.Seconds(0.5f);
        }
        Assert.Empty(game.Faults);
        return (driver.Host.Clock.FrameCount, driver.Host.Random.Next());

        static string Open() => string.Join(", ", Host.Current.Screen.GetBelow<UIPanel>().Where(view => view.IsAcitive()).Select(view => view.Name));

        // Now and then one lies above the start of a level, and a film with its coins above a win.
        static bool HasPresent() => UIManager.Instance.GetActive<UILevelAdProView>() || UIManager.Instance.GetActive<UIResultAdTipsView>();

        static RectNode? WayOn() => Find<UIPassLevel>(view => view.OKbtn)
            ?? Find<UILevelEnterPro>(view => view.StartBtn)
            ?? Find<UILevelContinue>(GoOn)
            ?? Find<UILevelResurgenceTime>(GoOn)
            ?? Find<UIAgainView>(view => view.RetryBtn)
            ?? Find<UIHallView>(view => view.HallHome.GetLevelObj());

        static RectNode GoOn(ReviveView view) => UserModel.Instance.Coin >= view.BuyBtn.Price ? view.BuyBtn : view.CloseBtn;

        static RectNode? Find<T>(Func<T, RectNode> button) where T : UIPanel
        {
            if (!UIManager.Instance.GetActive<T>()) return null;
            var found = button(UIManager.Instance.GetUIPanle<T>()!);
            return found.IsLive && found.Scale == Vector3.One ? found : null;
        }
    }
}
