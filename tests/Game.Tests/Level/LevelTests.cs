namespace Tumbletray.Game.Tests;

public class LevelTests
{
    [Fact]
    public void ThreeAlikeBurst()
    {
        using var game = new TestGame();
        game.StartUp();
        var level = LevelGameContoller.Instance;
        UserModel.Instance.SetLevel(12, level.Init);
        Assert.True(game.Driver.Until(() => level.IsCanClick));
        int count = level.Items.Count;
        foreach (var thing in level.Items.GroupBy(thing => thing.Name).First().Take(3).ToArray()) level.OnClickItem(thing, ClearType.ClickClear);
        Assert.Equal(3, level.GameChechItems.Things.Count);
        game.Driver.Seconds(2);
        Assert.Empty(level.GameChechItems.Things);
        Assert.Equal(count - 3, level.Items.Count);
        Assert.Empty(game.Faults);
    }
}
