namespace Tumbletray.Game;

public sealed partial class UIGatePassActive // alias UIGoldenPassView
{
    [PictureScene("pass-offer")]
    static void Picture(Host host)
    {
        UISeasonPassView.StartSeasonInHall(host);
        OnShow(failure: FullTray);
    }
}

public sealed partial class UIGatePassBuySuc // alias UIGoldenPassBoughtView
{
    [PictureScene("pass-bought")]
    static void Picture(Host host)
    {
        UISeasonPassView.StartSeason(host);
        PassModel.Instance.BuyGoldenPass();
        OnShow();
    }
}

sealed partial class UILevelGatePass
{
    [PictureScene("continue-pass")]
    static void Picture(Host host)
    {
        var level = LevelScenes.Start(host, level: 20);
        Schedule.Instance.RefreshSchedule();
        PassModel.Instance.StartPass();
        // The offer isn't shown on the player's first day.
        PlayerHistory.Instance.DaysPlayed = 2;
        // Seven different objects fill the tray, so the player fails.
        LevelScenes.FillTray(level, 1, 1, 1, 1, 1, 1, 1);
    }
}
