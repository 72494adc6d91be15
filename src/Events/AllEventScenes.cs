namespace Tumbletray.Game;

/// <summary>Pictures of a game in which many events run at once.</summary>
static class AllEventScenes
{
    /// <summary>The player takes part in everything that levels bring something to.</summary>
    public static void Begin(Host host, Action then) => EventScenes.Begin(
        host,
        [KXCOPSNode.ps_battlePass, KXCOPSNode.ps_mainTop, KXCOPSNode.ps_buildingEvent, KXCOPSNode.ps_hiddenTemple, KXCOPSNode.ps_balloonFestival, KXCOPSNode.ps_piggyBank],
        () =>
        {
            PassModel.Instance.StartPass();
            foreach (var one in Features.Who<IHallEvent>()) one.Meet();
            HomeClothModel.Instance.SkipStart();
            HiddenTempleModel.Instance.RefreshData();
            CoinReserveModel.Instance.RestartData();
            BalloonFestivalModel.Instance.StartAcivity();
            BalloonFestivalModel.Instance.Start([new() { UserId = "Momo", UseName = "Momo", Icon = "4" }]);
            CollectModel.Instance.UnLockCollect();
            then();
        });

    [PictureScene("before-events")]
    static void BeforeALevel(Host host) => Begin(host, UILevelEnterPro.OnShow);

    /// <summary>Keys and crowns that reach the next stage.</summary>
    [PictureScene("hall-next-stage")]
    static void NextStage(Host host)
    {
        var driver = new Driver(host);
        Begin(host, static () =>
        {
            PassModel.Instance.AddKey(9);
            CoinReserveModel.Instance.Data.CollectGold = CoinReserveModel.Instance.Data.MaxCollect;
            HallScenes.Quiet();
        });
        driver.Seconds(6);
        PassModel.Instance.AddKey(2);
        CollectModel.Instance.AddModelData("crown", 4);
        CollectModel.Instance.ReciveCollect();
    }

    /// <summary>Back from a won level that has brought something to all events.</summary>
    [PictureScene("hall-flights")]
    static void Flights(Host host)
    {
        var (driver, level, views) = (new Driver(host), LevelGameContoller.Instance, UIManager.Instance);
        Begin(host, () =>
        {
            UserModel.Instance.OnReciveReward(1009, 3600, ResChangeType.GM);
            level.Init();
        });
        driver.Until(() => level.IsCanClick);
        driver.Seconds(3);
        foreach (var thing in level.Items.Where(static thing => thing.Find is not null).ToArray()) level.MouseUp(thing);
        level.SetWin();
        driver.Until(views.GetActive<UIPassLevel>);
        driver.Seconds(4);
        driver.Tap(views.GetUIPanle<UIPassLevel>()!.OKbtn);
        driver.Until(views.GetActive<UIFlyRewardView>);
    }
}
