using System.Threading;
using System.Threading.Tasks;

namespace Tumbletray.Engine;

/// <summary>
/// All processors at work on one picture. Waking them takes longer than many a step does, so they stay awake from the first
/// step to the last.
/// </summary>
static class Crew
{
    /// <summary>Does steps one after the other, each in many parts. Whoever is free takes the next part, so parts may differ much.</summary>
    public static void Work(params (int Parts, Action<int> Do)[] steps)
    {
        int[] taken = new int[steps.Length], done = new int[steps.Length];
        Parallel.For(0, Environment.ProcessorCount, new ParallelOptions { TaskScheduler = null }, _ =>
        {
            for (int step = 0; step < steps.Length; step++)
            {
                var (parts, work) = steps[step];
                for (int part; (part = Interlocked.Increment(ref taken[step]) - 1) < parts;)
                {
                    try
                    {
                        work(part);
                    }
                    finally
                    {
                        Interlocked.Increment(ref done[step]);
                    }
                }
                // Every part that was taken is being worked on, so this never waits for somebody who hasn't come.
                var wait = new SpinWait();
                while (Volatile.Read(ref done[step]) < parts) wait.SpinOnce(sleep1Threshold: -1);
            }
        });
    }
}
