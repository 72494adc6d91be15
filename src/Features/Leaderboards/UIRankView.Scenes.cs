/*
 * Pictures the leaderboards' page, which Refresh opens on the players' masters.
 */
namespace Tumbletray.Game;

public sealed partial class UIRankView
{
    [PictureScene("ranks-view")]
    static void Picture(Host host)
    {
        GameStart.StartWithoutLoadingScreen(host);
        OnShow();
    }
}
