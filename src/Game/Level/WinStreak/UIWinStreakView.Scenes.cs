/*
 * Shows the streak view with three wins, set before it opens.
 */
namespace Tumbletray.Game;

public sealed partial class UIWinStreakView
{
    [PictureScene("win-streak")]
    static void Picture(Host host)
    {
        GameStart.StartWithoutLoadingScreen(host);
        WinningStreakModel.Instance.Data.Wins = 3;
        OnShow();
    }
}
