/*
 * Sets up the start pop-up in two states: with a makeover begun, and at a lower level.
 */
namespace Tumbletray.Game;

public sealed partial class UIHomeClothStartView // alias UIMakeoverStartView
{
    [PictureScene("makeover-start")]
    static void Picture(Host host)
    {
        GameStart.StartWithoutLoadingScreen(host);
        UserModel.Instance.SetLevel(12);
        // Without a makeover, Refresh would show the padlock and a Play button instead.
        Model.BeginNextMakeover();
        OnShow();
    }

    [PictureScene("makeover-promised")]
    static void LockedPicture(Host host)
    {
        GameStart.StartWithoutLoadingScreen(host);
        UserModel.Instance.SetLevel(5, onLoaded: static () => OnShow());
    }
}
