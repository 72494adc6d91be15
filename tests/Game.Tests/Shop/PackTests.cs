namespace Tumbletray.Game.Tests;

/// <summary>Tests packs and task lists that aren't offered at the moment, or only from a certain level on.</summary>
public sealed class PackTests
{
    static readonly DateTimeOffset saturday = new(2031, 5, 10, 12, 0, 0, TimeSpan.Zero);

    static UserModel Player => UserModel.Instance;

    static TestGame Start(PreferenceStore store, DateTimeOffset at) => TestGame.AtLevel(40, store, at);

    [Fact]
    public void WeekendHasOneBagAndTheNextOneIsBigger()
    {
        var store = new PreferenceStore();
        var bag = () => WeekendBagModel.Instance;
        using (var game = Start(store, saturday))
        {
            Assert.Equal((129_600, true, false), (WeekendBagModel.SecondsLeft, bag().IsDateInActite(), bag().CheckShow()));
            long before = Player.Coin;
            UIWeekendBagView.OnShow();
            game.Driver.RunSeconds(1);
            var buy = UIManager.Instance.GetUIPanle<UIWeekendBagView>()!.BuyBtn;
            buy.Clicked();
            buy.Clicked();
            Assert.Equal((before + 2500, false), (Player.Coin, bag().IsDateInActite()));
            Assert.Empty(game.Faults);
        }
        using (Start(store, saturday.AddDays(1))) Assert.False(bag().IsDateInActite());
        using (Start(store, saturday.AddDays(2))) Assert.False(bag().IsDateInActite());
        using (Start(store, saturday.AddDays(6)))
        {
            Assert.True(bag().IsDateInActite());
            bag().ViewOpenTime();
            Assert.Equal(ResChangeType.WeekendGiftBig, bag().BuyGiftBag()?.Reason);
            Assert.Null(bag().BuyGiftBag());
        }
    }

    [Fact]
    public void SalesAndIslandsAlternateAndARunningIslandIsFinishedFirst()
    {
        using var game = Start(new(), saturday);
        var (gifts, today) = (GiftModel.Instance, CommonModel.Instance);
        GiftController.Instance.GiftAllConfigDbs().Insert(0, new()
        {
            ID = "Late", GiftType = (int)GiftType.GiftType_BigSale, UnlcokLevel = 60, Time = 2, NextGiftId = "Island01",
        });
        gifts.Data.GiftDatas.Clear();
        gifts.Data.CurGiftData = null;
        gifts.InitData();
        Assert.False(gifts.IsCanOpenGift());
        gifts.UnLockGift();
        Assert.Equal(("Sale01", true), (gifts.Data.CurGiftData?.GiftId, gifts.IsCanOpenGift()));
        gifts.OpenGift();
        Assert.Equal((true, false), (gifts.Data.IsOpenBigSale, gifts.IsCanOpenGift()));
        today.TodayGameTimes = 5;
        gifts.SetIsOpenBigSale(false);
        Assert.Equal((false, true), (gifts.Data.IsOpenBigSale, gifts.IsCanOpenGift()));

        Later(2);
        Assert.True(gifts.TryBuyIsland(0));
        Player.SetLevel(60);
        gifts.UnLockGift();
        Assert.Equal((true, 1), (gifts.IsIslandOpen, gifts.IslandStep));
        for (int place = 1; place < gifts.IslandPacks.Length; place++) Assert.True(gifts.TryBuyIsland(place));
        long before = Player.Coin;
        GameTime.Move(TimeSpan.FromDays(3));
        gifts.UnLockGift();
        Assert.True(gifts.TryOpenNextGift());
        Assert.Equal(before + Consts.IsLandGiftRewardCoins, Player.Coin);
        gifts.UnLockGift();
        Assert.Equal("Late", gifts.Data.CurGiftData?.GiftId);
        Assert.Empty(game.Faults);

        void Later(int days)
        {
            Assert.False(gifts.TryOpenNextGift());
            GameTime.Move(TimeSpan.FromDays(days));
            Assert.True(gifts.TryOpenNextGift());
        }
    }

    [Fact]
    public void LevelDependentGiftsAreSoldOnce()
    {
        var store = new PreferenceStore();
        using (var game = Start(store, saturday))
        {
            var gifts = GiftModel.Instance;
            Assert.Equal((true, true, false), (gifts.IsCanOpenSupriceGift(), gifts.IsShowRemoveAdGift(), gifts.IsChangeGiftIds()));
            Player.SetLevel(201);
            Assert.True(gifts.IsChangeGiftIds());
            gifts.OpenSupriceGift();
            Assert.False(gifts.IsCanOpenSupriceGift());
            CommonModel.Instance.TodayGameTimes = 3;
            Assert.True(gifts.IsCanOpenSupriceGift());
            long before = Player.Coin;
            UIRemoveAdGiftView.OnShow();
            game.Driver.RunSeconds(1);
            var buy = UIManager.Instance.GetUIPanle<UIRemoveAdGiftView>()!.BuyBtn;
            buy.Clicked();
            buy.Clicked();
            Assert.Equal((before + 1000, true, false), (Player.Coin, Player.BuyFreeAdStatus, gifts.IsShowRemoveAdGift()));
            Assert.Empty(game.Faults);
        }
        using (Start(store, saturday.AddDays(4)))
        {
            var gifts = GiftModel.Instance;
            Assert.Equal((true, "SurpriseG02"), (gifts.IsChangeGiftIds(), gifts.SurprisePack?.ID));
            Assert.NotNull(gifts.TryBuy(GiftType.GiftType_SurpriseGift));
            Assert.Null(gifts.TryBuy(GiftType.GiftType_SurpriseGift));
            Assert.Null(gifts.TryBuy(GiftType.GiftType_RemoveAd));
        }
    }

    [Fact]
    public void ChestsForWinsWaitUntilClaimedAndThenCountingStartsAgain()
    {
        var store = new PreferenceStore();
        var chests = () => SignChestModel.Instance;
        void Win(int levels) => ((ITesterCommands)chests()).TesterCommands.Single(static command => command.RunWithNumber is not null).RunWithNumber!(levels);

        using (Start(store, saturday))
        {
            chests().AddPassNum();
            Assert.Equal(0, chests().Data.totalPass);
            // The fourth chest has to wait until one of the three places is free.
            Win(30);
            Assert.Equal((15, 3), (chests().Data.totalPass, chests().GetAwardItemNum()));
            Assert.NotNull(chests().GetAwardSave(1));
            Assert.Null(chests().GetAwardSave(1));
            Assert.Null(chests().GetAwardSave(3));
            Assert.Equal([0, 2, 3], chests().GetShowItemArr());
        }
        using (Start(store, saturday.AddDays(3)))
        {
            Win(1);
            Assert.Equal(15, chests().Data.totalPass);
            Assert.NotNull(chests().GetAwardSave(0));
            Assert.NotNull(chests().GetAwardSave(2));
            Assert.Equal((0, 0), (chests().Data.totalPass, chests().GetAwardItemNum()));
            Win(5);
            Assert.Equal([0], chests().GetAwardIdArr());
        }
    }

    [Fact]
    public void DailyTasksPayOnceAndFiveOfThemGiveABonus()
    {
        using var game = Start(new(), saturday);
        ((ITesterCommands)TaskDailyModel.Instance).TesterCommands.Last().Run();
        long before = Player.Coin;
        UITaskDailyView.OnShow();
        game.Driver.RunSeconds(1);
        var view = UIManager.Instance.GetUIPanle<UITaskDailyView>()!;
        for (int i = 0; i < 5; i++)
        {
            var row = view.RowAt(0)!;
            row.ClaimBtn.Clicked();
            row.ClaimBtn.Clicked();
            game.Driver.RunSeconds(1.5f);
        }
        Assert.Equal((5, before + 100 + 300 + 200), (TaskDailyModel.Instance.Data.TaskFinshedCount, Player.Coin));
        Assert.Empty(game.Faults);
    }
}
