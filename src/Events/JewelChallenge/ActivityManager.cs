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

/// <summary>The weekly schedule of the jewel challenge. Only a tester command sets it.</summary>
public sealed class ActivityManager : Singleton<ActivityManager>
{
    IReadOnlyList<ActivityServiceData> activityServiceDatas = [];

    /// <summary>Returns the start of a time span in the current week, in seconds since 1970.</summary>
    public static long GetActivityStartTime(ActivityServiceData time) => SecondsAt(time.startDay, time.startHour, time.startMin);

    /// <summary>Returns the end of a time span in the current week, in seconds since 1970.</summary>
    public static long GetCurrentTime(ActivityServiceData time) => SecondsAt(time.endDay, time.endHour, time.endMin);

    /// <summary>Today's number, from 1 for Monday to 7 for Sunday.</summary>
    static int WeekdayNumber => Utility.GetDayWeekToInt(GameTime.Now.DayOfWeek);

    static long SecondsAt(int day, int hour, int minute)
    {
        var date = GameTime.Now.Date.AddDays(day - WeekdayNumber);
        return Utility.ConvertDateTimeInt(date.AddHours(hour).AddMinutes(minute));
    }

    /// <summary>
    /// Returns whether a time span includes the present moment. A span that continues into the next week is only open on its first and last
    /// day.
    /// </summary>
    public static bool IsActivityOpen(ActivityServiceData time)
    {
        int today = WeekdayNumber;
        bool hasBegun = GetActivityStartTime(time) < GameTime.Seconds;
        bool isOver = GetCurrentTime(time) <= GameTime.Seconds;
        if (time.startDay == time.endDay) return today == time.endDay && hasBegun && !isOver;
        if (today == time.startDay) return hasBegun;
        if (today == time.endDay) return !isOver;
        return time.startDay < today && today < time.endDay;
    }

    /// <summary>Sets the time spans in which the jewel challenge runs.</summary>
    public void SetJewelChanllgerActivityData(IReadOnlyList<ActivityServiceData> times)
    {
        activityServiceDatas = times;
        LoadJewelChallengerData();
    }

    /// <summary>Starts a new round if one of the weekly times applies now. A running round continues.</summary>
    public void LoadJewelChallengerData()
    {
        var challenge = JewelChallengeModel.Instance;
        bool isRunning = !challenge.IsFirestOpen();
        if (isRunning || activityServiceDatas.FirstOrDefault(IsActivityOpen) is not { } time) return;
        // Clears the progress of the last round.
        challenge.RecoverData();
        challenge.SetJewelEndTime(end: GetCurrentTime(time));
    }
}
