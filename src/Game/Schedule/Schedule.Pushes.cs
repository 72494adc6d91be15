namespace Tumbletray.Game;

/// <summary>A planned notification.</summary>
public class PushNote
{
    /// <summary>When it is due, in seconds since 1970.</summary>
    public long Time { get; set; }

    /// <summary>The seconds until it is repeated. Those that come only once have 0 and aren't shown.</summary>
    public long Every { get; set; }
}

/// <summary>
/// Planned notifications for players who are away: the next life is due, or it is evening. A desktop game can't send any while it is closed,
/// so they are only saved under their names. While the game is open, <see cref="Reminders"/> shows those for the evening.
/// </summary>
public sealed partial class VanteoSdkManager // alias Schedule
{
    /// <summary>The lowest player level for notifications in the evening.</summary>
    const int EveningMinLevel = 20;

    const long SecondsPerWeek = 7 * TimeSpan.SecondsPerDay;

    static readonly TimeSpan eveningTime = new(19, 55, 0);

    static Dictionary<string, PushNote> Pushes => ScheduleModel.Instance.Data.Pushes;

    /// <summary>Plans a notification. It replaces another one with the same name.</summary>
    /// <param name="name">The notification's name.</param>
    /// <param name="startSeconds">The seconds from now until it is due.</param>
    public void PushAddNotific(string name, long startSeconds, long intervalSeconds = 0)
    {
        Pushes[name] = new() { Time = GameTime.Seconds + startSeconds, Every = intervalSeconds };
        ScheduleModel.Instance.SaveData();
    }

    public void PushCancelNotific(string name)
    {
        if (Pushes.Remove(name)) ScheduleModel.Instance.SaveData();
    }

    /// <summary>Returns whether a repeated notification is due, and moves it to its next time. One that was missed is skipped.</summary>
    internal bool TakeDueNotification()
    {
        const int maxDelaySeconds = 600;
        long now = GameTime.Seconds;
        bool hasPassed = false, isDue = false;
        foreach (var note in Pushes.Values)
        {
            if (note.Every <= 0 || note.Time > now) continue;
            hasPassed = true;
            isDue |= now - note.Time < maxDelaySeconds;
            note.Time += ((now - note.Time) / note.Every + 1) * note.Every;
            ScheduleModel.Instance.SaveData();
        }
        // If the clocks change in the meantime, it isn't evening exactly one week later.
        if (hasPassed) PlanEveningNotifications();
        return isDue;
    }

    /// <summary>Plans a notification for each evening of the week.</summary>
    internal void PlanEveningNotifications()
    {
        if (UserModel.Instance.CurLevel < EveningMinLevel) return;
        for (int day = 1; day <= 7; day++) PlanWeekly(day, $"push_active_week_{day}");
    }

    /// <param name="dayOfWeek">The day of the week: 1 is Monday, 7 Sunday.</param>
    /// <param name="name">The notification's name.</param>
    void PlanWeekly(int dayOfWeek, string name)
    {
        var now = GameTime.Now;
        var next = now.Date.AddDays((dayOfWeek - (int)now.DayOfWeek + 7) % 7) + eveningTime;
        if (next <= now) next = next.AddDays(7);
        PushAddNotific(name, Utility.ToSeconds(next) - GameTime.Seconds, SecondsPerWeek);
    }
}
