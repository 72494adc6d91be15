using System.Globalization;

namespace Tumbletray.Game;

/// <summary>
/// One entry of the schedule: an event, offer or video, when it is available and what it brings. Without <see cref="From"/> it is always
/// available. Otherwise it starts at that time, lasts as long as <see cref="Lasts"/> says and starts again after <see cref="Every"/>. An
/// entry that lasts "0d" never comes.
/// </summary>
public sealed class ScheduleConfigDB
{
    /// <summary>The word in <see cref="Keeps"/> of entries that remove advertisements.</summary>
    internal const string NoAds = "noAds";

    /// <summary>The word in <see cref="Keeps"/> of entries that ask for a rating.</summary>
    internal const string Rated = "rated";

    /// <summary>The word that is saved when the player has been told that prices are in play money.</summary>
    internal const string PlayMoney = "playMoney";

    /// <summary>The end of entries that are always available.</summary>
    static readonly long noEnd = DateTimeOffset.MaxValue.ToUnixTimeSeconds();

    public string Id { get; set; } = "";

    /// <summary>
    /// Usually the name of a <see cref="ScheduleNode"/>. Entries without a node are parts of others or only pop up in the hall.
    /// </summary>
    public string Node { get; set; } = "";

    /// <summary>The first start, such as "2026-01-05 08:00". This is UTC, unless the entry is <see cref="Local"/>.</summary>
    public string? From { get; set; }

    /// <summary>
    /// Whether the times are local. Daily gifts then start with the player's own day. Events in which players meet others need the same
    /// time for everybody.
    /// </summary>
    public bool Local { get; set; }

    /// <summary>The time from one start to the next, such as "7d", "12h" or "30m".</summary>
    public string? Every { get; set; }

    public string? Lasts { get; set; }

    /// <summary>The lowest player level at which the entry is available.</summary>
    public int Level { get; set; }

    /// <summary>What happens when the player uses the entry: the name of a <see cref="KXCOPSStyle"/>.</summary>
    public string ACTION { get; set; } = "";

    /// <summary>The price in dollars, such as "4.99".</summary>
    public string PRICE { get; set; } = "";

    /// <summary>
    /// How often the entry can be used during an occurrence; 0 means as often as the player likes. Each use of a part also counts for the
    /// whole offer.
    /// </summary>
    public int TIMES_ACTION { get; set; }

    /// <summary>The length of the countdown, for offers whose code starts one. The piggy bank's countdown starts when it is full.</summary>
    public string? Countdown { get; set; }

    /// <summary>
    /// A word for a permanent purchase. Once the player has bought such an entry, no entry with the same word is offered again.
    /// </summary>
    public string Keeps { get; set; } = "";

    /// <summary>The entry's place among the pop-ups of the hall, or 0 if it never pops up. It does so once during each occurrence.</summary>
    public int Pop { get; set; }

    /// <summary>Further values for the feature, such as "percent_off", and under "UI" the view that pops up in the hall.</summary>
    public Dictionary<string, string> Infos { get; set; } = [];

    /// <summary>The contents: amounts by the names of items.</summary>
    public Dictionary<string, string> Items { get; set; } = [];

    /// <summary>The ids of the entries that are parts of this one. They are available at the same time.</summary>
    public List<string> Children { get; set; } = [];

    /// <summary>
    /// Returns the start and end of the latest occurrence at a moment, or of the first one if none has started yet. All times are in
    /// seconds since 1970. An entry that is always available has no limits.
    /// </summary>
    public (long Start, long End) WindowAt(long now)
    {
        if (From is null) return (0, noEnd);
        var (first, every, lasts) = Times;
        long entryTime = ToEntryTime(now);
        long start = every == 0 || entryTime < first ? first : first + (entryTime - first) / every * every;
        return (FromEntryTime(start), FromEntryTime(start + lasts));
    }

    /// <summary>
    /// Converts a moment to the time that the entry uses, which is local or UTC. A date then stays the same when the player travels.
    /// </summary>
    internal long ToEntryTime(long moment) =>
        Local ? moment + (long)GameTime.Zone.GetUtcOffset(DateTime.UnixEpoch.AddSeconds(moment)).TotalSeconds : moment;

    /// <summary>Converts a time that the entry uses back to seconds since 1970.</summary>
    long FromEntryTime(long time) => Local ? Utility.ToSeconds(DateTime.UnixEpoch.AddSeconds(time)) : time;

    /// <summary>Returns the next start after a moment, or null if there is none.</summary>
    internal long? NextStart(long now)
    {
        var (start, end) = WindowAt(now);
        if (From is null || start == end) return null;
        if (start > now) return start;
        // Looks a little beyond the next start, because a day may be an hour longer or shorter than usual.
        return Times.Every is > 0 and var every ? WindowAt(start + every + every / 4).Start : null;
    }

    public long CountdownSeconds => ParseSeconds(Countdown);

    (long First, long Every, long Lasts)? times;

    /// <summary>The columns <see cref="From"/>, <see cref="Every"/> and <see cref="Lasts"/> in seconds.</summary>
    (long First, long Every, long Lasts) Times => times ??= ParseTimes();

    (long First, long Every, long Lasts) ParseTimes()
    {
        long first = new DateTimeOffset(DateTime.Parse(From!, CultureInfo.InvariantCulture), TimeSpan.Zero).ToUnixTimeSeconds();
        return (first, ParseSeconds(Every), ParseSeconds(Lasts));
    }

    static long ParseSeconds(string? length)
    {
        if (length is null) return 0;
        return long.Parse(length[..^1], CultureInfo.InvariantCulture) * length[^1] switch
        {
            'd' => TimeSpan.SecondsPerDay, 'h' => TimeSpan.SecondsPerHour, 'm' => TimeSpan.SecondsPerMinute, 's' => 1,
            _ => throw new FormatException($"\"{length}\" is no length of time; write 7d, 12h, 30m or 20s."),
        };
    }
}

/// <summary>
/// What happens when the player uses a schedule entry. "inApp" is a purchase for money, and "inAppUnConsume" one that lasts for good.
/// </summary>
public enum KXCOPSStyle { inApp, inAppUnConsume, video, interstitial, banner, free }
