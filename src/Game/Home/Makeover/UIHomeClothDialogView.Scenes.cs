/*
 * Sets up the story dialog over a makeover in which three parts are built.
 */
namespace Tumbletray.Game;

public sealed partial class UIHomeClothDialogView
{
    [PictureScene("makeover-story")]
    static void Picture(Host host)
    {
        UIHomeClothView.BeginScene(host, "act_001", built: 3);
        OnShow(["ID1137"], "homeowner", isHappy: true);
    }
}
