namespace Tumbletray.Game;

/// <summary>
/// The date and time for all features, which must not read any other clock. It never runs backwards, see <see cref="Calendar"/>.
/// </summary>
public static class GameTime
{
    /// <summary>The local time in the player's time zone.</summary>
    public static DateTime Now => UtcNow + Zone.GetUtcOffset(UtcNow);

    public static DateTime UtcNow => Host.Current.Calendar.Now.UtcDateTime;

    /// <summary>Seconds since 1970 in UTC, independent of time zones and daylight saving time. Saved records use this.</summary>
    public static long Seconds => Host.Current.Calendar.Now.ToUnixTimeSeconds();

    /// <summary>Whether a moment, in seconds since 1970, falls on today's date in the player's time zone.</summary>
    public static bool IsToday(long seconds) => Utility.ConvertIntDateTime(milliseconds: seconds * 1000.0).Date == Now.Date;

    public static TimeZoneInfo Zone => Host.Current.Calendar.Zone;

    /// <summary>Moves the calendar, so that tests and testers can skip hours or days.</summary>
    public static void Move(TimeSpan duration) => Host.Current.Calendar.Move(duration);
}
