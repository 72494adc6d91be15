using System.Collections.Concurrent;
using System.Threading;
using System.Threading.Tasks;

namespace Tumbletray.Engine;

/// <summary>
/// Threads for slow work that the game needs soon, such as drawing pictures and baking models. They have a lower priority than the frame
/// that is being shown, so the game runs smoothly meanwhile. Idle threads end after a while. Work that can wait belongs in
/// <see cref="BackgroundWork.Start"/>.
/// </summary>
sealed class BackgroundTaskScheduler : TaskScheduler
{
    public static readonly BackgroundTaskScheduler Instance = new();

    [ThreadStatic] static bool isWorkerThread;

    readonly BlockingCollection<Task> tasks = [];
    int threadCount, idleCount;

    public override int MaximumConcurrencyLevel => Environment.ProcessorCount;

    protected override void QueueTask(Task task)
    {
        tasks.Add(task);
        if (Volatile.Read(ref idleCount) < tasks.Count) StartThread();
    }

    void StartThread()
    {
        if (Interlocked.Increment(ref threadCount) <= MaximumConcurrencyLevel)
            new Thread(RunTasks) { IsBackground = true, Name = "background task" }.Start();
        else Interlocked.Decrement(ref threadCount);
    }

    void RunTasks()
    {
        const int idleMilliseconds = 10_000, niceness = 5;
        isWorkerThread = true;
        BackgroundWork.LowerPriority(niceness);
        while (true)
        {
            Interlocked.Increment(ref idleCount);
            bool hasTask = tasks.TryTake(out var next, idleMilliseconds);
            Interlocked.Decrement(ref idleCount);
            if (!hasTask) break;
            TryExecuteTask(next!);
        }
        Interlocked.Decrement(ref threadCount);
        // A task may have been added just before this thread ended.
        if (tasks.Count > 0) StartThread();
    }

    /// <summary>
    /// Runs an action that only waits. If one of this class's threads calls it, another thread takes over meanwhile. Otherwise tasks that
    /// wait for other tasks could occupy all threads.
    /// </summary>
    public void Wait(Action wait)
    {
        if (!isWorkerThread)
        {
            wait();
            return;
        }
        Interlocked.Decrement(ref threadCount);
        if (tasks.Count > 0) StartThread();
        wait();
        Interlocked.Increment(ref threadCount);
    }

    /// <summary>Keeps tasks on the threads of this class, even if another thread waits for them.</summary>
    protected override bool TryExecuteTaskInline(Task task, bool taskWasPreviouslyQueued) => isWorkerThread && TryExecuteTask(task);

    protected override IEnumerable<Task> GetScheduledTasks() => tasks.ToArray();
}
