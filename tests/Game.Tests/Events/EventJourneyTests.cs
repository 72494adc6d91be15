/*
 * Plays several events at once to find out whether they disturb each other. One test runs a real
 * level with five events and follows its earnings to the hall. The other makes random visits, in
 * which WinOrLose replaces real levels and Buttons finds what can be tapped. Each test builds its
 * own TestGame with a clock that reads the local variable now, so changing that variable moves the
 * time of the game.
 */
namespace Tumbletray.Game.Tests;

public class EventJourneyTests
{
    /// <summary>Five events are running while one level is played and won. What it has earned flies to the buttons in the hall.</summary>
    [Fact]
    public void OneWonLevelCountsForAllRunningEvents()
    {
        var now = TestGame.Monday;
        using var game = new TestGame(clock: () => now);
        game.StartUp();
        TutorialModel.Instance.SkipAll();
        // Gives all events the same opening time, so that they run together. The steps are the Ids
        // of other entries, which become children of this one.
        static ScheduleConfigDB Entry(ScheduleNode node, params string[] steps) =>
            new() { Id = $"{node}", Node = $"{node}", From = "2031-05-05 08:00", Every = "7d", Lasts = "2d", Children = [.. steps] };
        ScheduleTable.Instance.SetEntries(
        [
            Entry(ScheduleNode.ps_hiddenTemple), Entry(ScheduleNode.ps_mainTop), Entry(ScheduleNode.ps_balloonFestival),
            Entry(ScheduleNode.ps_ascentVault, "step"), Entry(ScheduleNode.ps_dailyTask),
            new() { Id = "step", Infos = { ["level"] = "1" }, Items = { ["coin"] = "100" } },
        ]);
        // The occurrences used below come from the schedule, so it has to take in the new entries
        // first.
        Schedule.Instance.RefreshSchedule();
        Schedule.Instance.GetOccurrence(ScheduleNode.ps_mainTop)!.GetInfos()["look"] = CrownLadderTheme.Frost.Suffix;    // ice crowns count as well
        var temple = HiddenTempleModel.Instance;
        var crowns = CrownLadderModel.Instance;
        var race = BalloonFestivalModel.Instance;
        var vault = AscendVaultModel.Instance;
        ((IHallEvent)temple).QueueIntroduction(new());
        // The rounds are begun by hand and before the level, because the level can only count for
        // events that the player has already joined.
        crowns.UpdateRound();
        race.BeginRound();
        race.StartWith([new() { UserId = "rival", Name = "Momo" }]);
        vault.StartRound(Schedule.Instance.GetOccurrence(vault.Node));

        game.Driver.StartLevel(12);
        var level = RunningLevel.Instance;
        // Copied into an array, because tapping crowns changes the objects on the board. Tapping
        // them first makes sure that they are collected before the level is won.
        var crownsOnBoard = level.Objects.Where(static boardObject => boardObject.Kind == ObjectKind.Crown).ToArray();
        foreach (var crown in crownsOnBoard) level.TapHandler.HandleTap(crown);
        Assert.True(new LevelPlayer(game.Driver).Play());
        game.Driver.WaitFor<UILevelWonView>();
        int foundCrowns = RunningLevel.Instance.TapHandler.FoundCount(ObjectKind.Crown);
        Assert.Equal(3, foundCrowns);
        Assert.Equal(3, DailyEventModel.Instance.Data.itemTaskCollect.GetValueOrDefault(TaskTypeEnum.CollectKey));
        Assert.Equal(2 + temple.GetPickaxesForWin(), temple.Data.Pickaxes);
        Assert.Equal(foundCrowns, crowns.GetCurCollectNum());
        Assert.Equal(1, race.Data.Height);
        Assert.Equal(1, vault.Wins);

        // Takes the flight of the race away before the hall opens. The one of the temple is left
        // for the hall to show.
        var raceFlight = ((IHallFlight)race).TakePendingFlight();
        Assert.Equal(HallPlace.BF, raceFlight?.Target);

        game.Driver.Press<UILevelWonView>(static view => view.ContinueButton);
        game.Driver.WaitFor<UIHallView>();
        game.Driver.WaitForNews();
        var templeFlight = ((IHallFlight)temple).TakePendingFlight();
        Assert.Null(templeFlight);    // the flight has landed
        Assert.Empty(game.LoggedProblems);
    }

    /// <summary>Plays 14 visits while events start and end. The player taps random buttons and leaves at any moment.</summary>
    [Fact]
    public void RandomTapsAndSuddenExitsCauseNoErrorsOrLosses()
    {
        var now = TestGame.Monday;
        // Shared by all visits. Each of them creates a new game, so only what was saved here
        // survives an exit.
        var store = new PreferenceStore();
        long coins = 0;
        for (int visit = 0; visit < 14; visit++)
        {
            using var game = new TestGame(store, () => now);
            game.StartUp();
            // Each event runs for two days out of four, but they begin on three different days.
            // Some therefore end while others start.
            TestGame.SetSchedule(
                Entry("ps_hiddenTemple", 5), Entry("ps_mainTop", 4), Entry("ps_balloonFestival", 5),
                Entry("ps_ascentVault", 5, "once", "often"), Entry("ps_goldVault", 6, "atOnce", "once"),
                Step("atOnce", "0"), Step("once", "1"), Step("often", "3"));
            // Later visits find the level in the store.
            if (visit == 0) UserModel.Instance.SetLevel(40);
            // Compares with the coins at the end of the previous visit. More are allowed, since
            // starting the game may pay something out.
            Assert.True(UserModel.Instance.Coin >= coins, "Coins were lost.");
            UIHallView.OnShow();
            var random = Host.Current.Random;
            // Makes 20 to 59 moves per visit.
            for (int i = random.Next(20, 60); i > 0; i--)
            {
                // Waits 0, 0.4, 0.8 or 1.2 seconds, so some taps hit views that are still opening
                // or closing.
                game.Driver.RunSeconds(random.Next(4) * 0.4f);
                // One move in eight is a level, three quarters of them won. One in ten of the
                // others moves the clock by 1 to 11 hours, and the rest tap a button.
                if (random.Next(8) == 0) WinOrLose(random.Next(4) > 0);
                else if (random.Next(10) == 0) now += TimeSpan.FromHours(random.Next(1, 12));
                else if (Buttons is { Length: > 0 } buttons) game.Driver.Tap(buttons[random.Next(buttons.Length)]);
            }
            coins = UserModel.Instance.Coin;
            Assert.Empty(game.LoggedProblems);

            // Closing one dialog can let the next in a queue open, so this is repeated for 12
            // seconds. A dialog that is open even then is stuck or keeps coming back.
            for (int i = 0; i < 20; i++)
            {
                foreach (var layer in (UILayer[])[UILayer.Tips, UILayer.Effect, UILayer.Dialog]) UIManager.Instance.CloseAll(layer);
                game.Driver.RunSeconds(0.6f);
            }
            Assert.False(UIManager.Instance.HasOpenView(UILayer.Dialog), "Something stays open.");
        }

        // Events with steps also get a price and an action, the others empty texts.
        static ScheduleConfigDB Entry(string node, int firstDay, params string[] steps) => new()
        {
            Id = node, Node = node, From = $"2031-05-0{firstDay} 08:00", Every = "4d", Lasts = "2d",
            Children = [.. steps], ACTION = steps.Length > 0 ? "inApp" : "", PRICE = steps.Length > 0 ? "4.99" : "",
            Pop = 5, Infos = { ["UI"] = node switch { "ps_ascentVault" => "ascentVault", "ps_goldVault" => "goldVault", _ => "" } },
        };

        static ScheduleConfigDB Step(string id, string wins) => new() { Id = id, Infos = { ["level"] = wins }, Items = { ["coin"] = "100" } };
    }

    /// <summary>The event buttons in the hall, and the buttons in views that events open.</summary>
    static Button[] Buttons =>
    [
        .. Host.Current.Screen.Descendants<Button>().Where(static button =>
            button is { IsLive: true, Interactable: true } && (button is EventButton || button.AncestorOrSelf<UIPanel>()
                is UIPage or UIBalloonRaceStartView or UIEventEnd or UIRewardsView or UIRewardBoxView
                or UIPictureHelpView or UIQuestionView)),
    ];

    /// <summary>
    /// Tells the models about a level without playing it. For a loss, the start is all they hear.
    /// </summary>
    static void WinOrLose(bool isWon)
    {
        foreach (var observer in Participants.All<ILevelObserver>()) observer.LevelStarted();
        if (isWon)
        {
            CrownLadderModel.Instance.CountCollected("crown", 3);
            ILevelObserver[] eventModels =
                [HiddenTempleModel.Instance, BalloonFestivalModel.Instance, AscendVaultModel.Instance, AscendVaultGoldModel.Instance];
            // Count runs through the whole result. If LevelWon is an iterator, its code wouldn't
            // run without that.
            foreach (var observer in eventModels) _ = observer.LevelWon().Count();
        }
        // A race that the player has joined waits for opponents. One rival is supplied here so
        // that it can begin.
        if (BalloonFestivalModel.Instance.Data is { IsClickStart: true, IsStartRace: false })
            BalloonFestivalModel.Instance.StartWith([new() { UserId = "rival", Name = "Momo" }]);
        UIManager.Instance.CloseAll(UILayer.Dialog);
        UIHallView.OnShow();
    }
}
