/*
 * Sets up two picture scenes of the help, one at its first page and one at the boosters.
 */
namespace Tumbletray.Game;

public sealed partial class UIHelpView
{
    [PictureScene("help")]
    static void Picture(Host host)
    {
        GameStart.StartWithoutLoadingScreen(host);
        OnShow();
    }

    [PictureScene("help-boosters")]
    static void BoosterPicture(Host host)
    {
        GameStart.StartWithoutLoadingScreen(host);
        OnShow();
        // Pages count from 0, so this is the fourth.
        const int boosterPage = 3;
        UIManager.Instance.GetView<UIHelpView>()!.pages.JumpTo(boosterPage);
    }
}
