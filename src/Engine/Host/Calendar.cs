using System.Globalization;
using System.Runtime.InteropServices;

namespace Tumbletray.Engine;

/// <summary>
/// The date and time for everything that waits, over days and between games. It follows the machine's clock, but never
/// back: where that was put back, time goes on as it really passes, also while the machine sleeps. So nothing comes
/// twice, and a date that was wrong once stops nothing. It stands still within a frame.
/// </summary>
public sealed class Calendar
{
    const string Key = "Calendar";

    readonly Func<DateTimeOffset> clock;
    readonly Func<TimeSpan> uptime;
    TimeSpan read, moved;

    internal Calendar(HostSettings settings, PreferenceStore store)
    {
        (clock, uptime, Zone) = (settings.WallClock, settings.Uptime, settings.Zone);
        read = uptime();
        Now = clock().ToUniversalTime();
        // At least this time has passed since the last game: the machine may have been switched off in between.
        if (store.GetString(Key).Split(' ') is [var date, var ticks] && long.TryParse(ticks, out long then)
            && DateTimeOffset.TryParse(date, CultureInfo.InvariantCulture, DateTimeStyles.AssumeUniversal, out var saved) && saved.Year < 9900)
            Follow(saved, read.Ticks < then ? read : read - new TimeSpan(then));
    }

    /// <summary>In UTC.</summary>
    public DateTimeOffset Now { get; private set; }

    /// <summary>Where the player's days begin and end.</summary>
    public TimeZoneInfo Zone { get; }

    /// <summary>For tests and testers: the whole game is at once so much later, or earlier.</summary>
    /// <exception cref="ArgumentOutOfRangeException">No date lies that far away. The time stays as it was.</exception>
    public void Move(TimeSpan by)
    {
        Now += by;
        moved += by;
    }

    internal void Advance()
    {
        var before = read;
        read = uptime();
        Follow(Now, read - before);
    }

    /// <summary>Whatever is saved lies in the past for the next game.</summary>
    internal void Save(PreferenceStore store) => store.SetString(Key, $"{Now:O} {read.Ticks}");

    /// <summary>The later of the machine's clock and what has passed since an earlier moment.</summary>
    void Follow(DateTimeOffset earlier, TimeSpan passed)
    {
        var machine = clock().ToUniversalTime() + moved;
        Now = earlier + passed is var later && later > machine ? later : machine;
    }

    /// <summary>Time since the machine was switched on, with its sleep; the runtime's own clocks leave that out on Linux.</summary>
    internal static TimeSpan MachineUptime()
    {
        const int bootTime = 7;
        return OperatingSystem.IsLinux() && clock_gettime(bootTime, out var time) == 0
            ? TimeSpan.FromSeconds(time.Seconds) + TimeSpan.FromMicroseconds(time.Nanoseconds / 1000)
            : TimeSpan.FromMilliseconds(Environment.TickCount64);
    }

    [DllImport("libc")]
    static extern int clock_gettime(int clock, out Moment time);

    [StructLayout(LayoutKind.Sequential)]
    readonly struct Moment
    {
        public readonly nint Seconds, Nanoseconds;
    }
}
