namespace Tumbletray.Engine.Tests;

public class CalendarTests
{
    static readonly DateTimeOffset Noon = new(2027, 5, 4, 12, 0, 0, TimeSpan.Zero);

    readonly PreferenceStore store = new();
    TimeSpan error, passed, bootedAt;

    Host Start() => new(new() { Store = store, WallClock = () => Noon + passed + error, Uptime = () => passed - bootedAt + TimeSpan.FromDays(1) });

    /// <summary>Lets some hours pass and returns the game's time in hours after noon.</summary>
    double After(Host game, double hours)
    {
        passed += TimeSpan.FromHours(hours);
        game.RunFrame(0.016f);
        return (game.Calendar.Now - Noon).TotalHours;
    }

    [Fact]
    public void MovingTheSystemClockForwardAndBackAddsItsTimeOnlyOnce()
    {
        using var game = Start();
        Assert.Equal(2, After(game, 2));
        for (int i = 0; i < 5; i++)
        {
            error = TimeSpan.FromHours(3);
            Assert.Equal(5, After(game, 0));
            error = default;
            Assert.Equal(5, After(game, 0));
        }
        Assert.Equal(6, After(game, 1));
        error = TimeSpan.FromDays(-365);
        Assert.Equal(10, After(game, 4));
        error = TimeSpan.FromHours(24);
        Assert.Equal(31, After(game, 0));
    }

    [Theory]
    [InlineData(0, false, 8)]       // The machine's clock is right.
    [InlineData(-1000, false, 8)]   // It is wrong, but the machine has been on all the time.
    [InlineData(-1000, true, 4)]    // Only the time since the machine was switched on again is known.
    [InlineData(100, false, 108)]
    public void CalendarNeverGoesBackAfterARestart(double hoursWrong, bool switchedOff, double expected)
    {
        using (var game = Start()) Assert.Equal(2, After(game, 2));
        passed += TimeSpan.FromHours(4);
        error = TimeSpan.FromHours(hoursWrong);
        if (switchedOff) bootedAt = passed + TimeSpan.FromDays(1);
        using (var game = Start()) Assert.Equal(expected, After(game, 2));
    }

    [Fact]
    public void TestersCanMoveTheCalendarForwardAndBack()
    {
        using var game = Start();
        game.Calendar.Move(TimeSpan.FromHours(48));
        Assert.Equal(49, After(game, 1));
        game.Calendar.Move(TimeSpan.FromHours(-72));
        Assert.Equal(-22, After(game, 1));
    }
}
