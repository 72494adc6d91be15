/*
 * Checks the paid and free offers around the shop: weekly gifts, sales, the island, the team gift,
 * the welcome gift, the coin card and the removal of videos. Tests act on a view's buttons or
 * directly on a model, then compare coins and progress with the values read before. Repeated taps
 * and purchases are a common theme, because a purchase completes some frames after the tap and
 * must still be granted once. Offers depend on the date, so tests move `GameTime` and refresh the
 * schedule, or start a new game on the same `PreferenceStore` at a later time.
 */
using Tumbletray.Sdk;

namespace Tumbletray.Game.Tests;

public sealed class OfferTests
{
    static UserModel Player => UserModel.Instance;

    static OfferModel Offers => OfferModel.Instance;

    static TestGame Start(PreferenceStore store, DateTimeOffset at) => TestGame.AtLevel(40, store, at);

    /// <summary>
    /// The view must have been shown before, since a missing one isn't checked for here.
    /// </summary>
    static T View<T>() where T : UIPanel => UIManager.Instance.GetView<T>()!;

    /// <summary>Moves the time to the first day in the next two weeks on which an offer is available.</summary>
    static void SkipDaysUntil(Func<bool> isAvailable)
    {
        // The condition is tested before the first move, so the clock stands still if the offer is
        // already there. After 15 moves the loop ends without an error, and the test's own checks
        // have to notice.
        for (int day = 0; day < 15 && !isAvailable(); day++)
        {
            GameTime.Move(TimeSpan.FromDays(1));
            Schedule.Instance.RefreshSchedule();
        }
    }

    [Fact]
    public void WeeklyGiftsAreTakenOnceAndInOrder()
    {
        var store = new PreferenceStore();
        using (var game = Start(store, TestGame.Monday))
        {
            UIWeeklyGift.OnShow();
            game.Driver.FinishTransitions();
            var view = View<UIWeeklyGift>();
            // The second gift is tapped while the first is still open, and must be refused.
            view.GiftAt(1)!.BuyButton.Tapped();
            Assert.Equal(0, WeeklyGiftModel.Instance.NextIndex);
            var first = view.GiftAt(0)!;
            // Two taps in one frame and a third during the handover must together advance the
            // index by one.
            first.BuyButton.Tapped();
            first.BuyButton.Tapped();
            game.Driver.RunFrames(3);
            first.BuyButton.Tapped();
            game.Driver.RunSeconds(4);
            Assert.Equal(1, WeeklyGiftModel.Instance.NextIndex);
        }
        using (var game = Start(store, TestGame.Monday.AddDays(1)))
        {
            ScheduleActions.PurchasesSucceed = false;
            // Step 1 is free and moves the index to 2. Step 2 fails at the purchase, so steps 3 to
            // 6 are out of turn and have to be refused as well.
            for (int step = 1; step < 7; step++)
            {
                WeeklyGiftModel.Instance.Take(step, static flights => { });
                game.Driver.RunFrames(3);
            }
            // The first two gifts are free, the third has to be bought.
            Assert.Equal(2, WeeklyGiftModel.Instance.NextIndex);
            Assert.Empty(game.LoggedProblems);
        }
    }

    [Fact]
    public void OnlyOnePackOfASaleCanBeBought()
    {
        using var game = Start(new(), TestGame.Monday);
        SkipDaysUntil(static () => BigSale.Offer is not null);
        UIBigSaleView.OnShow();
        game.Driver.FinishTransitions();
        long coinsBefore = Player.Coin;
        var rows = View<UIBigSaleView>().Rows.ToArray();
        rows[0].BuyButton.Tapped();
        // The second pack is tried twice, once while the first purchase is under way and once
        // after it has completed. Only the 2000 coins of the first pack may arrive.
        rows[1].BuyButton.Tapped();
        game.Driver.RunFrames(3);
        rows[1].BuyButton.Tapped();
        game.Driver.RunFrames(3);
        Assert.Equal(coinsBefore + 2000, Player.Coin);
        Assert.Null(BigSale.Offer);
        int timesContinued = 0;
        // With the sale gone, the view has nothing to show and must call back at once, or the game
        // would be stuck waiting for it.
        UIBigSaleView.OnShow(() => timesContinued++);
        Assert.Equal(1, timesContinued);
        Assert.Empty(game.LoggedProblems);
    }

    [Fact]
    public void ExpiredOfferCannotBeBoughtAndSaysSo()
    {
        using var game = Start(new(), TestGame.Monday);
        Offers.UnlockOffers();
        (Action Open, Func<bool> IsAvailable)[] offers =
        [
            (UIWeeklyGift.OnShow, WeeklyGiftModel.Instance.HasGiftsLeft),
            (UIBigSaleView.OnShow, static () => BigSale.Offer is not null),
            (static () => UIIsLandTresureView.OnShow(), static () => Offers.TryStartNextOffer() || Offers.IsIslandOpen),
            (static () => UIGoldenPassView.OnShow(), static () =>
            {
                PassModel.Instance.StartPass();
                return PassModel.Instance.IsGoldenPassOffered;
            }),
        ];
        foreach (var (open, isAvailable) in offers)
        {
            // Each poll moves the clock by a day before it asks, so the search goes on from
            // wherever the previous offer left the date.
            Assert.True(game.Driver.RunUntil(() =>
            {
                GameTime.Move(TimeSpan.FromDays(1));
                Schedule.Instance.RefreshSchedule();
                return isAvailable();
            }));
            open();
            game.Driver.RunSeconds(1);
            // The page stays open while its offer runs out, so the refusal has to come from the
            // purchase and not from the page being closed.
            GameTime.Move(TimeSpan.FromDays(30));
            long coinsBefore = Player.Coin;
            // `Single` also checks that the previous round's page has really closed.
            var page = UIManager.Instance.CanvasOf(UILayer.Dialog).Children.OfType<UIPanel>().Single(static page => page.IsOpen);
            page.Descendants<PriceButton>().First(static button => button.IsLive).Tapped();
            game.Driver.RunFrames(3);
            Assert.True(UIManager.Instance.IsOpen<UIToast>(), $"{page.GetType()} doesn't say that its offer has expired.");
            Assert.Equal(coinsBefore, Player.Coin);
            page.OnCloseClick();
            // A toast left over from this round would satisfy the next round's check without that
            // offer having said anything.
            game.Driver.WaitUntilClosed<UIToast>(timeout: 5);
        }
        Assert.Empty(game.LoggedProblems);
    }

    [Fact]
    public void IslandChestNeedsAllPacksAndIsNeverLost()
    {
        var store = new PreferenceStore();
        // The search opens a game for each day on the same store, so the game below continues with
        // the island that the last of them opened.
        var island = TestGame.Monday;
        while (!IsIslandOpen(island)) island = island.AddDays(1);
        long coinsBefore;
        using (var game = Start(store, island))
        {
            var secondPackFirst = Offers.TryBuyIsland(1);
            Assert.Null(secondPackFirst);
            for (int pack = 0; pack < 4; pack++)
            {
                // The chest is asked for before each purchase, that is with 0, 1, 2 and 3 packs
                // owned, and must be refused each time. Each pack is then sold once, in ascending
                // order.
                var chestTooEarly = Offers.GrantIslandChest();
                var contents = Offers.TryBuyIsland(pack);
                var secondContents = Offers.TryBuyIsland(pack);
                Assert.Null(chestTooEarly);
                Assert.NotNull(contents);
                Assert.Null(secondContents);
            }
            // The game is closed before the chest is opened, and starts again after the island has ended.
            coinsBefore = Player.Coin;
        }
        using (var game = Start(store, island.AddDays(4)))
        {
            bool isNextOfferOpen = Offers.TryStartNextOffer();
            // Four days later the island is over. The unopened chest's 7000 coins must have been
            // paid by the time the next offer has started.
            Assert.True(isNextOfferOpen);
            Assert.Equal(coinsBefore + 7000, Player.Coin);
            Assert.False(Offers.IsIslandOpen);
            Assert.Empty(game.LoggedProblems);
        }

        bool IsIslandOpen(DateTimeOffset day)
        {
            using var game = Start(store, day);
            ((ILevelObserver)Offers).NextLevelUnlocked();
            Offers.TryStartNextOffer();
            return Offers.IsIslandOpen;
        }
    }

    [Fact]
    public void BegunIslandStaysOpenWhenALevelUnlocksOffers()
    {
        using var game = Start(new(), TestGame.Monday);
        Offers.UnlockOffers();
        // The sale still runs when the island follows it.
        Offers.OpenNextOffer();
        Offers.TryBuyIsland(0);
        // Unlocking again must neither close the island nor reset it: the pack already bought
        // keeps the step at 1.
        Offers.UnlockOffers();
        Assert.True(Offers.IsIslandOpen);
        Assert.Equal(1, Offers.IslandStep);
    }

    [Fact]
    public void TeamGiftIsSoldOnceAndIncludesUnlimitedLives()
    {
        using var game = Start(new(), TestGame.Monday);
        Player.SetLevel(50);
        SkipDaysUntil(static () => TeamOfferModel.SlotCount > 0);
        var teamOffer = TeamOfferModel.Instance;
        teamOffer.Data.IsUnlock = true;
        // No team has been joined yet, so the purchase must end in a message and leave the slot
        // unsold.
        teamOffer.Buy(0, static () => { });
        game.Driver.RunFrames(3);
        Assert.False(teamOffer.IsBought(0));    // without a team
        Assert.Equal("You are no longer in this team.", UIManager.Instance.GetView<UIToast>()!.Descendants<Label>().First().Text);
        // Having a role in a team is what lets the purchases below through.
        QZGuildAgent.setMyGuildRole(2);
        long coinsBefore = Player.Coin;
        for (int i = 0; i < 3; i++)
        {
            teamOffer.Buy(0, static () => { });
            game.Driver.RunFrames(3);
        }
        Assert.Equal(coinsBefore + 11000, Player.Coin);
        // The text lists the indices of sold slots, not their number: "0" means that slot 0 is
        // gone, so the first unsold one is 1.
        Assert.Equal("0", teamOffer.Data.BuyStr);
        Assert.Equal(1, teamOffer.FindUnboughtSlot());
        // An hour of unlimited lives, less the little time that the frames since the purchase have
        // taken.
        Assert.InRange(Player.UnlimitedLivesEnd - GameTime.Seconds, 3500, 3600);
    }

    [Fact]
    public void ReturningPlayerEarnsTheWelcomeGiftOnce()
    {
        var store = new PreferenceStore();
        using (Start(store, TestGame.Monday)) WelcomeBackModel.Instance.UpdateLastVisit();
        using (Start(store, TestGame.Monday.AddDays(3)))
        {
            // Three days away aren't enough for the gift. This visit also restarts the count, so
            // the next start on day 7 sees an absence of 4 days and not of 7.
            WelcomeBackModel.Instance.UpdateLastVisit();
            Assert.False(WelcomeBackModel.Instance.CanEarnGift());
        }
        using (Start(store, TestGame.Monday.AddDays(7)))
        {
            var welcome = WelcomeBackModel.Instance;
            welcome.UpdateLastVisit();
            Assert.True(welcome.IsSucOrAwardShow());
            // Returning only makes the gift available. It has to be earned with four wins, and
            // claiming it too early must not use it up.
            var giftTooEarly = welcome.ClaimGift();
            Assert.Empty(giftTooEarly);
            for (int win = 0; win < 4; win++) ((ILevelObserver)welcome).LevelWon();
            var gift = welcome.ClaimGift();
            var secondGift = welcome.ClaimGift();
            Assert.Equal(2, gift.Count);
            Assert.Empty(secondGift);
        }
    }

    [Fact]
    public void CoinCardPaysOnceADay()
    {
        var store = new PreferenceStore();
        long coinsBefore;
        using (Start(store, TestGame.Monday))
        {
            coinsBefore = Player.Coin;
            var rewards = GoldMonthlyCardModel.Instance.Buy();
            var secondRewards = GoldMonthlyCardModel.Instance.Buy();
            Assert.Single(rewards);
            Assert.Empty(secondRewards);
            EnterHallAndLeave();
            // These 2200 coins cover the purchase and the first day. The next day adds 200,
            // although the hall is entered twice.
            Assert.Equal(coinsBefore + 2200, Player.Coin);
        }
        using (Start(store, TestGame.Monday.AddDays(1)))
        {
            EnterHallAndLeave();
            EnterHallAndLeave();
            Assert.Equal(coinsBefore + 2400, Player.Coin);
        }
        using (Start(store, TestGame.Monday.AddDays(31)))
        {
            // The card has run out by now. The days on which the player stayed away aren't paid
            // afterwards, so the total remains at 2400.
            EnterHallAndLeave();
            Assert.Equal(coinsBefore + 2400, Player.Coin);
            Assert.False(GoldMonthlyCardModel.Instance.isBuy());
        }
    }

    /// <summary>The card pays before the hall shows anything.</summary>
    static void EnterHallAndLeave() => ((IHallSteps)GoldMonthlyCardModel.Instance).AddSteps(HallPhase.Rewards, new());

    /// <summary>The card is bought at ten o'clock, so it still runs on the morning of its 31st date.</summary>
    [Fact]
    public void CoinCardPaysExactlyWhatTheShopPromises()
    {
        using var game = Start(new(), TestGame.Monday);
        var card = GoldMonthlyCardModel.Instance;
        long coinsBefore = Player.Coin;
        card.Buy();
        for (int day = 1; day <= 30; day++)
        {
            // Each move is a minute short of a day, so the visits fall on 30 successive dates at
            // 9:59, 9:58 and so on down to 9:30. The last one comes 29.98 days after the purchase,
            // just before the card would run out at ten.
            GameTime.Move(TimeSpan.FromDays(1) - TimeSpan.FromMinutes(1));
            card.RefreshDay();
            EnterHallAndLeave();
        }
        Assert.True(card.isBuy());
        Assert.Equal(coinsBefore + card.Coins, Player.Coin);
    }

    /// <summary>This holds however often it was tapped the day before.</summary>
    [Fact]
    public void CoinCardStaysOpenUntilItIsTapped()
    {
        using var game = Start(new(), TestGame.Monday);
        GoldMonthlyCardModel.Instance.Buy();
        for (int day = 0; day < 2; day++)
        {
            UIGoldMonthlyCardRewardView.OnShow(static () => { });
            game.Driver.RunSeconds(2);
            Assert.True(View<UIGoldMonthlyCardRewardView>().IsOpen);
            // The second tap hits a view that is already closing. If it were remembered, the view
            // would close by itself in the next round, which the wait of 2 seconds before the
            // check would reveal.
            for (int tap = 0; tap < 2; tap++)
            {
                View<UIGoldMonthlyCardRewardView>().OnCloseClick();
                game.Driver.RunSeconds(0.6f);
            }
            game.Driver.RunSeconds(1);
        }
    }

    [Fact]
    public void BuyingOutOfVideosBeforeOneStartsSkipsIt()
    {
        using var game = Start(new(), TestGame.Monday);
        PlayerHistory.Instance.DaysPlayed = 2;
        // Without a discount, the offer is available as soon as the view opens.
        ScheduleTable.Instance.FindEntry("winTipsDiscount")!.Infos.Clear();
        long coinsBefore = Player.Coin;
        int timesContinued = 0;
        // Raises the level one by one from 41 until a video is due after a level. The check comes
        // first, so nothing changes if one is due already.
        for (int i = 0; i < 4 && !ADManager.Instance.HasInterstitial(ScheduleNode.n_lvComplete); i++) Player.SetLevel(41 + i);
        UIAdBreakView.OnShow(() => timesContinued++);
        game.Driver.FinishTransitions();
        View<UIAdBreakView>().BuyButton.Tapped();
        game.Driver.RunSeconds(4);
        // The purchase came before the video started, so it must not start any more, but its 30
        // coins are still paid.
        Assert.False(UIManager.Instance.IsOpen<UIFilmView>());
        Assert.Equal(coinsBefore + 30, Player.Coin);
        // Taps on the screen until the reward display is dismissed and the callback runs. More
        // taps than needed must not call it again.
        Assert.True(game.Driver.RunUntil(() =>
        {
            game.Driver.Tap(Vector2.Zero);
            return timesContinued > 0;
        }));
        Assert.True(Player.HasRemovedAds);
        Assert.Equal(1, timesContinued);
        Assert.Equal(coinsBefore + 30, Player.Coin);
        Assert.Empty(game.LoggedProblems);
    }

    [Fact]
    public void VideoBetweenLevelsPaysItsCoinsOnceAndTheGameContinues()
    {
        using var game = Start(new(), TestGame.Monday);
        long coinsBefore = Player.Coin;
        int timesContinued = 0;
        for (int i = 0; i < 4 && !ADManager.Instance.HasInterstitial(ScheduleNode.n_lvComplete); i++) Player.SetLevel(41 + i);
        UIAdBreakView.OnShow(() => timesContinued++);
        var view = View<UIAdBreakView>();
        game.Driver.WaitFor<UIFilmView>(timeout: 5);
        Assert.True(game.Driver.RunUntil(() =>
        {
            // Hides the film at each poll, since it is the end of the film that brings up the
            // button for the reward.
            UIManager.Instance.Hide<UIFilmView>();
            return view.GetAwardButton.IsLive;
        }));
        // Even if the game is closed now
        Assert.Equal(coinsBefore + 30, Player.Coin);
        // The coins are already in the account, so the button only closes the view. A double tap
        // must neither pay again nor continue the game twice.
        view.GetAwardButton.Tapped();
        view.GetAwardButton.Tapped();
        Assert.Equal(coinsBefore + 30, Player.Coin);
        Assert.Equal(1, timesContinued);
        // The next video isn't due yet.
        UIAdBreakView.OnShow(() => timesContinued++);
        Assert.Equal(2, timesContinued);
        Assert.Empty(game.LoggedProblems);
    }
}
