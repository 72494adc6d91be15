using System.Diagnostics;
using System.Threading;

namespace Tumbletray.Game.Tests;

/// <summary>Tests the program as players start it, in its own process with a window and services.</summary>
public sealed class ProgramTests : IDisposable
{
    readonly string home = Directory.CreateTempSubdirectory("program").FullName;
    readonly Process virtualScreen;
    readonly string display;

    public ProgramTests()
    {
        virtualScreen = Start("Xvfb", "-displayfd", "1", "-screen", "0", "800x1200x24", "-nolisten", "tcp");
        display = $":{virtualScreen.StandardOutput.ReadLine()}";
    }

    public void Dispose()
    {
        virtualScreen.Kill();
        virtualScreen.Dispose();
        // The services run a little longer than the game and may still write files.
        SpinWait.SpinUntil(IsDeleted, TimeSpan.FromSeconds(30));
    }

    bool IsDeleted()
    {
        try
        {
            Directory.Delete(home, recursive: true);
            return true;
        }
        catch (IOException)
        {
            return false;
        }
    }

    [Fact]
    public void FirstLevelCanBeWonWithTheMouse()
    {
        using var program = Start(Path.Combine(AppContext.BaseDirectory, "Tumbletray"));
        try
        {
            var end = DateTime.UtcNow + TimeSpan.FromMinutes(4);
            while (SavedLevel() < 2)
            {
                Assert.False(program.HasExited, "The program has ended by itself.");
                // After a crash, the program keeps running until somebody closes the message box.
                Assert.DoesNotContain(" Error ", ReadLog());
                Assert.True(DateTime.UtcNow < end, "The first level can't be won.");
                foreach (int y in (int[])[62, 47, 33])
                    foreach (int x in (int[])[20, 50, 80]) Click(x, y);
            }
        }
        finally
        {
            program.Kill();
            program.WaitForExit();
        }
        Assert.True(File.Exists(Path.Combine(home, "data/services.db")));
        Assert.DoesNotContain(" Error ", ReadLog());
    }

    string ReadLog()
    {
        string log = Path.Combine(home, "data/game.log");
        return File.Exists(log) ? File.ReadAllText(log) : "";
    }

    /// <summary>Clicks at a position in percent of the window's width and height.</summary>
    void Click(int x, int y)
    {
        using var mouse = Start("sh", "-c", $"""
            eval $(xdotool search --onlyvisible --name Tumbletray getwindowgeometry --shell) &&
            xdotool mousemove $((X + WIDTH * {x} / 100)) $((Y + HEIGHT * {y} / 100)) click 1
            """);
        mouse.WaitForExit();
    }

    /// <summary>
    /// Returns the level that the saved game has reached. It reads a copy, because the save itself is in use by the program.
    /// </summary>
    int SavedLevel()
    {
        var copy = Directory.CreateDirectory(Path.Combine(home, "copy"));
        foreach (var file in Directory.CreateDirectory(Path.Combine(home, "data")).GetFiles("preferences.db*"))
            file.CopyTo(Path.Combine(copy.FullName, file.Name), overwrite: true);
        using var host = new Host(new() { Store = new(copy.FullName) });
        return UserModel.Instance.CurLevel;
    }

    Process Start(string program, params string[] arguments) => Process.Start(new ProcessStartInfo(program, arguments)
    {
        RedirectStandardOutput = true,
        RedirectStandardError = true,
        Environment =
        {
            ["TUMBLETRAY_HOME"] = home, ["DISPLAY"] = display, ["SDL_VIDEO_DRIVER"] = "x11",
            // Some machines switch off .NET's language data. The program has to switch it on again.
            ["DOTNET_SYSTEM_GLOBALIZATION_INVARIANT"] = "true",
        },
    })!;
}
