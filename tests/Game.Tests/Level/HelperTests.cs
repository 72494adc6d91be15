/*
 * Follows boosters from the choice, the video or the gift to their effect on the heap, and counts
 * the stock on the way. Enter chooses boosters, enters the level as a player does and waits until
 * they have taken effect and the heap is at rest. Other tests stop before the level and call
 * ChosenBoosters.TakeAll to see what it would receive. The stock begins with three of each
 * booster, which the expected counts build on.
 */
namespace Tumbletray.Game.Tests;

/// <summary>
/// Tests the help beside the four boosters in a level: lightning and clock, which are chosen before it, and the gift that drops during it.
/// </summary>
public sealed class HelperTests : IDisposable
{
    /// <summary>
    /// Lightning clears complete sets of three, so one strike at the start of a level or from the
    /// gift takes three sets.
    /// </summary>
    const int struckByLightning = 9;

    readonly TestGame game = new();

    public HelperTests()
    {
        game.StartUp();
        TutorialModel.Instance.SkipAll();
        // Keeps the videos, but removes events that would hide their own objects in a level.
        ScheduleTable.Instance.SetEntries([.. ScheduleTable.Instance.Entries.Where(static entry => !IsIn(entry, "ps_") || IsIn(entry, "ps_v_"))]);

        static bool IsIn(ScheduleConfigDB entry, string family) => entry.Node.StartsWith(family, StringComparison.Ordinal);
    }

    static RunningLevel Level => RunningLevel.Instance;

    public void Dispose()
    {
        game.Dispose();
        Assert.Empty(game.LoggedProblems);
    }

    static BoosterModel Stock => BoosterModel.Instance;

    void Enter(int number, params BoosterType[] chosen)
    {
        // The level is set before the boosters are chosen, and both before entering, which is when
        // the chosen ones are taken from the stock.
        UserModel.Instance.SetLevel(number, static () => UIHallView.OnShow());
        foreach (var type in chosen) ChosenBoosters.Instance.Toggle(type);
        Assert.True(RunningLevel.Enter(ChangeReason.PlayGameCost));
        // First the heap falls, then the chosen boosters take effect.
        game.Driver.RunSeconds(3);
        Assert.True(game.Driver.RunUntil(() => Level.CanPickObjects && Host.Current.Physics.AllAsleep, timeout: 20));
    }

    /// <summary>The level that introduces a booster gives the first one for free.</summary>
    [Theory]
    [InlineData(13, 3, 3)]
    [InlineData(14, 2, 3)]
    [InlineData(15, 2, 2)]
    public void BoostersChosenBeforeALevelArePaidOnceAndWork(int number, int flashes, int clocks)
    {
        Enter(number, Booster.Lightning, Booster.Clock);
        int objectCount = Level.Objects.Count;
        // In level 13 the clock is not available yet, so choosing it costs nothing and adds no
        // time. In level 14 it is free and adds 30 seconds, while lightning is paid for: 3 - 1 =
        // 2. From level 15 on, both are paid for.
        int extraSeconds = number > 13 ? 30 : 0;
        Assert.Equal(flashes, Stock.CountOf(Booster.Lightning));
        Assert.Equal(clocks, Stock.CountOf(Booster.Clock));
        // Up to six seconds may have passed while Enter waited for the heap.
        Assert.InRange(Level.SecondsLeft - Level.TotalSeconds, extraSeconds - 6, extraSeconds);

        // The lost level keeps them, and the next attempt begins without them.
        Level.GiveUp();
        Enter(number);
        Assert.Equal(flashes, Stock.CountOf(Booster.Lightning));
        Assert.Equal(clocks, Stock.CountOf(Booster.Clock));
        // The second attempt has the nine objects that lightning took from the first. This proves
        // that it struck then and did not strike again.
        Assert.Equal(objectCount + struckByLightning, Level.Objects.Count);
    }

    /// <summary>
    /// An unlimited booster is chosen automatically. If it expires just before the level starts, none may be taken from the stock.
    /// </summary>
    [Fact]
    public void ExpiredUnlimitedBoosterIsNotTakenFromTheStock()
    {
        UserModel.Instance.SetLevel(17, static () => UIHallView.OnShow());
        Stock.AddUnlimitedSeconds(ItemId.UnlimitedLightning, 60, ChangeReason.GM);
        ChosenBoosters.Instance.RestoreChoice();
        Assert.True(ChosenBoosters.Instance.IsChosen(Booster.Lightning));
        // Moves the clock by exactly the 60 seconds granted, so the booster has just expired
        // although it was chosen while still valid.
        GameTime.Move(TimeSpan.FromMinutes(1));
        Assert.False(ChosenBoosters.Instance.IsChosen(Booster.Lightning));
        var taken = ChosenBoosters.Instance.TakeAll();
        Assert.Empty(taken);
        Assert.Equal(3, Stock.CountOf(Booster.Lightning));
    }

    [Fact]
    public void VideoBeforeALevelGivesABoosterForThatLevel()
    {
        ScheduleTable.Instance.SetEntries([new() { Id = "start", Node = "pop_lvStart", ACTION = "video", Infos = new() { ["UI"] = "video_lvStartGift" } }]);
        // Counts how often the view lets the level start. It must be once, and only after the
        // reward has been seen.
        int starts = 0;
        UIBoosterForVideoView.OnShow(() => starts++);
        game.Driver.FinishTransitions();
        game.Driver.Tap(UIManager.Instance.GetView<UIBoosterForVideoView>()!.AdButton);
        // The player sees which booster it is before the level starts.
        game.Driver.WaitFor<UIRewardsView>(timeout: 60);
        game.Driver.RunSeconds(3);
        Assert.Equal(0, starts);
        game.Driver.Tap(Vector2.Zero);
        Assert.True(game.Driver.RunUntil(() => starts == 1));
        var taken = ChosenBoosters.Instance.TakeAll();
        Assert.Single(taken);
        // Either booster may come from the video. Whichever it is, the stock stays at three,
        // because the gift goes straight to the level.
        Assert.Equal(3, Stock.CountOf(Booster.Lightning));
        Assert.Equal(3, Stock.CountOf(Booster.Clock));
    }

    [Fact]
    public void LightningFromAVideoIsKeptWhenUnlimitedLivesEndMeanwhile()
    {
        var player = UserModel.Instance;
        player.SetLevel(17);
        // Without ordinary lives, only the unlimited ones allow a start. They are granted before
        // the view opens and run out during the video.
        player.TryPay(player.Lives, ItemType.Life, ChangeReason.GM);
        player.Grant(ItemId.UnlimitedLives, 60, ChangeReason.GM);
        UIBeforeLevel.OnShow();
        game.Driver.FinishTransitions();
        game.Driver.Tap(UIManager.Instance.GetView<UIBeforeLevel>()!.AdButton);
        GameTime.Move(TimeSpan.FromMinutes(1));
        // The level cannot start now and lives are offered instead. The lightning already earned
        // must still be waiting for the next start.
        game.Driver.WaitFor<UIBuyLivesView>(timeout: 60);
        var taken = ChosenBoosters.Instance.TakeAll();
        Assert.Equal([Booster.Lightning], taken);
    }

    [Fact]
    public void LightningSparesKeysAlwaysAndTargetsAsLongAsPossible()
    {
        Enter(27);
        string[] keys = [.. Level.NeededKeys];
        string[] targets = [.. Level.Targets.Select(static target => target.Name)];
        int keyCount = CountOf(keys);
        int targetCount = CountOf(targets);
        // As long as three equal objects that are neither keys nor targets remain, lightning has
        // to choose among them, so the number of targets may not change.
        while (HasOtherSet())
        {
            Level.Lightning.Storm(1);
            Assert.Equal(targetCount, CountOf(targets));
        }
        // Objects hidden by events can still be collected when lightning has nothing left to strike.
        Level.AddToHeap(new(ObjectKind.Anchor, "compass", 1));
        // An added object does not lie on the board at once, hence the wait.
        Assert.True(game.Driver.RunUntil(() => Level.Objects.Any(static boardObject => boardObject.Kind == ObjectKind.Anchor)));
        Level.OnObjectTapped(Level.Objects.First(static boardObject => boardObject.Kind == ObjectKind.Anchor));
        Assert.Equal(1, Level.TapHandler.FoundCount(ObjectKind.Anchor));
        // Now targets are the only sets left to strike. Clearing them can end the level, which
        // stops the loop, and 40 strikes are the limit.
        for (int i = 0; i < 40 && Level.Phase == LevelPhase.Playing; i++) Level.Lightning.Storm(1);
        Assert.Equal(keyCount, CountOf(keys));
        Assert.DoesNotContain(Level.Objects, static boardObject => boardObject.Kind == ObjectKind.Ordinary);
        game.Driver.RunSeconds(5);

        int CountOf(string[] names) => Level.Objects.Count(boardObject => names.Contains(boardObject.Name));

        // A kind with fewer than three objects does not count, since lightning strikes only
        // complete sets.
        bool HasOtherSet() => Level.Objects
            .Where(boardObject => boardObject.Kind == ObjectKind.Ordinary && !targets.Contains(boardObject.Name))
            .GroupBy(static boardObject => boardObject.Name).Any(static kind => kind.Count() >= 3);
    }

    [Fact]
    public void GiftDropsForIdlePlayersAndAVideoOpensIt()
    {
        Enter(17);
        // The player does nothing for 20 seconds, which is too short for the gift. It has to drop
        // within the next 15.
        game.Driver.RunSeconds(20);
        Assert.DoesNotContain(Level.Objects, static boardObject => boardObject.Kind == ObjectKind.GiftParcel);
        Assert.True(game.Driver.RunUntil(
            () => Level.Objects.Any(static boardObject => boardObject.Kind == ObjectKind.GiftParcel), timeout: 15));
        Assert.True(game.Driver.RunUntil(static () => Host.Current.Physics.AllAsleep, timeout: 10));
        Level.OnObjectTapped(Level.Objects.First(static boardObject => boardObject.Kind == ObjectKind.GiftParcel));
        game.Driver.WaitFor<UIGiftParcelView>();
        game.Driver.RunSeconds(1);
        // Counted after the gift was tapped, so that the difference below comes from lightning
        // alone.
        int objectCount = Level.Objects.Count;
        game.Driver.Tap(UIManager.Instance.GetView<UIGiftParcelView>()!.AdButton);
        Assert.True(game.Driver.RunUntil(() => Level.Objects.Count == objectCount - struckByLightning, timeout: 60));
        Assert.True(game.Driver.RunUntil(() => Level.CanPickObjects));
    }

    /// <summary>Lightning clears only complete sets. Late in a level there may be none left.</summary>
    [Theory]
    [InlineData(false)]
    [InlineData(true)]
    public void NoVideoIsOfferedWhenLightningHasNothingToStrike(bool hasDropped)
    {
        Enter(17);
        if (hasDropped) Assert.True(game.Driver.RunUntil(HasParcel, timeout: 40));
        // The gift has a hidden group, so this filter keeps it on the board when the rest is
        // thinned out.
        var ordinary = Level.Objects.Where(static boardObject => boardObject.HiddenGroup is null);
        foreach (var kind in ordinary.GroupBy(static boardObject => boardObject.Name).ToArray())
            foreach (var boardObject in kind.Skip(2))
            {
                // At most two of each kind stay, which leaves no complete set. The objects are
                // removed directly, without passing through the tray.
                Level.TakeOffBoard(boardObject);
                boardObject.Vanish();
            }
        // Longer than the 35 seconds within which a gift drops for an idle player. None may come
        // now, and one that has dropped before must still be there.
        game.Driver.RunSeconds(40);
        Assert.Equal(hasDropped, HasParcel());
        // The gift can still be tapped, but its view with the video must not open.
        if (hasDropped) Level.OnObjectTapped(Level.Objects.First(static boardObject => boardObject.HiddenGroup is not null));
        game.Driver.RunSeconds(3);
        Assert.False(UIManager.Instance.IsOpen<UIGiftParcelView>());

        bool HasParcel() => Level.Objects.Any(static boardObject => boardObject.Kind == ObjectKind.GiftParcel);
    }
}
