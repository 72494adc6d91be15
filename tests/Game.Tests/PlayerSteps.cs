namespace Tumbletray.Game.Tests;

/// <summary>What players do and wait for in many tests.</summary>
static class PlayerSteps
{
    /// <summary>Opens the hall and waits for its news: until the first pop-up is open, or until it is certain that none comes.</summary>
    public static void OpenHall(this Driver driver)
    {
        UIHallView.OnShow();
        driver.WaitForNews();
    }

    /// <summary>Opens the hall for a player at the given level, without its news.</summary>
    public static void OpenQuietHall(this Driver driver, int level)
    {
        UserModel.Instance.SetLevel(level, static () => UIHallView.OnShow());
        driver.FinishTransitions();
        HallHome.Instance!.ClearNews();
    }

    /// <summary>Waits until a pop-up is open in the hall, or until it is certain that none comes.</summary>
    public static void WaitForNews(this Driver driver)
    {
        // The news begins when the buttons have slid in.
        driver.FinishTransitions();
        bool isDone = driver.RunUntil(static () => UIManager.Instance.HasOpenView(UILayer.Dialog) || !HallHome.Instance!.IsShowingNews);
        Assert.True(isDone, "The hall's news never ends.");
    }

    /// <summary>Closes all pop-ups and comes to the hall anew. Then closes its news, one after another, until the given view opens.</summary>
    /// <returns>Whether the view has opened.</returns>
    public static bool VisitUntilOpen<T>(this Driver driver) where T : UIPanel
    {
        UIManager.Instance.CloseAll(UILayer.Dialog);
        driver.OpenHall();
        while (!UIManager.Instance.IsOpen<T>() && UIManager.Instance.HasOpenView(UILayer.Dialog))
        {
            UIManager.Instance.CloseAll(UILayer.Dialog);
            driver.WaitForNews();
        }
        return UIManager.Instance.IsOpen<T>();
    }

    /// <summary>Runs a few frames, in which the game notices a new date and saves its state.</summary>
    public static void RunMoment(this Driver driver) => driver.RunSeconds(0.1f);

    /// <summary>Waits until countdowns have changed and the end of an event has been noticed, which happens once a second.</summary>
    public static void WaitForCountdowns(this Driver driver) => driver.RunSeconds(1.1f);

    /// <summary>Waits until a view is open, and returns it.</summary>
    /// <param name="timeout">The longest time in seconds that a player may have to wait.</param>
    public static T WaitFor<T>(this Driver driver, float timeout = 30) where T : UIPanel
    {
        Assert.True(driver.RunUntil(UIManager.Instance.IsOpen<T>, timeout), $"{typeof(T).Name} doesn't open.");
        return UIManager.Instance.GetView<T>()!;
    }

    /// <summary>Waits until a view is closed.</summary>
    /// <inheritdoc cref="WaitFor{T}"/>
    public static void WaitUntilClosed<T>(this Driver driver, float timeout = 30) where T : UIPanel =>
        Assert.True(driver.RunUntil(static () => !UIManager.Instance.IsOpen<T>(), timeout), $"{typeof(T).Name} doesn't close.");

    /// <summary>Waits until a view is open and one of its buttons has stopped moving, then taps the button.</summary>
    public static void Press<T>(this Driver driver, Func<T, Button?> find) where T : UIPanel => driver.Tap(driver.WaitForButton(find));

    /// <summary>Waits until a view is open and one of its buttons accepts a tap, and returns the button.</summary>
    /// <param name="find">Returns the button, or null as long as there is none.</param>
    public static Button WaitForButton<T>(this Driver driver, Func<T, Button?> find) where T : UIPanel
    {
        var view = driver.WaitFor<T>(timeout: 5);
        Button? button = null;
        bool hasAppeared = driver.RunUntil(() => (button = find(view)) is { IsLive: true } && button.Scale == Vector3.One, timeout: 5);
        Assert.True(hasAppeared, $"A button of {typeof(T).Name} doesn't appear.");
        // Every button ignores the second half of a quick double tap, and buttons that pay or decide something also that of a slow one.
        driver.RunSeconds(button is GameButton { IgnoresEarlyTaps: true } ? 0.7f : 0.3f);
        return button!;
    }

    /// <summary>Waits for a chest that the player has to open, taps it open and takes out the rewards.</summary>
    /// <inheritdoc cref="WaitFor{T}"/>
    public static void OpenChest(this Driver driver, float timeout = 5)
    {
        var chest = driver.WaitFor<UIRewardBoxView>(timeout);
        bool isOpen = driver.RunUntil(() =>
        {
            // Until the chest has landed, taps have no effect.
            if (!chest.ShowsRewards) driver.Tap(Vector2.Zero);
            return chest.ShowsRewards;
        }, timeout: 5);
        Assert.True(isOpen, "The chest doesn't open.");
        driver.Tap(Vector2.Zero);
        driver.WaitUntilClosed<UIRewardBoxView>(timeout: 5);
    }

    /// <summary>Waits until the construction of a complete home is replayed, and skips the replay with a tap.</summary>
    public static void SkipReplay(this Driver driver)
    {
        bool isPlaying = driver.RunUntil(static () => Host.Current.Screen.Descendants<HomeReplay>().Any(static replay => replay.IsPlaying), timeout: 5);
        Assert.True(isPlaying, "No construction is replayed.");
        driver.Tap(Vector2.Zero);
    }

    /// <summary>Waits until rewards are visible, in a chest that opens by itself or without one, then takes them.</summary>
    public static void TakeRewards(this Driver driver)
    {
        bool areVisible = driver.RunUntil(static () => UIManager.Instance.GetOpenView<UIRewardBoxView>() is { ShowsRewards: true }
            || UIManager.Instance.GetOpenView<UIRewardsView>() is { ShowsRewards: true }, timeout: 5);
        Assert.True(areVisible, "No rewards are shown.");
        driver.Tap(Vector2.Zero);
        Assert.True(driver.RunUntil(static () => !UIManager.Instance.IsOpen<UIRewardBoxView>() && !UIManager.Instance.IsOpen<UIRewardsView>(), timeout: 4));
    }

    /// <summary>Returns the first visible button with a text; null if there is none.</summary>
    public static TextButton? MainButton(this UIPanel view) => view.Descendants<TextButton>().FirstOrDefault(static button => button.IsLive);

    /// <summary>Starts a level and waits until the player can play and all features have counted its start.</summary>
    public static void StartLevel(this Driver driver, int level)
    {
        UserModel.Instance.SetLevel(level, RunningLevel.StartAttempt);
        Assert.True(driver.RunUntil(static () => RunningLevel.Instance.CanPickObjects));
        const float untilStartIsCounted = 0.8f;
        driver.RunSeconds(untilStartIsCounted);
    }

    /// <summary>Lets a single feature count levels as won.</summary>
    public static void WinLevel(this ILevelObserver feature, int levels = 1)
    {
        for (int i = 0; i < levels; i++)
        {
            feature.LevelStarted();
            // Some features count the win while the cards are enumerated.
            _ = feature.LevelWon().Count();
        }
    }
}
