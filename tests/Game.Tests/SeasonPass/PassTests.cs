/*
 * Plays the season pass through its model and views on a simulated clock, from the first pop-up to
 * the payout of a finished season. Tests start a `TestGame` and then reach the models through
 * static `Instance` properties, while `game.Driver` runs the frames that views and countdowns
 * need. A restart is played by disposing one game and passing the same `PreferenceStore` to the
 * next `Start`, so progress has to carry over through the store. Moving 31 days on from
 * `TestGame.Monday` ends the season; unclaimed rewards are then paid once, and later stars count
 * for the following season.
 */
namespace Tumbletray.Game.Tests;

public sealed class PassTests
{
    static UserModel Player => UserModel.Instance;

    static PassModel Pass => PassModel.Instance;

    /// <summary>
    /// The caller owns the returned game and has to dispose it. Tests that restart close the first
    /// game before they start another on the same store, since the models are shared statics.
    /// </summary>
    static TestGame Start(PreferenceStore store, DateTimeOffset at, TimeZoneInfo? zone = null)
    {
        var game = TestGame.AtLevel(20, store, at, zone);
        TutorialModel.Instance.SkipAll();
        return game;
    }

    /// <summary>Opens the hall and returns the season pass pop-up, or null if none appears.</summary>
    static UINewSeasonView? Visit(TestGame game)
    {
        // The clock may have jumped by a month since the last visit, which would leave an old time
        // here. The stamp therefore comes before the hall is shown. If the pop-up doesn't open
        // within 5 seconds, the result is null.
        WelcomeBackModel.Instance.Data.LastOpenTime = GameTime.Now.Ticks;
        UIHallView.OnShow();
        return game.Driver.RunUntil(() => UIManager.Instance.IsOpen<UINewSeasonView>(), timeout: 5)
            ? UIManager.Instance.GetView<UINewSeasonView>()
            : null;
    }

    [Fact]
    public void PassButtonStaysUntilTheSeasonIsSettled()
    {
        using var game = Start(new(), TestGame.Monday);
        Visit(game)!.OnCloseClick();
        // This is past the end of the season, but nothing has settled it yet, so the button has to
        // stay and read "Ended".
        GameTime.Move(TimeSpan.FromDays(31));
        Assert.Equal("Ended", TimeOnButton());
        // The next season is already running, but the page still shows the old one.
        UISeasonPassView.OnShow();
        game.Driver.RunSeconds(1.1f);
        Assert.Equal("Ended", UIManager.Instance.GetView<UISeasonPassView>()!.Descendants<Countdown>().First().Text);
        UIManager.Instance.GetView<UISeasonPassView>()!.OnCloseClick();
        Pass.Settle();
        Assert.Null(TimeOnButton());

        // Finds the pass button by its progress text "0/10", which holds only as long as the test
        // earns no keys, and returns the other live text on that button. No match gives null,
        // which is how a missing button shows up. The driver first runs a little over a second so
        // that the texts can catch up with the moved clock.
        string? TimeOnButton()
        {
            game.Driver.RunSeconds(1.1f);
            var buttons = UIHallView.Instance!.Descendants<EventButton>()
                .Select(static button => button.Descendants<Label>().Where(static label => label.IsLive).Select(static label => label.Text).ToArray());
            return buttons.FirstOrDefault(static texts => texts.Contains("0/10"))?.First(static text => text != "0/10");
        }
    }

    /// <summary>The shop also sells the pass, and it can be opened on top of the offer.</summary>
    [Fact]
    public void PassBoughtInTheShopIsNoLongerOfferedAfterALoss()
    {
        using var game = Start(new(), TestGame.Monday);
        Visit(game)!.OnCloseClick();
        PlayerHistory.Instance.DaysPlayed = 2;
        UITrayFullView.OnShow();
        game.Driver.FinishTransitions();
        Assert.True(IsPassOffered());
        // The shop lies over the lost level's view while the pass is bought on the model. The view
        // below must have dropped its offer once the shop is hidden and a second has passed.
        UIShopview.OnShow();
        game.Driver.RunSeconds(1);
        Pass.BuyGoldenPass();
        UIManager.Instance.Hide<UIShopview>();
        game.Driver.RunSeconds(1);
        Assert.False(IsPassOffered());

        static bool IsPassOffered() => UIManager.Instance.GetView<UITrayFullView>()!.Descendants<UILevelGatePass>().Any();
    }

    [Fact]
    public void SeasonIsPaidOnceAndLaterKeysCountForTheNextOne()
    {
        var store = new PreferenceStore();
        long coinsBefore;
        using (var game = Start(store, TestGame.Monday))
        {
            Assert.NotNull(Visit(game));
            Assert.True(Pass.IsSeasonRunning());
            bool isBought = Pass.BuyGoldenPass();
            bool isBoughtTwice = Pass.BuyGoldenPass();
            Assert.True(isBought);
            Assert.False(isBoughtTwice);
            Assert.Equal(1, Player.Frame);
            Assert.Equal(1, Player.NameStyle);
            Assert.Equal(8, Player.MaxLives);
            // The purchase raises the limit on lives, and the wait for the next life has to begin
            // with one full interval.
            Assert.Equal(UserModel.SecondsPerLife, Player.NextLifeTime - GameTime.Seconds);
            // 45 stars bring the pass to level 6 with 4 keys left over. For comparison, 10 stars
            // reach level 3 and 20 stars reach level 4 in a fresh season.
            Player.AddCurrency(45, ItemType.Star, ChangeReason.PassLevel);
            Assert.Equal(6, Pass.Data.Level);
            Assert.Equal(4, Pass.Data.Keys);
            // Read after the purchase and the level-ups, so the difference checked later consists
            // of the season's payout alone.
            coinsBefore = Player.Coin;
        }
        // In another time zone it is still the same season.
        using (Start(store, TestGame.Monday.AddDays(1), TimeZoneInfo.CreateCustomTimeZone("far", TimeSpan.FromHours(9), "far", "far")))
        {
            Pass.StartPass();
            Assert.Equal(6, Pass.Data.Level);
            Assert.True(Pass.Data.HasGoldenPass);
        }
        using (var game = Start(store, TestGame.Monday.AddDays(31)))
        {
            // The old season is over but not settled. Its level must stay at 6, and these 20 stars
            // have to be kept for the next season.
            Player.AddCurrency(20, ItemType.Star, ChangeReason.PassLevel);
            Assert.Equal(6, Pass.Data.Level);
            // The game is closed while the pop-up is open.
            Assert.NotNull(Visit(game));
            // The visit itself pays the unclaimed rewards, 1250 coins in total, before the player
            // has touched the pop-up.
            Assert.Equal(coinsBefore + 100 + 150 + 500 + 500, Player.Coin);
        }
        using (var game = Start(store, TestGame.Monday.AddDays(31)))
        {
            // The restart happens at the same moment on the same store. A payout that wasn't saved
            // with the settlement would bring 2500 coins here instead of 1250. Level 4 comes from
            // the 20 stars earned before the settlement, and the golden pass and its frame are
            // gone with the old season.
            Assert.NotNull(Visit(game));
            Assert.Equal(coinsBefore + 1250, Player.Coin);
            Assert.Equal(4, Pass.Data.Level);
            Assert.False(Pass.Data.HasGoldenPass);
            Assert.Equal(0, Player.Frame);
            Assert.Empty(game.LoggedProblems);
        }
    }

    /// <summary>Some players start a level before the hall has introduced the season pass.</summary>
    [Fact]
    public void StarsCountForTheSeasonBeforeThePassIsIntroduced()
    {
        var store = new PreferenceStore();
        long coinsBefore;
        using (var game = Start(store, TestGame.Monday))
        {
            UIHallView.OnShow();
            // A single frame opens the hall without waiting for the pop-up, so the stars below
            // arrive before the pass has been introduced.
            game.Driver.RunFrames(1);
            Player.AddCurrency(10, ItemType.Star, ChangeReason.PassLevel);
            Assert.Equal(3, Pass.Data.Level);
            coinsBefore = Player.Coin;
        }
        using (var game = Start(store, TestGame.Monday.AddDays(31)))
        {
            Assert.NotNull(Visit(game));
            Assert.Equal(coinsBefore + 100, Player.Coin);
            // That visit has started the next season.
            Player.AddCurrency(10, ItemType.Star, ChangeReason.PassLevel);
            // Level 3 again shows a fresh start: added to the 10 stars of the old season, these
            // would make 20 and reach level 4.
            Assert.Equal(3, Pass.Data.Level);
        }
        // The visit a day earlier paid out the old season, so the introduction of the new one must
        // still be due.
        using (var game = Start(store, TestGame.Monday.AddDays(32))) Assert.True(Visit(game)!.IntroducesSeason);
    }

    [Fact]
    public void NewSeasonIsAnnouncedDirectlyWhenAllRewardsWereClaimed()
    {
        using var game = Start(new(), TestGame.Monday);
        Visit(game)!.OnCloseClick();
        // With nothing left to pay, the pop-up has no old season to report and can go straight to
        // the introduction. The check for a non-empty result makes sure that there was something
        // to claim.
        var claimed = Pass.ClaimAll();
        Assert.NotEmpty(claimed);
        UIHallView.OnClose();
        GameTime.Move(TimeSpan.FromDays(31));
        Assert.True(Visit(game)!.IntroducesSeason);
        Assert.True(Pass.IsSeasonRunning());
        Assert.Equal(ActivityStatus.ActivityLive, Schedule.Instance.CheckActivityStatus(ScheduleNode.ps_battlePass, ((IHallEvent)Pass).IsTakingPart));
        Assert.Empty(game.LoggedProblems);
    }

    [Fact]
    public void PassRewardsArePaidOnceOnADoubleTap()
    {
        using var game = Start(new(), TestGame.Monday);
        Pass.StartPass();
        Pass.AddKey(25);
        UISeasonPassView.OnShow();
        game.Driver.FinishTransitions();
        var view = UIManager.Instance.GetView<UISeasonPassView>()!;
        long coinsBefore = Player.Coin;
        var row = view.ScrollToRow(2)!;
        // Both taps come without a frame in between, so the first one has to mark the reward as
        // claimed at once. Together with the refused paid reward, they may add only the 100 coins
        // of the free one.
        row.Free.OnRewardTapped();
        row.Free.OnRewardTapped();
        // This reward needs the golden pass.
        row.Paid.OnRewardTapped();
        Assert.Equal(coinsBefore + 100, Player.Coin);
        game.Driver.FinishTransitions();
        Pass.BuyGoldenPass();
        Assert.True(Pass.Data.HasGoldenPass);
        game.Driver.FinishTransitions();
        // The other rewards are worth 500 coins, so two taps must end at 100 + 500 = 600 and leave
        // nothing to claim.
        view.ClaimAllButton.Tapped();
        view.ClaimAllButton.Tapped();
        Assert.Equal(coinsBefore + 600, Player.Coin);
        Assert.Equal(0, Pass.GetPassAwardNum());
        Assert.Empty(game.LoggedProblems);
    }

    [Fact]
    public void UnlockAnimationWaitsUntilThePurchasePopUpIsClosed()
    {
        using var game = Start(new(), TestGame.Monday);
        Pass.StartPass();
        UISeasonPassView.OnShow();
        game.Driver.FinishTransitions();
        UIManager.Instance.GetView<UISeasonPassView>()!.BuyButton.Tapped();
        game.Driver.FinishTransitions();
        UIManager.Instance.GetView<UIGoldenPassView>()!.BuyButton.Tapped();
        Assert.True(Pass.Data.HasGoldenPass);
        var thanks = game.Driver.WaitFor<UIGoldenPassBoughtView>(timeout: 4);
        // The animation flag has to survive 4 seconds behind the open pop-up. Only closing the
        // pop-up may let the animation play and clear the flag.
        game.Driver.RunSeconds(4);
        Assert.True(Pass.Data.IsPlayUnLockAni);
        thanks.OnCloseClick();
        Assert.True(game.Driver.RunUntil(static () => !Pass.Data.IsPlayUnLockAni, timeout: 3));

        // The frame comes with the golden pass, so it counts as claimed.
        game.Driver.Tap(UIManager.Instance.GetView<UISeasonPassView>()!.ScrollToRow(1)!.Paid);
        game.Driver.RunSeconds(0.5f);
        var tipLabels = Host.Current.Screen.Descendants<RewardTooltip>()
            .Where(static tip => tip.IsLive).SelectMany(static tip => tip.Descendants<Label>());
        Assert.Contains(I18N.GetText(UIGatePassItemReward.AlreadyClaimed), tipLabels.Select(static label => label.Text));
        Assert.Empty(game.LoggedProblems);
    }

    [Fact]
    public void KeysBeyondTheLastLevelFillTheBoxUpToItsLimit()
    {
        using var game = Start(new(), TestGame.Monday);
        // Adding keys one by one stops exactly on reaching the last level, so the 19 keys that
        // follow all go beyond it.
        Pass.StartPass();
        while (Pass.Data.Level < PassModel.MaxLevel) Pass.AddKey(1);
        Pass.AddKey(19);
        Assert.Equal(100, Pass.GetScoreData(isLast: false));
        Assert.False(Pass.CheckHasBoxAward());
        // Far more keys than the box can hold: the score stops at 5000.
        Pass.AddKey(10_000);
        Pass.BuyGoldenPass();
        Assert.Equal(5000, Pass.GetScoreData(isLast: false));
        Assert.True(Pass.CheckHasBoxAward());
        Assert.True(Pass.IsBoxFull());
        // Taking the flight also removes it, so the next call can only return something new. Keys
        // added to a full box change nothing and must not start another flight.
        var flight = ((IHallFlight)Pass).TakePendingFlight();
        Assert.NotNull(flight);
        Pass.AddKey(3);
        var flightToFullBox = ((IHallFlight)Pass).TakePendingFlight();
        Assert.Null(flightToFullBox);
        UISeasonPassView.OnShow();
        var page = UIManager.Instance.GetView<UISeasonPassView>()!;
        Assert.True(game.Driver.RunUntil(() => page.Descendants<Label>().Any(static label => label.IsLive && label.Text == "Max"), timeout: 20));
    }
}
