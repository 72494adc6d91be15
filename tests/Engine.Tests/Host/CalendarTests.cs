/*
 * Checks the calendar of a Host against a simulated machine whose clock and uptime the tests
 * control. A test changes the time fields, then AssertTime adds true time, runs one frame and
 * compares the calendar with Noon. A restart is a second StartGame, and the two games share the
 * same store.
 */
namespace Tumbletray.Engine.Tests;

public class CalendarTests
{
    static readonly DateTimeOffset Noon = new(2027, 5, 4, 12, 0, 0, TimeSpan.Zero);

    readonly PreferenceStore store = new();
    /// <summary>
    /// elapsed is the true time since Noon, clockError is how far the system clock is off, and
    /// bootedAt shifts the uptime.
    /// </summary>
    TimeSpan clockError, elapsed, bootedAt;

    Host StartGame() => new(new() { Store = store, WallClock = () => Noon + elapsed + clockError, Uptime = () => elapsed - bootedAt + TimeSpan.FromDays(1) });

    /// <summary>Lets some hours pass and checks the game's time, in hours after noon.</summary>
    void AssertTime(Host game, double afterHours, double expected)
    {
        elapsed += TimeSpan.FromHours(afterHours);
        game.RunFrame(0.016f);
        Assert.Equal(expected, (game.Calendar.Now - Noon).TotalHours);
    }

    [Fact]
    public void MovingTheSystemClockForwardAndBackAddsItsTimeOnlyOnce()
    {
        using var game = StartGame();
        AssertTime(game, afterHours: 2, expected: 2);
        for (int i = 0; i < 5; i++)
        {
            clockError = TimeSpan.FromHours(3);
            AssertTime(game, afterHours: 0, expected: 5);
            clockError = default;
            AssertTime(game, afterHours: 0, expected: 5);
        }
        AssertTime(game, afterHours: 1, expected: 6);
        clockError = TimeSpan.FromDays(-365);
        // The clock is now a year behind, so only the uptime can supply these hours: 6 + 4 = 10.
        AssertTime(game, afterHours: 4, expected: 10);
        clockError = TimeSpan.FromHours(24);
        // True time is 7 hours after noon, and 7 + 24 = 31 is later than 10, so the calendar
        // follows the clock again.
        AssertTime(game, afterHours: 0, expected: 31);
    }

    [Theory]
    [InlineData(0, false, 8)]       // The machine's clock is right.
    [InlineData(-1000, false, 8)]   // It is wrong, but the machine has been on all the time.
    [InlineData(-1000, true, 4)]    // Only the time since the machine was switched on again is known.
    [InlineData(100, false, 108)]
    public void CalendarNeverGoesBackAfterARestart(double hoursWrong, bool wasSwitchedOff, double expected)
    {
        using (var game = StartGame()) AssertTime(game, afterHours: 2, expected: 2);
        elapsed += TimeSpan.FromHours(4);
        clockError = TimeSpan.FromHours(hoursWrong);
        // This makes the uptime zero at the restart. The 4 hours between the games are then
        // unknown, which leaves 2 + 2 = 4.
        if (wasSwitchedOff) bootedAt = elapsed + TimeSpan.FromDays(1);
        using (var game = StartGame()) AssertTime(game, afterHours: 2, expected);
    }

    [Fact]
    public void GameStartsWithADamagedUptime()
    {
        // Subtracting long.MinValue from a positive uptime overflows a long, so the stored value
        // can't give a usable difference.
        store.SetString("Calendar", $"{Noon:O} {long.MinValue}");
        using var game = StartGame();
        AssertTime(game, afterHours: 2, expected: 2);
    }

    [Fact]
    public void TestersCanMoveTheCalendarForwardAndBack()
    {
        using var game = StartGame();
        game.Calendar.Move(TimeSpan.FromHours(48));
        AssertTime(game, afterHours: 1, expected: 49);
        // Unlike a wrong clock, Move can take the calendar back: 49 - 72 + 1 = -22.
        game.Calendar.Move(TimeSpan.FromHours(-72));
        AssertTime(game, afterHours: 1, expected: -22);
    }
}
