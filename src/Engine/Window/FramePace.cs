using System.Diagnostics;
using static SDL.SDL3;

namespace Tumbletray.Engine;

/// <summary>Limits the frame rate where vertical sync doesn't.</summary>
sealed class FramePace(int framesPerSecond)
{
    // Slightly faster than the display, so that this never waits if vertical sync works.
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
