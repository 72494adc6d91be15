using System.Runtime.InteropServices;
using System.Threading;
using System.Threading.Tasks;

namespace Tumbletray.Engine;

/// <summary>
/// Useful work for which nobody waits. It runs on one processor, and only while the game and other programs leave that idle.
/// </summary>
public static class SpareTime
{
    /// <summary>Whether this thread works without the help of others.</summary>
    [ThreadStatic] static bool isAlone;

    /// <summary>Runs one action after the other, until all are done or the program ends.</summary>
    /// <param name="isTime">Called before each action, not on the game's thread. The action waits until it returns true.</param>
    public static void Use(IEnumerable<Action> works, Func<bool> isTime) => new Thread(() =>
    {
        const int last = 19, pause = 1000;
        isAlone = true;
        StepBack(last);
        foreach (var work in works)
        {
            while (!isTime()) Thread.Sleep(pause);
            Guarded.Run("spare time", work);
        }
    }) { IsBackground = true, Priority = ThreadPriority.Lowest, Name = "spare time" }.Start();

    /// <summary>Runs an action on this thread only, as in spare time.</summary>
    internal static void Alone(Action work)
    {
        isAlone = true;
        try
        {
            work();
        }
        finally
        {
            isAlone = false;
        }
    }

    /// <summary>Runs an action several times, on all processors unless this thread works alone.</summary>
    internal static void For(int times, Action<int> work)
    {
        if (!isAlone) Parallel.For(0, times, new ParallelOptions { TaskScheduler = null }, work);
        else
            for (int i = 0; i < times; i++) work(i);
    }

    /// <summary>Lowers the priority of this thread for good: 1 is a little, 19 yields to everything else.</summary>
    internal static void StepBack(int far)
    {
        const int thisThread = 0;
        if (OperatingSystem.IsLinux()) setpriority(thisThread, 0, far);
    }

    [DllImport("libc")]
    static extern int setpriority(int which, uint who, int priority);
}
