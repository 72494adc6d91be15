namespace Tumbletray.Game.Tests;

public class LevelTests
{
    [Fact]
    public void SomebodyWhoKnowsTheRulesWinsLevels()
    {
        using var game = new TestGame();
        game.StartUp();
        var level = LevelGameContoller.Instance;
        var player = new LevelPlayer(game.Driver);
        foreach (int number in (int[])[2, 4, 12])
        {
            UserModel.Instance.SetLevel(number, level.Init);
            Assert.True(game.Driver.Until(() => level.IsCanClick));
            int count = level.Items.Count;
            bool won = player.Play();
            Assert.True(won, $"{number}: {level.GameTime}s, {level.Items.Count} of {count} left, tray: {string.Join(" ", level.GameChechItems.Things.Select(t => t.Name))}");
            Assert.True(game.Driver.Until(() => UserModel.Instance.CurLevel == number + 1));
            UIManager.Instance.Hide<UIPassLevel>();
        }
        Assert.Equal([], game.Faults);
    }
}
