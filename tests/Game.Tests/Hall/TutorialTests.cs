/*
 * Plays the tutorials in a simulated game and checks when their steps begin, advance and end. The
 * constructor starts a new TestGame for each test, because xUnit creates the class anew each time.
 * A test then either asks the tutorial model for a step directly or opens a level or the hall,
 * while game.Driver lets time pass and taps as a player would. Tutorials of an event are checked
 * differently: they run in a view built by hand and react to messages sent through EventGlobal.
 * The last two tests measure where the hint is drawn.
 */
namespace Tumbletray.Game.Tests;

public sealed class TutorialTests : IDisposable
{
    /// <summary>
    /// The steps from FirstTap to LastTap have consecutive IDs, 1100000 to 1100002, and the tests
    /// count through them.
    /// </summary>
    const int FirstTap = 1100000, LastTap = 1100002, Magnet = 1000010;

    readonly TestGame game = new();
    /// <summary>
    /// The instance can be kept for the whole test because no test here restarts the game.
    /// </summary>
    readonly TutorialModel tutorials;
    /// <summary>
    /// Names are added in the order in which the callbacks arrive, so comparing the whole list also
    /// reveals a callback that comes twice or too early.
    /// </summary>
    readonly List<string> callbacks = [];

    public TutorialTests()
    {
        game.StartUp();
        tutorials = TutorialModel.Instance;
    }

    public void Dispose() => game.Dispose();

    void Show(int id, string name) => tutorials.ShowStep(id, () => callbacks.Add(name));

    [Fact]
    public void EveryRequestForATutorialStepGetsOneCallback()
    {
        Show(TutorialModel.CardStep, "first");
        Show(TutorialModel.CardStep, "second");
        Assert.Empty(callbacks);
        // Two requests for the same step wait in line. After both calls each has been answered,
        // the earlier one first.
        tutorials.CompleteStep();
        tutorials.CompleteStep();
        Assert.Equal(["first", "second"], callbacks);

        // The callback also comes if the step is already finished, doesn't exist or is replaced by another one.
        Show(TutorialModel.CardStep, "known");
        Show(-5, "unknown");
        Show(FirstTap, "replaced");
        Show(LastTap, "last");
        // "last" is missing because its step is still being shown and nothing has completed it.
        Assert.Equal(["first", "second", "known", "unknown", "replaced"], callbacks);
    }

    [Fact]
    public void FirstLevelsTutorialCanRepeatButLaterOnesAreShownOnce()
    {
        Show(FirstTap, "taps");
        // One request covers the whole chain: completing 1100000 leads to 1100001 and then
        // 1100002, yet the caller gets a single callback.
        for (int step = FirstTap; step <= LastTap; step++)
        {
            Assert.Equal(step, tutorials.CurrentStep!.ID);
            tutorials.CompleteStep();
        }
        Assert.Equal(["taps"], callbacks);
        Assert.True(tutorials.IsDone(FirstTap));
        tutorials.ClearGuide();
        Assert.False(tutorials.IsDone(FirstTap));

        // Nothing was completed since ClearGuide, so here it is the level alone that makes the
        // first tutorial count as done.
        UserModel.Instance.SetLevel(3);
        Assert.True(tutorials.IsDone(FirstTap));
        Assert.False(tutorials.IsDone(Magnet));
        Show(Magnet, "magnet");
        tutorials.CompleteStep();
        tutorials.ClearGuide();
        // Unlike the first tutorial, this one stays done although ClearGuide was called after it.
        Assert.True(tutorials.IsDone(Magnet));
    }

    [Fact]
    public void FirstLevelHelpsPlayersWhoHesitate()
    {
        RunningLevel.StartAttempt();
        foreach (int step in new[] { FirstTap, FirstTap + 1, LastTap, TutorialModel.CardStep })
        {
            // The steps must come in exactly this order. Each is tapped where its target is after
            // the extra half second, so a target that still moves at first is not missed.
            Assert.True(game.Driver.RunUntil(() => tutorials.CurrentStep?.ID == step, timeout: 6));
            game.Driver.RunSeconds(0.5f);
            game.Driver.Tap(UIManager.Instance.GetView<UIGuideView>()!.TargetPosition);
        }
        // After each of the first two ducks the player does nothing, and a step must appear by
        // itself within 3 seconds.
        for (int i = 0; i < 2; i++)
        {
            Take("duck");
            Assert.True(game.Driver.RunUntil(() => tutorials.CurrentStep is not null, timeout: 3));
        }
        Take("duck");
        // This is longer than the 3 seconds within which help appeared before, so a step that was
        // merely late would be noticed.
        game.Driver.RunSeconds(4);
        Assert.Null(tutorials.CurrentStep);

        // Players who have understood the game get no more help.
        for (int i = 0; i < 3; i++) Take("apple");
        Assert.True(game.Driver.RunUntil(() => RunningLevel.Instance.IsWin, timeout: 3));
        Assert.Null(tutorials.CurrentStep);
        Assert.Empty(game.LoggedProblems);

        // Taps the first object of that name that the tutorial allows and that has a tap point.
        // Objects without a tap point are skipped. If none is left, First throws and the test
        // fails.
        void Take(string name)
        {
            var level = RunningLevel.Instance;
            var objects = level.Objects.Where(boardObject => boardObject.Name == name && level.Tutorials.CanPick(boardObject));
            game.Driver.Tap(objects.Select(LevelPlayer.TapPointOf).First(static point => point is not null)!.Value);
            game.Driver.RunSeconds(0.3f);
        }
    }

    /// <summary>On a slow machine, the board accepts taps for a noticeable time before the tutorial begins.</summary>
    [Fact]
    public void BoardStaysOpenForAPlayerWhoIsFasterThanTheTutorial()
    {
        RunningLevel.StartAttempt();
        var level = RunningLevel.Instance;
        // The taps follow as soon as the board accepts them, without waiting for a tutorial step,
        // which makes this player faster than the tutorial.
        Assert.True(game.Driver.RunUntil(() => level.CanPickObjects));
        string name = level.Targets.ElementAt(2).Name;
        for (int i = 0; i < 3; i++)
        {
            // The object is looked up again in each round, since the previous one has been picked.
            var target = level.Objects.First(boardObject => boardObject.Name == name && level.Tutorials.CanPick(boardObject));
            game.Driver.Tap(LevelPlayer.TapPointOf(target)!.Value);
            game.Driver.RunSeconds(0.3f);
        }
        Assert.True(game.Driver.RunUntil(() => level.CanPickObjects, timeout: 1));
        Assert.Empty(game.LoggedProblems);
    }

    [Fact]
    public void FirstStarLeadsToTheHomeBeforeOtherPopUps()
    {
        UserModel.Instance.AddCurrency(1, ItemType.Star, ChangeReason.GM);
        UserModel.Instance.SetLevel(13);
        UIHallView.OnShow();
        UIHallView.Instance!.Scenery.Preload();
        // Waits for whichever comes first. If a dialog opened before the tutorial, CurrentStep
        // would be null and the tap below would fail, which is how the order is checked.
        Assert.True(game.Driver.RunUntil(
            () => tutorials.CurrentStep is not null || UIManager.Instance.HasOpenView(UILayer.Dialog), timeout: 5));
        game.Driver.RunSeconds(0.5f);
        game.Driver.Tap(UIManager.Instance.Find(tutorials.CurrentStep!.Path)!);
        game.Driver.WaitFor<UIBuildHomeView>(timeout: 2);
    }

    /// <summary>
    /// Escape first dismisses the hand that suggests the next level. On any other page of the hall, it leads back to the home.
    /// </summary>
    [Fact]
    public void EscapeDismissesTheHintAndReturnsToTheHome()
    {
        UserModel.Instance.SetLevel(5);
        UIHallView.OnShow();
        Assert.True(game.Driver.RunUntil(() => tutorials.CurrentStep is not null, timeout: 5));
        game.Driver.RunSeconds(0.5f);
        Host.Current.Input.PressKey(Key.Escape);
        game.Driver.RunFrames(5);
        Assert.Null(tutorials.CurrentStep);
        UIHallView.Instance!.ShowPage(HallTab.Team, hasSound: false);
        game.Driver.RunSeconds(1);
        Host.Current.Input.PressKey(Key.Escape);
        game.Driver.RunFrames(5);
        Assert.Equal(HallTab.Main, UIHallView.Instance.CurrentPage);
    }

    /// <summary>Otherwise the tutorial would wait for something that is gone and block all input.</summary>
    [Fact]
    public void TutorialDoesNotStartForAPopUpThatIsAlreadyClosed()
    {
        const int withNewBooster = 13;
        UserModel.Instance.SetLevel(withNewBooster);
        // The second round is the control: the same pop-up at the same level does start a tutorial
        // if it stays open, so the first round doesn't pass merely because there is nothing to
        // show.
        foreach (bool staysOpen in new[] { false, true })
        {
            UIBeforeLevel.OnShow();
            game.Driver.RunSeconds(0.1f);
            if (!staysOpen) UIManager.Instance.Hide<UIBeforeLevel>();
            game.Driver.FinishTransitions();
            Assert.Equal(staysOpen, tutorials.CurrentStep is not null);
        }
    }

    [Fact]
    public void HallAsksPlayersWithoutANameToChooseOne()
    {
        // Without schedule entries, no scheduled event can claim the first step in the hall.
        ScheduleTable.Instance.SetEntries([]);
        UserModel.Instance.SetLevel(Consts.SetNameOpenLevel);
        UIHallView.OnShow();
        Assert.True(game.Driver.RunUntil(() => tutorials.CurrentStep is not null, timeout: 5));
        game.Driver.RunSeconds(0.5f);
        // The ID is kept because CurrentStep becomes null once the dialog is open.
        int step = tutorials.CurrentStep!.ID;
        game.Driver.Tap(UIManager.Instance.Find(tutorials.CurrentStep.Path)!);
        // A game that ends before the dialog has opened asks again the next time.
        Assert.False(UIManager.Instance.IsOpen<UISettingName>());
        Assert.False(tutorials.IsDone(step));
        game.Driver.WaitFor<UISettingName>(timeout: 2);
        Assert.Null(tutorials.CurrentStep);
        UIManager.Instance.CloseAll(UILayer.Dialog);
        UIHallView.OnClose();
        UIHallView.OnShow();
        game.Driver.RunSeconds(5);
        // Another step, or none, is fine here. Only the request for a name must not come back.
        Assert.NotEqual(step, tutorials.CurrentStep?.ID);
        Assert.Empty(game.LoggedProblems);
    }

    [Fact]
    public void EventTutorialAdvancesByTapsAndByMessagesOfTheEvent()
    {
        var view = Host.Current.Screen.Add(new RectNode { Anchor = Anchor.Fill });
        // Empty nodes stand for the parts of the event's view. The guide is given their parent and
        // highlights them by name.
        foreach (string part in new[] { "RunClickCom", "RunBk", "TensionBk", "DisText" }) view.Add(new RectNode(part) { Size = new(100) });
        List<GuideEvent> messages = [];
        foreach (var message in new[] { GuideEvent.FishV_GShowRound, GuideEvent.FishG_VEndGuid }) EventGlobal.AddEvent(message, _ => messages.Add(message));
        int ended = 0;
        view.Add(new UIActivityGuideView("FishViewModel", view, () => ended++));
        game.Driver.RunSeconds(0.5f);

        Assert.Equal("RunClickCom", HighlightedPart());
        // A tap doesn't finish the first step. Only the message FishV_GStart does.
        Tap();
        Assert.Equal("RunClickCom", HighlightedPart());
        EventGlobal.DispatchEvent(GuideEvent.FishV_GStart);
        game.Driver.RunSeconds(0.5f);
        Assert.Equal("RunBk", HighlightedPart());
        // Here the tap does finish the step, and the tutorial tells the event so with
        // FishV_GShowRound.
        Tap();
        Assert.Equal([GuideEvent.FishV_GShowRound], messages);

        // The tutorial highlights nothing until the event has reached the next step.
        Assert.Equal("", HighlightedPart());
        EventGlobal.DispatchEvent(GuideEvent.FishV_GShowDis);
        game.Driver.RunSeconds(0.5f);
        foreach (string part in new[] { "RunClickCom", "TensionBk", "DisText" })
        {
            Assert.Equal(part, HighlightedPart());
            Tap();
        }
        Assert.Equal(1, ended);
        Assert.Equal("", HighlightedPart());
        Assert.Equal(GuideEvent.FishG_VEndGuid, messages[^1]);

        // A node counts as highlighted while it has an Order. Names are joined, so a second
        // highlighted node would also break the comparison, and an empty string means none.
        string HighlightedPart()
        {
            var highlighted = view.Children.OfType<RectNode>().Where(static part => part.Order is not null);
            return string.Join(" ", highlighted.Select(static part => part.Name));
        }

        void Tap()
        {
            // The point is the same whichever part is highlighted, because these steps accept a
            // tap anywhere.
            game.Driver.Tap(new Vector2(0, -900));
            game.Driver.RunSeconds(0.5f);
        }
    }

    [Fact]
    public void TutorialTextStaysBesideItsTargetWhenTheWindowIsResized()
    {
        var view = Host.Current.Screen.Add(new RectNode { Anchor = Anchor.Fill });
        // The part is anchored to the bottom, so a change of the screen's height moves it relative
        // to the centre and the hint has to follow.
        var part = view.Add(new RectNode("RunClickCom") { Anchor = Anchor.Bottom, Size = new(150), Offset = new(0, 300) });
        var hint = view.Add(new UIActivityGuideView("FishViewModel", view)).Descendants<TutorialHint>().Single();
        Assert.Equal(DistanceAbove(2520), DistanceAbove(2160));

        float DistanceAbove(float screenHeight)
        {
            Host.Current.Screen.Size = new(1080, screenHeight);
            game.Driver.RunSeconds(0.5f);
            // Both areas are in the hint's coordinates. The result is the gap between the part's
            // upper edge and the bubble's lower edge, rounded to hide floating-point noise.
            return MathF.Round(hint.AreaOf(hint.Descendants<Image>().First()).Min.Y - hint.AreaOf(part).Max.Y);
        }
    }

    [Theory]
    [InlineData(LanguageType.En)]
    [InlineData(LanguageType.Rus)]
    [InlineData(LanguageType.Arb)]
    public void TutorialBubbleNeverCoversItsTarget(LanguageType language)
    {
        I18N.Language = language;
        Host.Current.Screen.Size = new(1080, 1920);
        var view = Host.Current.Screen.Add(new RectNode { Anchor = Anchor.Fill });
        var part = view.Add(new Button { Size = new(150) });
        var hint = view.Add(new TutorialHint());
        // The first three offsets put the button close to an edge. Half of 1080 is 540, and the
        // button reaches 460 + 75 = 535. Vertically it reaches 880 + 75 = 955 of 960.
        foreach (var offset in new Vector2[] { new(-460, 880), new(0, -880), new(460, 0), new(-100, 300) })
        {
            part.Offset = offset;
            var target = hint.AreaOf(part);
            hint.Show("ID20613", hasHand: true, endsWithAnyTap: true);
            hint.PointAt(target, view);
            game.Driver.RunSeconds(0.5f);
            var bubble = hint.AreaOf(hint.Descendants<Image>().First());
            Assert.False(bubble.Overlaps(target));
            // If two opposite corners lie inside the hint's area, the whole bubble does.
            Assert.True(hint.Area.Contains(bubble.Min));
            Assert.True(hint.Area.Contains(bubble.Max));
            Assert.True(target.Contains(hint.Descendants<TapHand>().Single().Offset));
        }
    }
}
