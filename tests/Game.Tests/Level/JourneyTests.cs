namespace Tumbletray.Game.Tests;

public class JourneyTests
{
    /// <summary>From the first start on, by nothing but taps.</summary>
    [Fact]
    public void ANewPlayerComesThroughThirtyLevels()
    {
        const int levels = 30, mostViews = 10;
        using var game = new TestGame();
        var (driver, player) = (game.Driver, new LevelPlayer(game.Driver));
        GameStart.Begin();
        for (int steps = 0; UserModel.Instance.CurLevel <= levels; steps++)
        {
            Assert.True(steps < mostViews * levels, $"There is no way on from level {UserModel.Instance.CurLevel}.");
            if (LevelGameContoller.Instance.IsCanClick) player.Play();
            else if ((Find<UIPassLevel>(view => view.OKbtn) ?? Find<UILevelContinue>(view => view.BuyBtn) ?? Find<UIHallView>(view => view.HallHome.GetLevelObj())) is { } button)
                driver.Tap(button);
            driver.Seconds(0.5f);
        }
        Assert.Empty(game.Faults);

        static RectNode? Find<T>(Func<T, RectNode> button) where T : UIPanel =>
            UIManager.Instance.GetActive<T>() && button(UIManager.Instance.GetUIPanle<T>()!) is { IsLive: true } found && found.Scale == Vector3.One ? found : null;
    }
}
