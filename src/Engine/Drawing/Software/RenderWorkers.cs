using System.Threading;
using System.Threading.Tasks;

namespace Tumbletray.Engine;

/// <summary>
/// Runs the steps of one picture on all processors. Waking a thread takes longer than many of these steps, so the threads stay awake from
/// the first step to the last.
/// </summary>
static class RenderWorkers
{
    /// <summary>
    /// Runs steps one after the other, each divided into parts. A free thread takes the next part, so parts may differ in length.
    /// </summary>
    public static void RunSteps(params (int Parts, Action<int> Work)[] steps)
    {
        int[] started = new int[steps.Length], finished = new int[steps.Length];
        // Null means the running task's scheduler instead of the thread pool. So background work stays on the background threads.
        Parallel.For(0, Environment.ProcessorCount, new ParallelOptions { TaskScheduler = null }, _ =>
        {
            for (int step = 0; step < steps.Length; step++)
            {
                var (parts, work) = steps[step];
                for (int part = TakePart(ref started[step]); part < parts; part = TakePart(ref started[step]))
                {
                    try
                    {
                        work(part);
                    }
                    finally
                    {
                        Interlocked.Increment(ref finished[step]);
                    }
                }
                // All parts have been taken by running threads, so this never waits for one that hasn't started.
                var wait = new SpinWait();
                // A threshold of -1 means never to sleep, which would take longer than most steps.
                while (Volatile.Read(ref finished[step]) < parts) wait.SpinOnce(sleep1Threshold: -1);
            }
        });

        static int TakePart(ref int started) => Interlocked.Increment(ref started) - 1;
    }
}
