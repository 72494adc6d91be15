namespace Tumbletray.Services;

/// <summary>The time that the services use: this machine's time, plus whatever a tester has added to the game's clock.</summary>
public sealed class ServiceClock
{
    /// <summary>The number of seconds in a day.</summary>
    public const int Day = 86400;

    /// <summary>The latest time that is accepted from outside, in Unix seconds. A <see cref="DateTimeOffset"/> can't be much later.</summary>
    public const long MaxSeconds = 250_000_000_000;

    /// <summary>What is added to this machine's time.</summary>
    public TimeSpan Offset { get; set; }

    /// <summary>The time of this machine. Tests can stop it if their result depends on the second.</summary>
    internal Func<DateTimeOffset> SystemTime { get; init; } = static () => DateTimeOffset.UtcNow;

    public DateTimeOffset Now => SystemTime() + Offset;

    /// <summary>Unix time.</summary>
    public long Seconds => Now.ToUnixTimeSeconds();

    /// <summary>Unix time.</summary>
    public long Milliseconds => Now.ToUnixTimeMilliseconds();

    /// <summary>Returns the first second of a month, in Unix time.</summary>
    /// <param name="monthsFromNow">0 for the current month, 1 for the next, -1 for the previous one.</param>
    public long MonthStart(int monthsFromNow = 0)
    {
        var today = Now.UtcDateTime;
        return new DateTimeOffset(today.Year, today.Month, 1, 0, 0, 0, TimeSpan.Zero).AddMonths(monthsFromNow).ToUnixTimeSeconds();
    }
}
