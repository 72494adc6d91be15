using Tumbletray.Sdk;

namespace Tumbletray.Game.Tests;

public sealed class OfferTests
{
    static readonly DateTimeOffset monday = new(2031, 5, 5, 12, 0, 0, TimeSpan.Zero);

    static UserModel Player => UserModel.Instance;

    static TestGame Start(PreferenceStore store, DateTimeOffset at) => TestGame.AtLevel(40, store, at);

    static T View<T>() where T : UIPanel => UIManager.Instance.GetUIPanle<T>()!;

    [Fact]
    public void WeeklyGiftsAreTakenOnceAndInOrder()
    {
        var store = new PreferenceStore();
        using (var game = Start(store, monday))
        {
            UIWeeklyGift.OnShow();
            game.Driver.RunSeconds(1);
            var view = View<UIWeeklyGift>();
            view.StepAt(1)!.BuyBtn.Clicked();
            Assert.Equal(0, WeeklyGiftModel.Instance.GetShowId());
            var first = view.StepAt(0)!;
            first.BuyBtn.Clicked();
            first.BuyBtn.Clicked();
            game.Driver.RunFrames(3);
            first.BuyBtn.Clicked();
            game.Driver.RunSeconds(4);
            Assert.Equal(1, WeeklyGiftModel.Instance.GetShowId());
        }
        using (var game = Start(store, monday.AddDays(1)))
        {
            PublisherActions.PurchasesSucceed = false;
            for (int step = 1; step < 7; step++)
            {
                WeeklyGiftModel.Instance.Take(step, static flights => { });
                game.Driver.RunFrames(3);
            }
            // The first two gifts are free, the third has to be bought.
            Assert.Equal(2, WeeklyGiftModel.Instance.GetShowId());
            Assert.Empty(game.Faults);
        }
    }

    [Fact]
    public void OnlyOnePackOfASaleCanBeBought()
    {
        using var game = Start(new(), monday);
        for (int day = 0; day < 15 && BigSale.Offer is null; day++)
        {
            GameTime.Move(TimeSpan.FromDays(1));
            VanteoSdkManager.Instance.BackHomeAndInitData();
        }
        UIBigSaleView.OnShow();
        game.Driver.RunSeconds(1);
        long before = Player.Coin;
        var rows = View<UIBigSaleView>().Rows.ToArray();
        rows[0].BuyBtn.Clicked();
        rows[1].BuyBtn.Clicked();
        game.Driver.RunFrames(3);
        rows[1].BuyBtn.Clicked();
        game.Driver.RunFrames(3);
        Assert.Equal((before + 2000, true), (Player.Coin, BigSale.Offer is null));
        int next = 0;
        UIBigSaleView.OnShow(() => next++);
        Assert.Equal(1, next);
        Assert.Empty(game.Faults);
    }

    [Fact]
    public void ExpiredOfferCannotBeBoughtAndSaysSo()
    {
        using var game = Start(new(), monday);
        var gifts = GiftModel.Instance;
        gifts.UnLockGift();
        (Action Open, Func<bool> IsThere)[] offers =
        [
            (UIWeeklyGift.OnShow, WeeklyGiftModel.Instance.CheckIsOpen),
            (UIBigSaleView.OnShow, static () => BigSale.Offer is not null),
            (static () => UIIsLandTresureView.OnShow(), () => gifts.TryOpenNextGift() || gifts.IsIslandOpen),
            (static () => UIGatePassActive.OnShow(), static () =>
            {
                PassModel.Instance.StartPass();
                return PassModel.Instance.IsPremiumOffered;
            }),
        ];
        foreach (var (open, isThere) in offers)
        {
            Assert.True(game.Driver.RunUntil(() =>
            {
                GameTime.Move(TimeSpan.FromDays(1));
                VanteoSdkManager.Instance.BackHomeAndInitData();
                return isThere();
            }));
            open();
            game.Driver.RunSeconds(1);
            GameTime.Move(TimeSpan.FromDays(30));
            long before = Player.Coin;
            var page = UIManager.Instance.CanvasOf(UILayer.Dialog).Children.OfType<UIPanel>().Single(static page => page.IsAcitive());
            page.GetBelow<PriceButton>().First(static button => button.IsLive).Clicked();
            game.Driver.RunFrames(3);
            Assert.Equal((page.GetType(), true, before), (page.GetType(), UIManager.Instance.GetActive<UITipView>(), Player.Coin));
            page.OnCloseClick();
            game.Driver.RunSeconds(5);
        }
        Assert.Empty(game.Faults);
    }

    [Fact]
    public void IslandChestNeedsAllPacksAndIsNeverLost()
    {
        var store = new PreferenceStore();
        var gifts = () => GiftModel.Instance;
        DateTimeOffset island = monday;
        long paid;
        for (bool isOpen = false; !isOpen; island = isOpen ? island : island.AddDays(1))
            using (Start(store, island))
            {
                ((ILevelObserver)gifts()).LevelReached();
                gifts().TryOpenNextGift();
                isOpen = gifts().IsIslandOpen;
            }
        using (var game = Start(store, island))
        {
            Assert.False(gifts().TryBuyIsland(1));
            for (int pack = 0; pack < 4; pack++)
            {
                Assert.Null(gifts().EndIsLandGift());
                Assert.True(gifts().TryBuyIsland(pack));
                Assert.False(gifts().TryBuyIsland(pack));
            }
            // The game is closed before the chest is opened, and starts again after the island has ended.
            paid = Player.Coin;
        }
        using (var game = Start(store, island.AddDays(4)))
        {
            Assert.True(gifts().TryOpenNextGift());
            Assert.Equal((paid + 7000, false), (Player.Coin, gifts().IsIslandOpen));
            Assert.Empty(game.Faults);
        }
    }

    [Fact]
    public void TeamGiftIsSoldOnceAndIncludesUnlimitedLives()
    {
        using var game = Start(new(), monday);
        Player.SetLevel(50);
        for (int day = 0; day < 15 && GiftOfferModel.SlotCount == 0; day++)
        {
            GameTime.Move(TimeSpan.FromDays(1));
            VanteoSdkManager.Instance.BackHomeAndInitData();
        }
        var gifts = GiftOfferModel.Instance;
        gifts.Data.IsUnlock = true;
        gifts.Buy(0, static () => { });
        game.Driver.RunFrames(3);
        Assert.False(gifts.CheckIsBuy(0));    // without a team
        QZGuildAgent.setMyGuildRole(2);
        long before = Player.Coin;
        for (int i = 0; i < 3; i++)
        {
            gifts.Buy(0, static () => { });
            game.Driver.RunFrames(3);
        }
        Assert.Equal((before + 11000, "0", 1), (Player.Coin, gifts.Data.BuyStr, gifts.CheckIsLessCanBuy()));
        Assert.InRange(Player.EndInfiniteTime - GameTime.Seconds, 3500, 3600);
    }

    [Fact]
    public void ReturningPlayerEarnsTheWelcomeGiftOnce()
    {
        var store = new PreferenceStore();
        using (Start(store, monday)) WelcomBackModel.Instance.UpdateActiveTime();
        using (Start(store, monday.AddDays(3)))
        {
            WelcomBackModel.Instance.UpdateActiveTime();
            Assert.False(WelcomBackModel.Instance.IsOpenShow());
        }
        using (Start(store, monday.AddDays(7)))
        {
            var welcome = WelcomBackModel.Instance;
            welcome.UpdateActiveTime();
            Assert.True(welcome.IsSucOrAwardShow());
            Assert.Empty(welcome.GetAward());
            for (int win = 0; win < 4; win++) ((ILevelObserver)welcome).LevelWon();
            Assert.Equal((2, 0), (welcome.GetAward().Count, welcome.GetAward().Count));
        }
    }

    [Fact]
    public void CoinCardPaysOnceADay()
    {
        var store = new PreferenceStore();
        long before;
        using (Start(store, monday))
        {
            before = Player.Coin;
            Assert.Single(GoldMonthlyCardModel.Instance.Buysuccess());
            Assert.Empty(GoldMonthlyCardModel.Instance.Buysuccess());
            ComeHomeAndLeave();
            Assert.Equal(before + 2200, Player.Coin);
        }
        using (Start(store, monday.AddDays(1)))
        {
            ComeHomeAndLeave();
            ComeHomeAndLeave();
            Assert.Equal(before + 2400, Player.Coin);
        }
        using (Start(store, monday.AddDays(31)))
        {
            ComeHomeAndLeave();
            Assert.Equal((before + 2400, false), (Player.Coin, GoldMonthlyCardModel.Instance.isBuy()));
        }

        // The card pays before the hall shows anything.
        static void ComeHomeAndLeave() => ((IHallSteps)GoldMonthlyCardModel.Instance).AddSteps(HallPhase.Rewards, new());
    }

    /// <summary>This holds however often it was tapped the day before.</summary>
    [Fact]
    public void CoinCardStaysOpenUntilItIsTapped()
    {
        using var game = Start(new(), monday);
        GoldMonthlyCardModel.Instance.Buysuccess();
        for (int day = 0; day < 2; day++)
        {
            UIGoldMonthlyCardRewardView.OnShow(static () => { });
            game.Driver.RunSeconds(2);
            Assert.True(View<UIGoldMonthlyCardRewardView>().IsAcitive());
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
        using var game = Start(new(), monday);
        CommonModel.Instance.LoginDay = 2;
        // Without a discount, the offer is available as soon as the view opens.
        KXOPSMgr.Instance.FindEntry("winTipsDiscount")!.Infos.Clear();
        long before = Player.Coin;
        int next = 0;
        for (int i = 0; i < 4 && !ADManager.Instance.HasInterstitial(KXCOPSNode.n_lvComplete); i++) Player.SetLevel(41 + i);
        UIResultAdTipsView.OnShow(() => next++);
        game.Driver.RunSeconds(1);
        View<UIResultAdTipsView>().BuyBtn.Clicked();
        game.Driver.RunSeconds(4);
        Assert.False(UIManager.Instance.GetActive<UIFilmView>());
        Assert.True(game.Driver.RunUntil(() =>
        {
            game.Driver.Tap(Vector2.Zero);
            return next > 0;
        }));
        Assert.Equal((true, 1, before + 30), (Player.BuyFreeAdStatus, next, Player.Coin));
        Assert.Empty(game.Faults);
    }

    [Fact]
    public void VideoBetweenLevelsPaysItsCoinsOnceAndTheGameContinues()
    {
        using var game = Start(new(), monday);
        long before = Player.Coin;
        int next = 0;
        for (int i = 0; i < 4 && !ADManager.Instance.HasInterstitial(KXCOPSNode.n_lvComplete); i++) Player.SetLevel(41 + i);
        UIResultAdTipsView.OnShow(() => next++);
        var view = View<UIResultAdTipsView>();
        Assert.True(game.Driver.RunUntil(() => UIManager.Instance.GetActive<UIFilmView>(), timeout: 5));
        Assert.True(game.Driver.RunUntil(() =>
        {
            UIManager.Instance.Hide<UIFilmView>();
            return view.GetAwardBtn.IsLive;
        }));
        view.GetAwardBtn.Clicked();
        view.GetAwardBtn.Clicked();
        Assert.Equal((before + 30, 1), (Player.Coin, next));
        // The next video isn't due yet.
        UIResultAdTipsView.OnShow(() => next++);
        Assert.Equal(2, next);
        Assert.Empty(game.Faults);
    }
}
