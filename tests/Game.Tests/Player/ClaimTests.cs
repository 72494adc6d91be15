/*
 * Claims every kind of reward in one game and compares what each claim reports with what the
 * player then owns. Each entry in claims first brings its model into a state where something can
 * be claimed, then returns the flights that carry the rewards across the screen. The test measures
 * all items before and after each claim, and also the coins still in flight.
 */
namespace Tumbletray.Game.Tests;

public class ClaimTests
{
    static readonly DateTimeOffset saturday = new(2031, 5, 10, 12, 0, 0, TimeSpan.Zero);

    /// <summary>
    /// The claims share one game, so earlier ones leave their state behind: "whole season pass"
    /// adds keys to the pass that "season pass" has started. Keep that order when adding entries.
    /// </summary>
    static readonly Dictionary<string, Func<IReadOnlyList<RewardFlight>?>> claims = new()
    {
        ["level chest"] = static () => ReachedLevel.Instance.OpenChest(),
        ["win streak"] = static () =>
        {
            WinningStreakModel.Instance.Data.Wins = 5;
            return WinningStreakModel.Instance.OpenChest();
        },
        ["calendar"] = static () => SignModel.Instance.TrySigned(factor: 2),
        ["chest for wins"] = static () =>
        {
            SignChestModel.Instance.Data.totalPass = 5;
            return SignChestModel.Instance.Claim(0);
        },
        ["season pass"] = static () =>
        {
            PassModel.Instance.StartPass();
            PassModel.Instance.AddKey(25);
            return PassModel.Instance.GetReward(2, isFree: true);
        },
        ["whole season pass"] = static () =>
        {
            PassModel.Instance.AddKey(35);
            return PassModel.Instance.ClaimAll();
        },
        ["mailbox"] = static () =>
        {
            foreach (int coins in (int[])[50, 70]) MailModel.Instance.SendMail([new(ItemId.Coin, coins), new(ItemId.Magnet, 1)], "ID1467", ChangeReason.MailAward);
            return MailModel.Instance.Claim(MailModel.Instance.SortMails());
        },
        ["welcome back"] = static () =>
        {
            WelcomeBackModel.Instance.Data.StartTime = GameTime.Now.Ticks;
            WelcomeBackModel.Instance.Data.SucTime = WelcomeBackModel.NeededWins;
            return WelcomeBackModel.Instance.ClaimGift();
        },
        ["shop"] = static () => ShopModel.Instance.TryBuy(ShopController.Instance.GetShopDBByID("S001")!),
        ["surprise gift"] = static () => OfferModel.Instance.TryBuy(ShopGift.Surprise),
        ["island"] = static () =>
        {
            // The island follows after the sale.
            OfferModel.Instance.UnlockOffers();
            OfferModel.Instance.OpenNextOffer();
            return OfferModel.Instance.TryBuyIsland(0);
        },
        ["weekend bag"] = static () => WeekendBagModel.Instance.Buy(),
    };

    /// <summary>How much the player has of an item. For unlimited lives, this is the number of seconds.</summary>
    static long AmountOf(int item)
    {
        // An end in the past counts as 0 instead of a negative number, so the difference is
        // exactly the time that the claim has added.
        if (item == ItemId.UnlimitedLives) return Math.Max(UserModel.Instance.UnlimitedLivesEnd - GameTime.Seconds, 0);
        return BoosterTables.Instance.GetLevelItemConfigDB(item) is { } booster
            ? BoosterModel.Instance.CountOf((BoosterType)booster.ItemType)
            : UserModel.Instance.AmountOf(ItemTable.Instance.GetRewardType(item));
    }

    /// <summary>The counters on the screen include the coins only when they land.</summary>
    [Fact]
    public void ClaimedRewardsAreInThePurseExactlyOnce()
    {
        using var game = TestGame.AtLevel(40, at: saturday);
        foreach (var (name, claim) in claims)
        {
            var before = ItemTable.Instance.Items.ToDictionary(static item => item.ID, static item => AmountOf(item.ID));
            long flyingBefore = RewardFlight.AmountInFlight(ItemType.Coin);
            // A claim that returns null becomes an empty array, so it fails below with the name of
            // the claim.
            ItemAmount[] claimed = [.. claim()?.Select(static flight => flight.Reward) ?? []];
            Assert.True(claimed.Length > 0, $"Nothing to claim: {name}");
            // Compares texts so that a failure names the claim and the item. The difference covers
            // the whole item, so a claim must report each item in one flight: the two mails have
            // to give 120 coins and 2 magnets.
            Assert.Equal(
                claimed.Select(reward => $"{name}: {reward.Amount} of item {reward.ItemId}"),
                claimed.Select(reward => $"{name}: {AmountOf(reward.ItemId) - before[reward.ItemId]} of item {reward.ItemId}"));
            int coins = claimed.Where(static reward => reward.ItemId == ItemId.Coin).Sum(static reward => reward.Amount);
            // The purse already holds the coins at this point, so the same number must be in
            // flight. No frames run between claims, which is why earlier flights are subtracted.
            Assert.Equal($"{name}: {coins}", $"{name}: {RewardFlight.AmountInFlight(ItemType.Coin) - flyingBefore}");
        }
        Assert.Empty(game.LoggedProblems);
    }
}
