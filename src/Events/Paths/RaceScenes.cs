namespace Tumbletray.Game;

/// <summary>Races for picture scenes.</summary>
static class RaceScenes
{
    public static void Begin<T, D>(Host host, HundredRace<T, D> race, Action then) where T : HundredRace<T, D>, new() where D : class, IRaceRecord, new() =>
        EventScenes.Begin(host, race.Node, () =>
        {
            ((IHallEvent)race).Meet();
            race.BeginRound();
            then();
        });

    /// <summary>The player has just won, or lost, the level of this step.</summary>
    public static void Show<T, D>(Host host, HundredRace<T, D> race, int step, bool isLost = false, Action? prepare = null) where T : HundredRace<T, D>, new() where D : class, IRaceRecord, new() =>
        Begin(host, race, () =>
        {
            prepare?.Invoke();
            race.LearnLesson();
            race.Join();
            race.Data.CurProcess = race.Data.LastProcess = step - 1;
            race.Play(!isLost);
            race.ShowPath();
        });

    [PictureScene("glacier-help")]
    static void Help(Host host)
    {
        Show(host, GlacierQuestModel.Instance, 7, prepare: static () => GlacierQuestModel.Instance.Data.IsSevenConfig = false);
        RaceLook.LongGlacier.Explain();
    }

    /// <summary>All that moves along a path has its button at once.</summary>
    [PictureScene("hall-paths")]
    static void Hall(Host host) => EventScenes.Begin(host, [KXCOPSNode.ps_100Race, KXCOPSNode.ps_glacierQuest, KXCOPSNode.ps_winStreak, KXCOPSNode.ps_superRocket], static () =>
    {
        var (lava, glacier, seed, rocket) = (LavaAdvModel.Instance, GlacierQuestModel.Instance, SeedModel.Instance, SuperRocketModel.Instance);
        UserModel.Instance.SetLevel(60);
        VanteoSdkManager.Instance.BackHomeAndInitData();
        foreach (var one in (IHallEvent[])[lava, glacier, seed, rocket]) one.Meet();
        lava.BeginRound();
        lava.Join();
        lava.Data.CurProcess = lava.Data.LastProcess = 3;
        glacier.BeginRound();
        seed.RefreshData();
        seed.Data.SeedCurLevel = seed.Data.SeedLastLevel = 5;
        (rocket.Data.IsUnLock, rocket.Data.WinTime, rocket.Data.IsShowResult) = (true, 10, true);
        UIHallView.OnShow();
        GameController.Instance.After(1, static () =>
        {
            HallHome.Instance!.ClearAsyncQueue();
            UIManager.Instance.CloseAll(UILayer.Dialog);
        });
    });
}
