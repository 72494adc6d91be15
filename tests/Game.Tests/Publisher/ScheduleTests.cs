/*
 * Checks when a scheduled offer appears, ends and returns, and how long it remembers what the
 * player did. Most tests replace the shipped schedule with the single entry "fair" and start on a
 * Monday at midnight, eight hours before it begins. Item reads the schedule anew each time, while
 * other calls on Publisher may answer from the last reading.
 */
namespace Tumbletray.Game.Tests;

public class ScheduleTests
{
    static readonly DateTimeOffset monday = new(2031, 5, 5, 0, 0, 0, TimeSpan.Zero);

    /// <summary>
    /// Runs from Monday 08:00 to Wednesday 08:00 each week, from level 5 on, and can be used twice.
    /// </summary>
    static readonly ScheduleConfigDB fair = new()
    {
        Id = "fair", Node = nameof(KXCOPSNode.ps_hiddenTemple), From = "2031-05-05 08:00", Every = "7d", Lasts = "2d", Level = 5, TIMES_ACTION = 2,
    };

    static VanteoSdkManager Publisher => VanteoSdkManager.Instance;

    /// <summary>
    /// Reading this property refreshes the publisher's state, so it matters where a test does it.
    /// </summary>
    static KXOPSItem? Item
    {
        get
        {
            Publisher.BackHomeAndInitData();
            return Publisher.GetPosItem(KXCOPSNode.ps_hiddenTemple);
        }
    }

    static TestGame Start(PreferenceStore? store = null, DateTimeOffset? at = null)
    {
        var game = new TestGame(store, () => at ?? monday);
        game.StartUp();
        KXOPSMgr.Instance.Use([fair]);
        // Above the level 5 that the entry asks for, so that only time decides.
        UserModel.Instance.SetLevel(9);
        return game;
    }

    [Fact]
    public void WhatTheScheduleHasComesRunsOutAndComesAgain()
    {
        using var game = Start();
        Assert.Null(Item);
        GameTime.Move(TimeSpan.FromHours(8));
        Assert.InRange(Publisher.GetSeverEndTime(KXCOPSNode.ps_hiddenTemple), 0, 0);    // looked up at the last visit at home
        Assert.Equal(2 * 86400, Item!.GetEndTime());
        Assert.Equal(ActivityStatus.FirstOpen, Publisher.CheckActivityStatus(KXCOPSNode.ps_hiddenTemple, false));
        Publisher.ChangeActivityStatus(KXCOPSNode.ps_hiddenTemple);
        Assert.Equal(ActivityStatus.ActivityLive, Publisher.CheckActivityStatus(KXCOPSNode.ps_hiddenTemple, true));
        // The end doesn't belong to the window: exactly two days after its start, the offer is
        // gone.
        GameTime.Move(TimeSpan.FromDays(2));
        Assert.Null(Item);
        Assert.Equal(ActivityStatus.ActivityResult, Publisher.CheckActivityStatus(KXCOPSNode.ps_hiddenTemple, true));
        GameTime.Move(TimeSpan.FromDays(5));
        // The next one is there, and the result of the last one still due.
        Assert.NotNull(Item);
        Assert.Equal(ActivityStatus.ActivityResult, Publisher.CheckActivityStatus(KXCOPSNode.ps_hiddenTemple, true));
        UserModel.Instance.SetLevel(4);
        // Level 4 is too low for the entry, but the item found earlier has to be cleared before
        // that shows.
        Publisher.ClearCurNodeItem(KXCOPSNode.ps_hiddenTemple);
        Assert.Null(Item);
    }

    [Fact]
    public void WhatAPlayerDidWithAnOfferLastsUntilItComesAgain()
    {
        var store = new PreferenceStore();
        using (var game = Start(store, monday.AddHours(9)))
        {
            List<bool> done = [];
            Item!.SaveExtraParams("two left");
            Item.ActionClick(done.Add);
            Assert.Empty(done);
            // The answer to a click comes in a later frame, never within the call.
            game.Driver.Frames(2);
            Assert.Equal([true], done);
            Assert.Equal(1, Item.GetCompleteTimes());
        }
        using (var game = Start(store, monday.AddHours(20)))
        {
            Assert.Equal(("two left", 1), (Item!.GetExtraParams(null), Item.GetCompleteTimes()));
            Item.ActionClick();
            game.Driver.Frames(2);
            Publisher.ClearCurNodeItem(KXCOPSNode.ps_hiddenTemple);
            Assert.Null(Item);    // used up
        }
        // Eight days on it is Tuesday, within the next week's round, so text and count start
        // afresh.
        using (Start(store, monday.AddDays(8))) Assert.Equal((null, 0), (Item!.GetExtraParams(null), Item.GetCompleteTimes()));
    }

    [Fact]
    public void TheShippedScheduleKnowsWhatItNames()
    {
        using var game = new TestGame();
        game.StartUp();
        var entries = KXOPSMgr.Instance.Entries;
        foreach (var entry in entries)
        {
            // The pattern also fails if there is no window at all.
            Assert.True(entry.WindowAt(GameTime.Seconds) is var (start, end) && start < end, entry.Id);
            Assert.True(entry.Node is "" or "OpenEggAd" || Enum.IsDefined(typeof(KXCOPSNode), entry.Node), entry.Node);
            // Children are named by id, so each id has to exist as an entry.
            Assert.All(entry.Children, child => Assert.Contains(entries, other => other.Id == child));
        }
    }
}
