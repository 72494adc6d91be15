/*
 * Checks what the game records while levels are played, continued, won and left, and who is told
 * about it. Records are lines of text, a name followed by key=value pairs, read back from
 * StatisticsLog. For notifications, the nested models are added to GameController.Models before
 * StartUp and write to Calls, a list that belongs to the current Host, so it can be used only
 * while a game exists.
 */
namespace Tumbletray.Game.Tests;

public class StatisticsTests
{
    /// <summary>
    /// Each read copies the log, so an array or length kept from earlier doesn't grow with later
    /// records.
    /// </summary>
    static string[] Records => [.. StatisticsLog.Instance.Latest];

    static string LastRecord => StatisticsLog.Instance.Latest.Last();

    static TestGame Start()
    {
        var game = new TestGame();
        game.StartUp();
        return game;
    }

    [Fact]
    public void LeavingAndWinningALevelAreRecorded()
    {
        using var game = Start();
        UserModel.Instance.SetLevel(12, RunningLevel.StartAttempt);
        Assert.True(game.Driver.RunUntil(static () => Records.Contains("lvStart lv=12 lv_topic=main lv_mode=1"), timeout: 2));
        UILevelExitView.OnShow();
        game.Driver.FinishTransitions();
        game.Driver.Tap(UIManager.Instance.GetView<UILevelExitView>()!.LeaveButton);
        Assert.Contains("lvQuit", Records);
        // Leaving by choice counts as lvQuit only and must not be counted as a failure as well.
        Assert.DoesNotContain(Records, static record => record.StartsWith("lvFailed", StringComparison.Ordinal));

        UIManager.Instance.Hide<UIAgainView>();
        RunningLevel.StartAttempt();
        game.Driver.RunUntil(() => RunningLevel.Instance.CanPickObjects);
        Assert.True(new LevelPlayer(game.Driver).Play());
        Assert.Contains(Records, static record => record.StartsWith("lvComplete lv_score=", StringComparison.Ordinal));
    }

    /// <summary>Free continues aren't recorded, because they don't show what continuing is worth to players.</summary>
    [Fact]
    public void ContinuesAreRecordedWithTheirPayment()
    {
        using var game = Start();
        TutorialModel.Instance.SkipAll();
        UserModel.Instance.AddCurrency(5000, ItemType.Coin, ChangeReason.GM);
        // The continue in level 5 is free although BuyButton is pressed. It leaves no lvRevive
        // record, so three losses yield two records, and no coins are recorded for it either.
        Lose(5, static view => view.BuyButton);
        Lose(30, static view => view.AdButton);
        Lose(31, static view => view.BuyButton);
        string[] continues = [.. Records.Where(static record => record.StartsWith("lvRevive", StringComparison.Ordinal))];
        Assert.Equal(["lvRevive lv_type=lvRevive_video lv_node=lvFailed_outSlot", "lvRevive lv_type=lvRevive_coin lv_node=lvFailed_outSlot"], continues);
        string coins = Assert.Single(Records, static record => record.StartsWith("resUse type=coin", StringComparison.Ordinal));
        Assert.EndsWith("lv=31 lv_mode=1 lv_topic=lvRevive_coin", coins);

        void Lose(int number, Func<UITrayFullView, Button> continueButton)
        {
            UserModel.Instance.SetLevel(number, RunningLevel.StartAttempt);
            var level = RunningLevel.Instance;
            Assert.True(game.Driver.RunUntil(() => level.CanPickObjects));
            // Takes one object each of as many different names as the tray has slots, so nothing
            // matches and the tray fills up. ToArray finishes the query before the first tap,
            // because taps can change level.Objects.
            foreach (var kind in level.Objects.GroupBy(static boardObject => boardObject.Name).Take(TrayDisplay.SlotCount).ToArray()) level.OnObjectTapped(kind.First());
            game.Driver.Press(continueButton);
            // The same level must become playable again after continuing. The long timeout leaves
            // time for a video to play.
            Assert.True(game.Driver.RunUntil(() => level.CanPickObjects, timeout: 60));
        }
    }

    /// <summary>
    /// T is the derived class itself, which gives each one its own Instance and its own name in
    /// Calls.
    /// </summary>
    class Observer<T> : BaseModel<T, object>, ILevelObserver where T : Observer<T>, new()
    {
        void ILevelObserver.LevelStarted()
        {
            // Recorded before the exception, so the call is seen although it fails.
            Calls.Add($"{typeof(T).Name} began");
            throw new InvalidOperationException("An observer that fails must not keep the others from being called.");
        }

        IEnumerable<WinCard> ILevelObserver.LevelWon()
        {
            // With yield instead of a returned list, this would run only once the caller
            // enumerates the result.
            Calls.Add($"{typeof(T).Name} won");
            return [];
        }

        void ILevelObserver.LevelGivenUp() => Calls.Add($"{typeof(T).Name} lost");
    }

    class Pigeons : Observer<Pigeons>;

    class Doves : Observer<Doves>;

    /// <summary>
    /// Pigeons, Doves and Tasks share this one list, so it also shows the order of calls between
    /// them.
    /// </summary>
    static List<string> Calls => Host.Current.Service<List<string>>();

    class Tasks : BaseModel<Tasks, object>, IPlayerActionCounter
    {
        void IPlayerActionCounter.CountAction(PlayerAction action, int count) => Calls.Add($"{action} {count}");
    }

    /// <summary>When a level is won, the last objects still fly, and an object hidden by an event may be left on the board.</summary>
    [Theory]
    [InlineData(false)]
    [InlineData(true)]
    public void WinCountsAllClearedObjects(bool isCollectedAtOnce)
    {
        using var game = new TestGame();
        // The lambda puts off creating Tasks until the game asks for it.
        GameController.Instance.Models = [.. GameController.Instance.Models, () => Tasks.Instance];
        game.StartUp();
        ScheduleTable.Instance.SetEntries([]);
        UserModel.Instance.SetLevel(12, RunningLevel.StartAttempt);
        var level = RunningLevel.Instance;
        Assert.True(game.Driver.RunUntil(() => level.CanPickObjects));
        // False sorts before true, so targets come last and the level isn't won before the final
        // objects are sent. Sorting by name then keeps equal objects together, so that they match
        // in the tray instead of filling it.
        BoardObject[] objects = [.. level.Objects.OrderBy(boardObject => level.Targets.Any(target => target.Name == boardObject.Name)).ThenBy(static boardObject => boardObject.Name)];
        // The clock joins after the objects were listed, so it is never collected. The win must
        // still count the board as cleared, and objects.Length leaves the clock out.
        level.AddToHeap(new(ObjectKind.Clock, "clockitem", 1));
        Assert.True(game.Driver.RunUntil(() => level.Objects.Count > objects.Length));
        if (isCollectedAtOnce) level.CollectFromBoard(objects);
        else foreach (var boardObject in objects) level.SendToTray(boardObject, ClearType.ClickClear);
        Assert.Equal(["WonLevel 1", "ClearedBoard 1", $"ClearedObjects {objects.Length}"], Calls);
        Assert.Contains("lvComplete lv_score=100", Records);
    }

    [Fact]
    public void LevelObserversHearEveryStartAndEndEvenIfOneFails()
    {
        using var game = new TestGame();
        GameController.Instance.Models = [.. GameController.Instance.Models, () => Pigeons.Instance, () => Doves.Instance];
        game.StartUp();
        UserModel.Instance.SetLevel(12, RunningLevel.StartAttempt);
        // Pigeons comes first and throws, so a second call proves that Doves was still reached.
        Assert.True(game.Driver.RunUntil(static () => Calls.Count == 2, timeout: 2));
        RunningLevel.Instance.GiveUp();
        // Winning is reported by UserModel itself, so observers hear of it without a level being
        // played to its end.
        UserModel.Instance.WinLevel();
        Assert.Equal(["Pigeons began", "Doves began", "Pigeons lost", "Doves lost", "Pigeons won", "Doves won"], Calls);
    }

    [Fact]
    public void VideosAndWonLevelsCountForTheTeamHeist()
    {
        using var game = Start();
        const ScheduleNode videoNode = ScheduleNode.ps_v_lvTools;
        const int winLevelsTask = 101, watchVideosTask = 104;
        TestGame.SetSchedule(
            new() { Id = "heist", Node = nameof(ScheduleNode.ps_teamHeist) }, new() { Id = "video", Node = $"{videoNode}" });
        Schedule.Instance.RefreshSchedule();
        var heist = VaultHeistModel.Instance.Data;
        // Progress is matched to tasks by position: index 0 counts won levels, index 1 videos.
        // Both lists need the same length.
        heist.TaskListId = [winLevelsTask, watchVideosTask];
        heist.TaskProgress = [0, 0];
        // The event has to be running for progress to count, so it ends a day, 86,400 seconds,
        // from now.
        heist.ActEndTime = GameTime.Seconds + 86_400;
        ADManager.Instance.OfferVideo(videoNode);
        ADManager.Instance.ShowRewardVideoAD(videoNode, static () => { });
        game.Driver.RunFrames(2);
        Assert.Equal([0, 1], heist.TaskProgress);
        UserModel.Instance.WinLevel();
        Assert.Equal([1, 1], heist.TaskProgress);
    }

    [Fact]
    public void NewReasonsAreRecordedByTheirNames()
    {
        using var game = Start();
        // One above the highest value has no name in the enum, so it is written as its number,
        // both in the record and in the expected text.
        var newReason = Enum.GetValues<ChangeReason>().Max() + 1;
        UserModel.Instance.AddCurrency(5, ItemType.Coin, newReason);
        Assert.Contains($" from={newReason} ", LastRecord);
        Assert.True(UserModel.Instance.TryPay(5, ItemType.Coin, newReason));
        Assert.Contains($" to={newReason} ", LastRecord);
    }

    [Fact]
    public void UnlimitedBoostersAreRecordedWithTheirPackage()
    {
        using var game = Start();
        var player = UserModel.Instance;
        player.Grant(ItemId.UnlimitedClock, 900, ChangeReason.SignIn);
        Assert.Equal("resGet type=clock_900 from=signRewards count=900 stock=900", LastRecord);
        player.Grant(ItemId.UnlimitedClock, 300, ChangeReason.SignIn);
        Statistics.RecordUnlimitedUse(ItemId.UnlimitedClock, "levels", StatisticsSubject.main);
        // The second grant extends a stock that is still running, so use is recorded under the
        // first package, 900, and not under 300.
        Assert.StartsWith("resUse type=clock_900 to=levels count=1", LastRecord);
        // An hour outlasts both grants together, 900 + 300 = 1200 seconds. The next grant
        // therefore starts a new stock, which is named after its own package.
        GameTime.Move(TimeSpan.FromHours(1));
        player.Grant(ItemId.UnlimitedClock, 300, ChangeReason.SignIn);
        Statistics.RecordUnlimitedUse(ItemId.UnlimitedClock, "levels", StatisticsSubject.main);
        Assert.StartsWith("resUse type=clock_300 ", LastRecord);

        // Rewards that change nothing, or whose source has no name, aren't recorded.
        int count = Records.Length;
        // The Life grant is the one that changes nothing, and the GM grant is the one whose source
        // has no name.
        player.AddCurrency(5, ItemType.Life, ChangeReason.Lives);
        player.AddCurrency(5, ItemType.Coin, ChangeReason.GM);
        Assert.Equal(count, Records.Length);
    }
}
