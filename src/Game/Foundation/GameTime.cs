namespace Tumbletray.Game;

/// <summary>The date and time that features go by; they read no other clock. It never runs back, see <see cref="Calendar"/>.</summary>
public static class GameTime
{
    /// <summary>In the player's time zone.</summary>
    public static DateTime Now => UtcNow + Zone.GetUtcOffset(UtcNow);

    public static DateTime UtcNow => Host.Current.Calendar.Now.UtcDateTime;

    /// <summary>Seconds since 1970, the same everywhere and even when clocks are put forward or back for the summer. Records keep this.</summary>
    public static long Seconds => Host.Current.Calendar.Now.ToUnixTimeSeconds();

    /// <summary>A moment, in seconds since 1970, lies on the date that is today where the player is.</summary>
    public static bool IsToday(long seconds) => Utility.ConvertIntDateTime(seconds * 1000.0).Date == Now.Date;

    public static TimeZoneInfo Zone => Host.Current.Calendar.Zone;

    /// <summary>For tests and testers: lets hours or days pass at once.</summary>
    public static void Move(TimeSpan by) => Host.Current.Calendar.Move(by);
}
