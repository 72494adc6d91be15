/*
 * Checks the shop and the lives pop-up as a player uses them: which shelves are on offer, what a
 * tap buys, and how the two views lead to each other. Open shows the shop and FindShelf scrolls to
 * a pack in it, so looking for a shelf also opens the shop anew. Driver.Tap goes through the
 * screen, whereas Tapped calls the button directly, which suits two taps within one frame. Since
 * the models keep their state while a game runs, tests read the coins first and compare the
 * difference.
 */
namespace Tumbletray.Game.Tests;

public sealed class ShopTests
{
    static UserModel Player => UserModel.Instance;

    static TestGame Start(PreferenceStore store, DateTimeOffset at) => TestGame.AtLevel(20, store, at);

    static HallShop Open(TestGame game)
    {
        UIShopview.OnShow();
        game.Driver.FinishTransitions();
        return UIManager.Instance.GetView<UIShopview>()!.Shop;
    }

    /// <summary>
    /// Gives null both when the pack has no shelf and when its shelf is of another type, so the
    /// tests use it to show that something isn't offered.
    /// </summary>
    static T? FindShelf<T>(TestGame game, string packId) where T : ShopShelf
    {
        var shelf = Open(game).ScrollToPack(packId) as T;
        game.Driver.FinishTransitions();
        return shelf;
    }

    [Fact]
    public void PackIsSoldOnceAndUnlocksOthers()
    {
        var store = new PreferenceStore();
        using (var game = Start(store, TestGame.Monday))
        {
            // S000 appears only after S001 has been bought, and SW01 only a day after that, as the
            // two later starts show.
            Assert.Null(FindShelf<ShopItemAB>(game, "S000"));
            Assert.Null(FindShelf<ShopItemAB>(game, "SW01"));
            var first = FindShelf<ShopItemAB>(game, "S001")!;
            long coinsBefore = Player.Coin;
            // Two taps within one frame.
            first.BuyButton.Tapped();
            first.BuyButton.Tapped();
            Assert.Equal(coinsBefore + 2000, Player.Coin);
            Assert.Equal(1, ShopModel.Instance.GetShopBuyNum("S001"));
            Assert.True(Player.IsPurchased);
        }
        // An hour before the day is over: S001 has made way for S000, but SW01 has to wait.
        using (var game = Start(store, TestGame.Monday.AddHours(23)))
        {
            Assert.Null(FindShelf<ShopItemAB>(game, "S001"));
            Assert.NotNull(FindShelf<ShopItemAB>(game, "S000"));
            Assert.Null(FindShelf<ShopItemAB>(game, "SW01"));
        }
        // 25 hours after the purchase, so the day has passed.
        using (var game = Start(store, TestGame.Monday.AddHours(25)))
        {
            Assert.NotNull(FindShelf<ShopItemAB>(game, "SW01"));
            Assert.Empty(game.LoggedProblems);
        }
    }

    [Fact]
    public void BoughtCoinsReachTheCounterAndAdRemovalIsSoldOnce()
    {
        using var game = Start(new(), TestGame.Monday);
        // Counts as an earlier purchase, so that the taps below buy at once and aren't held up by
        // the question for first-time buyers.
        Player.Purchased(1);
        long coinsBefore = Player.Coin;
        var pack = FindShelf<ShopCoinShelf>(game, "S007")!.FindPack("S007")!;
        game.Driver.Tap(pack.BuyButton);
        // A quick second tap must not buy another 1000 coins, although this pack can be bought
        // again later.
        game.Driver.Tap(pack.BuyButton);
        Assert.Equal(coinsBefore + 1000, Player.Coin);
        // The coins belong to the player at once, but the counter in the top bar lags behind while
        // they fly there. It has to catch up within four seconds.
        Assert.True(game.Driver.RunUntil(static () => TopBar.Instance!.GetCoinOffset() == 0, timeout: 4));
        Assert.NotNull(FindShelf<ShopRemoveAd>(game, "freeAd"));
        Player.HasRemovedAds = true;
        // FindShelf opens the shop again, which is when the shelf for ad removal is left out.
        Assert.Null(FindShelf<ShopRemoveAd>(game, "freeAd"));
    }

    [Fact]
    public void FreeCoinsReturnAtMidnightWithoutAVisitToTheHall()
    {
        using var game = Start(new(), TestGame.Monday);
        Assert.NotNull(FindShelf<ShopItemFree>(game, ShopItemFree.Id));
        // The day changes while the game runs, and only the shop is opened afterwards, so the shop
        // can't rely on the hall to notice the new day.
        GameTime.Move(TimeSpan.FromDays(1));
        Assert.NotNull(FindShelf<ShopItemFree>(game, ShopItemFree.Id));
    }

    [Fact]
    public void FirstPurchaseAsksAndExplainsThatNothingIsCharged()
    {
        var store = new PreferenceStore();
        // Declared outside the games because the second one compares its coins with those from
        // before the first purchase.
        long coinsBefore;
        using (var game = Start(store, TestGame.Monday))
        {
            coinsBefore = Player.Coin;
            var shelf = FindShelf<ShopCoinShelf>(game, "S007")!;
            game.Driver.Tap(shelf.FindPack("S007")!.BuyButton);
            // The buttons come in the order of the view: the refusal first, then the consent. They
            // are kept and used again when the question is asked a second time.
            TextButton[] answers = [.. UIManager.Instance.GetView<UIQuestionView>()!.Descendants<TextButton>()];
            var no = answers[0];
            var yes = answers[1];
            // The second tap of a slow double tap must not answer the question.
            game.Driver.RunSeconds(0.4f);
            game.Driver.Tap(yes);
            // 0.4 seconds are too soon for an answer, so the question stays and nothing is bought.
            Assert.True(IsAsked());
            Assert.Equal(coinsBefore, Player.Coin);
            game.Driver.RunSeconds(0.6f);
            game.Driver.Tap(no);
            game.Driver.RunSeconds(0.6f);
            Assert.False(IsAsked());
            Assert.Equal(coinsBefore, Player.Coin);
            game.Driver.Tap(shelf.FindPack("S007")!.BuyButton);
            // 0.6 seconds are long enough, so this time the consent is accepted.
            game.Driver.RunSeconds(0.6f);
            game.Driver.Tap(yes);
            // Nor may it buy the offer behind the question.
            game.Driver.Tap(shelf.FindPack("S008")!.BuyButton);
            Assert.False(IsAsked());
            // S007 alone brings 1000 coins; a purchase of S008 by the tap that came right after
            // the answer would show up here.
            Assert.Equal(coinsBefore + 1000, Player.Coin);
        }
        using (var game = Start(store, TestGame.Monday))
        {
            Assert.Equal(coinsBefore + 1000, Player.Coin);
            game.Driver.Tap(FindShelf<ShopCoinShelf>(game, "S007")!.FindPack("S007")!.BuyButton);
            // The store remembers the first purchase, so the question isn't asked again and the
            // tap buys directly.
            Assert.False(IsAsked());
            Assert.Equal(coinsBefore + 2000, Player.Coin);
            Assert.Empty(game.LoggedProblems);
        }

        static bool IsAsked() => UIManager.Instance.IsOpen<UIQuestionView>();
    }

    [Fact]
    public void MissingCoinsLeadToTheShopAndBack()
    {
        using var game = Start(new(), TestGame.Monday);
        Player.TryPay(Player.Lives, ItemType.Life, ChangeReason.GM);
        // Leaves exactly 900 coins, 100 fewer than the lives cost.
        Player.TryPay(Player.Coin - 900, ItemType.Coin, ChangeReason.GM);
        UIBuyLivesView.OnShow();
        game.Driver.FinishTransitions();
        var lives = UIManager.Instance.GetView<UIBuyLivesView>()!;
        game.Driver.Tap(lives.BuyButton);
        Assert.True(UIManager.Instance.IsOpen<UIShopview>());
        // The failed purchase takes no coins and gives no lives; it only leads to the shop.
        Assert.Equal(900, Player.Coin);
        Assert.Equal(0, Player.Lives);
        game.Driver.RunSeconds(1);
        game.Driver.Tap(UIManager.Instance.GetView<UIShopview>()!.CloseBtn);
        Player.AddCurrency(300, ItemType.Coin, ChangeReason.GM);
        game.Driver.RunSeconds(1);
        game.Driver.Tap(lives.BuyButton);
        game.Driver.Tap(lives.BuyButton);
        // 900 + 300 - 1000 = 200: the price was paid once despite two taps.
        Assert.Equal(200, Player.Coin);
        Assert.Equal(Player.MaxLives, Player.Lives);
        Assert.False(lives.IsOpen);
    }

    [Fact]
    public void PriceBehindTheAwningIgnoresTaps()
    {
        using var game = Start(new(), TestGame.Monday);
        var pack = FindShelf<ShopItemAB>(game, "S001")!;
        var list = pack.AncestorOrSelf<ListView<ShopShelf>>()!;
        const float fromPackToPrice = 700;
        // Moves the list on until the price lies under the awning, while the rest of the pack may
        // still be seen.
        list.ScrollTo(new Vector2(0, list.Scroll.Y + fromPackToPrice));
        game.Driver.RunFrames(2);
        // Worked out after the scrolling, because the button's place on the screen has changed
        // with it.
        var price = pack.BuyButton.ToScreen(pack.BuyButton.Area.Centre);
        List<RectNode> hits = [];
        Host.Current.Input.HitTest(price, hits);
        // The button is still at this point, which shows that the test aims at the right place.
        // The first hit has to be something else, or the hidden price could be tapped.
        Assert.Contains(pack.BuyButton, hits);
        Assert.NotEqual(pack.BuyButton, hits[0]);
    }

    /// <summary>Each of the two views must come to the front when the other one opens it.</summary>
    [Fact]
    public void ShopAndLivesPopUpCanOpenEachOther()
    {
        using var game = Start(new(), TestGame.Monday);
        Player.TryPay(Player.Lives, ItemType.Life, ChangeReason.GM);
        Player.TryPay(Player.Coin - 900, ItemType.Coin, ChangeReason.GM);
        UIBuyLivesView.OnShow();
        game.Driver.FinishTransitions();
        var lives = UIManager.Instance.GetView<UIBuyLivesView>()!;
        // With 900 coins the price can't be paid, so this tap opens the shop over the lives
        // pop-up.
        game.Driver.Tap(lives.BuyButton);
        game.Driver.FinishTransitions();
        Player.AddCurrency(300, ItemType.Coin, ChangeReason.GM);
        // The icon in the top bar asks for the lives pop-up while the shop is open. It is already
        // open behind the shop, so it has to be brought forward for the next tap to reach it.
        game.Driver.Tap(TopBar.Instance!.PowerIcon);
        game.Driver.FinishTransitions();
        game.Driver.Tap(lives.BuyButton);
        // 1200 coins less the price of 1000, which shows that the tap reached the button.
        Assert.Equal(200, Player.Coin);
        Assert.Equal(Player.MaxLives, Player.Lives);
    }

    [Theory]
    [InlineData(5)]
    [InlineData(20)]
    public void BuyingLivesReturnsToTheStartOfTheLevel(int level)
    {
        using var game = Start(new(), TestGame.Monday);
        // Chooses the schedule entry under which closing the lives pop-up offers a video.
        TestGame.SetSchedule(ScheduleTable.Instance.FindEntry("lifeOnClose")!);
        game.Driver.OpenQuietHall(level);
        Player.TryPay(Player.Lives, ItemType.Life, ChangeReason.GM);
        game.Driver.Tap(HallHome.Instance!.GetLevelButton());
        game.Driver.FinishTransitions();
        // Where boosters are chosen first, the hall's button only opens that view, and its start
        // button is what runs into the missing lives.
        if (level >= Consts.FirstStarLevel) game.Driver.Tap(Play());
        game.Driver.FinishTransitions();
        // Closing the view first leads to the offer of a video.
        game.Driver.Tap(UIManager.Instance.GetView<UIBuyLivesView>()!.CloseBtn);
        Assert.True(UIManager.Instance.IsOpen<UIVideoFreeLiveView>());
        UIManager.Instance.GetView<UIVideoFreeLiveView>()!.OnCloseClick();
        game.Driver.FinishTransitions();
        // After both views have been refused, the player is back where the level can be started,
        // still without lives.
        game.Driver.Tap(Play());
        game.Driver.FinishTransitions();
        game.Driver.Tap(UIManager.Instance.GetView<UIBuyLivesView>()!.BuyButton);
        Assert.Equal(Player.MaxLives, Player.Lives);
        game.Driver.WaitUntilClosed<UIBuyLivesView>(timeout: 2);
        game.Driver.FinishTransitions();
        game.Driver.Tap(Play());
        // Starting the level costs one life, so one fewer than the maximum proves that it really
        // began.
        Assert.Equal(Player.MaxLives - 1, Player.Lives);
        Assert.Empty(game.LoggedProblems);

        // In the first levels there are no boosters to choose, so the button in the hall starts the level directly.
        RectNode Play() => level < Consts.FirstStarLevel ? HallHome.Instance!.GetLevelButton() : UIManager.Instance.GetView<UIBeforeLevel>()!.StartButton;
    }

    [Fact]
    public void OpenLivesPopUpUpdatesWhenALifeArrives()
    {
        using var game = Start(new(), TestGame.Monday);
        // From this level on the free button is about the team; below it the button isn't live.
        Player.SetLevel(TeamModel.unlockLevel);
        Player.TryPay(Player.Lives, ItemType.Life, ChangeReason.GM);
        UIBuyLivesView.OnShow();
        game.Driver.FinishTransitions();
        var lives = UIManager.Instance.GetView<UIBuyLivesView>()!;
        Assert.Equal(("Out of lives!", "Ask your team for lives"), Texts());
        GameTime.Move(TimeSpan.FromMinutes(30));
        UserService.Instance.AddLifePower(new() { Id = "from a team member" });
        game.Driver.RunSeconds(1);
        // The view hasn't been shown again, so the new texts must come from its own updating while
        // it is open.
        Assert.Equal(("More lives", "Use a life from your team"), Texts());

        (string, string) Texts() => (lives.Descendants<PopUpPanel>().Single().Title.Text, lives.FreeButton.Text.Text);
    }

    [Fact]
    public void LivesOfferIsSoldOnceOnADoubleTap()
    {
        using var game = Start(new(), TestGame.Monday);
        Player.TryPay(3, ItemType.Life, ChangeReason.GM);
        UIBuyLivesView.OnShow();
        game.Driver.FinishTransitions();
        var lives = UIManager.Instance.GetView<UIBuyLivesView>()!;
        // On the first day there are no paid offers, and teams aren't unlocked yet.
        Assert.False(lives.OfferButton.IsLive);
        Assert.False(lives.FreeButton.IsLive);
        UIManager.Instance.Hide<UIBuyLivesView>();
        // Removes both obstacles at once: paid offers need a later day than the first, and the
        // free button needs the level for teams.
        PlayerHistory.Instance.DaysPlayed = 2;
        Player.SetLevel(TeamModel.unlockLevel);
        UIBuyLivesView.OnShow();
        game.Driver.FinishTransitions();
        Assert.True(lives.FreeButton.IsLive);
        lives.OfferButton.Tapped();
        lives.OfferButton.Tapped();
        game.Driver.FinishTransitions();
        // Two hours are 7200 seconds, with 100 left for the time that passes. Twice that from a
        // second purchase would be out of range.
        Assert.InRange(Player.UnlimitedLivesEnd - GameTime.Seconds, 7100, 7200);

        // The offer can be bought once a day.
        UIBuyLivesView.OnShow();
        game.Driver.FinishTransitions();
        Assert.False(lives.OfferButton.IsLive);
        Assert.Empty(game.LoggedProblems);
    }
}
