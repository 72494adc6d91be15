using System.Threading;
using System.Threading.Tasks;

namespace Tumbletray.Engine.Tests;

public sealed class LogTests : IDisposable
{
    readonly ScratchFolder folder = new();
    DateTimeOffset now = new(2026, 5, 4, 12, 0, 0, TimeSpan.Zero);

    string Written => File.ReadAllText(folder["game.log"]);

    public void Dispose() => folder.Dispose();

    [Fact]
    public void RepeatedLinesAreCombinedInTheFileButReportedOneByOne()
    {
        int heard = 0;
        using (var book = new LogBook(folder.Path, usesConsole: false, () => now))
        {
            book.LineWritten += _ => heard++;
            for (int frame = 0; frame < 400; frame++)
            {
                book.Write(LogLevel.Error, "tree", "lamp failed");
                book.Write(LogLevel.Info, "tree", "<color=#9DFF5D>still</color> here");
                now += TimeSpan.FromSeconds(0.02);
            }
            Assert.Equal(800, heard);
            now -= TimeSpan.FromDays(1);
            book.Write(LogLevel.Warning, "clock", "set back", new InvalidOperationException("why"));
        }
        Assert.Equal("""
            2026-05-04 12:00:00.000 Error   tree: lamp failed
            2026-05-04 12:00:00.000 Info    tree: still here
            2026-05-04 12:00:04.980 Error   tree: lamp failed (repeated 249 times)
            2026-05-04 12:00:04.980 Info    tree: still here (repeated 249 times)
            2026-05-04 12:00:05.000 Error   tree: lamp failed
            2026-05-04 12:00:05.000 Info    tree: still here
            2026-05-04 12:00:07.980 Error   tree: lamp failed (repeated 149 times)
            2026-05-04 12:00:07.980 Info    tree: still here (repeated 149 times)
            2026-05-03 12:00:08.000 Warning clock: set back
            System.InvalidOperationException: why

            """, Written, ignoreLineEndingDifferences: true);
    }

    [Fact]
    public async Task EachGameHearsItsOwnLogLinesFromAllItsThreads()
    {
        await Task.WhenAll(Enumerable.Range(0, 8).Select(game => Task.Run(async () =>
        {
            var lines = new List<string>();
            Log.Target = new LogBook(usesConsole: false);
            Log.Target.LineWritten += line => lines.Add(line.Text);
            await Task.WhenAll(Enumerable.Range(0, 20).Select(_ => Task.Run(() => Log.Error("test", $"{game}"))));
            var thread = new Thread(() => Log.Info("test", $"{game}"));
            thread.Start();
            thread.Join();
            Assert.Equal(Enumerable.Repeat($"{game}", 21), lines);
        })));
    }

    [Fact]
    public void LogFilesAreLimitedInNumberAndSize()
    {
        for (int start = 0; start < 7; start++)
            using (var book = new LogBook(folder.Path, usesConsole: false))
                book.Write(LogLevel.Info, "test", $"start {start}");
        Assert.Contains("start 6", Written);
        Assert.Contains("start 5", File.ReadAllText(folder["game.1.log"]));
        Assert.Equal(5, Directory.GetFiles(folder.Path).Length);

        using (var book = new LogBook(folder.Path, usesConsole: false))
            for (int line = 0; line < 30; line++) book.Write(LogLevel.Info, "test", $"{line}".PadRight(100_000));
        Assert.All(Directory.GetFiles(folder.Path), file => Assert.InRange(new FileInfo(file).Length, 1, 2_300_000));
        Assert.Contains("test: 29", Written);
    }

    [Fact]
    public void SecondGameThatLogsNothingLeavesTheFileToTheFirst()
    {
        using var first = new LogBook(folder.Path, usesConsole: false);
        first.Write(LogLevel.Warning, "test", "before");
        using (var second = new LogBook(folder.Path, usesConsole: false) { Threshold = LogLevel.Warning })
            second.Write(LogLevel.Info, "test", "waits for the first");
        first.Write(LogLevel.Warning, "test", "after");
        Assert.Equal(["before", "after"], File.ReadLines(folder["game.log"]).Select(static line => line.Split(": ")[1]));
    }

    [Fact]
    public void TerminalShowsShortMessagesAndMayBeClosed()
    {
        var terminal = new Terminal();
        var realTerminal = Console.Error;
        Console.SetError(terminal);
        try
        {
            using var book = new LogBook(folder.Path);
            book.Write(LogLevel.Error, "test", "The homes are missing", new IOException("No such folder", new InvalidOperationException("cause")));
            terminal.IsClosed = true;
            book.Write(LogLevel.Warning, "test", "nobody reads this");
            book.Write(LogLevel.Warning, "test", "nor this");
        }
        finally
        {
            Console.SetError(realTerminal);
        }
        Assert.Contains("The homes are missing (No such folder)", terminal.Text);
        Assert.DoesNotContain("cause", terminal.Text);
        Assert.Contains("cause", Written);
        Assert.Contains("nor this", Written);
    }

    sealed class Terminal : StringWriter
    {
        public bool IsClosed { get; set; }

        public string Text => ToString();

        public override void WriteLine(string? line)
        {
            if (IsClosed) throw new IOException("Input/output error");
            base.WriteLine(line);
        }
    }

    [Fact]
    public void LinesBelowTheThresholdReachNoListener()
    {
        using var book = new LogBook(usesConsole: false) { Threshold = LogLevel.Error };
        var heard = new List<LogLevel>();
        book.LineWritten += line => heard.Add(line.Level);
        book.Write(LogLevel.Warning, "test", "quiet");
        book.Write(LogLevel.Error, "test", "loud");
        book.Threshold = LogLevel.Off;
        book.Write(LogLevel.Error, "test", "silence");
        Assert.Equal([LogLevel.Error], heard);
    }
}
