/*
 * Tests two vaults that count won levels and pay the prizes of the reached steps after a purchase.
 * Start builds the schedule for both, and each test then adds wins, buys and claims in a different
 * order. Purchases are answered with a delay, so the game has to run for a moment before their
 * outcome is checked. Several tests move the clock past the end to check that reached prizes are
 * still paid and that late wins and purchases don't count.
 */
namespace Tumbletray.Game.Tests;

public class VaultTests
{
    static AscendVaultModel Vault => AscendVaultModel.Instance;

    static AscendVaultGoldModel Gold => AscendVaultGoldModel.Instance;

    /// <summary>
    /// One step of a vault. The wins it needs are stored as text under "level", and the items map a
    /// name to an amount. Naming an item twice would throw, since the names become dictionary keys.
    /// </summary>
    static ScheduleConfigDB Step(string id, string wins, params (string, string)[] items) =>
        new() { Id = id, Infos = { ["level"] = wins }, Items = items.ToDictionary(static item => item.Item1, static item => item.Item2) };

    static void Start(TestGame game)
    {
        game.StartUp();
        // The steps are given as ids. They must match the ids of the Step entries in the same
        // schedule, which is how a vault finds its prizes.
        ScheduleConfigDB Entry(ScheduleNode node, string popUpName, params string[] steps) => new()
        {
            Id = popUpName, Node = $"{node}", From = "2031-05-05 08:00", Every = "7d", Lasts = "2d",
            ACTION = "inApp", PRICE = "4.99", Pop = 1, Infos = { ["UI"] = popUpName }, Children = [.. steps],
        };
        TestGame.SetSchedule(
        [
            Entry(ScheduleNode.ps_ascentVault, "ascentVault", "a", "odd", "b", "c"),
            Step("a", "3", ("coin", "100")),
            Step("odd", "4", ("nonsense", "1")),
            Step("b", "6", ("coin", "50"), ("magnet", "1")),
            Step("c", "10", ("coin", "500")),
            Entry(ScheduleNode.ps_goldVault, "goldVault", "start", "d"),
            Step("start", "0", ("coin", "1000")),
            Step("d", "2", ("coin", "200")),
        ]);
        // Raises a low level to 30 but leaves a higher one as it is.
        if (UserModel.Instance.CurLevel < 30) UserModel.Instance.SetLevel(30);
        // Runs last, so that the refresh sees both the new entries and the player's level.
        Schedule.Instance.RefreshSchedule();
    }

    [Fact]
    public void WinsBeforeThePurchaseCountAndEachStepPaysOnce()
    {
        using var game = new TestGame();
        Start(game);
        game.Driver.OpenHall();
        // The golden vault already counts wins, although its page hasn't been shown yet.
        Assert.True(UIManager.Instance.IsOpen<UIAscendVaultView>());
        Assert.True(Gold.IsShownInHall());
        // The step "odd" has an item that the game doesn't know and is left out. The later steps
        // move up, so index 1 means "b" with 6 wins and index 2 means "c" with 10.
        Assert.Equal([3, 6, 10], Vault.Data.ConfigLevelLimit);
        Vault.AddWins(7);
        // 7 wins reach the limits 3 and 6 but not 10.
        Assert.Equal([0, 1], Vault.GetUnclaimedSteps());
        long coinsBefore = UserModel.Instance.Coin;
        // Refused without a purchase, yet the prize isn't lost: the same claim succeeds further
        // down.
        var rewardsBeforePurchase = Vault.Claim(0);
        Assert.Null(rewardsBeforePurchase);

        // Makes the next purchase fail, which must leave both the vault and the player unmarked.
        // The switch is set back before the second attempt, as it stays in force until then.
        ScheduleActions.PurchasesSucceed = false;
        Vault.Buy(static _ => { });
        game.Driver.RunSeconds(0.2f);
        Assert.False(Vault.IsBought);
        Assert.False(UserModel.Instance.IsPurchased);
        ScheduleActions.PurchasesSucceed = true;
        Vault.Buy(static _ => { });
        game.Driver.RunSeconds(0.2f);
        Assert.True(UserModel.Instance.IsPurchased);
        var rewards = Vault.Claim(0);
        var secondRewards = Vault.Claim(0);
        var rewardsOfUnreachedStep = Vault.Claim(2);
        Assert.NotNull(rewards);
        Assert.Null(secondRewards);
        Assert.Null(rewardsOfUnreachedStep);
        // Step "a" pays 100 once. The repeated claim and the claim of the unreached step add
        // nothing.
        Assert.Equal(coinsBefore + 100, UserModel.Instance.Coin);
        // Brings the wins to 12, so the last step at 10 is reached too.
        Vault.AddWins(5);
        Vault.ClaimAll(static () => { });
        Vault.ClaimAll(static () => { });
        // 100 from before, plus 50 and 500 for the two steps that were left. The second ClaimAll
        // finds nothing to pay.
        Assert.Equal(coinsBefore + 650, UserModel.Instance.Coin);
        Assert.False(Vault.IsShownInHall());
        Assert.Empty(game.LoggedProblems);
    }

    /// <summary>While the list scrolls, prizes must be visible on the stairs only, not in front of the door or the button.</summary>
    [Fact]
    public void VaultStepsAreVisibleOnlyOnTheStairs()
    {
        using var game = new TestGame();
        Start(game);
        game.Driver.OpenHall();
        var page = UIManager.Instance.GetView<UIAscendVaultView>()!;
        var rows = page.Descendants<ListView<AscendItem>>().Single();
        // Each row in turn is scrolled into place and must be fully opaque there, while active
        // rows more than 800 units above or below the page's origin must be fully transparent.
        for (int i = 0; i < rows.Count; i++)
        {
            rows.ScrollTo(i);
            game.Driver.RunSeconds(0.2f);
            Assert.Equal(1, rows.VisibleRowAt(i)!.Alpha);
            foreach (var row in rows.Descendants<AscendItem>().Where(row => row.Active))
                if (MathF.Abs(page.FromWorld(row.WorldPosition).Y) > 800) Assert.Equal(0, row.Alpha);
        }
    }

    [Fact]
    public void ReachedVaultPrizesArePaidWhenThePageCloses()
    {
        var now = TestGame.Monday;
        using var game = new TestGame(clock: () => now);
        Start(game);
        game.Driver.OpenHall();
        // The page is closed before the wins, so that the one awaited below is a page that the
        // hall opened again by itself.
        UIManager.Instance.Hide<UIAscendVaultView>();
        Vault.AddWins(4);
        Vault.Buy(static _ => { });
        game.Driver.RunSeconds(0.2f);
        long coinsBefore = UserModel.Instance.Coin;
        // The vault lasts 2 days, so this is its end. The second that follows lets the game notice
        // it.
        now += TimeSpan.FromDays(2);
        game.Driver.RunSeconds(1);
        Vault.AddWins(9);    // too late
        Assert.Equal(4, Vault.Wins);
        UIHallView.OnShow();
        game.Driver.WaitFor<UIAscendVaultView>(timeout: 10).OnCloseClick();
        // Closing the page pays step "a", as 4 wins reach 3 but not 6. The late 9 wins would have
        // reached every step.
        Assert.Equal(coinsBefore + 100, UserModel.Instance.Coin);
        game.Driver.TakeRewards();
        game.Driver.WaitForNews();
        Assert.False(UIManager.Instance.IsOpen<UIAscendVaultView>());
        // Taking the rewards on screen must not add the coins again, since closing the page has
        // already paid them.
        Assert.Equal(coinsBefore + 100, UserModel.Instance.Coin);
        Assert.False(HallEvents.IsTakingPart(Vault.Node));
        Assert.Empty(game.LoggedProblems);
    }

    /// <summary>The time runs out while the page is open.</summary>
    [Theory]
    [InlineData(true)]
    [InlineData(false)]
    public void EndedVaultIsNotSoldButPaysWhatWasReached(bool isBought)
    {
        var now = TestGame.Monday;
        using var game = new TestGame(clock: () => now);
        Start(game);
        game.Driver.OpenHall();
        Vault.AddWins(4);
        if (isBought) Vault.Buy(static _ => { });
        game.Driver.RunSeconds(0.2f);
        Assert.Equal(isBought, UserModel.Instance.IsPurchased);
        long coinsBefore = UserModel.Instance.Coin;
        var page = UIManager.Instance.GetView<UIAscendVaultView>()!;
        now += TimeSpan.FromDays(2);
        game.Driver.WaitForCountdowns();
        Assert.False(page.BuyButton.IsLive);
        // An attempt after the end must change nothing: the unsold vault stays unsold.
        Vault.Buy(static _ => { });
        game.Driver.RunSeconds(0.2f);
        Assert.Equal(isBought, Vault.IsBought);
        page.OnCloseClick();
        game.Driver.FinishTransitions();
        UIManager.Instance.Hide<UIRewardsView>();
        game.Driver.FinishTransitions();
        // The wins are the same in both cases, so the purchase alone decides between the 100 coins
        // of step "a" and nothing.
        Assert.Equal(coinsBefore + (isBought ? 100 : 0), UserModel.Instance.Coin);
        Assert.False(HallEvents.IsTakingPart(Vault.Node));
        Assert.Empty(game.LoggedProblems);
    }

    /// <summary>Unpaid prizes may wait until the next vault is available. That vault starts only when they are paid.</summary>
    [Fact]
    public void NextVaultStartsOnlyAfterTheLastOneHasPaid()
    {
        var now = TestGame.Monday;
        using var game = new TestGame(clock: () => now);
        Start(game);
        game.Driver.OpenHall();
        Vault.AddWins(4);
        Vault.Buy(static _ => { });
        game.Driver.RunSeconds(0.2f);
        UIManager.Instance.CloseAll(UILayer.Dialog);
        long coinsBefore = UserModel.Instance.Coin;
        // One full interval of the schedule: the first vault ended 5 days ago with its prize
        // unpaid, and the next is already available.
        now += TimeSpan.FromDays(7);
        game.Driver.RunSeconds(1);
        // The welcome-back pop-up was already shown on an earlier visit.
        WelcomeBackModel.Instance.UpdateLastVisit();
        WelcomeBackModel.Instance.SaveOpenSuc();
        // Two visits give the old vault the chance to pay and the new one the chance to start
        // afterwards.
        for (int visit = 0; visit < 2; visit++)
        {
            game.Driver.OpenHall();
            // Closes the last open dialog and searches again, because closing one can bring up
            // another. The visit is over when none is left.
            while (Host.Current.Screen.Descendants<UIPanel>().LastOrDefault(static view => view.UILayer == UILayer.Dialog && view.IsOpen) is { } view)
            {
                view.OnCloseClick();
                game.Driver.WaitForNews();
            }
        }
        Assert.Equal(coinsBefore + 100, UserModel.Instance.Coin);
        Assert.False(Vault.IsBought);
        // The 4 wins belonged to the old vault and aren't carried over.
        Assert.Equal(0, Vault.Wins);
        Assert.True(Vault.IsShownInHall());
        Assert.Empty(game.LoggedProblems);
    }

    [Fact]
    public void GoldenVaultPaysItsFirstCoinsOnceWithThePurchase()
    {
        using var game = new TestGame();
        Start(game);
        Gold.StartRound(Schedule.Instance.GetOccurrence(Gold.Node));
        // The 1000 coins of "start" and the 200 of "d" together.
        Assert.Equal(1200, Gold.Data.MaxShow);
        // "start" needs 0 wins and isn't listed as a step to reach, which leaves "d".
        Assert.Single(Gold.Data.ConfigListAward);
        long coinsBefore = UserModel.Instance.Coin;
        Gold.Buy(static _ => { });
        // Comes before the first purchase has been answered, so the vault can't yet rely on being
        // marked as bought.
        Gold.Buy(static _ => { });    // two taps
        game.Driver.RunSeconds(0.2f);
        // The first coins arrive once, and the 200 of "d" are missing because no level was won.
        Assert.Equal(coinsBefore + 1000, UserModel.Instance.Coin);
    }
}
