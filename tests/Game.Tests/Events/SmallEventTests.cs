/*
 * Calls the event models directly and reads their data, for the most part without opening a page.
 * The gem challenge and the treasure search stay closed until the first of their tester commands
 * has run, so those tests create a game for testers and run that command before they play. Where
 * time matters, a test moves its own clock and lets the driver run for a moment before it asks the
 * model again.
 */
using System.Globalization;

namespace Tumbletray.Game.Tests;

/// <summary>Tests the egg hunt, the gem challenge and the treasure search, which only testers can open.</summary>
public class SmallEventTests
{
    [Fact]
    public void EggIsPaidOnceAndTheNextOneOpensAfterAWait()
    {
        var now = TestGame.Monday;
        using var game = new TestGame(clock: () => now);
        game.StartUp();
        var hunt = EgghuntModel.Instance;
        long coinsBefore = UserModel.Instance.Coin;
        var reward = hunt.OpenEgg(2);
        // The same egg a second time: the call returns null, and the coins below show a single
        // payment.
        var secondReward = hunt.OpenEgg(2);
        Assert.Equal(ItemId.Coin, reward!.Reward.ItemId);    // the very first one has coins
        Assert.Null(secondReward);
        Assert.Equal(coinsBefore + EggHuntController.Instance.Rows[0].ProNum, UserModel.Instance.Coin);
        // Despite its name, this is true once the wait is over: false right after an egg was
        // opened, true 121 seconds later.
        Assert.False(hunt.IsEggOpenCdTime());
        now += TimeSpan.FromSeconds(121);
        game.Driver.RunSeconds(1);
        Assert.True(hunt.IsEggOpenCdTime());
        // Egg 2 is already open, and its call changes nothing. The others open although no time
        // passes between the calls, so OpenEgg itself doesn't enforce the wait.
        for (int egg = 0; egg < EgghuntModel.EggCount; egg++) hunt.OpenEgg(egg);
        // Compares item and amount together. As many distinct pairs as eggs means that no two eggs
        // held the same prize.
        var found = hunt.Data.EgghuntDatas.Values.DistinctBy(static egg => (egg.PropsClass!.ItemId, egg.PropsClass.Amount));
        Assert.Equal(0, hunt.CanOpenEggNum());
        Assert.Equal(EgghuntModel.EggCount, found.Count());
        // The new day closes the eggs again, but FirstOpenCoin stays set, so the first egg of that
        // day isn't taken for the very first one.
        hunt.RefreshDay();
        Assert.Equal(EgghuntModel.EggCount, hunt.CanOpenEggNum());
        Assert.True(hunt.Data.FirstOpenCoin);
    }

    [Fact]
    public void SurplusGemsCountForTheNextGoal()
    {
        using var game = new TestGame(isTester: true);
        game.StartUp();
        var challenge = JewelChallengeModel.Instance;
        Assert.False(challenge.IsOpenJewel());
        ((ITesterCommands)challenge).TesterCommands.First().Run();
        int required = JewelChallengeController.Instance.GetRequiredGems();
        // One gem short must not pay. Four more make the goal plus 3, so the claim uses up the
        // goal and leaves 3, which are too few for another claim.
        challenge.AddGems(required - 1);
        bool isPaidTooEarly = challenge.ClaimReward();
        challenge.AddGems(4);
        bool isPaid = challenge.ClaimReward();
        bool isPaidTwice = challenge.ClaimReward();
        Assert.False(isPaidTooEarly);
        Assert.True(isPaid);
        Assert.False(isPaidTwice);
        Assert.Equal(3, challenge.Data.JewelCollectNum);
        Assert.Equal(1, challenge.Data.Rewardindex);
        challenge.AddGems(JewelChallengeController.Instance.GetRequiredGems());
        // Ends the event while a reached goal is still unclaimed. It stays in the hall for that
        // reason, and the claim still pays.
        challenge.SetJewelEndTime(GameTime.Seconds);
        Assert.False(challenge.IsOpenJewel());
        Assert.True(challenge.IsShownInHall());
        bool isPaidAfterTheEnd = challenge.ClaimReward();
        Assert.True(isPaidAfterTheEnd);
    }

    /// <summary>Days are numbered from 1, which is Monday.</summary>
    [Theory]
    [InlineData(1, 0, 7, 24, "1 00:01, 4 12:00, 7 23:59", "1 00:00")]
    [InlineData(3, 10, 3, 12, "3 10:01, 3 11:59", "3 10:00, 3 12:00, 4 11:00")]
    [InlineData(5, 20, 1, 8, "5 20:01, 1 07:59", "5 19:59, 6 12:00, 7 12:00, 1 08:00")]
    public void WeeklyEventIsOpenOnlyBetweenItsStartAndEnd(int startDay, int startHour, int endDay, int endHour, string open, string closed)
    {
        foreach (string moment in $"{open}, {closed}".Split(", "))
        {
            // The digit is the day and the rest the time, so "4 12:00" is three days after Monday
            // at noon.
            var at = TestGame.Monday.Date.AddDays(moment[0] - '1') + TimeSpan.Parse(moment[2..], CultureInfo.InvariantCulture);
            using var game = new TestGame(clock: () => new(at, TimeSpan.Zero));
            game.Driver.RunSeconds(0.1f);
            bool isOpen = ActivityManager.IsActivityOpen(new() { startDay = startDay, startHour = startHour, endDay = endDay, endHour = endHour });
            // Start and end don't belong to the open time: from 10:00 to 12:00 on day 3, 10:01 and
            // 11:59 are open, 10:00 and 12:00 are closed.
            Assert.True(isOpen == open.Contains(moment), $"On day {moment} the event is {(isOpen ? "open" : "closed")}.");
        }
    }

    [Fact]
    public void TreasureSearchPaysTheFirstPlaceOnce()
    {
        var now = TestGame.Monday;
        using var game = new TestGame(clock: () => now, isTester: true);
        game.StartUp();
        var search = FindTreasureModel.Instance;
        search.SetOpenStatusAndTime(true, GameTime.Seconds + 600);
        Assert.Equal(0, search.SecondsLeft);    // closed to players
        Assert.False(search.IsShownInHall());
        ((ITesterCommands)search).TesterCommands.First().Run();
        search.ChangeStartStatus();
        // The player's own time begins with ChangeStartStatus and is at most half an hour,
        // whatever end was set for the event above.
        Assert.InRange(search.OwnSecondsLeft, 1700, 1800);
        // Four glasses put the player second among three, and eight put the player first.
        search.AddGlassNum(4);
        Assert.Equal(2, search.GetSelfRank());
        search.AddGlassNum(4);
        Assert.Equal(1, search.GetSelfRank());
        Assert.Equal(3, search.Ranking.Count);
        long coinsBefore = UserModel.Instance.Coin;
        search.SettleRound(static () => { });    // has no effect while the event is running
        now += TimeSpan.FromDays(2);
        game.Driver.RunSeconds(1);
        bool isCounted = search.AddGlassNum(1);
        Assert.False(isCounted);
        // Settled twice after the end, but the first place must bring its 1000 coins only once.
        search.SettleRound(static () => { });
        search.SettleRound(static () => { });
        Assert.Equal(coinsBefore + 1000, UserModel.Instance.Coin);
        Assert.True(search.Data.isSettlement);
    }
}
