/*
 * Tests the sign-in calendar and the daily gift's pop-up at chosen moments. A session is a
 * TestGame with a clock that stands still; later sessions get the same PreferenceStore, which is
 * how signed days carry over. Each session is disposed before the next one starts, and Calendar is
 * looked up anew on every use.
 */
namespace Tumbletray.Game.Tests;

public sealed class SignTests
{
    static SignModel Calendar => SignModel.Instance;

    /// <summary>
    /// The clock returns the same moment on every call, so a later day needs another session on the
    /// same store.
    /// </summary>
    static TestGame Start(PreferenceStore store, DateTimeOffset at, TimeZoneInfo? zone = null)
    {
        var game = new TestGame(store, () => at, zone);
        game.StartUp();
        return game;
    }

    [Fact]
    public void CalendarIsSignedOnceADayAndRestartsAfterAGap()
    {
        var store = new PreferenceStore();
        for (int day = 0; day < 7; day++)
        {
            // Odd days start 11 hours later than even ones, so the sessions are 35 and 13 hours
            // apart in turn. Both gaps must count as one day.
            using var game = Start(store, TestGame.Monday.AddDays(day).AddHours(day % 2 * 11));
            long coinsBefore = UserModel.Instance.Coin;
            UISignView.OnShow(() => { });
            game.Driver.FinishTransitions();
            var view = UIManager.Instance.GetView<UISignView>()!;
            view.SignButton.Tapped();
            // The second tap must change nothing: the checks below still expect one more signed
            // day and a single reward.
            view.SignButton.Tapped();
            // Coins come on the first, fifth and seventh day; on the others the balance must stay
            // as it was.
            int coins = day switch { 0 => 100, 4 => 300, 6 => 500, _ => 0 };
            Assert.Equal(day + 1, Calendar.Data.SignedDays);
            Assert.Equal(coinsBefore + coins, UserModel.Instance.Coin);
            Assert.False(Calendar.IsCansign());
        }
        // The seventh day was signed today, so the new calendar starts tomorrow.
        using (Start(store, TestGame.Monday.AddDays(6).AddHours(2)))
        {
            Assert.Equal(0, Calendar.Data.SignedDays);
            Assert.False(Calendar.IsCansign());
        }
        using (Start(store, TestGame.Monday.AddDays(7)))
        {
            var rewards = Calendar.TrySigned(2);
            // Signing again on the same day returns an empty list of rewards.
            var secondRewards = Calendar.TrySigned(2);
            Assert.NotEmpty(rewards);
            Assert.Empty(secondRewards);
        }
        using (Start(store, TestGame.Monday.AddDays(8)))
        {
            // Yesterday's signature still counts. This session doesn't sign, which makes the gap
            // that the next one checks.
            Assert.Equal(1, Calendar.Data.SignedDays);
            Assert.True(Calendar.IsCansign());
        }
        using (Start(store, TestGame.Monday.AddDays(9)))
        {
            // The last signature is now two days old, so the row is already back at 0 before
            // anything is signed.
            Assert.Equal(0, Calendar.Data.SignedDays);
            Assert.True(Calendar.IsCansign());
        }
    }

    /// <summary>No button leads to the gift, so players who have closed it depend on this.</summary>
    [Fact]
    public void ClosedGiftPopsUpAgainLaterThatDay()
    {
        using var game = TestGame.AtLevel(20);
        Assert.True(IsPopUpDue());
        Schedule.Instance.CountPopUpAsSeen("dailyLogin");
        Assert.False(IsPopUpDue());
        GameTime.Move(TimeSpan.FromHours(1));
        Assert.True(IsPopUpDue());

        static bool IsPopUpDue() => Schedule.Instance.FindDuePopUps().Contains("dailyLogin");
    }

    /// <summary>The day on which the clocks go back has 25 hours, and the day of a flight from Tokyo to Los Angeles has 40.</summary>
    [Theory]
    [InlineData("Europe/Berlin", "Europe/Berlin")]
    [InlineData("Asia/Tokyo", "America/Los_Angeles")]
    public void LongDayDoesNotBreakARowOfSignedDays(string zoneOnSaturday, string zoneAfterwards)
    {
        var store = new PreferenceStore();
        // This is noon in Berlin, where the clocks go back the next night, and 19:00 in Tokyo. A
        // day later it is 03:00 on Sunday in Los Angeles, so the local dates still follow one
        // another.
        var saturday = new DateTimeOffset(2031, 10, 25, 10, 0, 0, TimeSpan.Zero);
        for (int day = 0; day < 3; day++)
        {
            using var game = Start(store, saturday.AddDays(day), TimeZoneInfo.FindSystemTimeZoneById(day == 0 ? zoneOnSaturday : zoneAfterwards));
            var rewards = Calendar.TrySigned(1);
            Assert.NotEmpty(rewards);
            Assert.Equal(day + 1, Calendar.Data.SignedDays);
        }
    }
}
