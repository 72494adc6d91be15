/*
 * Opens the free-life offer for a picture, bypassing the conditions in TryOffer.
 */
namespace Tumbletray.Game;

public sealed partial class UIVideoFreeLiveView
{
    [PictureScene("free-life")]
    static void Picture(Host host)
    {
        GameStart.StartWithoutLoadingScreen(host);
        OnShow();
    }
}
