/*
 * Checks that a home folder set through an environment variable holds a player's data, cache and
 * picture folders.
 */
namespace Tumbletray.Engine.Tests;

public class UserFoldersTests
{
    [Fact]
    public void EnvironmentVariableMovesAllFoldersOfAPlayer()
    {
        using var home = new ScratchFolder();
        Environment.SetEnvironmentVariable("FOLDERTEST_HOME", home["second player"]);
        var folders = UserFolders.ForGame("FolderTest");
        // ForGame alone creates nothing here; the three folders exist only once their properties
        // are read below.
        Assert.False(Directory.Exists(home["second player"]));
        foreach (string? folder in new[] { folders.Data, folders.Cache, folders.Pictures })
        {
            Assert.StartsWith(home["second player"], folder);
            Assert.True(Directory.Exists(folder));
        }
        Assert.Equal(3, new[] { folders.Data, folders.Cache, folders.Pictures }.Distinct().Count());
    }
}
