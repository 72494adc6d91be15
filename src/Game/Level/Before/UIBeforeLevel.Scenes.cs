/*
 * Opens the pop-up before a level in prepared game states, for pictures. Each scene passes its
 * level and number of wins to Show, which starts the game in the hall and builds the winning
 * streak. The pop-up opens last, because its Refresh reads the level and the streak at that
 * moment.
 */
namespace Tumbletray.Game;

public sealed partial class UILevelEnterPro // alias UIBeforeLevel
{
    [PictureScene("before-level")]
    static void Picture(Host host) => Show(host, level: 17, wins: 0);

    [PictureScene("before-chest")]
    static void ChestPicture(Host host) => Show(host, level: 18, wins: 5);

    [PictureScene("before-tutorial")]
    static void TutorialPicture(Host host) => Show(host, level: 13, wins: 0, showsTutorials: true);

    [PictureScene("before-hard-level")]
    static void HardPicture(Host host) => Show(host, level: 30, wins: 4);

    static void Show(Host host, int level, int wins, bool showsTutorials = false)
    {
        GameStart.StartWithoutLoadingScreen(host);
        UserModel.Instance.SetLevel(level, () => UIHallView.OnShow());
        var driver = new Driver(host);
        // HallHome.Instance must exist after these frames, since ClearNews is called on it.
        driver.RunFrames(2);
        // Queued pop-ups of the hall would cover this one.
        HallHome.Instance!.ClearNews();
        driver.RunSeconds(1);
        // Otherwise OnAniFinshed could start a tutorial over the pop-up.
        if (!showsTutorials) TutorialModel.Instance.SkipAll();
        WinInARow(wins);
        OnShow();
    }

    static void WinInARow(int levels)
    {
        var streak = WinningStreakModel.Instance;
        for (int i = 0; i < levels; i++)
        {
            streak.Start();
            streak.CountWin();
        }
        // The player has seen these wins, so they aren't animated.
        streak.MarkAsSeen();
    }
}
