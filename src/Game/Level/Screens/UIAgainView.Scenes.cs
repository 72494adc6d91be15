/*
 * Opens this view over a level to stage two pictures.
 */
namespace Tumbletray.Game;

public sealed partial class UIAgainView
{
    [PictureScene("again")]
    static void Picture(Host host) => LevelScenes.ShowOverLevel(host, level: 14, () => OnShow());

    /// <summary>
    /// True skips the losing sound and the so-close title in Refresh.
    /// </summary>
    [PictureScene("left")]
    static void PictureAfterLeaving(Host host) => LevelScenes.ShowOverLevel(host, level: 8, () => OnShow(hasLeftDuringPlay: true));
}
