/*
 * Sets up the picture scene "language" by starting the game and opening the list.
 */
namespace Tumbletray.Game;

public sealed partial class UISetLanguage
{
    [PictureScene("language")]
    static void Picture(Host host)
    {
        GameStart.StartWithoutLoadingScreen(host);
        OnShow();
    }
}
