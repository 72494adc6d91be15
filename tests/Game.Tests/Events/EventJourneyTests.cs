namespace Tumbletray.Game.Tests;

public class EventJourneyTests
{
    /// <summary>Four events run; a level is played, won, and what it has brought comes home.</summary>
    [Fact]
    public void OneWonLevelMovesAllEventsAndComesHome()
    {
        var now = new DateTimeOffset(2031, 5, 5, 10, 0, 0, TimeSpan.Zero);
        using var game = new TestGame(clock: () => now);
        game.StartUp();
        GuideModel.Instance.SkipGuide();
        static ScheduleConfigDB Entry(KXCOPSNode node, params string[] children) =>
            new() { Id = $"{node}", Node = $"{node}", From = "2031-05-05 08:00", Every = "7d", Lasts = "2d", Children = [.. children] };
        KXOPSMgr.Instance.Use(
        [
            Entry(KXCOPSNode.ps_hiddenTemple), Entry(KXCOPSNode.ps_mainTop), Entry(KXCOPSNode.ps_balloonFestival), Entry(KXCOPSNode.ps_ascentVault, "step"),
            Entry(KXCOPSNode.ps_dailyTask),
            new() { Id = "step", Infos = { ["level"] = "1" }, Items = { ["coin"] = "100" } },
        ]);
        VanteoSdkManager.Instance.BackHomeAndInitData();
        var (temple, crowns, race, vault) = (HiddenTempleModel.Instance, CollectModel.Instance, BalloonFestivalModel.Instance, AscendVaultModel.Instance);
        ((IHallEvent)temple).Opened(new());
        crowns.UnLockCollect();
        race.Meet();
        race.StartAcivity();
        race.Start([new() { UserId = "rival", UseName = "Momo" }]);
        vault.RefData(VanteoSdkManager.Instance.GetPosItem(vault.Node));

        UserModel.Instance.SetLevel(12, LevelGameContoller.Instance.Init);
        game.Driver.Until(() => LevelGameContoller.Instance.IsCanClick);
        var level = LevelGameContoller.Instance;
        foreach (var crown in level.Items.Where(static thing => thing.Kind == CollectType.CollectType_Collect).ToArray()) level.CollectMgr.AddCollect(crown);
        Assert.True(new LevelPlayer(game.Driver).Play());
        game.Driver.Until(() => UIManager.Instance.GetActive<UIPassLevel>());
        int found = LevelGameContoller.Instance.CollectMgr.CollectItemNum(CollectType.CollectType_Collect);
        Assert.Equal((3, 3), (found, NewDailyModel.Instance.Data.itemTaskCollect.GetValueOrDefault(TaskTypeEnum.CollectKey)));
        Assert.Equal((2 + temple.GetAddHarmNum(), found, 1, 1), (temple.Data.HarmNum, crowns.GetCurCollectNum(), race.Data.PassLvCount, vault.Wins));

        Assert.Equal(PosType.BF, ((IHallFlight)race).TakeFlight()?.To);

        game.Driver.Seconds(4);
        game.Driver.Tap(UIManager.Instance.GetUIPanle<UIPassLevel>()!.OKbtn);
        game.Driver.Seconds(8);
        Assert.Null(((IHallFlight)temple).TakeFlight());    // it has landed
        UIManager.Instance.GetUIPanle<UIAscendVaultView>()?.Close();
        game.Driver.Until(() => UIHallView.Instance is not null);
        Assert.Empty(game.Faults);
    }
}
