/*
 * Sets up the picture scene "about" by starting the game and opening the dialog.
 */
namespace Tumbletray.Game;

public sealed partial class UIAboutView
{
    [PictureScene("about")]
    static void Picture(Host host)
    {
        GameStart.StartWithoutLoadingScreen(host);
        OnShow();
    }
}
