namespace Tumbletray.Game;

/// <summary>Pictures with many events running at once. Each event prepares its own state in <see cref="IHallEvent.FillWithSampleProgress"/>.</summary>
static class AllEventScenes
{
    /// <summary>Starts several events for which won levels count, with the player taking part.</summary>
    public static void StartManyEvents(Host host, Action next) => EventScenes.StartGame(
        host,
        [
            ScheduleNode.ps_battlePass, ScheduleNode.ps_mainTop, ScheduleNode.ps_buildingEvent, ScheduleNode.ps_hiddenTemple,
            ScheduleNode.ps_balloonFestival, ScheduleNode.ps_piggyBank,
        ],
        () =>
        {
            EventScenes.JoinAllEvents();
            // JoinAllEvents doesn't start the makeover and the piggy bank.
            MakeoverModel.Instance.StartWithoutIntroduction();
            PiggyBankModel.Instance.StartNew();
            next();
        });

    [PictureScene("before-events")]
    static void BeforeALevel(Host host) => StartManyEvents(host, UIBeforeLevel.OnShow);

    /// <summary>The hall after a won level that has brought something in several events.</summary>
    [PictureScene("hall-flights")]
    static void Flights(Host host)
    {
        const int hour = 3600;
        var driver = new Driver(host);
        var views = UIManager.Instance;
        StartManyEvents(host, () =>
        {
            UserModel.Instance.Grant(ItemId.DoubleCrowns, hour, ChangeReason.GM);
            RunningLevel.StartAttempt();
        });
        var level = RunningLevel.Instance;
        driver.RunUntil(() => level.CanPickObjects);
        driver.RunSeconds(3);
        // Collect the finds of all events, such as crowns and keys.
        foreach (var find in level.Objects.Where(static boardObject => boardObject.HiddenGroup is not null).ToArray()) level.OnObjectTapped(find);
        level.Win();
        driver.RunUntil(views.IsOpen<UILevelWonView>);
        driver.RunSeconds(4);
        driver.Tap(views.GetView<UILevelWonView>()!.ContinueButton);
        driver.RunUntil(views.IsOpen<UIFlyRewardView>);
    }

    /// <summary>The hall with the arena, the sky race and the car race.</summary>
    [PictureScene("hall-races")]
    static void Races(Host host) => EventScenes.StartGame(host, [ScheduleNode.ps_oneOnOne, ScheduleNode.ps_skyRush, ScheduleNode.ps_3stageTime], static () =>
    {
        EventScenes.JoinAllEvents();
        HallScenes.OpenQuietHall();
    });

    /// <summary>The hall with all events in which the player moves along a path.</summary>
    [PictureScene("hall-paths")]
    static void Paths(Host host) => EventScenes.StartGame(
        host,
        [ScheduleNode.ps_100Race, ScheduleNode.ps_glacierQuest, ScheduleNode.ps_winStreak, ScheduleNode.ps_superRocket],
        static () =>
        {
            UserModel.Instance.SetLevel(60);
            EventScenes.JoinAllEvents();
            // At this level, pop-ups open in the hall. ShowHall closes them.
            EventScenes.ShowHall();
        });

    /// <summary>The win screen with rewards for the weekly cup and the treasure hunt.</summary>
    [PictureScene("week-rank-won")]
    static void Won(Host host)
    {
        EventScenes.StartGame(host, [ScheduleNode.ps_weeklyRanking, ScheduleNode.ps_treasureHunt], () =>
        {
            EventScenes.JoinAllEvents();
            RunningLevel.StartAttempt();
        });
        var level = RunningLevel.Instance;
        LevelScenes.WaitUntilPlayable(host);
        level.Win();
        new Driver(host).RunUntil(UIManager.Instance.IsOpen<UILevelWonView>);
    }
}
