namespace Tumbletray.Game;

/// <summary>A word to a player who is away.</summary>
public class PushNote
{
    /// <summary>When it is due, in seconds since 1970.</summary>
    public long Time { get; set; }

    /// <summary>Seconds until it comes again; 0 is once.</summary>
    public long Every { get; set; }
}

/// <summary>
/// Words to players who are away: lives are full, an evening is free. Nothing on a desktop speaks for a game that is closed, so they are
/// kept by their names, and <see cref="Reminders"/> says what is due while the game is open.
/// </summary>
public sealed partial class VanteoSdkManager
{
    /// <summary>The lowest level for the evenings: who has come that far likes to be asked.</summary>
    const int EveningsFrom = 20;

    const int Week = 7 * 86400;

    static readonly TimeSpan evening = new(19, 55, 0);

    static Dictionary<string, PushNote> Pushes => PublisherModel.Instance.Data.Pushes;

    /// <summary>Takes the place of another one with that name.</summary>
    public void PushAddNotific(string node, long startSeconds, long intervalSeconds = 0)
    {
        Pushes[node] = new() { Time = GameTime.Seconds + startSeconds, Every = intervalSeconds };
        PublisherModel.Instance.SaveData();
    }

    public void PushCancelNotific(string node)
    {
        if (Pushes.Remove(node)) PublisherModel.Instance.SaveData();
    }

    /// <summary>Whether one that comes again is due. Those that were missed move on in silence.</summary>
    internal bool TakeDue()
    {
        const int late = 600;
        long now = GameTime.Seconds;
        bool isDue = false;
        foreach (var note in Pushes.Values)
        {
            if (note.Every <= 0 || note.Time > now) continue;
            isDue |= now - note.Time < late;
            note.Time += ((now - note.Time) / note.Every + 1) * note.Every;
            PublisherModel.Instance.SaveData();
        }
        return isDue;
    }

    /// <summary>One for each evening of the week, beginning with the next.</summary>
    internal void InAppAndSendPush()
    {
        if (UserModel.Instance.CurLevel < EveningsFrom) return;
        for (int day = 1; day <= 7; day++) PushWeeklyCall(day, $"push_active_week_{day}");
    }

    /// <param name="sendWeek">1 is Monday, 7 Sunday.</param>
    void PushWeeklyCall(int sendWeek, string nodeData)
    {
        var now = GameTime.Now;
        var next = now.Date.AddDays((sendWeek - (int)now.DayOfWeek + 7) % 7) + evening;
        if (next <= now) next = next.AddDays(7);
        PushAddNotific(nodeData, Utility.ConvertDateTimeInt(next) - GameTime.Seconds, Week);
    }
}
