/*
 * Opens the gift pop-up over level 17 through OnShow.
 */
namespace Tumbletray.Game;

public sealed partial class UIGitView
{
    [PictureScene("gift")]
    static void Picture(Host host) => LevelScenes.ShowOverLevel(host, 17, OnShow);
}
