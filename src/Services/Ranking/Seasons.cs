using System.Globalization;

namespace Tumbletray.Services;

/// <summary>The time during which scores count for a board, in Unix seconds.</summary>
readonly record struct Season(long Start, long End);

/// <summary>
/// Computes when boards restart. Boards of players and teams restart each month (UTC), boards of events with each run of the event. Scores
/// arrive without their run, so the runs are read from the game's schedule.
/// </summary>
static class Seasons
{
    /// <summary>When an event first starts, how long it runs and how often it starts, in seconds.</summary>
    sealed record Rhythm(string Board, long First, long Length, long Every);

    /// <summary>The columns of the game's schedule that are needed here.</summary>
    sealed record Entry(string? Node, string? From, string? Lasts, string? Every);

    static readonly Rhythm[] events = Read(("fishing.", "ps_fishingEvent"), ("abyssal.", "ps_4chests"));

    static Rhythm[] Read(params (string Board, string Node)[] boards)
    {
        var schedule = Tables.Read<Entry>("ScheduleConfig");
        return Array.ConvertAll(boards, one =>
        {
            var entry = Array.Find(schedule, entry => entry.Node == one.Node)!;
            long first = DateTimeOffset.Parse(entry.From!, CultureInfo.InvariantCulture, DateTimeStyles.AssumeUniversal).ToUnixTimeSeconds();
            return new Rhythm(one.Board, first, Seconds(entry.Lasts!), Seconds(entry.Every!));
        });
    }

    /// <summary>Converts a duration such as "7d" or "12h".</summary>
    static long Seconds(string length) =>
        long.Parse(length[..^1], CultureInfo.InvariantCulture) * length[^1] switch { 'd' => 86400, 'h' => 3600, 'm' => 60, _ => 1 };

    /// <summary>
    /// Returns the current season. Between two runs of an event this is the next one, because testers may have started it already.
    /// </summary>
    public static Season Now(string board, ServiceClock clock)
    {
        if (RhythmOf(board) is not { } rhythm) return new(clock.MonthStart(), clock.MonthStart(1));
        long run = Math.Max(0, (clock.Seconds - rhythm.First + rhythm.Every - rhythm.Length) / rhythm.Every);
        long start = rhythm.First + run * rhythm.Every;
        return new(clock.Seconds < start ? start + rhythm.Length - rhythm.Every : start, start + rhythm.Length);
    }

    /// <summary>Returns the board's season that ended at this time, in Unix seconds.</summary>
    public static Season EndedAt(string board, long end) => RhythmOf(board) is { } rhythm
        ? new(end - rhythm.Length, end)
        : new(DateTimeOffset.FromUnixTimeSeconds(end).AddMonths(-1).ToUnixTimeSeconds(), end);

    /// <summary>Returns up to twelve finished seasons, latest first.</summary>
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
