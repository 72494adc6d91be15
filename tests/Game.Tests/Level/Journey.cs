namespace Tumbletray.Game.Tests;

/// <summary>A new player's way through the first levels.</summary>
static class Journey
{
    /// <summary>Plays from the first start on, by taps alone.</summary>
    /// <param name="prepare">Called before the game starts up.</param>
    /// <returns>The frame in which the last level was won, and the next random number.</returns>
    public static (long Frames, int Next) Play(int levels, Action? prepare = null)
    {
        const int maxStepsPerLevel = 25;
        using var game = new TestGame();
        var driver = game.Driver;
        var player = new LevelPlayer(driver);
        prepare?.Invoke();
        GameStart.Start();
        for (int steps = 0; UserModel.Instance.CurLevel <= levels; steps++)
        {
            Assert.True(steps < maxStepsPerLevel * levels, $"There is no way on from level {UserModel.Instance.CurLevel}, where these are open: {OpenViews()}");
            if (RunningLevel.Instance.CanPickObjects) player.Play();
            else if (UIManager.Instance.IsOpen<UIGuideView>()) driver.Tap(UIManager.Instance.GetView<UIGuideView>()!.TargetPosition);
            else if (!IsOffered() && NextButton() is { } button) driver.Tap(button);
            // Closes offers and news.
            else Host.Current.Input.PressKey(Key.Escape);
            driver.RunSeconds(0.5f);
        }
        Assert.Empty(game.LoggedProblems);
        return (driver.Host.Clock.FrameCount, driver.Host.Random.Next());

        static string OpenViews() => string.Join(", ", Host.Current.Screen.Descendants<UIPanel>().Where(view => view.IsOpen).Select(view => view.Name));

        // An offer may cover the next button: a booster before a level, or a video after a win.
        static bool IsOffered() => UIManager.Instance.IsOpen<UIBoosterForVideoView>() || UIManager.Instance.IsOpen<UIAdBreakView>();

        static RectNode? NextButton() => Find<UILevelWonView>(view => view.ContinueButton)
            ?? Find<UIBeforeLevel>(view => view.StartButton)
            ?? Find<UITrayFullView>(ContinueButton)
            ?? Find<UITimeUpView>(ContinueButton)
            ?? Find<UIAgainView>(view => view.RetryButton)
            ?? Find<UIHallView>(view => view.HallHome.GetLevelButton());

        static RectNode ContinueButton(ReviveView view) => UserModel.Instance.Coin >= view.BuyButton.Price ? view.BuyButton : view.CloseBtn;

        static RectNode? Find<T>(Func<T, RectNode> button) where T : UIPanel
        {
            if (!UIManager.Instance.IsOpen<T>()) return null;
            var found = button(UIManager.Instance.GetView<T>()!);
            return found.IsLive && found.Scale == Vector3.One ? found : null;
        }
    }
}
