/*
 * Starts the game without its loading screen and opens the makeover help.
 */
namespace Tumbletray.Game;

public sealed partial class UIHonmeClothTipView
{
    [PictureScene("makeover-help")]
    static void Picture(Host host)
    {
        GameStart.StartWithoutLoadingScreen(host);
        OnShow();
    }
}
