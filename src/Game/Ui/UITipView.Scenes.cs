/*
 * Shows a tip over level 12 and another view, which opens first.
 */
namespace Tumbletray.Game;

public sealed partial class UITipView
{
    [PictureScene("tip")]
    static void Picture(Host host) => LevelScenes.ShowOverLevel(host, level: 12, () =>
    {
        UILevelSetNewView.OnShow();
        OnShow(I18N.GetText("ID30391"));
    });
}
