/*
 * Opens the invitation at stage 2, so that a ticked, a current and a locked stage appear together.
 */
namespace Tumbletray.Game;

public sealed partial class UIRaceCarStartView
{
    [PictureScene("car-start")]
    static void Picture(Host host) => EventScenes.StartGame(host, ScheduleNode.ps_3stageTime, static () =>
    {
        Race.BeginRound();
        Race.Data.Stage = 2;
        OnShow();
    });
}
