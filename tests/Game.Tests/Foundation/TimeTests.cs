/*
 * Checks calendar arithmetic, daily counters and duration texts against a fixed moment. The clock
 * returns 1:30 UTC on the day Berlin skips from two to three, so the game's local time is 3:30.
 * Expected values are worked out from that moment, and DayKey gives the keys of the days before
 * it.
 */
using Newtonsoft.Json.Linq;

namespace Tumbletray.Game.Tests;

public sealed class TimeTests : IDisposable
{
    /// <summary>A Sunday in Berlin, half an hour after its clocks went forward from two to three.</summary>
    readonly TestGame game = new(
        clock: () => new(2026, 3, 29, 1, 30, 0, TimeSpan.Zero), zone: TimeZoneInfo.FindSystemTimeZoneById("Europe/Berlin"));

    public void Dispose() => game.Dispose();

    [Fact]
    public void SavedTimesStayCorrectWhenSummerTimeBegins()
    {
        Assert.Equal(new(2026, 3, 29, 3, 30, 0), GameTime.Now);
        // The wall clock shows two hours between 1:30 and 3:30, but the hour from two to three
        // doesn't exist that night, so only 3600 seconds have passed.
        long before = Utility.ToSeconds(new(2026, 3, 29, 1, 30, 0)), now = Utility.ToSeconds(GameTime.Now);
        Assert.Equal(3600, now - before);
        // ConvertIntDateTime expects milliseconds, hence the factor of 1000.
        Assert.Equal(GameTime.Now, Utility.ConvertIntDateTime(now * 1000.0));
        // From 3:30 to the next midnight it is 20.5 hours.
        Assert.Equal(20.5, Utility.GetNextDayzeroTime(1).TotalHours);
    }

    [Fact]
    public void AWeekEndsOnSunday()
    {
        var monday = Utility.GetStartOfWeek(GameTime.Now);
        Assert.Equal(new(2026, 3, 23), monday);
        Assert.Equal(monday, Utility.GetStartOfWeek(monday));
        // Sunday counts as 7 here, not as 0 like in DayOfWeek, and therefore closes the week that
        // began on Monday the 23rd.
        Assert.Equal(7, Utility.GetDayWeekToInt(GameTime.Now.DayOfWeek));
        Assert.Equal(new(2026, 3, 22, 23, 59, 59), Utility.GetLastWeekEndDate(DayOfWeek.Monday, true));
    }

    [Fact]
    public void OnlyTheLastDaysAreCounted()
    {
        // With a limit of seven days, the counts of today and of three days ago add up to 2 + 5 =
        // 7. The entry from eight days ago is neither added nor kept.
        JObject days = new() { [Utility.DayKey(0)] = 2, [Utility.DayKey(3)] = 5, [Utility.DayKey(8)] = 9 };
        Assert.Equal(7, Utility.GetuserTimeData(7, days));
        Assert.Equal(2, Utility.DeleuserTimeOutData(7, days).Count);
    }

    [Fact]
    public void InvalidDailyCountsOfOtherPlayersAreIgnored()
    {
        // A text and a number too large for a count must neither throw nor spoil the sum, so only
        // today's 2 remains.
        JObject days = new() { [Utility.DayKey(0)] = 2, [Utility.DayKey(1)] = "many", [Utility.DayKey(2)] = long.MaxValue };
        Assert.Equal(2, Utility.GetuserTimeData(7, days));
    }

    [Theory]
    [InlineData(59, "00:59", "00:59", "00:59", "0m", "00:59")]
    [InlineData(3599, "59:59", "59:59", "59:59", "59m", "59:59")]
    [InlineData(3600, "01:00:00", "1h 0m", "1h ago", "1h", "1h")]
    [InlineData(7500, "02:05:00", "2h 5m", "2h 5m ago", "2h", "2h")]
    [InlineData(86400, "24:00:00", "1d 0h", "1d ago", "24h", "24h")]
    [InlineData(90000, "25:00:00", "1d 1h", "1d 1h ago", "25h", "25h")]
    public void DurationsAreFormattedForTheirPurpose(long seconds, string clock, string days, string ago, string lives, string topBar)
    {
        Assert.Equal(clock, Utility.TimeStr(seconds));
        Assert.Equal(days, Utility.TimeDayHourStr(seconds));
        Assert.Equal(ago, Utility.TimeTeamDayHourStr(seconds));
        Assert.Equal(lives, Utility.TimePowerStr(seconds));
        Assert.Equal(topBar, Utility.TimeTopBarPowerStr(seconds));
    }
}
