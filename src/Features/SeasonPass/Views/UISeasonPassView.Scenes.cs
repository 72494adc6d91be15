namespace Tumbletray.Game;

public sealed partial class UIGatePass // alias UISeasonPassView
{
    [PictureScene("pass")]
    static void Picture(Host host) => Show(host, keys: 70, isGolden: false);

    [PictureScene("pass-golden")]
    static void Golden(Host host) => Show(host, keys: 130, isGolden: true);

    [PictureScene("pass-top")]
    static void Top(Host host)
    {
        Show(host, keys: 1500, isGolden: true);
        // Pretend that the player last opened the pass before the last level. The page then animates it, and coins flow into the box.
        Pass.Data.LastLevel = PassModel.MaxLevel - 1;
        Pass.Data.LastOpenKey = 0;
        OnShow();
    }

    [PictureScene("pass-first")]
    static void First(Host host)
    {
        StartSeason(host);
        OnShow();
    }

    /// <summary>New keys fly to the button of the pass in the hall.</summary>
    [PictureScene("pass-hall")]
    static void Hall(Host host) => StartSeasonInHall(host, keys: 17);

    static void Show(Host host, int keys, bool isGolden)
    {
        StartSeason(host);
        if (isGolden) Pass.BuyGoldenPass();
        Pass.AddKey(keys);
        // The first gifts are already claimed.
        for (int level = 1; level < 4; level++) Pass.GetReward(level, isFree: true);
        OnShow();
    }

    /// <summary>Starts a season and opens the hall. No other event runs, so that nothing else pops up there.</summary>
    internal static void StartSeasonInHall(Host host, int keys = 0)
    {
        GameStart.StartWithoutLoadingScreen(host);
        ScheduleTable.Instance.SetEntries(
            [new() { Id = "season", Node = nameof(ScheduleNode.ps_battlePass), From = $"{GameTime.UtcNow:yyyy-MM-dd}", Lasts = "30d" }]);
        UserModel.Instance.SetLevel(20);
        Schedule.Instance.RefreshSchedule();
        Pass.StartPass();
        Schedule.Instance.CountAsSeen(ScheduleNode.ps_battlePass);
        Pass.AddKey(keys);
        TutorialModel.Instance.SkipAll();
        UIHallView.OnShow();
    }

    /// <summary>Starts a season for pictures that don't show the hall. What else is in the schedule doesn't matter there.</summary>
    internal static void StartSeason(Host host)
    {
        GameStart.StartWithoutLoadingScreen(host);
        UserModel.Instance.SetLevel(20);
        Schedule.Instance.RefreshSchedule();
        Pass.StartPass();
    }
}
