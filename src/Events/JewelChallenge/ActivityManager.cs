namespace Tumbletray.Game;

/// <summary>A time of each week. Monday is 1 and Sunday 7; hour 24 is the end of a day.</summary>
public class ActivityServiceData
{
    public int index { get; set; }
    public int startDay { get; set; }
    public int startHour { get; set; }
    public int startMin { get; set; }
    public int endDay { get; set; }
    public int endHour { get; set; }
    public int endMin { get; set; }
}

/// <summary>Begins the jewel challenge at its times of the week, which only testers give it.</summary>
public sealed class ActivityManager : Singleton<ActivityManager>
{
    IReadOnlyList<ActivityServiceData> activityServiceDatas = [];

    /// <summary>When this week's time begins and ends, in seconds since 1970.</summary>
    public static long GetActivityStartTime(ActivityServiceData time) => MomentOf(time.startDay, time.startHour, time.startMin);
    public static long GetCurrentTime(ActivityServiceData time) => MomentOf(time.endDay, time.endHour, time.endMin);

    static int Today => Utility.GetDayWeekToInt(GameTime.Now.DayOfWeek);

    static long MomentOf(int day, int hour, int minute) => Utility.ConvertDateTimeInt(GameTime.Now.Date.AddDays(day - Today).AddHours(hour).AddMinutes(minute));

    /// <summary>One that runs over the weekend is open on its first and its last day only.</summary>
    public static bool IsActivityOpen(ActivityServiceData time)
    {
        int today = Today;
        bool hasBegun = GetActivityStartTime(time) < GameTime.Seconds, isOver = GetCurrentTime(time) <= GameTime.Seconds;
        return time.startDay == time.endDay ? today == time.endDay && hasBegun && !isOver
            : today == time.startDay ? hasBegun
            : today == time.endDay ? !isOver
            : time.startDay < today && today < time.endDay;
    }

    public void SetJewelChanllgerActivityData(IReadOnlyList<ActivityServiceData> times)
    {
        activityServiceDatas = times;
        LoadJewelChallengerData();
    }

    /// <summary>A round that still runs goes on.</summary>
    public void LoadJewelChallengerData()
    {
        var challenge = JewelChallengeModel.Instance;
        if (!challenge.IsFirestOpen() || activityServiceDatas.FirstOrDefault(IsActivityOpen) is not { } time) return;
        challenge.RecoverData();
        challenge.SetJewelEndTime(GetCurrentTime(time));
    }
}
