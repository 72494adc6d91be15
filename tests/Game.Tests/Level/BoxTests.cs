/*
 * Plays levels that contain closed boxes, and checks when a box opens and what it adds to the
 * heap. Most tests go through Start, which waits for a resting heap, and then act through
 * Level.OnObjectTapped while game.Driver moves time forward. Level is a global singleton, so the
 * TestGame has to be started before it is used. The last test needs no running level: it builds a
 * BoxPlan by hand and asks it what it would spill.
 */
namespace Tumbletray.Game.Tests;

public sealed class BoxTests : IDisposable
{
    const int LevelWithOneBox = 10, LevelWithTwoBoxes = 27;

    readonly TestGame game = new();

    public BoxTests()
    {
        game.StartUp();
        TutorialModel.Instance.SkipAll();
    }

    static RunningLevel Level => RunningLevel.Instance;

    public void Dispose()
    {
        // The problems are read after the game has shut down, so those logged during the shutdown
        // fail the test too.
        game.Dispose();
        Assert.Empty(game.LoggedProblems);
    }

    BoardBox[] Start(int number)
    {
        UserModel.Instance.SetLevel(number, RunningLevel.StartAttempt);
        // RunUntil returns false when it gives up waiting, hence the Assert. The boxes are looked
        // up only when the heap is at rest, because their nodes do not exist before the level is
        // built.
        Assert.True(game.Driver.RunUntil(() => Level.CanPickObjects && Host.Current.Physics.AllAsleep));
        return [.. Level.Node.Descendants<BoardBox>()];
    }

    void TakeKeys(BoardBox box, int count)
    {
        // The keys are copied into an array first, since a tap removes the object from
        // Level.Objects while the query would still be running over it.
        foreach (var key in Level.Objects.Where(boardObject => boardObject.Name == box.Plan.Key).Take(count).ToArray()) Level.OnObjectTapped(key);
        game.Driver.RunSeconds(4);
    }

    int OnBoard(string name) => Level.Objects.Count(boardObject => boardObject.Name == name);

    [Fact]
    public void BoxOpensWhenItsLastKeyHasCleared()
    {
        var box = Assert.Single(Start(LevelWithOneBox));
        string hidden = box.Plan.Targets[0];
        var target = Level.Targets.Single(target => target.Name == hidden);
        int objectsBefore = Level.Objects.Count;
        // The board alone holds too few of this target. The missing ones are in the box, so the
        // level cannot be won without them.
        Assert.Equal(target.Required, OnBoard(hidden) + box.Plan.Targets.Count);

        // Tapping the closed box itself must do nothing. The tray count after the next keys would
        // be one too high if the box had gone into it.
        Level.OnObjectTapped(box);
        TakeKeys(box, box.Plan.KeyCount - 1);
        Assert.False(box.HasBurst);
        Assert.Equal(box.Plan.KeyCount - 1, Level.Tray.Objects.Count);

        TakeKeys(box, 1);
        Assert.True(box.HasBurst);
        Assert.Empty(Level.Tray.Objects);
        Assert.Equal(target.Required, OnBoard(hidden));
        // The count falls by the cleared keys and rises by the spilled targets. Being greater than
        // that sum proves that the box has added other objects as well.
        Assert.True(Level.Objects.Count > objectsBefore - box.Plan.KeyCount + box.Plan.Targets.Count);
        Assert.All(box.Plan.PossibleObjects, name => Assert.True(OnBoard(name) > 0));
    }

    [Fact]
    public void EachBoxWaitsForItsOwnKeys()
    {
        var boxes = Start(LevelWithTwoBoxes);
        Assert.Equal(2, boxes.Length);
        TakeKeys(boxes[1], boxes[1].Plan.KeyCount);
        // The keys of the second box were taken, so the first must still be closed.
        Assert.Equal([false, true], boxes.Select(static box => box.HasBurst));
    }

    /// <summary>An object that a booster takes out of a closed box must not fall out of it later.</summary>
    [Fact]
    public void MagnetTakesObjectsOutOfClosedBoxes()
    {
        var box = Assert.Single(Start(LevelWithOneBox));
        string hidden = box.Plan.Targets[0];
        string[] otherTargets = [.. Level.Targets.Select(static target => target.Name).Where(name => name != hidden)];
        TakeAll(hidden);
        foreach (string target in otherTargets) TakeAll(target);
        // Whatever could be tapped has been collected, yet the targets inside the box are missing.
        // The magnet has to fetch them from there.
        Assert.False(Level.IsWin);
        game.Driver.Tap(UILevel.Instance!.Boosters[Booster.Magnet]);
        Assert.True(Level.IsWin);

        void TakeAll(string name)
        {
            foreach (var boardObject in Level.Objects.Where(boardObject => boardObject.Name == name).ToArray())
            {
                Level.OnObjectTapped(boardObject);
                // The pause lets complete sets clear, so that the tray does not fill up.
                game.Driver.RunSeconds(0.3f);
            }
        }
    }

    /// <summary>
    /// Some boxes add only as much as can still be cleared in the time left. Targets always come, everything else in sets of three.
    /// </summary>
    [Theory]
    [InlineData(100, 60, 42)]
    [InlineData(50, 30, 21)]
    [InlineData(10, 60, 0)]
    [InlineData(100, 0, 90)]
    public void BoxAddsOnlyWhatCanStillBeCleared(int secondsLeft, int objectsOnBoard, int expectedFillers)
    {
        const string id = "b";
        var levelData = new LevelsData();
        levelData.BoxedTargets[id] = [Sets("duck", 1)];
        levelData.BoxedFillers[id] = [Sets("apple", 1), Sets("car", 1)];
        levelData.BoxKeys[id] = Sets("gem", 1);
        var box = new BoxPlan(id, new() { Id = id, Xn = "box", N = 1 }, levelData);
        var board = new BoardPlan([Sets("duck", 10)], [Sets("bear", 24)], [box]);
        // The plan holds 34 sets outside the box, which is 102 objects. The first three
        // expectations match 102 times the share of time left, minus the objects on the board: 102
        // - 60 = 42, 51 - 30 = 21, and 10.2 - 60 is negative, so 0. With an empty board, 90 are
        // expected instead of 102.
        string[] spilled = box.ObjectsToSpill(board, levelSeconds: 100, secondsLeft, objectsOnBoard, box.Targets);
        const int targets = 3;
        Assert.Equal(targets + expectedFillers, spilled.Length);
        Assert.All(spilled.CountBy(static name => name), static kind => Assert.Equal(0, kind.Value % 3));

        static ObjectSets Sets(string name, int sets) => new() { ObjectName = name, SetCount = sets };
    }
}
