namespace Tumbletray.Services;

/// <summary>From when to when a board counts, in Unix seconds.</summary>
readonly record struct Season(long Start, long End);

/// <summary>
/// When boards begin anew. Those of players and teams do it with each month (UTC). Those of events do it with the event, but
/// scores come without saying for which run, so its rhythm stands here as it does in the game's schedule.
/// </summary>
static class Seasons
{
    const int Day = 86400;

    /// <summary>An event that runs some days and then rests.</summary>
    sealed record Rhythm(string Board, long First, int Length, int Every);

    /// <summary>The first run of each begins on a Monday at eight.</summary>
    static readonly Rhythm[] events =
    [
        new("fishing.", 1767600000, 7 * Day, 28 * Day),
        new("abyssal.", 1768809600, 7 * Day, 28 * Day),
    ];

    /// <summary>The season that is running. In a pause it is the next one, which has begun for testers.</summary>
    public static Season Now(string board, ServiceClock clock)
    {
        if (RhythmOf(board) is not { } rhythm) return new(clock.MonthStart(), clock.MonthStart(1));
        long run = Math.Max(0, (clock.Seconds - rhythm.First + rhythm.Every - rhythm.Length) / rhythm.Every);
        long start = rhythm.First + run * rhythm.Every;
        return new(clock.Seconds < start ? start + rhythm.Length - rhythm.Every : start, start + rhythm.Length);
    }

    /// <summary>The season that ended at this time, as far as this board has such ones.</summary>
    public static Season EndedAt(string board, long end) => RhythmOf(board) is { } rhythm
        ? new(end - rhythm.Length, end)
        : new(DateTimeOffset.FromUnixTimeSeconds(end).AddMonths(-1).ToUnixTimeSeconds(), end);

    /// <summary>Those that are over, the latest first.</summary>
    public static IEnumerable<Season> Over(string board, ServiceClock clock, long since)
    {
        var rhythm = RhythmOf(board);
        var now = Now(board, clock);
        for (int back = 1; back <= 12; back++)
        {
            long end = rhythm is null ? clock.MonthStart(1 - back) : now.End - (long)back * rhythm.Every;
            if (EndedAt(board, end) is var season && season.Start >= since) yield return season;
        }
    }

    static Rhythm? RhythmOf(string board) => Array.Find(events, one => board.StartsWith(one.Board, StringComparison.Ordinal));
}
