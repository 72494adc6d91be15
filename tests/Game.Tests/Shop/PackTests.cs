/*
 * Checks offers that depend on the calendar, the player's level or the wins so far: the weekend
 * bag, big sales and islands, surprise and ad removal packs, sign chests and daily tasks. A test
 * starts a game at a chosen time, changes the models or taps a view's button, and compares coins
 * and model state. Games started one after another on the same PreferenceStore act as later visits
 * of one player, so the earlier game has to be disposed of before the next one starts. Buying or
 * claiming twice in a row is a common step, since the second attempt must give nothing.
 */
namespace Tumbletray.Game.Tests;

/// <summary>Tests packs and task lists that aren't offered at the moment, or only from a certain level on.</summary>
public sealed class PackTests
{
    /// <summary>
    /// Noon in UTC, so 36 hours remain until Monday begins, which are the 129,600 seconds the
    /// weekend test expects.
    /// </summary>
    static readonly DateTimeOffset saturday = new(2031, 5, 10, 12, 0, 0, TimeSpan.Zero);

    /// <summary>
    /// A property and not a field, so each use asks for Instance again, also after a test has
    /// started another game.
    /// </summary>
    static UserModel Player => UserModel.Instance;

    static WeekendBagModel Bag => WeekendBagModel.Instance;

    static SignChestModel Chests => SignChestModel.Instance;

    /// <summary>
    /// The store carries the player's progress from one call to the next; with a new store the
    /// player starts afresh.
    /// </summary>
    static TestGame Start(PreferenceStore store, DateTimeOffset at) => TestGame.AtLevel(40, store, at);

    [Fact]
    public void WeekendHasOneBagAndTheNextOneIsBigger()
    {
        var store = new PreferenceStore();
        using (var game = Start(store, saturday))
        {
            // 36 hours of 3600 seconds: the weekend ends at midnight after Sunday.
            Assert.Equal(129_600, WeekendBagModel.SecondsLeft);
            Assert.True(Bag.IsOnSale());
            Assert.False(Bag.CheckShow());
            long coinsBefore = Player.Coin;
            UIWeekendBagView.OnShow();
            game.Driver.FinishTransitions();
            var buy = UIManager.Instance.GetView<UIWeekendBagView>()!.BuyButton;
            buy.Tapped();
            // The second tap comes before any frame has run, so the purchase itself must refuse
            // it; the bag's 2500 coins may be added only once.
            buy.Tapped();
            Assert.Equal(coinsBefore + 2500, Player.Coin);
            Assert.False(Bag.IsOnSale());
            Assert.Empty(game.LoggedProblems);
        }
        // On Sunday the weekend still lasts, so only the remembered purchase keeps the bag off
        // sale. The line below is Monday, outside the weekend.
        using (Start(store, saturday.AddDays(1))) Assert.False(Bag.IsOnSale());
        using (Start(store, saturday.AddDays(2))) Assert.False(Bag.IsOnSale());
        // Six days after Saturday is Friday, which already belongs to the next weekend: the
        // earlier purchase no longer counts.
        using (Start(store, saturday.AddDays(6)))
        {
            Assert.True(Bag.IsOnSale());
            Bag.ViewOpenTime();
            var largeBag = GiftController.Instance.GetGiftConfig("WeekendG02")!.PropsClass;
            var bag = Bag.Buy();
            var secondBag = Bag.Buy();
            // Buy returns one flight per reward, and they must match the configured contents of
            // the larger bag in the same order. The second call returns null because the bag is
            // gone.
            Assert.Equal(largeBag, bag?.Select(static flight => flight.Reward));
            Assert.Null(secondBag);
        }
    }

    [Fact]
    public void SalesAndIslandsAlternateAndARunningIslandIsFinishedFirst()
    {
        using var game = Start(new(), saturday);
        var offers = OfferModel.Instance;
        var history = PlayerHistory.Instance;
        // Placed first in the list but locked until level 60, so a player at level 40 must be
        // given Sale01 instead. Once the level is reached, this entry is the one to be chosen.
        GiftController.Instance.GiftAllConfigDbs().Insert(0, new()
        {
            ID = "Late", GiftType = (int)ShopGift.BigSale, UnlcokLevel = 60, Time = 2, NextGiftId = "Island01",
        });
        // Drops what the start of the game has already set up, so that InitData begins without a
        // current offer and with the extra entry in the list.
        offers.Data.GiftDatas.Clear();
        offers.Data.CurGiftData = null;
        offers.InitData();
        // InitData alone opens nothing; an offer becomes due only after UnlockOffers has chosen
        // one.
        Assert.False(offers.IsOfferDue());
        offers.UnlockOffers();
        Assert.Equal("Sale01", offers.Data.CurGiftData?.GiftId);
        Assert.True(offers.IsOfferDue());
        offers.MarkOfferAsOpened();
        Assert.True(offers.Data.IsOpenBigSale);
        Assert.False(offers.IsOfferDue());
        // An opened sale isn't due again by itself. With five level starts and ends today,
        // SetBigSaleSeen(false) clears the mark and the sale may be shown once more.
        history.LevelStartsAndEndsToday = 5;
        offers.SetBigSaleSeen(false);
        Assert.False(offers.Data.IsOpenBigSale);
        Assert.True(offers.IsOfferDue());

        StartNextOfferAfter(days: 2);
        var firstPack = offers.TryBuyIsland(0);
        Assert.NotNull(firstPack);
        // Level 60 unlocks the "Late" sale in the middle of an island. UnlockOffers must leave the
        // island open and keep its step at 1, the number of packs bought.
        Player.SetLevel(60);
        offers.UnlockOffers();
        Assert.True(offers.IsIslandOpen);
        Assert.Equal(1, offers.IslandStep);
        // Starts at 1 because pack 0 is already bought; the packs are bought in ascending order
        // until none is left.
        for (int pack = 1; pack < offers.IslandPacks.Length; pack++)
        {
            var contents = offers.TryBuyIsland(pack);
            Assert.NotNull(contents);
        }
        // Read after the last pack, so that the difference below is only the reward for the
        // finished island.
        long coinsBefore = Player.Coin;
        GameTime.Move(TimeSpan.FromDays(3));
        offers.UnlockOffers();
        bool isNextOfferOpen = offers.TryStartNextOffer();
        Assert.True(isNextOfferOpen);
        // The player never claims the reward here: it is paid by the time the next offer has
        // started.
        Assert.Equal(coinsBefore + Consts.IsLandGiftRewardCoins, Player.Coin);
        offers.UnlockOffers();
        Assert.Equal("Late", offers.Data.CurGiftData?.GiftId);
        Assert.Empty(game.LoggedProblems);

        // Tries once before the time has passed and once after it. The first attempt must fail
        // without using up the change to the next offer.
        void StartNextOfferAfter(int days)
        {
            bool isOpenTooEarly = offers.TryStartNextOffer();
            GameTime.Move(TimeSpan.FromDays(days));
            bool isOpen = offers.TryStartNextOffer();
            Assert.False(isOpenTooEarly);
            Assert.True(isOpen);
        }
    }

    [Fact]
    public void PacksUnlockedByLevelAreSoldOnce()
    {
        var store = new PreferenceStore();
        using (var game = Start(store, saturday))
        {
            var offers = OfferModel.Instance;
            Assert.True(offers.IsSurpriseDue());
            Assert.True(offers.IsNoAdsPackForSale());
            Assert.False(offers.UsesSecondSet());
            Player.SetLevel(201);
            // The second set depends on the level: it isn't used at level 40 but is at 201.
            Assert.True(offers.UsesSecondSet());
            offers.MarkSurpriseAsSeen();
            Assert.False(offers.IsSurpriseDue());
            // Having been seen hides the surprise only for a while; three level starts and ends
            // today make it due again.
            PlayerHistory.Instance.LevelStartsAndEndsToday = 3;
            Assert.True(offers.IsSurpriseDue());
            long coinsBefore = Player.Coin;
            UIRemoveAdGiftView.OnShow();
            game.Driver.FinishTransitions();
            var buy = UIManager.Instance.GetView<UIRemoveAdGiftView>()!.BuyButton;
            buy.Tapped();
            buy.Tapped();
            Assert.Equal(coinsBefore + 1000, Player.Coin);
            Assert.True(Player.HasRemovedAds);
            Assert.False(offers.IsNoAdsPackForSale());
            Assert.Empty(game.LoggedProblems);
        }
        using (Start(store, saturday.AddDays(4)))
        {
            var offers = OfferModel.Instance;
            // Start passes level 40 again, yet the second set stays in use, so the surprise on
            // sale is SurpriseG02.
            Assert.True(offers.UsesSecondSet());
            Assert.Equal("SurpriseG02", offers.SurprisePack?.ID);
            var surprise = offers.TryBuy(ShopGift.Surprise);
            var secondSurprise = offers.TryBuy(ShopGift.Surprise);
            // The ad removal pack was bought in the previous game, so even the first attempt in
            // this one is refused.
            var secondAdRemoval = offers.TryBuy(ShopGift.NoAds);
            Assert.NotNull(surprise);
            Assert.Null(secondSurprise);
            Assert.Null(secondAdRemoval);
        }
    }

    [Fact]
    public void ChestsForWinsWaitUntilClaimedAndThenCountingStartsAgain()
    {
        var store = new PreferenceStore();
        // Finds the one tester command that takes a number; Single fails if there is none or more
        // than one.
        void Win(int levels) => ((ITesterCommands)Chests).TesterCommands.Single(static command => command.RunWithNumber is not null).RunWithNumber!(levels);

        using (Start(store, saturday))
        {
            Chests.AddPassNum();
            Assert.Equal(0, Chests.Data.totalPass);
            // The fourth chest has to wait until one of the three places is free.
            Win(30);
            // A chest takes five wins, so three chests stop the count at 15 and the other 15 of
            // the 30 wins are lost.
            Assert.Equal(15, Chests.Data.totalPass);
            Assert.Equal(3, Chests.GetAwardItemNum());
            var opened = Chests.Claim(1);
            var openedAgain = Chests.Claim(1);
            // Chest 3 isn't earned yet, so claiming it gives null, although it takes the free
            // place in the list below.
            var waiting = Chests.Claim(3);
            Assert.NotNull(opened);
            Assert.Null(openedAgain);
            Assert.Null(waiting);
            Assert.Equal([0, 2, 3], Chests.GetShowItemArr());
        }
        using (Start(store, saturday.AddDays(3)))
        {
            Win(1);
            // Chests 0 and 2 are still unclaimed, so another win doesn't count, even days later.
            Assert.Equal(15, Chests.Data.totalPass);
            var first = Chests.Claim(0);
            var third = Chests.Claim(2);
            Assert.NotNull(first);
            Assert.NotNull(third);
            // Claiming the last earned chest resets the count, and five more wins earn chest 0
            // again.
            Assert.Equal(0, Chests.Data.totalPass);
            Assert.Equal(0, Chests.GetAwardItemNum());
            Win(5);
            Assert.Equal([0], Chests.GetAwardIdArr());
        }
    }

    [Fact]
    public void DailyTasksPayOnceAndFiveOfThemGiveABonus()
    {
        using var game = Start(new(), saturday);
        ((ITesterCommands)TaskDailyModel.Instance).TesterCommands.Last().Run();
        // Read after the tester command has run, so that only what the claims pay is compared.
        long coinsBefore = Player.Coin;
        UITaskDailyView.OnShow();
        game.Driver.FinishTransitions();
        var view = UIManager.Instance.GetView<UITaskDailyView>()!;
        for (int i = 0; i < 5; i++)
        {
            // Looks at the top place again in each round, because the next task to claim has moved
            // there while the 1.5 seconds ran.
            var row = view.VisibleRowAt(0)!;
            row.ClaimButton.Tapped();
            row.ClaimButton.Tapped();
            game.Driver.RunSeconds(1.5f);
        }
        Assert.Equal(5, TaskDailyModel.Instance.Data.TaskFinshedCount);
        // Five tasks and the bonus make 600 coins, although each button was tapped twice.
        Assert.Equal(coinsBefore + 100 + 300 + 200, Player.Coin);
        Assert.Empty(game.LoggedProblems);
    }
}
