namespace Tumbletray.Game;

/// <summary>A time span that returns each week. Monday is day 1 and Sunday day 7; hour 24 is the end of a day.</summary>
public class ActivityServiceData
{
    /// <summary>Not used, but part of the format.</summary>
    public int index { get; set; }
    public int startDay { get; set; }
    public int startHour { get; set; }
    public int startMin { get; set; }
    public int endDay { get; set; }
    public int endHour { get; set; }
    public int endMin { get; set; }
}

/// <summary>The weekly schedule of the gem challenge. Only a tester command sets it.</summary>
public sealed class ActivityManager : Singleton<ActivityManager>
{
    IReadOnlyList<ActivityServiceData> schedule = [];

    /// <summary>Returns the start of a time span in the current week, in seconds since 1970.</summary>
    public static long GetActivityStartTime(ActivityServiceData span) => SecondsAt(span.startDay, span.startHour, span.startMin);

    /// <summary>Returns the end of a time span in the current week, in seconds since 1970.</summary>
    public static long GetCurrentTime(ActivityServiceData span) => SecondsAt(span.endDay, span.endHour, span.endMin);

    /// <summary>Today's number, from 1 for Monday to 7 for Sunday.</summary>
    static int WeekdayNumber => Utility.GetDayWeekToInt(GameTime.Now.DayOfWeek);

    static long SecondsAt(int day, int hour, int minute)
    {
        var date = GameTime.Now.Date.AddDays(day - WeekdayNumber);
        return Utility.ToSeconds(date.AddHours(hour).AddMinutes(minute));
    }

    /// <summary>
    /// Returns whether a time span includes the present moment. A span that continues into the next week is only open on its first and last
    /// day.
    /// </summary>
    public static bool IsActivityOpen(ActivityServiceData span)
    {
        int today = WeekdayNumber;
        bool hasBegun = GetActivityStartTime(span) < GameTime.Seconds;
        bool isOver = GetCurrentTime(span) <= GameTime.Seconds;
        if (span.startDay == span.endDay) return today == span.endDay && hasBegun && !isOver;
        if (today == span.startDay) return hasBegun;
        if (today == span.endDay) return !isOver;
        return span.startDay < today && today < span.endDay;
    }

    /// <summary>Sets the time spans in which the gem challenge runs.</summary>
    public void SetJewelChanllgerActivityData(IReadOnlyList<ActivityServiceData> spans)
    {
        schedule = spans;
        LoadJewelChallengerData();
    }

    /// <summary>Starts a new round if one of the time spans applies now. A running round continues.</summary>
    public void LoadJewelChallengerData()
    {
        var challenge = JewelChallengeModel.Instance;
        bool isRunning = !challenge.IsFirestOpen();
        if (isRunning || schedule.FirstOrDefault(IsActivityOpen) is not { } span) return;
        // Clears the progress of the last round.
        challenge.RecoverData();
        challenge.SetJewelEndTime(end: GetCurrentTime(span));
    }
}
