namespace Tumbletray.Game.Tests;

public class JourneyTests
{
    [Fact]
    public void NewPlayerCanPlayThroughThirtyLevels() => Play(30);

    /// <summary>The core game must not rely on features, so that each of them can be deleted.</summary>
    [Fact]
    public void CoreGameIsPlayableWithoutFeatures() => Play(15, hasFeatures: false);

    [Fact]
    public void PlayerWithoutLivesLearnsWhenTheNextOneComesEvenWithoutTheirShop()
    {
        using var game = new TestGame(clock: static () => new(2031, 5, 5, 10, 0, 0, TimeSpan.Zero));
        LeaveOutFeatures();
        game.StartUp();
        UserModel.Instance.SetLevel(Consts.FirstStarLevel, UIBeforeLevel.OnShow);
        Assert.True(UserModel.Instance.TryPay(UserModel.Instance.Lives, ItemType.Life, ChangeReason.GM));
        game.Driver.RunUntil(UIManager.Instance.IsOpen<UIBeforeLevel>);
        UIManager.Instance.GetView<UIBeforeLevel>()!.OnPlayTapped();
        Assert.Equal("Next life in 30:00", UIManager.Instance.GetView<UIToast>()!.Descendants<Label>().First().Text);
    }

    static void LeaveOutFeatures()
    {
        CoreFeatures core = new();
        GameController.Instance.Tables = core.Tables;
        GameController.Instance.Models = core.Models;
        GameController.Instance.WarmUps = core.WarmUps;
    }

    /// <summary>Otherwise a failed run couldn't be reproduced.</summary>
    [Fact]
    public void SameSeedGivesTheSameGame()
    {
        var outcomes = ParallelEnumerable.Range(0, 4).Select(static _ => Play(3)).ToArray();
        Assert.Single(outcomes.Distinct());
    }

    /// <summary>Plays from the first start on, by taps alone.</summary>
    /// <returns>The frame in which the last level was won, and the next random number.</returns>
    static (long Frames, int Next) Play(int levels, bool hasFeatures = true)
    {
        const int maxStepsPerLevel = 25;
        using var game = new TestGame();
        var driver = game.Driver;
        var player = new LevelPlayer(driver);
        if (!hasFeatures) LeaveOutFeatures();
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
