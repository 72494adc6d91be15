using System.Runtime.InteropServices;
using System.Threading;
using System.Threading.Tasks;

namespace Tumbletray.Engine;

/// <summary>
/// Work that is good to have done but that nobody waits for. It goes on on one processor, and only while the game and other programs
/// leave that idle.
/// </summary>
public static class SpareTime
{
    /// <summary>This thread gets no help.</summary>
    [ThreadStatic] static bool isAlone;

    /// <summary>Does one thing after another, until all is done or the program ends.</summary>
    /// <param name="isTime">Asked before each, from another thread than the game's.</param>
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

    /// <summary>Does something on this one processor, as it does all that is done in spare time.</summary>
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

    /// <summary>Does something so many times, on as many processors as are meant for it here.</summary>
    internal static void For(int times, Action<int> work)
    {
        if (!isAlone) Parallel.For(0, times, new ParallelOptions { TaskScheduler = null }, work);
        else
            for (int i = 0; i < times; i++) work(i);
    }

    /// <summary>From now on this thread lets others go first: a little at 1, always at 19.</summary>
    internal static void StepBack(int far)
    {
        const int thisThread = 0;
        if (OperatingSystem.IsLinux()) setpriority(thisThread, 0, far);
    }

    [DllImport("libc")]
    static extern int setpriority(int which, uint who, int priority);
}
