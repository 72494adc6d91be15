/*
 * Plays visits to the hall and compares which news opens, in which order and on which visit. Most
 * tests put sample models and a schedule into a started game, set the player's level and history
 * and only then open the hall, which queues its news from them. The samples pass their steps to
 * Show, which notes a name in a shared list and opens a NoteView; closing that view lets the queue
 * go on. CloseViews closes these views and turns the list into a string, and ComeBack begins the
 * next visit. A few tests use real events and views instead.
 */
namespace Tumbletray.Game.Tests;

/// <summary>Tests the order of pop-ups in the hall and the buttons of running events.</summary>
[Collection(nameof(Window))]
public sealed class HallNewsTests : IDisposable
{
    readonly TestGame game = new();
    /// <summary>
    /// Holds names in the order in which steps began, not in which their views were closed.
    /// CloseViews empties it, so names noted before that call are part of its result.
    /// </summary>
    readonly List<string> shown = [];
    string closedViews = "";

    /// <summary>An event that lasts two days each week, and an offer every day.</summary>
    static readonly List<ScheduleConfigDB> schedule =
    [
        new() { Id = "event", Node = nameof(ScheduleNode.ps_hiddenTemple), From = "2031-05-05 08:00", Every = "7d", Lasts = "2d" },
        new() { Id = "sale", Node = nameof(ScheduleNode.ps_track), From = "2031-05-05 00:00", Every = "1d", Lasts = "1d", Pop = 1, Infos = { ["UI"] = "sale" } },
    ];

    /// <summary>
    /// The order matters, because the expected texts name the events in this order and some tests
    /// take just the first two.
    /// </summary>
    static readonly ScheduleNode[] eventNodes =
        [ScheduleNode.ps_skyRush, ScheduleNode.ps_oneOnOne, ScheduleNode.ps_fishingEvent, ScheduleNode.ps_3stageTime];

    public void Dispose() => game.Dispose();

    /// <summary>
    /// Takes part in each phase of a visit and names it in the shared list: "opened" for the
    /// introduction, "running" for the standing, "ended" for the result, "sale" for the offer and
    /// "last" for the hint at the end.
    /// </summary>
    class SampleEvent(HallNewsTests test) : IModel, IHallEvent, IHallSteps, IHallPopUps, IHallButton
    {
        /// <summary>
        /// Tests change these fields while the hall exists. The button reads them through functions
        /// and so sees new values without being rebuilt.
        /// </summary>
        public long Progress, Goal = 10;
        public int Stage;

        /// <summary>The delay in seconds before the service answers. The introduction waits for it.</summary>
        public float AnswerDelay;

        public ScheduleNode Node => ScheduleNode.ps_hiddenTemple;

        public bool IsTakingPart { get; set; }

        public void Init() { }

        public void QueueIntroduction(AsyncQueue queue) => queue.Add(next =>
        {
            // The event counts as introduced as soon as the step begins, not when its view is
            // closed. If the view is pushed aside and the visit ends, the next visit shows
            // "running" and not "opened" again.
            this.MarkAsIntroduced();
            // A late answer arrives outside the queue's own call. OpenAutomatically marks the view
            // as one that the player hasn't asked for, so that it ignores hasty taps just like a
            // view opened at once.
            if (AnswerDelay > 0) GameController.Instance.After(AnswerDelay, () => HallQueue.OpenAutomatically(() => test.Show("opened", next)));
            else test.Show("opened", next);
        });

        public void QueueResult(AsyncQueue queue)
        {
            // Participation ends when the result is queued, not when it is shown. SimpleEvent does
            // it the other way round.
            IsTakingPart = false;
            queue.Add(next => test.Show("ended", next));
        }

        public void QueueStanding(AsyncQueue queue) => queue.Add(next => test.Show("running", next));

        public void AddSteps(HallPhase phase, AsyncQueue queue)
        {
            // Hints come after all other phases, so "last" closes the list of a visit.
            if (phase == HallPhase.Hints) queue.Add(next => test.Show("last", next));
        }

        /// <summary>
        /// The name has to match the UI entry in the schedule's Infos, which decides on which days
        /// the pop-up is due.
        /// </summary>
        public IEnumerable<HallPopUp> HallPopUps => [new("sale", next => test.Show("sale", next))];

        public HallButtonInfo HallButton => new(HallSide.Right, 10, "star", () => { })
        {
            IsShown = () => IsTakingPart,
            SecondsLeft = () => Schedule.Instance.GetSecondsLeft(Node),
            Progress = () => (Progress, Goal),
            Stage = () => Stage,
            FlightTargets = [HallPlace.Hidden],
        };
    }

    /// <summary>An event with only an introduction, a result and a button. Several of them can run at the same time.</summary>
    class SimpleEvent(HallNewsTests test, ScheduleNode node) : IModel, IHallEvent, IHallButton
    {
        /// <summary>
        /// The node comes from the test, so several instances can stand for different events in one
        /// schedule.
        /// </summary>
        public ScheduleNode Node => node;

        public bool IsTakingPart { get; set; }

        public void Init() { }

        public void QueueIntroduction(AsyncQueue queue) => queue.Add(next =>
        {
            this.MarkAsIntroduced();
            test.Show($"{node}", next);
        });

        public void QueueResult(AsyncQueue queue) => queue.Add(next =>
        {
            // Participation ends only when the step runs. A result that finds no room in a visit
            // is therefore still owed and can be shown on a later one.
            IsTakingPart = false;
            test.Show($"{node}'s end", next);
        });

        /// <summary>
        /// Reading the progress of an event without the player throws, so the hall may ask for it
        /// only after the event has been started.
        /// </summary>
        public HallButtonInfo HallButton => new(HallSide.Right, 10, "star", () => test.shown.Add("page"))
        {
            IsShown = () => IsTakingPart,
            SecondsLeft = () => 60,
            Progress = () => IsTakingPart ? (1, 2) : throw new InvalidOperationException(),
        };
    }

    /// <summary>
    /// Offers one pop-up of each sort that the hall treats differently: a daily gift, one that is
    /// never due and two offers. The one that isn't due throws when opened, so a hall that ignored
    /// IsDue would be noticed.
    /// </summary>
    class SamplePopUps(HallNewsTests test) : IModel, IHallPopUps
    {
        public void Init() { }

        public IEnumerable<HallPopUp> HallPopUps =>
        [
            new("gift", next => test.Show("gift", next)) { Kind = PopUpKind.VisitGift },
            new("nothing", static _ => throw new InvalidOperationException()) { IsDue = static () => false },
            new("pack", next => test.Show("pack", next)) { Kind = PopUpKind.Offer },
            new("card", next => test.Show("card", next)) { Kind = PopUpKind.Offer },
        ];
    }

    class SampleOffer(HallNewsTests test) : IModel, IHallPopUps
    {
        public bool IsSoldOut;

        public void Init() { }

        /// <summary>
        /// IsDue reads the field when it is called, so selling out takes effect even after the
        /// pop-up has been queued.
        /// </summary>
        public IEnumerable<HallPopUp> HallPopUps => [new("pack", next => test.Show("pack", next)) { IsDue = () => !IsSoldOut }];
    }

    /// <summary>An event that fails when the hall asks whether it has news.</summary>
    class BrokenEvent : IModel, IHallEvent, IHallPopUps
    {
        public ScheduleNode Node => ScheduleNode.ps_building;

        /// <summary>
        /// Reading participation throws, while setting it does nothing, so the failure appears at
        /// the moment the hall looks for news.
        /// </summary>
        public bool IsTakingPart { get => throw new InvalidDataException(); set { } }

        public void Init() { }

        /// <summary>
        /// The name is the same as that of SampleOffer's pop-up, so the failing check must not take
        /// the working one with it.
        /// </summary>
        public IEnumerable<HallPopUp> HallPopUps => [new("pack", static next => next()) { IsDue = static () => throw new InvalidDataException() }];
    }

    /// <summary>Adds a button to the right side of the hall.</summary>
    class SampleButton : IModel, IHallButton
    {
        public void Init() { }

        public HallButtonInfo HallButton => new(HallSide.Right, 150, "star", static () => { }) { IsShown = static () => true };
    }

    /// <summary>
    /// Stands for any page that news can open. It closes when its large button is tapped or when a
    /// test hides it, and both let the queue continue.
    /// </summary>
    class NoteView : UIPopUp
    {
        public NoteView() => Children = [DarkBackground(), Button = new GameButton { Size = new(500), Tapped = Close }];

        public Button Button { get; }

        /// <summary>
        /// The queue's continuation runs on closing, so the next view can't open while this one is
        /// still there.
        /// </summary>
        public static void OnShow(Action next) => UIManager.Instance.Show<NoteView>(onClosed: next);
    }

    void Show(string name, Action next)
    {
        shown.Add(name);
        NoteView.OnShow(next);
    }

    /// <summary>
    /// Opens the hall for a player at level 13 with one sample event and a daily sale. Models,
    /// schedule and history have to be in place before OnShow, because the hall gathers its news
    /// from them. The event is returned so that a test can change it later.
    /// </summary>
    SampleEvent OpenHall()
    {
        var sampleEvent = new SampleEvent(this);
        game.StartUp();
        // Real events are left out, because one of them uses the sample event's schedule node.
        GameController.Instance.Models = [.. GameController.Instance.Models.Where(static model => model() is not IHallEvent), () => sampleEvent];
        TestGame.SetSchedule(schedule);
        UserModel.Instance.SetLevel(13);
        // The player isn't new and has already shown the other daily offer.
        PlayerHistory.Instance.DaysPlayed = 2;
        PlayerHistory.Instance.HasSeenCoinCardToday = true;
        UIHallView.OnShow();
        return sampleEvent;
    }

    /// <summary>Starts the game so that only the given models have something to show in the hall.</summary>
    void StartWith(params IEnumerable<IModel> models)
    {
        // MakeoverModel is named separately because it is neither an event nor a pop-up source by
        // its interfaces, but would still bring news of its own. OpenHall leaves it in, and one
        // test there relies on it.
        game.StartUp();
        GameController.Instance.Models =
        [
            .. GameController.Instance.Models.Where(static model => model() is not (IHallEvent or IHallPopUps or MakeoverModel)),
            .. models.Select(static model => (Func<IModel>)(() => model)),
        ];
    }

    /// <summary>Closes one view after another until no more open. Their names are in <see cref="closedViews"/> then.</summary>
    void CloseViews()
    {
        while (game.Driver.RunUntil(() => UIManager.Instance.IsOpen<NoteView>(), timeout: 3)) UIManager.Instance.Hide<NoteView>();
        // The loop ends after three seconds without a new view. The list is emptied here, so the
        // next call reports only what has begun since.
        closedViews = string.Join(" ", shown);
        shown.Clear();
    }

    /// <summary>
    /// Ends the current visit and begins another one. Tests that want the welcome-back pop-up open
    /// the hall themselves, because this method sets the last visit to the present and so hides any
    /// absence.
    /// </summary>
    void ComeBack()
    {
        UIHallView.OnClose();
        game.Driver.RunSeconds(0.5f);
        // Prevents the welcome-back pop-up and the other daily offer.
        PlayerHistory.Instance.RefreshDay();
        // The day is refreshed first, so that the mark belongs to the new day when a test has
        // moved the clock.
        PlayerHistory.Instance.HasSeenCoinCardToday = true;
        WelcomeBackModel.Instance.Data.LastOpenTime = GameTime.Now.Ticks;
        UIHallView.OnShow();
    }

    /// <summary>
    /// On a new machine the first pictures take seconds. Pop-ups that haven't appeared by then open later, and none is lost.
    /// </summary>
    [Fact]
    public void PlayButtonWorksWhilePopUpsWaitForTheirPictures()
    {
        VirtualDisplay.StartIfNeeded();
        using var window = new Window(game.Driver.Host, "test", (270, 540));
        // After this frame the game counts as visible, but no further pictures are drawn.
        window.RunFrame(1 / 60f);
        OpenHall();
        var play = HallHome.Instance!.GetLevelButton();
        // The view is open but still waits for its pictures, which never come because the window
        // draws nothing more. The tap below therefore has to reach the level button behind it.
        game.Driver.WaitFor<NoteView>();

        Action<bool>? answer = null;
        bool areRivalsThere = false;
        // Keeps the callback that the page hands out, so that the test can answer after the page
        // has been pushed aside.
        UIManager.Instance.GetView<NoteView>()!.AwaitRivals(callback => answer = callback, static () => 60, () => areRivalsThere = true);

        game.Driver.Tap(Driver.CentreOf(play));
        Assert.True(UIManager.Instance.IsOpen<UIBeforeLevel>());
        Assert.False(UIManager.Instance.IsOpen<NoteView>());
        // The answer that the page has asked for still reaches it.
        answer!(true);
        Assert.True(areRivalsThere);
        // The note must not return over the level page within this second. It comes back as soon
        // as that page is closed.
        game.Driver.RunSeconds(1);
        Assert.False(UIManager.Instance.IsOpen<NoteView>());
        UIBeforeLevel.OnClose();
        game.Driver.WaitFor<NoteView>(timeout: 1);

        // Now a level begins.
        game.Driver.Tap(Driver.CentreOf(play));
        UIBeforeLevel.OnClose();
        // Dropping the rest of the queue is what separates starting a level from merely closing
        // the level page: this time the note stays away.
        HallHome.Instance!.ClearNews();
        game.Driver.RunSeconds(1);
        Assert.False(UIManager.Instance.IsOpen<NoteView>());
        ComeBack();
        game.Driver.WaitFor<NoteView>();
        CloseViews();
        // "opened" was noted on the first visit and only once, although its view came up twice.
        // The event had been marked as introduced by then, so the second visit goes on with
        // "running".
        Assert.Equal("opened running sale last", closedViews);
        Assert.Empty(game.LoggedProblems);
    }

    [Fact]
    public void NothingPopsUpOverAMakeoverThatThePlayerHasOpened()
    {
        OpenHall();
        MakeoverModel.Instance.StartWithoutIntroduction();
        MakeoverModel.Instance.MarkStoryAsTold();
        UIMakeoverView.OnShow();
        // Two seconds would be enough for the first pop-up, but the queue has to wait as long as
        // the makeover is open. It then shows everything, with nothing lost.
        game.Driver.RunSeconds(2);
        Assert.Empty(shown);
        UIManager.Instance.Hide<UIMakeoverView>();
        CloseViews();
        Assert.Equal("opened sale last", closedViews);
    }

    [Fact]
    public void EventsAreIntroducedOnceAndOffersPopUpOnceADay()
    {
        OpenHall();
        CloseViews();
        Assert.Equal("opened sale last", closedViews);
        ComeBack();
        CloseViews();
        Assert.Equal("running last", closedViews);
        // A round lasts two days and had begun two hours before the test, so it is now over. The
        // new day also brings the sale again.
        GameTime.Move(TimeSpan.FromDays(2));
        ComeBack();
        CloseViews();
        Assert.Equal("ended sale last", closedViews);
        ComeBack();
        CloseViews();
        Assert.Equal("last", closedViews);
        // Two and five days make a full week, so the next round is running and is introduced like
        // the first.
        GameTime.Move(TimeSpan.FromDays(5));
        ComeBack();
        CloseViews();
        Assert.Equal("opened sale last", closedViews);
        Assert.Empty(game.LoggedProblems);
    }

    [Fact]
    public void EndOfAMissedRoundIsShownOneVisitBeforeTheNextRound()
    {
        OpenHall();
        CloseViews();
        Assert.Equal("opened sale last", closedViews);
        // A whole week leads straight from one round into the next, so the old result and the new
        // introduction are due together. The result goes first and the introduction waits for the
        // following visit, where the sale is missing because it has already been shown that day.
        GameTime.Move(TimeSpan.FromDays(7));
        ComeBack();
        CloseViews();
        Assert.Equal("ended sale last", closedViews);
        ComeBack();
        CloseViews();
        Assert.Equal("opened last", closedViews);
        Assert.Empty(game.LoggedProblems);
    }

    /// <summary>The player can buy the offer through its button while its pop-up is still queued.</summary>
    [Fact]
    public void QueuedPopUpOfASoldOutOfferIsSkipped()
    {
        var offer = new SampleOffer(this);
        StartWith(offer);
        TestGame.SetSchedule(new ScheduleConfigDB { Id = "pack", From = "2031-05-05 00:00", Every = "1d", Lasts = "1d", Pop = 1, Infos = { ["UI"] = "pack" } });
        UserModel.Instance.SetLevel(13);
        UIHallView.OnShow();
        // Two frames let the hall queue the pop-up without opening it yet.
        game.Driver.RunFrames(2);
        offer.IsSoldOut = true;
        CloseViews();
        Assert.Equal("", closedViews);
        // A skipped pop-up hasn't used up its turn for the day, so it appears once the offer can
        // be bought again.
        offer.IsSoldOut = false;
        ComeBack();
        CloseViews();
        Assert.Equal("pack", closedViews);
        Assert.Empty(game.LoggedProblems);
    }

    [Fact]
    public void BrokenEventHidesNoOtherNews()
    {
        // The broken event comes first, so an exception that escaped from it would keep the other
        // two from being asked. Logged problems aren't checked here, since this event is meant to
        // fail.
        StartWith(new BrokenEvent(), new SampleEvent(this), new SampleOffer(this));
        TestGame.SetSchedule(
            schedule[0],
            new() { Id = "pack", From = "2031-05-05 00:00", Every = "1d", Lasts = "1d", Pop = 1, Infos = { ["UI"] = "pack" } });
        UserModel.Instance.SetLevel(13);
        PlayerHistory.Instance.DaysPlayed = 2;
        UIHallView.OnShow();
        CloseViews();
        Assert.Equal("opened pack last", closedViews);
    }

    /// <summary>The player taps the level button while the result page is still waiting for its pictures.</summary>
    [Fact]
    public void ResultPutAsideByATapIsShownOnceOnTheNextVisit()
    {
        VirtualDisplay.StartIfNeeded();
        using var window = new Window(game.Driver.Host, "test", (270, 540));
        // After this frame the game counts as visible, but no further pictures are drawn.
        window.RunFrame(1 / 60f);
        game.StartUp();
        TestGame.SetSchedule(ScheduleNode.ps_100Race, from: "2031-05-05 08:00", every: "28d", lasts: "2d");
        UserModel.Instance.SetLevel(40, static () => UIHallView.OnShow());
        game.Driver.FinishTransitions();
        UIManager.Instance.CloseAll(UILayer.Dialog);
        LavaAdvModel.Instance.MarkAsIntroduced();
        // The player needs progress in the round, because a result is shown only to somebody who
        // took part.
        LavaAdvModel.Instance.FillWithSampleProgress();

        // The round lasts two days, so after three it is over and only its result is left to show.
        GameTime.Move(TimeSpan.FromDays(3));
        ComeBack();
        game.Driver.WaitFor<UILavaAdvView>();
        game.Driver.Tap(Driver.CentreOf(HallHome.Instance!.GetLevelButton()));
        Assert.False(UIManager.Instance.IsOpen<UILavaAdvView>());
        UIBeforeLevel.OnClose();
        ComeBack();
        game.Driver.WaitFor<UILavaAdvView>();
        UIManager.Instance.Hide<UILavaAdvView>();
        // The wait has to run out: a result that has been seen and closed must not open a second
        // time.
        Assert.False(game.Driver.RunUntil(UIManager.Instance.IsOpen<UILavaAdvView>, timeout: 5));
        Assert.Empty(game.LoggedProblems);
    }

    /// <summary>The toy clinic also closes the hall, and a quick player can open it before the first pop-up appears.</summary>
    [Fact]
    public void PopUpsStillQueuedFromTheLastVisitOpenOnlyOnce()
    {
        OpenHall();
        // The queue is filled by now, but its first view hasn't opened. The next visit must
        // replace these entries and not add the same ones again.
        game.Driver.RunFrames(2);
        ComeBack();
        CloseViews();
        Assert.Equal("opened sale last", closedViews);
        Assert.Empty(game.LoggedProblems);
    }

    /// <summary>A pop-up may stay open overnight while others wait behind it.</summary>
    [Fact]
    public void QueuedIntroductionIsDroppedIfItsEventHasEnded()
    {
        ScheduleNode[] twoNodes = [.. eventNodes.Take(2)];
        StartWith(twoNodes.Select(node => new SimpleEvent(this, node)));
        TestGame.SetSchedule(twoNodes.Select(static node => new ScheduleConfigDB
        {
            Id = $"{node}", Node = $"{node}", From = "2031-05-05 08:00", Every = "7d", Lasts = "2d",
        }));
        UserModel.Instance.SetLevel(13);
        // New players get one new event per visit, but this test needs a second introduction
        // waiting behind the first.
        PlayerHistory.Instance.DaysPlayed = 2;
        UIHallView.OnShow();
        game.Driver.WaitFor<NoteView>(timeout: 5);
        // Both rounds end after two days, while the first introduction is still open. Neither the
        // second one's introduction nor a result may follow, because the player never took part in
        // it.
        GameTime.Move(TimeSpan.FromDays(3));
        CloseViews();
        Assert.DoesNotContain("ps_oneOnOne", closedViews);
    }

    [Theory]
    [InlineData(4, false)]
    [InlineData(5, true)]
    public void ArrowAppearsOnlyForMoreThanFourButtons(int count, bool hasArrow)
    {
        // The same instance is repeated, and StartWith makes a model of each occurrence, so the
        // hall gets that many buttons.
        StartWith(Enumerable.Repeat(new SampleButton(), count));
        TestGame.SetSchedule();
        UIHallView.OnShow();
        game.Driver.FinishTransitions();
        // The one button directly inside a column is its arrow, while the event buttons lie
        // deeper. Both sides are checked, but the samples fill only the right one.
        var arrows = UIHallView.Instance!.Descendants<EventColumn>().Select(static column => column.Children.OfType<GameButton>().Single());
        Assert.Equal(hasArrow, arrows.Any(static arrow => arrow.Active));
    }

    [Fact]
    public void VisitShowsFewNewEventsAndOffersComeAlone()
    {
        // The position in this list becomes the Pop number, from 1 for "nothing" to 4 for "gift".
        // The gift is nevertheless shown before the offers, so its kind counts for more than its
        // number.
        string[] popUps = ["nothing", "pack", "card", "gift"];
        StartWith([.. eventNodes.Select(node => new SimpleEvent(this, node)), new SamplePopUps(this), new SampleButton()]);
        TestGame.SetSchedule(
        [
            .. eventNodes.Select(static node => new ScheduleConfigDB { Id = $"{node}", Node = $"{node}" }),
            new() { Id = "film", Node = nameof(ScheduleNode.n_lvComplete), ACTION = "interstitial" },
            .. popUps.Select(static (name, i) => new ScheduleConfigDB
            {
                Id = name, From = "2031-05-05 00:00", Every = "1d", Lasts = "1d", Pop = i + 1, Infos = { ["UI"] = name },
            }),
        ]);
        UserModel.Instance.SetLevel(13);
        UIHallView.OnShow();

        // A new player sees one new event per visit. The others have a button that starts them.
        CloseViews();
        Assert.Equal("ps_skyRush", closedViews);
        game.Driver.RunSeconds(1.1f);
        // These queries are evaluated anew on each use. That is why the same variable gives three
        // start buttons now and two after one event has been started.
        var buttons = UIHallView.Instance!.Descendants<EventButton>().Where(static button => button.IsLive);
        var starts = buttons.Where(static button => button.Descendants<Label>().Any(static label => label.Text == "Start"));
        Assert.Equal(3, starts.Count());
        // This is the fourth of five buttons, so an arrow has to bring it into view.
        game.Driver.Tap(starts.Last().AncestorOrSelf<EventColumn>()!.Children.OfType<GameButton>().Single());
        game.Driver.FinishTransitions();
        game.Driver.Tap(starts.Last());
        CloseViews();
        Assert.Equal("ps_3stageTime", closedViews);
        game.Driver.RunSeconds(1.1f);
        Assert.Equal(2, starts.Count());

        PlayerHistory.Instance.DaysPlayed = 2;
        ComeBack();
        CloseViews();
        Assert.Equal("ps_oneOnOne gift", closedViews);
        // Only ps_fishingEvent is left to introduce, because ps_3stageTime was started by hand.
        // The offers stay away beside a new event and appear only on the visits below that have no
        // other news.
        ComeBack();
        CloseViews();
        Assert.Equal("ps_fishingEvent", closedViews);
        // No offers are shown on the first day.
        PlayerHistory.Instance.DaysPlayed = 1;
        ComeBack();
        CloseViews();
        Assert.Equal("", closedViews);
        PlayerHistory.Instance.DaysPlayed = 2;
        // Nor are they shown after a video that the player didn't ask for.
        UserModel.Instance.SetLevel(21);
        ADManager.Instance.ShowInterstitial(ScheduleNode.n_lvComplete);
        game.Driver.WaitFor<UIFilmView>();
        game.Driver.Tap(UIManager.Instance.GetView<UIFilmView>()!.CloseBtn);
        ComeBack();
        CloseViews();
        Assert.Equal("", closedViews);
        ComeBack();
        CloseViews();
        // Only one offer fits into a visit. The next one in the order of Pop numbers follows on
        // the next visit.
        Assert.Equal("pack", closedViews);
        ComeBack();
        CloseViews();
        Assert.Equal("card", closedViews);

        // After a long absence, only the welcome-back pop-up and the daily gift are shown.
        GameTime.Move(TimeSpan.FromDays(7));
        // ComeBack would set the last visit to now and prevent the welcome, so the hall is closed
        // and opened by hand.
        UIHallView.OnClose();
        game.Driver.RunSeconds(0.5f);
        UIHallView.OnShow();
        game.Driver.WaitFor<UIWelcomBack>();
        UIManager.Instance.Hide<UIWelcomBack>();
        CloseViews();
        Assert.Equal("gift", closedViews);
        ComeBack();
        CloseViews();
        Assert.Equal("pack", closedViews);
        Assert.Empty(game.LoggedProblems);
    }

    [Fact]
    public void NewsOfARunningEventWaitForTheVisitAfterTwoResults()
    {
        var sampleEvent = new SampleEvent(this);
        ScheduleNode[] twoNodes = [.. eventNodes.Take(2)];
        StartWith([.. twoNodes.Select(node => new SimpleEvent(this, node)), sampleEvent]);
        TestGame.SetSchedule(
        [
            schedule[0], .. twoNodes.Select(static node => new ScheduleConfigDB
            {
                Id = $"{node}", Node = $"{node}", From = "2031-05-05 08:00", Every = "7d", Lasts = "1d",
            }),
        ]);
        UserModel.Instance.SetLevel(13);
        // All three events are marked as known, so none is introduced. A day later the two short
        // rounds are over, while the sample event has a day left.
        foreach (var hallEvent in Participants.All<IHallEvent>()) hallEvent.MarkAsIntroduced();
        GameTime.Move(TimeSpan.FromDays(1));
        PlayerHistory.Instance.DaysPlayed = 2;
        UIHallView.OnShow();
        CloseViews();
        // Two results fill the visit, so the standing of the running event has to wait. The hint
        // isn't counted and still appears.
        Assert.Equal("ps_skyRush's end ps_oneOnOne's end last", closedViews);
        ComeBack();
        CloseViews();
        Assert.Equal("running last", closedViews);
        Assert.Empty(game.LoggedProblems);
    }

    [Theory]
    [InlineData(false, false, "tasks vault")]
    [InlineData(true, false, "tasks")]
    [InlineData(false, true, "cup tasks")]
    public void OneNewThingIsShownAfterAVideoOrARunningEvent(bool hasSeenAd, bool hasCup, string expected)
    {
        StartWith();
        PlayerHistory.Instance.DaysPlayed = 2;
        AsyncQueue queue = new();
        // The budget is tested without the hall. It has room for two things: a video takes one
        // place, and so does the cup's standing, which leaves only "tasks" of the two
        // introductions. The standing goes first because it is added first.
        VisitBudget budget = new(queue, isWelcomed: false, hasSeenAd);
        if (hasCup) budget.Add([next => Show("cup", next)], HallPhase.Standings);
        foreach (string name in (string[])["tasks", "vault"]) budget.Add([next => Show(name, next)], HallPhase.Introductions, isPopUp: true);
        queue.Start();
        CloseViews();
        Assert.Equal(expected, closedViews);
    }

    /// <summary>Otherwise a player with one level a day would miss the gift, and the week's gifts would start over.</summary>
    [Fact]
    public void DailyGiftIsShownBesideANewAndARunningEvent()
    {
        var sampleEvent = new SampleEvent(this);
        StartWith(sampleEvent, new SimpleEvent(this, eventNodes[0]), new SamplePopUps(this));
        TestGame.SetSchedule(
        [
            schedule[0], new() { Id = "other", Node = $"{eventNodes[0]}" },
            new() { Id = "gift", From = "2031-05-05 00:00", Every = "1d", Lasts = "1d", Pop = 1, Infos = { ["UI"] = "gift" } },
        ]);
        UserModel.Instance.SetLevel(13);
        PlayerHistory.Instance.DaysPlayed = 2;
        Schedule.Instance.RefreshSchedule();
        // The sample event counts as known and so adds its standing, while the other one is still
        // new. The gift has to find a place beside both.
        sampleEvent.MarkAsIntroduced();
        UIHallView.OnShow();
        CloseViews();
        Assert.Equal("ps_skyRush gift running last", closedViews);
        ComeBack();
        CloseViews();
        // The gift has had its turn for today, and SimpleEvent has no standing to show once it is
        // introduced.
        Assert.Equal("running last", closedViews);
        Assert.Empty(game.LoggedProblems);
    }

    [Fact]
    public void WelcomeBackVisitShowsOneResultAndLaterVisitsTheOthers()
    {
        // The player takes part in all four events from the start, so each of them owes a result
        // when its round is over.
        StartWith(eventNodes.Select(node => new SimpleEvent(this, node) { IsTakingPart = true }).ToArray());
        TestGame.SetSchedule(eventNodes.Select(static node => new ScheduleConfigDB
        {
            Id = $"{node}", Node = $"{node}", From = "2031-05-05 08:00", Every = "28d", Lasts = "2d",
        }));
        UserModel.Instance.SetLevel(13);
        Schedule.Instance.RefreshSchedule();
        // Seven days exceed the rounds of two days and also count as a long absence, so the
        // welcome and four results are due at once.
        GameTime.Move(TimeSpan.FromDays(7));
        UIHallView.OnShow();
        game.Driver.WaitFor<UIWelcomBack>();
        UIManager.Instance.Hide<UIWelcomBack>();
        CloseViews();
        Assert.Equal("ps_skyRush's end", closedViews);
        ComeBack();
        CloseViews();
        // The results are spread as one, two and one over three visits. Those that had no room
        // keep their participation and so aren't forgotten.
        Assert.Equal("ps_oneOnOne's end ps_fishingEvent's end", closedViews);
        ComeBack();
        CloseViews();
        Assert.Equal("ps_3stageTime's end", closedViews);
        Assert.Empty(game.LoggedProblems);
    }

    /// <summary>
    /// New events start nearly every day, but a player with one level a day sees the hall only twice. Team events are left out.
    /// </summary>
    [Fact]
    public void DailyPlayerSeesEveryEventInSixWeeksAndTheFirstMakeover()
    {
        game.StartUp();
        TutorialModel.Instance.SkipAll();
        PlayerHistory.Instance.DaysPlayed = 2;
        UserModel.Instance.SetLevel(70);
        // The list is copied because events are removed from it as they go live. Events without
        // schedule entries are left out, since they could never start.
        var notIntroduced = Participants.All<IHallEvent>()
            .Where(static hallEvent => hallEvent is not (ITeamEvent or TeamOfferModel) && ScheduleTable.Instance.HasEntries($"{hallEvent.Node}")).ToList();
        // Six weeks with two visits a day make 84 visits. Whatever opens is closed at once, so an
        // event can use a visit only if the hall gives it a place.
        for (int day = 0; day < 42; day++)
        {
            for (int visit = 0; visit < 2; visit++)
            {
                UIHallView.OnShow();
                while (game.Driver.RunUntil(static () => UIManager.Instance.HasOpenView(UILayer.Dialog), timeout: 2))
                    UIManager.Instance.CloseAll(UILayer.Dialog);
                notIntroduced.RemoveAll(static hallEvent =>
                    Schedule.Instance.CheckActivityStatus(hallEvent.Node, hallEvent.IsTakingPart) == ActivityStatus.ActivityLive);
                UIHallView.OnClose();
                game.Driver.RunSeconds(0.5f);
            }
            if (day == 5) Assert.True(MakeoverModel.Instance.IsRunning);
            GameTime.Move(TimeSpan.FromDays(1));
        }
        // The nodes are compared rather than the events, so a failure names what the player never
        // saw.
        Assert.Empty(notIntroduced.Select(static hallEvent => hallEvent.Node));
        Assert.Empty(game.LoggedProblems);
    }

    /// <summary>
    /// A tap meant for the hall must not hit a pop-up that has just opened. A press that began before still taps its button first.
    /// </summary>
    [Theory]
    [InlineData(0)]
    [InlineData(0.3f)]
    public void NewPopUpIgnoresTapsThatWereMeantForTheHall(float answerDelay)
    {
        OpenHall().AnswerDelay = answerDelay;
        bool isOpen = game.Driver.RunUntil(UIManager.Instance.IsOpen<NoteView>);
        // The view has only just opened, so this tap comes too early and must be ignored. The next
        // one is aimed at its button and closes it.
        game.Driver.Tap(Vector2.Zero);
        Assert.True(isOpen);
        Assert.True(UIManager.Instance.IsOpen<NoteView>());
        game.Driver.Tap(UIManager.Instance.GetView<NoteView>()!.Button);
        Assert.False(UIManager.Instance.IsOpen<NoteView>());

        var input = game.Driver.Host.Input;
        // The press begins before the next pop-up and is held for half a second. That pop-up has
        // to wait, because otherwise the release would hit it instead of the level button.
        input.Press(Driver.CentreOf(HallHome.Instance!.GetLevelButton()));
        game.Driver.RunSeconds(0.5f);
        input.Release();
        game.Driver.RunSeconds(1);
        Assert.True(UIManager.Instance.IsOpen<UIBeforeLevel>());
        Assert.Equal(["opened"], shown);
        // Views that the player has opened react to taps at once.
        UIBeforeLevel.OnClose();
        UIBeforeLevel.OnShow();
        game.Driver.Tap(Driver.CentreOf(UIManager.Instance.GetView<UIBeforeLevel>()!.StartButton));
        Assert.False(UIManager.Instance.IsOpen<UIBeforeLevel>());
        Assert.Equal(["opened"], shown);
    }

    [Fact]
    public void MissedEndOfAMakeoverIsReportedOnTheNextVisit()
    {
        game.StartUp();
        // Only the daily gift and the makeover stay in the schedule, so no other news can get in
        // the way of the views expected here.
        TestGame.SetSchedule(ScheduleTable.Instance.Entries.Where(static entry => entry.Id == "signIn" || entry.Node == nameof(ScheduleNode.ps_buildingEvent)).ToArray());
        UserModel.Instance.SetLevel(20);
        PlayerHistory.Instance.DaysPlayed = 2;
        var makeover = MakeoverModel.Instance;

        makeover.StartWithoutIntroduction();
        GameTime.Move(TimeSpan.FromDays(8));
        UIHallView.OnShow();
        Assert.True(game.Driver.RunUntil(() => Says<UIWelcomBack>("The makeover ran out of time.")));
        UIManager.Instance.Hide<UIWelcomBack>();
        game.Driver.WaitFor<UISignView>();
        UIManager.Instance.Hide<UISignView>();
        SignModel.Instance.TrySigned(1);
        // The welcome has already reported the end, so no toast may repeat it.
        Assert.False(game.Driver.RunUntil(() => UIManager.Instance.IsOpen<UIToast>(), timeout: 3));

        makeover.StartWithoutIntroduction();
        // One reward has been received this time, which is why the message below mentions keeping
        // them.
        makeover.Data.AcitityRewardStateList[0].IsRecived = true;
        makeover.Data.ResultTime = GameTime.Seconds + 3600;
        // The makeover ends after one hour. Two hours are too short for a welcome, so the end is
        // told in a toast instead.
        GameTime.Move(TimeSpan.FromHours(2));
        ComeBack();
        Assert.True(game.Driver.RunUntil(() => Says<UIToast>("The makeover ran out of time. You keep your rewards!")));
        Assert.Empty(game.LoggedProblems);

        static bool Says<T>(string text) where T : UIPanel, new() => UIManager.Instance.IsOpen<T>()
            && UIManager.Instance.GetView<T>()!.Descendants<Label>().Any(label => label.IsLive && label.Text == text);
    }

    [Fact]
    public void StartingALevelCancelsTheRemainingPopUps()
    {
        OpenHall();
        game.Driver.WaitFor<NoteView>();
        // Closing the first view lets the queue go on, and the level starts before the next view
        // can open. "sale" and "last" must then never appear.
        UIManager.Instance.Hide<NoteView>();
        Assert.True(HallHome.Instance!.EnterLevel());
        Assert.True(game.Driver.RunUntil(() => RunningLevel.Instance.CanPickObjects, timeout: 6));
        Assert.Equal(["opened"], shown);
        Assert.False(UIManager.Instance.IsOpen<NoteView>());
    }

    [Fact]
    public void NewDayOpensNoPopUpsWhileALevelIsStarting()
    {
        OpenHall();
        CloseViews();
        Assert.True(HallHome.Instance!.EnterLevel());
        game.Driver.Tap(Vector2.Zero);
        GameTime.Move(TimeSpan.FromDays(1));
        // The event is sent by hand so that the game notices the new day right now, while the
        // level is still starting.
        EventGlobal.DispatchEvent(EventGlobal.EverySecond);
        Assert.True(game.Driver.RunUntil(() => RunningLevel.Instance.CanPickObjects, timeout: 6));
        Assert.Empty(shown);
    }

    [Fact]
    public void EventButtonCountsDownAndUpdatesItsBarAfterRewardsHaveLanded()
    {
        var sampleEvent = OpenHall();
        CloseViews();
        game.Driver.RunSeconds(1.1f);
        // The round lasts two days and began two hours ago.
        Assert.True(IsShown("1d 22h"));
        Assert.True(IsShown("0/10"));

        UIHallView.OnClose();
        game.Driver.RunFrames(2);
        // The values change while the hall is closed. On the next visit the bar still shows the
        // old state, as if the rewards were on their way, and moves to 3/20 afterwards.
        sampleEvent.Progress = 3;
        sampleEvent.Goal = 20;
        sampleEvent.Stage = 1;
        UIHallView.OnShow();
        game.Driver.RunSeconds(0.4f);
        Assert.True(IsShown("0/10"));
        Assert.True(game.Driver.RunUntil(() => IsShown("3/20"), timeout: 4));

        // The next stage has the same goal. The bar fills up first and then starts again from zero.
        sampleEvent.Progress = 0;
        sampleEvent.Stage = 2;
        Assert.True(game.Driver.RunUntil(() => IsShown("20/20"), timeout: 3));
        Assert.True(game.Driver.RunUntil(() => IsShown("0/20"), timeout: 3));

        // A new round doesn't wait for rewards.
        UIHallView.OnClose();
        game.Driver.RunFrames(2);
        sampleEvent.Goal = 5;
        // The stage falls from 2 to 1, which can't happen within a round. The bar therefore takes
        // the new values at once and doesn't fill up first.
        sampleEvent.Stage = 1;
        UIHallView.OnShow();
        game.Driver.RunSeconds(0.4f);
        Assert.True(IsShown("0/5"));

        // Of the remaining day and 22 hours this leaves 61 seconds, shown as 01:01. Moving by
        // another 61 reaches the end exactly.
        GameTime.Move(TimeSpan.FromDays(2) - TimeSpan.FromHours(2) - TimeSpan.FromSeconds(61));
        game.Driver.RunSeconds(1.1f);
        Assert.True(IsShown("01:01"));
        GameTime.Move(TimeSpan.FromSeconds(61));
        game.Driver.RunSeconds(1.1f);
        Assert.True(IsShown("Ended"));

        static bool IsShown(string text) => UIHallView.Instance!.Descendants<Label>().Any(label => label.IsLive && label.Text == text);
    }
}
