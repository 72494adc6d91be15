/*
 * Opens the invitation at stage 2, so that a finished, a current and a locked balloon are visible.
 */
namespace Tumbletray.Game;

public sealed partial class UIBFStartView // alias UIBalloonRaceStartView
{
    [PictureScene("balloon-start")]
    static void Picture(Host host) => EventScenes.StartGame(host, ScheduleNode.ps_balloonFestival, static () =>
    {
        Race.BeginRound();
        Race.Data.Stage = 2;
        OnShow();
    });
}
