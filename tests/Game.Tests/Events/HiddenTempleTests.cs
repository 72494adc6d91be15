/*
 * Plays the temple event, in which won levels give pickaxes, pickaxes dig up stones, and a
 * completed board pays its reward. `Start` puts the event on a weekly schedule, the hall begins
 * the round, and the tests then win levels through `Win` or tap the stones of the page. What they
 * check is mostly `Temple.Data`, where `OpenLevel` counts the completed boards and `LevelOpenNum`
 * the stones dug up on the current one. Tests about the end of a round own the clock and run the
 * game for a moment after each jump, so that it notices the new time.
 */
namespace Tumbletray.Game.Tests;

public class HiddenTempleTests
{
    static HiddenTempleModel Temple => HiddenTempleModel.Instance;

    /// <summary>Starts the game with an event that runs for two days each week.</summary>
    static void Start(TestGame game)
    {
        game.StartUp();
        TestGame.SetSchedule(ScheduleNode.ps_hiddenTemple, "2031-05-05 08:00", every: "7d", lasts: "2d");
        // A game that continues from a store may have a higher level already, which is kept.
        if (UserModel.Instance.CurLevel < 30) UserModel.Instance.SetLevel(30);
    }

    static UIHiddenTempleView OpenPage(TestGame game)
    {
        UIHiddenTempleView.OnShow();
        game.Driver.FinishTransitions();
        return UIManager.Instance.GetView<UIHiddenTempleView>()!;
    }

    /// <summary>
    /// Every feature hears that the level starts, but just the temple hears of the win. `LevelWon`
    /// returns a sequence, and `Count` runs through it so that its work is done even if it is lazy.
    /// </summary>
    static void Win()
    {
        foreach (var feature in Participants.All<ILevelObserver>()) feature.LevelStarted();
        _ = ((ILevelObserver)Temple).LevelWon().Count();
    }

    [Fact]
    public void TempleTutorialUsesTwoPickaxesAndFindsAGem()
    {
        using var game = new TestGame();
        Start(game);
        game.Driver.OpenHall();
        Assert.Equal(2, Temple.Data.Pickaxes);
        Assert.True(Temple.IsShownInHall());
        // The event's button isn't in the hall at once, and there is nothing to tap until its
        // place is known.
        Assert.True(game.Driver.RunUntil(static () => UIHallView.Instance!.FlightTargetOf(HallPlace.Hidden) is not null, timeout: 2));
        game.Driver.FinishTransitions();
        game.Driver.Tap(UIHallView.Instance!.FlightTargetOf(HallPlace.Hidden)!);
        var board = UIManager.Instance.GetView<UIHiddenTempleView>()!.Board!;
        Assert.True(game.Driver.RunUntil(static () => !Temple.IsTutorialDue, timeout: 2));    // It has begun.
        game.Driver.FinishTransitions();
        game.Driver.Tap(board.StoneAt(0));    // the tutorial asks for another stone
        Assert.Equal(2, Temple.Data.Pickaxes);
        // The tutorial accepts this stone and then stone 8. Each costs one of the two pickaxes,
        // and the gem is complete with the second.
        game.Driver.Tap(board.StoneAt(4));
        Assert.Empty(Temple.Data.CollectGem);
        game.Driver.RunSeconds(1);
        game.Driver.Tap(board.StoneAt(8));
        Assert.Equal(0, Temple.Data.Pickaxes);
        Assert.Single(Temple.Data.CollectGem);
        Assert.True(game.Driver.RunUntil(() => board.HaveGemsArrived, timeout: 3));
        game.Driver.FinishTransitions();
        game.Driver.Tap(board.StoneAt(0));    // continues the tutorial, wherever the tap lands
        game.Driver.FinishTransitions();
        // Both pickaxes are spent, so a win has to supply one for stone 0. The tutorial refused
        // that stone earlier; digging it up now shows that the tutorial no longer holds the board.
        Win();
        game.Driver.Tap(board.StoneAt(0));
        Assert.True(Temple.IsDugUp(0));
        Assert.Empty(game.LoggedProblems);
    }

    [Fact]
    public void CompletedBoardPaysAtOnceAndOnlyOnce()
    {
        // Both games use this store, so the second one continues where the first was stopped.
        var store = new PreferenceStore();
        long coins, reward;
        using (var game = new TestGame(store))
        {
            Start(game);
            game.Driver.OpenHall();
            // Otherwise the tutorial would accept taps on its own stones only.
            Temple.MarkTutorialAsSeen();
            Temple.Data.Pickaxes = 100;
            coins = UserModel.Instance.Coin;
            reward = HiddenTempltContoller.Instance.GetHiddenAward(1).First(static prize => prize.ItemId == ItemId.Coin).Amount;
            var view = OpenPage(game);
            for (int tile = 0; tile < 16; tile++) game.Driver.Tap(view.Board!.StoneAt(tile));
            Assert.Equal(1, Temple.Data.OpenLevel);
            // Taps that came after the board was complete have cost nothing.
            Assert.Equal(100 - Temple.Data.OpenItem.Count, Temple.Data.Pickaxes);
            // The count of the current board is back at zero for the next board, while `OpenItem`
            // still holds the stones that were paid for.
            Assert.Equal(0, Temple.Data.LevelOpenNum);
            OpenPage(game);    // again, while the gems fly
            Assert.Empty(game.LoggedProblems);
        }
        using (var game = new TestGame(store))
        {
            Start(game);
            Assert.Equal(1, Temple.Data.OpenLevel);
            // This is checked before the page opens: the reward was paid and saved with the last
            // stone, although the first game stopped while the gems were still flying.
            Assert.Equal(coins + reward, UserModel.Instance.Coin);
            var view = OpenPage(game);
            // The time for a replay of the animation, which must not pay a second time.
            game.Driver.RunSeconds(3);
            Assert.Equal(coins + reward, UserModel.Instance.Coin);
            // This stone lies beyond the 16 of the first board, so the tap shows that the page has
            // moved on to the second.
            game.Driver.Tap(view.Board!.StoneAt(24));
            Assert.Equal(1, Temple.Data.LevelOpenNum);
        }
    }

    [Fact]
    public void OneButtonClearsAllBoardsIfThereAreEnoughPickaxes()
    {
        using var game = new TestGame();
        Start(game);
        game.Driver.OpenHall();
        Temple.MarkTutorialAsSeen();
        const int enoughPickaxes = 190;
        // One pickaxe fewer than needed keeps the button's action unavailable, which pins the
        // exact price of all boards.
        Temple.Data.Pickaxes = enoughPickaxes - 1;
        Assert.False(Temple.CanCompleteAllBoards());
        Temple.Data.Pickaxes = enoughPickaxes;
        long coins = UserModel.Instance.Coin;
        var view = OpenPage(game);
        game.Driver.Tap(view.CompleteAllButton);
        // The second tap comes while the first is still being shown and must neither pay nor dig
        // again.
        game.Driver.Tap(view.CompleteAllButton);
        // The reward table numbers the boards from 1 to 5, whereas `OpenLevel` starts at 0 and
        // reaches 5 when the last board is done.
        var rewards = Enumerable.Range(1, 5).SelectMany(HiddenTempltContoller.Instance.GetHiddenAward);
        long coinRewards = rewards.Where(static prize => prize.ItemId == ItemId.Coin).Sum(static prize => prize.Amount);
        Assert.Equal(5, Temple.Data.OpenLevel);
        Assert.Equal(coins + coinRewards, UserModel.Instance.Coin);
        // The button that leads on appears after the animation of all five boards.
        Assert.True(game.Driver.RunUntil(() => view.MainButton() is not null));
        view.OnCloseClick();
        game.Driver.FinishTransitions();
        Assert.False(UIManager.Instance.IsOpen<UIHiddenTempleView>());
        // The event still runs by its schedule, but with all boards done it has nothing left to
        // offer.
        Assert.False(Temple.IsShownInHall());
        Assert.Empty(game.LoggedProblems);
    }

    [Fact]
    public void EndedTempleDoesNotOpenForPlayersWhoNeverPlayed()
    {
        var now = TestGame.Monday;
        using var game = new TestGame(clock: () => now);
        Start(game);
        game.Driver.OpenHall();
        // Three days lead past the two days of the round and stop short of the next one, which
        // starts after seven.
        now += TimeSpan.FromDays(3);
        game.Driver.RunSeconds(1);
        game.Driver.OpenHall();
        Assert.False(UIManager.Instance.IsOpen<UIHiddenTempleView>());
        Assert.False(HallEvents.IsTakingPart(Temple.Node));
    }

    [Fact]
    public void PickaxeWonInALaterRoundCanBeUsedAfterTheEnd()
    {
        var now = TestGame.Monday;
        using var game = new TestGame(clock: () => now);
        Start(game);
        // A player who knows the tutorial starts a round with one pickaxe instead of two, so the 2
        // expected below are that one and the one that was won.
        Temple.MarkTutorialAsSeen();
        UserModel.Instance.SetLevel(31);
        game.Driver.OpenHall();
        Win();
        Assert.Equal(2, Temple.Data.Pickaxes);
        // The round began at 08:00 and the clock at 10:00, so two days later it has been over for
        // two hours.
        now += TimeSpan.FromDays(2);
        game.Driver.RunSeconds(1);
        game.Driver.OpenHall();
        Assert.True(UIManager.Instance.IsOpen<UIHiddenTempleView>());
    }

    [Fact]
    public void ReturningPlayerWinsPickaxesFromTheFirstLevelOfANewRound()
    {
        var now = TestGame.Monday;
        using var game = new TestGame(clock: () => now);
        Start(game);
        game.Driver.OpenHall();
        now += TimeSpan.FromDays(7);
        game.Driver.RunSeconds(1);
        game.Driver.OpenHall();
        Win();
        // The two pickaxes are those of the new round. If the unused ones of the first round had
        // been kept, there would be more.
        Assert.Equal(2 + Temple.GetPickaxesForWin(), Temple.Data.Pickaxes);
    }

    [Theory]
    [InlineData("1", 1)]
    [InlineData("2", 3)]
    [InlineData("3", 5)]
    public void HarderLevelsGiveMorePickaxes(string grade, int pickaxes)
    {
        using var game = new TestGame();
        Start(game);
        game.Driver.OpenHall();
        int pickaxesBefore = Temple.Data.Pickaxes;
        // The grade is changed in the loaded table for the player's current level, so it has to be
        // set before the win is counted.
        LevelTables.Instance.FindLayout(UserModel.Instance.CurLevel)!.D = grade;
        Win();
        Assert.Equal(pickaxesBefore + pickaxes, Temple.Data.Pickaxes);
    }

    [Fact]
    public void LeftoverPickaxesCanBeUsedAfterTheEnd()
    {
        var now = TestGame.Monday;
        using var game = new TestGame(clock: () => now);
        Start(game);
        game.Driver.OpenHall();
        Win();
        int pickaxes = 2 + Temple.GetPickaxesForWin();
        Assert.Equal(pickaxes, Temple.Data.Pickaxes);
        now += TimeSpan.FromDays(2);
        game.Driver.RunSeconds(1);
        Win();    // no longer gives pickaxes
        game.Driver.OpenHall();
        Assert.Equal(pickaxes, Temple.Data.Pickaxes);
        Assert.True(UIManager.Instance.IsOpen<UIHiddenTempleView>());
        Temple.MarkTutorialAsSeen();
        // With pickaxes left, closing asks first. Hiding the question without an answer leaves the
        // page open.
        UIManager.Instance.GetView<UIHiddenTempleView>()!.OnCloseClick();
        Assert.True(UIManager.Instance.IsOpen<UIQuestionView>());
        UIManager.Instance.Hide<UIQuestionView>();
        Assert.True(UIManager.Instance.IsOpen<UIHiddenTempleView>());
        while (Temple.Data.Pickaxes > 0) Temple.Dig(Temple.Data.LevelOpenNum);
        // All pickaxes are used up, so this time the page closes without a question, and the next
        // visit to the hall doesn't open it again.
        UIManager.Instance.GetView<UIHiddenTempleView>()!.OnCloseClick();
        game.Driver.FinishTransitions();
        Assert.False(UIManager.Instance.IsOpen<UIHiddenTempleView>());
        game.Driver.OpenHall();
        Assert.False(UIManager.Instance.IsOpen<UIHiddenTempleView>());

        // The next round starts from the beginning.
        UIManager.Instance.CloseAll(UILayer.Dialog);    // an offer has opened on the last visit
        // Together with the two days above this makes seven, the start of the next round.
        now += TimeSpan.FromDays(5);
        game.Driver.RunSeconds(1);
        game.Driver.OpenHall();
        // A single pickaxe, because the tutorial has been seen, and none of the old progress.
        Assert.Equal(1, Temple.Data.Pickaxes);
        Assert.Equal(0, Temple.Data.OpenLevel);
        Assert.Empty(Temple.Data.OpenItem);
        Assert.Empty(game.LoggedProblems);
    }
}
