/*
 * Plays levels from start to finish in a simulated game and checks which views open, what the
 * player pays and which phase the level reaches. A test usually calls Start, which begins an
 * attempt, pays a life and waits until objects can be picked. It then brings about a win, a loss,
 * a pause or an attempt to close the window, and lets simulated time pass through game.Driver. The
 * helpers and assertions read the game's state through singletons such as RunningLevel.Instance
 * and UIManager.Instance, so the game must be started first, which the constructor does. The tests
 * of closing the window ask the game's own handler whether it wants to keep the window open.
 */
namespace Tumbletray.Game.Tests;

/// <summary>Tests the ways into, through and out of a level, using the buttons that a player presses.</summary>
public sealed class LevelScreenTests : IDisposable
{
    /// <summary>
    /// xUnit creates a new instance of this class for each test case, so each case gets a game of
    /// its own.
    /// </summary>
    readonly TestGame game = new();

    public LevelScreenTests()
    {
        game.StartUp();
    }

    /// <summary>
    /// Read anew at each use, so a test that moves on to another level or attempt doesn't hold on
    /// to an old reference.
    /// </summary>
    static RunningLevel Level => RunningLevel.Instance;

    public void Dispose()
    {
        // The game is disposed of before the check, so problems logged while it shuts down also
        // fail the test, and a failed check can't keep it from being disposed of.
        game.Dispose();
        Assert.Empty(game.LoggedProblems);
    }

    static UserModel Player => UserModel.Instance;

    /// <summary>
    /// Pays the life for the attempt itself, which is why many tests expect MaxLives - 1
    /// afterwards. Tests that need to act before the board is ready call SetLevel directly instead,
    /// because this method returns only once objects can be picked.
    /// </summary>
    void Start(int number)
    {
        Player.SetLevel(number, RunningLevel.StartAttempt);
        Player.TryPay(1, ItemType.Life, ChangeReason.PlayGameCost);
        WaitForBoard();
    }

    void WaitForBoard() =>
        Assert.True(game.Driver.RunUntil(() => Level.CanPickObjects));

    void WaitForHall()
    {
        // The hall view alone is not enough: the level's node must also be gone, or a level left
        // running behind the hall would go unnoticed. The message lists the open views, because a
        // timeout by itself doesn't tell where the player got stuck.
        bool isInHall = game.Driver.RunUntil(() => UIManager.Instance.IsOpen<UIHallView>() && !Level.Node.IsLive, timeout: 2);
        Assert.True(isInHall, $"These are open: {string.Join(", ", OpenViews.Select(static view => view.Name))}");
    }

    static IEnumerable<UIPanel> OpenViews => Host.Current.Screen.Descendants<UIPanel>().Where(static view => view.IsOpen);

    /// <summary>
    /// Callers rely on the driver to wait for the view. For example, FillTray returns while objects
    /// are still flying to the tray, and tests press a button of the resulting offer straight
    /// afterwards.
    /// </summary>
    void Press<T>(Func<T, Button> button) where T : UIPanel => game.Driver.Press(button);

    void PlayAndWin()
    {
        bool isWon = new LevelPlayer(game.Driver).Play();
        Assert.True(isWon);
    }

    /// <summary>
    /// Brings about a loss by filling all the slots with objects of different names, so that no two
    /// in the tray are alike. It needs a board that is ready and has at least SlotCount different
    /// names; with fewer, the tray wouldn't fill up. It calls the level directly rather than
    /// tapping the screen, so covered objects can be taken too.
    /// </summary>
    void FillTray()
    {
        var different = Level.Objects.DistinctBy(boardObject => boardObject.Name);
        // ToArray fixes the selection before the first tap, since the query would otherwise still
        // be reading Level.Objects while the taps change the level.
        foreach (var taken in different.Take(TrayDisplay.SlotCount).ToArray()) Level.OnObjectTapped(taken);
    }

    [Fact]
    public void SlowDoubleTapOnLeaveNeitherAnswersTheQuestionNorStartsAgain()
    {
        Start(12);
        game.Driver.Tap(UILevel.Instance!.PauseButton);
        Press<UIPauseView>(view => view.LeaveButton);
        TapAgain<UIPauseView>(view => view.LeaveButton);
        Press<UIQuitLostView>(view => view.LeaveButton);
        TapAgain<UIQuitLostView>(view => view.LeaveButton);
        Assert.True(UIManager.Instance.IsOpen<UIAgainView>());
        // One life for the single attempt. If the second tap had hit the retry button, another
        // life would be gone.
        Assert.Equal(Player.MaxLives - 1, Player.Lives);

        // Taps the place where the button of the earlier view was, 0.4 seconds after the first
        // press. It taps a position, not the button, so the tap reaches whatever view lies there
        // by now, as a player's slow double tap would.
        void TapAgain<T>(Func<T, Button> button) where T : UIPanel
        {
            game.Driver.RunSeconds(0.4f);
            game.Driver.Tap(Driver.CentreOf(button(UIManager.Instance.GetView<T>()!)));
        }
    }

    [Theory]
    [InlineData(11, true)]
    [InlineData(12, false)]
    public void WinLeadsToTheNextLevelOrToTheHall(int number, bool startsNextLevel)
    {
        Start(number);
        Assert.Equal(Player.MaxLives - 1, Player.Lives);
        PlayAndWin();
        Press<UILevelWonView>(view => view.ContinueButton);

        Assert.Equal(number + 1, Player.CurLevel);
        Assert.Equal(startsNextLevel ? 0 : 1, Player.Star);
        // The win at 12 gives the life back, so the player has all lives in the hall. After 11 the
        // next level starts at once, and its attempt leaves the player one life short again.
        Assert.Equal(startsNextLevel ? Player.MaxLives - 1 : Player.MaxLives, Player.Lives);
        if (startsNextLevel) WaitForBoard();
        else WaitForHall();
    }

    [Fact]
    public void VideoAddsCoinsToAWin()
    {
        Start(20);
        PlayAndWin();
        // Read after the win and before the video, so that the difference of 25 comes from the
        // video alone and not from the win's own reward.
        long coins = Player.Coin;
        Press<UILevelWonView>(view => view.AdButton);
        game.Driver.WaitFor<UIFilmView>();
        game.Driver.WaitUntilClosed<UIFilmView>(timeout: 60);
        Assert.Equal(coins + 25, Player.Coin);
        WaitForHall();
    }

    [Fact]
    public void EscapePausesTheLevelAndThenResumesIt()
    {
        Start(5);
        Escape();
        Assert.True(UIManager.Instance.IsOpen<UIPauseView>());
        Escape();
        Assert.False(UIManager.Instance.IsOpen<UIPauseView>());
        Assert.True(Level.IsInProgress);

        void Escape()
        {
            Host.Current.Input.PressKey(Key.Escape);
            // Lets the views finish opening or closing, so that the second Escape meets a settled
            // pause view and the assertions see the final state.
            game.Driver.FinishTransitions();
        }
    }

    [Fact]
    public void FullTrayCostsCoinsOrTheLevel()
    {
        Start(13);
        FillTray();
        Press<UITrayFullView>(view => view.BuyButton);
        // The player starts with 1000 coins and the first continuation costs 1000, which leaves
        // nothing for the second loss below.
        Assert.Equal(0, Player.Coin);
        WaitForBoard();
        Assert.Empty(Level.Tray.Objects);

        // The coins don't suffice a second time. The offer stays open, even after a visit to the shop, until the player declines it.
        FillTray();
        Press<UITrayFullView>(view => view.BuyButton);
        game.Driver.RunSeconds(1);
        Press<UIShopview>(view => view.CloseBtn);
        // An extra Escape after the shop must not leave the level.
        game.Driver.RunSeconds(0.5f);
        Host.Current.Input.PressKey(Key.Escape);
        game.Driver.FinishTransitions();
        Assert.True(UIManager.Instance.IsOpen<UITrayFullView>());
        Press<UITrayFullView>(view => view.CloseBtn);

        Press<UIAgainView>(view => view.RetryButton);
        WaitForBoard();
        // Two lives are gone: one for the first attempt and one for the retry. The paid
        // continuation took none.
        Assert.Equal(Player.MaxLives - 2, Player.Lives);
        // The attempt before the retry had two losses, and they must not carry over into the new
        // one.
        Assert.Equal(0, Level.FailCount);
    }

    [Fact]
    public void GivingUpAStreakTakesTwoSeparatePresses()
    {
        Player.SetLevel(16);
        // Set before the attempt starts, so that there is a streak to lose when the player
        // declines the offer.
        WinningStreakModel.Instance.Data.Wins = 3;
        Start(16);
        FillTray();
        game.Driver.WaitForButton<UITrayFullView>(view => view.CloseBtn);
        // Two Escapes half a second apart must not count as two separate presses: the offer has to
        // be there still when the test waits for its button again.
        for (int press = 0; press < 2; press++)
        {
            Host.Current.Input.PressKey(Key.Escape);
            game.Driver.RunSeconds(0.5f);
        }

        // An extra Escape after a film must not give up either.
        game.Driver.WaitForButton<UITrayFullView>(view => view.CloseBtn);
        Press<UITrayFullView>(view => view.AdButton);
        Press<UIFilmView>(view => view.CloseBtn);
        Press<UIFilmView>(view => view.LeaveButton);
        game.Driver.WaitUntilClosed<UIFilmView>();
        Host.Current.Input.PressKey(Key.Escape);
        // This press succeeds only if the Escape right after the film left the offer open.
        Press<UITrayFullView>(view => view.BuyButton);
        WaitForBoard();

        // The next offer has to be declined twice again.
        FillTray();
        Press<UITrayFullView>(view => view.CloseBtn);
        // The first press only leads to a further question, so the phase is still Failed. The
        // second one gives the level up.
        Assert.Equal(LevelPhase.Failed, Level.Phase);
        Press<UITrayFullView>(view => view.CloseBtn);
        Assert.Equal(LevelPhase.GivenUp, Level.Phase);
    }

    [Fact]
    public void ContinuingCostsMoreUntilTheThirdLossOfAnAttempt()
    {
        Start(13);
        // Together with the 1000 coins at the start this makes 10000. The four prices add up to
        // 9000, so no purchase fails for lack of coins.
        Player.AddCurrency(9000, ItemType.Coin, ChangeReason.GM);
        List<long> prices = [];
        for (int loss = 0; loss < 4; loss++)
        {
            FillTray();
            long coinsBefore = Player.Coin;
            Press<UITrayFullView>(view => view.BuyButton);
            prices.Add(coinsBefore - Player.Coin);
            WaitForBoard();
        }
        Assert.Equal((long[])[1000, 2000, 3000, 3000], prices);
    }

    /// <summary>The level is already lost, so going to the team costs nothing more.</summary>
    [Fact]
    public void PlayerWithoutLivesCanGoToTheTeamPage()
    {
        Start(40);
        // Takes the lives that are left after Start, so that the retry button has to lead to the
        // offer of lives instead of a new attempt.
        Player.TryPay(Player.Lives, ItemType.Life, ChangeReason.GM);
        Level.GiveUp();
        UIAgainView.OnShow();
        Press<UIAgainView>(view => view.RetryButton);
        Press<UIBuyLivesView>(view => view.FreeButton);
        Press<UITeamLivesView>(view => view.Descendants<TextButton>().First(button => button.IsLive));
        WaitForHall();
        Assert.Equal(HallTab.Team, UIHallView.Instance!.CurrentPage);
    }

    [Fact]
    public void RetryButtonShowsNoCostOnceLivesBecomeUnlimited()
    {
        Start(40);
        Level.GiveUp();
        UIAgainView.OnShow();
        game.Driver.FinishTransitions();
        Assert.True(CostsALife());
        Player.Grant(ItemId.UnlimitedLives, 600, ChangeReason.GM);
        // The test runs no frame between the grant and this check, so the view that is already
        // open must react to the grant itself.
        Assert.False(CostsALife());

        static bool CostsALife()
        {
            var labels = UIManager.Instance.GetView<UIAgainView>()!.RetryButton.Descendants<Label>();
            // A label that is hidden but still has the text must not count, hence the check of
            // IsLive.
            return labels.Any(static label => label is { IsLive: true, Text: "-1" });
        }
    }

    /// <summary>The tutorial must not use up boosters, and the booster that it selects must not stay selected for later levels.</summary>
    [Fact]
    public void TutorialUsesUpNoBoosterAndKeepsNoneSelected()
    {
        Start(10);
        var magnet = UILevel.Instance!.Boosters[Booster.Magnet];
        Assert.True(game.Driver.RunUntil(() => Level.Tutorials.GuidedObject is not null, timeout: 5));
        int magnets = BoosterModel.Instance.CountOf(magnet.Type);
        game.Driver.Tap(magnet);
        Assert.Equal(magnets, BoosterModel.Instance.CountOf(magnet.Type));
        game.Driver.Tap(UIManager.Instance.GetView<UIGuideView>()!.TargetPosition);
        // The tray must hold exactly one object, the first that the level needs. That shows that
        // the guided tap picked the intended object and that the free magnet took nothing else.
        Assert.Equal([Level.NeededKeys.First()], Level.Tray.Objects.Select(boardObject => boardObject.Name));

        // Opens the view before the level rather than the level itself, because this tutorial has
        // the player choose a booster there.
        Player.SetLevel(14, UIBeforeLevel.OnShow);
        game.Driver.WaitFor<UIGuideView>(timeout: 5);
        game.Driver.RunSeconds(1);
        game.Driver.Tap(UIManager.Instance.GetView<UIGuideView>()!.TargetPosition);
        Assert.True(ChosenBoosters.Instance.IsChosen(Booster.Clock));
        // The clock is chosen for this level, but as a free choice. Had it been recorded as one of
        // the player's own, it would be selected again later.
        Assert.False(BoosterModel.Instance.WasChosen(Booster.Clock, isFree: false));
    }

    /// <summary>Two views that both lead out of a level must not be open at the same time.</summary>
    [Fact]
    public void LostLevelCannotBePaused()
    {
        Start(13);
        FillTray();
        // Tries both ways to pause, the button and the loss of window focus, while the tray is
        // full. The two seconds give a late pause view time to open.
        game.Driver.Tap(UILevel.Instance!.PauseButton);
        Host.Current.Input.SetWindowFocus(false);
        game.Driver.RunSeconds(2);
        Assert.True(UIManager.Instance.IsOpen<UITrayFullView>());
        Assert.False(UIManager.Instance.IsOpen<UIPauseView>());
    }

    [Fact]
    public void ExtraTimeIsFreeInTheFirstLevels()
    {
        Start(2);
        // One second more than the level allows, so that the time runs out without a move.
        game.Driver.RunSeconds(Level.TotalSeconds + 1);
        Press<UITimeUpView>(view => view.BuyButton);
        // These are the coins that the player starts with, so the purchase cost nothing.
        Assert.Equal(1000, Player.Coin);
        WaitForBoard();
        Assert.InRange(Level.SecondsLeft, 60, 62);

        game.Driver.RunSeconds(61);
        Press<UITimeUpView>(view => view.CloseBtn);
        Press<UIAgainView>(view => view.CloseBtn);
        WaitForHall();
        Assert.Equal(2, Player.CurLevel);
    }

    [Theory]
    [InlineData(4)]
    [InlineData(14)]
    public void ClockStopsWhilePausedAndLeavingCostsALife(int number)
    {
        Start(number);
        game.Driver.Tap(UILevel.Instance!.PauseButton);
        // Read once the level is paused. Time then passes in the pause, and the value must be the
        // same right after resuming.
        int secondsLeft = Level.SecondsLeft;
        game.Driver.RunSeconds(3);
        Press<UIPauseView>(view => view.ResumeButton);
        Assert.Equal(secondsLeft, Level.SecondsLeft);
        game.Driver.RunSeconds(2);
        Assert.True(Level.SecondsLeft < secondsLeft);

        Host.Current.Input.SetWindowFocus(false);
        game.Driver.RunSeconds(3);
        Host.Current.Input.SetWindowFocus(true);
        secondsLeft = Level.SecondsLeft;
        // The pause view is still open although the window has its focus back, so regaining focus
        // alone doesn't resume the level.
        Press<UIPauseView>(view => view.LeaveButton);
        PressLeaveView(view => view.StayButton);
        game.Driver.RunSeconds(2);
        // Choosing to stay resumes the level directly, without a further press in the pause view,
        // so the clock runs again.
        Assert.True(Level.SecondsLeft < secondsLeft);

        game.Driver.Tap(UILevel.Instance.PauseButton);
        Press<UIPauseView>(view => view.LeaveButton);
        PressLeaveView(view => view.LeaveButton);
        // Neither the clock nor a tutorial continues in a level that was left.
        game.Driver.RunSeconds(Level.SecondsLeft + 2);
        Assert.Equal([typeof(UIAgainView)], OpenViews.Where(static view => view != UILevel.Instance).Select(static view => view.GetType()));
        Press<UIAgainView>(view => view.CloseBtn);
        WaitForHall();
        Assert.Equal(Player.MaxLives - 1, Player.Lives);

        // The question has a different view below FirstStarLevel than from there on. Of the two
        // cases, 4 gets UILevelExitView and 14 gets UIQuitLostView.
        void PressLeaveView(Func<LeaveView, Button> button)
        {
            if (number < Consts.FirstStarLevel) Press<UILevelExitView>(button);
            else Press<UIQuitLostView>(button);
        }
    }

    [Fact]
    public void FingerReleasedWhilePausedPicksNothing()
    {
        Start(4);
        // Looks for an object that isn't covered at its own position. Otherwise the finger would
        // press another object, or none.
        var boardObject = Level.Objects.First(boardObject => SelectController.ObjectAt(PositionOf(boardObject)) == boardObject);
        Host.Current.Input.Press(PositionOf(boardObject), finger: 1);
        // Lets the game notice the finger before the pause, so that the release comes in the
        // middle of a selection.
        game.Driver.RunFrames(2);
        game.Driver.Tap(UILevel.Instance!.PauseButton);
        game.Driver.RunSeconds(0.2f);
        Host.Current.Input.Release(finger: 1);
        game.Driver.RunSeconds(1);
        Assert.Empty(Level.Tray.Objects);

        static Vector2 PositionOf(BoardObject boardObject) =>
            GameController.Instance.ObjectCamera!.ToScreen(boardObject.Node.WorldPosition);
    }

    /// <summary>Tries to close the window. Returns whether the game keeps it open to ask the player first.</summary>
    static bool IsAskedBeforeClosing() => Host.Current.Input.KeepsWindowOpen!();

    [Theory]
    [InlineData(LevelPhase.None)]
    [InlineData(LevelPhase.Dealing)]
    public void ClosingTheWindowInALevelFirstWarnsOfTheCost(LevelPhase phaseAtFirstAttempt)
    {
        // Enters the level without waiting for the board, so that the first attempt to close can
        // come in the phase under test, before any object can be picked.
        Player.SetLevel(16, static () => RunningLevel.Enter(ChangeReason.PlayGameCost));
        Assert.True(game.Driver.RunUntil(() => Level.Phase == phaseAtFirstAttempt));
        bool isAsked = IsAskedBeforeClosing();
        Assert.True(isAsked);
        // The player sees the question as soon as the board is uncovered.
        Assert.True(game.Driver.RunUntil(static () => !UITransitionView.IsShown));
        Press<UIQuitLostView>(view => view.StayButton);
        WaitForBoard();

        isAsked = IsAskedBeforeClosing();
        Assert.True(isAsked);
        Press<UIQuitLostView>(view => view.StayButton);
        game.Driver.RunSeconds(1);

        // Pausing doesn't save the life, so the player is asked again.
        game.Driver.Tap(UILevel.Instance!.PauseButton);
        game.Driver.RunSeconds(0.5f);
        isAsked = IsAskedBeforeClosing();
        // A second attempt right after the first is taken for a double click, so the game still
        // keeps the window open. Half a second later the player has had time to read the question,
        // and a further attempt may close the window.
        bool isDoubleClickAnswer = !IsAskedBeforeClosing();
        Assert.True(isAsked);
        Assert.False(isDoubleClickAnswer);
        game.Driver.RunSeconds(0.5f);
        isAsked = IsAskedBeforeClosing();
        Assert.False(isAsked);
        Press<UIQuitLostView>(view => view.LeaveButton);
        Assert.True(Host.Current.ShouldClose);
    }

    [Fact]
    public void ClosingTheWindowBetweenALossAndTheNextMoveAsksFirst()
    {
        Start(13);
        // With the 1000 coins at the start this makes 3000, from which both continuations below
        // are paid.
        Player.AddCurrency(2000, ItemType.Coin, ChangeReason.GM);
        FillTray();
        LoseAndGoOn<UITrayFullView>();
        // Stops a second before the time is up, so that LoseAndGoOn sees the loss as it happens
        // and can try to close the window from then on.
        game.Driver.RunSeconds(Level.SecondsLeft - 1);
        LoseAndGoOn<UITimeUpView>();

        void LoseAndGoOn<T>() where T : ReviveView
        {
            Assert.True(game.Driver.RunUntil(() => Level.Phase == LevelPhase.Failed));
            // Between the loss and the moment when the offer has fully appeared, the player can't
            // yet see the cost, so the game must ask. A view that isn't open yet counts as not
            // appeared.
            AssertAskedUntil(() => UIManager.Instance.GetOpenView<T>()?.HasAppeared == true);
            // Now the offer to go on shows the cost.
            Assert.False(IsAskedBeforeClosing());
            Press<T>(view => view.BuyButton);
            Assert.Equal(LevelPhase.Resuming, Level.Phase);
            AssertAskedUntil(() => Level.Phase == LevelPhase.Playing);
            WaitForBoard();
        }

        // Tries to close the window in each frame, and stays each time.
        void AssertAskedUntil(Func<bool> condition) => Assert.True(game.Driver.RunUntil(() =>
        {
            if (condition()) return true;
            Assert.True(IsAskedBeforeClosing());
            // Without this, the attempt in a later frame would meet an open question and could
            // count as the answer to it.
            UIManager.Instance.Hide<UIQuitLostView>();
            return false;
        }));
    }

    /// <summary>After the purchase of the golden pass, a celebration hides the offer to go on, and with it what leaving costs.</summary>
    [Fact]
    public void ClosingTheWindowWhileTheOfferToGoOnIsHiddenAsksFirst()
    {
        Start(13);
        FillTray();
        game.Driver.WaitFor<UITrayFullView>();
        // The offer has to appear fully first, since until then the game still asks.
        game.Driver.FinishTransitions();
        Assert.False(IsAskedBeforeClosing());
        UIGoldenPassBoughtView.OnShow();
        Assert.True(IsAskedBeforeClosing());
        Press<UIQuitLostView>(view => view.StayButton);
        Assert.True(UIManager.Instance.IsOpen<UITrayFullView>());
    }

    [Fact]
    public void LeavingRightAfterPayingEndsTheLevel()
    {
        Start(13);
        FillTray();
        Press<UITrayFullView>(view => view.BuyButton);
        Assert.Equal(LevelPhase.Resuming, Level.Phase);
        Assert.True(IsAskedBeforeClosing());
        Press<UIQuitLostView>(view => view.LeaveButton);
        Assert.True(Host.Current.ShouldClose);
        // Gives the paid continuation time to finish. It must not bring the level back to play
        // after the player has left.
        game.Driver.RunSeconds(2);
        Assert.Equal(LevelPhase.GivenUp, Level.Phase);
    }

    /// <summary>Otherwise the question would still be open in the hall, where leaving would count as a loss.</summary>
    [Fact]
    public void WinByLightningClosesTheQuestionWhetherToLeave()
    {
        Start(13);
        Assert.True(IsAskedBeforeClosing());
        // Takes all objects that the targets name at once, which wins the level while the question
        // is open.
        Level.CollectFromBoard([.. Level.Objects.Where(boardObject => Level.Targets.Any(target => target.Name == boardObject.Name))]);
        Press<UILevelWonView>(view => view.ContinueButton);
        WaitForHall();
        Assert.False(UIManager.Instance.IsOpen<UIQuitLostView>());
    }

    [Fact]
    public void LossClosesTheQuestionWhetherToLeave()
    {
        Start(16);
        FillTray();
        // The last objects are still flying to the tray.
        Assert.True(IsAskedBeforeClosing());
        game.Driver.WaitFor<UITrayFullView>();
        game.Driver.RunFrames(1);
        Assert.False(UIManager.Instance.IsOpen<UIQuitLostView>());
    }

    [Fact]
    public void ClosingTheWindowOnTheWayToTheNextLevelAsksFirst()
    {
        // Level 11 leads straight into the next level, so there is a transition without the hall
        // in between.
        Start(11);
        PlayAndWin();
        Press<UILevelWonView>(view => view.ContinueButton);
        Assert.True(game.Driver.RunUntil(static () => UITransitionView.IsShown));
        bool isAsked = IsAskedBeforeClosing();
        Assert.True(isAsked);
        Assert.True(game.Driver.RunUntil(() => Level.Phase == LevelPhase.Playing));
        // The question was asked during the transition and must still be open once the next level
        // is in play, or the player would never get to answer it.
        Assert.True(UIManager.Instance.IsOpen<UIQuitLostView>());
    }

    [Fact]
    public void ClosingTheWindowDuringATutorialAsksFirst()
    {
        const int withNewBooster = 9;
        Start(withNewBooster);
        game.Driver.WaitFor<UIGuideView>();
        bool isAsked = IsAskedBeforeClosing();
        Assert.True(isAsked);
        Assert.False(UIManager.Instance.IsOpen<UIGuideView>());
        Press<UILevelExitView>(view => view.StayButton);
        // The question hid the guide, and staying must bring it back, or the tutorial could not go
        // on.
        Assert.True(UIManager.Instance.IsOpen<UIGuideView>());
    }

    [Fact]
    public void ClosingTheWindowDuringAVideoShowsFirstWhatTheLevelHasAtStake()
    {
        Start(16);
        LevelVideos.TryOfferOnce(ScheduleNode.ps_v_lvTools);
        LevelVideos.Show(ScheduleNode.ps_v_lvTools, static () => { });
        game.Driver.WaitFor<UIFilmView>();
        bool isAsked = IsAskedBeforeClosing();
        Assert.True(isAsked);
        // The attempt closes the film, so that the question isn't hidden behind it.
        Assert.False(UIManager.Instance.IsOpen<UIFilmView>());
        Press<UIQuitLostView>(view => view.StayButton);

        WaitForBoard();
        FillTray();
        Press<UITrayFullView>(view => view.AdButton);
        game.Driver.WaitFor<UIFilmView>();
        isAsked = IsAskedBeforeClosing();
        Assert.True(isAsked);
        Assert.False(UIManager.Instance.IsOpen<UIFilmView>());
        // The offer to go on shows what is at stake.
        isAsked = IsAskedBeforeClosing();
        // The film is gone and the offer is visible again, so a second attempt needs no question,
        // unlike the first, which the film covered.
        Assert.False(isAsked);
    }

    [Fact]
    public void EarlyLevelAsksBeforeClosingOnlyIfItCostsALife()
    {
        Player.Grant(ItemId.UnlimitedLives, 60, ChangeReason.GM);
        Start(4);
        bool isAsked = IsAskedBeforeClosing();
        Assert.False(isAsked);

        // Moves the clock by the 60 seconds for which lives were unlimited, so the next attempt
        // costs a life again.
        GameTime.Move(TimeSpan.FromMinutes(1));
        Start(4);
        isAsked = IsAskedBeforeClosing();
        Assert.True(isAsked);
        Press<UILevelExitView>(view => view.StayButton);
        game.Driver.RunSeconds(1);
        isAsked = IsAskedBeforeClosing();
        Assert.True(isAsked);
        Press<UILevelExitView>(view => view.LeaveButton);
        Assert.True(Host.Current.ShouldClose);
        // Only the second attempt took a life. The first fell in the unlimited time, and leaving
        // takes no further one.
        Assert.Equal(Player.MaxLives - 1, Player.Lives);
    }

    [Fact]
    public void FirstTutorialWaitsUntilThePausedLevelIsResumed()
    {
        Player.SetLevel(1, RunningLevel.StartAttempt);
        // Takes the focus away before the board is ready, so that the pause comes ahead of the
        // tutorial's first step.
        Host.Current.Input.SetWindowFocus(false);
        game.Driver.WaitFor<UIPauseView>();
        game.Driver.RunSeconds(3);
        Assert.False(UIManager.Instance.IsOpen<UIGuideView>());
        Host.Current.Input.SetWindowFocus(true);
        Press<UIPauseView>(view => view.ResumeButton);
        game.Driver.WaitFor<UIGuideView>(timeout: 1);
    }

    [Fact]
    public void HandGuidesThePlayerThroughTheFirstLevel()
    {
        Start(1);
        for (int tap = 0; tap < 3; tap++)
        {
            // Gives the hand time to move on to the next object, since GuidedObject is read right
            // afterwards.
            game.Driver.RunSeconds(1);
            // Only the object that the hand points at can be taken.
            var shown = Level.Tutorials.GuidedObject!;
            game.Driver.Tap(LevelPlayer.TapPointOf(Level.Objects.First(boardObject => boardObject != shown))!.Value);
            // In the first round, for example, the tap on another object leaves the tray at 0 and
            // the tap on the shown one brings it to 1.
            Assert.Equal(tap, Level.Tray.Objects.Count);
            game.Driver.Tap(LevelPlayer.TapPointOf(shown)!.Value);
            Assert.Equal(tap + 1, Level.Tray.Objects.Count);
        }
        // The next tutorial step waits while the level is paused.
        game.Driver.Tap(UILevel.Instance!.PauseButton);
        game.Driver.RunSeconds(2);
        Assert.False(UIManager.Instance.IsOpen<UIGuideView>());
        Press<UIPauseView>(view => view.ResumeButton);
        game.Driver.RunSeconds(0.3f);
        Assert.True(UIManager.Instance.IsOpen<UIGuideView>());
        // This step has no object to hit, so a tap at the origin is enough to close it.
        game.Driver.Tap(Vector2.Zero);
        Assert.False(UIManager.Instance.IsOpen<UIGuideView>());
        PlayAndWin();
        Press<UILevelWonView>(view => view.ContinueButton);
        WaitForBoard();
    }
}
