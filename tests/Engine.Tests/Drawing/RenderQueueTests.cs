/*
 * Occupies the background scheduler with one waiting task per processor and checks that an urgent
 * picture is drawn all the same, before WaitForUrgent lets any of those tasks go on.
 */
using System.Threading;
using System.Threading.Tasks;

namespace Tumbletray.Engine.Tests;

public class RenderQueueTests
{
    [Fact]
    public async Task UrgentPicturesAreDrawnWhileLongWorkWaitsForThem()
    {
        using var isPictureQueued = new ManualResetEventSlim();
        bool isPictureDrawn = false;
        // Long work for every thread in the background.
        var work = Enumerable.Range(0, Environment.ProcessorCount).Select(_ => Task.Factory.StartNew(
            () =>
            {
                // Holds the task back until the picture is queued. Otherwise WaitForUrgent could
                // find nothing to wait for and the task would read false.
                isPictureQueued.Wait();
                RenderQueue.WaitForUrgent();
                return Volatile.Read(ref isPictureDrawn);
            },
            CancellationToken.None, TaskCreationOptions.None, BackgroundTaskScheduler.Instance)).ToArray();
        new RenderQueue().Add(RenderPriority.Urgent, () => Volatile.Write(ref isPictureDrawn, true));
        isPictureQueued.Set();
        Assert.DoesNotContain(false, await Task.WhenAll(work));
    }
}
