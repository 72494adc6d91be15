using System.Threading;

namespace Tumbletray.Engine.Tests;

public class KillTests
{
    [Fact]
    public void KilledGameKeepsItsLastCommittedFrameComplete()
    {
        using var folder = new ScratchFolder();
        var errors = new List<LogLine>();
        Log.Target = new LogBook(usesConsole: false);
        Log.Target.LineWritten += errors.Add;
        var random = new Random(5);
        int lastCommitted = 0;
        for (int run = 0; run < 30; run++)
        {
            using (var game = KilledGame.Start(folder.Path))
            {
                // Every third game is killed while it starts and opens the store.
                if (run % 3 == 0) Thread.Sleep(random.Next(150));
                else ReadCommit(game.StandardOutput.ReadLine());
                Thread.Sleep(random.Next(30));
                game.Kill();
                while (game.StandardOutput.ReadLine() is { } line) ReadCommit(line);
                game.WaitForExit();
            }

            using var store = new PreferenceStore(folder.Path);
            int frame = store.GetInt("frame");
            Assert.InRange(frame, lastCommitted, int.MaxValue);
            if (frame > 0)
            {
                Assert.Equal($"{frame}", store.GetString("short"));
                Assert.StartsWith($"{frame} ", store.GetString("long"));
                Assert.Equal(["frame", "long", $"only {frame}", "short"], store.Keys.Order());
            }
            Assert.Empty(errors);
        }

        // The last line may be cut short by the kill; it then reads as a smaller number.
        void ReadCommit(string? line) => lastCommitted = Math.Max(lastCommitted, int.Parse(line!));
    }
}
