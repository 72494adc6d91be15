/*
 * Checks which board the level tables deliver for a level. One test changes the player's level
 * several times and waits for the callbacks of EnsureBoardIsLoaded, the other installs small
 * boards with UseBoards and compares the layout and filler factor for a coefficient.
 */
using ProtoBufData;

namespace Tumbletray.Game.Tests;

public sealed class LevelTableTests : IDisposable
{
    readonly TestGame game = new();

    public LevelTableTests()
    {
        // Set before the startup, which loads the boards for this level.
        UserModel.Instance.Data.lv = 500;
        game.StartUp();
    }

    public void Dispose() => game.Dispose();

    [Fact]
    public void BoardOfTheCurrentLevelIsAlwaysLoaded()
    {
        var levels = LevelTables.Instance;
        Assert.Equal(500u, levels.FindLayout(500)?.L);

        int calls = 0;
        void Move(int level)
        {
            UserModel.Instance.Data.lv = level;
            levels.EnsureBoardIsLoaded(() => calls++);
        }
        Move(37);
        Assert.Equal(1, calls);

        // Whichever file is loaded last, the boards must be those of the latest level change.
        Move(24000);
        // No frame runs between these two moves, so both loads overlap. Both callbacks must come,
        // but the boards of level 501 must remain.
        Move(501);
        Assert.True(game.Driver.RunUntil(() => calls == 3));
        Assert.Equal(501u, levels.FindLayout(501)?.L);
        Assert.Null(levels.FindLayout(500));
        Assert.Empty(game.LoggedProblems);

        // Beyond the last designed level, there still is a board.
        Move(60123);
        Assert.True(game.Driver.RunUntil(() => calls == 4));
        Assert.NotNull(levels.FindLayout(ReachedLevel.Instance.BoardLevel));
    }

    [Theory]
    [InlineData(0, "second", 0.8f)]
    [InlineData(1, "first", 1f)]
    [InlineData(2, "third", 1.1f)]
    [InlineData(3, "first", 1.2f)]
    [InlineData(4, "first", 1.1f)]
    [InlineData(-1, "first", 1f)]
    public void CoefficientSelectsALayoutOrAFactor(int coefficient, string layout, float factor)
    {
        var levels = LevelTables.Instance;
        ReachedLevel.Instance.LevelCoefficient = coefficient;
        levels.UseBoards(
        [
            new LevelCnf { ID = "first", L = 12 }, new LevelCnf { ID = "second", L = 12 }, new LevelCnf { ID = "third", L = 12 },
            new LevelCnf { ID = "only", L = 13, M1 = 0.8f, M2 = 1, M3 = 1.1f, M4 = 1.2f },
        ]);

        // Level 12 has several layouts, so the coefficient picks one and the factor stays 1. Level
        // 13 has a single layout, so the factor varies instead: coefficient 0 gives the second
        // layout there and 0.8 here.
        Assert.Equal(layout, levels.FindLayout(12)?.ID);
        Assert.Equal(1, levels.FillerFactorOf(coefficient, 12));
        Assert.Equal("only", levels.FindLayout(13)?.ID);
        Assert.Equal(factor, levels.FillerFactorOf(coefficient, 13));
    }
}
