/*
 * Stages the pop-up for finished homes for a picture, skipping the loading screen.
 */
namespace Tumbletray.Game;

public sealed partial class UIAreaFinishedView // alias UIHomesCompleteView
{
    [PictureScene("homes-finished")]
    static void Picture(Host host)
    {
        GameStart.StartWithoutLoadingScreen(host);
        OnShow();
    }
}
