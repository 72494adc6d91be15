using System.Globalization;

namespace Tumbletray.Game;

/// <summary>
/// One line of the schedule: an event, offer or video, when it is there and what it brings. Without <see cref="From"/> it always
/// is; otherwise it begins at that time, again and again after <see cref="Every"/>, for as long as it <see cref="Lasts"/>. What
/// lasts "0d" never comes.
/// </summary>
public sealed class ScheduleConfigDB
{
    /// <summary>What entries that remove advertisements write as <see cref="Keeps"/>.</summary>
    internal const string NoAds = "noAds";

    /// <summary>The same for those that ask for a rating.</summary>
    internal const string Rated = "rated";

    /// <summary>The player has been told that prices are play money.</summary>
    internal const string PlayMoney = "playMoney";

    /// <summary>When what always is there ends.</summary>
    static readonly long never = DateTimeOffset.MaxValue.ToUnixTimeSeconds();

    public string Id { get; set; } = "";

    /// <summary>The name of a <see cref="KXCOPSNode"/>; entries without one are only reached through those that name them.</summary>
    public string Node { get; set; } = "";

    /// <summary>The first beginning, such as "2026-01-05 08:00", the same moment all over the world unless it is <see cref="Local"/>.</summary>
    public string? From { get; set; }

    /// <summary>It goes by the clock on the player's wall. So daily gifts come with the player's day; what others take part in can't.</summary>
    public bool Local { get; set; }

    /// <summary>Such as "7d", "12h" or "30m".</summary>
    public string? Every { get; set; }

    public string? Lasts { get; set; }

    /// <summary>The player's lowest level.</summary>
    public int Level { get; set; }

    /// <summary>What using it does: see <see cref="KXCOPSStyle"/>.</summary>
    public string ACTION { get; set; } = "";

    /// <summary>In dollars, such as "4.99".</summary>
    public string PRICE { get; set; } = "";

    /// <summary>How often it can be used each time; 0 is as often as one likes. Of parts of an offer that one counts.</summary>
    public int TIMES_ACTION { get; set; }

    /// <summary>For offers that begin to run when the player has seen them.</summary>
    public string? Countdown { get; set; }

    /// <summary>Once bought it is the player's for good and never offered again, in any entry with the same word here.</summary>
    public string Keeps { get; set; } = "";

    /// <summary>Its place among the pop-ups of the hall, and how often it pops up there each time; 0 never does.</summary>
    public int Pop { get; set; }

    public int PopTimes { get; set; } = 1;

    public Dictionary<string, string> Infos { get; set; } = [];

    public Dictionary<string, string> Items { get; set; } = [];

    /// <summary>Ids of the entries that make up this one; they come and go with it.</summary>
    public List<string> Children { get; set; } = [];

    /// <summary>When it is there, around or before a moment; all in seconds since 1970. An entry that always is answers the whole of time.</summary>
    public (long Start, long End) WindowAt(long now)
    {
        if (From is null) return (0, never);
        if (times is null) Read();
        var (first, every, lasts) = times!.Value;
        now = ClockAt(now);
        long start = every == 0 || now < first ? first : first + (now - first) / every * every;
        return (MomentOf(start), MomentOf(start + lasts));
    }

    /// <summary>What the clock that it goes by shows at a moment, as if that were UTC: the same for a date wherever the player travels.</summary>
    internal long ClockAt(long moment) =>
        Local ? moment + (long)GameTime.Zone.GetUtcOffset(DateTime.UnixEpoch.AddSeconds(moment)).TotalSeconds : moment;

    long MomentOf(long time) => Local ? Utility.ConvertDateTimeInt(DateTime.UnixEpoch.AddSeconds(time)) : time;

    /// <summary>When it comes after a moment; null when it doesn't.</summary>
    internal long? NextStart(long now)
    {
        var (start, end) = WindowAt(now);
        if (From is null || start == end) return null;
        if (start > now) return start;
        // A day may have an hour more or less.
        return times!.Value.Every is > 0 and var every ? WindowAt(start + every + every / 4).Start : null;
    }

    public long CountdownSeconds => Seconds(Countdown);

    (long First, long Every, long Lasts)? times;

    void Read()
    {
        long first = new DateTimeOffset(DateTime.Parse(From!, CultureInfo.InvariantCulture), TimeSpan.Zero).ToUnixTimeSeconds();
        times = (first, Seconds(Every), Seconds(Lasts));
    }

    static long Seconds(string? length)
    {
        if (length is null) return 0;
        return long.Parse(length[..^1], CultureInfo.InvariantCulture) * length[^1] switch
        {
            'd' => 86400, 'h' => 3600, 'm' => 60, 's' => 1,
            _ => throw new FormatException($"\"{length}\" is no length of time; write 7d, 12h, 30m or 20s."),
        };
    }
}

/// <summary>What using an entry does.</summary>
public enum KXCOPSStyle { inApp, inAppUnConsume, video, interstitial, banner, free }
