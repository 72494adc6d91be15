using System.Diagnostics;
using static SDL.SDL3;

namespace Tumbletray.Engine;

/// <summary>Keeps frames evenly apart where the screen itself doesn't.</summary>
sealed class FramePace(int framesPerSecond)
{
    // A trifle faster than the screen, so that a working vertical sync sets the beat and this never waits.
    readonly long interval = (long)(Stopwatch.Frequency / (framesPerSecond + 0.5));

    long due = Stopwatch.GetTimestamp();

    public void Wait()
    {
        due += interval;
        long now = Stopwatch.GetTimestamp();
        if (now < due) SDL_DelayNS((ulong)Stopwatch.GetElapsedTime(now, due).TotalNanoseconds);
        else due = now;
    }
}
