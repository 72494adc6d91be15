/*
 * Draws the template view; TempScript puts the new scene's name into the attribute.
 */
namespace Tumbletray.Game;

public sealed partial class UINewView
{
    [PictureScene("new")]
    static void Picture(Host host)
    {
        GameStart.StartWithoutLoadingScreen(host);
        OnShow();
    }
}
