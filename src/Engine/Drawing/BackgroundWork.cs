using System.Runtime.InteropServices;
using System.Threading;
using System.Threading.Tasks;

namespace Tumbletray.Engine;

/// <summary>Runs slow work, such as drawing pictures, so that it doesn't disturb the game.</summary>
public static class BackgroundWork
{
    /// <summary>Whether <see cref="RunParallel"/> uses only this thread.</summary>
    [ThreadStatic] static bool isSingleThreaded;

    /// <summary>Whether this thread runs the actions of <see cref="Start"/>.</summary>
    [field: ThreadStatic] internal static bool HasLowestPriority { get; private set; }

    /// <summary>
    /// Runs actions for which nobody waits, one after the other, until all are done or the program ends. They use one processor, and only
    /// while the game and other programs leave that idle.
    /// </summary>
    /// <param name="canRun">Called before each action, not on the game's thread. The action waits until it returns true.</param>
    public static void Start(IEnumerable<Action> actions, Func<bool> canRun) => new Thread(() =>
    {
        const int lowest = 19, pollMilliseconds = 1000;
        isSingleThreaded = HasLowestPriority = true;
        LowerPriority(lowest);
        foreach (var action in actions)
        {
            while (!canRun()) Thread.Sleep(pollMilliseconds);
            Guarded.Run("low-priority work", action);
        }
    }) { IsBackground = true, Priority = ThreadPriority.Lowest, Name = "low-priority work" }.Start();

    /// <summary>Runs an action without the help of other threads.</summary>
    internal static void RunSingleThreaded(Action action)
    {
        isSingleThreaded = true;
        try
        {
            action();
        }
        finally
        {
            isSingleThreaded = false;
        }
    }

    /// <summary>
    /// Runs an action several times, on all processors. Within <see cref="Start"/> and <see cref="RunSingleThreaded"/> it uses only this
    /// thread.
    /// </summary>
    internal static void RunParallel(int times, Action<int> action)
    {
        // Null means the running task's scheduler instead of the thread pool. So background work stays on the background threads.
        if (!isSingleThreaded) Parallel.For(0, times, new ParallelOptions { TaskScheduler = null }, action);
        else
            for (int i = 0; i < times; i++) action(i);
    }

    /// <summary>Lowers the priority of this thread for good: 1 is a little, 19 yields to everything else.</summary>
    internal static void LowerPriority(int niceness)
    {
        // Linux applies the setting for a process to a single thread. The ID 0 stands for the calling one.
        const int process = 0, thisThread = 0;
        if (OperatingSystem.IsLinux()) setpriority(process, thisThread, niceness);
    }

    [DllImport("libc")]
    static extern int setpriority(int which, uint who, int priority);
}
