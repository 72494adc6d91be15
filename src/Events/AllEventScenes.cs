namespace Tumbletray.Game;

/// <summary>Pictures with many events running at once. Each event prepares its own state in <see cref="IHallEvent.FillWithSampleProgress"/>.</summary>
static class AllEventScenes
{
    /// <summary>Starts several events for which won levels count, with the player taking part.</summary>
    public static void StartManyEvents(Host host, Action next) => EventScenes.StartGame(
        host,
        [
            KXCOPSNode.ps_battlePass, KXCOPSNode.ps_mainTop, KXCOPSNode.ps_buildingEvent, KXCOPSNode.ps_hiddenTemple,
            KXCOPSNode.ps_balloonFestival, KXCOPSNode.ps_piggyBank,
        ],
        () =>
        {
            // JoinAllEvents doesn't start the season pass, the makeover and the piggy bank.
            PassModel.Instance.StartPass();
            EventScenes.JoinAllEvents();
            HomeClothModel.Instance.StartWithoutIntroduction();
            CoinReserveModel.Instance.RestartData();
            next();
        });

    [PictureScene("before-events")]
    static void BeforeALevel(Host host) => StartManyEvents(host, UILevelEnterPro.OnShow);

    /// <summary>The hall after a won level that has brought something in several events.</summary>
    [PictureScene("hall-flights")]
    static void Flights(Host host)
    {
        const int hour = 3600;
        var driver = new Driver(host);
        var level = LevelGameContoller.Instance;
        var views = UIManager.Instance;
        StartManyEvents(host, () =>
        {
            UserModel.Instance.Grant(Prop.DoubleCrowns, hour, ResChangeType.GM);
            level.Init();
        });
        driver.RunUntil(() => level.CanPickItems);
        driver.RunSeconds(3);
        // Collect the finds of all events, such as crowns and keys.
        foreach (var item in level.Items.Where(static item => item.HiddenGroup is not null).ToArray()) level.MouseUp(item);
        level.Win();
        driver.RunUntil(views.IsOpen<UIPassLevel>);
        driver.RunSeconds(4);
        driver.Tap(views.GetView<UIPassLevel>()!.ContinueBtn);
        driver.RunUntil(views.IsOpen<UIFlyRewardView>);
    }

    /// <summary>The hall with the arena, the sky race and the car race.</summary>
    [PictureScene("hall-races")]
    static void Races(Host host) => EventScenes.StartGame(host, [KXCOPSNode.ps_oneOnOne, KXCOPSNode.ps_skyRush, KXCOPSNode.ps_3stageTime], static () =>
    {
        EventScenes.JoinAllEvents();
        HallScenes.OpenQuietHall();
    });

    /// <summary>The hall with all events in which the player moves along a path.</summary>
    [PictureScene("hall-paths")]
    static void Paths(Host host) => EventScenes.StartGame(
        host,
        [KXCOPSNode.ps_100Race, KXCOPSNode.ps_glacierQuest, KXCOPSNode.ps_winStreak, KXCOPSNode.ps_superRocket],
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
        var level = LevelGameContoller.Instance;
        EventScenes.StartGame(host, [KXCOPSNode.ps_weeklyRanking, KXCOPSNode.ps_treasureHunt], () =>
        {
            EventScenes.JoinAllEvents();
            level.Init();
        });
        LevelScenes.WaitUntilPlayable(host);
        level.Win();
        new Driver(host).RunUntil(UIManager.Instance.IsOpen<UIPassLevel>);
    }
}
