/*
 * Moves the game's clock through dates and time zones and checks that daily things follow the
 * player's local calendar, not UTC or steps of 24 hours. Some tests keep one game running and
 * shift its time with GameTime.Move. Others play several short games on one PreferenceStore
 * through Visit, so that only the saved data links them. At turns a local date and time into a
 * point in time, and SignCalendar works through the pop-ups that a visit to the hall brings up.
 */
namespace Tumbletray.Game.Tests;

/// <summary>Tests changes of date, in time zones all over the world.</summary>
public sealed class DayTests
{
    /// <summary>
    /// The player opens the hall in the early afternoon, in the evening and before midnight, without restarting the game.
    /// </summary>
    [Theory]
    [InlineData("America/New_York")]
    [InlineData("Europe/Berlin")]
    [InlineData("Asia/Tokyo")]
    public void SixDaysWithoutARestartCountAsSixDaysInARow(string zoneId)
    {
        var zone = TimeZoneInfo.FindSystemTimeZoneById(zoneId);
        using var game = TestGame.AtLevel(19, at: At(new(2031, 10, 22, 20, 0, 0), zone), zone: zone);
        TutorialModel.Instance.SkipAll();
        MakeoverModel.Instance.StartWithoutIntroduction();
        GoldMonthlyCardModel.Instance.Buy();
        UIHallView.OnShow();
        List<string> tasks = [];
        for (int day = 1; day <= 6; day++)
        {
            // Counts over all visits of one day, so a second signing on the same date would show
            // as 2.
            int signs = 0;
            // In Berlin, the clocks go back in the night before the fifth day.
            foreach (int hour in (int[])[13, 20, 23])
            {
                // The game starts at 20:00 on the first day, so this visit would turn the clock
                // back.
                if (day == 1 && hour == 13) continue;
                // Move takes a difference, so the target is compared with the present time. Day 1
                // is October 22 and day 6 is October 27. In Berlin, the step from 23:00 on day 4
                // to 13:00 on day 5 is 15 hours long instead of 14.
                GameTime.Move(At(new(2031, 10, 21 + day, hour, 0, 0), zone) - GameTime.UtcNow);
                UIHallView.OnClose();
                game.Driver.RunSeconds(0.5f);
                UIHallView.OnShow();
                signs += SignCalendar(game);
                if (hour == 20 && DailyEventModel.Instance.IsShownInHall())
                {
                    // The count is noted in the evening and then set to 7. It must still be 7 at
                    // 23:00, but 0 when it is next noted on a later day. This shows that progress
                    // is cleared between days and not within one.
                    tasks.Add($"{day}:{DailyEventModel.Instance.Data.CollectNum}");
                    DailyEventModel.Instance.Data.CollectNum = 7;
                }
                else if (hour == 23 && DailyEventModel.Instance.IsShownInHall()) Assert.Equal(7, DailyEventModel.Instance.Data.CollectNum);
            }
            Assert.Equal(1, signs);
            Assert.Equal(day, SignModel.Instance.Data.SignedDays);
            Assert.Equal(day, PlayerHistory.Instance.DaysPlayed);
        }
        Assert.Equal(3, tasks.Count);
        Assert.All(tasks, static task => Assert.EndsWith(":0", task));
        var card = GoldMonthlyCardModel.Instance;
        // The card pays normalgold once and daygold for each of the six days, however often the
        // hall was opened on a day.
        Assert.Equal(card.Card!.normalgold + 6 * card.Card.daygold, card.Data.hasRecive);
        Assert.Empty(game.LoggedProblems);
    }

    [Fact]
    public void NewDayStartsWithTheNextTouchAfterMidnight()
    {
        using var game = TestGame.AtLevel(16, at: new(2031, 10, 22, 23, 30, 0, TimeSpan.Zero));
        TutorialModel.Instance.SkipAll();
        MakeoverModel.Instance.StartWithoutIntroduction();
        UIHallView.OnShow();
        int signs = SignCalendar(game);
        Assert.Equal(1, signs);
        // It is now 8:30 on the next date. Time alone must not open a pop-up; the tap below has to
        // do that.
        GameTime.Move(TimeSpan.FromHours(9));
        game.Driver.RunSeconds(5);
        Assert.False(UIManager.Instance.HasOpenView(UILayer.Dialog), "The player is away.");
        game.Driver.Tap(new Vector2(0, 300));
        signs = SignCalendar(game);
        Assert.Equal(1, signs);
        Assert.Equal(2, SignModel.Instance.Data.SignedDays);
        Assert.Empty(game.LoggedProblems);
    }

    /// <summary>
    /// The clocks change in the night after these dates. On the Azores the first hour of the next day comes twice, in Beirut it is skipped.
    /// </summary>
    [Theory]
    [InlineData("Atlantic/Azores", 10, 25)]
    [InlineData("Asia/Beirut", 3, 29)]
    [InlineData("America/Santiago", 4, 5)]
    [InlineData("Australia/Lord_Howe", 4, 5)]
    public void DailyOffersLastFromMidnightToMidnightWhenClocksChange(string zoneId, int month, int day)
    {
        var zone = TimeZoneInfo.FindSystemTimeZoneById(zoneId);
        using var game = TestGame.AtLevel(16, at: At(new(2031, month, day, 20, 0, 0), zone), zone: zone);
        // Sixty steps of half an hour cover the night of the change and the day after it. Time
        // moves by real duration, so an hour that comes twice is checked twice. Half an hour is
        // also the size of the change on Lord Howe Island.
        for (int i = 0; i < 60; i++)
        {
            var (start, end) = ScheduleTable.Instance.FindEntry("coinLadder")!.WindowAt(GameTime.Seconds);
            // The end is the first second after the window, while InRange includes both limits,
            // hence the minus 1.
            Assert.InRange(GameTime.Seconds, start, end - 1);
            Assert.Equal(GameTime.Now.Date, Utility.ConvertIntDateTime(start * 1000.0).Date);
            // The offer and the countdown to midnight must agree. With four hours left, both give
            // 14400 seconds.
            Assert.Equal(end - GameTime.Seconds, Utility.SecondsUntilMidnight());
            GameTime.Move(TimeSpan.FromMinutes(30));
        }
    }

    /// <summary>Both offers end on Monday. In the night before Sunday, the clocks go forward or back.</summary>
    [Theory]
    [InlineData(3, 29)]
    [InlineData(10, 25)]
    public void OffersEndAtMidnightWhenClocksChange(int month, int saturday)
    {
        var zone = TimeZoneInfo.FindSystemTimeZoneById("Europe/Berlin");
        using var game = TestGame.AtLevel(60, at: At(new(2031, month, saturday, 12, 0, 0), zone), zone: zone);
        OfferModel.Instance.UnlockOffers();
        // From Saturday noon to Monday midnight it is 35 hours in March and 37 in October, so
        // adding a fixed 36 hours would miss by one.
        long monday = At(new(2031, month, saturday + 2), zone).ToUnixTimeSeconds();
        Assert.Equal(monday, OfferModel.Instance.Data.CurGiftData!.EndTime);
        // One offer stores its end and the other only tells the seconds left, so the present time
        // is added to compare them.
        Assert.Equal(monday, GameTime.Seconds + WeekendBagModel.SecondsLeft);
    }

    /// <summary>For two days, the player plays just after midnight in Berlin and in the evening elsewhere.</summary>
    [Theory]
    [InlineData("Europe/Berlin")]
    [InlineData("Europe/London")]
    [InlineData("America/New_York")]
    [InlineData("Asia/Tokyo")]
    public void EventsKeepTheirDayWhenThePlayerTravels(string eveningZone)
    {
        var store = new PreferenceStore();
        // The hour is a fraction: 0.5 is 0:30. In Berlin that is still 22:30 of the day before in
        // UTC.
        PlayAt("Europe/Berlin", 6, 0.5, () =>
        {
            TestGame.VisitHall(GlacierQuestModel.Instance);
            Assert.Equal(ActivityStatus.ActivityLive, Glacier);
            Assert.Equal(0, CoinLadderModel.Instance.Step);
            CoinLadderModel.Instance.Collect();
        });
        // The date is still May 6, so the event stays live and the collected step is kept,
        // whatever the zone.
        PlayAt(eveningZone, 6, 18, static () =>
        {
            Assert.Equal(ActivityStatus.ActivityLive, Glacier);
            Assert.Equal(1, CoinLadderModel.Instance.Step);
        });
        // Coming from New York, only half an hour has passed: 18:00 there is 22:00 UTC, and 0:30
        // in Berlin is 22:30 UTC. The local date is new all the same, so the ladder starts again
        // and the quest shows its result.
        PlayAt("Europe/Berlin", 7, 0.5, static () =>
        {
            Assert.Equal(ActivityStatus.ActivityResult, Glacier);
            Assert.Equal(0, CoinLadderModel.Instance.Step);
            Assert.True(DailyEventModel.Instance.IsShownInHall());
            DailyEventModel.Instance.AddTaskProgress(TaskTypeEnum.UsedPro, 1);
        });
        PlayAt(eveningZone, 7, 18, static () =>
        {
            Assert.True(DailyEventModel.Instance.IsShownInHall());
            Assert.Equal(1, DailyEventModel.Instance.Data.itemTaskCollect.GetValueOrDefault(TaskTypeEnum.UsedPro));
        });

        void PlayAt(string zoneId, int day, double hour, Action play) => Visit(store, zoneId, day, hour, play);
    }

    /// <summary>
    /// Old saves store a point in time where new ones store the local date and time. The game is updated between 7 and 12 o'clock.
    /// </summary>
    [Theory]
    [InlineData("Asia/Tokyo")]
    [InlineData("America/Los_Angeles")]
    public void EventsKeepTheirDayAfterAnUpdateFromAnOldSave(string zoneId)
    {
        var store = new PreferenceStore();
        Visit(store, zoneId, 6, 7, static () =>
        {
            TestGame.VisitHall(GlacierQuestModel.Instance);
            CoinLadderModel.Instance.Collect();
            // Comes last in the visit, so that the next game finds the record in the old form.
            ConvertToOldSave();
        });
        Visit(store, zoneId, 6, 12, static () =>
        {
            Assert.Equal(ActivityStatus.ActivityLive, Glacier);
            Assert.Equal(1, CoinLadderModel.Instance.Step);
        });
        Visit(store, zoneId, 7, 7, static () =>
        {
            Assert.Equal(ActivityStatus.ActivityResult, Glacier);
            Assert.Equal(0, CoinLadderModel.Instance.Step);
            Assert.True(DailyEventModel.Instance.IsShownInHall());
            DailyEventModel.Instance.AddTaskProgress(TaskTypeEnum.UsedPro, 1);
            ConvertToOldSave();
        });
        Visit(store, zoneId, 7, 12, static () =>
        {
            Assert.True(DailyEventModel.Instance.IsShownInHall());
            Assert.Equal(1, DailyEventModel.Instance.Data.itemTaskCollect.GetValueOrDefault(TaskTypeEnum.UsedPro));
        });

        // Rewrites the saved records in the old form. Only entries that the table marks as Local
        // are converted, as the others are not kept in local time. IsByClock is cleared to mark
        // the record as old, and the daily tasks get their last opening in the older field
        // beforeStart.
        static void ConvertToOldSave()
        {
            var schedule = ScheduleModel.Instance;
            var tasks = DailyEventModel.Instance;
            foreach (var (id, record) in schedule.Data.Entries)
                if (ScheduleTable.Instance.FindEntry(id) is { Local: true }) record.Start = Utility.ToSeconds(DateTime.UnixEpoch.AddSeconds(record.Start));
            schedule.Data.IsByClock = false;
            schedule.SaveData();
            tasks.Data.beforeStart = tasks.Data.LastOpen;
            tasks.SaveData();
        }
    }

    /// <summary>
    /// Plays one session in May 2031 on the shared store. The game is disposed before the method
    /// returns, so the next visit starts from saved data alone.
    /// </summary>
    static void Visit(PreferenceStore store, string zoneId, int day, double hour, Action play)
    {
        var zone = TimeZoneInfo.FindSystemTimeZoneById(zoneId);
        using var game = TestGame.AtLevel(60, store, At(new DateTime(2031, 5, day).AddHours(hour), zone), zone);
        play();
        game.Driver.RunFrames(2);
    }

    /// <summary>The player comes in the evening and again the next morning, which is still the same date in UTC.</summary>
    [Fact]
    public void ContestCountsEveryLocalDayAndOffersItsFreePack()
    {
        var zone = TimeZoneInfo.FindSystemTimeZoneById("Asia/Shanghai");
        using var game = TestGame.AtLevel(70, at: At(new(2031, 5, 5, 18, 0, 0), zone), zone: zone);
        TestGame.ScheduleEvent("fishing");
        var fish = FishModel.Instance;
        int packsTaken = 0;
        // Shanghai is 8 hours ahead of UTC, so 7:00 on May 6 is 23:00 UTC on May 5. The last two
        // visits share a local date but not a UTC date. Counting local days gives 4, counting UTC
        // days would give 3.
        foreach (var (day, hour) in ((int, int)[])[(5, 19), (6, 7), (7, 19), (8, 7), (8, 9)])
        {
            GameTime.Move(At(new(2031, 5, day, hour, 0, 0), zone) - GameTime.UtcNow);
            TestGame.VisitHall(fish);
            game.Driver.RunSeconds(1.5f);
            var packs = fish.Hub.Packs;
            // The callback runs only when the pack is really taken, so the fifth visit must not
            // raise the count.
            packs.Take(packs.Packs.First(static pack => pack.Kind == PackKind.Free), _ => packsTaken++);
        }
        Assert.Equal(4, fish.Data.TaskInCollect[(int)EventTask.OpenGame]);
        Assert.Equal(4, packsTaken);
    }

    static ActivityStatus Glacier =>
        Schedule.Instance.CheckActivityStatus(ScheduleNode.ps_glacierQuest, ((IHallEvent)GlacierQuestModel.Instance).IsTakingPart);

    /// <summary>
    /// The offset is the one valid at that local time, so summer time is included. The DateTime
    /// must have no Kind, as here; GetUtcOffset then reads it as a time in the given zone.
    /// </summary>
    static DateTimeOffset At(DateTime local, TimeZoneInfo zone) => new(local, zone.GetUtcOffset(local));

    /// <summary>Signs the daily calendar, closes all other pop-ups and returns how often the calendar was signed.</summary>
    static int SignCalendar(TestGame game)
    {
        int signs = 0;
        // Ends when no further dialog opens within the timeout. Closing all dialogs in each round
        // makes room for the next one that waits.
        while (game.Driver.RunUntil(static () => UIManager.Instance.HasOpenView(UILayer.Dialog), timeout: 3))
        {
            if (UIManager.Instance.IsOpen<UISignView>() && SignModel.Instance.IsCansign())
            {
                signs++;
                UIManager.Instance.GetView<UISignView>()!.SignButton.Tapped();
                // Lets the signing finish before its view is closed below.
                game.Driver.RunSeconds(1.5f);
            }
            UIManager.Instance.CloseAll(UILayer.Dialog);
        }
        return signs;
    }
}
