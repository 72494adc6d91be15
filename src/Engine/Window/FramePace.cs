using System.Diagnostics;
using System.Threading;

namespace Tumbletray.Engine;

/// <summary>Keeps frames evenly apart where the screen itself doesn't.</summary>
sealed class FramePace(int framesPerSecond)
{
    // A trifle faster than the screen, so that a working vertical sync sets the beat and this never waits.
    readonly long interval = (long)(Stopwatch.Frequency / (framesPerSecond + 0.5));

    /// <summary>A sleep may end this much late; the rest is waited for awake.</summary>
    static readonly long doze = Stopwatch.Frequency / 700;

    long due = Stopwatch.GetTimestamp();

    public void Wait()
    {
        due += interval;
        long now = Stopwatch.GetTimestamp();
        if (now >= due)
        {
            due = now;
            return;
        }
        while (due - now > doze)
        {
            Thread.Sleep(1);
            now = Stopwatch.GetTimestamp();
        }
        while (Stopwatch.GetTimestamp() < due) Thread.SpinWait(20);
    }
}
