namespace Tumbletray.Game;

sealed partial class BoosterBar
{
    /// <summary>A hint recommends the magnet.</summary>
    [PictureScene("hint")]
    static void Picture(Host host) => LevelScenes.ShowOverLevel(host, level: 12, () =>
    {
        const string textId = "ID1164";
        const bool isUrgent = false;
        EventGlobal.DispatchEvent(EventEnum.ShowLevelItemTip, LevelItemType.LevelItemType_Magnet, textId, isUrgent);
    });
}
