/*
 * Tests what a Host does around its frames: it owns services, holds game time while tracked work
 * runs, and evaluates saved records while a frame is drawn. Tests run frames directly or through a
 * Driver and record what happens in local variables. The draw callback of RunFrame lets a test act
 * in the middle of a frame.
 */
using System.Threading;
using System.Threading.Tasks;

namespace Tumbletray.Engine.Tests;

public class HostTests
{
    sealed class Counter : IDisposable
    {
        public int Count;

        /// <summary>
        /// The value -1 tells a disposed counter from a new one (0) and a used one (1).
        /// </summary>
        public void Dispose() => Count = -1;
    }

    [Fact]
    public void EachGameHasItsOwnServicesAndDisposesThem()
    {
        Counter first;
        using (var host = new Host(new()))
        {
            first = host.Service<Counter>();
            first.Count++;
            Assert.Same(first, host.Service<Counter>());
        }
        Assert.Equal(-1, first.Count);
        using var next = new Host(new());
        Assert.Equal(0, next.Service<Counter>().Count);
    }

    [Fact]
    public void GameTimeStopsWhileTrackedWorkRuns()
    {
        using var host = new Host(new());
        List<string> log = [];
        // The task runs up to its first await right here, so its work is already tracked before
        // the first frame.
        var awaiting = AwaitInTask();
        host.World.Run(AskInRoutine());
        new Driver(host).RunFrames(3);
        Assert.True(awaiting.IsCompletedSuccessfully);
        Assert.Equal(["awaited 42 in frame 1", "asked 42 in frame 2"], log);

        async Task AwaitInTask() => log.Add($"awaited {await GetSlowly()} in frame {host.Clock.FrameCount}");

        IEnumerator<Wait> AskInRoutine()
        {
            var result = GetSlowly();
            yield return Wait.For(result);
            log.Add($"asked {result.Result} in frame {host.Clock.FrameCount}");
        }

        // The 50 ms delay has to pass without the frame count moving on, or the frame numbers in
        // the log would be higher.
        Task<int> GetSlowly() => host.TrackWork(Task.Delay(50).ContinueWith(_ => 42));
    }

    [Fact]
    public void SavedDataIsWrittenWhileTheFrameIsDrawn()
    {
        using var host = new Host(new());
        using var written = new ManualResetEventSlim();
        int evaluations = 0;
        // Three writes to one key must cost one evaluation, since a later function replaces a
        // waiting one.
        for (int i = 0; i < 3; i++) host.Store.SetString("record", () =>
        {
            evaluations++;
            written.Set();
            return $"{Host.Current.Clock.FrameCount}";
        });
        bool isWrittenWhileDrawing = false;
        // Drawing blocks until the function has run. If the store waited for the end of drawing,
        // this would time out and give false.
        host.RunFrame(0.016f, () => isWrittenWhileDrawing = written.Wait(TimeSpan.FromSeconds(10)));
        Assert.True(isWrittenWhileDrawing);
        Assert.Equal("1", host.Store.GetString("record"));
        Assert.Equal(1, evaluations);
    }

    [Fact]
    public void RecordThatChangesWhileAFrameIsDrawnIsAnError()
    {
        using var host = new Host(new());
        List<string> errors = [];
        Log.Target = new LogBook(usesConsole: false);
        // The handler takes lines of whatever severity, so Assert.Single also proves that "before"
        // and "after" log nothing.
        Log.Target.LineWritten += line => errors.Add(line.Text);
        host.Store.SetString("before", static () => "");
        host.RunFrame(0.016f, () => host.Store.SetString("during", static () => ""));
        host.Store.SetString("after", static () => "");
        Assert.StartsWith("during", Assert.Single(errors), StringComparison.Ordinal);
    }
}
