/*
 * Opens both treasure hunt pop-ups on sample state, prepared before each view shows.
 */
namespace Tumbletray.Game;

public sealed partial class UITreasureStarView
{
    [PictureScene("treasure-hunt-start")]
    static void Picture(Host host) => EventScenes.StartGame(host, ScheduleNode.ps_treasureHunt, static () =>
    {
        Hunt.QueueIntroduction(new());
        OnShow();
    });
}

public sealed partial class UITreasureApplyView
{
    /// <summary>
    /// No caller waits for the pop-up, so its callback is empty.
    /// </summary>
    [PictureScene("treasure-hunt-join")]
    static void Picture(Host host) => UITreasureRankView.Begin(host, place: 50, static () => OnShow(static () => { }));
}
