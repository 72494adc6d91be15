/*
 * Checks the makeover, an event of limited duration in which stars from won levels pay for
 * renewing the parts of a home. The game's clock reads the field now, so a test moves the event's
 * time by adding to it, while game.Driver runs the frames. Tests open a makeover by a Visit to the
 * hall or directly through MakeoverModel. They then build through the model, with Build and
 * BuildAll, or tap through the views like a player. The last test compares the modelled homes with
 * their tables.
 */
using Tumbletray.Art;

namespace Tumbletray.Game.Tests;

public sealed class MakeoverTests : IDisposable
{
    readonly PreferenceStore store = new();
    TestGame game;
    /// <summary>
    /// The game gets a lambda that reads this field, so a change also reaches a game that is
    /// already running. The fixed start keeps the tests independent of the real date.
    /// </summary>
    DateTimeOffset now = new(2027, 5, 4, 12, 0, 0, TimeSpan.Zero);

    public MakeoverTests() => game = StartGame();

    public void Dispose()
    {
        // The game is disposed first, so that problems logged while it shuts down also fail the
        // test.
        game.Dispose();
        Assert.Empty(game.LoggedProblems);
    }

    static MakeoverModel Makeover => MakeoverModel.Instance;

    static HomeClothData Data => Makeover.Data;

    static UserModel Player => UserModel.Instance;

    TestGame StartGame()
    {
        var started = new TestGame(store, () => now);
        started.StartUp();
        return started;
    }

    /// <summary>Sets the player's level and runs the steps that the makeover adds to a visit of the hall.</summary>
    void Visit(int level)
    {
        Player.SetLevel(level);
        game.Driver.RunFrames(2);
        // The schedule is refreshed after the level and the time have been set and before the
        // makeover is asked for its steps, so that the steps reflect both.
        Schedule.Instance.RefreshSchedule();
        var queue = new AsyncQueue();
        // Only the makeover is asked for steps, so no other feature's pop-ups get in the way. The
        // queue starts once the steps of all phases are in it.
        foreach (var phase in Enum.GetValues<HallPhase>()) ((IHallSteps)Makeover).AddSteps(phase, queue);
        queue.Start();
        game.Driver.RunSeconds(1);
    }

    static void Build(int part)
    {
        // Brings the stars to exactly the price, so that none are left afterwards. With no stars,
        // a part for 5 gets 5. If the player has more than the price, the difference is negative
        // and the surplus is taken away.
        Makeover.AddStars(Makeover.PriceOf(part) - Data.CurStars);
        bool isBuilt = Makeover.TryBuild(part);
        Assert.True(isBuilt);
        Assert.Equal(0, Data.CurStars);
    }

    /// <summary>
    /// Building a part can unlock others, so the choices are read again after each one. Taking the
    /// last choice leads through the home in a different order than its numbering.
    /// </summary>
    static void BuildAll()
    {
        while (Makeover.Choices.Any()) Build(Makeover.Choices.Last());
    }

    [Fact]
    public void MakeoverIsAnnouncedThenOpensAndEndsWhenItsTimeIsUp()
    {
        // Level 2 shows nothing, level 3 announces the makeover and level 12 opens it.
        Visit(2);
        Assert.False(Makeover.IsAnnounced);
        Visit(3);
        Assert.True(Makeover.IsAnnounced);
        Assert.False(Data.IsUnLock);
        Visit(12);
        Assert.True(UIManager.Instance.IsOpen<UIMakeoverStartView>());
        Assert.True(Makeover.IsRunning);
        Assert.False(Makeover.IsAnnounced);
        Assert.Equal(7 * 86400, Makeover.SecondsLeft, 2.0);

        // A makeover lasts 7 days, so after 11 days the previous one is over at every visit.
        var untilNextMakeover = TimeSpan.FromDays(11);
        foreach (string next in (string[])["act_002", "act_003", "act_004", "act_005", "act_006"])
        {
            now += untilNextMakeover;
            // The game has to run for a moment to notice the new time before the hall is visited.
            game.Driver.RunSeconds(1);
            Visit(20);
            // The home of the next makeover is still loading. The makeover opens on the following visit.
            Assert.False(Data.IsUnLock);
            Assert.False(Makeover.IsRunning);
            Assert.Equal(next, Makeover.Makeover?.AcitityId);
            // Nothing but the visit is repeated. The time stays the same, so only the finished
            // download makes the difference.
            Visit(20);
            Assert.Equal(next, Data.HomeClothAcitityId);
            Assert.True(Makeover.IsRunning);
        }

        // After the last makeover, no further one opens.
        for (int visit = 0; visit < 4; visit++)
        {
            now += untilNextMakeover;
            game.Driver.RunSeconds(1);
            Visit(20);
        }
        Assert.Equal(5, Data.CurAcititySortId);
        Assert.False(Data.IsUnLock);
        Assert.Null(Makeover.Makeover);
    }

    [Fact]
    public void MakeoverOpensOnlyWhenItsHomeIsLoaded()
    {
        const string cafe = "Assets/HomeCloth/HousePrefab/Area1/Home_20001.prefab";
        var assets = Host.Current.Assets;
        // The home is made unavailable before the makeover begins, so that the first download
        // already fails.
        assets.Register(cafe, static () => null);
        Player.SetLevel(12);
        Makeover.BeginNextMakeover();
        Makeover.Preload();
        var button = ((IHallButton)Makeover).HallButton;
        Visit(12);
        // Tapping the button during the download must neither open the introduction nor start the
        // makeover's time.
        button.Tapped();
        Assert.Equal(0, button.DownloadProgress!());
        Assert.False(UIManager.Instance.IsOpen<UIMakeoverStartView>());
        Assert.False(Makeover.IsRunning);

        assets.Register(cafe, static () => new CatCafe());
        // A progress of null means that the download is finished. The loader finds the newly
        // registered home by itself, without another call to Preload.
        Assert.True(game.Driver.RunUntil(() => button.DownloadProgress() is null, timeout: 10));
        Visit(12);
        Assert.True(UIManager.Instance.IsOpen<UIMakeoverStartView>());
        Assert.True(Makeover.IsRunning);
    }

    /// <summary>The makeover's time is already running, so won levels must bring stars.</summary>
    [Fact]
    public void HallButtonStartsAMakeoverEvenIfItsIntroductionIsClosed()
    {
        Player.SetLevel(12);
        Makeover.BeginNextMakeover();
        ((IHallButton)Makeover).HallButton.Tapped();
        game.Driver.FinishTransitions();
        // The player closes the introduction instead of pressing its start button.
        UIManager.Instance.GetView<UIMakeoverStartView>()!.OnCloseClick();
        game.Driver.FinishTransitions();
        Assert.True(Makeover.IsRunning);
        Visit(12);
        Assert.False(UIManager.Instance.IsOpen<UIMakeoverStartView>(), "The makeover is introduced twice.");
    }

    /// <summary>Another feature that has something to show in the hall, after the makeover.</summary>
    sealed class LaterPopUp : IModel, IHallSteps
    {
        public bool IsSeen { get; private set; }

        public void Init() { }

        public void AddSteps(HallPhase phase, AsyncQueue queue)
        {
            // The step only records that the queue has got this far. If the queue is cancelled
            // earlier, IsSeen stays false.
            if (phase == HallPhase.Hints) queue.Add(_ => IsSeen = true);
        }
    }

    [Theory]
    [InlineData(true)]
    [InlineData(false)]
    public void LeavingTheMakeoverForALevelCancelsTheRemainingPopUps(bool needsStars)
    {
        var laterPopUp = new LaterPopUp();
        TestGame.SetSchedule(new ScheduleConfigDB { Id = "makeover", Node = nameof(ScheduleNode.ps_buildingEvent) });
        // Keeps the makeover and all models that add nothing to the hall, then appends the later
        // pop-up. What the queue shows thus comes from these two alone. This has to happen before
        // the hall opens.
        GameController.Instance.Models =
        [
            .. GameController.Instance.Models.Where(static model => model() is MakeoverModel or not (IHallEvent or IHallSteps or IHallPopUps)),
            () => laterPopUp,
        ];
        Player.SetLevel(12, static () => UIHallView.OnShow());
        game.Driver.WaitFor<UIMakeoverStartView>();
        // Otherwise the story would open and cover the build buttons.
        Makeover.MarkStoryAsTold();
        game.Driver.RunSeconds(1);
        game.Driver.Tap(UIManager.Instance.GetView<UIMakeoverStartView>()!.StartButton);
        game.Driver.FinishTransitions();
        var view = UIManager.Instance.GetView<UIMakeoverView>()!;
        if (needsStars)
        {
            // The player has no stars, so the button leads to the next level instead of building.
            game.Driver.Tap(view.BuildButtons.First());
            Assert.True(UIManager.Instance.IsOpen<UIBeforeLevel>());
            game.Driver.RunSeconds(1);
            UIBeforeLevel.OnClose();
        }
        else view.OnCloseClick();
        game.Driver.RunSeconds(3);
        // Going to a level cancels the queue, even if the player closes that dialog again. Just
        // closing the makeover lets the queue continue.
        Assert.Equal(!needsStars, laterPopUp.IsSeen);
    }

    [Fact]
    public void PartsCanBeBuiltInAnyOrderForTheirStars()
    {
        Visit(12);
        Assert.Equal([1, 2], Makeover.Choices);
        bool isBuiltWithoutStars = Makeover.TryBuild(2);
        Assert.False(isBuiltWithoutStars);

        // The 50 stars are more than enough, so the two refusals below are due to the parts and
        // not to the price.
        Makeover.AddStars(50);
        bool isLockedPartBuilt = Makeover.TryBuild(3);
        bool isUnknownPartBuilt = Makeover.TryBuild(99);
        Assert.False(isLockedPartBuilt);
        Assert.False(isUnknownPartBuilt);
        Assert.Equal(50, Data.CurStars);

        bool isBuilt = Makeover.TryBuild(2);
        bool isBuiltTwice = Makeover.TryBuild(2);
        Assert.True(isBuilt);
        Assert.False(isBuiltTwice);
        Assert.Equal(0, Makeover.StageOf(1));
        Assert.Equal(1, Makeover.StageOf(2));
        // Part 2 costs 5 stars and is paid once: 50 - 5 = 45, despite the second attempt.
        Assert.Equal(45, Data.CurStars);
        Build(1);
        // Parts 3 to 5 become available only now that both 1 and 2 are built.
        Assert.Equal([3, 4, 5], Makeover.Choices);
    }

    [Fact]
    public void ChestsOfPartsArePaidOnceDespiteARestart()
    {
        Visit(12);
        Build(2);
        Build(1);
        long coins = Player.Coin;
        Build(4);
        // Part 4 completes a step with a chest of 200 coins.
        Assert.Equal(coins + 200, Player.Coin);
        game.Driver.RunFrames(1);
        game.Dispose();
        game = StartGame();
        BuildAll();
        // Counted from the same starting amount, the remaining chests bring 400 coins. If the
        // restart had paid the first one again, the sum would be higher.
        Assert.Equal(coins + 600, Player.Coin);
        Assert.True(Makeover.IsHomeBuilt());
        // The first home is finished, but the makeover has a second one.
        Assert.False(Makeover.IsComplete);
    }

    [Fact]
    public void MakeoverIsCompleteAfterItsSecondHome()
    {
        Visit(12);
        BuildAll();
        bool hasMovedOn = Makeover.TryMoveToNextHome();
        bool skipsHome = Makeover.TryMoveToNextHome();
        Assert.True(hasMovedOn);
        // The second home is still unbuilt, so it can't be skipped.
        Assert.False(skipsHome);
        Assert.Equal(20002, Data.CurHomeId);
        Assert.Equal(8, Data.LastHomeProcess);
        Assert.Equal(0, Data.BuiltSteps);
        // The first chest of the second home lies at 3 / 8 = 0.375 of the bar, although eight
        // steps were already built in the first home.
        Assert.Equal(3f / 8, Makeover.PositionOnBar(Makeover.RewardsIn(20002)[0]));
        BuildAll();
        Assert.True(Makeover.IsComplete);
        Assert.False(Makeover.IsRunning);
        Assert.All(Data.AcitityRewardStateList, static reward => Assert.True(reward.IsRecived));
    }

    [Fact]
    public void MakeoverViewOffersPartAfterPartAndThenTheNextHome()
    {
        Visit(12);
        Makeover.MarkStoryAsTold();
        // This is enough for all eight parts, so no button sends the player to a level.
        Makeover.AddStars(500);
        UIManager.Instance.GetView<UIMakeoverStartView>()!.OnCloseClick();
        game.Driver.RunSeconds(0.5f);
        UIMakeoverView.OnShow();
        var view = UIManager.Instance.GetView<UIMakeoverView>()!;
        for (int built = 0; built < 8; built++)
        {
            Assert.True(game.Driver.RunUntil(() => !view.IsBusy && view.BuildButtons.Any(), timeout: 20), $"Nothing is offered after {built} parts.");
            game.Driver.RunSeconds(0.5f);
            game.Driver.Tap(view.BuildButtons.Last());
            // After a part is built, either a chest opens, which the player has to tap, or the
            // view becomes idle again.
            Assert.True(game.Driver.RunUntil(() => UIManager.Instance.IsOpen<UIRewardBoxView>() || !view.IsBusy, timeout: 20));
            if (UIManager.Instance.IsOpen<UIRewardBoxView>()) game.Driver.OpenChest();
        }
        // The view moves on to the second home by itself, without another tap.
        Assert.True(game.Driver.RunUntil(() => Data.CurHomeId == 20002 && !view.IsBusy, timeout: 20));
    }

    [Fact]
    public void StoryIsShownLaterIfThePlayerLeftWhileLoading()
    {
        Player.SetLevel(12);
        Makeover.StartWithoutIntroduction();
        UIMakeoverView.OnShow();
        var view = UIManager.Instance.GetView<UIMakeoverView>()!;
        Assert.True(view.IsBusy);
        view.OnCloseClick();
        // The closed view still finishes loading. It must not open the story over whatever the
        // player sees by then.
        Assert.True(game.Driver.RunUntil(() => !view.IsBusy, timeout: 20));
        game.Driver.RunSeconds(1);
        Assert.False(UIManager.Instance.IsOpen<UIStoryView>());
        UIMakeoverView.OnShow();
        game.Driver.WaitFor<UIStoryView>();
    }

    [Fact]
    public void SpeakerOfAnUnhappyStoryStandsStillAfterAHappyOne()
    {
        const string speaker = "homeowner";
        // The order matters: the happy story runs first, so that movement left over from it would
        // show in the unhappy one.
        Assert.True(IsSpeakerMoving(isHappy: true));
        Assert.False(IsSpeakerMoving(isHappy: false));

        bool IsSpeakerMoving(bool isHappy)
        {
            UIStoryView.OnShow(["ID1137"], speaker, isHappy);
            var view = UIManager.Instance.GetView<UIStoryView>()!;
            var picture = view.Descendants<Image>().Single(static image => image.Sprite == Things.LargeSpriteOf(speaker));
            // The movement is recognised by the picture's scale. For the unhappy story the full 2
            // seconds pass without a change.
            bool isMoving = game.Driver.RunUntil(() => picture.Scale != Vector3.One, timeout: 2);
            view.Close();
            game.Driver.FinishTransitions();
            return isMoving;
        }
    }

    /// <summary>Opens the second makeover, which is the first one whose parts are renewed in several stages.</summary>
    static void OpenStagedMakeover()
    {
        // Each call goes one makeover further, even if the current one was never played, so in a
        // new game two calls reach the second.
        Makeover.BeginNextMakeover();
        Makeover.BeginNextMakeover();
    }

    [Fact]
    public void StagedMakeoverCanBeCompletedAndThenReturnsToTheHall()
    {
        TestGame.SetSchedule();
        Player.SetLevel(13);
        OpenStagedMakeover();
        Makeover.AddStars(1000);
        bool isInHall = false;
        // The callback runs when the player is back in the hall, which ends the loop below.
        UIMakeoverStartView.OnShow(() => isInHall = true);
        game.Driver.FinishTransitions();
        game.Driver.Tap(UIManager.Instance.GetView<UIMakeoverStartView>()!.StartButton);
        game.Driver.FinishTransitions();
        var view = UIManager.Instance.GetView<UIMakeoverView>()!;
        // Each round lasts half a second, so the limit of 400 allows 200 seconds of game time. It
        // keeps the test from running forever if the makeover gets stuck.
        for (int step = 0; step < 400 && !isInHall; step++)
        {
            game.Driver.RunSeconds(0.5f);
            bool waitsForTap = UIManager.Instance.IsOpen<UIStoryView>() || UIManager.Instance.IsOpen<UIRewardBoxView>();
            // Stories and chests go on with a tap anywhere, and they have to be dealt with before
            // the next part can be built.
            if (waitsForTap) game.Driver.Tap(Vector2.Zero);
            else if (!view.IsBusy && view.BuildButtons.Any()) game.Driver.Tap(view.BuildButtons.First());
        }
        Assert.True(isInHall, $"It goes no further after {Data.BuiltSteps} steps.");
        Assert.True(Makeover.IsComplete);
        Assert.All(Data.AcitityRewardStateList, static reward => Assert.True(reward.IsRecived));
    }

    [Fact]
    public void StagedHomeIsRepairedPartByPartInSeveralStages()
    {
        Player.SetLevel(12);
        OpenStagedMakeover();
        Assert.True(Makeover.IsStaged);
        var order = new List<int>();
        while (Makeover.Choices.Any())
        {
            // A staged home offers exactly one part at a time. Assert.Single checks this and
            // returns the part.
            int part = Assert.Single(Makeover.Choices);
            int stageBefore = Makeover.StageOf(part);
            order.Add(part);
            Build(part);
            Assert.Equal(stageBefore + 1, Makeover.StageOf(part));
        }
        // Two full rounds through six parts are followed by a third for parts 1 and 6 only, which
        // makes 14 builds. The final stages below add up to the same number: 3 + 2 + 2 + 2 + 2 +
        // 3.
        Assert.Equal([1, 2, 3, 4, 5, 6, 1, 2, 3, 4, 5, 6, 1, 6], order);
        Assert.Equal([3, 2, 2, 2, 2, 3], Enumerable.Range(1, 6).Select(Makeover.StageOf));
        Assert.True(Makeover.IsComplete);

        // The next home starts in its first stage again.
        Makeover.BeginNextMakeover();
        Assert.Equal(1, Data.CurHomeStage);
    }

    [Theory]
    [InlineData(true)]
    [InlineData(false)]
    public void OnlyWonLevelsPayStars(bool wins)
    {
        Visit(13);
        UIManager.Instance.GetView<UIMakeoverStartView>()!.OnCloseClick();
        Player.SetLevel(13, RunningLevel.StartAttempt);
        var level = RunningLevel.Instance;
        Assert.True(game.Driver.RunUntil(() => level.CanPickObjects));
        var stars = level.Objects.Where(static boardObject => boardObject.Kind == ObjectKind.BuildStar).ToArray();
        Assert.Equal(3, stars.Length);
        // The stars are handed to the level directly, without aiming, so it doesn't matter whether
        // other objects cover them.
        foreach (var star in stars) level.OnObjectTapped(star);
        if (wins)
        {
            bool isWon = new LevelPlayer(game.Driver).Play();
            Assert.True(isWon);
            game.Driver.WaitFor<UILevelWonView>();
        }
        // Stars found in a level are credited only when it is won. Until then the player's balance
        // stays at 0.
        Assert.Equal(wins ? 3 : 0, Data.CurStars);
    }

    [Fact]
    public void EndedMakeoverSendsNobodyToWinStars()
    {
        Visit(13);
        Makeover.MarkStoryAsTold();
        UIMakeoverView.OnShow();
        Assert.True(game.Driver.RunUntil(static () => UIManager.Instance.GetView<UIMakeoverView>()!.BuildButtons.Any()));
        // These are the makeover's full 7 days, so its time runs out while its view is still open.
        now += TimeSpan.FromDays(7);
        game.Driver.RunSeconds(1);
        UIManager.Instance.GetView<UIMakeoverView>()!.BuildButtons.First().Tapped();
        game.Driver.RunFrames(3);
        Assert.False(UIManager.Instance.IsOpen<UIBeforeLevel>());
        Assert.True(UIManager.Instance.IsOpen<UIToast>());

        // The player hasn't returned to the hall since, so the makeover hasn't been closed yet. Levels must not hide its stars any more.
        RunningLevel.StartAttempt();
        Assert.True(game.Driver.RunUntil(static () => RunningLevel.Instance.CanPickObjects));
        Assert.DoesNotContain(RunningLevel.Instance.Objects, static boardObject => boardObject.Kind == ObjectKind.BuildStar);
    }

    [Fact]
    public void HandShowsTheFirstMakeoverStarInTheHeapOnce()
    {
        // With the makeover as the only entry, no other event can place objects or hints in the
        // level.
        ScheduleTable.Instance.SetEntries([new ScheduleConfigDB { Id = "makeover", Node = nameof(ScheduleNode.ps_buildingEvent) }]);
        Player.SetLevel(12);
        Makeover.StartWithoutIntroduction();
        RunningLevel.StartAttempt();
        var level = RunningLevel.Instance;
        Assert.True(game.Driver.RunUntil(() => level.Tutorials.GuidedObject is not null, timeout: 8));
        Assert.Equal(ObjectKind.BuildStar, level.Tutorials.GuidedObject!.Kind);
        game.Driver.RunSeconds(1);
        game.Driver.Tap(LevelPlayer.TapPointOf(level.Tutorials.GuidedObject)!.Value);
        Assert.Equal(1, level.TapHandler.FoundCount(ObjectKind.BuildStar));

        RunningLevel.StartAttempt();
        // Each attempt has its own RunningLevel, so the instance must be read again.
        level = RunningLevel.Instance;
        game.Driver.RunSeconds(5);
        Assert.Null(level.Tutorials.GuidedObject);
        // Without a hand the board must be open to all taps, not waiting for a tutorial that never
        // shows.
        Assert.True(level.AcceptsTouches);
    }

    /// <summary>
    /// Homes by their ID in the tables. They are created only when the test needs them. A home that
    /// isn't listed here isn't compared with its table.
    /// </summary>
    static readonly Dictionary<int, Func<Home>>
        makeoverHomes = new()
        {
            [20001] = static () => new CatCafe(),
            [20002] = static () => new CatTerrace(),
            [20011] = static () => new HouseBoat(),
            [20021] = static () => new Cinema(),
            [20022] = static () => new Theatre(),
        },
        playerHomes = new()
        {
            [10001] = static () => new MapleHouse(),
            [10002] = static () => new GrandmasKitchen(),
            [10003] = static () => new AtticBedroom(),
            [10004] = static () => new WildGarden(),
            [10005] = static () => new BiscuitsBakery(),
            [10006] = static () => new OldLighthouse(),
        };

    [Fact]
    public void EveryHomeContainsAllPartsOfItsTable()
    {
        // Mismatches are collected instead of failing at once, so that one run names all of them.
        var incompleteHomes = new List<string>();
        foreach (var (id, home) in makeoverHomes)
        {
            var parts = home().Parts;
            foreach (var row in MakeoverTables.Instance.PartsOf(id)!)
            {
                // AreaIndex counts from 1, the array from 0.
                var looks = parts[row.AreaIndex - 1];
                // A part with several stages needs a look for each stage and one for its state
                // before the first, so 3 stages need 4 looks. A part with a single stage needs
                // just one.
                int neededLooks = row.MaxStage > 1 ? row.MaxStage + 1 : 1;
                if (looks[0].Name != row.Name || looks.Length != neededLooks) incompleteHomes.Add($"{id}: {row.Name}");
            }
        }
        HomeLoader.Instance.LoadTables(static () => { });
        foreach (var (id, home) in playerHomes)
        {
            // The tables arrive only while the game runs. If one never does, the rows below are
            // null and the test fails there.
            game.Driver.RunUntil(() => HomeTables.Instance.GetSteps(id) is not null);
            var rows = HomeTables.Instance.GetSteps(id)!;
            // Names, their number and their order must all match, because the steps of a home are
            // built one after another.
            bool hasAllSteps = home().Steps.Select(static step => step.Name).SequenceEqual(rows.Select(static row => row.Name));
            if (!hasAllSteps) incompleteHomes.Add($"{id}");
        }
        Assert.Empty(incompleteHomes);
    }
}
