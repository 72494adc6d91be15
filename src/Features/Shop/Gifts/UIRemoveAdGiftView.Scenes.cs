/*
 * Draws the ad removal gift over the hall for the picture scene "no-ads-gift".
 */
namespace Tumbletray.Game;

public sealed partial class UIRemoveAdGiftView
{
    [PictureScene("no-ads-gift")]
    static void Picture(Host host)
    {
        HallScenes.StartInHall(host);
        OnShow();
    }
}
