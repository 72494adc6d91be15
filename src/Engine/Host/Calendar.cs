using System.Globalization;
using System.Runtime.InteropServices;

namespace Tumbletray.Engine;

/// <summary>
/// The date and time for everything that lasts hours or days. It follows the system clock but never runs backwards: if the system clock is
/// set back, the calendar goes on in real time, sleep included. So setting the clock back doesn't bring a daily reward twice. If the clock
/// was once too far ahead, nothing has to wait for that date. The time doesn't change within a frame.
/// </summary>
public sealed class Calendar
{
    const string Key = "Calendar";

    /// <summary>A saved date from this year on is damaged. Adding to it could go beyond the last possible date.</summary>
    const int FirstInvalidYear = 9900;

    readonly Func<DateTimeOffset> systemClock;
    readonly Func<TimeSpan> uptime;
    TimeSpan lastUptime, shift;

    internal Calendar(HostSettings settings, PreferenceStore store)
    {
        systemClock = settings.WallClock;
        uptime = settings.Uptime;
        Zone = settings.Zone;
        lastUptime = uptime();
        Now = systemClock().ToUniversalTime();
        if (store.GetString(Key).Split(' ') is [var date, var ticks] && long.TryParse(ticks, out long savedUptime)
            && DateTimeOffset.TryParse(date, CultureInfo.InvariantCulture, DateTimeStyles.AssumeUniversal, out var saved)
            && saved.Year < FirstInvalidYear && savedUptime >= 0)
        {
            // At least this much time has passed since the last session. If the machine was restarted, only its uptime is certain.
            bool wasRestarted = lastUptime.Ticks < savedUptime;
            SetToLater(saved, wasRestarted ? lastUptime : lastUptime - new TimeSpan(savedUptime));
        }
    }

    /// <summary>The current time in UTC.</summary>
    public DateTimeOffset Now { get; private set; }

    /// <summary>The time zone in which the player's days begin and end.</summary>
    public TimeZoneInfo Zone { get; }

    /// <summary>Shifts the date and time of the whole game. For tests and testers.</summary>
    /// <exception cref="ArgumentOutOfRangeException">There is no such date. The time stays as it was.</exception>
    public void Move(TimeSpan duration)
    {
        Now += duration;
        shift += duration;
    }

    internal void Advance()
    {
        var previousUptime = lastUptime;
        lastUptime = uptime();
        SetToLater(Now, lastUptime - previousUptime);
    }

    /// <summary>Saves the present time, so that the next session can't begin before it.</summary>
    internal void Save(PreferenceStore store) => store.SetString(Key, $"{Now:O} {lastUptime.Ticks}");

    /// <summary>Sets the time to the later of the system clock and <paramref name="earlier"/> + <paramref name="elapsed"/>.</summary>
    void SetToLater(DateTimeOffset earlier, TimeSpan elapsed)
    {
        var systemTime = systemClock().ToUniversalTime() + shift;
        var continued = earlier + elapsed;
        Now = continued > systemTime ? continued : systemTime;
    }

    /// <summary>Time since the machine booted, sleep included. The runtime's own clocks leave sleep out on Linux.</summary>
    internal static TimeSpan MachineUptime()
    {
        const int bootTimeClock = 7; // CLOCK_BOOTTIME in C
        return OperatingSystem.IsLinux() && clock_gettime(bootTimeClock, out var time) == 0
            ? TimeSpan.FromSeconds(time.Seconds) + TimeSpan.FromMicroseconds(time.Nanoseconds / 1000)
            : TimeSpan.FromMilliseconds(Environment.TickCount64);
    }

    [DllImport("libc")]
    static extern int clock_gettime(int clock, out TimeSpec time);

    [StructLayout(LayoutKind.Sequential)]
    readonly struct TimeSpec
    {
        public readonly nint Seconds, Nanoseconds;
    }
}
