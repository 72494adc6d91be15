/*
 * Runs levels in a simulated game and checks the tray, input, time, hints, winning, losing and
 * continuing. Most tests call Start for level 12, often wait with LetObjectsComeToRest, and then
 * tap objects through Level or through the simulated input. Nothing moves unless game.Driver runs
 * frames, so the assertions between two runs see the state directly after an action. Two tests use
 * a Tray of letters without a level. Models and tables are singletons, and changes to them must
 * come before Start to affect the board.
 */
namespace Tumbletray.Game.Tests;

public sealed class LevelTests : IDisposable
{
    readonly TestGame game = new();

    public LevelTests()
    {
        game.StartUp();
        // Without scheduled events, no event hides objects of its own, and the object counts
        // depend on the board and the winning streak.
        ScheduleTable.Instance.SetEntries([]);
    }

    static RunningLevel Level => RunningLevel.Instance;

    public void Dispose() => game.Dispose();

    /// <summary>
    /// Returns as soon as objects can be picked, which may be while some are still moving.
    /// </summary>
    void Start()
    {
        UserModel.Instance.SetLevel(12, RunningLevel.StartAttempt);
        Assert.True(game.Driver.RunUntil(() => Level.CanPickObjects));
    }

    /// <summary>
    /// Needed before a test uses positions or points to tap, because a moving object would no
    /// longer be where it was found.
    /// </summary>
    void LetObjectsComeToRest() => Assert.True(game.Driver.RunUntil(() => Host.Current.Physics.AllAsleep));

    /// <summary>Otherwise some objects would lie in a row behind the slope, apart from the heap.</summary>
    [Fact]
    public void SteepestBoardHasNoGapBeforeItsNearWall()
    {
        UserModel.Instance.SetLevel(5000, RunningLevel.StartAttempt);
        Assert.True(game.Driver.RunUntil(() => Level.CanPickObjects));
        var camera = GameController.Instance.ObjectCamera!;
        var nearEdge = new Vector2(0, UILevel.Instance!.BoardArea.Min.Y + 0.1f) * RectNode.UnitsPerWorld;
        // Follows the camera's view from a point just inside the lower edge of the board area to
        // the first thing it hits. That must lie higher than the ground's rise, or the bottom of
        // the slope would be in view.
        var lowestVisiblePoint = Host.Current.Physics.Cast(camera.FromScreen(nearEdge, 0), camera.Forward, 1)[0].Point;
        Assert.True(lowestVisiblePoint.Y > ReachedLevel.Instance.GroundRise);
    }

    /// <summary>Each letter stands for a kind of object. Sets clear only after the last object has been added.</summary>
    [Theory]
    [InlineData("ABAC", "AABC")]
    [InlineData("ABCAA", "BC")]
    [InlineData("AAAAA", "AA")]
    [InlineData("ABAABA", "ABB")]
    [InlineData("AABBCCA", "BBCC")]
    [InlineData("AABBCCADB", "CCD")]
    [InlineData("ABCDEEEAB", "AABBCD")]
    [InlineData("AABBCCD", "AABBCCD", true)]
    public void TrayPutsEqualObjectsTogetherAndClearsSets(string added, string expectedTray, bool isFull = false)
    {
        // Equality looks at the letter alone, and the number keeps equal letters apart as objects.
        // In "ABAC" the second A moves next to the first, which gives AABC.
        var tray = new Tray<(char Kind, int Number)>(static (first, second) => first.Kind == second.Kind);
        for (int i = 0; i < added.Length; i++) tray.Add((added[i], i));
        // Asked before the sets are removed. "AABBCCA" also puts seven objects into the tray, but
        // it contains a set that will clear, so it does not count as full.
        Assert.Equal(isFull, tray.IsFull);
        foreach (var set in tray.Sets.ToArray()) tray.RemoveSet(set);
        Assert.Equal(expectedTray, string.Concat(tray.Objects.Select(static one => one.Kind)));
    }

    /// <summary>Each letter stands for a kind of object. One object is tapped in each frame.</summary>
    [Theory]
    [InlineData("AABBCCADB", "CCD")]
    [InlineData("ABCDEEEAB", "AABBCD")]
    [InlineData("AABBCCD", "AABBCCD", true)]
    [InlineData("ABCDEFGAA", "ABCDEFG", true)]
    public void LevelIsLostWhenTheTrayIsFullWithoutASet(string taps, string expectedTray, bool isFail = false)
    {
        Start();
        LetObjectsComeToRest();
        var counts = Level.Objects.CountBy(boardObject => boardObject.Name);
        // The most frequent kind becomes A, so that the letters used most often have enough
        // objects on the board.
        var kinds = counts.OrderByDescending(kind => kind.Value).Select(kind => kind.Key).ToList();
        foreach (char kind in taps)
        {
            Level.OnObjectTapped(Level.Objects.First(boardObject => boardObject.Name == kinds[kind - 'A']));
            game.Driver.RunFrames(1);
        }
        // Time for the sets to clear, the objects to reach their slots and the view of a lost
        // level to open.
        game.Driver.RunSeconds(2);
        string tray = string.Concat(Level.Tray.Objects.Select(boardObject => (char)('A' + kinds.IndexOf(boardObject.Name))));
        // In "ABCDEFGAA" the tray is full after G. The two taps that follow must be ignored,
        // although they would complete a set.
        Assert.Equal(expectedTray, tray);
        Assert.Equal(isFail, Level.IsFail);
        Assert.Equal(isFail, UIManager.Instance.IsOpen<UITrayFullView>());
        float[] positions = Level.Tray.Objects.Select(boardObject => boardObject.Node.WorldPosition.X).ToArray();
        // Sorting and removing duplicates changes nothing only if the positions rise strictly, so
        // no two objects share a slot and their order on screen is that of the tray.
        Assert.Equal(positions.Order().Distinct(), positions);
    }

    [Fact]
    public void PressHighlightsAnObjectAndReleaseTakesIt()
    {
        Start();
        LetObjectsComeToRest();
        var input = Host.Current.Input;
        // Objects buried in the heap have no point to tap. The first and the last visible one are
        // taken to get two different objects.
        BoardObject[] visible = [.. Level.Objects.Where(static boardObject => LevelPlayer.TapPointOf(boardObject) is not null)];
        var first = visible[0];
        var second = visible[^1];
        var firstPoint = LevelPlayer.TapPointOf(first)!.Value;
        var secondPoint = LevelPlayer.TapPointOf(second)!.Value;

        input.Press(firstPoint);
        game.Driver.RunFrames(1);
        Assert.True(IsLit(first));
        input.Move(secondPoint);
        game.Driver.RunFrames(1);
        Assert.False(IsLit(first));
        Assert.True(IsLit(second));
        // Far away from the objects. Releasing there cancels the choice, and the tray stays empty.
        input.Move(new(0, 1000));
        game.Driver.RunFrames(1);
        Assert.False(IsLit(second));
        input.Release();
        game.Driver.RunFrames(2);
        Assert.Empty(Level.Tray.Objects);

        // Both taps arrive before the next frame. Neither may be lost, and their order must be
        // kept.
        input.Press(firstPoint);
        input.Release();
        input.Press(secondPoint);
        input.Release();
        game.Driver.RunFrames(3);
        Assert.Equal([first, second], Level.Tray.Objects);

        static bool IsLit(BoardObject touched) => touched.Node.Get<Model>()!.Outline is not null && touched.Node.Scale.X > touched.Size.X;
    }

    [Fact]
    public void DoubleTapTakesOneObject()
    {
        Start();
        LetObjectsComeToRest();
        var point = Level.Objects.Select(LevelPlayer.TapPointOf).First(static point => point is not null)!.Value;
        const float withinDoubleTap = 0.1f;
        const float afterDoubleTap = 0.3f;
        game.Driver.Tap(point);
        game.Driver.RunSeconds(withinDoubleTap);
        // The same point again after 0.1 seconds, which counts as a double tap and must not take
        // what lies beneath. After another 0.3 seconds, the same tap is valid again.
        game.Driver.Tap(point);
        Assert.Single(Level.Tray.Objects);

        game.Driver.RunSeconds(afterDoubleTap);
        game.Driver.Tap(point);
        Assert.Equal(2, Level.Tray.Objects.Count);
    }

    [Theory]
    [InlineData(2160)]
    [InlineData(2520)]
    public void AllObjectsComeToRestInTheVisibleArea(float screenHeight)
    {
        // The screen size has to be set before the level starts, because camera and board area are
        // arranged for it.
        Host.Current.Screen.Size = new(1080, screenHeight);
        Start();
        LetObjectsComeToRest();
        AssertAllAreVisible();
        Assert.Empty(game.LoggedProblems);
    }

    void AssertAllAreVisible()
    {
        var visibleArea = UILevel.Instance!.BoardArea;
        foreach (var boardObject in Level.Objects)
        {
            // Brings the object's position into the units of BoardArea. The position is that of
            // its node, so a part of the object may still reach beyond the area.
            var position = GameController.Instance.ObjectCamera!.ToScreen(boardObject.Node.WorldPosition) / RectNode.UnitsPerWorld;
            Assert.True(visibleArea.Contains(position), $"{boardObject.Name} lies at {position}, outside {visibleArea}");
        }
    }

    [Fact]
    public void TimeRunsOnlyDuringPlayAndCanBeExtended()
    {
        List<int> reportedSeconds = [];
        // Added before the start so that the first reported second is not missed.
        EventGlobal.AddEvent(EventKeys.UpdateGameTime, reportedSeconds.Add);
        Start();
        int secondsAtStart = Level.SecondsLeft;
        game.Driver.RunSeconds(2.5f);
        LevelPauses.Begin(this);
        game.Driver.RunSeconds(2);
        // Two full seconds have passed in 2.5 seconds of play. The two seconds of the pause must
        // not add a report.
        Assert.Equal([secondsAtStart - 1, secondsAtStart - 2], reportedSeconds);
        LevelPauses.End(this);
        int hints = 0;
        EventGlobal.AddEvent(EventEnum.ShowLevelItemTip, _ => hints++);
        // The hint for idle players must not come within 10 seconds after the pause, but within
        // 15.
        game.Driver.RunSeconds(10);
        Assert.Equal(0, hints);
        game.Driver.RunSeconds(5);
        Assert.Equal(1, hints);
        // Longer than the time left, so the level is lost because its time is up.
        game.Driver.RunSeconds(secondsAtStart);
        Assert.True(Level.IsFail);
        Assert.True(UIManager.Instance.IsOpen<UITimeUpView>());
        UIManager.Instance.Hide<UITimeUpView>();
        Level.Revive(Revival.Minute);
        game.Driver.RunSeconds(2);
        Assert.False(Level.IsFail);
        Assert.InRange(Level.SecondsLeft, 59, 61);
    }

    [Fact]
    public void SameHintIsShownAtMostThreeTimesToAnIdlePlayer()
    {
        UserModel.Instance.SetLevel(30, RunningLevel.StartAttempt);
        Assert.True(game.Driver.RunUntil(() => Level.CanPickObjects));
        // The test idles for well over a minute. The extra time prevents the level from ending
        // meanwhile.
        Level.AddGameTime(600);
        int atFirst = CountHints(seconds: 40);
        // Three hints have used up the limit, so this one stays away for the rest of the wait.
        int later = CountHints(seconds: 28);
        Assert.Equal(3, atFirst);
        Assert.Equal(0, later);

        // A different hint still comes without delay.
        foreach (var boardObject in Level.Objects.DistinctBy(static boardObject => boardObject.Name).Take(TrayDisplay.SlotCount - 1).ToArray()) Level.OnObjectTapped(boardObject);
        // One object each of different kinds now fills the tray except for one slot, which calls
        // for another hint with a count of its own.
        int withFullTray = CountHints(seconds: 10);
        int repeated = CountHints(seconds: 10);
        Assert.Equal(1, withFullTray);
        Assert.Equal(1, repeated);

        int CountHints(int seconds)
        {
            var hint = UILevel.Instance!.Descendants<HintBubble>().Single();
            int appeared = 0;
            for (int second = 0; second < seconds; second++)
            {
                bool wasVisible = hint.IsLive;
                game.Driver.RunSeconds(1);
                // Counts the change from hidden to visible, looking once a second. A hint that
                // stays visible for several seconds counts once.
                if (hint.IsLive && !wasVisible) appeared++;
            }
            return appeared;
        }
    }

    /// <summary>Here lightning clears the last target instead of the player.</summary>
    [Fact]
    public void WinIsPaidAtOnceEvenIfLightningClearsTheLastTarget()
    {
        Start();
        // Start does not pay for the attempt, so the life is paid here. Winning must give it back,
        // which the comparison with MaxLives checks.
        UserModel.Instance.TryPay(1, ItemType.Life, ChangeReason.PlayGameCost);
        foreach (var target in Level.Targets)
            foreach (var boardObject in Level.Objects.Where(boardObject => boardObject.Name == target.Name).ToArray()) Level.SendToTray(boardObject, ClearType.FlashClear);
        // No frame has run since the last target was cleared, so level, star and life must be
        // credited immediately and not by the view that appears later.
        Assert.Equal(13, UserModel.Instance.CurLevel);
        Assert.Equal(1, UserModel.Instance.Star);
        Assert.Equal(UserModel.Instance.MaxLives, UserModel.Instance.Lives);
        game.Driver.WaitFor<UILevelWonView>(timeout: 4);
        // The view must not count the win a second time.
        Assert.Equal(13, UserModel.Instance.CurLevel);
    }

    [Fact]
    public void LevelStaysPausedUntilEverythingThatPausesItHasEnded()
    {
        Start();
        object guide = new();
        LevelPauses.Begin(guide);
        UIPauseView.OnShow();
        int secondsLeft = Level.SecondsLeft;
        // The guide has ended, but the pause view still holds the level, so the time must stand
        // still for the next three seconds.
        LevelPauses.End(guide);
        game.Driver.RunSeconds(3);
        Assert.Equal(secondsLeft, Level.SecondsLeft);
        UIManager.Instance.Hide<UIPauseView>();
        game.Driver.RunSeconds(1.5f);
        Assert.Equal(secondsLeft - 1, Level.SecondsLeft);
    }

    /// <summary>
    /// Sets of three that are about to clear stay in the tray. Breaking them up could leave more single objects than there are slots.
    /// </summary>
    [Theory]
    [InlineData("ABCDEFA", 1, "AABCDE")]
    [InlineData("ABCDEEE", 1, "ABCEEE")]
    [InlineData("ABEEE", 7, "EEE")]
    public void ObjectsReturnFromTheTrayExceptCompleteSets(string added, int returnCount, string expectedTray)
    {
        var tray = new Tray<(char Kind, int Number)>(static (first, second) => first.Kind == second.Kind);
        for (int i = 0; i < added.Length; i++) tray.Add((added[i], i));
        // Objects return from the end of the tray, skipping sets. "ABCDEEE" ends in a set, so the
        // D before it goes back. Asking for seven of "ABEEE" returns A and B and leaves the set,
        // so a number that is too large does no harm.
        tray.TakeBack(returnCount);
        Assert.Equal(expectedTray, string.Concat(tray.Objects.Select(static one => one.Kind)));
    }

    [Fact]
    public void ContinuingAfterALossReturnsTheTrayToTheBoard()
    {
        Start();
        int objectCount = Level.Objects.Count;
        // Union keeps the order and drops repeated names, so the targets come first and each name
        // once. Taking one object of each fills the tray without a set.
        var targetsFirst = Level.Targets.Select(target => target.Name).Union(Level.Objects.Select(boardObject => boardObject.Name));
        foreach (string name in targetsFirst.Take(TrayDisplay.SlotCount).ToArray()) Level.OnObjectTapped(Level.Objects.First(boardObject => boardObject.Name == name));
        game.Driver.WaitFor<UITrayFullView>(timeout: 2);
        Assert.True(Level.IsFail);
        // The targets in the tray count as collected until they return to the board. After the
        // revival the count has to be zero again, or the level would be won too early.
        Assert.All(Level.Targets, target => Assert.Equal(1, target.Collected));
        Level.Revive(Revival.EmptyTray);
        Assert.True(game.Driver.RunUntil(() => Level.CanPickObjects, timeout: 2));
        Assert.Equal(objectCount, Level.Objects.Count);
        Assert.All(Level.Targets, target => Assert.Equal(0, target.Collected));
        UIManager.Instance.Hide<UITrayFullView>();
        LetObjectsComeToRest();
        // Playing on to the win shows that the returned objects can be found and tapped like the
        // others.
        bool isWon = new LevelPlayer(game.Driver).Play();
        Assert.True(isWon);
    }

    /// <summary>An object on top of the heap can lean over the wall when it is taken.</summary>
    [Fact]
    public void ObjectsTakenAtTheWallsReturnInsideThem()
    {
        Start();
        LetObjectsComeToRest();
        var taken = Level.Objects.DistinctBy(static boardObject => boardObject.Name).Take(TrayDisplay.SlotCount).ToArray();
        for (int i = 0; i < taken.Length; i++)
        {
            // Uses i as an angle in radians, which spreads the objects around a circle of radius
            // 6, two units above the middle of the board.
            var (sine, cosine) = MathF.SinCos(i);
            var aboveAWall = new Vector3(6 * sine, 2, 6 * cosine);
            // Moved directly before the tap, so that this is the place from which the object is
            // taken.
            taken[i].Node.WorldPosition = Level.Board.Middle + aboveAWall;
            Level.OnObjectTapped(taken[i]);
        }
        game.Driver.WaitFor<UITrayFullView>(timeout: 2);
        Assert.True(Level.IsFail);
        Level.Revive(Revival.EmptyTray);
        UIManager.Instance.Hide<UITrayFullView>();
        Assert.True(game.Driver.RunUntil(() => Level.CanPickObjects));
        LetObjectsComeToRest();
        Assert.All(taken, boardObject => Assert.Contains(boardObject, Level.Objects));
        AssertAllAreVisible();
        // An object outside the walls is moved back, but that is a visible jump and gets logged.
        Assert.Empty(game.LoggedProblems);
    }

    [Fact]
    public void ClockFoundOnTheBoardAddsTenSeconds()
    {
        // A winning streak puts a clock into the heap. It has to be set before the start, when the
        // contents of the board are decided.
        WinningStreakModel.Instance.Data.Wins = 1;
        Start();
        int secondsBefore = Level.SecondsLeft;
        Level.OnObjectTapped(Level.Objects.Single(static boardObject => boardObject.Kind == ObjectKind.Clock));
        Assert.Equal(secondsBefore + 10, Level.SecondsLeft);
    }

    /// <summary>
    /// Objects that events hide usually lie in the upper half, below the raised objects. On this board, all objects are raised.
    /// </summary>
    [Fact]
    public void EventObjectsAreHiddenEvenIfAllOthersAreRaised()
    {
        // This is the loaded layout itself and not a copy, so the changes below apply to the level
        // started afterwards.
        var board = LevelTables.Instance.FindLayout(12)!;
        board.LCraay.Clear();
        board.A = 100;
        board.E = 0;
        WinningStreakModel.Instance.Data.Wins = 1;
        Start();
        // With one win in a row, two objects are hidden, and both must find a place although the
        // upper half offers no unraised ones.
        Assert.Equal(2, Level.Objects.Count(static boardObject => boardObject.HiddenGroup is not null));
    }

    [Fact]
    public void MissingBoardCostsNeitherTheLifeNorTheBoosters()
    {
        LevelTables.Instance.UseBoards([]);
        // Chooses the contents again, because those of the board that has just been removed would
        // otherwise still be in use.
        ReachedLevel.Instance.ChooseContents();
        ChosenBoosters.Instance.AddFromVideo(Booster.Lightning);
        // The second round shows that a failed start can be repeated. The booster must be there
        // exactly once, neither lost nor doubled.
        for (int attempt = 0; attempt < 2; attempt++)
        {
            RunningLevel.Enter(ChangeReason.PlayGameCost);
            game.Driver.FinishTransitions();
            Assert.True(UIManager.Instance.IsOpen<UIHallView>());
            Assert.False(UITransitionView.IsShown);
            Assert.Equal(UserModel.Instance.MaxLives, UserModel.Instance.Lives);
            Assert.Equal([Booster.Lightning], LevelStage.Instance.StartBoosters);
        }
    }

    /// <summary>Everything that an attempt has started must end with it.</summary>
    [Fact]
    public void LeavingALevelAtAnyMomentLeavesNothingBehind()
    {
        // The fixed seed repeats the same sequence, so a failure can be reproduced.
        var random = new Random(7);
        for (int attempt = 0; attempt < 40; attempt++)
        {
            UserModel.Instance.SetLevel(random.Next(2) == 0 ? 8 : 12, RunningLevel.StartAttempt);
            // Between 0 and 99 frames, so some attempts are interrupted while they are still being
            // set up and others during play.
            game.Driver.RunFrames(random.Next(100));
            for (int taps = random.Next(12); taps > 0 && Level.Objects.Count > 0; taps--)
            {
                Level.OnObjectTapped(Level.Objects[random.Next(Level.Objects.Count)]);
                game.Driver.RunFrames(random.Next(15));
            }
            // Two times out of three the next attempt starts straight from the current one,
            // without a visit to the hall.
            if (random.Next(3) == 0) Level.LeaveForHall();
        }
        Start();
        const int objectCount = 90;
        Assert.Equal(objectCount, Level.Objects.Count);
        Assert.Empty(Level.Tray.Objects);
        Assert.False(Level.IsFail);
        // Gives delayed actions of earlier attempts time to show up in this one.
        game.Driver.RunSeconds(4);
        Assert.True(Level.IsInProgress);
        // Counts the nodes in the world and not the level's own list, so objects that an earlier
        // attempt forgot to remove are noticed.
        Assert.Equal(objectCount, Host.Current.World.Descendants<BoardObject>().Count());
        Assert.Empty(game.LoggedProblems);
    }
}
