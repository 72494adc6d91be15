using System.Globalization;

namespace Tumbletray.Game;

/// <summary>
/// Dates and countdowns. Times are saved as whole seconds since 1970. Days begin at midnight in the player's time zone, weeks on Monday.
/// When clocks change, a day has 23 or 25 hours, so add days to a date and not to its seconds. Countdowns are short, such as "1d 4h" or
/// "02:05".
/// </summary>
public static partial class Utility
{
    const long Hour = TimeSpan.SecondsPerHour, Day = TimeSpan.SecondsPerDay;

    /// <summary>
    /// Converts a local date and time to seconds since 1970. If clocks are put back and a time occurs twice, the first one counts, because
    /// in some places a day begins with such an hour.
    /// </summary>
    public static long ToSeconds(DateTime time)
    {
        var zone = GameTime.Zone;
        // The zone would convert a time that is marked as UTC or as this machine's.
        var local = DateTime.SpecifyKind(time, DateTimeKind.Unspecified);
        var offset = zone.IsAmbiguousTime(local) ? zone.GetAmbiguousTimeOffsets(local).Max() : zone.GetUtcOffset(local);
        return (long)(time - DateTime.UnixEpoch - offset).TotalSeconds;
    }

    /// <summary>Converts milliseconds since 1970 to the local date and time.</summary>
    public static DateTime ConvertIntDateTime(double milliseconds)
    {
        var time = DateTime.UnixEpoch.AddMilliseconds(milliseconds);
        return time + GameTime.Zone.GetUtcOffset(time);
    }

    /// <summary>Reads a date and time in American notation. An empty text means now.</summary>
    public static DateTime ConvertStringDateTime(string? text) =>
        string.IsNullOrEmpty(text) ? GameTime.Now : DateTime.Parse(text, CultureInfo.GetCultureInfo("en-US"));

    // Days

    /// <summary>Returns the midnight with which a day begins.</summary>
    public static DateTime ConverDataZeroDian(DateTime time) => DateTime.SpecifyKind(time.Date, DateTimeKind.Unspecified);

    /// <summary>Returns the time until a later day begins; 1 is tomorrow.</summary>
    public static TimeSpan GetNextDayzeroTime(int days) =>
        TimeSpan.FromSeconds(ToSeconds(GameTime.Now.Date.AddDays(days)) - GameTime.Seconds);

    public static long SecondsUntilMidnight() => (long)GetNextDayzeroTime(1).TotalSeconds;

    public static DateTime GetLastDayOfMonth(int year, int month) => new(year, month, DateTime.DaysInMonth(year, month));

    // Weeks

    public static DateTime GetStartOfWeek(DateTime date) => date.Date.AddDays(-(((int)date.DayOfWeek + 6) % 7));

    /// <summary>Returns the midnight with which the next week begins.</summary>
    public static DateTime GetEndOfWeek(DateTime startOfWeek) => startOfWeek.AddDays(7);

    /// <summary>Returns the last day of the previous week, for weeks that begin on any given day.</summary>
    /// <param name="includeEndOfDay">Whether to return the last second of that day instead of its first.</param>
    public static DateTime GetLastWeekEndDate(DayOfWeek firstDayOfWeek, bool includeEndOfDay)
    {
        var today = GameTime.Now.Date;
        var end = today.AddDays(-((today.DayOfWeek - firstDayOfWeek + 7) % 7) - 1);
        return includeEndOfDay ? end.AddSeconds(Day - 1) : end;
    }

    /// <summary>Monday is 1 and Sunday 7.</summary>
    public static int GetDayWeekToInt(DayOfWeek day) => ((int)day + 6) % 7 + 1;

    /// <summary>
    /// Whether a day's key (see <see cref="GetBeforeDay"/>) belongs to the player's week. Only the dates are compared, without converting
    /// between UTC and local time.
    /// </summary>
    public static bool IsTimestampInCurrentWeek(long timestamp)
    {
        var time = DateTime.UnixEpoch.AddSeconds(timestamp);
        var start = GetStartOfWeek(GameTime.Now);
        // Next Monday counts as well: on a Sunday evening in America, it is already Monday in UTC.
        return time >= start && time <= GetEndOfWeek(start);
    }

    // The keys of days in the public profile. They are days in UTC, so they are the same for all players

    /// <summary>Returns the key of a day, counted back from today.</summary>
    public static long GetBeforeDay(int daysAgo) => (long)(GameTime.UtcNow.Date.AddDays(-daysAgo) - DateTime.UnixEpoch).TotalSeconds;

    /// <summary>Returns the same key as text.</summary>
    public static string DayKey(int daysAgo) => GetBeforeDay(daysAgo).ToString(CultureInfo.InvariantCulture);

    // Countdowns

    /// <summary>"01:05", "26:01:05"</summary>
    public static string TimeStr(long s) => s < Hour ? MinutesAndSeconds(s) : $"{s / Hour:D2}:{s / 60 % 60:D2}:{s % 60:D2}";

    /// <summary>"2m"</summary>
    public static string TimeBoxStr(long s) => Minutes(s / 60);

    /// <summary>"1h", "10:05"</summary>
    public static string TimeTopBarPowerStr(long s) => s >= Hour ? TimeStrHour(s) : MinutesAndSeconds(s);

    /// <summary>"1h", "10m"</summary>
    public static string TimePowerStr(long s) => s >= Hour ? TimeStrHour(s) : TimeBoxStr(s);

    /// <summary>"2h"</summary>
    public static string TimeStrHour(long s) => Hours(s / Hour);

    /// <summary>"1.5min"</summary>
    public static string TimeStrMin(long s) => FormatUnit("ID30104", "{0}min", ExactMinutes(s));

    /// <summary>"1.5m"</summary>
    public static string TimeStrMin_m(long s) => Minutes(ExactMinutes(s));

    /// <summary>"1d 4h", "5h 30m", "02:05"</summary>
    public static string TimeDayHourStr(long s) => s < Hour ? MinutesAndSeconds(s) : DaysAndHours(s);

    /// <summary>A short form for narrow places: "1d 4h", "25d", "5h 30m", "11h", "02:05"</summary>
    public static string TimeBriefStr(long s) => s switch
    {
        >= 10 * Day => Days(s / Day),
        >= 10 * Hour and < Day => TimeStrHour(s),
        _ => TimeDayHourStr(s),
    };

    /// <summary>"1d 4h", "5h 30m", "2:05"</summary>
    public static string TimeDayHourStr1(long s) => s < Hour ? $"{s / 60}:{s % 60:D2}" : DaysAndHours(s);

    /// <summary>How long ago a message was written: "1d 4h ago", "2h ago", "02:05"</summary>
    public static string TimeTeamDayHourStr(long s) =>
        s < Hour ? MinutesAndSeconds(s) : FormatUnit("ID30105", "{0} ago", DaysAndHours(s, withZero: false));

    /// <summary>Returns 10 for every minute that has begun. Not used at present.</summary>
    public static int Mei10TimesPerMinute(long s) => (int)Math.Ceiling(s / 60.0) * 10;

    static string MinutesAndSeconds(long s) => $"{s / 60:D2}:{s % 60:D2}";

    /// <summary>"1d 4h", "5h 30m"</summary>
    /// <param name="withZero">Whether "1d 0h" is written instead of "1d".</param>
    static string DaysAndHours(long s, bool withZero = true)
    {
        if (s >= Day)
        {
            long hours = s % Day / Hour;
            return hours > 0 || withZero ? $"{Days(s / Day)} {Hours(hours)}" : Days(s / Day);
        }
        long minutes = s % Hour / 60;
        return minutes > 0 || withZero ? $"{Hours(s / Hour)} {Minutes(minutes)}" : Hours(s / Hour);
    }

    static string Days(long days) => FormatUnit("ID30101", "{0}d", days);

    static string Hours(long hours) => FormatUnit("ID30102", "{0}h", hours);

    static string Minutes(object minutes) => FormatUnit("ID30103", "{0}m", minutes);

    static string ExactMinutes(long s) => (s / 60f).ToString("G7", CultureInfo.InvariantCulture);

    /// <summary>Formats a value in the player's language, or in English while the texts are still loading.</summary>
    static string FormatUnit(string textId, string english, object value) =>
        string.Format(CultureInfo.InvariantCulture, I18N.GetText(textId, english), value);

    [Obsolete("Use ToSeconds")] public static long ConvertDateTimeInt(DateTime time) => ToSeconds(time);
    [Obsolete("Use DayKey")] public static string GetBeforeDayStr(int daysAgo) => DayKey(daysAgo);
    [Obsolete("Use SecondsUntilMidnight")] public static long To12DianTime() => SecondsUntilMidnight();
}
