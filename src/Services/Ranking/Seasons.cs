using System.Globalization;

namespace Tumbletray.Services;

/// <summary>From when to when a board counts, in Unix seconds.</summary>
readonly record struct Season(long Start, long End);

/// <summary>
/// When boards begin anew. Those of players and teams do it with each month (UTC). Those of events do it with the event, but
/// scores come without saying for which run, so it is read from the game's schedule.
/// </summary>
static class Seasons
{
    /// <summary>An event that runs for some time, rests and comes again; all in seconds.</summary>
    sealed record Rhythm(string Board, long First, long Length, long Every);

    /// <summary>What is read of an entry of the schedule.</summary>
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

    /// <summary>Such as "7d" or "12h".</summary>
    static long Seconds(string length) =>
        long.Parse(length[..^1], CultureInfo.InvariantCulture) * length[^1] switch { 'd' => 86400, 'h' => 3600, 'm' => 60, _ => 1 };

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
