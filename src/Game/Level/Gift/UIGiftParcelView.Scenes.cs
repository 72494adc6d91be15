/*
 * Shows the gift pop-up over level 17 as a picture scene.
 */
namespace Tumbletray.Game;

public sealed partial class UIGitView // alias UIGiftParcelView
{
    [PictureScene("gift")]
    static void Picture(Host host) => LevelScenes.ShowOverLevel(host, level: 17, OnShow);
}
