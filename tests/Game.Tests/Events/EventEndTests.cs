/*
 * Checks what players see of an event once its round is over or almost over: invitations, level
 * offers, clocks and waiting results. Many tests loop over the nodes from Nodes(), start a fresh
 * game for each, bring the event into a state, move GameTime and look at the live screen. A jump
 * of 2.5 days lands after the end of the round, and one of 14 days in a later round, for which the
 * schedule is refreshed or the hall shown again. Loops gather faults or count the events that
 * really reached the tested state, so that a test can't pass by skipping them all.
 */
using Tumbletray.Art;

namespace Tumbletray.Game.Tests;

public class EventEndTests
{
    /// <summary>The schedule nodes of all events that have a button in the hall.</summary>
    static ScheduleNode[] Nodes()
    {
        using TestGame game = new();
        // The spread fills the array before `game` is disposed, so callers get plain values and
        // can start their own games.
        return [.. Participants.All<IHallEvent>().Where(static hallEvent => hallEvent is IHallButton).Select(static hallEvent => hallEvent.Node)];
    }

    /// <summary>
    /// Until the player's next visit, the button shows that the event has ended. That also holds if the window gets the focus again during
    /// the next round.
    /// </summary>
    [Theory]
    [InlineData(2.5, false)]
    [InlineData(14, true)]
    public void EndedEventInvitesNobody(double days, bool refreshesSchedule)
    {
        // Faults are collected and asserted after the loop, so one run names each event that
        // fails.
        List<string> faults = [];
        foreach (var node in Nodes())
        {
            using var game = new TestGame();
            // The empty action leaves the events unjoined, whereas other tests pass JoinAllEvents
            // here. The player has then seen the introduction below but not accepted it.
            EventScenes.StartGame(game.Driver.Host, node, static () => { });
            var hallEvent = EventOf(node);
            AsyncQueue queue = new();
            hallEvent.QueueIntroduction(queue);
            queue.Start();
            game.Driver.RunSeconds(0.5f);
            UIManager.Instance.CloseAll(UILayer.Dialog);
            GameTime.Move(TimeSpan.FromDays(days));
            if (refreshesSchedule) Schedule.Instance.RefreshSchedule();
            // A hidden or missing button is fine and isn't tapped. If it is shown, whatever opens
            // after the tap must not contain a live "Start" label.
            if (((IHallButton)hallEvent).HallButton is { } button && button.IsShown()) button.Tapped();
            game.Driver.RunSeconds(0.5f);
            if (Host.Current.Screen.Descendants<Label>().Any(static label => label.IsLive && label.Text == I18N.GetText(TextId.Start)))
                faults.Add($"{node} still invites the player");
        }
        Assert.Empty(faults);
    }

    /// <summary>
    /// A race isn't offered when the time left is too short for the wins that it needs. A player who already knows it may still try.
    /// </summary>
    [Theory]
    [InlineData(ScheduleNode.ps_skyRush, 20)]
    [InlineData(ScheduleNode.ps_balloonFestival, 6)]
    [InlineData(ScheduleNode.ps_3stageTime, 30)]
    [InlineData(ScheduleNode.ps_100Race, 14)]
    [InlineData(ScheduleNode.ps_glacierQuest, 14)]
    public void RaceInvitesPlayersOnlyWhileThereIsTimeToWin(ScheduleNode node, int minutesToWin)
    {
        // The schedule below opens on 5 May at 08:00 for three days, which gives this end. It
        // repeats only after 365 days, so no later round interferes.
        DateTimeOffset end = new(2031, 5, 8, 8, 0, 0, TimeSpan.Zero);
        // One minute too few: a race that needs 20 minutes is visited at 07:41, with 19 left. This
        // game is disposed before the second visit starts its own.
        using (Visit(minutesToWin - 1))
        {
            Assert.False(IsInvited());
            Assert.False(Button().IsShown());
        }
        // One minute to spare: with 20 minutes needed, the visit is at 07:39 and 21 are left.
        using var game = Visit(minutesToWin + 1);
        Assert.True(IsInvited());
        UIManager.Instance.CloseAll(UILayer.Dialog);
        Assert.Equal("Start", Button().CallToAction!());
        // This drops the time left to one minute below the limit. The button stays because the
        // player has met the race, but it no longer calls for a start.
        GameTime.Move(TimeSpan.FromMinutes(2));
        Assert.True(Button().IsShown());
        Assert.Null(Button().CallToAction!());
        Button().Tapped();
        // The car race can't be started any more, because its stages have a fixed length.
        Assert.Equal(node != ScheduleNode.ps_3stageTime, IsInvited());
        Assert.Empty(game.LoggedProblems);

        // The caller owns the returned game and has to dispose it. Level, schedule and last
        // opening are set before the hall opens, since that is when invitations are decided.
        TestGame Visit(int minutesLeft)
        {
            var game = TestGame.AtLevel(60, at: end.AddMinutes(-minutesLeft));
            TestGame.SetSchedule(node, "2031-05-05 08:00", every: "365d", lasts: "3d");
            // Without this, the visit could count as a return after a long absence and bring up
            // the welcome-back pop-up.
            WelcomeBackModel.Instance.Data.LastOpenTime = GameTime.Now.Ticks;
            game.Driver.OpenHall();
            return game;
        }

        static bool IsInvited() => Host.Current.Screen.Descendants<UIEventStart>().Any(static view => view.IsOpen);

        // Looked up anew on each call, because the test runs two games one after the other.
        HallButtonInfo Button() => ((IHallButton)EventOf(node)).HallButton;
    }

    /// <summary>An invitation that is still open when its event ends shows "Continue", and a tap only closes it.</summary>
    [Fact]
    public void OpenInvitationOnlyContinuesOnceItsEventHasEnded()
    {
        int invitationCount = 0;
        foreach (var node in Nodes())
        {
            using var game = new TestGame();
            EventScenes.StartGame(game.Driver.Host, node, static () => { });
            bool hasQueueContinued = false;
            // The flag proves that closing the invitation hands control back to the queue. An
            // invitation that closed without doing so would hold up whatever is queued behind it.
            AsyncQueue queue = new() { complete = () => hasQueueContinued = true };
            EventOf(node).QueueIntroduction(queue);
            queue.Start();
            game.Driver.RunSeconds(1);
            // Events that introduce themselves in another way are skipped. Two open invitations at
            // once would make SingleOrDefault throw.
            if (Host.Current.Screen.Descendants<UIEventStart>().SingleOrDefault(static view => view.IsOpen) is not { } view) continue;
            invitationCount++;
            GameTime.Move(TimeSpan.FromDays(2.5));
            // The open view has to notice the end by itself, as nothing here refreshes the
            // schedule or reopens it.
            game.Driver.WaitForCountdowns();
            var button = view.Descendants<TextButton>().Single(static button => button.IsLive);
            Assert.True(button.Text.Text == "Continue", $"The button of {node} says \"{button.Text.Text}\".");
            game.Driver.Tap(button);
            game.Driver.RunSeconds(0.5f);
            Assert.True(hasQueueContinued, $"The invitation of {node} doesn't lead on.");
            Assert.False(UIManager.Instance.HasOpenView(UILayer.Dialog), $"The invitation of {node} stays open.");
        }
        // At least nine events must have got this far, or the skip above would hollow out the
        // test.
        Assert.True(invitationCount > 8, "Hardly any event invites at all.");
    }

    /// <summary>A page that is open when its event ends must stop offering levels, which no longer count.</summary>
    [Theory]
    [InlineData(2.5, false)]
    [InlineData(14, true)]
    public void NoPageOffersALevelAfterItsEventHasEnded(double days, bool refreshesSchedule)
    {
        int offeringCount = 0;
        List<string> faults = [];
        foreach (var node in Nodes())
        {
            using var game = new TestGame();
            EventScenes.StartGame(game.Driver.Host, node, EventScenes.JoinAllEvents);
            foreach (var race in Participants.All<IHundredRace>()) race.MarkTutorialAsSeen();
            game.Driver.RunSeconds(0.5f);
            ((IHallButton)EventOf(node)).HallButton.Tapped();
            // A page that offers no level within four seconds isn't a fault; it just doesn't
            // count. The checks after the jump in time still apply to it.
            if (game.Driver.RunUntil(static () => IsPlayOffered, timeout: 4)) offeringCount++;
            GameTime.Move(TimeSpan.FromDays(days));
            if (refreshesSchedule) Schedule.Instance.RefreshSchedule();
            const float untilTheEndIsShown = 4;
            game.Driver.RunSeconds(untilTheEndIsShown);
            // The page may stay open to show the end or a result, as long as it has no live "Play"
            // button.
            if (IsPlayOffered) faults.Add($"The page of {node} still offers a level");
            Assert.Empty(game.LoggedProblems);
        }
        Assert.True(offeringCount > 8, "Hardly any page offers a level at all.");
        Assert.Empty(faults);
    }

    /// <summary>The game can sleep until the next round, while a page is still looking for rivals in the old one.</summary>
    [Theory]
    [InlineData("sky-search")]
    [InlineData("car-search")]
    [InlineData("balloons-search")]
    public void SearchForRivalsEndsWithItsRound(string scene)
    {
        using var game = new TestGame();
        // The picture scene of that name puts this game straight into a running search.
        PictureSceneAttribute.FindAll(typeof(EventFeatures).Assembly)[scene](game.Driver.Host);
        game.Driver.FinishTransitions();
        Assert.True(IsSearching());
        // Fourteen days skip the rest of the round, so the search wakes up in a later one and must
        // not take that for its own.
        GameTime.Move(TimeSpan.FromDays(14));
        Schedule.Instance.RefreshSchedule();
        const float severalAttempts = 12;
        game.Driver.RunSeconds(severalAttempts);
        Assert.False(IsSearching());

        // Any open page counts as searching, so the page itself has to close; an idle page left on
        // screen would fail.
        static bool IsSearching() => Host.Current.Screen.Descendants<UIPage>().Any(static page => page.IsOpen);
    }

    /// <summary>An old round without any results must not delay the start of the current one.</summary>
    [Theory]
    [InlineData(ScheduleNode.ps_superRocket)]
    [InlineData(ScheduleNode.ps_fishingEvent)]
    [InlineData(ScheduleNode.ps_4chests)]
    [InlineData(ScheduleNode.ps_teamBattle)]
    [InlineData(ScheduleNode.ps_teamTreasure)]
    [InlineData(ScheduleNode.ps_teamHeist)]
    public void PlayerReturningWeeksLaterCanJoinOnTheFirstVisit(ScheduleNode node)
    {
        using var game = new TestGame();
        EventScenes.StartGame(game.Driver.Host, node, static () => { });
        var hallEvent = EventOf(node);
        TestGame.VisitHall(hallEvent);
        game.Driver.RunSeconds(0.5f);
        // The visit alone makes the player take part. Nothing is achieved afterwards, so the old
        // round ends without a result.
        Assert.True(hallEvent.IsTakingPart);
        UIManager.Instance.CloseAll(UILayer.Dialog);
        GameTime.Move(TimeSpan.FromDays(14));
        UIHallView.OnShow();
        // The welcome-back pop-up and the daily gift come first.
        for (int i = 0; i < 2; i++)
        {
            // RunUntil gives false if no dialog appears in time, so both pop-ups are required
            // here, one after the other.
            Assert.True(game.Driver.RunUntil(static () => UIManager.Instance.HasOpenView(UILayer.Dialog)));
            UIManager.Instance.CloseAll(UILayer.Dialog);
        }
        game.Driver.WaitForCountdowns();
        var emblem = Things.SpriteOf(((IHallButton)hallEvent).HallButton.Picture);
        // The button is recognised by its picture. Single also ensures that exactly one live
        // button of this event is in the hall.
        game.Driver.Tap(UIHallView.Instance!.Descendants<EventButton>().Single(button => button.IsLive && button.Icon.Sprite == emblem));
        game.Driver.FinishTransitions();
        // ActivityResult here would mean that the empty old round is still waiting and blocks the
        // new one.
        Assert.Equal(ActivityStatus.ActivityLive, Schedule.Instance.CheckActivityStatus(node, hallEvent.IsTakingPart));
        Assert.Empty(game.LoggedProblems);
    }

    [Theory]
    [InlineData(ScheduleNode.ps_balloonFestival)]
    [InlineData(ScheduleNode.ps_3stageTime)]
    [InlineData(ScheduleNode.ps_oneOnOne)]
    [InlineData(ScheduleNode.ps_hiddenTemple)]
    [InlineData(ScheduleNode.ps_glacierQuest)]
    [InlineData(ScheduleNode.ps_winStreak)]
    public void OldResultShowsEndedInsteadOfTheNextRoundsTime(ScheduleNode node)
    {
        using var game = new TestGame();
        EventScenes.StartGame(game.Driver.Host, node, EventScenes.JoinAllEvents);
        game.Driver.RunSeconds(0.5f);
        GameTime.Move(TimeSpan.FromDays(14));
        Schedule.Instance.RefreshSchedule();
        // The new round has time left, so a clock that asked the schedule would show that time.
        // The page belongs to the old round and must say "Ended".
        Assert.True(Schedule.Instance.GetSecondsLeft(node) > 0);
        ((IHallButton)EventOf(node)).HallButton.Tapped();
        game.Driver.FinishTransitions();
        var page = Host.Current.Screen.Descendants<UIPage>().Single(static page => page.IsOpen);
        Assert.Equal("Ended", page.Descendants<CountdownClock>().Single().Descendants<Label>().Single().Text);
    }

    /// <summary>
    /// A result can wait for a later visit. Until then, neither the hall nor the view before a level shows the old round as running.
    /// </summary>
    [Fact]
    public void EndedRoundIsNotShownAsRunningDuringTheNextOne()
    {
        int waitingResults = 0;
        List<string> faults = [];
        foreach (var node in Nodes())
        {
            using var game = new TestGame();
            EventScenes.StartGame(game.Driver.Host, node, EventScenes.JoinAllEvents);
            var hallEvent = EventOf(node);
            GameTime.Move(TimeSpan.FromDays(14));
            Schedule.Instance.RefreshSchedule();
            // With the queue disabled, this visit doesn't show the result, so it keeps waiting.
            // Events without the status ActivityResult have nothing to wait for and are skipped.
            hallEvent.QueueResult(new() { IsEnabled = false });
            if (Schedule.Instance.CheckActivityStatus(node, hallEvent.IsTakingPart) != ActivityStatus.ActivityResult) continue;
            waitingResults++;
            var button = ((IHallButton)hallEvent).HallButton;
            // Either sign is enough for a fault: a visible button with time left, or a summary
            // before a level. A visible button whose time is 0 is allowed.
            if (button.IsShown() && button.SecondsLeft!() > 0 || (hallEvent as ISummaryBeforeLevel)?.Summary is not null)
                faults.Add($"{node} looks as if it were still running");
        }
        Assert.True(waitingResults > 8, "Hardly any result waits at all.");
        Assert.Empty(faults);
    }

    /// <summary>A visit shows two results at most. Races that only start their next round must not count towards that limit.</summary>
    [Fact]
    public void RaceResultIsShownBeforeInvitationsToOtherRaces()
    {
        using var game = TestGame.AtLevel(60);
        ScheduleNode[] races = [ScheduleNode.ps_3stageTime, ScheduleNode.ps_oneOnOne, ScheduleNode.ps_skyRush];
        // Rounds last one day and start every second day, so the jump of two days below ends the
        // old round of all three races and lands in their next one.
        TestGame.SetSchedule(races.Select(static node => new ScheduleConfigDB
        {
            Id = $"{node}", Node = $"{node}", From = "2031-05-05 08:00", Every = "2d", Lasts = "1d",
        }));
        // Joins all three races, but only the sky race gets a rival and enough wins below. The
        // other two have no result to show and only start again.
        foreach (var hallEvent in Participants.All<IHallEvent>().Where(hallEvent => races.Contains(hallEvent.Node))) TestGame.VisitHall(hallEvent);
        game.Driver.RunSeconds(0.5f);
        UIManager.Instance.CloseAll(UILayer.Dialog);
        SkyRaceModel.Instance.StartWith([new() { UserId = "rival", Name = "Momo" }]);
        SkyRaceModel.Instance.CountWins(SkyRaceModel.WinsToFinish);

        GameTime.Move(TimeSpan.FromDays(2));
        WelcomeBackModel.Instance.Data.LastOpenTime = GameTime.Now.Ticks;
        UIHallView.OnShow();
        Assert.True(game.Driver.RunUntil(static () => UIManager.Instance.HasOpenView(UILayer.Dialog)));
        // The first dialog of the visit must be the sky race's result and not an invitation to one
        // of the others.
        Assert.True(UIManager.Instance.IsOpen<UISkyRaceView>());
        Assert.Empty(game.LoggedProblems);
    }

    /// <summary>
    /// Throws unless exactly one event uses the node.
    /// </summary>
    static IHallEvent EventOf(ScheduleNode node) => Participants.All<IHallEvent>().Single(hallEvent => hallEvent.Node == node);

    /// <summary>
    /// Evaluated on each read, so RunUntil can poll it. Only live buttons on open pages count, not
    /// those in other views.
    /// </summary>
    static bool IsPlayOffered => Host.Current.Screen.Descendants<UIPage>().Where(static page => page.IsOpen)
        .SelectMany(static page => page.Descendants<TextButton>()).Any(static button => button.IsLive && button.Text.Text == I18N.GetText(TextId.Play));
}
