using System.Collections.Concurrent;
using System.Threading;
using System.Threading.Tasks;

namespace Tumbletray.Engine;

/// <summary>
/// Threads for slow work in the background, such as drawing pictures and baking models. They have a lower priority than the frame that is
/// being shown, so the game runs smoothly meanwhile. Idle threads end after a while.
/// </summary>
sealed class Assistants : TaskScheduler
{
    public static readonly Assistants All = new();

    [ThreadStatic] static bool isOne;

    readonly BlockingCollection<Task> work = [];
    int present, idle;

    public override int MaximumConcurrencyLevel => Environment.ProcessorCount;

    protected override void QueueTask(Task task)
    {
        work.Add(task);
        if (Volatile.Read(ref idle) < work.Count) Hire();
    }

    void Hire()
    {
        if (Interlocked.Increment(ref present) <= MaximumConcurrencyLevel) new Thread(Assist) { IsBackground = true, Name = "assistant" }.Start();
        else Interlocked.Decrement(ref present);
    }

    void Assist()
    {
        const int patience = 10_000, modest = 5;
        isOne = true;
        SpareTime.StepBack(modest);
        while (true)
        {
            Interlocked.Increment(ref idle);
            bool found = work.TryTake(out var next, patience);
            Interlocked.Decrement(ref idle);
            if (!found) break;
            TryExecuteTask(next!);
        }
        Interlocked.Decrement(ref present);
        // A task may have been added just before this thread ended.
        if (work.Count > 0) Hire();
    }

    protected override bool TryExecuteTaskInline(Task task, bool taskWasPreviouslyQueued) => isOne && TryExecuteTask(task);

    protected override IEnumerable<Task> GetScheduledTasks() => work.ToArray();
}
