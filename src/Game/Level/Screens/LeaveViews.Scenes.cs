namespace Tumbletray.Game;

public sealed partial class UILevelExitView
{
    [PictureScene("leave")]
    static void Picture(Host host) => LevelScenes.ShowOverLevel(host, level: 5, OnShow);
}

public sealed partial class UIQuitLostView
{
    [PictureScene("leave-streak")]
    static void Picture(Host host)
    {
        LevelScenes.Start(host, level: 30);
        // The view only shows a life among the losses if the level has cost one.
        UserModel.Instance.TryPay(1, ItemType.Life, ChangeReason.GM);
        // A winning streak is at stake as well.
        WinningStreakModel.Instance.Data.Wins = 4;
        LevelScenes.WaitUntilPlayable(host);
        OnShow();
    }
}
