using System.Globalization;

namespace Tumbletray.Services;

/// <summary>The time during which scores count for a leaderboard, in Unix seconds.</summary>
readonly record struct Season(long Start, long End);

/// <summary>
/// Computes when leaderboards restart: those of players and teams each month (UTC), those of events with each run of the event. Scores arrive
/// without their run, so the runs are read from the game's schedule.
/// </summary>
static class Seasons
{
    /// <summary>When an event first starts, how long it runs and how often it starts, in seconds.</summary>
    sealed record Recurrence(string BoardPrefix, long FirstStart, long Length, long Interval);

    /// <summary>The columns of the game's schedule that are needed here.</summary>
    sealed record ScheduleRow(string? Node, string? From, string? Lasts, string? Every);

    /// <summary>Stands for all leaderboards that restart each month.</summary>
    public const string MonthlyBoard = "";

    /// <summary>The events with leaderboards of their own, by the beginning of their leaderboards' ids.</summary>
    static readonly Recurrence[] events = Read(("fishing.", "ps_fishingEvent"), ("abyssal.", "ps_4chests"));

    static Recurrence[] Read(params (string BoardPrefix, string Node)[] entries)
    {
        var schedule = GameTables.Read<ScheduleRow>("ScheduleConfig");
        return Array.ConvertAll(entries, entry =>
        {
            var row = Array.Find(schedule, row => row.Node == entry.Node)!;
            long first = DateTimeOffset.Parse(row.From!, CultureInfo.InvariantCulture, DateTimeStyles.AssumeUniversal).ToUnixTimeSeconds();
            return new Recurrence(entry.BoardPrefix, first, Seconds(row.Lasts!), Seconds(row.Every!));
        });
    }

    /// <summary>Converts a duration such as "7d" or "12h".</summary>
    static long Seconds(string length) =>
        long.Parse(length[..^1], CultureInfo.InvariantCulture) * length[^1] switch { 'd' => ServiceClock.Day, 'h' => 3600, 'm' => 60, _ => 1 };

    /// <summary>
    /// Returns the current season. Between two runs of an event, the next season has already begun, at the end of the previous run: testers can
    /// start an event early, and their scores have to count. Once the run starts, only scores that are sent from then on count.
    /// </summary>
    public static Season Current(string board, ServiceClock clock)
    {
        if (RecurrenceOf(board) is not { } recurrence) return new(clock.MonthStart(), clock.MonthStart(monthsFromNow: 1));
        long firstEnd = recurrence.FirstStart + recurrence.Length;
        long endedRuns = clock.Seconds < firstEnd ? 0 : 1 + (clock.Seconds - firstEnd) / recurrence.Interval;
        long start = recurrence.FirstStart + endedRuns * recurrence.Interval, end = start + recurrence.Length;
        long previousEnd = end - recurrence.Interval;
        return new(clock.Seconds < start ? previousEnd : start, end);
    }

    /// <summary>
    /// Returns the leaderboard's season that ended at this time, in Unix seconds. That of an event began with the run, not before it.
    /// </summary>
    public static Season EndedAt(string board, long end) => RecurrenceOf(board) is { } recurrence
        ? new(end - recurrence.Length, end)
        : new(DateTimeOffset.FromUnixTimeSeconds(end).AddMonths(-1).ToUnixTimeSeconds(), end);

    /// <summary>Returns up to twelve finished seasons, latest first.</summary>
    /// <param name="since">Seasons that began earlier are left out. Unix seconds.</param>
    public static IEnumerable<Season> Finished(string board, ServiceClock clock, long since)
    {
        var recurrence = RecurrenceOf(board);
        var current = Current(board, clock);
        for (int seasonsAgo = 1; seasonsAgo <= 12; seasonsAgo++)
        {
            long end = recurrence is null ? clock.MonthStart(monthsFromNow: 1 - seasonsAgo) : current.End - (long)seasonsAgo * recurrence.Interval;
            var season = EndedAt(board, end);
            if (season.Start >= since) yield return season;
        }
    }

    static Recurrence? RecurrenceOf(string board) => Array.Find(events, recurrence => board.StartsWith(recurrence.BoardPrefix, StringComparison.Ordinal));
}
