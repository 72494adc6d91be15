namespace Tumbletray.Game.Tests;

public sealed class BoxTests : IDisposable
{
    const int OneBox = 10, TwoBoxes = 27;

    readonly TestGame game = new();
    readonly LevelGameContoller level;

    public BoxTests()
    {
        game.StartUp();
        GuideModel.Instance.SkipGuide();
        level = LevelGameContoller.Instance;
    }

    public void Dispose()
    {
        game.Dispose();
        Assert.Empty(game.Faults);
    }

    MatchBoxModel[] Start(int number)
    {
        UserModel.Instance.SetLevel(number, level.Init);
        Assert.True(game.Driver.RunUntil(() => level.IsCanClick && Host.Current.Physics.AllAsleep));
        return [.. level.AttemptNode.GetBelow<MatchBoxModel>()];
    }

    void TakeKeys(MatchBoxModel box, int count)
    {
        foreach (var key in level.Items.Where(item => item.Name == box.Plan.Key).Take(count).ToArray()) level.MouseUp(key);
        game.Driver.RunSeconds(4);
    }

    int OnBoard(string name) => level.Items.Count(item => item.Name == name);

    [Fact]
    public void BoxOpensWhenItsLastKeyHasCleared()
    {
        var box = Assert.Single(Start(OneBox));
        string hidden = box.Plan.Targets[0];
        var target = level.ListTaget.Single(one => one.Name == hidden);
        int outside = OnBoard(hidden), things = level.Items.Count;
        Assert.Equal(target.TagetNum, outside + box.Plan.Targets.Count);

        level.MouseUp(box);
        TakeKeys(box, box.Plan.KeyCount - 1);
        Assert.False(box.HasBurst);
        Assert.Equal(box.Plan.KeyCount - 1, level.GameChechItems.Items.Count);

        TakeKeys(box, 1);
        Assert.True(box.HasBurst);
        Assert.Empty(level.GameChechItems.Items);
        Assert.Equal(target.TagetNum, OnBoard(hidden));
        Assert.True(level.Items.Count > things - box.Plan.KeyCount + box.Plan.Targets.Count);
        Assert.All(box.Plan.ItemNames, kind => Assert.True(OnBoard(kind) > 0));
    }

    [Fact]
    public void EachBoxWaitsForItsOwnKeys()
    {
        var boxes = Start(TwoBoxes);
        Assert.Equal(2, boxes.Length);
        TakeKeys(boxes[1], boxes[1].Plan.KeyCount);
        Assert.Equal([false, true], boxes.Select(static box => box.HasBurst));
    }

    /// <summary>An object that a booster takes out of a closed box must not fall out of it later.</summary>
    [Fact]
    public void MagnetTakesObjectsOutOfClosedBoxes()
    {
        var box = Assert.Single(Start(OneBox));
        string hidden = box.Plan.Targets[0];
        foreach (var item in level.Items.Where(item => item.Name == hidden).ToArray())
        {
            level.MouseUp(item);
            game.Driver.RunSeconds(0.3f);
        }
        foreach (var other in level.ListTaget.Where(target => target.Name != hidden).ToArray())
            foreach (var item in level.Items.Where(item => item.Name == other.Name).ToArray())
            {
                level.MouseUp(item);
                game.Driver.RunSeconds(0.3f);
            }
        Assert.False(level.IsWin);
        game.Driver.Tap(UILevel.Instance!.Boosters[LevelItemType.LevelItemType_Magnet]);
        Assert.True(level.IsWin);
    }

    /// <summary>
    /// Some boxes add only as much as can still be cleared in the time left. Targets always come, everything else in sets of three.
    /// </summary>
    [Theory]
    [InlineData(100, 60, 3 + 42)]
    [InlineData(50, 30, 3 + 21)]
    [InlineData(10, 60, 3)]
    [InlineData(100, 0, 3 + 90)]
    public void BoxAddsOnlyWhatCanStillBeCleared(int secondsLeft, int onBoard, int expected)
    {
        var drawn = new LevelsData();
        ModelData Sets(string name, int sets) => new() { ModelName = name, ModelNum = sets };
        drawn.BoxTagetList["b"] = [Sets("duck", 1)];
        drawn.BoxNorList["b"] = [Sets("apple", 1), Sets("car", 1)];
        drawn.ContionModelData["b"] = Sets("gem", 1);
        var box = new BoxPlan("b", new() { Id = "b", Xn = "box", N = 1 }, drawn);
        var plan = new BoardPlan([Sets("duck", 10)], [Sets("bear", 24)], [box]);
        string[] things = box.ItemsToSpill(plan, levelSeconds: 100, secondsLeft, onBoard, box.Targets);
        Assert.Equal(expected, things.Length);
        Assert.All(things.CountBy(static item => item), static kind => Assert.Equal(0, kind.Value % 3));
    }
}
