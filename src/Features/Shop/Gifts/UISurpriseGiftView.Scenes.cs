/*
 * Draws the surprise gift over the hall for the picture scene "surprise-gift".
 */
namespace Tumbletray.Game;

public sealed partial class UISurpriseGiftView
{
    [PictureScene("surprise-gift")]
    static void Picture(Host host)
    {
        HallScenes.StartInHall(host);
        OnShow();
    }
}
