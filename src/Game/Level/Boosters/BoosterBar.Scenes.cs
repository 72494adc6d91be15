/*
 * Sends the hint through the event that the bar listens to, so the checks in ShowItemTip, such as
 * the unlock, still apply.
 */
namespace Tumbletray.Game;

sealed partial class BoosterBar
{
    /// <summary>A hint recommends the magnet.</summary>
    [PictureScene("hint")]
    static void Picture(Host host) => LevelScenes.ShowOverLevel(host, level: 12, () =>
    {
        const string tryTheMagnet = "ID1164";
        EventGlobal.DispatchEvent(EventKeys.ShowLevelItemTip, new(Booster.Magnet, TextId: tryTheMagnet));
    });
}
