namespace Tumbletray.Services;

/// <summary>The time that the services go by: this machine's, moved by what a tester added to the game's clock.</summary>
public sealed class ServiceClock
{
    /// <summary>Some time in the year 9892. Times from outside are cut there.</summary>
    public const long Latest = 250_000_000_000;

    public TimeSpan Offset { get; set; }

    /// <summary>What this machine's clock says. Tests whose outcome hangs on the second let it stand still.</summary>
    internal Func<DateTimeOffset> Machine { get; init; } = static () => DateTimeOffset.UtcNow;

    public DateTimeOffset Now => Machine() + Offset;

    /// <summary>Unix time.</summary>
    public long Seconds => Now.ToUnixTimeSeconds();

    /// <summary>Unix time.</summary>
    public long Milliseconds => Now.ToUnixTimeMilliseconds();

    /// <summary>The first second of the month that is so many months away from this one.</summary>
    public long MonthStart(int months = 0)
    {
        var today = Now.UtcDateTime;
        return new DateTimeOffset(today.Year, today.Month, 1, 0, 0, 0, TimeSpan.Zero).AddMonths(months).ToUnixTimeSeconds();
    }
}
