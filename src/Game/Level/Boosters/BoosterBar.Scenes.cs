namespace Tumbletray.Game;

sealed partial class BoosterBar
{
    /// <summary>The magnet is recommended.</summary>
    [PictureScene("hint")]
    static void Picture(Host host) => LevelScenes.ShowOverLevel(host, level: 12, () =>
        EventGlobal.DispatchEvent(EventEnum.ShowLevelItemTip, LevelItemType.LevelItemType_Magnet, "ID1164", false));
}
