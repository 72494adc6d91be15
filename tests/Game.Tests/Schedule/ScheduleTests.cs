/*
 * Checks the rules by which scheduled events and offers start, end, return and keep their state,
 * and then the shipped schedule itself. The first tests put entries of their own in place of the
 * shipped ones after start-up and move the clock. Occurrence reads the schedule anew before it
 * looks, while the other calls rely on the last reading. The later tests go through the shipped
 * entries and compare their windows at chosen times, without playing.
 */
namespace Tumbletray.Game.Tests;

public class ScheduleTests
{
    static readonly DateTimeOffset monday = new(2031, 5, 5, 0, 0, 0, TimeSpan.Zero);

    /// <summary>
    /// Runs from Monday 08:00 to Wednesday 08:00 each week, for players from level 5 on, and can be
    /// used twice.
    /// </summary>
    static readonly ScheduleConfigDB weeklyEvent = new()
    {
        Id = "fair", Node = nameof(ScheduleNode.ps_hiddenTemple), From = "2031-05-05 08:00", Every = "7d", Lasts = "2d", Level = 5, TIMES_ACTION = 2,
    };

    static Schedule Schedule => Schedule.Instance;

    static ScheduleOccurrence? Occurrence
    {
        // Reading this refreshes the schedule, which can end one round and begin the next. Tests
        // rely on that, so a stored value is no substitute.
        get
        {
            Schedule.RefreshSchedule();
            return Schedule.GetOccurrence(ScheduleNode.ps_hiddenTemple);
        }
    }

    static TestGame Start(PreferenceStore? store = null, DateTimeOffset? at = null)
    {
        var game = new TestGame(store, () => at ?? monday);
        game.StartUp();
        // Has to follow StartUp, so that this entry takes the place of the shipped ones.
        ScheduleTable.Instance.SetEntries([weeklyEvent]);
        UserModel.Instance.SetLevel(9);
        return game;
    }

    [Fact]
    public void ScheduledEventStartsEndsAndStartsAgain()
    {
        using var game = Start();
        Assert.Null(Occurrence);
        GameTime.Move(TimeSpan.FromHours(8));
        Assert.Equal(0, Schedule.GetSecondsLeft(ScheduleNode.ps_hiddenTemple));    // the schedule was last read before the event started
        Assert.Equal(2 * 86400, Occurrence!.SecondsLeft);
        Assert.Equal(ActivityStatus.FirstOpen, Schedule.CheckActivityStatus(ScheduleNode.ps_hiddenTemple, false));
        // Until this call the running event counts as new; after it, as live. It also makes the
        // round one whose result is due later.
        Schedule.MarkAsIntroduced(ScheduleNode.ps_hiddenTemple);
        Assert.Equal(ActivityStatus.ActivityLive, Schedule.CheckActivityStatus(ScheduleNode.ps_hiddenTemple, true));
        // Exactly two days after the start the round is over, because the end itself isn't part of
        // it.
        GameTime.Move(TimeSpan.FromDays(2));
        Assert.Null(Occurrence);
        Assert.Equal(ActivityStatus.ActivityResult, Schedule.CheckActivityStatus(ScheduleNode.ps_hiddenTemple, true));
        GameTime.Move(TimeSpan.FromDays(5));
        // The next round has started, but the result of the last one is still to be shown.
        Assert.NotNull(Occurrence);
        Assert.Equal(ActivityStatus.ActivityResult, Schedule.CheckActivityStatus(ScheduleNode.ps_hiddenTemple, true));
        UserModel.Instance.SetLevel(4);
        // The level is checked when an occurrence is looked for again, so the current one has to
        // be forgotten first. Level 4 is then below the required 5.
        Schedule.Forget(ScheduleNode.ps_hiddenTemple);
        Assert.Null(Occurrence);
    }

    [Fact]
    public void OfferKeepsItsStateUntilItsNextOccurrence()
    {
        var store = new PreferenceStore();
        using (var game = Start(store, monday.AddHours(9)))
        {
            List<bool> done = [];
            Occurrence!.SaveExtraParams("two left");
            Occurrence.Use(done.Add);
            // The callback runs in a later frame, so nothing may have arrived yet.
            Assert.Empty(done);
            game.Driver.RunFrames(2);
            Assert.Equal([true], done);
            Assert.Equal(1, Occurrence.Uses);
        }
        using (var game = Start(store, monday.AddHours(20)))
        {
            Assert.Equal("two left", Occurrence!.GetExtraParams(null));
            Assert.Equal(1, Occurrence.Uses);
            // The second of two uses. The first was made in the earlier game and has to be counted
            // from the save.
            Occurrence.Use();
            game.Driver.RunFrames(2);
            Schedule.Forget(ScheduleNode.ps_hiddenTemple);
            Assert.Null(Occurrence);    // used up
        }
        // Tuesday of the following week lies in the next round, so neither the text nor the two
        // uses may be left.
        using (Start(store, monday.AddDays(8)))
        {
            Assert.Null(Occurrence!.GetExtraParams(null));
            Assert.Equal(0, Occurrence.Uses);
        }
    }

    [Fact]
    public void PlayerKeepsTheFirstMatchingEntryUntilItsOccurrenceEnds()
    {
        using var game = Start();
        // The number of parts is also the number of uses, so an offer with two packs is used up
        // after two purchases.
        ScheduleConfigDB CreateEntry(string id, int level, params List<string> parts) => new()
        {
            Id = id, Node = nameof(ScheduleNode.ps_hiddenTemple), From = "2031-05-05 00:00", Every = "2d", Lasts = "1d", Level = level, Pop = 1,
            TIMES_ACTION = parts.Count, Children = parts,
        };
        // The order matters, because the first entry that suits the player wins. At level 9 "hard"
        // doesn't suit yet, so "easy" is taken.
        ScheduleTable.Instance.SetEntries(
            [CreateEntry("hard", 20, "pack", "pack"), CreateEntry("easy", 5), new() { Id = "pack", ACTION = "inApp", PRICE = "1.99" }]);
        Assert.Equal("easy", Occurrence!.Entry.Id);
        UserModel.Instance.SetLevel(20);
        // At level 20 "hard" would come first, but even after Forget the player stays with "easy"
        // as long as its occurrence runs.
        Schedule.Forget(ScheduleNode.ps_hiddenTemple);
        Assert.Equal("easy", Occurrence!.Entry.Id);
        Assert.Equal("easy", Assert.Single(ScheduleTable.Instance.DuePopUps()).Entry.Id);
        // Both entries repeat every two days, so this is the start of the next occurrence and the
        // choice is made afresh.
        GameTime.Move(TimeSpan.FromDays(2));
        Assert.Equal("hard", Occurrence!.Entry.Id);

        // Buying a part uses up the whole offer. A failed purchase changes nothing.
        var pack = Occurrence.Parts[0];
        Assert.Equal("$1.99", pack.Price);
        List<bool> done = [];
        // The switch is static, so it has to be set back before the purchases that should succeed.
        ScheduleActions.PurchasesSucceed = false;
        pack.Use(done.Add);
        game.Driver.RunFrames(2);
        Assert.Equal(0, Occurrence!.Uses);
        ScheduleActions.PurchasesSucceed = true;
        // Buying the same pack twice counts as two uses of the whole offer, which is all that
        // "hard" allows.
        for (int i = 0; i < 2; i++) pack.Use(done.Add);
        game.Driver.RunFrames(2);
        Assert.Equal([false, true, true], done);
        Assert.Null(Occurrence);
    }

    [Fact]
    public void RunningRoundKeepsItsEndWhenTheEventIsRescheduled()
    {
        var store = new PreferenceStore();
        using (Start(store, monday.AddHours(9)))
        {
            Assert.NotNull(Occurrence);
            // Ties the player to this round. Its end, Wednesday 08:00, is what the next game has
            // to keep.
            Schedule.MarkAsIntroduced(ScheduleNode.ps_hiddenTemple);
        }
        // It is Tuesday 09:00, so 23 hours remain of the old round. The new times alone would give
        // 47.
        using var game = Start(store, monday.AddHours(33));
        // By the new schedule, the event would have started this morning.
        ScheduleTable.Instance.SetEntries([new() { Id = weeklyEvent.Id, Node = weeklyEvent.Node, From = "2031-05-06 08:00", Every = "9d", Lasts = "2d" }]);
        Assert.Equal(23 * 3600, Occurrence!.SecondsLeft);
        Assert.Equal(ActivityStatus.ActivityLive, Schedule.CheckActivityStatus(ScheduleNode.ps_hiddenTemple, true));
        GameTime.Move(TimeSpan.FromHours(23));
        // The old round ends on Wednesday 08:00. The rescheduled one began on Tuesday 08:00 and
        // lasts two days, so one day is left of it.
        Assert.Equal(86400, Occurrence!.SecondsLeft);
        // With true, the unseen result of the old round comes first. With false, the answer is
        // about the round that runs now.
        Assert.Equal(ActivityStatus.ActivityResult, Schedule.CheckActivityStatus(ScheduleNode.ps_hiddenTemple, true));
        Assert.Equal(ActivityStatus.FirstOpen, Schedule.CheckActivityStatus(ScheduleNode.ps_hiddenTemple, false));
    }

    [Fact]
    public void EndedRoundDoesNotRestartWhenTheEventIsRescheduled()
    {
        var store = new PreferenceStore();
        using (Start(store, monday.AddHours(9)))
        {
            Assert.NotNull(Occurrence);
            Schedule.MarkAsIntroduced(ScheduleNode.ps_hiddenTemple);
        }
        // The round ended an hour ago. By the new schedule it would last until the evening.
        using var game = Start(store, monday.AddHours(57));
        ScheduleTable.Instance.SetEntries([new() { Id = weeklyEvent.Id, Node = weeklyEvent.Node, From = "2031-05-05 20:00", Every = "7d", Lasts = "2d" }]);
        // The new window, Monday 20:00 to Wednesday 20:00, overlaps the round that the player has
        // already had, so it is skipped as a whole.
        Assert.Null(Occurrence);
        Assert.Equal(ActivityStatus.ActivityResult, Schedule.CheckActivityStatus(ScheduleNode.ps_hiddenTemple, true));
        // Leads to Tuesday 09:00 of the next week, within the round that began on Monday 20:00.
        GameTime.Move(TimeSpan.FromDays(6));
        Assert.NotNull(Occurrence);
        Assert.Equal(ActivityStatus.FirstOpen, Schedule.CheckActivityStatus(ScheduleNode.ps_hiddenTemple, false));
    }

    // The shipped schedule

    /// <summary>Events that must not run at the same time, because they depend on each other or ask for the same things.</summary>
    static readonly string[][] neverTogether =
    [
        ["ps_dailyTask", "ps_glacierQuest"], ["ps_weeklyRanking", "ps_skyRush", "ps_treasureHunt"], ["ps_winStreak", "ps_100Race"],
        ["ps_winStreak", "ps_superRocket"], ["ps_teamTreasure", "ps_teamBattle", "ps_teamHeist"], ["ps_ascentVault", "ps_goldVault"],
        ["ps_4chests", "ps_fishingEvent"], ["ps_balloonFestival", "ps_3stageTime"],
    ];

    /// <summary>
    /// The table belongs to the running game, so a test has to start one before it reads this.
    /// </summary>
    static IReadOnlyCollection<ScheduleConfigDB> Shipped => ScheduleTable.Instance.Entries;

    /// <summary>
    /// WindowAt may return a window that doesn't contain the time, so both ends are compared. The
    /// start belongs to the window, the end doesn't.
    /// </summary>
    static bool IsRunning(ScheduleConfigDB entry, long time) => entry.WindowAt(time) is var (start, end) && time >= start && time < end;

    [Fact]
    public void ShippedScheduleIsCompleteAndValid()
    {
        using var game = new TestGame();
        game.StartUp();
        // Each node of the enum needs an entry. The loop checks the other direction: an entry may
        // only name a known node, or one of the two exceptions.
        Assert.Empty(Enum.GetNames<ScheduleNode>().Except(Shipped.Select(static entry => entry.Node)));
        foreach (var entry in Shipped)
        {
            Assert.True(entry.Node is "" or "OpenEggAd" || Enum.IsDefined(typeof(ScheduleNode), entry.Node), entry.Node);
            Assert.All(entry.Children, child => Assert.Contains(Shipped, other => other.Id == child));
            // The name of an item and its count together decide the item id, and an unknown name
            // must not slip through as 0.
            Assert.All(entry.Items, item => Assert.True(Schedule.ItemIdOf(item.Key, int.Parse(item.Value)) > 0, item.Key));
            Assert.True(entry.ACTION == "" || Enum.TryParse<KXCOPSStyle>(entry.ACTION, out _), entry.ACTION);
            // Compares two yes-or-no answers, so a purchase without a price fails just like a
            // price on something that isn't sold.
            Assert.Equal(entry.ACTION.StartsWith("inApp", StringComparison.Ordinal), entry.PRICE != "");
        }
    }

    /// <summary>
    /// Returns the schedule nodes of the events that players take part in, and of the daily tasks. Makeovers are left out, because they don't
    /// follow the calendar, and so are offers.
    /// </summary>
    static string[] FindEvents() =>
    [
        $"{ScheduleNode.ps_dailyTask}",
        .. Participants.All<IHallEvent>().Select(static hallEvent => hallEvent.Node).Where(static node => node != ScheduleNode.ps_teamGift)
            .Select(static node => $"{node}"),
    ];

    [Fact]
    public void EventsTakeTurnsAndAreUnlockedOneByOne()
    {
        using var game = new TestGame();
        game.StartUp();
        string[] events = FindEvents();
        const int day = 86400, leastAtATime = 4, mostAtATime = 8, mostStartingTogether = 4;
        // An event can have several entries, for example for different levels. One without any is
        // missing from the lookup, which makes the count of distinct levels below too small.
        var entries = Shipped.Where(entry => events.Contains(entry.Node)).ToLookup(static entry => entry.Node);
        // Each level unlocks at most one event.
        Assert.Equal(events.Length, entries.Select(static eventEntries => eventEntries.Min(static entry => entry.Level)).Distinct().Count());
        long monday = new DateTimeOffset(2030, 1, 7, 0, 0, 0, TimeSpan.Zero).ToUnixTimeSeconds();
        // Begins with all events, so that those already running at the first step don't count as
        // starting together.
        string[] previous = events;
        // Events repeat every 28 days and the season pass every 30, so the whole schedule repeats after 420.
        for (long time = monday; time < monday + 420 * day; time += day / 4)
        {
            // The steps are six hours long, so 420 days make 1680 checks. An event runs if any of
            // its entries does.
            string[] running = [.. events.Where(node => entries[node].Any(entry => IsRunning(entry, time)))];
            string when = $"on {DateTimeOffset.FromUnixTimeSeconds(time)}: {string.Join(" ", running)}";
            Assert.All(neverTogether, group => Assert.True(group.Count(running.Contains) < 2, when));
            Assert.True(running.Length is >= leastAtATime and <= mostAtATime, when);
            // Counts the events that weren't running six hours earlier.
            Assert.True(running.Except(previous).Count() <= mostStartingTogether, when);
            previous = running;
        }
    }

    [Theory]
    [InlineData("abyssal", "abyssalGifts", "abyssalStore")]
    [InlineData("fishing", "fishingGifts")]
    public void PacksAreForSaleWhileTheirEventRuns(string id, params string[] packs)
    {
        using var game = new TestGame();
        game.StartUp();
        // Tuples are compared by value, so start, repetition and length all have to agree. If an
        // event is moved, its packs have to move with it.
        Assert.All(packs, pack => Assert.Equal(TimesOf(id), TimesOf(pack)));

        static (string?, string?, string?) TimesOf(string id)
        {
            // Single also fails if an id is missing or used twice.
            var entry = Shipped.Single(entry => entry.Id == id);
            return (entry.From, entry.Every, entry.Lasts);
        }
    }

    [Fact]
    public void WeekendPlayerMeetsEveryEventInFourWeeks()
    {
        using var game = new TestGame();
        game.StartUp();
        var saturday = new DateTimeOffset(2030, 1, 12, 12, 0, 0, TimeSpan.Zero);
        // The visits 0 to 7 give the days 0, 1, 7, 8, 14, 15, 21 and 22 after the first Saturday:
        // noon on both days of four weekends.
        long[] noons = [.. Enumerable.Range(0, 8).Select(visit => saturday.AddDays(visit / 2 * 7 + visit % 2).ToUnixTimeSeconds())];
        // What is left after removing the events that run at one of these noons is what such a
        // player would miss. Only dates count here, not the player's level.
        Assert.Empty(FindEvents().Except(Shipped.Where(entry => noons.Any(noon => IsRunning(entry, noon))).Select(static entry => entry.Node)));
    }
}
