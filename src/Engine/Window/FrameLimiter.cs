using System.Diagnostics;
using static SDL.SDL3;

namespace Tumbletray.Engine;

/// <summary>Limits the frame rate where vertical sync doesn't.</summary>
sealed class FrameLimiter(int framesPerSecond)
{
    // Slightly faster than the display, so that this never waits if vertical sync works.
    readonly long interval = (long)(Stopwatch.Frequency / (framesPerSecond + 0.5));

    long nextFrame = Stopwatch.GetTimestamp();

    public void Wait()
    {
        nextFrame += interval;
        long now = Stopwatch.GetTimestamp();
        if (now < nextFrame) SDL_DelayNS((ulong)Stopwatch.GetElapsedTime(now, nextFrame).TotalNanoseconds);
        // Time lost by a slow frame isn't made up for.
        else nextFrame = now;
    }
}
