namespace Tumbletray.Game;

public sealed partial class UILevelContinue // alias UITrayFullView
{
    [PictureScene("continue")]
    static void Picture(Host host)
    {
        var driver = LevelScenes.Start(host, WinningStreakModel.LockLevel);
        // The view only shows a life among the losses if the level has cost one.
        UserModel.Instance.TryPay(1, ItemType.Life, ChangeReason.GM);
        // A winning streak is at stake as well.
        WinningStreakModel.Instance.Data.Wins = 3;
        LevelScenes.FillTray(driver, counts: [1, 1, 1, 1, 1, 1, 1]);
    }

    /// <summary>The player has closed the offer, and sees first what giving up costs.</summary>
    [PictureScene("continue-losses")]
    static void Losses(Host host)
    {
        Picture(host);
        UIManager.Instance.GetView<UITrayFullView>()!.CloseBtn.Tapped();
    }
}

public sealed partial class UILevelResurgenceTime // alias UITimeUpView
{
    [PictureScene("timeup")]
    static void Picture(Host host) => LevelScenes.ShowOverLevel(host, level: 5, OnShow);
}
