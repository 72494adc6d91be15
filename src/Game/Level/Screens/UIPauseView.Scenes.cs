/*
 * Sets up a picture of the pause menu over level 12.
 */
namespace Tumbletray.Game;

public sealed partial class UILevelSetNewView // alias UIPauseView
{
    [PictureScene("pause")]
    static void Picture(Host host) => LevelScenes.ShowOverLevel(host, level: 12, OnShow);
}
