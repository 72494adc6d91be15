/*
 * Plays levels to check what boosters do to the board, the tray, the clock and the player's stock.
 * xUnit creates a new instance of the class for each test case, so the constructor starts a game
 * of its own and Dispose ends it. A test calls Start first, which waits until the level accepts
 * input, then usually fills the tray with Take and taps a booster's button with Press. Time passes
 * through the game's driver, so a test must run it before checking anything that takes time, such
 * as sets clearing.
 */
namespace Tumbletray.Game.Tests;

public sealed class BoosterTests : IDisposable
{
    readonly TestGame game = new();

    public BoosterTests()
    {
        game.StartUp();
    }

    static RunningLevel Level => RunningLevel.Instance;

    public void Dispose()
    {
        game.Dispose();
        // Checked after the game is disposed, so problems logged while it shuts down fail the test
        // as well.
        Assert.Empty(game.LoggedProblems);
    }

    static BoosterModel Stock => BoosterModel.Instance;

    void Start(int number = 12)
    {
        UserModel.Instance.SetLevel(number, RunningLevel.StartAttempt);
        // Objects can't be taken straight after the level starts. The assertion makes a level that
        // never gets ready fail here and not in a later step.
        Assert.True(game.Driver.RunUntil(() => Level.CanPickObjects));
    }

    void Take(string name, int count)
    {
        // The array is needed because a tapped object leaves Level.Objects, which the query is
        // still reading. If fewer objects of that name are left, fewer are taken without an error.
        foreach (var taken in Level.Objects.Where(boardObject => boardObject.Name == name).Take(count).ToArray()) Level.OnObjectTapped(taken);
    }

    void Press(BoosterType type) => game.Driver.Tap(UILevel.Instance!.Boosters[type]);

    /// <summary>Waits until taken objects have reached the tray and complete sets have cleared.</summary>
    void LetObjectsClear() => game.Driver.RunSeconds(3);

    /// <summary>
    /// Counts targets as soon as they are taken or fetched, before their set has cleared from the
    /// tray.
    /// </summary>
    int Collected() => Level.Targets.Sum(static target => target.Collected);

    /// <summary>
    /// Returns the distinct names still on the board, either targets or the rest. A name whose
    /// objects are all in the tray is missing, so tests read the names before taking.
    /// </summary>
    string[] Names(bool areTargets)
    {
        var targets = Level.Targets.Select(static target => target.Name).ToHashSet();
        var names = Level.Objects.Select(static boardObject => boardObject.Name).Distinct();
        return [.. names.Where(name => targets.Contains(name) == areTargets)];
    }

    /// <summary>The data: how many objects of a target are in the tray, how many others, and how many the magnet fetches.</summary>
    [Theory]
    [InlineData(0, 0, 3)]
    [InlineData(0, 4, 3)]
    [InlineData(0, 5, 0)]
    [InlineData(1, 4, 2)]
    [InlineData(2, 4, 1)]
    [InlineData(1, 5, 0)]
    public void MagnetCompletesASetIfThereIsRoom(int targetsInTray, int othersInTray, int fetched)
    {
        Start(30);
        string target = Names(areTargets: true)[0];
        Take(target, targetsInTray);
        // One object of each name, so that the others fill places without forming a set.
        foreach (string other in Names(areTargets: false).Take(othersInTray)) Take(other, 1);
        int collectedBefore = Collected();
        Press(Booster.Magnet);
        bool isUsed = fetched > 0;
        // The magnet fetches what the set lacks, if the tray then holds no more than seven. With 1
        // target and 4 others it fetches 2, as 5 + 2 = 7; with 1 and 5 it would need 8 places, so
        // it fetches nothing.
        Assert.Equal(fetched, Collected() - collectedBefore);
        // The stock starts at three, and a refused magnet isn't charged.
        Assert.Equal(isUsed ? 2 : 3, Stock.CountOf(Booster.Magnet));

        LetObjectsClear();
        int cleared = isUsed ? 3 : 0;
        // For 1 target and 4 others: 1 + 4 + 2 - 3 leaves the 4 others.
        Assert.Equal(targetsInTray + othersInTray + fetched - cleared, Level.Tray.Objects.Count);
        Assert.False(Level.IsFail);
    }

    /// <summary>
    /// The data: how many objects of a target are in the tray, and how many others. The hint must not suggest a booster that can't be used
    /// then.
    /// </summary>
    [Theory]
    [InlineData(1, 4, Booster.Magnet)]
    [InlineData(0, 5, Booster.Wind)]
    [InlineData(0, 6, Booster.Undo)]
    public void HintSuggestsABoosterThatCanHelp(int targetsInTray, int othersInTray, BoosterType booster)
    {
        Start(30);
        List<BoosterType> hints = [];
        // Subscribed before any object is taken, so that no hint is missed.
        EventGlobal.AddEvent(EventKeys.ShowLevelItemTip, hint => hints.Add(hint.Booster));
        Take(Names(areTargets: true)[0], targetsInTray);
        foreach (string other in Names(areTargets: false).Take(othersInTray)) Take(other, 1);
        const float untilHint = 7;
        game.Driver.RunSeconds(untilHint);
        // Comparing the whole list also fails if a second hint appears in that time. With 5 others
        // the magnet would need 5 + 3 = 8 places, so another booster must be suggested.
        Assert.Equal([booster], hints);
        Assert.True(Level.CanUseBooster(booster));
    }

    [Fact]
    public void UndoReturnsSingleObjectsButNotClearingSets()
    {
        Start();
        const int useBoosters = 102;
        var heistProgress = TestGame.StartHeist(useBoosters);
        // The tray is still empty, so this press must neither cost a booster nor count as
        // progress.
        Press(Booster.Undo);
        Assert.Equal(3, Stock.CountOf(Booster.Undo));
        int countBefore = Level.Objects.Count;
        string[] others = Names(areTargets: false);
        const int setSize = 3;
        Take(others[0], 1);
        // The set is taken after the single object, so undo has to pass over the three latest
        // objects to reach it.
        Take(others[1], setSize);
        // Short enough that the set is still clearing when undo is pressed.
        game.Driver.RunSeconds(0.2f);
        Press(Booster.Undo);
        Assert.Equal(2, Stock.CountOf(Booster.Undo));
        Assert.True(game.Driver.RunUntil(static () => Level.Tray.Objects.Count == 0, timeout: 2));
        Assert.Equal([1], heistProgress);
        // The single object is back on the board, and just the set of three is gone.
        Assert.Equal(countBefore - setSize, Level.Objects.Count);
        bool isWon = new LevelPlayer(game.Driver).Play();
        Assert.True(isWon);
    }

    /// <summary>Until the slingshot has shot, its button is out of shape.</summary>
    [Fact]
    public void UndoButtonRegainsItsShapeWhenTheMagnetCatchesTheObject()
    {
        Start();
        Take(Names(areTargets: true)[0], 2);
        game.Driver.RunSeconds(1);
        Press(Booster.Undo);
        // Pressed with no time in between, while the undone object is still on its way. One target
        // is left in the tray, so the magnet fetches two and the set clears.
        Press(Booster.Magnet);
        LetObjectsClear();
        Assert.Equal(2, Stock.CountOf(Booster.Magnet));
        Assert.Empty(Level.Tray.Objects);
        Assert.All(UILevel.Instance!.Boosters[Booster.Undo].Descendants<Image>(), static image => Assert.Equal(Vector3.One, image.Scale));
    }

    [Theory]
    [InlineData(true)]
    [InlineData(false)]
    public void BoardCountsAsClearedOnlyWhenNothingIsLeft(bool clearsEverything)
    {
        Start();
        const int clearBoards = 303;
        var heistProgress = TestGame.StartHeist(clearBoards);
        string[] others = Names(areTargets: false);
        string[] othersToClear = clearsEverything ? others : others[1..];
        // The targets come last, because clearing them wins the level.
        foreach (string name in othersToClear.Concat(Names(areTargets: true)).ToArray())
            while (Level.IsInProgress && Level.Objects.Any(boardObject => boardObject.Name == name))
            {
                // Taking three at a time completes a set, and the second that follows lets it
                // clear before the tray can fill up.
                Take(name, 3);
                game.Driver.RunSeconds(1);
            }
        Assert.True(Level.IsWin);
        Assert.Equal(clearsEverything ? 1 : 0, heistProgress[0]);
    }

    [Fact]
    public void FreezeStopsTheClockDuringPlayAndPausesWithTheLevel()
    {
        Start();
        int secondsLeft = Level.SecondsLeft;
        Press(Booster.Freeze);
        game.Driver.RunSeconds(5);
        Take(Names(areTargets: true)[0], 1);
        Assert.Single(Level.Tray.Objects);
        UIPauseView.OnShow();
        game.Driver.RunSeconds(20);
        UIManager.Instance.Hide<UIPauseView>();
        game.Driver.RunSeconds(4);
        // Nine seconds of play have passed since the freeze. The clock would have moved if the 20
        // seconds of pause had used up the freeze.
        Assert.Equal(secondsLeft, Level.SecondsLeft);
        game.Driver.RunSeconds(4);
        // After 13 seconds of play, one to three are lost, so the freeze lasts roughly 10 to 12
        // seconds.
        Assert.InRange(Level.SecondsLeft, secondsLeft - 3, secondsLeft - 1);
    }

    /// <summary>A video is offered once in each level, buying always.</summary>
    [Fact]
    public void MissingBoosterFromAVideoOrPurchaseIsUsedAtOnce()
    {
        const BoosterType type = Booster.Freeze;
        Start();
        // Uses up the three that the player starts with.
        for (int i = 0; i < 3; i++) Stock.TryUseItem(type, ChangeReason.GM);
        Press(type);
        game.Driver.WaitFor<UIFilmView>();
        game.Driver.WaitUntilClosed<UIFilmView>(timeout: 60);
        Assert.True(game.Driver.RunUntil(() => Level.FrozenSeconds > 0));
        Assert.Equal(0, Stock.CountOf(type));

        // A freeze can't be used while another is running, so the first must end before the next
        // press.
        Assert.True(game.Driver.RunUntil(() => Level.FrozenSeconds <= 0));
        Press(type);
        game.Driver.RunSeconds(1);
        game.Driver.Tap(UIManager.Instance.GetView<UIBuyPro>()!.BuyButton);
        Assert.True(game.Driver.RunUntil(() => Level.FrozenSeconds > 0));
        Assert.Equal(100, UserModel.Instance.Coin);
        // The purchase adds three to an empty stock, and one of them is used at once.
        Assert.Equal(2, Stock.CountOf(type));
    }

    /// <summary>With and without room in the tray for what the magnet fetches.</summary>
    [Theory]
    [InlineData(4, true)]
    [InlineData(5, false)]
    public void BoosterIsNotSoldWhenItCannotHelp(int others, bool isSold)
    {
        Start(30);
        ScheduleTable.Instance.SetEntries([]);
        while (Stock.TryUseItem(Booster.Magnet, ChangeReason.GM)) { }
        // No target is in the tray, so the magnet needs three places: 4 + 3 = 7 fits, 5 + 3 = 8
        // doesn't.
        foreach (string other in Names(areTargets: false).Take(others)) Take(other, 1);
        Press(Booster.Magnet);
        game.Driver.RunSeconds(0.5f);
        Assert.Equal(isSold, UIManager.Instance.IsOpen<UIBuyPro>());
    }

    [Fact]
    public void FirstBoosterIsExplainedAndFree()
    {
        Start(5);
        game.Driver.WaitFor<UIGuideView>();
        game.Driver.RunSeconds(0.5f);
        Assert.Single(Level.Tray.Objects);
        // Only a tap on the booster continues the tutorial.
        game.Driver.Tap(Vector2.Zero);
        Assert.True(UIManager.Instance.IsOpen<UIGuideView>());
        Press(Booster.Undo);
        Assert.False(UIManager.Instance.IsOpen<UIGuideView>());
        Assert.Empty(Level.Tray.Objects);
        // The stock is still three because the use in the tutorial is free; later ones are
        // charged.
        Assert.Equal(3, Stock.CountOf(Booster.Undo));
        Assert.False(UILevel.Instance!.Boosters[Booster.Undo].IsFree);
        game.Driver.RunSeconds(1);
        bool isWon = new LevelPlayer(game.Driver).Play();
        Assert.True(isWon);
    }

    /// <summary>
    /// Boosters are used while objects fly and sets clear. Each one that is paid for must have its effect, and no object may be lost.
    /// </summary>
    [Fact]
    public void BoostersWorkAtAnyMoment()
    {
        // The fixed seed repeats the same moves in each run, so a failure can be reproduced.
        var random = new Random(5);
        BoosterType[] boosters = [Booster.Magnet, Booster.Undo, Booster.Wind, Booster.Freeze];
        for (int number = 12; number < 24; number++)
        {
            Start(number);
            foreach (var type in boosters) Stock.AddItem(type, 20, ChangeReason.GM);
            int objectsBefore = Level.Objects.Count + Level.Tray.Objects.Count;
            for (int moves = 0; moves < 60 && Level.IsInProgress && !Level.IsFail; moves++)
            {
                if (random.Next(3) > 0) Level.OnObjectTapped(Level.Objects[random.Next(Level.Objects.Count)]);
                else
                {
                    var type = boosters[random.Next(boosters.Length)];
                    int owned = Stock.CountOf(type);
                    int collected = Collected();
                    int inTray = Level.Tray.Objects.Count;
                    bool wasFrozen = Level.FrozenSeconds > 0;
                    // Calls the level directly instead of tapping, to learn whether the booster
                    // was used. The callback takes the payment, so the stock must fall by one
                    // exactly when the result is true.
                    bool isUsed = Level.UseBooster(type, UILevel.Instance!.Boosters[type], () => Stock.TryUseItem(type, ChangeReason.GM));
                    Assert.Equal(isUsed ? owned - 1 : owned, Stock.CountOf(type));
                    if (isUsed && type == Booster.Magnet) Assert.True(Collected() > collected || Level.IsWin);
                    if (isUsed && type == Booster.Undo) Assert.Equal(inTray - 1, Level.Tray.Objects.Count);
                    if (isUsed && type == Booster.Freeze)
                    {
                        Assert.False(wasFrozen);
                        Assert.True(Level.FrozenSeconds > 0);
                    }
                }
                // Waits 0 to 24 frames, so that many moves come before earlier flights and
                // clearings have ended.
                game.Driver.RunFrames(random.Next(25));
            }
            LetObjectsClear();
            // Objects leave the game in sets of three. If 90 objects become 70 on the board and 5
            // in the tray, 15 have cleared; 14 would mean that one was lost or duplicated.
            int cleared = objectsBefore - Level.Objects.Count - Level.Tray.Objects.Count;
            Assert.True(cleared % 3 == 0, $"{cleared} objects have gone, which is no multiple of three.");
            // The level may have ended either way, and a view left open would still be there in
            // the next level.
            UIManager.Instance.Hide<UITrayFullView>();
            UIManager.Instance.Hide<UILevelWonView>();
        }
    }
}
