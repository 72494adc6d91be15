namespace Tumbletray.Game;

/// <summary>The date and time that features go by; they read no other clock.</summary>
public static class GameTime
{
    /// <summary>In the player's time zone.</summary>
    public static DateTime Now => UtcNow + Zone.GetUtcOffset(UtcNow);

    public static DateTime UtcNow => Host.Current.Clock.Wall.UtcDateTime;

    public static TimeZoneInfo Zone => Host.Current.Clock.Zone;
}
