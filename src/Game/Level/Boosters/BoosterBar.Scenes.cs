namespace Tumbletray.Game;

sealed partial class BoosterBar
{
    [PictureScene("hint")]
    static void Picture(Host host) => LevelScenes.ShowOverLevel(host, 12, () =>
        EventGlobal.DispatchEvent(EventEnum.ShowLevelItemTip, LevelItemType.LevelItemType_Magnet, "ID1164", false));
}
