using System.Threading;
using System.Threading.Tasks;

namespace Tumbletray.Engine;

/// <summary>
/// The priority of a picture, highest first. A large picture takes long, so a sketch of it is drawn even before the small pictures that are
/// needed now.
/// </summary>
enum RenderPriority { UrgentSketch, Urgent, Later, UrgentLarge, LaterLarge }

/// <summary>
/// Draws slow pictures in the background, the most urgent ones first. Large pictures use many processors by themselves, so they are drawn
/// one at a time, when no small ones are waiting.
/// </summary>
sealed class RenderQueue
{
    /// <summary>
    /// The number of pictures drawn at a time. The game needs no processor of its own, because these threads have a lower priority.
    /// </summary>
    static readonly int maxWorkers = Math.Max(2, Environment.ProcessorCount);

    /// <summary>The number of pictures in all queues for which the player is waiting.</summary>
    static int urgentCount;

    readonly PriorityQueue<(Action Draw, RenderPriority Priority), (RenderPriority, long)> pending = new();
    readonly Lock gate = new();
    long nextNumber;
    int busyWorkers;

    public void Add(RenderPriority priority, Action draw)
    {
        if (IsUrgent(priority)) Interlocked.Increment(ref urgentCount);
        lock (gate) pending.Enqueue((draw, priority), (priority, nextNumber++));
        StartNext();
    }

    // Nobody waits for an urgent large picture, because its sketch is on the screen meanwhile.
    static bool IsUrgent(RenderPriority priority) => priority is RenderPriority.UrgentSketch or RenderPriority.Urgent;

    static bool IsLarge(RenderPriority priority) => priority is RenderPriority.UrgentLarge or RenderPriority.LaterLarge;

    /// <summary>Waits while urgent pictures are being drawn, but for three seconds at most. For long work in the background.</summary>
    public static void WaitForUrgent()
    {
        if (Volatile.Read(ref urgentCount) == 0) return;
        BackgroundTaskScheduler.Instance.Wait(static () =>
        {
            const int pollMilliseconds = 10, maxPolls = 300;
            for (int i = 0; i < maxPolls && Volatile.Read(ref urgentCount) > 0; i++) Thread.Sleep(pollMilliseconds);
        });
    }

    /// <summary>Draws the next pictures if there are free workers. A large picture waits until it is the only one.</summary>
    void StartNext()
    {
        lock (gate)
            while (busyWorkers < maxWorkers && pending.TryPeek(out var next, out _) && (busyWorkers == 0 || !IsLarge(next.Priority)))
            {
                pending.Dequeue();
                busyWorkers++;
                Task.Factory.StartNew(
                    () => Run(next.Draw, next.Priority), CancellationToken.None, TaskCreationOptions.DenyChildAttach, BackgroundTaskScheduler.Instance);
            }
    }

    void Run(Action draw, RenderPriority priority)
    {
        try
        {
            // If there is enough work for all processors, each picture gets only one: helping each other would only make the threads wait.
            // Large pictures and urgent sketches still use all.
            bool hasWorkForAll;
            lock (gate) hasWorkForAll = busyWorkers + pending.Count >= maxWorkers;
            if (hasWorkForAll && priority is (RenderPriority.Urgent or RenderPriority.Later)) BackgroundWork.RunSingleThreaded(draw);
            else draw();
        }
        finally
        {
            if (IsUrgent(priority)) Interlocked.Decrement(ref urgentCount);
            lock (gate) busyWorkers--;
            StartNext();
        }
    }
}
