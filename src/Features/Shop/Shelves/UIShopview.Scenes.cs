/*
 * Starts the game without its loading screen and opens the shop for a picture.
 */
namespace Tumbletray.Game;

public sealed partial class UIShopview
{
    [PictureScene("shop-popup")]
    static void Picture(Host host)
    {
        GameStart.StartWithoutLoadingScreen(host);
        OnShow();
    }
}
