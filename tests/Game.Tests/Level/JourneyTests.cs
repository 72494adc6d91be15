namespace Tumbletray.Game.Tests;

public class JourneyTests
{
    [Fact]
    public void NewPlayerCanPlayThroughThirtyLevels() => Play(30);

    /// <summary>Otherwise a failed run couldn't be reproduced.</summary>
    [Fact]
    public void SameSeedGivesTheSameGame() => Assert.Single(ParallelEnumerable.Range(0, 4).Select(_ => Play(3)).Distinct());

    /// <summary>Plays from the first start on, by taps alone.</summary>
    /// <returns>The frame in which the last level was won, and the next random number.</returns>
    static (long Frames, int Next) Play(int levels)
    {
        const int mostSteps = 25;
        using var game = new TestGame();
        var (driver, player) = (game.Driver, new LevelPlayer(game.Driver));
        GameStart.Start();
        for (int steps = 0; UserModel.Instance.CurLevel <= levels; steps++)
        {
            Assert.True(steps < mostSteps * levels, $"There is no way on from level {UserModel.Instance.CurLevel}, where these are open: {Open()}");
            if (LevelGameContoller.Instance.IsCanClick) player.Play();
            else if (UIManager.Instance.GetActive<UIGuideView>()) driver.Tap(UIManager.Instance.GetUIPanle<UIGuideView>()!.TargetPosition);
            else if (!HasPresent() && WayOn() is { } button) driver.Tap(button);
            // Closes offers and news.
            else Host.Current.Input.PressKey(Key.Escape);
            driver.RunSeconds(0.5f);
        }
        Assert.Empty(game.Faults);
        return (driver.Host.Clock.FrameCount, driver.Host.Random.Next());

        static string Open() => string.Join(", ", Host.Current.Screen.GetBelow<UIPanel>().Where(view => view.IsAcitive()).Select(view => view.Name));

        // An offer may cover the view that leads on: a booster before a level, or a video after a win.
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
