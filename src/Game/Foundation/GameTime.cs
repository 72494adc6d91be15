namespace Tumbletray.Game;

/// <summary>The date and time that features go by; they read no other clock.</summary>
public static class GameTime
{
    /// <summary>In the player's time zone.</summary>
    public static DateTime Now => UtcNow + Zone.GetUtcOffset(UtcNow);

    public static DateTime UtcNow => Host.Current.Clock.Wall.UtcDateTime;

    /// <summary>Seconds since 1970, the same everywhere and even when clocks are put forward or back for the summer. Records keep this.</summary>
    public static long Seconds => Host.Current.Clock.Wall.ToUnixTimeSeconds();

    public static TimeZoneInfo Zone => Host.Current.Clock.Zone;
}
