/*
 * Tests sharing, support mail and notifications, each in a game of its own. Sharing writes a
 * picture into a temporary folder, and support mail becomes a mailto link. Notifications are
 * entries in Pushes with a due time in Unix seconds; the tests fix the clock and the time zone
 * where the local evening matters, and read the entries after planning, paying or moving the time.
 */
namespace Tumbletray.Game.Tests;

/// <summary>Tests what a desktop does instead of a phone's features, such as sharing, mail and push notifications.</summary>
public class DesktopTests
{
    static UIManager Ui => UIManager.Instance;

    static Dictionary<string, PushNote> Pushes => ScheduleModel.Instance.Data.Pushes;

    [Fact]
    public void SharedProfilePictureIsSavedWithoutTheShareButton()
    {
        // Keeps the picture out of the user's own folders. The game is disposed at the end of the
        // try block, before the folder is deleted.
        string home = Directory.CreateTempSubdirectory().FullName;
        try
        {
            using var game = new TestGame(folders: UserFolders.UnderFolder(home));
            game.StartUp();
            game.Driver.OpenQuietHall(12);
            var button = ((ProfileView)UIHallView.Instance!.Jump(HallTab.Profile)!).ShareButton;
            // Starts as true, so the test also fails if no screenshot is taken.
            bool isButtonVisible = true;
            // Notes whether the button shows at the moment of the capture, then returns a picture
            // of 2 by 4 pixels with 4 bytes each. The odd size identifies it in the saved file.
            game.Driver.Host.TakeScreenshot = () =>
            {
                isButtonVisible = button.Alpha > 0;
                return new(2, 4, new byte[2 * 4 * 4]);
            };
            game.Driver.RunSeconds(1);
            game.Driver.Tap(button);
            Assert.True(game.Driver.RunUntil(() => Ui.IsOpen<UIShareView>()));
            Assert.False(isButtonVisible);
            Assert.Equal(1f, button.Alpha);
            var saved = Picture.Load(Assert.Single(Directory.GetFiles(UserFolders.UnderFolder(home).Pictures)));
            Assert.Equal(2, saved!.Width);
            Assert.Equal(4, saved.Height);
        }
        finally
        {
            Directory.Delete(home, recursive: true);
        }
    }

    /// <summary>
    /// The characters &amp;, ? and = are escaped in the address, so "?cc=" can't add a recipient to
    /// the mail. Text that is no address gives no link.
    /// </summary>
    [Theory]
    [InlineData("help@example.org", "mailto:help@example.org?subject=")]
    [InlineData("a&b?cc=c@example.org", "mailto:a%26b%3Fcc%3Dc@example.org?subject=")]
    [InlineData("--help", null)]
    [InlineData("", null)]
    public void SupportMailNeedsAValidAddress(string address, string? link)
    {
        using var game = new TestGame();
        Assert.False(SupportMail.Exists);
        AppSettings.Instance.ReplaceSetting("SupportMail", address);
        // %5B is an escaped "[", with which the subject begins. Cutting there leaves the address
        // and an empty subject to compare.
        Assert.Equal(link, SupportMail.MailLink?.AbsoluteUri.Split("%5B")[0]);
    }

    /// <summary>
    /// Days count from 1 for Monday to 7 for Sunday, and times are in UTC. A reminder planned at
    /// exactly 19:55 moves to the next week. In Berlin, 19:55 is 17:55 UTC in summer and 18:55 in
    /// winter.
    /// </summary>
    [Theory]
    [InlineData("2031-05-04 10:00", 7, "2031-05-04 19:55")]    // a Sunday
    [InlineData("2031-05-04 20:00", 7, "2031-05-11 19:55")]
    [InlineData("2031-05-04 20:00", 1, "2031-05-05 19:55")]
    [InlineData("2031-05-07 19:55", 3, "2031-05-14 19:55")]
    [InlineData("2031-03-29 12:00", 7, "2031-03-30 17:55", "Europe/Berlin")]    // the clocks go forward in the night between
    [InlineData("2031-10-25 12:00", 7, "2031-10-26 18:55", "Europe/Berlin")]
    public void ReminderIsScheduledForEachEveningOfTheWeek(string now, int dayOfWeek, string due, string zone = "UTC")
    {
        static DateTimeOffset At(string time) => DateTimeOffset.Parse($"{time}Z", System.Globalization.CultureInfo.InvariantCulture);

        using var game = new TestGame(clock: () => At(now), zone: TimeZoneInfo.FindSystemTimeZoneById(zone));
        game.StartUp();
        // Level 19 is just too low for reminders; level 20 gets them.
        UserModel.Instance.SetLevel(19);
        Schedule.Instance.PlanEveningNotifications();
        Assert.Empty(Pushes);
        UserModel.Instance.SetLevel(20);
        // Planning twice must replace the seven entries, not add to them.
        for (int i = 0; i < 2; i++) Schedule.Instance.PlanEveningNotifications();
        Assert.Equal(7, Pushes.Count);
        Assert.Equal(At(due).ToUnixTimeSeconds(), Pushes[$"push_active_week_{dayOfWeek}"].Time);
        Assert.Equal(7 * 86_400, Pushes[$"push_active_week_{dayOfWeek}"].Every);
    }

    /// <summary>A machine that was asleep in the evening skips the reminder.</summary>
    [Theory]
    [InlineData(2, true)]
    [InlineData(60, false)]
    public void ReminderKeepsItsTimeOfDayWhenTheClocksChange(int minutesLater, bool isDue)
    {
        // The clock stands one minute before the reminder. The clocks go back before the next one,
        // so it is due a week and an hour after the first; adding just seven days would make it
        // 18:55.
        DateTimeOffset mondayEvening = new(2031, 10, 20, 19, 54, 0, TimeSpan.FromHours(2)), nextMonday = new(2031, 10, 27, 19, 55, 0, TimeSpan.FromHours(1));
        using var game = new TestGame(clock: () => mondayEvening, zone: TimeZoneInfo.FindSystemTimeZoneById("Europe/Berlin"));
        game.StartUp();
        UserModel.Instance.SetLevel(20);
        Schedule.Instance.PlanEveningNotifications();
        // Two minutes later it is 19:56 and the reminder is shown. After 60 minutes it is 59
        // minutes late and is dropped, but it still moves on to next Monday.
        GameTime.Move(TimeSpan.FromMinutes(minutesLater));
        Assert.Equal(isDue, Schedule.Instance.TakeDueNotification());
        Assert.Equal(nextMonday.ToUnixTimeSeconds(), Pushes["push_active_week_1"].Time);
    }

    /// <summary>The game only saves this notification. <see cref="Reminders"/> tells the player when all lives are back.</summary>
    [Fact]
    public void NotificationForTheNextLifeIsSavedWhileLivesAreMissing()
    {
        using var game = new TestGame();
        game.StartUp();
        var player = UserModel.Instance;
        Assert.Empty(Pushes);
        // Paying one life from a full set starts the wait for the next, so the entry is due after
        // SecondsPerLife.
        player.TryPay(1, ItemType.Life, ChangeReason.PlayGameCost);
        Assert.Equal(player.MaxLives - 1, player.Lives);
        Assert.Equal(GameTime.Seconds + UserModel.SecondsPerLife, Pushes["push_liveFull"].Time);
        // With unlimited lives there is nothing to wait for, so the entry must go.
        player.Grant(ItemId.UnlimitedLives, 600, ChangeReason.SignIn);
        Assert.Empty(Pushes);
    }
}
