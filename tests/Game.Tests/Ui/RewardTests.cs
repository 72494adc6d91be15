/*
 * Tests that rewards belong to the player at once, while the counters follow when the flying
 * pieces land. The constructor opens the hall with a player who has 1000 coins, because the
 * counters are part of it. The tests then grant rewards through a view or directly through
 * RewardFlight, advance the game, and compare the player's balance with the number shown.
 * Callbacks of closed views are collected in a list, which reveals a missing or a repeated call.
 */
namespace Tumbletray.Game.Tests;

public sealed class RewardTests : IDisposable
{
    /// <summary>
    /// An id that the game can't show. It must be logged without keeping the other rewards from
    /// landing.
    /// </summary>
    const int UnknownItem = 4711;

    readonly TestGame game = new();
    readonly List<string> closedCallbacks = [];

    static UserModel Player => UserModel.Instance;

    static TopBar Counters => UIHallView.Instance!.HallHome.TopBar;

    public RewardTests()
    {
        game.StartUp();
        Player.SetLevel(12, () => UIHallView.OnShow());
        // IsOpen is asked first, because Counters reads the hall's instance, which is null until
        // the hall exists.
        game.Driver.RunUntil(() => UIManager.Instance.IsOpen<UIHallView>() && Counters.IsLive);
        game.Driver.RunSeconds(1);
    }

    public void Dispose() => game.Dispose();

    /// <summary>
    /// Builds a new list at each access. The tests cut it to fit: [..1] is the coins alone, and
    /// [..3] leaves out the unknown item, so that nothing is logged.
    /// </summary>
    static List<ItemAmount> Rewards => [new(ItemId.Coin, 500), new(ItemId.UnlimitedLives, 3600), new(ItemId.Magnet, 2), new(UnknownItem, 1)];

    /// <summary>The number of coins that the top bar shows.</summary>
    static long Shown => Player.Coin - Counters.GetCoinOffset();

    /// <summary>The texts of the lives counter: the number and the time until the next life.</summary>
    static IEnumerable<string> Lives() => Counters.PowerIcon.Parent!.Children.OfType<Label>().Select(static label => label.Text);

    void Tap() => game.Driver.Tap(Vector2.Zero);

    [Fact]
    public void RewardsAreGrantedAtOnceAndCountersFollowWhenTheyLand()
    {
        UIRewardsView.OnShow(Rewards, ChangeReason.GM, () => closedCallbacks.Add("closed"));
        // 1000 and the 500 granted, before a single frame has run. The counter still shows 1000 a
        // minute later.
        Assert.Equal(1500, Player.Coin);
        Assert.True(Player.HasUnlimitedLives);
        // The rewards stay on the screen until the player taps.
        game.Driver.RunSeconds(60);
        Assert.Equal(1000, Shown);
        Assert.Empty(closedCallbacks);
        Tap();
        game.Driver.RunSeconds(1);
        // A second tap while the rewards fly must not close the view early or make it call back
        // twice.
        Tap();
        Assert.Empty(closedCallbacks);
        Assert.True(game.Driver.RunUntil(() => closedCallbacks.Count > 0, timeout: 6));
        game.Driver.FinishTransitions();
        Assert.Equal(1500, Shown);
        Assert.Single(closedCallbacks);
        Assert.Single(game.LoggedProblems, fault => fault.Contains($"{UnknownItem}", StringComparison.Ordinal));
        game.LoggedProblems.Clear();
    }

    [Fact]
    public void CoinsAreCountedSoonAfterTheyLandAndBeforeTheViewCloses()
    {
        UIRewardsView.OnShow(Rewards[..1], ChangeReason.GM, () => closedCallbacks.Add("closed"));
        Assert.True(game.Driver.RunUntil(static () => UIManager.Instance.GetView<UIRewardsView>()!.ShowsRewards, timeout: 3));
        Tap();
        Assert.True(game.Driver.RunUntil(static () => RewardFlight.AmountInFlight(ItemType.Coin) == 0));
        // The counter has to catch up within 0.4 seconds of landing, with the view still open. The
        // view then has half a second to close, so the player sees the new number first.
        Assert.True(game.Driver.RunUntil(static () => Shown == 1500, timeout: 0.4f));
        Assert.Empty(closedCallbacks);
        Assert.True(game.Driver.RunUntil(() => closedCallbacks.Count > 0, timeout: 0.5f));
    }

    /// <summary>This happens when many mails are claimed at once.</summary>
    [Theory]
    [InlineData(13)]
    [InlineData(30)]
    [InlineData(56)]
    public void EachOfManyRewardsHasItsOwnPlaceAndLands(int count)
    {
        UIRewardsView.OnShow([.. Enumerable.Repeat(Rewards[0], count)], ChangeReason.GM, () => closedCallbacks.Add("closed"));
        var view = UIManager.Instance.GetView<UIRewardsView>()!;
        Assert.True(game.Driver.RunUntil(() => view.ShowsRewards, timeout: 4));
        var display = view.Descendants<RewardDisplay>().Single();
        var positions = display.Children.Select(static piece => ((RectNode)piece).Offset).ToArray();
        // Offsets that coincide would hide one reward behind another. The bounds below keep even
        // 56 pieces within the screen.
        Assert.Equal(count, positions.Distinct().Count());
        Assert.All(positions, static position => Assert.True(MathF.Abs(position.X) < 500 && MathF.Abs(position.Y) < 620, $"{position}"));
        Tap();
        Assert.True(game.Driver.RunUntil(() => closedCallbacks.Count > 0, timeout: 6));
        game.Driver.FinishTransitions();
        // With 56 rewards of 500 the counter ends at 29000, so none may be lost on the way.
        Assert.Equal(1000 + 500 * count, Shown);
        Assert.Single(closedCallbacks);
    }

    [Fact]
    public void ChestOpensWithOneTapAndItsRewardsLandHoweverItCloses()
    {
        // The callback of the first chest opens a second one, so the same view is shown again
        // while coins of the first may still be flying.
        UIRewardBoxView.OnShow(Rewards[..3], ChangeReason.GM, () => UIRewardBoxView.OnShow(Rewards[..1], ChangeReason.GM, () => closedCallbacks.Add("last")));
        game.Driver.RunSeconds(2);
        Tap();
        Assert.True(game.Driver.RunUntil(static () => UIManager.Instance.GetView<UIRewardBoxView>()!.ShowsRewards, timeout: 2));
        Tap();
        // 2000 coins mean that the second chest has been granted: 1000, 500 and 500. The counter
        // must stop at 1500, as the second chest is still closed.
        Assert.True(game.Driver.RunUntil(() => Player.Coin == 2000));
        Assert.True(game.Driver.RunUntil(static () => Shown == 1500, timeout: 3));
        game.Driver.FinishTransitions();
        Assert.Equal(1500, Shown);
        Assert.Empty(closedCallbacks);
        // Hides the chest without a tap. Its 500 coins must reach the counter all the same, and
        // its callback must still run.
        UIManager.Instance.Hide<UIRewardBoxView>();
        Assert.True(game.Driver.RunUntil(static () => Shown == 2000, timeout: 2));
        game.Driver.FinishTransitions();
        Assert.Equal(2000, Shown);
        Assert.Single(closedCallbacks);
        UIRewardsView.OnShow([], ChangeReason.GM, () => closedCallbacks.Add("nothing to show"));
        // With no rewards the view calls back within OnShow, before any frame runs, so whatever
        // waits for it goes on.
        Assert.Equal(2, closedCallbacks.Count);
        Assert.Empty(game.LoggedProblems);
    }

    [Fact]
    public void RewardsThatStillFlyAreCountedWhenTheNextLevelStarts()
    {
        foreach (int coins in (int[])[50, 30])
            UIFlyRewardView.AddReward(RewardFlight.Grant(ItemType.Coin, coins, ChangeReason.PassLevel));
        UIFlyRewardView.OnShow(() => closedCallbacks.Add("closed"));
        game.Driver.RunSeconds(0.1f);
        // The 80 coins are the player's already but still in flight, so the counter stays at 1000.
        Assert.Equal(1000, Shown);
        // Ends the flights early: nothing remains in flight, and the waiting callback runs once.
        HallHome.Instance!.ClearNews();
        Assert.Equal(0, RewardFlight.AmountInFlight(ItemType.Coin));
        Assert.Single(closedCallbacks);
    }

    [Fact]
    public void RewardsThatNoViewShowsAreCountedInTheEnd()
    {
        HallHome.Instance!.ClearNews();
        UINoteView.OnShow(TextId.Continue, TextId.Continue, "heart");
        // The returned flights are dropped, so no view will ever make them land. The game has to
        // count them itself once no pop-up is open: 1000, 500 and 30 make 1530.
        RewardFlight.Grant(Rewards[..1], ChangeReason.GM);
        RewardFlight.Grant(ItemType.Coin, 30, ChangeReason.GM);
        game.Driver.RunSeconds(40);
        Assert.Equal(1000, Shown);    // a pop-up is still open, so the player may be looking at the reward
        UIManager.Instance.CloseAll(UILayer.Dialog);
        Assert.True(game.Driver.RunUntil(() => Shown == 1530));
    }

    [Fact]
    public void JoinedRewardsAreCountedEvenIfOneOfThemLandedBefore()
    {
        HallHome.Instance!.ClearNews();
        UIManager.Instance.CloseAll(UILayer.Dialog);
        var landed = RewardFlight.Grant(Rewards[..1], ChangeReason.GM);
        Assert.True(game.Driver.RunUntil(() => Shown == 1500));
        // Joins 500 coins that have landed with 500 that haven't. The joined reward reads 1000,
        // but the landed half must not be taken off the counter again, so it stays at 1500 until
        // the rest arrives.
        var joined = RewardFlight.AddUp([.. landed, .. RewardFlight.Grant(Rewards[..1], ChangeReason.GM)]);
        Assert.Equal(1000, Assert.Single(joined).Reward.Amount);
        Assert.Equal(1500, Shown);
        Assert.True(game.Driver.RunUntil(() => Shown == 2000));
    }

    /// <summary>Players without lives buy five and tap "Play" before these have reached the counter.</summary>
    [Fact]
    public void LivesCounterNeverShowsANegativeNumber()
    {
        Player.TryPay(Player.Lives, ItemType.Life, ChangeReason.GM);
        var flight = RewardFlight.Grant(ItemType.Life, 5, ChangeReason.IncreaseStamina);
        // The player now has 4 lives while 5 are in flight, which would make the counter show -1.
        // It must stop at 0 and show 4 after the landing.
        Player.TryPay(1, ItemType.Life, ChangeReason.PlayGameCost);
        Assert.Contains("0", Lives());
        flight.ShowAllInCounter();
        Assert.Contains("4", Lives());
    }

    [Fact]
    public void CountdownToTheNextLifeStaysUntilTheMissingLifeLands()
    {
        Player.TryPay(1, ItemType.Life, ChangeReason.GM);
        Assert.Contains("30:00", Lives());
        var flight = RewardFlight.Grant(ItemType.Life, 1, ChangeReason.IncreaseStamina);
        // The player's lives are full again, but the counter must not say so before the life has
        // landed.
        Assert.Contains("30:00", Lives());
        flight.ShowAllInCounter();
        Assert.Contains("Full", Lives());
    }

    [Fact]
    public void EachRewardFliesToItsOwnCounterOrButton()
    {
        var animator = RewardAnimator.Instance;
        Assert.Equal(Counters.GoldIcon, animator.GetCounter(ItemId.Coin));
        Assert.Equal(Counters.PowerIcon, animator.GetCounter(ItemId.Life));
        Assert.Equal(UIHallView.Instance!.HallHome.GetLevelButton(), animator.GetCounter(ItemId.Magnet));
        // Without the hall there is no level button to fly to, so another target that is visible
        // must take its place.
        UIHallView.OnClose();
        Assert.True(animator.GetCounter(ItemId.Magnet).IsVisible);
    }
}
