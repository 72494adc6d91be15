/*
 * Shows a tip with the pause view opened first, since MessageHeight looks for pop-ups already
 * visible.
 */
namespace Tumbletray.Game;

public sealed partial class UITipView // alias UIToast
{
    [PictureScene("tip")]
    static void Picture(Host host) => LevelScenes.ShowOverLevel(host, level: 12, () =>
    {
        const string cannotSave = "ID30391";
        UIPauseView.OnShow();
        OnShow(I18N.GetText(cannotSave));
    });
}
